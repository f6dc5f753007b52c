namespace surface;

// Sprites and buttons as touch areas, and areas that are registered after everything has been drawn.
public sealed partial class GameView
{
    private const int MARGIN = 10;

    private List<DelayedTouch> delayTouches_ = [], addedTouches_ = [];

    /// <summary>Whether an area was registered after everything had been drawn, such as a sign over the map.</summary>
    internal bool IsAddedLater(TouchComponent area)
    {
        foreach (DelayedTouch touch in addedTouches_)
            if (touch.Id == area.id && touch.Value == area.value) return true;
        return false;
    }

    private readonly record struct DelayedTouch(Graphics? G, int Id, int X, int Y, int W, int H, Seb? Seb, int Frame, int Value, TouchOption? Option);

    /// <summary>Lets the place of a sprite's frame be touched. If the id is that of an arrow, the arrow is drawn there, too.</summary>
    public static TouchComponent? AddTouch(Graphics? g, int id, int x, int y, Seb seb, int frame, int value, TouchOption? opt)
    {
        short[] rect = seb.GetBoundingRect(frame);
        (int left, int top, int w, int h) = (x + rect[0], y + rect[1], rect[2], rect[3]);
        if (g != null && id is ID_DLGPAGE or ID_ARROW or ID_ARROWPRESS or ID_ARROWPRESS_L or ID_ARROWPRESS_R)
        {
            bool isLeft = frame is 0 or 3, isPressed = GetInstance().CheckTouch(id, value);
            int tex = isLeft ? isPressed ? TEX_LEFT_ARW_L : TEX_LEFT_ARW : isPressed ? TEX_RIGHT_ARW_L : TEX_RIGHT_ARW;
            float[] picture = GetImageRect(tex);
            x = left + w / 2 - (int)(picture[0] + picture[2] / 2);
            y = top + h / 2 - (int)(picture[1] + picture[3] / 2);
            (left, top, w, h) = (x + (int)picture[0], y + (int)picture[1], (int)picture[2], (int)picture[3]);
            DrawImage(g!, x, y, tex);
            if (id != ID_DLGPAGE)
            {
                bool isRight = id == ID_ARROWPRESS_R || (!isLeft && id != ID_ARROWPRESS_L);
                (left, top, w, h) = (left - (isRight ? 10 : 30), top - 10, w + 40, h + 20);
            }
        }
        TouchComponent? area = AddTouch(g, id, left, top, w, h, value, opt);
        area?.SetPaint(x + (g?.GetOriginX() ?? 0), y + (g?.GetOriginY() ?? 0), frame);
        return area;
    }

    /// <param name="res">With seb, frame and layer: the picture that lights up when the button is pressed.</param>
    /// <param name="margin">Left, right, top, bottom.</param>
    public static TouchComponent? AddButton(
        Graphics g, int button, int x, int y, int w, int h, int res, int seb, int frame, int layer, int key, int[]? margin, int[]? args, int anchor)
    {
        if ((anchor & Graphics.ANCHOR_CENTER) != 0) x -= w / 2;
        else if ((anchor & Graphics.ANCHOR_RIGHT) != 0) x -= w;
        if ((anchor & Graphics.ANCHOR_MIDDLE) != 0) y -= h / 2;
        else if ((anchor & Graphics.ANCHOR_BOTTOM) != 0) y -= h;
        return AddTouch(g, ID_BUTTON, x, y, w, h, button | VALUE_BUTTON, Decorate(res, seb, frame, layer, key, margin).Arg(args));
    }

    /// <summary>
    /// Whether an area is touched now. If several have this id and value, <paramref name="optionKey"/> tells which one is meant; −1 means any.
    /// </summary>
    public bool IsPressed(int id, int value, int optionKey)
    {
        if (optionKey == -1) return CheckTouch(id, value);
        foreach (TouchPoint point in lastTouchList_)
            if (point.id == id && point.value == value && point.component.option?.keys is [var key, ..] && key == optionKey)
                return true;
        return false;
    }

    private static TouchOption Decorate(int res, int seb, int frame, int layer, int key, int[]? margin)
    {
        TouchOption option = TouchOption.Create([res, seb, frame, layer]).Keys(key);
        return margin is [var left, var right, var top, var bottom, ..]
            ? option.Margin(left, right, top, bottom)
            : option.Margin(MARGIN, MARGIN, MARGIN, MARGIN);
    }

    public static void AddTouchDelay(Graphics? g, int id, int x, int y, Seb seb, int frame, int value, TouchOption? opt) =>
        Delay(new DelayedTouch(g, id, x, y, 0, 0, seb, frame, value, Option: opt));

    public static void AddTouchDelay(Graphics? g, int id, int x, int y, int w, int h, int value, TouchOption? opt) =>
        Delay(new DelayedTouch(g, id, x, y, w, h, null, 0, value, Option: opt));

    private static void Delay(DelayedTouch touch) =>
        GetInstance().delayTouches_.Add(touch with { X = touch.X + (touch.G?.GetOriginX() ?? 0), Y = touch.Y + (touch.G?.GetOriginY() ?? 0) });

    /// <summary>Whether a button of the map lies in a part of the screen. The buttons over explorers don't count, as they move with them.</summary>
    public static bool HasMapButtonIn(int x, int y, int width, int height)
    {
        GameView view = GetInstance();
        int zoom = main.AppData.GetInstance().frmGame.scale_, ratio = (int)view.GetScaleRatio();
        foreach (DelayedTouch touch in view.delayTouches_)
        {
            if (touch.Id != ID_BUTTON || (touch.Value & ~0xFFFF) == VALUE_RETURN_BUTTON) continue;
            short[]? rect = touch.Seb?.GetBoundingRect(touch.Frame);
            (int left, int top, int w, int h) = rect == null ? (0, 0, touch.W, touch.H) : (rect[0], rect[1], rect[2], rect[3]);
            if (LumetMath.CheckHitRect(x, y, width, height, touch.X * 100 / ratio + left * zoom / 100, touch.Y * 100 / ratio + top * zoom / 100, w * zoom / 100,
                h * zoom / 100))
                return true;
        }
        return false;
    }

    /// <summary>Registers the touch areas on the map, whose size follows the zoom. They lie below the areas that are fixed to the screen.</summary>
    public static void AddDelayTouches(Graphics g)
    {
        GameView view = GetInstance();
        if (view.delayTouches_.Count == 0) return;
        int zoom = (int)view.GetScaleRatio() * main.AppData.GetInstance().frmGame.scale_ / 100;
        // The waiting touches are taken off their list before they're registered: one that can't be registered would otherwise come again in every frame.
        (view.delayTouches_, view.addedTouches_) = (view.addedTouches_, view.delayTouches_);
        view.delayTouches_.Clear();
        foreach (DelayedTouch touch in view.addedTouches_)
        {
            (int x, int y, int w, int h) = (touch.X, touch.Y, touch.W, touch.H);
            if (touch.Seb?.GetBoundingRect(touch.Frame) is { } rect) (x, y, w, h) = (x + rect[0] * zoom / 100, y + rect[1] * zoom / 100, rect[2], rect[3]);
            TouchOption option = touch.Option ?? TouchOption.Create();
            option.flag |= TouchOption.FLAG_MIN_PRIORITY;
            AddTouch(touch.G ?? g, touch.Id, x, y, w * zoom / 100, h * zoom / 100, touch.Value, option);
        }
    }
}
