/*
 * Plays a small scene chosen by kind_, with a text panel below the picture. For an item event
 * OnInit fills the title and text with the item's name and count and works out the total effect.
 * OnUpdate waits for UpdateWipe, then either turns to a second text with that effect or closes.
 * Drawing follows two counters: frame_ uncovers the text and restarts with the second one, while
 * loopCounter_ moves the figures.
 */
namespace form;

/// <summary>A short scene that tells what happened. Its text comes in from above, faster while select is held.</summary>
[Menu(SubForm.TYPE_EVENT, Offset = 13)]
public sealed class Event(int kind, bool isFullScreen, int[] present, List<Entity> people) : SubForm
{
    public const int EVENT_HAPPY = 0, EVENT_FIND = 1, EVENT_GET = 2, EVENT_NEW_RESIDENT = 3, EVENT_UNHAPPY = 4, EVENT_NO_HIGHSCORE = 5, EVENT_END = 6;

    /// <summary>The size of the window's lower corners, which are cut off.</summary>
    private const int ScoopedCorner = 4;

    private static readonly int eventTop_ = Graphics.GetColorOfRGB(215, 221, 226), eventBottom_ = Graphics.GetColorOfRGB(244, 246, 247);

    /// <summary>One of EVENT_….</summary>
    private readonly int kind_ = kind;
    private readonly int[] present_ = present;
    private readonly List<Entity> people_ = people;
    private readonly bool eventIsFullScreen_ = isFullScreen;

    /// <summary>How much the used items have given in all, such as HP in percent. The scene's second text names it.</summary>
    private int itemEffect_;
    private ItemData? item_;

    /// <summary>
    /// The kind named EVENT_NO_HIGHSCORE is handled as the use of items; it alone reads present_,
    /// as item row and count, and people_.
    /// </summary>
    private bool IsItemEvent => kind_ == EVENT_NO_HIGHSCORE;

    protected override void OnInit()
    {
        jingle_ = IsItemEvent ? DoneSe : kind_ == EVENT_UNHAPPY ? Sounds.JingleSad : NewsSe;
        if (!IsItemEvent || present_.Length < 2) return;
        item_ = Data.itemData[present_[0]];
        // The bonus is drawn once and multiplied, not drawn per item: three items and a bonus of 5
        // give 15.
        itemEffect_ = present_[1] * Data.itemData[present_[0]].GetRandomBonusValue();
        title_ = LT(title_, item_.name);
        text_ = LT(text_, item_.name + "\t" + present_[1]);
    }

    protected override void OnUpdate()
    {
        apdat_.resCom.seb[ResCom.NextMarker].Frame();
        if (!UpdateWipe()) return;
        // item_ is null for other kinds and for a present_ of fewer than two entries, so these
        // close after one text. Page 1 closes too, which keeps the second text from starting
        // again.
        if (item_ is { explain2: var more } && page_ == 0 && more.Trim() != "")
        {
            text_ = LT(more, itemEffect_);
            frame_ = 0;
            page_ = 1;
        }
        else Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        int x = eventIsFullScreen_ ? 0 : 2, y = eventIsFullScreen_ ? 0 : 27;
        if (!eventIsFullScreen_)
        {
            DrawWindow(g, title_, WINDOW_FLAG_CLOSE);
            apdat_.resEvent.DrawSeb(g, x, y, IsItemEvent ? ResEvent.StripGet : ResEvent.StripNormal);
        }
        if (IsItemEvent) DrawEventUseItem(g, x, y);
        else if (kind_ == EVENT_UNHAPPY) DrawEventSad(g, x, y);
        else DrawEventHappy(g, x, y);
        DrawEventText(g, x, y);
    }

    private void DrawEventText(Graphics g, int x, int y)
    {
        // Five overlapping clips cut the corners: the first is 232 wide and 65 high, the last 224
        // wide and 69 high, so each of the bottom four rows is one pixel shorter at both ends than
        // the row above. The gradient is painted at full size every time so that the strips match.
        for (int i = 0; i <= ScoopedCorner; i++)
        {
            g.ClipRect(x + i, y + 118, 232 - 2 * i, 69 - ScoopedCorner + i);
            Lib.FillGradationRectV(g, x, y + 118, 232, 69, eventTop_, eventBottom_, 2);
            g.PopClip();
        }
        g.ClipRect(x, y + 118, 232, Graph.Easing(0, 69, EventTextWipeLength, frame_));
        TextLayout.Draw(g, text_, x + 4, y + 120, 224, 65, eventText_, 6, anchor: Centre);
        g.PopClip();
        AddWipeTouch(g);
        if (frame_ >= EventTextWipeLength) apdat_.resCom.DrawSeb(g, x + 217, y + 178, ResCom.NextMarker);
    }

    /// <summary>
    /// The result is added to y, so smaller is higher: figures come up from 20 to 0, sink to 5,
    /// rise to -10 and stay there. Each stretch must begin where the last one ended, or they would
    /// jump.
    /// </summary>
    private int GetBounce() => loopCounter_ switch
    {
        < 15 => Graph.Easing(20, 0, 15, loopCounter_, 50),
        < 30 => Graph.Easing(0, 5, 15, loopCounter_ - 15, 50),
        < 55 => Graph.Easing(5, -10, 25, loopCounter_ - 30, 40),
        _ => -10,
    };

    private void DrawEventHappy(Graphics g, int x, int y)
    {
        g.ClipRect(x + 1, y + 3, 228, 114);
        for (int i = 0; i < 2; i++) apdat_.resEvent.DrawSeb(g, x + 65 + 100 * i, y + GetBounce() + 129, ResEvent.CheeringPair, i);
        g.PopClip();
    }

    private void DrawEventSad(Graphics g, int x, int y)
    {
        foreach ((int img, int left) in (ReadOnlySpan<(int, int)>)[
            (ResCom2.Images.GuideAssistant, 45), (ResCom2.Images.GuideTownsman, 90), (ResCom2.Images.GuideCourtier, 135),
                (ResCom2.Images.GuideTownswoman, 180)])
            apdat_.DrawChara(g, x + left, y + 108, ResCom2.GuideSad, 0, img);
        // Painted last, because it must darken the figures as well as the strip.
        Lib.FillAlpha(g, Lib.BLACK, x, y, 232, 118);
    }

    private void DrawEventUseItem(Graphics g, int x, int y)
    {
        apdat_.resEvent.DrawSebEx(g, x + 115, y + 40, ResEvent.ItemFrame, frame: -1, anchor: Centre);
        DrawItemIcon(g, x + 115, y + 40, item_, Centre);
        if (people_.Count > 0) DrawHuman(g, people_[0], x + 115, y + 112, 0, ResChara.Wait, Direction.DOWN, loopCounter_);
        g.ClipRect(x + 1, y + 3, 228, 114);
        apdat_.DrawChara(g, x + 35, y + GetBounce() + 136, ResCom2.GuideJump, 5, ResCom2.Images.GuideCourtier, 200);
        apdat_.DrawChara(g, x + 195, y + GetBounce() + 136, ResCom2.GuideJump, 5, ResCom2.Images.GuideAssistant, 200);
        g.PopClip();
    }
}
