using System.Globalization;
using System.Text;

namespace content.pack;

/// <summary>
/// The names of all pictures, animations and sounds as constants of the game: a class for each set, after its catalogue. A misspelt
/// name then breaks the build instead of showing another picture.
/// </summary>
internal static class NamesFile
{
    public static readonly string Place = Path.Combine("src", "game", "main", "Pictures.cs");

    private const int LineLength = 140;

    /// <summary>Sets of pictures and animations that the framework shows by itself, so that the game needs no names for them.</summary>
    private static readonly string[] frameworkSets_ = ["banner", "billing", "connect", "duzarezu", "lineup_layout", "load", "system"];

    public static string Write(string pictures, string sounds)
    {
        var text = new StringBuilder(
            "// Made from the catalogues of content/pictures and content/sounds by \"dotnet run --project tools/content names\".\nnamespace main;\n");
        foreach (IGrouping<string, string[]> set in ReadRows(pictures).Where(row => !frameworkSets_.Contains(row[0])).GroupBy(row => row[0]))
        {
            List<string[]> animations = [.. set.Where(row => row[1] == "seb")];
            // Pictures that have a range of numbers get no names: nearly all of them are chosen by rows of the tables.
            List<string[]> images = [.. set.Where(row => row[1] == "image" && int.TryParse(row[2], CultureInfo.InvariantCulture, out _))];
            if (animations.Count + images.Count == 0) continue;
            text.Append($"\npublic static class Res{GetName(set.Key)}\n{{\n");
            foreach (string[] row in animations) Append(text, "    ", GetUniqueName(row, animations), row[2], row[11]);
            if (images.Count > 0)
            {
                if (animations.Count > 0) text.Append('\n');
                text.Append("    /// <summary>Pictures that are drawn without an animation.</summary>\n    public static class Images\n    {\n");
                foreach (string[] row in images) Append(text, "        ", GetUniqueName(row, images), row[2], row[11]);
                text.Append("    }\n");
            }
            text.Append("}\n");
        }
        text.Append("\npublic static class Sounds\n{\n");
        foreach (string[] row in ReadRows(sounds)) Append(text, "    ", GetName(row[1]), row[0], "");
        return text.Append("}\n").ToString();
    }

    private static IEnumerable<string[]> ReadRows(string catalogue) => File.ReadLines(catalogue).Skip(1).Select(line => line.Split('\t'));

    private static void Append(StringBuilder text, string indent, string name, string ids, string shows)
    {
        // An animation may have several numbers, such as one for each direction. Its name stands for the first.
        string line = $"{indent}public const int {name} = {ids.Split('-', ',')[0]};", remark = shows.Length == 0 ? "" : $" // {shows}";
        text.Append(line).Append(line.Length + remark.Length <= LineLength ? remark : "").Append('\n');
    }

    /// <summary>Two animations of one set may share a name; then the number tells them apart.</summary>
    private static string GetUniqueName(string[] row, List<string[]> rows) =>
        GetName(row[3]) + (rows.Count(other => GetName(other[3]) == GetName(row[3])) > 1 ? row[2].Split('-', ',')[0] : "");

    private static string GetName(string name) =>
        string.Concat(name.Split('-', '_', ' ').Where(word => word.Length > 0).Select(word => char.ToUpperInvariant(word[0]) + word[1..]));
}
