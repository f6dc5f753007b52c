namespace form;

/// <summary>
/// A menu, dialog or scene over the map. There are some 150 kinds: this class has what they share, and a file for each kind. A screen is
/// made by a method Create… or Make…, pushed by its caller, and pops itself.
/// </summary>
public sealed partial class SubForm : MyFormBase
{
    private const int WindowFrames = 20, BlurEnd = 4, AreaSize = 240, Dim = 64, DimFrames = 5, CurtainSize = 480;

    /// <summary>Counts the updates of the latest menu.</summary>
    public static int frameCounter_;

    private MenuMode? row_;
    private int blurFrame_ = -1;
    private bool untilActiveHide_ = true;

    // The static fields of all files have to be there before the first menu: they fill the table.
    static SubForm() { }

    public SubForm() : this(0, 0, 0) { }

    public SubForm(int type) : this(type, 0, 0) { }

    public SubForm(int type, int x, int y) : base(AppData.FORMID_SUB)
    {
        type_ = type;
        x_ = x;
        y_ = y;
    }

    public bool IsMenu() => type_ == TYPE_MENU;

    public override string ToString() => "SubForm:" + type_;

    public override bool Init()
    {
        base.Init();
        frameCounter_ = 0;
        jingle_ = -1;
        world_ = Worlds.Instance.Main;
        frame_ = 0;
        apdat_.windowFrame_ = 0;
        blurFrame_ = -1;
        row_ = MenuMode.Get(type_);
        if (row_ == null)
        {
            Log.Info("There is no menu " + type_);
            Pop();
            return true;
        }
        SetSoftLabel(row_.SoftLeft, row_.SoftRight);
        winType_ = row_.Window;
        (winW_, winH_) = (AppData.WINDOW_SIZES[winType_][0], AppData.WINDOW_SIZES[winType_][1]);
        row_.Init?.Invoke(this);
        return true;
    }

    /// <summary>The soft keys of the menu's row, after it had others for a while.</summary>
    public void ResetSoftLabel() => SetSoftLabel(row_?.SoftLeft ?? 0, row_?.SoftRight ?? 0);

    public override bool Update()
    {
        base.Update();
        untilActiveHide_ = false;
        if (row_ == null) return true;
        if (wait_ > 0)
        {
            formMan_.DrawAllForms();
            if (--wait_ > 0) return true;
        }
        if (loopCounter_ == 0) apdat_.ResetImageAnimation();
        apdat_.windowFrame_ = Math.Min(apdat_.windowFrame_ + 1, WindowFrames);
        StartBlur();
        if (CountDirections() >= 2) canvas_.ClearKeyBuffer();
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        PlayJingle();
        AnimateCommonSebs();
        if (blurFrame_ >= 0 && ++blurFrame_ >= BlurEnd) SetBlur(false);
        apdat_.ChackTouchSound();
        apdat_.UpdateImageAnimations();
        row_.Update?.Invoke(this);
        frameCounter_ = (frameCounter_ + 1) % int.MaxValue;
        return true;
    }

    private void AnimateCommonSebs()
    {
        apdat_.resCom.seb[ResCom.FingerPen].Frame();
        apdat_.resCom.seb[ResCom.FingerSpare].Frame();
    }

    private int CountDirections()
    {
        int count = 0;
        foreach (int key in (ReadOnlySpan<int>)[Canvas.KEY_UP, Canvas.KEY_DOWN, Canvas.KEY_LEFT, Canvas.KEY_RIGHT])
            if (canvas_.CheckKeyState(key)) count++;
        return count;
    }

    private void PlayJingle()
    {
        if (jingle_ is SeClick or Sounds.SeKiran1) apdat_.PlaySe(jingle_);
        else if (jingle_ != -1) apdat_.PlayJingle(jingle_);
        jingle_ = -1;
    }

    // The map behind is blurred while the menu opens.

    private void StartBlur()
    {
        if (apdat_.GetPriority() != 0 || !blur_) SetBlur(false);
        else if (blurFrame_ == -1)
        {
            blurFrame_ = 0;
            SetBlur(true);
        }
    }

    private static void SetBlur(bool on)
    {
        if (GameForm.offscreen_ is { } layer) layer.Blur = on;
    }

    // Closing

    public override bool Pop()
    {
        if (GameForm.offscreen_ != null) app_.RunOnUiThread((Action)(() => SetBlur(false)), true);
        apdat_.frmGame_?.UpdateStaticRender();
        return base.Pop();
    }

    /// <summary>Without a button for it, back closes a message as a touch does, and a list whose choice is made. A choice that has to be made stays.</summary>
    public override bool ProcessBackKey()
    {
        if (!IsOnTop) return false;
        string[] labels = SoftLabels.Names;
        if (GetRightSoftLabel() is { } right && (right == labels[AppData.SOFT_KETTEI] || right == labels[AppData.SOFT_CLOSE])) canvas_.KeyClick(Canvas.KEY_SOFT2);
        else if (view_.GoesOnByTouch()) canvas_.KeyClick(Canvas.KEY_SELECT);
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        // Taken from the stack while it opened, it hasn't come to this itself.
        if (blurFrame_ is >= 0 and < BlurEnd) SetBlur(false);
        offscreen_?.Dispose();
        offscreen_ = null;
        resTitle_?.Dispose();
        resTitle_ = null;
        row_?.Finish?.Invoke(this);
        return true;
    }

    /// <summary>Goes to the next or the previous town by the right and left keys.</summary>
    public bool SwitchTown(int keys)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        if ((keys & Canvas.KEY_RIGHT) != 0) towns.SelectNextTown();
        else if ((keys & Canvas.KEY_LEFT) != 0) towns.SelectPrevTown();
        else return false;
        return true;
    }

    /// <summary>For a menu that another one shows a part of: it hasn't been pushed itself and has had no Init.</summary>
    internal void TakeStateFrom(SubForm other) => (apdat_, world_) = (other.apdat_, other.world_);

    private void SaveAndPop()
    {
        apdat_.ReserveAutoSave();
        Pop();
    }
}
