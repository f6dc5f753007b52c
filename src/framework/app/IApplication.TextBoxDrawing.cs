namespace lumet.tarn.ui;

// How the text box looks: a paper with a lacquered head and brass rims, as the game's windows are.
public abstract partial class IApplication
{
    private const int SHADE = unchecked((int)0x80000000), LINE = unchecked((int)0xFF3B2434), BRASS = unchecked((int)0xFFE6B858), LACQUER = unchecked((int)0xFFB03C3D),
        PAPER = unchecked((int)0xFFF8E9CA), BUTTON = unchecked((int)0xFFFFFBEE), CHOSEN = unchecked((int)0xFFF6D786), SELECTION = unchecked((int)0xFFC2DEF8),
        FOCUS = unchecked((int)0xFF4466B4);
    private const int HEAD_H = 28, BLINK_FRAMES = 10;

    /// <summary>Draws the box over the frame.</summary>
    public void DrawGUI()
    {
        Canvas canvas = Canvas.GetInstance();
        if (!IsGuiOpen || canvas.BeginPaint() is not { } g) return;
        int scale = GetBoxScale();
        g.Scale(scale * 100);
        g.FillRect(0, 0, GetWidth() / scale + 1, GetHeight() / scale + 1, SHADE);
        (int x, int y) = GetBoxPosition();
        g.FillRect(x - 2, y - 2, BOX_W + 4, BOX_H + 4, LINE);
        g.FillRect(x - 1, y - 1, BOX_W + 2, BOX_H + 2, BRASS);
        g.FillRect(x, y, BOX_W, BOX_H, PAPER);
        g.FillRect(x, y, BOX_W, HEAD_H, LACQUER);
        g.FillRect(x, y + HEAD_H, BOX_W, 1, BRASS);
        g.PushFont(12);
        string[] title = inputTitle_.Split('\n');
        for (int i = 0; i < title.Length; i++)
            g.DrawString(title[i], x + BOX_W / 2, y + HEAD_H / 2 + 12 * i - 6 * (title.Length - 1), Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, Graphics.WHITE);
        DrawField(g, x + PADDING, y + FIELD_Y);
        DrawButton(g, x + PADDING, y + BUTTON_Y, inputNegative_, guiSelect_ == SELECT_NEGATIVE);
        DrawButton(g, x + BOX_W - PADDING - BUTTON_W, y + BUTTON_Y, inputPositive_, guiSelect_ == SELECT_POSITIVE);
        g.PopFont();
        canvas.EndPaint();
    }

    private void DrawField(Graphics g, int x, int y)
    {
        bool hasFocus = guiSelect_ == SELECT_FIELD;
        string text = field_.Text, composed = field_.Composition, before = text[..field_.Caret];
        int start = g.StringWidth(before), caret = composed == "" ? start : g.StringWidth(before + composed[..field_.CompositionCaret]);
        // A long text moves to the left, so that the caret stays in sight.
        int shift = Math.Max(0, caret - (FIELD_W - 2 * TEXT_X));
        if (pointed_ is var (place, extends))
        {
            field_.MoveTo(FindLetter(g, text, place + shift), extends);
            pointed_ = null;
        }
        g.FillRect(x, y, FIELD_W, FIELD_H, hasFocus ? FOCUS : LINE);
        g.FillRect(x + 1, y + 1, FIELD_W - 2, FIELD_H - 2, Graphics.WHITE);
        g.PushClip(x + 2, y, FIELD_W - 4, FIELD_H);
        x += TEXT_X - shift;
        if (composed == "" && field_.SelectionStart < field_.SelectionEnd)
        {
            int left = g.StringWidth(text[..field_.SelectionStart]);
            g.FillRect(x + left, y + 2, g.StringWidth(text[..field_.SelectionEnd]) - left, FIELD_H - 4, SELECTION);
        }
        g.DrawString(before + composed + text[field_.Caret..], x, y + FIELD_H / 2, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, Graphics.BLACK);
        if (composed != "") g.FillRect(x + start, y + FIELD_H - 3, g.StringWidth(before + composed) - start, 1, FOCUS);
        if (hasFocus && totalFrames_ / BLINK_FRAMES % 2 == 0) g.FillRect(x + caret, y + 3, 1, FIELD_H - 6, Graphics.BLACK);
        g.PopClip();
    }

    /// <summary>The gap between letters that lies nearest.</summary>
    private static int FindLetter(Graphics g, string text, float x)
    {
        int best = 0;
        for (int i = 1; i <= text.Length; i++)
            if (!(i < text.Length && char.IsLowSurrogate(text[i])) && Math.Abs(g.StringWidth(text[..i]) - x) < Math.Abs(g.StringWidth(text[..best]) - x)) best = i;
        return best;
    }

    private static void DrawButton(Graphics g, int x, int y, string caption, bool isChosen)
    {
        g.FillRect(x, y, BUTTON_W, BUTTON_H, LINE);
        g.FillRect(x + 1, y + 1, BUTTON_W - 2, BUTTON_H - 2, BRASS);
        g.FillRect(x + 2, y + 2, BUTTON_W - 4, BUTTON_H - 4, isChosen ? CHOSEN : BUTTON);
        g.DrawString(caption, x + BUTTON_W / 2, y + BUTTON_H / 2, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, LINE);
    }
}
