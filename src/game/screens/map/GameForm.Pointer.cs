namespace form;

// How players without a mouse choose on the map: the select key touches what stands in the middle of the view.
public partial class GameForm
{
    /// <summary>The pointer, which is the middle of the view, catches what is at most so many dots away.</summary>
    private const int Magnet = 18;
    /// <summary>How many dots away a sign may be when the pointer has found nothing else to catch.</summary>
    private const int SignMagnet = 40;
    /// <summary>
    /// How many dots farther away a sign may be once the pointer has caught it. Signs bob up and down, and the pointer mustn't lose them by that.
    /// </summary>
    private const int Hold = 6;
    private const int BalloonMax = 70, PersonWidth = 24, PersonHeight = 32, PersonAbove = 28, BeatFrames = 8, Arm = 5, RestSize = 7;
    private const int GoodsWidth = 22, GoodsHeight = 20;

    private static readonly int pointerLight_ = Color(255, 214, 84, 255), pointerDark_ = Color(74, 44, 20, 255), pointerRest_ = Color(255, 250, 235, 255);

    /// <summary>What the pointer has caught, in dots of the view; a small mark in the middle when it has nothing.</summary>
    private (int X, int Y, int W, int H) pointed_;
    /// <summary>
    /// Where the select key touches the thing that the pointer has caught, as a sign may lie over the middle of the thing. Null stands for the middle.
    /// </summary>
    private (int X, int Y)? pointedPlace_;
    private bool hasPointed_, holdsSign_;
    /// <summary>The map has been drawn: before that there's nothing to point at.</summary>
    private bool isReady_;

    /// <summary>The player uses keys or a gamepad, and no tool holds the cursor.</summary>
    private bool IsPointing => state_ == STATE_MAIN && GetId() == AppData.FORMID_GAME && isReady_ && formMan_.GetTopForm() == this
        && GameView.IsPlayedWithKeys;

    /// <summary>Where the select key touches the map, in dots of the view.</summary>
    public (int X, int Y)? PointedPlace => IsPointing ? pointedPlace_ ?? (pointed_.X + pointed_.W / 2, pointed_.Y + pointed_.H / 2) : null;

    private void DrawPointer(Graphics g)
    {
        isReady_ = true;
        if (!IsPointing) return;
        int x = VIEW_X + VIEW_W / 2, y = VIEW_Y + VIEW_H / 2;
        pointedPlace_ = null;
        (int X, int Y, int W, int H)? sign = FindBalloon(x, y, holdsSign_ ? Magnet + Hold : Magnet);
        (int X, int Y, int W, int H)? thing = sign == null ? FindPerson(x, y) ?? FindGoods(x, y) : null;
        holdsSign_ = sign != null;
        if (thing == null) sign ??= FindBalloon(x, y, SignMagnet);
        (int X, int Y, int W, int H)? found = thing ?? sign;
        hasPointed_ = found != null;
        pointed_ = found ?? (x - RestSize, y - RestSize, 2 * RestSize, 2 * RestSize);
        if (view_.HasFocus) return;
        int grow = hasPointed_ ? backScroll_ / BeatFrames % 2 : 0;
        if (hasPointed_) g.StandOnGround(pointed_.X + pointed_.W / 2, pointed_.Y + pointed_.H / 2);
        DrawCorners(g, pointed_.X - grow, pointed_.Y - grow, pointed_.W + 2 * grow, pointed_.H + 2 * grow, hasPointed_ ? pointerLight_ : pointerRest_);
        if (!hasPointed_) return;
        // The picture of a gamepad's button is drawn at an upper corner of a sign, as a name may stand below the sign. Elsewhere it's at a lower corner.
        int buttonY = sign != null ? pointed_.Y - Arm : pointed_.Y + pointed_.H + Arm;
        foreach (int buttonX in (ReadOnlySpan<int>)[pointed_.X + pointed_.W + Arm, pointed_.X - Arm])
        {
            if (IsOnWords(buttonX, buttonY)) continue;
            Joystick.ShowButton(g, Joystick.Buttons.A, buttonX, buttonY);
            break;
        }
        g.LeaveGround();
    }

    /// <summary>Whether a button's picture here would cover what the guide says.</summary>
    private bool IsOnWords(int x, int y) => world_.GetSystem<TutorialSystem>()?.WordsPlace is var (left, top, width, height)
        && x > left - Arm && x < left + width + Arm && y > top - Arm && y < top + height + Arm;

    /// <summary>Four corners with a dark edge, which can be seen on grass, snow and roofs alike.</summary>
    private static void DrawCorners(Graphics g, int x, int y, int w, int h, int color)
    {
        int arm = Math.Min(Arm, Math.Min(w, h) / 2 - 1);
        foreach ((int edge, int tone) in (ReadOnlySpan<(int, int)>)[(1, pointerDark_), (0, color)])
            for (int corner = 0; corner < 4; corner++)
            {
                bool right = corner % 2 == 1, low = corner > 1;
                int cx = right ? x + w - 2 : x, cy = low ? y + h - 2 : y;
                g.FillRect((right ? cx + 2 - arm : cx) - edge, cy - edge, arm + 2 * edge, 2 + 2 * edge, tone);
                g.FillRect(cx - edge, (low ? cy + 2 - arm : cy) - edge, 2 + 2 * edge, arm + 2 * edge, tone);
            }
    }

    /// <summary>Balloons, signs and whatever else can be pressed over the map.</summary>
    private (int X, int Y, int W, int H)? FindBalloon(int x, int y, int reach)
    {
        (int, int, int, int)? nearest = null;
        int best = 2 * reach * reach;
        for (int i = 0; i < view_.GetComponentLength(); i++)
        {
            TouchComponent area = view_.GetComponent(i);
            int kind = area.value & ~0xFFFF;
            // So that it doesn't happen by accident, the select key can't send the guide away, clear a free plot, or press the guide's words from afar.
            if (area.id == GameView.ID_CAMERA || kind is GameView.VALUE_TUTORIAL_COMPLETE_BUTTON or GameView.VALUE_UNASSIGNED_LAND_DESTRUCT
                || kind == GameView.VALUE_TUTORIAL_EXECUTE_BUTTON && reach == SignMagnet) continue;
            // The sign of a plot hangs above the plot's middle. The ground just below the sign counts as part of the sign.
            int bottom = area.y + area.height * (kind is GameView.VALUE_LAND_GIVE or GameView.VALUE_LAND_PLACE_ENTRANCE ? 2 : 1);
            int dx = Math.Max(Math.Max(area.x - x, x - area.x - area.width), 0), dy = Math.Max(Math.Max(area.y - y, y - bottom), 0);
            // If the pointer is beside a large area and not on it, the area is only caught when nothing else has been found.
            if (reach != SignMagnet && (area.width > BalloonMax || area.height > BalloonMax) && (dx, dy) != (0, 0)) continue;
            int distance = dx * dx + dy * dy;
            if (distance >= reach * reach) continue;
            // The sign of an explorer who walks by only counts if there's no other sign that the pointer could catch.
            if (kind == GameView.VALUE_RETURN_BUTTON) distance += reach * reach;
            if (distance >= best || KeyStops.FindFreePoint(view_, i) is not { } place) continue;
            (best, nearest, pointedPlace_) = (distance, GetPlace(area), place);
        }
        return nearest;
    }

    /// <summary>
    /// Where a touch area's picture is, without the margin for fingers: a frame around the whole area would reach into its neighbours.
    /// </summary>
    private (int X, int Y, int W, int H) GetPlace(TouchComponent area)
    {
        if (area.option?.margin is not [var left, var right, var top, var bottom, ..] || Math.Min(Math.Min(left, right), Math.Min(top, bottom)) < 0)
            return (area.x, area.y, area.width, area.height);
        int scale = Math.Min(scale_, 100);
        (left, right, top, bottom) = (left * scale / 100, right * scale / 100, top * scale / 100, bottom * scale / 100);
        return (area.x + left, area.y + top, Math.Max(area.width - left - right, 2 * RestSize), Math.Max(area.height - top - bottom, 2 * RestSize));
    }

    /// <summary>The place of the map below the mouse.</summary>
    internal (int X, int Y) MousePlace => ToMap(view_.MousePoint.X, view_.MousePoint.Y);

    private (int X, int Y) ToMap(int x, int y) => (camX_ + (x - VIEW_X) * 100 / scale_, camY_ + (y - VIEW_Y) * 100 / scale_);

    internal (int X, int Y) ToView(int x, int y) => (VIEW_X + (x - camX_) * scale_ / 100, VIEW_Y + (y - camY_) * scale_ / 100);

    private (int X, int Y, int W, int H)? FindPerson(int x, int y)
    {
        (int, int, int, int)? nearest = null;
        int best = Magnet * Magnet;
        foreach (Entity e in world_.GetSubSet(ComponentType.Human)) Offer(e);
        foreach (Entity e in world_.GetSubSet(ComponentType.Monster)) Offer(e);
        (int mapX, int mapY) = ToMap(x, y);
        // Even if nobody stands close enough to the pointer, a press here may select a person and not the building behind. That person is marked then.
        if (nearest == null && world_.GetSystem<CursorRenderSystem>().GetHuman(mapX, mapY) is { } touched)
        {
            best = int.MaxValue;
            Offer(touched);
        }
        return nearest;

        void Offer(Entity e)
        {
            if (!e.hasPosition || e.hasInvisible) return;
            PositionComponent p = e.position;
            (int px, int py) = ToView(Coordinate.TopViewToIsometricX((int)p.x, (int)p.z),
                Coordinate.TopViewToIsometricY((int)p.x, (int)p.z) - (int)p.y - PersonAbove / 2);
            int distance = (px - x) * (px - x) + (py - y) * (py - y), w = PersonWidth * scale_ / 100, h = PersonHeight * scale_ / 100;
            if (distance < best) (best, nearest) = (distance, (px - w / 2, py - h / 2, w, h));
        }
    }

    /// <summary>
    /// A chest or an egg that lies about, else a building. In front of a building, a chest or an egg only counts if the player points right at it.
    /// </summary>
    private (int X, int Y, int W, int H)? FindGoods(int x, int y)
    {
        (int X, int Y, int W, int H)? found = FindBuilding(x, y);
        int w = GoodsWidth * scale_ / 100, h = GoodsHeight * scale_ / 100;
        (int reachX, int reachY) = found == null ? (Magnet, Magnet) : (w / 2, h / 2);
        int best = int.MaxValue;
        foreach (Entity e in world_.GetSubSet(ComponentType.Treasure)) Offer(e);
        foreach (Entity e in world_.GetSubSet(ComponentType.Egg)) Offer(e);
        return found;

        void Offer(Entity e)
        {
            if (!e.hasPosition || e.hasInvisible) return;
            PositionComponent p = e.position;
            var foot = new Vector2D<int>(Coordinate.TopViewToIsometricX((int)p.x, (int)p.z), Coordinate.TopViewToIsometricY((int)p.x, (int)p.z) - (int)p.y);
            (int footX, int footY) = ToView(foot.x, foot.y);
            int dx = Math.Abs(footX - x), dy = Math.Abs(footY - h / 2 - y), distance = dx * dx + dy * dy;
            if (dx > reachX || dy > reachY || distance >= best || !world_.GetSystem<InfoSystem>().MeansGoods(foot)) return;
            (best, found, pointedPlace_) = (distance, (footX - w / 2, footY - h, w, h), (footX, footY));
        }
    }

    /// <summary>The cell of a building at a point of the view, as a rectangle of the view. Null without a building that the player may choose.</summary>
    private (int X, int Y, int W, int H)? FindBuilding(int x, int y)
    {
        MapComponent map = world_.map;
        (int mapX, int mapY) = ToMap(x, y);
        if (MapSystem.FindTouched(world_, mapX, mapY) is not { isDestroyed: false, hasMapChip: true } chip
            || !chip.mapChip.data.Check(MapChipData.FLAG_SELECTABLE)) return null;
        // The select key touches the map right where the pointer is, as a sign may lie over the middle of the cell.
        pointedPlace_ = (x, y);
        int w = map.stepX * 2 * scale_ / 100, h = map.stepZ * scale_ / 100;
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(mapX, mapY, map.stepX, map.stepZ);
        bool isOnRoof = MapSystem.GetMapChipBuild(map, cell.x, cell.y) != chip;
        Vector2D<int> middle = isOnRoof ? Coordinate.CellLocationToIsometric(chip.cell.xi, chip.cell.yi, map.stepX, map.stepZ)
            : Coordinate.CellLocationToIsometric(cell.x, cell.y, map.stepX, map.stepZ);
        (int left, int top) = ToView(middle.x, middle.y);
        return (left - w / 2, top - h / 2, w, h);
    }
}
