using System.Buffers.Binary;

namespace painter;

public enum Blend { None, Alpha, Add, Subtract }

/// <summary>
/// What a layer shows from a frame on: a cut of a picture, or a shape. <c>Picture</c> is the number or name of a picture of the set,
/// <see cref="Animation.Sheet"/> for the animation's own, or one of the shapes.
/// </summary>
public readonly record struct Key(int Frame, string Picture, int X, int Y, int W, int H, int U = 0, int V = 0)
{
    /// <summary>X swaps left and right, Y turns the picture upside down.</summary>
    public (bool X, bool Y) Mirrored { get; init; }
    public Blend Blend { get; init; }
    /// <summary>0xAARRGGBB of a shape. For a picture blended with <c>Blend.Alpha</c> only the strength (AA) counts.</summary>
    public uint Color { get; init; }
}

/// <summary>
/// A sprite animation as the game plays it: frames of a twentieth of a second, layers drawn one after another. A picture stays until
/// the next key, and moves steadily to that key's position; before its first and after its last key a layer is empty.
/// </summary>
public sealed class Animation(int frames)
{
    public const string Sheet = "sheet", Nothing = "nothing", Box = "box", Outline = "outline", Line = "line";

    private static readonly string[] Shapes = [Nothing, Box, Outline, Line];

    public int Frames => frames;
    public List<List<Key>> Layers { get; } = [];

    /// <summary>Adds a layer from what each frame shows (null: nothing). Of frames in a row that are alike, only the first and the last get a key.</summary>
    public Animation Add(IReadOnlyList<Key?> shown)
    {
        var layer = new List<Key>();
        if (shown.Any(k => k != null))
            for (int f = 0; f < frames; f++)
                if (f == 0 || f == frames - 1 || shown[f] != shown[f - 1] || shown[f] != shown[f + 1])
                    layer.Add((shown[f] ?? new Key(0, Nothing, 0, 0, 1, 1)) with { Frame = f });
        Layers.Add(layer);
        return this;
    }

    /// <summary>The animation as a file for the game.</summary>
    /// <param name="number">gives the number that a picture has in the set</param>
    public byte[] Write(Func<string, int> number)
    {
        var file = new MemoryStream();
        file.WriteByte(0xFF);
        Short(Layers.Count);
        Short(frames);
        foreach (var layer in Layers)
        {
            Short(layer.Count);
            foreach (var key in layer)
            {
                int shape = Array.IndexOf(Shapes, key.Picture), picture = shape >= 0 ? -1 - shape : number(key.Picture);
                Short(key.Frame);
                Short(picture);
                Short(key.X);
                Short(key.Y);
                file.WriteByte((byte)key.Blend);
                if (shape > 0 || picture >= 0 && key.Blend != Blend.None) { Short((short)(key.Color >> 16)); Short((short)key.Color); }
                if (picture >= 0) { Short(key.U); Short(key.V); }
                Short(key.W);
                Short(key.H);
                if (picture >= 0) file.WriteByte((byte)((key.Mirrored.X ? 1 : 0) | (key.Mirrored.Y ? 2 : 0)));
            }
        }
        return file.ToArray();

        void Short(int v)
        {
            Span<byte> b = stackalloc byte[2];
            BinaryPrimitives.WriteInt16BigEndian(b, checked((short)v));
            file.Write(b);
        }
    }
}
