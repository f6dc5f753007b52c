/*
 * Replaces texts read from a save with their counterparts from a table of tab-separated lines.
 * ReadString comes here if Config.SAVEDATA_LOCALIZE is set, and TranslateEnable is a second
 * switch. The table is loaded at the first text that qualifies and then kept in a static field. A
 * text without an entry comes back unchanged.
 */
using java.lang;
using lumet.tarn.io;

namespace lumet.tarn.util;

/// <summary>Texts of saves may pass through a table, so that a save made in one language reads in another. Off by default.</summary>
public static partial class StreamUtil
{
    private const int Longest = 127;
    private const string Table = "translate_table.txt";
    private static readonly string[] addresses_ = ["http://", "https://", "GPA."];

    private static Dictionary<string, string>? translateTable_;

    public static bool TranslateEnable { get; set; } = true;

    public static string? ReadTranslate(string? text)
    {
        if (!TranslateEnable || !IsTranslatable(text)) return text;
        // A failed load leaves an empty table, not null, so it isn't tried again for each text.
        translateTable_ ??= LoadTranslateTable();
        return translateTable_.TryGetValue(MakeKey(text!), out string? found) ? found.Replace("\\n", "\n").Replace("\\t", "\t") : text;
    }

    /// <summary>Collects the texts of a save, in the maker's editor only.</summary>
    public static void WriteTranslate(string? text)
    {
    }

    private static bool IsTranslatable(string? text) =>
        !string.IsNullOrEmpty(text) && text.Length <= Longest && text.AsSpan().ContainsAnyExceptInRange('0', '9')
        && !Array.Exists(addresses_, a => text.StartsWith(a, StringComparison.Ordinal));

    /// <summary>
    /// Line breaks and tabs separate the table's entries, so within a key they appear as a
    /// backslash and a letter.
    /// </summary>
    private static string MakeKey(string text) => text.Replace("\r\n", "\n").Replace("\n", "\\n").Replace("\t", "\\t").Replace("\b", "");

    private static Dictionary<string, string> LoadTranslateTable()
    {
        var table = new Dictionary<string, string>();
        try
        {
            if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, Table) is not { } bytes) return table;
            foreach (string line in JString.New(bytes).Split('\n'))
                if (line.Split('\t') is [var from, var to, ..]) table[from] = to;
        }
        catch (Exception e)
        {
            Log.Error("The table for texts of saves can't be read.", e);
            // Drops entries read before the failure, so a save isn't translated by half a table.
            table.Clear();
        }
        return table;
    }
}
