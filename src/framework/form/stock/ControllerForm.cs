/*
 * Runs the keyboard settings as two nested state machines. state_ tells the screen, and within the
 * key list subState_ goes from choosing a command to pressing a new key, pressing it once more and
 * the end, then back to choosing. SetState picks the screen before Init sets the labels; after
 * that, Update reads the mouse and hands over to the code for the state. Bindings are read and
 * written through KeyConfig, while the form holds the choice and the keys in question. select_ is
 * a row in the list but a type on the keyboard screen, so SetState sets it anew at each switch.
 */
using lumet.host;
using lumet.tarn.surface;
using lumet.tarn.type;

namespace lumet.tarn.form;

/// <summary>Shows which key does what and lets the player change it; explains the cursor that gamepads move.</summary>
public partial class ControllerForm : LibraryFormBase
{
    public const int STATE_CURSOR_EXPLAIN = 0, STATE_KEYBOARD_TYPE = 1, STATE_KEY_CONFIG = 2;
    public const int PAGE_KEYBOARD = 0, PAGE_GAMEPAD = 1, PAGE_END = 2;
    public const int COLOR_BLACK = unchecked((int)0xFF1E1E1E), COLOR_SLOT_FRAME = unchecked((int)0xFF43617B), COLOR_SLOT_SELECT = unchecked((int)0xFF30B5EC);
    public const string SOFTLABEL_BACK = "戻る", SOFTLABEL_RESET = "リセット", SOFTLABEL_REMOVE = "解除", SOFTLABEL_NUMBER = "104/109";
    public const string KEYCONFIG_RESET_QUESTION = "キー設定をリセットしてもよろしいですか？", KEYCONFIG_RESET_OK = "キー設定をリセットしました。", KEYCONFIG_TITLE = "キーボード",
        KEYCONFIG_BUTTON_NG = "このキーは使用できません", KEYCONFIG_BUTTON_READY = "変更したいキーを押してください。",
        KEYCONFIG_BUTTON_ONEMORE = "もう一度同じキーを押してください。<br>(違うキーを押すとキャンセルします)",
        KEYCONFIG_MORE = "Keys of the map …", KEYCONFIG_OTHERS = "Other keys …", CURSOR_MODE_EXPLAIN = "スティックでカーソルを動かし、<br>決定ボタンで押します。";
    public const int CONTROLLER_ICON_KEYBOARDCONFIG = 20250905, CONTROLLER_ARROW_KEYBOARDMAPPING_L = 20260114, CONTROLLER_ARROW_KEYBOARDMAPPING_R = 20260115;

    /// <summary>What the configuration waits for: a command, its new key, the same key once more, the end.</summary>
    private const int Choose = 0, Press = 1, Confirm = 2, Done = 3;
    private const int Turn = 4;

    private static int FRAME_MAX = 20;

    private int state_, subState_, frame_, angle_;
    /// <summary>Whether the game's own commands are shown, which have a page of their own.</summary>
    private bool showsGame_;
    private KeyCode keyOld_, keyNew_;
    private string? warningMessage_;
    private DialogForm? dialogForm_;
    private Point mousePos_ = Point.Null;

    public override int Face => showsGame_ ? 1 : 0;

    /// <summary>
    /// Commands above COMMAND_RESET get the second page. If COMMAND_RESET were 10 and CommandsNum
    /// 15, the first page would have 12 rows, for commands 0 to 10 and the way on, and the second 5
    /// rows, for 11 to 14 and the way back.
    /// </summary>
    private static bool HasTwoPages => KeyConfig.CommandsNum > KeyConfig.COMMAND_RESET + 1;

    /// <summary>How many rows the page has. Where there are two pages, the last row of each leads to the other page.</summary>
    private int Rows => !HasTwoPages ? KeyConfig.CommandsNum : showsGame_ ? KeyConfig.CommandsNum - KeyConfig.COMMAND_RESET : KeyConfig.COMMAND_RESET + 2;

    private bool LeadsOn(int row) => HasTwoPages && row == Rows - 1;

    /// <summary>
    /// The row that leads on has no command: for it this gives the first number of the other page
    /// or one past the end, so LeadsOn has to be asked before the number is used.
    /// </summary>
    private int GetCommand(int row) => showsGame_ ? KeyConfig.COMMAND_RESET + 1 + row : row;

    private int Chosen => GetCommand(select_);

    public ControllerForm(int state) : base(FORMID_CONTROLLER) => SetState(state);

    public static void OpenKeyboardConfig() => FormManagerBase.GetInstance()?.Push(new ControllerForm(STATE_KEY_CONFIG));

    public void SetState(int state)
    {
        (state_, subState_, keyOld_, keyNew_) = (state, Choose, KeyCode.None, KeyCode.None);
        // showsGame_ is left alone, so coming back from the keyboard types shows the page of keys
        // that was open before.
        select_ = state == STATE_KEYBOARD_TYPE ? KeyConfig.GetKeyboardType() : 0;
    }

    public override bool Init()
    {
        base.Init();
        // frame_ runs through one cycle in as many Updates as the target rate. A rate below 1
        // gives 20, which also keeps the modulo in Update from dividing by zero.
        FRAME_MAX = formManager_!.GetTargetFps() is var fps and >= 1 ? fps : 20;
        (frame_, angle_, warningMessage_, dialogForm_, mousePos_) = (0, 0, null, null, Point.Null);
        if (state_ == STATE_KEY_CONFIG) SetSoftLabel_KeyConfig();
        else SetSoftLabel("", SOFTLABEL_BACK, null, null);
        return true;
    }

    private void SetSoftLabel_KeyConfig() =>
        SetSoftLabel(subState_ switch { Choose => KeyConfig.GetKeyboardName(), Press => SOFTLABEL_REMOVE, _ => "" }, SOFTLABEL_BACK, null, null);

    public override bool Update()
    {
        base.Update();
        frame_ = (frame_ + 1) % FRAME_MAX;
        angle_ = (angle_ + Turn) % 360;
        mousePos_ = view_?.GetMouseCursor() ?? Point.Null;
        switch (state_)
        {
            case STATE_CURSOR_EXPLAIN:
                if (!canvas_.IsScreenCursor() || canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || IsPushSoftLabel(SOFTLABEL_BACK, 0)) Pop();
                break;
            case STATE_KEYBOARD_TYPE: UpdateKeyboardType(); break;
            case STATE_KEY_CONFIG: UpdateKeyConfig(); break;
        }
        return true;
    }

    private void UpdateKeyboardType()
    {
        // The buttons for the types of keyboard stand in two rows of two.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP) || canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ ^= 2;
        // Flipping bit 1 changes the row and bit 0 the column, as from 1 to 3 and from 1 to 0,
        // which matches the places from GetTypePlace.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) || canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) select_ ^= 1;
        // This comes after the arrow keys, so a pointer resting on a button wins over them.
        for (int i = 0; i < KeyConfig.KEYBOARD_TYPE_END; i++)
            if (IsUnderMouse(GetTypePlace(i), TypeW, TypeH)) select_ = i;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Choosing the type in use leaves the bindings alone, whereas a change of type is
            // followed by ResetKeyboard.
            if (select_ == KeyConfig.GetKeyboardType()) return;
            KeyConfig.SetKeyboardType(select_, save: true);
            KeyConfig.ResetKeyboard();
        }
        else if (IsPushSoftLabel(SOFTLABEL_NUMBER, 0)) KeyConfig.ChangeKeyboardNumber();
        else if (IsPushSoftLabel(SOFTLABEL_BACK, 0))
        {
            SetState(STATE_KEY_CONFIG);
            SetSoftLabel_KeyConfig();
        }
    }

    /// <summary>
    /// The right and lower edges are excluded, so a pointer where two rows meet hits just one: row
    /// 0 covers 13 pixels, and the next belongs to row 1.
    /// </summary>
    private bool IsUnderMouse((int X, int Y) place, int w, int h) =>
        !mousePos_.IsEmpty && mousePos_.X >= place.X && mousePos_.X < place.X + w && mousePos_.Y >= place.Y && mousePos_.Y < place.Y + h;

    private void UpdateKeyConfig()
    {
        // Only the question about the reset is remembered in dialogForm_; the notice after it
        // isn't, so nothing waits for its result. The return keeps the rest of this Update from
        // reading keys.
        if (dialogForm_ != null)
        {
            dialogForm_ = null;
            if (DialogForm.GetResult() == Dialog.BUTTON_YES)
            {
                KeyConfig.ResetKeyboard();
                Show(Dialog.DIALOG_INFO, KEYCONFIG_RESET_OK);
            }
            return;
        }
        switch (subState_)
        {
            case Choose: ChooseCommand(); break;
            case Press: TakeKey(); break;
            case Confirm: ConfirmKey(); break;
            // This step reads no key, which leaves one Update between the press that ended the
            // question and the next choice. The old and new keys and the warning are cleared here
            // for each way out.
            case Done:
                (keyOld_, keyNew_, warningMessage_) = (KeyCode.None, KeyCode.None, null);
                Go(Choose);
                break;
        }
    }

    private void Go(int subState)
    {
        subState_ = subState;
        SetSoftLabel_KeyConfig();
    }

    private DialogForm Show(int type, string text)
    {
        var dialog = new DialogForm(type, LT("メッセージ"), LT(text), null, cmdsVertical: false) { FirstChoice = Dialog.BUTTON_NO };
        dialog.SetDrawBG(false);
        Push(dialog);
        return dialog;
    }

    private void ChooseCommand()
    {
        // Adding Rows keeps the sum from going negative: with 12 rows, up from row 0 gives 11 % 12
        // = 11.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + Rows - 1) % Rows;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % Rows;
        for (int i = 0; i < Rows; i++)
            if (IsUnderMouse(GetRowPlace(i), RowW, RowH)) select_ = i;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // This is asked before Chosen, which is no command of this page here. The other page
            // may be shorter, so the choice starts at its row 0.
            if (LeadsOn(select_))
            {
                (showsGame_, select_) = (!showsGame_, 0);
                return;
            }
            if (Chosen == KeyConfig.COMMAND_RESET)
            {
                dialogForm_ = Show(Dialog.DIALOG_YESNO, KEYCONFIG_RESET_QUESTION);
                return;
            }
            keyOld_ = KeyConfig.GetKeySetting(Chosen);
            Go(Press);
        }
        else if (IsPushSoftLabel(KeyConfig.GetKeyboardName(), 0))
        {
            SetState(STATE_KEYBOARD_TYPE);
            SetSoftLabel(SOFTLABEL_NUMBER, SOFTLABEL_BACK, null, null);
        }
        else if (IsPushSoftLabel(SOFTLABEL_BACK, 0)) Pop();
    }

    private static KeyCode FindPressedKey()
    {
        // Values come in ascending order, so the lowest wins when two keys go down at once. The
        // range leaves out None, Mouse0 and whatever lies above it.
        foreach (KeyCode key in Enum.GetValues<KeyCode>())
            if (key is > KeyCode.None and < KeyCode.Mouse0 && KInput.GetKeyDown(key)) return key;
        return KeyCode.None;
    }

    private void TakeKey()
    {
        // A refused key keeps the question open with a warning. That case is tested last, so a key
        // that works one of the labels does that instead. The old key is no change and is simply
        // ignored.
        KeyCode key = FindPressedKey();
        // A letter that also presses a button at the bottom can be chosen like any other. The button itself hears only keys that nobody can choose.
        if (key != KeyCode.None && KeyConfig.IsAvailableKey(key))
        {
            if (key == keyOld_) return;
            (keyNew_, warningMessage_) = (key, null);
            Go(Confirm);
        }
        else if (IsPushSoftLabel(SOFTLABEL_REMOVE, 0))
        {
            KeyConfig.SetKeySetting(Chosen, KeyCode.None, save: true, autoSwap: false);
            Go(Done);
        }
        else if (IsPushSoftLabel(SOFTLABEL_BACK, 0)) Go(Done);
        else if (key != KeyCode.None) (keyNew_, warningMessage_) = (key, KEYCONFIG_BUTTON_NG);
    }

    private void ConfirmKey()
    {
        KeyCode key = FindPressedKey();
        // keyNew_ is an available key by now, so an Update without a press, which gives None,
        // can't match it. A different key leads back to Press but isn't taken itself: it has to be
        // pressed again.
        if (key == keyNew_)
        {
            KeyConfig.SetKeySetting(Chosen, key, save: true, autoSwap: true);
            Go(Done);
        }
        else if (IsPushSoftLabel(SOFTLABEL_BACK, 0)) Go(Done);
        else if (key != KeyCode.None) Go(Press);
    }

    // Touches

    public override int GetTouchValue(int type, int index) =>
        (type & unchecked((int)0xFFFF0000)) == VALUE_BOOL ? KeyConfig.GetKeyboardNumber() : base.GetTouchValue(type, index);

    public override void SetTouchValue(int type, int value)
    {
        // The passed value isn't used: the switch calls the same method as the label for 104/109.
        if ((type & unchecked((int)0xFFFF0000)) == VALUE_BOOL) KeyConfig.ChangeKeyboardNumber();
        else base.SetTouchValue(type, value);
    }

    protected override bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { } component) return false;
        if (component.id == ID_SWITCH && e.type == TouchEvent.TYPE_UP) Set(component.value, component);
        else if (component.id == ID_DLGCMD) OnTouchDlgCmd(e.type, component.value, e);
        return false;
    }

    // Offered, but not used by this game.

    private static bool dispExplain;

    /// <summary>Explains the cursor that gamepads move, once in a run of the program.</summary>
    public static void StartExplain()
    {
        if (dispExplain) return;
        dispExplain = true;
        FormManagerBase.GetInstance()?.Push(new ControllerForm(STATE_CURSOR_EXPLAIN));
    }
}
