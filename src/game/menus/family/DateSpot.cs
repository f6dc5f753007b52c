/*
 * Lists the couples that can still get closer and sends the chosen one on a date. OnInit builds
 * and sorts the list once, while OnUpdate first lets DateSystem finish dates that are over and
 * then handles the selection. ChooseCouple decides by the couple's state: end a running date
 * early, refuse, or start a new one. The rows ask DateSystem anew whenever they are drawn, so they
 * follow each date without a new list.
 */
using game.ui;
using model.resident;

namespace form;

/// <summary>Sends couples out together for some hours.</summary>
[Menu(SubForm.TYPE_DATE_SPOT, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class DateSpot : CoupleList
{
    private static readonly int dateColor_ = Graphics.GetColorOfRGB(255, 184, 67);

    private const int DepartureLasts = 40;

    private List<Couple> couples_ = [];

    private DateSystem Dates => world_.GetSystem<DateSystem>();

    protected override void OnInit()
    {
        // Couples that are free come first, then those on a date, then the busy ones. Within a
        // group the closest couple leads, and affinity settles a tie. The order isn't renewed
        // while the menu is open, so select_ keeps pointing at the same couple when a date starts
        // or ends.
        couples_ =
        [
            .. world_.GetSystem<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly()
                .OrderBy(couple => Dates.CanDate(couple) ? 0 : Dates.IsDating(couple) ? 1 : 2)
                .ThenByDescending(couple => couple.FriendlyRate).ThenByDescending(GetAffinity),
        ];
        // Needs the finished list, as the number of rows is fixed here.
        scrollList_ = CreateCoupleList(couples_.Count);
        ScrollListElementRender = DateSpot_DrawScrollListElement;
    }

    protected override void OnUpdate()
    {
        // Ends the dates whose time is up, so that those couples can be chosen again at once.
        Dates.Update(0);
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The comparison with the count guards an empty list. The second check matters because
            // a couple may have become as close as can be since the list was built.
            if (select_ < couples_.Count && CoupleSystem.CanGetCloser(couples_[select_])) ChooseCouple(couples_[select_]);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void ChooseCouple(Couple couple)
    {
        // A running date is looked up first, so that it can be shortened or cancelled even when no
        // spot is free. Only then do a lack of spots and a busy resident count as reasons to
        // refuse.
        if (Dates.SearchDate(couple) is { } date) AskAboutDate(date, couple);
        else if (Dates.IsFull) Toast.Add(LT("<0>に空きがありません。", LT("ﾃﾞｰﾄｽﾎﾟｯﾄ")));
        else if (Dates.CanDate(couple))
        {
            // Has to come before the search for the next couple, which asks DateSystem who can
            // still go out.
            Dates.StartDate(couple);
            apdat_.ReserveAutoSave();
            // The list stays open, and the next couple that can go out is chosen.
            if (couples_.FindIndex(other => Dates.CanDate(other) && CoupleSystem.CanGetCloser(other)) is >= 0 and var next) scrollList_!.MoveTo(select_ = next);
            apdat_.Push(new MessageBelt((g, x, y, frame) => DrawDeparture(g, x, y, frame, couple), DepartureLasts));
        }
        else TellWhoIsBusy(couple);
    }

    private static void TellWhoIsBusy(Couple couple)
    {
        // Called when the couple as a whole can't go. If the first resident could go alone, the
        // second is the one to name; if both are busy, the first is named.
        Entity busy = DateSystem.CanDate(couple.Resident1!) ? couple.Resident2! : couple.Resident1!;
        // A priority state hides the ordinary one, so the ordinary state counts only when there is
        // no priority state. The result is the index of the name shown.
        int task = busy.ai.priorityState == AIComponent.NoState ? busy.ai.state : busy.ai.priorityState;
        Toast.Add(busy.human.name + ": " + LT(HumanComponent.STATE_NAMES[task]));
    }

    /// <summary>Offers to end a date early, for nothing or for glints.</summary>
    private void AskAboutDate(Date date, Couple couple)
    {
        // Worked out once, so the button and the dialog that follows name the same price even if
        // time passes between them. The remaining time is passed on as a function and read afresh.
        int cost = DateSystem.CalcCostToCompleteDateImmediately(date);
        string buttons = LT("キャンセル") + "\t<pic=money><bo=fefefe>" + LT("<0>で短縮", cost) + "</bo>";
        string text = LT("あと<0>で帰宅します", Lib.MilliSecondsToString(date.RemainingTimeMillis)) + "<br>" + DescribeGain(couple);
        apdat_.Push(MakeDialog(text, buttons, method: result =>
        {
            // Finishing at once only moves the finish time to 1, far in the past. The date itself
            // is ended by the next Dates.Update(0) in OnUpdate, not here.
            if (result == Yes)
                apdat_.Push(MakeTimeShorteningDialog(LT("<0>を<br>すぐに完了します", LT("デート")), cost, () => date.RemainingTimeSeconds,
                    () => date.FinishTimeMillis = 1));
            else if (result == 0)
                apdat_.Push(MakeDialog(LT("キャンセルしますか?<br><co=d94646>※親密度は上がりません</co>"), ButtonHaiIIe, method: answer =>
                {
                    // Only a Yes to this second question cancels. With another answer the date
                    // goes on unchanged.
                    if (answer == Yes) Dates.CancelDate(date);
                }));
        }, rightButtonFontSize: Latin() ? 9 : Ko() ? 11 : 12, rightButtonPaddingW: Latin() ? 0 : 10));
    }

    /// <summary>
    /// What a date brings a couple, such as a cheaper wedding. The player reads it before they decide whether to pay glints to end the date early.
    /// </summary>
    private static string DescribeGain(Couple couple)
    {
        (int least, int most) = DateSystem.GetGain(couple);
        // A couple that can't marry has no wedding price to lower, so only the gain in closeness
        // is told.
        if (!MarriageSystem.CanMarry(couple)) return LT("It brings them <0> to <1>% closer.", [least, most]);
        // The saving is today's price less the price after the gain. If a wedding cost 500 now and
        // 450 after the least gain, the text would name 50.
        int cost = MarriageSystem.CalcMarriageDiaCost(couple);
        return LT("It brings <0> to <1>%. That takes<br><pic=money><2> to <3> off the wedding.",
            [least, most, cost - MarriageSystem.CalcMarriageDiaCost(couple, least), cost - MarriageSystem.CalcMarriageDiaCost(couple, most)]);
    }

    private void DrawDeparture(Graphics g, int x, int y, int frame, Couple couple)
    {
        (Entity first, Entity second) = GetPair(couple);
        DrawHuman(g, first, 41, 55, 0, ResChara.Walk, Direction.DOWN, frame);
        DrawHuman(g, second, 68, 55, 0, ResChara.Walk, Direction.DOWN, frame);
        // The bubble bobs by one dot: frames 0 to 9 add 0, frames 10 to 19 add 1, and so on in
        // turn.
        FukidashiSystem.DrawFukidashi(g, 42, 28 + frame / 10 % 2, LT("いってきます!"), speechBlue_, 9);
        TextLayout.Draw(g, LT("<0><br>and <1><br>are off on a date!", [first.human.name, second.human.name]), x + 95, y, 145, 64, AppData.ColorBlack, 4,
            anchor: LeftMiddle);
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("デートスポット") + " " + LT("あと<0>組", Dates.RemainingCapacity));
        g.PushFont(10);
        g.DrawString2(LT("所要 <0>時間", DateSystem.REQUIRED_HOURS), 29, 32, TopLeft, AppData.ColorBlack);
        g.DrawString2(LT("親密になるかも"), 190, 32, TopRight, AppData.ColorBlack);
        g.PopFont();
        DrawGuideFace(g);
        DrawPanelBox(g, 11, 44, 213, 153);
        // With no couples there are no rows to draw, so the player gets a hint at what to build
        // instead.
        if (couples_.Count == 0)
        {
            DrawAssistFukidashi(g, LT("該当する住民がいません…"), 36, 70, 164, 24);
            TextLayout.Draw(g, LT(GetDateHint()), 17, 130, 201, 60, AppData.ColorBlack, 4, anchor: Centre);
        }
        else
        {
            DrawScrollList(g, 13, 46);
            // Who can't get closer any more isn't in the list.
            if (world_.GetSystem<FamilySystem>().FindFamilyWithoutCradle()?.Couple is { } couple)
                DrawAssistPopup(g, loopCounter_, LT("<1> and <2><br>wish for a <0> at home.",
                    [MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_BABY_BED)!.name, couple.Resident1!.human.name, couple.Resident2!.human.name]));
        }
        TextLayout.Draw(g, LT("出発すると街からしばらくいなくなります"), 11, 197, 213, 17, AppData.ColorBlack, 2, anchor: Centre);
    }

    /// <summary>What to build when no couple is left that can get closer: a cradle for the married ones, or a bed with which new couples begin.</summary>
    private string GetDateHint() => world_.GetSystem<FamilySystem>().FindFamilyWithoutCradle() != null
        ? "The married ones are as close as<br>can be. A Cradle in their house<br>is next."
        : "Couples begin under one roof:<br>a Guest Bed on a larger plot<br>takes a second resident.";

    private void DateSpot_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        Couple couple = couples_[index];
        Date? date = Dates.SearchDate(couple);
        // A row is active only if a press on it would start a date, free spots aside. Couples on a
        // date are dimmed too, though choosing them still opens the dialog about their date.
        bool isFree = Dates.CanDate(couple), isActive = date == null && isFree && CoupleSystem.CanGetCloser(couple);
        if (!isActive) g.PushRenderMode(Graphics.OP_REPL, 128, 127);
        DrawCoupleBox(g, couple, x, y, dateColor_);
        // The plate appears only for a couple with a family for which a next birth has a value.
        // Dividing by the scale turns that value into per cent.
        if (FindFamily(couple.Resident1!) is { } family && FamilySystem.GetValueForNextBirth(family) is { } value)
            DrawPlate(g, LT("A child at <0>%", value / Couple.FRIENDLY_RATE_SCALE), x + 73, y + 18, 78);
        DrawCoupleButton(g, index, x, y);
        // The dimming ends before the button's text, which stays at full strength and shows the
        // state by its colour.
        if (!isActive) g.PopRenderMode();
        g.PushFont(10);
        (int least, int most) = DateSystem.GetGain(couple);
        // A running date wins over the other texts, and being busy wins over the invitation. The
        // range of the gain is added only to active rows.
        string text = date != null ? GetDatingText(date) : !isFree ? LT("忙しい…") : LT("でかける") + (isActive ? $"<br>+{least}-{most}%" : "");
        DrawCoupleButtonText(g, text, x, y,
            isActive ? AppData.ColorBrown : AppData.ColorWhite);
        g.PopFont();
    }
}
