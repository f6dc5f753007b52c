using balance;
using model.conquest;
using ComponentType = ecs.ComponentType;
using DungeonConquestSystem = ecs.DungeonConquestSystem;
using HumanComponent = ecs.HumanComponent;

namespace tests.books;

// Explorers, surveyors and parties.
internal sealed partial class Deeds
{
    /// <summary>How far from a town people are sent, and how many caves there are to choose from.</summary>
    private const int FarOut = 30, Caves = 4;

    private static DungeonConquestSystem CaveFights => Get<DungeonConquestSystem>();
    private static BossConquestSystem Landlords => Get<BossConquestSystem>();

    private Deed[] GetOutingDeeds() =>
    [
        new("send exploring", SendExploring),
        new("let an explorer go on", GoOn),
        new("call an explorer back", CallBack),
        new("call an explorer home at once", CallHome),
        new("begin a survey", BeginSurvey),
        new("hurry a survey", HurrySurvey),
        new("open a cave", OpenCave),
        new("send into a cave", SendToCave),
        new("send up endless stairs", SendUpstairs, "building+"),
        new("send to a landlord", SendToLandlord),
        new("call a party off", CallOff),
        new("begin without the others", BeginNow),
        new("lose endless stairs to raiders", LoseStairs, "building-"),
        // Who falls in the shop puts what's ready on the shelf.
        new("fall", Fall, "goods-"),
        new("heal everybody", HealAll),
    ];

    /// <summary>Some of them, at most so many, as the dice fall.</summary>
    private Entity[] Some(IEnumerable<Entity> all, int most) => [.. all.ToArray().OrderBy(_ => dice_.Next()).Take(dice_.Next(1, most + 1))];

    private Location? FindGoal(Entity town, bool isSurvey)
    {
        for (int i = 0; i < Tries; i++)
            if (new Location(town.town.townhall.cell.xi + dice_.Next(-FarOut, FarOut), town.town.townhall.cell.yi + dice_.Next(-FarOut, FarOut)) is var goal
                && Get<DispatchAreaSelectSystem>().CheckDispatch(goal.x, goal.y, isSurvey, showToast: false)) return goal;
        return null;
    }

    private string? SendExploring()
    {
        // The ruler has other duties that may come between.
        bool isForRuler = Rarely(4);
        Entity[] party = Some(People.Where(e => DispatchSystem.CanDispatch(e) && (e.human.job.isKing || !isForRuler)), 3);
        if (party.Length == 0 || FindGoal(party[0].resident.town!, isSurvey: false) is not { } goal) return null;
        return Do("sent exploring", () => Get<DispatchSystem>().Send(party, goal.x, goal.y), party);
    }

    private string? GoOn() => Any(Get<TownSystem>().townsCache.SelectMany(Get<DispatchSystem>().SearchSuspendedExplorers)) is { } e
        ? Do("goes on", () => Get<DispatchSystem>().ResumeExplore(e), e) : null;

    private string? CallBack() => Any(People.Where(e => e.human.Check(HumanComponent.FLAG_DISPATCH))) is { } e
        ? Do("called back", () => Get<DispatchSystem>().CancelExplore(e), e) : null;

    private string? CallHome() => Any(People.Where(Game.State.CanRecallResidentToTown)) is { } e
        ? Do("called home", () => e.human.FlagOn(HumanComponent.FLAG_RECALL), e) : null;

    private string? BeginSurvey()
    {
        if (Any(People.Where(e => DispatchSystem.CanDispatch(e) && !e.human.Check(HumanComponent.FLAG_DISPATCH)
                && SurveySystem.IsLivingInAvailableSurveyRoom(e))) is not { } e
            || Any(Data.surveyData.Where(row => row is { isFound: true, canSurvey: true, isRemainingEarnableRewardCount: true })) is not { } row
            || FindGoal(e.resident.town!, isSurvey: true) is not { } goal) return null;
        return Do("surveys", () => Get<SurveySystem>().StartSurvey([row], e, goal), e);
    }

    /// <summary>It's over now, and waits for the player.</summary>
    private string? HurrySurvey()
    {
        if (Any(Get<SurveySystem>().runningSurveys.Where(survey => survey.RemainingTimeMillis > 0)) is not { } survey) return null;
        survey.FinishTimeMillis = 1;
        return Note("survey over", survey.Surveyor);
    }

    /// <summary>Caves open by themselves, but seldom.</summary>
    private string? OpenCave()
    {
        Location[] wild = [.. Get<TownSystem>().EnumerateLocationsOutOfTownTerritory()];
        if (Get<EnemyBaseSystem>().dungeonsCount >= Caves || wild.Length == 0) return null;
        MapChipData cave = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_DUNGEON);
        for (int i = 0; i < Tries; i++)
        {
            Location cell = wild[dice_.Next(wild.Length)];
            if (CellUtil.GetRange(cell.x - 1, cell.y - 1, 4, 4, Direction.DOWN).TrueForAll(near =>
                    EnemyBaseSystem.CanPlaceDungeon(World, near.x, near.y, [MapChipData.CATEGORY_LOG_BRIDGE, MapChipData.CATEGORY_WATER]))
                && ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.RIGHT, cave, CellUtil.GetRange(cell.x, cell.y, 2, 2, Direction.UP),
                    constructStart: true, constructEnd: false, animation: true)) return $"{cell.x},{cell.y}";
        }
        return null;
    }

    private string? SendParty(Conquest goal)
    {
        if (Any(Get<TownSystem>().townsCache) is not { } town) return null;
        int most = goal is BossConquest ? BossConquestSystem.GetMaxMembersNum() : DungeonConquestSystem.GetMaxMembersNum();
        Entity[] party = Some(People.Where(e => e.resident.town == town && DungeonConquestSystem.CanJoin(e, isFriend: false)), most);
        if (party.Length == 0) return null;
        string told = Note($"sent to {(goal is BossConquest ? "landlord" : "cave")} {goal.id}", party);
        goal.SetParty(town, party, []);
        if (goal is BossConquest landlord) Landlords.StartConquest(landlord);
        else CaveFights.StartConquest((DungeonConquest)goal);
        return told;
    }

    private string? SendToCave() =>
        Any(CaveFights.conquests.Where(cave => cave is { isThere: true, state: (int)DungeonConquest.State.None })) is { } cave ? SendParty(cave) : null;

    private string? SendToLandlord() => Landlords.ExistsStartedConquest() ? null
        : Any(Landlords.conquests.Where(fight => fight.state == (int)BossConquest.State.Found)) is { } landlord ? SendParty(landlord) : null;

    private static Entity? FindStairs() => Buildings.FirstOrDefault(e => e.mapChip.data.category == MapChipData.CATEGORY_DUNGEON_ENDLESS);

    /// <summary>The number of the party on endless stairs. There's only one at a time.</summary>
    private const int Upstairs = -1;

    private string? SendUpstairs()
    {
        if (CaveFights.SearchConquest(Upstairs) != null || (FindStairs() ?? BuildStairs()) is not { } door) return null;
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
        CaveFights.AddConquestTable(stairs);
        // The stairs may be new, also when nobody goes there.
        return SendParty(stairs) ?? Findings.Describe(door);
    }

    private Entity? BuildStairs()
    {
        MapChipData stairs = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_DUNGEON_ENDLESS);
        if (Any(Get<TownSystem>().townsCache)?.town is not { } town) return null;
        foreach (Vector2D<int> at in CellUtil.GetRange(town.xi, town.yi, town.width, town.height, Direction.DOWN))
        {
            List<Vector2D<int>> cells = CellUtil.GetRange(at.x, at.y, stairs.sizeWidth, stairs.sizeHeight, Direction.DOWN);
            if (cells.TrueForAll(cell => MapSystem.GetMapChip(World, cell.x, cell.y, building: true)?.mapChip.data.type is MapChipData.TYPE_TERRAIN)
                && ChipPlaceSystem.PlaceChip(World, at.x, at.y, Direction.DOWN, stairs, cells, skipConstruction: true)) return FindStairs();
        }
        return null;
    }

    /// <summary>While a party is inside that has found something.</summary>
    private string? LoseStairs()
    {
        if (CaveFights.SearchConquest(Upstairs) is not { gotTreasureDataIds.Count: > 0, dungeon: { isDestroyed: false } stairs }) return null;
        DestructSystem.DestructChip(World, stairs.cell.xi, stairs.cell.yi, CellUtil.GetRange(stairs.mapChipRect.ToRect(), Direction.DOWN), addStock: false,
            byAttack: true);
        return Findings.Describe(stairs);
    }

    /// <summary>The parties that wait until everybody is there.</summary>
    private static IEnumerable<Conquest> GatheringParties => CaveFights.conquests.Where(cave => cave.state == (int)DungeonConquest.State.WaitingForMember)
        .Concat<Conquest>(Landlords.conquests.Where(fight => fight.state == (int)BossConquest.State.WaitingForMember));

    private string? CallOff()
    {
        if (Any(GatheringParties) is not { } party) return null;
        string told = Note("called off", [.. ConquestParty.GetMembers(party)]);
        if (party is BossConquest landlord) Landlords.CancelConquest(landlord);
        else CaveFights.CancelConquest((DungeonConquest)party);
        return told;
    }

    private string? BeginNow()
    {
        if (Any(GatheringParties.Where(party => ConquestParty.CountArrived(party) > 0)) is not { } party) return null;
        string told = Note("begin now", [.. ConquestParty.GetMembers(party)]);
        if (party is BossConquest landlord) Landlords.StartNow(landlord);
        else
        {
            ConquestParty.LeaveOthersBehind(party);
            CaveFights.StartAdvancing((DungeonConquest)party);
        }
        return told;
    }

    /// <summary>A monster beats somebody who is out.</summary>
    private string? Fall()
    {
        if (Any(People.Where(e => !e.hasInvisible && !IsAtStore(e) && !e.hasModifyAnimation && e.ai.state != HumanComponent.STATE_DOWN
                && e.human.Check(AISystem.FlagsAway | HumanComponent.FLAG_DISPATCH))) is not { } e
            || Any(All(ComponentType.Monster)) is not { } monster) return null;
        return Beat(e, monster);
    }

    private string Beat(Entity e, Entity victor)
    {
        string told = Note("beaten", e);
        Param.SetValue(e, Param.HP, 0, force: false);
        World.Send(EventType.HumanDown, e, victor);
        return told;
    }

    /// <summary>So that parties win sometimes.</summary>
    private string HealAll()
    {
        foreach (Entity e in People)
            if (e.ai.state != HumanComponent.STATE_DOWN) Param.SetValue(e, Param.HP, Param.GetMaxValue(e, Param.HP), force: false);
        return "";
    }
}
