/*
 * Offers the deeds that send people out of town and those that hurt or heal them. GetOutingDeeds
 * lists them: exploring and surveys look for a goal with FindGoal, while caves, landlords and the
 * endless stairs share SendParty, which picks the members and starts the fight in the system that
 * fits the goal. A party first gathers, and may then be called off or begin without the others.
 * The endless stairs are a cave added by hand under a fixed number, which the other methods look
 * for.
 */
using balance;
using model.conquest;
using model.survey;
using resource;
using ComponentType = ecs.ComponentType;
using DungeonConquestSystem = ecs.DungeonConquestSystem;
using HumanComponent = ecs.HumanComponent;

namespace tests.books;

// Explorers, surveyors and parties, and who is beaten.
internal sealed partial class Deeds
{
    /// <summary>
    /// How far from a town people are sent, or further if it's larger, how many caves there are to choose from, and of how many people one may lie wounded.
    /// </summary>
    private const int FarOut = 20, Caves = 4, Healthy = 8;

    private static DungeonConquestSystem CaveFights => Get<DungeonConquestSystem>();
    private static BossConquestSystem Landlords => Get<BossConquestSystem>();
    private static DispatchSystem Dispatches => Get<DispatchSystem>();
    private static SurveySystem Surveys => Get<SurveySystem>();

    /// <summary>
    /// Exploring ends by setting the elapsed frames to half of the largest number, which leaves
    /// room to count on without overflow. Wounding stops when more than one in eight lies down: of
    /// 16 people, 2 down still allow another, 3 don't. No party goes to a landlord while such a
    /// fight is under way.
    /// </summary>
    private Deed[] GetOutingDeeds() =>
    [
        On("send exploring", () => People.Where(DispatchSystem.CanDispatch), SendExploring),
        On("send a thinker exploring", () => Thinkers.Where(DispatchSystem.CanDispatch), SendExploring),
        // They have seen enough, and wait for the player.
        On("end exploring", () => Explorers.Where(e => e.ai.state == HumanComponent.STATE_EXPLORE),
            e => Do(() => e.ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES] = int.MaxValue / 2)),
        On("let all go on", () => Towns.Where(town => Dispatches.SearchSuspendedExplorers(town).Any()), LetAllGoOn),
        On("let an explorer go on", () => Explorers.Where(IsSuspended), e => Do(() => Dispatches.ResumeExplore(e))),
        On("call an explorer back", () => Explorers, e => Do(() => Dispatches.CancelExplore(e))),
        On("fetch home", () => People.Where(Game.State.CanRecallResidentToTown), e => Do(() => e.human.FlagOn(HumanComponent.FLAG_RECALL))),
        On("begin a survey", () => People.Where(e => DispatchSystem.CanDispatch(e) && LandSystem.IsHouseowner(e)
            && !e.human.Check(HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_CONQUEST)), BeginSurvey),
        On("end a survey", () => Surveys.runningSurveys, EndSurvey, "chest+"),
        On("open a cave", OpenCave),
        On("send into a cave", () => CaveFights.conquests.Where(cave => cave is { isThere: true, state: (int)DungeonConquest.State.None }), SendParty),
        On("send up endless stairs", SendUpstairs, "building+"),
        On("send to a landlord", () => Landlords.ExistsStartedConquest() ? []
            : Landlords.conquests.Where(fight => fight.state == (int)BossConquest.State.Found), SendParty),
        On("call a party off", () => GatheringParties, CallOff),
        On("begin without the others", () => GatheringParties.Where(party => ConquestParty.CountArrived(party) > 0), BeginNow),
        On("lose endless stairs to raiders", LoseStairs, "building-"),
        // Who falls in the shop puts what's ready on the shelf, and a herder gives up the pasture.
        On("wound", () => People.Count(IsDown) * Healthy > People.Count() ? []
            : People.Where(e => !IsDown(e) && !e.hasInvisible && !IsAtStore(e) && !IsEntering(e)), Beat, "goods-", "post-"),
        On("wound who carries something", () => People.Where(e => !IsDown(e) && !IsAtStore(e) && e.ai.subject4?.position?.parent == e),
            Beat, "goods-", "post-"),
        On("wound who has seen enough", () => Explorers.Where(e => !IsDown(e) && IsSuspended(e) && !IsEntering(e)), Beat, "goods-", "post-"),
        On("heal everybody", HealAll),
    ];

    private static bool IsDown(Entity e) => e.ai.state == HumanComponent.STATE_DOWN;
    /// <summary>At the door of a cave nobody is attacked any more.</summary>
    private static bool IsEntering(Entity e) => e.ai is { state: HumanComponent.STATE_CONQUERING, phase: >= AISystem.ConquestStep.Enter };
    /// <summary>
    /// Such an explorer waits until resumed or called back, so this picks whom the deeds may let go
    /// on.
    /// </summary>
    private static bool IsSuspended(Entity e) => e.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED);
    /// <summary>
    /// Includes the suspended ones, as both flags are tested apart.
    /// </summary>
    private static IEnumerable<Entity> Explorers => People.Where(e => e.human.Check(HumanComponent.FLAG_DISPATCH));

    /// <summary>Some of them, at most so many, as the dice fall.</summary>
    private Entity[] Some(IEnumerable<Entity> all, int most) => [.. all.ToArray().OrderBy(_ => dice.Next()).Take(dice.Next(0, most + 1))];

    private Location? FindGoal(Entity town, bool isSurvey)
    {
        CellComponent hall = town.town.townhall.cell;
        // Each try reaches one cell further, from 20 on, so that a goal beyond a large town's
        // ground comes within reach. The offsets go from -far to far - 1.
        for (int far = FarOut; far < FarOut + Tries; far++)
            if (new Location(hall.xi + dice.Next(-far, far), hall.yi + dice.Next(-far, far)) is var goal
                && Get<DispatchAreaSelectSystem>().CheckDispatch(goal.x, goal.y, isSurvey, showToast: false)) return goal;
        return null;
    }

    private bool SendExploring(Entity e)
    {
        if (FindGoal(e.resident.town!, isSurvey: false) is not { } goal) return false;
        // The chosen one always goes, with up to two others of the same town who can be sent: a
        // group of one to three.
        Dispatches.Send([e, .. Some(GetPeople(e.resident.town!).Where(other => other != e && DispatchSystem.CanDispatch(other)), 2)], goal.x, goal.y);
        return true;
    }

    private static bool LetAllGoOn(Entity town)
    {
        // Copied before the loop, as resuming takes people out of what is searched.
        Entity[] waiting = [.. Dispatches.SearchSuspendedExplorers(town)];
        foreach (Entity e in waiting) Dispatches.ResumeExplore(e);
        return waiting.Length > 0;
    }

    /// <summary>
    /// A survey, then a goal: if either is missing, nobody is sent.
    /// </summary>
    private bool BeginSurvey(Entity e) => Any(Data.surveyData.Where(row => row is { isFound: true, canSurvey: true, isRemainingEarnableRewardCount: true }))
        is { } row && FindGoal(e.resident.town!, isSurvey: true) is { } goal && Do(() => Surveys.StartSurvey([row], e, goal));

    /// <summary>At once, with glints.</summary>
    private static bool EndSurvey(Survey survey) => Do(() =>
    {
        // A finish time long past makes the survey due, so it must be set before the button at its
        // place is touched.
        survey.FinishTimeMillis = 1;
        Realm.Touch(ButtonIds.Survey, survey.Location.x, survey.Location.y);
    });

    /// <summary>Caves open by themselves, but seldom.</summary>
    private bool OpenCave()
    {
        Location[] wild = [.. Get<TownSystem>().EnumerateLocationsOutOfTownTerritory()];
        // Without wild ground the draw below would have nothing to choose from.
        if (Get<EnemyBaseSystem>().dungeonsCount >= Caves || wild.Length == 0) return false;
        MapChipData cave = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_DUNGEON);
        for (int i = 0; i < Tries; i++)
        {
            Location cell = wild[dice.Next(wild.Length)];
            // The cave covers 2 by 2 cells. The 4 by 4 from one cell before it also check a free
            // margin all around.
            if (CellUtil.GetRange(cell.x - 1, cell.y - 1, 4, 4, Direction.DOWN).TrueForAll(near =>
                    EnemyBaseSystem.CanPlaceDungeon(World, near.x, near.y, [MapChipData.CATEGORY_LOG_BRIDGE, MapChipData.CATEGORY_WATER]))
                && ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.RIGHT, cave, CellUtil.GetRange(cell.x, cell.y, 2, 2, Direction.UP),
                    constructStart: true, constructEnd: false, animation: true)) return true;
        }
        return false;
    }

    private bool SendParty(Conquest goal)
    {
        // Anybody who can join decides by being drawn first which town sends the party. The rest
        // come from that town.
        if (Any(People.Where(e => DungeonConquestSystem.CanJoin(e, isFriend: false))) is not { } first) return false;
        int most = goal is BossConquest ? BossConquestSystem.GetMaxMembersNum() : DungeonConquestSystem.GetMaxMembersNum();
        // One place is taken by the first: with a limit of 4, none to three others join, so the
        // party has one to four members.
        Entity[] party = [first, .. Some(GetPeople(first.resident.town!)
            .Where(e => e != first && DungeonConquestSystem.CanJoin(e, isFriend: false)), most - 1)];
        foreach (Entity e in party) Note($"sent to {goal.GetType().Name} {goal.id}", e);
        // The party must be set before the fight is started. Landlords and caves are then started
        // by different systems.
        goal.SetParty(first.resident.town!, party, []);
        if (goal is BossConquest landlord) Landlords.StartConquest(landlord);
        else CaveFights.StartConquest((DungeonConquest)goal);
        return true;
    }

    /// <summary>
    /// Stairs that are still a site don't count, as Buildings leaves those out.
    /// </summary>
    private static Entity? FindStairs() => Buildings.FirstOrDefault(e => e.mapChip.data.category == MapChipData.CATEGORY_DUNGEON_ENDLESS);

    /// <summary>The number of the party on endless stairs. There's only one at a time.</summary>
    private const int Upstairs = -1;

    private bool SendUpstairs()
    {
        // The order matters: a fight on the stairs is looked for first, so none are built when the
        // deed is refused anyway. New ones are built only if none stand.
        if (CaveFights.SearchConquest(Upstairs) != null || (FindStairs() ?? BuildStairs()) is not { } door) return false;
        DungeonData row = Data.dungeonData.First(row => row?.Check(DungeonData.FLAG_ENDLESS) == true);
        var stairs = new DungeonConquest
        {
            id = Upstairs,
            dataId = row.id,
            dungeonId = door.id,
            level = row.minExtraLv + 1,
            // Else strong people would stay there for hours.
            travelDepth = Define.ENDLESS_DUNGEON_LV_MAX_DEPTH,
            dungeonObjectQueue = new(new GameObjectComparer()),
            gotTreasureDataIds = new(),
        };
        // Known to the system before a party is sent, so that starting it finds the fight in the
        // table.
        CaveFights.AddConquestTable(stairs);
        // The stairs may be new, also when nobody goes there.
        SendParty(stairs);
        return true;
    }

    /// <summary>
    /// Tries the town's area cell by cell and takes the first fit, so stairs are found wherever
    /// there's room. Without construction they're ready at once, and FindStairs can return them.
    /// It's null without a town or room.
    /// </summary>
    private Entity? BuildStairs()
    {
        MapChipData stairs = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_DUNGEON_ENDLESS);
        if (Any(Towns)?.town is not { } town) return null;
        foreach (Vector2D<int> at in CellUtil.GetRange(town.xi, town.yi, town.width, town.height, Direction.DOWN))
        {
            List<Vector2D<int>> cells = CellUtil.GetRange(at.x, at.y, stairs.sizeWidth, stairs.sizeHeight, Direction.DOWN);
            if (cells.TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, Direction.DOWN, stairs))
                && ChipPlaceSystem.PlaceChip(World, at.x, at.y, Direction.DOWN, stairs, cells, skipConstruction: true)) return FindStairs();
        }
        return null;
    }

    /// <summary>While a party is inside that has found something.</summary>
    private static bool LoseStairs() => CaveFights.SearchConquest(Upstairs) is { gotTreasureDataIds.Count: > 0, dungeon: { isDestroyed: false } stairs }
        && Do(() => DestructSystem.DestructChip(World, stairs.cell.xi, stairs.cell.yi, CellUtil.GetRange(stairs.mapChipRect.ToRect(), Direction.DOWN),
            addStock: false, byAttack: true));

    /// <summary>The parties that wait until everybody is there.</summary>
    private static IEnumerable<Conquest> GatheringParties => CaveFights.conquests.Where(cave => cave.state == (int)DungeonConquest.State.WaitingForMember)
        .Concat<Conquest>(Landlords.conquests.Where(fight => fight.state == (int)BossConquest.State.WaitingForMember));

    /// <summary>
    /// Each kind of fight is cancelled by its own system, so the party's type decides.
    /// </summary>
    private static bool CallOff(Conquest party) => Do(() =>
    {
        if (party is BossConquest landlord) Landlords.CancelConquest(landlord);
        else CaveFights.CancelConquest((DungeonConquest)party);
    });

    /// <summary>
    /// A landlord's fight begins in one step. For a cave those who haven't arrived must be left
    /// behind first, and then the rest advance.
    /// </summary>
    private static bool BeginNow(Conquest party) => Do(() =>
    {
        if (party is BossConquest landlord)
        {
            Landlords.StartNow(landlord);
            return;
        }
        ConquestParty.LeaveOthersBehind(party);
        CaveFights.StartAdvancing((DungeonConquest)party);
    });

    /// <summary>A monster beats somebody, wherever they are.</summary>
    private bool Beat(Entity e)
    {
        // The event names a victor, so without any monster on the map nobody is beaten.
        if (Any(All(ComponentType.Enemy).Where(enemy => enemy is { hasMonster: true, hasAI: true })) is not { } victor) return false;
        // The health is gone before the event is sent, so that whoever handles it sees a beaten
        // person.
        Param.SetValue(e, Param.HP, 0, force: false);
        World.Send(EventType.HumanDown, e, victor);
        return true;
    }

    /// <summary>So that parties win sometimes, and nobody is too tired for anything.</summary>
    private static bool HealAll() => Do(() =>
    {
        // Who is down is left out: filling their health would not fit their state, and they have
        // to recover in the game's own way.
        foreach (Entity e in People.Where(e => !IsDown(e)))
            foreach (int kind in (int[])[Param.HP, Param.Energy]) Param.SetValue(e, kind, Param.GetMaxValue(e, kind), force: false);
    });
}
