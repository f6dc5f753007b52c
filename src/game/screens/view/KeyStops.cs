namespace surface;

/// <summary>The areas that a finger could reach, in the order of reading.</summary>
internal sealed class KeyStops
{
    public const int Purse = 2;

    private const int Row = 12, Samples = 5, Slant = 4, Neighbourhood = 130, LeastSeen = 4;

    private readonly GameView view_;
    private readonly List<KeyStop> stops_ = [];

    public KeyStops(GameView view)
    {
        view_ = view;
        Gather();
        SortByRows();
    }

    public int Count => stops_.Count;

    public KeyStop this[int at] => stops_[at];

    public int Find(Predicate<KeyStop> condition) => stops_.FindIndex(condition);

    public bool AreAll(Predicate<KeyStop> condition) => stops_.Count > 0 && stops_.TrueForAll(condition);

    /// <summary>The last of the buttons that are always in the same place: mostly the one that leads on, such as "OK".</summary>
    public int Last => stops_.FindLastIndex(stop => stop.Rank == 0) is >= 0 and var last ? last : stops_.Count - 1;

    /// <summary>Whether other stops have the same key: a line of a list may have buttons of its own.</summary>
    public bool HasSeveral(KeyStop stop) => stops_.Exists(other => other.Key == stop.Key && other.Index != stop.Index);

    /// <summary>Lists the areas, but not those that cover much of the screen: they need no focus frame.</summary>
    private void Gather()
    {
        int width = view_.GetGameWidth(), height = view_.GetGameHeight();
        for (int i = 0; i < view_.GetComponentLength(); i++)
        {
            TouchComponent area = view_.GetComponent(i);
            if (GameView.IsOnlyDragged(area.id) || area.id == GameView.ID_BUTTON && MenuSystem.IsLocked(area.value)) continue;
            if (area.width * area.height * 3 > width * height || IsHiddenSign(area) || FindFreePoint(view_, i) is not { } point) continue;
            long key = area.GetKey();
            (int x, int y, int w, int h) = GetPlace(area);
            stops_.Add(new KeyStop(key, CountAlike(view_, key, i), x, y, w, h, point.X, point.Y)
            {
                Rank = GetRank(area, point),
                IsSign = view_.IsAddedLater(area),
            });
        }
    }

    /// <summary>
    /// Whether a sign of the map lies beyond the view's edge. Fingers may still reach the margin around it, but nobody would see the focus frame there.
    /// </summary>
    private bool IsHiddenSign(TouchComponent area) => view_.IsAddedLater(area) && area.drawn is var (x, y, w, h)
        && (x + w < LeastSeen || y + h < LeastSeen || x > view_.GetGameWidth() - LeastSeen || y > view_.GetGameHeight() - LeastSeen);

    private void SortByRows()
    {
        stops_.Sort((a, b) => a.MiddleY - b.MiddleY);
        for (int i = 0, row = 0, top = 0; i < stops_.Count; i++)
        {
            if (stops_[i].MiddleY - top >= Row) (row, top) = (row + 1, stops_[i].MiddleY);
            stops_[i] = stops_[i] with { Row = row };
        }
        stops_.Sort((a, b) => a.Rank != b.Rank ? a.Rank - b.Rank : a.Row != b.Row ? a.Row - b.Row : a.X - b.X);
    }

    /// <summary>
    /// Orders the stops: first the buttons that are always in the same place; then what comes and goes on the map, or lies half below something else; the
    /// buttons for glints and pep last.
    /// </summary>
    private int GetRank(TouchComponent area, (int X, int Y) point)
    {
        if (GameView.IsPurse(area.id, area.value)) return Purse;
        bool isGuide = area.id == GameView.ID_BUTTON
            && (area.value & ~0xFFFF) is GameView.VALUE_TUTORIAL_EXECUTE_BUTTON or GameView.VALUE_TUTORIAL_COMPLETE_BUTTON;
        return isGuide || point != GetMiddle(area) || view_.IsAddedLater(area) ? 1 : 0;
    }

    /// <summary>How many areas before this one have its key.</summary>
    public static int CountAlike(GameView view, long key, int end)
    {
        int count = 0;
        for (int i = 0; i < end; i++)
            if (view.GetComponent(i).GetKey() == key) count++;
        return count;
    }

    /// <summary>
    /// Where an area's picture is drawn, as arrow keys lead to what one sees. For a line of a list that is hardly in sight, only the part that can be touched.
    /// </summary>
    private static (int X, int Y, int W, int H) GetPlace(TouchComponent area) =>
        area.drawn is var (x, y, w, h) && area.Contains(x + w / 2, y + h / 2) ? (x, y, w, h) : (area.x, area.y, area.width, area.height);

    private static (int X, int Y) GetMiddle(TouchComponent area)
    {
        (int x, int y, int w, int h) = GetPlace(area);
        return (x + w / 2, y + h / 2);
    }

    /// <summary>A point of the area on which nothing else lies, looked for from its middle outwards.</summary>
    public static (int X, int Y)? FindFreePoint(GameView view, int index)
    {
        TouchComponent area = view.GetComponent(index);
        if (area.Check(TouchOption.FLAG_CANCEL_TOUCH)) return null;
        int width = view.GetGameWidth(), height = view.GetGameHeight();
        (int X, int Y) middle = GetMiddle(area);
        if (IsFree(middle.X, middle.Y)) return middle;
        for (int i = 0; i < Samples * Samples; i++)
        {
            int x = area.x + area.width * GetSample(i % Samples) / (Samples + 1), y = area.y + area.height * GetSample(i / Samples) / (Samples + 1);
            if (IsFree(x, y)) return (x, y);
        }
        return null;

        bool IsFree(int x, int y) => x >= 0 && y >= 0 && x < width && y < height && area.Contains(x, y) && !view.IsOnNeighbour(area, x, y)
            && !IsCovered(view, index, x, y);

        static int GetSample(int i) => Samples / 2 + 1 + (i % 2 == 0 ? i / 2 : -(i + 1) / 2);
    }

    private static bool IsCovered(GameView view, int index, int x, int y)
    {
        int priority = view.GetComponent(index).GetPriority();
        for (int i = 0; i < view.GetComponentLength(); i++)
        {
            TouchComponent other = view.GetComponent(i);
            if (i == index || other.Check(TouchOption.FLAG_THROUGH) || !other.Contains(x, y) || view.IsOnNeighbour(other, x, y)) continue;
            if (other.GetPriority() > priority || other.GetPriority() == priority && i > index) return true;
        }
        return false;
    }

    /// <summary>The nearest stop in a direction, where one straight ahead counts as nearer; the same stop if there's none.</summary>
    /// <param name="at">The stop from which to go; −1 finds the one nearest to the middle of the screen.</param>
    public int FindNext(int at, (int X, int Y) way)
    {
        if (at >= 0 && FindAlikeBeside(at, way) is >= 0 and var beside) return beside;
        int middleX = view_.GetGameWidth() / 2, middleY = view_.GetGameHeight() / 2;
        KeyStop from = at < 0 ? new KeyStop(0, 0, middleX, middleY, 0, 0, middleX, middleY) : stops_[at];
        (int next, int best) = (at, int.MaxValue);
        for (int i = 0; i < stops_.Count; i++)
        {
            KeyStop stop = stops_[i];
            int dx = stop.TapX - from.TapX, dy = stop.TapY - from.TapY, ahead = dx * way.X + dy * way.Y;
            if (at >= 0 && ahead < Row / 2) continue;
            int aside = Math.Abs(dx * way.Y) + Math.Abs(dy * way.X);
            int distance = Math.Abs(ahead) + (LiesStraight(from, stop, way) ? aside / Slant : 3 * aside);
            if (distance < best) (next, best) = (i, distance);
        }
        return next;
    }

    /// <summary>Things in rows, such as dishes, have each other for neighbours, whatever small button lies over their edges. −1 for none.</summary>
    private int FindAlikeBeside(int at, (int X, int Y) way)
    {
        KeyStop from = stops_[at];
        (int next, int best) = (-1, 2 * (way.X == 0 ? from.H : from.W));
        for (int i = 0; i < stops_.Count; i++)
        {
            int ahead = (stops_[i].TapX - from.TapX) * way.X + (stops_[i].TapY - from.TapY) * way.Y;
            if (stops_[i].Key == from.Key && ahead >= Row / 2 && ahead < best && LiesStraight(from, stops_[i], way)) (next, best) = (i, ahead);
        }
        return next;
    }

    /// <summary>The next button in a row or a column of them; −1 where it ends.</summary>
    public int FindAlong(int at, (int X, int Y) way)
    {
        KeyStop from = stops_[at];
        (int next, int best) = (-1, Neighbourhood);
        for (int i = 0; i < stops_.Count; i++)
        {
            int ahead = (stops_[i].TapX - from.TapX) * way.X + (stops_[i].TapY - from.TapY) * way.Y;
            if (stops_[i].Rank == 0 && from.Rank == 0 && ahead > 0 && ahead < best && LiesStraight(from, stops_[i], way)) (next, best) = (i, ahead);
        }
        return next;
    }

    private static bool LiesStraight(KeyStop from, KeyStop to, (int X, int Y) way)
    {
        return way.X == 0 ? LiesIn(to.TapX, from.X, from.W) || LiesIn(from.TapX, to.X, to.W) : LiesIn(to.TapY, from.Y, from.H) || LiesIn(from.TapY, to.Y, to.H);

        static bool LiesIn(int place, int start, int size) => place >= start && place < start + size;
    }

    /// <summary>The sign of the map nearest to a place, on its left (way −1) or right (way 1), or at the place itself; −1 for none.</summary>
    public int FindSign((int X, int Y) from, int way, Predicate<KeyStop> counts)
    {
        (int nearest, int best) = (-1, int.MaxValue);
        for (int i = 0; i < stops_.Count; i++)
        {
            KeyStop stop = stops_[i];
            (int dx, int dy) = (stop.TapX - from.X, stop.TapY - from.Y);
            if (stop.IsSign && dx * way >= -stop.W / 2 && dx * dx + dy * dy is var distance && distance < best && counts(stop)) (nearest, best) = (i, distance);
        }
        return nearest;
    }

    /// <summary>The stop nearest to a point. Used when the sign with the focus frame has vanished.</summary>
    public int FindNearest(int x, int y)
    {
        (int nearest, int best) = (-1, int.MaxValue);
        for (int i = 0; i < stops_.Count; i++)
        {
            int dx = stops_[i].TapX - x, dy = stops_[i].TapY - y;
            if (stops_[i].Rank < Purse && dx * dx + dy * dy is var distance && distance < best) (nearest, best) = (i, distance);
        }
        return nearest;
    }
}
