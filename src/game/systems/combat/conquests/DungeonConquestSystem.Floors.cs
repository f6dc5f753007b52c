using model.conquest;

namespace ecs;

// What lies on a floor: monsters and chests at places of their own, near the end a boss, and behind it the reward.
public sealed partial class DungeonConquestSystem
{
    private const int FirstPlace = 10;
    private const int LastPlace = 90;
    private const int PlaceStep = 5;
    private const int BossPlace = 95;
    private const int RewardPlace = 100;
    private const int StartX = 75;
    private const int FloorY = 42;
    /// <summary>How often a floor's places are tried at most. A row of the table may ask for more things than there's room for.</summary>
    private const int MaxPasses = 1000;
    private const int None = -1;

    private void PlaceDungeonObjects(DungeonConquest conquest)
    {
        DungeonData data = conquest.data;
        if (conquest.isEndlessDungeon) conquest.dungeonObjectQueue!.Clear();
        PlaceEnemies(conquest, PlaceStep, StartX, FloorY);
        PlaceTreasures(conquest, PlaceStep, StartX, FloorY);
        MonsterData[] bosses = conquest.isEndlessDungeon ? FindMonsters(data, MonsterData.FLAG_ENDLESS_BOSS) : [];
        int boss = bosses.Length > 0 ? Random.Pick(bosses).id : data.boss;
        conquest.dungeonObjectQueue!.Enqueue(GameObject.CreateMonster(
            entity: null, boss, conquest.level, BossPlace, GetX(data, BossPlace, StartX), FloorY, model.conquest.MonsterComponent.FLAG_BOSS));
        conquest.dungeonObjectQueue.Enqueue(GameObject.CreateTreasure(data.rewardTreasure, RewardPlace, GetX(data, RewardPlace, StartX), FloorY));
    }

    /// <summary>Caves from a save of an earlier version get what lives in their district now, unless a party is inside.</summary>
    internal void RenewFloors()
    {
        foreach (DungeonConquest conquest in conquestTable_.Values)
        {
            if (conquest.isEndlessDungeon || !conquest.isThere
                || world_.GetSystem<AreaSystem>().GetArea(conquest.xi, conquest.yi)?.area.data.dungeonId is not { } id || id == conquest.dataId) continue;
            conquest.dataId = id;
            if ((DungeonConquest.State)conquest.state is not (DungeonConquest.State.None or DungeonConquest.State.WaitingForMember)) continue;
            conquest.dungeonObjectQueue!.Clear();
            PlaceDungeonObjects(conquest);
        }
    }

    private static int GetX(DungeonData data, int place, int ofx) => ofx + place * data.distance / 100;

    private static MonsterData[] FindMonsters(DungeonData data, int flag) =>
        Array.FindAll(Data.monsterData, row => row.terrain == data.monsterTerrain && row.Check(flag));

    public void PlaceEnemies(DungeonConquest conquest, int stepRate, int ofx, int ofy)
    {
        DungeonData data = conquest.data;
        bool isEndless = conquest.isEndlessDungeon;
        MonsterData[] candidates = isEndless ? FindMonsters(data, MonsterData.FLAG_ENDLESS_MONSTER) : [];
        Place(conquest, stepRate, data.enemyRate, data.minEnemyHitCount, data.maxEnemyHitCount, place =>
        {
            int id = !isEndless ? Draw(data.enemyTable) : candidates.Length == 0 ? None : Random.Pick(candidates).id;
            return id == None ? null : GameObject.CreateMonster(entity: null, id, conquest.level, place, GetX(data, place, ofx), ofy, 0);
        });
    }

    public void PlaceTreasures(DungeonConquest conquest, int stepRate, int ofx, int ofy)
    {
        DungeonData data = conquest.data;
        Place(conquest, stepRate, data.treasureRate, data.minTreasureHitCount, data.maxTreasureHitCount, place =>
            Draw(data.treasureTable) is var id and not None ? GameObject.CreateTreasure(id, place, GetX(data, place, ofx), ofy) : null);
    }

    /// <summary>Puts things on free places of the floor, and goes over the places again until there are enough things.</summary>
    private static void Place(DungeonConquest conquest, int stepRate, int rate, int min, int max, Func<int, GameObject?> create)
    {
        int placed = 0;
        for (int pass = 0; placed < min && pass < MaxPasses; pass++)
            for (int place = FirstPlace; place <= LastPlace; place++)
            {
                if (place % stepRate != 0 || IsTaken(conquest, place) || !Random.Hits(rate) || create(place) is not { } thing)
                    continue;
                conquest.dungeonObjectQueue!.Enqueue(thing);
                if (++placed >= max) break;
            }
    }

    private static bool IsTaken(DungeonConquest conquest, int place) =>
        conquest.dungeonObjectQueue!.Contains(thing => (thing.hasMonster ? thing.monster.distanceRate : thing.treasure.distanceRate) == place);

    /// <summary>An id drawn at random: the rows [id, chance] of the table's first list are tried in turn until one hits. -1 if none gives an id.</summary>
    private static int Draw(int[][][] table)
    {
        int[][] rows = table.Length > 0 ? table[0] : [];
        if (!rows.Any(row => row[0] != None && row[1] > 0)) return None;
        while (true)
            foreach (int[] row in rows)
                if (Random.Hits(row[1]))
                {
                    if (row[0] != None) return row[0];
                    break;
                }
    }
}
