/*
 * Keeps a table of things a realm can go through, each with one test for its beginning and one for
 * its reward, and stores the minute at which each test first held. Diary calls Write again and
 * again with the current minute; that first updates what must be remembered from look to look,
 * then runs the tests that haven't held yet. Lived, Missing and Print only read the stored
 * minutes, so they are as fresh as the last Write. The tests ask the running game anew each time,
 * so a state that comes and goes between two looks is missed.
 */
using model.resident;

namespace balance;

/// <summary>
/// The parts of the game that a realm should go through, from couples to trophies: in which minute each began, and in which it first brought its reward.
/// </summary>
internal sealed class Chronicle
{
    private sealed record Life(string Name, string Start, Func<bool> HasBegun, string Reward, Func<bool> HasPaid)
    {
        /// <summary>
        /// Null means not seen yet. Write sets these through its loop variable, so Life has to stay
        /// a reference type.
        /// </summary>
        public double? Begun, Paid;
    }

    private readonly Life[] lives_;
    /// <summary>
    /// The level at which each allied Dozer was first seen, against which HasDozerGrown compares.
    /// </summary>
    private readonly Dictionary<Entity, int> dozers_ = [];
    /// <summary>
    /// People once seen carting with a load that still existed. Nobody is taken out again, so a
    /// later look can tell that they have stopped.
    /// </summary>
    private readonly HashSet<Entity> loaded_ = [];
    /// <summary>
    /// Once true, these stay true: they hold what a single look at the realm can't show.
    /// </summary>
    private bool isRaided_, isRepelled_, isDelivered_;

    private static int[] Counts => Game.State.save.ints!;
    /// <summary>
    /// Leaves out residents without AI, because many of the tests read e.ai. The query runs afresh
    /// at each use.
    /// </summary>
    private static IEnumerable<Entity> People => TownSystem.GetOwnResidents(Game.World).entities.Where(e => e.hasAI);
    private static Entity[] Towns => Game.Get<TownSystem>().townsCache;

    /// <summary>
    /// The tests are only stored here and run in Write. Names must differ, since Diary uses them as
    /// keys for its news, and they must fit its sentence "nobody lived what ... bring". Couples
    /// also count as rewarded once there has been a marriage, in case they wed between two looks.
    /// </summary>
    public Chronicle(Player player) => lives_ =
    [
        new("couples", "two fall in love", () => AnyCouple(_ => true), "they are ready to marry", () => AnyCouple(MarriageSystem.CanMarry) || Marriages > 0),
        new("weddings", "the first wedding", () => Marriages > 0, "a child is born", () => Counts[AppData.SAVEI_BIRTHS_TOTAL_NUM] > 0),
        new("children", "one grows up in the Day-care", () => Game.Get<FamilySystem>().EnumerateAllChildren().Any(), "it lives and works in a town",
            () => People.Any(FamilySystem.IsChild)),
        new("eggs", "one lies in store", () => Game.World.GetSubSet(ComponentType.Egg).count > 0, "a Dozer hatches", () =>
            Counts[AppData.SAVEI_HATCH_MONSTER_NUM] > 0),
        new("tame Dozers", "one lives with people", () => Game.Get<MonsterSystem>().allyMonstersNum > 0, "it has grown", HasDozerGrown),
        new("herds", "an animal grazes", () => CountAnimals() > 0, "a herder brings in what it gives",
            () => People.Any(e => e.ai.state == ecs.HumanComponent.STATE_BREEDING)),
        new("mounts", "a stable stands", () => HasBuilt(MapChipData.CATEGORY_STABLE), "somebody rides", () => People.Any(AISystem.IsOnVehicle)),
        new("caves", "a party goes in", () => Counts[AppData.SAVEI_DUNGEON_SORTIE_COUNT] > 0, "it's cleared", () =>
            Counts[AppData.SAVEI_DUNGEON_VICTORY_COUNT] > 0),
        new("landlords", "a fight", () => Counts[AppData.SAVEI_BOSS_BATTLE_SORTIE_COUNT] > 0, "the district wakes",
            () => Counts[AppData.SAVEI_BOSS_BATTLE_SORTIE_COUNT] > Counts[AppData.SAVEI_BOSS_BATTLE_LOSE_COUNT]
                && Game.Get<AreaSystem>().CountExploredArea() > Home),
        new("raids", "Dozers come for a town", () => isRaided_, "they are driven off", () => isRepelled_),
        new("trade", "a guest comes", () => Counts[AppData.SAVEI_TOTAL_VISITOR_NUM] > 0, "pennies lie in the box",
            () => Towns.Any(town => Game.State.GetCoinDeposit(town, ItemData.CopperCoinItem!) > 0)),
        new("carts", "a carter sets out", () => People.Any(IsCarting), "the load is home", () => isDelivered_),
        new("several towns", "the second is founded", () => Towns.Length > 1, "it reaches rank 5", () =>
            Towns.Count(town => Param.GetValue(town, Param.Rank) >= 5) > 1),
        new("exhibits", "a house to show things", () => GetShelves().Any(), "guests pay to see one", () =>
            GetShelves().Any(shelf => Param.GetValue(shelf, Param.UseCount) > 0)),
        new("studies", "one is begun", () => Game.Get<ResearchSystem>().researches.Any(study => study.state != model.research.Research.State.None), "it's done",
            () => Game.Get<ResearchSystem>().researches.Any(study => study.researchCount > 0)),
        new("surveys", "somebody sets out", () => Game.Get<SurveySystem>().runningSurveysCount > 0, "the find is home", () => player.Surveys > 0),
        new("masters", "a veteran begins to teach", () => Game.Get<InheritSystem>().masterHumans.Count > 0, "a pupil has learnt",
            () => People.Any(e => Param.GetValue(e, Param.InhertNum) > 0)),
        new("trophies", "one is won", () => Data.trophyData.Any(row => row is { isCompleted: true }), "its glints are fetched",
            () => Data.trophyData.Any(row => row is { isRewardReceived: true })),
        new("errands", "one is taken on", () => Game.Get<MissionSystem>().isChallenging, "it's paid", () => Counts[AppData.SAVEI_MISSION_TOTAL_CLEAR] > 0),
        new("awakenings", "the first", () => People.Any(e => e.parameter[Param.Potential].level > 1), "somebody gets further than before",
            () => People.Any(e => e.parameter[Param.Potential].level > 1
                && e.parameter[Param.HP].level > e.human.job.GetParamMaxLevel(Param.HP))),
    ];

    /// <summary>
    /// The count of explored districts must exceed this before a landlord's defeat counts: with 9
    /// it doesn't, with 10 it does.
    /// </summary>
    private const int Home = 9;

    private static int Marriages => Counts[AppData.SAVEI_MARRIAGES_TOTAL_NUM];

    private static bool AnyCouple(Predicate<Couple> isSuch) =>
        People.Any(e => Game.Get<CoupleSystem>().EnumerateCouplesOfResident(e).Any(couple => isSuch(couple)));

    private static bool IsCarting(Entity e) => e.ai.state == ecs.HumanComponent.STATE_TRANSPORT;

    /// <summary>
    /// A building still under construction doesn't count. hasMapChip is tested before mapChip is
    /// read.
    /// </summary>
    private static bool HasBuilt(int category) => Game.World.GetSubSet(ComponentType.Facility).entities.Any(e => e
        is { hasMapChip: true, hasConstruction: false }
        && e.mapChip.data.category == category);

    private static IEnumerable<Entity> GetShelves() => Game.World.GetSubSet(ComponentType.Facility).entities
        .Where(e => e is { hasMapChip: true, hasConstruction: false }
        && e.mapChip.data.category == MapChipData.CATEGORY_EXHIBITION_SHELF);

    /// <summary>
    /// Adds up the animals of all pastures; without a pasture the sum is 0, so herds haven't begun.
    /// </summary>
    private static int CountAnimals() => Game.World.GetSubSet(ComponentType.Facility).entities
        .Where(e => e is { hasMapChip: true } && e.mapChip.data.type == MapChipData.TYPE_PASTURE).Sum(e => Param.GetValue(e, Param.Animal));

    /// <summary>
    /// A Dozer without a noted level is compared with int.MaxValue and so never counts as grown.
    /// </summary>
    private bool HasDozerGrown() => Game.Get<MonsterSystem>().allyMonsters.Any(e => e.monster.level > dozers_.GetValueOrDefault(e, int.MaxValue));

    public void Write(double minute)
    {
        // TryAdd keeps the first level: a Dozer first seen at level 3 has grown at level 4, but
        // not on the look that notes it.
        foreach (Entity dozer in Game.Get<MonsterSystem>().allyMonsters) dozers_.TryAdd(dozer, dozer.monster.level);
        isRaided_ |= Array.Exists(Towns, town => town.town.Check(TownComponent.FLAG_TODAY_ATTACK_NOTICED));
        // Needs isRaided_ from the line above, or a realm that was never raided would count as
        // having driven raiders off.
        isRepelled_ |= isRaided_
            && !Game.World.GetSubSet(ComponentType.Enemy).entities.Any(e => e
                is { isDestroyed: false, hasAI: true, ai.priorityState: MonsterComponent.STATE_ATTACK });
        // Somebody who was loaded at an earlier look and no longer carts has delivered. The test
        // for destroyed entities comes first, so their AI isn't read.
        isDelivered_ |= loaded_.Any(e => !e.isDestroyed && !IsCarting(e));
        loaded_.UnionWith(People.Where(e => IsCarting(e) && e.ai.subject4 is { isDestroyed: false }));
        foreach (Life life in lives_)
        {
            if (life.Begun == null && life.HasBegun()) life.Begun = minute;
            // A reward can be seen before its beginning was. If the first sight of it is at minute
            // 12, both become 12; if it had begun at 5, that 5 stays.
            if (life.Paid == null && life.HasPaid()) (life.Begun, life.Paid) = (life.Begun ?? minute, minute);
        }
    }

    /// <summary>The parts of the game that have brought their reward, such as "weddings".</summary>
    public IEnumerable<string> Lived => lives_.Where(life => life.Paid != null).Select(life => life.Name);

    /// <summary>
    /// Includes what has begun but not yet brought its reward. Diary turns these into faults when
    /// the game got beyond its LateRank.
    /// </summary>
    public IEnumerable<string> Missing => lives_.Where(life => life.Paid == null).Select(life => life.Name);

    public void Print()
    {
        Console.WriteLine("Lived, by the minute:");
        foreach (Life life in lives_)
            Console.WriteLine($"    {life.Name}: {life.Start} {Tell(life.Begun)}, {life.Reward} {Tell(life.Paid)}");
    }

    /// <summary>
    /// Tests for null, not zero, so minute 0 gives "at 0". Minutes are rounded: 12.4 gives "at 12".
    /// </summary>
    private static string Tell(double? minute) => minute is { } at ? $"at {at:0}" : "never";
}
