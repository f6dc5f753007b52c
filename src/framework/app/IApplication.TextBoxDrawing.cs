/*
 * Paints the open box from back to front, as each rectangle covers part of those before it.
 * DrawGUI scales the graphics so that sizes count in box units, draws frame and title, and leaves
 * the inside to DrawMessage or to DrawField and DrawButton. DrawField also finishes a touch on the
 * text: the input code only stores its place in pointed_, and the caret moves here, where letters
 * can be measured.
 */
namespace lumet.tarn.ui;

// How the boxes for texts and messages look: a paper with a lacquered head and brass rims, as the game's windows are.
public abstract partial class IApplication
{
    /// <summary>
    /// These values exceed the range of int, so without unchecked the constant casts wouldn't
    /// compile.
    /// </summary>
    private const int Shade = unchecked((int)0x80000000), Line = unchecked((int)0xFF3B2434), Brass = unchecked((int)0xFFE6B858),
        Lacquer = unchecked((int)0xFFB03C3D),
        Paper = unchecked((int)0xFFF8E9CA), Button = unchecked((int)0xFFFFFBEE), Chosen = unchecked((int)0xFFF6D786), Selection = unchecked((int)0xFFC2DEF8),
        FocusColor = unchecked((int)0xFF4466B4);
    private const int HeadH = 28, BlinkFrames = 10;

    /// <summary>Darkens the screen, and draws the open text box or message over it.</summary>
    public void DrawGUI()
    {
        var canvas = Canvas.GetInstance();
        // The open check comes first, so a closed box begins no paint that would then lack its
        // EndPaint.
        if (!IsGuiOpen || canvas.BeginPaint() is not { } g) return;
        int scale = GetBoxScale();
        g.Scale(scale * 100);
        // The extra unit covers what the division drops: 1000 pixels at scale 3 give 333 units,
        // which reach only 999.
        g.FillRect(0, 0, GetWidth() / scale + 1, GetHeight() / scale + 1, Shade);
        (int x, int y) = GetBoxPosition();
        int height = GetGuiHeight();
        g.FillRect(x - 2, y - 2, BOX_W + 4, height + 4, Line);
        g.FillRect(x - 1, y - 1, BOX_W + 2, height + 2, Brass);
        g.FillRect(x, y, BOX_W, height, Paper);
        g.FillRect(x, y, BOX_W, HeadH, Lacquer);
        g.FillRect(x, y + HeadH, BOX_W, 1, Brass);
        g.PushFont(12);
        string[] title = inputTitle_.Split('\n');
        // Lines are 12 units apart and centred in the head as a block: two lines lie 6 above and 6
        // below its middle.
        for (int i = 0; i < title.Length; i++)
            g.DrawString(title[i], x + BOX_W / 2, y + HeadH / 2 + 12 * i - 6 * (title.Length - 1), Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE,
                Graphics.WHITE);
        if (guiMode_ == GUI_MODE_DIALOG) DrawMessage(g, x, y);
        else
        {
            DrawField(g, x + Padding, y + FieldY);
            DrawButton(g, x + Padding, y + ButtonY, BUTTON_W, inputNegative_, guiSelect_ == SelectNegative);
            DrawButton(g, x + BOX_W - Padding - BUTTON_W, y + ButtonY, BUTTON_W, inputPositive_, guiSelect_ == SelectPositive);
        }
        g.PopFont();
        // Follows the same setting as HandlePad, so each hint stands at the button that its press
        // stands for.
        Joystick.ShowButton(g, canvas.GetJoystickKeyCancel() ? Joystick.Buttons.B : Joystick.Buttons.A, x + Padding, y + ButtonY);
        Joystick.ShowButton(g, canvas.GetJoystickKeyCancel() ? Joystick.Buttons.A : Joystick.Buttons.B, x + BOX_W - Padding, y + ButtonY);
        if (Joystick.IsShown()) Joystick.DrawGlyph(g, Canvas.JOYSTICK_INDEX_DpadALL, x + BOX_W - Padding, y + FieldY + FieldH / 2, scaleRatio: 100);
        canvas.EndPaint();
    }

    private void DrawField(Graphics g, int x, int y)
    {
        bool hasFocus = guiSelect_ == SelectField;
        string text = field_.Text, composed = field_.Composition, before = text[..field_.Caret];
        int start = g.StringWidth(before), caret = composed == "" ? start : g.StringWidth(before + composed[..field_.CompositionCaret]);
        // A long text moves to the left, so that the caret stays in sight.
        int shift = Math.Max(0, caret - (FieldW - 2 * TextX));
        // Matches only while a touch waits. Its place counts from the visible start of the text,
        // so the shift is added: a caret at 250 in 192 visible units shifts by 58, and a touch at
        // 10 means 68.
        if (pointed_ is var (place, extends))
        {
            field_.MoveTo(FindLetter(g, text, place + shift), extends);
            pointed_ = null;
        }
        g.FillRect(x, y, FieldW, FieldH, hasFocus ? FocusColor : Line);
        g.FillRect(x + 1, y + 1, FieldW - 2, FieldH - 2, Graphics.WHITE);
        // Keeps a shifted or long text from running over the field's rim.
        g.PushClip(x + 2, y, FieldW - 4, FieldH);
        x += TextX - shift;
        if (composed == "" && field_.SelectionStart < field_.SelectionEnd)
        {
            int left = g.StringWidth(text[..field_.SelectionStart]);
            g.FillRect(x + left, y + 2, g.StringWidth(text[..field_.SelectionEnd]) - left, FieldH - 4, Selection);
        }
        g.DrawString(before + composed + text[field_.Caret..], x, y + FieldH / 2, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, Graphics.BLACK);
        if (composed != "") g.FillRect(x + start, y + FieldH - 3, g.StringWidth(before + composed) - start, 1, FocusColor);
        // Shows the caret for 10 frames, then hides it for 10.
        if (hasFocus && totalFrames_ / BlinkFrames % 2 == 0) g.FillRect(x + caret, y + 3, 1, FieldH - 6, Graphics.BLACK);
        g.PopClip();
    }

    /// <summary>The gap between letters that lies nearest to x.</summary>
    private static int FindLetter(Graphics g, string text, float x)
    {
        // Gap 0 is the start of the text. A gap inside a surrogate pair is passed over, as the
        // caret would split the character. On a tie the earlier gap stays: with gaps at 0, 6 and
        // 12, x = 3 gives 0 and x = 8 gives 1.
        int best = 0;
        for (int i = 1; i <= text.Length; i++)
            if (!(i < text.Length && char.IsLowSurrogate(text[i])) && Math.Abs(g.StringWidth(text[..i]) - x) < Math.Abs(g.StringWidth(text[..best]) - x))
                best = i;
        return best;
    }

    private static void DrawButton(Graphics g, int x, int y, int width, string caption, bool isChosen)
    {
        // Each fill is a unit smaller on every side, which leaves the outline and the brass rim
        // visible around the face.
        g.FillRect(x, y, width, BUTTON_H, Line);
        g.FillRect(x + 1, y + 1, width - 2, BUTTON_H - 2, Brass);
        g.FillRect(x + 2, y + 2, width - 4, BUTTON_H - 4, isChosen ? Chosen : Button);
        g.DrawString(caption, x + width / 2, y + BUTTON_H / 2, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, Line);
    }
}
