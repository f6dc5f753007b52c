/*
 * Decides whether the conditions of events and other scripts hold. A condition is an int array
 * whose first element names its type. A list is checked line by line until one fails; each line is
 * tried first as a count for the whole game, then as a count of one thing named by an id, and last
 * as a plain yes or no. Both kinds of count end in Compare, which also records the measured and
 * the wanted value in a two-element array. Callers that don't ask for this progress share one
 * array, so its contents mean nothing between calls.
 */
namespace main;

// The conditions of scripts.
public sealed partial class AppData
{
    /// <summary>
    /// The category with which a CollectionNum condition counts found monsters that carry the zoo
    /// flag. Other categories count rows of the collection data instead.
    /// </summary>
    private const int ZooAnimals = 3;

    /// <summary>
    /// Read anew at each use and not kept, so that a condition measures the world that is the main
    /// one at that moment.
    /// </summary>
    private static World MainWorld => Worlds.Instance.Main;

    /// <summary>
    /// The array into which conditions write their progress when nobody asks for it. It's shared, as many conditions are checked
    /// in every frame.
    /// </summary>
    private readonly long[] ignoredProgress_ = new long[2];

    /// <summary>Whether an event may come by itself. Without conditions it never does.</summary>
    public bool CheckTerm(int id) =>
        (uint)id < (uint)Data.eventData.Length && Data.eventData[id] is { } row
        && !(row.onceLimit && row.isExecuted) && CheckTerm(row.termScript, allowNoTerm: false) && !WaitsForServer(row);

    /// <summary>Whether an event brings a building for contact with other players, while the game has no server yet.</summary>
    internal static bool WaitsForServer(EventData row) => !system.GameNetwork.IsServerNamed && Script.Brings(row.execScript, chip => chip.needsServer);

    /// <param name="allowNoTerm">The answer for an empty list.</param>
    public bool CheckTerm(int[][]? list, bool allowNoTerm)
    {
        // A readonly field can't be passed by reference, hence the local variable. The array
        // already has two elements, so the check below never replaces it and nothing is allocated.
        long[] progress = ignoredProgress_;
        return CheckTermProgress(list, ref progress, allowNoTerm);
    }

    /// <param name="progress">Gets the measured and the wanted value of the last condition that was looked at.</param>
    public bool CheckTermProgress(int[][]? list, ref long[] progress, bool allowNoTerm)
    {
        // A missing list and an empty one get the same answer, and the progress stays untouched.
        if (list is not { Length: > 0 }) return allowNoTerm;
        foreach (int[] line in list)
        {
            // A caller may pass null or an array of another length. It then gets a new one back
            // through the reference.
            if (progress is not { Length: 2 }) progress = new long[2];
            // Conditions that only hold or don't write no progress. Without clearing, a Trophy
            // line after a Coin line that measured 250 of 100 would still show 250 and 100; now it
            // shows 0 and 0.
            Array.Clear(progress);
            // All lines must hold. The first that fails ends the check, so the progress shows how
            // far that condition has come, and later lines aren't measured.
            if (!CheckTerm(line, ref progress)) return false;
        }
        return true;
    }

    /// <summary>
    /// Checks a single condition outside a list, without clearing the shared array first, as nobody
    /// reads the progress here.
    /// </summary>
    public bool CheckTerm(int[] line)
    {
        long[] progress = ignoredProgress_;
        return CheckTerm(line, ref progress);
    }

    /// <summary>
    /// Compares the measured x with the wanted v and needs an array of at least two elements. Both
    /// values are stored before the comparison, so they are there whatever the answer is: 7 against
    /// 10 with COMPARA_OVER gives false and leaves 7 and 10. An unknown comparator gives false too.
    /// </summary>
    public bool Compare(long x, long v, int comparator, ref long[] progress)
    {
        progress[0] = x;
        progress[1] = v;
        return comparator switch
        {
            Script.COMPARA_OVER_UP => x > v,
            Script.COMPARA_OVER => x >= v,
            Script.COMPARA_UNDER => x <= v,
            Script.COMPARA_LESS => x < v,
            Script.COMPARA_EQUAL => x == v,
            Script.COMPARA_NOT_EQUAL => x != v,
            _ => false,
        };
    }

    /// <summary>
    /// Finds the kind of a condition by trying: each Measure answers null for types that it doesn't
    /// know, and then the next step gets its turn. A count of zero isn't null and is compared like
    /// any other. A new type of condition therefore belongs in just one of the lists, as an earlier
    /// one would hide a later one.
    /// </summary>
    private bool CheckTerm(int[] line, ref long[] progress)
    {
        // An empty line never holds, so a list that contains one fails as a whole.
        if (line.Length == 0) return false;
        var type = (Script.Type)line[0];
        // The layout here is type, wanted value, comparator. With 620 coins, a Coin line that
        // wants 500 with COMPARA_OVER compares 620 >= 500 and holds. A line of such a type needs
        // all three elements.
        if (Measure(type) is { } total) return Compare(total, line[1], line[2], ref progress);
        // The layout here is type, id, wanted value, comparator, so the wanted value sits one
        // place further on. The length is tested first: a shorter line of such a type isn't
        // measured and ends as false in CheckState.
        if (line.Length > 3 && Measure(type, line[1]) is { } part) return Compare(part, line[2], line[3], ref progress);
        return CheckState(type, line);
    }

    /// <summary>Counts that a condition compares; null for conditions of other kinds.</summary>
    private long? Measure(Script.Type type) => type switch
    {
        Script.Type.RealYear => GetRealYear(),
        Script.Type.RealMonth => GetRealMonth(),
        Script.Type.RealDay => GetRealDay(),
        Script.Type.Time => GetHour(),
        Script.Type.PlayTime => GetPlayTimeMillis() / 3_600_000,
        Script.Type.Coin => GetCoin(),
        Script.Type.Stamina => GetStamina(),
        Script.Type.ResidentsNum => RealmSystem.CountResidnets(MainWorld, includeFriend: false),
        Script.Type.ChildrenNum => RealmSystem.GetResidents(MainWorld, includeFriend: false).Count(FamilySystem.IsChild),
        Script.Type.JobsNum => RealmSystem.CountRecruitedJobs(MainWorld),
        Script.Type.HomeownerNum => RealmSystem.CountHouseowner(MainWorld),
        Script.Type.LowHpNum => RealmSystem.CountResidentLowParameter(MainWorld, Param.HP, Define.TIRED_WALK_HP_RATE_THRESHOLD),
        Script.Type.LowMpNum => RealmSystem.CountResidentLowParameter(MainWorld, Param.MP, Define.LOW_MP_RATE_THRESHOLD),
        Script.Type.LowEnergyNum => RealmSystem.CountResidentLowParameter(MainWorld, Param.Energy, Define.LOW_ENERGY_RATE_THRESHOLD),
        Script.Type.DownNum => MainWorld.GetSystem<TownSystem>().woundedsCount,
        Script.Type.TownsNum => MainWorld.GetSystem<TownSystem>().townsCount,
        Script.Type.LandsNum => MainWorld.GetSystem<LandSystem>().landsCount,
        Script.Type.BuildNum => RealmSystem.CountBuiltMapChipAll(MainWorld),
        Script.Type.AreaOpenNum => MainWorld.GetSystem<AreaSystem>().CountExploredArea(),
        Script.Type.DangeonsNum => MainWorld.GetSystem<EnemyBaseSystem>().dungeonsCount,
        Script.Type.BrokenFacilitiesNum => CountBurnmarks(),
        Script.Type.TreasureStockNum => RealmSystem.CountTreasureStock(MainWorld),
        Script.Type.ItemStockNum => RealmSystem.CountItemStock(MainWorld),
        Script.Type.EggStockNum => CountEggs(),
        Script.Type.GoldCoinNum => CountDeposit(ItemData.GoldCoinItem),
        Script.Type.SilverCoinNum => CountDeposit(ItemData.SilverCoinItem),
        Script.Type.CopperCoinNum => CountDeposit(ItemData.CopperCoinItem),
        Script.Type.TrophiesNum => TrophySystem.CountCompletedTrophies(),
        Script.Type.ResearchCount => MainWorld.GetSystem<ResearchSystem>().TotalResearchCount(),
        Script.Type.ExploreSuspendedNum => MainWorld.GetSystem<DispatchSystem>().CountSuspendedExplorer(),
        Script.Type.ChallengeableBossCount => MainWorld.GetSystem<BossConquestSystem>().CountChallengeAbleConquest(),
        Script.Type.AllyMonsterNum => MainWorld.GetSystem<MonsterSystem>().allyMonstersNum,
        Script.Type.ItemTypes => Data.itemData.Count(
            row => row is { category: ItemData.CATEGORY_GLOBAL_ITEM, type: ItemData.TYPE_ITEM } && HasItem(null, row)),
        Script.Type.FoodTypes => Data.itemData.Count(row => row is { category: ItemData.CATEGORY_ITEM, type: ItemData.TYPE_FOOD, isFound: true }),
        Script.Type.SkillTypeNum => Data.skillData.Count(row => row is { isFound: true }),
        Script.Type.MonsterHuntedTypes => Data.monsterData.Count(row => row is { defeatCount: > 0 }),
        Script.Type.MonsterHuntedNum => Data.monsterData.Sum(row => (long)(row?.defeatCount ?? 0)),
        _ => GetSavedCount(type) is var slot and not -1 ? save.ints![slot] : null,
    };

    /// <summary>The place in the save where the game keeps the count that a condition compares; -1 for other conditions.</summary>
    private static int GetSavedCount(Script.Type type) => type switch
    {
        Script.Type.Rank => SAVEI_BEST_TOWN_RANK,
        Script.Type.MissionCompleteCount => SAVEI_MISSION_TOTAL_CLEAR,
        Script.Type.CloudRemovedNum => SAVEI_CLOUD_REMOVED_NUM,
        Script.Type.DispatchCount => SAVEI_DISPATCH_COUNT,
        Script.Type.TreasureAnalysisCount => SAVEI_TREASURE_ANALYSIS_COUNT,
        Script.Type.TotalVisitorNum => SAVEI_TOTAL_VISITOR_NUM,
        Script.Type.DungeonVictoryCount => SAVEI_DUNGEON_VICTORY_COUNT,
        Script.Type.DungeonSortieCount => SAVEI_DUNGEON_SORTIE_COUNT,
        Script.Type.DungeonLoseCount => SAVEI_DUNGEON_LOSE_COUNT,
        Script.Type.BossBattleSortieCount => SAVEI_BOSS_BATTLE_SORTIE_COUNT,
        Script.Type.BossBattleLoseCount => SAVEI_BOSS_BATTLE_LOSE_COUNT,
        Script.Type.FriendHelperCount => SAVEI_TOTAL_HELPER_COUNT,
        Script.Type.FriendMaxNum => SAVEI_BEST_FRIEND_NUM,
        Script.Type.HatchMonsterNum => SAVEI_HATCH_MONSTER_NUM,
        Script.Type.MarriageNum => SAVEI_MARRIAGES_TOTAL_NUM,
        Script.Type.BirthNum => SAVEI_BIRTHS_TOTAL_NUM,
        _ => -1,
    };

    /// <summary>The count of a single thing, such as one kind of building, that the condition names by its id.</summary>
    private long? Measure(Script.Type type, int id) => type switch
    {
        Script.Type.Point => GetPoint(id),
        Script.Type.Build => RealmSystem.CountBuiltMapChip(MainWorld, id),
        Script.Type.BuildAndStockNum => RealmSystem.CountFacilities(MainWorld, id) + Data.mapChipData[id].stock,
        Script.Type.FacilityLevel => Data.mapChipData[id].facilityData.level,
        Script.Type.HouseBuildNum => MainWorld.GetSystem<LandSystem>().CountHouseOf(id == Script.ANY_HOUSE ? null : Data.houseData[id]),
        Script.Type.Item => GetLargestStock(Data.itemData[id]),
        Script.Type.Valuable => Data.valuableData[id].stock,
        Script.Type.EquipNumByCategory => CountEquipment(id),
        Script.Type.CollectionNum when id == ZooAnimals => Data.monsterData.Count(row => row is { isFound: true } && row.Check(MonsterData.FLAG_FOR_ZOO)),
        Script.Type.CollectionNum => CountCollection(id),
        Script.Type.FriendMonsterNum => MainWorld.GetSystem<FriendCampaignSystem>().GetDefeatForMonsterId(id),
        _ => null,
    };

    // The methods below serve one condition each. If their lambdas stood in the lists above, every check of any condition would
    // take memory.

    private static int CountEquipment(int category) => Data.equipData.Count(row => row is { isFound: true } && row.category == category);

    /// <summary>
    /// Counts rows, not copies: each found row of the category adds one. Empty rows of the table
    /// don't match the pattern and are passed over.
    /// </summary>
    private static int CountCollection(int category) => Data.collectionData.Count(row => row is { isFound: true } && row.category == category);

    /// <summary>
    /// The largest stock in any one town, not the sum: towns with 4 and 9 give 9, so a condition
    /// that wants 10 fails. DefaultIfEmpty supplies a 0 when there is no town, as Max would throw
    /// on an empty sequence.
    /// </summary>
    private int GetLargestStock(ItemData item) => GetTowns().Select(town => GetItemStock(town, item)).DefaultIfEmpty().Max();

    /// <summary>
    /// One town at exactly 100 is enough, and the search stops there. Without towns the answer is
    /// false.
    /// </summary>
    private static bool IsFullAnywhere(int paramId) => GetTowns().Any(town => town.parameter.GetRateOrDefault(paramId, 0) == 100);

    /// <summary>Conditions that hold or don't, without a number to reach.</summary>
    private bool CheckState(Script.Type type, int[] line) => type switch
    {
        Script.Type.RealDayOfWeek => line[1] == 0 || line[1] == GetRealDayOfWeek(),
        Script.Type.EventExeced => (uint)line[1] < (uint)Data.eventData.Length && Data.eventData[line[1]] is { isExecuted: true },
        Script.Type.Job => RealmSystem.IsRecruited(MainWorld, Data.jobGroupData[line[1]]),
        Script.Type.AreaOpen => MainWorld.GetSystem<AreaSystem>().GetAreaState(Data.areaData[line[1]]) == AreaData.STATE_EXPLORED,
        Script.Type.Trophy => Data.trophyData[line[1]].isCompleted,
        Script.Type.TutorialComplete => Data.tutorialData[line[1]].isEnd,
        Script.Type.Researched => MainWorld.GetSystem<ResearchSystem>().IsResearched(Data.researchData[line[1]]),
        Script.Type.FindResearch => Data.researchData[line[1]].isFound,
        Script.Type.PointFull => IsFullAnywhere(line[1]),
        Script.Type.RankPointFull => GetTowns().Any(town => town.parameter[Param.Rank].expRate == 100),
        Script.Type.OpenFlag => CheckSaveFlag(1 << line[1]),
        Script.Type.FriendlyRateMoreThan1 => CheckSaveFlag((int)GameFlag.FriendlyRateMoreThan1),
        _ => false,
    };

    /// <summary>
    /// Adds up the eggs in the warehouses of all towns, unlike the Item condition, which looks for
    /// the best single town. Without towns it gives 0.
    /// </summary>
    private static int CountEggs()
    {
        EggSystem system = MainWorld.GetSystem<EggSystem>();
        int eggs = 0;
        foreach (Entity town in MainWorld.GetSystem<TownSystem>().townsCache) eggs += system.CountEggsInWarehouse(town);
        return eggs;
    }

    /// <summary>
    /// Hands on the town system's cache without copying it here, for the conditions that search or
    /// compare towns.
    /// </summary>
    private static IEnumerable<Entity> GetTowns() => MainWorld.GetSystem<TownSystem>().townsCache;

    /// <summary>
    /// Without a coin item the count is 0, so the condition is still compared as usual and doesn't
    /// fail with an exception.
    /// </summary>
    private static int CountDeposit(ItemData? coin) => coin == null ? 0 : MainWorld.GetSystem<CoinSystem>().GetAllTownsDeposit(coin);

    /// <summary>The map keeps the count, as the conditions of events can ask for it several times a second and there are thousands of chips.</summary>
    private static int CountBurnmarks()
    {
        MapComponent map = MainWorld.map;
        // A negative number means that the chips haven't been counted. Zero is a valid count and
        // is returned at once, so a map without burnmarks isn't searched again. A kept count is
        // returned as it stands: code that changes burnmark chips has to adjust it or make it
        // negative.
        if (map.burnmarks >= 0) return map.burnmarks;
        // Counting must start from zero and not from the negative mark: from -1, three burnmarks
        // would come out as 2.
        map.burnmarks = 0;
        foreach (Entity chip in MainWorld.GetSubSet(ComponentType.MapChip))
            if (chip.mapChip.data.type == MapChipData.TYPE_BURNMARK) map.burnmarks++;
        return map.burnmarks;
    }
}
