/*
 * Draws the state that the form is in: the language list, the sheet list, a waiting message or the
 * server's reply. Draw picks the method by state_, and the lists add their touch areas while they
 * draw, so what is seen and what can be touched stay together. GetColumns works out the layout
 * from the screen size and the number of languages; SelectUnder uses the same layout to find the
 * language under the mouse.
 */
using System.Text;
using R.Library;

namespace lumet.tarn.form;

// How the lists look.
public partial class LanguageSelectForm
{
    private const int HeadH = 24, SheetRow = 28, Shade = 128, CenterMiddle = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, ShownLines = 12;
    private const float Small = 0.75f;

    /// <summary>Where the list of languages stands on the screen, and how large its rows and columns are.</summary>
    /// <param name="Scale">Less than 1 on small screens that are wider than high.</param>
    private readonly record struct Columns(int Count, float Left, float Top, float Row, float Total, float Width, float Scale)
    {
        /// <summary>Upper left corner of a language's row.</summary>
        public (float X, float Y) GetPlace(int index) => (Left + index % Count * Total / Count, Top + HeadH * Scale + index / Count * Row);
    }

    private Columns GetColumns()
    {
        (int width, int height) = GetScreenSize();
        // Rows are rounded up: 7 languages in 2 columns take (7 + 1) / 2 = 4 rows.
        int count = draw2rows_ ? 2 : 1, rows = (langs_.Length + count - 1) / count;
        float total = draw2rows_ ? Math.Min(302, width - 16) : 152, row = draw2rows_ ? 26 : 28, column = draw2rows_ ? (total - 2) / 2 : 150, scale = 1;
        // Here everything shrinks to 3/4: the window from 302 to 226.5 wide, a row from 26 to 19.5
        // high.
        if (draw2rows_ && width < 400 && width > height) (total, row, column, scale) = (302 * Small, row * Small, 150 * Small, Small);
        // Centres the window with its head: 4 rows of 26 and a head of 24 make 128, so it starts
        // 64 above the middle.
        return new(count, width / 2f - total / 2, height / 2f - (rows * row + HeadH * scale) / 2, row, total, column, scale);
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        DrawShade(g, Shade);
        (int width, int height) = GetScreenSize();
        switch (state_)
        {
            case STATE_SELECT: DrawLanguages(g); break;
            case STATE_SHEET_SELECT: DrawSheets(g, width / 2, height / 2); break;
            // This case has to stand before the plain one: DrawReply needs a finished thread and a
            // reply in receiveBytes_. After a failure there's no reply, so the waiting window
            // stays behind the error dialog.
            case STATE_LOADING when th_ != null || receiveBytes_ == null: DrawWaiting(g, width / 2 - 100, height / 2 - 55); break;
            case STATE_LOADING: DrawReply(g, width / 2 - 112, height / 2 - 100); break;
        }
        g.PopOrigin();
    }

    private void DrawLanguages(Graphics g)
    {
        Columns columns = GetColumns();
        // The matrix shrinks what is drawn, so the sizes go back to full size first: 226.5 / 0.75
        // = 302.
        float scale = columns.Scale, row = columns.Row / scale, width = columns.Width / scale, total = columns.Total / scale;
        int rows = (langs_.Length + columns.Count - 1) / columns.Count;
        (float left, float top) = (columns.Left, columns.Top);
        if (scale != 1)
        {
            g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
            g.BeginLocalCoordination(ref left, ref top);
        }
        DrawWindow(g, left, top, total, rows * row + HeadH, $"{LT("LIBLS_言語切替").Replace("LIBLS_", "")} ({langs_.Length})");
        // Hindi titles are moved by the difference between the font's height and its localized
        // scale; other languages stay in place.
        int fontSize = g.GetFont(null).GetHeight(), fontOffset = Language.GetLanguageCode() == "hi" ? fontSize - g.GetFont(null).GetLocalizeScale() : 0;
        for (int i = 0; i < langs_.Length; i++)
        {
            float x = left + i % columns.Count * total / columns.Count, y = top + HeadH + i / columns.Count * row;
            bool isChosen = i == select_;
            // The language in use has a layer of its own, 2 units wider on each side. If it's
            // chosen as well, the chosen layer is drawn over it and the rim stays visible.
            if (i == index_) Duzarezu.Window.DrawHorizontalLayer(g, x + 14, y + 6, width - 28, 3, 0);
            if (i != index_ || isChosen) Duzarezu.Window.DrawHorizontalLayer(g, x + 16, y + 6, width - 32, isChosen ? 2 : 1, 0);
            DrawLanguageTitle(g, langs_[i], x, y, width, row, isChosen ? ColorChosen : ColorText, fontOffset);
            (float touchX, float touchY) = columns.GetPlace(i);
            // Touch areas use the scaled places from GetPlace, not the matrix's units. The index
            // lies in the lower 16 bits, below the kind VALUE_SELECT.
            AddTouch(ID_DLGCMD, (int)touchX, (int)touchY, (int)columns.Width, (int)columns.Row, VALUE_SELECT | i);
        }
        if (scale == 1) return;
        g.EndLocalCoordination();
        g.PopMatrix();
    }

    private static void DrawLanguageTitle(Graphics g, string title, float x, float y, float width, float height, int color, int fontOffset) =>
        TextLayout.Draw(g, title, x + 20, y + 4 + fontOffset, width - 40, height - 8, color, 6, anchor: CenterMiddle);

    private void DrawSheets(Graphics g, int cx, int cy)
    {
        // Three sheets give a height of 3 * 28 + 24 = 108, so the window starts 54 above the
        // middle.
        int x = cx - 111, y = cy - (sheets_.Length * SheetRow + HeadH) / 2;
        DrawWindow(g, x, y, 222, sheets_.Length * SheetRow + HeadH, accessID_);
        for (int i = 0; i < sheets_.Length; i++)
        {
            int top = y + HeadH + i * SheetRow;
            bool isChosen = i == sheetSelect_;
            Duzarezu.Window.DrawHorizontalLayer(g, x + 16, top + 6, 188, isChosen ? 2 : 1, 0);
            DrawLanguageTitle(g, sheets_[i], x, top, 220, SheetRow, isChosen ? ColorChosen : ColorText, 0);
            AddTouch(ID_DLGCMD, x, top, 220, SheetRow, VALUE_SELMENU | i);
        }
    }

    private void DrawWaiting(Graphics g, int x, int y)
    {
        DrawWindow(g, x, y, 200, 110, LT("メッセージ"));
        // Shows none to three dots, a step every 8 frames. The cycle of 32 frames divides
        // FRAME_MAX, so the dots don't jump when frame_ starts over.
        TextLayout.Draw(g, LT("通信中") + new string('.', frame_ / 8 % 4), x, y + TitleBarH, 200, 89, ColorText, 6, anchor: CenterMiddle);
    }

    /// <summary>Shows the first lines of the language pack that the server has sent.</summary>
    private void DrawReply(Graphics g, int x, int y)
    {
        DrawWindow(g, x, y, 224, 200, LT("メッセージ"));
        // Splitting into at most 13 pieces leaves the rest of a long pack in the last piece, which
        // the join below drops.
        string[] lines = Encoding.UTF8.GetString(receiveBytes_![0]).Split('\n', ShownLines + 1);
        TextLayout.Draw(g, string.Join('\n', lines, 0, Math.Min(lines.Length, ShownLines)), x, y + 25, 224, 147, Graphics.BLACK, 0,
            anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        DrawCommand(g, x + 52, y + 178, 120, "Load Start", isChosen: true);
        AddTouch(ID_DLGCMD, x + 52, y + 172, 120, 28, 0);
    }
}
