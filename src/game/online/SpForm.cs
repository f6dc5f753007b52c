using System.Globalization;
using lumet.tarn.io;
using lumet.tarn.system;
using system;
using system.panel;

namespace form;

/// <summary>
/// The screen that connects the player with the support: it sends a report with the saves, tells what went wrong, and fetches saves that the support has
/// mended. After a crash that the player doesn't want to report, it only sends a short report by itself and closes.
/// </summary>
public sealed partial class SpForm() : MyFormBase(FORMID_SP)
{
    public const int FORMID_SP = 2;
    public const int STATE_MAIN = 0, STATE_SEND = 1, STATE_RECV = 2, STATE_SEND_LIGHT = 3, STATE_RECV_BACKUP = 4;

    private const int CommandAll = -1, CommandError = -3, CommandCode = -4, CommandBackupCode = -6;
    private const int CodeLength = 12, ErrorLength = 300;
    private const string Retry = "エラーが発生しました\nリトライしますか？";

    private readonly List<(int Id, string Label, long Size)> commands_ = [];
    private readonly string text_ = "";
    private readonly string date_ = DateTime.Now.ToString("yyyy.MM.dd_HH.mm.ss", CultureInfo.InvariantCulture);
    private int frame_, state_, select_;
    private string recvDataId_ = "";
    private bool crashReport_;
    /// <summary>What to do with a typed code. It waits for the next update, when the input panel has given the soft keys back.</summary>
    private Action? next_;

    public SpForm(Exception error) : this() => text_ = LumetBase.DescribeError(error);

    /// <summary>Whether there's a server for the support. Without one, the game never opens this screen.</summary>
    public static bool IsAvailable => !LumetBase.OfflineMode && Config.HasHost(Config.URL_SP);

    internal int State => state_;

    public override string ToString() => $"{nameof(SpForm)}:{state_}";

    /// <summary>Shows this screen in place of all others.</summary>
    public static bool Show(Exception error) => Show(new SpForm(error));

    /// <summary>Shows this screen after a crash that the player reports.</summary>
    public static bool Show(Exception error, bool bootFailed) => Show(new SpForm(error) { crashReport_ = true });

    /// <summary>After a crash that the player doesn't report: the short report goes out, and the game ends.</summary>
    public static bool ShowSilently(Exception error)
    {
        var form = new SpForm(error);
        form.SetInfoSendMode();
        return Show(form);
    }

    private static bool Show(SpForm form)
    {
        FormManager.GetInstance().RemoveAllForms();
        return FormManager.GetInstance().Push(form);
    }

    public void SetInfoSendMode() => (crashReport_, state_) = (true, STATE_SEND_LIGHT);

    public override bool Init()
    {
        base.Init();
        commands_.Clear();
        if (state_ == STATE_SEND_LIGHT)
        {
            Work(Send, _ =>
            {
                ForgetErrors();
                Pop();
            });
            return true;
        }
        ChangeState(STATE_MAIN);
        AddCommand(CommandAll, LT("全てのﾃﾞｰﾀを送信"));
        if (text_ != "") AddCommand(CommandError, LT("エラー内容を表示する"));
        if (!crashReport_) AddCommand(CommandCode, LumetText.LT("お問合せコードを入力"));
        if (Deployment.SupportHost != "") AddCommand(CommandBackupCode, LumetText.LT("管理コードを入力"));
        return true;
    }

    public void AddCommand(int id, string label) => commands_.Add((id, label, id == CommandAll ? GetSavesSize() : -1));

    private static long GetSavesSize()
    {
        using var store = RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
        long size = 0;
        for (int i = store.GetNumRecords() - 1; i >= 0; i--) size += store.GetRecordSize(i);
        return size;
    }

    public void ChangeState(int state)
    {
        state_ = state;
        SetSoftLabel(AppData.SOFT_NONE, state == STATE_MAIN ? AppData.SOFT_MODORU : AppData.SOFT_NONE);
    }

    public override bool Update()
    {
        base.Update();
        frame_ = (frame_ + 1) % int.MaxValue;
        if (next_ is { } next)
        {
            next_ = null;
            next();
        }
        else if (!EndWork() && state_ == STATE_MAIN) UpdateMenu();
        return true;
    }

    private void UpdateMenu()
    {
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + commands_.Count - 1) % commands_.Count;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_DOWN)) select_ = (select_ + 1) % commands_.Count;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Choose(commands_[select_].Id);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void Choose(int id)
    {
        switch (id)
        {
            case CommandAll:
                ShowDialog(LT("全てのデータを送信します"), () => Begin(STATE_SEND), null);
                break;
            case CommandError:
                Tell("ｴﾗｰ", text_.Length > ErrorLength ? text_[..ErrorLength] : text_, () => { });
                break;
            default:
                var panel = new InputPanel(
                    LumetText.LT("サポート専用\nお問合せｺｰﾄﾞを入力して下さい"), recvDataId_, CodeLength, lumet.tarn.panel.TextBox.NUMBER, LumetText.LT("お問合せｺｰﾄﾞ"));
                panel.Show(canvas_, code =>
                {
                    if (code == null) return;
                    recvDataId_ = code;
                    next_ = () => Begin(id == CommandCode ? STATE_RECV : STATE_RECV_BACKUP);
                });
                break;
        }
    }

    // Questions and messages. Messages use the framework's dialogs; so do questions until the game's pictures are loaded.

    private void ShowDialog(string text, Action yes, Action? no)
    {
        if (apdat_.resCom_ != null)
        {
            Push(SubForm.MakeDialog(text, SubForm.ButtonHaiIIe, SubForm.Yes, method: result => Answer(result == SubForm.Yes)));
            return;
        }
        var dialog = new Dialog(Dialog.DIALOG_YESNO, "メッセージ");
        dialog.SetText(text);
        dialog.Show(result => Answer(result == Dialog.BUTTON_YES));

        void Answer(bool isYes)
        {
            if (isYes) yes();
            else no?.Invoke();
        }
    }

    private static void Tell(string title, string text, Action then)
    {
        var dialog = new Dialog(Dialog.DIALOG_INFO, title);
        dialog.SetText(text);
        dialog.Show(_ => then());
    }

    private void AskRetry() => ShowDialog(LT(Retry), Continue, ReturnToMenu);

    private void ReturnToMenu()
    {
        DropWork();
        ChangeState(STATE_MAIN);
    }

    /// <summary>Forgets the errors that were kept for the report.</summary>
    private void ForgetErrors()
    {
        string?[] texts = apdat_.sysSave.strs!;
        texts[AppData.SYSSAVES_ERROR] = texts[AppData.SYSSAVES_SAVE_ERROR] = "";
        apdat_.SaveSettings();
    }

    public override int GetTouchValue(int type, int index) => (type & ~0xFFFF) == GameView.VALUE_SELECT ? select_ : base.GetTouchValue(type & ~0xFFFF, index);

    public override void SetTouchValue(int type, int value)
    {
        if ((type & ~0xFFFF) == GameView.VALUE_SELECT) select_ = value;
        else base.SetTouchValue(type & ~0xFFFF, value);
    }
}
