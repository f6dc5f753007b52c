using System.Diagnostics;

namespace content.pack;

/// <summary>The content build on the command line.</summary>
internal static class Commands
{
    /// <summary>Packs what changed, or everything with the word "all".</summary>
    public static int Pack(string[] args) => Guard(() =>
    {
        var watch = Stopwatch.StartNew();
        int made = new ContentBuild(".").Run(args.Contains("all"));
        Console.WriteLine($"{made} content files made in {watch.Elapsed.TotalSeconds:0.0} s.");
    });

    /// <summary>
    /// Lists the pictures and animations that are still placeholders, first those that rows of the tables show; with a word, only the lines that hold it.
    /// </summary>
    public static int Missing(string[] args) => Guard(() =>
    {
        foreach (string line in new ContentBuild(".").GetMissingOfRows().Where(line => args.Length == 0 || line.Contains(args[0])))
            Console.WriteLine(line);
        foreach (CatalogueRow row in new ContentBuild(".").GetMissing())
            if ($"tier {row.Tier}  {row.Set} {(row.IsPicture ? "picture" : "animation")} {row.Ids} {row.Name}" is var line
                && (args.Length == 0 || line.Contains(args[0])))
                Console.WriteLine(line);
    });

    /// <summary>Writes the names of all pictures and sounds for the game's code.</summary>
    public static int Names(string[] args) => Guard(() => File.WriteAllText(NamesFile.Place,
        NamesFile.Write(Path.Combine("content", "pictures", "catalogue.tsv"), Path.Combine("content", "sounds", "catalogue.tsv"))));

    /// <summary>
    /// Brings a translation up to date: every text that players read gets its line, empty where nobody has translated it. What stands
    /// nowhere in the game any more is printed and goes. Without a language, tells how much each one has.
    /// </summary>
    public static int Translate(string[] args) => Guard(() =>
    {
        string folder = Path.Combine("content", "languages");
        LanguagePacker texts = new ContentBuild(".").ReadTexts();
        if (args.Length == 0)
        {
            foreach (string path in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal))
            {
                var known = Translation.Read(path);
                int missing = texts.Texts.Count(text => text.HasLetters && LanguagePacker.Find(known, text) == null);
                Console.WriteLine($"{path}: {known.Title}, {missing} of {texts.Texts.Count} texts are still English.");
            }
            return;
        }
        string file = Path.Combine(folder, args[0] + ".txt");
        if (!File.Exists(file)) File.WriteAllText(file, $"@title\t{args[0]}\n@language\t{args[0]}\n");
        TranslationFile.Update(file, texts);
    });

    private static int Guard(Action action)
    {
        try
        {
            action();
            return 0;
        }
        catch (ContentException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
