/*
 * Slides the map's camera from its present centre to a target point over the given number of
 * updates, then calls the callback and closes.
 */
namespace form;

/// <summary>Moves the map's camera.</summary>
[Menu(SubForm.TYPE_CAMERA_MOVE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class CameraMove(int targetX, int targetY, int frames, SubForm.CameraMovedMethod? cameraMovedMethod) : SubForm
{
    private readonly int targetX_ = targetX;
    private readonly int targetY_ = targetY;
    private readonly int frames_ = frames;

    private readonly CameraMovedMethod? OnCameraMoved = cameraMovedMethod;
    private int startX_, startY_;

    protected override void OnInit()
    {
        blur_ = false;
        // Half the view's size turns the camera's corner into its centre, the kind of point that
        // SetCursor gets below.
        startX_ = apdat_.frmGame.camX_ + apdat_.frmGame.GetGameWidth() / 2;
        startY_ = apdat_.frmGame.camY_ + apdat_.frmGame.GetGameHeight() / 2;
    }

    protected override void OnUpdate()
    {
        GameForm map = apdat_.frmGame;
        if (frame_ == 0) map.shouldDraw_ = true;
        // With 30 frames, updates 1 to 30 move the camera and the 31st ends the form. With 0, the
        // first update ends it without any movement.
        if (++frame_ > frames_)
        {
            map.shouldDraw_ = false;
            // The map's cursor is hidden, as what the camera has moved to has a sign of its own.
            CursorRenderSystem.HideCursor();
            world_.GetSystem<HighSpeedModeSystem>().NoteArrival();
            OnCameraMoved?.Invoke();
            Pop();
            return;
        }
        int x = Graph.Easing(startX_, targetX_, frames_, frame_, 100), y = Graph.Easing(startY_, targetY_, frames_, frame_, 100);
        map.SetCursor(x, y);
        map.UpdateStaticRender();
        world_.Send(EventType.CameraTouchDrag, new Vector2D<int>(x, y));
    }
}
