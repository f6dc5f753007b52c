namespace ecs;

/// <summary>The balloon with the guide's words. It lies below her and keeps its size at any zoom.</summary>
internal sealed partial class GuideBalloon(World world)
{
    private const int MaxTextHeight = 64;
    /// <summary>Languages without spaces fill their lines up to the edge, so their text gets all the room beside the buttons.</summary>
    private static int MaxTextWidth => Language.IsWakachiStyle() ? 158 : 172;
    private const int PadX = 7, PadY = 6, CloseSize = 12;
    private const int PanelHeight = GuideWay.PanelHeight, ButtonsWidth = GuideWay.ButtonsWidth, ShortcutsHeight = GuideWay.ShortcutsHeight;
    /// <summary>Room above the lower buttons, for the name of the one on which the mouse rests.</summary>
    private const int NamesHeight = 18;
    private const int PeekX = 20, PeekFrames = 30;
    private const int SheepHeight = 30, NearWords = 22, FarWords = 30, TailReach = 8, LongTail = 6, FarTail = 50;
    private static readonly int tailEdge_ = Graphics.GetColorOfRGB(92, 64, 51);

    private TextLayout textLayout_ = new(autoScale: true, localizeFontEnable: true);
    private string shownText_ = "", saidBefore_ = "";
    private int hiddenFrames_;
    private bool peeks_;
    /// <summary>Whether her words had to step so far aside that nobody would see whose they are.</summary>
    private bool isLeftBehind_;
    /// <summary>Where the guide stands when she peeps out behind her balloon, in dots of the view.</summary>
    private (int X, int Y) peek_;

    private static AppData apdat_ => AppData.GetInstance();

    private static GameView view_ => GameView.GetInstance();

    /// <summary>Whether she peeps out behind her balloon: then she isn't drawn beside the hall as well.</summary>
    public bool IsLookedOver { get; private set; }

    /// <summary>Where the balloon lies in the view.</summary>
    public (int X, int Y, int Width, int Height) Place { get; private set; }

    /// <summary>Her words, once she has come to their end.</summary>
    public string SaidWords => textLayout_.IsEnd() ? shownText_ : "";

    /// <summary>Lays the words out anew when they change, and lets them appear one by one.</summary>
    public void Say(string text)
    {
        if (text != shownText_)
        {
            bool isSaid = text == saidBefore_ || WithoutFigures(text).SequenceEqual(WithoutFigures(shownText_));
            if (SaidWords != "") saidBefore_ = SaidWords;
            shownText_ = text;
            textLayout_ = new TextLayout(autoScale: true, localizeFontEnable: true);
            textLayout_.SetAnchor(Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
            textLayout_.SetColor(AppData.ColorBlack);
            textLayout_.SetFontSize(10);
            // Kanji are as high as their line, so the lines need more space between them.
            if (!Language.IsWakachiStyle()) textLayout_.SetLineSpace(2);
            textLayout_.SetSize(MaxTextWidth, MaxTextHeight);
            textLayout_.SetText(text);
            // Her words are there at once, and not letter by letter, when only their figures have changed, or when a text comes back after a single other one.
            if (isSaid) textLayout_.Flush();
        }
        textLayout_.Frame();

        static IEnumerable<char> WithoutFigures(string text) => text.Where(letter => !char.IsDigit(letter));
    }

    public bool IsOnPeeking(Vector2D<int> touch)
    {
        (int x, int y) = apdat_.frmGame.ToView(touch.x, touch.y);
        return LumetMath.CheckHitPointRect(x, y, peek_.X - 12, peek_.Y - 28, 24, 30);
    }

    public void Hide() => IsLookedOver = false;

    /// <param name="sheep">Where she stands, in dots of the view before it's zoomed.</param>
    public void Draw(Graphics g, GuideTalk.Speech speech, Pos sheep, int frame)
    {
        Hide();
        if (speech.Text != shownText_) return;
        int width = textLayout_.GetTextWidth() + 2 * PadX + (speech.CanClose ? CloseSize + 2 : 0), height = textLayout_.GetHeight() + 2 * PadY;
        GameForm screen = apdat_.frmGame;
        (int sx, int sy) = (sheep.x * screen.scale_ / 100, sheep.y * screen.scale_ / 100);
        int right = view_.GetGameWidth() - ButtonsWidth - width;
        // The guide's words lie to the left of her, away from the town hall. If the left edge of the screen pushes them to the right, they lie lower.
        int wanted = sx - width + 20, x = Math.Clamp(wanted, 4, Math.Max(right, 4));
        int y = Math.Clamp(sy + 10 + Math.Clamp((x - wanted) / 2 - 6, 0, 40), PanelHeight, Math.Max(GetLowest(x, height), PanelHeight));
        bool isHidden = IsHidden(sx, sy);
        IsLookedOver = isHidden || isLeftBehind_;
        (x, y) = StepAside(x, y, width, height, right, sheep);
        Place = (x, y, width, height);
        int gap = Math.Max(Math.Max(x - sx, sx - x - width), 0) + Math.Max(Math.Max(y - sy, sy - SheepHeight - y - height), 0);
        isLeftBehind_ = gap > (isLeftBehind_ ? NearWords : FarWords);
        // The words move with the ground, but stay at the edge of the screen while the guide is out of sight.
        if (!isHidden) g.StandOnGround(x, y, (4, PanelHeight, Math.Max(right, 4), Math.Max(GetLowest(x, height), PanelHeight)));
        apdat_.DrawFukidashi(g, x, y, width, height, -1000, 0, flipEdge: false);
        peek_ = (x + PeekX, y + 2);
        if (IsLookedOver) apdat_.resGame.DrawSeb(g, peek_.X, peek_.Y, ResGame.TutorialSheep, frame);
        else if (sx > x - TailReach && sx < x + width + TailReach)
        {
            int tip = Math.Clamp(sx, x + 9, x + width - 9), length = Math.Min(LongTail, width / 5), head = sy - SheepHeight;
            if (y >= sy + 10 && y <= sy + FarTail) DrawTail(g, tip, y, length, way: 1);
            else if (y + height <= head && y + height >= head - FarTail) DrawTail(g, tip, y + height - 1, length, way: -1);
        }
        textLayout_.Draw(g, x + PadX, y + PadY);
        AddTouches(g, speech);
        g.LeaveGround();
    }

    private void AddTouches(Graphics g, GuideTalk.Speech speech)
    {
        (int x, int y, int width, int height) = Place;
        TouchOption option = TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(2, 2, 2, 2);
        GameView.AddTouch(g, GameView.ID_BUTTON, x, y, speech.CanClose ? width - CloseSize - 6 : width, height,
            GameView.VALUE_TUTORIAL_EXECUTE_BUTTON | speech.Id, option);
        if (speech.CanClose)
            apdat_.resCom.DrawTouchButton(g, GameView.ID_BUTTON, x + width - CloseSize - 4, y + 2, ResCom.RemoveSmall, 0,
                GameView.VALUE_TUTORIAL_COMPLETE_BUTTON | speech.Id,
                Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, option: option, alignment: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
    }

    /// <summary>The lowest place for her words. Notices at the left only push away what they would cover.</summary>
    private int GetLowest(int x, int height) => world.GetSystem<InfoSystem>().GetButtonsBottom(x) - ShortcutsHeight - NamesHeight - height;

    /// <summary>
    /// Whether the guide is out of sight, behind the panel or behind a grown town's signs: then she peeps out behind her balloon, so that the words still have
    /// a speaker.
    /// </summary>
    private bool IsHidden(int sx, int sy)
    {
        int size = 12 * apdat_.frmGame.scale_ / 100;
        bool isOut = sx < 0 || sx > view_.GetGameWidth() || sy < size || sy > view_.GetGameHeight()
            || world.GetSystem<StatusRenderSystem>().Covers(sx, sy - 2 * size);
        bool hides = GameView.HasMapButtonIn(sx - size / 2, sy - 3 * size / 2, size, size);
        // The signs over people soon pass by, so she waits a while before she peeps out from behind her balloon.
        hiddenFrames_ = isOut ? 0 : Math.Clamp(hiddenFrames_ + (hides ? 1 : -1), 0, PeekFrames);
        peeks_ = hiddenFrames_ == PeekFrames || peeks_ && hiddenFrames_ > 0;
        return isOut || peeks_;
    }

    /// <summary>Draws the tail of the balloon, which points at the guide.</summary>
    /// <param name="way">1 from the upper edge upwards, -1 from the lower one downwards.</param>
    private static void DrawTail(Graphics g, int x, int edge, int length, int way)
    {
        for (int row = 0; row < length; row++)
        {
            int y = edge - way * (length - 1 - row);
            g.FillRect(x - row - 1, y, 2 * row + 3, 1, tailEdge_);
            if (row > 0) g.FillRect(x - row, y, 2 * row + 1, 1, AppData.ColorWhite);
        }
    }
}
