/*
 * Lists the open missions and lets the player take one on. OnInit copies them into missions_ and
 * sets up the scroll list; from then on select_ and the row indexes are places in that array.
 * OnUpdate moves the selection and passes an allowed choice to ChallengeMission, which closes the
 * menu. OnDraw paints the frame and the remaining time, while the rows come from
 * MissionSelect_DrawScrollListElement, which ShowList was given.
 */
namespace form;

/// <summary>The missions of the day, of which the player takes on one.</summary>
[Menu(SubForm.TYPE_MISSION_SELECT, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class MissionSelect : SubForm
{
    /// <summary>
    /// Subtracted from an item's id to get the number of its ticket picture: item 7 shows ticket0,
    /// item 9 shows ticket2.
    /// </summary>
    private const int FirstTicketItem = 7;

    private MissionData[] missions_ = [];

    private MissionSystem Missions => world_.GetSystem<MissionSystem>();

    protected override void OnInit()
    {
        // With −1 no mission is chosen yet: ElementAtOrDefault then finds nothing, so neither the
        // select key nor the reward line has a mission to work on.
        select_ = -1;
        // The pattern also skips null entries of the table. The array is filled before the clear
        // check and not again, so rows keep their places while the menu is open.
        missions_ = [.. Data.missionData.Where(mission => mission is { IsOpen: true })];
        Missions.MissionClearCheck();
        ShowList(MissionSelect_DrawScrollListElement, missions_.Length, width: 206, height: 46, area: 138, lines: 3).SetScrollBarOffset(8).MarkFirst();
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // MayPay is asked last, only for a mission that is neither complete nor already under
            // way.
            if (missions_.ElementAtOrDefault(select_) is { IsComplete: false } mission && !Missions.IsChallengingMission(mission.id) && view_.MayPay())
                ChallengeMission(mission);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void ChallengeMission(MissionData mission)
    {
        Missions.Challenge(mission);
        apdat_.PopAllSubForms();
        apdat_.PlaySe(Sounds.SeDecide);
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("今日のミッション"), WINDOW_FLAG_CLOSE);
        DrawHallBox(g, 11, 45, 214, 148);
        if (missions_.Length == 0)
        {
            g.DrawString2(LT("現在、ミッションはありません"), 120, 96, Graphics.ANCHOR_CENTER, AppData.ColorRed);
            return;
        }
        if (missions_.ElementAtOrDefault(select_) is { } chosen)
            g.DrawString2(LT("達成で <0> <co=2020f0><1></co> もらえる!", [GetRewardText(Data.itemData[chosen.rewardId]), chosen.rewardAmount]),
                120, 30, Graphics.ANCHOR_CENTER, Lib.BLACK);
        DrawScrollList(g, 15, 50);
        int left = missions_.Count(mission => !mission.IsComplete);
        if (left == 0)
        {
            g.DrawString2(LT("本日のミッション達成済み"), winW_ / 2, 195, Graphics.ANCHOR_CENTER, Lib.BLACK);
            return;
        }
        // The time runs out when the day after the saved mission day begins. If that is 90 seconds
        // ahead, 90 is shown; once it has passed, Max holds the value at 0 instead of letting it
        // go negative.
        long seconds = Math.Max(AppData.GetDateForDayNumber(apdat_.save.ints![AppData.SAVEI_MISSION_DATE] + 1) - AppData.GetTimeSeconds(), 0);
        g.DrawString2(LT("あと <0>件", left), 7, 198, TopLeft, Lib.BLACK);
        DrawInk(g, LT("〆切 あと<0>", apdat_.FormatDateTime(seconds, 0, drawKanji: true, appendZero: false, removeSec: false)), 225, 198, TopRight);
    }

    /// <summary>
    /// The first matching arm wins, so the category decides before the type does. An item that fits
    /// no picture is shown by its name.
    /// </summary>
    private static string GetRewardText(ItemData item) => (item.category, item.type) switch
    {
        (ItemData.CATEGORY_DIA, _) => "<pic=money>",
        (ItemData.CATEGORY_TICKET, _) => "<pic=ticket" + (item.id - FirstTicketItem) + ">",
        (_, ItemData.TYPE_COIN_COPPER) => "<pic=coin_copper>",
        (_, ItemData.TYPE_COIN_SILVER) => "<pic=coin_silver>",
        (_, ItemData.TYPE_COIN_GOLD) => "<pic=coin_gold>",
        _ => item.name,
    };

    private void MissionSelect_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        MissionData mission = missions_[index];
        bool isChallenging = Missions.IsChallengingMission(mission.id);
        // From here on coordinates count from the row's own corner, until PopOrigin at the end.
        g.PushOrigin(x, y, concat: true);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.MissionRow);
        g.SetColor(Lib.BLACK);
        // An unfinished mission's title gets 40 dots less, as its reward stands at the right.
        g.DrawText(mission.GetMissionTitle(), 6, 6, mission.IsComplete ? 194 : 154, TopLeft);
        if (!mission.IsComplete)
            g.DrawString2(GetRewardText(Data.itemData[mission.rewardId]) + " " + mission.rewardAmount, 202, 4, TopRight, Lib.BLACK);
        g.PushFont(10);
        if (mission.IsComplete)
        {
            DrawInk(g, LT("達成済"), 93, 31, Graphics.ANCHOR_CENTER);
        }
        else
        {
            g.DrawString2(LT("現在"), 6, 31, TopLeft, Lib.BLACK);
            DrawInk(g, AppData.Comma(mission.nowValue), 89, 31, TopRight);
            g.DrawString2("/", 93, 31, TopLeft, Lib.BLACK);
            g.DrawString2(AppData.Comma(mission.clearBorder), 140, 31, TopRight, Lib.BLACK);
            DrawButton2(g, LT(isChallenging ? "挑戦中" : "挑戦する"), 149, 20, key: -1, Lib.BLACK, !isChallenging, seb: ResCom.MissionButton,
                fontSize: Latin() ? 10 : SmallFont, bold: false,
                id: GameView.ID_DLGSEL2, value: GameView.VALUE_SELECT | index, paddingWidth: 3, option: TouchOption.Create().Margin(0, 0, 0, 0));
            // Darkens the whole row, 206 by 46 as given to ShowList, and must come last to cover
            // the button too.
            if (isChallenging) Lib.FillAlpha(g, Lib.BLACK, 0, 0, 206, 46, 72);
        }
        g.PopFont();
        g.PopOrigin();
    }
}
