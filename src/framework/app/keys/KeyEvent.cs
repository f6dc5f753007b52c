using lumet.host;

namespace lumet.tarn.ui;

/// <summary>A key that went down or up.</summary>
public sealed class KeyEvent(int action, KeyCode keyCode)
{
    public const int ACTION_DOWN = 0;
    public const int ACTION_UP = 1;

    public const KeyCode KEYCODE_HOME = KeyCode.Home;
    public const KeyCode KEYCODE_BACK = KeyCode.Escape;
    public const KeyCode KEYCODE_FOCUS = KeyCode.LeftWindows;

    private readonly int action_ = action;
    private readonly KeyCode keyCode_ = keyCode;

    /// <summary>Always 0: a key that stays pressed sends no further events.</summary>
    public int GetRepeatCount() => 0;

    // Offered, but not used by this game.

    public int GetAction() => action_;
    public KeyCode GetKeyCode() => keyCode_;
}
