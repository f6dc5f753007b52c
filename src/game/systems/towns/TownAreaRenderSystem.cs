/*
 * Marks the reach of a touched chip that widens a town, and puts a staff or move button on a
 * touched facility. Init subscribes two handlers: OnCameraTouchClick sets the focus chip and its
 * countdown and creates the button, and OnButtonTouch opens the staff form or starts the replace
 * state. Update runs the countdown and DrawDynamic only reads it, so focusEntity_ and frame_ are
 * what the touch and the drawing share.
 */
using resource;

namespace ecs;

/// <summary>Shows how far a touched chip widens its town, and offers to staff or move a touched facility.</summary>
public sealed class TownAreaRenderSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    /// <summary>
    /// Times the marked area and is handed to AddGarbage for the buttons too, so a change here
    /// affects both.
    /// </summary>
    private const int HIDE_AREA_FRAME = 60;
    /// <summary>
    /// OnPause and OnButtonTouch know the buttons by exactly these two values; a further button
    /// must be added in both.
    /// </summary>
    private const int StaffButton = GameView.VALUE_BUTTON | ButtonIds.Assign, MoveButton = GameView.VALUE_BUTTON | ButtonIds.Replace;

    [NotSerialized] private Entity? focusEntity_;
    [NotSerialized] private int frame_;

    public void Init(World world)
    {
        world.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
        world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // A touch sets 60: sixty updates bring it to 0, and the next one lets go of the chip.
        if (frame_ > 0) frame_--;
        else focusEntity_ = null;
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        // The chip may have been destroyed since the touch, while the countdown still runs.
        if (frame_ < 1 || focusEntity_.IsNullOrDestroyed() || apdat_.frmGame_?.IsCaptureState() == true) return;
        Rect area = TownSystem.GetTownAreaExpansionRect(focusEntity_);
        DrawArea(g, area.x, area.y, area.width, area.height, world_.map.stepX, world_.map.stepZ);
    }

    /// <summary>Marks a rectangle of cells, its border more strongly.</summary>
    public void DrawArea(Graphics g, int xi, int yi, int width, int height, int stepX, int stepZ)
    {
        // The border uses frame 1, the inside frame 0. The inside is one cell smaller on each
        // side: of 6 by 5 cells, 4 by 3 remain, starting at xi + 1, yi + 1.
        foreach (Vector2D<int> cell in CellUtil.GetRect(xi, yi, width, height))
            DrawCell(g, cell, stepX, stepZ, 1);
        foreach (Vector2D<int> cell in CellUtil.EnumerateRange(xi + 1, yi + 1, width - 2, height - 2, Direction.DOWN))
            DrawCell(g, cell, stepX, stepZ, 0);
    }

    private void DrawCell(Graphics g, Vector2D<int> cell, int stepX, int stepZ, int frame)
    {
        PositionComponent camera = world_.camera.position;
        Vector2D<int> iso = Coordinate.CellLocationToIsometric(cell.x, cell.y, stepX, stepZ);
        // The camera is cut to whole pixels by itself, so every cell shifts by the same amount.
        apdat_.resGame2.DrawSeb(g, iso.x - (int)camera.x, iso.y - (int)camera.y, AppData.RESGAME_SEB_TOWN_AREA_FRAME, frame);
    }

    public Entity CreateStaffSettingButton(Entity facility) => CreateButton(
        facility, AppData.RSRES_GAME, ResGame.StaffButton, 0, StaffButton, -14, 13);

    /// <summary>
    /// The facility becomes the button's parent, which is how OnButtonTouch finds it again.
    /// </summary>
    private Entity CreateButton(Entity facility, int res, int seb, int frame, int value, int offsetX, int offsetY) => world_.CreateButton(
        0, 0, res, seb, frame, GameView.ID_BUTTON, value, dynamic: true, parent: facility, offsetX: offsetX, offsetY: offsetY,
        uniqueValue: true)
        .AddGarbage(HIDE_AREA_FRAME);

    /// <summary>When a tool is taken up, the buttons of touched facilities vanish: the tool's own buttons may lie there.</summary>
    public override void OnPause() => world_.DestroyEntities(
        Array.FindAll(world_.GetSubSet(ComponentType.Button).entities.ToArray(), e => e.button.value is StaffButton or MoveButton));

    private void OnCameraTouchClick(Vector2D<int> position)
    {
        if (MapSystem.FindTouched(world_, position.x, position.y) is not { isDestroyed: false, hasMapChip: true } chip)
            return;
        FacilityData data = chip.mapChip.data.facilityData;
        // This comes before the checks for a facility and for a pause, so a chip is marked even
        // where no button may appear.
        if (data.validRange > 0 && data.Check(FacilityData.FLAG_TOWN_AREA_EXPAND))
        {
            focusEntity_ = chip;
            frame_ = HIDE_AREA_FRAME;
        }
        if (!chip.hasFacility || world_.systemManager.isPause) return;
        if (data.Check(FacilityData.FLAG_ASSIGNABLE))
        {
            // An assignable facility with research under way gets no button at all, as the move
            // button belongs to the outer condition.
            if (!world_.GetSystem<ResearchSystem>().IsRunningResearch(chip)) CreateStaffSettingButton(chip);
        }
        else if (ChipReplaceSystem.CanReplace(chip))
            CreateButton(chip, AppData.RSRES_GAME2, ResGame2.ToolButtons, 4, MoveButton, -14, 16);
    }

    private void OnButtonTouch(TouchEvent e, Entity? button)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }
            || value is not (StaffButton or MoveButton)
            || button?.button?.parent is not { isDestroyed: false } facility)
            return;
        bool moves = value == MoveButton;
        // A refused move ends here, before the current town is changed.
        if (moves && !CanMove(facility)) return;
        // UsePoint takes everything but stamina from the current town, so the facility's own town
        // has to be chosen first.
        if (facility.facility?.belongTown is { isDestroyed: false } town)
            world_.GetSystem<TownSystem>().SetCurrentTown(town);
        if (!moves)
        {
            apdat_.Show(SubForm.CreateStaffAssignForm(facility));
            return;
        }
        world_.GetSystem<ChipReplaceSystem>().SetSrcFacility(facility);
        apdat_.frmGame_?.ChangeState(GameForm.STATE_REPLACE);
    }

    private bool CanMove(Entity facility) => world_.GetSystem<AreaSystem>().IsWon(facility.mapChip.data);
}
