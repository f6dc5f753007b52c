using game.popupBar;

namespace tests.world;

/// <summary>The map of a running realm: what may stand where, what is hidden, and what is seen of it.</summary>
public class MapTests
{
    private static World World => Realm.World;

    private static T Get<T>() where T : BaseSystem => World.GetSystem<T>();

    private static Entity BuildTower(Realm realm) =>
        realm.Build(MapChipData.CATEGORY_TOWER, chip => chip.Check(MapChipData.FLAG_PLACABLE) && !chip.facilityData.infiniteStock);

    private static List<Vector2D<int>> CellsOf(Entity chip) =>
        chip.hasMapChipRect ? CellUtil.GetRange(chip.mapChipRect.xi, chip.mapChipRect.yi, chip.mapChipRect.width, chip.mapChipRect.height, 2)
            : [new Vector2D<int>(chip.cell.xi, chip.cell.yi)];

    [Fact]
    public void A_building_takes_its_ground_until_it_is_torn_down()
    {
        using var realm = new Realm(0);
        Entity tower = BuildTower(realm);
        MapChipData chip = tower.mapChip.data;
        List<Vector2D<int>> cells = CellsOf(tower);
        Vector2D<int> sea = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2).First(cell =>
            MapSystem.GetMapChip(World, cell, building: true)!.mapChip.data.category == MapChipData.CATEGORY_WATER);
        (int left, int right, int y) = (cells.Min(cell => cell.x) - 2, cells.Max(cell => cell.x) + 2, cells[0].y);

        // Nothing can be built where something stands already.
        Assert.All(cells, cell => Assert.False(CanPlace(cell)));
        // A tower can't be built in the sea, nor beyond the edge of the map.
        Assert.False(CanPlace(sea));
        Assert.False(CanPlace(new Vector2D<int>(-1, 5)));
        // People walk around a building.
        Assert.DoesNotContain(PathFindingSystem.FindPath(left, y, right, y)!, node => cells.Any(cell => cell.x == node.xi_ && cell.y == node.yi_));

        int stock = chip.stock;
        Assert.True(DestructSystem.DestructChip(World, cells[0].x, cells[0].y, cells, smoke: false, playSe: false));
        realm.Run.Step(2);
        // What is torn down comes back into stock.
        Assert.Equal(stock + 1, chip.stock);
        // The ground of what was torn down is free, and people walk straight across.
        Assert.True(tower.isDestroyed);
        Assert.All(cells, cell => Assert.True(CanPlace(cell)));
        Assert.All(cells, cell => Assert.DoesNotContain(tower, Get<CellCullingSystem>().GetCellEntities(cell.x, cell.y)));
        Assert.Equal(right - left + 1, PathFindingSystem.FindPath(left, y, right, y)!.Length);

        bool CanPlace(Vector2D<int> cell) => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, chip);
    }

    [Fact]
    public void Burnt_ground_counts_until_it_is_something_else()
    {
        using var realm = new Realm(0);
        int[][] isBurnt = [[(int)ext.util.Script.Type.BrokenFacilitiesNum, 1, 1]];
        MapChipData old = MapSystem.GetMapChip(World, new Vector2D<int>(5, 5), building: false)!.mapChip.data;

        Assert.False(Realm.State.CheckTerm(isBurnt, allowNoTerm: false));
        MapSystem.ChangeMapChip(World.map, 5, 5, DataCache.burnmarkData!.id);
        Assert.True(Realm.State.CheckTerm(isBurnt, allowNoTerm: false));
        MapSystem.ChangeMapChip(World.map, 5, 5, old.id);
        Assert.False(Realm.State.CheckTerm(isBurnt, allowNoTerm: false));
    }

    [Fact]
    public void Smoke_thins_when_an_area_is_found_and_goes_when_it_is_explored()
    {
        using var realm = new Realm(0);
        AreaSystem areas = Get<AreaSystem>();
        Entity area = World.map.areas!.SelectMany(row => row).First(e => areas.GetAreaState(e) == AreaData.STATE_CLOSED)!;
        Location corner = areas.AreaIndexToLocation(areas.GetAreaIndex(area)!.Value);
        List<Vector2D<int>> cells = CellUtil.GetRange(corner.x, corner.y, World.map.areaWidth, World.map.areaHeight, 2);
        TerritorySystem territory = Get<TerritorySystem>();
        cells.RemoveAll(cell => territory.IsTerritory(cell.x, cell.y));
        Assert.NotEmpty(cells);
        // Unknown ground is out of sight.
        Assert.All(cells, cell => Assert.True(Ground(cell).hasInvisible));
        // Over unknown ground lies fog that nobody can lift yet.
        Assert.All(cells, cell => Assert.True(SmokeOver(cell) is { hasParameter: false }));

        Assert.True(areas.OpenArea(area));
        // A district is found only once.
        Assert.False(areas.OpenArea(area));
        // Found ground is seen through the fog.
        Assert.All(cells, cell => Assert.False(Ground(cell).hasInvisible));
        // Over found ground lies fog that explorers can lift.
        Assert.All(cells, cell => Assert.True(SmokeOver(cell) is { hasParameter: true }));
        // The tops of the trees on found ground look out of the fog.
        Assert.DoesNotContain(cells, cell => Ground(cell).cell.children.Exists(child => child.hasInvisible));

        int peace = World.realmEntity.realm.peaceRate;
        Assert.True(areas.CompleteArea(area.area.dataId, showEvent: false));
        // Each explored district brings the realm some peace.
        Assert.Equal(peace + 10000 / areas.areasNum, World.realmEntity.realm.peaceRate);
        // Explored ground belongs to the realm.
        Assert.All(cells, cell => Assert.True(territory.IsTerritory(cell.x, cell.y)));
        // Over explored ground the fog is gone.
        Assert.All(cells, cell => Assert.Null(SmokeOver(cell)));
        // A district is explored only once.
        Assert.False(areas.CompleteArea(area.area.dataId, showEvent: false));
    }

    private static Entity Ground(Vector2D<int> cell) => MapSystem.GetMapChip(World, cell, building: false)!;

    private static Entity? SmokeOver(Vector2D<int> cell) => Ground(cell).cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE);

    /// <summary>Explorers couldn't lift it any more.</summary>
    [Fact]
    public void A_town_that_reaches_further_than_before_has_no_ground_in_smoke()
    {
        using var realm = new Realm(0);
        FacilityData hall = realm.Town.town.townhall.facility.data;
        int reach = hall.validRange;
        hall.validRange = 60;
        Get<TownSystem>().ClaimAgain(realm.Town);
        hall.validRange = reach;
        realm.Run.Step(60);
        TerritorySystem territory = Get<TerritorySystem>();
        List<Vector2D<int>> claimed = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2).FindAll(cell => territory.IsTerritory(cell.x, cell.y));
        Assert.DoesNotContain(claimed, cell => SmokeOver(cell) != null || Ground(cell).hasInvisible);
    }

    [Fact]
    public void Only_what_is_in_view_is_drawn_and_the_nearer_in_front()
    {
        using var realm = new Realm(3);
        Entity hall = realm.Town.town.townhall;
        MapChipRectComponent rect = hall.mapChipRect;
        int step = World.map.stepX;
        LookAt(hall.cell.xi, hall.cell.yi);
        (Entity behind, Entity before, Entity away) = (realm.People[0], realm.People[1], realm.People[2]);
        Move(behind, rect.xi - 1, rect.yi - 1, 0);
        Move(before, rect.xi + rect.width, rect.yi + rect.height, 0);
        Move(away, 5, 5, 0);
        Look();
        Assert.Contains(hall, World.visibleEntities_.ToArray());
        Assert.DoesNotContain(away, World.visibleEntities_.ToArray());
        Entity ground = MapSystem.GetMapChip(World, before.cell.xi, before.cell.yi, building: false)!;
        Assert.True(ground.depth.depth < behind.depth.depth && behind.depth.depth < hall.depth.depth && hall.depth.depth < before.depth.depth,
            $"{ground.depth.depth} {behind.depth.depth} {hall.depth.depth} {before.depth.depth}");

        // What flies is drawn also when its cell is out of view.
        Move(away, 5, 5, 21);
        Look();
        Assert.Contains(away, World.visibleEntities_.ToArray());

        // A gauge goes where its owner goes, and leaves nothing behind.
        Entity gauge = World.CreateGauge(before, GaugeComponent.TYPE_RECOVERY, 0, 1, 1, 5, maxFrame: -1, 0, option: 0, option2: 0);
        Move(before, 8, 8, 0);
        GaugeSystem.updateDispInfo(gauge);
        CellCullingSystem index = Get<CellCullingSystem>();
        Assert.Contains(gauge, index.GetCellEntities(8, 8));
        gauge.Destroy();
        Assert.DoesNotContain(gauge, index.GetCellEntities(8, 8));
        Assert.DoesNotContain(gauge, index.GetCellEntities(rect.xi + rect.width, rect.yi + rect.height));

        void Move(Entity e, int xi, int yi, int height)
        {
            (e.position.x, e.position.y, e.position.z) = (xi * step, height, yi * step);
            Get<CellSystem>().Update(0);
        }

        static void Look()
        {
            Get<CellCullingSystem>().LateUpdate();
            Get<RenderSystem>().LateUpdate();
            Get<RenderSystem>().ListStatics();
        }
    }

    [Fact]
    public void The_map_is_blurred_as_long_as_a_menu_lies_over_it()
    {
        using var realm = new Realm(0);
        Offscreen layer = form.GameForm.offscreen_!;
        realm.Run.Step(3);
        Assert.False(layer.Blur);
        Realm.State.Push(form.SubForm.MakeDialog("One"));
        realm.Run.Step(3);
        Realm.State.Push(form.SubForm.MakeDialog("Another"));
        realm.Run.Step(30);
        Assert.True(layer.Blur);
        // The map is sharp again once no menu is open, also when several close at once.
        Realm.State.PopAllSubForms();
        realm.Run.Step(5);
        Assert.False(layer.Blur);
    }

    // Each wall, and where people walk beside it on either side, in cells.
    [Theory]
    [InlineData(Direction.LEFT, -1, 0, 0, 0)]
    [InlineData(Direction.UP, 0, -1, 0, 0)]
    [InlineData(Direction.RIGHT, 0, 0, 1, 0)]
    [InlineData(Direction.DOWN, 0, 0, 0, 1)]
    public void A_wall_never_cuts_somebody_who_walks_along_it(int side, int behindX, int behindY, int beforeX, int beforeY)
    {
        using var realm = new Realm(1);
        Entity walker = realm.People[0];
        (int step, int xi, int yi) = (World.map.stepX, realm.Town.town.xi + 1, realm.Town.town.yi + 1);
        for (int x = xi - 1; x <= xi + 1; x++)
            for (int y = yi - 1; y <= yi + 1; y++)
                // Ground on which something stood.
                if (MapSystem.GetMapChip(World, x, y, building: false) is { hasMapChipRect: false } ground) ground.AddMapChipRect(x, y, 1, 1);
        Entity wall = World.CreateWall(xi, yi, 0, AppData.RSRES_WALL, 0, 0, step, step, dir: side, adjustDepth: true);
        for (int way = 1 - step / 2; way < step / 2; way++)
        {
            // Whoever walks behind a wall is hidden by it, and whoever walks before it hides the wall.
            Assert.True(DepthAt(behindX, behindY, way) < DepthOf(wall), $"behind, {way}");
            Assert.True(DepthAt(beforeX, beforeY, way) > DepthOf(wall), $"before, {way}");
        }

        int DepthAt(int dx, int dy, int way)
        {
            bool alongX = side is Direction.UP or Direction.DOWN;
            (walker.position.x, walker.position.z) = ((xi + dx) * step + (alongX ? way : 0), (yi + dy) * step + (alongX ? 0 : way));
            return DepthOf(walker);
        }
    }

    private static int DepthOf(Entity e)
    {
        Get<RenderSystem>().InsertZSortObject(e);
        return e.depth.depth;
    }

    private static void LookAt(int xi, int yi)
    {
        Vector2D<int> place = Coordinate.CellLocationToIsometric(xi, yi, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(place.x, place.y);
    }

    [Fact]
    public void Ground_that_comes_out_of_the_smoke_at_night_is_dark()
    {
        using var realm = new Realm(0);
        AreaSystem areas = Get<AreaSystem>();
        Realm.State.save.ints![AppData.SAVEI_TIME] = 0;
        CellComponent hall = realm.Town.town.townhall.cell;
        Entity ground = CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN)
            .Where(cell => areas.GetAreaState(cell.x, cell.y) == AreaData.STATE_CLOSED)
            .Select(cell => MapSystem.GetMapChip(World, cell.x, cell.y, building: false)!).Where(chip => chip.hasInvisible)
            .MinBy(chip => CellUtil.MeasureManhattanDistance(hall.xi, hall.yi, chip.cell.xi, chip.cell.yi))!;
        realm.Live(100);
        LookAt(ground.cell.xi, ground.cell.yi);
        realm.Run.Step(20);
        Assert.True(areas.OpenArea(ground.cell.xi, ground.cell.yi));
        realm.Run.Step(2);
        Assert.True(ground is { hasInvisible: false, color.r: < 128 });
    }

    [Fact]
    public void Smoke_that_comes_into_view_while_a_goal_is_chosen_is_as_dark_as_the_rest()
    {
        using var realm = new Realm(1);
        Assert.True(realm.Live(() => !CameraScrollSystem.duringCamera));
        Realm.State.save.ints![AppData.SAVEI_TIME] = 0;
        realm.Live(100);
        Get<DispatchAreaSelectSystem>().SetExplorer(realm.People[0], isChangeLocation: false);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DISPATCH);
        realm.Run.Step(10);
        AreaSystem areas = Get<AreaSystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        Vector2D<int> asleep = CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN)
            .Where(cell => areas.GetAreaState(cell.x, cell.y) == AreaData.STATE_CLOSED)
            .Where(cell => CellUtil.MeasureManhattanDistance(hall.xi, hall.yi, cell.x, cell.y) > 50)
            .MinBy(cell => CellUtil.MeasureManhattanDistance(hall.xi, hall.yi, cell.x, cell.y))!;
        realm.LookAt(asleep.x, asleep.y);
        realm.Run.Step(10);
        Entity[] smoke = [.. World.visibleEntities_.ToArray().Where(e => e is { hasMapChip: true, mapChip.data.type: MapChipData.TYPE_HIDE })];
        Assert.NotEmpty(smoke);
        Assert.All(smoke, e => Assert.True(e is { hasColor: true, color.r: < 128 }));
    }

    [Fact]
    public void The_map_wears_the_colour_of_the_hour()
    {
        using var realm = new Realm(0);
        CellComponent hall = realm.Town.town.townhall.cell;
        LookAt(hall.xi, hall.yi);
        int[] save = Realm.State.save.ints!;
        Entity ground = MapSystem.GetMapChip(World, hall.xi, hall.yi + 3, building: false)!;
        foreach ((int hour, int minute, int colour) in new[]
            { (0, 0, 0x2D4B78), (6, 30, 0x969DAF), (7, 30, 0xFFF7F2), (12, 0, 0xFFFFFF), (17, 30, 0xF5DCB4), (19, 30, 0x919396), (22, 0, 0x2D4B78) })
        {
            save[AppData.SAVEI_TIME] = hour * 3600 + minute * 60;
            // The map has the light of the hour: pale at dawn, bright by day, golden in the evening, dark by night.
            Assert.Equal($"{hour}:{minute:D2} {colour:X6}", $"{hour}:{minute:D2} {LightingSystem.GetTimeZoneColors(0)[0] & 0xFFFFFF:X6}");
        }
        Tint();
        // By night the map is dark, and lit only so much that it can still be seen.
        Assert.Equal((45 + 50, 75 + 50, 120 + 30), (ground.color.r, ground.color.g, ground.color.b));
        // Who wants no dark nights sees at once that they're gone.
        Realm.State.frmGame.SetTouchValue(GameView.VALUE_DRAW_NIGHT, 1);
        Assert.False(ground.hasColor);
        Tint();
        Assert.Equal((255, 255, 255), (ground.color.r, ground.color.g, ground.color.b));

        static void Tint()
        {
            Realm.State.frmGame.timeZoneColors_ = LightingSystem.GetTimeZoneColors(0);
            Get<CellCullingSystem>().LateUpdate();
            Get<MapChipColorSystem>().SetMapChipColors(true);
        }
    }

    /// <summary>Whatever the zoom and the size of the window.</summary>
    [Fact]
    public void The_guide_is_touched_where_its_words_are()
    {
        using var realm = new Realm(1);
        Entity hall = realm.Town.town.townhall;
        Get<TutorialSystem>().StartTutorial(Data.tutorialData.First(row => !Realm.State.CheckTerm(row.endTermScript, allowNoTerm: true)));
        foreach (int zoom in new[] { 100, 60 })
        {
            Realm.State.frmGame.SetScale(zoom);
            int still = 0;
            realm.Run.Await(() =>
            {
                Realm.State.PopAllSubForms();
                LookAt(hall.cell.xi - 3, hall.cell.yi + 1);
                still = CameraScrollSystem.IsScrollingCamera() ? 0 : still + 1;
                return still > 3 && FindGuide() != null;
            }, 400);
            Pos sheep = AppData.ToScreenPos(World, hall.cell.xi - 3, hall.cell.yi + 1, World.map.stepX, World.map.stepZ);
            (int x, int y) = (sheep.x * zoom / 100, sheep.y * zoom / 100 + 25);
            TouchComponent? words = FindGuide();
            Assert.True(words != null && x > words.x && x < words.x + words.width && y > words.y && y < words.y + words.height,
                $"{zoom}: {x}, {y} isn't in {words?.x}, {words?.y}, {words?.width} × {words?.height}");
        }

        static TouchComponent? FindGuide()
        {
            var view = GameView.GetInstance();
            return Enumerable.Range(0, view.GetComponentLength()).Select(i => view.GetComponent(i))
                .FirstOrDefault(area => area.id == GameView.ID_BUTTON && (area.value & ~0xFFFF) == GameView.VALUE_TUTORIAL_EXECUTE_BUTTON);
        }
    }

    [Fact]
    public void A_saved_town_looks_the_same_when_it_is_loaded()
    {
        using var realm = new Realm(0);
        Entity tower = BuildTower(realm);
        foreach (Vector2D<int> cell in CellUtil.GetRange(tower.cell.xi + 1, tower.cell.yi + 1, 3, 1, 2))
            ChipPlaceSystem.PlaceChip(
                World, cell.x, cell.y, 0, MapChipData.FirstDataTypeOf(MapChipData.TYPE_ROAD)!, [cell], force: true, skipConstruction: true);
        MovePlot(realm.Town.town);
        int deep = Define.WATER_MAPCHIP_DATA_IDS[^1], shallow = Define.WATER_MAPCHIP_DATA_IDS[0];
        Vector2D<int> island = CellUtil.GetRange(1, 1, World.map.width - 2, World.map.height - 2, 2)
            .First(cell => CellUtil.GetRange(cell.x - 1, cell.y - 1, 3, 3, 2).TrueForAll(near => GetGround(near.x, near.y).id == deep));
        ChipPlaceSystem.PlaceChip(World, island.x, island.y, 0, DataCache.groundData[0], [island], force: true, skipConstruction: true);
        realm.Live(60);
        string[] before = Describe();
        Assert.True(before.Length > 1000);
        Realm.State.SaveGame(auto: false, immediate: true);

        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        string[] after = Describe();
        Assert.Equal([], before.Except(after).Take(5));
        Assert.Equal([], after.Except(before).Take(5));
        // New land in the sea is still there in the next game.
        Assert.Equal(MapChipData.CATEGORY_GROUND, GetGround(island.x, island.y).category);
        // The water around new land is still shallow in the next game.
        Assert.Equal(shallow, GetGround(island.x + 1, island.y).id);
        LandComponent plot = World.GetSubSet(ComponentType.Land).entities.First().land;
        // A plot that has been moved is still a plot.
        Assert.All(CellUtil.GetRange(plot.xi, plot.yi, plot.width, plot.height, 2),
            cell => Assert.Equal(MapChipData.CATEGORY_CONSTRUCTION_RESERVED, MapSystem.GetMapChip(World, cell, building: false)!.mapChip.data.category));

        static MapChipData GetGround(int xi, int yi) => MapSystem.GetMapChip(World, xi, yi, building: false)!.mapChip.data;
    }

    private static void MovePlot(TownComponent town)
    {
        MapChipData chip = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_LAND && row.facilityData.Check(FacilityData.FLAG_LAND_S));
        LandPlaceSystem tool = Get<LandPlaceSystem>();
        tool.Place(chip, FindPlace().x, FindPlace().y, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        tool.SetLandSize(chip.sizeWidth, chip.sizeHeight);
        tool.SetSrcLand(World.GetSubSet(ComponentType.Land).entities.First());
        // A plot can be moved to free ground.
        Assert.True(tool.PlaceLand(LandPlaceSystem.MODE_REPLACE, CellUtil.GetRange(FindPlace().x, FindPlace().y, chip.sizeWidth, chip.sizeHeight, 2)));

        Vector2D<int> FindPlace() => CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).First(cell =>
            tool.CheckPlace(CellUtil.GetRange(cell.x, cell.y, chip.sizeWidth, chip.sizeHeight, 2)));
    }

    [Fact]
    public void Gatherers_leave_buildings_alone()
    {
        using var realm = new Realm(1);
        Entity sign = realm.Build(MapChipData.CATEGORY_SIGNBOARD), gatherer = realm.People[0];
        (int xi, int yi) = (sign.cell.xi, sign.cell.yi);
        MapSystem.ChangeMapChip(World.map, xi, yi, MapChipData.FirstDataTypeOf(MapChipData.TYPE_TERRAIN_BOUNDARY)!.id, destroyChildren: false);
        MapSystem.ChangeMapChip(World.map, xi + 1, yi, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!.id);
        (gatherer.cell.xi, gatherer.cell.yi) = (xi + 1, yi);
        gatherer.ai.scripts.Clear();
        gatherer.ai.AddCommandGather(leveling: true);
        for (int i = 0; i < 3000 && MapSystem.GetMapChip(World, xi + 1, yi, building: false)!.mapChip.data.category == MapChipData.CATEGORY_GRASS; i++)
            AISystem.ScrGather(gatherer, gatherer.ai.scripts[0]);
        // Who clears grass leaves bare ground, and the building beside it stands.
        Assert.Equal(MapChipData.CATEGORY_GROUND, MapSystem.GetMapChip(World, xi + 1, yi, building: false)!.mapChip.data.category);
        Assert.False(sign.isDestroyed);

        // A tree goes when something is built in its place, for whoever felled it later would take the building with it.
        Entity ground = MapSystem.GetMapChip(World, xi, yi + 1, building: false)!;
        MapSystem.ChangeMapChip(World.map, xi, yi + 1, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!.id);
        Entity tree = World.CreateNature(xi, yi + 1, 0, AppData.RSRES_NATURE, 0, 0, World.map.stepX, World.map.stepZ, animation: false)
            .AddGatherable(null, 100, null);
        CellSystem.AddChild(ground, tree);
        Get<TownNatureSystem>().AddNature(realm.Town.town.id, tree);
        // Gatherers know of the trees in their town.
        Assert.Contains(tree, Get<TownNatureSystem>().EnumerateNaturesInTown(realm.Town));
        ChipPlaceSystem.PlaceChip(World, xi, yi + 1, 0, sign.mapChip.data, [new Vector2D<int>(xi, yi + 1)], force: true, skipConstruction: true);
        Assert.True(tree.isDestroyed, "A tree stands in the middle of the building.");
        // Gatherers look for no tree where a building stands.
        Assert.DoesNotContain(ground, Get<TownNatureSystem>().EnumerateNaturesInTown(realm.Town));
    }

    [Fact]
    public void Land_in_the_sea_has_a_shore_at_once()
    {
        using var realm = new Realm(0);
        MapChipData steps = MapChipData.FirstDataTypeOf(MapChipData.TYPE_TOWNHALL_BOUNDARY)!;
        // The steps of a hall and ground that the player has reclaimed have a shore at once.
        foreach (MapChipData land in new[] { steps, DataCache.groundData[0] })
        {
            Vector2D<int> island = CellUtil.GetRange(1, 1, World.map.width - 2, World.map.height - 2, 2).First(cell =>
                CellUtil.GetRange(cell.x - 1, cell.y - 1, 3, 3, 2).All(near => IsWater(near) && CountShores(near) == 0));
            ChipPlaceSystem.PlaceChip(World, island.x, island.y, 0, land, [island], force: true, skipConstruction: true);
            foreach (Vector2D<int> cell in CellUtil.GetRange(island.x - 1, island.y - 1, 3, 3, 2))
                Assert.Equal((cell.x, cell.y) != (island.x, island.y), IsWater(cell) && CountShores(cell) > 0);
            int beside = MapSystem.GetMapChip(World, island.x + 1, island.y, building: false)!.mapChip.dataId;
            Assert.True(land == steps || beside == Define.WATER_MAPCHIP_DATA_IDS[0], "The sea is deep beside new land.");
        }

        // What is built on posts in the sea has no shore.
        MapChipData jetty = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING } && row.Check(MapChipData.FLAG_WATER_ONLY));
        Vector2D<int> place = CellUtil.GetRange(1, 1, World.map.width - 2, World.map.height - 2, 2).First(cell =>
            CellUtil.GetRange(cell.x - 1, cell.y - 1, 3, 3, 2).All(near => IsWater(near) && CountShores(near) == 0));
        ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, jetty, [place], constructStart: true, force: true, skipConstruction: true);
        realm.Live(80);
        Assert.Same(jetty, MapSystem.GetMapChip(World, place, building: true)!.mapChip.data);
        Assert.All(CellUtil.GetRange(place.x - 1, place.y - 1, 3, 3, 2), cell => Assert.False(IsWater(cell) && CountShores(cell) > 0));

        static bool IsWater(Vector2D<int> cell) => MapSystem.GetMapChip(World, cell, building: false)!.mapChip.data.category == MapChipData.CATEGORY_WATER;

        static int CountShores(Vector2D<int> cell) => MapSystem.GetMapChip(World, cell, building: false)!.cell.children.Count(child =>
            child.hasMapChip && child.mapChip.data.category == MapChipData.CATEGORY_WATER);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_strongbox_of_a_district_with_a_lake_lies_on_its_shore(bool isOfEarlierGame)
    {
        using var realm = new Realm(0);
        realm.Live(60);
        AreaSystem areas = Get<AreaSystem>();
        AreaData data = Data.areaData.First(row => row is { treasureId: not -1, secretChipId: -1 } && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        if (isOfEarlierGame) Assert.True(areas.OpenArea(data.id));
        (int width, int height) = (World.map.areaWidth, World.map.areaHeight);
        Vector2D<int> district = CellUtil.GetRange(0, 0, areas.areaColsNum, areas.areaRowsNum, 2).First(place =>
            areas.GetArea(place.x * width, place.y * height)?.area.data == data);
        (int x, int y) = (district.x * width + width / 2, district.y * height + height / 2);
        foreach (Vector2D<int> cell in CellUtil.GetRange(x - 3, y - 3, 6, 6, 2))
            MapSystem.ChangeMapChip(World.map, cell.x, cell.y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        if (isOfEarlierGame) AreaSystem.BringTreasuresAshore(World);
        else Assert.True(areas.OpenArea(data.id));
        CellComponent chest = World.GetSubSet(ComponentType.Treasure).entities.Single(e => !e.isDestroyed && e.treasure.dataId == data.treasureId).cell;
        Assert.NotEqual(MapChipData.CATEGORY_WATER, MapSystem.GetMapChip(World, chest.xi, chest.yi, building: true)!.mapChip.data.category);
        Assert.InRange(CellUtil.MeasureManhattanDistance(x, y, chest.xi, chest.yi), 3, 8);
    }

    /// <summary>Some landlords live in a lake, and places on a shore are surveyed, too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_won_beside_water_lies_ashore(bool isOfEarlierGame)
    {
        using var realm = new Realm(0);
        (int x, int y) = (realm.Town.town.townhall!.cell.xi + 5, realm.Town.town.townhall.cell.yi + 5);
        Entity prize = World.CreateTreasure(x * World.map.stepX, 0, y * World.map.stepZ, 1);
        foreach (Vector2D<int> cell in CellUtil.GetRange(x, y, 3, 3, 2)) MapSystem.ChangeMapChip(World.map, cell.x, cell.y, Define.WATER_MAPCHIP_DATA_IDS[^1]);
        Assert.False(PathFindingSystem.CanEnter(x, y));
        if (isOfEarlierGame) Get<MaterialSystem>().Init(World);
        else ConquestParty.Throw(prize);
        realm.Live(() => !prize.hasProjectile, 400);
        Assert.True(PathFindingSystem.CanEnter(prize.cell.xi, prize.cell.yi));
    }

    /// <summary>Nobody carries it to a bench.</summary>
    [Fact]
    public void The_strongbox_of_a_district_says_who_opens_it()
    {
        using var realm = new Realm(0);
        realm.Live(60);
        AreaSystem areas = Get<AreaSystem>();
        AreaData data = Data.areaData.First(row => row is { treasureId: not -1 } && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        Assert.True(areas.OpenArea(data.id));
        Entity chest = World.GetSubSet(ComponentType.Treasure).entities.Single(e => e.treasure.dataId == data.treasureId);
        List<string> seen = [];
        realm.LookAt(chest.cell.xi, chest.cell.yi);
        // As long as a district sleeps, nothing is said of its strongbox.
        Assert.DoesNotContain("strongbox", Touch());
        // A sign over the fog tells how hard the district is.
        Assert.Contains(seen, text => text.StartsWith(Language.LT("Lv.<0>", data.level)));
        // Once the district is awake, somebody has to fetch its strongbox.
        areas.CompleteArea(data.id, showEvent: false);
        Assert.Contains("Send an explorer", Touch());
        Entity explorer = RealmSystem.GetKing(World)!;
        (explorer.cell.xi, explorer.cell.yi) = (chest.cell.xi - 1, chest.cell.yi);
        Get<AISystem>().SearchSpecialTreasure(explorer);
        // An explorer who gets to a strongbox finds it, so that it can be opened.
        Assert.True(chest.treasure.isOpenable);

        string Touch()
        {
            (int x, int z) = ((int)chest.position.x, (int)chest.position.z);
            World.Send(EventType.CameraTouchClick, new Vector2D<int>(Coordinate.TopViewToIsometricX(x, z), Coordinate.TopViewToIsometricY(x, z) - 5));
            string told = Assert.IsType<AssistCommentBar>(Get<InfoSystem>().SearchPopupBarTypeOf(PopupBarIds.TypeAssistComment)).comment;
            seen = realm.Read();
            realm.Live(150);
            return told;
        }
    }

    [Fact]
    public void A_woken_district_brings_peace_and_the_job_that_waited_there()
    {
        using var realm = new Realm(1);
        realm.Live(60);
        AreaSystem areas = Get<AreaSystem>();
        AreaData district = Data.areaData.First(row => row is { rewardType: AreaData.REWARD_JOB, jobId: not -1 }
            && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        int peace = World.realmEntity.realm.peaceRate;
        Assert.True(areas.OpenArea(district.id));
        realm.Run.Step(2);
        // In a district that sleeps somebody waits whose job nobody knows yet.
        Entity waiting = Assert.Single(World.GetSubSet(ComponentType.Human).entities.ToArray(), e => e.human.Check(HumanComponent.FLAG_POW));
        Assert.Equal((district.jobId, false), (waiting.human.jobId, Data.jobData[district.jobId].isFound));
        Assert.True(areas.CompleteArea(district.id, showEvent: true));
        // Whoever was held in a district can be invited once it's awake.
        Assert.True(Data.jobData[district.jobId].isFound);
        // Each district that wakes brings peace.
        Assert.True(World.realmEntity.realm.peaceRate > peace);
        // The player sees the district wake, how much of the island has, and who joins.
        Type[] scenes = [typeof(AreaOpen), typeof(PeaceRate), typeof(NewJobFind)];
        Assert.True(realm.Run.Await(() => !scenes.Except(FormManager.GetInstance().EnumerateForms().Select(form => form.GetType())).Any(), 20));
        // Whoever waited in a district has gone from there once it's awake.
        Assert.True(realm.Live(() => waiting.isDestroyed, 100));
        realm.Open(SubForm.CreateAreaOpen());
        realm.Run.Step(10);
        // People of the realm cheer when a district wakes.
        Assert.Contains(Realm.GetHead(realm.People[0]), realm.ReadPictures());
    }

    [Fact]
    public void A_district_that_somebody_wakes_helps_their_town_and_the_last_one_ends_the_story()
    {
        using var realm = new Realm(1);
        realm.Live(60);
        AreaSystem areas = Get<AreaSystem>();
        AreaData[] districts = [.. Data.areaData.Where(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_CLOSED).OrderBy(row => row.level)];
        Assert.True(areas.OpenArea(districts[0].id) && areas.OpenArea(districts[^1].id));
        realm.Run.Step(2);
        // The wilder a district is, the thicker its fog, and the more Dozers stand by its landlord.
        Assert.True(MeasureFog(districts[^1]) > 2 * MeasureFog(districts[0]));
        Assert.InRange(Get<BossConquestSystem>().conquests.Single(conquest => conquest.areaDataId == districts[^1].id).followerDataIds!.Count,
            Math.Max(districts[^1].followersNum, 1), districts[^1].followersNum);
        Entity landlord = World.GetSubSet(ComponentType.Monster).entities.First(e =>
            e.monster.isBoss && areas.GetArea(e.cell.xi, e.cell.yi) == areas.GetArea(districts[0]));
        int points = realm.Town.parameter[Param.Rank].exp;
        World.realmEntity.realm.peaceRate = RealmComponent.FullPeace - 1;
        int asleep = areas.CountSleeping();
        Assert.True(areas.CompleteArea(areas.GetAreaIndex(areas.GetArea(districts[0]))!.Value, realm.People[0], showEvent: true));
        // Once the realm has full peace, the story ends.
        Assert.Equal(1, Realm.State.save.ints![AppData.SAVEI_ENDING]);
        // Once a district is explored, one fewer sleeps.
        Assert.Equal(asleep - 1, areas.CountSleeping());
        Assert.True(Get<TerritorySystem>().IsTerritory(landlord.cell.xi, landlord.cell.yi), "A district that was woken still lies in fog.");
        // The landlord of a district that was woken goes.
        Assert.True(realm.Live(() => landlord.isDestroyed, 400));
        // The town of whoever woke a district gets closer to its next rank.
        Assert.True(realm.Live(() => realm.Town.parameter[Param.Rank].exp > points, 400));

        // Where a ruler waits, a letter comes that lets a town be founded.
        AreaData home = Data.areaData.First(row => row.rewardType == AreaData.REWARD_TOWN && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        Assert.True(areas.OpenArea(home.id));
        realm.Run.Step(2);
        const int Letter = 94;
        Assert.False(Data.eventData[Letter].isExecuted);
        Assert.True(areas.CompleteArea(home.id, showEvent: false) && Data.eventData[Letter].isExecuted);

        int MeasureFog(AreaData district)
        {
            Location corner = areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(district))!.Value);
            return Param.GetMaxValue(SmokeOver(new(corner.x, corner.y)), Param.HP);
        }
    }

    [Fact]
    public void What_a_district_hides_can_be_moved_once_it_is_explored()
    {
        using var realm = new Realm(0);
        realm.Live(60);
        AreaSystem areas = Get<AreaSystem>();
        AreaData data = Data.areaData.First(row => row is { secretChipId: not -1 });
        Assert.True(areas.OpenArea(data.id));
        // In a district that was found sits its landlord.
        realm.Run.Step(3);
        Assert.Contains(World.GetSubSet(ComponentType.Monster).entities.ToArray(), e => e.monster.isBoss && e.monster.dataId == data.boss);
        Entity secret = World.GetSubSet(ComponentType.Facility).entities.First(e => e.mapChip.dataId == data.secretChipId);
        Location old = new(secret.cell.xi, secret.cell.yi);
        // What a district hides looks pale until it's explored.
        Assert.True(secret.color.a < 255);
        // Nobody can move what a district hides until it's explored.
        Assert.False(ChipReplaceSystem.CanReplace(secret));
        // A building that is hidden in a district isn't the player's until the district is explored.
        Assert.False(areas.IsWon(secret.mapChip.data));
        areas.CompleteArea(data.id, showEvent: false);
        // What an explored district has hidden looks like any building.
        Assert.Equal(255, secret.color.a);
        // A building that was hidden in a district can be moved once the district is explored.
        Assert.True(ChipReplaceSystem.CanReplace(secret));
        // What an explored district has hidden is the player's.
        Assert.True(areas.IsWon(secret.mapChip.data));

        Vector2D<int> place = CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, 20, 20, 2).First(cell =>
            ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, secret.mapChip.data));
        World.systemManager.PauseSystems(false);
        // A touch on a building that an explored district has hidden brings the button for moving it.
        ButtonComponent button = Assert.Single(Touch()).button;
        var touched = new TouchComponent { id = button.id, value = button.value };
        World.Send(EventType.TouchEvent, new TouchEvent { type = TouchEvent.TYPE_CLICK, component = touched });
        // The button over a hidden building takes it up.
        Assert.Same(secret, Get<ChipReplaceSystem>().SrcFacility);
        // While a building is being moved, a touch on it brings no button.
        Assert.Empty(Touch());
        Vector2D<int> cursor = Coordinate.CellLocationToIsometric(place.x, place.y, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(cursor.x, cursor.y);
        realm.Run.Step(2);
        // Whoever moves a building sees on the map where it would stand.
        Assert.NotEqual(0, realm.CountMarks(CellMark.Free));
        int dir = secret.direction.dir;
        realm.Press(Canvas.KEY_USER1);
        realm.Press(Canvas.KEY_SELECT);
        // A building can be turned before it's put down.
        Assert.NotEqual(dir, secret.direction.dir);
        Assert.Equal(secret.direction.dir, secret.seb.layer);
        // A moved building stands where the player has put it.
        Assert.Equal((place.x, place.y), (secret.cell.xi, secret.cell.yi));
        Assert.Same(secret, MapSystem.GetMapChip(World, place, building: true));
        // A moved building is gone from where it stood.
        Assert.NotSame(secret, MapSystem.GetMapChip(World, old, building: true));
        // A moved building belongs to the town where it stands now.
        Assert.Same(realm.Town, secret.facility.belongTown);
        // Once a building is moved the tool is put away.
        Assert.Equal(form.GameForm.STATE_MAIN, Realm.State.frmGame.state_);

        Entity[] Touch()
        {
            World.Send(EventType.CameraTouchClick, Coordinate.CellLocationToIsometric(secret.cell.xi, secret.cell.yi, World.map.stepX, World.map.stepZ));
            return Array.FindAll(World.GetSubSet(ComponentType.Button).entities.ToArray(), e => e.button.parent == secret);
        }
    }

    [Fact]
    public void Hedges_let_go_of_what_is_torn_down()
    {
        using var realm = new Realm(0);
        MapChipData hedge = MapChipData.FirstDataTypeOf(MapChipData.TYPE_BARRIER)!;
        Vector2D<int> west = CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, 20, 20, 2).First(cell =>
            CellUtil.GetRange(cell.x - 1, cell.y - 1, 5, 3, 2).TrueForAll(near => ChipPlaceSystem.CheckPlace(World, near.x, near.y, 0, hedge)));
        for (int i = 0; i < 3; i++) ChipPlaceSystem.PlaceChip(World, west.x + i, west.y, 0, hedge, [new(west.x + i, west.y)], skipConstruction: true);
        // Each piece of a hedge joins those beside it.
        Assert.Equal([1 << Direction.RIGHT, 1 << Direction.RIGHT | 1 << Direction.LEFT, 1 << Direction.LEFT], Enumerable.Range(0, 3).Select(GetArms));
        DestructSystem.DestructChip(World, west.x + 1, west.y, [new(west.x + 1, west.y)], smoke: false, playSe: false);
        // A hedge no longer reaches towards a piece of it that was torn down.
        Assert.Equal([0, 0], new[] { 0, 2 }.Select(GetArms));

        int GetArms(int i) => MapSystem.GetMapChip(World, new Vector2D<int>(west.x + i, west.y),
            building: true)!.cell.children.First(e => e is { isDestroyed: false, hasSeb: true }).seb.frame;
    }

    [Fact]
    public void Two_buildings_change_places_with_all_that_is_theirs()
    {
        using var realm = new Realm(1);
        Entity stable = realm.Build(MapChipData.CATEGORY_STABLE), tower = realm.Build(MapChipData.CATEGORY_TRAINING);
        Entity clock = realm.Build(MapChipData.CATEGORY_PLAZA, row => row.facilityData.combinatoin == FacilityData.COMBINATION_STACK);
        stable.facility.AssignStaff(realm.People[0]);
        Location first = new(stable.cell.xi, stable.cell.yi), second = new(tower.cell.xi, tower.cell.yi);
        ReplaceSystem tool = Get<ReplaceSystem>();
        Realm.State.frmGame.ChangeState(form.GameForm.STATE_REPLACE);
        Assert.True(tool.enabled);
        Entity user = realm.People[0];
        (user.cell.xi, user.cell.yi, user.position.x, user.position.z) = (first.x, first.y, first.x * World.map.stepX, first.y * World.map.stepZ);
        user.speed.vx = user.speed.vz = 0;

        Touch(first);
        Touch(second);
        // With the tool for moving, two buildings of one size change places.
        Check(stable, second);
        Check(tower, first);
        // After a move the tool is still in hand, for the next one.
        Assert.True(tool.enabled);
        // Whoever uses a building comes along.
        Assert.Equal((second.x, second.y), (user.cell.xi, user.cell.yi));
        // Who works in a building still does after its move.
        Assert.Contains(realm.People[0], stable.facility.EnumerateAssignedStaffs());

        // A building can be moved to a free place, but not where the hall stands.
        Vector2D<int> free = CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, 20, 20, 2).First(cell =>
            ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, tower.mapChip.data) && Get<TownSystem>().SearchTown(cell.x, cell.y) == realm.Town);
        Touch(first);
        Touch(new Location(realm.Town.town.townhall.cell.xi, realm.Town.town.townhall.cell.yi));
        Check(tower, first);
        Touch(new Location(free.x, free.y));
        Check(tower, new Location(free.x, free.y));
        // The place from where a building was moved is free, and can be walked on.
        Assert.True(ChipPlaceSystem.CheckPlace(World, first.x, first.y, 0, tower.mapChip.data));
        Assert.NotNull(PathFindingSystem.FindPath(first.x - 1, first.y, first.x, first.y));

        // A building is moved with its upper storey.
        Location old = new(clock.cell.xi, clock.cell.yi);
        Entity face = GetTop(old);
        float above = face.position.y - clock.position.y;
        Touch(old);
        Touch(first);
        Check(clock, first);
        Assert.Same(face, GetTop(first));
        Assert.Equal((first.x, first.y, above), (face.cell.xi, face.cell.yi, face.position.y - clock.position.y));
        // The place from where a building of two storeys was moved is free.
        Assert.True(ChipPlaceSystem.CheckPlace(World, old.x, old.y, 0, clock.mapChip.data));
        DestructSystem.DestructChip(World, first.x, first.y, [new(first.x, first.y)]);
        // When a building is torn down, its upper storey goes with the lower one.
        Assert.True(face.isDestroyed);

        static Entity GetTop(Location cell) => MapSystem.GetMapChip(World, cell, building: false)!.cell.children.Last(e => e.hasMapChip);

        void Touch(Location cell)
        {
            Assert.True(realm.Run.Await(() =>
            {
                Realm.State.PopAllSubForms();
                LookAt(cell.x, cell.y);
                return MapCursor.GetCell(World) is var cursor && (cursor.x, cursor.y) == (cell.x, cell.y);
            }));
            realm.Press(Canvas.KEY_SELECT);
        }

        void Check(Entity building, Location cell)
        {
            // A building that was moved stands in its new place, and still belongs to its town.
            Assert.Equal((cell.x, cell.y), (building.cell.xi, building.cell.yi));
            Assert.Same(building, MapSystem.GetMapChip(World, new Vector2D<int>(cell.x, cell.y), building: true));
            Assert.Same(realm.Town, building.facility.belongTown);
        }
    }

    [Fact]
    public void With_keys_the_tool_that_rearranges_begins_at_something_that_can_be_taken()
    {
        using var realm = new Realm(0);
        Entity tower = realm.Build(MapChipData.CATEGORY_TRAINING);
        Vector2D<int> point = Coordinate.CellLocationToIsometric(tower.cell.xi + 4, tower.cell.yi + 4, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(point.x, point.y);
        Canvas.GetInstance().lastInputDevice_ = Canvas.InputDevices.Keyboard;
        Realm.State.frmGame.ChangeState(form.GameForm.STATE_REPLACE);
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(ReplaceSystem.STATE_SECOND_SELECT, Get<ReplaceSystem>().state);
    }

    [Fact]
    public void A_click_takes_what_shall_stand_elsewhere_and_a_second_one_in_a_hurry_keeps_it()
    {
        using var realm = new Realm(1);
        Entity tower = realm.Build(MapChipData.CATEGORY_TRAINING);
        form.GameForm map = Realm.State.frmGame;
        ReplaceSystem tool = Get<ReplaceSystem>();
        map.ChangeState(form.GameForm.STATE_REPLACE);
        realm.Run.Step(60);
        Click();
        Assert.Equal(ReplaceSystem.STATE_SECOND_SELECT, tool.state);
        Click();
        Assert.Equal(ReplaceSystem.STATE_SECOND_SELECT, tool.state);
        // The tool marks the ground of the building that shall stand elsewhere.
        Assert.Equal(tower.mapChip.data.sizeWidth * tower.mapChip.data.sizeHeight, realm.CountMarks(CellMark.Possible));
        // The tool asks where the building shall stand.
        Assert.Contains("Put here", realm.Read());
        // A later press on the same place puts the building down there.
        realm.Run.Step(20);
        Click();
        Assert.Equal(ReplaceSystem.STATE_FIRST_SELECT, tool.state);
        realm.Run.Step(20);
        Click();
        // A pale picture shows how a building would stand elsewhere.
        MapChipData plan = tower.mapChip.data;
        string? picture = Realm.State.GetResourceManager(plan.res)!.GetImage(plan.img)!.GetName();
        Vector2D<int> elsewhere = Coordinate.CellLocationToIsometric(tower.cell.xi + 2, tower.cell.yi + 2, World.map.stepX, World.map.stepZ);
        map.SetCursor(elsewhere.x, elsewhere.y);
        realm.Run.Step(3);
        Assert.Contains(realm.ReadMap(), drawn => drawn.Name == picture && !drawn.IsSolid);
        // Whoever goes back puts the building down first, and then the tool.
        realm.Press(Canvas.KEY_SOFT3);
        Assert.Equal((ReplaceSystem.STATE_FIRST_SELECT, true), (tool.state, tool.enabled));
        realm.Press(Canvas.KEY_SOFT3);
        Assert.False(tool.enabled);

        void Click()
        {
            Vector2D<int> point = Coordinate.CellLocationToIsometric(tower.cell.xi, tower.cell.yi, World.map.stepX, World.map.stepZ);
            foreach (int type in (int[])[TouchEvent.TYPE_DOWN, TouchEvent.TYPE_UP, TouchEvent.TYPE_CLICK])
                map.OnTouchCamera(type, 0,
                    new TouchEvent { type = type, x = (point.x - map.camX_) * map.scale_ / 100, y = (point.y - map.camY_) * map.scale_ / 100 });
            realm.Run.Step(3);
        }
    }

    /// <summary>All that stands on the map. Smoke, bare ground and shoals are made anew with each start.</summary>
    private static string[] Describe() =>
    [
        .. World.GetSubSet(Filter.And(ComponentType.Cell, ComponentType.Seb, ComponentType.Position).Nor(ComponentType.Speed)).entities.ToArray()
            .Where(e => !e.hasEffect
            && (!e.hasMapChip || e.mapChip.data is { type: not MapChipData.TYPE_HIDE,
            category: not (MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_WATER) }))
            .Select(e => $"{e.cell.xi},{e.cell.yi},{e.position.y}: {e.seb.res}/{e.seb.id}/{e.seb.layer} {(e.hasImage ? e.image.texId : -1)}"
                + (e.hasInvisible ? " hidden" : "")).Distinct().Order(StringComparer.Ordinal),
    ];

    [Fact]
    public void Nature_follows_how_much_of_a_terrain_the_realm_owns()
    {
        using var realm = new Realm(0);
        GrowSystem nature = Get<GrowSystem>();
        int grass = GrowSystem.GetCategoryIndex(MapChipData.CATEGORY_GRASS);
        int owned = nature.GetTerritoryChipNum(grass) * 100 / nature.GetAllChipNum(grass);
        Assert.InRange(owned, 1, 30);
        Assert.Equal(Math.Max(owned * GrowSystem.MAX_RATE / 100, 1), nature.GetTerritoryMaxPlacableRate(grass));
    }

    [Fact]
    public void Trees_grow_back_but_not_everywhere_nor_on_a_towns_ground()
    {
        using var realm = new Realm(0);
        GrowSystem nature = Get<GrowSystem>();
        int grass = GrowSystem.GetCategoryIndex(MapChipData.CATEGORY_GRASS), most = nature.GetTerritoryMaxPlacableRate(grass);
        foreach (Entity chip in World.GetSubSet(ComponentType.MapChip).entities.ToArray())
            if (chip.cell?.children.Find(GrowSystem.IsNature) is { } tree && Get<TerritorySystem>().IsTerritory(chip.cell.xi, chip.cell.yi)) tree.Destroy();
        realm.Run.Step(2);
        // Where a tree was felled there's room for another one.
        Assert.Equal(0, nature.GetTerritoryPlacedChipNum(grass));
        for (int i = 0; i < 2000; i++) nature.Update(0);
        // Trees come back until there are as many as the land bears.
        Assert.Equal(most, nature.GetTerritoryPlacedRate(grass));
        foreach (Entity tree in FindTrees()) tree.Destroy();
        realm.Run.Step(2);
        for (int i = 0; i < 2000; i++) nature.Update(0);
        HashSet<(int, int)> felled = [];
        Assert.True(Enumerable.Range(0, 100).Any(_ =>
        {
            bool isBack = false;
            foreach (Entity tree in FindTrees())
            {
                isBack |= !felled.Add((tree.cell.xi, tree.cell.yi));
                tree.Destroy();
            }
            realm.Run.Step(2);
            for (int i = 0; i < 200; i++) nature.Update(0);
            return isBack;
        }), "Nothing grows where trees have been felled.");

        static Entity[] FindTrees() => [.. World.GetSubSet(ComponentType.Seb).entities.Where(e => GrowSystem.IsNature(e) && !e.isDestroyed
            && Get<TerritorySystem>().IsTerritory(e.cell.xi, e.cell.yi))];

        Entity[] grown = [.. World.GetSubSet(ComponentType.Seb).entities.Where(e =>
            GrowSystem.IsNature(e) && Get<TownSystem>().IsTownTerritory(e.cell.xi, e.cell.yi))];
        // In a town no tree grows on bare ground.
        Assert.DoesNotContain(grown, tree =>
            MapSystem.GetMapChip(World, tree.cell.xi, tree.cell.yi, building: false)!.mapChip.data.category == MapChipData.CATEGORY_GROUND);
        // Gatherers know of the trees that have grown in their town.
        Assert.All(grown, tree => Assert.Contains(tree, Get<TownNatureSystem>().EnumerateNaturesInTown(realm.Town)));
        // Trees also grow inside a town, though not on its bare ground.
        Assert.NotEmpty(grown);
    }

    [Fact]
    public void A_path_over_a_tree_leaves_room_for_another_tree()
    {
        using var realm = new Realm(0);
        GrowSystem nature = Get<GrowSystem>();
        int i = -1;
        Assert.True(realm.Live(() =>
        {
            i = Enumerable.Range(0, GrowSystem.NATURE_GROWABLE_CATEGORIES.Length).FirstOrDefault(land => nature.GetTerritoryPlacedChipNum(land) > 0, -1);
            return i >= 0;
        }, 1000), "No tree grows on the realm's land.");
        Entity ground = World.GetSubSet(ComponentType.MapChip).entities.First(chip =>
            GrowSystem.IsNature(chip.cell?.children.Find(GrowSystem.IsNature)) && GrowSystem.GetCategoryIndex(chip.mapChip.data.category) == i);
        int before = nature.GetTerritoryPlacedChipNum(i);
        MapChipData path = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_ROAD });
        Assert.True(MapSystem.ChangeMapChip(World.map, ground.cell.xi, ground.cell.yi, path.id));
        Assert.Equal(before - 1, nature.GetTerritoryPlacedChipNum(i));
    }
}
