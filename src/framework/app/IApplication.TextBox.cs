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
    public const int GUI_MODE_DIALOG = 2;

    private const int ResultOk = 1, ResultCancel = 2;
    private const int SelectField = 0, SelectNegative = 1, SelectPositive = 2;
    private const int LongestText = 128;

    private const int BOX_W = 220, BoxH = 92, Padding = 10, FieldW = BOX_W - 2 * Padding, FieldH = 18, BUTTON_W = 80, BUTTON_H = 20, TextX = 4;

    private int guiMode_, guiSelect_, guiResult_;
    private string inputTitle_ = "", inputPositive_ = "OK", inputNegative_ = "Cancel";
    private TextField field_ = new("", LongestText);

    public bool IsGuiOpen => guiMode_ != GUI_MODE_NONE;

    public string GetGUI_InputText() => field_.Text;

    /// <summary>1 when the text was accepted, 2 when it was given up.</summary>
    public int GetGUI_Result() => guiResult_;

    public void StartGUI_Input(string title, string text, int mode, string positive, string negative, int maxLength)
    {
        inputTitle_ = title.Replace("<br>", "\n");
        field_ = new TextField(text, maxLength > 0 ? Math.Min(maxLength, LongestText) : LongestText) { Refused = OnTextFull, CanShow = Font.HasLetter };
        // Whoever opens the box wants another text. So the old one is selected, and the first letter replaces it.
        field_.SelectAll();
        pointed_ = null;
        (inputPositive_, inputNegative_) = (positive, negative);
        guiMode_ = GUI_MODE_INPUT;
        guiSelect_ = SelectField;
        guiResult_ = 0;
        // Remembers the frame, so that the press that opened the box doesn't also close it.
        guiFrame_ = guiBegin_ = totalFrames_;
        Canvas.GetInstance().resetJoystickState();
        Canvas.GetInstance().DropInput();
        (int x, int y) = GetBoxPosition();
        int scale = GetBoxScale();
        if (Platform.HasHost) Platform.Host.Input.BeginText((x + Padding) * scale, (y + FieldY) * scale, FieldW * scale, FieldH * scale);
    }

    /// <summary>Called when the box refuses a letter: there's no more room, or the game can't show the letter.</summary>
    protected virtual void OnTextFull() { }

    /// <summary>True once the box has closed.</summary>
    public bool IsEndGUI() => !IsGuiOpen || UpdateGUI();

    /// <summary>Gives the box this frame's input; true when that closes it.</summary>
    public bool UpdateGUI()
    {
        if (!IsGuiOpen) return false;
        if (guiFrame_ == totalFrames_) return false;
        guiFrame_ = totalFrames_;
        foreach (InputEvent e in KInput.TypedEvents)
            if (HandleGUI(e)) return true;
        return HandlePad();
    }

    private int guiFrame_ = -1, guiBegin_;
    /// <summary>
    /// Whether a press may answer the box. Right after it has opened, a press may still be meant for what opened it. Once the player has typed something
    /// every press counts.
    /// </summary>
    private bool HearsAnswer => totalFrames_ - guiBegin_ >= surface.PressJudge.DecisionUpdates;
    private bool isSelecting_;
    /// <summary>Where the pointer has touched the text, and whether it selects. The next drawing finds the letter at that place.</summary>
    private (float X, bool Extends)? pointed_;

    /// <summary>On a gamepad up and down choose the last letter, right adds one and left takes it away.</summary>
    private bool HandlePad()
    {
        var canvas = Canvas.GetInstance();
        if (guiMode_ == GUI_MODE_INPUT) WriteByPad(canvas);
        bool isA = canvas.GetJoystickUp(Canvas.JOYSTICK_INDEX_A);
        if (guiMode_ == GUI_MODE_DIALOG)
        {
            if (canvas.GetJoystickDown(Canvas.JOYSTICK_INDEX_Right)) MoveMessageButton(1);
            if (canvas.GetJoystickDown(Canvas.JOYSTICK_INDEX_Left)) MoveMessageButton(-1);
            if (isA || canvas.GetJoystickUp(Canvas.JOYSTICK_INDEX_B)) CancelGUI_Dialog();
        }
        else if (isA || canvas.GetJoystickUp(Canvas.JOYSTICK_INDEX_B)) CloseGUI(isA == canvas.GetJoystickKeyCancel() ? ResultOk : ResultCancel);
        return !IsGuiOpen;
    }

    private void WriteByPad(Canvas canvas)
    {
        int pressed = Array.FindIndex(cross_, canvas.GetJoystickDown);
        if (pressed < 0) return;
        // Typing replaces the selected text. A press on the gamepad should change only one letter, so it first ends the selection.
        if (field_.SelectionStart < field_.SelectionEnd) field_.MoveTo(field_.SelectionEnd, extends: false);
        switch (cross_[pressed])
        {
            case Canvas.JOYSTICK_INDEX_Up: TurnLetter(1); break;
            case Canvas.JOYSTICK_INDEX_Down: TurnLetter(-1); break;
            case Canvas.JOYSTICK_INDEX_Right: AddLetter(0); break;
            case Canvas.JOYSTICK_INDEX_Left: field_.EraseBack(); break;
        }
    }

    private static readonly int[] cross_ =
        [Canvas.JOYSTICK_INDEX_Up, Canvas.JOYSTICK_INDEX_Down, Canvas.JOYSTICK_INDEX_Right, Canvas.JOYSTICK_INDEX_Left];

    private const string Letters = "abcdefghijklmnopqrstuvwxyz '-";

    /// <summary>A new word begins with a capital.</summary>
    private void AddLetter(int letter)
    {
        string before = field_.Text[..field_.SelectionStart];
        field_.Insert((before == "" || before[^1] == ' ' ? char.ToUpperInvariant(Letters[letter]) : Letters[letter]).ToString());
    }

    private void TurnLetter(int step)
    {
        int letter = field_.Caret == 0 ? -1 : Letters.IndexOf(char.ToLowerInvariant(field_.Text[field_.Caret - 1]));
        if (letter < 0)
        {
            AddLetter(0);
            return;
        }
        field_.EraseBack();
        AddLetter((letter + step + Letters.Length) % Letters.Length);
    }

    private bool HandleGUI(in InputEvent e)
    {
        if (guiMode_ == GUI_MODE_DIALOG) return HandleMessageBox(e);
        if (e.IsPress) return TouchGUI(e);
        if (e.Kind is InputKind.MouseMove or InputKind.TouchMove && isSelecting_) pointed_ = (ToBox(e).X - Padding - TextX, true);
        if (e.Kind is InputKind.MouseUp or InputKind.TouchUp or InputKind.TouchCancel) isSelecting_ = false;
        bool composing = field_.Composition != "";
        if (e.Kind == InputKind.KeyDown && !composing)
            switch ((KeyCode)e.Code)
            {
                // The key that opened the box may still be held and repeat.
                case KeyCode.Return or KeyCode.KeypadEnter when KInput.GetKeyDown((KeyCode)e.Code) && HearsAnswer:
                    CloseGUI(guiSelect_ == SelectNegative ? ResultCancel : ResultOk);
                    return true;
                case KeyCode.Escape:
                    CloseGUI(ResultCancel);
                    return true;
                case KeyCode.UpArrow:
                    guiSelect_ = SelectField;
                    return false;
                // Down leads to the button that accepts: whoever has written something wants to keep it.
                case KeyCode.DownArrow:
                    guiSelect_ = SelectPositive;
                    return false;
                case KeyCode.Tab:
                    guiSelect_ = guiSelect_ switch { SelectField => SelectPositive, SelectPositive => SelectNegative, _ => SelectField };
                    return false;
                case KeyCode.LeftArrow when guiSelect_ != SelectField:
                    guiSelect_ = SelectNegative;
                    return false;
                case KeyCode.RightArrow when guiSelect_ != SelectField:
                    guiSelect_ = SelectPositive;
                    return false;
            }
        field_.Handle(e);
        if (e.Kind == InputKind.Text) (guiSelect_, guiBegin_) = (SelectField, totalFrames_ - surface.PressJudge.DecisionUpdates);
        return false;
    }

    /// <summary>The middle of one of the box's two buttons, in pixels of the game's screen: tests press there.</summary>
    internal (float X, float Y) GetGUI_ButtonPlace(bool accepts)
    {
        (int x, int y) = GetBoxPosition();
        return ((x + (accepts ? BOX_W - Padding - BUTTON_W / 2 : Padding + BUTTON_W / 2)) * GetBoxScale(), (y + ButtonY + BUTTON_H / 2) * GetBoxScale());
    }

    private bool TouchGUI(in InputEvent e)
    {
        (float px, float py) = ToBox(e);
        if (IsIn(Padding, FieldY, FieldW, FieldH))
        {
            guiSelect_ = SelectField;
            isSelecting_ = true;
            pointed_ = (px - Padding - TextX, false);
        }
        else if (!HearsAnswer) return false;
        else if (IsIn(Padding, ButtonY, BUTTON_W, BUTTON_H)) CloseGUI(ResultCancel);
        else if (IsIn(BOX_W - Padding - BUTTON_W, ButtonY, BUTTON_W, BUTTON_H)) CloseGUI(ResultOk);
        return !IsGuiOpen;

        bool IsIn(int left, int top, int width, int height) => px >= left && px < left + width && py >= top && py < top + height;
    }

    private (float X, float Y) ToBox(in InputEvent e)
    {
        int scale = GetBoxScale();
        (int x, int y) = GetBoxPosition();
        return (e.X / scale - x, e.Y / scale - y);
    }

    /// <summary>Closes the box: a text is given up, a message is answered with its chosen button. Also called when the player closes the window.</summary>
    public void CancelGUI_Dialog()
    {
        if (IsGuiOpen) CloseGUI(guiMode_ == GUI_MODE_DIALOG ? buttonResults_[guiSelect_] : ResultCancel);
    }

    private void CloseGUI(int result)
    {
        guiResult_ = result;
        guiMode_ = GUI_MODE_NONE;
        ImeComposition = false;
        if (Platform.HasHost) Platform.Host.Input.EndText();
        // The key or tap that closed the box doesn't reach the game.
        Canvas.GetInstance().DropInput();
    }

    private const int FieldY = 34, ButtonY = BoxH - Padding - BUTTON_H;

    private static int GetBoxScale() => ScreenArea.Current.Scale;

    private (int X, int Y) GetBoxPosition() => ((GetWidth() / GetBoxScale() - BOX_W) / 2, (GetHeight() / GetBoxScale() - GetGuiHeight()) / 3);

    private int GetGuiHeight() => guiMode_ == GUI_MODE_DIALOG ? messageHeight_ : BoxH;
}
