using model.conquest;
using DungeonConquestSystem = ecs.DungeonConquestSystem;

namespace tests.combat;

/// <summary>The endless stairs and the shows, which cost pep and bring chests.</summary>
public class DungeonTests
{
    private const int Pep = 1000;

    private static Realm Begin()
    {
        var realm = new Realm(2);
        foreach (Entity person in realm.People)
            foreach (int id in (int[])[Param.HP, Param.Attack, Param.Defense, Param.Agility, Param.Dexterity])
                person.parameter[id].Set(5000, 5000, force: true);
        Parameter pep = realm.Town.town.townhall.parameter[Param.Stamina];
        pep.SetMaxValue(Pep);
        pep.Full();
        return realm;
    }

    /// <summary>The list of people lies above the menu: who is ticked there goes.</summary>
    private static void ChooseAll(Realm realm, int key)
    {
        realm.Press(key);
        ((ResidentList)Realm.Top!).party_.AddRange(realm.People);
        Realm.Top.Pop();
        realm.Run.Step(3);
    }

    /// <summary>Builds endless stairs, and sends everybody there.</summary>
    private static (Entity Stairs, DungeonConquest Party) SendUpStairs(Realm realm)
    {
        Entity stairs = realm.Build(MapChipData.CATEGORY_DUNGEON_ENDLESS);
        realm.Open(FacilitySystem.CreateEndlessDungeon(stairs)!);
        ChooseAll(realm, Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_USER1);
        return (stairs, Realm.World.GetSystem<DungeonConquestSystem>().conquests.Single());
    }

    [Fact]
    public void Endless_stairs_get_deeper_and_harder_until_the_party_falls_and_its_chests_come_out()
    {
        const int Stairs = -1, Floors = 3;
        using Realm realm = Begin();
        Realm.State.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, on: true);
        int pep = Realm.State.GetStamina();
        realm.Open(FacilitySystem.CreateEndlessDungeon(realm.Build(MapChipData.CATEGORY_DUNGEON_ENDLESS))!);
        // The menu of the stairs tells how deep anybody has come.
        Assert.Contains(Language.LT("最高記録 B<0>F", 1), realm.Read());
        ChooseAll(realm, Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_USER1);
        // The stairs cost 350 pep, and 8 more for each member.
        Assert.Equal(pep - 350 - 2 * 8, Realm.State.GetStamina());

        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        DungeonConquest stairs = caves.SearchConquest(Stairs)!;
        // The stairs begin with their weakest Dozers.
        Assert.Equal(Data.dungeonData[stairs.dataId].minExtraLv + 1, stairs.level);
        caves.StartAdvancing(stairs);
        GameObject[] party = [.. stairs.memberQueue!];
        // Blows inside count for the score of the day, too.
        GameObject dozer = stairs.dungeonObjectQueue!.Where(thing => thing.hasMonster).MinBy(thing => thing.x)!;
        dozer.battler.hp = 1_000_000;
        GoOn(() => dozer.battler.hp < 1_000_000);
        Assert.True(Realm.World.GetSystem<BattleScoreSystem>().GetBattleScore() > 0);
        dozer.battler.hp = 1;
        GoOn(() => stairs.travelDepth == Floors);
        ref int record = ref Realm.State.save.ints![AppData.SAVEI_BEST_ENDLESS_DUNGEON];
        // The deepest floor is the record.
        Assert.Equal((Floors, Floors), (stairs.travelDepth, record));
        int level = stairs.level;
        stairs.travelDepth = 1000;
        // A thousand floors further down the Dozers are far stronger, and that's the new record.
        Assert.True(caves.ReStartEndlessDungeon(stairs));
        Assert.Equal(1001, record);
        Assert.True(stairs.level > 5 * level);
        // The record is the deepest, not the last.
        stairs.travelDepth = 1;
        Assert.True(caves.ReStartEndlessDungeon(stairs));
        Assert.Equal(1001, record);

        int found = stairs.gotTreasureDataIds!.Count, chests = Realm.CountChests();
        // Each floor has a chest.
        Assert.True(found >= Floors);
        foreach (GameObject member in party) (member.battler.hp, member.battler.attack, member.battler.agility) = (1, 1, 1);
        ConquestTests.GoOn(caves, () => stairs.state == (int)DungeonConquest.State.Battling);
        // Raiders tear down the stairs while the party is fighting inside.
        Realm.World.DestroyEntities([stairs.dungeon]);
        while (stairs.memberQueue!.Count > 0) caves.Update(0);
        caves.Update(0);
        // When the party has fallen its chests come out all the same, and nobody waits for it any more.
        Assert.InRange(Realm.CountChests(), chests + found, chests + found + 9);
        Assert.Null(caves.SearchConquest(Stairs));

        void GoOn(Func<bool> until)
        {
            for (int i = 0; i < 100_000 && !until(); i++)
            {
                foreach (GameObject member in party) member.battler.hp = member.battler.maxHp;
                caves.Update(0);
            }
        }
    }

    [Fact]
    public void Who_climbs_the_endless_stairs_comes_out_with_the_chests_when_they_are_taken_down()
    {
        using Realm realm = Begin();
        (Entity building, DungeonConquest stairs) = SendUpStairs(realm);
        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        caves.StartAdvancing(stairs);
        ConquestTests.GoOn(caves, () => stairs.gotTreasureDataIds!.Count > 0);
        (int chests, int floor) = (Realm.CountChests(), stairs.dungeonObjectQueue!.Count);
        Assert.True(DestructSystem.CheckDestruct(Realm.World, building.cell.xi, building.cell.yi, building.mapChip.data));
        Realm.World.DestroyEntities([building]);
        ConquestTests.GoOn(caves, () => caves.conquests.Count == 0);
        // They don't fight their way to the end of the floor first.
        Assert.Equal(floor, stairs.dungeonObjectQueue.Count);
        Assert.True(Realm.CountChests() > chests);
        Assert.All(realm.People, person => Assert.True(!person.hasInvisible && Param.GetValue(person, Param.HP) > 0));
    }

    [Fact]
    public void Stairs_are_open_again_once_the_party_is_called_back()
    {
        using Realm realm = Begin();
        (Entity stairs, DungeonConquest party) = SendUpStairs(realm);
        Assert.False(IsOpen());
        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        caves.CancelConquest(party);
        Assert.True(IsOpen());
        // Realms of earlier versions still know of parties that were called back.
        caves.AddConquestTable(party);
        Assert.True(IsOpen());

        bool IsOpen() => towns.TownTests.HasSign(realm, stairs, resource.ButtonIds.SpFacility, frames: 100);
    }

    [Fact]
    public void Who_enters_a_cave_is_as_strong_as_outside_and_its_dozers_are_as_strong_as_the_district()
    {
        const int Hurt = 7, Level = 9;
        using var realm = new Realm(2);
        Entity owner = realm.People[0], dozer = ConquestTests.KeepMonster(realm, owner, 30), entrance = ConquestTests.PlaceCave(realm).dungeon!;
        owner.equip.dataIds[EquipComponent.SLOT_WEAPON] = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON }
            && EquipData.GetParamValue(owner, row, Param.Attack, row.level) > 0).id;
        Param.SetValue(owner, Param.HP, Hurt, force: true);
        AreaData district = Realm.World.GetSystem<AreaSystem>().GetArea(entrance.cell.xi, entrance.cell.yi)!.area.data;
        (district.level, district.dungeonId) = (Level, Data.areaData.First(row => row.dungeonId != district.dungeonId).dungeonId);
        var caves = new DungeonConquestSystem(Realm.World);
        caves.AddConquest(entrance);
        DungeonConquest cave = caves.SearchConquest(0)!;
        // It depends on the district which Dozers live in a cave.
        Assert.Equal(district.dungeonId, cave.dataId);
        // The Dozers in a cave are as strong as its district.
        Assert.All(cave.dungeonObjectQueue!.Where(thing => thing.hasMonster), wild =>
            Assert.Equal((Level, wild.monster.data.GetParameter(Param.Attack, Level)), (wild.monster.level, wild.battler.attack)));
        cave.SetParty(realm.Town, realm.People, []);
        caves.StartAdvancing(cave);
        GameObject[] party = [.. cave.memberQueue!];
        // Dozers that live with people go into a cave along with them, each before its owner.
        Assert.Equal([dozer, owner, realm.People[1]], party.Select(member => member.hasHuman ? member.human.entity : member.monster.entity));
        // Who is inside a cave isn't seen on the map.
        Assert.True(dozer.hasInvisible);
        // People enter a cave with their wounds.
        Assert.Equal(Hurt, party[1].battler.hp);
        // In a cave people are as strong as their gear makes them.
        Assert.Equal((Param.GetValue(owner, Param.Attack), Param.GetValue(owner, Param.Defense)), (party[1].battler.attack, party[1].battler.defense));

        foreach (GameObject member in party[..2]) (member.battler.hp, member.battler.attack, member.battler.agility) = (1, 1, 1);
        (party[2].battler.hp, party[2].battler.attack) = (1_000_000, 1_000_000);
        ConquestTests.GoOn(caves, () => cave.memberQueue!.Count <= 1);
        // When the foremost member of a party falls in a cave, the next member steps forward and fights on.
        Assert.Same(party[2], Assert.Single(cave.memberQueue!));
        // Who has fallen in a cave has no health left outside, either.
        Assert.Equal((0, 0), (Param.GetValue(owner, Param.HP), Param.GetValue(dozer, Param.HP)));
        // A Dozer that has fallen in a cave gets well at home.
        Assert.Equal(global::ecs.MonsterComponent.STATE_RECOVERY, dozer.ai.state);
        // Who has fallen in a cave knows by whom.
        Assert.NotNull(AISystem.GetWhoFelled(owner));
        ConquestTests.GoOn(caves, () => cave.state == (int)DungeonConquest.State.Completed);
        // Who still stands in the end comes out on their feet.
        Assert.True(Param.GetValue(realm.People[1], Param.HP) > 0);
    }

    [Fact]
    public void The_nimble_strike_more_often_in_a_cave()
    {
        const int Blows = 50;
        using var realm = new Realm(1);
        var caves = new DungeonConquestSystem(Realm.World);
        caves.AddConquest(ConquestTests.PlaceCave(realm).dungeon!);
        DungeonConquest cave = caves.SearchConquest(0)!;
        cave.SetParty(realm.Town, realm.People, []);
        caves.StartAdvancing(cave);
        foreach (GameObject one in cave.memberQueue!.Concat(cave.dungeonObjectQueue!.Where(thing => thing.hasMonster)))
            (one.battler.hp, one.battler.agility) = (1_000_000, one.hasHuman ? 500 : 25);
        cave.memberQueue!.Peek().battler.luck = 5000;
        HashSet<int> words = [];
        Dictionary<int, int> blows = new() { [(int)DungeonConquest.State.MemberAttacking] = 0, [(int)DungeonConquest.State.EnemyAttacking] = 0 };
        ConquestTests.GoOn(caves, () =>
        {
            if (cave.frame == 1 && blows.ContainsKey(cave.state)) blows[cave.state]++;
            words.UnionWith(cave.effectList.effects.Where(e => e.effect.effectType == global::model.conquest.EffectComponent.EffectType.AttackStr)
                .Select(e => e.effect.value));
            return blows.Values.Sum() == Blows;
        });
        // The nimble strike more often.
        Assert.True(blows[(int)DungeonConquest.State.MemberAttacking] > 2 * blows[(int)DungeonConquest.State.EnemyAttacking]);
        // The lucky are missed, and strike where it hurts.
        Assert.Equal(new[] { SkillData.STR_MISS, SkillData.STR_CRITICAL }.Order(), words.Order());

        // Quick learners learn more in a cave, too.
        SkillData quick = residents.Life.Teach(realm.People[0], SkillData.TYPE_EXP_UP);
        quick.value = 100;
        GameObject dozer = cave.dungeonObjectQueue!.Peek();
        dozer.battler.hp = 1;
        ConquestTests.GoOn(caves, () => cave.state == (int)DungeonConquest.State.GettingExp);
        Assert.Equal(2 * dozer.monster.data.GetExp(cave.gainExpParamId, dozer.monster.level), cave.gainExp);
    }

    [Fact]
    public void Harder_shows_and_larger_parties_cost_more()
    {
        using var realm = new Realm(0);
        GuerrillaSystem shows = Realm.World.GetSystem<GuerrillaSystem>();
        Realm.World.DisableSystem<GuerrillaSystem>();
        Parameter pep = realm.Town.town.townhall.parameter[Param.Stamina];
        pep.SetMaxValue(Pep);
        Entity stage = realm.Build(MapChipData.CATEGORY_DUNGEON_DADOD), room = realm.Build(MapChipData.CATEGORY_DUNGEON_LUMET);
        SpecialBossData star = Data.specialBossData[0];
        int[] shares = [60, 65, 70, 80], costs = [.. shares.Select((_, difficulty) =>
        {
            star.difficulty = difficulty;
            return shows.CalcCost(stage, star, 2);
        })];
        // An easy show on the stage costs 60 percent of all pep, harder ones 65, 70 and 80.
        Assert.Equal(shares.Select(share => Realm.State.GetMaxStamina() * share / 100), costs);
        // An easy show in the Back Room costs 300 pep and 8 for each member, harder ones 450, 500 and 650 instead of 300.
        Assert.Equal([308, 458, 508, 658], Enumerable.Range(0, 4).Select(difficulty =>
        {
            star.difficulty = difficulty;
            return shows.CalcCost(room, star, 1);
        }));
        star.difficulty = 0;
        // Each member makes a show in the Back Room 8 pep dearer.
        Assert.Equal(2 * 8, shows.CalcCost(room, star, 3) - shows.CalcCost(room, star, 1));
    }

    [Fact]
    public void A_show_costs_a_share_of_all_pep_and_who_has_lost_often_comes_back_stronger()
    {
        using Realm realm = Begin();
        SpecialBossData star = Data.specialBossData[0];
        // The hour of the show doesn't end meanwhile.
        Realm.World.DisableSystem<GuerrillaSystem>();
        Entity stage = realm.Build(MapChipData.CATEGORY_DUNGEON_DADOD);
        foreach (SpecialBossData row in Data.specialBossData) row.AppearTerm = row == star ? [] : [[(int)Script.Type.Rank, 9999, 1]];
        star.difficulty = 1;
        // Some followers come always, others never.
        star.enemyTable = [[[2, 100], [3, 0]]];
        // As long as nobody has beaten the star of a show, it has just the level that the tables give it.
        Assert.Equal(star.level, Challenge());
        star.AddDefeatCount(10);
        // The Dozer that stars in a show comes back stronger after many defeats.
        Assert.Equal(star.level + 2, Challenge());

        int Challenge()
        {
            Realm.State.PopAllSubForms();
            realm.Town.town.townhall.parameter[Param.Stamina].Full();
            foreach (Entity person in realm.People) Param.SetValue(person, Param.HP, 1, force: true);
            int pep = Realm.State.GetStamina(), share = Define.GUERRILLA_DADOD_DUNGEON_COST_PER[star.difficulty];
            realm.Open(FacilitySystem.CreateSurpriseDungeon(stage));
            Assert.True(realm.Run.Await(() => Realm.Top is GuerrillaDungeon));
            realm.Run.Step(3);
            // The menu tells how many shows there are today, how hard each is, and what there is to win.
            List<string> page = realm.Read();
            Assert.Contains(page, text => text.Contains("1/1"));
            foreach (string text in (string[])[Language.LT("難易度  <0>", Language.LT(Define.GUERRILLA_DUNGEON_DIFFICULTY[star.difficulty])),
                Language.LT("報酬 <0>", Language.LT(Define.GUERRILLA_DUNGEON_REAWRD[star.difficulty]))]) Assert.Contains(text, page);
            // As long as nobody is chosen to take part, a show doesn't begin: the player is told why, and pays no pep.
            Assert.Equal((true, pep), (Realm.IsAnswered(() => realm.Press(Canvas.KEY_USER2)), Realm.State.GetStamina()));
            ChooseAll(realm, Canvas.KEY_USER1);
            // Who hasn't enough pep doesn't go on stage.
            Realm.State.SubStamina(pep);
            realm.Press(Canvas.KEY_USER2);
            Assert.IsType<GuerrillaDungeon>(Realm.Top);
            // Whoever goes on stage pays pep for it.
            Realm.State.AddStamina(pep);
            realm.Press(Canvas.KEY_USER2);
            Assert.Equal(pep - Realm.State.GetMaxStamina() * share / 100, Realm.State.GetStamina());
            BattleForm fight = FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First();
            // Whoever goes on stage is as good as new there.
            Assert.All(fight.battleSystem_!.OwnTeam.Member.Entities, member => Assert.Equal(100, Param.GetRate(member, Param.HP)));
            // The Dozer that stars in a show brings the followers whose chance is 100 percent, and none whose chance is 0.
            Assert.Equal([2, star.boss], fight.battleSystem_.OpponentTeam.Member.Entities.Select(rival => rival.monster.dataId));
            int level = fight.battleSystem_.OpponentTeam.Member.Leader.monster.level;
            // The page of a show tells the level of the Dozer that is its star.
            Assert.Contains(level.ToString(), page);
            fight.battleSystem_.GiveUp();
            realm.Run.Step(20);
            return level;
        }
    }
}
