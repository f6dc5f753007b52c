using System.Threading.Tasks;
using java.lang;
using java.util;
using lumet.tarn.io;
using lumet.tarn.system;
using system.migration;

namespace system.form;

/// <summary>
/// Takes the game to another device, or fetches it from one. The title also opens it without a menu, to run a single request: then it closes by itself.
/// </summary>
public sealed partial class MigrationForm : MyFormBase
{
    public const int FORMID_MIGRATION = 915;
    public const int THMODE_MIG_START = 2, THMODE_MIG_READ = 3, THMODE_MIG_CANCEL = 4, THMODE_MIG_STATE = 5, THMODE_MIG_ACCOUNTT = 6;

    private const int NONE = -1, SEND = 0, RECEIVE = 1, CodeLength = 12, TimeTolerance = 59, SecondMs = 1000;
    private const int KEY_VALUE_MIGRATION_SELECT = 125 << 16;

    /// <summary>A transfer that the player's account knows of: the code, and when it began in seconds.</summary>
    private sealed record AccountTransfer(string Code, long Time);

    private static MyMigration mig_ => MyMigration.GetInstance();
    private static bool migrationReboot_;

    private readonly bool recvOnly_;
    private readonly int thExeOrderMode_;
    private readonly string thExeOrderArg_;
    private int migrationSelect_;
    private AccountTransfer? account_;
    /// <summary>What to do once a dialog is answered or a code is typed. It waits for the next update, when the soft keys are back.</summary>
    private Action? next_;

    private int thMode_ = NONE;
    private Task<object?>? thread_;

    private MigrationForm(bool recvOnly, int mode, string argument) : base(FORMID_MIGRATION) =>
        (recvOnly_, migrationSelect_, thExeOrderMode_, thExeOrderArg_) = (recvOnly, recvOnly ? RECEIVE : SEND, mode, argument);

    public static MigrationForm CreateMigration() => new(recvOnly: false, NONE, "");

    public static MigrationForm CreateMigrationRecvOnly() => new(recvOnly: true, NONE, "");

    /// <summary>Makes a form that runs one request and then closes.</summary>
    public static MigrationForm CreateMigrationThread(int thMode, string arg) => new(recvOnly: false, thMode, arg);

    public override string ToString() => nameof(MigrationForm) + ":" + thMode_;

    private bool HasMenu => thExeOrderMode_ == NONE;
    private bool IsRunning => thread_ != null;

    public override bool Init()
    {
        base.Init();
        SetSoftLabel();
        if (!HasMenu) ThreadStart(thExeOrderMode_, thExeOrderArg_);
        else if (LumetService.GetInstance().IsLogin() && LoginForm.IsLogined()) ThreadStart(THMODE_MIG_ACCOUNTT, "");
        return true;
    }

    public void SetSoftLabel() => SetSoftLabel(AppData.SOFT_NONE, HasMenu && !IsRunning ? AppData.SOFT_MODORU : AppData.SOFT_NONE);

    public override bool Update()
    {
        base.Update();
        if (thread_ is { } work)
        {
            if (!work.IsCompleted) return true;
            thread_ = null;
            SetSoftLabel();
            if (work.IsCompletedSuccessfully) Succeed(work.Result);
            else Fail(work.Exception!.GetBaseException());
            if (!HasMenu) Pop();
        }
        else if (next_ is { } next)
        {
            next_ = null;
            next();
        }
        else if (Active()) UpdateMenu();
        return true;
    }

    private void UpdateMenu()
    {
        if (!recvOnly_ && (canvas_.CheckKeyRepeat(Canvas.KEY_UP) || canvas_.CheckKeyRepeat(Canvas.KEY_DOWN))) migrationSelect_ = 1 - migrationSelect_;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (migrationSelect_ == SEND) AskToSend();
            else if (account_ != null) AskForAccount(account_);
            else AskForCode();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void AskToSend()
    {
        if (!apdat_.SaveDataExists()) return;
        Push(SubForm.MakeDialog(LT("ゲームデータの移行を始めます"), SubForm.ButtonHaiIIe, method: result =>
        {
            if (result == SubForm.Yes) next_ = () => ThreadStart(THMODE_MIG_START, "");
        }));
    }

    private void AskForAccount(AccountTransfer transfer)
    {
        var time = JCalendar.GetInstance();
        time.SetTimeInMillis(transfer.Time * SecondMs);
        string date = $"{time.Get(JCalendar.YEAR)}/{time.Get(JCalendar.MONTH) + 1:00}/{time.Get(JCalendar.DAY_OF_MONTH):00} "
            + $"{time.Get(JCalendar.HOUR_OF_DAY):00}:{time.Get(JCalendar.MINUTE):00}:{time.Get(JCalendar.SECOND):00}";
        var dialog = new Dialog(Dialog.DIALOG_YESNOCANCEL, LT("データ受信")) { FirstChoice = Dialog.BUTTON_NO };
        dialog.SetButtons([LT("ｺｰﾄﾞ入力"), LT("いいえ"), LT("はい")]);
        dialog.SetText(LT("最終更新[<0>]<br>ルメットアカウントに紐づいたデータが見つかりました。<br>このデータで復元しますか?", date));
        // The buttons have labels of their own, but answer as the usual yes, no and cancel, in this order.
        dialog.Show(answer => next_ = answer switch
        {
            Dialog.BUTTON_CANCEL => () => ThreadStart(THMODE_MIG_READ, transfer.Code),
            Dialog.BUTTON_YES => AskForCode,
            _ => null,
        });
    }

    private void AskForCode() =>
        new lfw.panel.MainPanel(LumetText.LT("ﾃﾞｰﾀｺｰﾄﾞを入力して下さい"), "", CodeLength, lumet.tarn.panel.TextBox.ALPHA, LumetText.LT("ﾃﾞｰﾀｺｰﾄﾞ")).Show(canvas_,
            code =>
        {
            if (!string.IsNullOrEmpty(code)) next_ = () => ThreadStart(THMODE_MIG_READ, code);
        });

    // Requests, which run in the background

    public void ThreadStart(int thMode, string arg)
    {
        thMode_ = thMode;
        thread_ = Task.Run(() =>
        {
            try
            {
                return Run(thMode, arg);
            }
            catch (Exception e) when (Http.GetErrorCode() != 0)
            {
                throw new LumetException(e.Message, Http.GetErrorText(), e);
            }
        });
        SetSoftLabel();
    }

    private object? Run(int mode, string code)
    {
        if (LumetBase.OfflineMode) throw new IOException("There's no server.");
        var client = LumetService.GetInstance();
        return mode switch
        {
            THMODE_MIG_START => Send(client),
            THMODE_MIG_READ => Receive(client, code),
            THMODE_MIG_CANCEL => client.ConnectMigrationCancel(code),
            THMODE_MIG_STATE => client.ConnectMigrationState(code),
            THMODE_MIG_ACCOUNTT => FindAccountTransfer(client),
            _ => null,
        };
    }

    private static string Send(LumetService client)
    {
        // Without a code that can be typed the game can't be fetched, so it stays here.
        if (client.ConnectMigrationStart(ReceivedSaves.PackPair()) is not { Length: > 0 and <= CodeLength } code || !code.All(char.IsAsciiLetterOrDigit))
            throw new IOException("There's no code.");
        LumetAccountConnect.GetInstance().SendLumetAccountMigData(code);
        return code;
    }

    /// <summary>Stores the game on this device first, and then tells the server, so that the old device shows that the transfer is done.</summary>
    private object? Receive(LumetService client, string code)
    {
        string player = client.GetUserId();
        var saves = ReceivedSaves.FromPair(client.ConnectMigrationRead(code) ?? []);
        app_.RunOnUiThread(() => saves.Store(false), wait: true);
        try
        {
            client.ConnectMigrationComplete(code, player);
        }
        catch (Exception e)
        {
            Log.Info("The server doesn't know yet that the game has arrived.", e);
        }
        return null;
    }

    /// <summary>
    /// The transfer that the player's account knows of. Null unless the game's server knows that transfer, too, and gives about the same time for it.
    /// </summary>
    private static AccountTransfer? FindAccountTransfer(LumetService client)
    {
        if (LumetAccountConnect.GetInstance().GetLumetAccountMigData() is not [var player, var code, var time]) return null;
        long known = client.ConnectMigrationCheck(code, JInteger.ParseInt(player));
        return known >= 1 && Math.Abs(known - long.Parse(time)) <= TimeTolerance ? new AccountTransfer(code, known) : null;
    }

    // Results of the requests, handled between two frames

    private void Succeed(object? result)
    {
        switch (thMode_)
        {
            case THMODE_MIG_START:
                mig_.SetState(LumetBase.MIGRATION_START, (string)result!);
                Pop();
                break;
            case THMODE_MIG_READ:
                Restart();
                break;
            case THMODE_MIG_CANCEL or THMODE_MIG_STATE:
                mig_.SetState((int)result!, mig_.Code);
                break;
            case THMODE_MIG_ACCOUNTT:
                account_ = (AccountTransfer?)result;
                break;
        }
    }

    /// <summary>Tells the player that the program must be started again, as the game on this device has been replaced, and ends the program.</summary>
    private void Restart()
    {
        mig_.ClearForce();
        migrationReboot_ = true;
        LumetService.GetInstance().Reboot();
        apdat_.PlayBgm(-1);
        account_ = null;
        LoginForm.ResetUsrObjId();
        var dialog = new Dialog(Dialog.DIALOG_INFO, LT("完了"));
        dialog.SetText(LT("データの移行が完了しました。\nアプリを再起動して下さい"));
        dialog.Show(_ =>
        {
            formMan_.RemoveAllForms();
            if (formMan_.GetFormsNum() == 0) app_.Terminate();
        });
    }

    private void Fail(Exception failure)
    {
        Log.Info("The transfer failed.", failure);
        if (thMode_ == THMODE_MIG_STATE) return;
        if (thMode_ == THMODE_MIG_START) mig_.ClearForce();
        string text = failure is LumetException { DisplayMessage: { Length: > 0 } told } ? told : LT("エラーが発生しました");
        if (HasMenu) Push(text);
        else OnPop = _ => apdat_.Push(SubForm.MakeDialog(text));
    }

    // Touches

    public override int GetTouchValue(int type, int index) => IsRow(type) ? migrationSelect_ : base.GetTouchValue(type & ~0xFFFF, index);

    public override void SetTouchValue(int type, int value)
    {
        if (IsRow(type)) migrationSelect_ = value;
        else base.SetTouchValue(type & ~0xFFFF, value);
    }

    private static bool IsRow(int type) => (type & ~0xFFFF) == KEY_VALUE_MIGRATION_SELECT;

    // Offered, but not used by this game.

    private const int InterruptMs = 1000;

    /// <summary>Another device's game has been taken over; the program has to start again.</summary>
    public static bool GetMigrationReboot() => migrationReboot_;

    public static bool IsMigrationStart() => MyMigration.IsMigrationStarted();

    /// <summary>Waits at most a second for the running request, then forgets it.</summary>
    public void ThreadInterrupt()
    {
        if (thread_ is { } work) Task.WhenAny(work, Task.Delay(InterruptMs)).Wait();
        thread_ = null;
    }

    public static void FillArcRect(Graphics g, int x, int y, int w, int h, int r) => g.FillRoundRect(x, y, w, h, r);

    public static void FillBox(Graphics g, int x, int y, int w, int h, int[] colors) => Lib.FillBox(g, x, y, w, h, colors);

    /// <summary>Where an object of this size stands in the middle of the screen.</summary>
    public static int[] GetAnchorPos(int objectW, int objectH) =>
        GetAnchorPos(objectW, objectH, 0, 0, GameView.GetInstance().GetGameWidth(), GameView.GetInstance().GetGameHeight(), Graphics.ANCHOR_CENTER);

    public static int[] GetAnchorPos(int objectW, int objectH, int offsetX, int offsetY, int areaW, int areaH, int anchor) =>
        Lib.GetAnchorPos(objectW, objectH, offsetX, offsetY, areaW, areaH, anchor);
}
