using model.conquest;

namespace ecs;

// Which monsters appear where. They come at night.
public sealed partial class EnemyBaseSystem
{
    private const int RefillHour = 20;
    private const int HoursBetween = 3;

    public void OnChangeHour(int oldHour, int newHour)
    {
        if (newHour == RefillHour)
            foreach (Entity generator in enemyGenerators) FitStore(generator)?.Full();
        if (!apdat_.IsNight()) return;
        GenerateMonsterFromEnemyGenerators();
        if (newHour % HoursBetween == 0) GenerateMonster();
    }

    /// <summary>Sets how many monsters a generator can call in a night: the higher its level, the more.</summary>
    private static Parameter? FitStore(Entity generator)
    {
        Parameter? deposit = Param.Get(generator, Param.Deposit);
        deposit?.SetMaxValue(generator.facility.data.GetProductCapacity(generator.facility.limitLevel));
        return deposit;
    }

    /// <summary>A generator is a building that calls Dozers. It stops after a year of the game.</summary>
    public void OnChangeMonth(int oldMonth, int newMonth)
    {
        foreach (Entity generator in enemyGenerators)
        {
            Param.AddValue(generator, Param.UseCount, 1);
            if (Param.GetValue(generator, Param.UseCount) >= Define.ENEMY_GENERATOR_LOCK_DAY_COUNT)
                generator.facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        }
    }

    private void GenerateMonsterFromEnemyGenerators()
    {
        foreach (Entity generator in enemyGenerators.ToArray())
        {
            if (generator.facility.belongTown.IsNullOrDestroyed() || generator.facility.Check(FacilityComponent.FLAG_USE_COUNT_LOCK))
                continue;
            int count = Math.Min(Define.ENEMY_GENERATOR_GENERATION_NUM, Param.GetValue(generator, Param.Deposit));
            for (int i = 0; i < count; i++) CreateMonster(generator);
            if (count > 0)
                Param.SetValue(generator, Param.Deposit, Param.GetValue(generator, Param.Deposit) - count, force: true);
        }
    }

    /// <summary>Lets new monsters appear: at most one for each cave, and for each boss that has been found.</summary>
    private void GenerateMonster()
    {
        Entity[] monsters = [.. subset_.entities.Where(e => e.monster.data.type == MonsterData.TYPE_MONSTER)];
        BossConquestSystem conquests = world_.GetSystem<BossConquestSystem>();
        IEnumerable<Entity> bosses = monsters.Where(
            e => e.monster.isBoss && conquests.SearchConquest(e) is { state: > (int)BossConquest.State.Hidden });
        RankData rank = HighestRank;
        if (monsters.Count(e => !e.monster.isBoss && !e.monster.isAura) >= rank.maxEnemies) return;
        foreach (Entity origin in (Entity[])[.. dungeons, .. bosses])
            if (origin.IsAlive() && monsters.Count(e => e.enemy.enemyBase == origin) < rank.maxDangeonsEnemies)
                CreateMonster(origin);
    }

    private void CreateMonster(Entity origin)
    {
        (int xi, int yi) = (origin.cell.xi, origin.cell.yi);
        if (world_.GetSystem<AreaSystem>().GetArea(xi, yi) is not { } area
            || ChooseMonsterData(xi, yi, MonsterData.TYPE_MONSTER, forZoo: false) is not { } data)
            return;
        if (origin.hasMapChip) xi++;
        else (xi, yi) = (xi + Random.Rand(min: -1, 1), yi + Random.Rand(min: -1, 1));
        int level = area.area.data.level;
        (float x, float z) = (xi * world_.map.stepX, yi * world_.map.stepZ);
        Entity monster = world_.CreateEnemyMonster(x, 0, z, Direction.RIGHT, data.id, origin, level, level, maxLevel: Define.MAX_MONSTER_LEVEL);
        ModifyAnimatinSystem.PopIn(monster);
        monster.ai.state = MonsterComponent.STATE_PATROL;
        world_.CreateEffect(x, 20, z, ResEffect.Images.Puff);
    }

    /// <summary>A kind that lives on the ground of a cell and is as strong as its area.</summary>
    public MonsterData? ChooseMonsterData(int xi, int yi, int type, bool forZoo)
    {
        if (world_.GetSystem<AreaSystem>().GetArea(xi, yi)?.area.data is not { } area
            || MapSystem.GetMapChip(world_.map, xi, yi, building: false)?.mapChip.data is not { } ground)
            return null;
        TerrainData? terrain = ground.category == MapChipData.CATEGORY_WASTELAND
            ? Array.Find(Data.terrainData, row => row.type == area.terrain)
            : ground.terrainData;
        if (terrain == null || terrain == TerrainData.nullData) return null;
        MonsterData[] candidates = Array.FindAll(Data.monsterData, row =>
            !row.isUnreleased && row.type == type && row.Check(MonsterData.FLAG_FOR_ZOO) == forZoo
            && (row.terrain == -1 || row.terrain == terrain.type || row.group == -1 || row.group == terrain.monsterGroupId
                // Troughs stand on plain ground everywhere, so animals also come from the land around.
                || type == MonsterData.TYPE_ANIMAL && row.terrain == area.terrain)
            && row.areaLevelMin <= area.level && area.level <= row.areaLevelMax);
        return candidates.Length == 0 ? null : Random.Pick(candidates);
    }

    /// <summary>A wild monster to fight near a cell.</summary>
    public Entity? ChooseMonster(int xi, int yi, int range)
    {
        List<Entity> candidates = candidates_;
        candidates.Clear();
        // Every resident calls this method. To be fast, it reads the cells straight from the column of cell components.
        ReadOnlySpan<CellComponent> cells = subset_.Components<CellComponent>();
        for (int i = 0; i < cells.Length; i++)
            if (CellUtil.IsInRadius(xi, yi, cells[i].xi, cells[i].yi, range) && subset_.Span[i] is { isDestroyed: false } e
                && e.monster is { isBoss: false, data.type: MonsterData.TYPE_MONSTER } && Param.GetValue(e, Param.HP) > 0)
                candidates.Add(e);
        return candidates.Count == 0 ? null : candidates[Random.Rand(candidates.Count)];
    }
}
