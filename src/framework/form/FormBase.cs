using lumet.tarn.component;
using lumet.tarn.surface;

namespace lumet.tarn.form;

/// <summary>
/// A screen. The form manager keeps it on its stack and calls its life cycle: Init, then Update and Draw, at last Finish.
/// An operation that returns false is called again: Init, Finish and Resume in later passes, Update within the same frame.
/// </summary>
public partial class FormBase : TouchValueAccessor, IComponentContainer
{
    public const int FORMID_CONTROLLER = 200;
    public const int FORMID_LANGUAGESELECT = 201;
    public const int FORMID_GAMEOVER = 202;
    public const int FORMID_DIALOG = 203;
    public const int FORMID_SPLASH = 204;
    public const int FORMID_TROPHY = 205;
    public const int FORMID_SOCIAL = 206;
    public const int FORMID_TROPHY_MANAGER = 207;
    public const int FORMID_GRAPHICS_FONT = 208;
    public const int FORMID_ACCOUNT_DELETE = 209;
    public const int FORMID_REVIEW = 210;
    public const int FORMID_CONTENTS = 211;

    private readonly int id_;
    private string? leftSoftLabel_ = "", rightSoftLabel_ = "", softLabel3_, softLabel4_;
    internal int formProcMode_;
    internal FormManagerBase? formManager_;
    internal int continuousUpdate_;
    internal int frameRate_ = -1, updateFrameRate_ = -1;
    internal bool frameSkip_;
    internal bool updated_;
    private string? typeName_;

    public FormBase(int id) => id_ = id;

    // Life cycle

    public virtual bool Init() => true;
    public virtual bool Update() => true;
    public virtual bool Resume() => true;
    public virtual bool Finish() => true;

    public virtual void Draw(Graphics g)
    {
    }

    public virtual void Suspend()
    {
    }

    public virtual void RefreshSoftLabel()
    {
    }

    /// <summary>True consumes the event: forms below don't see it.</summary>
    public virtual bool ProcessEvent(AppEvent evt) => false;
    /// <summary>True consumes the back key. A screen that is no main window swallows it.</summary>
    public virtual bool ProcessBackKey() => !CheckMainWindow();

    public virtual bool CheckMainWindow() => !common.cfg.Config.FRAMEWORK;
    public virtual bool IsFilledScreen => CheckMainWindow();
    public virtual bool IsShowLowerForm => false;

    // Touch values

    public virtual int DoGetTouchValue(int type, int index) => GetTouchValue(type, index);
    public virtual void DoSetTouchValue(int type, int value) => SetTouchValue(type, value);
    public virtual int GetTouchValue(int type, int index) => 0;

    public virtual void SetTouchValue(int type, int value)
    {
    }

    // Place on the stack

    public int GetId() => id_;
    public int GetProcessMode() => formProcMode_;
    public bool IsAlive() => formProcMode_ is FormManagerBase.MODE_PREUPDATE or FormManagerBase.MODE_UPDATE or FormManagerBase.MODE_DRAW;
    /// <summary>Whether the form hasn't been on top yet.</summary>
    internal bool IsNew { get; set; } = true;
    /// <summary>Whether answers on this form may spend or lose something: a press then counts only after the player has had time to read.</summary>
    public virtual bool IsAsking => false;
    /// <summary>Whether the form comes by itself, also when the player is busy with something else.</summary>
    public virtual bool IsUnasked => false;
    /// <summary>A number for what the form shows. When it changes, presses must wait as on a new form, until the player can have read it.</summary>
    public virtual int Face => 0;
    public bool CheckUsable() => formManager_ != null && formProcMode_ != FormManagerBase.MODE_FINISH;

    /// <summary>Puts a form directly above this one.</summary>
    public bool Push(FormBase form) => formManager_ == null || formManager_.Push(this, form, before: false);
    /// <summary>Finishes this form.</summary>
    public bool Pop() => formManager_ == null || formManager_.Pop(this);

    // Soft keys

    public void SetSoftLabel(string? left, string? right, string? soft3, string? soft4)
    {
        if (!CheckUsable()) return;
        leftSoftLabel_ = left;
        rightSoftLabel_ = right;
        softLabel3_ = soft3;
        softLabel4_ = soft4;
        Canvas.GetInstance().SetSoftLabel(left, right, soft3, soft4);
    }

    public string? GetLeftSoftLabel() => leftSoftLabel_;
    public string? GetRightSoftLabel() => rightSoftLabel_;
    public string? GetSoftLabel3() => softLabel3_;
    public string? GetSoftLabel4() => softLabel4_;

    // Frame rate

    /// <summary>A frame rate of −1 leaves it to the form manager; an update rate of −1 is the same as the frame rate.</summary>
    public void SetFrameRate(int frameRate, int updateFrameRate, bool frameSkip)
    {
        frameRate_ = frameRate;
        updateFrameRate_ = updateFrameRate == -1 ? frameRate : updateFrameRate;
        frameSkip_ = frameSkip;
    }

    public string GetTypeName() => typeName_ ??= GetType().Name;

    public bool IsSubFormEx()
    {
        if (!common.cfg.Config.USE_FORMEDITOR) return false;
        for (var type = GetType(); type != null; type = type.BaseType)
            if (type.Name == "SubFormEx") return true;
        return false;
    }
}
