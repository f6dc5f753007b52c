using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>
/// A message that is shown without a form. The player answers with one of the message's buttons. The game only shows one when a developer asks for it on the
/// command line.
/// </summary>
public abstract partial class IApplication
{
    private const int ButtonGap = 6, WidestButton = 120, MessageLine = 14, TallestMessage = 244;

    private string[] messageLines_ = [], buttonTexts_ = [];
    private int[] buttonResults_ = [];
    private int messageHeight_;
    /// <summary>A long message can be scrolled: the first line that is seen, and how many are seen at once.</summary>
    private int firstLine_, shownLines_;

    /// <summary>The result is one of <see cref="Dialog"/>'s buttons; for a type that has none of its own, the index of the caption in cmds.</summary>
    public void StartGUI_Dialog(int type, string title, string msg, string? cmds)
    {
        inputTitle_ = title.Replace("<br>", "\n");
        (buttonTexts_, buttonResults_) = DialogForm.MakeButtons(type, cmds);
        // If there are more captions than answers, the rest is left out: those buttons would have no answer to give.
        Array.Resize(ref buttonTexts_, buttonResults_.Length);
        messageLines_ = Wrap(msg.Replace("<br>", "\n"));
        int around = HeadH + 3 * Padding + BUTTON_H, room = Math.Min(GetHeight() / GetBoxScale() - around, TallestMessage);
        (firstLine_, shownLines_) = (0, Math.Clamp(room / MessageLine, 1, messageLines_.Length));
        messageHeight_ = around + shownLines_ * MessageLine;
        guiMode_ = GUI_MODE_DIALOG;
        guiSelect_ = guiResult_ = 0;
        guiFrame_ = guiBegin_ = totalFrames_;
        Canvas.GetInstance().resetJoystickState();
        Canvas.GetInstance().DropInput();
    }

    private static string[] Wrap(string message)
    {
        var font = new Font();
        font.SetSize(12, usePreset: false);
        List<string> lines = [];
        foreach (string paragraph in message.Split('\n'))
        {
            string line = "";
            foreach (string word in paragraph.Split(' '))
            {
                string longer = line == "" ? word : line + " " + word;
                if (line != "" && font.StringWidth(longer) > FieldW)
                {
                    lines.Add(line);
                    longer = word;
                }
                // A word that is wider than a line is cut anywhere, as in languages that have no blanks.
                while (font.StringWidth(longer) > FieldW)
                {
                    int fitting = longer.Length - 1;
                    while (fitting > 1 && font.StringWidth(longer[..fitting]) > FieldW) fitting--;
                    if (char.IsHighSurrogate(longer[fitting - 1])) fitting += fitting > 1 ? -1 : 1;
                    lines.Add(longer[..fitting]);
                    longer = longer[fitting..];
                }
                line = longer;
            }
            lines.Add(line);
        }
        return [.. lines];
    }

    private void LeafThroughMessage(int step) => firstLine_ = Math.Clamp(firstLine_ + step, 0, messageLines_.Length - shownLines_);

    private void MoveMessageButton(int step) => guiSelect_ = Math.Clamp(guiSelect_ + step, 0, buttonResults_.Length - 1);

    private bool HandleMessageBox(in InputEvent e)
    {
        if (e.IsPress && HearsAnswer)
        {
            (float px, float py) = ToBox(e);
            for (int i = 0; i < buttonResults_.Length; i++)
            {
                (int x, int y, int width) = GetMessageButton(i);
                if (px < x || px >= x + width || py < y || py >= y + BUTTON_H) continue;
                guiSelect_ = i;
                CancelGUI_Dialog();
                return true;
            }
        }
        if (e.Kind == InputKind.Wheel) LeafThroughMessage(e.Y > 0 ? -1 : 1);
        if (e.Kind != InputKind.KeyDown || !KInput.GetKeyDown((KeyCode)e.Code)) return false;
        switch ((KeyCode)e.Code)
        {
            case KeyCode.RightArrow or KeyCode.Tab: MoveMessageButton(1); break;
            case KeyCode.LeftArrow: MoveMessageButton(-1); break;
            case KeyCode.UpArrow: LeafThroughMessage(-1); break;
            case KeyCode.DownArrow: LeafThroughMessage(1); break;
            case KeyCode.Return or KeyCode.KeypadEnter or KeyCode.Space or KeyCode.Escape or KeyCode.Backspace when HearsAnswer:
                CancelGUI_Dialog();
                break;
        }
        return !IsGuiOpen;
    }

    private (int X, int Y, int Width) GetMessageButton(int index)
    {
        int count = buttonResults_.Length, width = Math.Min(WidestButton, (FieldW - ButtonGap * (count - 1)) / count);
        int left = (BOX_W - count * width - (count - 1) * ButtonGap) / 2;
        return (left + index * (width + ButtonGap), messageHeight_ - Padding - BUTTON_H, width);
    }

    private void DrawMessage(Graphics g, int x, int y)
    {
        for (int i = 0; i < shownLines_; i++)
            g.DrawString(messageLines_[firstLine_ + i], x + BOX_W / 2, y + HeadH + Padding + i * MessageLine, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_TOP,
                Line);
        if (shownLines_ < messageLines_.Length)
        {
            int height = shownLines_ * MessageLine;
            g.FillRect(x + BOX_W - 4, y + HeadH + Padding + height * firstLine_ / messageLines_.Length, 2, height * shownLines_ / messageLines_.Length, Brass);
        }
        for (int i = 0; i < buttonResults_.Length; i++)
        {
            (int left, int top, int width) = GetMessageButton(i);
            DrawButton(g, x + left, y + top, width, buttonTexts_[i] ?? "", i == guiSelect_);
        }
    }
}
