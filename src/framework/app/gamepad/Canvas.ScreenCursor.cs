/*
 * Keeps which mode the gamepad is in and where its cursor stands; the mode decides, for example,
 * whether IsPressedByJoystick lets the gamepad answer for the arrow keys.
 */
namespace lumet.tarn.ui;

// A second mode for gamepads, in which they move a cursor over the screen.
public partial class Canvas
{
    public const int CONTROLLER_TYPE_JOYSTICK = 0;
    public const int CONTROLLER_TYPE_REMOTECONTROLLER = 1;
    public const int CONTROLLER_TYPE_SCREENCURSOR = 2;
    public const int CONTROLLER_TYPE_MAX = 3;
    public const int SIDE_LIMIT = 8;
    public const int SCREENCURSOR_RESUME_MAX = 12;

    /// <summary>
    /// Maps controllerIndex_ to a type, so the two numbers differ: index 1 means type 2, the screen
    /// cursor. The remote controller has no entry here.
    /// </summary>
    private static readonly int[] CONTROLLER_TABLE = [CONTROLLER_TYPE_JOYSTICK, CONTROLLER_TYPE_SCREENCURSOR];

    private int controllerIndex_;
    private readonly float[] screenPointer_ = new float[2], screenCursor_ = new float[2];
    private int screenCursorResumptionFrame_, screenCursorDrawFrame_;

    private int ControllerType => CONTROLLER_TABLE[controllerIndex_];

    public bool IsJoystick() => ControllerType == CONTROLLER_TYPE_JOYSTICK;
    public bool IsRemocon() => ControllerType == CONTROLLER_TYPE_REMOTECONTROLLER;
    public bool IsScreenCursor() => ControllerType == CONTROLLER_TYPE_SCREENCURSOR;

    public void SetScreenPointer(float pointerX, float pointerY)
    {
        (screenPointer_[0], screenPointer_[1]) = (pointerX, pointerY);
        // The pointer keeps the place as given, while the cursor gets it limited to the screen.
        SetScreenCursor(pointerX, pointerY);
    }

    /// <summary>The cursor stays a little inside the screen.</summary>
    public void SetScreenCursor(float cursorX, float cursorY)
    {
        // With a width of 240, −5 becomes 8 and 300 becomes 232.
        screenCursor_[0] = Math.Min(Math.Max(cursorX, SIDE_LIMIT), GetWidth() - SIDE_LIMIT);
        screenCursor_[1] = Math.Min(Math.Max(cursorY, SIDE_LIMIT), GetHeight() - SIDE_LIMIT);
    }
}
