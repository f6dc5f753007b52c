using model.battle;
using model.conquest;

namespace tests.combat;

/// <summary>What counts in a fight against a landlord, and what everybody takes home from it.</summary>
public class BattlefieldTests
{
    private static BossConquestSystem Landlords => Realm.World.GetSystem<BossConquestSystem>();

    /// <summary>All people of the realm stand before a landlord.</summary>
    internal static (BattleSystem Battle, BossConquest Landlord) Begin(Realm realm, int followers = 0)
    {
        realm.Live(10);
        BossConquest landlord = ConquestTests.OpenDistrict(realm);
        landlord.townId = realm.Town.town.id;
        landlord.memberIds = [.. realm.People.Select(person => person.id)];
        landlord.followerDataIds = [.. Enumerable.Repeat(2, followers)];
        Realm.State.PopAllSubForms();
        var screen = BattleForm.CreateBossBattle(new World(Systems.Battle), landlord, guerrilla: false);
        Realm.State.Push(screen);
        realm.Run.Step();
        return (screen.battleSystem_!, landlord);
    }

    [Fact]
    public void A_fight_begins_at_the_usual_pace_on_ground_that_suits_some_weapons()
    {
        using var realm = new Realm(2);
        int[] settings = Realm.State.sysSave.ints!;
        settings[AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_HIGH_SPEED;
        (BattleSystem battle, BossConquest landlord) = Begin(realm, followers: 1);
        Assert.Equal(AppData.GAME_SPEED_NORMAL, settings[AppData.SYSSAVEI_GAME_SPEED]);
        // Who stands by the landlord is as strong as his district.
        Assert.Equal(landlord.data.level, battle.OpponentTeam.Member.Entities.Single(rival => rival != battle.OpponentTeam.Member.Leader).monster.level);
        Entity fighter = battle.OwnTeam.Member.Entities[0];
        foreach (bool isSuitable in (bool[])[true, false])
        {
            fighter.equip.weapon!.attribute = isSuitable ? landlord.data.terrain : -1;
            // A weapon that's made for such ground suits it, others don't.
            Assert.Equal(isSuitable, BattleHelper.IsGoodMatchAttribute(fighter));
        }
    }

    [Fact]
    public void Some_fights_are_lucky_but_no_show_is()
    {
        const int Certain = 100;
        using var realm = new Realm(1);
        (BattleSystem battle, BossConquest landlord) = Begin(realm);
        ref int luck = ref Realm.State.save.ints![AppData.SAVEI_BOSS_BATTLE_BONUS_CHANCE_EXTRA_RATE];
        HashSet<int> kinds = [];
        for (int i = 0; i < 30; i++)
        {
            luck = Certain;
            battle.Start(battle.OwnTeam.Member, battle.OpponentTeam.Member, landlord, isPvP: false, isGuerrilla: false);
            kinds.Add(battle.bonusChance);
        }
        Assert.Equal([BattleSystem.BONUS_CHANCE_EXP, BattleSystem.BONUS_CHANCE_TREASURE], kinds.Order());
        int lucky = 0;
        for (int i = 0; i < 1000; i++)
        {
            luck = 0;
            battle.Start(battle.OwnTeam.Member, battle.OpponentTeam.Member, landlord, isPvP: false, isGuerrilla: false);
            if (battle.bonusChance != BattleSystem.BONUS_CHANCE_NONE) lucky++;
        }
        // After a lucky fight with a landlord the next is lucky one time in five.
        Assert.InRange(lucky, 130, 270);
        luck = Certain;
        battle.Start(battle.OwnTeam.Member, battle.OpponentTeam.Member, landlord, isPvP: false, isGuerrilla: false);
        // A lucky fight is announced.
        Assert.True(realm.Run.Await(() => battle.state == BattleSystem.STATE_BONUS_CHANCE, 60));
        realm.Run.Step(10);
        Assert.Contains(Language.LT(Define.BOSS_BATTLE_BONUS_CHANCE_NAMES[battle.bonusChance]), realm.Read());
        // From a landlord the party can retreat.
        Assert.True(battle.CanGiveUp);
        luck = Certain;
        battle.Start(battle.OwnTeam.Member, battle.OpponentTeam.Member, landlord, isPvP: false, isGuerrilla: true);
        // No show is lucky: the luck is kept for the next landlord.
        Assert.Equal((BattleSystem.BONUS_CHANCE_NONE, Certain), (battle.bonusChance, luck));
        // A party can't retreat from a fight on the stage of a show.
        Assert.False(battle.CanGiveUp);

        // Few of the beaten leave a chest, unless the fight is a lucky one.
        MonsterData miser = Data.monsterData.First(row => row is { dropDataType: MonsterData.DROP_DATA_TYPE_TREASURE, dropRate: > 0 and < 10 });
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => BattleSystem.RollPrizes(miser, 1, BattleSystem.BONUS_CHANCE_NONE)
            .Any(prize => prize.type == BattleSystem.PrizeType.Treasure)), 1, 300);
    }

    [Fact]
    public void A_match_in_the_arena_is_as_fast_as_the_player_likes_and_beats_no_wild_dozers()
    {
        // Half a second.
        const int OpeningAtHighSpeed = 10;
        using var realm = new Realm(1);
        (BattleSystem battle, BossConquest landlord) = Begin(realm);
        MonsterData kind = landlord.boss!.monster.data;
        int beaten = kind.defeatCount;
        battle.Start(battle.OwnTeam.Member, battle.OpponentTeam.Member, null, isPvP: true, isGuerrilla: false);
        // Nobody retreats from the arena.
        Assert.False(battle.CanGiveUp);
        Realm.State.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_HIGH_SPEED;
        int steps = 0;
        for (; battle.state == BattleSystem.STATE_STARTING && steps < 99; steps++) realm.Run.Step();
        // At high speed a match begins after half a second.
        Assert.InRange(steps, OpeningAtHighSpeed - 1, OpeningAtHighSpeed + 1);
        Entity rival = battle.OpponentTeam.Member.Leader;
        Param.SetValue(rival, Param.HP, 0, force: true);
        rival.world.GetSystem<FighterSystem>().ChangeState(FighterSystem.State.Damaging, rival);
        // Who is beaten leaves the field.
        Assert.True(realm.Run.Await(() => FighterSystem.GetState(rival) == FighterSystem.State.Leaving, 60));
        // Who is beaten in the arena doesn't count as a beaten wild Dozer.
        Assert.Equal(beaten, kind.defeatCount);
    }

    [Fact]
    public void A_match_costs_pep_for_each_member_of_the_team()
    {
        using var realm = new Realm(2);
        // For each member the arena costs 8 pep against a chosen opponent, and 4 against any.
        Assert.Equal((2 * 8, 2 * 4), (PvPBattleSystem.CalcCost(realm.People, isRandom: false), PvPBattleSystem.CalcCost(realm.People, isRandom: true)));
    }

    [Fact]
    public void Who_fights_at_the_front_strikes_the_nearest_rival_there_as_soon_as_they_are_ready()
    {
        const int Updates = 200, Swing = 20, Agility = 25, Far = -1_000_000;
        using var realm = new Realm(7);
        for (int i = 0; i < realm.People.Count; i++) realm.People[i].parameter[Param.Defense].Set(100 * i, 100 * i, force: true);
        (BattleSystem battle, _) = Begin(realm, followers: 6);
        Entity[] own = battle.OwnTeam.Member.Entities, rivals = battle.OpponentTeam.Member.Entities;
        // When not all fighters have room at the front, the leader and those with the least defence stand behind.
        Assert.Equal([own[0], own[^1]], own.Where(member => !FighterSystem.IsMostFront(member)));
        Entity fighter = own.Single(member => member.ai.bi[BKI.BATTLE_GRID] == 0);
        Entity[] front = [.. rivals.Where(FighterSystem.IsMostFront).OrderBy(rival => Math.Abs(rival.cell.xi - fighter.cell.xi))];
        // In each column of a team one fighter stands at the front.
        Assert.Equal(FighterSystem.COLUMN_NUM, front.Length);
        // The nearest rival who still stands is struck.
        Assert.Same(front[0], FighterSystem.GetFrontOpponent(battle.OpponentTeam, fighter));
        foreach (Entity rival in front[..2]) rival.ai.bi[BKI.BATTLE_STATE] = FighterSystem.State.Leaving;
        Assert.Same(front[2], FighterSystem.GetFrontOpponent(battle.OpponentTeam, fighter));

        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => battle.state == BattleSystem.STATE_BATTLING, 100));
        foreach (Entity rival in rivals)
        {
            rival.ai.bi[BKI.BATTLE_ATTACK_GAUGE] = Far;
            rival.parameter[Param.HP].SetMaxValue(1_000_000);
            rival.parameter[Param.HP].Full();
        }
        fighter.parameter[Param.Agility].Set(Agility, Agility, force: true);
        int blows = 0;
        fighter.world.AddEventHandler<AttackResult<Entity>[]>(EventType.Attack, results => blows += results.Count(result => result.Attacker == fighter));
        realm.Run.Step(Updates);
        int most = Updates / (BattleHelper.CalcAttackIntervalFrame(Agility) + Swing) + 1;
        // Whoever is ready strikes, and nobody sooner.
        Assert.InRange(blows, most - 2, most);
    }

    [Fact]
    public void Bows_and_guns_hurt_landlords_too()
    {
        int[] kinds = [EquipData.TYPE_BOW, EquipData.TYPE_GUN];
        using var realm = new Realm(kinds.Length);
        for (int i = 0; i < kinds.Length; i++)
            realm.People[i].equip.dataIds[EquipComponent.SLOT_WEAPON] =
                Data.equipData.First(row => row?.type == kinds[i] && row.Check(EquipData.FLAG_PROJECTILE)).id;
        (BattleSystem battle, _) = Begin(realm);
        foreach (Entity fighter in battle.OwnTeam.Member.Entities.Append(battle.OpponentTeam.Member.Leader))
            fighter.parameter[Param.HP].Set(1_000_000, 1_000_000, force: true);
        HashSet<int> striking = [];
        battle.OwnTeam.Member.Leader.world.AddEventHandler<AttackResult<Entity>[]>(EventType.Attack, results => striking.UnionWith(
            results.Where(result => result is { Hit: true, Attacker.hasEquip: true }).Select(result => result.Attacker.equip.weapon!.type)));
        Assert.True(realm.Run.Await(() => striking.Count == kinds.Length, 2000), "Only these weapons hurt anybody: " + string.Join(' ', striking));
        // Whom a blow hits has less health afterwards, also a landlord.
        Assert.InRange(Param.GetValue(battle.OpponentTeam.Member.Leader, Param.HP), 0, 999_999);
    }

    [Fact]
    public void A_plaster_is_for_people_even_when_dozers_are_hurt_more()
    {
        using var realm = new Realm(2);
        foreach (Entity owner in realm.People) ConquestTests.KeepMonster(realm, owner, 30);
        (BattleSystem battle, _) = Begin(realm);
        ItemData[] offered = Array.FindAll(Data.itemData, item => item.Check(ItemData.FLAG_BOSS_BATTLE_USEABLE));
        ItemData plaster = offered.First(item => !item.IsGrobalEffect());
        Realm.State.AddItem(null, plaster, 1);
        foreach (Entity member in battle.OwnTeam.Member.Entities)
            Param.SetValue(member, Param.HP, member.hasMonster ? 1 : Param.GetMaxValue(member, Param.HP) / 2, force: true);
        battle.OnTouchEvent(new TouchEvent
        {
            type = TouchEvent.TYPE_CLICK,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = GameView.VALUE_UI_BUTTON | Array.IndexOf(offered, plaster) },
        });
        // One person is healed, and no Dozer.
        Assert.False(Assert.Single(battle.OwnTeam.Member.Entities, member => Param.GetRate(member, Param.HP) > 50).hasMonster);
    }

    [Fact]
    public void Only_who_still_stands_learns_from_a_victory()
    {
        const int Lesson = 100, Down = 1;
        using var realm = new Realm(2);
        Entity[] dozers = [.. realm.People.Select(owner => ConquestTests.KeepMonster(realm, owner, 30))];
        foreach (Entity dozer in dozers) dozer.monster.exp = 0;
        Entity guest = ConquestTests.LetGuestStay(realm), helper = ConquestTests.LetGuestStay(realm);
        (BattleSystem battle, BossConquest landlord) = Begin(realm);
        // The Dozers in the houses of those who fight come along, and the guests of their town.
        Assert.Equal(6, battle.OwnTeam.Member.Entities.Length);
        battle.AddPrize(new(BattleSystem.PrizeType.Exp, 0, Param.Attack, Lesson));
        foreach (Entity origin in (Entity[])[realm.People[Down], dozers[Down], guest])
        {
            Entity fallen = battle.OwnTeam.Member.Entities.Single(member => member.ai.bl[BKL.BATTLE_ORIGIN_ENTITY_ID] == origin.id);
            Param.SetValue(fallen, Param.HP, 0, force: true);
            fallen.ai.bi[BKI.BATTLE_STATE] = FighterSystem.State.Leaving;
        }
        foreach (Entity rival in battle.OpponentTeam.Member.Entities) rival.ai.bi[BKI.BATTLE_STATE] = FighterSystem.State.Leaving;
        long[] before = [.. realm.People.Append(helper).Select(SumAttack)];
        bool isTold = false;
        int frame = 0;
        // A fight is won when nobody stands on the other side.
        Assert.True(realm.Run.Await(() =>
        {
            if (++frame % 10 != 0) return Landlords.SearchConquest(landlord.id) == null;
            isTold |= Realm.Top is MessageBox && realm.Read().Contains(Language.LT(Define.MONSTER_GET_EXP_TEXT, Lesson / 2));
            Realm.Top?.HandOver();
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            return Landlords.SearchConquest(landlord.id) == null;
        }, 1000), realm.Run.Errors);
        // A Dozer that still stands learns half as much, a fallen one nothing.
        Assert.Equal([Lesson / 2, 0], dozers.Select(dozer => dozer.monster.exp));
        // Of the people only who still stands learns, and guests don't.
        Assert.Equal([true, false, false], realm.People.Append(helper).Select((person, i) => SumAttack(person) > before[i]));
        // The player reads what the Dozers have learnt, and which guest has fallen.
        Assert.True(isTold);
        Assert.True(Realm.Tells(Language.LT(Define.ADVENTURER_DOWN_POPUP_TEXT, guest.human.name)));
        // A guest who still stands after a fight isn't said to have fallen, and keeps the bed at the inn.
        Assert.False(Realm.Tells(Language.LT(Define.ADVENTURER_DOWN_POPUP_TEXT, helper.human.name)));

        static long SumAttack(Entity person) => person.parameter[Param.Attack] is var attack ? attack.exp + 1_000_000L * attack.level : 0;
    }
}
