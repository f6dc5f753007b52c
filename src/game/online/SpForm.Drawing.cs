/*
 * Paints the support form: a window in the middle of the view, with either the menu of commands or
 * the progress of a transfer. Draw picks one of them by state_ and passes on the box that
 * DrawWindow returns. The progress comes from counters that the background work raises part by
 * part.
 */
using system;

namespace form;

// The menu, and how far the sending or receiving is.
public sealed partial class SpForm
{
    private const int SIZE = 240, WIDTH = 220, Frame = 48, Row = 19, Bar = 16, Side = 6, Foot = 21, Kilo = 1024;

    private static readonly int textColor_ = Graphics.GetColorOfRGB(30, 30, 30), barColor_ = Graphics.GetColorOfRGB(200, 200, 255),
        lineColor_ = Graphics.GetColorOfRGB(206, 187, 153), hintColor_ = Graphics.GetColorOfRGB(60, 100, 200);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (state_ == STATE_SEND_LIGHT || formMan_.GetTopForm() != this) return;
        try
        {
            // Everything below is placed within a square of 240, so SIZE / 2 is its middle.
            g.SetOrigin((GetGameWidth() - SIZE) / 2, (GetGameHeight() - SIZE) / 2);
            int[] r = DrawWindow(g, WIDTH, Frame + Row * commands_.Count, LT("お問合せﾃﾞｰﾀの送信"), Side, Side, Foot, WNDFLAG_BOX);
            int left = r[WNDRET_BOX_LEFT], right = r[WNDRET_BOX_RIGHT], top = r[WNDRET_BOX_TOP], bottom = r[WNDRET_BOX_BOTTOM];
            if (state_ == STATE_MAIN) DrawMenu(g, left, right, top + Side, bottom);
            else DrawProgress(g, (top + bottom) / 2);
        }
        finally
        {
            g.SetOrigin(0, 0);
        }
    }

    private void DrawMenu(Graphics g, int left, int right, int y, int bottom)
    {
        for (int i = 0; i < commands_.Count; i++, y += Row)
        {
            (_, string label, long size) = commands_[i];
            // A row of 19 is a bar of 16 and a gap of 3, and the line lies in that gap, above each
            // row but the first.
            if (i > 0) g.FillRect(left + Side, y - 3, right - left - 2 * Side, 1, lineColor_);
            if (i == select_) g.FillRect(left + Side, y - 1, right - left - 2 * Side, Bar, barColor_);
            // The row's index travels in the low bits of the value, next to the select flag.
            GameView.AddTouch(g, GameView.ID_DLGSEL, left + Side, y, right - left - 2 * Side, Bar, GameView.VALUE_SELECT | i,
                TouchOption.Create().Margin(0, 10, 0, 2));
            g.SetColor(textColor_);
            g.DrawString(label, left + 10, y);
            // Rounded up, so 1 byte shows as 1k and 1025 bytes as 2k. A negative size shows
            // nothing.
            if (size >= 0) g.DrawString((size + Kilo - 1) / Kilo + "k", right - 10, y, Graphics.ANCHOR_RIGHT);
        }
        g.SetColor(hintColor_);
        g.DrawString(LT("送る内容を選んでください"), SIZE / 2, bottom + 4, Graphics.ANCHOR_CENTER);
    }

    private void DrawProgress(Graphics g, int middle)
    {
        string text = state_ == STATE_SEND ? LumetText.LT("データの送信中") : LumetText.LT("データの受信中");
        int width = g.StringWidth(text), x = 105 - width / 2, y = middle - Bar;
        g.SetColor(textColor_);
        // Dots grow with frame_ % 16: none up to 4, one from 5, two from 9, three from 13. The
        // width is measured without them, so the text stands still.
        g.DrawString(text + new string('.', Math.Max(frame_ % 16 - 1, 0) / 4), x, y);
        // The count of parts is 0 until the work has found it out, hence the guard. One part of
        // three gives 33%.
        g.DrawString((taskMax_ == 0 ? 0 : taskDone_ * 100 / taskMax_) + "%", x + width + 19, y);
        g.DrawString(LT("電源キーを押さないでください。"), SIZE / 2, y + Bar, Graphics.ANCHOR_CENTER);
    }
}
