/*
 * Plays the scene after an arena fight, with a banner, the fighters and the reward chests. The
 * init method draws lots into resultQueue_, and hasWon_ decides what becomes of them. After a win,
 * a press hands out a reward and sets frame_ back to 0 for the next chest until the queue is
 * empty; after a loss the chests are only shown, closed. Either way the menu then gives way to the
 * one for arena points.
 */
namespace form;

// The end of a fight in the arena. processStep_ counts the rewards that were handed out.
public sealed partial class SubForm
{
    /// <summary>
    /// Counted in frame_, which starts again for each chest. A press at frame 10 jumps to 40, and
    /// only a press after 50 goes on, so the opened chest stays in view for a while.
    /// </summary>
    private const int ChestOpens = 25, RewardEntrance = 40, RewardHold = 50;

    private static readonly MenuMode arenaResultReward_ = new(TYPE_ARENA_RESULT_REWARD)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitArenaResultReward(),
        Update = form => form.UpdateArenaResultReward(),
        Draw = (form, g) => form.DrawArenaResultReward(g),
    };

    private static readonly int arenaBorder_ = Graphics.GetColorOfRGB(183, 120, 54), arenaFill_ = Graphics.GetColorOfRGB(133, 85, 34),
        rewardBorder_ = Graphics.GetColorOfRGB(213, 150, 64), rewardFill_ = Lib.GetColorOfRGB(255, 236, 166, 223);

    public static SubForm CreateArenaResultReward(bool win) => new(TYPE_ARENA_RESULT_REWARD) { hasWon_ = win };

    private bool hasWon_;
    private static PvPBattleSystem.PvPUserData Versus => PvPBattleSystem.GetPvPCacheData(PvPBattleSystem.PvPCache.Versus);

    private void InitArenaResultReward()
    {
        entities_ = Arena.GetPvPMember(ArenaSelectGetTownId());
        if (hasWon_)
        {
            // The sum of both counts stays the same: 4 wins and 3 losses become 5 and 2.
            apdat_.save.ints![AppData.SAVEI_PVP_ATK_WIN_COUNT]++;
            apdat_.save.ints[AppData.SAVEI_PVP_ATK_LOSE_COUNT]--;
        }
        // Lots are drawn after a loss, too, because the number of chests in the drawing comes from
        // this queue.
        resultQueue_ = Data.treasureData[Versus.rewardId].LotContents();
    }

    private void UpdateArenaResultReward()
    {
        frame_++;
        // Testing for equality plays the sound once per chest. A press before this frame jumps
        // past it, and the chest then opens silently.
        if (frame_ == ChestOpens && hasWon_ && resultQueue_.Count > 0) apdat_.PlaySe(DoneSe);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (hasWon_)
        {
            if (frame_ < RewardEntrance) frame_ = RewardEntrance;
            if (frame_ <= RewardHold) return;
            if (resultQueue_.Count > 0)
            {
                // Pop is reached only with an empty queue, so the scene relies on this call to
                // take rewards out. A processStep_ above 0 keeps the banner in place while frame_
                // starts over.
                AISystem.TreasureBoxResult(resultQueue_, null, false);
                (frame_, processStep_) = (0, processStep_ + 1);
                return;
            }
        }
        else if (frame_ <= RewardEntrance) return;
        Pop();
        apdat_.Push(CreateArenaResultPoint(hasWon_));
    }

    // Drawing

    /// <summary>The stage of the results.</summary>
    private void DrawArenaStage(Graphics g, bool isDark)
    {
        apdat_.SetOffsetPosCenter(g, 236, 216, 0);
        Lib.FillBox2(g, -3, 43, 242, 130, arenaBorder_, arenaFill_);
        if (isDark) g.PushRenderMode(Graphics.OP_REPL, 64, 64);
        DrawEventImage(g, ResEvent.Images.StripNormalPicture, 2, 49, 0, 0, 232, 118);
        if (isDark) g.PopRenderMode();
        if (apdat_.resCom.GetImage(ResCom.Images.TitleFrame) is { } title) g.DrawImage(title, 14, 45, 0, 0, 208, 30);
    }

    private void DrawFighter(Graphics g, Entity e, int x, int y)
    {
        // The pose for winning or losing applies to people only; monsters look the same either
        // way.
        if (e.hasMonster) DrawListMonster(g, e.monster.data, x, y);
        else DrawHuman(g, e, x, y, 0, hasWon_ ? ResChara.Wait : ResChara.Fallen, Direction.DOWN, loopCounter_);
    }

    private void DrawArenaResultReward(Graphics g)
    {
        bool isWon = hasWon_;
        DrawArenaStage(g, !isWon);
        g.PushFont(12);
        // The banner is revealed only before the first reward is handed out. After a win its clip
        // slides up from 75 to 45; after a loss the clip stays at 45 and grows from 0 to 30 in
        // height.
        if (processStep_ > 0) g.PushClip(14, 45, 208, 30);
        else if (isWon) g.PushClip(14, 75 - Graph.Easing(0, 30, 20, frame_, 100), 208, 30);
        else g.PushClip(14, 45, 208, Graph.Easing(0, 30, 40, frame_));
        g.DrawString2(LT(isWon ? "勝利をおさめました" : "負けてしまいました…"), 120, 54, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopClip();
        for (int i = 0; i < Math.Min(entities_.Count, 3); i++) DrawFighter(g, entities_[i], 167 + 20 * i, 151);
        if (isWon) DrawWonChests(g);
        else
            for (int i = 0; i < Math.Min(resultQueue_.Count, 3); i++) DrawRewardChest(g, 52 - 25 * i, 154, 0);
        g.PopFont();
        AddScreenTouch(g);
    }

    private void DrawRewardChest(Graphics g, int x, int y, int frame) =>
        apdat_.resMaterial.DrawSebImg(g, x, y, ResMaterial.Box, frame, Data.treasureData[Versus.rewardId].img, anchor: 0);

    /// <summary>The first chest comes forward and opens.</summary>
    private void DrawWonChests(Graphics g)
    {
        if (resultQueue_.Count == 0) return;
        g.PushClip(3, 43, 234, 130);
        // Each waiting chest moves 25 to the right, exactly one place. The second ends at 52 - 25
        // + 25 = 52, where the front chest starts, so nothing jumps when the queue shortens.
        for (int i = resultQueue_.Count - 1; i > 0; i--) DrawRewardChest(g, 52 - 25 * i + Graph.Easing(0, 25, 20, frame_, 100), 154, 0);
        int x = 52 + Graph.Easing(0, 60, 20, frame_), y = AppData.GravityMoving(154, 154, 0, frame_, -4.9f, 9.8f), rise = Graph.Easing(0, 25, 10, frame_ - ChestOpens, 100);
        TreasureData.TreasureResult reward = resultQueue_.Peek();
        if (frame_ > ChestOpens) DrawFlash(g, x, 148 - rise, loopCounter_, 50, 96);
        DrawRewardChest(g, x, y, frame_ >= ChestOpens ? 1 : 0);
        if (frame_ > ChestOpens) DrawTresureItem(g, reward.Info.DataType, reward.Info.DataId, x, 146 - rise);
        g.PopClip();
        if (frame_ < ChestOpens) return;
        // The ribbon opens from its middle: 0 wide at frame 25, 60 at frame 30, and the full 196
        // from frame 42. Earlier frames would give a negative width, hence the return above.
        int width = Math.Min(frame_ * 12 - 300, 196);
        g.PushClip(118 - width / 2, 76, width, 24);
        Lib.FillBox2(g, 20, 76, 196, 24, rewardBorder_, rewardFill_);
        g.DrawString2(LT("<0>を手に入れた!", GetTresureName(reward.Info.DataType, reward.Info.DataId)), 118, 82, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopClip();
    }
}
