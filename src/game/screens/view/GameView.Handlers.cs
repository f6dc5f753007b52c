/*
 * Turns touch events into changed values and key presses. OnTouchEvent first lets the top form
 * refuse the event, then chooses by the area's id; longer cases have their own OnTouch methods. An
 * area's number has two meanings: with any of its upper 16 bits set it names a value for Set,
 * otherwise it is the number of a key, which GetMask turns into a bit. Where an area does both,
 * the value is set before the key is clicked, so that the answer to the key finds the touched
 * choice in place. Keys that are held down here are let go at TYPE_LOST or TYPE_CANCEL.
 */
namespace surface;

// What a touch does by itself: it sets the value that the area stands for, and presses the key that would have done the same.
public sealed partial class GameView
{
    private const int EffectSpeed = 10;
    /// <summary>
    /// Given to GetKey as the default key; when it comes back, OnTouchButtonPress sets the button's
    /// value instead of holding a key.
    /// </summary>
    private const int NoKey = -1;

    /// <summary>
    /// False also when there is no form at all, because null == true is false.
    /// </summary>
    internal static bool IsTopAlive => formMan_.GetTopForm()?.IsAlive() == true;

    protected override void OnTouchEvent(TouchEvent e)
    {
        // The order matters: the form's own handler is asked only if an area was hit and the form
        // is alive, and its false ends the handling here.
        if (e.component is not { } c || !IsTopAlive || (formMan_.GetTopForm() is MyFormBase top && !top.OnTouchEvent(e))) return;
        int type = e.type;
        switch (c.id)
        {
            case ID_TITLEMENU:
                if (type == TouchEvent.TYPE_UP) ClickKey(c, Canvas.KEY_SELECT);
                else if (type == TouchEvent.TYPE_ENTER) Set(VALUE_SELMENU, c.value, c);
                break;
            case ID_DLGPAGE or ID_ARROW:
                OnTouchDlgPage(type, c);
                break;
            case ID_DLGCMD or ID_SUBMENU:
                if (type is not (TouchEvent.TYPE_UP or TouchEvent.TYPE_ENTER)) break;
                Set(c.value, c);
                // A stray drag still sets the value above, but presses no key.
                if (type == TouchEvent.TYPE_UP && !IsStrayDrag(e, c)) ClickKey(c, Canvas.KEY_SELECT);
                break;
            case ID_DLGSEL or ID_DLGSEL2 or ID_LIST or ID_SLIST:
                if (type is not (TouchEvent.TYPE_UP or TouchEvent.TYPE_ENTER)) break;
                Set(c.value, c);
                // In a list with markers, the first touch of a line only marks it and the second
                // one clicks; elsewhere the first touch clicks.
                if (type == TouchEvent.TYPE_UP && !MarkFirst(c)) ClickKey(c, Canvas.KEY_SELECT);
                break;
            case ID_LIST_REPEAT:
                OnTouchListRepeat(type, c);
                break;
            case ID_KEYCLICK or ID_PLUS or ID_MINUS:
                if (type != TouchEvent.TYPE_CLICK) break;
                if (IsValue(c)) Set(c.value, c);
                else canvas_.KeyClick(GetMask(c));
                break;
            case ID_KEYPRESS:
                if (type == TouchEvent.TYPE_DOWN) SetOrHold(c, pulse: false);
                else if (type is TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL && !IsValue(c)) canvas_.KeyUp(GetKey(c, GetMask(c)));
                break;
            // Each label has its own condition: the first area acts when the finger comes down,
            // the second when it lifts.
            case ID_KEYDOWN when type == TouchEvent.TYPE_DOWN:
            case ID_KEYUP when type == TouchEvent.TYPE_UP:
                SetOrHold(c, pulse: true);
                break;
            case ID_ARROWPRESS or ID_ARROWPRESS_L or ID_ARROWPRESS_R:
                OnTouchArrowPress(type, c);
                break;
            case ID_MAINMENU:
                // While a sub menu lies over the main menu, the main menu doesn't answer.
                if (type is not (TouchEvent.TYPE_UP or TouchEvent.TYPE_ENTER) || GetComponentId(ID_SUBMENU) != null) break;
                Set(c.value, c);
                // Unlike ClickKey, this doesn't ask GetKey for another key.
                if (type == TouchEvent.TYPE_UP) canvas_.KeyClick(Canvas.KEY_SELECT);
                break;
            case ID_VSCROLLBAR or ID_VSCROLLBAR2 or ID_VSCROLLBAR3 or ID_VSCROLLBAR4:
                OnTouchVScrollBar(type, c, e.dy);
                break;
            case ID_VSCROLLBTN when type == TouchEvent.TYPE_ON:
                OnTouchVScrollButton(c);
                break;
            case ID_UNMARKER:
                OnTouchUnMarker(type);
                break;
            case ID_TRACKBAR when type == TouchEvent.TYPE_CELL_DRAG:
                // For a cell drag, e.dx is the new number itself, not a distance, so it replaces
                // the lower half.
                Set(c.value & ~0xFFFF, e.dx, c);
                break;
            case ID_OVER when type == TouchEvent.TYPE_ON:
                Set(c.value, c);
                break;
            case ID_TAB when type == TouchEvent.TYPE_DOWN:
                Set(c.value, c);
                // The effect gets a new array: the area's rectangle, followed by the option's
                // arguments if there are any.
                effMan_.AddEffect(this, TouchEffect.ID_TAB, c.paintX, c.paintY, c, (int[])[c.x, c.y, c.width, c.height, .. c.option?.args ?? []]);
                break;
            case ID_PLUS2 or ID_MINUS2:
                OnTouchPlusMinus(type, c);
                break;
            case ID_BUTTON when type == TouchEvent.TYPE_CLICK:
                canvas_.KeyClick(GetKey(c, NoKey));
                AddPressEffect(c);
                break;
            case ID_BUTTON_PRESS:
                OnTouchButtonPress(type, c);
                break;
        }
    }

    /// <summary>Whether a touch of an area over the whole screen is a drag: it was still meant for the map that was there before, and turns no page.</summary>
    private bool IsStrayDrag(TouchEvent e, TouchComponent c) => c.x <= 0 && c.y <= 0 && c.width >= GetGameWidth() && c.height >= GetGameHeight()
        && SurfaceManager.GetInstance()?.Presses?.IsDrag(e.x, e.y) == true;

    /// <summary>Whether the area stands for a value; else its number is that of a key.</summary>
    private static bool IsValue(TouchComponent c) => (c.value & ~0xFFFF) != 0;

    /// <summary>
    /// A key number of 3 gives 1 &lt;&lt; 3 = 8. Zero stands for the select key, and &amp; 31 keeps
    /// the shift between 0 and 31.
    /// </summary>
    private static int GetMask(TouchComponent c) => 1 << ((c.value == 0 ? KEYID_SELECT : c.value) & 31);

    private void ClickKey(TouchComponent c, int defaultKey) => canvas_.KeyClick(GetKey(c, defaultKey));

    private void SetOrHold(TouchComponent c, bool pulse)
    {
        if (IsValue(c)) Set(c.value, c);
        else canvas_.KeyDown(GetKey(c, GetMask(c)), pulse);
    }

    /// <summary>
    /// True when the touch only marked the line. Players who use keys have the focus frame for that, so their press chooses the line at once.
    /// </summary>
    private bool MarkFirst(TouchComponent c)
    {
        bool canMark = !IsTouchedByKey && c.Check(TouchOption.FLAG_MARKER);
        // Set at each call, so an area that can't be marked also clears what an earlier touch left
        // here.
        pressedKey_ = canMark ? c.GetKey() : NONE;
        if (!canMark || CheckMarker(c.GetKey())) return false;
        markComponentKey_ = c.GetKey();
        // Arrow keys go on from the touched line.
        if (formMan_.GetTopForm() is SubForm menu && menu.HasLine(c.value)) menu.scrollList_.SetCursorIndex((short)c.value);
        AppData.GetInstance().PlaySe(Sounds.SeClickLow);
        return true;
    }

    private void OnTouchDlgPage(int type, TouchComponent c)
    {
        // Here 0 isn't replaced by the select key as in GetMask: it gives bit 0.
        int key = GetKey(c, 1 << (c.value & 31));
        if (type == TouchEvent.TYPE_DOWN)
        {
            canvas_.KeyDown(key, pulse: true);
            AddArrowEffect(c, c.value == KEYID_LEFT);
        }
        else if (type is TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL) canvas_.KeyUp(key);
    }

    private static void AddArrowEffect(TouchComponent c, bool movesLeft)
    {
        // The picture follows the frame in which the arrow was painted, while the direction of
        // flight comes from the caller.
        int tex = c.paintFrame is 0 or 3 ? TEX_LEFT_ARW_L : TEX_RIGHT_ARW_L;
        AddEffect(TouchEffect.ID_BUTTON, c.paintX, c.paintY, tex, c).vx_ = movesLeft ? -EffectSpeed : EffectSpeed;
    }

    private void OnTouchListRepeat(int type, TouchComponent c)
    {
        int key = GetKey(c, Canvas.KEY_SELECT);
        switch (type)
        {
            case TouchEvent.TYPE_DOWN:
                canvas_.KeyDown(key, pulse: true);
                break;
            case TouchEvent.TYPE_ENTER:
                Set(c.value, c);
                break;
            case TouchEvent.TYPE_UP:
                Set(c.value, c);
                // The result isn't needed: the key has been down since TYPE_DOWN, so there is no
                // click to hold back. The value is set before the key is let go.
                MarkFirst(c);
                canvas_.KeyUp(key);
                break;
            case TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL:
                canvas_.KeyUp(key);
                break;
        }
    }

    private void OnTouchArrowPress(int type, TouchComponent c)
    {
        bool isSide = c.id != ID_ARROWPRESS;
        // Side arrows can stand for a value and still press left or right. For a plain arrow with
        // a value, the key found here goes unused, since pressesKey is false.
        int key = GetKey(c, !IsValue(c) ? GetMask(c) : c.id == ID_ARROWPRESS_L ? Canvas.KEY_LEFT : Canvas.KEY_RIGHT);
        bool pressesKey = isSide || !IsValue(c);
        if (type == TouchEvent.TYPE_DOWN)
        {
            if (IsValue(c)) Set(c.value, c);
            if (pressesKey) canvas_.KeyDown(key, pulse: true);
        }
        else if (type == TouchEvent.TYPE_CLICK) AddArrowEffect(c, c.value == KEYID_LEFT || c.id == ID_ARROWPRESS_L);
        else if (type is TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL && pressesKey) canvas_.KeyUp(key);
    }

    /// <summary>Scrolls a list by its bar. If the list has a cursor, that moves along.</summary>
    private static void OnTouchVScrollBar(int type, TouchComponent c, int dy)
    {
        if (type is not (TouchEvent.TYPE_GRID_DRAG or TouchEvent.TYPE_CELL_DRAG) || c.option?.args is not [var count, var visible, .. var rest]) return;
        int top = Get(c.value);
        // This number is no distance: added to a top above 0 it would wrap round to a negative
        // one, and the clamp would send the list to its start.
        if (dy == int.MaxValue) return;
        // A cell drag gives the new top line itself, a grid drag the distance from the old one.
        // With 50 lines, 10 visible, top = 38 and dy = 5, the sum 43 is cut to 40. A list that
        // fits has 0 as its only top line.
        int target = Math.Clamp(type == TouchEvent.TYPE_CELL_DRAG ? dy : top + dy, 0, Math.Max(count - visible, 0));
        if (target == top) return;
        Set(c.value & ~0xFFFF, target, c);
        if (rest is not [var cursor, ..] || cursor == -1) return;
        int moved = target - top, place = Get(cursor);
        // Uses the distance that the list really moved, after the clamp. For ID_VSCROLLBAR2 the
        // cursor goes two places for each step of the bar; for the others it goes one and stays
        // within the list's count.
        Set(cursor & ~0xFFFF, c.id == ID_VSCROLLBAR2 ? Math.Max(place + 2 * moved, 0) : Math.Min(Math.Max(place + moved, 0), count - 1), null);
    }

    /// <summary>Moves the list's cursor on, line by line, while the finger rests above or below the list.</summary>
    private static void OnTouchVScrollButton(TouchComponent c)
    {
        if (c.option?.args is not [var count, var visible, var cursor, ..] || cursor == -1) return;
        int place = Get(cursor), top = Get(c.value);
        // The lowest bit of the area's number gives the direction, 1 being down; ExtendEnds sets
        // it. The inner Max keeps a cursor that is already past the end where it is, rather than
        // pulling it back.
        if ((c.value & 1) != 0) place = Math.Min(place + 1, Math.Max(count - 1, place));
        else if (place > 0) place--;
        Set(cursor & ~0xFFFF, place, null);
        if (place >= visible + top) top = place - visible + 1;
        top = Math.Min(top, place);
        Set(c.value & ~0xFFFF, Math.Min(top, Math.Max(count - visible, 0)), null);
    }

    /// <summary>A touch beside the marked line takes the mark away.</summary>
    private void OnTouchUnMarker(int type)
    {
        if (type == TouchEvent.TYPE_DOWN) markComponentFrame_ = 0;
        else if (markComponentKey_ == NONE || type is not (TouchEvent.TYPE_UP or TouchEvent.TYPE_DRAG)) return;
        // Pressing or lifting on a scroll bar keeps the mark, while a drag goes on to the check
        // below even there.
        if (type != TouchEvent.TYPE_DRAG && IsOnScrollBar(type)) return;
        if (GetTouchEventKey(markComponentKey_, type) == null) ClearMarker();
    }

    private bool IsOnScrollBar(int type) =>
        GetTouchEventId(ID_VSCROLLBAR, type) != null || GetTouchEventId(ID_VSCROLLBAR2, type) != null
        || GetTouchEventId(ID_VSCROLLBAR3, type) != null || GetTouchEventId(ID_VSCROLLBAR4, type) != null;

    private void OnTouchPlusMinus(int type, TouchComponent c)
    {
        if (type == TouchEvent.TYPE_ENTER) Set(c.value, c);
        if (type != TouchEvent.TYPE_CLICK) return;
        ClickKey(c, Canvas.KEY_SELECT);
        // The effect starts at the middle of the area, because DrawControl paints these two
        // pictures there.
        AddEffect(
            TouchEffect.ID_BUTTON, c.paintX + c.width / 2, c.paintY + c.height / 2, c.id == ID_PLUS2 ? TEX_PLUS_L : TEX_MINUS_L, c);
    }

    private void OnTouchButtonPress(int type, TouchComponent c)
    {
        int key = GetKey(c, NoKey);
        if (type == TouchEvent.TYPE_DOWN)
        {
            // Without a key the button sets its value once; with one, the key stays down until the
            // touch is lost or cancelled.
            if (key == NoKey) Set(c.value, c);
            else canvas_.KeyDown(key, pulse: false);
            AddPressEffect(c);
        }
        else if (type is TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL && key != NoKey) canvas_.KeyUp(key);
    }
}
