using Vector3 = System.Numerics.Vector3;

namespace lumet.tarn.ui;

/// <summary>
/// Knows which pixels of a picture can be seen. Eyes, hands and shoes have sheets as large as the whole body, and most of what the card
/// would have to paint is transparent.
/// </summary>
public sealed class SeenPixels
{
    /// <summary>The edges of a part of a rectangle, as fractions of the rectangle's width and height. The part is empty if nothing can be seen.</summary>
    public readonly record struct Part(float Left, float Top, float Right, float Bottom)
    {
        public static readonly Part Whole = new(0, 0, 1, 1);

        /// <param name="flip">1 turns left and right over, 2 top and bottom.</param>
        public Part Mirror(int flip)
        {
            Part part = this;
            if ((flip & 1) != 0) part = part with { Left = 1 - Right, Right = 1 - Left };
            if ((flip & 2) != 0) part = part with { Top = 1 - Bottom, Bottom = 1 - Top };
            return part;
        }

        /// <summary>Cuts a quad, which may be turned, to this part: corners from the upper left one clockwise.</summary>
        public void Cut(Vector3[] corners)
        {
            Vector3 from = corners[0], across = corners[1] - from, down = corners[3] - from;
            corners[0] = from + across * Left + down * Top;
            corners[1] = from + across * Right + down * Top;
            corners[2] = from + across * Right + down * Bottom;
            corners[3] = from + across * Left + down * Bottom;
        }
    }

    /// <summary>The highest alpha that isn't seen. The card draws from a hundredth on: 2 of 255 is still less.</summary>
    private const int Clear = 2;

    private readonly int width_, height_, stride_;
    private readonly byte[] bits_;
    private readonly Dictionary<(int, int, int, int), Part> parts_ = [];

    private SeenPixels(int width, int height)
    {
        (width_, height_, stride_) = (width, height, (width + 7) / 8);
        bits_ = new byte[stride_ * height];
    }

    /// <summary>Null when no pixel is fully transparent.</summary>
    public static SeenPixels? Of(int width, int height, ReadOnlySpan<byte> rgba)
    {
        var seen = new SeenPixels(width, height);
        bool all = true;
        for (int y = 0, at = 3; y < height; y++)
            for (int x = 0; x < width; x++, at += 4)
                if (rgba[at] > Clear) seen.bits_[y * seen.stride_ + x / 8] |= (byte)(1 << x % 8);
                else all = false;
        return all ? null : seen;
    }

    private bool IsSeen(int x, int y) => (bits_[y * stride_ + x / 8] >> x % 8 & 1) != 0;

    public Part Find(float x, float y, float width, float height)
    {
        int left = Math.Max((int)x, 0), top = Math.Max((int)y, 0);
        int right = Math.Min((int)MathF.Ceiling(x + width), width_), bottom = Math.Min((int)MathF.Ceiling(y + height), height_);
        // Parts that begin or end within a pixel are rare. They're drawn with their transparent edges.
        if (left != x || top != y || right != x + width || bottom != y + height) return Part.Whole;
        if (parts_.TryGetValue((left, top, right, bottom), out Part known)) return known;
        int minX = right, minY = bottom, maxX = left, maxY = top;
        for (int row = top; row < bottom; row++)
            for (int column = left; column < right; column++)
                if (IsSeen(column, row))
                {
                    (minX, maxX) = (Math.Min(minX, column), Math.Max(maxX, column + 1));
                    (minY, maxY) = (Math.Min(minY, row), Math.Max(maxY, row + 1));
                }
        Part part = maxX <= minX ? default : new Part((minX - left) / width, (minY - top) / height, (maxX - left) / width, (maxY - top) / height);
        return parts_[(left, top, right, bottom)] = part;
    }
}
