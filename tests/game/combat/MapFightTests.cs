/*
 * Plays out fights on the map of a living town and checks what they do to fighters, raiders,
 * buildings and what the player sees. Each test makes its own Realm, puts people and Dozers on
 * cells counted from the hall of the town, and disposes of the realm at the end. Control then goes
 * one of three ways: an event sent through World, a direct call into Minds or AISystem for a
 * single step of thought, or realm.Live and realm.Run, which let the game go on until a condition
 * holds or a limit is reached. What happens by chance is tried many times, and one success is
 * enough. The realm has to exist before World is used, since World reads it from a static
 * property.
 */
using model.battle;
using static tests.residents.Life;

namespace tests.combat;

/// <summary>Fights on the map, among the houses.</summary>
public class MapFightTests
{
    /// <summary>
    /// Asks Realm at each use instead of keeping the world, so that no test works on the world of
    /// an earlier one.
    /// </summary>
    private static World World => Realm.World;

    /// <summary>Beside the hall, a few cells away.</summary>
    private static Entity CreateDozer(Realm realm, int dx, int dy, int level = 1)
    {
        // The distances count from the hall's cell, so the tests don't depend on where the town
        // was founded.
        CellComponent hall = realm.Town.town.townhall.cell;
        // Cells become positions when they're multiplied by the map's step: with the hall in
        // column 20 and dx = 6, the Dozer stands at 26 * stepX. It belongs to no base, and
        // maxLevel leaves room for the level 200 that one raider needs.
        return World.CreateEnemyMonster((hall.xi + dx) * World.map.stepX, 0, (hall.yi + dy) * World.map.stepZ, Direction.UP, 1, enemybase: null, 1, level,
            maxLevel: 200);
    }

    /// <summary>Under the full moon those outside come for the town.</summary>
    private static void BeginRaid(Realm realm)
    {
        // The raiders have to be on the map before this method is called, and hour and month have
        // to be set before the Update below, as it decides by them whether a raid begins.
        SetHour(21);
        Realm.State.save.ints![AppData.SAVEI_MONTH] = FullMoon;
        // One Update is run by hand, so the raid has begun when this method returns and the
        // callers needn't wait for nightfall.
        World.GetSystem<EnemyBaseSystem>().Update(0);
        // Under a full moon the Dozers near a town attack it.
        Assert.True(World.GetSystem<EnemyBaseSystem>().IsTownBeingAttacked(realm.Town));
    }

    /// <summary>
    /// Runs once with a bow and once with a gun; nothing else differs between the two runs.
    /// </summary>
    [Theory]
    [InlineData(EquipData.TYPE_BOW)]
    [InlineData(EquipData.TYPE_GUN)]
    public void A_shot_hurts_whom_it_hits(int kind)
    {
        using var realm = new Realm(1);
        Entity archer = realm.People[0], dozer = CreateDozer(realm, 6, 6);
        Stand(archer, dozer.cell.xi + 1, dozer.cell.yi);
        // The table of equipment can have empty rows, hence the question mark. The flag matters as
        // well as the kind, because the test waits for a projectile.
        archer.equip.dataIds[EquipComponent.SLOT_WEAPON] = Data.equipData.First(row => row?.type == kind && row.Check(EquipData.FLAG_PROJECTILE)).id;
        // Whoever stands beside a Dozer can fight it.
        Assert.True(Minds.StartBattle(archer, dozer));
        // A fight that begins on the map startles both sides.
        Assert.Equal([archer.position.x, dozer.position.x], World.GetSubSet(ComponentType.Effect).entities
            .Where(e => e.hasSeb && e.seb.id == EffectIds.SebIds[EffectIds.EXCLAMATION]).Select(e => e.position.x));
        // Gathered over all ticks, since a shot may already be gone at the moment when the Dozer's
        // health drops.
        bool hasShot = false;
        // Whoever has a bow or a gun shoots until the Dozer is hurt.
        Assert.True(realm.Live(() =>
        {
            // Checked at each tick, so the test fails at once if the archer gives up the fight
            // before the Dozer is hurt.
            Assert.Equal(HumanComponent.STATE_BATTLE, archer.ai.state);
            hasShot |= World.GetSubSet(ComponentType.Projectile).entities.Any(e => e.hasAttack);
            return Param.GetRate(dozer, Param.HP) < 100;
        }, 1000));
        Assert.True(hasShot);
        // A blow far beyond any health here is sent straight to the handlers. They run within
        // Send, so the blinking can be checked without another tick.
        World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(archer, dozer, Hit: true, Critical: false, 100_000_000, null)]);
        // A Dozer that has fallen blinks before it's gone.
        Assert.True(dozer.modifyAnimation?.type == ModifyAnimationComponent.Type.Blink, "A fallen Dozer doesn't blink.");
    }

    [Fact]
    public void Whoever_has_won_goes_back_to_what_they_were_at()
    {
        // Five people, one for each state in the list that is expected below. The fifth gets no
        // task and so goes back to thinking.
        using var realm = new Realm(5);
        screens.GrownRealm.ClearFog(World);
        realm.Live(5);
        (Entity explorer, Entity recalled, Entity guard, Entity ranger) = (realm.People[0], realm.People[1], realm.People[2], realm.People[3]);
        CellComponent hall = realm.Town.town.townhall.cell;
        // Explorer and recalled are sent to the same place. The flag set on the second one is all
        // that makes one go on exploring and the other wander.
        World.GetSystem<DispatchSystem>().Send([explorer, recalled], hall.xi, realm.Town.town.yi - 2);
        recalled.human.FlagOn(HumanComponent.FLAG_RECALL);
        TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_TOWER), guard, 0);
        Teach(ranger, SkillData.TYPE_RAID);
        // DecideRaid may refuse, so it's asked up to a hundred times and stops at the first yes.
        // The work is done in the condition, which is why the body is empty.
        for (int i = 0; i < 100 && !AISystem.DecideRaid(ranger); i++) { }
        // The order of the states follows the order of People: explorer, recalled, guard, ranger,
        // and the one without a task.
        Assert.Equal([HumanComponent.STATE_EXPLORE, HumanComponent.STATE_WANDER, HumanComponent.STATE_LOOKOUT, HumanComponent.STATE_RAIDING,
            HumanComponent.STATE_THINKING], realm.People.Select(Win));

        // Stands for a won fight: the person is in battle but has no opponent left, and one step
        // of thought has to find out what comes next.
        int Win(Entity person)
        {
            // Commands from earlier would otherwise be taken for the answer, as a queued change of
            // state is looked for below.
            person.ai.RemoveAllCommands();
            (person.ai.state, person.ai.subject) = (HumanComponent.STATE_BATTLE, null);
            Minds.UpdateBattle(person);
            // The next state is either queued as a command, with the state in its second place, or
            // already set. Without such a command Find gives null, the pattern fails, and the
            // present state counts.
            return person.ai.scripts.Find(command => command[0] == AISystem.SCR_STATE) is { } next ? next[1] : person.ai.state;
        }
    }

    [Fact]
    public void Whoever_comes_too_late_for_a_fight_goes_on_once()
    {
        using var realm = new Realm(1);
        AIComponent ai = realm.People[0].ai;
        // The queue must be empty at the start, because the test counts what is in it at the end.
        ai.RemoveAllCommands();
        (ai.state, ai.phase, ai.subject, ai.priorityState) = (HumanComponent.STATE_BATTLE, 1, null, HumanComponent.STATE_CRAFTING);
        // The queued command isn't carried out between these steps, so the second and third step
        // meet the same situation as the first and must not queue it again.
        for (int step = 0; step < 3; step++) Minds.UpdateBattle(realm.People[0]);
        Assert.Single(ai.scripts);
    }

    /// <summary>And with nothing left to break, it strolls about.</summary>
    [Fact]
    public void A_raider_tears_down_what_stands_in_its_way()
    {
        // Without residents nobody comes to the defence, and the raider is left alone with the
        // building.
        using var realm = new Realm(0);
        Entity raider = CreateDozer(realm, 6, 6, level: 200),
            field = realm.Build(MapChipData.CATEGORY_TRAINING, chip => chip.Check(MapChipData.FLAG_ATTACK_TARGET));
        (int xi, int yi) = (field.cell.xi, field.cell.yi);
        // This entry names the town that the raider has come for. It's taken away again further
        // down to see what a raider does without a goal.
        raider.ai.bl[BKL.ATTACK_TARGET_TOWN_ENTITY_ID] = realm.Town.id;
        (raider.ai.priorityState, raider.ai.state) = (MonsterComponent.STATE_ATTACK, MonsterComponent.STATE_ATTACK);
        Stand(raider, xi, yi);
        // Standing on the cell isn't enough: the raider looks at what is in its way when it's told
        // that it has changed its cell.
        World.Send(EventType.CellChange, raider, 0);
        Assert.Equal(MonsterComponent.STATE_BATTLE, raider.ai.state);
        // Only the raider's mind is stepped here, not the whole game, so many blows take little
        // time. The loop ends as soon as the raider leaves the battle, and the limit keeps a
        // failure from running for ever.
        for (int i = 0; i < 50_000 && raider.ai.state == MonsterComponent.STATE_BATTLE; i++) Minds.UpdateMonsterBattle(raider);
        // What a raider has torn down is built anew, and the raider goes on with the raid.
        Assert.True(MapSystem.GetMapChip(World, xi, yi, building: true) is { hasConstruction: true });
        Assert.Equal(MonsterComponent.STATE_ATTACK, raider.ai.state);

        // Without a town to attack, one step has to bring the raider to patrol and also clear its
        // priority state, or it would be drawn back to the attack.
        raider.ai.bl.Remove(BKL.ATTACK_TARGET_TOWN_ENTITY_ID);
        Minds.UpdateMonsterAttack(raider);
        // A raider that has nothing to break strolls about.
        Assert.Equal((MonsterComponent.STATE_PATROL, 0), (raider.ai.state, raider.ai.priorityState));
    }

    [Fact]
    public void A_raider_walks_past_a_hall_that_it_has_not_come_for()
    {
        using var realm = new Realm(0);
        Entity hall = realm.Town.town.townhall, raider = CreateDozer(realm, 6, 6);
        Entity field = realm.Build(MapChipData.CATEGORY_TRAINING, chip => chip.Check(MapChipData.FLAG_ATTACK_TARGET));
        raider.ai.bl[BKL.ATTACK_TARGET_TOWN_ENTITY_ID] = realm.Town.id;
        // The raider stands on the hall's cell both times, and just its target differs. The field
        // comes first: the raider passes the hall by. The hall comes second, so that the raider is
        // fighting it when the checks below begin.
        Assert.Equal([MonsterComponent.STATE_ATTACK, MonsterComponent.STATE_BATTLE], new[] { field, hall }.Select(target =>
        {
            raider.ai.bl[BKL.ATTACK_TARGET_FACILITY_ENTITY_ID] = target.id;
            (raider.ai.priorityState, raider.ai.state) = (MonsterComponent.STATE_ATTACK, MonsterComponent.STATE_ATTACK);
            // The raider is put on the hall's cell even when the field is its target, for that is
            // the case in which it has to walk on.
            Stand(raider, hall.cell.xi, hall.cell.yi);
            World.Send(EventType.CellChange, raider, 0);
            return raider.ai.state;
        }));
        Entity defender = RealmSystem.GetKing(World)!;
        // The hall has to be at the front of the queue first; otherwise the check after the
        // defender's arrival would prove nothing.
        Assert.Same(hall, raider.battle.opponentQueue.Peek());
        World.Send(EventType.ArrivedAtNextCell, defender, raider);
        // A raider turns from a building to whoever comes to fight it.
        Assert.Same(defender, raider.battle.opponentQueue.Peek());
    }

    [Fact]
    public void Rangers_roam_around_towns_not_in_them()
    {
        using var realm = new Realm();
        // A second town is founded so that the places can be tested against the ground of both.
        Entity ranger = realm.People[0], neighbour = realm.FoundNeighbour();
        CellComponent home = realm.Town.town.townhall.cell, other = neighbour.town.townhall.cell;
        // The ranger may go so far that the neighbour lies on the way.
        Teach(ranger, SkillData.TYPE_RAID).value = CellUtil.MeasureManhattanDistance(home, other);
        // The choice is made by chance and may find no place. OfType drops those nulls, so goals
        // holds just the places that were found.
        Vector2D<int>[] goals = [.. Enumerable.Range(0, 1000).Select(_ => AISystem.SelectRaidLocation(ranger)).OfType<Vector2D<int>>()];
        // Rangers find places to roam to, and stay out of all towns.
        Assert.NotEmpty(goals);
        // An empty list would pass here as well, which is why the line above asks for at least one
        // place.
        Assert.DoesNotContain(goals, goal => World.GetSystem<TownSystem>().IsTownTerritory(goal.x, goal.y));
        // The goal chosen first is then written down as the present place. Distance is the larger
        // of the two differences: from (10, 10) to (13, 8) it's 3, which must not be more than the
        // reach.
        int reach = DispatchAreaSelectSystem.GetDispatchRange(ranger);
        (ranger.ai.bi[BKI.RAID_XI], ranger.ai.bi[BKI.RAID_YI]) = (goals[0].x, goals[0].y);
        // From one place rangers go on to another one nearby, and not to the other side of the town.
        Assert.All(Enumerable.Range(0, 50).Select(_ => AISystem.SelectRaidLocation(ranger)!),
            next => Assert.InRange(Math.Max(Math.Abs(next.x - goals[0].x), Math.Abs(next.y - goals[0].y)), 0, reach));

        // Brings the ranger into the state of roaming, which the last check needs; the hundred
        // tries are there because the decision may be refused.
        Assert.Contains(Enumerable.Range(0, 100), _ => AISystem.DecideRaid(ranger));
        ranger.skill.RemoveAllSkills(ranger, force: true);
        // The skill is gone but the state is still raiding, so this one step has to notice the
        // loss and leave the state.
        Minds.UpdateRaiding(ranger);
        // Rangers who have forgotten how to roam stop it.
        Assert.NotEqual(HumanComponent.STATE_RAIDING, ranger.ai.state);
    }

    [Fact]
    public void Some_see_dozers_from_farther_away()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        // Sorted by range, so the first job sees least far and the last one farthest. The pattern
        // also passes over empty rows.
        JobData[] jobs = [.. Data.jobData.Where(row => row is { type: JobData.TYPE_RESIDENT }).OrderBy(row => row.searchingRange)];
        Entity dozer = CreateDozer(realm, 8, 0);
        // One cell more than the longest range: if that is 5, the person stands 6 cells away. The
        // job that sees farthest still finds the Dozer from there.
        Stand(person, dozer.cell.xi + jobs[^1].searchingRange + 1, dozer.cell.yi);
        Assert.Equal([false, true], new[] { jobs[0], jobs[^1] }.Select(job =>
        {
            // Person and place stay the same and the job alone changes, so the different outcome
            // comes from the job.
            person.human.jobId = job.id;
            // Back to wandering before each search, so that both jobs start from the same state.
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            return Minds.SearchAndBattle(person);
        }));
    }

    [Fact]
    public void Raiders_leave_alone_what_already_lies_in_ruins()
    {
        using var realm = new Realm(0);
        // Takes the first building with a facility that raiders may attack and that isn't a tower.
        Entity building = realm.Build(Data.mapChipData.First(row => row?.facilityData != null && row.Check(MapChipData.FLAG_ATTACK_TARGET)
            && row is { category: not MapChipData.CATEGORY_TOWER, type: MapChipData.TYPE_BUILDING }));
        // Whole, the building is a target. Without this check the refusal below could have another
        // cause than the ruin.
        Assert.True(AISystem.IsAttackTarget(building, realm.Town));
        Param.SetValue(building, Param.HP, 0, force: true);
        Assert.False(AISystem.IsAttackTarget(building, realm.Town));
    }

    [Fact]
    public void A_landlord_who_is_beaten_on_the_map_wakes_his_district()
    {
        using var realm = new Realm(1);
        AreaSystem areas = World.GetSystem<AreaSystem>();
        // The district needs a landlord and must still be closed, so that opening it below brings
        // him onto the map.
        AreaData district = Data.areaData.First(row => row.boss != -1 && areas.GetAreaState(row) == AreaData.STATE_CLOSED);
        areas.OpenArea(district.id);
        // The landlord is looked for after two steps, when the opened district has had time to
        // take effect.
        realm.Run.Step(2);
        // Several bosses may be on the map, so the right one is found through his area. An index
        // without an area gives null and doesn't match.
        Entity boss = World.GetSubSet(ComponentType.Enemy).entities.First(e => e.monster.isBoss && areas.GetArea(e.enemy.areaIndex)?.area.data == district);
        // The resident is named as the one who strikes, so it's they who cheer below, though they
        // are nowhere near the landlord.
        World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(realm.People[0], boss, Hit: true, Critical: false, 100_000_000, null)]);
        Assert.Equal(AreaData.STATE_EXPLORED, areas.GetAreaState(district));
        // A beaten landlord is flung away.
        Assert.True(boss.hasProjectile);
        // The winner cheers.
        Assert.True(Says(realm.People[0], BalloonFlags.BattleEnd));
    }

    [Fact]
    public void Nobody_strikes_in_their_sleep_and_healers_help_themselves()
    {
        // The phase of a battle in which a fighter gets ready for the next blow. It's written as a
        // bare number here and has to stay the same as the one that Minds.UpdateBattle uses.
        const int charging = 4;
        using var realm = new Realm(1);
        Entity fighter = realm.People[0], dozer = CreateDozer(realm, 6, 6);
        Stand(fighter, dozer.cell.xi + 1, dozer.cell.yi);
        // Whoever stands beside a Dozer can fight it.
        Assert.True(Minds.StartBattle(fighter, dozer));
        // Marks the fighter as being under a skill of sleep. Charge then uses up its 500 steps
        // without leaving the phase.
        fighter.ai.bi[BKI.CURRENT_AFFECTED_SKILL_ID] = Data.skillData.First(row => row?.type == SkillData.TYPE_SLEEP).id;
        // Who sleeps doesn't strike.
        Assert.Equal(charging, Charge());
        // The same call with the mark gone has to leave the phase, which shows that sleep was what
        // held the fighter back.
        fighter.ai.bi.Remove(BKI.CURRENT_AFFECTED_SKILL_ID);
        // Who is awake strikes.
        Assert.NotEqual(charging, Charge());
        Entity sleeper = CreateDozer(realm, 6, 6);
        AISystem.ChangeState(sleeper, MonsterComponent.STATE_SLEEP, 0);
        // One step of sleep puts up the sign and notes its id. The id is read now, while the
        // sleeper is still there, because the sign is looked up by it after the blow.
        Minds.UpdateMonsterSleep(sleeper);
        long sign = sleeper.ai.bl[BKL.ZZZ_ENTITY_ID];
        Assert.NotNull(World.GetEntity(sign));
        World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(fighter, sleeper, Hit: true, Critical: false, 100_000_000, null)]);
        // Who is beaten in their sleep leaves no sign of it.
        Assert.Null(World.GetEntity(sign));
        // A blow that misses hurts nobody.
        World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(fighter, dozer, Hit: false, Critical: false, 1000, null)]);
        // The rate is in percent, so 100 means unhurt. The damage of 1000 in the blow must not
        // count, as it missed.
        Assert.Equal(100, Param.GetRate(dozer, Param.HP));
        World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(dozer, fighter, Hit: true, Critical: false, 1, null)]);
        // Whoever is hit flinches.
        Assert.Equal(AnimationSet.BEHAVIOR_DAMAGE, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, fighter.seb.id, 0));

        Teach(fighter, SkillData.TYPE_RECOVERY);
        // Plenty of MP, so that healing can't fail for want of it; the health of 1 in the next
        // line gives the reason to heal.
        fighter.parameter[Param.MP].Set(9999, 9999, force: true);
        Param.SetValue(fighter, Param.HP, 1, force: false);
        // Healing is chosen by chance, so the fighter charges up to a hundred times. The loop
        // looks right after Charge, which matters because each Charge begins by clearing the
        // queue.
        for (int i = 0; i < 100 && !fighter.ai.HasCommand(AISystem.SCR_SKILL); i++) Charge();
        // A healer who is hurt heals themselves.
        int[] use = Assert.Single(fighter.ai.scripts, command => command[0] == AISystem.SCR_SKILL);
        // The id of the one to be healed is a long that is split over two numbers of the command.
        // Joined again, it has to be the healer's own.
        Assert.Equal(fighter.id, BitUtil.Join(use[1], use[2]));
        // The command has merely been queued so far. Running the script until it's gone carries
        // the healing out.
        for (int i = 0; i < 500 && fighter.ai.HasCommand(AISystem.SCR_SKILL); i++) AISystem.Script(fighter);
        Assert.True(Param.GetValue(fighter, Param.HP) > 1);

        // Puts the fighter back into the charging phase with an empty queue and steps the battle
        // until the phase changes. After 500 steps it gives up and returns the phase unchanged,
        // which is how a sleeper is recognised.
        int Charge()
        {
            fighter.ai.RemoveAllCommands();
            fighter.ai.phase = charging;
            for (int i = 0; i < 500 && fighter.ai.phase == charging; i++) Minds.UpdateBattle(fighter);
            return fighter.ai.phase;
        }
    }

    [Fact]
    public void A_town_is_told_once_that_it_is_raided_however_many_come()
    {
        using var realm = new Realm(0);
        Entity field = realm.Build(MapChipData.CATEGORY_TRAINING, chip => chip.Check(MapChipData.FLAG_ATTACK_TARGET));
        List<Entity> told = [];
        // The handler has to be there before the first raider strikes, or the one message that
        // counts would be missed.
        World.AddEventHandler<Entity>(EventType.TownAttack, told.Add);
        foreach (Entity raider in new[] { CreateDozer(realm, 6, 6), CreateDozer(realm, 7, 6) })
        {
            raider.ai.bl[BKL.ATTACK_TARGET_TOWN_ENTITY_ID] = realm.Town.id;
            (raider.ai.priorityState, raider.ai.state) = (MonsterComponent.STATE_ATTACK, MonsterComponent.STATE_ATTACK);
            // Both raiders are put on the same field, so the second begins its fight when the town
            // has already been told.
            Stand(raider, field.cell.xi, field.cell.yi);
            World.Send(EventType.CellChange, raider, 0);
            Minds.UpdateMonsterBattle(raider);
        }
        // Compares the whole list: one entry, the town itself. A second message from the second
        // raider would make it too long.
        Assert.Equal([realm.Town], told);
    }

    [Fact]
    public void No_dozer_strolls_into_a_town()
    {
        using var realm = new Realm(0);
        // Walks from the hall towards smaller columns until the first cell outside the town. With
        // the hall at 20 and town ground down to 15, edge ends at 14.
        int edge = realm.Town.town.townhall.cell.xi;
        while (TownSystem.IsTownTerritory(realm.Town, edge, realm.Town.town.townhall.cell.yi)) edge--;
        // CreateDozer counts from the hall, so the column is turned back into a distance: 14 - 20
        // = -6. Right at the border a stroll into the town is most likely to show.
        Entity idler = CreateDozer(realm, edge - realm.Town.town.townhall.cell.xi, 0);
        Vector2D<int>[] goals = [.. Enumerable.Range(0, 200).Select(_ =>
        {
            // The route of the last round would still be found below if the queue weren't cleared.
            idler.ai.RemoveAllCommands();
            AISystem.ChangeState(idler, MonsterComponent.STATE_PATROL, 0);
            Minds.UpdateMonsterPatrol(idler);
            // A stroll is queued as a route. Rounds without one give null and are dropped; the
            // others have their positions divided by the map's step to get cells again.
            return idler.ai.scripts.Find(command => command[0] == AISystem.SCR_MOVE_ROUTE);
        }).OfType<int[]>().Select(way => new Vector2D<int>(way[AISystem.MoveCommand.X] / World.map.stepX, way[AISystem.MoveCommand.Z] / World.map.stepZ))];
        // Wild Dozers stroll about, but not into a town.
        Assert.NotEmpty(goals);
        Assert.DoesNotContain(goals, goal => TownSystem.IsTownTerritory(realm.Town, goal.x, goal.y));
        // Wild Dozers stay near the place that they came from.
        Assert.All(goals, goal => Assert.InRange(CellUtil.MeasureManhattanDistance(idler.cell.xi, idler.cell.yi, goal.x, goal.y), 0, 10));
    }

    [Fact]
    public void Some_leave_the_defence_of_the_town_to_others()
    {
        using var realm = new Realm(1);
        // The raider has to be there before BeginRaid, which checks that the town is under attack.
        Entity person = realm.People[0], raider = CreateDozer(realm, 6, 6);
        BeginRaid(realm);
        // Whoever defends the town goes for raiders from afar.
        Stand(person, raider.cell.xi - 5, raider.cell.yi);
        Teach(person, SkillData.TYPE_NON_BATTLE_WHEN_DEFEND);
        // Who has learnt to leave the defence of the town to others stays away from raiders.
        Assert.False(Fights());
        person.skill.RemoveAllSkills(person, force: true);
        // Whoever hasn't learnt to leave the defence of the town to others goes for raiders that are some cells away.
        Assert.True(Fights());

        // Tells whether the person goes for the raider from where they stand. The state is set
        // back to wandering first, so a call doesn't depend on the one before.
        bool Fights()
        {
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            return Minds.SearchAndBattle(person);
        }
    }

    [Fact]
    public void A_tame_dozer_runs_to_a_fight_and_walks_home_again()
    {
        // There are no residents, so the tame Dozer has to win the fight by itself.
        using var realm = new Realm(0);
        Entity guard = World.CreateAllyMonster(0, 0, 0, 1, 2, 1, 50, 50), hut = realm.Build(MapChipData.CATEGORY_MONSTER_HUT), dozer = CreateDozer(realm, 4, 4);
        MonsterSystem.MoveIn(guard, hut);
        Stand(guard, hut.cell.xi, hut.cell.yi);
        // The pace is taken before the fight, as the measure for running.
        float pace = AISystem.GetMoveSpeed(World, guard);
        Assert.True(Minds.StartBattle(guard, dozer));
        // The faster pace comes with the first step of the battle, not with StartBattle, so one
        // step is needed before it's measured.
        Minds.UpdateMonsterBattle(guard);
        Assert.True(AISystem.GetMoveSpeed(World, guard) > pace);
        Assert.True(realm.Live(() => dozer.isDestroyed));
        // Being on the hut's cell isn't enough, for the guard could be passing through: it also
        // has to have come to rest.
        Assert.True(realm.Live(() => (guard.cell.xi, guard.cell.yi) == (hut.cell.xi, hut.cell.yi) && guard.ai.state == MonsterComponent.STATE_IDLE));
    }

    [Fact]
    public void Who_sleeps_when_a_dozer_comes_gets_up_and_runs_there()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0], dozer = CreateDozer(realm, 6, 6);
        Stand(person, dozer.cell.xi + 1, dozer.cell.yi);
        float pace = AISystem.GetMoveSpeed(World, person);
        // The sign of sleep is made by hand and its id stored where waking looks for it. The
        // person is thus asleep without a night having to pass.
        Entity mark = World.CreateGadget(person, AppData.RSRES_GAME, ResGame.SleepMark, 0, anim: true, 0, -50, 0);
        (person.ai.state, person.ai.bl[BKL.ZZZ_ENTITY_ID]) = (HumanComponent.STATE_SLEEP, mark.id);
        Assert.True(Minds.StartBattle(person, dozer));
        Minds.UpdateBattle(person);
        Assert.True(mark.isDestroyed, "They fight in their sleep.");
        Assert.True(AISystem.GetMoveSpeed(World, person) > pace, "They don't run.");
        // Beside the Dozer they draw their weapon and face it.
        const int Arrived = 2;
        (person.ai.phase, person.direction.dir) = (Arrived, Direction.Invert(Direction.Look(person.cell.xi, person.cell.yi, dozer.cell.xi, dozer.cell.yi)));
        // The weapon's picture is taken away and the person looks away from the Dozer, so that the
        // step below has to change both.
        person.human.imgIds[HumanComponent.IMG_WEAPON] = -1;
        Minds.UpdateBattle(person);
        // Three things at once: the pace is back to walking, the weapon's picture is that of the
        // equipment, and the person looks at the Dozer.
        Assert.Equal((pace, person.equip.weapon.img, Direction.Look(person.cell.xi, person.cell.yi, dozer.cell.xi, dozer.cell.yi)),
            (AISystem.GetMoveSpeed(World, person), person.human.imgIds[HumanComponent.IMG_WEAPON], person.direction.dir));
        // Some cry out.
        for (int i = 0; i < 100 && !Says(person, BalloonFlags.EnemyInSight); i++) Minds.StartBattle(person, dozer);
        Assert.True(Says(person, BalloonFlags.EnemyInSight), "Nobody cries out.");
    }

    [Fact]
    public void A_spell_flies_at_a_dozer_and_hurts_it()
    {
        using var realm = new Realm(1);
        Entity mage = realm.People[0], dozer = CreateDozer(realm, 6, 6);
        SkillData ember = Data.skillData.First(row => row is { type: SkillData.TYPE_MAGIC });
        // Three cells lie between them, so that the spell has to fly before it can hurt.
        Stand(mage, dozer.cell.xi + 3, dozer.cell.yi);
        bool isHurt = false;
        // Counts just blows of this very spell that hit this Dozer and do damage, so a plain blow
        // in between can't pass for magic.
        World.AddEventHandler<AttackResult<Entity>[]>(
            EventType.Attack, blows => isHurt |= blows.Any(blow => blow.Skill == ember && blow.Receiver == dozer && blow.Damage > 0));
        // A spell hurts whom it hits.
        Assert.True(realm.Live(() =>
        {
            // A new spell is cast when nothing is in the air, so a miss is followed by another try
            // while a flying spell is left to arrive.
            if (World.GetSubSet(ComponentType.Projectile).count == 0) SkillSystem.UseSkill(mage, dozer, ember);
            return isHurt;
        }, 1000), "Magic does nothing.");
    }

    [Fact]
    public void Fighters_use_what_they_have_learnt()
    {
        using var realm = new Realm(1);
        Entity fighter = realm.People[0], dozer = CreateDozer(realm, 6, 6);
        // Passes over techniques that are invoked in defence, since both fighters have to use this
        // one of their own accord.
        SkillData technique = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ATTACK, requiredEquipType: -1 }
            && !row.Check(SkillData.FLAG_INVOKE_WHEN_DEFENCE));
        // The limit has to be raised before Full, which fills up to whatever the limit is then.
        fighter.parameter[Param.MP].SetMaxValue(9999);
        fighter.parameter[Param.MP].Full();
        (fighter.skill.maxSlotNum, fighter.skill.dataIds, fighter.skill.invocationLevels) = (1, [technique.id], [0]);
        // With so much health the Dozer lasts through all the waiting below, in which three things
        // have to happen one after another.
        dozer.parameter[Param.HP].SetMaxValue(100_000);
        dozer.parameter[Param.HP].Full();
        (dozer.skill.maxSlotNum, dozer.skill.dataIds, dozer.skill.invocationLevels) = (1, [technique.id], [0]);
        dozer.parameter[Param.MP].SetMaxValue(9999);
        dozer.parameter[Param.MP].Full();
        // Read after filling up, as the mark below which the Dozer must have paid for a technique.
        int magic = Param.GetValue(dozer, Param.MP);
        Stand(fighter, dozer.cell.xi + 1, dozer.cell.yi);
        Assert.True(Minds.StartBattle(fighter, dozer));
        // A skill is paid with MP.
        Assert.True(realm.Live(() =>
        {
            // Refilled at each tick so that the fighter can't fall while the test waits for a
            // technique.
            Param.Full(fighter, Param.HP);
            return Param.GetValue(fighter, Param.MP) < 9999;
        }));
        // Signs on the map are counted in the view, so the view has to be on the fighters first.
        realm.LookAt(dozer.cell.xi, dozer.cell.yi);
        // Bars below a fighter and a Dozer tell how both of them are.
        Assert.True(realm.CountOnMap(Realm.State.resGauge!, ResGauge.FighterBars, 1) >= 2);
        // Fighters use their techniques again and again, and hurt with their blows.
        int left = Param.GetValue(fighter, Param.MP);
        // The mark is now what was left after the first technique, so another one has to be paid
        // for. Both conditions must hold in the same tick.
        Assert.True(realm.Live(() =>
        {
            Param.Full(fighter, Param.HP);
            return Param.GetValue(fighter, Param.MP) < left && Param.GetRate(dozer, Param.HP) < 100;
        }));
        // Dozers use their techniques again and again, too.
        Assert.True(realm.Live(() =>
        {
            Param.Full(fighter, Param.HP);
            return Param.GetValue(dozer, Param.MP) < magic;
        }, 1000), "Dozers use no techniques.");
    }

    [Fact]
    public void A_raid_is_over_when_the_hall_falls_and_the_player_is_told()
    {
        // Nobody defends the town, and the raider isn't needed to break the hall: its fall is
        // announced by an event.
        using var realm = new Realm(0);
        realm.Live(100);
        Entity raider = CreateDozer(realm, 9, 0);
        BeginRaid(realm);
        // Says that the raider has brought down the hall. Everything checked below follows from
        // this one event.
        World.Send(EventType.ChipDown, realm.Town.town.townhall, raider);
        // With the hall the raiders fall, too.
        Assert.Equal(0, Param.GetValue(raider, Param.HP));
        realm.Run.Step(2);
        // The player sees the hall fall, and reads which town it was and what it has lost.
        Assert.IsType<CameraMove>(Realm.Top);
        // The view travels to the hall first and the message comes after it, so the test waits for
        // the message to be on top.
        Assert.True(realm.Run.Await(() => Realm.Top is Lose, 100));
        realm.Run.Step(5);
        List<string> news = realm.Read();
        foreach (string text in (string[])[realm.Town.town.name, Language.LT("蓄えていた資源が半減した…")]) Assert.Contains(text, news);
        Assert.True(realm.Live(() => raider.isDestroyed, 200), "Raiders stay when the raid is over.");
    }

    [Fact]
    public void A_landlord_is_fought_where_he_is_challenged_not_in_passing()
    {
        using var realm = new Realm(1);
        EnemyBaseSystem enemies = World.GetSystem<EnemyBaseSystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        // Dozer and landlord stand on different sides of the hall, so neither lies within the
        // distance of 1 that is searched around the other.
        Entity dozer = CreateDozer(realm, 6, 6), landlord = World.CreateEnemyMonster((hall.xi - 9) * World.map.stepX, 0, hall.yi * World.map.stepZ,
            Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 10, MonsterComponent.FLAG_BOSS);
        // Each is looked for on its own cell: the Dozer is found, and for the landlord the answer
        // is null.
        Assert.Equal((dozer, null), (enemies.ChooseMonster(dozer.cell.xi, dozer.cell.yi, 1), enemies.ChooseMonster(landlord.cell.xi, landlord.cell.yi, 1)));
        Assert.Equal([true, false], ((Entity[])[dozer, landlord]).Select(e => BattleHelper.CanDamage(realm.People[0], e, skill: null)));
        // A landlord doesn't leave his door.
        Minds.UpdateMonsterNone(landlord);
        Assert.NotEqual(MonsterComponent.STATE_PATROL, landlord.ai.state);
    }

    [Fact]
    public void The_map_tells_how_strong_dozers_are_and_how_many_raid_a_town()
    {
        // The texts on the screen are searched for these numbers, so they should be ones that
        // hardly stand anywhere else.
        const int Level = 157, Raiders = 47;
        using var realm = new Realm(1);
        realm.Live(100);
        EnemyBaseSystem enemies = World.GetSystem<EnemyBaseSystem>();
        Entity dozer = CreateDozer(realm, 6, 6, Level);
        dozer.ai.state = MonsterComponent.STATE_PATROL;
        // With its mind switched off the Dozer keeps the state given above and stays under the
        // cursor.
        World.DisableSystem<AISystem>();
        Pos place = AppData.ToScreenPos(dozer, offsetsByCamera: false);
        Realm.State.frmGame.SetCursor(place.x, place.y);
        realm.Live(3);
        // Under a wild Dozer stands its level.
        Assert.Contains(Level.ToString(), realm.Read());
        // Dozers that are hunted just now have a mark over their heads.
        foreach (bool isHunted in (bool[])[false, true])
        {
            Realm.State.SetStartFlag((int)AppData.StartFlag.Campaign, on: isHunted);
            // The Dozer's own kind is entered as the one that is hunted. This is done after the
            // campaign is switched on, because there is no current campaign to change before that.
            if (isHunted) World.GetSystem<FriendCampaignSystem>().GetCurrentCampaignData()!.clearTerm[0][1] = dozer.monster.dataId;
            Assert.Equal(isHunted ? 1 : 0, realm.CountOnMap(Realm.State.resGame, ResGame.CampaignTarget));
        }
        // The raiders are spread over nine columns, 4 to 12: number 8 stands at 12 and number 9 at
        // 4 again. That gives the view different places to go to.
        Entity[] raiders = [.. Enumerable.Range(0, Raiders).Select(i => CreateDozer(realm, 4 + i % 9, 6))];
        foreach (Entity raider in raiders) enemies.Attack(raider);
        // Dozers that come for the town are red with anger.
        Assert.All(raiders, raider => Assert.True(raider is { hasColor: true, color: var tint } && tint.r > tint.g));
        enemies.OnTownAttack(realm.Town);
        // One of the 47 falls, and the map has to tell 46. It's the last one, as the first is
        // needed alive at the end.
        Param.SetValue(raiders[^1], Param.HP, 0, force: true);
        // The map tells how many raiders are left.
        Assert.Contains((Raiders - 1).ToString(), realm.Read());
        // Each touch on the number of raiders leads the view to another raider.
        Assert.NotEqual(GoToNext(), GoToNext());
        // All but the first have fallen now, so two touches have to lead to the same place.
        foreach (Entity raider in raiders[1..]) Param.SetValue(raider, Param.HP, 0, force: true);
        // A touch on the number of raiders never leads to one who has fallen.
        Assert.Equal(GoToNext(), GoToNext());

        (int, int) GoToNext()
        {
            // Touches the number of raiders and tells where the view ends up. The place is read
            // after the camera has come to rest, or two calls could differ merely because it was
            // still moving.
            Realm.Touch(EnemyBaseSystem.RaidButton);
            // The view comes to rest where a touch has led it.
            Assert.True(realm.Live(() => !CameraScrollSystem.duringCamera));
            return (Realm.State.frmGame.camX_, Realm.State.frmGame.camY_);
        }
    }

    [Fact]
    public void Who_digs_in_the_wild_may_rouse_a_dozer()
    {
        using var realm = new Realm(1);
        CellComponent hall = realm.Town.town.townhall.cell;
        Entity digger = realm.People[0];
        int before = Count();
        // The flag makes the skill work each time instead of by chance, so a single roused Dozer
        // is a failure.
        Teach(digger, SkillData.TYPE_SIXTH_SENSE).flag |= SkillData.FLAG_FORCE_INVOCATION;
        // Enough MP for the warning in all the cells that are dug, so that it can't fail halfway.
        digger.parameter[Param.MP].Set(99_999, 99_999, force: true);
        Dig();
        // Whoever works in the wild rouses no Dozer when a Funny Feeling warns them.
        Assert.Equal(before, Count());
        // The second round is the same but for the skill, which shows that the skill was what kept
        // the Dozers away.
        digger.skill.RemoveAllSkills(digger, force: true);
        Dig();
        // Whoever digs in the wild rouses a Dozer now and then, unless they have the skill Funny Feeling.
        Assert.True(Count() > before);

        // Digs in many cells of the same stretch near the town, since a Dozer is roused by chance
        // and a few cells might rouse none.
        void Dig()
        {
            foreach (Vector2D<int> cell in CellUtil.EnumerateRange(hall.xi + 4, hall.yi - 10, 12, 20, Direction.DOWN))
            {
                Stand(digger, cell.x, cell.y);
                AISystem.Exhaust(digger, MapSystem.GetMapChip(World.map, cell.x, cell.y, building: false)!, levels: false);
            }
            // Gives the roused ones a few steps to appear before they're counted.
            realm.Run.Step(5);
        }

        // Other kinds of enemies are left out, so a landlord, for one, doesn't change the number
        // unless his data is of this type.
        static int Count() => World.GetSubSet(ComponentType.Enemy).entities.Count(e => e.monster.data.type == MonsterData.TYPE_MONSTER);
    }

    [Fact]
    public void The_lookout_climbs_down_in_the_morning()
    {
        using var realm = new Realm(1);
        Entity guard = realm.People[0], tower = realm.Build(MapChipData.CATEGORY_TOWER);
        // The guard needs a home to go to when the watch is over.
        world.LandTests.BuildHouse(realm, guard);
        TownSystem.AttachStaff(tower, guard, 0);
        bool climbs = false;
        Await(realm, 22, () =>
        {
            // Gathered over all ticks, because the climb is long over when the guard stands at the
            // top.
            climbs |= AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, guard.seb.id, 0) == AnimationSet.BEHAVIOR_EQUIP_CLIMB;
            // The guard is on the tower's cell while still climbing, so the queue has to be empty,
            // too, before the height is checked.
            return IsUp() && guard.ai.scripts.Count == 0;
        });
        // The lookout climbs up a ladder.
        Assert.True(climbs);
        // By night the lookout stands up on the tower.
        Assert.True(guard.position.y > 0);
        // The lookout doesn't jump off the tower.
        Await(realm, 9, () => !IsUp());
        // The guard has left the tower's cell but is still above the ground, which shows a way
        // down step by step. The next wait then sees them reach the ground.
        Assert.True(guard.position.y > 0);
        Await(realm, 9, () => guard.position.y == 0);

        // Compares cells, not heights: it's true at the foot of the tower as well.
        bool IsUp() => (guard.cell.xi, guard.cell.yi) == (tower.cell.xi, tower.cell.yi);
    }
}
