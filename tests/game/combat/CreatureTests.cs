using model.battle;
using static tests.residents.Life;

namespace tests.combat;

/// <summary>Monsters, eggs and explorers in a running realm.</summary>
public class CreatureTests
{
    private static MonsterData Kind => Data.monsterData.First(row => row is { type: MonsterData.TYPE_MONSTER, eggId: not -1, minHatchBasis: > 0 });

    private static Entity CreateAlly(int level) => Realm.World.CreateAllyMonster(0, 0, 0, 1, Kind.id, 1, level, 10);

    [Fact]
    public void A_tame_monster_gets_well_at_home_and_moves_to_a_farm_that_nobody_has_opened_yet()
    {
        using var realm = new Realm(1);
        MonsterSystem monsters = Realm.World.GetSystem<MonsterSystem>();
        Entity monster = CreateAlly(1), hut = realm.Build(MapChipData.CATEGORY_MONSTER_HUT);
        string name = monster.monster.data.name;
        MonsterSystem.MoveIn(monster, hut);
        monster.position.Set(hut.position.x, 0, hut.position.z);
        Param.SetValue(monster, Param.HP, 0, force: false);
        // A fallen Dozer gets well at home.
        Assert.True(realm.Live(() => Param.GetRate(monster, Param.HP) == 100, 10_000));
        Assert.False(monsters.isMonsterFarmAvailable);
        Entity homeless = CreateAlly(1);
        monsters.OnMonsterDown(homeless, realm.People[0]);
        // Where there's no farm, a fallen Dozer goes back into the wild.
        Assert.True(homeless.isDestroyed);
        // The player hears of a Dozer that goes back into the wild.
        Assert.True(Realm.Tells(Language.LT("<0>は自然に帰っていった", name)));
        realm.Build(MapChipData.CATEGORY_MONSTER_FARM);
        monsters.OnMonsterDown(monster, realm.People[0]);
        // Where there's a farm, a fallen Dozer goes there.
        Assert.Equal(1, monsters.monstersNumInFarm);
        // The player hears of a Dozer that goes to the farm.
        Assert.True(Realm.Tells(Language.LT("<0>はモンスター牧場に向かった", name)));
        // A Dozer that is on the farm isn't on the map as well.
        Assert.True(monster.isDestroyed);
        // A Dozer that goes to the farm makes room in its hut.
        Assert.True(hut.facility.HasEmptyStaffSlot());
        MonsterSystem.MoveIn(CreateAlly(1), hut);
        DestructSystem.DestructChip(Realm.World, hut.cell.xi, hut.cell.yi, CellUtil.GetRange(hut.mapChipRect.ToRect(), Direction.DOWN), byAttack: true);
        // A Dozer whose hut is destroyed by raiders isn't lost, but goes to the farm.
        Assert.Equal((true, 2), (hut.isDestroyed, monsters.monstersNumInFarm));
    }

    [Fact]
    public void Monsters_live_on_the_farm_and_come_back_as_they_were()
    {
        using var realm = new Realm(0);
        MonsterSystem monsters = Realm.World.GetSystem<MonsterSystem>();
        Entity monster = CreateAlly(7);
        monster.monster.exp = 1;
        Param.SetValue(monster, Param.HP, 3, force: false);
        monster.skill.ExtendSlot(1, Define.MAX_SKILL_SLOT);
        monster.skill.SetSkillAt(monster.skill.maxSlotNum - 1, 9, monster, force: true, changeStock: false);
        int[] skills = [.. monster.skill.dataIds];
        int slots = monster.skill.maxSlotNum;
        Assert.True(monsters.AddMonsterToFarmAndDestroy(monster));
        // A Dozer that has gone to the farm can't be sent there a second time.
        Assert.False(monsters.AddMonsterToFarmAndDestroy(monster));

        var written = new ByteArrayOutputStream();
        monsters.SerializeExtra(written);
        Realm.State.save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = 200;
        monsters = new MonsterSystem(Realm.World);
        monsters.DeserializeExtra(new ByteArrayInputStream(written.ToByteArray()));
        Entity template = Assert.Single(monsters.GetMonstersInFarm());
        // In the next game a Dozer is still on the farm, with its level and its wounds.
        Assert.Equal((7, 3), (template.monster.level, Param.GetValue(template, Param.HP)));

        Entity back = monsters.RestoreMonsterEntity(template, null);
        monsters.RemoveMonsterFromFarm(template);
        // A Dozer comes back from the farm with its level, wounds and skills.
        Assert.Equal((7, 1, 3), (back.monster.level, back.monster.exp, Param.GetValue(back, Param.HP)));
        Assert.Equal(skills, back.skill.dataIds);
        Assert.Equal(slots, back.skill.maxSlotNum);
        // A Dozer that comes back from the farm leaves its place there to others.
        Assert.Equal(0, monsters.monstersNumInFarm);

        // The farm can be enlarged five times, to 90 places in the end.
        for (int i = 0; i < 5; i++) Assert.True(monsters.ExpandMonsterFarmMaxCapacity());
        Assert.False(monsters.ExpandMonsterFarmMaxCapacity());
        Assert.Equal(90, monsters.farmMaxCapacity);
    }

    [Fact]
    public void The_growth_of_an_egg_decides_what_it_becomes()
    {
        using var realm = new Realm(0);
        MonsterData kind = Kind;
        Entity egg = Realm.World.CreateEgg(0, 0, 0, kind.eggId, kind.id, 50);
        int id = EggSystem.HatchCategoryToParamId(kind.hatchCategory);
        (int min, int max) = (kind.minHatchBasis, kind.maxHatchBasis);
        foreach ((int value, EggSystem.BornPossibility expected) in new[]
        {
            (min - 1, EggSystem.BornPossibility.None), (max, EggSystem.BornPossibility.High), (max + 1, EggSystem.BornPossibility.Low),
        })
        {
            egg.parameter[id].Set(value, value, force: true);
            // An egg must have grown enough for a kind, and seldom becomes one that it has outgrown.
            Assert.Equal(expected, EggSystem.DecideBornPossibility(egg, kind));
        }
        // Only a Dozer of the egg's own sort hatches.
        Assert.Equal(Data.monsterData[EggSystem.LotBornMonster(egg)].eggId, kind.eggId);
        // An egg hatches once it's settled what it will be, and not before.
        Assert.False(Realm.World.GetSystem<EggSystem>().Hatch(egg, destroyEgg: false));
        egg.egg.monsterDataId = kind.id;
        Assert.True(Realm.World.GetSystem<EggSystem>().Hatch(egg, destroyEgg: false));
        // What hatches is counted, and joins the town's Dozers.
        Assert.True(Realm.Counts(Script.Type.HatchMonsterNum));
        Assert.Contains(Realm.World.GetSystem<MonsterSystem>().allyMonsters, monster => monster.monster.dataId == kind.id);
    }

    [Fact]
    public void What_an_egg_was_fed_can_change_what_hatches()
    {
        using var realm = new Realm(0);
        MonsterData wanted = Kind;
        Entity egg = Realm.World.CreateEgg(0, 0, 0, wanted.eggId, wanted.id, 1);
        // Not every kind hatches from an egg that was fed nothing.
        Assert.False(EggSystem.CanBeCandidate(egg, wanted));
        EggSystem.Absorb(egg, EggSystem.FirstParamEffect + wanted.hatchCategory, wanted.maxHatchBasis - EggSystem.GetEggHatchCategoryParameter(egg, wanted));
        for (int meal = 0; meal < 100 && egg.egg.monsterDataId != wanted.id; meal++) EggSystem.EndFeeding(egg);
        // With the right food comes the kind that's wanted.
        Assert.Equal(wanted.id, egg.egg.monsterDataId);
    }

    [Fact]
    public void An_egg_hatches_when_its_time_is_over()
    {
        using var realm = new Realm(0);
        Entity egg = Realm.World.CreateEgg(0, 0, 0, Kind.eggId, 1, 1), hut = realm.Build(MapChipData.CATEGORY_MONSTER_HUT);
        Realm.World.GetSystem<EggSystem>().Lay(egg, hut);
        int before = egg.egg.remainingHatchTimeSeconds, saved = before / 2;
        // No egg hatches at once.
        Assert.True(saved > 0);
        EggSystem.Absorb(egg, EggSystem.TimeEffect, saved);
        // Food that saves time lets an egg hatch that much sooner.
        Assert.InRange(egg.egg.remainingHatchTimeSeconds, 0, before - saved);

        // The better an egg, the longer it takes, and the more it can eat.
        Entity rare = Realm.World.CreateEgg(0, 0, 0, Kind.eggId, 1, 1);
        rare.egg.rank = egg.egg.rank + 3;
        Realm.World.GetSystem<EggSystem>().Lay(rare, hut);
        Assert.True(rare.egg.remainingHatchTimeSeconds > before + 30);
        Assert.True(rare.egg.maxItemChargeNum > egg.egg.maxItemChargeNum);
        // Over an egg stands how long it still takes.
        Assert.True(realm.Shows(hut, text => text == Lib.TimeToString(rare.egg.remainingHatchTimeSeconds)));
        CellSystem.DestroyChild(hut, rare);

        // The sign that lets an egg hatch hangs over it as soon as its time is over, and not before.
        Assert.False(towns.TownTests.HasSign(realm, hut, resource.ButtonIds.HatchingMonsterEgg, frames: 20));
        egg.egg.TimeSaving(egg.egg.remainingHatchTimeMillis);
        Assert.True(towns.TownTests.HasSign(realm, hut, resource.ButtonIds.HatchingMonsterEgg));
        Realm.Touch(resource.ButtonIds.HatchingMonsterEgg, hut);
        realm.Run.Step(3);
        // A touch on the sign that lets an egg hatch brings a Dozer into the hut.
        Assert.True(hut.facility.AnyStaff());
        // When an egg has hatched it's gone.
        Assert.True(egg.isDestroyed);

        Entity other = realm.Build(MapChipData.CATEGORY_MONSTER_HUT), left = Realm.World.CreateEgg(0, 0, 0, Kind.eggId, 1, 1);
        Realm.World.GetSystem<EggSystem>().Lay(left, other);
        DestructSystem.DestructChip(Realm.World, other.cell.xi, other.cell.yi, CellUtil.GetRange(other.mapChipRect.ToRect(), Direction.DOWN));
        // An egg whose hut is demolished isn't lost: somebody can fetch it, and it waits for room in the stores as long as it takes.
        Assert.True(left is { isDestroyed: false, hasGatherable: true, gatherable.lifeFrame: > int.MaxValue / 2, egg.isGrowing: false });
    }

    [Fact]
    public void A_dozer_is_as_good_as_its_egg()
    {
        using var realm = new Realm(0);
        Entity egg = Realm.World.CreateEgg(0, 0, 0, Kind.eggId, Kind.id, 1), hut = realm.Build(MapChipData.CATEGORY_MONSTER_HUT);
        EggSystem eggs = Realm.World.GetSystem<EggSystem>();
        eggs.Lay(egg, hut);
        (egg.egg.monsterDataId, egg.egg.rank, egg.egg.level) = (Kind.id, 3, 2);
        // When an egg has hatched it's gone.
        Assert.True(eggs.Hatch(egg, destroyEgg: true) && egg.isDestroyed);
        MonsterComponent dozer = hut.facility.staffs.First(e => e != null)!.monster;
        // A Dozer has the kind, rank and level of its egg.
        Assert.Equal((Kind, 3, 2), (dozer.data, dozer.rank, dozer.level));
        // The better the egg, the further its Dozer can learn.
        Assert.Equal(30, dozer.maxLevel);
    }

    [Fact]
    public void Who_is_put_to_sleep_or_weakened_gets_over_it()
    {
        using var realm = new Realm(1);
        SkillData lullaby = Data.skillData.First(row => row is { type: SkillData.TYPE_SLEEP });
        Entity dozer = Realm.World.CreateEnemyMonster(0, 0, 0, Direction.UP, Kind.id, enemybase: null, 1, 1, maxLevel: 10);
        for (int i = 0; i < 100 && !BattleHelper.IsAfflicted(dozer); i++) BattleHelper.Buff(realm.People[0], dozer, lullaby);
        // A spell can send a Dozer to sleep.
        Assert.Same(lullaby, BattleHelper.GetAffliction(dozer));
        for (int i = 0; i < 1000; i++) Realm.World.GetSystem<SkillSystem>().Update(0);
        // A spell that weakens somebody wears off after a while.
        Assert.Null(BattleHelper.GetAffliction(dozer));

        // The cleverer who sings a lullaby, the longer others sleep.
        Assert.True(CountUpdatesAsleep(1000) > CountUpdatesAsleep(1));

        // Not every attempt to weaken somebody works, and the weakness is over after some blows.
        SkillData frailty = Data.skillData.First(row => row is { type: SkillData.TYPE_DEFENSE_DOWN });
        int weakened = 0;
        Entity hall = realm.Town.town.townhall;
        realm.LookAt(hall.cell.xi, hall.cell.yi);
        dozer.position.Set(hall.position.x, 0, hall.position.z);
        for (int i = 0; i < 100; i++)
        {
            BattleHelper.Buff(realm.People[0], dozer, frailty);
            if (!BattleHelper.IsAfflicted(dozer)) continue;
            // Over who is weakened hangs a sign.
            if (weakened++ == 0) Assert.Equal(1, realm.CountOnMap(Realm.State.resGame, ResGame.FighterMarks, 1));
            dozer.ai.bi[global::ai.BKI.REMAINING_TURN_NUM_OF_CURRENT_AFFECTED_SKILL] = 1;
            for (int blow = 0; blow < 50 && BattleHelper.IsAfflicted(dozer); blow++) BattleHelper.Attack(realm.People[0], dozer, null);
            Assert.False(BattleHelper.IsAfflicted(dozer));
        }
        Assert.InRange(weakened, 1, 99);

        int CountUpdatesAsleep(int intelligence)
        {
            realm.People[0].parameter[Param.Intelligence].Set(intelligence, intelligence, force: true);
            for (int i = 0; i < 100 && !BattleHelper.IsAfflicted(dozer); i++) BattleHelper.Buff(realm.People[0], dozer, lullaby);
            int updates = 0;
            for (; BattleHelper.IsAfflicted(dozer); updates++) Realm.World.GetSystem<SkillSystem>().Update(0);
            return updates;
        }
    }

    [Fact]
    public void A_weapon_hits_harder_on_the_ground_that_it_is_made_for()
    {
        using var realm = new Realm(1);
        Entity fighter = realm.People[0], dozer = Realm.World.CreateEnemyMonster(0, 0, 0, Direction.UP, Kind.id, enemybase: null, 1, 1, maxLevel: 10);
        fighter.parameter[Param.Attack].Set(5000, 5000, force: true);
        CellComponent hall = realm.Town.town.townhall.cell;
        (fighter.cell.xi, fighter.cell.yi) = (hall.xi + 6, hall.yi + 6);
        int ground = MapSystem.GetMapChip(Realm.World.map, hall.xi + 6, hall.yi + 6, building: false)!.mapChip.data.terrainData!.type;
        // A weapon hits half as hard again on the ground that it's made for.
        Assert.InRange(100 * Strike(ground) / Strike(-1), 130, 170);
        fighter.parameter[Param.Attack].Set(50, 5000, force: true);
        int plain = Strike(-1);
        fighter.equip.dataIds[EquipComponent.SLOT_WEAPON] = Data.equipData.Where(row => row is { category: EquipData.CATEGORY_WEAPON })
            .MaxBy(row => row.GetParamValue(Param.Attack, 1))!.id;
        int better = Strike(-1);
        // The better the weapon, the harder its blows.
        Assert.True(better > plain * 5 / 4, $"{better}, {plain}");

        int Strike(int madeFor)
        {
            fighter.equip.weapon!.attribute = madeFor;
            return Enumerable.Range(0, 500).Sum(_ => BattleHelper.Attack(fighter, dozer, null).Damage);
        }
    }

    [Fact]
    public void Teams_travel_as_bytes()
    {
        using var realm = new Realm(2);
        Entity human = realm.People[1], monster = CreateAlly(4);
        byte[] bytes = new TeamMember(human, [realm.People[0], human, monster]).UploadSerialize();
        var team = new TeamMember(Realm.World, bytes, isDraft: true);
        // A team that is sent as bytes arrives as it was: who leads, their jobs, gear and strength.
        Assert.Equal(3, team.Entities.Length);
        Assert.Same(team.Entities[1], team.Leader);
        Assert.Equal(human.human.jobId, team.Leader.human.jobId);
        Assert.Equal(human.equip.dataIds, team.Leader.equip.dataIds);
        Assert.Equal(Param.GetValue(human, Param.Attack), Param.GetValue(team.Leader, Param.Attack));
        Assert.Equal(monster.monster.dataId, team.Entities[2].monster.dataId);
        // Fighters of another player's team don't count as the player's own people.
        Assert.False(team.Leader.hasAlly);

        // Nobody fights a team that isn't whole, is too large, or has a job that doesn't exist.
        byte[] tooMany = [.. bytes], unknown = [.. bytes];
        tooMany[8] = 0x7F;
        unknown[12] = 0x7F;
        foreach (byte[] wrong in new[] { tooMany, unknown, bytes[..30] })
            Assert.ThrowsAny<Exception>(() => new TeamMember(Realm.World, wrong, isDraft: true));
    }

    [Fact]
    public void Skills_heal_the_wounded_neither_the_fallen_nor_who_is_well()
    {
        using var realm = new Realm(4);
        foreach (Entity human in realm.People) (human.cell.xi, human.cell.yi) = (50, 50);
        (realm.People[1].cell.xi, realm.People[2].cell.yi) = (51, 51);
        Param.SetValue(realm.People[1], Param.HP, 0, force: true);
        Param.SetValue(realm.People[2], Param.HP, 1, force: true);
        SkillData heal = Data.skillData.First(row => row is { type: SkillData.TYPE_RECOVERY, category: SkillData.CATEGORY_CURE });
        SkillData raise = Data.skillData.First(row => row is { type: SkillData.TYPE_RESURRECTION });
        Entity healer = realm.People[0];
        healer.parameter[Param.MP].SetMaxValue(9999);
        healer.parameter[Param.MP].Full();
        SkillData blow = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ATTACK, requiredEquipType: -1 }
            && row.Check(SkillData.FLAG_FOR_BATTLE) && !row.Check(SkillData.FLAG_INVOKE_WHEN_DEFENCE | SkillData.FLAG_INVOKE_WHEN_ATTACK));
        Entity dozer = CreateEnemy();
        (dozer.cell.xi, dozer.cell.yi) = (50, 50);
        healer.skill.maxSlotNum = 3;
        healer.skill.dataIds = [blow.id, heal.id, raise.id];
        healer.skill.invocationLevels = [0, 0, 0];
        var candidates = SkillSystem.ChooseSkillCandidates(healer);
        // Who has skills to raise the fallen, to heal and to strike uses them in this order.
        Assert.Equal([raise.id, heal.id, blow.id], candidates.Select(candidate => candidate.Info.DataId));
        Assert.Equal([realm.People[1], realm.People[2]], candidates.Take(2).Select(candidate => candidate.Target));
        // People use a technique most readily to raise a friend, then to heal, and then to strike.
        int[] rates = [.. ((SkillData[])[raise, heal, blow]).Select(skill => SkillSystem.GetInvocationRate(new(skill.id, 0)))];
        Assert.Equal(rates.OrderDescending().Distinct(), rates);
    }

    [Fact]
    public void Whoever_is_attacked_on_the_map_uses_their_techniques()
    {
        using var realm = new Realm(2);
        Entity fighter = realm.People[0];
        SkillData skill = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ATTACK, requiredEquipType: -1 }
            && !row.Check(SkillData.FLAG_INVOKE_WHEN_DEFENCE));
        fighter.parameter[Param.MP].SetMaxValue(9999);
        fighter.parameter[Param.MP].Full();
        (fighter.skill.maxSlotNum, fighter.skill.dataIds, fighter.skill.invocationLevels) = (1, [skill.id], [0]);
        Assert.Contains(skill, Enumerable.Range(0, 500).Select(_ => fighter.skill.ChooseSkillByInvocationLevel(fighter, realm.People[1])));

        SkillData dear = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ATTACK, requiredEquipType: -1 } && row.CalcUseMP(fighter) > 0),
            everyday = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ACTIVITY, requiredEquipType: -1 });
        foreach (int magic in (int[])[9999, 0])
        {
            Param.SetValue(fighter, Param.MP, magic, force: true);
            // A technique works with enough MP, and never without.
            Assert.Equal(magic > 0, SkillSystem.CanUseSkill(fighter, realm.People[1], dear, consumesMp: true));
            // Skills of everyday life are of no use in a fight.
            Assert.False(SkillSystem.CanUseSkill(fighter, realm.People[1], everyday, consumesMp: false));
        }
        fighter.parameter[Param.MP].Full();

        // How often a technique is used is what the player has set for it, on the map as in front of a landlord.
        const int Often = 0, Seldom = 2;
        Assert.True(CountOnMap(Often) > 2 * CountOnMap(Seldom));
        Assert.True(CountInBattle(Often) > 2 * CountInBattle(Seldom));

        int CountOnMap(int level)
        {
            fighter.skill.invocationLevels = [level];
            return Enumerable.Range(0, 1000).Count(_ => fighter.skill.ChooseSkillByInvocationLevel(fighter, realm.People[1]) != null);
        }

        int CountInBattle(int level) => Enumerable.Range(0, 1000).Count(_ => SkillSystem.DecideToUseSkill(new(skill.id, level)));
    }

    [Fact]
    public void Explorers_share_places_and_numbers()
    {
        using var realm = new Realm(4);
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        foreach (Entity human in realm.People.Take(3)) dispatches.AddExplorer(5, 6, human);
        Assert.Equal(3, Assert.IsType<DispatchSystem.Dispatch>(dispatches.SearchDispatch(5, 6)).explorers.Count);
        dispatches.CancelExplore(realm.People[1]);
        dispatches.AddExplorer(7, 7, realm.People[3]);
        // The next explorer gets the first number that's free.
        Assert.Equal(1, realm.People[3].human.explorerId);
        // A place to which several explorers are sent counts only once.
        Assert.Equal(2, dispatches.dispatchsCount);

        var written = new ByteArrayOutputStream();
        dispatches.Serialize(written);
        var next = new DispatchSystem(Realm.World);
        next.Deserialize(new ByteArrayInputStream(written.ToByteArray()));
        // After loading a realm the game still knows who is out exploring.
        Assert.Same(realm.People[0], next.SearchExplorer(0));
        Realm.World.Send(EventType.HumanDied, new HumanDiedEventArgs(realm.People[3], HumanDiedEventArgs.DiedReason.EndOfLife));
        // A place whose only explorer has died is no longer explored.
        Assert.Null(dispatches.SearchDispatch(7, 7));
        dispatches.OnAddTownArea(new TownArea(new ext.util.Rect(4, 4, 4, 4), realm.Town, realm.Town));
        // Explorers come home from a place that has become a part of a town.
        Assert.Equal(0, dispatches.dispatchsCount);
    }

    [Fact]
    public void Sending_somebody_far_costs_stamina()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        human.human.job.dispatchExtraCost = 0;
        human.skill.dataIds.Clear();
        human.skill.maxSlotNum = 0;
        CellComponent hall = realm.Town.town.townhall.cell;
        // Near the town hall exploring is free; the farther a place is, the more pep it costs, and very far away twice as much.
        Assert.Equal([0, 1, 3, 18], new[] { 10, 11, 30, 75 }.Select(distance =>
        {
            if (Realm.World.GetSystem<AreaSystem>().GetArea(hall.xi + distance, hall.yi) is { } area)
                area.area.data.extraStamina = 0;
            return DispatchAreaSelectSystem.GetCost(realm.Town, hall.xi + distance, hall.yi, human);
        }));
        Data.valuableData.First(row => row is { bonusType: ValuableData.VALUABLE_TYPE_DISPATCH_COST_DOWN }).AddStock(1);
        int cost = DispatchAreaSelectSystem.GetCost(realm.Town, hall.xi + 75, hall.yi, human);
        // Some curios make every way cheaper.
        Assert.InRange(cost, 1, 17);

        // A wild district costs more, and some have learnt to need less, or to look further.
        Realm.World.GetSystem<AreaSystem>().GetArea(hall.xi + 30, hall.yi)!.area.data.extraStamina = 20;
        int wild = DispatchAreaSelectSystem.GetCost(realm.Town, hall.xi + 30, hall.yi, human), reach = DispatchAreaSelectSystem.GetDispatchRange(human);
        Assert.InRange(wild, 15, 23);
        (human.skill.maxSlotNum, human.skill.dataIds, human.skill.invocationLevels) = (1, [-1], [0]);
        int saved = Teach(human, SkillData.TYPE_DISPATCH_COST_DOWN).value;
        Assert.Equal(Math.Max(wild - saved, 0), DispatchAreaSelectSystem.GetCost(realm.Town, hall.xi + 30, hall.yi, human));
        Teach(human, SkillData.TYPE_DISPATCH_RANGE_EXPAND);
        Assert.True(DispatchAreaSelectSystem.GetDispatchRange(human) > reach);
    }

    [Fact]
    public void Who_goes_to_a_place_already_is_not_paid_for_again_and_elsewhere_is_another_place()
    {
        using var realm = new Realm(1);
        Entity explorer = realm.People[0];
        explorer.human.job.dispatchExtraCost = 9;
        DispatchAreaSelectSystem goals = Realm.World.GetSystem<DispatchAreaSelectSystem>();
        DispatchSystem dispatches = Realm.World.GetSystem<DispatchSystem>();
        Entity hall = realm.Town.town.townhall;
        (int xi, int yi) = (hall.cell.xi - 14, hall.cell.yi);
        dispatches.Send([explorer], xi, yi);
        // Each journey of an explorer is counted.
        Assert.Equal(1, explorer.human.explorerCount);
        // A new game shows the island, and then leaves the view to the player.
        Assert.True(realm.Live(() => !CameraScrollSystem.duringCamera));
        Vector2D<int> seen = Coordinate.CellLocationToIsometric(xi, yi, Realm.World.map.stepX, Realm.World.map.stepZ);
        Realm.State.frmGame.SetCameraPosition(seen.x, seen.y);
        goals.SetExplorer(explorer, isChangeLocation: true);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DISPATCH);
        realm.Run.Step(2);
        // Somebody who is on the way can be sent to another place.
        Assert.True(goals.CheckDispatch(isSurvey: false, showToast: false));
        Assert.False(DispatchSystem.IsBoundFor(explorer, goals.cursorLocation.x, goals.cursorLocation.y));
        (goals.cursorLocation.x, goals.cursorLocation.y) = (xi, yi);
        // Who is on the way to a place already isn't paid for again.
        Assert.Equal(0, goals.GetCost(explorer));
        dispatches.Send([explorer], xi, yi);
        // Who is sent where they're going already begins no new journey.
        Assert.Equal(1, explorer.human.explorerCount);
        // An explorer whose time is up goes on for pep.
        explorer.human.FlagOn(HumanComponent.FLAG_EXPLORE_SUSPENDED);
        Assert.InRange(goals.GetCost(explorer), 9, 99);
        // A touch on the sign over an explorer whose time is up sends them on, too, for as much pep.
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        explorer.human.job.dispatchExtraCost = 1;
        DispatchSystem.Dispatch place = dispatches.SearchDispatch(explorer)!;
        (int pep, int cost) = (Realm.State.GetStamina(), DispatchAreaSelectSystem.GetCost(realm.Town, place.xi, place.yi, explorer));
        realm.Run.Step(GameRun.Look);
        Realm.Touch(GameView.VALUE_UI_BUTTON + resource.ButtonIds.RestartExploration, explorer);
        realm.Run.Step(5);
        Assert.Equal((false, pep - cost), (explorer.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED), Realm.State.GetStamina()));
        Assert.InRange(cost, 1, pep);
    }

    [Fact]
    public void Whoever_points_into_the_fog_means_its_edge()
    {
        using var realm = new Realm(1);
        // A new game shows the island, and then leaves the view to the player.
        Assert.True(realm.Live(() => !CameraScrollSystem.duringCamera));
        World world = Realm.World;
        DispatchAreaSelectSystem goals = world.GetSystem<DispatchAreaSelectSystem>();
        goals.SetExplorer(realm.People[0], isChangeLocation: false);
        Realm.State.frmGame.ChangeState(GameForm.STATE_DISPATCH);
        realm.Run.Step(2);
        Vector2D<int> edge = MapCursor.GetCell(world);
        // The first explorer is offered a place at the edge of the fog.
        Assert.True(DispatchSystem.HasFogAround(realm.People[0], edge.x, edge.y));
        int into = Enumerable.Range(3, 30).First(way => !goals.CheckDispatch(edge.x - way, edge.y, isSurvey: false, showToast: false)
            && !goals.CheckDispatch(edge.x - way - 3, edge.y, isSurvey: false, showToast: false)) + 3;
        (int x, int y) = (edge.x - into, edge.y);
        Vector2D<int> point = Coordinate.CellLocationToIsometric(x, y, world.map.stepX, world.map.stepZ);
        Realm.State.frmGame.SetCursor(point.x, point.y);
        realm.Run.Step(2);
        // Nobody can be sent into the fog.
        Assert.False(goals.CheckDispatch(isSurvey: false, showToast: false));
        // Where nobody can be sent the goal is red.
        Assert.NotEqual(0, realm.CountMarks(CellMark.Taken));
        goals.OfferPlaceNear();
        realm.Run.Step(2);
        // Whoever has pointed into the fog is offered a place to which explorers can be sent.
        Assert.True(goals.CheckDispatch(isSurvey: false, showToast: false));
    }

    [Fact]
    public void What_lures_dozers_works_by_night()
    {
        using var realm = new Realm(0);
        Entity lure = realm.Build(MapChipData.CATEGORY_ENEMY_GENERATOR);
        // New Dozers appear only by night.
        Assert.Equal(0, CountNewcomers(hour: 12));
        // What lures Dozers brings three an hour.
        Assert.Equal(3, CountNewcomers(hour: 20));
        // What lures Dozers is filled each evening, and empty after some hours.
        int hours = 0;
        while (CountNewcomers(hour: 22) > 0 && hours++ < 100) { }
        Assert.InRange(hours, 1, 99);
        Assert.InRange(CountNewcomers(hour: 20), 1, 10);
        for (int month = 0; month < 11; month++) Realm.World.GetSystem<EnemyBaseSystem>().OnChangeMonth(0, 1);
        // What lures Dozers does so for a year.
        Assert.False(lure.facility.isUseCountLocked);
        Realm.World.GetSystem<EnemyBaseSystem>().OnChangeMonth(0, 1);
        // After a year what lures Dozers is worn out, and lures none.
        Assert.True(lure.facility.isUseCountLocked);
        Assert.Equal(0, CountNewcomers(hour: 20));

        static int CountNewcomers(int hour)
        {
            SetHour(hour);
            int before = Count();
            Realm.World.GetSystem<EnemyBaseSystem>().OnChangeHour(hour - 1, hour);
            return Count() - before;
        }

        static int Count() => Realm.World.GetSubSet(ComponentType.Enemy).entities.ToArray().Length;
    }

    [Fact]
    public void Only_so_many_dozers_come_out_of_a_cave_and_they_are_as_strong_as_its_district()
    {
        using var realm = new Realm(0);
        Entity cave = ConquestTests.PlaceCave(realm).dungeon!;
        AreaData district = Realm.World.GetSystem<AreaSystem>().GetArea(cave.cell.xi, cave.cell.yi)!.area.data;
        district.level++;
        SetHour(21);
        RankData rank = Data.rankData[Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK]];
        (rank.maxDangeonsEnemies, rank.maxEnemies) = (2, 1000);
        Assert.Equal(2, CountAfterNights());
        // The Dozers of a cave are as strong as its district, and of kinds that live in such a district.
        Assert.All(GetDozers(), dozer =>
        {
            Assert.Equal(district.level, dozer.monster.level);
            Assert.InRange(district.level, dozer.monster.data.areaLevelMin, dozer.monster.data.areaLevelMax);
            TerrainData ground = MapSystem.GetMapChip(Realm.World, cave.cell.xi, cave.cell.yi, building: false)!.mapChip.data.terrainData;
            // A cave sends out only kinds of Dozers that live on ground like that of the cave.
            Assert.Contains((dozer.monster.data.terrain, dozer.monster.data.group), ((int, int)[])[(ground.type, dozer.monster.data.group),
                (-1, dozer.monster.data.group), (dozer.monster.data.terrain, ground.monsterGroupId), (dozer.monster.data.terrain, -1)]);
        });
        (rank.maxDangeonsEnemies, rank.maxEnemies) = (1000, GetAll().Length + 1);
        // Caves send out no more Dozers once the whole land has as many as the highest town's rank allows.
        Assert.Equal(3, CountAfterNights());
        // A landlord sends out his Dozers as soon as he's found, and not before.
        (rank.maxDangeonsEnemies, rank.maxEnemies) = (4, 1000);
        global::model.conquest.BossConquest landlord = ConquestTests.OpenDistrict(realm);
        CountAfterNights();
        Assert.DoesNotContain(GetAll(), e => e.enemy.enemyBase == landlord.boss);
        landlord.state = (int)global::model.conquest.BossConquest.State.Found;
        CountAfterNights();
        Assert.Contains(GetAll(), e => e.enemy.enemyBase == landlord.boss);

        int CountAfterNights()
        {
            for (int night = 0; night < 10; night++) Realm.World.GetSystem<EnemyBaseSystem>().OnChangeHour(20, 21);
            return GetDozers().Length;
        }

        Entity[] GetDozers() => Array.FindAll(GetAll(), e => e.enemy.enemyBase == cave);

        static Entity[] GetAll() => [.. Realm.World.GetSubSet(ComponentType.Monster).entities.Where(e =>
            e is { hasEnemy: true, monster: { isBoss: false, isAura: false, data.type: MonsterData.TYPE_MONSTER } })];
    }

    [Fact]
    public void Wild_monsters_raid_the_town_on_a_full_moon()
    {
        using var realm = new Realm(1);
        CellComponent hall = realm.Town.town.townhall.cell;
        int step = Realm.World.map.stepX;
        Entity raider = CreateNear(), far = Realm.World.CreateEnemyMonster(0, 0, 0, 1, Kind.id, enemybase: null, 1, 1, maxLevel: 5000);
        Entity boss = Realm.World.CreateEnemyMonster((hall.xi + 9) * step, 0, hall.yi * step, 1, Kind.id, enemybase: null, 1, 1, maxLevel: 5000,
            MonsterComponent.FLAG_BOSS);
        EnemyBaseSystem enemies = Realm.World.GetSystem<EnemyBaseSystem>();
        Entity rare = Realm.World.CreateEnemyMonster((hall.xi + 9) * step, 0, hall.yi * step, 1, Kind.id, enemybase: null, 1, 1, maxLevel: 5000,
            MonsterComponent.FLAG_AURA);
        float pace = AISystem.GetMoveSpeed(Realm.World, raider);
        foreach ((int month, int hour) in ((int, int)[])[(FullMoon + 1, 21), (FullMoon, 19)])
        {
            Realm.State.save.ints![AppData.SAVEI_MONTH] = month;
            SetHour(hour);
            enemies.Update(0);
            // By day and on other nights towns are left alone.
            Assert.False(enemies.IsTownBeingAttacked(realm.Town));
        }
        SetHour(21);
        enemies.Update(0);
        // Under a full moon the Dozers near a town attack it.
        Assert.True(enemies.IsTownBeingAttacked(realm.Town));
        Assert.Equal(MonsterComponent.STATE_ATTACK, raider.ai.state);
        // Raiders run.
        Assert.True(AISystem.GetMoveSpeed(Realm.World, raider) > pace);
        // Landlords, rare Dozers and those far away don't raid a town.
        Assert.All((Entity[])[boss, far, rare], other => Assert.NotEqual(MonsterComponent.STATE_ATTACK, other.ai.state));
        // A raid is as large as it has begun, also in the next game.
        Entity late = CreateNear();
        enemies.Update(0);
        Assert.NotEqual(MonsterComponent.STATE_ATTACK, late.ai.state);
        var written = new ByteArrayOutputStream();
        enemies.Serialize(written);
        var next = new EnemyBaseSystem(Realm.World);
        next.Deserialize(new ByteArrayInputStream(written.ToByteArray()));
        Assert.True(next.IsTownBeingAttacked(realm.Town));
        // A town hears of a raid with the first blow.
        Assert.True(realm.Live(() => enemies.showsAttackEnemyNumBox, 5000));
        enemies.AnnihilateAttackEnemies();
        // With the last raider the raid is over, and their number goes from the map.
        Assert.Equal(0, Param.GetValue(raider, Param.HP));
        Assert.False(enemies.IsTownBeingAttacked(realm.Town));
        enemies.Update(0);
        Assert.False(enemies.showsAttackEnemyNumBox);
        // The next raid is told again.
        foreach (int hour in (int[])[12, 21])
        {
            SetHour(hour);
            enemies.Update(0);
        }
        Assert.False(realm.Town.town.Check(TownComponent.FLAG_TODAY_ATTACK_NOTICED));
        // Once raiders have struck, their number stands on the map until the last of them has fallen.
        enemies.Attack(CreateNear());
        enemies.OnTownAttack(realm.Town);
        enemies.Update(0);
        Assert.True(enemies.showsAttackEnemyNumBox);
        Realm.World.DestroyEntities([.. Realm.World.GetSubSet(ComponentType.Enemy).entities]);
        enemies.Update(0);
        Assert.False(enemies.showsAttackEnemyNumBox);
        // A town hears that it has driven the raiders off.
        Assert.True(Realm.Tells(Define.REPELLED_ENEMY_ATTACK_POPUP_TEXT));

        Entity CreateNear() =>
            Realm.World.CreateEnemyMonster((hall.xi + 9) * step, 0, hall.yi * step, 1, Kind.id, enemybase: null, 1, 1, maxLevel: 5000);
    }

    [Fact]
    public void Raiders_go_for_the_nearest_town()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        foreach (Entity town in (Entity[])[realm.Town, towns.TownTests.FoundSecondTown(realm)])
        {
            PositionComponent hall = town.town.townhall.position;
            Entity raider = Realm.World.CreateEnemyMonster(hall.x, 0, hall.z, 1, Kind.id, enemybase: null, 1, 1, maxLevel: 5000);
            Realm.World.GetSystem<EnemyBaseSystem>().Attack(raider);
            // Dozers raid the town that's nearest to them.
            Assert.Equal(town.id, raider.ai.bl[BKL.ATTACK_TARGET_TOWN_ENTITY_ID]);
        }
    }

    [Fact]
    public void Raiders_go_for_what_attracts_them_most()
    {
        using var realm = new Realm(0);
        Entity raider = CreateEnemy(), field = realm.Build(MapChipData.CATEGORY_TRAINING, chip => chip.Check(MapChipData.FLAG_ATTACK_TARGET));
        field.facility.data.attackPriority++;
        raider.ai.bl[BKL.ATTACK_TARGET_TOWN_ENTITY_ID] = realm.Town.id;
        // Raiders go for what attracts them most.
        Assert.Equal([field.id], ChooseTargets());
        Realm.BuildBeside(field, "Scarecrow");
        // What stands near a Scarecrow attracts raiders less: they go for something else.
        Assert.DoesNotContain(field.id, ChooseTargets());

        IEnumerable<long> ChooseTargets() => Enumerable.Range(0, 30).Select(_ =>
        {
            raider.ai.phase = 0;
            Realm.World.GetSystem<AISystem>().UpdateMonsterAttack(raider);
            return raider.ai.bl[BKL.ATTACK_TARGET_FACILITY_ENTITY_ID];
        }).Distinct();
    }

    [Fact]
    public void Who_gathers_may_leave_fights_to_others()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        AISystem.ChangeState(person, HumanComponent.STATE_GATHER, 0);
        // Who gathers fights all the same, unless they have learnt to keep out of fights meanwhile.
        Assert.True(Realm.World.GetSystem<AISystem>().CanBattle(person));
        Teach(person, SkillData.TYPE_NON_BATTLE_WHEN_GATHER);
        Assert.False(Realm.World.GetSystem<AISystem>().CanBattle(person));
    }

    [Fact]
    public void A_trough_is_empty_one_day_and_a_pasture_that_goes_takes_its_animal_along()
    {
        using var realm = new Realm(0);
        AnimalSystem animals = Realm.World.GetSystem<AnimalSystem>();
        Entity feed = realm.Build(MapChipData.CATEGORY_FEED), pasture = realm.Build(MapChipData.CATEGORY_PASTURE, type: MapChipData.TYPE_PASTURE);
        Entity? animal = null;
        for (int i = 0; i < 100_000 && !feed.facility.isUseCountLocked; i++)
        {
            animals.Update(0);
            // Each animal is caught at once, and makes room for another.
            if (animals.GetNearestAnimal(feed.cell.xi, feed.cell.yi, forZoo: false) is { } next) animals.CaptureAnimal(animal = next);
        }
        // In the end a trough is empty, and draws no more animals.
        Assert.True(feed.facility.isUseCountLocked);
        for (int i = 0; i < 1000; i++) animals.Update(0);
        Assert.Null(animals.GetNearestAnimal(feed.cell.xi, feed.cell.yi, forZoo: false));

        animals.KeepAnimal(animal!);
        (animal!.position.x, animal.position.z) = (pasture.position.x, pasture.position.z);
        Realm.World.GetSystem<CellSystem>().Update(0);
        Realm.World.Send(EventType.DestructMapChips, new List<Entity> { pasture }, false);
        Assert.True(animal.hasGarbage);
    }

    [Fact]
    public void Every_zoo_animal_comes_to_troughs_in_some_district()
    {
        using var realm = new Realm(0);
        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        MonsterData[] animals = Array.FindAll(Data.monsterData, row => row.Check(MonsterData.FLAG_FOR_ZOO));
        Array.ForEach(animals, animal => animal.DisableUnreleased());
        HashSet<string?> seen = [];
        foreach (AreaData district in Data.areaData)
        {
            Location place = areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(district))!.Value);
            // Whoever builds a trough levels the ground below it, wherever that is.
            MapSystem.ChangeMapChip(Realm.World.map, place.x, place.y, DataCache.groundData[0].id);
            for (int i = 0; i < 10; i++)
                seen.Add(Realm.World.GetSystem<EnemyBaseSystem>().ChooseMonsterData(place.x, place.y, MonsterData.TYPE_ANIMAL, forZoo: true)?.name);
        }
        Assert.Empty(animals.Select(animal => animal.name).Except(seen));
    }

    [Fact]
    public void What_raiders_break_is_built_anew_and_a_fallen_hall_costs_half_of_what_the_town_has()
    {
        using var realm = new Realm(0);
        Entity raider = CreateEnemy(Data.monsterData.First(row => row is { type: MonsterData.TYPE_MONSTER, size: MonsterData.SIZE_M })),
            field = realm.Build(MapChipData.CATEGORY_TRAINING, chip => chip.Check(MapChipData.FLAG_ATTACK_TARGET));
        (int xi, int yi) = (field.cell.xi, field.cell.yi);
        MapChipData kind = field.mapChip.data;
        (int strength, int stock) = (Param.GetValue(field, Param.HP), kind.stock);
        SkillSystem.StrikeBuilding(raider, field);
        // The larger a raider, the more each of its blows damages a building.
        Assert.Equal(strength - Define.MONSTER_TO_FACILITY_DAMAGES[raider.monster.data.size], Param.GetValue(field, Param.HP));
        // Techniques damage a building as blows do.
        raider.parameter[Param.MP].Set(9999, 9999, force: true);
        SkillSystem.UseSkill(raider, field, Teach(raider, SkillData.TYPE_MAGIC));
        Assert.Equal(strength - 2 * Define.MONSTER_TO_FACILITY_DAMAGES[raider.monster.data.size], Param.GetValue(field, Param.HP));
        for (int i = 0; i < 1000 && !field.isDestroyed; i++) SkillSystem.StrikeBuilding(raider, field);
        // Buildings strike back at who damages them.
        Assert.True(raider.isDestroyed || Param.GetRate(raider, Param.HP) < 100);
        // A building that falls is built anew.
        Assert.True(MapSystem.GetMapChip(Realm.World, xi, yi, building: true) is { hasConstruction: true });
        for (int i = 0; i < 40; i++) Realm.World.GetSystem<ConstructionSystem>().Update(0);
        Assert.True(MapSystem.GetMapChip(Realm.World, xi, yi, building: true) is { hasConstruction: true }, "What raiders break can be used again at once.");
        Assert.True(kind.stock == stock, "What raiders break stands there again and is in stock besides.");

        Entity hall = realm.Town.town.townhall;
        foreach (int id in new[] { Param.Wood, Param.Rank }) Param.SetValue(realm.Town, id, 10, force: true);
        Param.SetValue(hall, Param.HP, 0, force: false);
        Entity last = Realm.World.CreateEnemyMonster(hall.position.x, 0, hall.position.z, 1, Kind.id, enemybase: null, 1, 1, maxLevel: 1);
        Realm.World.GetSystem<EnemyBaseSystem>().Attack(last);
        Realm.World.Send(EventType.ChipDown, hall, raider);
        Assert.True(Param.GetValue(last, Param.HP) == 0, "Raiders who have brought a hall down go on with the town.");
        // A fallen hall costs half of the town's stocks.
        Assert.Equal(5, Param.GetValue(realm.Town, Param.Wood));
        // A town whose hall has fallen keeps its rank.
        Assert.Equal(10, Param.GetValue(realm.Town, Param.Rank));
        // A fallen hall stands again at once.
        Assert.Equal(100, Param.GetRate(hall, Param.HP));
        // A town remembers how often its hall has fallen.
        Assert.Equal(1, realm.Town.town.lossCount);
    }

    [Fact]
    public void Who_beats_a_rare_dozer_learns_and_finds_a_chest_an_egg_and_glints()
    {
        using var realm = new Realm(1);
        Entity fighter = realm.People[0];
        MonsterData kind = Data.monsterData.First(row => row is { type: MonsterData.TYPE_MONSTER, eggId: not -1, defeatCount: 0 }
            && row.dropDataType == MonsterData.DROP_DATA_TYPE_TREASURE);
        kind.dropRate = 100;
        MissionData errand = Data.missionData.First(row => row?.condType == MissionData.TYPE_MONSTAER_DEFEAT);
        Realm.World.GetSystem<MissionSystem>().ResultAndStart();
        errand.condTarget = kind.id;
        errand.StartMission();
        Realm.World.GetSystem<MissionSystem>().Challenge(errand);
        // A new game first shows the island.
        realm.Live(100);
        (int glints, int points) = (Realm.State.GetCoin(), realm.Town.parameter[Param.Rank].exp);
        Entity[] lying = [.. Realm.World.GetSubSet(ComponentType.Treasure).entities];
        Beat(fighter, kind, MonsterComponent.FLAG_AURA);
        // A beaten Dozer counts for an errand.
        Assert.Equal(1, errand.nowValue);
        // Who beats a Dozer learns.
        Assert.Contains(MonsterData.EXP_PARAM_IDS, id => kind.GetExp(id, 50) is > 0 and var exp && fighter.parameter[id].expBuf >= exp);
        // A beaten Dozer leaves its chest, and a rare one an egg, too.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Treasure).entities.Except(lying), chest => chest.treasure.dataId == kind.dropDataId);
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Egg).entities.ToArray(), egg => egg.egg.dataId == kind.eggId);
        const int StoryOfTheEgg = 76;
        // The first egg that a Dozer leaves brings a letter.
        Assert.False(Realm.State.IsFirstExecEvent(StoryOfTheEgg));
        realm.Live(60);
        const int Reward = 2;
        // The first victory over a kind brings two glints, and is shown.
        Assert.Equal(glints + Reward, Realm.State.GetCoin());
        Assert.Contains(Language.LT("初撃破!"), realm.Read());
        // The card of a first victory says what it pays.
        Assert.Contains($"{Language.LT("報酬")} {Reward}", string.Concat(realm.Read()));
        // The card that tells of a first victory disappears after a while.
        Assert.True(realm.Live(() => !realm.Read().Contains(Language.LT("初撃破!")), 300));
        // A victory brings the town closer to its next rank.
        Assert.True(realm.Town.parameter[Param.Rank].exp > points);

        // Every thirtieth beaten of a kind calls a rare one, which is ten levels stronger.
        foreach ((int more, bool isLast) in ((int, bool)[])[(13, false), (4, false), (9, true)])
        {
            kind.AddDefeatCount(more);
            Beat(fighter, kind, 0);
            Assert.Equal(isLast, realm.Live(() =>
                Realm.World.GetSubSet(ComponentType.Monster).entities.ToArray().Any(e => e.monster is { isAura: true, level: 60 }), 100));
        }
        realm.Live(40);
        // Only the first victory over a kind brings glints.
        Assert.Equal(glints + Reward, Realm.State.GetCoin());
        // What glows around a rare Dozer goes with it.
        Entity rare = Realm.World.GetSubSet(ComponentType.Monster).entities.First(e => e.monster is { isAura: true, level: 60 }),
            glow = Assert.Single(rare.cell.children);
        Realm.World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(fighter, rare, Hit: true, Critical: false, 1_000_000, null)]);
        Assert.True(glow.isDestroyed);

        // Some lucky fights teach twice as much.
        BattleSystem.Prize lesson = BattleSystem.RollPrizes(kind, 50, BattleSystem.BONUS_CHANCE_EXP).First(prize => prize.type == BattleSystem.PrizeType.Exp);
        Assert.Equal(2 * kind.GetExp(lesson.paramId, 50), lesson.value);
        // The higher a Dozer's level, the more one learns from beating it.
        Assert.True(kind.GetExp(lesson.paramId, 50) > 9 * kind.GetExp(lesson.paramId, 5));

        // In some lucky fights a beaten Dozer can leave several chests, in a plain fight one at most.
        Assert.Contains(Enumerable.Range(0, 50), _ => CountPrizes(BattleSystem.BONUS_CHANCE_TREASURE) > 1);
        Assert.Equal(1, CountPrizes(BattleSystem.BONUS_CHANCE_NONE));
        kind.dropRate = 0;
        // In a lucky fight even a Dozer that never carries a chest may leave one.
        Assert.Contains(Enumerable.Range(0, 50), _ => CountPrizes(BattleSystem.BONUS_CHANCE_TREASURE) > 0);
        int left = Realm.CountChests();
        Beat(fighter, kind, 0);
        // In a plain fight a Dozer that never carries a chest leaves none.
        Assert.Equal((0, left), (CountPrizes(BattleSystem.BONUS_CHANCE_NONE), Realm.CountChests()));

        // Thieves needn't beat a Dozer for its chest.
        (fighter.skill.maxSlotNum, fighter.skill.invocationLevels) = (1, [0]);
        fighter.skill.dataIds = [Data.skillData.First(row => row is { type: SkillData.TYPE_STEAL }).id];
        fighter.parameter[Param.MP].SetMaxValue(9999);
        Entity rich = Realm.World.CreateEnemyMonster(0, 0, 0, 1, kind.id, enemybase: null, 1, 50, maxLevel: 100);
        rich.parameter[Param.HP].Set(1_000_000, 1_000_000, force: true);
        int chests = Realm.CountChests();
        for (int i = 0; i < 500 && Realm.CountChests() == chests; i++)
        {
            fighter.parameter[Param.MP].Full();
            Realm.World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(fighter, rich, Hit: true, Critical: false, 1, null)]);
        }
        Assert.True(Realm.CountChests() > chests);

        int CountPrizes(int luck) => BattleSystem.RollPrizes(kind, 50, luck).Count(prize => prize.type == BattleSystem.PrizeType.Treasure);
    }

    private static void Beat(Entity fighter, MonsterData kind, int flag)
    {
        Entity dozer = Realm.World.CreateEnemyMonster(0, 0, 0, 1, kind.id, enemybase: null, 1, 50, maxLevel: 100, flag);
        Realm.World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(fighter, dozer, Hit: true, Critical: false, 1_000_000, null)]);
    }

    [Fact]
    public void Who_has_guts_may_endure_the_last_blow()
    {
        using var realm = new Realm(1);
        Entity fighter = realm.People[0], dozer = CreateEnemy();
        fighter.parameter[Param.MP].SetMaxValue(9999);
        (fighter.skill.maxSlotNum, fighter.skill.invocationLevels) = (1, [0]);
        fighter.skill.dataIds = [Data.skillData.First(row => row is { type: SkillData.TYPE_GUTS }).id];
        Assert.Contains(Enumerable.Range(0, 500), _ =>
        {
            fighter.parameter[Param.MP].Full();
            Param.SetValue(fighter, Param.HP, 1, force: false);
            Realm.World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(dozer, fighter, Hit: true, Critical: false, 1000, null)]);
            return Param.GetValue(fighter, Param.HP) > 0;
        });
        // Who has endured the last blow stands, but isn't well.
        Assert.InRange(Param.GetRate(fighter, Param.HP), 0, fighter.skill.GetSkillAt(0)!.value);
    }

    [Fact]
    public void The_nimble_strike_more_often_on_the_map()
    {
        using var realm = new Realm(1);
        (Entity fighter, Entity dozer) = (realm.People[0], CreateEnemy());
        Assert.True(CountUpdatesToBlow(500) < CountUpdatesToBlow(25));

        int CountUpdatesToBlow(int agility)
        {
            const int charging = 4;
            Param.SetValue(fighter, Param.Agility, agility, force: true);
            AISystem.ChangeState(fighter, global::ecs.HumanComponent.STATE_BATTLE, charging);
            (fighter.ai.subject, fighter.ai.bi[global::ai.BKI.BATTLE_ATTACK_GAUGE]) = (dozer, 0);
            int updates = 0;
            for (; fighter.ai.phase == charging; updates++) Realm.World.GetSystem<AISystem>().UpdateBattle(fighter);
            return updates;
        }
    }

    [Fact]
    public void In_a_fight_on_the_map_both_sides_get_ready_for_each_blow()
    {
        const int personCharges = 4, dozerCharges = 3, updates = 1000, swing = 20;
        using var realm = new Realm(1);
        (Entity fighter, Entity dozer) = (realm.People[0], CreateEnemy());
        AISystem minds = Realm.World.GetSystem<AISystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        (fighter.cell.xi, dozer.cell.xi, fighter.cell.yi, dozer.cell.yi) = (hall.xi + 6, hall.xi + 7, hall.yi + 6, hall.yi + 6);
        // Whoever stands beside a Dozer can fight it.
        Assert.True(minds.StartBattle(fighter, dozer));
        foreach (Entity e in (Entity[])[fighter, dozer])
        {
            Param.SetValue(e, Param.Agility, 25, force: true);
            e.parameter[Param.HP].Set(1_000_000, 1_000_000, force: true);
            e.skill.maxSlotNum = 0;
        }
        (fighter.ai.phase, dozer.ai.phase) = (personCharges, dozerCharges);
        List<(Entity By, Entity On)> blows = [];
        Realm.World.AddEventHandler<AttackResult<Entity>[]>(EventType.Attack,
            results => blows.AddRange(results.Select(result => (result.Attacker, result.Receiver))));
        for (int i = 0; i < updates; i++)
        {
            minds.UpdateBattle(fighter);
            minds.UpdateMonsterBattle(dozer);
        }
        int pause = BattleHelper.CalcAttackIntervalFrame(25) + swing;
        // Each side strikes as soon as it's ready again.
        Assert.All((Entity[])[fighter, dozer], e => Assert.InRange(blows.Count(blow => blow.By == e), updates / pause - 3, updates / pause));

        // Others can join a fight, but a Dozer strikes them only when its first rival has fallen.
        Entity helper = RealmSystem.GetKing(Realm.World)!;
        (helper.cell.xi, helper.cell.yi) = (hall.xi + 7, hall.yi + 7);
        Assert.True(minds.StartBattle(helper, dozer));
        helper.ai.phase = personCharges;
        for (int i = 0; i < 3 * pause; i++) minds.UpdateMonsterBattle(dozer);
        Assert.DoesNotContain(blows, blow => blow.On == helper);
        Param.SetValue(fighter, Param.HP, 0, force: false);
        for (int i = 0; i < 3 * pause; i++) minds.UpdateMonsterBattle(dozer);
        Assert.Contains(blows, blow => blow.On == helper);
    }

    [Fact]
    public void A_dozer_in_its_hut_defends_the_town()
    {
        using var realm = new Realm(0);
        Entity guard = CreateAlly(5), intruder = CreateEnemy();
        MonsterSystem.MoveIn(guard, realm.Build(MapChipData.CATEGORY_MONSTER_HUT));
        (intruder.cell.xi, intruder.cell.yi) = (realm.Town.town.townhall.cell.xi, realm.Town.town.townhall.cell.yi);
        FacilityComponent hut = MonsterSystem.GetHome(guard)!.facility;
        // A Dozer leaves other towns to look after themselves.
        hut.belongTown = null;
        Realm.World.Send(EventType.CellChange, intruder, 0);
        Assert.NotEqual(MonsterComponent.STATE_BATTLE, guard.ai.state);
        hut.belongTown = realm.Town;
        Realm.World.Send(EventType.CellChange, intruder, 0);
        // A Dozer attacks whoever comes into its own town.
        Assert.Equal(MonsterComponent.STATE_BATTLE, guard.ai.state);
        // A Dozer that's beaten in defence of its town goes home to get well.
        Realm.World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(intruder, guard, Hit: true, Critical: false, 1_000_000, null)]);
        Assert.Equal((false, MonsterComponent.STATE_RECOVERY), (guard.isDestroyed, guard.ai.state));
    }

    /// <summary>What a technique does to a fight, from some hundred blows.</summary>
    [Fact]
    public void Techniques_of_defence_and_attack_do_what_they_say()
    {
        const int Blows = 400, Hard = 10_000, Full = 1_000_000;
        using var realm = new Realm(2);
        Entity attacker = realm.People[0], victim = realm.People[1];
        foreach (int id in new[] { Param.Attack, Param.Dexterity }) attacker.parameter[id].Set(Hard, Hard, force: true);
        foreach (int id in new[] { Param.Defense, Param.Luck, Param.Agility }) victim.parameter[id].Set(0, 0, force: true);
        foreach (Entity e in (Entity[])[attacker, victim])
        {
            e.parameter[Param.HP].Set(Full, Full, force: true);
            e.parameter[Param.MP].SetMaxValue(9999);
        }
        Learn(attacker, -1);
        int dodged = CountMisses(Strike(-1));
        // Who is skilled hardly ever misses somebody slow and luckless.
        Assert.InRange(dodged, 0, Blows / 10);

        // One technique of defence halves the damage.
        Assert.Contains(Strike(SkillData.TYPE_HALF_DAMAGE), blow => blow is { Hit: true, Damage: < Hard * 7 / 10 });
        // One technique of defence avoids blows.
        Assert.True(CountMisses(Strike(SkillData.TYPE_PERFECT_DEFENCE)) > 2 * dodged + 10);
        Strike(SkillData.TYPE_COUNTER);
        // One technique of defence strikes back.
        Assert.True(victim.ai.HasCommand(AISystem.SCR_SKILL));
        Param.Full(attacker, Param.HP);
        int health = Param.GetValue(attacker, Param.HP);
        Strike(SkillData.TYPE_REFLECTION);
        // One technique of defence throws a blow back at who dealt it.
        Assert.True(attacker.isDestroyed || Param.GetValue(attacker, Param.HP) < health);
        attacker.parameter[Param.HP].SetMaxValue(Full);
        attacker.parameter[Param.HP].Full();
        victim.parameter[Param.MP].Full();
        SkillSystem.UseSkill(victim, attacker, Find(SkillData.TYPE_REFLECTION), countNow: false, 1000);
        // A skill that throws blows back returns as many hundredths as it says.
        Assert.Equal(Full - 10 * Find(SkillData.TYPE_REFLECTION).value, Param.GetValue(attacker, Param.HP));

        // Who is weakened is hit harder.
        Learn(victim, -1);
        victim.parameter[Param.Defense].Set(Hard / 2, Hard / 2, force: true);
        SkillData frailty = Find(SkillData.TYPE_DEFENSE_DOWN);
        frailty.value = 90;
        double before = Strike(-1).Average(blow => blow.Damage);
        victim.ai.bi[global::ai.BKI.CURRENT_AFFECTED_SKILL_ID] = frailty.id;
        victim.ai.bi[global::ai.BKI.REMAINING_TURN_NUM_OF_CURRENT_AFFECTED_SKILL] = 2 * Blows;
        Assert.True(Strike(-1).Average(blow => blow.Damage) > before * 5 / 4);

        // Techniques of the attacker make critical blows likelier, and last for some blows.
        SkillData sharp = Find(SkillData.TYPE_CRITICAL_UP), nimble = Find(SkillData.TYPE_EVATION_UP);
        sharp.value = nimble.value = 100;
        attacker.parameter[Param.Luck].Set(1000, 1000, force: true);
        int critical = CountCritical();
        attacker.skill.invokingSkills.Add(new global::model.skill.InvokingSkill(sharp.id, 2 * Blows));
        Assert.True(CountCritical() > critical * 3 / 2);
        attacker.skill.invokingSkills.Clear();
        attacker.skill.invokingSkills.Add(new global::model.skill.InvokingSkill(sharp.id, 2));
        for (int i = 0; i < 2; i++) BattleHelper.Attack(attacker, victim, null);
        Assert.Empty(attacker.skill.invokingSkills);
        attacker.parameter[Param.Luck].Set(0, 0, force: true);
        victim.skill.invokingSkills.Add(new global::model.skill.InvokingSkill(nimble.id, Blows));
        // A skill of the victim makes blows miss.
        Assert.True(CountMisses(Strike(-1)) > Blows / 2);

        // No technique works without the weapon that it's made for, or without enough MP.
        SkillData shot = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ATTACK, requiredEquipType: not -1 }
            && row.requiredEquipType != attacker.equip.weapon!.type);
        Assert.False(SkillSystem.CanUseSkill(attacker, victim, shot, consumesMp: false));
        SkillData costly = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ATTACK, requiredEquipType: -1, minMp: > 0 });
        Assert.True(SkillSystem.CanUseSkill(attacker, victim, costly, consumesMp: true));
        Param.SetValue(attacker, Param.MP, 0, force: true);
        Assert.False(SkillSystem.CanUseSkill(attacker, victim, costly, consumesMp: true));

        static SkillData Find(int type) => Data.skillData.First(row => row?.type == type);

        static void Learn(Entity e, int type) => (e.skill.maxSlotNum, e.skill.dataIds, e.skill.invocationLevels) = (1, [type == -1 ? -1 : Find(type).id], [0]);

        static int CountMisses(AttackResult<Entity>[] blows) => blows.Count(blow => blow.Miss);

        int CountCritical() => Enumerable.Range(0, Blows).Count(_ => BattleHelper.LotCritical(attacker));

        AttackResult<Entity>[] Strike(int defence)
        {
            Learn(victim, defence);
            return [.. Enumerable.Range(0, Blows).Select(_ =>
            {
                foreach (Entity e in (Entity[])[attacker, victim]) e.parameter[Param.MP].Full();
                return BattleHelper.Attack(attacker, victim, null);
            })];
        }
    }

    [Fact]
    public void Techniques_are_as_strong_as_they_say()
    {
        using var realm = new Realm(1);
        Entity fighter = realm.People[0], dozer = CreateEnemy();
        foreach (int id in new[] { Param.Attack, Param.Dexterity }) fighter.parameter[id].Set(10000, 10000, force: true);
        double plain = Mean(null);
        SkillData strong = Data.skillData.First(row => row is { category: SkillData.CATEGORY_ATTACK, type: SkillData.TYPE_LONG_RANGE_ATTACK, value: > 120 });
        Assert.InRange(Mean(strong) / plain, strong.value / 100.0 - 0.15, strong.value / 100.0 + 0.15);

        // Magic is as strong as the intellect behind it, whatever the attack is.
        fighter.parameter[Param.Attack].Set(1, 1, force: true);
        fighter.parameter[Param.Intelligence].Set(10000, 10000, force: true);
        SkillData ember = Data.skillData.First(row => row is { type: SkillData.TYPE_MAGIC });
        Assert.InRange(Mean(ember) / plain, ember.value / 100.0 - 0.15, ember.value / 100.0 + 0.15);

        // Dozers have no intellect: their magic hurts about as much as their blows.
        Assert.All((int[])[10, 100, 1000], level =>
        {
            Entity tame = Realm.World.CreateAllyMonster(0, 0, 0, Direction.DOWN, monsterId: 0, rank: 1, level, level);
            Assert.InRange(BattleHelper.CalcMonsterIntelligence(tame) * ember.value / Param.GetValue(tame, Param.Attack), 75, 125);
        });

        double Mean(SkillData? skill) =>
            Enumerable.Range(0, 400).Select(_ => BattleHelper.Attack(fighter, dozer, skill)).Where(blow => blow.Hit && !blow.Critical)
                .Average(blow => blow.Damage);
    }

    [Fact]
    public void Some_techniques_reach_everybody_around()
    {
        using var realm = new Realm(3);
        SkillData all = Data.skillData.First(row => row is { type: SkillData.TYPE_ALL_ATTACK }),
            cure = Data.skillData.First(row => row is { type: SkillData.TYPE_RECOVERY, range: > 1 });
        Entity user = realm.People[0];
        user.parameter[Param.MP].SetMaxValue(9999);
        user.parameter[Param.MP].Full();
        user.parameter[Param.Dexterity].Set(10000, 10000, force: true);
        Entity[] dozers = [CreateEnemy(), CreateEnemy(), CreateEnemy()];
        int step = Realm.World.map.stepX;
        for (int i = 0; i < 3; i++)
        {
            dozers[i].position.x = user.position.x + i / 2 * step;
            dozers[i].position.z = user.position.z;
        }
        foreach (Entity friend in realm.People.Skip(1))
        {
            (friend.position.x, friend.position.z) = (user.position.x, user.position.z);
            Param.SetValue(friend, Param.HP, 1, force: true);
        }
        Realm.World.GetSystem<CellSystem>().Update(0);
        for (int i = 0; i < 5; i++) SkillSystem.UseSkill(user, dozers[0], all);
        // A skill never hurts those on the same side, even if they stand among its victims.
        Assert.All(realm.People.Skip(1), friend => Assert.Equal(1, Param.GetValue(friend, Param.HP)));
        // A skill that strikes all around hurts every Dozer nearby, not only the one it's aimed at.
        Assert.All(dozers, dozer => Assert.True(dozer.isDestroyed || Param.GetRate(dozer, Param.HP) < 100));
        int left = Param.GetValue(user, Param.MP) - cure.CalcUseMP(user);
        Entity rival = CreateEnemy();
        (rival.cell.xi, rival.cell.yi) = (user.cell.xi, user.cell.yi);
        Param.SetValue(rival, Param.HP, 1, force: true);
        realm.People[1].parameter[Param.HP].SetMaxValue(1000);
        SkillSystem.UseSkill(user, realm.People[1], cure, countNow: false);
        // A skill that heals gives back as many hundredths as it says.
        Assert.Equal(1 + 10 * cure.value, Param.GetValue(realm.People[1], Param.HP));
        // A skill that heals all friends around doesn't heal rivals.
        Assert.Equal(1, Param.GetValue(rival, Param.HP));
        // The name of a skill shows over who uses it.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Effect).entities.ToArray(), e =>
            e.effect.type == EffectComponent.TYPE_SKILL_BALLOON && e.effect.value1 == cure.id);
        // A skill takes its MP once, however many it heals.
        Assert.Equal(left, Param.GetValue(user, Param.MP));
        // All friends around are healed.
        Assert.All(realm.People.Skip(1), friend => Assert.True(Param.GetValue(friend, Param.HP) > 1));
        Entity far = realm.People[2];
        far.cell.xi = user.cell.xi + cure.range + 1;
        Param.SetValue(far, Param.HP, 1, force: true);
        SkillSystem.UseSkill(user, realm.People[1], cure, countNow: false);
        // A cure doesn't reach those who stand far away.
        Assert.Equal(1, Param.GetValue(far, Param.HP));
        // Who whirls around hits on all sides.
        Entity[] around = [CreateEnemy(), CreateEnemy()];
        for (int i = 0; i < 2; i++) (around[i].position.x, around[i].position.z) = (user.position.x + (i == 0 ? step : -step), user.position.z);
        Realm.World.GetSystem<CellSystem>().Update(0);
        SkillData whirl = Data.skillData.First(row => row is { type: SkillData.TYPE_RANGE_ATTACK });
        for (int i = 0; i < 5; i++) SkillSystem.UseSkill(user, around[0], whirl);
        Assert.All(around, dozer => Assert.True(dozer.isDestroyed || Param.GetRate(dozer, Param.HP) < 100, "A wide blow misses some."));
    }

    private static Entity CreateEnemy(MonsterData? kind = null) =>
        Realm.World.CreateEnemyMonster(0, 0, 0, 1, (kind ?? Kind).id, enemybase: null, 1, 50, maxLevel: 100);
}
