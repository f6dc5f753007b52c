using model.battle;
using model.conquest;
using tests.data;
using DungeonConquestSystem = ecs.DungeonConquestSystem;

namespace tests.combat;

public class FormulaTests
{
    [Theory]
    [InlineData(1, 96)]
    [InlineData(10, 41)]
    [InlineData(25, 30)]
    [InlineData(100, 18)]
    [InlineData(1000, 7)]
    [InlineData(99999, 1)]
    [InlineData(int.MaxValue, 1)]
    [InlineData(0, int.MinValue)]
    public void The_agile_strike_sooner(int agility, int frames) => Assert.Equal(frames, BattleHelper.CalcAttackIntervalFrame(agility));

    [Theory]
    [InlineData(0, 10)]
    [InlineData(50, 15)]
    [InlineData(99, 20)]
    [InlineData(100, 21)]
    [InlineData(500, 27)]
    [InlineData(999, 35)]
    [InlineData(1000, 36)]
    [InlineData(50000, 55)]
    [InlineData(99999, 75)]
    [InlineData(-5, 10)]
    public void Luck_makes_blows_critical(int luck, int percent) => Assert.Equal(percent, BattleHelper.CalcCriticalRate(luck));

    [Fact]
    public void Nobody_hits_or_misses_for_certain()
    {
        Assert.Equal(97, BattleHelper.CalcHitRate(99999, 0, 0));
        // The nimble and lucky are missed more often, but not always.
        Assert.Equal(5, BattleHelper.CalcHitRate(0, 99999, 99999));
        // Five points of agility or luck make up for one of dexterity.
        Assert.Equal(100 + 150 - 100 - 60, BattleHelper.CalcHitRate(100, 500, 300));
    }

    [Fact]
    public void A_weak_blow_hurts_a_little_all_the_same()
    {
        for (int i = 0; i < 200; i++) Assert.InRange(BattleHelper.CalcDamage(1, 1000), 1, 10);
        // Armour keeps off nearly as much as it's strong, and no two blows are quite alike.
        for (int i = 0; i < 200; i++) Assert.InRange(BattleHelper.CalcDamage(1000, 100), 710, 1130);
    }

    private static GameObject Fighter(int hp, int attack, int luck) =>
        new GameObject().AddComponent(new BattlerComponent { hp = hp, maxHp = hp, attack = attack, dexterity = 1000, luck = luck });

    [Fact]
    public void A_blow_in_a_cave_takes_off_what_it_says()
    {
        GameObject victim = Fighter(500, 0, 0);
        AttackResult<GameObject> result = BattleHelper.Attack(Fighter(1, 100, 99999), victim, AttackType.Physics);
        Assert.Equal(500 - result.Damage, victim.battler.hp);
        // Only a blow that hits hurts.
        Assert.Equal(result.Hit, result.Damage > 0);
    }

    [Fact]
    public void A_critical_blow_goes_through_armour()
    {
        GameObject fighter = Fighter(1, 1000, 1000), victim = Fighter(1_000_000, 0, 0);
        victim.battler.defense = 1000;
        AttackResult<GameObject>[] blows = [.. Enumerable.Range(0, 200).Select(_ => BattleHelper.Attack(fighter, victim, AttackType.Physics))];
        Assert.Contains(blows, blow => blow.Critical);
        // Armour keeps most of every other blow off.
        Assert.All(blows, blow => Assert.Equal(blow.Critical, blow.Damage > 600));
    }

    [Fact]
    public void A_floor_has_monsters_chests_a_boss_and_a_reward()
    {
        Tables.StartGame();
        var monster = new MonsterData { id = 0, parameters = [.. Enumerable.Repeat(new[] { 1, 100, 1000, 10000 }, 7)] };
        Data.Set([monster]);
        Data.Set([new TreasureData { id = 0 }]);
        Data.Set([
            new DungeonData
            {
                id = 0, distance = 200, enemyRate = 100, minEnemyHitCount = 1, maxEnemyHitCount = 3, enemyTable = [[[0, 50]]],
                treasureRate = 100, minTreasureHitCount = 2, maxTreasureHitCount = 2, treasureTable = [[[-1, 10], [0, 50]]],
            },
        ]);
        var conquest = new DungeonConquest { id = 3, level = 5, dungeonObjectQueue = new ext.util.PriorityQueue<GameObject>(new GameObjectComparer()) };
        new DungeonConquestSystem(new lumet.tarn.ecs.World("Test")).AddConquestTable(conquest);

        List<GameObject> things = [];
        while (conquest.dungeonObjectQueue.Count > 0) things.Add(conquest.dungeonObjectQueue.Dequeue());
        // Dozers wait along a cave, the strongest of them near its end.
        Assert.Equal([10, 15, 20, 95], things.Where(thing => thing.hasMonster).Select(thing => thing.monster.distanceRate));
        // Chests lie along a cave, and its reward at the very end.
        Assert.Equal([25, 30, 100], things.Where(thing => thing.hasTreasure).Select(thing => thing.treasure.distanceRate));
        // The reward lies at the end of the floor, and its boss stands before it.
        Assert.Equal(75 + 200, things[^1].x);
        Assert.Equal(model.conquest.MonsterComponent.FLAG_BOSS, things[^2].monster.flag);
    }

    [Fact]
    public void A_floor_that_can_t_be_filled_is_left_as_it_is()
    {
        Tables.StartGame();
        Data.Set([new MonsterData { id = 0, parameters = [.. Enumerable.Repeat(new int[4], 7)] }]);
        Data.Set([new DungeonData { id = 0, distance = 100, enemyRate = 100, minEnemyHitCount = 99, maxEnemyHitCount = 99, enemyTable = [[[-1, 100]]],
            treasureTable = [] }]);
        var conquest = new DungeonConquest { dungeonObjectQueue = new ext.util.PriorityQueue<GameObject>(new GameObjectComparer()) };
        new DungeonConquestSystem(new lumet.tarn.ecs.World("Test")).AddConquestTable(conquest);
        // A floor that can't be filled has its boss and its reward all the same.
        Assert.Equal(2, conquest.dungeonObjectQueue.Count);
    }
}
