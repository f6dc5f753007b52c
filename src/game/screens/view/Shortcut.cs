namespace surface;

/// <summary>Icons on the map that press a key. Whoever draws adds them anew in each frame.</summary>
public sealed class Shortcut
{
    /// <summary>How far an icon can be touched beyond its picture.</summary>
    public sealed record TouchMargin(int left_, int right_, int top_, int bottom_);

    private sealed record DelayTouch(Graphics G, int Id, int X, int Y, int W, int H, int Value);

    /// <summary>By type: the sprite, its frame and the picture's size. The icon is drawn half as large.</summary>
    private static readonly (int Seb, int Frame, int W, int H)[] Textures = [(2, 0, 90, 90), (2, 1, 132, 90), (2, 2, 90, 90), (20, 0, 92, 38)];

    private static readonly List<Shortcut> shortcuts_ = [];

    private readonly int type_, frame_;
    private readonly bool scale_;
    private readonly TouchMargin? margin_;
    private readonly DelayTouch delayTouch_;
    private TouchComponent? component_;

    private Shortcut(int type, int frame, bool scale, TouchMargin? margin, DelayTouch touch) =>
        (type_, frame_, scale_, margin_, delayTouch_) = (type, frame, scale, margin, touch);

    private static AppData apdat_ => AppData.GetInstance();

    public static void AddShortcut(Graphics g, int type, int x, int y, int key, bool scaling, TouchMargin? margin) =>
        AddShortcut(g, type, x, y, key, Textures[type].Frame, scaling, margin);

    /// <param name="scaling">The icon follows the map's zoom.</param>
    public static void AddShortcut(Graphics g, int type, int x, int y, int key, int frame, bool scaling, TouchMargin? margin)
    {
        (int seb, _, int w, int h) = Textures[type];
        (w, h) = (w / 2, h / 2);
        apdat_.DrawSebScale(g, x, y, apdat_.resGame.seb[seb], frame, w, h);
        if (scaling)
        {
            int zoom = apdat_.frmGame.scale_ * (int)GameView.GetInstance().GetScaleRatio() / 100;
            (x, y, w, h) = (x * zoom / 100, y * zoom / 100, w * zoom / 100, h * zoom / 100);
        }
        shortcuts_.Add(new Shortcut(type, frame, scaling, margin, new DelayTouch(g, GameView.ID_KEYCLICK, x, y, w, h, GameView.VALUE_KEY | key)));
    }

    /// <summary>The icons' areas lie above everything that has been drawn.</summary>
    public static void RegisterTouches()
    {
        foreach (Shortcut shortcut in shortcuts_)
        {
            DelayTouch touch = shortcut.delayTouch_;
            TouchOption? option = shortcut.margin_ is { } margin
                ? TouchOption.Create().Margin(margin.left_, margin.right_, margin.top_, margin.bottom_)
                : null;
            shortcut.component_ = GameView.AddTouch(touch.G, touch.Id, touch.X, touch.Y, touch.W, touch.H, touch.Value, option);
        }
    }

    public static void removeAllShortcuts() => shortcuts_.Clear();

    // Offered, but not used by this game.

    public static TouchMargin CreateTouchMargin(int left, int right, int top, int bottom) => new(left, right, top, bottom);

    /// <summary>The icon that was tapped grows and fades.</summary>
    public static void OnTouchEvent(TouchEvent e)
    {
        if (e.type != TouchEvent.TYPE_CLICK || e.component is not { } area || shortcuts_.Find(shown => shown.component_ == area) is not { } shortcut) return;
        (int seb, _, int w, int h) = Textures[shortcut.type_];
        if (apdat_.resGame.seb[seb].GetSprite(shortcut.frame_, 0) is not { } cell) return;
        float zoom = (shortcut.scale_ ? apdat_.frmGame.scale_ : 100) / 200f;
        TouchEffectManager.GetInstance().AddEffect(GameView.GetInstance(), TouchEffect.ID_BUTTON, area.x, area.y, area,
            new TouchEffect.Picture(apdat_.resGame.GetImage(cell[Seb.SP_TEX_ID]), w * zoom, h * zoom, cell[Seb.SP_U], cell[Seb.SP_V], w, h));
    }
}
