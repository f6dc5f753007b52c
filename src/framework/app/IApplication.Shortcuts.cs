using java.lang;
using lumet.host;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>What held buttons of a gamepad do on every screen. All but the first is for developers.</summary>
public abstract partial class IApplication
{
    private const int SupportMs = 4001, SkipMs = 401;
    private const string SiteLabel = "ｻｲﾄ";

    private long beginJoystickTime_, beginSkipTime_;

    /// <summary>Whether this is the title, where players find the way to support.</summary>
    protected virtual bool IsTitle(FormBase form) => false;

    protected virtual void OpenSupport() { }

    private void CheckShortcuts()
    {
        if (Config.DEBUG && KInput.GetKeyDown(KeyCode.Q)) Language.TranslateEnable = !Language.TranslateEnable;
        if (!Config.JOYSTICK_ENABLE || GetFormManager() is not { } forms || forms.GetTopForm() is not { } top) return;
        var canvas = Canvas.GetInstance();
        bool isTitle = IsTitle(top), zl = canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_ZL, false), zr = canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_ZR, false);
        if (isTitle && canvas.GetSoftLabelL() == SiteLabel)
        {
            if (IsHeld(zl || canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_L, false), ref beginJoystickTime_, SupportMs)) OpenSupport();
        }
        else if (Config.DEBUG && !(isTitle && forms.GetFormsNum() == 1) && canvas.GetJoystick2Keycode(Canvas.JOYSTICK_INDEX_ZL) == KeyCode.None)
        {
            if (IsHeld(zl, ref beginJoystickTime_, SkipMs))
            {
                canvas.KeyClick(Canvas.KEY_1);
                canvas.SetInputGuardJoystick();
            }
        }
        else beginJoystickTime_ = 0;
        if (!Config.DEBUG || canvas.GetJoystick2Keycode(Canvas.JOYSTICK_INDEX_ZR) != KeyCode.None) return;
        if (zr && beginSkipTime_ == 0) beginSkipTime_ = JSystem.CurrentTimeMillis();
        else if (zr && JSystem.CurrentTimeMillis() - beginSkipTime_ >= SkipMs) canvas.joystickSkip_ = true;
        else if (!zr && beginSkipTime_ != 0)
        {
            if (canvas.joystickSkip_) canvas.inputGuardJoystickAppFrame_ = TotalFrames;
            (beginSkipTime_, canvas.joystickSkip_) = (0, false);
        }
    }

    /// <summary>True once a button has been held for so long; then it counts anew.</summary>
    private static bool IsHeld(bool pressed, ref long since, int ms)
    {
        long now = JSystem.CurrentTimeMillis();
        if (!pressed) since = 0;
        else if (since == 0) since = now;
        if (since == 0 || now - since < ms) return false;
        since = 0;
        return true;
    }
}
