using lumet.tarn.surface;
using lumet.tarn.ui;

namespace surface;

// Sprites and buttons as touch areas, and areas that are registered after everything has been drawn.
public sealed partial class GameView
{
    private const int MARGIN = 10;

    private readonly List<DelayedTouch> delayTouches_ = [];

    private readonly record struct DelayedTouch(Graphics? G, int Id, int X, int Y, int W, int H, Seb? Seb, int Frame, int Value, TouchOption? Option);

    public static TouchComponent? AddTouch(Graphics? g, int id, Image img, int x, int y, int u, int v, int w, int h, int value, TouchOption? opt)
    {
        g?.DrawImage(img, x, y, u, v, w, h);
        return AddTouch(g, id, x, y, w, h, value, opt);
    }

    /// <summary>What a sprite's frame covers.</summary>
    public static TouchComponent? AddTouch(Graphics g, int id, int x, int y, Seb seb, int frame, int value, TouchOption? opt)
    {
        short[] rect = seb.GetBoundingRect(frame);
        return AddTouch(g, id, x + rect[0], y + rect[1], rect[2], rect[3], value, opt);
    }

    /// <param name="res">With the next three: the picture that lights up when the button is pressed.</param>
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

    public static TouchComponent? AddButtonPress(
        Graphics g, int button, int x, int y, int w, int h, int res, int seb, int frame, int layer, int key, int[]? margin) =>
        AddTouch(g, ID_BUTTON_PRESS, x, y, w, h, button | VALUE_BUTTON, Decorate(res, seb, frame, layer, key, margin));

    private static TouchOption Decorate(int res, int seb, int frame, int layer, int key, int[]? margin)
    {
        TouchOption option = TouchOption.Create([res, seb, frame, layer]).Keys(key);
        return margin is [var left, var right, var top, var bottom, ..]
            ? option.Margin(left, right, top, bottom)
            : option.Margin(MARGIN, MARGIN, MARGIN, MARGIN);
    }

    public static void AddTouchDelay(Graphics? g, int id, int x, int y, Seb seb, int frame, int value, TouchOption? opt) =>
        Delay(new DelayedTouch(g, id, x, y, 0, 0, seb, frame, value, opt));

    public static void AddTouchDelay(Graphics? g, int id, int x, int y, int w, int h, int value, TouchOption? opt) =>
        Delay(new DelayedTouch(g, id, x, y, w, h, null, 0, value, opt));

    private static void Delay(DelayedTouch touch) =>
        GetInstance().delayTouches_.Add(touch with { X = touch.X + (touch.G?.GetOriginX() ?? 0), Y = touch.Y + (touch.G?.GetOriginY() ?? 0) });

    /// <summary>On the map, whose zoom their sizes follow.</summary>
    public static void AddDelayTouches(Graphics g)
    {
        GameView view = GetInstance();
        int zoom = (int)view.GetScaleRatio() * main.AppData.GetInstance().frmGame.scale_ / 100;
        foreach (DelayedTouch touch in view.delayTouches_)
        {
            (int x, int y, int w, int h) = (touch.X, touch.Y, touch.W, touch.H);
            if (touch.Seb?.GetBoundingRect(touch.Frame) is { } rect) (x, y, w, h) = (x + rect[0], y + rect[1], rect[2], rect[3]);
            AddTouch(touch.G ?? g, touch.Id, x, y, w * zoom / 100, h * zoom / 100, touch.Value, touch.Option);
        }
        view.delayTouches_.Clear();
    }

    /// <summary>Whether an area of the list's last line answers to something.</summary>
    public static bool CheckTouch(Func<TouchComponent, bool> predicate)
    {
        foreach (TouchComponent area in lastList_)
            if (predicate(area))
                return true;
        return false;
    }

    private static readonly List<TouchComponent> firstList_ = [], lastList_ = [];
}
