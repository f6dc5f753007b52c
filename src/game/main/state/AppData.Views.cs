namespace main;

// From cells and world positions to the isometric screen and back. Those that answer an array answer the same one at each call.
public sealed partial class AppData
{
    private readonly int[] transormTopView_tmp = new int[2], getIsometricView_tmp = new int[2], getCellCenter_tmp = new int[2],
        getCellLocation_tmp = new int[2], crossPointTmp_ = new int[2], getBRectSeb_tmp = new int[4];

    private static MapComponent MainMap => Worlds.Instance.Main.map;

    public int[] TransormTopView(int isoX, int isoY) => Set(transormTopView_tmp, TransormTopViewX(isoX, isoY), TransormTopViewY(isoX, isoY));

    public static int TransormTopViewX(int isoX, int isoY) => isoY + isoX / 2;

    public static int TransormTopViewY(int isoX, int isoY) => isoY - isoX / 2;

    public static int TransormIsometricViewX(int topX, int topY) => topX - topY;

    public static float TransormIsometricViewX(float topX, float topY) => topX - topY;

    public static int TransormIsometricViewY(int topX, int topY) => (topX + topY) / 2;

    public static float TransormIsometricViewY(float topX, float topY) => (topX + topY) * 0.5f;

    public static int GetIsometricX(int xi, int yi) => (xi - yi) * MainMap.stepX;

    public static int GetIsometricY(int xi, int yi) => (xi + yi) * MainMap.stepZ;

    public int[] GetIsometric(int xi, int yi) => Set(getIsometricView_tmp, GetIsometricX(xi, yi), GetIsometricY(xi, yi));

    public int[] GetCellCenter(int xi, int yi) => GetCellCenter(xi, yi, 0, 0);

    public int[] GetCellCenter(int xi, int yi, int ofsx, int ofsy) => Set(getCellCenter_tmp,
        GetIsometricX(xi, yi) + (ofsx - ofsy) * 2 + MainMap.stepX, GetIsometricY(xi, yi) + ofsx + ofsy + MainMap.stepZ);

    public int[] GetCellLocation(int x, int y) => GetCellLocation(x, y, MainMap.stepX, MainMap.stepZ);

    /// <summary>The cell under an isometric point.</summary>
    public int[] GetCellLocation(int x, int y, int stepX, int stepY)
    {
        // The summands keep both values positive for a hundred cells beyond the origin, where a division would round the other way.
        int column = (x + 99 * stepX + stepX * y / stepY) / stepX, row = (y + 101 * stepY - stepY * x / stepX) / stepY;
        return Set(getCellLocation_tmp, (column - 100) / 2, (row - 100) / 2);
    }

    /// <summary>Where an isometric line through one point crosses the other kind of line through another point.</summary>
    public int[] GetCrossPoint(int x1, int y1, int x2, int y2, bool side)
    {
        int h1 = x1 / 2, h2 = x2 / 2;
        return side
            ? Set(crossPointTmp_, y2 + h2 - (y1 - h1), (y2 + h2 + y1 - h1) / 2)
            : Set(crossPointTmp_, y1 + h1 - (y2 - h2), (y1 + h1 + y2 - h2) / 2);
    }

    public static Pos TopViewToScreenPos(World world, float x, float y, float z, bool offsetsByCamera)
    {
        var pos = new Pos((int)(x - z), (int)((x + z) * 0.5f - y));
        if (!offsetsByCamera) return pos;
        PositionComponent camera = world.camera.position;
        return new Pos(pos.x - (int)camera.x, pos.y - (int)camera.y);
    }

    public static Pos PositionComponentToScreenPos(World world, PositionComponent? position, bool offsetsByCamera) =>
        position == null ? new Pos(0, 0) : TopViewToScreenPos(world, position.x, position.y, position.z, offsetsByCamera);

    public static Pos ToScreenPos(World world, float x, float y, float z, bool offsetsByCamera) =>
        world.GetSystem<RenderSystem>().ToScreenPos(x, y, z, offsetsByCamera);

    public static Pos ToScreenPos(World world, int xi, int yi, int stepX, int stepZ, bool offsetsByCamera) =>
        ToScreenPos(world, (float)(xi * stepX), 0, yi * stepZ, offsetsByCamera);

    public static Pos ToScreenPos(World world, PositionComponent? position, bool offsetsByCamera) =>
        position == null ? new Pos(0, 0) : ToScreenPos(world, position.x, position.y, position.z, offsetsByCamera);

    public static Pos ToScreenPos(Entity? entity, bool offsetsByCamera) =>
        entity is { isDestroyed: false, hasPosition: true } ? ToScreenPos(entity.world, entity.position, offsetsByCamera) : new Pos(0, 0);

    public static int PackXY(int x, int y) => x * 10000 + y;

    public static Pos UnPackXY(int value) => new(value / 10000, value % 10000);

    /// <summary>How far something has fallen towards the floor p2 and bounced after f steps.</summary>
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

    public int[] GetBRectSeb(Seb seb, int x, int y, int frame)
    {
        short[] rect = seb.GetBoundingRect(frame);
        (getBRectSeb_tmp[0], getBRectSeb_tmp[1], getBRectSeb_tmp[2], getBRectSeb_tmp[3]) = (x + rect[0], y + rect[1], rect[2], rect[3]);
        return getBRectSeb_tmp;
    }

    private static int[] Set(int[] pair, int x, int y)
    {
        (pair[0], pair[1]) = (x, y);
        return pair;
    }
}
