/*
 * Lets the player tick surveys for a resident to carry out at one place, and pays for them with
 * silver coins and stamina. OnInit filters and sorts the table once into surveys_; Toggle keeps
 * ticked_ and the sums seconds_ and coins_, which the drawing and Pay read. Pay starts the surveys
 * and closes the menu in the callback of PayCost, so nothing begins before that runs. The surveyor
 * must live in a town, since the town's coins are shown and its stamina cost is worked out.
 */
namespace form;

/// <summary>What a resident shall look for in a cell.</summary>
[Menu(SubForm.TYPE_SURVEY_SELECT, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class SurveySelect(Entity surveyor, Location location) : SubForm
{
    /// <summary>
    /// Internal, as SurveyReport paints its rows with the surveyRow colours too.
    /// </summary>
    internal static readonly int surveyValueBorder_ = Graphics.GetColorOfRGB(255, 193, 146), surveyValueFill_ = Graphics.GetColorOfRGB(187, 107, 47),
        surveyListFill_ = Graphics.GetColorOfRGB(83, 67, 22), surveyRowEdge_ = Graphics.GetColorOfRGB(116, 92, 41),
        surveyRowBorder_ = Graphics.GetColorOfRGB(126, 102, 34),
        surveyRowInner_ = Graphics.GetColorOfRGB(243, 224, 210), surveyRowFill_ = Graphics.GetColorOfRGB(249, 232, 131),
        tickBorder_ = Graphics.GetColorOfRGB(142, 128, 80),
        tickFill_ = Graphics.GetColorOfRGB(166, 151, 97), surveyBoxInner_ = Graphics.GetColorOfRGB(255, 212, 181),
        surveyBoxFill_ = Graphics.GetColorOfRGB(242, 191, 104),
        bonusInner_ = Graphics.GetColorOfRGB(250, 255, 180), bonusFill_ = Graphics.GetColorOfRGB(200, 255, 90), notReady_ = Lib.GetColorOfRGB(32, 32, 32, 128);

    private const int RewardStep = 17;

    private readonly Entity surveyor_ = surveyor;
    private Location location_ = location;
    private SurveyData[] surveys_ = [];
    private readonly List<SurveyData> ticked_ = [];
    /// <summary>What the ticked rows take: time and silver coins.</summary>
    private int seconds_, coins_;

    private Entity Home => surveyor_.resident.town!;

    private int SurveyorHearts => Param.GetValue(surveyor_, Param.Love);

    private JobGroupData? SurveyorGroup => surveyor_.human.job.jobGroup;

    /// <summary>The button of this menu pays without another question, so a press counts only after the player has had time to read.</summary>
    public override bool IsAsking => true;

    protected override void OnInit()
    {
        Towns.SetCurrentTown(Home);
        (seconds_, coins_) = (0, 0);
        // Without an area the level counts as 0, and without a map chip the terrain is -1. As -1
        // in a row means any terrain, only such rows then pass the terrain test below.
        int level = world_.GetSystem<AreaSystem>().GetArea(location_.x, location_.y)?.area.data.level ?? 0;
        int terrain = MapSystem.GetMapChip(world_, location_.x, location_.y, building: true)?.mapChip.data.terrainData.type ?? -1;
        // Keeps rows that are found, still have rewards to earn, and suit the area's level and the
        // terrain. Descending order puts true before false, so surveys that can start now come
        // first; within both groups subState decides. The order stays as it is while the menu is
        // open.
        surveys_ = [.. Data.surveyData
            .Where(row => row is { isFound: true, isRemainingEarnableRewardCount: true } && level >= row.minAreaLevel
            && (row.terrain == -1 || row.terrain == terrain))
            .OrderByDescending(row => row.canSurvey).ThenBy(row => row.subState)];
        ShowList(SurveySelect_DrawScrollListElement, surveys_.Length, width: 210, height: 38, area: 146);
    }

    protected override void OnUpdate()
    {
        // From the last survey, the down key leads on to the button below the list.
        if (select_ < surveys_.Length - 1 || !canvas_.CheckKeyRepeat(Canvas.KEY_DOWN) || !view_.GoBelowList()) UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Toggle();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1))
        {
            // The button in OnDraw is enabled under the same condition; change both together.
            if (ticked_.Count > 0) Pay();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void Toggle()
    {
        // A row that can't be surveyed yet can't be ticked, and in an empty list a press does
        // nothing.
        if (surveys_.ElementAtOrDefault(select_) is not { canSurvey: true } row) return;
        // Remove returns false when the row wasn't ticked, so one press adds it and the next takes
        // it off. The sums are then built anew from the whole list, so they can't drift from the
        // ticks.
        if (!ticked_.Remove(row)) ticked_.Add(row);
        seconds_ = ticked_.Sum(ticked => ticked.GetAdditionTimeSeconds());
        coins_ = ticked_.Sum(ticked => ticked.GetSilverCoinCost());
    }

    private void Pay()
    {
        int stamina = DispatchAreaSelectSystem.GetCost(Home, location_.x, location_.y, surveyor_);
        apdat_.PayCost(coins_, AppData.CURRENCY_SILVER_COIN, Param.SilverCoin, stamina, AppData.CURRENCY_STAMINA, Param.Stamina, _ =>
        {
            // The rows are handed over in the order of ticking, as a new collection and not as the
            // list that Toggle changes.
            world_.GetSystem<SurveySystem>().StartSurvey([.. ticked_], surveyor_, location_);
            Pop();
        });
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        Entity town = Home, surveyor = surveyor_;
        DrawWindow(g, LT("調査する"), WINDOW_FLAG_CLOSE);
        DrawTownIcon(g, town.town.id, 12, 27, TopLeft);
        g.DrawString2(town.town.name, 31, 29, TopLeft, AppData.ColorBlack);
        Lib.FillBox2(g, 124, 27, 100, 14, surveyValueBorder_, surveyValueFill_);
        DrawSilverIcon(g, 126, 26);
        ItemData silver = ItemData.SilverCoinItem!;
        string cost = "/" + coins_;
        apdat_.resCom.DrawNum(g, cost, 223, 29, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
        // Deposit and price read as one figure, such as 500/120. The price ends at 223 and the
        // deposit ends where the price begins: with a price 24 wide, at 199. Red digits tell that
        // the town has too little.
        apdat_.resCom.DrawNum(g, apdat_.GetCoinDeposit(town, silver), 223 - apdat_.GetNumImageWidth(cost, apdat_.resCom, ResCom.DigitsStandard, 100), 29,
            apdat_.CheckCoinDeposit(town, silver, coins_) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed, Graphics.ANCHOR_RIGHT);
        g.FillRect(12, 42, 212, 148, surveyListFill_);
        DrawScrollList(g, 13, 43);
        Lib.FillBox2(g, 46, 195, 75, 16, surveyValueBorder_, surveyValueFill_);
        DrawParameterIcon(g, 48, 197, Param.Love);
        apdat_.resCom.DrawNum(g, SurveyorHearts, 120, 198, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
        // Whole minutes are taken after summing, so the total can exceed the sum of the rows: two
        // surveys of 90 seconds show 1 minute each in the list, but 3 here.
        string label = "<po=lm><bo=fefefe>" + LT("出発") + "</bo>&<po=rm><bo=fefefe>" + LT("計<0>分", seconds_ / 60) + "</bo>";
        DrawButton2(g, label, 126, 190, Canvas.KEY_USER1, AppData.ColorBlack, ticked_.Count > 0, 0, fontSize: Latin() ? 10 : 12,
            bold: false, textOffsetY: Latin() ? -1 : 0, paddingWidth: Latin() ? 8 : 10);
        // The figure stands at y = 216, below the clip's lower edge at 214, so it is cut off as if
        // by a window frame.
        g.PushClip(12, 191, 32, 23);
        DrawHuman(g, surveyor, 22, 216, 10, ResChara.Lookout, Direction.RIGHT, loopCounter_);
        g.PopClip();
    }

    private static void DrawSilverIcon(Graphics g, int x, int y) => g.DrawString2("<pic=" + Param.PicKeys[Param.SilverCoin] + ">", x, y);

    private void SurveySelect_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        SurveyData row = surveys_[index];
        g.PushOrigin(x, y, concat: true);
        DrawRow(g, row, ticked_.Contains(row));
        DrawRewards(g, row);
        if (row.canSurvey)
        {
            DrawTime(g, row);
            bool hasBonus = row.IsJobGroupBonus(SurveyorGroup);
            DrawBox(g, LT("確率 <0>%", row.GetSuccessRate(SurveyorHearts, SurveyorGroup)), 103, hasBonus ? bonusInner_ : surveyBoxInner_,
                hasBonus ? bonusFill_ : surveyBoxFill_);
        }
        else
        {
            // From 60,000 milliseconds on, whole minutes are shown, below that whole seconds:
            // 90,000 gives 1 minute, 59,999 gives 59 seconds.
            long left = row.remainingCooldownTimeMillis;
            g.PushFont(10);
            // Its rest may be over before the survey is, and before the player has taken down the tent.
            g.DrawString2(left == 0 ? LT("調査中") : LT("あと<0><1>で調査可能", left >= 60_000 ? [left / 60_000, LT("分")] : [left / 1000, LT("秒")]),
                47, 21, TopLeft, AppData.ColorBlack);
            g.PopFont();
        }
        DrawSilverIcon(g, 163, 17);
        apdat_.resCom.DrawNum(g, row.GetSilverCoinCost(), 207, 21, ResCom.DigitsMedium, Graphics.ANCHOR_RIGHT);
        // Comes last, so that the veil also dims the picture, the rewards and the price.
        if (!row.canSurvey) Lib.FillAlpha(g, notReady_, 1, 1, 208, 35);
        g.PopOrigin();
    }

    /// <summary>Draws above the price what the survey may bring, the likeliest first.</summary>
    private void DrawRewards(Graphics g, SurveyData row)
    {
        int x = 200;
        // Sorted by rising Rate but placed from the right, so the highest Rate ends up leftmost:
        // three rewards stand at 200, 183 and 166.
        foreach (TreasureData.TreasureChance chance in Data.treasureData[row.rewardTreasureId].treasureChanceList.OrderBy(chance => chance.Rate))
        {
            if (chance.Info.DataType == (int)DataTypes.Item && Data.itemData[chance.Info.DataId] is { category: ItemData.CATEGORY_GLOBAL_ITEM } large)
                DrawItemIcon(g, x, 9, large, Centre, scale: 50);
            else DrawTresureItem(g, chance.Info.DataType, chance.Info.DataId, x, 9);
            x -= RewardStep;
        }
    }

    private static void DrawTime(Graphics g, SurveyData row) =>
        DrawBox(g, LT("+<0>分", row.GetAdditionTimeSeconds() / 60), 47, surveyBoxInner_, surveyBoxFill_);

    private static void DrawRow(Graphics g, SurveyData row, bool isTicked)
    {
        g.FillRect(0, 0, 210, 38, surveyRowEdge_);
        // One pixel less than the row's height of 38, so that a line of surveyRowEdge_ stays
        // visible below and parts the rows.
        Lib.FillBox3(g, 0, 0, 210, 37, surveyRowBorder_, surveyRowInner_, surveyRowFill_);
        Lib.FillBox2(g, 2, 2, 12, 13, tickBorder_, tickFill_);
        if (isTicked) AppData.GetInstance().resCom.DrawSeb(g, 3, 3, ResCom.TickCross, 0);
        g.PushFont(12);
        g.DrawString2(row.name, 17, 3, TopLeft, AppData.ColorBlack);
        g.PopFont();
        g.ClipRect(2, 16, 38, 19);
        DrawEventChara(g, 20, 43, row.imgU, row.imgV, flipHorizontal: false);
        g.PopClip();
    }

    private static void DrawBox(Graphics g, string text, int x, int inner, int fill)
    {
        // At 55 wide, the time box at x = 47 leaves one pixel free before the rate box at 103; a
        // wider box would overlap it.
        Lib.FillBox3(g, x, 19, 55, 15, Lib.WHITE, inner, fill);
        g.PushFont(10);
        g.DrawString2(text, x + 27, 22, Graphics.ANCHOR_CENTER, AppData.ColorBrown);
        g.PopFont();
    }

    // Offered, but not used by this game.

    /// <summary>A row of the list, without the values that depend on who goes.</summary>
    public static void DrawSurveyScrollListElement(Graphics g, SurveyData survey, int x, int y)
    {
        g.PushOrigin(x, y, concat: true);
        DrawRow(g, survey, isTicked: false);
        DrawTime(g, survey);
        DrawSilverIcon(g, 163, 17);
        g.PopOrigin();
    }
}
