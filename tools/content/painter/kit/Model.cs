namespace painter;

/// <summary>
/// Paints one side of a solid. s counts pixels from the left edge, t pixels upwards from the lower edge, as seen from
/// outside; on a level top s runs along x and t along z. Give colours as they look on a wall that faces the light.
/// Where a skin is transparent, one sees what stands behind.
/// </summary>
public delegate Ink Skin(int s, int t);

public readonly record struct V3(double X, double Y, double Z)
{
    public static readonly V3 Up = new(0, 1, 0);
    public static V3 operator +(V3 a, V3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static V3 operator -(V3 a, V3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static V3 operator *(V3 a, double k) => new(a.X * k, a.Y * k, a.Z * k);
    public double Dot(V3 b) => X * b.X + Y * b.Y + Z * b.Z;
    public V3 Cross(V3 b) => new(Y * b.Z - Z * b.Y, Z * b.X - X * b.Z, X * b.Y - Y * b.X);
    public V3 Unit => this * (1 / Math.Sqrt(Dot(this)));
    public V3 Turn(int quarters) => (quarters & 3) switch { 1 => new(Z, Y, -X), 2 => new(-X, Y, -Z), 3 => new(-Z, Y, X), _ => this };
}

/// <summary>A level rectangle of the ground plan.</summary>
public readonly record struct Plan(double X, double Z, double W, double D)
{
    public Plan Grow(double x, double z) => new(X - x, Z - z, W + 2 * x, D + 2 * z);
    public Plan Grow(double by) => Grow(by, by);
}

/// <summary>
/// An isometric object made of convex solids, drawn pixel by pixel with light from the upper left, cast shadows, bright
/// edges and the outline rule. Units are pixels: x runs to the lower right, z to the lower left, y up; a map cell is
/// 24 × 24. The front looks to +z (lower left, the lit side). Keep one pixel free at the border of the footprint.
/// </summary>
public sealed class Model(int cellsX, int cellsZ)
{
    public const int Cell = 24;
    static readonly V3 Light = new V3(-.45, .72, .53).Unit, Eye = new(1, 1, 1);

    sealed record Side(V3 Normal, V3 Origin, V3 S, V3 T, Skin Skin);
    sealed record Solid(List<Side> Sides, bool Shadow);
    readonly List<Solid> solids = [];
    readonly List<V3> corners = [];

    /// <summary>Whether the solids added from now on throw shadows.</summary>
    public bool Shadows { get; set; } = true;

    /// <summary>Ground that the thing always stands on: its near shadow is painted there in the ground's own colour, inside the footprint.</summary>
    public Ramp? Ground { get; init; }

    /// <summary>Free pixels around the footprint for things that reach over it. Only for pieces that the map doesn't cut into strips.</summary>
    public int Room { get; init; }

    /// <summary>For walls that go on in the next cell: no bright line on upright edges.</summary>
    public bool Joined { get; init; }

    // ---- building ----

    /// <summary>
    /// Adds a solid: a plan at height y0 joined to a plan at height y1. Equal plans make a box, a smaller upper one a
    /// hip roof, a moved one a sloping slab. Missing skins repeat: back as front, left as right, right and top as front.
    /// </summary>
    public Model Loft(Plan low, double y0, Plan high, double y1, Skin front, Skin? top = null, Skin? right = null, Skin? back = null, Skin? left = null)
    {
        V3[] Ring(Plan p) => [new(p.X, 0, p.Z + p.D), new(p.X + p.W, 0, p.Z + p.D), new(p.X + p.W, 0, p.Z), new(p.X, 0, p.Z)];
        return Loft(Ring(low), y0, Ring(high), y1, [front, right ?? front, back ?? front, left ?? right ?? front], top ?? front);
    }

    public Model Box(double x, double y, double z, double w, double h, double d, Skin front, Skin? top = null, Skin? right = null, Skin? back = null,
        Skin? left = null) =>
        Loft(new(x, z, w, d), y, new(x, z, w, d), y + h, front, top, right, back, left);

    /// <summary>Upright round thing: post, barrel, tower, cone (upper radius 0). Its skin starts in the middle of the front and runs both ways.</summary>
    public Model Round(double cx, double y, double cz, double low, double h, double high, Skin side, Skin? top = null, int corners = 16)
    {
        V3[] Ring(double r) => Enumerable.Range(0, corners).Select(i => (i + .5) * Math.Tau / corners)
            .Select(a => new V3(cx + r * Math.Sin(a), 0, cz + r * Math.Cos(a))).ToArray();
        return Loft(Ring(low), y, Ring(Math.Max(high, .01)), y + h, [side], top ?? side, around: true);
    }

    Model Loft(V3[] low, double y0, V3[] high, double y1, Skin[] skins, Skin top, bool around = false)
    {
        var sides = new List<Side>();
        for (int i = 0, n = low.Length; i < n; i++)
        {
            V3 a = low[i] + V3.Up * y0, b = low[(i + 1) % n] + V3.Up * y0, c = high[i] + V3.Up * y1, d = high[(i + 1) % n] + V3.Up * y1;
            corners.AddRange([a, c]);
            var along = (b - a).Dot(b - a) > 1e-6 ? (b - a).Unit : (d - c).Unit;
            double left = !around ? 0 : (i + .5 < n / 2.0 ? i + .5 : i + .5 - n) * (b - a).Dot(along);
            sides.Add(new(along.Cross(c - a).Unit, a - along * left, along, V3.Up.Cross(along) + V3.Up, skins[i % skins.Length]));
        }
        sides.Add(new(V3.Up, new(high.Min(p => p.X), y1, high.Min(p => p.Z)), new(1, 0, 0), new(0, 0, 1), top));
        sides.Add(new(V3.Up * -1, new(0, y0, 0), new(1, 0, 0), new(0, 0, 1), top));
        solids.Add(new(sides, Shadows));
        return this;
    }

    /// <summary>Cuts the last solid: what lies beyond the point in the direction of the normal is taken away.</summary>
    public Model Clip(V3 normal, V3 point, Skin skin)
    {
        var along = V3.Up.Cross(normal) is var a && a.Dot(a) > 1e-6 ? a.Unit : new V3(1, 0, 0);
        solids[^1].Sides.Add(new(normal.Unit, point, along, V3.Up.Cross(along) + V3.Up, skin));
        return this;
    }

    /// <summary>
    /// A 45° gable roof over walls that end at height y: two slabs with overhang, a ridge along x or along z, and the
    /// wall under the gables (its skin starts again at the foot of the gable).
    /// </summary>
    public Model Gable(Plan walls, double y, int over, Skin tiles, Skin edge, Skin end, bool alongX = true, int thick = 4)
    {
        double half = (alongX ? walls.D : walls.W) / 2, run = half + over, low = y - over, high = low + run;
        double mid = (alongX ? walls.Z : walls.X) + half;
        Plan Strip(double from, double wide, int by) => alongX
            ? new(walls.X - by, from, walls.W + 2 * by, wide)
            : new(from, walls.Z - by, wide, walls.D + 2 * by);
        Loft(walls, y, Strip(mid - .5, 1, 0), high - 1.5, end);
        foreach (int side in (int[])[1, -1])
        {
            Plan At(double outer) => Strip(side > 0 ? mid + outer - thick : mid - outer, thick, over);
            Loft(At(run), low, At(0), high, alongX ? tiles : edge, edge, alongX ? edge : tiles);
            Clip(alongX ? new(0, 0, -side) : new(-side, 0, 0), new(mid, 0, mid), edge);
        }
        (bool shadows, Shadows) = (Shadows, false);                     // the ridge would darken the upper tiles
        Loft(Strip(mid - 1.5, 3, over), high - 2, Strip(mid - 1.5, 3, over), high + 1, edge);
        Shadows = shadows;
        return this;
    }

    // ---- drawing ----

    /// <summary>Facing 0 up (away), 1 right, 2 down (as built), 3 left: the map's directions.</summary>
    public Sprite Draw(int facing = 2)
    {
        var s = Bare(facing).Outline();
        if (Ground == null) return s;
        var all = Turned(facing, out _);
        s.Art.Fill((x, y) =>
        {
            var p = Floor(s, x, y);
            bool own = s.Art[x, y].None && p.X >= 0 && p.Z >= 0 && p.X < s.CellsX * Cell && p.Z < s.CellsZ * Cell;
            return own && all.Any(b => b.Shadow && Meet(b, p, Light) is { Side: not null, Near: > 0 and < 14 }) ? Ground[2] : default;
        });
        return s;
    }

    /// <summary>A drawing without its outline, for pictures that are finished elsewhere.</summary>
    public Sprite Bare(int facing = 2)
    {
        var all = Turned(facing, out var put);
        var (wide, deep) = (facing & 1) == 0 ? (cellsX, cellsZ) : (cellsZ, cellsX);
        int up = (int)Math.Ceiling(corners.Select(put).Max(p => p.Y - (p.X + p.Z) / 2)) + 1 + 12 * (wide + deep - 1);
        var s = new Sprite(new Canvas(Cell * (wide + deep) + 2 * Room, up + 12 + Room), -Cell * wide - Room, -up, wide, deep);
        var seen = new Hit[s.Art.W, s.Art.H];
        for (int y = 0; y < s.Art.H; y++)
            for (int x = 0; x < s.Art.W; x++) (s.Art[x, y], seen[x, y]) = Look(all, Floor(s, x, y));
        Edges(s.Art, seen);
        return s;
    }

    /// <summary>The solids as they stand when the front looks to the given side.</summary>
    Solid[] Turned(int facing, out Func<V3, V3> put)
    {
        int turn = 2 - facing & 3;
        V3 middle = new V3(cellsX, 0, cellsZ) * (Cell / 2), place = (turn & 1) == 0 ? middle : new(middle.Z, 0, middle.X);
        V3 Put(V3 p) => (p - middle).Turn(turn) + place;
        put = Put;
        return [.. solids.Select(b => b with
        {
            Sides = [.. b.Sides.Select(f => new Side(f.Normal.Turn(turn), Put(f.Origin), f.S.Turn(turn), f.T.Turn(turn), f.Skin))]
        })];
    }

    /// <summary>The point of the ground plane under a pixel.</summary>
    static V3 Floor(Sprite s, int x, int y)
    {
        double right = x + .5 + s.X + Cell * (s.CellsX - s.CellsZ), down = y + .5 + s.Y + 12 * (s.CellsX + s.CellsZ - 1);
        return new(down + right / 2, 0, down - right / 2);
    }

    readonly record struct Hit(Solid? Solid, Side? Side, double Near);

    static (Ink, Hit) Look(Solid[] all, V3 from)
    {
        foreach (var hit in all.Select(b => Meet(b, from, Eye)).Where(x => x.Side != null).OrderByDescending(x => x.Near))
        {
            var f = hit.Side!;
            V3 p = from + Eye * hit.Near, q = p - f.Origin;
            var c = f.Skin((int)Math.Floor(q.Dot(f.S) + 1e-6), (int)Math.Floor(q.Dot(f.T) + 1e-6));
            if (c.None) continue;
            int lit = Bright(f.Normal);
            if (lit > -1 && all.Any(b => b.Shadow && Meet(b, p + Light * .6, Light) is { Side: not null, Near: > 0 })) lit--;
            return (c.Lit(lit), hit);
        }
        return default;
    }

    static int Bright(V3 normal) => normal.Dot(Light) switch { > .68 => 1, > .1 => 0, _ => -1 };

    /// <summary>Where a line leaves a convex solid: the side nearest to the eye (or to the light).</summary>
    static Hit Meet(Solid solid, V3 from, V3 dir)
    {
        double first = double.MinValue, last = double.MaxValue;
        Side? side = null;
        foreach (var f in solid.Sides)
        {
            double speed = f.Normal.Dot(dir), gap = f.Normal.Dot(f.Origin - from);
            if (Math.Abs(speed) < 1e-9) { if (gap < 0) return default; }
            else if (speed < 0) first = Math.Max(first, gap / speed);
            else if (gap / speed < last) (last, side) = (gap / speed, f);
        }
        return first < last ? new(solid, side, last) : default;
    }

    /// <summary>A bright pixel row where a lit side meets a darker one; a dark one where a nearer thing hides a farther one.</summary>
    void Edges(Canvas art, Hit[,] seen)
    {
        var old = art.Copy();
        for (int y = 0; y < art.H; y++)
            for (int x = 0; x < art.W; x++)
            {
                var me = seen[x, y];
                if (me.Side == null) continue;
                int behind = 0;
                bool edge = false;
                foreach (var (i, j) in ((int, int)[])[(1, 0), (0, 1), (-1, 0), (0, -1)])
                {
                    if (old[x + i, y + j].None) continue;
                    var it = seen[x + i, y + j];
                    if (it.Near - me.Near > 3) behind = Math.Max(behind, it.Near - me.Near > 12 ? 2 : 1);
                    else if (i + j > 0 && it.Solid == me.Solid && it.Side != me.Side
                        && Bright(me.Side.Normal) > Bright(it.Side!.Normal) && !(Joined && me.Side.Normal.Y == 0)) edge = true;
                }
                if (behind > 0) art[x, y] = old[x, y].Lit(-behind);
                else if (edge) art[x, y] = old[x, y].Lit(1);
            }
    }
}
