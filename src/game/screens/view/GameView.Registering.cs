/*
 * Turns a control that is being drawn into a touch area. Register draws the control, adds the
 * context's origin to its place, lets DrawHints add flashes and marks, and hands over to Place.
 * Place adds margins, cuts the area at the screen, the menu or the list's clip, and converts it to
 * the view's scale. The order in which controls register matters, as EndAtCommands and ShareGround
 * only see areas that exist already. Null means that no area was added, though the control may
 * have been drawn.
 */
namespace surface;

// How an area gets its place: the control's picture, margins, and the screen's edges.
public sealed partial class GameView
{
    private const int SubmenuRoom = 120;
    private const int BarReach = 20, MenuWidth = 240;

    private static readonly int orange_ = Graphics.GetColorOfRGB(239, 154, 22);

    /// <summary>
    /// While set, areas of ID_SLIST grow by SubmenuRoom: with the table's -10 they end 110 to the
    /// right of the picture.
    /// </summary>
    private bool addScrollMargin_;
    private int loopFrame_;

    /// <summary>Called for every control that's drawn, with its id and its place in pixels: tests measure whether its text fits.</summary>
    internal static Action<int, lumet.tarn.graphics.RectangleF>? ControlDrawn { get; set; }

    private TouchComponent? Register(Graphics? g, int id, int x, int y, int w, int h, int value, TouchOption? opt)
    {
        // The buttons for glints and pep only work on the map. While a scene lies over it, they'd stop players who press to go on.
        if (!registTouch || IsPurse(id, value) && formMan_.GetTopForm() is SubForm) return null;
        // The flags go into the caller's option object if there is one, so an option used for
        // several calls keeps them.
        if (id == ID_DLGCMD) (opt ??= TouchOption.Create()).flag |= TouchOption.FLAG_SAME_ID | TouchOption.FLAG_TOUCH_LIGHT;
        // Drawing comes before the checks below, so a control that can't be touched still appears.
        // It may change the place and the option, which the later steps use.
        if (g != null) DrawControl(g, id, ref x, ref y, ref w, ref h, value, ref opt);
        if (!CanRegistComponent() || opt?.Check(TouchOption.FLAG_CANCEL_COMPONENT) == true) return null;
        if (value < 0 && Config.PRINT) throw new ArgumentOutOfRangeException(nameof(value), "valueの値が不正です(value=" + value + ")");

        int originX = g?.GetOriginX() ?? 0, originY = g?.GetOriginY() ?? 0;
        x += originX;
        y += originY;
        if (g == null) return Place(g: null, id, x, y, w, h, value, opt, originX: 0, originY: 0);
        float scale = g.scale_ / 100;
        ControlDrawn?.Invoke(id, new lumet.tarn.graphics.RectangleF(scale * x, scale * y, scale * (x + w), scale * (y + h)));
        // x and y contain the origin by now. A zero origin keeps hints from being moved twice, and
        // the finally block restores the old one even after an exception.
        g.PushOrigin(0, 0, concat: false);
        int color = g.GetColor();
        try
        {
            if (opt != null) DrawHints(g, id, x, y, w, h, value, opt, originX, originY);
            g.SetColor(color);
            return Place(g, id, x, y, w, h, value, opt, originX, originY);
        }
        finally
        {
            g.PopOrigin();
        }
    }

    /// <summary>Draws what makes the player look at an area, such as the mark of a tapped line or a flashing colour.</summary>
    private void DrawHints(Graphics g, int id, int x, int y, int w, int h, int value, TouchOption opt, int originX, int originY)
    {
        if (opt.Check(TouchOption.FLAG_MARKER) && CheckMarker(id, value) && !IsTouch()) marks_.Add(new Mark(x, y, w, h, g.scale_));
        (int fx, int fy, int fw, int fh) = opt.args is [var ax, var ay, var aw, var ah, ..] ? (ax + originX, ay + originY, aw, ah) : (x, y, w, h);
        // Flashes until the form on top holds this value: 0x30002 flashes while the value of type
        // 0x30000 isn't 2. A value of 0 doesn't stop flashing.
        if (opt.Check(TouchOption.FLAG_TOUCH_F_RECT) && (value == 0 || Get(value) != (short)value))
        {
            // Half a sine wave: 0 at count 0, 95 at 22, back to 6 at 44.
            int alpha = (int)(MathF.Sin(loopFrame_ % 45 * 4 * MathF.PI / 180) * 96);
            g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
            g.FillRect(fx, fy, fw, fh, orange_);
            g.SetRenderMode();
        }
        if (opt.Check(TouchOption.FLAG_TOUCH_RECT))
        {
            int inset = loopFrame_ / 12 % 2;
            g.DrawRect(x + inset, y + inset, w - 2 * inset, h - 2 * inset, orange_);
        }
        if (opt.Check(TouchOption.FLAG_TOUCH_LIGHT) && CheckTouch(id, value) && (fw < GetGameWidth() || fh < GetGameHeight()))
        {
            g.PushRenderMode(Graphics.OP_ADD, 64, 255);
            g.FillRect(fx, fy, fw, fh, ext.util.Lib.WHITE);
            g.PopRenderMode();
        }
    }

    private TouchComponent? Place(Graphics? g, int id, int x, int y, int w, int h, int value, TouchOption? opt, int originX, int originY)
    {
        TouchParameters table = TOUCHPARAMS[id];
        (int ml, int mr, int mt, int mb) =
            opt?.margin is [var l, var r, var t, var b, ..] ? (l, r, t, b) : (table.Left, table.Right, table.Top, table.Bottom);
        int left = x - ml, top = y - mt, right = x + w + mr, bottom = y + h + mb;
        switch (id)
        {
            case ID_MAINMENU when formMan_.GetCurrentForm() != formMan_.GetTopForm():
                right = x + w;
                break;
            case ID_SUBMENU when GetComponentId(ID_MAINMENU) != null:
                left = x;
                break;
            case ID_SLIST when addScrollMargin_:
                right += SubmenuRoom;
                break;
            case ID_VSCROLLBAR or ID_VSCROLLBAR2 or ID_VSCROLLBAR3 or ID_VSCROLLBAR4:
                // A bar that is being dragged gets priority instead of a longer reach, so
                // IsOnNeighbour can't end the drag.
                if (CheckFirstTouch(id, value)) (opt ??= TouchOption.Create()).flag |= TouchOption.FLAG_TOP_PRIORITY;
                else
                {
                    top -= BarReach;
                    bottom += BarReach;
                }
                break;
            case ID_VSCROLLBTN:
                EndAtCommands(left, right, ref top, ref bottom, (value & 1) != 0);
                break;
            // While held, the track covers the whole view, so the finger may leave the bar without
            // ending the drag.
            case ID_TRACKBAR when CheckFirstTouch(id, value):
                (opt ??= TouchOption.Create()).flag |= TouchOption.FLAG_TOP_PRIORITY;
                (left, top, right, bottom) = (0, 0, GetGameWidth(), GetGameHeight());
                break;
        }
        float scale = g?.scale_ ?? GetScaleRatio();
        if (table.InScreen && opt?.Check(TouchOption.FLAG_CANCEL_SCREEN_LIMIT) != true)
        {
            (int first, int end) = GetSides(x, w, originX, scale);
            right = Math.Min(right, end);
            bottom = Math.Min(bottom, (int)(GetHeight() * 100 / scale + 0.01f));
            top = Math.Max(top, 0);
            left = Math.Max(left, first);
        }
        // A line scrolled wholly out of its list gets neither an area nor a focus mark from
        // MarkChoice.
        if (g != null && id is ID_LIST or ID_LIST_REPEAT or ID_DLGSEL2 && !EndAtClip(g!, scale, ref left, ref top, ref right, ref bottom)) return null;
        int width = right - left, height = bottom - top;
        // Until here lengths are in the context's scale. At scale 200 in a view of 100, a left of
        // 30 with an origin of 10 becomes 20 + 40 = 60.
        if (g != null && scale != GetScaleRatio())
        {
            float ratio = scale / GetScaleRatio();
            width = (int)(width * ratio);
            height = (int)(height * ratio);
            left = (int)(originX * ratio) + (int)(ratio * (left - originX));
            top = (int)(originY * ratio) + (int)(ratio * (top - originY));
        }
        if (g != null && HasKeyFocus(id, value)) MarkChoice(TouchComponent.GetKey(id, value), new Mark(x, y, w, h, scale));
        TouchComponent? area = AddTouchComponent(id, left, top, width, height, value, opt);
        if (area == null) return null;
        area.SetPaint(x, y);
        area.drawn = (ToView(x), ToView(y), ToView(w), ToView(h));
        // Must come after drawn is set, since the pictures decide how an overlap is split. It also
        // changes areas registered earlier.
        ShareGround(area);
        return area;

        int ToView(int length) => (int)(length * scale / GetScaleRatio());
    }

    /// <summary>
    /// Where a touch area may begin and end. In a wide window, areas of a menu end at the menu's own sides: a click beside the menu means nothing.
    /// </summary>
    private (int First, int End) GetSides(int x, int w, int originX, float scale)
    {
        var menu = formMan_.GetCurrentForm() as SubForm;
        if (menu?.IsBesideTouch == true) return (0, int.MaxValue);
        int width = (int)(GetWidth() * 100 / scale + 0.01f), menuWidth = MenuWidth + 2 * (menu?.DeskReach ?? 0);
        // In a window 640 wide with no DeskReach, the menu spans 200 to 440. If the window is no
        // wider than the menu, first isn't above 0 and the screen's edges count instead.
        int first = (width - menuWidth) / 2, end = first + menuWidth;
        bool isInMenu = menu != null && originX >= first && originX < end && x < end && x + w > first;
        return isInMenu && first > 0 ? (first, end) : (0, width);
    }

    /// <summary>What lies out of a list's sight can't be touched. False when nothing is left.</summary>
    private static bool EndAtClip(Graphics g, float scale, ref int left, ref int top, ref int right, ref int bottom)
    {
        int[] clip = g.GetClip();
        // Starts are rounded down and ends up, so a partly visible dot stays touchable: at scale
        // 200, a clip from 15 to 35 gives 7 to 18.
        left = Math.Max(left, (int)(clip[0] * 100 / scale));
        top = Math.Max(top, (int)(clip[1] * 100 / scale));
        right = Math.Min(right, (int)MathF.Ceiling((clip[0] + clip[2]) * 100 / scale));
        bottom = Math.Min(bottom, (int)MathF.Ceiling((clip[1] + clip[3]) * 100 / scale));
        return right > left && bottom > top;
    }

    /// <summary>The areas above and below a list, which scroll it, end where a dialog's commands begin.</summary>
    private void EndAtCommands(int left, int right, ref int top, ref int bottom, bool isDown)
    {
        for (int i = 0; i < GetComponentLength(); i++)
        {
            TouchComponent other = GetComponent(i);
            if (other.id is not (ID_DLGCMD or ID_DLGSEL)) continue;
            if (!LumetMath.CheckHitRect(left, top, right - left, bottom - top, other.x, other.y, other.width, other.height)) continue;
            // The next command is tested against what is left: a lower area that reached 300 ends
            // at 260 if a command begins there.
            if (isDown) bottom = other.y;
            else top = other.y + other.height;
        }
    }
}
