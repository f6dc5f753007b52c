/*
 * Draws bars and boxes of any size from cells of a fixed size. DrawHorizontalRectLayer measures
 * three neighbouring layers, places them and lets DrawBarPiece choose the drawing call by which
 * sizes are given. DrawRectLayer makes sure that there are nine layers, and DrawBox then repeats
 * the sides and the centre and draws the top and bottom rows as bars. The sign of the first
 * piece's X decides between hanging caps and caps within the length.
 */
using lumet.tarn.type;

namespace lumet.tarn.ui;

/// <summary>
/// Bars of three pieces (first cap, middle, last cap) and boxes of nine, row by row; the pieces are layers of one frame. Caps
/// with a negative offset hang over the given length, others lie within it.
/// </summary>
public sealed partial class Seb
{
    /// <summary>
    /// Counted from headLayer, 0 to 2 are the top row, 3 to 5 left side, centre and right side, and
    /// 6 to 8 the bottom row.
    /// </summary>
    private const int BoxPieces = 9;

    private static int Right(Rect r) => r.X + r.Width;

    private static int Bottom(Rect r) => r.Y + r.Height;

    public void DrawHorizontalLayer(Graphics g, float x, float y, float width, int frame, int headLayer) =>
        DrawHorizontalRectLayer(g, x, y, width, float.NaN, frame, headLayer);

    /// <summary>With a height of NaN each of the three pieces keeps its own height. With −1 all of them get the height of the middle piece.</summary>
    public void DrawHorizontalRectLayer(Graphics g, float x, float y, float width, float height, int frame, int headLayer)
    {
        Rect r0 = GetBRect(frame, headLayer), r1 = GetBRect(frame, headLayer + 1), r2 = GetBRect(frame, headLayer + 2);
        // Changes x and y, so it has to come before the positions are worked out from them.
        g.BeginLocalCoordination(ref x, ref y);
        if (height == -1) height = r1.Height;
        float middle, start, end;
        // The given width is that of the middle alone. At x 100 with width 50, a first cap with X
        // −8 and width 8 covers 92 to 100, and the last one starts at 150.
        if (r0.X < 0) (start, middle, end) = (x, x + Right(r0), x + width - r2.X);
        else
        {
            // The bar is never shorter than both caps. At x 100 with width 50 and caps of 8, the
            // caps start at 100 and 142, the middle at 108, and 34 is left for it.
            width = Math.Max(width, r0.Width + r2.Width);
            (start, middle, end) = (x - r0.X, x + r0.Width - r1.X, x + width - r2.X - r2.Width);
            width -= r0.Width + r2.Width;
        }
        // Taking off each piece's own Y puts the tops of all three at y.
        DrawBarPiece(g, middle, y - r1.Y, width, height, frame, headLayer + 1, WrapModes.Repeat, vertical: WrapModes.Scale);
        DrawBarPiece(g, start, y - r0.Y, float.NaN, height, frame, headLayer, WrapModes.Scale, vertical: WrapModes.Scale);
        DrawBarPiece(g, end, y - r2.Y, float.NaN, height, frame, headLayer + 2, WrapModes.Scale, vertical: WrapModes.Scale);
        g.EndLocalCoordination();
    }

    /// <summary>
    /// NaN means that a size isn't given. With neither given the piece is drawn as it is, and with
    /// only a width it's repeated along it.
    /// </summary>
    private void DrawBarPiece(Graphics g, float x, float y, float width, float height, int frame, int layer, WrapModes horizontal, WrapModes vertical)
    {
        if (!float.IsNaN(height)) DrawRectLayer(g, x, y, float.IsNaN(width) ? -1 : width, height, frame, layer, horizontal, verticalWrap: vertical);
        else if (float.IsNaN(width)) Draw(g, x, y, frame, layer);
        else DrawRepeatLayer(g, x, y, width, height: -1, frame, layer);
    }

    public void DrawRectLayer(Graphics g, float x, float y, float width, float height, int frame, int headLayer)
    {
        // Nothing is drawn if the nine layers don't fit: a headLayer of 3 needs 12.
        if (headLayer + BoxPieces > GetLayersNum()) return;
        g.BeginLocalCoordination(ref x, ref y);
        DrawBox(g, x, y, width, height, frame, headLayer);
        g.EndLocalCoordination();
    }

    private void DrawBox(Graphics g, float x, float y, float width, float height, int frame, int headLayer)
    {
        Rect r0 = GetBRect(frame, headLayer), r2 = GetBRect(frame, headLayer + 2), r5 = GetBRect(frame, headLayer + 5), r6 = GetBRect(frame, headLayer + 6);
        // A box may lack its centre; then only the border is drawn.
        bool centre = GetSprite(frame, headLayer + 4) is { } sp && sp[SP_TEX_ID] != TEXID_NONE;
        if (r0.X < 0)
        {
            // Without a height there's no room for the sides, but the two rows are still drawn.
            if (height > 0)
            {
                DrawRepeatLayer(g, x, y + Bottom(r0), width: -1, height, frame, headLayer + 3);
                if (centre) DrawRepeatLayer(g, x, y, width, height, frame, headLayer + 4);
                DrawRepeatLayer(g, x + width - r2.X, y + Bottom(r2), width: -1, height, frame, headLayer + 5);
            }
            // The bar takes off the cells' own Y, so it's added here to let the row hang above y:
            // with −8 and y at 100 its top is at 92.
            DrawHorizontalLayer(g, x, y + r0.Y, width, frame, headLayer);
            DrawHorizontalLayer(g, x, y + height, width, frame, headLayer + 6);
            return;
        }
        // The corners set the smallest size: 10 by 10 with corners of 8 becomes 16 by 16.
        width = Math.Max(width, r0.Width + r2.Width);
        height = Math.Max(height, r0.Height + r6.Height);
        float inner = height - r0.Height - r6.Height;
        // Sides and centre need room left in both directions. 50 by 40 with corners of 8 leaves 34
        // by 24.
        if (width > r0.Width + r2.Width && inner > 0)
        {
            DrawRepeatLayer(g, x, y, width: -1, inner, frame, headLayer + 3);
            if (centre) DrawRepeatLayer(g, x, y, width - r0.Width - r2.Width, inner, frame, headLayer + 4);
            // Only X is corrected, so that the right side starts where the right corner does; its
            // height position comes from the cell.
            DrawRepeatLayer(g, x + width - r5.X - r2.Width, y, width: -1, inner, frame, headLayer + 5);
        }
        DrawHorizontalLayer(g, x, y, width, frame, headLayer);
        // The bottom row ends at the box's lower edge: with y 100, height 40 and corners of 8 its
        // top is at 132.
        DrawHorizontalLayer(g, x, y + height - r6.Height, width, frame, headLayer + 6);
    }
}
