using lumet.tarn.form;
using lumet.tarn.io;

namespace form;

/// <summary>The base of all screens of the game. Its references to the application, the game's data and the view are null before <see cref="Init"/>.</summary>
public partial class MyFormBase(int id) : FormBase(id)
{
    private const string CommandOk = "了解";
    private const string Title = "メッセージ";
    private const int DefaultSize = 240, M3dVersion = 3;

    public delegate void OnPopMethod(int result);

    protected IApplication app_ = null!;
    protected AppData apdat_ = null!;
    protected Canvas canvas_ = null!;
    protected FormManager formMan_ = null!;
    protected GameView view_ = null!;
    protected GamePad pad_ = null!;

    /// <summary>How often this form has been updated, and drawn.</summary>
    protected int update_, draw_;
    /// <summary>The question or menu that this form has opened last, and from which it reads the answer.</summary>
    public SubForm? dialog_;
    public int result_ = -1;
    public MyFormBase? parent_;
    public bool shouldDraw_;

    /// <summary>Called with the form's result when it closes.</summary>
    public OnPopMethod? OnPop;

    public override bool Init()
    {
        app_ = IApplication.GetCurrentApp()!;
        apdat_ = AppData.GetInstance();
        canvas_ = Canvas.GetInstance();
        formMan_ = FormManager.GetInstance();
        view_ = SurfaceManager.view_;
        pad_ = SurfaceManager.gpad_;
        result_ = -1;
        canvas_.DecideKeyState();
        return true;
    }

    public override bool Update()
    {
        update_ = (update_ + 1) % int.MaxValue;
        return true;
    }

    public override void Draw(Graphics g) => draw_ = (draw_ + 1) % int.MaxValue;
    public override bool Resume() => true;
    public override bool Finish() => true;

    // The stack of forms

    /// <summary>Shows a message.</summary>
    public bool Push(string text) => PushDialog(text, CommandOk, 0) != null;

    /// <summary>Shows a message with commands, separated by tabs; its result is in <see cref="dialog_"/>.</summary>
    public bool Push(string text, string cmds) => Push(text, cmds, 0);

    public bool Push(string text, string cmds, int defaultSelect) => (dialog_ = PushDialog(text, cmds, defaultSelect)) != null;

    private SubForm? PushDialog(string text, string cmds, int defaultSelect) =>
        SubForm.MakeDialog(0, text, cmds, defaultSelect, Title) is { } dialog && base.Push(dialog) ? dialog : null;

    public new virtual bool Pop()
    {
        OnPopMethod? onPop = OnPop;
        OnPop = null;
        onPop?.Invoke(result_);
        return base.Pop();
    }

    public bool Pop(int result)
    {
        result_ = result;
        return Pop();
    }

    public int GetResult() => result_;

    /// <summary>Whether this form is on top and the application has the focus.</summary>
    public bool Active() => formMan_.GetTopForm() == this && app_.Focus();

    /// <summary>How often the world moves on in this update. Developers hold a key for more.</summary>
    protected int GetPasses(int usual)
    {
        if (!Config.DEBUG) return usual;
        if (canvas_.CheckKeyState(Canvas.KEY_9)) return Config.PTW ? 15 : 250;
        return canvas_.CheckKeyState(Canvas.KEY_4) || canvas_.CheckKeyState(Canvas.KEY_6) ? Config.PTW ? 5 : 50 : usual;
    }

    // Pictures that only one screen uses

    protected void LoadPictures(int set, ref ResourceManager? pictures)
    {
        DisposePictures(set, ref pictures);
        if (RecordStore.ReadRecord(AppData.RS_RESOURCE, set) is not { } archive) return;
        pictures = new ResourceManager();
        pictures.Load(archive, M3dVersion);
        apdat_.AddImageAnimation(set);
    }

    protected void DisposePictures(int set, ref ResourceManager? pictures)
    {
        apdat_.RemoveImageAnimation(set);
        pictures?.Dispose();
        pictures = null;
    }

    // Drawing, touches and keys

    /// <summary>Labels the soft keys by the numbers in <see cref="SoftLabels"/>; −1 leaves the third or fourth key free.</summary>
    public virtual void SetSoftLabel(int left, int right, int soft3 = -1, int soft4 = -1)
    {
        string[] labels = SoftLabels.Names;
        SetSoftLabel(labels[left], labels[right], soft3 == -1 ? null : labels[soft3], soft4 == -1 ? null : labels[soft4]);
    }

    /// <summary>False when the form has dealt with the touch.</summary>
    public virtual bool OnTouchEvent(TouchEvent e) => true;

    /// <summary>Whether the chosen one among the controls of this kind (GameView.ID_…) is marked for players who use keys.</summary>
    public virtual bool ShowsChoice(int id) => false;

    /// <summary>
    /// The touch area where the focus frame for keyboard and gamepad begins, by <c>TouchComponent.GetKey</c>; −1 for the form's last button, such as "OK".
    /// </summary>
    public virtual long FirstTouch => -1;

    /// <summary>Whether the form counts when others are looked for in front of a form or behind it. Drawing doesn't ask for this.</summary>
    public virtual bool CheckDraw() => true;

    public virtual int GetGameWidth() => view_?.GetGameWidth() ?? DefaultSize;
    public virtual int GetGameHeight() => view_?.GetGameHeight() ?? DefaultSize;

    public static bool Check(int flag, int bit) => (flag & bit) != 0;
    public static int Color(int r, int g, int b, int a) => Graphics.GetColorOfRGB(r, g, b, a);
}
