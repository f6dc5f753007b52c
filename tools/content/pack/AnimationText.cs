/*
 * Turns animations into lines of text and back. Reading goes line by line, adds keys to the layer
 * begun last, and reports a malformed line with its number. Writing puts out the same words in the
 * order that reading expects, so a change to the format has to be made on both sides. Whether the
 * frames make sense isn't tested here.
 */
using System.Globalization;
using System.Text;
using painter;

namespace content.pack;

/// <summary>
/// An animation as people write it. Its first line tells the number of frames, "layer" begins a layer, and each other line is a key:
/// frame, picture or shape, place, size, for a picture also the place in it, then "mirror", "upside", and "alpha", "add" or "subtract"
/// with a colour. Lines that begin with "#" are remarks.
/// </summary>
internal static class AnimationText
{
    public static Animation Read(string name, string text)
    {
        Animation? animation = null;
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            // Counted before blank lines and remarks are skipped, so the number in a report is
            // that of the line in the text.
            number++;
            // Splitting at any white space also removes the "\r" of Windows line ends.
            string[] words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0].StartsWith('#')) continue;
            try
            {
                if (words is ["frames", var frames]) animation = new Animation(Number(frames));
                else if (animation == null) throw new FormatException("\"frames\" and their number come first.");
                else if (words is ["layer"]) animation.Layers.Add([]);
                else if (animation.Layers.Count == 0) throw new FormatException("\"layer\" is missing.");
                else animation.Layers[^1].Add(ReadKey(words));
            }
            catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException)
            {
                throw new ContentException($"{name}:{number}: {e.Message}");
            }
        }
        return animation ?? throw new ContentException($"{name}: There are no frames.");
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// Wants exactly two parts: "3,-4" gives (3, -4), while "3" and "3,4,5" are rejected.
    /// </summary>
    private static (int, int) Pair(string text, char between) =>
        text.Split(between) is [var a, var b] ? (Number(a), Number(b)) : throw new FormatException($"\"{text}\" isn't a pair with \"{between}\".");

    private static bool IsShape(string picture) => picture is Animation.Nothing or Animation.Box or Animation.Outline or Animation.Line;

    private static Key ReadKey(string[] words)
    {
        if (words.Length < 4) throw new FormatException("A key needs frame, picture, place and size.");
        (int x, int y) = Pair(words[2], ',');
        (int width, int height) = Pair(words[3], 'x');
        var key = new Key(Number(words[0]), words[1], x, y, width, height);
        // Words 0 to 3 are read by now. A picture takes word 4 as its place, so its options begin
        // at word 5; those of a shape begin at word 4.
        int at = 4;
        if (!IsShape(key.Picture))
        {
            if (at == words.Length) throw new FormatException("The place in the picture is missing.");
            (int u, int v) = Pair(words[at++], ',');
            key = key with { U = u, V = v };
        }
        // Options may come in any order. The two mirror words add up, since each keeps the other's
        // half of the pair, but of several blend words or colours the last one wins.
        for (; at < words.Length; at++)
            key = words[at] switch
            {
                "mirror" => key with { Mirrored = (true, key.Mirrored.Y) },
                "upside" => key with { Mirrored = (key.Mirrored.X, true) },
                "alpha" => key with { Blend = Blend.Alpha },
                "add" => key with { Blend = Blend.Add },
                "subtract" => key with { Blend = Blend.Subtract },
                ['#', ..] colour => key with { Color = uint.Parse(colour.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture) },
                var word => throw new FormatException($"\"{word}\" is unknown."),
            };
        return key;
    }

    public static string Write(Animation animation)
    {
        var text = new StringBuilder().Append(CultureInfo.InvariantCulture, $"frames {animation.Frames}\n");
        foreach (List<Key> layer in animation.Layers)
        {
            text.Append("layer\n");
            foreach (Key key in layer)
            {
                text.Append(CultureInfo.InvariantCulture, $"{key.Frame} {key.Picture} {key.X},{key.Y} {key.W}x{key.H}");
                // Has to use the same test as ReadKey, which demands this pair for a picture and
                // would take it for an unknown option on a shape.
                if (!IsShape(key.Picture)) text.Append(CultureInfo.InvariantCulture, $" {key.U},{key.V}");
                if (key.Mirrored.X) text.Append(" mirror");
                if (key.Mirrored.Y) text.Append(" upside");
                // The names of the enum's members, in small letters, are the words that ReadKey
                // knows. Renaming a member would change the format.
                if (key.Blend != Blend.None) text.Append(' ').Append(key.Blend.ToString().ToLowerInvariant());
                // Always eight hexadecimal digits: 255 becomes #000000FF.
                if (key.Color != 0) text.Append(CultureInfo.InvariantCulture, $" #{key.Color:X8}");
                text.Append('\n');
            }
        }
        return text.ToString();
    }
}
