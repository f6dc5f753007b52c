/*
 * Fills texts with values that were set beforehand: numbers for the v tags, strings from the
 * game's data for the s tags, each kind numbered 0 to 9. The two setters write into static tables
 * that all instances share, and Replace reads them, so a value must be set before the text is
 * filled and stays in force until it is set again.
 */
using System.Globalization;

namespace main;

// Tags in texts, such as <v0>, whose values are set by scripts.
public sealed partial class AppData
{
    private static readonly Dictionary<string, int> VariableTagReplacementTable = CreateTags('v', 0);
    private static readonly Dictionary<string, string> StringTagReplacementTable = CreateTags('s', "");

    private static Dictionary<string, T> CreateTags<T>(char kind, T value)
    {
        var table = new Dictionary<string, T>();
        for (int i = 0; i < 10; i++) table.Add(GetTag(kind, i), value);
        return table;
    }

    private static string GetTag(char kind, int number) => string.Create(CultureInfo.InvariantCulture, $"<{kind}{number}>");

    private static void SetVariableTag(int number, int value)
    {
        string tag = GetTag('v', number);
        // The indexer would add a missing key, so this check keeps the table at its ten tags:
        // number 10 is logged and changes nothing.
        if (VariableTagReplacementTable.ContainsKey(tag)) VariableTagReplacementTable[tag] = value;
        else Log.Println("変数スクリプトの変数置換タグ " + tag + " は、未対応です。");
    }

    private static void SetStringTag(int number, int stringId)
    {
        string tag = GetTag('s', number);
        if (!StringTagReplacementTable.ContainsKey(tag)) Log.Println("文字列スクリプトの文字列置換タグ " + tag + " は、未対応です。");
        else if ((uint)stringId >= (uint)Data.stringData.Length || Data.stringData[stringId] == null)
            Log.Println("文字列スクリプトの文字列 ID " + stringId + " は、文字列データの範囲外です。");
        else StringTagReplacementTable[tag] = Data.stringData[stringId].text;
    }

    /// <summary>Fills a text: its arguments, the player's name, and the tags that scripts have set.</summary>
    /// <param name="args">Separated by tabs.</param>
    public string Replace(string text, string? args)
    {
        text = StringUtil.Replace(text, args);
        text = text.Replace("<name>", save_?.strs![SAVES_NAME] ?? "", StringComparison.Ordinal)
            .Replace("<point>", " ", StringComparison.Ordinal);
        // Without an opening bracket no tag can be left, which spares twenty searches through the
        // text.
        if (!text.Contains('<')) return text;
        foreach ((string tag, int value) in VariableTagReplacementTable)
            text = text.Replace(tag, value.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        // Strings go in after the numbers, so a v tag inside an inserted string stays as it is.
        foreach ((string tag, string value) in StringTagReplacementTable)
            text = text.Replace(tag, value, StringComparison.Ordinal);
        return text;
    }
}
