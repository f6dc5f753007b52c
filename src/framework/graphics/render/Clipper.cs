using lumet.host;

namespace lumet.tarn.ui;

/// <summary>Cuts convex shapes to a rectangle. Position and colour of a new corner are mixed from those of its neighbours.</summary>
internal static class Clipper
{
    /// <summary>The result lies in one of the two buffers; each cut adds a corner at most.</summary>
    public static ReadOnlySpan<Vertex> Cut(ReadOnlySpan<Vertex> shape, float left, float bottom, float right, float top, Vertex[] a, Vertex[] b)
    {
        int n = Side(shape, a, 1, 0, left);
        n = Side(a.AsSpan(0, n), b, -1, 0, -right);
        n = Side(b.AsSpan(0, n), a, 0, 1, bottom);
        n = Side(a.AsSpan(0, n), b, 0, -1, -top);
        return b.AsSpan(0, n);
    }

    // Keeps the part of the shape in which nx·x + ny·y ≥ limit.
    private static int Side(ReadOnlySpan<Vertex> shape, Vertex[] output, float nx, float ny, float limit)
    {
        int n = 0;
        for (int i = 0; i < shape.Length; i++)
        {
            ref readonly Vertex p = ref shape[i];
            ref readonly Vertex q = ref shape[i + 1 == shape.Length ? 0 : i + 1];
            float dp = nx * p.X + ny * p.Y - limit, dq = nx * q.X + ny * q.Y - limit;
            if (dp >= 0) output[n++] = p;
            if (dp >= 0 != dq >= 0) output[n++] = Mix(p, q, dp / (dp - dq));
        }
        return n;
    }

    private static Vertex Mix(in Vertex p, in Vertex q, float t)
    {
        uint rgba = p.Rgba;
        if (p.Rgba != q.Rgba)
        {
            rgba = 0;
            for (int shift = 0; shift < 32; shift += 8)
            {
                float from = p.Rgba >> shift & 255, to = q.Rgba >> shift & 255;
                rgba |= (uint)(from + (to - from) * t + 0.5f) << shift;
            }
        }
        return new Vertex(p.X + (q.X - p.X) * t, p.Y + (q.Y - p.Y) * t, p.Z + (q.Z - p.Z) * t, p.U + (q.U - p.U) * t, p.V + (q.V - p.V) * t, rgba);
    }
}
