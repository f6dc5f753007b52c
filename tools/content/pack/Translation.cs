using System.Text.RegularExpressions;

namespace content.pack;

/// <summary>A file of <c>content/languages</c>: the game's texts in another language.</summary>
internal sealed partial class Translation
{
    private readonly Dictionary<(string File, string English), string> rows_ = [];
    private readonly Dictionary<string, string> anywhere_ = [];

    public string Title { get; private set; } = "";

    public string Code { get; private set; } = "";

    /// <summary>What the file has, in its order.</summary>
    public IEnumerable<(string File, string English, string Text)> Rows => rows_.Select(row => (row.Key.File, row.Key.English, row.Value));

    public static Translation Read(string path)
    {
        var translation = new Translation();
        string file = "";
        foreach ((int index, string line) in File.ReadLines(path).Index())
        {
            if (line == "" || line.StartsWith("# ", StringComparison.Ordinal)) continue;
            if (IsHeading(line))
            {
                file = line[1..^1];
                continue;
            }
            string[] cells = line.Split('\t');
            if (cells.Length != 2) throw new ContentException($"{path}:{index + 1}: An English text, a tab and its translation are needed.");
            if (cells[0] == "@title") translation.Title = cells[1];
            else if (cells[0] == "@language") translation.Code = cells[1];
            else translation.Add(path, index + 1, file, cells[0], cells[1]);
        }
        if (translation.Title == "" || translation.Code == "")
            throw new ContentException($"{path}: It begins with \"@title\" and \"@language\", each with a tab and its value.");
        return translation;
    }

    public static bool IsHeading(string line) => line.StartsWith('[') && line.EndsWith(']') && !line.Contains('\t');

    private void Add(string path, int line, string file, string english, string text)
    {
        if (text != "" && !TextPacker.GetPlaces(english).SetEquals(TextPacker.GetPlaces(text)))
            throw new ContentException($"{path}:{line}: <0>, <1> … must be the same on both sides: the game fills them.");
        if (!rows_.TryAdd((file, english), text)) throw new ContentException($"{path}:{line}: [{file}] has \"{english}\" twice.");
        // A job's translation may have a form for women behind a "|". Other files with the same English text, such as the skills, take only what stands before
        // the "|".
        if (text != "") anywhere_.TryAdd(english, Forms().Replace(text, ""));
    }

    /// <summary>The translation of a text: the one below the heading of its file, else one of the same text below another heading. Null without any.</summary>
    public string? Find(string file, string english) => FindOwn(file, english) ?? anywhere_.GetValueOrDefault(english);

    /// <summary>Whatever follows the first "|", except in "&lt;0:place|places&gt;".</summary>
    [GeneratedRegex(@"\|(?![^<]*>).*")]
    private static partial Regex Forms();

    /// <summary>The translation that stands below the heading of the text's file; null when there is none.</summary>
    public string? FindOwn(string file, string english) => rows_.TryGetValue((file, english), out string? text) && text != "" ? text : null;
}
