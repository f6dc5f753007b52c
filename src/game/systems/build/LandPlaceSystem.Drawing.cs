/*
 * Draws the build tool while it is enabled, in two passes over the same cells and state. Draw
 * paints what belongs to the tool as a whole: price, buttons, stock and a popup that explains the
 * next step. DrawDynamic paints the cells on the map, with a mark from GetMark for each. Both
 * judge cells by CheckPlace and IsClearable, as Press does, so button, text and marks agree with
 * what a press would do.
 */
namespace ecs;

public sealed partial class LandPlaceSystem
{
    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g)
    {
        if (mapChipData_ is not { } data) return;
        Pos cursor = AppData.ToScreenPos(world_, cursorLocation.x, cursorLocation.y, map_.stepX, map_.stepZ);
        int scale = apdat_.frmGame.scale_;
        // Integer division comes first: a height of 5 counts as 2, which lowers the controls by
        // one stepZ plus 15.
        int x = scale * cursor.x / 100, y = scale * cursor.y / 100 + map_.stepZ * (height_ / 2) / 2 + 15;
        y = ChipPlaceSystem.KeepAboveBars(world_, x, y);
        bool moves = mode_ == MODE_REPLACE;
        ChipPlaceSystem.StandOnGround(g, world_, x, y, side: int.MinValue);
        if (!moves) SubForm.DrawChipCost(g, x, y + map_.stepZ / 2 + 12, 1, data, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
        // Clearing for a new plot also needs the plot's cost and stock, though Clear itself
        // charges neither here. A move needs only the ground.
        ChipPlaceSystem.DrawButtons(g, x, y + map_.stepZ + 5,
            IsOvergrown || CheckPlace(cellLocations_)
            && (moves || ChipPlaceSystem.CheckCost(1, data, null, executesEvent: false) && ChipPlaceSystem.CheckStock(1, data)),
            rotatable: false, IsOvergrown ? "Clear" : moves ? "Put here" : "Build");
        if (!moves && !data.facilityData.infiniteStock)
            apdat_.resCom.DrawNum(g, Language.LT("x<0>", data.stock.ToString()), x, y + map_.stepZ + ChipPlaceSystem.StockY, ResCom.DigitsMedium,
                Graphics.ANCHOR_CENTER);
        g.LeaveGround();
        ChipPlaceSystem.DrawBuildInfo(g, world_, 0, 0);
        // With nothing in stock, the shortage is named and the ground isn't examined.
        string? obstacle = moves ? FindObstacle()
            : (ChipPlaceSystem.CheckStock(1, data) ? FindObstacle() : null) ?? ChipPlaceSystem.GetShortage(1, data);
        // On enabling, frame_ is 0 and placedFrame_ is -PraiseFrames; their difference equals
        // PraiseFrames, so no praise shows before a plot is laid out.
        SubForm.DrawAssistPopup(g, frame_,
            data.name + "<br>" + (frame_ - placedFrame_ < ChipPlaceSystem.PraiseFrames ? ChipPlaceSystem.OneMore
            : obstacle ?? (moves ? Language.LT("Where shall it stand?") : data.GetFlowingExplain())));
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        // First all pictures, then all marks: the pictures reach a little beyond their cells, and would cover the marks beside them.
        if (frame_ / 10 % 2 == 0)
            DrawInCells((x, y, mark) =>
            {
                // The overlay blinks: shown while frame_ is 0 to 9, hidden from 10 to 19.
                if (mark == CellMark.Free)
                    apdat_.GetResourceManager(AppData.RSRES_CHIP)?.DrawSebImg(g, x, y, ResChip.Ground, 0, ResChip.Images.PlotOverlay, layer: -1, 100,
                        anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
            });
        DrawInCells((x, y, mark) => CellMark.Draw(g, x, y, mark));
        // Shows where a click would put the plot.
        if (apdat_.frmGame.HoveredPlace is { } point && !apdat_.frmGame.MeansHere(point))
            ChipPlaceSystem.DrawInCells(g, world_, GetCells(new(Coordinate.IsometricToCellLocation(point.x, point.y, map_.stepX, map_.stepZ))),
                (_, x, y, chip) =>
                {
                    if (chip.IsAlive()) CellMark.Draw(g, x, y - MapSystem.GetHeight(chip), CellMark.Outline);
                });

        void DrawInCells(Action<int, int, int> draw) => ChipPlaceSystem.DrawInCells(g, world_, cellLocations_, (_, x, y, chip) =>
        {
            // Subtracting the chip's height lifts the mark onto raised ground.
            if (chip.IsAlive()) draw(x, y - MapSystem.GetHeight(chip), GetMark(new(chip.cell.xi, chip.cell.yi)));
        });
    }

    /// <summary>Only what the button with the tick can't clear is marked red.</summary>
    private int GetMark(Vector2D<int> cell) => CheckPlace(cell) ? CellMark.Free : IsClearable(cell) ? CellMark.Possible : CellMark.Taken;
}
