using analytics;
using global::system.form;
using java.util;
using lumet.tarn.form;
using lumet.tarn.system;

namespace main;

/// <summary>The game as the framework runs it: 20 updates a second, and what happens when one of them fails.</summary>
public sealed partial class Main : IApplication
{
    private const int Fps = Define.UPDATES_PER_SECOND, FPS_UNLIMITED = 120, FpsFast = 400, FpsSlow = 2;
    private const int ViewportWidth = 240, ViewportHeight = 320;

    private static SoundBase? jingle_;

    private LogFile? log_;
    /// <summary>Whether the player is being told of a failure: further ones meanwhile bring no message of their own.</summary>
    private bool isReporting_;

    public Main() => Init(this);

    public static Main GetInstance() => (Main)GetCurrentApp()!;

    public override FormManagerBase GetFormManager() => FormManager.GetInstance();

    protected override void OnCreate()
    {
        base.OnCreate();
        Developer.Apply();
        log_ = new LogFile(lumet.tarn.io.Storage.DataPath, "version " + AppData.APPLI_VERSION);
        AppPlugin.Init(Language.Get(), Config.PRINT);
        Language.SetDeviceWords(device => device switch
        {
            Canvas.InputDevices.Touch => null,
            Canvas.InputDevices.Keyboard or Canvas.InputDevices.Joystick => "Touch = Choose, touch = choose",
            _ => "Touch = Click, touch = click",
        });
        SetViewport(ViewportWidth, ViewportHeight);
        var state = AppData.GetInstance();
        state.Init();
        Canvas.GetInstance().SetBackground(0);
        FormManager.GetInstance().ChangeCurrentForm(state.frmBoot_!, async: false);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Developer.ChooseLanguage();
    }

    protected override void OnUpdate()
    {
        var forms = FormManager.GetInstance();
        var canvas = Canvas.GetInstance();
        forms.tagFps = Fps;
        try
        {
            forms.Execute();
            if (Developer.IsShowcase) Showcase.Update();
            Developer.Update();
            UpdateSilence();
            if (Config.FPS_UNLIMITED) forms.tagFps = FPS_UNLIMITED;
            if (Config.DEBUG_FAST && canvas.CheckKeyState(Canvas.KEY_4)) forms.tagFps = FpsFast;
            if (Config.DEBUG_SLOW && canvas.CheckKeyState(Canvas.KEY_ASTERISK)) forms.tagFps = FpsSlow;
        }
        catch (Exception e)
        {
            ReportFailure(e);
        }
    }

    protected override void OnDraw()
    {
        try
        {
            FormManager.GetInstance().OnDraw();
            if (Developer.Tour != null) Showcase.KeepPicture();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    protected override void OnReturn()
    {
        base.OnReturn();
        LoginForm.Return();
    }

    /// <summary>Time has gone by while the game was suspended, so it asks the server again what time it is.</summary>
    protected override void OnResume()
    {
        var forms = FormManager.GetInstance();
        if (forms.GetTopForm() is not { } top || top.GetId() == AppData.FORMID_BOOT) return;
        forms.Push(top, ConnectForm.MakeConnectForm(() => LumetBase.GetInstance()?.ConnectTime(), dispType: ConnectForm.DISP_TYPE_GET_TIME));
    }

    protected override void OnTextFull() => AppData.GetInstance().PlaySe(Sounds.SeBu);

    protected override void OnSuspend() => AnalyticsTracker.DispatchPageView();

    public override void SaveNow() => AppData.GetInstance().SaveBeforeEnd();

    /// <summary>Finishes a save that is being written. One that is still being packed is given up: the save before it counts.</summary>
    protected override void OnDestroy()
    {
        AppData.GetInstance().CancelAutoSave();
        AppData.GetInstance().KeepScreenMode();
        lumet.tarn.io.RecordStore.AwaitWriting();
        AppPlugin.Finish();
        log_?.Dispose();
    }

    // Jingles

    /// <summary>The music is silent while a jingle plays.</summary>
    public static void SetJingle(SoundBase? sound)
    {
        jingle_ = sound;
        int level = AppData.GetInstance().sysSave.ints![AppData.SYSSAVEI_BGM_LEVEL];
        SoundPlayer.GetInstance().SetVolume(SoundPlayer.TYPE_BGM, sound != null ? 0 : level * MyFormBase.VolumeStep);
    }

    private static void UpdateSilence()
    {
        if (jingle_?.GetState() is SoundBase.PAUSED or SoundBase.NO_DATA) SetJingle(null);
    }

    // Failures

    /// <summary>
    /// Called when an update has failed, so that the game can't go on: tells the player, offers to send a report where there's somebody to read it,
    /// and ends the game.
    /// </summary>
    private void ReportFailure(Exception e)
    {
        Log.Error(e);
        if (isReporting_) return;
        isReporting_ = true;
        var forms = FormManager.GetInstance();
        string stack = "";
        foreach (FormBase form in forms.EnumerateForms()) stack += form + "\n";
        AppData.GetInstance().AddErrorLog(e + ":" + stack);
        if (SpForm.IsAvailable && LumetBase.GetInstance().IsStart() && JLocale.GetDefault().GetCountry() != "CN")
        {
            AskForReport(e);
            return;
        }

        var dialog = new Dialog(Dialog.DIALOG_INFO, Language.LT("ｴﾗｰ"));
        bool isLoading = AppData.GetInstance().frmGame_ is not { } map || forms.GetFormIndex(map) < 0;
        dialog.SetText((isLoading ? DescribeLoadingFailure(e) : Language.LT("エラーが発生しました。")) + (Config.DEBUG ? "\n" + e : ""));
        dialog.Show(_ =>
        {
            forms.RemoveAllForms();
            if (forms.GetFormsNum() == 0) Terminate();
        });
    }

    /// <summary>
    /// Tells the player why loading has failed. The files came with the game, so they must be damaged, unless the computer names another cause, such as
    /// a file that may not be read.
    /// </summary>
    internal static string DescribeLoadingFailure(Exception e)
    {
        bool isOfComputer = e is UnauthorizedAccessException || e.GetType() == typeof(IOException) && e.HResult != new IOException().HResult;
        if (isOfComputer) return Language.LT("読み込みに失敗しました。") + "\n" + e.Message;
        return Language.LT("データエラーが発生しました。<br>アプリを再インストールしてください。").Replace("<br>", "\n")
            + (e is TableException ? "\n" + e.Message : "");
    }

    private void AskForReport(Exception e)
    {
        var dialog = new Dialog(Dialog.DIALOG_YESNO, Language.LT("ｴﾗｰ"));
        dialog.SetText(Language.LT("エラーが発生しました\n問題解決の為にエラー情報を送信して頂けませんか？\n（※個人情報は送信されません）"));
        dialog.Show(answer =>
        {
            if (Config.DEBUG && answer != Dialog.BUTTON_YES)
            {
                GetFormManager().RemoveAllForms();
                return;
            }
            AppData.GetInstance().AddErrorLog($"国ｺｰﾄﾞ:{JLocale.GetDefault().GetCountry()}\npkg   :{GetPackageName()}\ne:{e}\n");
            if (answer == Dialog.BUTTON_YES) SpForm.Show(e, bootFailed: false);
            else SpForm.ShowSilently(e);
        });
    }

    // Offered, but not used by this game.

    /// <summary>The link through which the game was installed, where the platform tells it.</summary>
    public void OnReceiveReferrer(string? referrer) => AnalyticsSender.OnReceiveReferrer(referrer);

    public static SoundBase? GetJingle() => jingle_;
}
