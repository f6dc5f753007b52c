using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;
using lumet.tarn.io;

namespace lumet.tarn.util;

// Screens ask for the same texts in every frame: what was asked for lately is remembered.
public static partial class Language
{
    private const int CacheFrames = 20;

    private readonly record struct CacheKey(string Source, string? Arguments, Canvas.InputDevices Device);

    private struct CacheEntry
    {
        public string Result;
        public int Frame;
    }

    private static readonly System.Threading.Lock lock_ = new();
    private static readonly Dictionary<CacheKey, CacheEntry> translateCacheTable_ = [];
    private static (Regex Pattern, string Replacement)[] forceTranslateTable_ = [];
    private static bool forceTranslateEnable_;

    [GeneratedRegex("<co=[0-9A-Z]+>")]
    private static partial Regex ColorTag { get; }

    [GeneratedRegex("</[a-z]+>$")]
    private static partial Regex LastClosingTag { get; }

    [GeneratedRegex("(<po=[a-z]+>|</po>)")]
    private static partial Regex PlaceTags { get; }

    public static string LT(string text) => TranslateText(text, tabCheck: true);

    /// <summary>Translates a text, and puts the translations of the tab-separated arguments in for its "&lt;0&gt;", "&lt;1&gt;" and so on.</summary>
    public static string LT(string text, string? args)
    {
        if (string.IsNullOrEmpty(args)) return TranslateText(text, tabCheck: true);
        if (GetTranslateCache(text, args) is { } known) return known;
        string result = StringUtil.Replace(TranslateText(text, tabCheck: true), args);
        SetTranslateCache(text, args, result);
        return result;
    }

    public static string LT(string text, long number) => LT(text, Graphics.NumberText(number));

    public static string TranslateText(string text) => TranslateText(text, tabCheck: true);

    /// <summary>With the tab check on, the tab-separated parts of a text that isn't known as a whole are looked up one by one.</summary>
    public static string TranslateText(string text, bool tabCheck)
    {
        if (string.IsNullOrEmpty(text)) return text;
        if (GetTranslateCache(text, null) is { } known) return known;
        string result = CallTranslateText(text, tabCheck);
        // A text without a translation, such as a path, comes back with ¥ for each backslash. It's shown with its backslashes.
        if (result == text.Replace('\\', '¥')) result = text;
        bool own = result == text ? _getLanguageCSV(text) != result : pack_ != null && !langPackDefines_.Contains(text);
        if (own && TranslateBuiltInMultiLangText(text, out string found)) result = TranslateConsoleText(found);
        result = NameDeeds(result);
        SetTranslateCache(text, null, result);
        return result;
    }

    public static string CallTranslateText(string text, bool tabCheck)
    {
        if (text == "電源キーを押さないでください。") return "";
        text = text.Replace('\\', '¥');
        // A text with a backspace in it is only translated if translation is forced.
        if (text.Contains('\b'))
        {
            if (!forceTranslateEnable_) return text.Replace("\b", "");
            text = text.Trim('\b');
        }
        if (!TranslateEnable) return TranslateConsoleText(text);
        if (text.Contains('<')) text = ColorTag.Replace(text, tag => tag.Value.ToLowerInvariant());
        if (text.Contains('\t'))
        {
            string whole = text.Replace("\t", "¥t");
            if (TryTranslate(whole, out string line)) return line.Replace("¥t", "\t");
            return tabCheck ? string.Join('\t', Array.ConvertAll(StringUtil.Split(text, "\t"), _translateText)) : text;
        }
        return TryTranslate(text, out string result) ? result : text;
    }

    /// <summary>Tries the text with its line breaks as they are, then as tags.</summary>
    private static bool TryTranslate(string text, out string result)
    {
        result = _translateText(text);
        if (result != text) return true;
        string tags = BreaksToTags(text);
        if (tags == text) return false;
        result = _translateText(tags);
        return result != tags;
    }

    private static string BreaksToTags(string text) => text.Contains('\n') ? text.Replace("\r\n", "<br>").Replace("\n", "<br>") : text;

    /// <summary>When the text isn't known as it is, it's also looked up without the closing tags at its end.</summary>
    private static string _translateText(string text)
    {
        string result = _translateText2(text);
        if (result != text || !text.EndsWith('>')) return result;
        string rest = text;
        while (LastClosingTag.Match(rest) is { Success: true } tag)
        {
            rest = rest[..tag.Index];
            result = _translateText2(rest);
            if (result != rest) return result + text[rest.Length..];
        }
        return text;
    }

    private static string _translateText2(string text)
    {
        if (_getLanguageCSV(text) is { } own) return own;
        string place = CutPlaceTag(ref text);
        if (!Japanese())
        {
            builtInTextTable_ ??= MakeTextTable(Array.ConvertAll(BUILTIN_TRANSLATE_TABLE, row => Array.ConvertAll(row, BreaksToTags)));
            if (builtInTextTable_.TryGetValue(ColorsToHex(text), out string[]? row)) return place + TranslateConsoleText(GetCell(row));
        }
        string result = TranslateConsoleText(TranslateSoftLabel(text));
        if (forceTranslateEnable_) result = ForceTranslation(result);
        return place + result;
    }

    /// <summary>The row's text in the present language.</summary>
    private static string GetCell(string[] row) => pack_ != null && row.Length >= 3 ? row[2] : Get() < row.Length ? row[Get()] : row[1];

    /// <summary>Takes a position tag off the front and returns it.</summary>
    private static string CutPlaceTag(ref string text)
    {
        int end = text.StartsWith("<po=", StringComparison.Ordinal) ? text.IndexOf('>') + 1 : 0;
        string place = text[..end];
        text = text[end..];
        return place;
    }

    public static string TranslateSoftLabel(string label)
    {
        if (string.IsNullOrEmpty(label) || !TranslateEnable) return label;
        if (softlabelTable_ != null && softlabelTable_.TryGetValue(label, out string? own)) return own;
        if (Japanese()) return label;
        if (pack_ != null && TranslateBuiltInMultiLangText(label, out string found)) return TranslateConsoleText(found);
        builtInLabels_ ??= MakeLabels();
        return builtInLabels_.TryGetValue(label, out string[]? row) ? GetCell(row) : label;
    }

    private static string TranslateConsoleText(string text)
    {
        TranslateConsoleText(text, out string result);
        return result;
    }

    /// <summary>Some texts read otherwise while a gamepad is in use: "press" instead of "touch".</summary>
    public static bool TranslateConsoleText(string text, out string result)
    {
        result = text;
        if (consoleTextTable_.Count == 0 || !Joystick.IsShown()) return false;
        string rest = text, place = CutPlaceTag(ref rest);
        if (place != "") rest = PlaceTags.Replace(text, "");
        if (!FindConsoleText(rest, out string? found) && !FindConsoleText(BreaksToTags(rest), out found)) return false;
        result = place + found;
        return true;
    }

    private static bool FindConsoleText(string text, out string? found) =>
        consoleTextTable_.TryGetValue(text, out found) || text.EndsWith('\r') && consoleTextTable_.TryGetValue(text.TrimEnd('\r'), out found);

    /// <summary>Adds the closing tags that a text lacks.</summary>
    public static string AdjustMacroScope(string text)
    {
        if (!text.Contains('<')) return text;
        var open = new List<string>();
        for (int i = text.IndexOf('<'); i >= 0; i = text.IndexOf('<', i + 1))
        {
            ReadOnlySpan<char> tag = text.AsSpan(i);
            if (tag.StartsWith("<co=") || tag.StartsWith("<si=") || tag.StartsWith("<st=")) open.Add($"</{tag[1..3]}>");
            else if (tag.Length >= 5 && open.LastIndexOf(tag[..5].ToString()) is >= 0 and var last) open.RemoveAt(last);
        }
        return open.Count == 0 ? text : text + string.Concat(open);
    }

    // The cache

    private static CacheKey GetKey(string source, string? args) =>
        new(source, args, Canvas.GetInstance(false)?.GetCurrentInputDevice() ?? Canvas.InputDevices.Unknown);

    private static string? GetTranslateCache(string source, string? args)
    {
        lock (lock_)
        {
            ref CacheEntry entry = ref CollectionsMarshal.GetValueRefOrNullRef(translateCacheTable_, GetKey(source, args));
            if (System.Runtime.CompilerServices.Unsafe.IsNullRef(ref entry)) return null;
            entry.Frame = IApplication.TotalFrames;
            return entry.Result;
        }
    }

    private static void SetTranslateCache(string source, string? args, string result)
    {
        lock (lock_) translateCacheTable_[GetKey(source, args)] = new CacheEntry { Result = result, Frame = IApplication.TotalFrames };
    }

    private static void RemoveExpiredTranslateCache(object? sender, EventArgs e)
    {
        lock (lock_)
        {
            int oldest = IApplication.TotalFrames - CacheFrames;
            foreach ((CacheKey key, CacheEntry entry) in translateCacheTable_)
                if (entry.Frame <= oldest) translateCacheTable_.Remove(key);
        }
    }

    /// <summary>Forgets all translations that were looked up, so that each text is looked up anew.</summary>
    public static void ClearCache()
    {
        lock (lock_)
        {
            translateCacheTable_.Clear();
            deviceWords_.Clear();
            langConfig_.ClearCache();
        }
    }

    // For trying translations out. Each line of the file has a pattern, a tab, and the text that replaces whatever matches the pattern.

    public static void StartForceTranslation()
    {
        if (!Japanese()) AddTablePairs();
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, "force_translation.txt") is { } data)
        {
            var rules = new List<(Regex, string)>();
            foreach (string line in Encoding.UTF8.GetString(data).Split('\n', StringSplitOptions.TrimEntries))
            {
                string[] fields = line.Split('\t');
                if (fields.Length < 2 || line.StartsWith("//") || fields[0].Trim() is not { Length: > 0 } pattern) continue;
                if (!Japanese() || !pattern.AsSpan().ContainsAnyExceptInRange('\0', 'ÿ')) rules.Add((new Regex(pattern), fields[^1].Trim()));
            }
            forceTranslateTable_ = [.. rules];
        }
        forceTranslateEnable_ = true;
    }

    private static string ForceTranslation(string text)
    {
        forceTranslateEnable_ = false;
        try
        {
            foreach ((Regex pattern, string replacement) in forceTranslateTable_)
                if (pattern.IsMatch(text)) text = pattern.Replace(text, _translateText2(replacement));
            return text;
        }
        finally
        {
            forceTranslateEnable_ = true;
        }
    }
}
