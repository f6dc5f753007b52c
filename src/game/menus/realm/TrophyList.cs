namespace form;

/// <summary>What the player has achieved.</summary>
[Menu(SubForm.TYPE_TROPHY, SoftLeft = AppData.SOFT_ZENBU, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class TrophyList : SubForm
{
    private const int NoRewardEvent = 14, GlintFrames = 40;
    /// <summary>The width that the text of a trophy's progress may take beside the picture of the lock.</summary>
    private const int ProgressRoom = 39;

    // The middle of the shelf's picture, the width that a cup takes, and where a part without a cup begins and how wide that is; in dots.
    private const int ShelfMiddle = 120, CupSpace = 32, BareLeft = 8, BareWidth = 24;

    private int[] knownTrophies_ = [];
    private int wonTrophies_;

    private TrophySystem Trophies => world_.GetSystem<TrophySystem>();

    protected override void OnInit()
    {
        apdat_.SetStartFlag((int)AppData.StartFlag.TropyStart, on: true);
        Trophies.CheckTrophyState(false);
        wonTrophies_ = TrophySystem.CountCompletedTrophies();
        knownTrophies_ = [.. Data.trophyData.Where(trophy => trophy is { isUnfound: false })
            .OrderByDescending(trophy => trophy.canReceiveReward).ThenBy(trophy => trophy.isCompleted)
            .Select(trophy => trophy.id)];
        int height = GetGameHeight() - 125;
        ShowList(DrawTrophyListBoxRender, knownTrophies_.Length, width: 110, height: 40, area: height, columns: 2, lineSpace: 1, columnSpace: 2).MarkFirst();
    }

    protected override void OnUpdate()
    {
        int keys = UpdateList(ref select_);
        SwitchTown(keys);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if ((uint)select_ >= (uint)knownTrophies_.Length) return;
            TrophyData trophy = Data.trophyData[knownTrophies_[select_]];
            if (!Trophies.ReceiveReward(trophy, message: true) && !trophy.isCompleted)
                ShowToastAt(DescribePrize(trophy), GameView.ID_LIST, GameView.VALUE_SELECT | select_);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_ZENBU))
        {
            if (!Trophies.ReceiveAllRewards()) apdat_.ExecEvent(NoRewardEvent);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private static string DescribePrize(TrophyData trophy) => LT("Prize: <0>", string.Join(", ", ((string[])
    [
        trophy.rewardType == TrophyData.REWARD_TYPE_COIN ? "<pic=money>" + trophy.num : "",
        trophy.rewardId != -1 ? Data.itemData[trophy.rewardId].name : "",
    ]).Where(part => part != "")));

    /// <summary>There's a button below the list while a reward waits to be taken.</summary>
    protected override bool HasFoot => Array.Exists(knownTrophies_, id => Data.trophyData[id].canReceiveReward);

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("トロフィ"));
        if (DeskReach > 0) DrawBroadShelf(g);
        else apdat_.resCom.DrawSeb(g, 0, 0, ResCom.TrophyHeadline, 0);
        g.DrawString2(LT("現在:<0>", wonTrophies_), 220, 58, TopRight, Lib.WHITE);
        DrawScrollList(g, 4, 78);
        if (HasFoot)
            DrawUnderCaption(g, LT(GameView.IsPlayedWithKeys ? "Touch a golden one<br>to take its prize." : "Touch a golden one<br>twice to take its prize."));
    }

    /// <summary>In a wide window the picture of the shelf goes on at both sides, with a cup wherever a whole one has room.</summary>
    private void DrawBroadShelf(Graphics g)
    {
        int left = -DeskReach, right = winW_ + DeskReach, cups = (right - ShelfMiddle) / CupSpace;
        for (int x = left; x < right; x += BareWidth) DrawPart(x, Math.Min(BareWidth, right - x), BareLeft);
        for (int i = -cups; i < cups; i++) DrawPart(ShelfMiddle + i * CupSpace, CupSpace, ShelfMiddle);

        void DrawPart(int x, int width, int from)
        {
            g.ClipRect(x, 0, width, AppData.WoodHeight);
            apdat_.resCom.DrawSeb(g, x - from, 0, ResCom.TrophyHeadline, 0);
            g.PopClip();
        }
    }

    private void DrawTrophyListBoxRender(Graphics g, int index, int x, int y)
    {
        TrophyData trophy = Data.trophyData[knownTrophies_[index]];
        const int foot = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.TrophyPlate, trophy.isRewardReceived ? 2 : trophy.isCompleted ? 1 : 0);
        g.PushFont(8);
        if (trophy.isCompleted)
        {
            DrawTrophyIcon(g, x + 55, y + 24, trophy, foot);
            if (loopCounter_ / GlintFrames % 2 == 0)
            {
                g.ClipRect(x + 43 + Graph.Easing(-3, 25, GlintFrames, loopCounter_ % GlintFrames, 80), y - 4, 3, 25);
                g.PushRenderMode(Graphics.OP_ADD, 255, 255);
                DrawTrophyIcon(g, x + 55, y + 24, trophy, foot);
                g.PopRenderMode();
                g.PopClip();
            }
        }
        else
        {
            DrawIcon(g, x + 55, y + 26, 0, 0, 25, 25, AppData.RSRES_COM, img: ResCom.Images.IconsTrophy, anchor: foot, scale: 100);
            string progress = LT("現在:<0>", trophy.dispProgress);
            // A large number stands without the word "Now" before it: together they would reach into the picture of the lock.
            g.DrawString2(g.StringWidth(progress) <= ProgressRoom ? progress : trophy.dispProgress, x + 108, y + 2, TopRight, AppData.ColorDarkGray);
        }
        g.SetColor(Lib.BLACK);
        g.DrawText(trophy.name, x + 3, y + 27, 104, Graphics.ANCHOR_CENTER);
        g.PopFont();
    }
}
