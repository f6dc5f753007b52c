/*
 * Shows the score collected today and registers it on the server when the player agrees. The
 * select key opens a question in OnUpdate, and a yes goes to RegisterScore, which sends the score
 * and reports the outcome in its second callback. The save keeps the last registered score and its
 * day, and OnDraw compares the current score with it to label and enable the button. Without a
 * named server only the score, the rulers and an explanation are drawn.
 */
using lumet.tarn.system;
using system;

namespace form;

/// <summary>The board where the day's battle score is registered.</summary>
[Menu(SubForm.TYPE_BATTLE_SCORE_SEND, SoftLeft = AppData.SOFT_RIREKI, Window = AppData.WINDOW_NONE)]
public sealed class BattleScoreSend : BattleScoreMenu
{
    private const int ExplainFrames = 100;

    protected override void OnInit()
    {
        apdat_.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, on: true);
        Scores.CheckRanking(true);
    }

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The key can also be pressed while its button isn't shown: then there's nothing to send.
            if (!GameNetwork.IsServerNamed || !BattleScoreSystem.IsEnabledTime() || Scores.GetBattleScore() < 1) return;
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
        bool isRegistered = false;
        Connect(() =>
        {
            LumetBase.GetInstance()?.ConnectTime();
            // Score and day are read after ConnectTime and not when the question was asked, so
            // what is sent is the state at the time of sending.
            long score = Scores.GetBattleScore();
            int day = AppData.GetDayNumber();
            // OnUpdate doesn't ask whether the button is enabled, so a score no higher than the
            // sent one can get here. With 500 sent, 500 is reported as registered without a
            // request, while 501 is sent.
            if (apdat_.save.lngs![AppData.SAVEL_BATTLE_SCORE_SEND_POINT] >= score)
            {
                isRegistered = true;
                return;
            }
            // −1 means that sending failed. Save and log stay as they were, so the same score can
            // be sent again.
            if (GameNetwork.GetInstance().SendBattleRanking(score, day) == -1) return;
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

    protected override void OnDraw(Graphics g)
    {
        long score = Scores.GetBattleScore(), sent = apdat_.save.lngs![AppData.SAVEL_BATTLE_SCORE_SEND_POINT];
        bool isEnabled = BattleScoreSystem.IsEnabledTime(), isSent = Scores.IsSentBattleScoreToday();
        DrawWindow(g, LT("本日のスコア"));
        DrawEventImage(g, ResEvent.Images.RankingBack, 4, 31, 20, 80, 228, 150);
        DrawEventImage(g, ResEvent.Images.RankingFront, 4, 50, 20, 30, 228, 130);
        DrawRankBoard(g, 72, 56, score, ResCom.DigitsStandard, LT("本日のポイント"), 84);
        // Without a server this menu explains itself in a short text. A lower box for that doesn't cover the picture of the board behind it.
        int room = GameNetwork.IsServerNamed ? 60 : 34;
        g.PushRenderMode(Graphics.OP_ADD, 200, 55);
        DrawGoldBox(g, 18, 38, 200, room);
        g.PopRenderMode();
        g.PushFont(10);
        // With a server two texts take turns every 100 loops: 0 to 99 shows the first, 100 to 199
        // the second.
        string explanation = !GameNetwork.IsServerNamed ? "The day's fights add up here. Nobody else can see them: this game has no server."
            : loopCounter_ / ExplainFrames % 2 == 0 ? Define.BATTLE_SCORE_RANKING_EXPLAIN : Define.BATTLE_SCORE_RANKING_EXPLAIN_2;
        TextLayout.Draw(g, LT(explanation), 21, 41, 194, room - 6, AppData.ColorDarkGray, 4, anchor: Centre);
        g.PopFont();
        DrawRulers(g, 186, 174, 54, 174, 0);
        if (!GameNetwork.IsServerNamed) return;
        g.SetColor(Lib.WHITE);
        g.PushFont(8);
        g.DrawStringBold(LT("0時前後の10分間は登録できません"), 120, 169, AppData.ColorBlack, Graphics.ANCHOR_CENTER);
        g.PopFont();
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
        // The registered score takes the left side, so the button moves from 71 to 128. Sending
        // again needs a higher score than the one sent.
        DrawButton2(g, LT(isSent ? "再登録する" : "送信する"), isSent ? 128 : 71, 186, Canvas.KEY_SELECT, enabled: isEnabled && (!isSent || score > sent));
    }
}
