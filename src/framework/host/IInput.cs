namespace lumet.host;

/// <summary>Keyboard, mouse, touches and gamepads.</summary>
public interface IInput
{
    /// <summary>All that happened since the last call, in order. The list is reused by the next call.</summary>
    IReadOnlyList<InputEvent> Poll();
    /// <summary>The events of the last poll.</summary>
    IReadOnlyList<InputEvent> Events { get; }
    int PadCount { get; }
    string PadName(int pad);
    bool PadButton(int pad, int button);
    /// <summary>−1 to 1; triggers 0 to 1.</summary>
    float PadAxis(int pad, int axis);
    /// <summary>Lets the system's input method write into the given box, until <see cref="EndText"/>.</summary>
    void BeginText(int x, int y, int width, int height);
    void EndText();
}
