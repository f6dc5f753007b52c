namespace ecs;

/// <summary>The monsters on the player's side: where they live, what they become, and the farm for those without a place.</summary>
public sealed partial class MonsterSystem(World world) : BaseSystem(world), IInitSystem
{
    private const int LevelsPerRank = 10;

    private static readonly int[] plainParams_ = [Param.Attack, Param.Defense, Param.Agility, Param.Luck, Param.Dexterity];

    private Subset allyMonsterSet = null!;

    public Entity[] allyMonsters => allyMonsterSet.entities.ToArray();

    public int allyMonstersNum => allyMonsterSet.count;

    public void Init(World world)
    {
        allyMonsterSet = world.GetSubSet(Filter.And(ComponentType.Monster, ComponentType.Ally));
        // Enemies get the table's present figures, which may have changed since the game was saved.
        foreach (Entity enemy in world.GetSubSet(Filter.And(ComponentType.Monster, ComponentType.Enemy)))
            if (enemy.hasParameter)
                foreach (Parameter parameter in enemy.parameter.values)
                {
                    parameter.SetMaxValue(enemy.monster.data.GetParameter(parameter.id, enemy.monster.level));
                    parameter.Set(parameter.value, parameter.maxValue, force: false);
                }
        // What a tame one's magic does depends on this alone.
        foreach (Entity ally in allyMonsterSet)
            if (Param.Get(ally, Param.Dexterity) is { } dexterity)
                Set(dexterity, ally.monster.data.GetParameter(Param.Dexterity, ally.monster.level), hasMax: false);
        world.AddEventHandler<Entity, int>(EventType.CellChange, OnCellChange);
        world.AddEventHandler<Entity, Entity>(EventType.MonsterDown, OnMonsterDown);
    }

    // What monsters can do

    /// <summary>Sets all parameters of a monster to what its level gives, and heals it.</summary>
    public static void UpdateMonsterParameter(Entity monster)
    {
        foreach (Parameter parameter in monster.parameter.values)
            Set(parameter, monster.monster.data.GetParameter(parameter.id, monster.monster.level), parameter.hasMaxValue);
    }

    /// <summary>Adapts a monster's parameters to a level that it has gained. Its wounds stay.</summary>
    public static void LevelUpMonster(Entity entity)
    {
        if (!entity.hasMonster) return;
        MonsterComponent monster = entity.monster;
        Param.Get(entity, Param.HP)?.SetMaxValue(monster.data.GetParameter(Param.HP, monster.level));
        if (Param.Get(entity, Param.MP) is { } mp) Set(mp, monster.data.GetParameter(Param.MP, monster.level), hasMax: true);
        foreach (int id in plainParams_)
            if (Param.Get(entity, id) is { } parameter)
                Set(parameter, monster.data.GetParameter(id, monster.level), hasMax: false);
    }

    /// <summary>Gives an allied monster the experience that a fight has brought.</summary>
    public static void Learn(Entity monster, int exp)
    {
        if (monster.monster.AddExp(exp) > 0) LevelUpMonster(monster);
    }

    private static void Set(Parameter parameter, int value, bool hasMax)
    {
        parameter.SetMaxValue(hasMax ? value : Parameter.Unlimited);
        parameter.Set(value, value, force: true);
    }

    public static int CalcInitAllyMonsterMaxLevel(int rank) => Math.Min(rank * LevelsPerRank, Define.MAX_MONSTER_LEVEL);

    public void OnMonsterDefeated(MonsterData monsterData)
    {
        monsterData.AddDefeatCount(1);
        world_.GetSystem<FriendCampaignSystem>().AddDefeat(monsterData.id, 1);
        MissionSystem.CheckAndAddPoint(0, 1, monsterData.id);
    }

    // Where they live

    internal static Entity? GetHome(Entity monster) =>
        monster.world.GetEntity(monster.ai.bl.Get(BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false } home ? home : null;

    public static Entity? GetMonsterLivingTown(Entity monster) => GetHome(monster)?.facility.belongTown;

    public static bool IsLivingInTown(Entity monster, Entity? town) => town.IsAlive() && GetMonsterLivingTown(monster) == town;

    public IEnumerable<Entity> SearchAllyMonstersInTown(Entity town) => allyMonsters.Where(monster => IsLivingInTown(monster, town));

    /// <summary>The monsters that the owner of a house keeps there.</summary>
    public static IEnumerable<Entity> SearchAllyMonstersInHouse(Entity owner)
    {
        if (!LandSystem.IsHouseowner(owner)) yield break;
        foreach (Entity furniture in owner.resident.land!.land.furnitures)
            if (furniture is { isDestroyed: false, hasFacility: true })
                foreach (Entity? staff in furniture.facility.staffs)
                    if (staff is { isDestroyed: false, hasAlly: true, hasMonster: true }) yield return staff;
    }

    public static bool IsThereAllyMonsterInHouse(Entity owner) => SearchAllyMonstersInHouse(owner).Any();

    /// <summary>A line for the question before a house comes down: how many of its monsters find no room in the farm. Empty when all do.</summary>
    internal string TellWhoLeaves(Entity owner)
    {
        int leaving = SearchAllyMonstersInHouse(owner).Count() - (isMonsterFarmAvailable ? freeCapacity : 0);
        return leaving > 0 ? "<br>" + Language.LT("<co=d94646><0> <0:Dozer leaves|Dozers leave> for good.</co>", leaving) : "";
    }

    /// <summary>The monsters in the huts of a town go for the enemy that enters it.</summary>
    public void OnCellChange(Entity entity, int oldCellKey)
    {
        if (!entity.hasMonster || !entity.hasEnemy || !entity.hasCell
            || world_.GetSystem<TownSystem>().SearchTown(entity.cell.xi, entity.cell.yi) is not { } town)
            return;
        foreach (Entity monster in allyMonsters)
            if (monster.ai.state is not (MonsterComponent.STATE_BATTLE or MonsterComponent.STATE_RECOVERY)
                && GetHome(monster) is { hasMapChip: true, mapChip.data.category: MapChipData.CATEGORY_MONSTER_HUT } hut
                && hut.facility.belongTown == town && Param.GetValue(monster, Param.HP) > 0)
                world_.GetSystem<AISystem>().StartBattle(monster, entity);
    }

    /// <summary>Also called for a tame monster whose home was torn down: it moves to the farm, or back into the wild.</summary>
    public void OnMonsterDown(Entity monster, Entity attacker)
    {
        if (!monster.IsAlive() || !monster.hasAlly) return;
        string name = monster.monster.data.name;
        if (isMonsterFarmAvailable && AddMonsterToFarmAndDestroy(monster))
        {
            InfoSystem.AddPopup(world_, Language.LT("<0>はモンスター牧場に向かった", name));
            return;
        }
        monstersInFarm.RemoveAll(record => record.entityId == monster.id);
        monster.Destroy();
        InfoSystem.AddPopup(world_, Language.LT("<0>は自然に帰っていった", name));
    }
}
