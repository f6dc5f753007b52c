/*
 * Shows the day's battle score and sends it to the ranking. The select key leads through a dialog
 * to RegisterScore, which does the network work in the first step of Connect and tells the player
 * the outcome in the second. The points last sent are kept in the save; they decide whether
 * sending is needed and whether the button is enabled. Without a named server the board still
 * shows the score, but nothing can be sent.
 */
using lumet.tarn.system;
using system;

namespace form;

// The board where the day's battle score is registered.
public sealed partial class SubForm
{
    /// <summary>
    /// How long each of the two explanations stays: the first during frames 0 to 99, the second
    /// during 100 to 199, then the first again.
    /// </summary>
    private const int ExplainFrames = 100;

    private static readonly MenuMode battleScoreSend_ = new(TYPE_BATTLE_SCORE_SEND)
    {
        SoftLeft = AppData.SOFT_RIREKI,
        Window = AppData.WINDOW_NONE,
        Init = form =>
        {
            form.apdat_.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, true);
            form.Scores.CheckRanking(true);
        },
        Update = form => form.UpdateBattleScoreRankingSend(),
        Draw = (form, g) => form.DrawBattleScoreRankingSend(g),
    };

    private static readonly int scoreLabel_ = Graphics.GetColorOfRGB(5, 151, 255);

    public static SubForm CreateBattleScoreRankingSend() => new(TYPE_BATTLE_SCORE_SEND);

    private BattleScoreSystem Scores => world_.GetSystem<BattleScoreSystem>();

    private void UpdateBattleScoreRankingSend()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The key works without its button, too.
            if (!GameNetwork.IsServerNamed || !BattleScoreSystem.IsEnabledTime() || Scores.GetBattleScore() < 1) return;
            // Nothing is sent before the player agrees; any answer but Yes just closes the
            // question.
            apdat_.Push(MakeDialog(LT("現在のポイントを登録しますか?"), LT("いいえ\tはい"), method: result =>
            {
                if (result == Yes) RegisterScore();
            }));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_RIREKI)) apdat_.Push(CreateBattleScoreHistory());
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void RegisterScore()
    {
        // Shared by both steps of the connection: the first sets it, the second reads it. It stays
        // false on each path that doesn't set it, so failure is the default.
        bool isRegistered = false;
        Connect(() =>
        {
            // Asking for the time comes first, so that the score and the day are read only
            // afterwards and belong together.
            LumetBase.GetInstance()?.ConnectTime();
            long score = Scores.GetBattleScore();
            int day = AppData.GetDayNumber();
            // With 500 points sent and a score of 500 there is nothing new to send. This counts as
            // registered, so the player sees the message of success without a second transfer.
            if (apdat_.save.lngs![AppData.SAVEL_BATTLE_SCORE_SEND_POINT] >= score)
            {
                isRegistered = true;
                return;
            }
            // Returning before the save is touched leaves the old sent points in place, so the
            // next attempt sends the score again.
            if (GameNetwork.GetInstance().SendBattleRanking(score, day) == -1) return;
            // Points, day and log entry change only after the transfer went through. They are
            // written to storage by Save in the second step.
            apdat_.save.lngs[AppData.SAVEL_BATTLE_SCORE_SEND_POINT] = score;
            apdat_.save.ints![AppData.SAVEI_BATTLE_SCORE_SEND_DAY] = day;
            Scores.AddBattleScoreLog(day, score);
            isRegistered = true;
        }, () =>
        {
            // A score that didn't arrive has to be sent again: the player must know.
            apdat_.Push(MakeDialog(LT(isRegistered ? "登録しました。<br>結果は明日発表されます" : "通信に失敗しました")));
            if (!isRegistered) return;
            apdat_.PlaySe(DoneSe);
            apdat_.Save();
        });
    }

    private void DrawBattleScoreRankingSend(Graphics g)
    {
        long score = Scores.GetBattleScore(), sent = apdat_.save.lngs![AppData.SAVEL_BATTLE_SCORE_SEND_POINT];
        bool isEnabled = BattleScoreSystem.IsEnabledTime(), isSent = Scores.IsSentBattleScoreToday();
        DrawWindow(g, LT("本日のスコア"));
        DrawEventImage(g, ResEvent.Images.RankingBack, 4, 31, 20, 80, 228, 150);
        DrawEventImage(g, ResEvent.Images.RankingFront, 4, 50, 20, 30, 228, 130);
        DrawRankBoard(g, 72, 56, score, ResCom.DigitsStandard, LT("本日のポイント"), 84);
        g.PushRenderMode(Graphics.OP_ADD, 200, 55);
        DrawGoldBox(g, 18, 38, 200, 60);
        g.PopRenderMode();
        g.PushFont(10);
        string explanation = !GameNetwork.IsServerNamed ? "The day's fights add up here. Nobody else can see them: this game has no server."
            : loopCounter_ / ExplainFrames % 2 == 0 ? Define.BATTLE_SCORE_RANKING_EXPLAIN : Define.BATTLE_SCORE_RANKING_EXPLAIN_2;
        TextLayout.Draw(g, LT(explanation), 21, 41, 194, 54, AppData.ColorDarkGray, 4, Centre);
        g.PopFont();
        DrawRulers(g, 186, 174, 54, 174, 0);
        // The board and the explanation above are drawn in any case; what follows only makes sense
        // with a server.
        if (!GameNetwork.IsServerNamed) return;
        g.SetColor(Lib.WHITE);
        g.PushFont(8);
        g.DrawStringBold(LT("0時前後の10分間は登録できません"), 120, 169, AppData.ColorBlack, Graphics.ANCHOR_CENTER);
        g.PopFont();
        // Matches the check in the update method, which ignores the key at a score below 1.
        if (score < 1)
        {
            g.DrawString2(LT("本日はまだポイントを獲得していません"), 120, 190, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
            return;
        }
        if (isSent)
        {
            g.PushFont(10);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT("登録済 : <0>", AppData.Comma(sent)), 10, 193, AppData.ColorBlack, TopLeft);
            g.PopFont();
        }
        // After a registration the button moves right to make room for the sent points, and it
        // wakes only for a better score: with 500 sent, 500 leaves it disabled and 520 enables it.
        // Outside the permitted time it is disabled regardless.
        DrawButton2(g, LT(isSent ? "再登録する" : "送信する"), isSent ? 128 : 71, 186, Canvas.KEY_SELECT, enabled: isEnabled && (!isSent || score > sent));
    }

    /// <summary>The board with a score on it.</summary>
    private void DrawRankBoard(Graphics g, int x, int y, long score, int digits, string label, int plateX)
    {
        // While the image of the board or of the plate is missing, only that image is left out;
        // the number and the label are still drawn.
        if (apdat_.resBuilding.GetImage(ResBuilding.Images.RankingBoard) is { } board) g.DrawImage(board, x, y, 0, 0, 96, 128);
        apdat_.resCom.DrawNum(g, score, x + 46, 134, digits, Graphics.ANCHOR_CENTER);
        if (apdat_.resCom.GetImage(ResCom.Images.PointsPlate) is { } plate) g.DrawImage(plate, plateX, 109, 0, 0, 72, 21);
        g.PushFont(8);
        g.DrawString2(label, plateX + 36, 114, Graphics.ANCHOR_CENTER, scoreLabel_);
        g.PopFont();
    }

    private void DrawRulers(Graphics g, int queenX, int queenY, int kingX, int kingY, int pose)
    {
        // Without data for the king's job, neither ruler is drawn.
        if (DataCache.kingData is not { } job) return;
        DrawHuman(g, job, JobData.Woman, queenX, queenY, 0, pose, Direction.DOWN, loopCounter_);
        DrawHuman(g, job, JobData.Man, kingX, kingY, 0, pose, Direction.RIGHT, loopCounter_);
    }
}
