/*
 * Shows a table of figures about the realm, with play time and peace rate above it. OnInit works
 * out the figures once and keeps them as finished text in rows_, so they don't change while the
 * menu is open; the play time and the rate are read anew at each drawing. When no area sleeps any
 * more, a key and its button lead to the feast.
 */
namespace form;

/// <summary>How the realm is doing.</summary>
[Menu(SubForm.TYPE_REALM_INFO, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class RealmInfo : SubForm
{
    private (string Label, string Value)[] rows_ = [];

    protected override void OnInit()
    {
        // A monster entry that is null counts as 0, and the defeats are added up as long, so that
        // many large counts don't overflow an int.
        rows_ =
        [
            (LT("施設の数"), RealmSystem.CountFacilities(world_, mapChipDataId: -1).ToString()),
            (LT("土地の数"), world_.GetSystem<LandSystem>().landsCount.ToString()),
            (LT("仲間の人数"), RealmSystem.CountResidnets(world_, includeFriend: true).ToString()),
            (LT("発見した技"), Data.skillData.Count(skill => skill is { isFound: true }).ToString()),
            (LT("敵討伐数"), Data.monsterData.Sum(monster => (long)(monster?.defeatCount ?? 0)).ToString()),
            (LT("最高街ランク"), apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] + "/" + TownSystem.GetMaxTownRank()),
        ];
        ShowList(RealmInfo_DrawScrollListElement, rows_.Length, width: 211, height: 17, area: 164);
    }

    /// <summary>Once the whole island is awake, its feast can be seen again.</summary>
    private bool HasFeast => world_.GetSystem<AreaSystem>().CountSleeping() == 0;

    protected override void OnUpdate()
    {
        // HasFeast guards both this key and its button, so the key does nothing while the button
        // is hidden.
        if (HasFeast && canvas_.CheckKeyPulse(Canvas.KEY_USER1)) Push(CreateWorldDomination());
        else base.OnUpdate();
    }

    protected override void OnDraw(Graphics g)
    {
        string time = LT("ﾌﾟﾚｲ時間"), rate = FormatRate(world_.realmEntity.realm.peaceRate);
        DrawWindow(g, LT("王国の情報"), WINDOW_FLAG_CLOSE);
        g.DrawString2(time, 12, 30, TopLeft, AppData.ColorBrown);
        g.DrawString2(apdat_.GetFormattedPlayTime(), Lib.StringWidth(g, time) + 17, 30, TopLeft, Lib.BLACK);
        g.DrawString2(rate, 225, 30, TopRight, Lib.BLACK);
        // Ends 5 dots left of the rate, whose width changes with its digits.
        g.DrawString2(LT("平和度"), 220 - Lib.StringWidth(g, rate), 30, TopRight, AppData.ColorBrown);
        g.DrawRect2(11, 47, 213, 166, cardFrame_);
        DrawScrollList(g, 12, 48);
        if (HasFeast) DrawKeyButton(g, LT("The feast"), 69, 182, Canvas.KEY_USER1);
    }

    private void RealmInfo_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        g.FillRect(x, y, 211, 1, valueRule_);
        // Falls on the same line as the next row's upper rule, as rows are 17 high; it closes the
        // table below the last row.
        g.FillRect(x, y + 17, 211, 1, valueRule_);
        g.FillRect(x, y + 1, 111, 16, captionBox_);
        g.FillRect(x + 111, y + 1, 100, 16, valueFill_);
        g.DrawString2(rows_[index].Label, x + 9, y + 9, LeftMiddle, AppData.ColorBlue);
        g.DrawString2(rows_[index].Value, x + 205, y + 9, RightMiddle, AppData.ColorBlack);
    }
}
