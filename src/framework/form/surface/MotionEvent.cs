/*
 * Carries the data of one pointer event. The values of all pointers lie flat in arrays, and the
 * getters work out the offset from the pointer's index: two floats per pointer for positions,
 * three for deltas. The getters without an index read pointer 0, so they need at least one
 * pointer.
 */
namespace lumet.tarn.surface;

/// <summary>One pointer event of the input layer, in screen pixels with y from the top.</summary>
public class MotionEvent(int action, int[] pointerIds, float[] pointerPos, float[]? pointerDelta, bool isMousePointer)
{
    public const int ACTION_DOWN = 0;
    public const int ACTION_UP = 1;
    public const int ACTION_MOVE = 2;
    public const int ACTION_CANCEL = 3;
    public const int ACTION_OUTSIDE = 4;
    public const int ACTION_POINTER_DOWN = 5;
    public const int ACTION_POINTER_UP = 6;
    public const int ACTION_POINTER_1_DOWN = 5;
    /// <summary>
    /// From here on the value is 5 for down or 6 for up, plus 256 for each pointer after the first:
    /// 773 is 3 * 256 + 5, the fourth pointer going down.
    /// </summary>
    public const int ACTION_POINTER_2_DOWN = 261;
    public const int ACTION_POINTER_3_DOWN = 517;
    public const int ACTION_POINTER_4_DOWN = 773;
    public const int ACTION_POINTER_5_DOWN = 1029;
    public const int ACTION_POINTER_1_UP = 6;
    public const int ACTION_POINTER_2_UP = 262;
    public const int ACTION_POINTER_3_UP = 518;
    public const int ACTION_POINTER_4_UP = 774;
    public const int ACTION_POINTER_5_UP = 1030;

    public int action = action;
    public int[] pointerIds = pointerIds;
    public float[] pointerPos = pointerPos;
    /// <summary>
    /// Holds x, y and time for each pointer in turn. While it's null, the delta getters give 0.
    /// </summary>
    public float[]? pointerDelta = pointerDelta;
    public bool isMousePointer = isMousePointer;
    public bool isRightClick;

    public int GetAction() => action;
    public float GetX() => pointerPos[0];
    public float GetY() => pointerPos[1];
    public float GetDeltaX() => GetDeltaX(0);
    public float GetDeltaY() => GetDeltaY(0);
    public float GetDeltaTime() => GetDeltaTime(0);
    public float GetX(int index) => pointerPos[index * 2];
    public float GetY(int index) => pointerPos[index * 2 + 1];
    public float GetDeltaX(int index) => pointerDelta == null ? 0 : pointerDelta[index * 3];
    public float GetDeltaY(int index) => pointerDelta == null ? 0 : pointerDelta[index * 3 + 1];
    public float GetDeltaTime(int index) => pointerDelta == null ? 0 : pointerDelta[index * 3 + 2];
    public bool IsMousePointer() => isMousePointer;
    public int GetPointerCount() => pointerIds.Length;

    // Offered, but not used by this game.

    public int GetPointerId(int index) => pointerIds[index];
}
