using System.Security.Cryptography;
using System.Text;

namespace synthesizer;

/// <summary>
/// Keeps the OGG files beside their texts. Each carries the mark of the text that it was rendered from, so that a
/// changed text is noticed without rendering anything.
/// </summary>
public static class Rendering
{
    /// <summary>Raise it when the same text sounds different from now on: then everything is rendered again.</summary>
    private const int Version = 1;

    public static string Mark(string textFile)
    {
        string text = File.ReadAllText(textFile).ReplaceLineEndings("\n");
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{Version}\n{text}")))[..16];
    }

    /// <summary>The texts whose OGG is missing or was rendered from another text.</summary>
    public static IReadOnlyList<string> Changed(string folder) =>
        [.. Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal).Where(t => Files.ReadMark(Path.ChangeExtension(t, ".ogg")) != Mark(t))];

    public static int RenderChanged(string folder)
    {
        var changed = Changed(folder);
        foreach (string text in changed)
        {
            Console.WriteLine($"sound: rendering {Path.GetFileNameWithoutExtension(text)}");
            Render(text);
        }
        return changed.Count;
    }

    public static float[][] Render(string textFile)
    {
        var song = SongText.Read(textFile);
        float[][] sides = Studio.Render(song);
        Files.WriteOgg(Path.ChangeExtension(textFile, ".ogg"), sides, song.Loop, Mark(textFile));
        return sides;
    }
}
