using game;
using lumet.tarn.m3d4.util3d;

namespace form;

// What falls, turns and shines over the menus, and the assistant who explains them.
public abstract partial class SubForm
{
    /// <summary>How far the assistant's feather goes beyond the panel. And the height below which a view counts as low.</summary>
    private const int FeatherWidth = 4, LowView = 310;
    private const int Papers = 64, Shift = 12;

    protected static readonly int captionText_ = Graphics.GetColorOfRGB(80, 80, 80), captionBox_ = Graphics.GetColorOfRGB(252, 244, 200);

    private Rect storm_ = new();
    private GameObject[] flakes_ = [];
    /// <summary>
    /// The area of things that fall over the whole width of the screen: how far its upper edge lies below the screen's middle, and its height. A height of 0
    /// stands for the whole screen.
    /// </summary>
    private (int Top, int Height)? stormBand_;

    /// <summary>Paper falls over an area, or over the whole screen.</summary>
    public void InitPaperStorm(Rect? area) => InitStorm(area, area == null ? (0, 0) : null, Papers, SetPaper);

    protected void InitPaperStorm(int top, int height) => InitStorm(null, (top, height), Papers, SetPaper);

    public void InitFeatherStorm(Rect? area, int volue) => InitStorm(area, area == null ? (0, 0) : null, volue, SetFeather);

    private void InitStorm(Rect? area, (int Top, int Height)? band, int count, Action<GameObject> set)
    {
        (storm_, stormBand_, flakes_) = (area ?? new Rect(), band, []);
        FitStorm();
        // A wide screen needs more pieces.
        flakes_ = new GameObject[count * Math.Max(storm_.width, AreaSize) / AreaSize];
        for (int i = 0; i < flakes_.Length; i++) set(flakes_[i] = new GameObject());
    }

    /// <summary>Spreads the falling paper or feathers over the new width if the screen's size has changed.</summary>
    private void FitStorm()
    {
        if (stormBand_ is not { } band) return;
        int width = GetGameWidth(), height = GetGameHeight(), top = 0;
        if (band.Height != 0) (top, height) = (height / 2 + band.Top, band.Height);
        if ((storm_.y, storm_.width, storm_.height) == (top, width, height)) return;
        foreach (GameObject flake in flakes_) flake.x_ = (int)((long)flake.x_ * width / storm_.width);
        storm_ = new Rect(0, top, width, height);
    }

    private void SetPaper(GameObject flake) => Set(flake, Random.Rand(0x6000) + 4096, 5, apdat_.resEvent.seb[ResEvent.Confetti]);

    private void SetFeather(GameObject flake) => Set(flake, Random.Rand(0x3000) + 0x3000, 3, apdat_.resEffect.seb[ResEffect.Feather]);

    private void Set(GameObject flake, int speed, int lines, Seb seb)
    {
        flake.x_ = Random.Rand(storm_.width << Shift) + (storm_.x << Shift);
        flake.y_ = Random.Rand(Math.Max(storm_.y, 0)) - (20 << Shift);
        (flake.speed_, flake.sebLine_, flake.sebFrame_) = (speed, Random.Rand(lines), Random.Rand(seb.GetMaxFrame()));
    }

    private bool IsBelow(GameObject flake) => flake.y_ >> Shift > storm_.y + storm_.height;

    public void UpdatePaperStorm(bool loop)
    {
        FitStorm();
        int last = apdat_.resEvent.seb[ResEvent.Confetti].GetMaxFrame() - 1;
        foreach (GameObject flake in flakes_)
            if (!IsBelow(flake))
            {
                float sin = FastMath.Sin(flake.sebFrame_ * 16);
                flake.y_ += (int)(sin * sin * flake.speed_);
                flake.sebFrame_ += flake.speed_ / 8192 + 1;
                if (flake.sebFrame_ > last) flake.sebFrame_ -= last;
            }
            else if (loop) SetPaper(flake);
    }

    public void UpdateFeatherStorm(bool loop)
    {
        FitStorm();
        int last = apdat_.resEffect.seb[ResEffect.Feather].GetMaxFrame() - 1;
        float sin = FastMath.Sin(48);
        foreach (GameObject flake in flakes_)
            if (!IsBelow(flake))
            {
                flake.y_ += (int)(sin * sin * flake.speed_);
                if (++flake.sebFrame2_ < 11) continue;
                (flake.sebFrame_, flake.sebFrame2_) = (flake.sebFrame_ >= last ? 0 : flake.sebFrame_ + 1, 0);
            }
            else if (loop) SetFeather(flake);
    }

    /// <param name="origin">In the menu's own coordinates, not the screen's.</param>
    public void DrawPaperStorm(Graphics g, bool origin) => DrawStorm(g, origin, apdat_.resEvent, ResEvent.Confetti, 16);

    public void DrawFeatherStorm(Graphics g, bool origin) => DrawStorm(g, origin, apdat_.resEffect, ResEffect.Feather, 8);

    private void DrawStorm(Graphics g, bool origin, ResourceManager res, int seb, int step)
    {
        if (!origin) g.PushOrigin(0, 0, concat: false);
        g.ClipRect(storm_.x, storm_.y, storm_.width, storm_.height);
        foreach (GameObject flake in flakes_)
        {
            if (IsBelow(flake)) continue;
            float sin = FastMath.Sin(flake.sebFrame_ * step), cos = FastMath.Cos(flake.sebFrame_ * step);
            Lib.DrawSebLine(g, res, (flake.x_ >> Shift) - (int)(cos * (25 - (flake.speed_ >> Shift) * 5)),
                (flake.y_ >> Shift) + (int)(sin * sin * 5), seb, flake.sebFrame_,
                flake.sebLine_);
        }
        g.PopClip();
        if (!origin) g.PopOrigin();
    }

    /// <summary>Two bundles of rays that turn against each other.</summary>
    public static void DrawFlash(Graphics g, int x, int y, int loopCounter, int scale, int alpha)
    {
        ResourceManager res = AppData.GetInstance().resEffect;
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255);
        foreach (int angle in (ReadOnlySpan<int>)[3 * loopCounter, -3 * loopCounter])
        {
            var matrix = new Matrix();
            matrix.PostScale(scale / 100f, scale / 100f, x, y);
            matrix.PostRotate(angle, x, y);
            g.PushMatrixOfPlace(matrix);
            res.DrawSeb(g, x, y, ResEffect.LightRays);
            g.PopMatrixOfPlace();
        }
        g.PopRenderMode();
    }

    /// <summary>Everything is drawn see-through until the render mode is popped.</summary>
    protected static void PushFade(Graphics g, int alpha) => g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);

    /// <summary>"Level up" rises and fades within 15 frames.</summary>
    public void DrawLevelUp(Graphics g, int frame, int x, int y, bool fireWorks)
    {
        if (frame is < 0 or > 14) return;
        if (fireWorks) DrawFireWorks(g, frame, x, y);
        int alpha = Graph.Easing(255, 0, 10, frame, -100);
        if (alpha < 1) return;
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.resCom.DrawSebEx(g, x, y - frame / 2, ResCom.LevelUpWord, 0, anchor: Centre);
        g.PopRenderMode();
    }

    public void DrawFireWorks(Graphics g, int frame, int x, int y) => DrawEffectSeb(g, frame, x, y, ResEffect.EffectShared, ResEffect.Images.TwinkleBurst);

    public void DrawEffectSeb(Graphics g, int frame, int x, int y, int seb, int img)
    {
        if (frame >= 0 && frame < apdat_.resEffect.seb[seb].GetMaxFrame()) apdat_.resEffect.DrawSebImg(g, x, y, seb, frame, img);
    }

    // The assistant

    /// <summary>A balloon that bobs, and the assistant beside it.</summary>
    public void DrawAssistFukidashi(Graphics g, string text, int x, int y, int w, int h, int anchor = Centre, int assistOfy = 0)
    {
        int bob = loopCounter_ / 10 % 2;
        apdat_.DrawFukidashi(g, text, Lib.BLACK, x, y + bob, w, h, w - 18, textAnchor: anchor);
        apdat_.DrawChara(g, x + w - 11, y + h + assistOfy + 19, ResCom2.GuideIdleLeft, loopCounter_, ResCom2.Images.GuideAssistant);
    }

    /// <summary>The assistant's panel with a text slides up from the lower edge of the screen: below the menu, or in the map's corner.</summary>
    public static void DrawAssistPopup(Graphics g, int frame, string text, PopupDrawMethod? customDraw = null) => DrawAssistPopup(g, frame, (_, x, y) =>
    {
        TextLayout.Draw(g, text, x + 4, y + 3, 150, 27, captionText_, 2, anchor: Graphics.ANCHOR_MIDDLE);
        customDraw?.Invoke(g, x, y);
    });

    public static void DrawAssistPopup(Graphics g, int frame, PopupDrawMethod draw)
    {
        var apdat = AppData.GetInstance();
        int height = GameView.GetInstance().GetGameHeight();
        // In a low window the panel comes up less far, to leave room for the menu above it.
        int top = height - Graph.Easing(0, height < LowView ? 36 : 42, 10, frame, 100);
        if (FormManager.GetInstance().GetCurrentForm() is SubForm) PushColumn(g);
        else g.PushOrigin(FeatherWidth, 0, concat: false);
        apdat.resGame.DrawSeb(g, 0, top, ResGame.AssistPanel);
        apdat.DrawChara(g, 13, top + 38, ResCom2.GuideIdleRight, frame, ResCom2.Images.GuideAssistant);
        draw(g, 23, top + 3);
        g.PopOrigin();
    }

    public void DrawAssistCaption(Graphics g, string text, int x, int y)
    {
        DrawPanelBox(g, x, y, 218, 16);
        g.PushFont(10);
        TextLayout.Draw(g, text, x + 23, y + 3, 172, 10, Lib.BLACK, 2, anchor: Centre);
        g.PopFont();
        DrawAssistFace(g, x, y);
    }

    protected void DrawAssistFace(Graphics g, int x, int y)
    {
        g.ClipRect(x, y - 2, 24, 17);
        apdat_.DrawChara(g, x + 14, y + 26, ResCom2.GuideIdleRight, loopCounter_, ResCom2.Images.GuideAssistant);
        g.PopClip();
    }

    /// <summary>A text at the lower edge of the screen, between the soft keys.</summary>
    public void DrawUnderCaption(Graphics g, string text, int up = 0)
    {
        int top = GetGameHeight() - 42 - up;
        PushColumn(g);
        DrawNoteBox(g, 59, top, 122, 34);
        g.PushFont(10);
        TextLayout.Draw(g, text, 62, top + 3, 116, 28, Lib.BLACK, 4, anchor: Centre);
        g.PopFont();
        g.PopOrigin();
    }

    /// <summary>Marks move up and down by a dot.</summary>
    protected int Bob => loopCounter_ / 10 % 2;
}
