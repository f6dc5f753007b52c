using lumet.host;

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

    private const int BOX_W = 220, BOX_H = 92, PADDING = 10, FIELD_W = BOX_W - 2 * PADDING, FIELD_H = 18, BUTTON_W = 80, BUTTON_H = 20, TEXT_X = 4;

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
        // Who opens the box wants another text: the first letter takes the place of the old one.
        field_.SelectAll();
        pointed_ = null;
        (inputPositive_, inputNegative_) = (positive, negative);
        guiMode_ = GUI_MODE_INPUT;
        guiSelect_ = SELECT_FIELD;
        guiResult_ = 0;
        // The key or button that opened it doesn't answer it.
        guiFrame_ = totalFrames_;
        Canvas.GetInstance().resetJoystickState();
        Canvas.GetInstance().DropInput();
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
        foreach (InputEvent e in KInput.TypedEvents)
            if (HandleGUI(e))
                return true;
        return HandlePad();
    }

    private int guiFrame_ = -1;
    private bool isSelecting_;
    /// <summary>Where the pointer has touched the text, and whether it selects. Drawing finds the letter.</summary>
    private (float X, bool Extends)? pointed_;

    /// <summary>With a gamepad the text can only be taken as it is, or left.</summary>
    private bool HandlePad()
    {
        Canvas canvas = Canvas.GetInstance();
        bool isA = canvas.GetJoystickUp(Canvas.JOYSTICK_INDEX_A);
        if (isA || canvas.GetJoystickUp(Canvas.JOYSTICK_INDEX_B)) CloseGUI(isA == canvas.GetJoystickKeyCancel() ? RESULT_OK : RESULT_CANCEL);
        return !IsGuiOpen;
    }

    private bool HandleGUI(in InputEvent e)
    {
        if (e.Kind is InputKind.MouseDown or InputKind.TouchDown) return TouchGUI(e);
        if (e.Kind is InputKind.MouseMove or InputKind.TouchMove && isSelecting_) pointed_ = (ToBox(e).X - PADDING - TEXT_X, true);
        if (e.Kind is InputKind.MouseUp or InputKind.TouchUp or InputKind.TouchCancel) isSelecting_ = false;
        bool composing = field_.Composition != "";
        if (e.Kind == InputKind.KeyDown && !composing)
            switch ((KeyCode)e.Code)
            {
                // The key that opened the box may still be held and repeat.
                case KeyCode.Return or KeyCode.KeypadEnter when KInput.GetKeyDown((KeyCode)e.Code):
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
        (float px, float py) = ToBox(e);
        if (IsIn(PADDING, FIELD_Y, FIELD_W, FIELD_H))
        {
            guiSelect_ = SELECT_FIELD;
            isSelecting_ = true;
            pointed_ = (px - PADDING - TEXT_X, false);
        }
        else if (IsIn(PADDING, BUTTON_Y, BUTTON_W, BUTTON_H)) CloseGUI(RESULT_CANCEL);
        else if (IsIn(BOX_W - PADDING - BUTTON_W, BUTTON_Y, BUTTON_W, BUTTON_H)) CloseGUI(RESULT_OK);
        return !IsGuiOpen;

        bool IsIn(int left, int top, int width, int height) => px >= left && px < left + width && py >= top && py < top + height;
    }

    private static (float X, float Y) ToBox(in InputEvent e)
    {
        IApplication app = GetCurrentApp()!;
        int scale = app.GetBoxScale();
        (int x, int y) = app.GetBoxPosition();
        ScreenArea area = ScreenArea.Current;
        return ((e.X - area.X) / scale - x, (e.Y - area.Y) / scale - y);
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
        ImeComposition = false;
        if (Platform.HasHost) Platform.Host.Input.EndText();
        // The key or tap that closed it is done with.
        Canvas.GetInstance().DropInput();
    }

    private const int FIELD_Y = 34, BUTTON_Y = BOX_H - PADDING - BUTTON_H;

    private int GetBoxScale() => Math.Max(1, Math.Min(GetWidth(), GetHeight()) / 240);

    private (int X, int Y) GetBoxPosition() => ((GetWidth() / GetBoxScale() - BOX_W) / 2, (GetHeight() / GetBoxScale() - BOX_H) / 3);
}
