/*
 * Draws the opponent's team, its rewards and the three buttons of the arena menu. The status and
 * stamina displays go first, at an origin of their own, before the centred offset is set for the
 * rest. Until an opponent is known, drawing stops after the panel. The buttons add touch areas
 * carrying the bits of KEY_USER1 to KEY_USER3, the keys that OnUpdate acts on.
 */
namespace form;

public partial class ArenaSelect
{
    protected override void OnDraw(Graphics g)
    {
        g.PushOrigin(0, 0, concat: false);
        world_.GetSystem<StatusRenderSystem>().Draw(g);
        world_.GetSystem<StaminaSystem>().DrawStaminaGauge(g);
        g.PopOrigin();
        apdat_.SetOffsetPosCenter(g, 240, 210, 0);
        if (apdat_.resCom2.GetImage(ResCom2.Images.ArenaPanel) is { } panel) g.DrawImage(panel, 0, 3, 0, 0, 240, 210);
        if (!PvPData_.IsAlive) return;
        g.PushFont(12);
        g.DrawString2(LT("対戦相手"), 120, 16, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawArenaOpponent(g);
        // Only humans are counted against the limit; other members of team_ don't show in this
        // number.
        TextLayout.Draw(g, LT("出場<br>ﾒﾝﾊﾞｰ<br><0>/<1>", [team_.Count(member => member.hasHuman), PvPBattleSystem.PvPJoinMax()]), 11, 145,
            59, 56, AppData.ColorBlack, 4, anchor: Centre);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 11, 145, 59, 56, GameView.VALUE_KEY | KEY_BIT_USER1);
        DrawChangeButton(g);
        g.DrawString2(LT("対戦する"), 190, 157, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        // Uses the same call as PayArenaFight, so the price shown is the price charged.
        DrawArenaCost(g, 156, PvPBattleSystem.CalcCost(team_, opponents_ == MODE_AREANA_RANDOM));
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 149, 145, 78, 56, GameView.VALUE_KEY | KEY_BIT_USER3);
        g.PopFont();
    }

    private void DrawChangeButton(Graphics g)
    {
        if (opponents_ == MODE_AREANA_TARGET)
        {
            // A chosen target can't be exchanged: the button is dimmed and gets no touch area, and
            // ChangeOpponent does nothing in this mode.
            Lib.FillAlpha(g, AppData.ColorBlack, 72, 145, 78, 55, 128);
            return;
        }
        if (opponents_ == MODE_AREANA_SELECT)
        {
            DrawArenaCost(g, 78, Define.PVP_BATTLE_CHANGE_COST);
            g.PushFont(Latin() ? 10 : 12);
            g.DrawString2(LT("相手変更"), 111, 157, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
            g.PopFont();
        }
        else g.DrawString2(LT("お断りする"), 111, 173, Centre, AppData.ColorBlack);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 72, 145, 78, 56, GameView.VALUE_KEY | KEY_BIT_USER2);
    }

    private void DrawArenaCost(Graphics g, int x, int cost)
    {
        if (apdat_.resGame.GetImage(ResGame.Images.CostPlate) is { } plate) g.DrawImage(plate, x, 175, 0, 0, 64, 20);
        apdat_.resCom.DrawNum(g, cost, x + 54, 180, ResCom.DigitsMedium, Graphics.ANCHOR_RIGHT);
    }

    private void DrawArenaOpponent(Graphics g)
    {
        int[] ints = apdat_.save.ints!;
        g.DrawString2(LT("ﾊﾞﾄﾙﾗﾝｸ"), 134, 46, TopLeft, Lib.WHITE);
        g.DrawString2(PvPData_.battleRank.ToString(), 195, 46, TopLeft, Lib.WHITE);
        g.DrawString2(PvPData_.name ?? "", 27, 46, TopLeft, Lib.WHITE);
        g.PushFont(10);
        g.DrawString2(LT("報酬"), 31, 71, TopLeft, Lib.WHITE);
        // What a victory would bring, from the same GetExp that ArenaResultPoint uses, before any
        // revenge rate.
        g.DrawString2(LT("ﾊﾞﾄﾙpt +<0>", PvPBattleData.GetExp(win: true, ints[AppData.SAVEI_PVP_BATTLE_RANK_STAGE], PvPData_.battleRank)),
            16, 124, TopLeft, Lib.WHITE);
        g.PopFont();
        g.PushFont(8);
        int y = 84;
        foreach (TreasureData.TreasureResult result in resultQueue_)
        {
            TextLayout.Draw(g, GetTresureName(result.Info.DataType, result.Info.DataId), 6, y, 74, 12, Lib.WHITE, 0, anchor: Centre);
            // Rows start at 84, 97 and 110; a fourth would start at 123 and meet the points line
            // at 124.
            y += 13;
        }
        g.PopFont();
        // A missing or destroyed leader is left out. A monster is drawn without a rank letter, as
        // that comes from a human's job.
        if (PvPData_.dispTeam_.Leader is not { isDestroyed: false } leader) return;
        if (leader.hasMonster)
        {
            DrawListMonster(g, leader.monster.data, 159, 107);
            return;
        }
        DrawHuman(g, leader, 159, 107, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        apdat_.resCom.DrawSebEx(g, 159, 107, ResCom.RankLetters, leader.human.job.jobRank, 50, Graphics.ANCHOR_CENTER);
    }
}
