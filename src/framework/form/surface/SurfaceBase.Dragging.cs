/*
 * Turns a pressed touch that moves into drag, grid, cell and pinch events, and moves a scroll
 * bar's handle to a touch beside it. Drag picks the kind of event from the area's option and
 * queues it in taskBuffer_, using the local position that DoEvent has just set. Scroll positions
 * aren't kept here: they are read and written through the linked values of the area's control or
 * of the top form.
 */
using lumet.tarn.form;

namespace lumet.tarn.surface;

// Touches that move: drags, also step by step and from cell to cell, pinches and scroll bars.
public abstract partial class SurfaceBase
{
    private void Drag(TouchComponent area, TouchPoint point)
    {
        var option = area.option;
        if (option is { dragGridW: > 0 } or { dragGridH: > 0 })
        {
            // Between two grid steps GridDrag adds nothing, and the movement is reported as a cell
            // drag or a plain drag instead.
            if (!GridDrag(area, option, point)) DragInCells(area, option, point);
        }
        else DragInCells(area, option, point);
    }

    private void DragInCells(TouchComponent area, TouchOption? option, TouchPoint point)
    {
        if (option?.dragCell is { } cell) CellDrag(area, cell);
        else
        {
            var e = AddTask(TouchEvent.TYPE_DRAG, area);
            // Measured from the point where the touch is registered as begun, not from the last
            // frame: each event carries the whole distance.
            e.dx = (int)(localX_ - point.x);
            e.dy = (int)(localY_ - point.y);
        }
    }

    /// <summary>Adds an event when the touch has moved by at least one whole step of the grid since the last such event.</summary>
    private bool GridDrag(TouchComponent area, TouchOption option, TouchPoint point)
    {
        // Only fills in limits while both top and left are NaN, so limits that are already there
        // stay as they are.
        if (float.IsNaN(option.dragTop) && float.IsNaN(option.dragLeft) && area.value is not (0 or -1)) SetDragLimits(area, option, point);
        int stepX = option.dragGridW > 0 ? (int)((Limit(localX_, option.dragLeft, option.dragRight) - point.dragBaseX) / option.dragGridW) : 0;
        int stepY = option.dragGridH > 0 ? (int)((Limit(localY_, option.dragTop, option.dragBottom) - point.dragBaseY) / option.dragGridH) : 0;
        if (stepX == 0 && stepY == 0) return false;
        var e = AddTask(TouchEvent.TYPE_GRID_DRAG, area);
        e.dx = stepX;
        e.dy = stepY;
        // Moves the base on by whole steps only, so the rest counts towards the next one. With a
        // grid of 40, a base of 100 and a touch at 190 this gives 2 steps and a base of 180, and
        // 10 are left over.
        point.dragBaseX += option.dragGridW * stepX;
        point.dragBaseY += option.dragGridH * stepY;
        return true;
    }

    /// <summary>
    /// NaN stands for no limit on that side.
    /// </summary>
    private static int Limit(int value, float low, float high)
    {
        if (!float.IsNaN(low)) value = Math.Max(value, (int)low);
        if (!float.IsNaN(high)) value = Math.Min(value, (int)high);
        return value;
    }

    /// <summary>A list can't be dragged beyond its first or last item: the limits follow from the value that it shows now.</summary>
    private static void SetDragLimits(TouchComponent area, TouchOption option, TouchPoint point)
    {
        if (option.args is not { Length: >= 2 } args) return;
        // The upper bits of area.value name the linked value to ask for; the mask drops the sign
        // bit and the lower 16 bits.
        int value = GetLinkedValue(area, area.value & 0x7FFF0000);
        var (total, visible) = (args[0], args[1]);
        if (option.dragGridH > 0)
        {
            // With 10 items, 4 visible, value 3, grid 40 and base 200 the limits are 79 and 321:
            // three steps back and three on. The extra 1 at each end keeps truncation from losing
            // the last step.
            option.dragTop = (int)(point.dragBaseY - option.dragGridH * value - 1);
            option.dragBottom = (int)(point.dragBaseY + option.dragGridH * (total - value - visible) + 1);
        }
        else
        {
            option.dragLeft = (int)(point.dragBaseX - option.dragGridW * value - 1);
            option.dragRight = (int)(point.dragBaseX + option.dragGridW * (total - value - visible) + 1);
        }
    }

    private void CellDrag(TouchComponent area, int[] cell)
    {
        var e = AddTask(TouchEvent.TYPE_CELL_DRAG, area);
        // Here dx and dy are the column and row under the touch, not distances. The cell array
        // holds left, top, width, height, columns and rows, then optionally the first merged cell
        // and how many are merged.
        e.dx = Column(localX_ - cell[0], cell[2], cell[4], cell);
        e.dy = Column(localY_ - cell[1], cell[3], cell[5], cell);
    }

    private static int Column(int offset, int size, int count, int[] cell)
    {
        int column = count >= 2 ? (int)(offset / ((float)size / count)) : 0;
        if (cell.Length >= 8)
        {
            var (first, merged) = (cell[6], cell[7]);
            // Merged cells count as one. With 6 cells of 50, of which 3 are merged from cell 2,
            // offset 220 lies in cell 4 and gives 2, while offset 260 lies in cell 5 and gives 3.
            if (column >= first + merged) column -= merged - 1;
            else if (column > first) column = first;
        }
        return Math.Max(0, Math.Min(column, count - 1));
    }

    /// <summary>
    /// The mark is the size of taskBuffer_ before this area added its events; the pinch goes behind
    /// the positive ones that follow it.
    /// </summary>
    private void Pinch(TouchComponent area, int mark)
    {
        float distance = pinchDistance_ / (scaleRatio_ / 100);
        if (distance == 0) return;
        foreach (int[] point in pinchStartPoint_)
            if (!area.Contains(ToLocal(point[0], x_), ToLocal(point[1], y_))) return;
        while (mark < taskBuffer_.Size() && taskBuffer_.ElementAt(mark).IsPositive()) mark++;
        if (pinchStart_) taskBuffer_.InsertElementAt(CreatePinchEvent(TouchEvent.TYPE_PINCH_START, area, 0), mark++);
        taskBuffer_.InsertElementAt(CreatePinchEvent(TouchEvent.TYPE_PINCH, area, (int)distance), mark);
        // Uses up the distance, so an area that is offered the same touch later finds 0 and gets
        // no pinch.
        pinchDistance_ = 0;
    }

    /// <summary>
    /// Only for the two pinch types, as CreateTouchEvent provides the point arrays just for these.
    /// The points are copied, so later movement doesn't change a queued event.
    /// </summary>
    private TouchEvent CreatePinchEvent(int type, TouchComponent area, int pinch)
    {
        var e = CreateTouchEvent(type, area);
        e.pinch = pinch;
        for (int i = 0; i < 2; i++)
        {
            Array.Copy(pinchStartPoint_[i], e.pinchPointBegin_![i], 2);
            Array.Copy(pinchPointer_[i], e.pinchPointNow_![i], 2);
        }
        return e;
    }

    /// <summary>A touch beside the scroll bar's handle brings the handle there, and lets the finger drag it on.</summary>
    private void OnScrollBg(TouchEvent e)
    {
        if (e.type != TouchEvent.TYPE_DOWN || GetScrollBarComponent() is not { option.args: { Length: >= 2 } args } bar) return;
        var (total, visible, link) = (args[0], args[1], args.Length > 2 ? args[2] : -1);
        // Must come before the clamp below, which throws if its upper bound total - visible is
        // negative.
        if (visible >= total) return;
        var background = e.component!;
        int[] bgArgs = background.option!.args!;
        var (step, horizontal) = (bgArgs[0], bgArgs[1] != 0);
        int along = horizontal ? e.x - background.x : e.y - background.y;
        int extent = horizontal ? background.width : background.height;
        // Puts the middle of the visible part at the touch. With 20 rows, 5 visible, and a touch
        // at 100 of 200, it's 10 - 2 = 8, within 0 to 15.
        int first = Math.Clamp((extent != 0 ? total * along / extent : 0) - visible / 2, 0, total - visible);
        if (link != -1)
        {
            int type = link & ~0xFFFF;
            int selected = GetLinkedValue(bar, type);
            if (selected < step * first || selected >= step * (visible + first))
            {
                int last = step * total - 1;
                // Brings a selection that is out of view to the first visible row, in the same
                // column. With 3 items per row and first row 8, item 7 becomes 24 + 1 = 25; the
                // last item is the upper bound.
                SetLinkedValue(bar, type, Math.Min(Math.Min(step * first, last) + selected % step, last));
            }
        }
        SetLinkedValue(bar, bar.value & ~0xFFFF, first);
        TouchDown(bar.id);
    }

    /// <summary>The value to which an area is linked: from the control that registered the area, or else from the top form.</summary>
    private static int GetLinkedValue(TouchComponent area, int type)
    {
        // An inactive answer from the control counts as none, so the top form is asked next;
        // without a form the result is 0.
        if (area.component?.DoGetTouchValue(type, 0) is { Active: true } value) return value;
        return FormManagerBase.GetInstance()?.GetTopForm()?.DoGetTouchValue(type, 0) ?? 0;
    }

    private static void SetLinkedValue(TouchComponent area, int type, int value)
    {
        // The control returns true if it has taken the value; only otherwise does the top form get
        // it.
        if (area.component != null && area.component.DoSetTouchValue(type, value)) return;
        FormManagerBase.GetInstance()?.GetTopForm()?.DoSetTouchValue(type, value);
    }
}
