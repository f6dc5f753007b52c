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
        var written = new Dictionary<string, string>();
        var left = translation.Rows.ToDictionary(row => (row.File, row.English), row => row.Text);
        int missing = 0;
        foreach (IGrouping<string, LanguagePacker.Text> heading in texts.GetHeadings())
        {
            var rows = new StringBuilder();
            foreach (IGrouping<string, LanguagePacker.Text> same in heading.GroupBy(text => text.English))
            {
                string english = same.Key, text = LanguagePacker.FindWritten(translation, same.First()) ?? "";
                bool own = left.Remove((heading.Key, english), out string? line) && line != "";
                // A text that stands under several headings gets a line only under the first of them. Under a later heading it gets a line if it's translated
                // differently there, or if the file already had a line for it there.
                if (!own && written.TryGetValue(english, out string? first) && first == text) continue;
                written.TryAdd(english, text);
                if (text == "" && same.All(t => !t.HasLetters || LanguagePacker.Find(translation, t) != null)) continue;
                if (text == "") missing++;
                rows.Append(english).Append('\t').Append(text).Append('\n');
            }
            if (rows.Length > 0) output.Append("\n[").Append(heading.Key).Append("]\n").Append(rows);
        }
        File.WriteAllText(path, output.ToString());
        foreach (((string file, string english), string text) in left)
            if (text != "" && !written.ContainsKey(english)) Console.WriteLine($"gone: [{file}] {english}\t{text}");
        foreach (string text in TextRoom.Check(texts, Translation.Read(path))) Console.WriteLine("too long: " + text);
        Console.WriteLine($"{path}: {missing} texts wait for a translation.");
    }
}
