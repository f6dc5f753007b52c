using java.lang;
using java.util;
using lumet.host;
using lumet.tarn.form;

namespace form;

/// <summary>The game's stack of screens, with a second one for menus that wait while the player works on the map.</summary>
public sealed class FormManager : FormManagerBase
{
    private static FormManager? instance_;

    private readonly Stack<FormBase> tmpStack_ = new();
    private long startTime_;
    private int lastTopFormId_ = -1;
    private bool endsUnsaved_;
    /// <summary>The screen on top when the last frame was drawn.</summary>
    private FormBase? shown_;

    private FormManager() => tagFps_ = Define.UPDATES_PER_SECOND;

    public static new FormManager GetInstance() => instance_ ??= new FormManager();

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Clear() => instance_ = null;

    public int tagFps { get => tagFps_; set => tagFps_ = value; }

    protected override void PreUpdate()
    {
        base.PreUpdate();
        AppData.GetInstance().CheckSave();
        FormBase? top = GetTopForm();
        // Somebody who has just begun to talk over the map mustn't be silenced by the very touch that made them talk.
        if (top is SubForm { type_: SubForm.TYPE_TALK } menu && lastTopFormId_ is AppData.FORMID_DEBUG or AppData.FORMID_GAME)
            menu.touchInvalidTime_ = JSystem.CurrentTimeMillis();
        lastTopFormId_ = top?.GetId() ?? -1;
        startTime_ = JSystem.CurrentTimeMillis();
        if (Config.DEBUG) PressSoftKeys();
    }

    /// <summary>Developers press the soft keys with A and S.</summary>
    private static void PressSoftKeys()
    {
        int key = KInput.GetKeyDown(KeyCode.A) ? Canvas.KEY_SOFT1 : KInput.GetKeyDown(KeyCode.S) ? Canvas.KEY_SOFT2 : 0;
        if (key == 0) return;
        Canvas.GetInstance().ClearKeyBuffer();
        Canvas.GetInstance().KeyClick(key);
    }

    protected override void Updated()
    {
        AppData.updateTime_ = JSystem.CurrentTimeMillis() - startTime_;
        AppData.GetInstance().PlaySeFinal();
        AppData.GetInstance().UpdateDayMusic();
        AppData.GetInstance().SaveInTime();
        if (Config.DEBUG_SLOW && Canvas.GetInstance().CheckKeyState(Canvas.KEY_ASTERISK)) tagFps_ = 1;
        base.Updated();
    }

    protected override void PreDraw()
    {
        base.PreDraw();
        startTime_ = JSystem.CurrentTimeMillis();
    }

    protected override void Drawn()
    {
        base.Drawn();
        // After a menu has closed, its picture stays until the map's next update, as that may open the next menu.
        KeepsPicture = shown_ is SubForm and not CameraMove && GetTopForm() is GameForm { state_: GameForm.STATE_MAIN };
        shown_ = GetTopForm();
        AppData.drawTime_ = JSystem.CurrentTimeMillis() - startTime_;
    }

    /// <summary>Goes back to the title when a save could be read, but the game fails as it begins.</summary>
    protected override bool Rescue(Exception failure)
    {
        if (!formStack_.IsEmpty() || AppData.GetInstance().frmBoot_ is not { } title) return false;
        title.ComeBack(failure);
        return true;
    }

    protected override string TerminationText =>
        AppData.GetInstance().IsPlaying ? Language.LT("Leave the game?<br>Your realm is saved.") : base.TerminationText;

    /// <summary>When the game can't be saved, the player decides whether it ends all the same.</summary>
    protected override bool PrepareToEnd()
    {
        if (endsUnsaved_ || AppData.GetInstance().SaveBeforeEnd() is not { } failure) return true;
        var dialog = new lumet.tarn.ui.Dialog(lumet.tarn.ui.Dialog.DIALOG_YESNO, "確認");
        dialog.SetText(Language.LT("The game can't be saved: <0>\nGo on playing?", failure.Message));
        dialog.Show(answer =>
        {
            // The game ends without a save only when the player answers "no", not when the dialog is closed in another way.
            if (answer != lumet.tarn.ui.Dialog.BUTTON_NO) return;
            endsUnsaved_ = true;
            EndAll();
        });
        return false;
    }

    /// <summary>Of the open menus of this type, the one that lies lowest on the stack.</summary>
    public SubForm? GetSubForm(int type)
    {
        foreach (FormBase form in formStack_)
            if (form is SubForm menu && menu.type_ == type) return menu;
        return null;
    }

    public void PushTmpStack(FormBase form) => tmpStack_.Push(form);
    public FormBase? PopTmpStack() => tmpStack_.TryPop(out FormBase? form) ? form : null;
    public void ClearTmpStack() => tmpStack_.Clear();

    /// <summary>From the bottom up. The stack mustn't change meanwhile.</summary>
    public Vector<FormBase> EnumerateForms() => formStack_;

    public bool ExistsFormInFront(FormBase form, Predicate<FormBase> predicate)
    {
        for (int i = GetFormIndex(form) + 1; i < GetFormsNum(); i++)
            if (IsSeen(GetForm(i), predicate)) return true;
        return false;
    }

    public bool ExistsFormInBack(FormBase form, Predicate<FormBase> predicate)
    {
        for (int i = 0; i < GetFormIndex(form); i++)
            if (IsSeen(GetForm(i), predicate)) return true;
        return false;
    }

    private static bool IsSeen(FormBase form, Predicate<FormBase> predicate) => predicate(form) && form.IsAlive() && ((MyFormBase)form).CheckDraw();

    // Offered, but not used by this game.

    /// <summary>Takes a form out from anywhere in the stack; those above it stay.</summary>
    public bool RemoveForm(FormBase form)
    {
        int index = formStack_.IndexOf(form);
        if (index >= 0 && form.Finish()) formStack_.RemoveElementAt(index);
        return true;
    }

    /// <summary>Draws the form just below the top one.</summary>
    public void DrawBackForm(Graphics g)
    {
        if (GetFormsNum() > 1) GetForm(GetFormsNum() - 2).Draw(g);
    }
}
