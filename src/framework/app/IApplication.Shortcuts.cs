/*
 * Times how long gamepad buttons are held and acts once a hold has lasted long enough: one at the
 * title opens the support form, and with Config.DEBUG set others click a key or skip.
 * HandleShortcuts decides which holds count in this frame, and IsHeld times them with one shared
 * start. That start goes back to zero when no hold counts, or the next hold would seem to have
 * begun long ago.
 */
using java.lang;
using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>What holding a gamepad's button does, whatever screen is open: help for players at the title, the rest for developers.</summary>
public abstract partial class IApplication
{
    private const long SupportMs = 4001, DebugMs = 401;
    private const string SiteLabel = "ｻｲﾄ", SupportForm = "form.SpForm";

    private long beginJoystickTime_;

    /// <summary>True when it has opened a screen: this frame is done.</summary>
    private bool HandleShortcuts()
    {
        if (IsGuiOpen || GetFormManager() is not { } forms || forms.GetTopForm() is not { } top) return false;
        if (Config.DEBUG && KInput.GetKeyDown(KeyCode.Q)) Language.TranslateEnable = !Language.TranslateEnable;
        var canvas = Canvas.GetInstance();
        bool isTitle = top.GetType().Name is var name && (name.Contains("Title") || name.Contains("Boot"));
        bool helps = isTitle && canvas.GetSoftLabelL() == SiteLabel && (IsDown(canvas, Canvas.JOYSTICK_INDEX_L) || IsDown(canvas, Canvas.JOYSTICK_INDEX_ZL));
        bool clicks = IsForDevelopers(canvas, Canvas.JOYSTICK_INDEX_ZL) && !(isTitle && forms.GetFormsNum() == 1);
        bool skips = IsForDevelopers(canvas, Canvas.JOYSTICK_INDEX_ZR);
        if (!helps && !clicks && !skips) beginJoystickTime_ = 0;
        // Called with false too, so the canvas also learns when the hold has ended.
        canvas.SkipByJoystick(skips && IsHeld(DebugMs));
        if (helps && IsHeld(SupportMs)) return OpenSupport(forms);
        if (clicks && IsHeld(DebugMs)) PressFirstKey(canvas);
        return false;
    }

    private static bool IsDown(Canvas canvas, int button) => canvas.GetJoystickButton(button, ignoreKeyCode: false);

    /// <summary>Whether a developer holds a gamepad button that stands for no key of the game.</summary>
    private static bool IsForDevelopers(Canvas canvas, int button) =>
        Config.DEBUG && IsDown(canvas, button) && canvas.GetJoystick2Keycode(button) == KeyCode.None;

    /// <summary>
    /// Zeroing the start makes a button that stays down count another 401 ms before the next click.
    /// </summary>
    private void PressFirstKey(Canvas canvas)
    {
        canvas.KeyClick(Canvas.KEY_1);
        canvas.SetInputGuardJoystick();
        beginJoystickTime_ = 0;
    }

    /// <summary>
    /// The first call of a hold stores the time and returns false; a hold begun at 10000 passes 401
    /// ms at 10401.
    /// </summary>
    private bool IsHeld(long ms)
    {
        long now = JSystem.CurrentTimeMillis();
        if (beginJoystickTime_ == 0) beginJoystickTime_ = now;
        return now - beginJoystickTime_ >= ms;
    }

    /// <summary>
    /// Looks the form up by name in the assembly of the application's own class. Where that has no
    /// such type, nothing opens and the frame goes on.
    /// </summary>
    private bool OpenSupport(FormManagerBase forms)
    {
        beginJoystickTime_ = 0;
        if (GetType().Assembly.GetType(SupportForm) is not { } type) return false;
        forms.Push((FormBase)Activator.CreateInstance(type)!);
        return true;
    }
}
