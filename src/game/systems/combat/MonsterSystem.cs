/*
 * Presents a monster farm that is empty and closed: lists come back empty, lookups give null, and
 * commands change nothing. The answers agree with one another, as a capacity of 0 goes with a farm
 * that is full and can't be expanded. No state is held here.
 */
using data;
using lumet.tarn.ecs;

namespace ecs;

public sealed partial class MonsterSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }

    public int farmMaxCapacity => 0;

    public Entity[] allyMonsters => [];

    public int allyMonstersNum => 0;

    public int monstersNumInFarm => 0;

    public int freeCapacity => 0;

    /// <summary>
    /// True even with no monsters, since 0 of them already fill a capacity of 0.
    /// </summary>
    public bool isMonsterFarmFull => true;

    public bool CanExpandMonsterFarmMaxCapacity => false;

    public List<Entity> GetMonstersInFarm() => [];

    public bool AddMonsterToFarmAndDestroy(Entity monster) => false;

    public void RemoveMonsterFromFarm(Entity monster) { }

    public void RecoverMonsterFromFarm(Entity farmMonster) { }

    public void UpdateMonsterFromFarm(Entity farmMonster) { }

    public Entity? RestoreMonsterEntity(Entity farmMonster, Entity? room) => null;

    public static void UpdateMonsterParameter(Entity monster) { }

    public static void LevelUpMonster(Entity entity) { }

    public bool ExpandMonsterFarmMaxCapacity() => false;

    public void OnMonsterDefeated(MonsterData monsterData) { }

    public static IEnumerable<Entity> SearchAllyMonstersInHouse(Entity owner) => [];

    public static bool IsThereAllyMonsterInHouse(Entity owner) => false;

    public static Entity? GetMonsterLivingTown(Entity monster) => null;

    public IEnumerable<Entity> SearchAllyMonstersInTown(Entity town) => [];

    /// <summary>
    /// Ten levels for each rank, up to 5000: rank 7 gives 70, while ranks 500 and 600 both give
    /// 5000. There is no lower limit, so rank 0 gives 0.
    /// </summary>
    public static int CalcInitAllyMonsterMaxLevel(int rank) => Math.Min(rank * 10, 5000);
}
