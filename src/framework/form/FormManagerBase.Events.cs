namespace lumet.tarn.form;

/// <summary>Events of the application, the back key, and the question whether the game should end.</summary>
public partial class FormManagerBase
{
    public static void ProcessEvent(AppEventType type, object[]? args) =>
        IApplication.GetCurrentApp()?.GetFormManager()?.ProcessEvent(new AppEvent(type, args));

    /// <summary>Offers the event to the forms from the top down, until one consumes it.</summary>
    public void ProcessEvent(AppEvent evt)
    {
        if (evt.Type == AppEventType.Exit)
        {
            if (notifiedExitEvent_) return;
            notifiedExitEvent_ = true;
        }
        OnProcessEvent(evt);
        for (int i = formStack_.Size() - 1; i >= 0; i--)
            if (formStack_.ElementAt(i) is var form && form.IsAlive() && form.ProcessEvent(evt)) return;
    }

    protected virtual void OnProcessEvent(AppEvent evt)
    {
    }

    /// <summary>Offers the back key to the forms from the top down.</summary>
    /// <param name="terminate">Whether to ask the player if the game should end, when no form has consumed the key.</param>
    public void ProcessBackKey(bool terminate)
    {
        for (int i = formStack_.Size() - 1; i >= 0; i--)
            if (formStack_.ElementAt(i) is var form && form.IsAlive() && form.ProcessBackKey()) return;
        if (terminate) ShowTerminationDialog();
    }

    public void ShowTerminationDialog()
    {
        showTerminationDialog_ = true;
        endUpdateForm_ = null;
    }

    public bool CheckShowTerminationDialog() => showTerminationDialog_;

    /// <summary>Asks whether the game should end. Answers false when the forms aren't to be updated in this pass.</summary>
    private bool AskTermination()
    {
        showTerminationDialog_ = false;
        // Whoever presses the back key again and again, perhaps while something loads, is asked only once whether the game should end.
        if (Dialog.Current != null) return true;
        if (Config.GUI_DIALOG)
        {
            MakeTerminationDialog().Show(answer =>
            {
                if (answer == Dialog.BUTTON_YES) EndAll();
            });
            return false;
        }
        if (!DoTerminationDialog()) return true;
        EndAll();
        return false;
    }

    /// <summary>Asks and waits; true when the game is to end.</summary>
    protected virtual bool DoTerminationDialog() => MakeTerminationDialog().ShowSelection() == Dialog.BUTTON_YES;

    /// <summary>What the player reads before the game ends.</summary>
    protected virtual string TerminationText => "ゲームを終了します";

    private Dialog MakeTerminationDialog()
    {
        var dialog = new Dialog(Dialog.DIALOG_YESNO, "確認") { FirstChoice = Dialog.BUTTON_NO };
        dialog.SetText(TerminationText);
        return dialog;
    }

    /// <summary>Called when the player wants to leave: the forms hear of it and finish.</summary>
    protected void EndAll()
    {
        if (!PrepareToEnd()) return;
        OnTerminate();
        ProcessEvent(AppEventType.Exit, null);
        termination_ = true;
        RemoveAllForms();
    }

    /// <summary>Saves what was played. False keeps the game running.</summary>
    protected virtual bool PrepareToEnd() => true;

    /// <summary>Called when the game ends, before the forms finish.</summary>
    protected virtual void OnTerminate()
    {
    }
}
