/*
 * Draws gauges and sprites out of Seb cells, and scroll bars out of plain rectangles, with layout
 * helpers beside them. A cell is an int array with a texture number, an offset and a source
 * rectangle; a missing cell or a negative texture number means there is nothing to draw. The short
 * overloads only fill in defaults and end in one method that does the work. Both scroll bars get
 * their knob from GetKnob, and all scaled sprites go through DrawScaledCell. Sizes are whole dots,
 * so divisions round down.
 */
namespace main;

// Meters, scroll bars and boxes.
public sealed partial class AppData
{
    private const int Full = 100;

    private readonly int[] getEvenlyDivisionArea_tmp_ = new int[2];

    /// <summary>Where one of several equal parts of a span begins and ends. The next call uses the array again.</summary>
    public int[] GetEvenlyDivisionArea(int left, int right, int padding, int index, int max)
    {
        // The gaps between the parts come off first: 0 to 100 with padding 5 and three parts gives
        // (100 - 10) / 3 = 30, so 0-30, 35-65 and 70-100. A remainder stays unused at the right
        // end, except that a single part takes the whole span. max must not be 0.
        int width = (right - left - (max - 1) * padding) / max;
        int start = left + index * (padding + width);
        (getEvenlyDivisionArea_tmp_[0], getEvenlyDivisionArea_tmp_[1]) = max == 1 ? (left, right) : (start, start + width);
        return getEvenlyDivisionArea_tmp_;
    }

    // Moves the origin to the corner of an object that is anchored in the view, so that it can be drawn from 0, 0 on

    public int[] SetOffsetPos(Graphics g, int object_w, int object_h, int offSet_y, int drawArea_h, int anchor)
    {
        int[] pos = Lib.GetAnchorPos(object_w, object_h, 0, offSet_y, GameView.GetInstance().GetGameWidth(), drawArea_h, anchor);
        Lib.SetOffsetPos(g, pos[0], pos[1]);
        return pos;
    }

    public int[] SetOffsetPosCenter(Graphics g, int object_w, int object_h, int offSet_y, int drawArea_h) =>
        SetOffsetPos(g, object_w, object_h, offSet_y, drawArea_h, Graphics.ANCHOR_CENTER);

    /// <summary>
    /// The area's height is the view's less VIEW_Y, whatever offSet_y is, so another offset moves
    /// the centre by the same amount.
    /// </summary>
    public int[] SetOffsetPosCenter(Graphics g, int object_w, int object_h, int offSet_y) =>
        SetOffsetPosCenter(g, object_w, object_h, offSet_y, GameView.GetInstance().GetGameHeight() - GameForm.VIEW_Y);

    public int[] SetOffsetPosCenter(Graphics g, int object_w, int object_h) => SetOffsetPosCenter(g, object_w, object_h, GameForm.VIEW_Y);

    // Meters: a frame, and a bar as long as the ratio in percent says

    public void DrawHorizontalMeter(Graphics g, int sebId, int x, int y, int ratio, int frame) =>
        DrawHorizontalMeter(g, resCom, sebId, x, y, ratio, frame, Graphics.ANCHOR_LEFT);

    public void DrawHorizontalMeter(Graphics g, ResourceManager res, int sebId, int x, int y, int ratio) =>
        DrawHorizontalMeter(g, res, sebId, x, y, ratio, 0, Graphics.ANCHOR_LEFT);

    public void DrawHorizontalMeter(Graphics g, ResourceManager res, int sebId, int x, int y, int ratio, int frame) =>
        DrawHorizontalMeter(g, res, sebId, x, y, ratio, frame, Graphics.ANCHOR_LEFT);

    public void DrawHorizontalMeter(Graphics g, ResourceManager res, int sebId, int x, int y, int ratio, int frame, int gaugeAnchor)
    {
        Seb seb = res.seb[sebId];
        DrawCell(g, seb, x, y, seb.GetSprite(frame, 0));
        // Layer 0 is the frame and layer 1 the bar. Without a picture for the bar, layer 2 is left
        // out too.
        if (seb.GetSprite(frame, 1) is not { } bar || bar[Seb.SP_TEX_ID] < 0) return;
        // Drawn before the bar, so it shows only where the bar doesn't cover it.
        if (seb.GetLayersNum() > 2) DrawCell(g, seb, x, y, seb.GetSprite(frame, 2));
        if (ratio <= 0) return;
        // A ratio above 0 shows at least one dot: 1 percent of 50 dots rounds to 0 and becomes 1.
        // Nothing here caps the ratio, so it has to be 100 at most on entry.
        int full = bar[Seb.SP_W], width = Math.Max(ratio * full / Full, 1);
        // Anchored right, a bar of 20 out of 50 dots moves 30 to the right. Only the target moves;
        // the source still begins at the picture's left edge.
        int skipped = (gaugeAnchor & Graphics.ANCHOR_RIGHT) != 0 ? full - width : 0;
        g.DrawImage(
            seb.GetImage(bar[Seb.SP_TEX_ID]), x + bar[Seb.SP_TRANS_X] + skipped, y + bar[Seb.SP_TRANS_Y], bar[Seb.SP_U], bar[Seb.SP_V], width,
            bar[Seb.SP_H]);
    }

    /// <summary>The bar rises from the lower edge of its frame. Below 100 percent it is at least a dot short of full.</summary>
    public void DrawVerticalMeter(Graphics g, ResourceManager res, int sebId, int x, int y, int ratio, int frame, int layer, int heightPadding)
    {
        Seb seb = res.seb[sebId];
        DrawCell(g, seb, x, y, seb.GetSprite(frame, 0));
        if (seb.GetSprite(frame, layer) is not { } bar || bar[Seb.SP_TEX_ID] < 0) return;
        // Only a negative padding counts, as Math.Min ignores a positive one: with 40 dots and -4,
        // 50 percent gives 18 and 100 percent gives 36. Unlike in the horizontal meter, a ratio of
        // 0 still gives one dot.
        int full = bar[Seb.SP_H], height = Math.Max(ratio * Math.Min(full, full + heightPadding) / Full, 1);
        if (height >= full && ratio < Full) height = full - 1;
        // Target and source both move down by this much, so the picture stays in place and is
        // uncovered from below.
        int skipped = full - height;
        g.DrawImage(
            seb.GetImage(bar[Seb.SP_TEX_ID]), x + bar[Seb.SP_TRANS_X], y + bar[Seb.SP_TRANS_Y] + skipped, bar[Seb.SP_U], bar[Seb.SP_V] + skipped,
            bar[Seb.SP_W], height);
    }

    private static void DrawCell(Graphics g, Seb seb, int x, int y, int[]? cell)
    {
        if (cell != null && cell[Seb.SP_TEX_ID] >= 0)
            g.DrawImage(
                seb.GetImage(cell[Seb.SP_TEX_ID]), x + cell[Seb.SP_TRANS_X], y + cell[Seb.SP_TRANS_Y], cell[Seb.SP_U], cell[Seb.SP_V], cell[Seb.SP_W],
                cell[Seb.SP_H]);
    }

    // Scroll bars

    /// <summary>Where the knob begins along the bar, and how long it is.</summary>
    private static (int Start, int Length) GetKnob(int bar, int barLength, int max, int numView, int pos)
    {
        // unit is hundredths of a dot per entry, after one dot of border at each end. With bar 0,
        // barLength 102, max 20, numView 5 and pos 10, unit is 500, start 51 and length 27.
        int unit = (barLength * 100 - 200) / max, start = bar + unit * pos / 100 + 1, length = unit * numView / 100 + 2;
        // Cuts off what would reach the far border: at pos 15 in that example the knob begins at
        // 76 and would end at 103, so its length drops from 27 to 25.
        return (start, Math.Max(length - Math.Max(start + length - (bar + barLength - 1), 0), 1));
    }

    public void DrawScrollBar(Graphics g, int x, int y, int width, int height, int max, int numView, int pos, int alpha, bool alwaysShow)
    {
        // True when there is something to scroll. It also keeps a max of 0 away from the division
        // in GetKnob.
        bool isLong = numView < max && max > 0 && numView > 0;
        if (alpha <= 0 || (!isLong && !alwaysShow)) return;
        if (alpha < 255) g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        g.FillRect(x + 1, y + 1, width - 2, height - 2, DEF_SCROLL_BAR_BG_COLOR);
        if (isLong)
        {
            (int top, int length) = GetKnob(y, height, max, numView, pos);
            g.DrawRect2(x + 1, top, width - 2, length, DEF_SCROLL_BAR_KNOB_BORDER_COLOR);
            g.FillRect(x + 2, top + 1, width - 4, length - 2, DEF_SCROLL_BAR_KNOB_BG_COLOR);
        }
        g.DrawRect(x, y, width - 1, height - 1, DEF_SCROLL_BAR_BORDER_COLOR);
        // Puts the render mode back, or what is drawn next would be blended too.
        if (alpha < 255) g.SetRenderMode();
    }

    public void DrawHorizontalScrollBar(Graphics g, int x, int y, int width, int height, int max, int numView, int pos, int alpha, bool alwaysShow)
    {
        bool isLong = numView < max && max > 0 && numView > 0;
        if (alpha <= 0 || (!isLong && !alwaysShow)) return;
        if (alpha < 255) g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        g.FillRect(x + 1, y + 1, width - 2, height - 2, DEF_SCROLL_BAR_BG_COLOR);
        if (isLong)
        {
            (int left, int length) = GetKnob(x, width, max, numView, pos);
            // The knob's border is a filled rectangle whose inside the next call paints over.
            g.FillRect(left, y + 1, length, height - 2, DEF_SCROLL_BAR_KNOB_BORDER_COLOR);
            g.FillRect(left + 1, y + 2, length - 2, height - 4, DEF_SCROLL_BAR_KNOB_BG_COLOR);
        }
        g.DrawRect2(x, y, width, height, DEF_SCROLL_BAR_BORDER_COLOR);
        if (alpha < 255) g.SetRenderMode();
    }

    // Boxes

    public void DrawScreenFilter(Graphics g, int color, int alpha) => Lib.DrawScreenFilter(g, color, alpha);

    // Sprites

    public void DrawSebScale(Graphics g, int x, int y, Seb seb, int frame, int width, int height) =>
        DrawSebScaleLine(g, x, y, seb, frame, layer: -1, width, height);

    /// <summary>With −1 as the width or height, each picture keeps its own. With −1 as the layer, all layers are drawn.</summary>
    public void DrawSebScaleLine(Graphics g, int x, int y, Seb seb, int frame, int layer, int width, int height)
    {
        // Runs over all layers for -1, otherwise just once for the given layer.
        for (int i = layer == -1 ? 0 : layer; i < (layer == -1 ? seb.GetLayersNum() : layer + 1); i++)
            if (seb.GetSprite(frame, i) is { } cell && cell[Seb.SP_TEX_ID] >= 0)
                DrawScaledCell(g, seb, x, y, cell, width == -1 ? cell[Seb.SP_W] : width, height == -1 ? cell[Seb.SP_H] : height);
    }

    /// <summary>Draws all pictures scaled by the same percentage.</summary>
    public void DrawSebScaleLine(Graphics g, int x, int y, Seb seb, int frame, int layer, int scale)
    {
        for (int i = layer == -1 ? 0 : layer; i < (layer == -1 ? seb.GetLayersNum() : layer + 1); i++)
            if (seb.GetSprite(frame, i) is { } cell && cell[Seb.SP_TEX_ID] >= 0)
                DrawScaledCell(g, seb, x, y, cell, cell[Seb.SP_W] * scale / 100, cell[Seb.SP_H] * scale / 100);
    }

    private static void DrawScaledCell(Graphics g, Seb seb, int x, int y, int[] cell, int width, int height) =>
        DrawScaledCell(g, seb.GetImage(cell[Seb.SP_TEX_ID]), x, y, cell, width, height);

    private static void DrawScaledCell(Graphics g, Image? image, int x, int y, int[] cell, int width, int height)
    {
        int w = cell[Seb.SP_W], h = cell[Seb.SP_H];
        // An empty cell has nothing to scale, and its size is a divisor below.
        if (w == 0 || h == 0) return;
        // The offset grows with the picture, so layers keep their places: a cell 20 wide drawn 30
        // wide is at 150 percent, and its offset of 8 becomes 12.
        g.DrawScaledImage(
            image, x + cell[Seb.SP_TRANS_X] * (width * 100 / w) / 100, y + cell[Seb.SP_TRANS_Y] * (height * 100 / h) / 100, width, height, cell[Seb.SP_U],
            cell[Seb.SP_V], w, sheight: h);
    }
}
