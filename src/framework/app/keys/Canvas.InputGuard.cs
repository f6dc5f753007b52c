using java.lang;
using lumet.tarn.form;

namespace lumet.tarn.ui;

/// <summary>Mutes all key queries for a while, so that a key that closed one thing doesn't act on the next.</summary>
public partial class Canvas
{
    /// <summary>A guard that would last longer than this ends at once: the clock must have been changed.</summary>
    private const long LongestGuardMs = 10000;
    private const int JoystickGuardFrames = 2;

    private long inputGuardTime_;
    private bool inputGuardAnyKey_;
    private bool inputGuardJoystick_;
    internal int inputGuardJoystickAppFrame_;
    private readonly List<FormBase> inputGuardForms_ = [];

    /// <summary>Mutes gamepads until none of their buttons is held, and for two frames more.</summary>
    public void SetInputGuardJoystick() => inputGuardJoystick_ = true;

    public bool CheckInputGuard()
    {
        if (inputGuardAnyKey_)
        {
            if (KInput.anyKey) return true;
            inputGuardAnyKey_ = false;
        }
        if (inputGuardTime_ != 0)
        {
            long rest = inputGuardTime_ - JSystem.CurrentTimeMillis();
            if (rest is > 0 and <= LongestGuardMs) return true;
            inputGuardTime_ = 0;
        }
        if (inputGuardForms_.Count == 0) return false;
        for (int i = inputGuardForms_.Count - 1; i >= 0; i--)
            if (inputGuardForms_[i].GetProcessMode() == FormManagerBase.MODE_FINISH) inputGuardForms_.RemoveAt(i);
        return TopForm is { } top && inputGuardForms_.Contains(top);
    }

    public bool CheckJoystickGuard()
    {
        if (inputGuardJoystick_)
        {
            if (KInput.anyJoystick) return true;
            inputGuardJoystick_ = false;
            inputGuardJoystickAppFrame_ = IApplication.TotalFrames;
        }
        return IApplication.TotalFrames - inputGuardJoystickAppFrame_ < JoystickGuardFrames;
    }

    // Offered, but not used by this game.

    public void SetInputGuard(long ms) => inputGuardTime_ = JSystem.CurrentTimeMillis() + ms;
}
