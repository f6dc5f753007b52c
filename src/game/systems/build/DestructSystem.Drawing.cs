/*
 * Draws the demolition tool in two passes: Draw paints the tool, its buttons, the town hall's
 * panel and the popup, while DrawDynamic marks the cells that the tool covers. Both only read what
 * Update has left in mapChipData_, startLocation_, endLocation_ and isRangeMode, and draw nothing
 * until LookUnderCursor has set mapChipData_. The marks and names come from GetRange and
 * CheckDestruct, on which Press relies as well.
 */
namespace ecs;

public sealed partial class DestructSystem
{
    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g)
    {
        if (mapChipData_ is not { } data) return;
        Pos pos = ChipPlaceSystem.GetToolPosition(world_, endLocation_, data);
        int y = pos.y;
        ChipPlaceSystem.StandOnGround(g, world_, pos.x, pos.y);
        // A hall that merely lies below the tool at first shows no panel. stepZ is taken off the
        // panel's end because it's added again for DrawButtons: below a panel that ends at 200 the
        // buttons start at 205, unless KeepAboveBars moves them.
        if (hasPointed_ && data.category == MapChipData.CATEGORY_TOWN_HALL && GetChip(endLocation_.x, endLocation_.y) is { } townHall)
        {
            Pos foot = AppData.ToScreenPos(townHall, offsetsByCamera: true);
            foot = AppData.ToViewPos(foot.x, foot.y);
            // The buttons stand below the panel, as far as the bars leave them room.
            y = ChipPlaceSystem.KeepAboveBars(world_, pos.x, Math.Max(y, DrawConditionsOfTownHallDestruction(g, foot.x, foot.y, townHall) - map_.stepZ));
        }
        DrawButtons(g, pos.x, y + map_.stepZ + 5);
        g.LeaveGround();
        DrawPopup(g);
    }

    private void DrawButtons(Graphics g, int x, int y)
    {
        ChipPlaceSystem.DrawToolButton(g, x - 51, y, 2, GameView.KEYID_SOFT3);
        ChipPlaceSystem.DrawTick(g, x, y, CanDestruct(), isRangeMode ? ChipPlaceSystem.ToHere : BeginsRange() ? ChipPlaceSystem.FromHere : "Demolish");
    }

    private void DrawPopup(Graphics g)
    {
        string text = Language.LT(isRangeMode ? "どこまで撤去しますか?" : "何を撤去しますか?");
        if (CanDestruct()) text += "<br>" + NameWhatGoes();
        // This tool takes only single things out of a house.
        else if (LandSystem.GetLandHits(world_, endLocation_.x, endLocation_.y) is { land: { isHouseSetupFinished: true } or { isNonOwner: true } })
            text += "<br>" + Language.LT("To clear a whole plot, close<br>this and touch the plot.");
        SubForm.DrawAssistPopup(g, popupFrame_, text);
    }

    /// <summary>
    /// The names of what the tool would demolish here. A tree goes along with the ground on which it stands. The tree is named first, as that is what the
    /// player sees.
    /// </summary>
    internal string NameWhatGoes()
    {
        string name = mapChipData_!.name;
        foreach (Vector2D<int> cell in GetRange())
            if (MaterialSystem.GetNature(GetChip(cell.x, cell.y)) is { hasImage: true } nature
                && TerrainData.FindNatureName(nature.image.texId) is { } standing) return standing + ", " + name;
        return name;
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        if (mapChipData_ == null) return;
        ChipPlaceSystem.DrawInCells(g, world_, GetRange(), (_, x, y, chip) => DrawMark(g, x, y, chip));
    }

    private void DrawMark(Graphics g, int x, int y, Entity? chip)
    {
        if (chip is not { isDestroyed: false, hasMapChip: true }) return;
        // A chip that stands on another is marked at the height of its parent, not its own.
        y -= (chip.cell.parent is { hasMapChip: true } parent ? parent : chip).mapChip.data.height;
        bool possible = CheckDestruct(world_, chip.cell.xi, chip.cell.yi, toast: false);
        if (possible)
        {
            // The glow swings between 128 and 192 once in 36 frames, as each frame adds 10
            // degrees: 160 at frame 0, 192 at frame 9, 128 at frame 27.
            int strength = (int)((MathF.Sin(frame_ * 10 * MathF.PI / 180) + 1) * 0.5f * 64) + 128;
            g.PushRenderMode(Graphics.OP_ADD, strength, 255);
            CellMark.Draw(g, x, y, isRangeMode && IsInFirstUnit(chip.cell.xi, chip.cell.yi) ? CellMark.First : CellMark.Taken);
            g.PopRenderMode();
        }
        // A single chip keeps its outline even when it can't go; in a range such cells stay
        // unmarked.
        if (possible || !isRangeMode) CellMark.Draw(g, x, y, CellMark.Outline);
    }

    private bool IsInFirstUnit(int x, int y)
    {
        MapChipData data = mapChipData_!;
        return IsIn(x, startLocation_.x, endLocation_.x, data.sizeWidth * data.unitWidth)
            && IsIn(y, startLocation_.y, endLocation_.y, data.sizeHeight * data.unitHeight);

        // The first unit reaches from the start towards the end. With start 5 and size 2 it's 5
        // and 6 when end is 8, but 4 and 5 when end is 2.
        static bool IsIn(int v, int start, int end, int size) => end >= start ? v >= start && v < start + size : v > start - size && v <= start;
    }
}
