namespace painter.world;

/// <summary>A piece of map put together with the game's own drawing order, to judge pictures where they will be seen.</summary>
sealed class Town(int mapWidth = 160)
{
    readonly List<(double Depth, int No, Canvas Art, int X, int Y)> drawn = [];
    readonly List<(int X, int Y, int W, int H)> large = [];

    /// <summary>The game's depth of a cell; the shift keeps cells left of the view's first one positive.</summary>
    double Depth(int x, int y) => (x + 40 + (y + 40) * mapWidth) * 100 + (x + y + 80) * 24;

    /// <summary>Flat ground sorts below everything that stands.</summary>
    public void Ground(Sprite s, int x, int y) => Put(s, x, y, Depth(x, y) / 2);

    /// <summary>The extra depth is the same as in the game: 20 for buildings, 10 for other chips, 5 or 20 for furniture.</summary>
    public void Add(Sprite s, int x, int y, int extra = 20, int lift = 0)
    {
        double depth = Depth(x, y) + lift + extra;
        if (s.CellsX + s.CellsZ == 2) { Put(s, x, y, depth, lift); return; }
        large.Add((x - s.CellsX + 1, y - s.CellsZ + 1, s.CellsX, s.CellsZ));
        // larger things: one strip per 24 pixels, each with the depth of the cells that it stands on
        for (int j = 0; j < s.CellsX + s.CellsZ; j++)
        {
            int behind = j < s.CellsX ? s.CellsX - 1 - j : mapWidth * (j - s.CellsX);
            Put(s with { Art = s.Art.Cut(j * 24, 0, 24, s.Art.H), X = s.X + j * 24 }, x, y, depth - behind * 100, lift);
        }
    }

    /// <summary>Adds a person who walks. On the ground of a larger thing, the thing's frontmost cell decides what the person is drawn in front of.</summary>
    public void Walk(Sprite s, int x, int y, int lift = 0)
    {
        var on = large.FirstOrDefault(r => x >= r.X && y >= r.Y && x < r.X + r.W && y < r.Y + r.H);
        var (nearX, nearY, above) = on.W > 0 ? (on.X + on.W - 1, on.Y + on.H - 1, 100) : (x, y, 0);
        Put(s, x, y, Depth(nearX, nearY) + (x + y - nearX - nearY) * 24 + lift + above + 30, lift);
    }

    /// <summary>Adds a wall, which stands on an edge of its cell. On the two near edges it's drawn as late as if it stood on the cell beyond.</summary>
    public void Wall(Sprite s, int x, int y, int side) => Add(s, x, y, side switch { 1 => 124, 2 => mapWidth * 100 + 24, _ => -10 });

    void Put(Sprite s, int x, int y, double depth, int lift = 0) =>
        drawn.Add((depth, drawn.Count, s.Art, (x - y) * 24 + s.X, (x + y) * 12 + s.Y - lift));

    /// <summary>The view with cell (0, 0) at the given pixel.</summary>
    public Canvas Draw(int w, int h, int originX, int originY)
    {
        var view = new Canvas(w, h);
        foreach (var d in drawn.OrderBy(d => d.Depth).ThenBy(d => d.No)) view.Draw(d.Art, d.X + originX, d.Y + originY);
        return view;
    }
}
