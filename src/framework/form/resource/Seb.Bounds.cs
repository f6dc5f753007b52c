/*
 * Works out the room that an animation's cells take and answers questions about it. MeasureFrames
 * fills frameRects_ and boundingRect_, so it has to run before GetBRect is asked about frames,
 * which otherwise finds no room. The stored rectangles are unmirrored; Turn mirrors a copy each
 * time one is read. IsPaintedAt doesn't use them but goes down to the pixels of each cell.
 */
using lumet.tarn.type;

namespace lumet.tarn.ui;

// How much room frames and cells take, relative to where the animation is drawn.
public sealed partial class Seb
{
    private Rect[] frameRects_ = [];
    private Rect boundingRect_;
    private Rect[]? pixelRects_;

    /// <summary>
    /// GetBoundingRect hands out this one array again and again, so a result holds only until the
    /// next call on the same thread.
    /// </summary>
    [ThreadStatic] private static short[]? shorts_;
    [ThreadStatic] private static int[]? ints_;

    private void MeasureFrames()
    {
        frameRects_ = new Rect[Math.Max(maxFrame_, (short)0)];
        for (int frame = 0; frame < frameRects_.Length; frame++)
        {
            int left = int.MaxValue, top = int.MaxValue, right = int.MinValue, bottom = int.MinValue;
            for (int layer = 0; layer < GetLayersNum(); layer++)
            {
                // Cells with one of these three ids take no room.
                if (GetSprite(frame, layer) is not { } sp || sp[SP_TEX_ID] is TEXID_NONE or TEXID_HIDELINE or TEXID_HIDERECT) continue;
                left = Math.Min(left, sp[SP_TRANS_X]);
                top = Math.Min(top, sp[SP_TRANS_Y]);
                right = Math.Max(right, sp[SP_TRANS_X] + sp[SP_W]);
                bottom = Math.Max(bottom, sp[SP_TRANS_Y] + sp[SP_H]);
            }
            // Without a cell that counts, left is still above right, and the frame keeps an empty
            // rectangle at 0, 0. Cells at −4 with width 10 and at 2 with width 12 give left −4 and
            // width 18.
            if (left <= right) frameRects_[frame] = new Rect(left, top, right - left, bottom - top);
        }
        // Empty frames take part with their 0, 0, so the union then reaches to the drawing point.
        boundingRect_ = Unite(frameRects_);
        if (pixelRects_ == null) return;
        // Where the file doesn't tell what a frame paints, the room that the frame's cells take stands in for it.
        int known = pixelRects_.Length;
        Array.Resize(ref pixelRects_, frameRects_.Length);
        for (int i = known; i < frameRects_.Length; i++) pixelRects_[i] = frameRects_[i];
    }

    private static Rect Unite(Rect[] rects)
    {
        // Without this, subtracting the start values from each other would overflow.
        if (rects.Length == 0) return default;
        int left = int.MaxValue, top = int.MaxValue, right = int.MinValue, bottom = int.MinValue;
        foreach (Rect rect in rects)
        {
            left = Math.Min(left, rect.X);
            top = Math.Min(top, rect.Y);
            right = Math.Max(right, rect.X + rect.Width);
            bottom = Math.Max(bottom, rect.Y + rect.Height);
        }
        return new Rect(left, top, right - left, bottom - top);
    }

    private Rect Turn(Rect rect, int frame)
    {
        // A frame number from FLIP_FRAME on and a mirrored animation cancel each other out, so
        // it's mirrored only when exactly one of them holds.
        if (frame >= FLIP_FRAME != IsFlipHorizontal()) rect.X = (short)Mirror(rect.X, rect.Width);
        if (IsFlipVertical()) rect.Y = (short)Mirror(rect.Y, rect.Height);
        return rect;
    }

    /// <summary>
    /// The first remainder takes off the mirror mark, the second wraps around: FLIP_FRAME itself
    /// reads frame 0, and Turn mirrors it.
    /// </summary>
    public Rect GetBRect(int frame) => frameRects_.Length > 0 ? Turn(frameRects_[frame % FLIP_FRAME % frameRects_.Length], frame) : default;

    /// <summary>The room that all frames take together.</summary>
    public Rect GetBRect() => Turn(boundingRect_, 0);

    /// <summary>The room that one cell takes.</summary>
    public Rect GetBRect(int frame, int layer) => GetSprite(frame, layer) is { } sp ? new Rect(sp[SP_TRANS_X], sp[SP_TRANS_Y], sp[SP_W], sp[SP_H]) : default;

    public short[] GetBoundingRect(int frame)
    {
        Rect rect = GetBRect(frame);
        short[] result = shorts_ ??= new short[4];
        (result[0], result[1], result[2], result[3]) = ((short)rect.X, (short)rect.Y, (short)rect.Width, (short)rect.Height);
        return result;
    }

    /// <summary>Whether a frame paints this point.</summary>
    public bool IsPaintedAt(int frame, int x, int y)
    {
        for (int i = 0; i < GetLayersNum(); i++)
        {
            if (GetSprite(Wrap(frame), i) is not { } sp || GetImage(img, sp[SP_TEX_ID]) is not { } image) continue;
            (int u, int v) = (x - sp[SP_TRANS_X], y - sp[SP_TRANS_Y]);
            // A width of 16 covers 0 to 15. Mirroring comes after this test, so 0 becomes 15 and
            // stays within the cell.
            if (u < 0 || v < 0 || u >= sp[SP_W] || v >= sp[SP_H]) continue;
            if (sp[SP_REVERS_U] != 0) u = sp[SP_W] - 1 - u;
            if (sp[SP_REVERS_V] != 0) v = sp[SP_H] - 1 - v;
            // One layer that paints the point is enough; a value of exactly one half doesn't
            // count.
            if (image.GetPixel(sp[SP_U] + u, sp[SP_V] + v).W > 0.5f) return true;
        }
        return false;
    }
}
