/*
 * Shows how the fight ended and, after a victory, hands out the chests one by one before moving on
 * to ArenaResultPoint. resultQueue_ is filled in OnInit, and its first entry is the chest on show;
 * each accepted press passes the queue to TreasureBoxResult and restarts frame_, the clock for
 * both input and drawing. After a loss nothing is handed out, and a press past RewardEntrance
 * leads straight on.
 */
namespace form;

/// <summary>The end of a fight in the arena.</summary>
[Menu(SubForm.TYPE_ARENA_RESULT_REWARD, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class ArenaResultReward(bool win) : ArenaMenu(win)
{
    private const int ChestOpens = 25, RewardHold = 50;

    private static readonly int rewardBorder_ = Graphics.GetColorOfRGB(213, 150, 64), rewardFill_ = Lib.GetColorOfRGB(255, 236, 166, 223);

    private List<Entity> team_ = [];
    private Queue<TreasureData.TreasureResult> resultQueue_ = [];
    private int handedOut_;

    protected override void OnInit()
    {
        team_ = Arena.GetPvPMember(ArenaSelectGetTownId());
        if (hasWon_) PvPBattleSystem.CountVictory();
        // Filled after a loss too, since OnDraw then lines up to three closed chests.
        resultQueue_ = Data.treasureData[Versus.rewardId].LotContents();
    }

    protected override void OnUpdate()
    {
        frame_++;
        if (frame_ == ChestOpens && hasWon_ && resultQueue_.Count > 0) apdat_.PlaySe(DoneSe);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (hasWon_)
        {
            // An early press only skips ahead to frame 40; a later one counts from frame 51, so a
            // chest can't be collected before it has opened.
            if (frame_ < RewardEntrance) frame_ = RewardEntrance;
            if (frame_ <= RewardHold) return;
            if (resultQueue_.Count > 0)
            {
                // The menu moves on only when the queue is empty, so it depends on this call
                // taking an entry out.
                AISystem.TreasureBoxResult(resultQueue_, null, addsPopup: false);
                (frame_, handedOut_) = (0, handedOut_ + 1);
                return;
            }
        }
        else if (frame_ <= RewardEntrance) return;
        Pop();
        apdat_.Push(CreateArenaResultPoint(hasWon_));
    }

    protected override void OnDraw(Graphics g)
    {
        bool isWon = hasWon_;
        DrawArenaStage(g, !isWon);
        g.PushFont(12);
        // frame_ restarts with every chest, so once one has been handed out the title is shown
        // whole instead of being uncovered again.
        if (handedOut_ > 0) g.PushClip(14, 45, 208, 30);
        else if (isWon) g.PushClip(14, 75 - Graph.Easing(0, 30, 20, frame_, 100), 208, 30);
        else g.PushClip(14, 45, 208, Graph.Easing(0, 30, 40, frame_));
        g.DrawString2(LT(isWon ? "勝利をおさめました" : "負けてしまいました…"), 120, 54, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopClip();
        for (int i = 0; i < Math.Min(team_.Count, 3); i++) DrawFighter(g, team_[i], 167 + 20 * i, 151);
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
        // Runs from the last chest to the second, so that nearer ones are drawn over those behind.
        // Each moves up one place, the second from 27 to 52.
        for (int i = resultQueue_.Count - 1; i > 0; i--) DrawRewardChest(g, 52 - 25 * i + Graph.Easing(0, 25, 20, frame_, 100), 154, 0);
        int x = 52 + Graph.Easing(0, 60, 20, frame_), y = AppData.GravityMoving(154, 154, 0, frame_, -4.9f, 9.8f),
            rise = Graph.Easing(0, 25, 10, frame_ - ChestOpens, 100);
        TreasureData.TreasureResult reward = resultQueue_.Peek();
        if (frame_ > ChestOpens) DrawFlash(g, x, 148 - rise, loopCounter_, 50, 96);
        DrawRewardChest(g, x, y, frame_ >= ChestOpens ? 1 : 0);
        if (frame_ > ChestOpens) DrawTresureItem(g, reward.Info.DataType, reward.Info.DataId, x, 146 - rise);
        g.PopClip();
        if (frame_ < ChestOpens) return;
        // The banner opens from its middle: frame 25 gives a width of 0, frame 41 gives 192, and
        // from frame 42 it stays at 196.
        int width = Math.Min(frame_ * 12 - 300, 196);
        g.PushClip(118 - width / 2, 76, width, 24);
        Lib.FillBox2(g, 20, 76, 196, 24, rewardBorder_, rewardFill_);
        g.DrawString2(LT("<0>を手に入れた!", GetTresureName(reward.Info.DataType, reward.Info.DataId)), 118, 82, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopClip();
    }
}
