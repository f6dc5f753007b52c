/*
 * Assigns people to the work places of a mine, one list line for each entry of the building's
 * staffs array. select_ is the line that a chosen resident is attached to and that KEY_USER1
 * empties. Miners reads the array anew at each use, so no copy has to be kept in step, but the
 * mine's figures are put together once, in OnInit.
 */
namespace form;

/// <summary>Who digs in a mine.</summary>
[Menu(SubForm.TYPE_MINER_SETTING, IsQuiet = true)]
public sealed class MinerSetting(Entity building) : StaffMenu(building)
{
    private string[] labels_ = [];

    private Entity?[] Miners => building_.facility.staffs;

    protected override void OnInit()
    {
        FacilityData row = building_.mapChip.data.facilityData;
        int limit = building_.facility.limitLevel;
        // Labels and values alternate, and OnDraw relies on that: even entries go to the left
        // column, odd ones to the right. Entry 3 lands at x 183, y 51 + 3 / 2 * 16 = 67.
        labels_ =
        [
            LT("埋蔵量"), Param.GetValue(building_, Param.Deposit) + "/" + row.GetProductCapacity(limit),
            LT("回復時間"), LT("<0>秒", row.GetProductTimeMillis(limit) / 1000),
            LT("採掘量"), $"<pic={Param.PicKeys[Data.materialData[row.dataId].GetParamId()]}>{row.GetWorkEffect(limit)}",
            LT("採掘時間"), LT("<0>秒", row.GetWorkTimeSeconds(limit)),
        ];
        ShowList(DrawMinerSettingScrollListElement, Miners.Length, width: 196, height: 22, area: 66, lines: 3).SetTouchOptionFlag(TouchOption.FLAG_THROUGH)
            .SetScrollBarOffset(0);
    }

    protected override void OnUpdate()
    {
        // Runs before UpdateList, so that this frame's input can't move select_ before the
        // resident is attached.
        if (TakeChosenResident(TakeClosedMenu()) is { } resident) TownSystem.AttachStaff(building_, resident, select_);
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) AskStaff();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) TownSystem.DetachStaff(building_, select_);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        Entity?[] miners = Miners;
        DrawStaffWindow(g, "鉱山作業者の設定", "鉱山で資源を採掘しましょう");
        DrawWorkGround(g);
        g.PushClip(14, 48, 208, 138);
        DrawScaledChipModel(g, building_.mapChip.data, 68, 98);
        g.PopClip();
        Lib.FillAlpha(g, Lib.BLACK, 121, 49, 100, 62);
        g.PushFont(10);
        for (int i = 0; i < labels_.Length; i++) g.DrawString2(labels_[i], i % 2 == 0 ? 123 : 183, 51 + i / 2 * 16, TopLeft, Lib.WHITE);
        g.PopFont();
        // Centres the figures around x 67: one stands at 67, two at 52 and 82. Empty places leave
        // no gap, as drawn counts only people.
        int count = miners.Length - Array.FindAll(miners, miner => miner == null).Length, drawn = 0;
        foreach (Entity? miner in miners)
            if (miner != null) DrawHuman(g, miner, 30 * drawn++ - 15 * count + 82, 105, HumanResourceSet.TYPE_WHEELBARROW, ResChara.Barrow,
                Direction.RIGHT, loopCounter_);
        DrawScrollList(g, 20, 115);
        // The cast turns a negative select_ into a huge number, so one comparison rejects both
        // ends.
        DrawStaffButtons(g, Canvas.KEY_USER1, (uint)select_ < (uint)miners.Length && miners[select_] != null, Canvas.KEY_USER2, canDecide: true);
    }

    private void DrawMinerSettingScrollListElement(Graphics g, int index, int x, int y) =>
        DrawSettingRow(g, x, y, 196, 22, LT("担当者") + " " + (index + 1), GetStaffName(Miners[index]), GameView.VALUE_SELECT | index);
}
