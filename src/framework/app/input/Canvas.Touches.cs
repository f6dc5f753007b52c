using lumet.tarn.surface;

namespace lumet.tarn.ui;

/// <summary>Turns the fingers of a frame into the motion events that surfaces understand.</summary>
public partial class Canvas
{
    /// <summary>Touches count from this frame on: in those before, the screen is still being laid out.</summary>
    private const int FirstTouchFrame = 11;

    // Each of these makes the game ignore touches until all fingers are lifted. invalidTouch_ also makes it ignore the mouse, until the mouse button is let go.
    private bool invalidTouch_;
    internal bool touchCancel_;
    private readonly List<Touch> downs_ = [], moves_ = [], ups_ = [], cancels_ = [];

    /// <summary>Called once a frame, before it's drawn.</summary>
    public void OnInputUpdate()
    {
        IReadOnlyList<Touch> touches = KInput.Touches;
        if (touches.Count == 0)
        {
            touchCancel_ = false;
            return;
        }
        if (invalidTouch_ || touchCancel_ || IApplication.TotalFrames < FirstTouchFrame) return;
        downs_.Clear();
        moves_.Clear();
        ups_.Clear();
        cancels_.Clear();
        if (Config.DEBUG && touches.Count > 2)
        {
            touchCancel_ = true;
            foreach (Touch touch in touches)
                if (touch.Phase != TouchPhase.Began) cancels_.Add(touch);
        }
        else
        {
            foreach (Touch touch in touches)
                switch (touch.Phase)
                {
                    case TouchPhase.Began: downs_.Add(touch); break;
                    case TouchPhase.Moved: moves_.Add(touch); break;
                    case TouchPhase.Ended: ups_.Add(touch); break;
                    case TouchPhase.Canceled: cancels_.Add(touch); break;
                }
            if (moves_.Count > 0) AddResting(touches);
        }
        SendTouches();
    }

    /// <summary>When one finger moves, the event names the resting ones too: two fingers pinch even if one of them is still.</summary>
    private void AddResting(IReadOnlyList<Touch> touches)
    {
        moves_.Clear();
        foreach (Touch touch in touches)
            if (touch.Phase is TouchPhase.Moved or TouchPhase.Stationary) moves_.Add(touch);
    }

    private void SendTouches()
    {
        bool moving = moves_.Count > 0;
        if (downs_.Count > 0 && !moving)
        {
            AddTouchEffect(downs_[0].X, downs_[0].Y);
            Send(MotionEvent.ACTION_DOWN, downs_, 0, 1, withIds: false);
        }
        Send(MotionEvent.ACTION_POINTER_DOWN, downs_, moving ? 0 : 1, downs_.Count, withIds: true);
        Send(MotionEvent.ACTION_MOVE, moves_, 0, moves_.Count, withIds: false);
        Send(MotionEvent.ACTION_CANCEL, cancels_, 0, cancels_.Count, withIds: false);
        Send(MotionEvent.ACTION_POINTER_UP, ups_, moving ? 0 : 1, ups_.Count, withIds: true);
        if (ups_.Count > 0 && !moving) Send(MotionEvent.ACTION_UP, ups_, 0, 1, withIds: false);
    }

    /// <summary>Sends some of the touches as one event; the action can carry the fingers' ids.</summary>
    private void Send(int action, List<Touch> touches, int from, int to, bool withIds)
    {
        int count = to - from;
        if (count < 1) return;
        int[] ids = new int[count];
        float[] positions = new float[count * 2], deltas = new float[count * 3];
        for (int i = 0; i < count; i++)
        {
            Touch touch = touches[from + i];
            ids[i] = touch.FingerId;
            positions[i * 2] = (int)touch.X;
            positions[i * 2 + 1] = (int)touch.Y;
            // A finger that only trembles has hardly moved, so its way is scaled down. In the deltas upwards is positive.
            float speed = touch.DeltaX * touch.DeltaX + touch.DeltaY * touch.DeltaY < 1 ? touch.DeltaTime : 1;
            deltas[i * 3] = touch.DeltaX * speed;
            deltas[i * 3 + 1] = -touch.DeltaY * speed;
            deltas[i * 3 + 2] = touch.DeltaTime;
            if (withIds) action += 256 << touch.FingerId;
        }
        OnTouchEvent(new MotionEvent(action, ids, positions, deltas, isMousePointer: false));
    }

    public bool OnTouchEvent(MotionEvent evt)
    {
        for (int i = (surfaceManager?.GetSurfaceList().Size() ?? 0) - 1; i >= 0; i--) surfaceManager!.GetSurfaceList().ElementAt(i).OnReceiveTouchEvent(evt);
        return true;
    }

    /// <summary>Whether a point of the screen belongs to the first surface.</summary>
    public bool CheckInGameView(float x, float y) => FirstSurface is { } s
        && x >= s.GetX() && x < s.GetX() + s.GetWidth() && y >= s.GetY() && y < s.GetY() + s.GetHeight();

    private void ResetTouches()
    {
        for (int i = 0; i < (surfaceManager?.GetSurfaceList().Size() ?? 0); i++)
        {
            SurfaceBase surface = surfaceManager!.GetSurfaceList().ElementAt(i);
            surface.ClearTouchEvent();
            surface.touch_ = false;
        }
        invalidTouch_ = true;
        cancels_.Clear();
        foreach (Touch touch in KInput.Touches)
            if (touch.Phase == TouchPhase.Canceled) cancels_.Add(touch);
        Send(MotionEvent.ACTION_CANCEL, cancels_, 0, cancels_.Count, withIds: false);
    }
}
