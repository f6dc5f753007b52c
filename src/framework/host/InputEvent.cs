namespace lumet.host;

public enum InputKind
{
    KeyDown, KeyUp, Text, Composition,
    MouseDown, MouseUp, MouseMove, Wheel,
    TouchDown, TouchMove, TouchUp, TouchCancel,
    PadAdded, PadRemoved,
    /// <summary>The window was minimised or hidden, or came back.</summary>
    FocusLost, FocusGained,
    Resized,
    /// <summary>The player asked to close the window.</summary>
    Quit,
    /// <summary>The desktop has ended, and the window with it.</summary>
    ScreenLost,
}

/// <summary>
/// One thing the player did. <see cref="Code"/> is the engine key code of a key, the number of a mouse button
/// (0 left, 1 right, 2 middle), the id of a finger or the index of a pad. X and Y are window pixels from the upper left corner, for a
/// wheel its notches (Y up positive).
/// </summary>
public readonly record struct InputEvent(InputKind Kind, int Code = 0, float X = 0, float Y = 0, string? Text = null)
{
    /// <summary>A finger or the left mouse button goes down on something. The other buttons press nothing.</summary>
    public bool IsPress => Kind == InputKind.TouchDown || Kind == InputKind.MouseDown && Code == 0;
}
