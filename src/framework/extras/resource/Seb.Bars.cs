/*
 * Fills a length with a first, a repeated middle and a last piece. Bars made of frames meet in
 * DrawBar, those made of layers in DrawVerticalRectLayer, and both draw their pieces with
 * DrawBarPart; DrawRect builds a box from two horizontal bars with edges and a middle between
 * them. The sign of the first piece's position chooses the layout: if negative, the pieces reach
 * back over the given ends, otherwise they lie inside the length, which is raised until both ends
 * fit. The ratio methods instead tile a layer by its own size.
 */
using lumet.tarn.type;

namespace lumet.tarn.ui;

// More ways to fill a length, offered beside those that the screens use: pieces that are frames instead of layers, and upright bars.
public sealed partial class Seb
{
    public void DrawHorizontal(Graphics g, float x, float y, float width, int head) => DrawBar(g, x, y, width, float.NaN, head, upright: false);

    /// <summary>A height of −1 is that of the bar's middle piece.</summary>
    public void DrawHorizontalRect(Graphics g, float x, float y, float width, float height, int head) => DrawBar(g, x, y, width, height, head, upright: false);

    public void DrawVertical(Graphics g, float x, float y, float height, int head) => DrawBar(g, x, y, height, float.NaN, head, upright: true);

    /// <summary>
    /// DrawBar takes the length before the breadth, so height and width change places; a width of
    /// −1 is that of the middle piece.
    /// </summary>
    public void DrawVerticalRect(Graphics g, float x, float y, float width, float height, int head) => DrawBar(g, x, y, height, width, head, upright: true);

    private void DrawBar(Graphics g, float x, float y, float length, float across, int head, bool upright)
    {
        Rect r0 = GetBRect(head), r1 = GetBRect(head + 1), r2 = GetBRect(head + 2);
        // NaN equals nothing, so it passes this test unchanged and reaches DrawBarPart.
        if (across == -1) across = upright ? r1.Width : r1.Height;
        (int place, int first, int lastPlace, int last) = upright ? (r0.Y, r0.Height, r2.Y, r2.Height) : (r0.X, r0.Width, r2.X, r2.Width);
        float middle = first, end = length, rest;
        // With place and lastPlace −10, first 20 and length 100, the middle begins at 10 and is 80
        // long, while the last piece is placed at 100 and reaches back to 90.
        if (place < 0) (middle, rest) = (place + first, lastPlace + length - place - first);
        else
        {
            // Ends of 20 each in a length of 100 leave 60 for the middle, from 20 on, and put the
            // last piece at 80. A length of 30 is raised to 40 and leaves 0.
            length = Math.Max(length, first + last);
            (end, rest) = (length - last, length - first - last);
        }
        g.BeginLocalCoordination(ref x, ref y);
        // The middle is drawn first, so that the ends lie over it where they meet.
        DrawPart(middle, rest, head + 1, tiles: true);
        DrawPart(0, first, head, tiles: false);
        DrawPart(end, last, head + 2, tiles: false);
        g.EndLocalCoordination();

        // Reads x and y when it is called, thus as BeginLocalCoordination left them.
        void DrawPart(float at, float size, int frame, bool tiles) =>
            DrawBarPart(g, upright ? x : x + at, upright ? y + at : y, size, across, frame, 0, upright, tiles);
    }

    /// <summary>Draws one piece of a bar. Where across is NaN, the piece keeps its own breadth.</summary>
    private void DrawBarPart(Graphics g, float x, float y, float length, float across, int frame, int layer, bool upright, bool tiles)
    {
        (float width, float height) = upright ? (across, length) : (length, across);
        // Only the middle repeats, and only along the bar; the ends and the breadth are scaled.
        WrapModes along = tiles ? WrapModes.Repeat : WrapModes.Scale;
        // Without a breadth, width or height is NaN and must not be passed on: the repeated piece
        // gets −1 in its place, and an end is drawn without any size.
        if (!float.IsNaN(across))
            DrawRectLayer(g, x, y, width, height, frame, layer, upright ? WrapModes.Scale : along, verticalWrap: upright ? along : WrapModes.Scale);
        else if (tiles) DrawRepeatLayer(g, x, y, upright ? -1 : length, upright ? length : -1, frame, layer);
        else Draw(g, x, y, frame, layer);
    }

    public void DrawVerticalLayer(Graphics g, float x, float y, float height, int frame, int headLayer) =>
        DrawVerticalRectLayer(g, x, y, float.NaN, height, frame, headLayer);

    /// <summary>A width of −1 is that of the bar's middle piece.</summary>
    public void DrawVerticalRectLayer(Graphics g, float x, float y, float width, float height, int frame, int headLayer)
    {
        Rect r0 = GetBRect(frame, headLayer), r1 = GetBRect(frame, headLayer + 1), r2 = GetBRect(frame, headLayer + 2);
        bool hangs = r0.Y < 0, stretches = !float.IsNaN(width);
        if (width == -1) width = r1.Width;
        // Keeps the ends from overlapping: 10 and 20 in a height of 25 make it 30, which leaves 0
        // for the middle.
        if (!hangs) height = Math.Max(height, r0.Height + r2.Height);
        g.BeginLocalCoordination(ref x, ref y);
        (float middleX, float middleY) = (hangs || stretches ? x - r1.X : x, hangs ? y + Bottom(r0) : y + r0.Height - r1.Y);
        DrawBarPart(g, middleX, middleY, hangs ? height : height - r0.Height - r2.Height, width, frame, headLayer + 1, upright: true, tiles: true);
        DrawBarPart(g, hangs ? x - r0.X : x, hangs ? y : y - r0.Y, r0.Height, width, frame, headLayer, upright: true, tiles: false);
        DrawBarPart(g, hangs ? x - r2.X : x, y + height - r2.Y - (hangs ? 0 : r2.Height), hangs && stretches ? r0.Height : r2.Height, width, frame,
            headLayer + 2, upright: true, tiles: false);
        g.EndLocalCoordination();
    }

    /// <summary>Draws a box from nine frames: its corners, edges and middle, row by row from <paramref name="head"/> on.</summary>
    public void DrawRect(Graphics g, float x, float y, float width, float height, int head)
    {
        Rect r0 = GetBRect(head), r2 = GetBRect(head + 2), r6 = GetBRect(head + 6);
        // A middle frame without a sprite or a texture leaves the box hollow.
        bool centre = GetSprite(head + 4, 0) is { } sp && sp[SP_TEX_ID] != TEXID_NONE;
        g.BeginLocalCoordination(ref x, ref y);
        if (r0.X < 0)
        {
            // The room between the rows: Bottom(r0) of 10, r6.Y of −10 and a height of 100 give
            // 80. If none is left, only the two rows are drawn.
            float side = r6.Y + height - Bottom(r0);
            if (side > 0)
            {
                DrawRepeatLayer(g, x, y + Bottom(r0), width: -1, side, head + 3, 0);
                if (centre) DrawRepeatLayer(g, x, y, width, height, head + 4, 0);
                DrawRepeatLayer(g, x + width, y + Bottom(r2), width: -1, side, head + 5, 0);
            }
            // The rows come last, so that their corners lie over the ends of the side edges.
            DrawHorizontal(g, x, y, width, head);
            DrawHorizontal(g, x, y + height, width, head + 6);
        }
        else
        {
            // DrawHorizontal raises the width for itself, but the right edge is placed here and
            // needs the raised value too.
            width = Math.Max(width, r0.Width + r2.Width);
            height = Math.Max(height, r0.Height + r6.Height);
            // A width of 100 with corners of 20 each leaves 60 across; side is the same for the
            // height.
            float across = width - r0.Width - r2.Width, side = height - r0.Height - r6.Height;
            if (across > 0 && side > 0)
            {
                DrawRepeatLayer(g, x, y + r0.Height, width: -1, side, head + 3, 0);
                if (centre) DrawRepeatLayer(g, x + r0.Width, y + r0.Height, across, side, head + 4, 0);
                DrawRepeatLayer(g, x + width - r2.Width, y + r2.Height, width: -1, side, head + 5, 0);
            }
            DrawHorizontal(g, x, y, width, head);
            DrawHorizontal(g, x, y + height - r6.Height, width, head + 6);
        }
        g.EndLocalCoordination();
    }

    /// <summary>Every layer tiled over so many percent of its size.</summary>
    public void DrawRatio(Graphics g, float x, float y, float widthRatio, float heightRatio, int frame)
    {
        for (int layer = 0; layer < GetLayersNum(); layer++) DrawRatioLayer(g, x, y, widthRatio, heightRatio, frame, layer);
    }

    public void DrawRatioLayer(Graphics g, float x, float y, float widthRatio, float heightRatio, int frame, int layer)
    {
        // Fractions of a pixel are cut off: 25 wide at 50 percent gives 12. A ratio of zero or
        // less, or a layer without a sprite, draws nothing.
        if (widthRatio > 0 && heightRatio > 0 && GetSprite(Wrap(frame), layer) is { } sp)
            Tile(g, x, y, (int)(sp[SP_W] * widthRatio / 100), (int)(sp[SP_H] * heightRatio / 100), sp);
    }
}
