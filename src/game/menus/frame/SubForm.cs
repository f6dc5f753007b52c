namespace form;

/// <summary>
/// A menu, dialog or scene over the map. This class has what all of them share: their frame, and the widgets. Each menu is a class of its
/// own that says what happens in its frame, in <see cref="OnInit"/>, <see cref="OnUpdate"/> and <see cref="OnDraw"/>. It's pushed by its
/// caller, and pops itself.
/// </summary>
public abstract partial class SubForm : MyFormBase
{
    protected const int WindowFrames = 20, AreaSize = 240, Dim = 64, DimFrames = 5, CurtainSize = 480;

    /// <summary>Counts the updates of the latest menu.</summary>
    public static int frameCounter_;

    private readonly MenuAttribute menu_;
    private bool untilActiveHide_ = true;
    /// <summary>What the arrows beside the town's name ask for: 1 for the next one, −1 for the previous one.</summary>
    private int townStep_;

    protected SubForm() : base(AppData.FORMID_SUB)
    {
        menu_ = MenuAttribute.Of(this);
        type_ = menu_.Type;
    }

    /// <summary>Makes a menu that needs to know nothing but its own TYPE_… number.</summary>
    public static SubForm Create(int type) => MenuAttribute.Create(type);

    // What each menu does in its frame

    /// <summary>Once, when the screen starts.</summary>
    protected virtual void OnInit() { }

    /// <summary>
    /// Once in every update. The menu ends by popping itself. A menu that doesn't override this is only read: its list scrolls, and back closes it.
    /// </summary>
    protected virtual void OnUpdate()
    {
        MoveList();
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected virtual void OnDraw(Graphics g) { }

    /// <summary>Hears of touches before the controls do; false keeps them from the controls.</summary>
    protected virtual bool OnTouch(TouchEvent e) => true;

    protected virtual void OnFinish() { }

    public bool IsMenu() => type_ == TYPE_MENU;

    public override string ToString() => nameof(SubForm) + ":" + type_;

    public override bool Init()
    {
        base.Init();
        frameCounter_ = 0;
        jingle_ = -1;
        world_ = Worlds.Instance.Main;
        frame_ = 0;
        apdat_.windowFrame_ = 0;
        ResetSoftLabel();
        winType_ = menu_.Window;
        (winW_, winH_) = (AppData.WINDOW_SIZES[winType_][0], AppData.WINDOW_SIZES[winType_][1]);
        OnInit();
        return true;
    }

    /// <summary>The menu's own soft keys, after it had others for a while.</summary>
    public void ResetSoftLabel() => SetSoftLabel(menu_.SoftLeft, menu_.SoftRight);

    public override bool Update()
    {
        base.Update();
        untilActiveHide_ = false;
        listKeys_ = null;
        if (wait_ > 0)
        {
            formMan_.DrawAllForms();
            if (--wait_ > 0) return true;
        }
        if (loopCounter_ == 0) apdat_.ResetImageAnimation();
        apdat_.windowFrame_ = Math.Min(apdat_.windowFrame_ + 1, WindowFrames);
        SetBlur(IsMapBlurred(except: null));
        if (CountDirections() >= 2) canvas_.ClearKeyBuffer();
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        PlayJingle();
        AnimateCommonSebs();
        apdat_.ChackTouchSound();
        apdat_.UpdateImageAnimations();
        OnUpdate();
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
        if (jingle_ is Sounds.JingleSad or Sounds.JingleHappy) apdat_.PlayJingle(jingle_);
        else apdat_.PlaySe(jingle_);
        jingle_ = -1;
    }

    /// <summary>Whether any open menu wants the map blurred.</summary>
    private bool IsMapBlurred(SubForm? except)
    {
        if (apdat_.GetPriority() != 0 || apdat_.frmGame_ is { shouldDraw_: true }) return false;
        foreach (var form in formMan_.EnumerateForms())
            if (form != except && form is SubForm { blur_: true }) return true;
        return false;
    }

    protected static void SetBlur(bool on)
    {
        if (GameForm.offscreen_ is { } layer) layer.Blur = on;
    }

    // Closing

    public override bool Pop()
    {
        if (GameForm.offscreen_ != null) app_.RunOnUiThread((Action)(() => SetBlur(IsMapBlurred(except: this))), wait: true);
        apdat_.frmGame_?.Uncover();
        return base.Pop();
    }

    /// <summary>The key of the button that closes the menu, if that isn't a soft key. 0 if the menu has no such button.</summary>
    protected virtual int WayOut => 0;

    /// <summary>
    /// What the back key does in a menu without a "Back" button: it presses "OK" or "Close" below a list, or closes a message as a touch does. A menu
    /// where something must be chosen stays open.
    /// </summary>
    public override bool ProcessBackKey()
    {
        if (!IsOnTop) return false;
        string[] labels = SoftLabels.Names;
        if (GetRightSoftLabel() is { } right && (right == labels[AppData.SOFT_KETTEI] || right == labels[AppData.SOFT_CLOSE]))
            canvas_.KeyClick(Canvas.KEY_SOFT2);
        else if (WayOut != 0) canvas_.KeyClick(WayOut);
        else if (view_.GoesOnByTouch()) canvas_.KeyClick(Canvas.KEY_SELECT);
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        offscreen_?.Dispose();
        offscreen_ = null;
        resTitle_?.Dispose();
        resTitle_ = null;
        OnFinish();
        return true;
    }

    /// <summary>
    /// Goes to the next or the previous town if the player has touched an arrow beside the town or pressed the right or left key. False if neither.
    /// </summary>
    public bool SwitchTown(int keys)
    {
        int step = townStep_ != 0 ? townStep_ : GetPageStep(keys);
        townStep_ = 0;
        if (step == 0) return false;
        if (step > 0) Towns.SelectNextTown();
        else Towns.SelectPrevTown();
        return true;
    }

    /// <summary>
    /// Where the right and left keys lead: 1 to the next page or town, −1 to the previous one. In a list with several columns they choose an entry instead, and
    /// the answer is 0.
    /// </summary>
    protected int GetPageStep(int keys) =>
        scrollList_?.GetWidth() > 1 ? 0 : (keys & Canvas.KEY_RIGHT) != 0 ? 1 : (keys & Canvas.KEY_LEFT) != 0 ? -1 : 0;

    /// <summary>For a menu that is never opened itself, as another menu shows a part of it: Init, which sets these fields, isn't called then.</summary>
    internal void TakeStateFrom(SubForm other) => (apdat_, world_) = (other.apdat_, other.world_);

    /// <summary>
    /// Gives the player at once what this menu still has for them, and closes the menu. For example when the game is closed, so that nothing is lost. False
    /// when there's nothing to give.
    /// </summary>
    internal bool HandOver()
    {
        if (this is not IGift { HasGift: true } gift || !CheckUsable()) return false;
        // A menu that was opened in this very frame had no Init yet, so these fields would still be empty.
        (app_, apdat_, formMan_, world_) = (IApplication.GetCurrentApp()!, AppData.GetInstance(), FormManager.GetInstance(), Worlds.Instance.Main);
        gift.Give();
        return Pop();
    }

    protected void SaveAndPop()
    {
        apdat_.ReserveAutoSave();
        Pop();
    }
}
