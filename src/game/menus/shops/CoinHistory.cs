/*
 * Lists the changes in the player's glints, one row for each log record. OnInit takes a reversed
 * copy of the log and hands DrawCoinHistoryBox to the list, which calls it with an index into that
 * copy. The balance at the bottom is read anew at each draw.
 */
using system.coin;
using system.coin.ui;

namespace form;

/// <summary>Where glints came from and went to, the latest first.</summary>
[Menu(SubForm.TYPE_COIN_HISTORY, Offset = 13, IsQuiet = true)]
public sealed class CoinHistory : SubForm
{
    private const int RowWidth = 214, RowHeight = 16;

    private static readonly int border_ = Graphics.GetColorOfRGB(143, 188, 208);

    private CoinLogRecord[] log_ = [];

    protected override void OnInit()
    {
        // Enumerable.Reverse is called by name because a list's own Reverse would turn the shared
        // log itself around. Being a copy, the rows don't shift if a record is added meanwhile.
        log_ = [.. Enumerable.Reverse(MyCoin.GetInstance().log_)];
        ShowList(DrawCoinHistoryBox, log_.Length, RowWidth, RowHeight, area: 142, lines: 9, lineSpace: 1, columnSpace: 1).SetScrollBarOffset(-4).MarkFirst();
        ShowTermsLabel();
    }

    protected override void OnUpdate()
    {
        scrollList_!.Update(true);
        // If the terms are opened, the back key isn't looked at in this update.
        if (!OpenTermsWhenAsked() && apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("増減状況"), WINDOW_FLAG_CLOSE);
        Lib.FillBox2(g, 15, 47, 210, 146, border_, frameFill_);
        if (log_.Length > 0) DrawScrollList(g, 16, 48);
        else TextLayout.Draw(g, LT("増減状況はありません"), 15, 47, 210, 128, AppData.DEF_COLOR_BLACK, 5, anchor: Centre);
        g.PushFont(10);
        g.DrawString2(LT("所持 <0>", MyCoin.GetInstance().GetFreeCoin()), 223, 198, Graphics.ANCHOR_RIGHT, AppData.ColorBlue);
        g.PopFont();
    }

    private void DrawCoinHistoryBox(Graphics g, int index, int x, int y)
    {
        CoinLogRecord record = log_[index];
        DateTime time = DateTimeOffset.FromUnixTimeMilliseconds(record.Time).LocalDateTime;
        // Compares calendar days in local time, not 24 hours: a record from 23:50 shows its day,
        // not its time, when read at 00:10.
        bool isToday = time.Date == DateTimeOffset.FromUnixTimeMilliseconds(AppData.GetTimeMillis()).LocalDateTime.Date;
        // Only a gain is black: 20 to 30 is black, 30 to 20 is red.
        int color = record.Before < record.After ? AppData.DEF_COLOR_BLACK : AppData.DEF_COLOR_RED;
        g.PushFont(8);
        g.DrawString2(Lib.FormatDateString(record.Time, isToday ? "HH:mm" : Language.DayFormat), x + 30, y + 5, Graphics.ANCHOR_RIGHT, AppData.DEF_COLOR_BLACK);
        g.DrawString2(MyCoin.Describe(record), x + 50, y + 5, TopLeft, color);
        apdat_.resCom.DrawSeb(g, x + 126, y + 3, ResCom.CoinSmall, 0);
        g.DrawString2(LT("<0>⇒<1>", [record.Before, record.After]), x + 140, y + 5, TopLeft, color);
        g.PopFont();
    }
}
