namespace tests.screens;

/// <summary>A game that has been played for long: the whole island explored and full of towns, people and monsters.</summary>
internal static class GrownRealm
{
    public const int RESIDENTS = 500, MONSTERS = 300, BUILDINGS = 1500;

    /// <summary>How far apart the halls stand: no town reaches into the next one.</summary>
    private const int TownSize = 26;

    private static AppData State => AppData.GetInstance();

    /// <summary>A new game, up to the free view of the island.</summary>
    public static World Begin(GameRun run)
    {
        Settle(run.ReachMap(), 40);
        return Worlds.Instance.Main;
    }

    /// <summary>A new game whose map has come to rest.</summary>
    public static GameForm ShowMap(GameRun run)
    {
        TutorialSystem guide = Begin(run).GetSystem<TutorialSystem>();
        // The hammer comes last: its scene was closed, and how long the guide waits depends on the computer.
        for (int i = 0; i < 20 && guide.WantedMenu == null; i++) Settle(run, 20);
        Settle(run, 60);
        return State.frmGame;
    }

    /// <summary>Lets the game run, and closes whatever it wants to tell.</summary>
    public static void Settle(GameRun run, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            run.Step();
            State.PopAllSubForms();
        }
    }

    public static void Grow(GameRun run, World world, int residents = RESIDENTS)
    {
        ClearFog(world);
        Settle(run, 5);
        FoundTowns(world);
        Settle(run, 5);
        Build(world);
        Settle(run, 5);
        Populate(world, residents);
        Settle(run, 100);
    }

    /// <summary>All districts are explored.</summary>
    public static void ClearFog(World world)
    {
        AreaSystem areas = world.GetSystem<AreaSystem>();
        for (int y = 0; y < areas.areaRowsNum; y++)
            for (int x = 0; x < areas.areaColsNum; x++)
                areas.CompleteArea(new lumet.tarn.math.Index(x, y), null, showEvent: false);
    }

    private static void FoundTowns(World world)
    {
        MapChipData hall = Data.mapChipData.First(chip => chip is { category: MapChipData.CATEGORY_TOWN_HALL, type: MapChipData.TYPE_BUILDING });
        for (int top = 0; top < world.map.height; top += TownSize)
            for (int left = 0; left < world.map.width; left += TownSize)
                _ = CellUtil.GetRange(left, top, TownSize, TownSize, Direction.DOWN).Any(cell => Place(world, cell.x, cell.y, hall));
    }

    /// <summary>Some of each kind of building, on every second place: people must get through.</summary>
    private static void Build(World world)
    {
        MapChipData[] kinds = [.. Data.mapChipData.Where(chip => chip is { type: MapChipData.TYPE_BUILDING, unitWidth: 1, unitHeight: 1,
            relatedDataType: MapChipData.RELATED_DATA_FACILITY, category: not (MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_ENEMY_BASE) }
            && chip.Check(MapChipData.FLAG_TERRAIN_ONLY) && !chip.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY))];
        int built = 0, kind = 0;
        for (int y = 0; y < world.map.height; y += 2)
            for (int x = 0; x < world.map.width && built < BUILDINGS; x += 3)
                for (int i = 0; i < kinds.Length; i++)
                    if (Place(world, x, y, kinds[kind++ % kinds.Length]))
                    {
                        built++;
                        break;
                    }
    }

    private static bool Place(World world, int xi, int yi, MapChipData chip)
    {
        List<Vector2D<int>> cells = CellUtil.GetRange(xi, yi, chip.sizeWidth, chip.sizeHeight, Direction.DOWN);
        return cells.TrueForAll(cell => ChipPlaceSystem.CheckPlace(world, cell.x, cell.y, 0, chip))
            && ChipPlaceSystem.PlaceChip(world, xi, yi, 0, chip, cells, skipConstruction: true);
    }

    private static void Populate(World world, int residents)
    {
        Entity[] towns = world.GetSystem<TownSystem>().townsCache;
        JobData[] jobs = [.. Data.jobData.Where(job => job is { type: JobData.TYPE_RESIDENT, isKing: false })];
        for (int i = 0; i < residents; i++)
        {
            Entity town = towns[i % towns.Length];
            Entity human = world.CreateHuman(0, 0, 0, 1, jobs[i % jobs.Length].id, i % 2, townEntity: town);
            TownSystem.AttachResident(world, town, human);
        }
        MonsterData[] monsters = [.. Data.monsterData.Where(row => row is { type: MonsterData.TYPE_MONSTER })];
        Location[] land = [.. from y in Enumerable.Range(0, world.map.height)
                              from x in Enumerable.Range(0, world.map.width)
                              where MapSystem.GetMapChip(world.map, x, y, building: true) is { hasMapChip: true } chip
                                  && chip.mapChip.data is { type: MapChipData.TYPE_TERRAIN, category: not MapChipData.CATEGORY_WATER }
                              select new Location(x, y)];
        AreaSystem areas = world.GetSystem<AreaSystem>();
        for (int i = 0; i < MONSTERS; i++)
        {
            Location cell = land[(int)((long)i * land.Length / MONSTERS)];
            lumet.tarn.math.Index area = areas.AreaIndexOfContains(cell.x, cell.y);
            world.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(
                cell.x * world.map.stepX, 0, cell.y * world.map.stepZ, 1, monsters[i % monsters.Length].id, 1, 1, 5000, 0, areaIndexX: area.x,
                areaIndexY: area.y);
        }
    }

    /// <summary>Letters and visits would come between what a test presses.</summary>
    public static void LetNobodyTalk()
    {
        foreach (EventData? talk in Data.eventData) talk?.AddExeCount(1);
    }
}
