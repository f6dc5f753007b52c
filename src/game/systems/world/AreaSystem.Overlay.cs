using Index = lumet.tarn.math.Index;

namespace ecs;

// Labels with the levels of areas that lie under smoke, and signs over treasure chests that the player can open.
public sealed partial class AreaSystem
{
    internal const int TreasureValue = 22;
    private const int SignWidth = 102, SignMargin = 8;

    public override void OnEnabled()
    {
        base.OnEnabled();
        world_.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
        world_.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
    }

    public override void OnDisabled()
    {
        world_.RemoveEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
        world_.RemoveEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
        base.OnDisabled();
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (frame_ < 0 || ++frame_ < HIDE_BALLOON_FRAME) return;
        frame_ = -1;
        touchedHide_ = null;
    }

    public bool NeedsDrawDynamic() => enabled_;

    /// <summary>Makes a label or sign bob: up by a pixel for ten frames, down again for ten.</summary>
    private static int Bob(int frame) => frame / 10 % 2;

    public void DrawDynamic(Graphics g)
    {
        if (!world_.systemManager.isPause) DrawTreasures(g);
        if (world_.GetSystem<DispatchAreaSelectSystem>().enabled) DrawClosedAreas(g);
        else if (touchedHide_ is { isDestroyed: false } hide && GetArea(hide.cell.xi, hide.cell.yi) is { isDestroyed: false } area)
        {
            Pos pos = AppData.ToScreenPos(hide, offsetsByCamera: true);
            DrawLabel(g, pos.x, pos.y + Bob(frame_), area);
        }
    }

    private void DrawTreasures(Graphics g)
    {
        foreach (Entity chest in world_.GetSubSet(ComponentType.Treasure))
        {
            if (!IsForPlayer(chest)) continue;
            Pos pos = AppData.ToScreenPos(chest, offsetsByCamera: true);
            if (!apdat_.IsInOffscreen(pos.x - 25, pos.y - 40, 50, 46)) continue;
            int[] args = [AppData.RSRES_GAME, ResGame.ReadyButton, 0, 0, (int)chest.id, (int)(chest.id >> 32)];
            apdat_.resGame.DrawTouchButton(
                g, GameView.ID_BUTTON, pos.x, pos.y - 40 + Bob(loopCounter_), ResGame.ReadyButton, 0, TreasureValue,
                Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM,
                dynamic: true, option: TouchOption.Create(args).Margin(5, 5, 5, 5), resize: false);
        }
    }

    private void DrawClosedAreas(Graphics g)
    {
        MapComponent map = world_.map;
        for (int row = 0; row < areaRowsNum; row++)
            for (int column = 0; column < areaColsNum; column++)
            {
                Entity? area = Areas[row][column];
                if (area.IsNullOrDestroyed() || area.area.state != AreaData.STATE_CLOSED) continue;
                Location center = GetCenter(new Index(column, row));
                Pos pos = AppData.ToScreenPos(world_, center.x - 1, center.y - 1, map.stepX, map.stepZ);
                // While the player chooses where to explore, the label that the tool's box would cover is left out: the box tells the area's level, too.
                if (apdat_.IsInOffscreen(pos.x, pos.y - 30, 102, 30) && !world_.GetSystem<DispatchAreaSelectSystem>().Hides(pos.x, pos.y - 47))
                    DrawLabel(g, pos.x, pos.y + Bob(frame_), area);
            }
    }

    /// <summary>The sign is as wide as its words.</summary>
    private static void DrawLabel(Graphics g, int x, int y, Entity area)
    {
        string text = Language.LT("Lv.<0>", area.area.data.level) + " " + Language.LT("未開拓地");
        g.PushFont(10);
        int longer = Math.Clamp(g.StringWidth(text) + 2 * SignMargin - SignWidth, 0, SignWidth - 2 * SignMargin);
        apdat_.resGame.DrawSeb(g, x + longer / 2, y - 30, ResGame.AreaLabel);
        // A second picture of the sign, cut off, lengthens it to the left.
        if (longer > 0)
            apdat_.resGame.seb[ResGame.AreaLabel].DrawRepeatLayer(g, x + longer / 2 - longer, y - 30, longer + SignMargin, height: -1, frame: 0, layer: 0);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(text, x, y - 47, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
    }

    private void OnCameraTouchClick(Vector2D<int> pos)
    {
        touchedHide_ = null;
        // While a tool is in hand, a touch on the smoke chooses a place: the player needs no explanation.
        if (apdat_.frmGame.state_ != GameForm.STATE_MAIN) return;
        var cell = Coordinate.IsometricToCellLocation(pos.x, pos.y, world_.map.stepX, world_.map.stepZ);
        if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true) is not { isDestroyed: false, hasMapChip: true } chip) return;
        touchedHide_ = chip.mapChip.data.type == MapChipData.TYPE_HIDE ? chip : FindSmoke(chip);
        if (touchedHide_ == null) return;
        frame_ = 0;
        if (GetArea(cell.x, cell.y) is { isDestroyed: false } area)
        {
            InfoSystem info = world_.GetSystem<InfoSystem>();
            info.AddPopupBar(info.CreateAssistCommentBar(area.area.data.comment));
            world_.GetSystem<DispatchSystem>().TellWayTo(touchedHide_.cell.xi, touchedHide_.cell.yi);
        }
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: TreasureValue, option.args: { } args } }) return;
        if (world_.GetEntity(BitUtil.Join(args[5], args[4])) is { isDestroyed: false } chest) OpenChest(chest);
    }

    /// <summary>Whether the player can open a chest by touching the sign over it.</summary>
    internal static bool IsForPlayer(Entity chest) => IsSpecialTreasure(chest) && chest.treasure.isOpenable;

    /// <summary>Whether a chest waits for an explorer: what a district hides is opened once somebody has found it.</summary>
    internal static bool AwaitsExplorer(Entity chest) => IsSpecialTreasure(chest) && !chest.treasure.isOpenable;

    internal void OpenChest(Entity chest)
    {
        apdat_.Push(SubForm.CreateTreasureBoxOpen(chest.treasure.data.name, chest.treasure.data.LotContents()));
        world_.CreateEffect(chest.position.x, chest.position.y + 20, chest.position.z, ResEffect.Images.Puff);
        chest.Destroy();
    }
}
