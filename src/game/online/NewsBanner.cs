/*
 * Cycles through the news on a strip that a menu steps and paints itself. Create gives a strip
 * only if NewsForm holds usable news, and copies them into a list that stays fixed from then on.
 * Update moves the state from picture to text to the next picture, and Draw paints what the state
 * and the scroll offsets say. Draw also lays out the touch areas, whose keys Update reads, so a
 * caller needs both.
 */
namespace system.form;

/// <summary>
/// A strip at an edge of some menus that shows one piece of news after another: first its picture, then a few words. A tap on the picture opens the web page
/// of the news.
/// </summary>
public sealed class NewsBanner
{
    public enum Anchor { CenterTop, CenterBottom }

    private enum State { ShowingBanner, ScrollingInIntro, ShowingIntro, ScrollingInBanner }

    private const int WIDTH = 218, HEIGHT = 70, Font = 8, Fps = 20, Arrow = 30, BarAlpha = 128;
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    /// <summary>Where the view is wider than this part of its height, the strip isn't drawn: it would hide too much.</summary>
    private const float Wide = 0.9f;

    private static readonly int shade_ = Graphics.GetColorOfRGB(0, 0, 0, BarAlpha), markColor_ = Graphics.GetColorOfRGB(255, 214, 133),
        introColor_ = Graphics.GetColorOfRGB(30, 30, 30);

    /// <summary>The keys that the strip's arrows and its picture press. If a screen shows several strips, each needs keys of its own.</summary>
    public readonly record struct KeyConfig(int ScrollNext, int ScrollPrev, int OpenBrowser);

    private readonly record struct Banner(Image Image, string BnrIntro, string Intro, string Url);

    /// <summary>
    /// Never empty in a strip that Create hands out: Current indexes it, and Incoming divides by
    /// its count.
    /// </summary>
    private readonly List<Banner> recommendList_ = [];
    private readonly Image sozaiImg_;
    private readonly KeyConfig keyConfig_;
    private readonly int drawingScale_;
    private readonly TextLayout textlayout_ = new();
    private State state_;
    /// <summary>
    /// The scroll offsets are unscaled; Scale is applied only when drawing. recommendFrame_ has to
    /// be 0 when a scroll begins, and autoBannerScroll_ counts the calls for which a picture or a
    /// text has stood still.
    /// </summary>
    private int recommend_, recommendFrame_, recommendScrollX_, recommendScrollX2_, introScrollX_ = WIDTH, autoBannerScroll_;
    private bool isNext_ = true;

    private NewsBanner(NewsForm news, Image backdrop, KeyConfig keys, int drawingScale)
    {
        (sozaiImg_, keyConfig_, drawingScale_) = (backdrop, keys, drawingScale);
        textlayout_.SetLineSpace(2);
        textlayout_.SetAnchor(Centred);
        textlayout_.SetColor(introColor_);
        textlayout_.SetSize(Scale(145), Scale(60));
        textlayout_.SetFontSize(Font);
        Image?[] pictures = news.GetBnrImgList();
        string[] captions = news.GetBnrIntroList(), intros = news.GetIntroList(), pages = news.GetUrlList();
        // Stops one short, as the last entry only lends its picture as the backdrop. Index i means
        // the same news in all four lists, so an entry without a picture is skipped as a whole.
        for (int i = 0; i < captions.Length - 1; i++)
            if (pictures[i] is { } picture) recommendList_.Add(new Banner(picture, captions[i], intros[i], pages[i]));
    }

    /// <summary>Null while there are no news. The last picture of the news belongs to none of them: it's the backdrop for the texts.</summary>
    /// <param name="drawingScale">Percent.</param>
    public static NewsBanner? Create(int drawingScale) => Create(new KeyConfig(Canvas.KEYID_USER4, Canvas.KEYID_USER5, Canvas.KEYID_USER6), drawingScale);

    public static NewsBanner? Create(KeyConfig keys, int drawingScale)
    {
        var news = NewsForm.GetInstance();
        // The pattern fails for an empty list and for a last picture that is null, so a strip
        // always has its backdrop.
        if (!news.isNewsActive() || news.GetBnrImgList() is not [.., { } backdrop]) return null;
        var banner = new NewsBanner(news, backdrop, keys, drawingScale);
        return banner.recommendList_.Count > 0 ? banner : null;
    }

    public static int Width => GameView.GetInstance().GetGameWidth();
    /// <summary>
    /// One row above and one below the picture show only the shade: 70 + 2 = 72 at 100 percent, 35
    /// + 2 = 37 at 50.
    /// </summary>
    public int Height => Scale(HEIGHT) + 2;

    private Banner Current => recommendList_[recommend_];
    /// <summary>
    /// Adding the count less one steps back without going below zero: of three news, 0 goes back to
    /// (0 + 2) % 3 = 2. A single one follows itself.
    /// </summary>
    private int Incoming => (recommend_ + (isNext_ ? 1 : recommendList_.Count - 1)) % recommendList_.Count;

    public void Update()
    {
        switch (state_)
        {
            case State.ShowingBanner:
                if (Turn()) break;
                if (Canvas.GetInstance().CheckKeyPulse(1 << keyConfig_.OpenBrowser)) Canvas.OpenBrowser(Current.Url);
                else if (HasWaited())
                {
                    // The panel was left at 0 by the text before, so it goes back outside the
                    // right edge. Its text is set before the state changes, as DrawStrip paints
                    // both from then on.
                    introScrollX_ = WIDTH;
                    textlayout_.SetText(Current.Intro);
                    textlayout_.Flush();
                    state_ = State.ScrollingInIntro;
                }
                break;
            case State.ScrollingInIntro:
                introScrollX_ = Graph.Easing(WIDTH, 0, Fps, ++recommendFrame_, 80);
                if (recommendFrame_ < Fps) break;
                // If this stayed at 20, the next scroll would end at its first step.
                recommendFrame_ = 0;
                state_ = State.ShowingIntro;
                break;
            case State.ShowingIntro:
                // If an arrow was pressed, Turn has already changed the state, and this call
                // doesn't count as waiting.
                if (!Turn() && HasWaited()) state_ = State.ScrollingInBanner;
                break;
            case State.ScrollingInBanner:
                int way = isNext_ ? -WIDTH : WIDTH;
                recommendScrollX_ = Graph.Easing(0, way, Fps, ++recommendFrame_, 50);
                recommendScrollX2_ = Graph.Easing(0, way, Fps, recommendFrame_, -100);
                if (recommendFrame_ < Fps) break;
                // Incoming is worked out from the old index, so this comes first. With the offsets
                // back at 0 in the same call, the new picture stays where its scroll ended.
                recommend_ = Incoming;
                recommendFrame_ = recommendScrollX_ = recommendScrollX2_ = autoBannerScroll_ = 0;
                state_ = State.ShowingBanner;
                break;
        }
    }

    private bool Turn()
    {
        var canvas = Canvas.GetInstance();
        // Key ids are bit positions in a mask, so they have to lie between 0 and 31. If both
        // arrows are pressed, the next one wins.
        bool isNext = canvas.CheckKeyRepeat(1 << keyConfig_.ScrollNext);
        if (!isNext && !canvas.CheckKeyRepeat(1 << keyConfig_.ScrollPrev)) return false;
        isNext_ = isNext;
        canvas.ClearKeyBuffer();
        state_ = State.ScrollingInBanner;
        return true;
    }

    /// <summary>
    /// False for 20 * 9 / 2 = 90 calls, true at the 91st. It then counts anew and sets the
    /// direction forward, so that news changing by themselves go on even after the player stepped
    /// back.
    /// </summary>
    private bool HasWaited()
    {
        if (++autoBannerScroll_ <= Fps * 9 / 2) return false;
        (autoBannerScroll_, isNext_) = (0, true);
        return true;
    }

    public void Draw(Graphics g, Anchor anchor)
    {
        g.PushOrigin(0, 0, concat: false);
        try
        {
            Draw(g, 0, anchor == Anchor.CenterTop ? 0 : GameView.GetInstance().GetGameHeight() - Height);
        }
        catch (Exception e)
        {
            Log.Error("The news can't be drawn.", e);
        }
        finally
        {
            g.PopOrigin();
        }
    }

    public void Draw(Graphics g, int x, int y)
    {
        // Without the cast, 240 / 320 would be 0 instead of 0.75. A strip that's left out gets no
        // touch areas either.
        if ((float)Width / GameView.GetInstance().GetGameHeight() > Wide) return;
        g.FillRect(x, y, Width, Height, shade_);
        int left = x + (Width - Scale(WIDTH)) / 2;
        g.PushClip(left, y + 1, Scale(WIDTH), Scale(HEIGHT));
        g.PushFont(Font);
        DrawStrip(g, left, y + 1);
        g.PopFont();
        g.PopClip();
    }

    /// <summary>Letters keep their size: smaller ones couldn't be read.</summary>
    private int Scale(int length) => length * drawingScale_ / 100;

    private void DrawStrip(Graphics g, int left, int top)
    {
        if (state_ == State.ScrollingInBanner)
        {
            DrawBanner(g, Current, left - Scale(recommendScrollX2_), top, 0);
            // Going forward, this picture starts at 0 + 218, outside the right edge, and ends at
            // -218 + 218 = 0. It's drawn second and covers the old one, whose caption is left out
            // for that reason.
            DrawBanner(g, recommendList_[Incoming], left + Scale(recommendScrollX_ + (isNext_ ? WIDTH : -WIDTH)), top, WIDTH);
            return;
        }
        bool hasIntro = state_ != State.ShowingBanner;
        // The panel's left edge is also where the caption ends: with the panel at 100, only the
        // first 100 units of the caption show.
        DrawBanner(g, Current, left, top, hasIntro ? introScrollX_ : WIDTH);
        if (hasIntro)
        {
            int x = left + Scale(introScrollX_);
            g.DrawScaledImage(sozaiImg_, x, top, Scale(WIDTH), Scale(HEIGHT), 0, 0, sozaiImg_.GetWidth(), sheight: sozaiImg_.GetHeight());
            textlayout_.Draw(g, x + Scale(36), top + Scale(5));
        }
        g.FillRect(left + 2, top, 13, 8, ext.util.Lib.BLACK);
        g.DrawString("Ad", left + 9, top + 4, Centred, markColor_);
        // Update reads no keys while the text slides in, so no touch areas are laid out.
        if (state_ == State.ScrollingInIntro) return;
        // (70 - 30) / 2 = 20 puts the arrows at half height. They lie within the picture's own
        // area and need the higher priority to be hit.
        int arrow = Scale(Arrow), middle = top + Scale(20);
        GameView.AddTouch(g, GameView.ID_KEYPRESS, left, middle, arrow, arrow, keyConfig_.ScrollPrev, TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY));
        GameView.AddTouch(g, GameView.ID_KEYPRESS, left + Scale(WIDTH) - arrow, middle, arrow, arrow, keyConfig_.ScrollNext,
            TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY));
        GameView.AddTouch(g, GameView.ID_KEYCLICK, left, top, Scale(WIDTH), Scale(HEIGHT), keyConfig_.OpenBrowser,
            TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY));
    }

    /// <param name="captionWidth">
    /// How much of the banner's caption may show, from the left. The rest is cut off where another picture covers the banner, as letters are drawn above all
    /// pictures.
    /// </param>
    private void DrawBanner(Graphics g, Banner banner, int x, int top, int captionWidth)
    {
        g.DrawScaledImage(banner.Image, x, top, Scale(WIDTH), Scale(HEIGHT), 0, 0, banner.Image.GetWidth(), sheight: banner.Image.GetHeight());
        g.ClipRect(x, top, Scale(captionWidth), Scale(HEIGHT));
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(banner.BnrIntro, x + Scale(WIDTH) / 2, top + Scale(HEIGHT) - 6, ext.util.Lib.BLACK, Centred);
        g.PopClip();
    }
}
