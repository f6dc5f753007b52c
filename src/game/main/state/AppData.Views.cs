namespace main;

// From cells and world positions to the isometric screen and back. A method that answers an array uses the same one again at the next call.
public sealed partial class AppData
{
    private readonly int[] transormTopView_tmp = new int[2], getIsometricView_tmp = new int[2], getCellCenter_tmp = new int[2],
        getCellLocation_tmp = new int[2], crossPointTmp_ = new int[2], getBRectSeb_tmp = new int[4];

    public static int TransormIsometricViewX(int topX, int topY) => topX - topY;

    public static float TransormIsometricViewX(float topX, float topY) => topX - topY;

    public static int TransormIsometricViewY(int topX, int topY) => (topX + topY) / 2;

    public static float TransormIsometricViewY(float topX, float topY) => (topX + topY) * 0.5f;

    /// <summary>The cell under a point of the isometric view.</summary>
    public int[] GetCellLocation(int x, int y, int stepX, int stepY)
    {
        // A division rounds towards 0, which is wrong for negative values. So a hundred half cells are added first, and subtracted afterwards.
        int column = (x + 99 * stepX + stepX * y / stepY) / stepX, row = (y + 101 * stepY - stepY * x / stepX) / stepY;
        return Set(getCellLocation_tmp, (column - 100) / 2, (row - 100) / 2);
    }

    public static Pos ToScreenPos(World world, float x, float y, float z, bool offsetsByCamera = true) =>
        world.GetSystem<RenderSystem>().ToScreenPos(x, y, z, offsetsByCamera);

    public static Pos ToScreenPos(World world, int xi, int yi, int stepX, int stepZ, bool offsetsByCamera = true) =>
        ToScreenPos(world, (float)(xi * stepX), 0, yi * stepZ, offsetsByCamera);

    public static Pos ToScreenPos(World world, PositionComponent? position, bool offsetsByCamera) =>
        position == null ? new Pos(0, 0) : ToScreenPos(world, position.x, position.y, position.z, offsetsByCamera);

    public static Pos ToScreenPos(Entity? entity, bool offsetsByCamera) =>
        entity is { isDestroyed: false, hasPosition: true } ? ToScreenPos(entity.world, entity.position, offsetsByCamera) : new Pos(0, 0);

    /// <summary>The map is painted into a layer of its own, which is then zoomed. Answers where a point of that layer lies in the view.</summary>
    public static Pos ToViewPos(int x, int y)
    {
        int zoom = GetInstance().frmGame.scale_;
        return new Pos(GameForm.VIEW_X + (x - GameForm.VIEW_X) * zoom / 100, GameForm.VIEW_Y + (y - GameForm.VIEW_Y) * zoom / 100);
    }

    public static int PackXY(int x, int y) => x * 10000 + y;

    public static Pos UnPackXY(int value) => new(value / 10000, value % 10000);

    /// <summary>Something falls from p1 towards the floor at p2, and bounces there. Answers where it is after f steps.</summary>
    public static int GravityMoving(int p1, int p2, float e, int f, float vo, float g)
    {
        int steps = f < 0 ? 1000 : Math.Min(f, 999) + 1;
        float t = 0;
        for (int i = 0; i < steps; i++)
        {
            t += 0.05f;
            float v = t * g + vo;
            p1 = (int)(p1 + v);
            if (p1 < p2) continue;
            vo = -v * e;
            if (Math.Abs(vo) < 1) return p2;
            p1 = p2;
            t = 0;
        }
        return p1;
    }

    private static int[] Set(int[] pair, int x, int y)
    {
        (pair[0], pair[1]) = (x, y);
        return pair;
    }

    // Offered, but not used by this game.

    private static MapComponent MainMap => Worlds.Instance.Main.map;
}
