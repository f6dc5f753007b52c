using System.Buffers.Binary;

namespace painter.people;

/// <summary>Writes a motion as an animation file of version 1.</summary>
static class Seb
{
    public static byte[] Write(Motion m)
    {
        var file = new MemoryStream();
        void Short(int v) { Span<byte> b = stackalloc byte[2]; BinaryPrimitives.WriteInt16BigEndian(b, checked((short)v)); file.Write(b); }

        int last = m.Frames.Length - 1;
        file.WriteByte(0xFF);
        Short(Poses.Layers);
        Short(m.Frames.Length);
        for (int layer = 0; layer < Poses.Layers; layer++)
        {
            Cell? At(int frame) => m.Frames[frame][layer];
            // places slide from key to key: a cell that holds still needs a key at both ends
            var keys = Enumerable.Range(0, last + 1).Where(f => f == 0 || f == last || At(f) != At(f - 1) || At(f) != At(f + 1)).ToList();
            if (keys.All(f => At(f) == null)) keys.Clear();
            Short(keys.Count);
            foreach (int frame in keys)
            {
                Short(frame);
                if (At(frame) is { } c)
                {
                    Short(0);                                            // the set's blank picture; the game puts in the part's own
                    Short(c.X); Short(c.Y); file.WriteByte(0);
                    Short(c.U); Short(c.V); Short(c.W); Short(c.H); file.WriteByte((byte)(c.Flip ? 1 : 0));
                }
                else { Short(-1); Short(0); Short(0); file.WriteByte(0); Short(1); Short(1); }
            }
        }
        return file.ToArray();
    }
}
