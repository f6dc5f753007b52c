/*
 * Lists the player's past battle scores with their places, and above them the best place and the
 * best score. OnInit takes the log into logs_, whose index is also the row in the list and the
 * value of select_. A row for which CanFetchAgain holds gets a button; choosing it sends that
 * score again and opens the ranking result when the connection ends. The same test guards the
 * button and the key, so they agree.
 */
using lumet.tarn.system;
using system;

namespace form;

/// <summary>The scores of the last days.</summary>
[Menu(SubForm.TYPE_BATTLE_SCORE_HISTORY, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class BattleScoreHistory : BattleScoreMenu
{
    private static readonly int listBorder_ = Graphics.GetColorOfRGB(214, 155, 86), listFill_ = Graphics.GetColorOfRGB(255, 248, 234),
        rule_ = Graphics.GetColorOfRGB(233, 217, 150);

    private BattleScoreSystem.BattleScoreLog[] logs_ = [];

    protected override void OnInit()
    {
        logs_ = [.. Scores.GetBattleScoreLog()];
        // Rows are 16 high with 1 between, and the area of 162 fits inside the border of the 164
        // high box in OnDraw.
        ShowList(DrawBattleScoreHistoryBox, logs_.Length, width: 214, height: 16, area: 162, lineSpace: 1, columnSpace: 1).SetScrollBarOffset(-4).MarkFirst();
    }

    /// <summary>The place in the ranking can only be fetched again for yesterday's score, and only while it's missing.</summary>
    private bool CanFetchAgain(BattleScoreSystem.BattleScoreLog log) =>
        log.entryDayNumber + 1 == AppData.GetDayNumber() && log.rank < 1 && apdat_.save.ints![AppData.SAVEI_BATTLE_SCORE_RECIEVE_DAY] < AppData.GetDayNumber();

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The cast catches both ends at once: a selection of -1 becomes a huge unsigned number
            // and fails like one past the end.
            if ((uint)select_ >= (uint)logs_.Length || !CanFetchAgain(logs_[select_])) return;
            BattleScoreSystem.BattleScoreLog log = logs_[select_];
            LumetBase.GetInstance()?.AccessCounter(0, "retry_recv_rank");
            Connect(() => GameNetwork.GetInstance().SendBattleRanking(log.point, log.entryDayNumber), () => apdat_.Push(CreateBattleScoreRankingResult()));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        int place = apdat_.save.ints![AppData.SAVEI_BEST_BATTLE_SCORE_RANK], right = Latin() ? 230 : 222, left = Latin() ? 8 : 16;
        long best = apdat_.save.lngs![AppData.SAVEL_BEST_BATTLE_SCORE_POINT];
        string bestLabel = LT("最高"), bestText = best < 1 ? LT("未登録") : AppData.Comma(best);
        DrawWindow(g, LT("過去のスコア "), WINDOW_FLAG_CLOSE);
        Lib.FillBox2(g, 15, 47, 210, 164, listBorder_, listFill_);
        DrawInk(g, bestLabel, left, 31, TopLeft);
        g.DrawString2(place < 1 ? LT("未登録") : LT("<0>位", AppData.Comma(place)), left + Lib.StringWidth(g, bestLabel) + 4, 31, TopLeft, AppData.ColorBlack);
        g.DrawString2(bestText, right, 31, TopRight, AppData.ColorBlack);
        // This side is laid out from the right: the score ends at the edge, and its label goes to
        // the left of the score's width.
        DrawInk(g, LT("ﾊｲｽｺｱ"), right - Lib.StringWidth(g, bestText) - 4, 31, TopRight);
        if (logs_.Length > 0) DrawScrollList(g, 16, 48);
        else TextLayout.Draw(g, LT("送信済のハイスコアはありません"), 15, 47, 210, 128, AppData.ColorBlack, 5, anchor: Centre);
    }

    private void DrawBattleScoreHistoryBox(Graphics g, int index, int x, int y)
    {
        BattleScoreSystem.BattleScoreLog log = logs_[index];
        int today = AppData.GetDayNumber(), middle = x + (Latin() ? 90 : 85);
        // With today as 121, a log of rank 0 from day 121 is still awaited, and one from day 120
        // has expired and shows its rank in brackets. Day 120 can still get the fetch button, as
        // CanFetchAgain looks at yesterday.
        string status = log.rank >= 1 ? LT("<0>位", AppData.Comma(log.rank))
            : log.entryDayNumber == today ? LT("結果発表待ち") : log.entryDayNumber < today ? LT("期限切れ") + "(" + log.rank + ")" : "";
        g.PushFont(10);
        g.DrawString2(LT("登録") + " " + Lib.FormatDateString(AppData.GetDateForDayNumber(log.entryDayNumber) * 1000, Language.DayFormat),
            x + 3, y + 3, TopLeft, AppData.ColorBlack);
        g.DrawString2(status, middle, y + 3, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        if (CanFetchAgain(log)) DrawFetchButton(g, x + Lib.StringWidth(g, status) / 2 + 87, y + 1, scrollList_!.GetTouchingElementIndex() == index);
        g.DrawString2(LT("<0>pt", AppData.Comma(log.point)), x + 205, y + 3, TopRight, AppData.ColorBlack);
        g.FillRect(x, y + 16, 208, 1, rule_);
        g.PopFont();
    }

    private static void DrawFetchButton(Graphics g, int x, int y, bool isTouched)
    {
        string label = LT("再取得");
        // Measured before the smaller font is pushed, so the font of the held state doesn't change
        // the width. A touch draws the box in by 1 on each side: 30 by 14 becomes 28 by 12.
        int width = Lib.StringWidth(g, label) + 4, inset = isTouched ? 1 : 0;
        Lib.FillBox2(g, x + inset, y + inset, width - 2 * inset, 14 - 2 * inset, orangeBorder_, isTouched ? orangeHeld_ : orangeFill_);
        g.PushFont(isTouched ? 8 : 9);
        g.DrawString2(label, x + width / 2, y + 7, Centre, Lib.WHITE);
        g.PopFont();
    }
}
