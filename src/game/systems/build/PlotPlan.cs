namespace ecs;

/// <summary>What a cell of a town is good for when plots are laid out.</summary>
internal enum PlotGround
{
    /// <summary>Nobody walks there: plots, water, the hall.</summary>
    Closed,
    /// <summary>Counts as ground that people can cross, but no door can lead there: hedges, buildings, and land outside the town.</summary>
    Passable,
    /// <summary>Roads, and cells that are kept free: a door can lead there, but no plot may cover them.</summary>
    Open,
    /// <summary>Free as soon as somebody has cleared it.</summary>
    Wild,
    Free,
}

/// <summary>The cells that a plot covers.</summary>
internal readonly record struct Plot(int X, int Y, int Width, int Height);

/// <summary>Lays out plots edge to edge, so that as many as possible fit later and each has a side for its door.</summary>
internal sealed class PlotPlan
{
    /// <summary>How many cells long the sides of later plots are expected to be.</summary>
    private const int UsualSide = 7;

    /// <summary>The orders in which cells are tried: from each corner, by rows and by columns. Some orders find room for more plots than others.</summary>
    private static readonly (int X, int Y)[] ways_ = [(1, 1000), (-1, 1000), (1, -1000), (-1, -1000), (1000, 1), (1000, -1), (-1000, 1), (-1000, -1)];

    private readonly PlotGround[] cells_;
    private readonly int width_, height_;
    private readonly Func<int, int, bool> canBegin_;
    /// <summary>Plots that have no door yet.</summary>
    private readonly List<Plot> doorless_;
    private readonly Vector2D<int>[][] orders_;
    private readonly List<Plot> packed_ = [];

    /// <param name="canBegin">Whether the cell at x and y may be the upper left cell of a plot.</param>
    public PlotPlan(int width, int height, Func<int, int, PlotGround> look, Func<int, int, bool> canBegin, IEnumerable<Plot> doorless)
    {
        (width_, height_, canBegin_) = (width, height, canBegin);
        cells_ = new PlotGround[width * height];
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) cells_[y * width + x] = look(x, y);
        doorless_ = [.. doorless];
        Vector2D<int>[] places = [.. FindPlaces(UsualSide, UsualSide, PlotGround.Wild)];
        orders_ = [.. ways_.Select(way => places.OrderBy(place => way.X * place.x + way.Y * place.y).ToArray())];
    }

    private PlotGround Get(int x, int y) => x < 0 || y < 0 || x >= width_ || y >= height_ ? PlotGround.Closed : cells_[y * width_ + x];

    /// <summary>Where a plot would cover nothing but ground that is at least as good as asked for.</summary>
    private IEnumerable<Vector2D<int>> FindPlaces(int width, int height, PlotGround least)
    {
        for (int y = 0; y + height <= height_; y++)
            for (int x = 0; x + width <= width_; x++)
                if (Covers(x, y, width, height, least) && canBegin_(x, y)) yield return new(x, y);
    }

    private bool Covers(int x, int y, int width, int height, PlotGround least)
    {
        for (int row = y; row < y + height; row++)
            for (int column = x; column < x + width; column++)
                if (cells_[row * width_ + column] < least) return false;
        return true;
    }

    /// <summary>
    /// Finds the place for one more plot that leaves the most room for others; of several such places, the nearest. Room is how many further plots of the usual
    /// size still fit beside the new one. Null when the town is full.
    /// </summary>
    public (Vector2D<int> Place, int Room)? FindPlace(int width, int height, int nearX, int nearY, PlotGround least = PlotGround.Free)
    {
        (int Room, int Way) best = (-1, 0);
        Vector2D<int>? found = null;
        foreach (Vector2D<int> place in FindPlaces(width, height, least))
        {
            var plot = new Plot(place.x, place.y, width, height);
            packed_.Clear();
            if (!TryPack(plot)) continue;
            (int, int) value = (CountRoom(plot), -Math.Abs(2 * place.x + width - 2 * nearX) - Math.Abs(2 * place.y + height - 2 * nearY));
            if (value.CompareTo(best) > 0 && IsPassable(plot)) (best, found) = (value, place);
        }
        return found == null ? null : (found, best.Room - 1);
    }

    public bool HasPlace(int width, int height, PlotGround least = PlotGround.Free)
    {
        foreach (Vector2D<int> place in FindPlaces(width, height, least))
        {
            var plot = new Plot(place.x, place.y, width, height);
            packed_.Clear();
            if (TryPack(plot) && IsPassable(plot)) return true;
        }
        return false;
    }

    /// <summary>How many more plots of the usual size fit.</summary>
    public int CountRoom() => FindRoom().Count;

    /// <summary>As many more plots of the usual size as fit.</summary>
    public List<Plot> FindRoom()
    {
        List<Plot> most = [];
        foreach (Vector2D<int>[] order in orders_)
        {
            packed_.Clear();
            Pack(order);
            if (packed_.Count > most.Count) most = [.. packed_];
        }
        return most;
    }

    private int CountRoom(Plot first)
    {
        int most = 0;
        foreach (Vector2D<int>[] order in orders_)
        {
            packed_.Clear();
            packed_.Add(first);
            Pack(order);
            most = Math.Max(most, packed_.Count);
        }
        return most;
    }

    private void Pack(Vector2D<int>[] places)
    {
        foreach (Vector2D<int> place in places) TryPack(new Plot(place.x, place.y, UsualSide, UsualSide));
    }

    /// <summary>Adds a plot if it covers no other and leaves each its door.</summary>
    private bool TryPack(Plot plot)
    {
        foreach (Plot other in packed_)
            if (Touches(plot, other, 0)) return false;
        packed_.Add(plot);
        if (HasDoor(plot) && packed_.TrueForAll(KeepsDoor) && doorless_.TrueForAll(KeepsDoor)) return true;
        packed_.RemoveAt(packed_.Count - 1);
        return false;

        bool KeepsDoor(Plot other) => !Touches(plot, other, 1) || HasDoor(other);
    }

    private static bool Touches(Plot a, Plot b, int reach) =>
        a.X < b.X + b.Width + reach && b.X < a.X + a.Width + reach && a.Y < b.Y + b.Height + reach && b.Y < a.Y + a.Height + reach;

    /// <summary>Doors aren't set into corners.</summary>
    private bool HasDoor(Plot plot) => EnumerateSides(plot).Any(IsOpen);

    private static IEnumerable<(int X, int Y)> EnumerateSides(Plot plot)
    {
        for (int x = plot.X + 1; x < plot.X + plot.Width - 1; x++)
        {
            yield return (x, plot.Y - 1);
            yield return (x, plot.Y + plot.Height);
        }
        for (int y = plot.Y + 1; y < plot.Y + plot.Height - 1; y++)
        {
            yield return (plot.X - 1, y);
            yield return (plot.X + plot.Width, y);
        }
    }

    private bool IsOpen((int X, int Y) cell) => Get(cell.X, cell.Y) >= PlotGround.Open && !IsPacked(cell.X, cell.Y);

    private bool IsPacked(int x, int y)
    {
        foreach (Plot plot in packed_)
            if (x >= plot.X && x < plot.X + plot.Width && y >= plot.Y && y < plot.Y + plot.Height) return true;
        return false;
    }

    /// <summary>Whether people still get around a plot, so that nobody is walled in.</summary>
    private bool IsPassable(Plot plot)
    {
        packed_.Clear();
        packed_.Add(plot);
        // A plot that cuts off any ground also separates cells of the strip around it. So it's enough if people can get from each of these cells to all
        // others, by whatever way.
        List<(int X, int Y)> around = [];
        for (int y = plot.Y - 1; y <= plot.Y + plot.Height; y++)
            for (int x = plot.X - 1; x <= plot.X + plot.Width; x++)
                if (Get(x, y) >= PlotGround.Passable && !IsPacked(x, y)) around.Add((x, y));
        if (around.Count == 0) return false;
        HashSet<(int X, int Y)> reached = [around[0]];
        Queue<(int X, int Y)> open = new(reached);
        int left = around.Count - 1;
        while (left > 0 && open.TryDequeue(out (int X, int Y) cell))
            foreach (Vector2D<int> step in Direction.OFFSETS)
            {
                (int X, int Y) next = (cell.X + step.x, cell.Y + step.y);
                if (Get(next.X, next.Y) < PlotGround.Passable || IsPacked(next.X, next.Y) || !reached.Add(next)) continue;
                open.Enqueue(next);
                if (Touches(plot, new Plot(next.X, next.Y, 1, 1), 1)) left--;
            }
        return left == 0;
    }
}
