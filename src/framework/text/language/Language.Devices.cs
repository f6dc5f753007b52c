namespace lumet.tarn.util;

// One deed, three words: a finger touches, a mouse clicks, a key chooses.
public static partial class Language
{
    private static Func<Canvas.InputDevices, string?>? wordsOfDevice_;
    private static readonly Dictionary<string, (string Word, string Other)[]> deviceWords_ = [];

    /// <summary>
    /// Sets a method that names the words to replace while a device is in use, such as "Touch = Click, touch = click", or null. Its answer is translated like
    /// other texts, so each language has pairs of its own.
    /// </summary>
    public static void SetDeviceWords(Func<Canvas.InputDevices, string?>? words)
    {
        wordsOfDevice_ = words;
        ClearCache();
    }

    private static string NameDeeds(string text)
    {
        if (wordsOfDevice_?.Invoke(Canvas.GetInstance(false)?.GetCurrentInputDevice() ?? Canvas.InputDevices.Unknown) is not { } source || text == source)
            return text;
        (string, string)[]? pairs;
        lock (lock_)
            if (!deviceWords_.TryGetValue(source, out pairs)) deviceWords_[source] = pairs = ReadPairs(CallTranslateText(source, tabCheck: false));
        foreach ((string word, string other) in pairs)
            for (int at = text.IndexOf(word, StringComparison.Ordinal); at >= 0; at = text.IndexOf(word, at + other.Length, StringComparison.Ordinal))
            {
                // Inside of a longer word nothing is replaced.
                if (at > 0 && char.IsAsciiLetter(text[at - 1]) || at + word.Length < text.Length && char.IsAsciiLetter(text[at + word.Length]))
                {
                    at += word.Length - other.Length;
                    continue;
                }
                text = text[..at] + other + text[(at + word.Length)..];
            }
        return text;
    }

    private static (string, string)[] ReadPairs(string text)
    {
        List<(string, string)> pairs = [];
        foreach (string pair in text.Split(','))
            if (pair.Split('=', StringSplitOptions.TrimEntries) is [not "" and var word, var other]) pairs.Add((word, other));
        return [.. pairs];
    }
}
