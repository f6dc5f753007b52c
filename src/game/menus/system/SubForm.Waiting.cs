namespace form;

// Menus without a picture of their own: one that waits, and one that moves the map's camera.
public sealed partial class SubForm
{
    private static readonly MenuMode waiting_ = new(TYPE_WAIT)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_NONE,
        Update = form => form.Pop(),
    };

    private static readonly MenuMode cameraMove_ = new(TYPE_CAMERA_MOVE)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitCameraMove(),
        Update = form => form.UpdateCameraMove(),
    };

    private CameraMovedMethod? OnCameraMoved;

    private int CameraTargetX => value1_;
    private int CameraTargetY => value2_;
    private int CameraMoveFrames => value3_;
    private int cameraStartX_, cameraStartY_;

    /// <summary>Holds everything below for some updates.</summary>
    public static SubForm CreateWait(int wait) => new(TYPE_WAIT) { wait_ = wait };

    /// <summary>Brings a place of the map to the middle of the screen.</summary>
    public static SubForm CreateCameraMove(int cursorTargetX, int cursorTargetY, CameraMovedMethod? cameraMovedMethod, int frameLength) =>
        new(TYPE_CAMERA_MOVE) { value1_ = cursorTargetX, value2_ = cursorTargetY, value3_ = frameLength, OnCameraMoved = cameraMovedMethod };

    private void InitCameraMove()
    {
        cameraStartX_ = apdat_.frmGame.camX_ + GetGameWidth() / 2;
        cameraStartY_ = apdat_.frmGame.camY_ + GetGameHeight() / 2;
    }

    private void UpdateCameraMove()
    {
        GameForm map = apdat_.frmGame;
        if (frame_ == 0) map.shouldDraw_ = true;
        SetBlur(false);
        if (++frame_ > CameraMoveFrames)
        {
            map.shouldDraw_ = false;
            OnCameraMoved?.Invoke();
            Pop();
            return;
        }
        int x = Graph.Easing(cameraStartX_, CameraTargetX, CameraMoveFrames, frame_, 100), y = Graph.Easing(cameraStartY_, CameraTargetY, CameraMoveFrames, frame_, 100);
        map.SetCursor(x, y);
        map.UpdateStaticRender();
        world_.Send(EventType.CameraTouchDrag, new Vector2D<int>(x, y));
        // The map below shows the new place in this very frame.
        world_.GetSystem<CellCullingSystem>().LateUpdate();
        world_.GetSystem<MapChipColorSystem>().LateUpdate();
        world_.GetSystem<RenderSystem>().LateUpdate();
    }
}
