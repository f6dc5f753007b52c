/*
 * Fetches yesterday's place, points and number of players, plays them back step by step and hands
 * out a reward for the place. OnInit starts the request, and nothing is updated or drawn until its
 * second callback sets hasResult_. From then on OnUpdate drives frame_ and step_, from which
 * OnDraw decides what is visible. After the last step the select key leads to ReceiveReward, which
 * notes the day when it gives a reward, so that OnInit closes the menu at once if it's opened
 * again that day.
 */
using game.gacha;
using lumet.tarn.io;
using system;

namespace form;

/// <summary>Where yesterday's score stands among all players.</summary>
[Menu(SubForm.TYPE_BATTLE_SCORE_RESULT, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class BattleScoreResult : BattleScoreMenu
{
    /// <summary>
    /// These index STEP_FRAME and are compared with step_ too: step_ becomes 1 in frame 11, 2 in
    /// frame 61 and 3, the length of the array, in frame 141, when everything is shown.
    /// </summary>
    private const int TitleShown = 0, PointsShown = 1, PlaceShown = 2;
    /// <summary>The last frame of each step: first only the title is shown, then the points, then the place in the ranking.</summary>
    private static readonly int[] STEP_FRAME = [10, 60, 140];

    private const int BadgeFrames = 8, CountFrames = 80, LowestShownPlace = 150, ScoreResultEvent = 57, DigitsOfBoard = 78;

    private bool hasResult_;
    /// <summary>The player's place in the ranking, −1 without one, and how many players took part.</summary>
    private int place_, players_;
    private int points_;
    /// <summary>The rank of the reward for the place that is shown just now, and for how many more frames its letter swells.</summary>
    private int shownTier_, badgeFrame_;
    private int step_;

    protected override void OnInit()
    {
        int today = AppData.GetDayNumber();
        if (apdat_.save.ints![AppData.SAVEI_BATTLE_SCORE_RECIEVE_DAY] >= today)
        {
            Pop();
            return;
        }
        int[]? result = null;
        bool isAnswered = false;
        Connect(() =>
        {
            result = GameNetwork.GetInstance().RecvBattleScoreRanking(today - 1);
            isAnswered = GameNetwork.HasServer && Http.GetErrorCode() == Http.HTTP_OK;
        }, () =>
        {
            hasResult_ = true;
            // Only an array of exactly three numbers counts as a result; null or another length
            // ends in a place of −1, which makes OnUpdate close the menu.
            if (result is [var place, var points, var players])
            {
                (place_, points_, players_) = (place, points, players);
                apdat_.ExecEvent(ScoreResultEvent);
                return;
            }
            place_ = -1;
            Scores.IsBattleScoreChecked = true;
            // An answer with status OK but without a result closes the menu without a message.
            if (!isAnswered) apdat_.Push(MakeDialog(LT("通信に失敗しました")));
        });
    }

    protected override void OnUpdate()
    {
        if (!hasResult_) return;
        if (place_ == -1)
        {
            Pop();
            return;
        }
        frame_ = (frame_ + 1) % int.MaxValue;
        // step_ grows by one at most per update, and the sound plays only in the update that
        // completes the last step.
        if (step_ < STEP_FRAME.Length && frame_ > STEP_FRAME[step_] && ++step_ == STEP_FRAME.Length) apdat_.PlaySe(DoneSe);
        // The tier follows the place that is counting down, not the final one. The count starts at
        // frame 60 and takes 80 frames, so it arrives at frame 140, just before the last step
        // completes.
        int tier = GetTreasureRank(ShownPlace, players_);
        if (tier != shownTier_) (badgeFrame_, shownTier_) = (BadgeFrames, tier);
        else if (badgeFrame_ > 0) badgeFrame_--;
        if (step_ == STEP_FRAME.Length && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) ReceiveReward();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>The shown place counts down to the player's own.</summary>
    private int ShownPlace => (int)Easing.CubicInOut(Math.Max(players_, LowestShownPlace), place_, CountFrames,
        Math.Clamp(frame_ - STEP_FRAME[PointsShown], 0, CountFrames));

    private void ReceiveReward()
    {
        int today = AppData.GetDayNumber(), tier = GetTreasureRank(place_, players_);
        Scores.UpdateBattleScoreRanking(today - 1, place_);
        // The week of a row is one lower than the day it belongs to: week 0 fits day 1. Of several
        // fitting rows one is picked at random.
        TreasureData[] rewards =
            [.. Data.treasureData.Where(row => row != null && row.Check(TreasureData.FLAG_SCORE_RANKING) && row.week + 1 == apdat_.GetRealDayOfWeek()
                && row.rank == tier)];
        if (rewards.Length > 0)
        {
            apdat_.save.ints![AppData.SAVEI_BATTLE_SCORE_RECIEVE_DAY] = today;
            apdat_.Push(CreateTreasureBoxOpen(LT("順位ボーナス"), Lib.RandomElement(rewards).LotContents()));
        }
        Scores.IsBattleScoreChecked = true;
        Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        if (!hasResult_ || place_ == -1) return;
        DrawWindow(g, "");
        g.FillRect(4, 31, 228, 180, Lib.WHITE);
        DrawEventImage(g, ResEvent.Images.RankingBack, 4, 31, 0, 80, 228, 180);
        DrawEventImage(g, ResEvent.Images.RankingFront, 4, 50, 0, 30, 228, 160);
        if (apdat_.resCom.GetImage(ResCom.Images.RewardPanel) is { } stand) g.DrawImage(stand, 8, 85, 0, 0, 96, 112);
        bool showsPoints = step_ >= PointsShown, showsPlace = step_ >= PlaceShown, isDone = step_ == STEP_FRAME.Length;
        if (showsPlace) DrawTier(g);
        // The points count up from frame 10 to frame 50, so they stand still before the place
        // appears.
        DrawRankBoard(g, 124, 56, showsPoints ? Graph.Easing(0, points_, 40, frame_ - STEP_FRAME[TitleShown], 100) : 0, DigitsOfBoard, LT("昨日のポイント"), 136);
        DrawRulers(g, 218, 192, 128, 195, isDone ? ResChara.Cheer : 0);
        DrawBanner(g, -28);
        g.PushFont(20);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("<0>位", showsPlace ? ShownPlace.ToString() : "----"), 118, 29, darkEdge_, Centre);
        g.PopFont();
        if (isDone)
        {
            DrawFireWorks(g, frame_ - STEP_FRAME[PlaceShown], 120, 20);
            g.PushFont(10);
            g.DrawString2(LT("<0>人中", players_), 224, 48, TopRight, Lib.WHITE);
            g.PopFont();
        }
        AddScreenTouch(g);
    }

    private void DrawTier(Graphics g)
    {
        g.PushFont(12);
        g.DrawString2(LT("<0>ランク報酬", GachaPrize.RANK_ALPHABETS[shownTier_]), 56, 92, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopFont();
        apdat_.resMaterial.DrawScaledSeb(g, 56, 178, ResMaterial.ChestLarge, 1, 200);
        // The letter grows while badgeFrame_ runs from 8 to 4 and shrinks from 3 on: 8 adds
        // nothing, 4 and 3 add the full 15 percent, and 0 leaves it at 100.
        int swell = badgeFrame_ >= 4 ? Graph.Easing(0, 15, 4, BadgeFrames - badgeFrame_) : badgeFrame_ > 0 ? Graph.Easing(15, 0, 4, 3 - badgeFrame_) : 0;
        apdat_.resCom.DrawSebEx(g, 56, 122, ResCom.RankLetters, shownTier_, 100 + swell, Centre);
    }
}
