/*
 * Leads the player through five pages, held in page_: the warning, the locks, the last question,
 * the deletion and the farewell. Update reads the keys and moves on or back through ChangePage,
 * which sets the text, the default answer and whatever the page needs. Entering the deletion page
 * starts a worker that executes Run and reports through thState_; TakeResult picks that up in a
 * later Update and shows the farewell or asks for a retry.
 */
using System.Security.Cryptography;
using System.Text;
using java.lang;
using lumet.tarn.io;
using lumet.tarn.surface;
using lumet.tarn.system;

namespace lumet.tarn.form;

/// <summary>
/// Deletes the player's account, after four locks and two questions, so that nobody does it by accident: the server is told, then
/// all saves on this device go.
/// </summary>
public partial class AccountDeleteForm : LibraryFormBase, JRunnable
{
    public delegate void DeleteFunc();

    public const int FRAME_MAX = 24;
    public const int TYPE_GAME_ACCOUNT = 0;
    public const int PAGE_0_SELECT = 0, PAGE_1_FOURCORNERS = 1, PAGE_2_FINALANSWER = 2, PAGE_3_DELETE = 3, PAGE_4_EXIT = 4;
    public const int SELECT_YES = 0, SELECT_NO = 1;
    public const int RESLUT_NONE = -1, RESLUT_CANCEL = 0, RESLUT_DELETE = 1;
    public const int THMODE_DELETE = 0;
    public const int THSTATE_NONE = -1, THSTATE_RUN = 0, THSTATE_SUCCEED = 1, THSTATE_FAILURE = 2;

    private const int Locks = 4, CodeStart = 22, CodeLength = 16;

    public string TITLE_MESSAGE = "アカウント削除",
        PAGE_0_MESSAGE = "<co=ff0000>アカウントの削除</co>を行います。<br><br>ゲーム内の全データが削除され、<br>有償アイテムの権利も全て失います。<br>※削除後は<co=ff0000>復旧不可</co>となります<br><br>アカウントを削除しますか？",
        PAGE_1_MESSAGE = "四隅の<co=0000ff>ロックを解除</co>してから、<br>中央の<co=ff0000>削除ボタン</co>を押してください。",
        PAGE_2_MESSAGE = "最終確認です。<br><br>本当に<co=ff0000>アカウントを削除</co>してもよろしいですか？",
        PAGE_3_MESSAGE = "通信中",
        PAGE_4_MESSAGE = "アカウントの削除が完了しました。<br>ゲームを終了します。",
        PAGE_0_MESSAGE_PASSWORD = "Password:",
        PAGE_0_MESSAGE_DELETE_ID = "RequestID:";

    /// <summary>
    /// Draw registers its touch areas under these ids and OnTouchEvent compares with the same
    /// fields, so ids given to the constructor replace the defaults in both.
    /// </summary>
    private readonly int type_, TOUCH_ID_DLGCMD = ID_DLGCMD, TOUCH_ID_SWITCH = ID_SWITCH;
    private readonly string sendInfoOperationMode_ = "";
    private readonly string? sendInfoOther_;
    private readonly bool[] lock_ = new bool[Locks];
    private int frame_, page_, result_ = RESLUT_NONE, buttonWidth_;
    private int[] buttonResults_ = [];
    private string[] buttonTexts_ = [];
    private JThread? thread_;
    private int thMode_;
    /// <summary>
    /// StartThread sets this to run, the worker to success or failure, and TakeResult back to none.
    /// It's volatile, so the error fields that the worker wrote before it are visible once the
    /// failure is seen.
    /// </summary>
    private volatile int thState_ = THSTATE_NONE;
    private Exception? thException_;
    private string? thError_;
    private DialogForm? dialogForm_;

    /// <summary>What the game does once the player's account and records are deleted.</summary>
    public DeleteFunc? deleteFunc_;

    public AccountDeleteForm() : base(FORMID_ACCOUNT_DELETE) { }

    public AccountDeleteForm(int type, string operationMode, string? other, int touchDlgCmd, int touchSwitch) : this()
    {
        (type_, sendInfoOperationMode_, sendInfoOther_, TOUCH_ID_DLGCMD, TOUCH_ID_SWITCH) = (type, operationMode, other, touchDlgCmd, touchSwitch);
        SetButtons([LT("はい"), LT("いいえ")], [Dialog.BUTTON_YES, Dialog.BUTTON_NO]);
        ResizeWindow(WindowW, WindowH, LineSpace);
        ChangePage(PAGE_0_SELECT);
    }

    public override string ToString() => $"{nameof(AccountDeleteForm)}:{type_}/{page_}/{result_}" + (thError_ == null ? "" : " " + thError_);

    private void SetButtons(string[] texts, int[] results)
    {
        (buttonTexts_, buttonResults_) = (texts, results);
        // Two texts get (210 - 12) / 2 = 99 each; one would get 204 and is held to 100. An empty
        // array would divide by zero.
        buttonWidth_ = Math.Min(100, (210 - BUTTON_PADING * texts.Length) / texts.Length);
    }

    public override bool Init()
    {
        base.Init();
        frame_ = 0;
        SetSoftLabel("", "戻る", null, null);
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        textLay_?.Dispose();
        textLay_ = null;
        return true;
    }

    private void ChangePage(int page)
    {
        page_ = page;
        // The answer starts at no, so a select key pressed straight after a page change goes back,
        // not on.
        select_ = SELECT_NO;
        SetText(page switch
        {
            PAGE_0_SELECT => PAGE_0_MESSAGE,
            PAGE_1_FOURCORNERS => PAGE_1_MESSAGE,
            PAGE_2_FINALANSWER => PAGE_2_MESSAGE,
            PAGE_3_DELETE => PAGE_3_MESSAGE,
            _ => PAGE_4_MESSAGE,
        });
        switch (page)
        {
            case PAGE_1_FOURCORNERS:
                // The locks close each time the page is entered, also when the player comes back
                // from the last question.
                Array.Fill(lock_, value: true);
                break;
            case PAGE_3_DELETE:
                StartThread(THMODE_DELETE);
                break;
            case PAGE_4_EXIT:
                SetButtons([LT("了解")], [Dialog.BUTTON_OK]);
                // The single button has index 0; SELECT_NO would point past it.
                select_ = 0;
                SetSoftLabel("", "", null, null);
                break;
        }
    }

    public override bool Update()
    {
        base.Update();
        if (dialogForm_ != null)
        {
            // The remembered dialog is the retry question, whose answer is read now. Yes enters
            // the deletion page again and so starts a new worker; any other answer closes the form
            // with result_ still RESLUT_NONE.
            dialogForm_ = null;
            if (page_ == PAGE_3_DELETE)
            {
                if (DialogForm.GetResult() == Dialog.BUTTON_YES) ChangePage(PAGE_3_DELETE);
                else Pop();
            }
        }
        frame_ = (frame_ + 1) % FRAME_MAX;
        // The deletion page reads no keys, so the player can't leave it with them while the worker
        // runs.
        if (page_ != PAGE_3_DELETE)
        {
            MoveSelection();
            if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
            {
                if (page_ == PAGE_4_EXIT)
                {
                    result_ = RESLUT_DELETE;
                    formManager_!.RemoveAllForms();
                    return true;
                }
                if (select_ == SELECT_YES) ChangePage(page_ + 1);
                else GoBack();
            }
            else if (IsPushSoftLabel("戻る", 0)) GoBack();
        }
        TakeResult();
        return true;
    }

    private bool IsLocked => Array.Exists(lock_, isLocked => isLocked);

    /// <summary>Arrow keys choose the other answer. On the page with the locks they choose the button between them, once all locks are open.</summary>
    private void MoveSelection()
    {
        if (page_ == PAGE_4_EXIT || page_ == PAGE_1_FOURCORNERS && IsLocked) return;
        bool isAcross = canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) || canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT);
        // SELECT_NO is 1, so the XOR swaps 0 and 1 for left and right alike. On the page with the
        // locks select_ can only move to yes; until it does, the select key goes back.
        if (page_ != PAGE_1_FOURCORNERS) select_ ^= isAcross ? SELECT_NO : 0;
        else if (isAcross || canvas_.CheckKeyRepeat(Canvas.KEY_UP) || canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = SELECT_YES;
    }

    private void GoBack()
    {
        if (page_ == PAGE_0_SELECT)
        {
            result_ = RESLUT_CANCEL;
            Pop();
        }
        else ChangePage(page_ - 1);
    }

    // The worker

    private void StartThread(int thMode)
    {
        SetSoftLabel("", "", null, null);
        (thMode_, thState_, thException_, thError_) = (thMode, THSTATE_RUN, null, null);
        // The state is set to run before the thread starts; set afterwards, it could overwrite a
        // result that the worker had already reported.
        thread_ = new JThread(this);
        thread_.Start();
    }

    private void TakeResult()
    {
        int state = thState_;
        if (thMode_ != THMODE_DELETE || state is THSTATE_NONE or THSTATE_RUN) return;
        // Taken back to none, so that the next Update doesn't handle the same result again and
        // push a second dialog.
        thState_ = THSTATE_NONE;
        thException_ = null;
        if (state == THSTATE_SUCCEED) ChangePage(PAGE_4_EXIT);
        else Push(dialogForm_ = new DialogForm(Dialog.DIALOG_YESNO, LT("メッセージ"), LT("エラーが発生しました<br>リトライしますか？"), null, cmdsVertical: false));
    }

    public void Run()
    {
        try
        {
            // The server comes first: if this call throws, the records on the device stay. A
            // failure after the records are gone leads to the same retry question, and a retry
            // runs all the steps again.
            LumetBase.GetInstance()?.ConnectUser(sendInfoOperationMode_, sendInfoOther_);
            var store = RecordStore.OpenRecordStore(0);
            store.RemoveAllRecord();
            store.CloseRecordStore();
            // Called on the worker's thread before success is reported, so an exception in it
            // counts as a failure.
            deleteFunc_?.Invoke();
            thState_ = THSTATE_SUCCEED;
        }
        catch (Exception e)
        {
            (thException_, thError_) = (e, e.ToString());
            Log.Info("The account couldn't be deleted.", e);
            thState_ = THSTATE_FAILURE;
        }
        finally
        {
            thread_ = null;
        }
    }

    /// <summary>A code that the support asks for, made of the player's numbers.</summary>
    public static string MakePassword()
    {
        var client = LumetBase.GetInstance();
        byte[] numbers = Encoding.UTF8.GetBytes(client?.GetFriendId() + client?.GetUserId());
#pragma warning disable CA5350 // Nothing depends on its strength: it's a word to compare.
        byte[] digest = Config.DEBUG ? SHA1.HashData(numbers) : SHA256.HashData(numbers);
#pragma warning restore CA5350
        // Takes the hex digits 22 to 37. SHA-1 gives 40 digits and SHA-256 gives 64, so the cut
        // fits both, but Config.DEBUG changes the code for the same player.
        return Convert.ToHexStringLower(digest).Substring(CodeStart, CodeLength);
    }

    // Touches

    public override int GetTouchValue(int type, int index) =>
        (type & unchecked((int)0xFFFF0000)) == VALUE_BOOL ? lock_[index] ? 1 : 0 : base.GetTouchValue(type, index);

    public override void SetTouchValue(int type, int value)
    {
        // The high half of type tells the kind of value. For VALUE_BOOL, value is the index of the
        // lock to flip, so an open lock can be closed again.
        if ((type & unchecked((int)0xFFFF0000)) == VALUE_BOOL) lock_[value] = !lock_[value];
        else base.SetTouchValue(type, value);
    }

    protected override bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { } component) return false;
        if (component.id == TOUCH_ID_DLGCMD) OnTouchDlgCmd(e.type, component.value, e);
        else if (component.id == TOUCH_ID_SWITCH) OnTouchLock(e.type, component.value, e);
        return false;
    }

    private static void OnTouchLock(int type, int v, TouchEvent e)
    {
        if (type == TouchEvent.TYPE_UP) Set(v, e.component!);
    }
}
