/*
 * Draws a control's picture and, through the ref parameters, fits its rectangle to the part that
 * takes the touch. DrawControl chooses by id; track bars and scroll bars have their own methods,
 * which read the current number with Get(value) and the limits from the touch option.
 * DrawScrollBar lets DrawVerticalScroll work out the thumb, then narrows the rectangle to it, or
 * widens it far beyond the bar during a drag.
 */
namespace surface;

// The pictures of the standard controls, which also tell where they can be touched.
public sealed partial class GameView
{
    private const int Far = 1000;
    private const int KnobWidth = 32, KnobShift = 15;

    private static readonly int groove_ = Graphics.GetColorOfRGB(30, 30, 30);
    private static readonly int barBorder_ = Graphics.GetColorOfRGB(227, 227, 227);
    /// <summary>
    /// By index: 0 and 1 are the background and lines of a type 1 bar, 2 and 3 the outer and inner
    /// thumb of type 0, 4 the type 1 thumb while touched, 5 the same thumb at rest.
    /// </summary>
    private static readonly int[] barColors_ =
    [
        Graphics.GetColorOfRGB(168, 95, 80), Graphics.GetColorOfRGB(202, 150, 66), Graphics.GetColorOfRGB(17, 144, 37), Graphics.GetColorOfRGB(0, 235, 48),
        Graphics.GetColorOfRGB(240, 130, 0), Graphics.GetColorOfRGB(255, 178, 16),
    ];

    /// <summary>
    /// Overwritten by the next DrawVerticalScroll that finds room for a thumb, so callers must take
    /// the two numbers out at once.
    /// </summary>
    private readonly int[] drawVerticalScroll_tmp = new int[2];

    private void DrawControl(Graphics g, int id, ref int x, ref int y, ref int w, ref int h, int value, ref TouchOption? opt)
    {
        switch (id)
        {
            case ID_TRACKBAR:
                DrawTrackBar(g, ref x, y, ref w, h, value, opt!);
                break;
            case ID_PLUS:
                DrawImage(g, x + 15, y + h / 2, CheckTouch(id, value) ? TEX_PLUS_L : TEX_PLUS);
                break;
            case ID_MINUS:
                DrawImage(g, x + w - 15, y + h / 2, CheckTouch(id, value) ? TEX_MINUS_L : TEX_MINUS);
                break;
            case ID_PLUS2:
                DrawImage(g, x + w / 2, y + h / 2, CheckFirstTouch(id, value) ? TEX_PLUS_L : TEX_PLUS);
                break;
            case ID_MINUS2:
                DrawImage(g, x + w / 2, y + h / 2, CheckFirstTouch(id, value) ? TEX_MINUS_L : TEX_MINUS);
                break;
            case ID_VSCROLLBAR or ID_VSCROLLBAR2 or ID_VSCROLLBAR3 or ID_VSCROLLBAR4 when opt?.args is [var count, var visible, ..]:
                DrawScrollBar(g, id, ref x, ref y, ref w, ref h, value, opt, count, visible);
                break;
        }
    }

    private static void DrawTrackBar(Graphics g, ref int x, int y, ref int w, int h, int value, TouchOption opt)
    {
        int middle = y + (h - 4) / 2;
        g.FillRect(x + 1, middle, w - 2, 4, groove_);
        g.FillRect(x, middle + 1, w, 2, groove_);
        // With w = 102 and 11 steps, a step is 100 / 10 = 10 pixels, so the value 3 puts the knob
        // at x + 30. A single step would divide by zero, hence the 0.
        int steps = opt.dragCell![4], knob = x + Get(value) * (steps == 1 ? 0 : (w - 2) / (steps - 1));
        DrawImage(g, knob, middle + 2, TEX_TRACK_BAR);
        x = knob - KnobShift;
        w = KnobWidth;
    }

    /// <summary>While a scroll bar is dragged, the finger may move away from the bar.</summary>
    private void DrawScrollBar(Graphics g, int id, ref int x, ref int y, ref int w, ref int h, int value, TouchOption opt, int count, int visible)
    {
        bool isDragged = CheckFirstTouch(id, value) && count > visible;
        if (isDragged) ClearMarker();
        addScrollMargin_ = opt.Check(TouchOption.FLAG_SCROLL_BAR_ADD_MARGIN);
        // This bar gets no picture and keeps its whole rectangle, but the scroll margin has been
        // set for it too.
        if (id == ID_VSCROLLBAR3) return;
        int type = id == ID_VSCROLLBAR ? 0 : 1;
        if (DrawVerticalScroll(g, x, y, w, h, Get(value), count - 1, visible, touch: isDragged, type) is not [var top, var length]) return;
        if (!isDragged)
        {
            (y, h, w) = (top, length, 5);
            return;
        }
        opt.flag |= TouchOption.FLAG_MAX_PRIORITY | TouchOption.FLAG_CANCEL_SCREEN_LIMIT;
        // These need the bar's own rectangle, so they come before it is widened. With h = 200, 50
        // lines, 10 of them visible and a thumb of 40, a line is worth (200 - 40) / 40 = 4 pixels
        // of dragging.
        if (visible == 1) opt.dragCell = [x + g.GetOriginX(), y + g.GetOriginY(), w, h, 0, count];
        else opt.dragGridH = (float)(h - length) / (count - visible) is var step and > 0 ? step : 1;
        (x, y, w, h) = (x - 30, -Far, 125, 2 * Far);
    }

    /// <summary>Answers where the thumb begins and how long it is, in a shared array; null when there's no room for one.</summary>
    public int[]? DrawVerticalScroll(Graphics g, int x, int y, int w, int h, int value, int maximum, int largeChange, bool touch, int type)
    {
        if (type == 0)
        {
            x++;
            h -= 2;
            g.DrawRect2(x, y, w, h, barBorder_);
            g.FillRect(x + 1, y + 1, w - 2, h - 2, ext.util.Lib.BLACK);
        }
        else if (type == 1)
        {
            g.FillRect(x, y - 1, w + 2, h + 2, barColors_[0]);
            g.FillRect(x + w / 2, y, 1, h - 2, barColors_[1]);
            g.FillRect(x, y, w, 1, barColors_[1]);
            g.FillRect(x, y + h - 3, w, 1, barColors_[1]);
        }
        // At least 1, so an empty list doesn't divide by zero, and at least largeChange, so the
        // thumb doesn't outgrow the bar.
        int total = Math.Max(Math.Max(maximum, largeChange - 1), 0) + 1;
        // With y = 10, h = 200, value = 5 and 10 of 50 lines visible, top is 10 + 1000 / 50 = 30
        // and length 2000 / 50 = 40. In a very long list the division can give 0, which counts as
        // no room.
        int top = y + value * h / total, length = Math.Min(largeChange * h / total, y + h - 1 - top);
        if (length < 1) return null;
        (int outer, int inner) = type switch
        {
            0 => (barColors_[2], barColors_[3]),
            1 => touch ? (barColors_[4], barColors_[4]) : (barColors_[5], barColors_[5]),
            _ => (ext.util.Lib.BLACK, ext.util.Lib.BLACK),
        };
        g.FillRect(x + 1, top + 1, w - 2, length - 1, outer);
        g.FillRect(x + 2, top + 2, w - 4, length - 3, inner);
        (drawVerticalScroll_tmp[0], drawVerticalScroll_tmp[1]) = (top, length);
        return drawVerticalScroll_tmp;
    }
}
