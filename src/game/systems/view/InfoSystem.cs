using game.popupBar;
using game.slideBar;

namespace ecs;

/// <summary>The bars at the lower and the left edge of the view: notices, and what the player has touched.</summary>
public sealed partial class InfoSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem
{
    private const int NotEmphasized = -1, EmphasisSteps = 6;
    private const float Emphasis = 1.1f;
    internal const int BarsWidth = 240;
    private const int SlideBarsTop = 65, AssistantWidth = 185, ToolButtonWidth = 160;
    /// <summary>The height of a notice, and for how many updates the buttons stay up after the bars below them have gone.</summary>
    private const int OneNotice = 24, KeepRaised = 1200;
    /// <summary>The height of the bar that announces a letter. Bars about something touched are lower.</summary>
    private const int Letter = 48;
    /// <summary>The most that all bars take together once there's news among them: more would push the buttons to the middle of a narrow view.</summary>
    private const int MostHeight = Letter + OneNotice;

    private static readonly int line_ = Graphics.GetColorOfRGB(59, 36, 52), brass_ = Graphics.GetColorOfRGB(213, 153, 44);

    [NotSerialized] private readonly List<SlideBar> slideBars_ = [];
    /// <summary>The most important first: it's the lowest on the screen and drawn on top.</summary>
    [NotSerialized] private readonly List<PopupBar> popupBars_ = [];
    [NotSerialized] private int emphasizeFrame_ = NotEmphasized;
    [NotSerialized] private PopupBar? emphasizePopupBar_;

    /// <summary>How much room the buttons leave for the bars below them, in dots, and for how many more updates they keep it free.</summary>
    [NotSerialized] private int raised_ = OneNotice, raisedFor_;

    /// <summary>Lifts the bars above what tools draw at the lower edge.</summary>
    [NotSerialized] public int offsetBottom_;

    public void Init(World world)
    {
        emphasizeFrame_ = NotEmphasized;
        emphasizePopupBar_ = null;
        offsetBottom_ = 0;
        RegisterTouches(world);
    }

    public void SetOffsetBottom(int offset) => offsetBottom_ = offset;

    public override void OnPause()
    {
        foreach (PopupBar bar in popupBars_)
            if (bar.Category == PopupBarIds.CategoryBottomInfoBar) bar.Drop();
    }

    public static void AddPopup(World world, string text, Popup.Header? header = null) => world.GetSystem<InfoSystem>().AddPopup(text, header);

    public void AddPopup(string text, Popup.Header? header = null) => AddPopupBar(CreatePopup(text, header));

    /// <summary>Shows a notice, unless the same one still stands there.</summary>
    internal void TellOnce(string text)
    {
        PopupBar notice = CreatePopup(text, header: null);
        if (!popupBars_.Exists(notice.Equals)) AddPopupBar(notice);
    }

    /// <param name="force">Adds the bar even if one like it is shown already.</param>
    public void AddPopupBar(PopupBar popupBar, bool force = false)
    {
        if (!force && popupBar.Emphatic && popupBars_.Find(popupBar.Equals) is { } shown)
        {
            (emphasizeFrame_, emphasizePopupBar_) = (0, shown);
            return;
        }
        if (popupBar.Single)
            foreach (PopupBar bar in popupBars_)
                if (bar.Category == popupBar.Category) bar.Drop();
        int index = popupBars_.FindIndex(bar => bar.Priority < popupBar.Priority);
        if (index == -1) index = popupBars_.Count;
        popupBars_.Insert(index, popupBar);
        // The new bar gets its place at once, as it may be drawn before the next update moves the bars.
        popupBar.y = popupBar.bottom = GetBottom(index);
    }

    public void AddSlideBar(SlideBar slideBar) => slideBars_.Add(slideBar);

    public void RemovePopupBar(PopupBar popupBar) => popupBars_.Remove(popupBar);

    /// <summary>Closes the bar that tells about something touched; false when none is open.</summary>
    public bool CloseInfo()
    {
        if (!IsInfoOpen) return false;
        foreach (PopupBar bar in popupBars_)
            if (IsOpen(bar)) bar.Drop();
        return true;
    }

    private static bool IsOpen(PopupBar bar) => bar is BottomInfoBar && bar.state != PopupBar.STATE_POPDOWN;

    /// <summary>Whether the bar that tells about something touched is open.</summary>
    internal bool IsInfoOpen => popupBars_.Exists(IsOpen);

    /// <summary>Whether the bar that tells about a building is open.</summary>
    internal bool Tells(Entity? facility) =>
        SearchPopupBarTypeOf(PopupBarIds.TypeFacilityInfo) is FacilityInfoBar bar && IsOpen(bar) && bar.facility == facility;

    public void DropPopupBar(PopupBar? popupBar) => popupBar?.Drop();

    private static int FindFreeId<T>(List<T> bars, Func<T, int> getId)
    {
        int id = 0;
        while (bars.Exists(bar => getId(bar) == id)) id++;
        return id;
    }

    private int NextPopupId => FindFreeId(popupBars_, bar => bar.id);

    public PopupBar CreateResidentInfo(Entity resident) => new ResidentInfoBar(NextPopupId, resident);

    public PopupBar CreateFacilityInfo(Entity facility) => new FacilityInfoBar(NextPopupId, facility);

    public PopupBar CreateMonsterInfo(Entity monster) => new MonsterInfoBar(NextPopupId, monster);

    public PopupBar CreatePopup(string text, Popup.Header? header) => new Popup(NextPopupId, text, header);

    public PopupBar CreateTutorialBar(TutorialData tutorial) => new TutorialBar(NextPopupId, tutorial);

    public PopupBar CreateMissionBar(string text) => new MissionBar(NextPopupId, text);

    public PopupBar CreateAssistCommentBar(string comment) => new AssistCommentBar(NextPopupId, comment);

    public PopupBar CreateLetterBar(string[] pages, CharaData speaker) => new LetterBar(NextPopupId, pages, speaker);

    public SlideBar CreateAttackNoticeBar(Entity town) => new AttackNoticeBar(FindFreeId(slideBars_, bar => bar.id), town);

    public PopupBar? SearchPopupBar(int id) => popupBars_.Find(bar => bar.id == id);

    public SlideBar? SearchSlideBar(int id) => slideBars_.Find(bar => bar.id == id);

    public PopupBar? SearchPopupBarTypeOf(int type) => popupBars_.Find(bar => bar.Type == type);

    public TutorialBar? SearchTutorialBar(TutorialData tutorial) =>
        (TutorialBar?)popupBars_.Find(bar => bar is TutorialBar shown && shown.tutorial.id == tutorial.id);

    public MissionBar? SearchMissionBar(MissionData? mission) =>
        mission != null && MissionBar.Mission?.id == mission.id ? (MissionBar?)popupBars_.Find(bar => bar is MissionBar) : null;

    /// <summary>How far down the view is free of bars, at the given x: in a wide view the bars leave room beside them.</summary>
    public int GetTopY(int x = 0)
    {
        int height = view_.GetGameHeight();
        if (!IsShown) return IsBetweenToolBars(x) ? height : height - offsetBottom_;
        return popupBars_ is [.., var last] && x < last.Width ? last.y : height;
    }

    /// <summary>
    /// Whether a touch means a bar and not what lies beneath it. A bar that has only just come doesn't count: the press was on its way already.
    /// </summary>
    internal bool Covers(int x, int y) => popupBars_.Exists(bar => HasStood(bar) && x < bar.Width && y >= bar.y);

    private static bool HasStood(PopupBar bar) => bar.frame > PressJudge.ReadingUpdates;

    /// <summary>The lower edge of the buttons that stand above the bars. Notices come and go without moving these buttons.</summary>
    public int GetButtonsBottom(int x = 0)
    {
        int top = GetTopY(x);
        return IsShown && x < BarsWidth ? Math.Min(top, view_.GetGameHeight() - offsetBottom_ - raised_) : top;
    }

    /// <summary>
    /// Keeps the buttons above all bars, with room for a notice even while there's none. When bars go, the buttons come down only after a while.
    /// </summary>
    private void KeepButtons()
    {
        // In a wide view the map has room enough, so the buttons always leave room for a letter's bar. Then neither a letter nor the bar about something that
        // the player has touched moves the buttons.
        int height = 0, lasting = 0, least = view_.GetGameWidth() > 2 * BarsWidth ? Letter : 0;
        foreach (PopupBar bar in popupBars_)
            if (bar.state != PopupBar.STATE_POPDOWN && !HasToWait(bar))
            {
                height += bar.Height;
                if (!IsNews(bar)) lasting += bar.Height;
            }
        height = Math.Max(height, Math.Max(lasting, least) + OneNotice);
        if (height >= raised_) (raised_, raisedFor_) = (height, KeepRaised);
        else if (--raisedFor_ <= 0) raised_ = height;
    }

    private static bool IsNews(PopupBar bar) => bar is Popup or LetterBar;

    /// <summary>Whether a bar with news can't come up yet: other news is being shown, and the pile of bars would get too high.</summary>
    private bool HasToWait(PopupBar bar)
    {
        if (!IsNews(bar) || bar.frame > 0) return false;
        PopupBar[] up = [.. popupBars_.Where(other => other.frame > 0)];
        return Array.Exists(up, IsNews) && up.Sum(other => other.Height) + bar.Height > MostHeight;
    }

    /// <summary>While a tool is held, the assistant stands at the left and the button to close it at the right.</summary>
    private static bool IsBetweenToolBars(int x) => x > AssistantWidth && x < view_.GetGameWidth() - ToolButtonWidth;

    /// <summary>Bars are only shown in ordinary play, not while the player holds a tool.</summary>
    private static bool IsShown => apdat_.frmGame.state_ == GameForm.STATE_MAIN;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        if (!IsShown) return;
        if (frameCount == 0) KeepButtons();
        UpdatePopupBar();
        UpdateSlideBar();
    }

    private void UpdatePopupBar()
    {
        if (emphasizePopupBar_ != null && ++emphasizeFrame_ >= EmphasisSteps) (emphasizeFrame_, emphasizePopupBar_) = (NotEmphasized, null);
        for (int i = 0; i < popupBars_.Count;)
        {
            PopupBar bar = popupBars_[i];
            bar.bottom = GetBottom(i);
            if (HasToWait(bar))
            {
                bar.y = bar.bottom;
                i++;
            }
            else if (bar.Update())
            {
                bar.Dispose();
                popupBars_.RemoveAt(i);
            }
            else i++;
        }
    }

    /// <summary>The lower edge of a bar: it stands upon the earlier bars, except those of its own kind that it replaces.</summary>
    private int GetBottom(int i)
    {
        PopupBar bar = popupBars_[i];
        int bottom = view_.GetGameHeight() - offsetBottom_;
        if (emphasizePopupBar_ != null && popupBars_.IndexOf(emphasizePopupBar_) < i) bottom += (int)EmphasisOffset;
        for (int j = 0; j < i; j++)
            if (!(bar.Single && popupBars_[j].Category == bar.Category)) bottom += popupBars_[j].offsetY;
        return bottom;
    }

    private float EmphasisScale => emphasizeFrame_ switch
    {
        NotEmphasized => 1,
        < 3 => Graph.Easing(1f, Emphasis, 3f, emphasizeFrame_, 100),
        _ => Graph.Easing(Emphasis, 1f, 3f, emphasizeFrame_ - 3, 100),
    };

    private float EmphasisOffset => emphasizePopupBar_ is { } bar ? bar.Height - EmphasisScale * bar.Height : 0;

    private void UpdateSlideBar()
    {
        for (int i = 0; i < slideBars_.Count;)
        {
            slideBars_[i].y = SlideBarsTop + i * slideBars_[i].Height;
            if (slideBars_[i].Update()) slideBars_.RemoveAt(i);
            else i++;
        }
    }

    public bool NeedsDraw() => enabled_ && !apdat_.IsTopForm(AppData.FORMID_SUB);

    public void Draw(Graphics g)
    {
        if (!IsShown) return;
        for (int i = popupBars_.Count - 1; i >= 0; i--)
        {
            PopupBar bar = popupBars_[i];
            if (HasToWait(bar)) continue;
            if (HasStood(bar))
                GameView.AddTouch(g, GameView.ID_BUTTON, bar.x, bar.y, bar.Width, bar.Height, 0, TouchOption.Create(TouchOption.FLAG_CANCEL_TOUCH));
            if (bar == emphasizePopupBar_)
            {
                // The emphasized bar grows upwards from its lower edge.
                g.PushMatrixOfPlace(Matrix.ScaleTemporary(1, EmphasisScale, bar.x, bar.y + bar.Height));
                bar.Draw(g);
                g.PopMatrixOfPlace();
            }
            else bar.Draw(g);
            DrawEnd(g, bar);
            // Draws the bar's text now, as the next bar rises in front of it.
            g.FlushGLRender(false);
        }
        foreach (SlideBar bar in slideBars_) bar.Draw(g);
    }

    /// <summary>In a wide view a bar doesn't reach the right edge. Its end then gets a rim, like all that's made of paper or slate.</summary>
    private static void DrawEnd(Graphics g, PopupBar bar)
    {
        int end = bar.x + bar.Width;
        if (end >= view_.GetGameWidth()) return;
        g.FillRect(end, bar.y + 1, 1, bar.Height - 1, brass_);
        g.FillRect(end + 1, bar.y, 1, bar.Height, line_);
    }
}
