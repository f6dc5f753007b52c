namespace lumet.host;

/// <summary>
/// Keyboard, mouse, touches and gamepads as they stand in this frame. Keys have the engine's codes (letters and digits as
/// in ASCII, arrows from 273, mouse buttons from 323). Places are pixels of the game's screen from its upper left corner.
/// </summary>
public interface IInput
{
    /// <summary>Starts a frame and returns its events; the frame loop calls it once.</summary>
    IReadOnlyList<InputEvent> Poll();
    /// <summary>All that happened in this frame, in order.</summary>
    IReadOnlyList<InputEvent> Events { get; }
    /// <summary>True while the key is held, and for one frame after a press that already ended.</summary>
    bool IsKeyDown(int keyCode);
    bool IsKeyPressed(int keyCode);
    bool IsKeyReleased(int keyCode);
    bool AnyKey { get; }
    float PointerX { get; }
    float PointerY { get; }
    /// <summary>Notches in this frame, up positive.</summary>
    float Wheel { get; }
    int PadCount { get; }
    string PadName(int pad);
    bool PadButton(int pad, int button);
    /// <summary>−1 to 1; triggers 0 to 1.</summary>
    float PadAxis(int pad, int axis);
    /// <summary>Lets the system's input method write into the given box, until <see cref="EndText"/>.</summary>
    void BeginText(int x, int y, int width, int height);
    void EndText();
}
