using System.Threading;
using java.lang;
using java.util;
using lumet.host;
using lumet.tarn.analytics;
using lumet.tarn.form;
using lumet.tarn.mono;
using lumet.tarn.native;
using lumet.tarn.system;
using lumet.tarn.system.notification.ui;
using R.Library;

namespace lumet.tarn.ui;

/// <summary>From waking up to quitting, and what happens when something fails on the way.</summary>
public abstract partial class IApplication : IHostApp
{
    /// <summary>How long a failed start is shown.</summary>
    private const int BootErrorMs = 10_000;

    private Exception? bootError_;
    private long bootErrorBeginTime_;
    private bool quitting_;

    // What the game fills in

    protected virtual void OnAwake() { }
    protected virtual void OnCreate() { }
    protected virtual void OnStart() { }
    protected virtual void OnRestart() { }
    protected virtual void OnStop() { }
    protected virtual void OnResume() { }
    protected virtual void OnSuspend() { }
    protected abstract void OnUpdate();
    protected abstract void OnDraw();
    protected virtual void OnRender() { }
    protected virtual void OnDestroy() { }

    /// <summary>Called once: an application that is started again is a new object.</summary>
    public void Wake()
    {
        try
        {
            uiThread_ = Thread.CurrentThread;
            JThread.abort_ = false;
            // An application that ended before may have left a dialog open.
            Dialog.ForgetAll();
            Config.Create(Array.Find(GetType().Assembly.GetTypes(), t => t.IsSubclassOf(typeof(Config))));
            JRandom.fix_ = ActionReplay.Mode != ActionReplay.Modes.None;
            OnAwake();
            InterfaceBase.CreateAll();
            LumetPlugin.Init(Language.Get(), Config.PRINT);
            AnalyticsTracker.Setup();
            XboxManager.Create();
            ActionReplay.Init();
            if (Config.MULTIPLE_PACKAGE) KeepStaticFields();
            OnCreate();
            Canvas.BOOT_FIRST_DEBUG = Config.DEBUG;
            LoadLibrary();
            Language.TranslateEnable = Config.TRANSLATE && Config.LANG_EN_ENABLE;
            if (Config.SPLASH == 1) splash_ = SplashScreen.Start();
        }
        catch (Exception e)
        {
            BootError(e);
        }
    }

    private static void KeepStaticFields()
    {
        if (ApplicationManager.CheckBackupedStaticFields(ApplicationManager.Current)) ApplicationManager.RestoreStaticFields(ApplicationManager.Current);
        else ApplicationManager.BackupStaticFields(ApplicationManager.Current);
    }

    /// <summary>Loads the framework's pictures. Without them its own screens are bare, but work.</summary>
    private static void LoadLibrary()
    {
        try
        {
            var library = new ResourceManager();
            library.Load(typeof(IApplication).Assembly, "duzarezu");
            foreach (Image? image in library.img) image?.SetExpiration(yes: true, 40);
            Duzarezu.resource = library;
        }
        catch (Exception e)
        {
            Log.Error("The framework's pictures are missing.", e);
        }
    }

    public void Start()
    {
        if (bootError_ != null) return;
        try
        {
            Language.Init();
            Canvas.ChooseDepth();
            InterfaceBase.StartAll();
            OnStart();
            Focus(true);
            visible_ = true;
        }
        catch (Exception e)
        {
            BootError(e);
        }
    }

    /// <summary>Called when the window was minimised or hidden, or came back.</summary>
    public void Focus(bool on) => Guard(() =>
    {
        isFocus_ = on;
        if (on)
        {
            OnRestart();
            visible_ = true;
            return;
        }
        visible_ = false;
        Deactivate();
        OnStop();
        SoundPlayer.GetInstance().Suspend();
    });

    public void Pause(bool on) => Guard(() =>
    {
        isPause_ = on;
        if (on)
        {
            NotifyManager.GetInstance()?.DoNotify();
            FormManagerBase.ProcessEvent(AppEventType.Hidden, null);
            ForForms(FormManagerBase.CallMethodType.Suspend);
            Deactivate();
            OnSuspend();
        }
        else
        {
            NotifyManager.GetInstance()?.DoCancel();
            FormManagerBase.ProcessEvent(AppEventType.Resume, null);
            ForForms(FormManagerBase.CallMethodType.Resume);
            OnResume();
            StartAsyncConnectThread();
            AnalyticsTracker.DispatchPageView();
            ClockTime.UpdateServerTime();
        }
    });

    private void ForForms(FormManagerBase.CallMethodType type)
    {
        if (GetFormManager() is not { } forms) return;
        for (int i = forms.GetFormsNum() - 1; i >= 0; i--)
            try
            {
                forms.DoMethod(forms.GetForm(i), type);
            }
            catch (Exception e)
            {
                Log.Error("A form failed at " + type + ".", e);
            }
    }

    private void Guard(Action action)
    {
        if (bootError_ != null) return;
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Error(e.Message, e);
            throw;
        }
    }

    /// <summary>The player closes the window. False when the game goes on, as the forms ask first.</summary>
    public bool WantsToQuit()
    {
        if (quitting_ || termination_ || bootError_ != null || splash_ != null || GetFormManager() is not { } forms || forms.GetFormsNum() == 0) return true;
        // An open text or message box would lie over the question whether the game should end.
        CancelGUI_Dialog();
        forms.ShowTerminationDialog();
        return false;
    }

    public virtual void SaveNow() { }

    public void Quit()
    {
        quitting_ = true;
        try
        {
            Terminate();
            OnDestroy();
            LumetPlugin.Finish();
            ActionReplay.Finish();
            XboxManager.Finish();
        }
        finally
        {
            ReleaseCallers();
        }
    }

    public IHostApp? Successor { get; private set; }

    /// <summary>Ends without a word to the player; the host goes on with the other application.</summary>
    internal void GiveWayTo(IApplication next)
    {
        Successor = next;
        ReleaseCallers();
    }

    /// <summary>Whether the host is to end its loop.</summary>
    public bool IsQuitting => quitting_;

    /// <summary>Ends the forms, the server client and all workers. Once.</summary>
    public void Terminate()
    {
        if (termination_) return;
        termination_ = true;
        JThread.abort_ = true;
        if (GetFormManager() is { } forms && forms.GetFormsNum() > 0) forms.RemoveAllForms();
        FormManagerBase.ProcessEvent(AppEventType.Exit, null);
        LumetBase.GetInstance()?.Finish();
        ClockTime.Destroy();
    }

    /// <summary>Ends the application once no form is left, or in any case with force. True when it's ending.</summary>
    public bool TerminateCheck(bool force)
    {
        if (!TerminateCheckEnable) return false;
        // Even without any form the application goes on while a new form is being made.
        if (!force && GetFormManager() is { } forms && (forms.GetFormsNum() > 0 || forms.IsFormChanging())) return false;
        Terminate();
        quitting_ = true;
        return true;
    }

    public void Gameover() => Terminate();

    /// <summary>Shows the player the error. When that is closed, the application ends.</summary>
    public void Error(Exception e)
    {
        Log.Error(e);
        var dialog = new Dialog(Dialog.DIALOG_ERROR, "ｴﾗｰ");
        dialog.SetText(e.ToString());
        if (Config.GUI_DIALOG) dialog.Show(_ => Terminate());
        else
        {
            dialog.ShowSelection();
            Terminate();
        }
    }

    /// <summary>The game couldn't start: says why on a black screen for a moment, then ends.</summary>
    public void BootError(Exception e)
    {
        bootError_ = e;
        Log.Output(e.ToString());
    }

    private void UpdateBootError()
    {
        long now = JSystem.CurrentTimeMillis();
        if (bootErrorBeginTime_ == 0) bootErrorBeginTime_ = now;
        if (now - bootErrorBeginTime_ >= BootErrorMs) quitting_ = true;
    }

    private void DrawBootError()
    {
        var canvas = Canvas.GetInstance();
        if (canvas.BeginPaint() is not { } g) return;
        g.FillRect(0, 0, canvas.GetWidth(), canvas.GetHeight(), Graphics.BLACK);
        int size = (int)(GetScaleRatio(false) * 9 / 100);
        g.PushFont(size);
        g.SetColor(Graphics.WHITE);
        string text = bootError_ is SignInException ? bootError_.Message : "The game can't start. Please install it again.\n\n" + bootError_;
        int y = 80;
        foreach (string line in text.Split('\n'))
        {
            g.DrawString(line.Trim(), 5, y);
            y += size + 2;
        }
        g.PopFont();
        canvas.EndPaint();
    }
}
