namespace ecs;

/// <summary>Owns the camera: the upper left corner of the view, as an isometric point.</summary>
[NotSerialized]
public sealed partial class CameraSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public const int PINCH_SACLE_PADDING = 40;

    private const int StartCell = 80, LoadedStartCell = 140;
    private const int Turn = 5;

    private Entity camera_ = null!;
    private int[]? getScaleRange_tmp = new int[2];

    public void Init(World world)
    {
        camera_ = world.CreateCamera();
        camera_.camera.angle = 45;
        int cell = world.isLoaded ? LoadedStartCell : StartCell;
        Vector2D<int> start = Coordinate.CellLocationToIsometric(cell, cell, world.map.stepX, world.map.stepZ);
        apdat_.frmGame.SetCursor(start.x, start.y);
        if (apdat_.save_?.ints is not { } ints) return;
        (ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y]) = (start.x, start.y);
    }

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_;

    public void Update(int frameCount)
    {
        // Nothing reads the angle that the left and right keys set here: the view never turns.
        if (!apdat_.IsTopFormGame()) return;
        if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) camera_.camera.angle = (camera_.camera.angle + 360 + Turn) % 360;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) camera_.camera.angle = (camera_.camera.angle + 360 - Turn) % 360;
    }

    /// <summary>Callers have to keep the view on the map.</summary>
    public void SetCameraPosition(float x, float y) => (camera_.position.x, camera_.position.y) = (x, y);

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil2.WriteIntArray(stream, getScaleRange_tmp, sizeof(int));
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        getScaleRange_tmp = StreamUtil2.ReadIntArray(stream, sizeof(int));
    }
}
