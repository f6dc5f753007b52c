/*
 * Asks the player something in a window centred on the screen and keeps the answer in a static
 * field. Start pushes the form; the constructor has by then made the buttons and measured the
 * window. Update reads the keys and the mouse until Decide or Back stores an answer and sets end_,
 * and the following Update pops the form. Draw places the buttons through the same
 * GetButtonPosition that the mouse test uses, and adds their touch areas. Finish releases the text
 * layout and then tells the owner.
 */
using lumet.tarn.io;
using lumet.tarn.type;

namespace lumet.tarn.form;

/// <summary>The framework's message box: a title, a message and one to several buttons. <see cref="Dialog"/> shows itself through it.</summary>
public class DialogForm : LibraryFormBase
{
    public const int FRAME_MAX = 24;
    public const int TITLE_H = 21;
    public const int BUTTON_H = 21;
    public const int DEFAULT_WINDOW_W = 200;
    public const int BUTTON_PADING = 6;

    private const int ResultOpen = -99;
    private const int ResultBack = -1;
    private const int AutoLineSpace = -1;
    /// <summary>Height of a dialog with its buttons in one row, without its message.</summary>
    private const int BaseH = 58;

    /// <summary>The answer of the last dialog; −99 while one is open.</summary>
    public static int dialogResult_;

    /// <summary>The dialog object that gets the answer.</summary>
    private Dialog? owner_;
    private int frame_;
    private bool end_;
    private bool bgDraw_ = true;
    private readonly bool cmdsVertical_;
    private int result_ = ResultOpen;
    private readonly string? title_;
    private string message_;
    private TextLayout? textLay_;
    private readonly int buttonWidth_;
    /// <summary>
    /// Runs parallel to buttonTexts_: one index gives a button's label and its answer.
    /// </summary>
    private int[] buttonResults_;
    private string[] buttonTexts_;
    private readonly int[] windowSize_ = new int[2];
    private readonly int[] messageSize_ = new int[2];
    private int removeCount_;
    private Point mousePos_ = Point.Null;

    public DialogForm(int type, string? title, string? message, string? cmds, bool cmdsVertical) : base(FORMID_DIALOG)
    {
        // Dialogs share this field, so building a new one wipes the last answer; read it before
        // then.
        dialogResult_ = ResultOpen;
        title_ = title;
        message_ = message ?? "";
        cmdsVertical_ = cmdsVertical;
        (buttonTexts_, buttonResults_) = MakeButtons(type, cmds);
        int count = buttonTexts_.Length;
        // Buttons in a row share 198 units, less 6 for each: two get (198 − 12) / 2 = 93, three
        // get 60.
        buttonWidth_ = cmdsVertical ? 192 : count > 1 ? Math.Min(100, (198 - BUTTON_PADING * count) / count) : 100;
        int lineSpace = GetLineSpace();
        // One line gives 58 + 1 * (6 + 12) = 76, six lines give 58 + 6 * (4 + 12) = 154. The
        // buttons must be made before this, since stacked ones count in the base height.
        int height = GetBaseHeight() + GetLineCount() * (lineSpace + 12);
        if (IApplication.GetCurrentApp() != null)
        {
            var (screenW, screenH) = GetScreenSize();
            // The limit keeps a long message's window within the screen; ResizeWindow takes the
            // loss from the message area, not from the buttons.
            height = Math.Min(height, screenH - (screenW > screenH ? 20 : 60));
        }
        ResizeWindow(DEFAULT_WINDOW_W, height, lineSpace);
    }

    internal static (string[] Texts, int[] Results) MakeButtons(int type, string? cmds)
    {
        // For the types with fixed answers, cmds changes the labels but not the results, so it
        // must name as many buttons as the type has.
        string[]? texts = cmds?.Split(',');
        switch (type)
        {
            case Dialog.DIALOG_YESNO:
                return (texts ?? [LT("はい"), LT("いいえ")], [Dialog.BUTTON_YES, Dialog.BUTTON_NO]);
            case Dialog.DIALOG_YESNOCANCEL:
                return (texts ?? [LT("はい"), LT("いいえ"), LT("中止")], [Dialog.BUTTON_YES, Dialog.BUTTON_NO, Dialog.BUTTON_CANCEL]);
            case Dialog.DIALOG_INFO or Dialog.DIALOG_WARNING or Dialog.DIALOG_ERROR:
                return (texts ?? [LT("了解")], [Dialog.BUTTON_OK]);
        }
        if (texts == null) return ([LT("了解")], [Dialog.BUTTON_OK]);
        int[] results = new int[texts.Length];
        // Free buttons answer with their position: three texts give 0, 1 and 2.
        for (int i = 0; i < results.Length; i++) results[i] = i;
        return (texts, results);
    }

    /// <summary>Shows a dialog above everything else.</summary>
    public static void Start(int type, string? title, string? message, string? cmds, int firstChoice = 0, Dialog? owner = null) =>
        IApplication.GetCurrentApp()?.GetFormManager()?.Push(new DialogForm(type, title, message, cmds, cmdsVertical: false)
        {
            FirstChoice = firstChoice,
            owner_ = owner
        });

    public static int GetResult() => dialogResult_;

    /// <summary>The answer that is selected at first, by default the first button. Where that answer loses something, choose another one.</summary>
    public int FirstChoice { get; init; }

    public override bool IsAsking => buttonTexts_.Length > 1;

    public void SetDrawBG(bool draw) => bgDraw_ = draw;

    /// <summary>
    /// An empty message still counts as one line, so GetLineSpace never divides by zero.
    /// </summary>
    private int GetLineCount() => message_.Replace("<br>", "\n").Split('\n').Length;
    private int GetLineSpace() => Math.Clamp(24 / GetLineCount(), 1, 6);
    private int GetBaseHeight() => cmdsVertical_ ? buttonTexts_.Length * BUTTON_H + 37 : BaseH;

    public void ResizeWindow(int windowW, int windowH, int lineSpace)
    {
        if (lineSpace == AutoLineSpace) lineSpace = GetLineSpace();
        windowSize_[0] = windowW;
        windowSize_[1] = windowH;
        messageSize_[0] = windowW - 16;
        messageSize_[1] = windowH - GetBaseHeight();
        // The layout belongs to this form and is rebuilt for each new size or message, so the old
        // one must be released first.
        textLay_?.Dispose();
        textLay_ = new TextLayout(autoScale: true, localizeFontEnable: true);
        textLay_.SetSize(messageSize_[0], messageSize_[1]);
        textLay_.SetLineSpace(lineSpace);
        textLay_.SetColor(ColorText);
        textLay_.SetText(message_);
        textLay_.Flush();
    }

    public override bool Init()
    {
        base.Init();
        // FirstChoice is an answer, not a position, and is set after the constructor has run, so
        // it's looked up here. An answer that no button has gives −1, which becomes the first
        // button.
        select_ = Math.Max(Array.IndexOf(buttonResults_, FirstChoice), 0);
        frame_ = 0;
        // Update asks for this label by its text, so both places must change together.
        SetSoftLabel("", "戻る", null, null);
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        textLay_?.Dispose();
        textLay_ = null;
        buttonResults_ = [];
        buttonTexts_ = [];
        owner_?.Finish();
        return true;
    }

    public override bool Update()
    {
        base.Update();
        // The form lives for one more Update after the answer. Returning here keeps keys from
        // changing that answer.
        if (end_)
        {
            Pop();
            return true;
        }
        frame_ = (frame_ + 1) % FRAME_MAX;
        if (buttonTexts_.Length > 1) MoveSelection();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            Decide();
            return true;
        }
        if (Config.APPLI_TYPE == Config.APPLITYPE_STEAM && canvas_.CheckKeyPulse(Canvas.KEY_0)) CountReset();
        if (IsPushSoftLabel("戻る", 0)) Back();
        return true;
    }

    private void MoveSelection()
    {
        int count = buttonTexts_.Length;
        // Adding count − 1 steps back without going negative: with three buttons, 0 becomes (0 + 3
        // − 1) % 3 = 2.
        if (canvas_.CheckKeyRepeat(cmdsVertical_ ? Canvas.KEY_UP : Canvas.KEY_LEFT)) select_ = (select_ + count - 1) % count;
        if (canvas_.CheckKeyRepeat(cmdsVertical_ ? Canvas.KEY_DOWN : Canvas.KEY_RIGHT)) select_ = (select_ + 1) % count;
        // The mouse is read after the keys, so a cursor resting on a button overrides the step
        // just made.
        mousePos_ = view_?.GetMouseCursor() ?? Point.Null;
        if (mousePos_.IsEmpty) return;
        var (x, y) = GetWindowPosition();
        for (int i = 0; i < count; i++)
        {
            var (bx, by) = GetButtonPosition(i, x, y);
            if (mousePos_.X >= bx && mousePos_.X < bx + buttonWidth_ && mousePos_.Y >= by && mousePos_.Y < by + (cmdsVertical_ ? BUTTON_H : 16)) select_ = i;
        }
    }

    /// <summary>Ten presses of the key 0 erase all saves; from the fifth on the dialog says so.</summary>
    private void CountReset()
    {
        removeCount_++;
        // Presses five to nine count down from 5 to 1, the tenth erases, and later ones do
        // nothing. The count isn't reset while the form lives.
        if (removeCount_ is < 5 or > 10) return;
        if (removeCount_ == 10)
        {
            var store = RecordStore.OpenRecordStore(0);
            store.RemoveAllRecord();
            store.CloseRecordStore();
            message_ = "セーブデータを削除しました";
        }
        else message_ = "セーブデータ削除まで\nあと " + (10 - removeCount_) + "回";
        // The window keeps its size; the line space is worked out again because the new message
        // may have another number of lines.
        ResizeWindow(windowSize_[0], windowSize_[1], AutoLineSpace);
    }

    public void Decide()
    {
        result_ = dialogResult_ = buttonResults_[select_];
        end_ = true;
    }

    public void Back()
    {
        result_ = dialogResult_ = ResultBack;
        end_ = true;
    }

    private (int X, int Y) GetWindowPosition()
    {
        var (screenW, screenH) = GetScreenSize();
        return ((screenW - windowSize_[0]) / 2, (screenH - windowSize_[1]) / 2);
    }

    private (int X, int Y) GetButtonPosition(int index, int x, int y)
    {
        int count = buttonTexts_.Length;
        // "No" stands on the left, as in the game's own questions.
        if (!cmdsVertical_ && buttonResults_ is [Dialog.BUTTON_YES, Dialog.BUTTON_NO]) index = 1 - index;
        int middle = x + (windowSize_[0] - buttonWidth_) / 2;
        // In a row of two in a window 200 wide, places 0 and 1 lie at x + 53 − 49 = x + 4 and x +
        // 103. Stacked buttons grow upwards from the bottom: the last one has the same y as a row
        // would.
        return cmdsVertical_
            ? (middle, y + BUTTON_H + windowSize_[1] + 1 - (count * BUTTON_H + BUTTON_H) + BUTTON_H * index)
            : (middle - (count - 1) * (buttonWidth_ + BUTTON_PADING) / 2 + index * (buttonWidth_ + BUTTON_PADING), y + windowSize_[1] + 1 - BUTTON_H);
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        // Leaving before PushOrigin keeps each push paired with its pop.
        if (end_) return;
        g.PushOrigin(0, 0, concat: false);
        if (bgDraw_) DrawShade(g, 192);
        var (x, y) = GetWindowPosition();
        DrawWindow(g, x, y, windowSize_[0], windowSize_[1], title_);
        textLay_?.Draw(g, x + 8, y + 31);
        for (int i = 0; i < buttonTexts_.Length; i++) DrawButton(g, i, x, y);
        if (buttonTexts_.Length <= 1) AddTouch(ID_DLGCMD, null);
        g.PopOrigin();
    }

    private void DrawButton(Graphics g, int index, int x, int y)
    {
        var (bx, by) = GetButtonPosition(index, x, y);
        DrawCommand(g, bx, by, buttonWidth_, buttonTexts_[index], index == select_);
        int last = buttonTexts_.Length - 1;
        if (last < 1) return;
        // The value carries the index in the button arrays, not the place on screen, so swapping
        // Yes and No doesn't change what a touch selects.
        int value = VALUE_SELECT | index;
        // Stacked areas touch without overlapping: the first runs from by − 14 to by + 19, where
        // the second begins. The first and last reach 12 units further outwards.
        if (cmdsVertical_)
            AddTouch(ID_DLGCMD, bx, by - 2 - (index == 0 ? 12 : 0), buttonWidth_, index == 0 || index == last ? 33 : BUTTON_H, value);
        else AddTouch(ID_DLGCMD, bx, by - 12, buttonWidth_, 40, value);
    }

    // Offered, but not used by this game.

    public static bool IsEnd() => FormManagerBase.GetInstance()?.GetTopForm()?.GetId() != FORMID_DIALOG;
}
