using lumet.tarn.form;

namespace lumet.tarn.surface;

public abstract partial class SurfaceBase
{
    /// <summary>Shows a form the events of touch areas before the surface handles them; false keeps an event from the surface.</summary>
    public delegate bool OnTouchEventDelegate(TouchEvent e);

    public class TouchEventHook(FormBase form, OnTouchEventDelegate method)
    {
        public FormBase form_ = form;
        public OnTouchEventDelegate method_ = method;
    }

    /// <summary>A touch that is held on an area.</summary>
    public class TouchPoint
    {
        public long key;
        public int id, value;
        public float x, y;
        /// <summary>Where the next step of a grid drag is counted from.</summary>
        public float dragBaseX, dragBaseY;
        public TouchComponent component = null!;

        public void Init(long key, float x, float y, TouchComponent component)
        {
            this.key = key;
            id = TouchComponent.GetId(key);
            value = TouchComponent.GetValue(key);
            this.x = dragBaseX = x;
            this.y = dragBaseY = y;
            this.component = component;
        }
    }

    /// <summary>A motion event, copied so that the frame can work on it while new ones arrive.</summary>
    public class MotionEventRecord
    {
        private static readonly MultiTouch multiTouch_ = new();

        public int action = -1;
        public float x, y;
        public float deltaX, deltaY, deltaTime;
        public int pointerCount;
        public int[] pointerIds = [];
        public float[] pointerPos = [];
        public float[] pointerDelta = [];
        public bool isMousePointer, isRightClick;

        public bool IsEmpty() => action == -1;
        public void Clear() => action = -1;

        /// <summary>The y of a finger is moved by the surface's touch offset, so that it lands where the player means to touch.</summary>
        public void Copy(SurfaceBase surface, MotionEvent e)
        {
            action = e.GetAction();
            x = e.GetX();
            y = e.GetY() + (e.IsMousePointer() ? 0 : surface.GetTouchOffset());
            deltaX = e.GetDeltaX();
            deltaY = e.GetDeltaY();
            deltaTime = e.GetDeltaTime();
            isMousePointer = e.isMousePointer;
            isRightClick = e.isRightClick;
            pointerCount = e.GetPointerCount();
            if (pointerIds.Length != pointerCount)
            {
                pointerIds = new int[pointerCount];
                pointerPos = new float[pointerCount * 2];
                pointerDelta = new float[pointerCount * 3];
            }
            multiTouch_.Set(e);
            for (int i = 0; i < pointerCount; i++)
            {
                pointerIds[i] = multiTouch_.GetPointerId(i);
                pointerPos[i * 2] = multiTouch_.GetX(i);
                pointerPos[i * 2 + 1] = multiTouch_.GetY(i);
                pointerDelta[i * 3] = multiTouch_.GetDeltaX(i);
                pointerDelta[i * 3 + 1] = multiTouch_.GetDeltaY(i);
                pointerDelta[i * 3 + 2] = multiTouch_.GetDeltaTime(i);
            }
        }

        public void Copy(SurfaceBase surface, MotionEventRecord r)
        {
            action = r.action;
            x = r.x;
            y = r.y;
            deltaX = r.deltaX;
            deltaY = r.deltaY;
            deltaTime = r.deltaTime;
            pointerCount = r.pointerCount;
            isMousePointer = r.isMousePointer;
            isRightClick = r.isRightClick;
            CopyArray(r.pointerIds, ref pointerIds);
            CopyArray(r.pointerPos, ref pointerPos);
            CopyArray(r.pointerDelta, ref pointerDelta);
        }

        private static void CopyArray<T>(T[] from, ref T[] to)
        {
            if (to.Length != from.Length) to = new T[from.Length];
            Array.Copy(from, to, from.Length);
        }

        public bool IsMousePointer() => isMousePointer;
        public int GetPointerCount() => pointerCount;
        public float GetX(int index) => pointerPos[index * 2];
        public float GetY(int index) => pointerPos[index * 2 + 1];

        // Offered, but not used by this game.

        public int GetAction() => action;
        public float GetX() => x;
        public float GetY() => y;
        public float GetDeltaX() => deltaX;
        public float GetDeltaY() => deltaY;
        public float GetDeltaTime() => deltaTime;
        public bool IsRightClick() => isRightClick;
        public int GetPointerId(int index) => pointerIds[index];
        public float GetDeltaX(int index) => pointerDelta[index * 3];
        public float GetDeltaY(int index) => pointerDelta[index * 3 + 1];
        public float GetDeltaTime(int index) => pointerDelta[index * 3 + 2];
    }

    /// <summary>Reads the pointers of a motion event; a position that can't be read is 0.</summary>
    private sealed class MultiTouch
    {
        private MotionEvent event_ = null!;

        public void Set(MotionEvent e) => event_ = e;
        public int GetPointerId(int i) => event_.GetPointerId(i);
        public float GetX(int i) => i * 2 < event_.pointerPos.Length ? event_.GetX(i) : 0;
        public float GetY(int i) => i * 2 + 1 < event_.pointerPos.Length ? event_.GetY(i) : 0;
        public float GetDeltaX(int i) => event_.GetDeltaX(i);
        public float GetDeltaY(int i) => event_.GetDeltaY(i);
        public float GetDeltaTime(int i) => event_.GetDeltaTime(i);
    }
}
