using lumet.host;

namespace desktop;

// Upright rectangles: each row of the picture is widened and coloured once, and put on as many rows of the target as it fills.
internal sealed unsafe partial class SoftGpu
{
    /// <summary>
    /// Along one side of the target: the pixels that a rectangle covers, the picture's place at the middle of the first one, and the step to the next.
    /// </summary>
    private readonly struct Side
    {
        public readonly int First, Count;
        public readonly double Place, Step;

        public Side(float from, float to, double placeFrom, double placeTo, int limit)
        {
            if (from > to) (from, to, placeFrom, placeTo) = (to, from, placeTo, placeFrom);
            First = Math.Max(0, GetFirst(from));
            Count = Math.Min(limit, GetFirst(to)) - First;
            Step = (placeTo - placeFrom) / (to - from);
            Place = placeFrom + (First + 0.5 - from) * Step;
        }

        /// <summary>The picture's pixel in which the middle of this pixel of the target lies.</summary>
        public int Get(int i, int limit) => Math.Clamp((int)Math.Floor(Place + i * Step), 0, limit - 1);

        /// <summary>Whether the picture is shown in its own size, pixel by pixel.</summary>
        public bool IsAsItIs(int limit) => Step > 0 && Get(Count - 1, limit) - Get(0, limit) == Count - 1;

        /// <summary>Whether the picture isn't shrunk: eight pixels of the target then come from eight of the picture, or fewer.</summary>
        public bool IsNear => Math.Abs(Step) <= 1;

        /// <summary>The two neighbours in the picture that are mixed for this pixel: the first one, and the share of the second.</summary>
        public (int First, uint Share) GetPair(int i, int limit, bool isEven)
        {
            double place = Place + i * Step - 0.5, first = Math.Floor(place), share = place - first;
            // Only pixels on the border of two dots are mixed, so that all dots look equally large.
            if (isEven) share = Math.Clamp((share - 0.5) / Math.Abs(Step) + 0.5, 0, 1);
            if (first < 0) return (0, 0);
            return first >= limit - 1 ? (limit - 1, 0) : ((int)first, (uint)(share * Pixels.Whole + 0.5));
        }

        /// <summary>Whether each pixel of the picture fills a whole number of the target's.</summary>
        public bool IsWhole => Math.Abs(Step) <= 1.01 && Math.Abs(1 / Step - Math.Round(1 / Step)) < 0.003;
    }

    /// <summary>The first pixel whose middle lies at or behind this place.</summary>
    private static int GetFirst(float place) => (int)Math.Ceiling(place - 0.5f);

    /// <summary>Whether two triangles make up an upright rectangle of one colour. If they do, a and c are two opposite corners of it.</summary>
    private static bool FindCorners(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, out Vertex a, out Vertex c)
    {
        (a, c) = (vertices[indices[0]], vertices[indices[2]]);
        if (indices[3] != indices[0] || indices[4] != indices[2]) return false;
        (Vertex b, Vertex d) = (vertices[indices[1]], vertices[indices[5]]);
        if (a.Y != b.Y) (b, d) = (d, b);
        return (a.Y, a.V, c.X, c.U) == (b.Y, b.V, b.X, b.U) && (c.Y, c.V, a.X, a.U) == (d.Y, d.V, d.X, d.U)
            && a.Rgba == b.Rgba && a.Rgba == c.Rgba && a.Rgba == d.Rgba;
    }

    private bool DrawRectangle(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        if (!FindCorners(vertices, indices, out Vertex a, out Vertex c)) return false;
        Picture picture = picture_;
        if (picture.Repeats && (Math.Min(Math.Min(a.U, c.U), Math.Min(a.V, c.V)) < 0 || Math.Max(Math.Max(a.U, c.U), Math.Max(a.V, c.V)) > 1)) return false;
        var across = new Side(GetX(a.X), GetX(c.X), GetColumn(a.U), GetColumn(c.U), target_.Width);
        var down = new Side(GetY(a.Y), GetY(c.Y), GetRow(a.V), GetRow(c.V), target_.Height);
        if (across.Count <= 0 || down.Count <= 0) return true;
        coversRows_ = IsWindow && material_.Blend == Blend.Off && across.Count == target_.Width;
        if (IsWindow) FillWindow(down.First, coversRows_ ? down.Count : 0);
        bool isEven = material_.Enlarging == Enlarging.Even && !(across.IsWhole && down.IsWhole);
        bool isColored = a.Rgba != uint.MaxValue || material_.TintRatio > 0;
        if (isColored) new Span<uint>(colors_, across.Count).Fill(Pixels.Turn(a.Rgba));
        if (isEven || picture.IsSmooth) DrawMixed(picture, across, down, isEven, isColored);
        else DrawSharp(picture, across, down, isColored);
        return true;
    }

    private bool coversRows_;

    /// <summary>With a stride of 0 the same row fills the whole height.</summary>
    private void Put(uint* pixels, int stride, int x, int y, int width, int height)
    {
        if (!coversRows_) put_(new Pixels.Rows(pixels, stride), new Pixels.Rows(target_.Row(y) + x, target_.Stride), width, height, target_.End);
        else for (int i = 0; i < height; i++) Pixels.Stream(pixels + (long)i * stride, target_.Row(y + i) + x, width);
    }

    private void DrawSharp(Picture picture, in Side across, in Side down, bool isColored)
    {
        bool isAsItIs = across.IsAsItIs(picture.Width) && !isColored;
        int left = across.Get(0, picture.Width);
        if (isAsItIs && down.IsAsItIs(picture.Height))
        {
            Put(picture.Row(down.Get(0, picture.Height)) + left, picture.Stride, across.First, down.First, across.Count, down.Count);
            return;
        }
        for (int i = 0; i < across.Count + Pixels.Step && !isAsItIs; i++) lefts_[i] = across.Get(i, picture.Width);
        for (int i = 0, next; i < down.Count; i = next)
        {
            int row = down.Get(i, picture.Height);
            for (next = i + 1; next < down.Count && down.Get(next, picture.Height) == row; next++)
            {
            }
            if (!isAsItIs) Pixels.Pick(picture.Row(row), lefts_, row_, across.Count, across.IsNear);
            if (isColored) Pixels.Shade(row_, colors_, row_, across.Count, tint_, material_.TintRatio);
            Put(isAsItIs ? picture.Row(row) + left : row_, 0, across.First, down.First + i, across.Count, next - i);
        }
    }

    private void DrawMixed(Picture picture, in Side across, in Side down, bool isEven, bool isColored)
    {
        for (int i = 0; i < across.Count + Pixels.Step; i++)
        {
            (lefts_[i], uint share) = across.GetPair(i, picture.Width, isEven);
            shares_[i] = Pixels.Spread(share);
        }
        (wideRows_[0], wideRows_[1]) = (-1, -1);
        for (int i = 0; i < down.Count; i++)
        {
            (int row, uint share) = down.GetPair(i, picture.Height, isEven);
            uint* pixels = Widen(picture, share == Pixels.Whole ? row + 1 : row, across);
            if (share is > 0 and < Pixels.Whole)
            {
                Pixels.Mix(pixels, Widen(picture, row + 1, across), row_, across.Count, share);
                pixels = row_;
            }
            if (isColored)
            {
                Pixels.Shade(pixels, colors_, row_, across.Count, tint_, material_.TintRatio);
                pixels = row_;
            }
            Put(pixels, 0, across.First, down.First + i, across.Count, 1);
        }
    }

    private readonly int[] wideRows_ = new int[2];

    /// <summary>A row of the picture, stretched to the width in which it's shown. The last even and the last odd row are kept for later calls.</summary>
    private uint* Widen(Picture picture, int row, in Side across)
    {
        int slot = row & 1;
        uint* wide = slot == 0 ? wide0_ : wide1_;
        if (wideRows_[slot] != row) Pixels.Pick(picture.Row(row), lefts_, shares_, wide, across.Count, across.IsNear);
        wideRows_[slot] = row;
        return wide;
    }
}
