using model.conquest;
using ComponentType = ecs.ComponentType;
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

    private static int CountChests() => Realm.World.GetSubSet(ComponentType.Treasure).entities.ToArray().Length;

    [Fact]
    public void Endless_stairs_get_deeper_and_harder_until_the_party_falls_and_its_chests_come_out()
    {
        const int Stairs = -1, Floors = 3;
        using Realm realm = Begin();
        Realm.State.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, on: true);
        int pep = Realm.State.GetStamina();
        realm.Open(FacilitySystem.CreateEndlessDungeon(realm.Build(MapChipData.CATEGORY_DUNGEON_ENDLESS))!);
        ChooseAll(realm, Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_USER1);
        Assert.Equal(pep - Define.ENDLESS_DUNGEON_COST - 2 * Define.ENDLESS_DUNGEON_MEMBER_COST, Realm.State.GetStamina());

        DungeonConquestSystem caves = Realm.World.GetSystem<DungeonConquestSystem>();
        DungeonConquest stairs = caves.SearchConquest(Stairs)!;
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
        Assert.Equal((Floors, Floors), (stairs.travelDepth, record));
        int level = stairs.level;
        stairs.travelDepth = 1000;
        Assert.True(caves.ReStartEndlessDungeon(stairs));
        Assert.Equal(1001, record);
        Assert.True(stairs.level > 5 * level);

        int found = stairs.gotTreasureDataIds!.Count, chests = CountChests();
        Assert.True(found >= Floors);
        foreach (GameObject member in party) (member.battler.hp, member.battler.attack, member.battler.agility) = (1, 1, 1);
        while (stairs.memberQueue!.Count > 0) caves.Update(0);
        caves.Update(0);
        Assert.InRange(CountChests(), chests + found, chests + found + 9);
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
    public void A_show_costs_a_share_of_all_pep_and_who_has_lost_often_comes_back_stronger()
    {
        using Realm realm = Begin();
        SpecialBossData star = Data.specialBossData[0];
        // Its hour isn't over.
        Realm.World.DisableSystem<GuerrillaSystem>();
        Entity stage = realm.Build(MapChipData.CATEGORY_DUNGEON_DADOD);
        foreach (SpecialBossData row in Data.specialBossData) row.AppearTerm = row == star ? [] : [[(int)Script.Type.Rank, 9999, 1]];
        // Some followers come always, others never.
        star.enemyTable = [[[2, 100], [3, 0]]];
        Assert.Equal(star.level, Challenge());
        star.AddDefeatCount(10);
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
            ChooseAll(realm, Canvas.KEY_USER1);
            realm.Press(Canvas.KEY_USER2);
            Assert.Equal(pep - Realm.State.GetMaxStamina() * share / 100, Realm.State.GetStamina());
            BattleForm fight = FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First();
            // Whoever goes on stage is as good as new there.
            Assert.All(fight.battleSystem_!.OwnTeam.Member.Entities, member => Assert.Equal(100, Param.GetRate(member, Param.HP)));
            Assert.Equal([2, star.boss], fight.battleSystem_.OpponentTeam.Member.Entities.Select(rival => rival.monster.dataId));
            int level = fight.battleSystem_.OpponentTeam.Member.Leader.monster.level;
            fight.battleSystem_.GiveUp();
            realm.Run.Step(20);
            return level;
        }
    }
}
