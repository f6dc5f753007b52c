using System.Text.RegularExpressions;

namespace content.pack;

/// <summary>
/// Joins the English texts of all subjects: <c>framework.txt</c> holds the texts of its screens, <c>framework.softkeys.txt</c> the words
/// on its soft keys. A line is a Japanese key as the code writes it, a tab and its English; "\n" breaks a line. Lines that begin with
/// "# " are remarks.
/// </summary>
internal static partial class TextPacker
{
    private const string SoftKeys = ".softkeys.txt";

    /// <summary>A row, and where it stands: "town-menus" for a text of <c>town-menus.txt</c>.</summary>
    public sealed record Row(string Text, string Subject = "", int Line = 0);

    public static string[] Join(string folder, bool softKeys) => Array.ConvertAll(Read(folder, softKeys), row => row.Text);

    /// <summary>All English texts of screens, or all words on soft keys, sorted by their Japanese keys.</summary>
    public static Row[] Read(string folder, bool softKeys)
    {
        var rows = new SortedDictionary<string, Row>(StringComparer.Ordinal);
        if (!Directory.Exists(folder)) return [];
        foreach (string path in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal))
        {
            if (path.EndsWith(SoftKeys, StringComparison.Ordinal) != softKeys) continue;
            string subject = Path.GetFileNameWithoutExtension(path);
            int number = 0;
            foreach (string line in File.ReadLines(path))
            {
                number++;
                if (line == "" || line.StartsWith("# ", StringComparison.Ordinal)) continue;
                string[] cells = line.Split('\t');
                if (cells.Length < 2 || cells[1] == "") throw new ContentException($"{path}:{number}: A key, a tab and its English are needed.");
                if (!GetPlaces(cells[0]).SetEquals(GetPlaces(cells[1])))
                    throw new ContentException($"{path}:{number}: <0>, <1> … must be the same on both sides: the code fills them.");
                if (!rows.TryAdd(cells[0], new Row(line, subject, number)) && rows[cells[0]].Text != line)
                    throw new ContentException($"{path}:{number}: \"{cells[0]}\" has another translation in {rows[cells[0]].Subject}.txt.");
            }
        }
        return [.. rows.Values];
    }

    public static HashSet<string> GetPlaces(string text) => [.. Place().Matches(text).Select(match => match.Value)];

    [GeneratedRegex(@"<\d+>")]
    private static partial Regex Place();
}
