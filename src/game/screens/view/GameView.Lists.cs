/*
 * Completes the touch areas once a frame's controls have been registered. EndTouchRegist sets up
 * scale, font and origin, lets FinishLists change the areas, draws marks and messages, and puts
 * the drawing state back. FinishLists searches for the list's bar and its first and last line, and
 * ExtendEnds enlarges those lines and adds the areas in which a resting finger scrolls.
 * OnTouchVScrollButton answers these with the arguments copied from the bar.
 */
namespace surface;

// What a list adds when a frame has been drawn: larger lines at its ends, and areas beyond them in which it scrolls by itself.
public sealed partial class GameView
{
    private const int EndReach = 10;
    private const int Below = 240;

    /// <summary>The areas of a list's first and last line in the latest frame.</summary>
    private static readonly List<TouchComponent> firstList_ = [], lastList_ = [];

    public override void EndTouchRegist(Graphics g)
    {
        (float scale, Font font) = (g.scale_, g.GetFont(fontBuf_));
        g.scale_ = GetScaleRatio();
        g.SetFont(font_);
        g.PushOrigin(GetX(), GetY(), concat: false);
        if (GetComponentLength() > 0)
        {
            FinishLists();
            DrawMarks(g);
        }
        // Messages lie over everything, also over the focus frame of the button that they speak of.
        game.ui.Toast.Draw(g);
        g.PopOrigin();
        g.SetFont(font);
        g.scale_ = scale;
        marks_.Clear();
        // Goes back to 0 after int.MaxValue - 1, so the counter doesn't overflow into negative
        // numbers.
        loopFrame_ = (loopFrame_ + 1) % int.MaxValue;
        base.EndTouchRegist(g);
    }

    private void FinishLists()
    {
        TouchComponent? bar = null, first = null, last = null;
        bool hasMarker = false;
        for (int i = 0; i < GetComponentLength(); i++)
        {
            TouchComponent area = GetComponent(i);
            hasMarker |= area.Check(TouchOption.FLAG_MARKER);
            if (area.id is ID_VSCROLLBAR or ID_VSCROLLBAR3 or ID_VSCROLLBAR4) bar = area;
            if (area.id != ID_SLIST) continue;
            // Only the lower 16 bits count, read with their sign: 0xFFFF is -1 and comes before 0.
            if (first == null || (short)area.value < (short)first.value) first = area;
            if (last == null || (short)area.value > (short)last.value) last = area;
        }
        firstList_.Clear();
        lastList_.Clear();
        if (first != null && last != null) ExtendEnds(bar, first.y, last.y + last.height);
        // With nothing to scroll, the bar gives way: it gets the lowest priority and moves aside,
        // and the lines grow by the same BarReach.
        if (bar?.option is { args: [var count, var visible, ..] } option && visible >= count)
        {
            option.flag |= TouchOption.FLAG_MIN_PRIORITY;
            bar.x += BarReach;
            for (int i = 0; i < GetComponentLength(); i++)
                if (GetComponent(i) is { id: ID_SLIST } line) line.width += BarReach;
        }
        // One area over the whole screen serves all marked lines; OnTouchUnMarker uses it to
        // notice touches beside them.
        if (hasMarker) AddTouchComponent(ID_UNMARKER, 0, 0, GetGameWidth(), GetGameHeight(), 0, TouchOption.Create(TouchOption.FLAG_THROUGH));
    }

    private void ExtendEnds(TouchComponent? bar, int top, int bottom)
    {
        int left = int.MaxValue, right = int.MinValue;
        bool isUp = false, isDown = false;
        for (int i = 0; i < GetComponentLength(); i++)
        {
            TouchComponent line = GetComponent(i);
            // Compares edges rather than numbers, so lines side by side in the same row are all
            // enlarged.
            if (line.id != ID_SLIST || (line.y != top && line.y + line.height != bottom)) continue;
            left = Math.Min(left, line.x);
            right = Math.Max(right, line.x + line.width);
            // Both ends are judged by the line's old edges. An only line at y = 50 with height 20
            // is first and last at once, and ends up at y = 40 with height 40.
            bool isTouched = CheckTouch(ID_SLIST, line.value), isFirst = line.y == top;
            if (line.y + line.height == bottom)
            {
                lastList_.Add(line);
                line.height += EndReach;
                isDown |= isTouched;
            }
            if (!isFirst) continue;
            firstList_.Add(line);
            line.y -= EndReach;
            line.height += EndReach;
            isUp |= isTouched;
        }
        if (bar == null) return;
        // The second condition keeps the area alive once the finger has moved from the line into
        // it. It reaches from the screen's top to where the enlarged line begins.
        if (isUp || CheckTouch(ID_VSCROLLBTN, bar.value))
            AddTouchComponent(ID_VSCROLLBTN, left, 0, right - left, top - EndReach, bar.value, CopyArguments(bar));
        // The added bit marks this area as the one that scrolls down.
        if (isDown || CheckTouch(ID_VSCROLLBTN, bar.value | 1))
            AddTouchComponent(ID_VSCROLLBTN, left, bottom + EndReach, right - left, Below, bar.value | 1, CopyArguments(bar));
    }

    /// <summary>
    /// A clone, so that the new area doesn't share the bar's array; a bar without arguments gives
    /// null.
    /// </summary>
    private static TouchOption CopyArguments(TouchComponent bar) => TouchOption.Create((int[]?)bar.option?.args?.Clone());
}
