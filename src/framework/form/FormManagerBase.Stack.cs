using java.lang;
using lumet.host;
using lumet.tarn.system;

namespace lumet.tarn.form;

/// <summary>Changes of the stack. They run on the UI thread, between passes; a caller on another thread waits until they ran.</summary>
public partial class FormManagerBase
{
    private bool asyncChange_;
    private volatile JThread? asyncThread_;
    private Exception? asyncException_;
    private long asyncBeginTime_;

    /// <summary>Puts a form on top.</summary>
    public bool Push(FormBase form) => Push(null, form, before: false);
    /// <summary>Puts a form above another one.</summary>
    public bool Push(FormBase? position, FormBase form) => Push(position, form, before: false);

    public bool Push(FormBase? position, FormBase form, bool before)
    {
        if (!termination_) OnUiThread(() => DoPush(position, form, before));
        return true;
    }

    public bool Pop(FormBase? form)
    {
        OnUiThread(() => DoPop(form));
        return true;
    }

    private static void OnUiThread(Action change)
    {
        if (IApplication.GetCurrentApp() is { } app) app.RunOnUiThread(change, wait: true);
        else change();
    }

    private void Remove(FormBase form) => OnUiThread(() => formStack_.RemoveElement(form));

    private void DoPush(FormBase? position, FormBase form, bool before)
    {
        bool isNew = !formStack_.RemoveElement(form);
        int index = position != null && position.IsAlive() ? formStack_.IndexOf(position) : -1;
        if (isNew) form.formProcMode_ = MODE_INIT;
        if (before) formStack_.InsertElementAt(form, Math.Max(index, 0));
        else if (index == -1) formStack_.AddElement(form);
        else formStack_.InsertElementAt(form, index + 1);
        drawall_ = true;
        var canvas = Canvas.GetInstance();
        if (formStack_.Size() == 1 || GetDownForm()!.formProcMode_ == MODE_FINISH) canvas.SetSoftLabel("", "", null, null);
        ShowSoftLabel(GetTopForm()!);
        form.formManager_ = this;
    }

    private void DoPop(FormBase? form)
    {
        form ??= GetTopForm();
        if (form == null) return;
        form.formProcMode_ = MODE_FINISH;
        drawall_ = true;
        if (formStack_.Size() < 2) return;
        for (int i = formStack_.Size() - 1; i >= 0; i--)
        {
            var uncovered = formStack_.ElementAt(i);
            if (uncovered.formProcMode_ == MODE_FINISH) continue;
            ShowSoftLabel(uncovered);
            if (uncovered.formProcMode_ == MODE_DRAW) uncovered.formProcMode_ = MODE_PREUPDATE;
            return;
        }
    }

    private static void ShowSoftLabel(FormBase form) =>
        Canvas.GetInstance().SetSoftLabel(form.GetLeftSoftLabel(), form.GetRightSoftLabel(), form.GetSoftLabel3(), form.GetSoftLabel4());

    /// <summary>
    /// Finishes every form and makes this one the only live form; with async, Finish and Init run on a worker while a loading
    /// screen shows.
    /// </summary>
    public bool ChangeCurrentForm(FormBase form, bool async)
    {
        if (!termination_) OnUiThread(() => DoChange(form, async));
        return true;
    }

    private void DoChange(FormBase form, bool async)
    {
        if (!form.GetType().Name.Contains("Boot")) ActionReplay.Start(form);
        asyncChange_ = async;
        var before = GetCurrentForm();
        bool wasOnStack = formStack_.RemoveElement(form);
        for (int i = 0; i < formStack_.Size(); i++) formStack_.ElementAt(i).formProcMode_ = MODE_FINISH;
        if (!wasOnStack || form == before) DoPush(null, form, before: false);
        else
        {
            formStack_.AddElement(form);
            form.RefreshSoftLabel();
            ShowSoftLabel(form);
        }
        KeepPlayingState(form);
    }

    /// <summary>Remembers whether the game was being played when a form was first opened, and restores that state whenever the form comes back.</summary>
    private void KeepPlayingState(FormBase form)
    {
        var client = LumetBase.GetInstance();
        int known = formIsGame_.FindIndex(entry => entry.Form == form);
        if (known >= 0) client?.SetGameState(formIsGame_[known].IsGame);
        else formIsGame_.Add((form, client is { isPlaying_: true }));
    }

    public void RemoveAllForms()
    {
        for (int i = 0; i < formStack_.Size(); i++)
            if (formStack_.ElementAt(i) is var form and not DialogForm) form.formProcMode_ = MODE_FINISH;
    }

    /// <summary>Whether a form waits for its Init or Finish.</summary>
    public bool CheckInitOrFinish()
    {
        for (int i = 0; i < formStack_.Size(); i++)
            if (formStack_.ElementAt(i).formProcMode_ is MODE_FINISH or MODE_INIT) return true;
        return false;
    }

    /// <summary>
    /// Whether a worker thread is changing forms or is about to. After a failure it's true until the failure is handled, as a form that's half made can't be
    /// drawn.
    /// </summary>
    public bool IsFormChanging() => asyncThread_ is not null || asyncChange_ || HasFailed;

    /// <summary>Whether a change of forms on a worker thread has failed, and the failure isn't handled yet.</summary>
    internal bool HasFailed => asyncException_ is not null;

    /// <summary>The last chance to go on with another form. False ends the application with the failure.</summary>
    protected virtual bool Rescue(Exception failure) => false;

    public void ExecuteInitAndFinish()
    {
        if (asyncThread_ is not null) return;
        if (asyncException_ is { } failure)
        {
            asyncException_ = null;
            if (Rescue(failure)) return;
            throw new InvalidOperationException("A form change failed: " + failure.Message, failure);
        }
        if (!asyncChange_)
        {
            _executeInitAndFinish();
            return;
        }
        asyncChange_ = false;
        asyncBeginTime_ = 0;
        var worker = new JThread(ExecuteAsync);
        asyncThread_ = worker;
        Platform.Host.Audio.RunsAhead = true;
        worker.Start();
    }

    private void ExecuteAsync()
    {
        try
        {
            _executeInitAndFinish();
        }
        catch (Exception e)
        {
            asyncException_ = e;
        }
        finally
        {
            Platform.Host.Audio.RunsAhead = false;
            asyncThread_ = null;
        }
    }

    private void _executeInitAndFinish()
    {
        for (int i = formStack_.Size() - 1; i >= 0; i--)
        {
            if (i >= formStack_.Size() || formStack_.ElementAt(i) is not { formProcMode_: MODE_FINISH } form) continue;
            if (!RunLifeCycle(form, CallMethodType.Finish)) Warn(form, " の Finish() で false が返されました。");
            else if (form.formProcMode_ == MODE_FINISH) Remove(form);
        }
        // The size is read anew: an Init may push further forms.
        for (int i = 0; i < formStack_.Size(); i++)
        {
            if (formStack_.ElementAt(i) is not { formProcMode_: MODE_INIT } form) continue;
            if (!RunLifeCycle(form, CallMethodType.Init)) Warn(form, " の Init() で false が返されました。");
            else if (form.formProcMode_ == MODE_INIT) form.formProcMode_ = MODE_PREUPDATE;
        }
    }

    private bool RunLifeCycle(FormBase form, CallMethodType type)
    {
        currentForm_ = form;
        bool done;
        try
        {
            done = DoMethod(form, type);
        }
        catch
        {
            // A form that stayed would fail again in every frame, before any other form had its turn.
            Remove(form);
            throw;
        }
        finally
        {
            currentForm_ = null;
        }
        var canvas = Canvas.GetInstance();
        var surfaces = canvas.surfaceManager?.GetSurfaceList();
        for (int i = 0; i < (surfaces?.Size() ?? 0); i++)
            if (surfaces!.ElementAt(i) is var surface && surface.IsGameSurface()) surface.ClearTouchComponent();
        canvas.ClearKeyBuffer();
        return done;
    }

    public void StopAsyncThread()
    {
        if (asyncThread_ is not { } worker) return;
        try
        {
            worker.Interrupt();
        }
        catch (Exception e)
        {
            asyncException_ = e;
        }
        asyncThread_ = null;
    }
}
