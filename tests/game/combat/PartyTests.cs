using model.conquest;
using DungeonConquestSystem = ecs.DungeonConquestSystem;
using HumanComponent = ecs.HumanComponent;

namespace tests.combat;

/// <summary>Parties wait for each of their members, whatever these were at when they were called.</summary>
public class PartyTests
{
    /// <summary>In updates: longer than a night, a rescue and a load of ore.</summary>
    private const int Patience = 8000;

    /// <summary>The step of a member who has arrived.</summary>
    private const int Arrived = 2;

    /// <summary>What somebody may be at, and how they come to it.</summary>
    private static readonly (string Name, Action<Realm, Entity> Begin)[] occupations_ =
    [
        ("strolls", (_, e) => AISystem.ChangeState(e, HumanComponent.STATE_WANDER, 0)),
        ("sleeps", (_, e) => AISystem.ChangeState(e, HumanComponent.STATE_SLEEP, 0)),
        ("lies wounded", (_, e) =>
        {
            Param.SetValue(e, Param.HP, 0, force: true);
            AISystem.ChangeState(e, HumanComponent.STATE_DOWN, 0);
        }),
        ("works in a mine", (realm, e) => TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_MINE), e, 0)),
        ("worked in a mine that is gone", (realm, e) =>
        {
            Entity mine = realm.Build(MapChipData.CATEGORY_MINE);
            TownSystem.AttachStaff(mine, e, 0);
            realm.Live(10);
            Realm.World.DestroyEntities([mine]);
        }),
        ("keeps watch", (realm, e) => TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_TOWER), e, 0)),
        ("fetches wood with a cart", (realm, e) => AISystem.HireCarter(realm.Build(MapChipData.CATEGORY_CART_PARK), e, realm.Town, Param.Wood, 0)),
        ("explores", (realm, e) =>
        {
            CellComponent hall = realm.Town.town.townhall.cell;
            Realm.World.GetSystem<DispatchSystem>().Send([e], hall.xi - 12, hall.yi);
        }),
        ("studies", (realm, e) => Realm.StartStudy(e, realm.Build(MapChipData.CATEGORY_LAB))),
        // Whoever stands like this must not stay there for ever.
        ("has lost the way to a mine", (realm, e) =>
        {
            TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_MINE), e, 0);
            e.ai.RemoveAllCommands();
            AISystem.ChangeState(e, HumanComponent.STATE_MINING, 1);
        }),
    ];

    /// <summary>Calls everybody to a cave, whatever they are at.</summary>
    private static DungeonConquest CallAll(Realm realm)
    {
        DungeonConquest cave = ConquestTests.PlaceCave(realm);
        for (int i = 0; i < occupations_.Length; i++) occupations_[i].Begin(realm, realm.People[i]);
        realm.Live(30);
        cave.SetParty(realm.Town, realm.People, []);
        Realm.World.GetSystem<DungeonConquestSystem>().StartConquest(cave);
        return cave;
    }

    /// <summary>Everybody must meet the condition at some time, but not all at once: a few go on to something else before the last one meets it.</summary>
    private static void AssertAll(Realm realm, Predicate<Entity> isSo)
    {
        HashSet<Entity> missing = [.. realm.People];
        realm.Live(() => missing.RemoveWhere(isSo) >= 0 && missing.Count == 0, Patience);
        Assert.Equal("", string.Join(", ", occupations_.Zip(realm.People).Where(pair => missing.Contains(pair.Second))
            .Select(pair => $"Who {pair.First.Name}: {pair.Second.ai.state}, {pair.Second.ai.phase}")));
    }

    [Fact]
    public void Whatever_people_are_at_a_party_comes_together()
    {
        using var realm = new Realm(occupations_.Length);
        DungeonConquest cave = CallAll(realm);
        // Whoever is called to a party that goes into a cave runs to that cave.
        AssertAll(realm, e => e.ai is { state: HumanComponent.STATE_CONQUERING, phase: >= Arrived } && e.human.Check(HumanComponent.FLAG_DASH));
        // When all of a party are at the cave they go in.
        Assert.True(realm.Live(() => cave.state > (int)DungeonConquest.State.WaitingForMember, 10));
    }

    [Fact]
    public void Who_is_called_back_from_a_party_goes_on_with_their_work()
    {
        using var realm = new Realm(occupations_.Length);
        DungeonConquest cave = CallAll(realm);
        realm.Live(100);
        Realm.World.GetSystem<DungeonConquestSystem>().CancelConquest(cave);
        // Nobody of a party that's called back goes on to the cave.
        AssertAll(realm, e => !e.human.Check(HumanComponent.FLAG_CONQUEST) && e.ai.state != HumanComponent.STATE_CONQUERING);
        AssertAll(realm, e => e.human.staffId == -1 || Occupation.Get(e.ai.state) is { IsPost: true }
            || e.ai.state is HumanComponent.STATE_MINING or HumanComponent.STATE_RESEARCHING);
    }

    [Fact]
    public void The_ruler_leads_a_party_only_when_nobody_has_to_wait_for_that()
    {
        using var realm = new Realm(1);
        Entity ruler = RealmSystem.GetKing(Realm.World)!;
        Assert.True(Leads());
        foreach (int flag in (int[])[HumanComponent.FLAG_DATE, HumanComponent.FLAG_SURVEY, HumanComponent.FLAG_CONQUEST])
        {
            ruler.human.FlagOn(flag);
            // A party doesn't wait for a ruler who has a date, surveys a place, or is with another party.
            Assert.False(Leads());
            ruler.human.FlagOff(flag);
        }
        ruler.resident.town = null;
        // A ruler who doesn't live in the party's town stays at home.
        Assert.False(Leads());
        ruler.resident.town = realm.Town;
        AISystem.ChangeState(ruler, HumanComponent.STATE_DOWN, 0);
        // Nobody who lies wounded joins a party.
        Assert.False(Leads());

        bool Leads()
        {
            var landlord = new BossConquest();
            landlord.SetParty(realm.Town, realm.People, []);
            return landlord.memberIds!.Contains(ruler.id);
        }
    }

    [Fact]
    public void Who_explored_goes_on_with_that_and_who_studies_is_left_alone()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        DungeonConquest cave = ConquestTests.PlaceCave(realm);
        Realm.World.GetSystem<DispatchSystem>().Send([person], hall.xi - 12, hall.yi);
        cave.SetParty(realm.Town, realm.People, []);
        caves.StartConquest(cave);
        Assert.Equal(HumanComponent.STATE_CONQUERING, person.ai.priorityState);
        caves.CancelConquest(cave);
        Assert.Equal(HumanComponent.STATE_EXPLORE, person.ai.priorityState);

        // Nobody chooses the ruler, who joins parties against landlords unasked and stays out of caves.
        Assert.False(DungeonConquestSystem.CanJoin(RealmSystem.GetKing(Realm.World)!, isFriend: false));
        person.human.job.group = 1;
        // Who has nothing else to do can be chosen for a party.
        Assert.True(DungeonConquestSystem.CanJoin(person, isFriend: false));
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        AISystem.ChangeState(person, HumanComponent.STATE_DOWN, 0);
        // Who lies wounded can't be chosen for a party.
        Assert.False(DungeonConquestSystem.CanJoin(person, isFriend: false));
        AISystem.ChangeState(person, HumanComponent.STATE_THINKING, 0);
        studies.AttachResearcher(studies.researches.First(), person);
        // Who studies isn't called to a party.
        Assert.False(DungeonConquestSystem.CanJoin(person, isFriend: false));
    }

    [Fact]
    public void A_cave_is_free_for_others_when_nobody_of_a_party_lives()
    {
        using var realm = new Realm(4);
        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        DungeonConquest cave = ConquestTests.PlaceCave(realm);
        Entity dozer = ConquestTests.KeepMonster(realm, realm.People[0], 5);
        cave.SetParty(realm.Town, [realm.People[0], realm.People[2]], []);
        caves.StartConquest(cave);
        (realm.People[0].ai.state, realm.People[0].ai.phase) = (HumanComponent.STATE_CONQUERING, Arrived);
        // Nobody waits for the dead.
        Die(realm.People[2]);
        Assert.Equal(DungeonConquest.State.Advancing, (DungeonConquest.State)cave.state);
        // The Dozer of a house goes in with its owner, and comes out again when the owner dies in there.
        Assert.True(dozer.hasInvisible);
        Die(realm.People[0]);
        Assert.False(dozer.hasInvisible);
        // When nobody of a party lives, the next one can go.
        cave.SetParty(realm.Town, [realm.People[1]], []);
        caves.StartConquest(cave);
        Assert.Equal(DungeonConquest.State.WaitingForMember, (DungeonConquest.State)cave.state);

        // A landlord can be challenged anew, too, when nobody of a party lives.
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        AreaData district = Data.areaData.First(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        Assert.True(areas.OpenArea(district.id));
        realm.Run.Step(2);
        BossConquestSystem landlords = Realm.World.GetSystem<BossConquestSystem>();
        BossConquest landlord = landlords.conquests.Single(conquest => conquest.areaDataId == district.id);
        landlords.ChangeState(landlord, BossConquest.State.Found);
        landlord.memberIds = [realm.People[1].id, realm.People[3].id];
        landlords.StartConquest(landlord);
        Assert.True(landlords.ExistsStartedConquest());
        (realm.People[1].ai.state, realm.People[1].ai.phase) = (HumanComponent.STATE_CONQUERING, Arrived);
        Die(realm.People[3]);
        Assert.True(Realm.Tells(Language.LT("All are at the landlord's door.<br>The fight begins!")), "They wait for the dead at a landlord's door.");
        Die(realm.People[1]);
        Assert.False(landlords.ExistsStartedConquest());

        static void Die(Entity person) =>
            Realm.World.Send(EventType.HumanDied, new HumanDiedEventArgs(person, HumanDiedEventArgs.DiedReason.EndOfLife));
    }

    /// <summary>In older saves, somebody was called to two parties.</summary>
    [Fact]
    public void A_saved_party_no_longer_waits_for_who_has_left_it()
    {
        NullHost host;
        using (var realm = new Realm(2))
        {
            host = realm.Run.Host;
            DungeonConquest cave = ConquestTests.PlaceCave(realm);
            cave.SetParty(realm.Town, realm.People, []);
            Realm.World.GetSystem<DungeonConquestSystem>().StartConquest(cave);
            ConquestParty.SendHome(realm.People[1]);
            Assert.True(realm.Live(() => ConquestParty.CountArrived(cave) == 1));
            realm.Live(100);
            // A party waits for everybody who belongs to it.
            Assert.Equal((int)DungeonConquest.State.WaitingForMember, cave.state);
            // Who closes the window finds the game saved.
            Assert.Null(Realm.State.SaveBeforeEnd());
        }
        using GameRun run = new GameRun(host).ReachMap();
        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        // A party sets out without those who have left it.
        Assert.True(run.Await(() => caves.SearchConquest(0) is { state: > (int)DungeonConquest.State.WaitingForMember }, 100));
    }

    /// <summary>Who was still to climb down from a tower, or to get up, went to the cave nevertheless.</summary>
    [Fact]
    public void Nobody_sets_out_once_the_party_is_called_off()
    {
        using var realm = new Realm(1);
        DungeonConquest cave = ConquestTests.PlaceCave(realm);
        AIComponent ai = realm.People[0].ai;
        cave.SetParty(realm.Town, realm.People, []);
        Realm.World.GetSystem<DungeonConquestSystem>().StartConquest(cave);
        ai.RemoveAllCommands();
        ai.AddCommandWait(5);
        AISystem.ChangeState(realm.People[0], HumanComponent.STATE_CONQUERING, 0);
        Assert.True(ai.HasCommand(AISystem.SCR_MOVE_ROUTE));
        ConquestParty.SendHome(realm.People[0]);
        Assert.False(ai.HasCommand(AISystem.SCR_MOVE_ROUTE));
    }

    /// <summary>The ruler, called from his mine to a guest, took the walk to the throne for that to the mine.</summary>
    [Fact]
    public void A_step_that_was_queued_for_something_else_is_forgotten_with_it()
    {
        using var realm = new Realm(1);
        AIComponent ai = realm.People[0].ai;
        ai.RemoveAllCommands();
        ai.AddCommandState(HumanComponent.STATE_MINING, 0);
        ai.AddCommandPhase(1);
        AISystem.Script(realm.People[0]);
        Assert.Equal((HumanComponent.STATE_MINING, 0), (ai.state, ai.phase));
    }

    [Fact]
    public void A_party_comes_from_one_town()
    {
        using var realm = new Realm();
        realm.FoundNeighbour();
        List<Entity> party = [realm.People[0]];
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT, members: party, townSwitch: true));
        Realm.Top!.SetTouchValue(GameView.VALUE_TOWN, 1);
        realm.Run.Step(3);
        // When the player turns to another town, nobody is chosen for the party any more.
        Assert.Empty(party);
    }
}
