/*
 * Turns a text of alternating keys and values into a dictionary and answers typed look-ups on it.
 * The constructor calls GetBundleString by turns for a key and its value, each call starting where
 * the last one stopped. Numbers are parsed from the stored text at each look-up, so a bad one
 * shows up there and not while reading.
 */
using System.Globalization;
using System.Text;

namespace lumet.tarn.ui;

/// <summary>Texts by keys, read from a text such as <c>name = "Pip", age = 7</c>.</summary>
public sealed class Bundle
{
    private readonly Dictionary<string, string> data_ = [];

    public Bundle()
    {
    }

    public Bundle(string text)
    {
        for (int index = 0; index >= 0 && index < text.Length;)
        {
            index = GetBundleString(text, index, out string key);
            // A key at the very end of the text has no value and is dropped.
            if (index < 0) break;
            index = GetBundleString(text, index, out string value);
            // A repeated key keeps its last value.
            if (key.Length > 0) data_[key] = value;
        }
    }

    public IReadOnlyCollection<string> Keys => data_.Keys;
    public bool IsEmpty => data_.Count == 0;

    public string GetString(string key) => data_.TryGetValue(key, out string? value) ? value : throw new KeyNotFoundException(key);

    public int GetInt(string key) => Parse<int>(key, null);
    public int GetInt(string key, int defaultValue) => Parse<int>(key, defaultValue);

    /// <summary>The default is the answer for a value that's no number. A missing value is an error, even with a default.</summary>
    private T Parse<T>(string key, T? defaultValue) where T : struct, IParsable<T> =>
        T.TryParse(GetString(key), CultureInfo.InvariantCulture, out T value) ? value : defaultValue ?? throw new KeyNotFoundException(key);

    private static bool IsSeparator(char c) => c is ' ' or ',' or '=' or '\u3000';

    /// <summary>Reads one key or value and answers where the next begins, −1 at the end.</summary>
    public static int GetBundleString(string text, int index, out string value)
    {
        var item = new StringBuilder();
        bool quoted = false;
        for (; index < text.Length; index++)
        {
            char c = text[index];
            // In the class's example the key ends at index 4, so the value's call starts at 5,
            // skips the equals sign and the space, and takes Pip up to the quote at 11. Quoted
            // text may hold separators or be empty.
            if (quoted ? c == '"' && (item.Length == 0 || item[^1] != '\\') : item.Length > 0 && IsSeparator(c)) break;
            if (!quoted && item.Length == 0 && c == '"') quoted = true;
            else if (quoted || !IsSeparator(c)) item.Append(c);
        }
        value = item.ToString().Replace("\\\"", "\"").Replace("\\\\", "\\");
        return index + 1 < text.Length ? index + 1 : -1;
    }

    public bool ContainsKey(string key) => data_.ContainsKey(key);
    /// <summary>
    /// Here the default stands in for a missing key, unlike in the number overloads.
    /// </summary>
    public string GetString(string key, string defaultValue) => data_.GetValueOrDefault(key, defaultValue);
    public long GetLong(string key) => Parse<long>(key, null);
    public long GetLong(string key, long defaultValue) => Parse<long>(key, defaultValue);
    public float GetFloat(string key) => Parse<float>(key, null);
    public float GetFloat(string key, float defaultValue) => Parse<float>(key, defaultValue);
}
