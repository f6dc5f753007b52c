using System.Text;

namespace content.pack;

/// <summary>Writes a translation anew, in the order of the game's texts.</summary>
internal static class TranslationFile
{
    public static void Update(string path, LanguagePacker texts)
    {
        var translation = Translation.Read(path);
        // What people wrote above the first heading stays.
        var output = new StringBuilder(string.Join('\n', File.ReadLines(path).TakeWhile(line => !Translation.IsHeading(line))).TrimEnd() + "\n");
        var written = new HashSet<string>();
        var left = translation.Rows.ToDictionary(row => (row.File, row.English), row => row.Text);
        int missing = 0;
        foreach (IGrouping<string, LanguagePacker.Text> file in texts.Texts.GroupBy(text => text.File))
        {
            var rows = new StringBuilder();
            foreach (string english in file.Select(text => text.English).Distinct())
            {
                bool own = left.Remove((file.Key, english), out string? text) && text != "";
                // A text that stands in several files is translated where it comes first, unless somebody gave it a line of its own.
                if (!own && !written.Add(english)) continue;
                written.Add(english);
                text = own ? text! : translation.Find(file.Key, english) ?? "";
                if (text == "" && file.All(t => t.English != english || !t.HasLetters || LanguagePacker.Find(translation, t) != null)) continue;
                if (text == "") missing++;
                rows.Append(english).Append('\t').Append(text).Append('\n');
            }
            if (rows.Length > 0) output.Append("\n[").Append(file.Key).Append("]\n").Append(rows);
        }
        File.WriteAllText(path, output.ToString());
        foreach (((string file, string english), string text) in left)
            if (text != "" && !written.Contains(english)) Console.WriteLine($"gone: [{file}] {english}\t{text}");
        foreach (string text in TextRoom.Check(texts, Translation.Read(path))) Console.WriteLine("too long: " + text);
        Console.WriteLine($"{path}: {missing} texts wait for a translation.");
    }
}
