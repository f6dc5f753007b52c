using lumet.host;
using lumet.tarn.util;
using R.Library;

namespace lumet.tarn.ui;

/// <summary>
/// The box in which players write a name, over whatever screen asked for it: a line to edit, a button to give up and one to
/// accept. Keys and pointer go to it alone while it's open.
/// </summary>
public abstract partial class IApplication
{
    public const int GUI_MODE_NONE = 0;
    public const int GUI_MODE_INPUT = 1;

    private const int RESULT_OK = 1, RESULT_CANCEL = 2;
    private const int SELECT_FIELD = 0, SELECT_NEGATIVE = 1, SELECT_POSITIVE = 2;
    private const int LONGEST_TEXT = 128;
    private const int GUARD_MS = 100;

    private const int BOX_W = 220, BOX_H = 92, PADDING = 10, FIELD_W = BOX_W - 2 * PADDING, FIELD_H = 18, BUTTON_W = 80, BUTTON_H = 16;
    private const int COLOR_SHADE = unchecked((int)0x80000000), COLOR_BOX = unchecked((int)0xFF1A1A1F), COLOR_FRAME = unchecked((int)0xFFE8E0C8);
    private const int COLOR_BUTTON = unchecked((int)0xFF3A3A46), COLOR_FOCUS = unchecked((int)0xFF30B5EC);

    private const int COLOR_CAPTION = unchecked((int)0xFF2C150A);

    // The library's window: how far its frame reaches outwards, the layer of its title bar, and the frames of its buttons.
    private const int WINDOW_FRAME = 8, WINDOW_TITLE = 9, WINDOW_BUTTON = 1, WINDOW_CHOSEN = 2;

    private int guiMode_, guiSelect_, guiResult_;
    private string inputTitle_ = "", inputPositive_ = "OK", inputNegative_ = "Cancel";
    private TextField field_ = new("", LONGEST_TEXT);

    public bool IsGuiOpen => guiMode_ != GUI_MODE_NONE;

    public string GetGUI_InputText() => field_.Text;

    /// <summary>1 accepted, 2 given up.</summary>
    public int GetGUI_Result() => guiResult_;

    public void StartGUI_Input(string title, string text, int mode, string positive, string negative, int maxLength)
    {
        inputTitle_ = title.Replace("<br>", "\n");
        field_ = new TextField(text, maxLength > 0 ? Math.Min(maxLength, LONGEST_TEXT) : LONGEST_TEXT);
        (inputPositive_, inputNegative_) = (positive, negative);
        guiMode_ = GUI_MODE_INPUT;
        guiSelect_ = SELECT_FIELD;
        guiResult_ = 0;
        Canvas.GetInstance().ClearKeyBuffer();
        (int x, int y) = GetBoxPosition();
        int scale = GetBoxScale();
        ScreenArea area = ScreenArea.Current;
        if (Platform.HasHost)
            Platform.Host.Input.BeginText(area.X + (x + PADDING) * scale, area.Y + (y + FIELD_Y) * scale, FIELD_W * scale, FIELD_H * scale);
    }

    /// <summary>True once the box has closed.</summary>
    public bool IsEndGUI() => !IsGuiOpen || UpdateGUI();

    /// <summary>Gives the box this frame's input; true when that closes it.</summary>
    public bool UpdateGUI()
    {
        if (!IsGuiOpen) return false;
        if (guiFrame_ == totalFrames_) return false;
        guiFrame_ = totalFrames_;
        if (Platform.HasHost)
            foreach (InputEvent e in Platform.Host.Input.Events)
                if (HandleGUI(e))
                    return true;
        return false;
    }

    private int guiFrame_ = -1;

    private bool HandleGUI(in InputEvent e)
    {
        if (e.Kind is InputKind.MouseDown or InputKind.TouchDown) return TouchGUI(e);
        bool composing = field_.Composition != "";
        if (e.Kind == InputKind.KeyDown && !composing)
            switch ((KeyCode)e.Code)
            {
                case KeyCode.Return or KeyCode.KeypadEnter:
                    CloseGUI(guiSelect_ == SELECT_NEGATIVE ? RESULT_CANCEL : RESULT_OK);
                    return true;
                case KeyCode.Escape:
                    CloseGUI(RESULT_CANCEL);
                    return true;
                case KeyCode.UpArrow:
                    guiSelect_ = SELECT_FIELD;
                    return false;
                case KeyCode.DownArrow:
                    guiSelect_ = SELECT_NEGATIVE;
                    return false;
                case KeyCode.Tab:
                    guiSelect_ = (guiSelect_ + 1) % 3;
                    return false;
                case KeyCode.LeftArrow when guiSelect_ != SELECT_FIELD:
                    guiSelect_ = SELECT_NEGATIVE;
                    return false;
                case KeyCode.RightArrow when guiSelect_ != SELECT_FIELD:
                    guiSelect_ = SELECT_POSITIVE;
                    return false;
            }
        field_.Handle(e);
        if (e.Kind == InputKind.Text) guiSelect_ = SELECT_FIELD;
        return false;
    }

    private bool TouchGUI(in InputEvent e)
    {
        int scale = GetBoxScale();
        (int x, int y) = GetBoxPosition();
        ScreenArea area = ScreenArea.Current;
        float px = (e.X - area.X) / scale - x, py = (e.Y - area.Y) / scale - y;
        if (IsIn(PADDING, FIELD_Y, FIELD_W, FIELD_H)) guiSelect_ = SELECT_FIELD;
        else if (IsIn(PADDING, BUTTON_Y, BUTTON_W, BUTTON_H)) CloseGUI(RESULT_CANCEL);
        else if (IsIn(BOX_W - PADDING - BUTTON_W, BUTTON_Y, BUTTON_W, BUTTON_H)) CloseGUI(RESULT_OK);
        return !IsGuiOpen;

        bool IsIn(int left, int top, int width, int height) => px >= left && px < left + width && py >= top && py < top + height;
    }

    /// <summary>Escape, or a screen that goes away.</summary>
    public void CancelGUI_Dialog()
    {
        if (IsGuiOpen) CloseGUI(RESULT_CANCEL);
    }

    private void CloseGUI(int result)
    {
        guiResult_ = result;
        guiMode_ = GUI_MODE_NONE;
        if (Platform.HasHost) Platform.Host.Input.EndText();
        // The key or tap that closed it is done with.
        Canvas.GetInstance().SetInputGuard(GUARD_MS);
    }

    private const int FIELD_Y = 34, BUTTON_Y = BOX_H - PADDING - BUTTON_H;

    private int GetBoxScale() => Math.Max(1, Math.Min(GetWidth(), GetHeight()) / 240);

    private (int X, int Y) GetBoxPosition() => ((GetWidth() / GetBoxScale() - BOX_W) / 2, (GetHeight() / GetBoxScale() - BOX_H) / 3);

    /// <summary>Draws the box over the frame.</summary>
    public void DrawGUI()
    {
        Canvas canvas = Canvas.GetInstance();
        if (!IsGuiOpen || canvas.BeginPaint() is not { } g) return;
        int scale = GetBoxScale();
        g.Scale(scale * 100);
        g.FillRect(0, 0, GetWidth() / scale + 1, GetHeight() / scale + 1, COLOR_SHADE);
        (int x, int y) = GetBoxPosition();
        Seb window = Duzarezu.Window;
        if (window.Length > 0)
        {
            window.DrawRectLayer(g, x - WINDOW_FRAME, y - WINDOW_FRAME, BOX_W + 2 * WINDOW_FRAME, BOX_H + 2 * WINDOW_FRAME, 0, 0);
            window.DrawHorizontalLayer(g, x, y, BOX_W, 0, WINDOW_TITLE);
        }
        else
        {
            // The library's pictures may be missing: the box works without them.
            g.FillRect(x - 1, y - 1, BOX_W + 2, BOX_H + 2, COLOR_FRAME);
            g.FillRect(x, y, BOX_W, BOX_H, COLOR_BOX);
        }
        g.PushFont(10);
        string[] title = inputTitle_.Split('\n');
        for (int i = 0; i < title.Length; i++)
            g.DrawString(title[i], x + BOX_W / 2, y + (title.Length == 1 ? 6 : 1 + i * 10), Graphics.ANCHOR_CENTER, Graphics.WHITE);
        DrawField(g, x + PADDING, y + FIELD_Y);
        DrawButton(g, x + PADDING, y + BUTTON_Y, inputNegative_, guiSelect_ == SELECT_NEGATIVE);
        DrawButton(g, x + BOX_W - PADDING - BUTTON_W, y + BUTTON_Y, inputPositive_, guiSelect_ == SELECT_POSITIVE);
        g.PopFont();
        canvas.EndPaint();
    }

    private void DrawField(Graphics g, int x, int y)
    {
        bool focus = guiSelect_ == SELECT_FIELD;
        g.FillRect(x, y, FIELD_W, FIELD_H, Graphics.WHITE);
        g.DrawRect(x, y, FIELD_W - 1, FIELD_H - 1, focus ? COLOR_FOCUS : COLOR_BUTTON);
        string text = field_.Text, before = text[..field_.Caret] + field_.Composition;
        int caret = g.StringWidth(before);
        // A long text moves to the left, so that the caret stays in sight.
        int shift = Math.Max(0, caret - (FIELD_W - 8));
        g.PushClip(x + 2, y, FIELD_W - 4, FIELD_H);
        g.DrawString(before + text[field_.Caret..], x + 4 - shift, y + 4, Graphics.ANCHOR_LEFT, Graphics.BLACK);
        if (field_.Composition != "")
        {
            int start = g.StringWidth(text[..field_.Caret]);
            g.FillRect(x + 4 - shift + start, y + 15, caret - start, 1, COLOR_FOCUS);
        }
        if (focus && totalFrames_ / 10 % 2 == 0) g.FillRect(x + 4 - shift + caret, y + 3, 1, 12, Graphics.BLACK);
        g.PopClip();
    }

    private static void DrawButton(Graphics g, int x, int y, string caption, bool focus)
    {
        Seb window = Duzarezu.Window;
        if (window.Length > WINDOW_CHOSEN) window.DrawHorizontalLayer(g, x, y, BUTTON_W, focus ? WINDOW_CHOSEN : WINDOW_BUTTON, 0);
        else g.FillRect(x, y, BUTTON_W, BUTTON_H, focus ? COLOR_FOCUS : COLOR_BUTTON);
        g.DrawString(caption, x + BUTTON_W / 2, y + BUTTON_H / 2, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, window.Length > 0 ? COLOR_CAPTION : Graphics.WHITE);
    }
}
