/*
 * Lists the couples of a town who could marry, with the price of each wedding, and lets the player
 * pay for one. OnInit filters and sorts the couples once into couples_; select_, the scroll list
 * and the drawing of the rows all go by its indexes, so its order mustn't change while the menu is
 * open. A choice goes from OnUpdate through the payment question to Marry, which closes this menu
 * and opens the marriage scene.
 */
using model.resident;

namespace form;

/// <summary>Couples of a town who can marry.</summary>
[Menu(SubForm.TYPE_MARRIAGE_SELECT, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class MarriageSelect(Entity? town, Entity? priest) : CoupleList
{
    private const int HintFrames = 100;

    private static readonly string[] hints_ = ["親密度が高いと費用が下がります", "同じ部屋に住むと親密度がアップします", "2世は結婚できません"];
    private static readonly int marriageColor_ = Graphics.GetColorOfRGB(67, 215, 255);

    private readonly Entity? town_ = town;
    private readonly Entity? priest_ = priest;
    private List<Couple> couples_ = [];

    protected override void OnInit()
    {
        DateSystem dates = world_.GetSystem<DateSystem>();
        // A couple is listed if the two are dating each other or if neither is dating, so nobody
        // appears beside one person while out with another. False sorts before true, so couples on
        // a date come last; within each group a higher FriendlyRate goes first, and affinity
        // settles ties.
        couples_ =
        [
            .. world_.GetSystem<CoupleSystem>().EnumerateMarriageableCouples(town_)
                .Where(couple => dates.IsDating(couple) || !dates.IsDating(couple.Resident1!) && !dates.IsDating(couple.Resident2!))
                .OrderBy(dates.IsDating).ThenByDescending(couple => couple.FriendlyRate).ThenByDescending(GetAffinity),
        ];
        scrollList_ = CreateCoupleList(couples_.Count);
        ScrollListElementRender = MarriageSelect_DrawScrollListElement;
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The test of the index comes first, as in an empty list select_ 0 points at nothing.
            // Dating couples are listed but can't be chosen.
            if (select_ >= couples_.Count || couples_[select_] is not { } couple || !MarriageSystem.CanMarry(couple)
                || world_.GetSystem<DateSystem>().IsDating(couple)) return;
            int cost = MarriageSystem.CalcMarriageDiaCost(couple);
            if (apdat_.CheckCoin(cost))
                AskToPay(LT("Shall <0><br>and <1> marry?", [couple.Resident1!.human.name, couple.Resident2!.human.name]), cost, () => Marry(couple));
            else
                apdat_.Push(MakeDialog(LT("<0> and <1><br>lack <pic=money><2>. Each talk and<br>each date makes it cheaper.",
                    [couple.Resident1!.human.name, couple.Resident2!.human.name, cost - apdat_.GetCoin()])));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void Marry(Couple couple)
    {
        MarriageSystem.Marry(couple);
        // Closing the list first keeps the player from coming back to couples_, which still holds
        // the pair just married.
        Pop();
        apdat_.Push(CreateMarriage(couple));
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("教会"));
        if (priest_.IsAlive()) DrawHumanFace(g, priest_, 28, 44, Direction.RIGHT, loopCounter_);
        DrawGuideFace(g);
        g.DrawString2(LT("どなたが結婚しますか"), winW_ / 2, 36, Centre, AppData.ColorBlack);
        DrawPanelBox(g, 11, 44, 213, 153);
        if (couples_.Count == 0) DrawAssistFukidashi(g, LT("該当する住民がいません…"), 36, 108, 164, 24);
        else DrawScrollList(g, 13, 46);
        // Integer division holds each hint for HintFrames updates: at loopCounter_ 250 the third
        // is shown (250 / 100 = 2), at 300 the first again (3 % 3 = 0).
        g.DrawString2(LT(hints_[loopCounter_ / HintFrames % hints_.Length]), winW_ / 2, 206, Centre, AppData.ColorBlack);
    }

    private void MarriageSelect_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        Couple couple = couples_[index];
        Date? date = world_.GetSystem<DateSystem>().SearchDate(couple);
        // The pop at the end tests the same date, which keeps the render modes balanced.
        if (date != null) g.PushRenderMode(Graphics.OP_REPL, 128, 127);
        DrawCoupleBox(g, couple, x, y, marriageColor_);
        DrawCoupleButton(g, index, x, y);
        g.PushFont(10);
        if (date != null) DrawCoupleButtonText(g, GetDatingText(date), x, y, AppData.ColorBrown);
        else
        {
            g.DrawString2(LT("結婚"), x + 183, y + 13, Centre, AppData.ColorBrown);
            int cost = MarriageSystem.CalcMarriageDiaCost(couple);
            apdat_.DrawNumImageWithHeader(g, ResCom.CoinSmall, loopCounter_, cost, AppData.RSRES_COM,
                apdat_.CheckCoin(cost) ? ResCom.DigitsMedium : ResCom.DigitsMediumRed, x + 185, y + 27, anchor: Centre);
        }
        g.PopFont();
        if (date != null) g.PopRenderMode();
    }
}
