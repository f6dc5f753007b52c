/*
 * Connects touch areas to form state. While a form draws, it registers areas on the current
 * surface, and their events come back through the hook that Init sets and Finish removes. An arrow
 * or dialog button then has its packed value split by Set and handed to the top form, which isn't
 * necessarily the form that owns the hook; a dialog button clicks a key as well. The rest is
 * static help for drawing windows and translating text, which depends on the current application
 * and form manager.
 */
using lumet.tarn.surface;
using R.Library;

namespace lumet.tarn.form;

/// <summary>
/// Base of the framework's own screens: turns taps on dialog buttons and arrows into touch values and key clicks.
/// A touch value's high 16 bits give its type, its low 16 bits the value.
/// </summary>
public class LibraryFormBase(int id) : FormBase(id)
{
    public const int ID_DLGCMD = 2;
    public const int ID_ARROW = 18;
    public const int ID_SWITCH = 31;
    public const int VALUE_KEY = 0x10000;
    public const int VALUE_SELECT = 0x20000;
    public const int VALUE_SELMENU = 0x30000;
    public const int VALUE_BOOL = 0x50000;

    private const int TypeMask = unchecked((int)0xFFFF0000);

    /// <summary>
    /// Null until Init has run, so a subclass that overrides Init must call the base before it uses
    /// this or the canvas.
    /// </summary>
    protected IApplication app_ = null!;
    protected Canvas canvas_ = null!;
    protected SurfaceBase? view_;
    /// <summary>
    /// Calls of Update and Draw since Init, each counted by itself, since a frame may update
    /// without drawing.
    /// </summary>
    protected int update_, draw_;
    protected int select_;

    public override bool Init()
    {
        app_ = IApplication.GetCurrentApp()!;
        canvas_ = Canvas.GetInstance();
        formManager_ = FormManagerBase.GetInstance();
        update_ = draw_ = 0;
        canvas_.DecideKeyState();
        // Looked up only here. When no surface matches, the view stays null and this form gets no
        // touch events through the hook.
        view_ = FindView(canvas_.surfaceManager);
        view_?.RegistTouchEventHook(this, OnTouchEvent);
        return true;
    }

    /// <summary>
    /// Takes the first surface whose class name contains "GameView", so renaming such a class
    /// breaks touch input without an error. A null manager counts as an empty list.
    /// </summary>
    private static SurfaceBase? FindView(SurfaceManagerBase? manager)
    {
        for (int i = 0; i < (manager?.GetSurfaceList().Size() ?? 0); i++)
            if (manager!.GetSurfaceList().ElementAt(i) is var surface && surface.GetType().Name.Contains("GameView"))
                return surface;
        return null;
    }

    public override bool Update()
    {
        update_ = Next(update_);
        return true;
    }

    public override void Draw(Graphics g) => draw_ = Next(draw_);

    /// <summary>
    /// Starts again at 0 before the counter can overflow into negative numbers: 2147483645 becomes
    /// 2147483646, and that becomes 0.
    /// </summary>
    private static int Next(int count) => count >= int.MaxValue - 1 ? 0 : count + 1;

    public override bool Finish()
    {
        // The hook is keyed by this form, so an override has to call the base or the view keeps
        // calling a finished form.
        view_?.UnregistTouchEventHook(this);
        return true;
    }

    // Touch values

    public override int GetTouchValue(int type, int index) => (type & TypeMask) == VALUE_SELECT ? select_ : 0;

    /// <summary>
    /// Types without a case here are ignored; a subclass that uses them has to override this and
    /// pass the others on.
    /// </summary>
    public override void SetTouchValue(int type, int value)
    {
        switch (type & TypeMask)
        {
            case VALUE_SELECT: select_ = value; break;
            // The low five bits number the key's bit: value 5 clicks the key 1 << 5, which is 32.
            case VALUE_KEY: canvas_.KeyClick(1 << (value & 31)); break;
        }
    }

    /// <summary>False when the event is done with.</summary>
    protected virtual bool OnTouchEvent(TouchEvent e)
    {
        if (e.component == null) return true;
        switch (e.component.id)
        {
            // Arrow and dialog events end here whatever their type, even those that change
            // nothing.
            case ID_ARROW: OnTouchArrow(e.type, e.component.value, e); return false;
            case ID_DLGCMD: OnTouchDlgCmd(e.type, e.component.value, e); return false;
            default: return true;
        }
    }

    protected void OnTouchArrow(int type, int v, TouchEvent e)
    {
        if (type == TouchEvent.TYPE_CLICK) Set(v, e.component!);
    }

    /// <summary>
    /// Entering a button already selects its value; only letting go clicks the key as well. The
    /// value is set first, so that the form has the new selection when it handles the key.
    /// </summary>
    protected void OnTouchDlgCmd(int type, int v, TouchEvent e)
    {
        if (type is TouchEvent.TYPE_UP or TouchEvent.TYPE_ENTER) Set(v, e.component!);
        if (type == TouchEvent.TYPE_UP) canvas_.KeyClick(GetKey(e.component!, Canvas.KEY_SELECT));
    }

    public static TouchValueAccessor? GetTouchValueAccessor() => FormManagerBase.GetInstance()?.GetTopForm();

    public static void Set(int value, TouchComponent c) => Set(GetTouchValueAccessor(), value, c);
    /// <summary>
    /// Splits a packed value: 0x20003 gives type 0x20000 and value 3. The cast to short restores
    /// the sign, so 0x2FFFF gives -1.
    /// </summary>
    public static void Set(TouchValueAccessor? va, int value, TouchComponent c) => Set(va, value & TypeMask, (short)value, c);

    public static void Set(TouchValueAccessor? va, int type, int value, TouchComponent c)
    {
        if (va == null) return;
        // A type of 0 means there is nothing to set. The comparison is unsigned so that types with
        // the highest bit set, negative as an int, pass too.
        if ((uint)type > 0xFFFF) va.SetTouchValue(type & TypeMask, value);
        // Further values of the same area each carry their own type, and are set even when the
        // main value had none.
        if (c.option?.extendValues is not { } extend) return;
        foreach (int v in extend)
            if ((uint)(v & TypeMask) > 0xFFFF) va.SetTouchValue(v & TypeMask, (short)v);
    }

    public static int GetKey(TouchComponent c, int defaultKey) => c.option?.keys is { Length: > 0 } keys ? keys[0] : defaultKey;

    /// <summary>
    /// True on a pulse of the key itself, or of a soft key that shows this very label at the
    /// moment.
    /// </summary>
    public bool IsPushSoftLabel(string label, int key) =>
        canvas_.CheckKeyPulse(key)
        || canvas_.GetSoftLabelL() == label && canvas_.CheckKeyPulse(Canvas.KEY_SOFT1)
        || canvas_.GetSoftLabelR() == label && canvas_.CheckKeyPulse(Canvas.KEY_SOFT2)
        || canvas_.GetSoftLabel(2) == label && canvas_.CheckKeyPulse(Canvas.KEY_SOFT3);

    // Touch areas: only the top form registers any.

    public static TouchComponent? AddTouch(int ID, int x, int y, int w, int h, int value, TouchOption? option = null) =>
        IsOnTop() ? SurfaceManagerBase.CurrentSurface?.AddTouchComponent(ID, x, y, w, h, value, option) : null;

    /// <summary>Adds a touch area that covers the whole screen.</summary>
    public static TouchComponent? AddTouch(int ID, TouchOption? option)
    {
        var (width, height) = GetScreenSize();
        return AddTouch(ID, 0, 0, width, height, 0, option);
    }

    /// <summary>
    /// Forms lower in the stack are drawn too, but their areas must not take touches meant for the
    /// form above. Outside of any form's method the current form is the top one, so this holds.
    /// </summary>
    private static bool IsOnTop() => FormManagerBase.GetInstance() is { } manager && manager.GetCurrentForm() == manager.GetTopForm();

    /// <summary>The screen in logical pixels.</summary>
    protected static (int Width, int Height) GetScreenSize()
    {
        var app = IApplication.GetCurrentApp()!;
        float scale = app.GetScaleRatio(false);
        // The ratio is a percentage: 1200 pixels at a ratio of 200 are 600 logical ones. Fractions
        // are cut off.
        return ((int)(app.GetWidth() * 100 / scale), (int)(app.GetHeight() * 100 / scale));
    }

    // How the framework's own screens draw their windows

    protected const int TitleBarH = 21;
    protected const int ColorTitle = unchecked((int)0xFFFAFAE1), ColorText = unchecked((int)0xFF2C150A);
    /// <summary>The text on the chosen button: dark blue, as that button is yellow.</summary>
    protected const int ColorChosen = unchecked((int)0xFF1C4FB4);

    private const int WindowFrame = 8, CenterMiddle = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    /// <summary>Darkens all that lies below.</summary>
    protected static void DrawShade(Graphics g, int alpha)
    {
        (int width, int height) = GetScreenSize();
        // Only the alpha byte is set, which leaves black: 128 gives 0x80000000. Alpha must stay
        // within 0 to 255, as higher bits are shifted out.
        g.FillRect(0, 0, width, height, alpha << 24);
    }

    /// <summary>A window with its title bar; the frame lies outside of the rectangle.</summary>
    protected static void DrawWindow(Graphics g, float x, float y, float w, float h, string? title)
    {
        // Without the game's files there's no picture of a window. Its message still needs a ground to be readable.
        if (Duzarezu.resource == null) g.FillRect(x, y + TitleBarH, w, h - TitleBarH, ColorTitle);
        Duzarezu.Window.DrawRectLayer(g, x - WindowFrame, y - WindowFrame, w + 2 * WindowFrame, h + 2 * WindowFrame, 0, 0);
        Duzarezu.Window.DrawHorizontalLayer(g, x, y, w, 0, 9);
        // The title has the same colour as the plain ground, which therefore begins below the
        // title bar; over that ground the text would vanish.
        if (title != null) g.DrawString(title, x + w / 2, y + 5, Graphics.ANCHOR_CENTER, ColorTitle);
    }

    /// <summary>Draws a button, which is 16 dots high.</summary>
    protected static void DrawCommand(Graphics g, float x, float y, float w, string text, bool isChosen)
    {
        Duzarezu.Window.DrawHorizontalLayer(g, x, y, w, isChosen ? 2 : 1, 0);
        TextLayout.Draw(g, text, x, y, w, 16, isChosen ? ColorChosen : ColorText, 6, anchor: CenterMiddle);
    }

    // Texts

    public static string LT(string text) => Language.TranslateText(text, tabCheck: true);
    /// <summary>
    /// Translates before the argument goes in, so that the lookup sees the unchanged template. The
    /// argument itself isn't translated.
    /// </summary>
    public static string LT(string text, string arg) => Replace(LT(text), arg);
    public static string Replace(string text, string arg) => StringUtil.Replace(text, arg);

    // Offered, but not used by this game.

    public static void Set(int type, int value, TouchComponent c) => Set(GetTouchValueAccessor(), type, value, c);

    public static int Get(int type) => Get(GetTouchValueAccessor(), type);
    public static int Get(TouchValueAccessor? va, int type) => va?.GetTouchValue(type & TypeMask, 0) ?? 0;
    /// <summary>
    /// The mask keeps a negative value out of the type's bits: VALUE_SELECT with -1 gives 0x2FFFF,
    /// which Set splits back into -1.
    /// </summary>
    public static int Tv(int type, int value) => type | (value & 0xFFFF);
    /// <summary>
    /// Accepts the type shifted or unshifted: 2 and 0x20000, each with 5, both give 0x20005.
    /// </summary>
    public static int Join(int type, int v) => (type is >= short.MinValue and <= short.MaxValue ? type : type >> 16) << 16 | (v & 0xFFFF);

    public static TouchComponent? AddTouch(int ID, int x, int y, int w, int h, TouchOption? option) => AddTouch(ID, x, y, w, h, 0, option);

    public static TouchComponent? AddTouch(Graphics g, int ID, int x, int y, int w, int h, TouchOption? option = null) =>
        AddTouch(g, ID, x, y, w, h, 0, option);

    /// <summary>
    /// Adds the origin of g, so that the area lies where drawing at the same coordinates would
    /// land.
    /// </summary>
    public static TouchComponent? AddTouch(Graphics g, int ID, int x, int y, int w, int h, int value, TouchOption? option) =>
        AddTouch(ID, x + (int)g.GetOriginX(), y + (int)g.GetOriginY(), w, h, value, option);

    public static bool CheckTouch(int ID, int value) => IsOnTop() && SurfaceManagerBase.CurrentSurface is { } surface && surface.CheckTouch(ID, value);
    public static string LT(string text, long arg) => Replace(LT(text), arg.ToString());
    public static string Replace(string text, string oldStr, string newStr) => StringUtil.Replace(text, oldStr, newStr);

    /// <summary>An arrow drawn as a controller button, with its touch area.</summary>
    public static void DrawArrow(Graphics g, int arrowX, int arrowY, int arrowOffset, int value, int joystickID, int extendValue)
    {
        // The arrow is drawn larger while its own area is touched, which is recognised by the same
        // ID and value that are registered below.
        float scale = CheckTouch(ID_ARROW, value) ? 0.35f : 0.3f;
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        Duzarezu.DrawButtons(g, arrowX + arrowOffset, arrowY, joystickID);
        g.PopMatrix();
        // The area is 28 by 28 around the arrow's position without arrowOffset, so it stays put
        // when the offset moves the picture. An extendValue of -1 means no second value.
        AddTouch(g, ID_ARROW, arrowX - 14, arrowY - 14, 28, 28, value, extendValue == -1 ? null : TouchOption.Create().ExtendValues(extendValue));
    }
}
