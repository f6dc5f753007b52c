using System.Reflection;
using System.Text;

namespace release;

/// <summary>Where everything lies in what players download.</summary>
internal static class Layout
{
    private const string Folder = "Velmoria/";

    /// <summary>All files of a folder, without the notes that a Mac leaves in folders it has shown: a signature can't hold them.</summary>
    public static IEnumerable<Entry> Read(string folder) =>
        Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Where(file => Path.GetFileName(file) != ".DS_Store")
            .Select(file => new Entry(Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes(file)));

    /// <param name="published">the program and what it needs, as the build leaves them</param>
    /// <param name="icons">the folder of the program's icons</param>
    public static IEnumerable<Entry> Arrange(Target target, IEnumerable<Entry> published, string icons, string version)
    {
        Entry[] files = [.. published.Select(entry => entry with { Runs = entry.Path is "velmoria" })];
        Entry[] more = target.Family switch
        {
            "linux" => [new("add-to-menu", ReadText("add-to-menu")) { Runs = true }, new("velmoria.png", File.ReadAllBytes(Path.Combine(icons, "256.png")))],
            "macos" => [],
            _ => [],
        };
        if (target.Family == "macos") files = [.. MacBundle.Arrange(files, File.ReadAllBytes(Path.Combine(icons, "velmoria.icns")), version)];
        return [.. files.Concat(more).Append(new Entry("Read me.txt", ReadText(target.Family + ".txt")))
            .Select(entry => entry with { Path = Folder + entry.Path })];
    }

    private static byte[] ReadText(string name)
    {
        using var reader = new StreamReader(Assembly.GetExecutingAssembly().GetManifestResourceStream(name)!);
        return Encoding.UTF8.GetBytes(reader.ReadToEnd());
    }
}
