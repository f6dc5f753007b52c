using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>A message that needs no form: for what happens before there is one, or when they fail. It answers with one to several buttons.</summary>
public abstract partial class IApplication
{
    private const int ButtonGap = 6, WidestButton = 120, MessageLine = 14;

    private string[] messageLines_ = [], buttonTexts_ = [];
    private int[] buttonResults_ = [];
    private int messageHeight_;

    /// <summary>The result is one of <see cref="Dialog"/>'s buttons, or the place of a button of one's own.</summary>
    public void StartGUI_Dialog(int type, string title, string msg, string? cmds)
    {
        inputTitle_ = title.Replace("<br>", "\n");
        (buttonTexts_, buttonResults_) = DialogForm.MakeButtons(type, cmds);
        // More captions than answers: the others have none to give.
        Array.Resize(ref buttonTexts_, buttonResults_.Length);
        messageLines_ = Wrap(msg.Replace("<br>", "\n"));
        messageHeight_ = HeadH + Padding + messageLines_.Length * MessageLine + Padding + BUTTON_H + Padding;
        guiMode_ = GUI_MODE_DIALOG;
        guiSelect_ = guiResult_ = 0;
        guiFrame_ = totalFrames_;
        Canvas.GetInstance().resetJoystickState();
        Canvas.GetInstance().DropInput();
    }

    private static string[] Wrap(string message)
    {
        var font = new Font();
        font.SetSize(12, false);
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
                line = longer;
            }
            lines.Add(line);
        }
        return [.. lines];
    }

    private void MoveMessageButton(int step) => guiSelect_ = Math.Clamp(guiSelect_ + step, 0, buttonResults_.Length - 1);

    private bool HandleMessageBox(in InputEvent e)
    {
        if (e.Kind is InputKind.MouseDown or InputKind.TouchDown)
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
        if (e.Kind != InputKind.KeyDown || !KInput.GetKeyDown((KeyCode)e.Code)) return false;
        switch ((KeyCode)e.Code)
        {
            case KeyCode.RightArrow or KeyCode.Tab: MoveMessageButton(1); break;
            case KeyCode.LeftArrow: MoveMessageButton(-1); break;
            case KeyCode.Return or KeyCode.KeypadEnter or KeyCode.Space or KeyCode.Escape or KeyCode.Backspace: CancelGUI_Dialog(); break;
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
        for (int i = 0; i < messageLines_.Length; i++)
            g.DrawString(messageLines_[i], x + BOX_W / 2, y + HeadH + Padding + i * MessageLine, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_TOP, Line);
        for (int i = 0; i < buttonResults_.Length; i++)
        {
            (int left, int top, int width) = GetMessageButton(i);
            DrawButton(g, x + left, y + top, width, buttonTexts_[i] ?? "", i == guiSelect_);
        }
    }
}
