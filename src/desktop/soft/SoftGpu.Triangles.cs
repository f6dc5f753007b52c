using System.Numerics;
using lumet.host;

namespace desktop;

// All that isn't an upright rectangle: turned pictures, arcs, gradients, and what a stencil cuts.
internal sealed unsafe partial class SoftGpu
{
    /// <summary>Corners are rounded to 1/256 of a pixel, so that neighbouring triangles meet exactly.</summary>
    private const int Unit = 256;

    private struct Corner
    {
        public long X, Y;
        /// <summary>Where the corner lies in the picture, in the picture's pixels.</summary>
        public Vector2 Place;
        public Vector4 Color;
    }

    private Corner GetCorner(in Vertex v) => new()
    {
        X = (long)MathF.Round(GetX(v.X) * Unit),
        Y = (long)MathF.Round(GetY(v.Y) * Unit),
        Place = new Vector2(GetColumn(v.U), GetRow(v.V)),
        Color = new Vector4(v.Rgba >> 16 & 255, v.Rgba >> 8 & 255, v.Rgba & 255, v.Rgba >> 24),
    };

    private void DrawTriangle(in Vertex va, in Vertex vb, in Vertex vc)
    {
        Corner a = GetCorner(va), b = GetCorner(vb), c = GetCorner(vc);
        long area = (b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y);
        if (area == 0) return;
        coversRows_ = false;
        if (IsWindow) FillWindow();
        if (area < 0) (b, c, area) = (c, b, -area);
        // How the shares of b (u) and c (v) change from pixel to pixel (x) and from row to row (y).
        float ux = (float)(c.Y - a.Y) * Unit / area, uy = -(float)(c.X - a.X) * Unit / area;
        float vx = -(float)(b.Y - a.Y) * Unit / area, vy = (float)(b.X - a.X) * Unit / area;
        Vector2 placeX = (b.Place - a.Place) * ux + (c.Place - a.Place) * vx, placeY = (b.Place - a.Place) * uy + (c.Place - a.Place) * vy;
        Vector4 colorX = (b.Color - a.Color) * ux + (c.Color - a.Color) * vx, colorY = (b.Color - a.Color) * uy + (c.Color - a.Color) * vy;
        int top = Math.Max(0, GetFirst((float)Math.Min(a.Y, Math.Min(b.Y, c.Y)) / Unit));
        int bottom = Math.Min(target_.Height, GetFirst((float)Math.Max(a.Y, Math.Max(b.Y, c.Y)) / Unit));
        for (int y = top; y < bottom; y++)
        {
            int left = 0, right = target_.Width;
            Cut(a, b, y, ref left, ref right);
            Cut(b, c, y, ref left, ref right);
            Cut(c, a, y, ref left, ref right);
            if (left >= right) continue;
            float dx = left + 0.5f - (float)a.X / Unit, dy = y + 0.5f - (float)a.Y / Unit;
            Vector2 place = a.Place + dx * placeX + dy * placeY;
            Vector4 color = a.Color + dx * colorX + dy * colorY + new Vector4(0.5f);
            for (int i = 0; i < right - left; i++, place += placeX, color += colorX)
            {
                row_[i] = Read(place);
                var whole = Vector4.Clamp(color, Vector4.Zero, new Vector4(255));
                colors_[i] = (uint)whole.X | (uint)whole.Y << 8 | (uint)whole.Z << 16 | (uint)whole.W << 24;
            }
            Pixels.Shade(row_, colors_, row_, right - left, tint_, material_.TintRatio);
            PutTested(left, y, right - left);
        }
    }

    /// <summary>
    /// Keeps only those pixels of a row whose middle lies on the inner side of an edge of the triangle. A middle exactly on the edge counts as inside if that's
    /// a left or an upper edge.
    /// </summary>
    private static void Cut(in Corner from, in Corner to, int y, ref int left, ref int right)
    {
        long dx = to.X - from.X, dy = to.Y - from.Y;
        bool isOwn = dy < 0 || dy == 0 && dx > 0;
        // How far inside the edge the middle of the row's first pixel lies. Each further pixel lies a step less inside.
        long inside = dx * (y * Unit + Unit / 2 - from.Y) - dy * (Unit / 2 - from.X) - (isOwn ? 0 : 1), step = dy * Unit;
        if (step == 0)
        {
            if (inside < 0) right = 0;
        }
        else if (step > 0) right = (int)Math.Clamp(FloorDivide(inside, step) + 1, 0, right);
        else left = (int)Math.Clamp(-FloorDivide(inside, -step), left, int.MaxValue);
    }

    private static long FloorDivide(long a, long b) => a >= 0 ? a / b : -((b - 1 - a) / b);

    private uint Read(Vector2 place)
    {
        if (!picture_.IsSmooth) return ReadAt(picture_, (int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
        place -= new Vector2(0.5f);
        float x = MathF.Floor(place.X), y = MathF.Floor(place.Y);
        uint rightShare = (uint)((place.X - x) * 255 + 0.5f), lowerShare = (uint)((place.Y - y) * 255 + 0.5f);
        return Pixels.Mix(Pixels.Mix(ReadAt(picture_, (int)x, (int)y), ReadAt(picture_, (int)x + 1, (int)y), rightShare),
            Pixels.Mix(ReadAt(picture_, (int)x, (int)y + 1), ReadAt(picture_, (int)x + 1, (int)y + 1), rightShare), lowerShare);
    }

    private static uint ReadAt(Picture picture, int x, int y) => picture.Row(FindInside(y, picture.Height, picture))[FindInside(x, picture.Width, picture)];

    private static int FindInside(int place, int length, Picture picture) =>
        !picture.Repeats ? Math.Clamp(place, 0, length - 1) : place % length is var rest && rest < 0 ? rest + length : rest;

    /// <summary>Puts those pixels of the row that stencil and alpha let through.</summary>
    private void PutTested(int x, int y, int count)
    {
        if (material_ is { Stencil: Stencil.Off, AlphaTest: AlphaTest.Off, ColorWrite: true })
        {
            Put(row_, 0, x, y, count, 1);
            return;
        }
        byte* stencil = material_.Stencil == Stencil.Off ? null : target_.GetStencil(x, y);
        for (int i = 0; i < count; i++)
        {
            uint alpha = row_[i] >> 24;
            bool passes = material_.AlphaTest switch
            {
                AlphaTest.AtLeast001 => alpha >= 3,
                AlphaTest.Above099 => alpha >= 253,
                AlphaTest.UpTo099 => alpha < 253,
                _ => true,
            };
            if (!passes || material_.Stencil == Stencil.DrawWhereNot0 && stencil[i] == 0) continue;
            if (material_.Stencil is Stencil.Write0 or Stencil.Write1) stencil[i] = (byte)(material_.Stencil == Stencil.Write1 ? 1 : 0);
            if (material_.ColorWrite) Put(row_ + i, 0, x + i, y, 1, 1);
        }
    }
}
