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
        var canvas = Canvas.GetInstance();
        if (Config.DEBUG && KInput.GetKeyDown(KeyCode.Q)) Language.TranslateEnable = !Language.TranslateEnable;
        bool isTitle = top.GetType().Name is var name && (name.Contains("Title") || name.Contains("Boot"));
        bool l = canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_L, ignoreKeyCode: false),
            zl = canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_ZL, ignoreKeyCode: false),
            zr = canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_ZR, ignoreKeyCode: false);
        bool helps = isTitle && (l || zl) && canvas.GetSoftLabelL() == SiteLabel;
        bool clicks = Config.DEBUG && zl && !(isTitle && forms.GetFormsNum() == 1) && canvas.GetJoystick2Keycode(Canvas.JOYSTICK_INDEX_ZL) == KeyCode.None;
        bool skips = Config.DEBUG && zr && canvas.GetJoystick2Keycode(Canvas.JOYSTICK_INDEX_ZR) == KeyCode.None;
        canvas.SkipByJoystick(skips && IsHeld(DebugMs));
        if (!helps && !clicks && !skips) beginJoystickTime_ = 0;
        else if (helps && IsHeld(SupportMs)) return OpenSupport(forms);
        else if (clicks && IsHeld(DebugMs))
        {
            canvas.KeyClick(Canvas.KEY_1);
            canvas.SetInputGuardJoystick();
            beginJoystickTime_ = 0;
        }
        return false;
    }

    private bool IsHeld(long ms)
    {
        long now = JSystem.CurrentTimeMillis();
        if (beginJoystickTime_ == 0) beginJoystickTime_ = now;
        return now - beginJoystickTime_ >= ms;
    }

    private bool OpenSupport(FormManagerBase forms)
    {
        beginJoystickTime_ = 0;
        if (GetType().Assembly.GetType(SupportForm) is not { } type) return false;
        forms.Push((FormBase)Activator.CreateInstance(type)!);
        return true;
    }
}
