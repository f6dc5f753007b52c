using static tests.residents.Life;

namespace tests.residents;

/// <summary>What people turn to by themselves, at which hour, and what they leave alone.</summary>
public class ChoiceTests
{
    private static World World => Realm.World;

    [Fact]
    public void Work_in_fields_and_pastures_has_its_hours_and_its_people()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0], feed = realm.Build("Feed Trough"), field = realm.Build("Bread Field");
        Entity pasture = realm.Build("Pasture");
        World.GetSystem<AnimalSystem>().GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: false);
        for (int i = 0; i < 50; i++) World.GetSystem<GrowSystem>().Update(0);
        // A field ripens by itself.
        Assert.True(FarmingSystem.IsAvailableFarm(field));
        person.skill.RemoveAllSkills(person, force: true);
        // Who hasn't learnt to farm helps in the fields at noon and at five only.
        Assert.Equal("12 17", FindHours(AISystem.DecideFarming));
        // Only who has learnt to herd catches animals and tends them.
        Assert.Equal(["", ""], new[] { AISystem.DecideCapturingAnimal, AISystem.DecideBreeding }.Select(FindHours));
        Teach(person, SkillData.TYPE_DAIRY_FARM);
        // Herders catch animals from eight till noon, and tend them from eleven till five.
        Assert.Equal(["8 9 10 11", "11 12 13 14 15 16"], new[] { AISystem.DecideCapturingAnimal, AISystem.DecideBreeding }.Select(FindHours));
        Param.Full(pasture, Param.Animal);
        // Nobody catches animals for a pasture that is full.
        Assert.Equal("", FindHours(AISystem.DecideCapturingAnimal));

        string FindHours(Func<Entity, bool> decides) => string.Join(' ', Enumerable.Range(0, 24).Where(hour =>
        {
            SetHour(hour);
            return Enumerable.Range(0, 100).Any(_ =>
            {
                AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
                return decides(person);
            });
        }));
    }

    [Fact]
    public void People_fetch_what_lies_nearest_and_only_porters_go_far_for_it()
    {
        using var realm = new Realm(2);
        (Entity person, Entity porter) = (realm.People[0], realm.People[1]);
        // A new game first shows the island.
        realm.Live(100);
        porter.human.jobId = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, group: Define.JOB_CARRIER }).id;
        foreach (Entity e in realm.People)
        {
            StandOutside(realm, e);
            e.skill.RemoveAllSkills(e, force: true);
        }
        Entity far = Lay(95);
        // Only porters fetch what lies more than 90 cells away.
        Assert.Equal([null, far], realm.People.Select(Choose));
        Entity within = Lay(85);
        // People fetch what lies up to 90 cells away.
        Assert.Same(within, Choose(person));
        within.Destroy();
        Entity next = Lay(9), nearest = Lay(5), other = Lay(7);
        Assert.Equal([nearest, nearest], realm.People.Select(Choose));
        // Nobody else goes for what somebody fetches.
        Assert.Same(nearest, Choose(person));
        Assert.True(AISystem.DecideGathering(porter));
        Assert.Equal(other.id, porter.ai.bl[BKL.GATHERABLE_ENTITY_ID]);
        // What belongs to another town stays there.
        (nearest.gatherable.town, other.gatherable.town) = (far, far);
        Assert.Same(next, Choose(person));

        // People fetch goods only while a store has room for them.
        foreach (Entity pile in new[] { far, next, nearest, other }) pile.Destroy();
        realm.Build("Parcel Store");
        ItemData parcel = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        Entity goods = World.CreateProduct(person.position.x, 0, person.position.z, (int)DataTypes.Item, parcel.id, 1);
        goods.AddGatherable(null, 10_000, null);
        Assert.Same(goods, Choose(person));
        Realm.State.AddItem(realm.Town, parcel, World.GetSystem<WarehouseSystem>().GetRoom(realm.Town, Param.Item));
        Assert.Null(Choose(person));

        Entity Lay(int distance) => World.CreateMaterial(person.position.x - distance * World.map.stepX, 0, person.position.z, 1, 1);

        // What somebody decides to fetch. People look around for that twice a second, if they have nothing else to do.
        Entity? Choose(Entity e)
        {
            foreach (Entity idler in TownSystem.GetOwnResidents(World))
            {
                AISystem.ChangeState(idler, HumanComponent.STATE_WANDER, 1);
                idler.ai.RemoveAllCommands();
                idler.ai.AddCommandWait(1000);
            }
            realm.Live(12);
            return AISystem.DecideGathering(e) ? World.GetEntity(e.ai.bl[BKL.GATHERABLE_ENTITY_ID]) : null;
        }
    }

    [Fact]
    public void Who_cares_for_the_town_comes_from_afar_to_tidy_it_up()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        person.skill.RemoveAllSkills(person, force: true);
        Stand(person, 2, 2);
        // Only who cares for the town comes from afar to tidy it up.
        Assert.False(Mows());
        Teach(person, SkillData.TYPE_TOWN_MAINTENANCE_PRIORITY);
        Assert.True(Mows());

        bool Mows()
        {
            person.ai.RemoveAllCommands();
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            AISystem.ChangeState(person, HumanComponent.STATE_GATHER, 0);
            // Who mows walks there first.
            return person.ai.HasCommand(AISystem.SCR_MOVE_ROUTE) && person.ai.HasCommand(AISystem.SCR_GATHER);
        }
    }

    [Fact]
    public void Couples_who_meet_come_closer_and_neither_children_nor_the_married_flirt()
    {
        const int together = 3, done = 5;
        using var realm = new Realm(3);
        (Entity host, Entity guest, Entity other) = (realm.People[0], realm.People[1], realm.People[2]);
        CoupleSystem couples = World.GetSystem<CoupleSystem>();
        model.resident.Couple couple = couples.CreateCouple(host, guest);
        couples.AddCouple(couple);
        world.LandTests.BuildHouse(realm, host);
        // Whenever a couple talks they get a little closer.
        Assert.Equal(1, Talk());
        // Hearts rise between a couple who talk.
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities, e => e.hasImage && e.image.texId == ResEffect.Images.Hearts);
        // With Sweet Talk a couple gets closer faster.
        Assert.Equal(1 + Teach(guest, SkillData.TYPE_FRIENDLY_RATE_UP).value, Talk());

        couple.FriendlyValue = CoupleSystem.GetMaxFriendlyValue(couple);
        // A couple who can't get any closer no longer stops for a chat.
        Assert.False(Meets(host, guest));

        // Who hardly knows each other doesn't marry.
        Assert.Equal([false, true], new[] { 0, 500 }.Select(closeness =>
        {
            couple.FriendlyValue = closeness;
            return MarriageSystem.CanMarry(couple);
        }));
        DateSystem dates = World.GetSystem<DateSystem>();
        // A couple who have nothing else to do can go out together.
        Assert.True(dates.CanDate(couple));
        host.ai.priorityState = HumanComponent.STATE_LOOKOUT;
        // Who keeps watch has no time for a date.
        Assert.False(dates.CanDate(couple));
        host.ai.priorityState = AIComponent.NoState;
        dates.StartDate(couple);
        // Who is out together already doesn't go out once more.
        Assert.False(dates.CanDate(couple));
        dates.CancelDate(dates.dates[0]);

        couples.AddCouple(couples.CreateCouple(other, guest));
        // Until they are married, people chat with everybody whom they like.
        Assert.True(Meets(other, guest));
        AISystem.ChangeState(guest, HumanComponent.STATE_SLEEP, 0);
        AISystem.ChangeState(other, HumanComponent.STATE_WANDER, 0);
        Assert.False(AISystem.DecideTalking(other), "Somebody who is busy is called to a chat.");
        World.Send(EventType.Married, new MarriedEventArgs(couple));
        // The married have eyes for each other only.
        Assert.Equal([true, false], new[] { host, other }.Select(e => Meets(e, guest)));
        host.ai.bi[BKI.FAMILY_GENERATION] = 1;
        // Children don't flirt.
        Assert.False(Meets(host, guest));
        // Children don't marry.
        Assert.False(MarriageSystem.CanMarry(couple));

        bool Meets(Entity one, Entity another)
        {
            foreach (Entity e in realm.People)
            {
                Stand(e, realm.Town.town.xi + 1, realm.Town.town.yi + 1);
                AISystem.ChangeState(e, HumanComponent.STATE_WANDER, 0);
                (e.ai.priorityState, e.ai.nextState) = (0, 0);
            }
            return AISystem.DecideTalking(one) && another.ai.state == HumanComponent.STATE_TALKING;
        }

        int Talk()
        {
            // A couple who meet stop for a chat.
            Assert.True(Meets(host, guest));
            int before = couple.FriendlyValue;
            host.ai.phase = together;
            Minds.UpdateTalking(host);
            // Who chats says something.
            Assert.True(Says(host, BalloonFlags.Talking));
            // Who chats turns to the other one.
            Assert.True(host.ai.HasCommand(AISystem.SCR_ROTATE));
            foreach (Entity e in new[] { guest, host })
            {
                e.ai.phase = done;
                Minds.UpdateTalking(e);
                e.ai.state = HumanComponent.STATE_TALKING;
            }
            return couple.FriendlyValue - before;
        }
    }
}
