namespace lumet.host;

/// <summary>
/// What the player did since the last frame, and the gamepads as they stand now. Places are window pixels from the upper
/// left corner.
/// </summary>
public interface IInput
{
    /// <summary>Starts a frame and returns its events; the frame loop calls it once.</summary>
    IReadOnlyList<InputEvent> Poll();
    /// <summary>All that happened in this frame, in order.</summary>
    IReadOnlyList<InputEvent> Events { get; }
    /// <summary>
    /// The present place of a drag: that of the mouse while its left button is held, or of a finger that touches the screen alone. Null without a drag. The
    /// events tell of this place only in the next frame.
    /// </summary>
    (float X, float Y)? Dragging => null;
    int PadCount { get; }
    string PadName(int pad);
    /// <summary>0 to 3 are the face buttons, 9 and 10 the shoulders, 11 to 14 the cross: up, down, left, right.</summary>
    bool PadButton(int pad, int button);
    /// <summary>0 to 3 are the sticks, −1 to 1, right and down positive; 4 and 5 the triggers, 0 to 1.</summary>
    float PadAxis(int pad, int axis);
    /// <summary>Lets the system's input method write into the given box, until <see cref="EndText"/>.</summary>
    void BeginText(int x, int y, int width, int height);
    void EndText();
}
