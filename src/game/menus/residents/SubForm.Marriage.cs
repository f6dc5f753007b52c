/*
 * Lists the couples of a town who could marry, takes the payment and then shows the wedding.
 * InitMarriageSelect fills couples_ once, and from then on select_ and the rows of the list are
 * indexes into it. UpdateMarriageSelect checks and pays, closes the list and opens the scene from
 * CreateMarriage, which needs couple_ only. Couples who are on a date stay in the list but are
 * drawn faded and can't be chosen.
 */
using game.gacha;
using lumet.tarn.m3d4.util3d;
using model.resident;

namespace form;

// Couples of a town who can marry, and their wedding. entity1_ is the town, entity2_ the priest.
public sealed partial class SubForm
{
    public const int MARRIAGE_SELECT_BOX_WIDTH = 209, MARRIAGE_SELECT_BOX_HEIGHT = 49;

    private const int HintFrames = 60;

    /// <summary>So far from the couple the guests stand at most.</summary>
    private const int GuestsReach = 190;

    /// <summary>
    /// The first half stands left of the couple and the second half right of it, facing the other
    /// way.
    /// </summary>
    private static readonly int[] guests_ = [8, 9, 10, 11, 14, 15];

    private static readonly MenuMode marriageSelect_ = new(TYPE_MARRIAGE_SELECT)
    {
        Offset = 13,
        Window = AppData.WINDOW_BASE,
        Init = form => form.InitMarriageSelect(),
        Update = form => form.UpdateMarriageSelect(),
        Draw = (form, g) => form.DrawMarriageSelect(g),
    };

    private static readonly MenuMode marriage_ = new(TYPE_MARRIAGE)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_NONE,
        Init = form =>
        {
            form.InitPaperStorm(null);
            form.apdat_.PlayJingle(Sounds.JingleHappy);
        },
        Update = form => form.UpdateMarriage(),
        Draw = (form, g) => form.DrawMarriage(g),
    };

    private static readonly string[] marriageHints_ = ["同じ部屋に住むと親密度がアップします", "親密度が高いと費用が下がります", "2世は結婚できません"];
    private static readonly int marriageColor_ = Graphics.GetColorOfRGB(67, 215, 255), coupleBorder_ = Graphics.GetColorOfRGB(100, 79, 44),
        coupleFill_ = Graphics.GetColorOfRGB(254, 253, 250), matchBorder_ = Graphics.GetColorOfRGB(50, 120, 229), matchFill_ = Graphics.GetColorOfRGB(10, 81, 191);

    public static SubForm CreateMarriageSelect(Entity? town, Entity? priest) => new(TYPE_MARRIAGE_SELECT) { entity1_ = town, entity2_ = priest };

    public static SubForm CreateMarriage(Couple couple) => new(TYPE_MARRIAGE) { couple_ = couple };

    private void InitMarriageSelect()
    {
        DateSystem dates = world_.GetSystem<DateSystem>();
        // A couple stays if the two are dating each other or if neither is dating at all: while A
        // dates B, the pair A and B stays, A and C drops out, C and D stays. False sorts before
        // true, so dating couples come last; within both groups closeness counts first, then how
        // well they fit.
        couples_ =
        [
            .. world_.GetSystem<CoupleSystem>().EnumerateMarriageableCouples(entity1_)
                .Where(couple => dates.IsDating(couple) || !dates.IsDating(couple.Resident1!) && !dates.IsDating(couple.Resident2!))
                .OrderBy(dates.IsDating).ThenByDescending(couple => couple.FriendlyRate).ThenByDescending(GetAffinity),
        ];
        // Made after couples_, whose count it needs; the rows are drawn by index from the same
        // list.
        scrollList_ = CreateCoupleList(couples_.Count);
        ScrollListElementRender = MarriageSelect_DrawScrollListElement;
    }

    private void UpdateMarriageSelect()
    {
        if (scrollList_!.Update(true) != 0) select_ = scrollList_.GetCursorIndex();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The order matters: the first test catches an empty list, and PayCoin stands last so
            // that coins are asked for only when nothing else forbids the wedding.
            if (select_ >= couples_.Count || couples_[select_] is not { } couple || !MarriageSystem.CanMarry(couple) || world_.GetSystem<DateSystem>().IsDating(couple)
                || !apdat_.PayCoin(MarriageSystem.CalcMarriageDiaCost(couple))) return;
            MarriageSystem.Marry(couple);
            // The list closes before the wedding opens, so the player doesn't come back to rows
            // gathered before the marriage.
            Pop();
            apdat_.Push(CreateMarriage(couple));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void UpdateMarriage()
    {
        UpdatePaperStorm(true);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        SaveAndPop();
    }

    // Drawing

    private void DrawMarriageSelect(Graphics g)
    {
        DrawWindow(g, LT("教会"));
        if (entity2_.IsAlive()) DrawHumanFace(g, entity2_, 28, 44, Direction.RIGHT, loopCounter_);
        DrawGuideFace(g);
        g.DrawString2(LT("どなたが結婚しますか"), winW_ / 2, 36, Centre, AppData.ColorBlack);
        DrawPanelBox(g, 11, 44, 213, 153);
        if (couples_.Count == 0) DrawAssistFukidashi(g, LT("該当する住民がいません…"), 36, 108, 164, 24);
        else DrawScrollList(g, 13, 46);
        // Each hint stays for 60 frames and then they start over: frame 130 gives 130 / 60 % 3 =
        // 2, the third one.
        g.DrawString2(LT(marriageHints_[loopCounter_ / HintFrames % marriageHints_.Length]), winW_ / 2, 206, Centre, AppData.ColorBlack);
    }

    private void MarriageSelect_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        Couple couple = couples_[index];
        // Null means that the two aren't on a date. This one answer decides on the fading, the
        // text of the button and whether a price is shown.
        Date? date = world_.GetSystem<DateSystem>().SearchDate(couple);
        if (date != null) g.PushRenderMode(Graphics.OP_REPL, 128, 127);
        DrawCoupleBox(g, couple, x, y, marriageColor_);
        apdat_.resCom.DrawSeb(g, x + 159, y + 2, ResCom.CoupleButton);
        g.PushFont(10);
        if (date != null) DrawCoupleButtonText(g, GetDatingText(date), x, y, AppData.ColorBrown);
        else
        {
            g.DrawString2(LT("結婚"), x + 183, y + 13, Centre, AppData.ColorBrown);
            // The price comes from the same calculation that UpdateMarriageSelect charges.
            apdat_.DrawNumImageWithHeader(g, ResCom.CoinSmall, loopCounter_, MarriageSystem.CalcMarriageDiaCost(couple), AppData.RSRES_COM, ResCom.DigitsMedium, x + 185, y + 27, Centre);
        }
        g.PopFont();
        // Has the same condition as the push above; the two must stay paired, or the fading would
        // reach what is drawn next.
        if (date != null) g.PopRenderMode();
    }

    /// <summary>Two people, how close they are, and how well their jobs fit.</summary>
    public void DrawCoupleBox(Graphics g, Couple couple, int x, int y, int color)
    {
        // Both residents have to be there. Their strips, 22 pixels high, fill y + 2 to y + 24 and
        // y + 25 to y + 47. The gauge and the plate for the match lie across them and therefore
        // come after.
        Lib.FillBox2(g, x, y, MARRIAGE_SELECT_BOX_WIDTH, MARRIAGE_SELECT_BOX_HEIGHT, coupleBorder_, coupleFill_);
        DrawCoupleResidentBox(g, couple.Resident1!, x + 2, y + 2, isOwner: true, color);
        DrawCoupleResidentBox(g, couple.Resident2!, x + 2, y + 25, isOwner: false, color);
        DrawFriendshipGauge(g, x + 4, y + 17, couple.FriendlyRate);
        Lib.FillBox2(g, x + 33, y + 19, 38, 12, matchBorder_, matchFill_);
        g.PushFont(8);
        // The affinity is turned into a rank first, which then picks the letter.
        g.DrawString2(LT("相性 <0>", GachaPrize.RANK_ALPHABETS[FamilySystem.ConvertAffinityToRank(GetAffinity(couple))]), x + 52, y + 25, Centre, Lib.WHITE);
        g.PopFont();
    }

    public void DrawCoupleResidentBox(Graphics g, Entity human, int x, int y, bool isOwner, int color)
    {
        g.FillRect(x, y, 205, 22, color);
        // isOwner changes only the height of the face, which sits 7 pixels lower in the second
        // strip.
        DrawHumanFace(g, human, x + 12, y + (isOwner ? 15 : 22), Direction.RIGHT, loopCounter_);
        g.PushFont(10);
        g.SetColor(AppData.ColorBlack);
        g.DrawText(human.human.job.name, x + 24, y + 11, 66, LeftMiddle);
        g.DrawText(human.human.name, x + 91, y + 11, 66, LeftMiddle);
        g.PopFont();
    }

    private void DrawMarriage(Graphics g)
    {
        // On a narrow screen the guests keep to half its width instead of GuestsReach.
        int centre = GetGameWidth() / 2, height = GetGameHeight(), guestsReach = Math.Min(centre, GuestsReach);
        g.PushOrigin(0, 0, false);
        DrawMeadow(g);
        for (int i = 0; i < guests_.Length; i++)
        {
            // Abs lets the guests only rise from the ground, by up to 4 pixels, and 50 * i keeps
            // them out of step with each other.
            int hop = (int)(4 * Math.Abs(FastMath.Sin(12 * loopCounter_ + 50 * i)));
            // Both sides mirror each other. With a centre and reach of 120 the left guests stand
            // at 14, 37 and 60, the right ones at 180, 203 and 226.
            DrawEventChara(g, centre + (i < guests_.Length / 2 ? 14 - guestsReach + 23 * i : guestsReach + 23 * (i - guests_.Length) + 9), height - 44 - hop, guests_[i], i >= guests_.Length / 2);
        }
        DrawHuman(g, couple_!.Resident1, centre - 32, height - 48, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, 300);
        DrawHuman(g, couple_.Resident2, centre + 32, height - 48, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, 300);
        DrawPaperStorm(g, false);
        DrawSparkle(g);
        apdat_.resEvent.DrawSebAcross(g, centre - 120, 9, ResEvent.RibbonBar, side: RibbonSide);
        PushSceneFont(g, false);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("結婚"), centre, 23, AppData.ColorBlack, Centre);
        g.PopFont();
        // The rings lie between the names.
        g.SetColor(Lib.WHITE);
        // The names are aligned towards the middle, so the gap of 28 pixels stays the same however
        // long they are.
        g.DrawStringBold(LT("<0>さん", couple_.Resident1!.human.name), centre - 14, 48, Lib.BLACK, RightMiddle);
        g.DrawStringBold(LT("<0>さん", couple_.Resident2!.human.name), centre + 14, 48, Lib.BLACK, LeftMiddle);
        DrawNoteBox(g, centre - 98, height - 36, 196, 24);
        TextLayout.Draw(g, LT("Everybody cried. It was the onions."), centre - 96, height - 36, 192, 24, Lib.BLACK, 2, Centre);
        g.PopOrigin();
        AddScreenTouch(g);
    }
}
