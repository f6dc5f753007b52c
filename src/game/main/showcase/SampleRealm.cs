/*
 * Fills an empty world so that menus have something to show. The constructor does nearly all of
 * it, in an order that matters: the town hall comes first because the town is read from it, then
 * people and buildings, and only then what refers to them, such as shops, the couple, the child
 * and the monster. Rows of the shared Data tables and the AppData singleton are changed as well,
 * so the effects reach beyond the given world. The public methods afterwards add what only some
 * callers need: a second town, a conquest or an egg.
 */
using model.conquest;
using model.resident;

namespace main;

/// <summary>
/// A new game with a town, people and one of each building, in which everything is known and in stock: for developers who look at a menu,
/// and for tests that go through all of them.
/// </summary>
public sealed class SampleRealm
{
    /// <summary>
    /// ManyPeople is an upper limit, since Settle takes one person per job group. Monsters get
    /// Level as their level and ten times that as their highest, so 5 of 50.
    /// </summary>
    private const int LowestRank = 2, Stock = 20, Level = 5, ManyPoints = 100_000, ManyMonsters = 4, ManyEggs = 3, ManyPeople = 16;

    /// <summary>Categories of houses: each opens a tab of the town's shop menu.</summary>
    private static readonly int[] shops_ = [HouseData.CATEGORY_ITEM, HouseData.CATEGORY_WEAPON, HouseData.CATEGORY_FURNITURE, HouseData.CATEGORY_SKILL];

    /// <summary>Buildings whose menus can open only when one of them stands.</summary>
    private static readonly int[] buildings_ =
    [
        MapChipData.CATEGORY_TOWER, MapChipData.CATEGORY_CART_PARK, MapChipData.CATEGORY_MINE, MapChipData.CATEGORY_LAB,
    ];

    public World World { get; }
    public Entity Town { get; }
    public Entity Hall => Town.town.townhall;
    /// <summary>
    /// Filled by Settle in the order of the job table. Callers pick people by index, and Showcase
    /// goes up to People[6], so at least seven job groups must yield somebody.
    /// </summary>
    public List<Entity> People { get; } = [];
    /// <summary>
    /// Searched anew at each call among the town's residents. Settle leaves kings out, so this
    /// throws unless the town has got its king by other means.
    /// </summary>
    public Entity King => TownSystem.GetResidents(World, Town, inFrined: false).First(e => e.human.job.isKing);
    public Couple Couple { get; }
    public Family Family { get; }
    public Child Child { get; }
    public Entity Land { get; }
    public Entity Monster { get; }

    private static AppData State => AppData.GetInstance();

    /// <param name="world">A world on which nothing has been built yet.</param>
    public SampleRealm(World world)
    {
        // Must come first: Place, Settle and the other helpers read the property, not the
        // parameter.
        World = world;
        foreach (AppData.StartFlag flag in Enum.GetValues<AppData.StartFlag>()) State.SetStartFlag((int)flag, on: true);
        FindEverything();
        // Only the last 32 columns and rows are searched. On a map 128 cells wide that begins at
        // column 96, which leaves the rest for the hall that FoundNeighbour places.
        Place(chip => chip.category == MapChipData.CATEGORY_TOWN_HALL, world.map.width - 32, world.map.height - 32, 32, 32);
        Town = world.GetSystem<TownSystem>().townsCache[0];
        Settle();
        // Needs Town, whose bounds limit the search. The laboratory built here is what
        // LetThinkersStudy and the monster's assignment look up with Find, so it has to stand
        // before them.
        foreach (int category in buildings_) Build(category);
        OpenShops();
        LetThinkersStudy();
        StoreEggs();
        for (int type = 0; type < CostTypes; type++) Param.SetValue(Town, type, ManyPoints, force: true);
        Land = MakePlot();
        Couple = MakeCouple();
        Child = MakeChild();
        Family = new Family { Couple = Couple, Children = [Child] };
        Monster = world.CreateAllyMonster(0, 0, 0, Direction.RIGHT, 1, 1, Level, 10 * Level);
        // The monster lives in the town, so that its menu finds the eggs that are stored there.
        Monster.ai.bl.Set(BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID, Find(MapChipData.CATEGORY_LAB)!.id);
        // These four have the data ids 1 to 4 and go to the farm, whereas Monster above stays an
        // entity of its own for the menus about a single monster.
        for (int i = 0; i < ManyMonsters; i++)
            world.GetSystem<MonsterSystem>().AddMonsterToFarmAndDestroy(world.CreateAllyMonster(0, 0, 0, Direction.RIGHT, i + 1, 1, Level, 10 * Level));
    }

    private const int CostTypes = 7;

    /// <summary>
    /// Works on the static tables alone and needs no world. Tables may have gaps, so null rows are
    /// dropped before a row is touched.
    /// </summary>
    private static void FindEverything()
    {
        foreach (BaseData row in ((BaseData?[][])[Data.itemData, Data.equipData, Data.skillData, Data.valuableData, Data.collectionData, Data.jobData,
            Data.mapChipData, Data.monsterData, Data.researchData, Data.exchangeData, Data.houseData, Data.materialShopData]).SelectMany(table => table)
            .OfType<BaseData>())
            row.Find(false);
        foreach (ItemData item in Data.itemData.Where(row => row != null)) item.AddStock(Stock);
        foreach (EquipData equip in Data.equipData.Where(row => row != null && !row.Check(EquipData.FLAG_EMPTY))) equip.AddStock(Stock);
        foreach (SkillData skill in Data.skillData.Where(row => row != null)) skill.AddStock(Stock);
        foreach (CollectionData piece in Data.collectionData.Where(row => row != null)) piece.AddStock(Stock);
        foreach (JobData job in Data.jobData.Where(row => row is { type: JobData.TYPE_RESIDENT, isKing: false }))
        {
            // Kings are left out here as in Settle, but unreleased jobs are not: they become
            // recruitable, though nobody in the town is given one.
            job.AddRecruitChance(1);
            // The job is on sale on every day of the week.
            job.saleCond = [[(int)Script.Type.Rank, 1, 1]];
        }
    }

    private void Settle()
    {
        // Keeps the first job of each group, so that the people differ as much as possible, and
        // stops at sixteen. Fewer groups simply give fewer people.
        JobData[] jobs = [.. Data.jobData.OfType<JobData>().Where(job => job is { type: JobData.TYPE_RESIDENT, isKing: false, isUnreleased: false })
            .DistinctBy(job => job.group).Take(ManyPeople)];
        for (int i = 0; i < jobs.Length; i++)
        {
            // The alternating argument is 0 for People[0] and 1 for People[1], the two whom
            // MakeCouple joins. Changing the order here changes that pair.
            Entity human = World.CreateHuman(0, 0, 0, Direction.RIGHT, jobs[i].id, i % 2, townEntity: Town);
            TownSystem.AttachResident(World, Town, human);
            People.Add(human);
        }
    }

    /// <summary>Gives the town its shops. Shops only sell what residents have made before, so all goods count as made.</summary>
    private void OpenShops()
    {
        // The cast to ICraft also drops empty rows. This reaches all four tables, not only the
        // goods of the shops opened below.
        foreach (ICraft goods in ((BaseData?[][])[Data.itemData, Data.equipData, Data.mapChipData, Data.skillData]).SelectMany(table => table).OfType<ICraft>())
            goods.AddCraftCount(1);
        foreach (int category in shops_)
            World.CreateEntity(EntityType.Base, isDraft: false).AddLand(
                0, 0, Data.houseData.First(house => house?.category == category).id, Hall.cell.xi, Hall.cell.yi, 2, 2, ecs.Land.FLAG_HOUSE_SETUP_FINISHED,
                residents: [], furnitures: []);
    }

    private void LetThinkersStudy()
    {
        // Runs after Settle and Build, because it needs both the people and the laboratory. If
        // nobody has a research skill, nothing happens.
        foreach (Entity thinker in People.Where(person => person.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH)))
            thinker.ai.bl.Set(BKL.LAB_ENTITY_ID, Find(MapChipData.CATEGORY_LAB)!.id);
    }

    private void StoreEggs()
    {
        // The category is tested first, so the data id is used as an index into warehouseData only
        // for warehouses. Of these, the first one that takes eggs is chosen.
        Entity store = Place(chip => chip.category == MapChipData.CATEGORY_WAREHOUSE && Data.warehouseData[chip.facilityData.dataId].materialType == Param.Egg,
            Town.town.xi, Town.town.yi, Town.town.width, Town.town.height);
        for (int i = 0; i < ManyEggs; i++) WarehouseSystem.PushGatherableToWarehouse(World, store, World.CreateEgg(0, 0, 0, i + 1, 3, 1));
    }

    /// <summary>A second town, made when a menu wants to choose between them.</summary>
    public Entity FoundNeighbour()
    {
        TownSystem towns = World.GetSystem<TownSystem>();
        // Makes the second town only once: later calls return the same one, so several menus can
        // ask for it in any order.
        if (towns.townsCount > 1) return towns.townsCache[1];
        AreaSystem areas = World.GetSystem<AreaSystem>();
        // Every area is completed before the search, as the new hall may land anywhere on the map
        // and not just in the first town's surroundings.
        for (int y = 0; y < areas.areaRowsNum; y++)
            for (int x = 0; x < areas.areaColsNum; x++)
                areas.CompleteArea(new lumet.tarn.math.Index(x, y), null, showEvent: false);
        Place(chip => chip.category == MapChipData.CATEGORY_TOWN_HALL, 0, 0, World.map.width, World.map.height);
        return towns.townsCache[1];
    }

    public Entity Build(int category)
    {
        TownComponent town = Town.town;
        return Place(chip => chip.category == category, town.xi, town.yi, town.width, town.height);
    }

    /// <summary>
    /// Puts up the first building or warehouse in the table that fits the condition, at the first
    /// spot in the rectangle where it can stand. It throws when no row fits or no spot is left, so
    /// callers never get null.
    /// </summary>
    private Entity Place(Predicate<MapChipData> which, int left, int top, int width, int height)
    {
        MapChipData chip = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING or MapChipData.TYPE_WAREHOUSE } && which(row))!;
        foreach (Vector2D<int> place in CellUtil.GetRange(left, top, width, height, Direction.DOWN))
        {
            List<Vector2D<int>> cells = CellUtil.GetRange(place.x, place.y, chip.sizeWidth, chip.sizeHeight, Direction.DOWN);
            // All cells of the building must be free, and PlaceChip may still refuse, in which
            // case the search goes on. The result is looked up by its chip, not by its position,
            // which is why FoundNeighbour reads its town from the cache instead.
            if (cells.TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, Direction.UP, chip))
                && ChipPlaceSystem.PlaceChip(World, place.x, place.y, Direction.UP, chip, cells, skipConstruction: true))
                return World.GetSystem<FacilitySystem>().GetFacilityList().First(e => e.mapChip.data == chip);
        }
        throw new InvalidOperationException($"There is no place for {chip.name}.");
    }

    /// <summary>
    /// Gives the first one in the facility list, or null if none stands. Callers that add an
    /// exclamation mark rely on the constructor having built that category.
    /// </summary>
    public Entity? Find(int category) => World.GetSystem<FacilitySystem>().GetFacilityList().FirstOrDefault(e => e.mapChip.data.category == category);

    /// <summary>A found boss, and the given number of people in the party against it. Without a party the boss has no followers.</summary>
    public BossConquest MakeConquest(int members = 0)
    {
        // Each call creates another boss in the world, three cells beside the town hall, while the
        // conquest's own id stays 1.
        Entity boss = World.CreateEnemyMonster(0, 0, 0, Direction.UP, 1, enemybase: null, 1, Level, maxLevel: 10 * Level);
        (boss.cell.xi, boss.cell.yi) = (Town.town.townhall.cell.xi + 3, Town.town.townhall.cell.yi);
        return new BossConquest
        {
            id = 1,
            areaDataId = -1,
            spBossDataId = -1,
            bossId = boss.id,
            state = (int)BossConquest.State.Found,
            level = Level,
            townId = Town.town.id,
            memberIds = [.. People.Take(members).Select(member => member.id)],
            followerDataIds = members == 0 ? null : [2, 3, 2]
        };
    }

    public Entity MakeEgg()
    {
        Entity egg = World.CreateEgg(0, 0, 0, 1, 3, 1);
        // An hour from now (3,600,000 ms), so the egg is still unhatched when a menu shows it.
        egg.egg.hatchTimeMillis = AppData.GetTimeMillis() + 3_600_000;
        return egg;
    }

    private Entity MakePlot()
    {
        // Takes a house that is tied to no job group and has a bed. Unlike the shops, the land
        // gets no flag for a finished setup.
        HouseData house = Data.houseData.First(row => row is { jobGroup: -1, bedId: not -1 });
        Entity land = World.CreateEntity(EntityType.Base, isDraft: false).AddLand(0, 0, house.id, 0, 0, 2, 2, 0, residents: [], furnitures: []);
        return land;
    }

    private Couple MakeCouple()
    {
        CoupleSystem couples = World.GetSystem<CoupleSystem>();
        Couple couple = couples.CreateCouple(People[0], People[1]);
        // Set to exactly the value required for a first birth, before the couple is handed to the
        // system.
        couple.FriendlyValue = FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH;
        couples.AddCouple(couple);
        return couple;
    }

    private Child MakeChild()
    {
        Entity father = People[0], mother = People[1];
        // The child has three jobs to choose from: the father's, the mother's and that of
        // People[2]. JobGroupIds and InitParamLevels are both made from this array, so their
        // indices match; a job without a group gives -1.
        JobData[] jobs = [.. new[] { father, mother, People[2] }.Select(parent => parent.human.job)];
        return new Child(default, LowestRank)
        {
            Name = "Pip",
            Father = MakeParent(father),
            Mother = MakeParent(mother),
            JobGroupIds = Array.ConvertAll(jobs, job => job.GetJobGroup()?.id ?? -1),
            InitPotentialLevel = 1,
            InitParamLevels = Array.ConvertAll(jobs, job => World.GetSystem<FamilySystem>().EnumerateChildInitParamLevels(job, 1, 0).ToArray()),
        };
    }

    private static Parent MakeParent(Entity parent) => new(parent.human.name, parent.human.jobId, parent.skill.maxSlotNum, parent);
}
