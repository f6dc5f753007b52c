namespace ecs;

// Offered, but not used by this game.
public sealed partial class CameraSystem
{
    private const int DragSteps = 5;

    /// <summary>The last steps of a drag, newest first.</summary>
    public readonly List<(int X, int Y)> touchCameraPoint_ = [];

    /// <summary>Whether a finger holds the view, whether the cursor has to follow it, and whether the picture is out of date.</summary>
    public bool touchDragCamera_, touchCursorRevision_, dirty_;

    /// <summary>Notes how touches want to move the view, for a screen that moves it itself.</summary>
    public void OnTouchCamera(TouchEvent e)
    {
        switch (e.type)
        {
            case TouchEvent.TYPE_DOWN:
                touchCameraPoint_.Clear();
                touchDragCamera_ = true;
                break;
            case TouchEvent.TYPE_UP:
                touchDragCamera_ = false;
                break;
            case TouchEvent.TYPE_CLICK when touchCameraPoint_.Count == 0:
                touchCursorRevision_ = true;
                break;
            case TouchEvent.TYPE_GRID_DRAG when view_.Last.GetPointerCount() <= 1:
                dirty_ = true;
                if (touchDragCamera_) touchCursorRevision_ = false;
                if (touchCameraPoint_.Count == DragSteps) touchCameraPoint_.RemoveAt(DragSteps - 1);
                int scale = apdat_.frmGame.scale_;
                touchCameraPoint_.Insert(0, ((int)e.dx * 100 / scale, (int)e.dy * 100 / scale));
                break;
            case TouchEvent.TYPE_PINCH:
                dirty_ = true;
                break;
        }
    }
}
