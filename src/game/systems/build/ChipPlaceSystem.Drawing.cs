using model.resident;

namespace ecs;

// The tool's controls beside the chip, and the assistant's explanation. Other tools use some of them too.
public sealed partial class ChipPlaceSystem
{
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    /// <summary>
    /// The room that a tool's controls need downwards and to each side, and the room kept free for the shortcuts below them and for the bars at the top, all in
    /// dots.
    /// </summary>
    private const int ControlsHeight = 94, ControlsSide = 54, ShortcutsRoom = 16, TopBars = 48;
    /// <summary>Where the key that presses a tool's button is drawn: at the button's lower right.</summary>
    private const int ToolKeyX = 21, ToolKeyY = 20;
    /// <summary>Where the word below the tick is drawn, and how far beside and below the tick a touch counts, so that the word is part of it.</summary>
    private const int DeedY = 28, DeedSide = 10, DeedHeight = 11;
    /// <summary>The number left in stock is drawn so many dots, and a cell's height, below the position of the tool's controls.</summary>
    internal const int StockY = 45;

    public bool NeedsDraw() => enabled_ && mapChipData_ != null;

    /// <summary>Where the controls of a tool are on the screen: below the lower right cell of what it holds, or beside it if there's no room.</summary>
    internal static Pos GetToolPosition(World world, Vector2D<int> origin, MapChipData data) =>
        GetToolPosition(world, new Plot(origin.x, origin.y, data.sizeWidth, data.sizeHeight));

    /// <param name="row">For a tool that lays a row: the way to the row's other end, in cells. The controls don't cover the row.</param>
    /// <param name="height">
    /// For a tool that marks an area: the height of the controls. If there's room, they stand above what the tool holds, unless the area reaches up from there.
    /// </param>
    private static Pos GetToolPosition(World world, Plot held, (int X, int Y) row = default, int height = 0)
    {
        Vector2D<int> corner = Coordinate.CellLocationToIsometric(held.X + held.Width - 1, held.Y + held.Height - 1, world.map.stepX, world.map.stepZ);
        PositionComponent camera = world.camera.position;
        int scale = apdat_.frmGame.scale_, right = Math.Max(view_.GetGameWidth() - ControlsSide, ControlsSide);
        int x = Math.Clamp((corner.x - (int)camera.x) * scale / 100, ControlsSide, right), y = (corner.y - (int)camera.y) * scale / 100;
        int reachable = KeepAboveBars(world, x, y);
        if (height > 0 && row.X + row.Y >= 0 && y - height > TopBars) return new Pos(x, Math.Min(reachable, y - height));
        if (reachable == y && row.X + row.Y <= 0) return new Pos(x, y);
        int aside = (held.Width + held.Height) * world.map.stepX / 2 * scale / 100 + ControlsSide;
        if (row.X > row.Y) aside = -aside;
        return new Pos(FindPlace(x + aside) ?? FindPlace(x - aside) ?? x, reachable);

        // At the edge of the view the controls may come a little nearer to what the tool holds.
        int? FindPlace(int wanted) =>
            Math.Clamp(wanted, ControlsSide, right) is var place && Math.Abs(place - wanted) <= world.map.stepX ? place : null;
    }

    /// <summary>A tool that is held low on the screen keeps its buttons in reach.</summary>
    internal static int KeepAboveBars(World world, int x, int y) => Math.Min(y, GetLowest(world, x));

    /// <summary>How low a tool's controls can stand: lower where neither the assistant nor the button that closes the tool is in their way.</summary>
    private static int GetLowest(World world, int x)
    {
        InfoSystem info = world.GetSystem<InfoSystem>();
        int free = Math.Min(info.GetTopY(Math.Max(x - ControlsSide, 0)), info.GetTopY(x + ControlsSide));
        return Math.Max(free - ShortcutsRoom, info.GetTopY()) - ControlsHeight;
    }

    /// <summary>A tool's controls move with the ground, as far as the bars and the sides of the screen let them.</summary>
    internal static void StandOnGround(Graphics g, World world, int x, int y, int side = ControlsSide) =>
        g.StandOnGround(x, y, (side, int.MinValue, Math.Max(view_.GetGameWidth() - (long)side, side), GetLowest(world, x)));

    /// <summary>Cells where the same chip lies already are left out: whoever makes a plaza larger doesn't pay again for its stones.</summary>
    private List<Vector2D<int>> GetFreeRange() => GetRange().FindAll(cell => CheckPlace(world_, cell.x, cell.y, dir_, mapChipData_)
        && !(isRangeMode_ && MapSystem.GetMapChip(world_, cell, building: true)?.mapChip.data == mapChipData_));

    public void Draw(Graphics g)
    {
        MapChipData data = mapChipData_!;
        // Each piece of a plot's fence can be touched, so the controls stand beside the whole plot.
        Pos pos = FollowsFence && !GameView.IsPlayedWithKeys && specifiedLand!.land is var land
            ? GetToolPosition(world_, new Plot(land.xi, land.yi, land.width, land.height))
            : GetToolPosition(world_, new Plot(endLocation_.x, endLocation_.y, data.sizeWidth, data.sizeHeight),
                isRangeMode_ ? (startLocation_.x - endLocation_.x, startLocation_.y - endLocation_.y) : default,
                !data.Check(MapChipData.FLAG_RANGE_SELECT) ? 0 : data.facilityData.infiniteStock ? ControlsHeight - ShortcutsRoom : ControlsHeight);
        StandOnGround(g, world_, pos.x, pos.y);
        if (isConfirmMode)
        {
            apdat_.resGame.DrawSebAnchor(g, pos.x, pos.y, ResGame.PlaceQuestion, Graphics.ANCHOR_CENTER);
            g.SetColor(AppData.ColorBlack);
            g.DrawString(Language.LT("この位置でいいですか"), pos.x, pos.y + 9, Center);
        }
        else
            SubForm.DrawChipCost(g, pos.x, pos.y + map_.stepZ / 2 + 12, IsDragChip(data) ? GetFreeRange().Count : 1, data,
                Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
        DrawButtons(g, pos.x, pos.y + map_.stepZ + 5);
        DrawStock(g, pos.x, pos.y + map_.stepZ + StockY);
        // If the place already has this chip, a second touch would build nothing, so the player isn't told to touch again.
        bool isSingle = isRangeMode_ && GetRange().Count == data.unitWidth * data.unitHeight && GetFreeRange().Count > 0;
        // After the first touch a row has a single piece, which looks as if it were built already. So the player is told that it takes another touch.
        if (isSingle)
            FukidashiSystem.DrawFukidashi(
                g, pos.x, pos.y + map_.stepZ + 3 + popupFrame_ / 10 % 2, Language.LT("Just one? Touch again."), AppData.ColorBlack, 10);
        DrawHouseOwnerInfo(g, pos.x, pos.y + 72);
        g.LeaveGround();
        if (data.category == MapChipData.CATEGORY_SIGNBOARD) PointToHall(g);
        DrawBuildInfo(g, world_, 0, 0);
        DrawPopup(g, world_, endLocation_.x, endLocation_.y, data, popupFrame_, isRangeMode_,
            popupFrame_ - placedFrame_ < PraiseFrames && !isRangeMode_ && !(NeedsFreeBuilders(data) && !HasRoomForSite(world_)) ? OneMore
                : FindObstacle() ?? FindPassedObstacle(),
            isLong: isRangeMode_ && !isSingle);
    }

    private void DrawButtons(Graphics g, int x, int y)
    {
        MapChipData data = mapChipData_!;
        bool placable = CheckStock(1, data) && CheckPlace(GetFreeRange())
            && (data.category != MapChipData.CATEGORY_TOWN_HALL || CheckTownHallRing(data, endLocation_));
        DrawButtons(g, x, y, placable, data.rotation != MapChipData.ROTATION_NONE,
            IsDragChip(data) ? isRangeMode_ ? ToHere : FromHere : data.category == MapChipData.CATEGORY_TOWN_HALL && !isConfirmMode ? "Place" : "Build");
    }

    /// <summary>Cancel, place and turn. What isn't possible now is drawn pale.</summary>
    public static void DrawButtons(Graphics g, int x, int y, bool placable, bool rotatable, string deed)
    {
        DrawToolButton(g, x - 51, y, 2, GameView.KEYID_SOFT3);
        DrawTick(g, x, y, placable, deed);
        DrawToolButton(g, x + 27, y, 3, GameView.KEYID_USER1, rotatable);
    }

    /// <summary>The words on the button that begins a line or an area, and on the one that ends it.</summary>
    internal const string FromHere = "From here", ToHere = "To here";

    /// <summary>The button for the next step, which it names.</summary>
    internal static void DrawTick(Graphics g, int x, int y, bool available, string deed)
    {
        // The word is touched like the tick itself. Otherwise the touch would go to the ground, and the plan would jump there.
        DrawToolButton(g, x - 12, y, 0, GameView.KEYID_SELECT, available, available ? TouchOption.Create().Margin(DeedSide, DeedSide, 0, DeedHeight) : null);
        if (!available) return;
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(Language.LT(deed), x, y + DeedY, AppData.ColorBlack, Center);
        g.PopFont();
    }

    /// <summary>A button beside what a tool holds, with the key that presses it.</summary>
    internal static void DrawToolButton(Graphics g, int x, int y, int frame, int key, bool available = true, TouchOption? option = null)
    {
        if (!available) g.PushRenderMode(Graphics.OP_REPL, 128, 128);
        ButtonSystem.DrawButton(g, GameView.ID_KEYCLICK, x, y, AppData.RSRES_GAME2, ResGame2.ToolButtons, frame, GameView.VALUE_KEY + key,
            anchor: Graphics.ANCHOR_LEFT, option: option);
        if (!available) g.PopRenderMode();
        else ButtonKeys.DrawToolKey(g, key, x + ToolKeyX, y + ToolKeyY);
    }

    /// <summary>How many sites are open, and how many may be.</summary>
    public static void DrawBuildInfo(Graphics g, World world, int x, int y)
    {
        int count = world.GetSystem<ConstructionSystem>().GetConstructionCount(), max = GetCurrentConstructMax();
        apdat_.resGame.DrawSeb(g, x, y, ResGame.BuildCounter, 0);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(Language.LT("工事"), x + 4, y + 4);
        g.SetColor(count < max ? AppData.ColorWhite : AppData.ColorRed);
        g.DrawString(count + "/" + max, x + 64, y + 4);
    }

    private void DrawStock(Graphics g, int x, int y)
    {
        MapChipData data = mapChipData_!;
        if (data.facilityData.infiniteStock) return;
        int stock = data.stock;
        int font = stock < 1 ? ResCom.DigitsMediumRed : ResCom.DigitsMedium;
        if (isRangeMode_ && IsDragChip(data))
        {
            int needed = GetRequiredStock(GetFreeRange().Count, data);
            if (stock < needed) font = ResCom.DigitsMediumRed;
            stock = Math.Max(stock - needed, 0);
        }
        apdat_.resCom.DrawNum(g, Language.LT("x<0>", stock.ToString()), x, y, font, Graphics.ANCHOR_CENTER, layer: -1);
    }

    /// <summary>Whose house a piece of furniture goes into.</summary>
    private void DrawHouseOwnerInfo(Graphics g, int x, int y)
    {
        if (mapChipData_!.type != MapChipData.TYPE_FURNITURE
            || LandSystem.GetLandHits(world_, endLocation_.x, endLocation_.y) is not { isDestroyed: false, land.owner: { isDestroyed: false } owner }) return;
        string text = owner.human.jobName + "  " + Language.LT("<0>さん", owner.human.name);
        Family? family = MarriageSystem.IsMarried(owner) ? world_.GetSystem<FamilySystem>().SearchFamilyOfResident(owner) : null;
        g.PushFont(10);
        int width = g.StringWidth(text), left = x - (width + 4) / 2;
        g.FillRect(left, y, width + (family != null ? 20 : 4), 16, Graphics.GetColorOfRGB(0, 12, 25));
        g.SetColor(AppData.ColorWhite);
        g.DrawString(text, left + 2, y + 8, Graphics.ANCHOR_MIDDLE);
        if (family != null) SubForm.DrawMarriedMark(g, left + 2 + width + 1, y, family, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        g.PopFont();
    }

    public static void DrawPopup(Graphics g, World world, int xi, int yi, MapChipData data, int frame, bool isRangeMode, string? obstacle = null,
        bool isLong = false)
    {
        // The assistant asks where a road shall begin, and where any row or area that was begun shall end.
        if (data.type == MapChipData.TYPE_ROAD && obstacle == null || isRangeMode && IsDragChip(data))
        {
            SubForm.DrawAssistPopup(g, frame, (_, x, y) =>
            {
                g.PushFont(10);
                g.SetColor(Graphics.GetColorOfRGB(80, 80, 80));
                g.DrawString(data.name, x + 4, y + 4);
                g.DrawString(Language.LT(isRangeMode ? "どこまで敷きますか" : "どこから敷きますか"), x + 154, y + 4, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP);
                if (isRangeMode && !isLong) g.DrawString(Language.LT("Just one? Touch the tick again."), x + 4, y + 18);
                // Tells players with keys how to follow a long row: rows slant across the screen, so it takes two arrow keys at once.
                if (isLong && GameView.IsPlayedWithKeys)
                    g.DrawString(Language.LT("A long row? Hold two arrows."), x + 4, y + 18);
                g.PopFont();
            });
            return;
        }
        SubForm.DrawAssistPopup(g, frame, data.name + "<br>" + (obstacle ?? GetExplanation(world, xi, yi, data)),
            (_, x, y) => DrawWildLevel(g, world, xi, yi, data, x, y));
    }

    private static bool IsNear(World world, int xi, int yi, int radius, params int[] categories) =>
        MapSystem.GetMapChipsOfCategoriesInRadius(world, xi, yi, radius, categories, excludeLocations: null, excludeLands: null, includesConstruction: true)
            .Any();

    private static string GetExplanation(World world, int xi, int yi, MapChipData data)
    {
        int radius = data.facilityData.validRange - 2;
        return data.category switch
        {
            MapChipData.CATEGORY_SIGNBOARD when !IsNear(world, xi, yi, radius, MapChipData.CATEGORY_SIGNBOARD, MapChipData.CATEGORY_BARRIER_ENTRANCE,
                MapChipData.CATEGORY_GATE, MapChipData.CATEGORY_ENTRANCE) => Language.LT("<co=ff0000>近くに看板がありません</co>"),
            MapChipData.CATEGORY_WASTELAND_GUIDE
                or MapChipData.CATEGORY_EXPEDITION_HUT when !IsNear(world, xi, yi, radius, MapChipData.CATEGORY_BARRIER_ENTRANCE)
                => Language.LT("<co=ff0000>近くに防壁玄関がありません</co>"),
            // The first resident of a new town must face the Dozers there alone, so the player is told how strong these are.
            MapChipData.CATEGORY_TOWN_HALL when world.GetSystem<TownSystem>().townsCount > 0
                && world.GetSystem<AreaSystem>().GetArea(xi, yi) is { isDestroyed: false } area
                => Language.LT("Dozers of level <0> live here.<br>Send strong people first.", area.area.data.level.ToString()),
            _ when data.type == MapChipData.TYPE_ENTRANCE => Language.LT("Touch the piece of fence<br>where it shall be."),
            _ => FindMisplacement(world, xi, yi, data) ?? data.GetFlowingExplain(),
        };
    }

    /// <summary>The level and the element of an area decide what a feeding place attracts there, so they're shown.</summary>
    private static void DrawWildLevel(Graphics g, World world, int xi, int yi, MapChipData data, int x, int y)
    {
        if (data.category is not (MapChipData.CATEGORY_FEED or MapChipData.CATEGORY_INSECT_SPOT or MapChipData.CATEGORY_FISHING_SPOT)) return;
        if (world.GetSystem<AreaSystem>().GetArea(xi, yi) is not { isDestroyed: false, area: { state: AreaData.STATE_EXPLORED or AreaData.STATE_OPENED } area }
            || MapSystem.GetMapChip(world.map, xi, yi, building: false).IsNullOrDestroyed()
            || Array.Find(Data.terrainData, row => row?.type == area.data.terrain) is not { } terrain) return;
        string level = Language.LT("Lv.<0>", area.data.level.ToString());
        g.PushFont(9);
        g.SetColor(AppData.ColorBrown);
        g.DrawString(level, x + 152, y + 13, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        int attribute = terrain.type switch { 8 => 6, 9 => 3, 10 => 5, 11 => 4, 12 => 7, 13 => 2, var type => type };
        SubForm.DrawAttributeIcon(g, x - g.StringWidth(level) + 147, y + 1, attribute, Graphics.ANCHOR_RIGHT);
        g.PopFont();
    }
}
