using System.Buffers.Binary;

namespace painter.dozers;

/// <summary>One layer of one frame: a cut of a picture and its place.</summary>
readonly record struct Cell(int Picture, int X, int Y, int U, int V, int W, int H);

/// <summary>The animation files of sets monster and effect, version 1.</summary>
static class Film
{
    public static byte[] Write(params Cell[][] layers)
    {
        var file = new MemoryStream();
        void Short(int v) { Span<byte> b = stackalloc byte[2]; BinaryPrimitives.WriteInt16BigEndian(b, checked((short)v)); file.Write(b); }

        file.WriteByte(0xFF);
        Short(layers.Length);
        Short(layers[0].Length);
        foreach (var layer in layers)
        {
            // places slide from key to key, so what holds still needs a key at both ends
            int last = layer.Length - 1;
            var keys = Enumerable.Range(0, last + 1).Where(f => f == 0 || f == last || layer[f] != layer[f - 1] || layer[f] != layer[f + 1]).ToList();
            Short(keys.Count);
            foreach (int f in keys)
            {
                var c = layer[f];
                Short(f); Short(c.Picture); Short(c.X); Short(c.Y); file.WriteByte(0);
                Short(c.U); Short(c.V); Short(c.W); Short(c.H); file.WriteByte(0);
            }
        }
        return file.ToArray();
    }

    /// <summary>Animations 0 to 23 of set monster: standing and walking, wading, attack; each for S to L and for XL, each in four facings.</summary>
    public static byte[] Monster(int id)
    {
        var d = Cast.All.First(x => x.Size == Size.XL == (id / 4 % 2 == 1));
        int facing = id % 4, kind = id / 8, sunk = kind == 1 ? Dozer.Sinks(d.Size) : 0, shadow = kind == 1 ? d.Size == Size.XL ? 5 : 4 : (int)d.Size;
        var play = kind == 2 ? Motion.Attack : [.. Motion.Walk.Select(p => (p, 0))];
        (int X, int Y) Slide(int by) => (facing < 2 ? by : -by, (facing is 1 or 2 ? by : -by) / 2);
        return Write(
            [.. play.Select(f => Slide(f.Slide)).Select(s => new Cell(shadow, Shadows.X + s.X, Shadows.Y + s.Y, 0, 0, Shadows.W, Shadows.H))],
            [.. play.Select(f => (f.Pose, At: Slide(f.Slide))).Select(f =>
                new Cell(10 + d.Id, d.Cell.X + f.At.X, d.Cell.Y + sunk + f.At.Y, f.Pose * d.Cell.W, facing * d.Cell.H, d.Cell.W, sunk > 0 ? -d.Cell.Y - sunk : d.Cell.H))]);
    }

    /// <summary>Animation 0 of set effect.</summary>
    public static byte[] Effect() => Write([.. Enumerable.Range(0, Effects.Frames).Select(f => new Cell(2, -24, -24, f % 5 * 48, f / 5 * 48, 48, 48))]);
}
