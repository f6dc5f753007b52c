using lumet.tarn.form;

namespace surface;

/// <summary>
/// The surface of all screens. While they draw, they register what can be touched, each area with the number of its kind, a value and
/// perhaps an option; the next frame's touches go to these areas.
/// </summary>
public sealed partial class GameView : SurfaceBase
{
    private static GameView? instance_;

    private readonly Canvas canvas_ = Canvas.GetInstance();
    private static FormManager formMan_ => FormManager.GetInstance();

    private GameView() => buttonKeys_ = new ButtonKeys(focus_ = new KeyFocus(this));

    public static GameView GetInstance() => instance_ ??= new GameView();

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Clear() => instance_ = null;

    public override bool IsGameSurface() => true;

    // The form on top keeps the values that touches stand for

    public static int Get(int type) => formMan_.GetTopForm()?.GetTouchValue(type & ~0xFFFF, 0) ?? 0;

    public static void Set(int value, TouchComponent? c) => Set(value & ~0xFFFF, (short)value, c);

    /// <summary>Writes a touched value into the form on top, with the further values that the area carries.</summary>
    public static void Set(int type, int value, TouchComponent? c)
    {
        if (formMan_.GetTopForm() is not { } top) return;
        if (type > 0xFFFF) top.SetTouchValue(type & ~0xFFFF, value);
        foreach (int extended in c?.option?.extendValues ?? []) top.SetTouchValue(extended & ~0xFFFF, (short)extended);
    }

    public static int GetKey(TouchComponent c, int defaultKey) => c.option?.keys is { Length: > 0 } keys ? keys[0] : defaultKey;

    public override bool CanRegistComponent() => CanRegistComponent(formMan_.GetCurrentForm());

    /// <summary>Only the form on top has areas to touch, and if that's a menu, the menus below it, too.</summary>
    public override bool CanRegistComponent(FormBase? form)
    {
        FormBase? top = formMan_.GetTopForm();
        return form == top || (form is SubForm lower && top is SubForm upper && lower.IsMenu() && upper.IsMenu());
    }
}
