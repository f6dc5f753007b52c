namespace form;

// The cursor, which is the place of the tool in hand. While there's no tool, the cursor marks what the player has touched, until the view moves on.
public partial class GameForm
{
    /// <summary>How many dots of the screen are covered at the top and at the sides of the map, and below a building that's being placed.</summary>
    private const int PanelHeight = 66, SideMargin = 8, ToolHeight = 70;
    /// <summary>A press of at most so many updates leads a tool to the next cell.</summary>
    private const int ShortPress = 5;
    /// <summary>How far away a free place may be from the one that was touched, in cells.</summary>
    private const int NearPlace = 2;

    /// <summary>While arrow keys move a tool: the cell on which the tool was when the keys were pressed, and the keys' direction on the screen.</summary>
    private (Vector2D<int> From, int Right, int Down)? tap_;
    /// <summary>
    /// The place that the player has touched last for the tool, which may have found room only beside it. Null once keys or the map have moved the tool.
    /// </summary>
    private (int X, int Y)? pointedAt_;
    /// <summary>The point of the screen at which the player last pressed the tool's button and built something.</summary>
    private (int X, int Y)? builtFrom_;
    /// <summary>
    /// In which update a press on the tool's button has last built something. Soon after that, a second press at the same point still means the button; later
    /// it means the ground.
    /// </summary>
    private int builtAt_;
    /// <summary>
    /// For so many updates after a press on the tool's button has built something, a second press there still means the button, even if it has moved on.
    /// </summary>
    private const int SecondPress = 22;
    /// <summary>Whether the tool is out of sight, as the player has zoomed in on another part of the map.</summary>
    private bool isToolLeft_;
    /// <summary>How long the cursor is still shown; 0 hides it.</summary>
    public int cursorHideWait_;

    internal bool HasPointed => pointedAt_ != null;

    internal void NoteBuilt() => (builtFrom_, builtAt_) = (GameView.IsPlayedWithKeys ? null : (view_.lastTouchX, view_.lastTouchY), loopCounter_);

    private bool MeansLostButton() =>
        loopCounter_ - builtAt_ < SecondPress
        && builtFrom_ is var (x, y) && Math.Abs(buildDownX_ - x) <= ShakeDots && Math.Abs(buildDownY_ - y) <= ShakeDots;

    private ref int CursorX => ref apdat_.save.ints![AppData.SAVEI_CURSOR_X];
    private ref int CursorY => ref apdat_.save.ints![AppData.SAVEI_CURSOR_Y];

    // With a tool in hand a hasty second press doesn't count: the player first has to see where the tool would build or tear down.

    public override bool IsAsking => IsCursorState;

    public override int Face => state_;

    /// <summary>Whether a tool is in hand.</summary>
    protected internal virtual bool IsCursorState => state_ is >= STATE_BUILD and <= STATE_DISPATCH;

    private bool IsCursorInView =>
        CursorX - camX_ is var x && CursorY - camY_ is var y && x >= 0 && y >= 0 && x <= GetGameWidth() && y <= GetGameHeight();

    /// <summary>Whether the cursor is well in view. Low in the view is fine: there the cursor's buttons stand beside it.</summary>
    internal bool SeesCursor => CursorX - camX_ is var x && CursorY - camY_ is var y && x > ChipWidth && x < GetGameWidth() - ChipWidth
        && y > PanelHeight * 100 / scale_ && y < GetGameHeight() - 2 * ChipHeight;

    /// <summary>Tools begin in the middle of the view.</summary>
    internal void CentreCursor() => (CursorX, CursorY, cursorHideWait_) = (Middle.X, Middle.Y, 0);

    /// <summary>
    /// Moves the map. A building that's being placed stays on its ground, but isn't moved out of the view. Other tools keep their place on the screen, or come
    /// to the middle if they were out of sight.
    /// </summary>
    private void MoveView(int dx, int dy)
    {
        (int toolX, int toolY, int x, int y) = (CursorX, CursorY, CursorX - camX_, CursorY - camY_);
        bool isSeen = IsCursorInView;
        SetCameraPosition(camX_ + dx, camY_ + dy);
        if (!IsCursorState) return;
        if (state_ is not (STATE_BUILD or STATE_LAND_PLACE)) (CursorX, CursorY) = isSeen ? (camX_ + x, camY_ + y) : Middle;
        else if (isSeen)
        {
            int side = GetGameWidth() / 5, top = (PanelHeight + ToolHeight / 2) * 100 / scale_, bottom = GetGameHeight() / 3;
            // A building that the player has put closer to the view's edge than these limits stays there.
            (CursorX, CursorY) = (Math.Clamp(toolX, camX_ + Math.Min(side, x), camX_ + Math.Max(GetGameWidth() - side, x)),
                Math.Clamp(toolY, camY_ + Math.Min(top, y), camY_ + Math.Max(GetGameHeight() - bottom, y)));
        }
        if ((CursorX, CursorY) != (toolX, toolY)) pointedAt_ = null;
    }

    /// <summary>Called when arrow keys move the tool. Notes from which cell and in which direction, for <see cref="EndTap"/>.</summary>
    private void LeadOn(int right, int down)
    {
        LeaveQuestion();
        pointedAt_ = null;
        if (cursorPressCnt_ == 0) tap_ = (MapCursor.GetCell(world_), right, down);
        // Two keys that are pressed together never go down, or up, at the same moment. So the directions of both are kept.
        else if (tap_ is { } tap) tap_ = (tap.From, right != 0 ? right : tap.Right, down != 0 ? down : tap.Down);
    }

    /// <summary>
    /// A short press of an arrow key leads the tool to a neighbouring cell. On the screen the neighbours lie diagonally: right leads to the lower right, down
    /// to the lower left, left to the upper left and up to the upper right. Two keys together lead between their directions: right and up to the upper right.
    /// </summary>
    private void EndTap()
    {
        if (tap_ is not var (from, right, down)) return;
        (int x, int y) = right != 0 && down != 0 ? ((right + down) / 2, (down - right) / 2) : (right, down);
        Vector2D<int> point = Coordinate.CellLocationToIsometric(from.x + x, from.y + y, world_.map.stepX, world_.map.stepZ);
        SetCursor(point.x, point.y);
    }

    /// <summary>Offers a tool a place on the map. The view moves only if that place can't be seen well.</summary>
    public void OfferPlace(int x, int y, bool keepsView)
    {
        int width = GetGameWidth(), height = GetGameHeight(), left = x - camX_, top = y - camY_;
        cursorHideWait_ = CURSOR_HIDE_WAIT;
        UpdateStaticRender();
        // The view also moves when the place is rather far to the right: there the menu's buttons would cover the signs of a plot.
        if (!keepsView && (left < width / 4 || left > width * 5 / 8 || top < height / 4 || top > height * 3 / 4)) SetCursor(x, y);
        else (CursorX, CursorY) = (x, y);
    }

    /// <summary>
    /// Moves the view just enough to show an area of the map fully between the bars. If all of it was out of sight, it comes to the middle. What a tool holds
    /// stays where it is on the map.
    /// </summary>
    public void ShowFully(int x, int y, int width, int height)
    {
        // The smaller the map is drawn, the further the buttons below a building reach beyond the building's lower edge.
        int tool = ToolHeight + ChipHeight - ChipHeight * Math.Min(scale_, 100) / 100;
        int bars = view_.GetGameHeight() - world_.GetSystem<InfoSystem>().GetTopY();
        int dx = Reveal(x - camX_, width, Scaled(SideMargin), GetGameWidth() - Scaled(SideMargin)),
            dy = Reveal(y - camY_, height, Scaled(PanelHeight), Scaled(view_.MapHeight - bars - tool));
        // As long as nearly all of the area is seen, the view stays where it is, so that the map doesn't jerk.
        if (Math.Abs(dx) > width / 8 || Math.Abs(dy) > height / 8) SlideView(dx, dy);

        int Scaled(int dots) => dots * 100 / scale_;

        static int Reveal(int from, int length, int start, int end) =>
            length > end - start || from >= end || from + length <= start ? from + length / 2 - (start + end) / 2
            : from < start ? from - start : Math.Max(from + length - end, 0);
    }

    /// <summary>
    /// Whether a touch means the spot where the tool already is, so that the tool acts there. Of a large building only the cursor's cell counts: a touch on
    /// another cell moves the tool there. If the tool has found room only beside the place that was touched, another touch on that place counts, too.
    /// </summary>
    internal bool MeansHere(Vector2D<int> point)
    {
        (int stepX, int stepZ) = (world_.map.stepX, world_.map.stepZ);
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(point.x, point.y, stepX, stepZ);
        (int xi, int yi) = (cell.x, cell.y);
        return IsIn((CursorX, CursorY)) || pointedAt_ is { } place && IsIn(place);

        bool IsIn((int X, int Y) place)
        {
            Vector2D<int> other = Coordinate.IsometricToCellLocation(place.X, place.Y, stepX, stepZ);
            return (other.x, other.y) == (xi, yi);
        }
    }

    /// <summary>
    /// The touched building that the tool would tear down or take up. Null when there's none, or the tool asks for a place and not for a building.
    /// </summary>
    private Entity? FindMeant(Vector2D<int> point) =>
        world_.GetSystem<DestructSystem>() is { enabled: true } demolition
            ? demolition.FindWall(point)
                ?? (demolition.MeansBuilding(point) ? MapSystem.FindTouched(world_, point.x, point.y, DestructSystem.IsFurnitureToGo) : null)
        : world_.GetSystem<ReplaceSystem>() is { enabled: true, state: ReplaceSystem.STATE_FIRST_SELECT }
            ? MapSystem.FindTouched(world_, point.x, point.y, ReplaceSystem.CanReplace) : null;

    /// <summary>Closes the question whether to build here, as the player is moving the tool elsewhere.</summary>
    private void LeaveQuestion()
    {
        if (world_.GetSystem<ChipPlaceSystem>() is { isConfirmMode: true } placing) placing.isConfirmMode = false;
    }

    /// <summary>Moves the tool, with what it holds, to the place that the player has touched.</summary>
    private void PointAt(Vector2D<int> point)
    {
        LeaveQuestion();
        builtFrom_ = null;
        if (FindMeant(point) is { isDestroyed: false, hasCell: true } touched)
        {
            point = Coordinate.CellLocationToIsometric(touched.cell.xi, touched.cell.yi, world_.map.stepX, world_.map.stepZ);
            // A building that's to be moved is taken up at the first touch. One that's to be torn down needs a second touch, on its roof or on its ground.
            if (state_ == STATE_REPLACE || (CursorX, CursorY) == (point.x, point.y)) canvas_.KeyClick(Canvas.KEY_SELECT);
        }
        (CursorX, CursorY) = (point.x, point.y);
        pointedAt_ = (point.x, point.y);
        cursorHideWait_ = CURSOR_HIDE_WAIT;
        UpdateStaticRender();
        // A finger isn't exact: where there's no room, a free place beside it will do.
        if (state_ == STATE_BUILD) world_.GetSystem<ChipPlaceSystem>().OfferPlaceNear(NearPlace);
        else if (state_ == STATE_LAND_PLACE) world_.GetSystem<LandPlaceSystem>().OfferPlaceNear(NearPlace);
        else if (state_ == STATE_REPLACE) world_.GetSystem<ReplaceSystem>().OfferPlaceNear(NearPlace);
        else if (state_ == STATE_DISPATCH) world_.GetSystem<DispatchAreaSelectSystem>().OfferPlaceNear();
    }
}
