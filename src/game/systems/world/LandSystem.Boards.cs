/*
 * Draws touch boards over plots that wait to be given away or to get an entrance, and handles the
 * touches on them. Each board's value joins a kind in the high bits with the plot's id in the low
 * 16 bits, and OnButtonTouch takes the two apart again. Touches on the map go to OnCameraTouch
 * instead, which keeps currentLand and lastSelectLand and hangs a short-lived info button on a
 * furnished plot. That button opens a menu about lastSelectLand. Plots can be destroyed while
 * these fields still point at them, so readers test them for life first.
 */
using game.ui;

namespace ecs;

// Boards over plots that wait for the player, and what touches on them do.
public sealed partial class LandSystem
{
    /// <summary>
    /// The info button's lifetime. Touching the plot again, or watching it, sets the count back to
    /// this value.
    /// </summary>
    private const int BUTTON_HIDE_FRAME = 600;
    /// <summary>
    /// SecondBoard is one less than BoardHeight, so the borders of two stacked boards overlap by
    /// one pixel.
    /// </summary>
    private const int BoardWidth = 102, BoardHeight = 30, SecondBoard = 29;
    /// <summary>What the buttons at the lower edge take of the screen.</summary>
    private const int ButtonsHeight = 40;
    private const int DrawsWidth = 64;

    /// <summary>The plot under the cursor.</summary>
    private Entity? currentLand;
    /// <summary>The last plot that was under the cursor; menus act on it.</summary>
    private Entity? lastSelectLand;
    private Entity? infoButton;

    /// <summary>
    /// May return null, or a plot that has since been destroyed, as DestroyLastSelectedLand leaves
    /// this field as it was.
    /// </summary>
    public Entity? GetLastSelectLand() => lastSelectLand;

    public static bool IsLandInView(World world, Entity land)
    {
        MapComponent map = world.map;
        PositionComponent camera = world.camera.position;
        GameForm screen = apdat_.frmGame;
        LandComponent l = land.land;
        // The plot's first cell gives the corner from which its picture spreads both ways: height
        // steps to the left and width steps to the right. A plot 3 wide and 2 high begins 2 stepX
        // left of the corner and is 5 stepX wide.
        Vector2D<int> corner = Coordinate.CellLocationToIsometric(l.xi, l.yi, map.stepX, map.stepZ);
        return LumetMath.CheckHitRect(corner.x - l.height * map.stepX, corner.y, (l.width + l.height) * map.stepX, l.height * map.stepZ,
            (int)camera.x, (int)camera.y, screen.GetGameWidth(), screen.GetGameHeight());
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        PositionComponent camera = world_.camera.position;
        foreach (Entity e in lands_)
        {
            LandComponent land = e.land;
            if (!land.Check(Land.FLAG_GIVE | Land.FLAG_PLACE_ENTRANCE) || !IsLandInView(world_, e)) continue;
            Vector2D<int> center = Coordinate.CellLocationToIsometric(land.xi + land.width / 2, land.yi + land.height / 2, map_.stepX, map_.stepZ);
            // 51 is half of BoardWidth and 30 is BoardHeight, so the first board is centred on the
            // plot's middle and its lower edge lies one stepZ above it.
            int x = center.x - (int)camera.x - 51, y = center.y - (int)camera.y - 30 - map_.stepZ;
            bool isFree = land.Check(Land.FLAG_GIVE);
            // A free plot shows two boards, which makes 30 + 29 = 59 pixels. The lower limit
            // depends on the column, so it's asked for at the board's centre.
            int height = BoardHeight + (isFree ? SecondBoard : 0), lowest = GetLowest(x + BoardWidth / 2);
            if (y + height > lowest)
            {
                // Where the buttons at the lower edge would cover the boards, these stand on the plot's upper corner, as long as that's in sight.
                y = Coordinate.CellLocationToIsometric(land.xi, land.yi, map_.stepX, map_.stepZ).y - (int)camera.y - height;
                // Even on the upper corner the boards would be covered, so this plot gets none for
                // now.
                if (y + height > lowest) continue;
            }
            if (isFree)
            {
                // The id is joined by OR and cut out again with 0xFFFF, so ids must stay below
                // 65536 or they would spill into the kind.
                DrawLandBoard(g, GameView.VALUE_LAND_GIVE | land.id, x, y, Language.LT("土地を与える"));
                DrawLandBoard(g, GameView.VALUE_UNASSIGNED_LAND_DESTRUCT | land.id, x, y + SecondBoard, Language.LT("撤去する"));
            }
            if (land.Check(Land.FLAG_PLACE_ENTRANCE))
                DrawLandBoard(g, GameView.VALUE_LAND_PLACE_ENTRANCE | land.id, x, y, Language.LT("玄関を建てる"));
        }
    }

    /// <summary>The y in the map's picture at which the buttons at the lower edge of the screen begin.</summary>
    private int GetLowest(int x)
    {
        // Buttons are measured in screen pixels and the map in its own, with scale_ in percent
        // between them. At scale 150 an x of 200 is looked up at 300, and a result of 560 goes
        // back as 373.
        int scale = apdat_.frmGame.scale_, at = x * scale / 100;
        // In a wide view there are no buttons between the draws at the left edge and the row in the middle, only bars.
        bool isBesideButtons = view_.GetGameWidth() > 2 * InfoSystem.BarsWidth && at - BoardWidth * scale / 200 > DrawsWidth && at < InfoSystem.BarsWidth;
        // ButtonsHeight is subtracted before scaling back, as it's in screen pixels too.
        return (world_.GetSystem<InfoSystem>().GetButtonsBottom(at) - (isBesideButtons ? 0 : ButtonsHeight)) * 100 / scale;
    }

    private void DrawLandBoard(Graphics g, int value, int x, int y, string text)
    {
        // A board outside the screen is left out before it can reserve room among the signs.
        if (!apdat_.IsInOffscreen(x, y, BoardWidth, BoardHeight)) return;
        // The room is given by the middle of the board's lower edge, hence 51 to the right and 30
        // down from its upper left corner.
        world_.GetSystem<FacilitySystem>().Signs.Reserve(x + BoardWidth / 2, y + BoardHeight, BoardWidth, BoardHeight);
        apdat_.resGame2.DrawTouchButton(g, GameView.ID_BUTTON, x, y, ResGame2.LandBoard, 0, value, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, dynamic: true);
        g.SetColor(AppData.ColorBlack);
        g.DrawText(text, x + 23, y + 14, 76, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
    }

    /// <summary>
    /// Runs for both touch down and drag, so it's called again and again over the same plot.
    /// CursorLeaveLand is sent only when the cursor reaches ground without a plot; going straight
    /// to another plot sends just CursorEnterLand.
    /// </summary>
    private void OnCameraTouch(Vector2D<int> pos)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(pos.x, pos.y, map_.stepX, map_.stepZ);
        Entity? land = SearchLand(cell.x, cell.y);
        if (land == null)
        {
            if (currentLand == null) return;
            world_.Send(EventType.CursorLeaveLand, currentLand);
            RemoveInfoButton();
            currentLand = null;
            return;
        }
        if (currentLand != land)
        {
            RemoveInfoButton();
            world_.Send(EventType.CursorEnterLand, land);
        }
        // A living button only has its time restarted, so dragging over the plot doesn't pile up
        // buttons.
        if (!world_.systemManager.isPause && apdat_.frmGame.MeansPlace)
        {
            if (infoButton.IsNullOrDestroyed()) PlaceInfoButton(land.land);
            else infoButton.garbage.frame = BUTTON_HIDE_FRAME;
        }
        // Set last, because the comparison above needs the former plot. Handlers of
        // CursorEnterLand therefore still see the former one in GetLastSelectLand.
        currentLand = lastSelectLand = land;
    }

    /// <summary>While a tool is in hand, its own buttons may lie where the plot's button is.</summary>
    public override void OnPause() => RemoveInfoButton();

    private void RemoveInfoButton()
    {
        // The field keeps its reference after the button is gone, so it must be tested for life
        // and not just for null.
        if (infoButton.IsAlive()) infoButton.Destroy();
    }

    /// <summary>Whether the mouse rests on the plot, or the focus frame on the plot's button. The button then stays.</summary>
    private bool IsWatched()
    {
        // With keys there's no cursor to go by, so only the focus on the info button counts. Its
        // key is built from the same id and value that PlaceInfoButton uses.
        if (GameView.IsPlayedWithKeys) return view_.FocusKey == TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_BUTTON | 1);
        (int x, int y) = apdat_.frmGame.MousePlace;
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(x, y, map_.stepX, map_.stepZ);
        // The plot may have been destroyed since the last touch, so it's tested before its
        // component is read.
        return currentLand.IsAlive() && Contains(currentLand.land, cell.x, cell.y);
    }

    private void PlaceInfoButton(LandComponent land)
    {
        // The button hangs on the chip in the plot's last cell: for a plot at (4, 6) of 3 by 3
        // cells that's (6, 8). OpenLandMenu later finds the plot again through this parent.
        Entity? corner = MapSystem.GetMapChip(map_, land.xi + land.width - 1, land.yi + land.height - 1, building: true);
        // No button appears before the house is furnished, nor while something is being built on
        // that corner.
        if (corner.IsNullOrDestroyed() || corner.hasConstruction || !land.isHouseSetupFinished) return;
        infoButton = world_.CreateButton(
            0, 0, AppData.RSRES_GAME2, ResGame2.ToolButtons, 1, GameView.ID_BUTTON, GameView.VALUE_BUTTON | 1, parent: corner, offsetX: -12, offsetY: -12)
            .AddGarbage(BUTTON_HIDE_FRAME);
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }) return;
        // The low 16 bits are the plot's id, the rest is the kind: VALUE_LAND_GIVE | 7 yields 7
        // here and VALUE_LAND_GIVE in the switch. The kinds must keep their low 16 bits clear for
        // this.
        int id = value & 0xFFFF;
        switch (value & ~0xFFFF)
        {
            // Here 1 isn't a plot's id but the mark of the info button. The plot is found through
            // the button entity instead.
            case GameView.VALUE_BUTTON when id == 1 && entity.IsAlive(): OpenLandMenu(entity); break;
            case GameView.VALUE_LAND_GIVE: GiveLand(SearchLand(id)); break;
            case GameView.VALUE_LAND_PLACE_ENTRANCE when SearchLand(id) is { } land:
                world_.GetSystem<TownSystem>().SetCurrentTown(FindTown(land));
                ChangeToEntranceBuildState(land);
                break;
            case GameView.VALUE_UNASSIGNED_LAND_DESTRUCT when SearchLand(id) is { isDestroyed: false } land:
                apdat_.Push(SubForm.MakeDialog(
                    land.land.isHouseSetupFinished ? "土地を撤去しますか?" : "Clear this plot? It goes back into<br>stock, but what it cost is lost.", "いいえ\tはい", method: result =>
                {
                    // The answer comes later, when the plot may already be gone; DestroyLand then
                    // does nothing.
                    if (result == SubForm.Yes) DestroyLand(land);
                }));
                break;
        }
    }

    private void GiveLand(Entity? land)
    {
        if (land.IsNullOrDestroyed()) return;
        TownSystem towns = world_.GetSystem<TownSystem>();
        // A single cell outside the town's ground is enough to refuse the whole plot.
        foreach (Vector2D<int> cell in EnumerateCells(land.land))
            if (towns.IsOutOfTownTerritory(cell.x, cell.y))
            {
                Toast.Add(Language.LT("街の領域外です"));
                return;
            }
        towns.SetCurrentTown(FindTown(land));
        apdat_.Push(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_LAND_GIVE, land));
    }

    private void OpenLandMenu(Entity button)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        Entity? chip = button.button.parent;
        // Without a living parent chip there's no town to show, and lastSelectLand stays as the
        // last touch left it.
        Entity? town = chip.IsAlive() ? towns.FindGroundOwner(chip.cell.xi, chip.cell.yi) : null;
        towns.SetCurrentTown(town);
        // The plot is looked for here, as a loaded game may show the button before any plot has been under the cursor.
        if (chip.IsAlive() && SearchLand(chip.cell.xi, chip.cell.yi) is { } land) lastSelectLand = land;
        apdat_.Push(SubForm.CreateSubMenu((int)button.position.x + 25, (int)button.position.y - 12, blur: false, showNewsBanner: false,
            (g, dx, dy) => DrawLandInfo(g, dx, dy, town),
            SubMenuIds.LandInfoMenuList));
    }

    private void DrawLandInfo(Graphics g, int dx, int dy, Entity? town)
    {
        // This runs while the menu is drawn, and the plot can vanish in the meantime; nothing is
        // drawn then.
        if (lastSelectLand.IsNullOrDestroyed()) return;
        world_.GetSystem<TownSystem>().SetCurrentTown(town);
        const int right = Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP;
        g.PushFont(10);
        g.SetColor(AppData.ColorBlack);
        if (town.IsAlive()) g.DrawString(town.town.name, dx + 4, dy + 4);
        g.DrawString(lastSelectLand.land.houseData.name, dx + 155, dy + 4, right);
        if (lastSelectLand.land.owner is { isDestroyed: false } owner)
        {
            g.DrawString(owner.human.jobName, dx + 4, dy + 18);
            g.DrawString(Language.LT("<0>さん", owner.human.name), dx + 155, dy + 18, right);
        }
        g.PopFont();
    }

    /// <summary>Lets the player build an entrance on a plot.</summary>
    public static void ChangeToEntranceBuildState(Entity land)
    {
        ChipPlaceSystem tool = land.world.GetSystem<ChipPlaceSystem>();
        tool.SetMapChipData(MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE));
        tool.specifiedLand = land;
        apdat_.frmGame.ChangeState(GameForm.STATE_BUILD);
        MapCursor.ShowFully(land.world, new(land.land.xi, land.land.yi, land.land.width, land.land.height));
    }

    public void DestroyLastSelectedLand()
    {
        // With no plot, or one already destroyed, the call ends here and the selection and button
        // stay.
        if (!DestroyLand(lastSelectLand)) return;
        currentLand = null;
        RemoveInfoButton();
    }

    // Offered, but not used by this game.

    public static IEnumerable<Entity> GetLandsInView(World world)
    {
        foreach (Entity land in world.GetSubSet(ComponentType.Land))
            if (IsLandInView(world, land)) yield return land;
    }
}
