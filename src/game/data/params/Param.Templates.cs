using static parameter.Parameter;

namespace parameter;

// The parameters with which entities begin. Their order is the one in which they're saved and listed.
public static partial class Param
{
    private const int MaxRank = 99;
    private const int MaxPotentialLevel = 99;
    private const int PotentialExp = 100;

    public static ParamSet CreateTownParamSet() => ParamSet.Builder()
        .Add(Rank, 1, MaxRank, 1, Unlimited, 0, Data.rankData[2].exp)
        .AddGoods(Grass, Define.INITIAL_GRASS, Define.INITIAL_MAX_GRASS)
        .AddGoods(Wood, Define.INITIAL_WOOD, Define.INITIAL_MAX_WOOD)
        .AddGoods(Food, Define.INITIAL_FOOD, Define.INITIAL_MAX_FOOD)
        .AddGoods(Iron, Define.INITIAL_IRON, Define.INITIAL_MAX_IRON)
        .AddGoods(MagicStone, Define.INITIAL_MAGIC_STONE, Define.INITIAL_MAX_MAGIC_STONE)
        .Build();

    /// <summary>The parameters of a facility, or of anything else on the map that can be hit or harvested.</summary>
    public static ParamSet Create(MapChipData data, int limitLevel)
    {
        FacilityData facility = data.facilityData;
        int hp = data.GetMaxHp(limitLevel);
        if (!facility.Check(FacilityData.FLAG_NO_VALUABLE_EFFECT))
            hp += ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_ALL_FACILITIES_HP_UP);
        ParamSet.ParamSetBuilder set = ParamSet.Builder().AddGoods(HP, hp, hp);
        AddStore(set, data, facility, limitLevel);
        if (facility != FacilityData.nullData)
            set.AddGoods(UseCount, 0, facility.GetUseCountLimit(0) is var limit and not 0 ? limit : Unlimited);
        return set.AddGoods(Vitality, data.harvestHpMax, data.harvestHpMax).Build();
    }

    /// <summary>What a facility keeps, by its kind.</summary>
    private static void AddStore(ParamSet.ParamSetBuilder set, MapChipData data, FacilityData facility, int limitLevel)
    {
        switch (data.category)
        {
            case MapChipData.CATEGORY_WAREHOUSE:
                WarehouseData warehouse = Data.warehouseData[facility.dataId];
                set.AddGoods(warehouse.materialType, 0, warehouse.capacity);
                break;
            case MapChipData.CATEGORY_PASTURE:
                set.AddGoods(Animal, 0, 1);
                break;
            case MapChipData.CATEGORY_TOWN_HALL:
                RankData rank = Data.rankData[1];
                set.AddGoods(Stamina, rank.staminaCapacity, rank.staminaCapacity).AddGoods(StaminaStock, 0, rank.staminaPumpCapacity);
                break;
            case MapChipData.CATEGORY_MATERIAL_PLACE:
                set.AddGoods(Data.materialData[facility.dataId].GetParamId(), 0, facility.minHp);
                break;
            case MapChipData.CATEGORY_STAMINA_PUMP:
                set.AddGoods(StaminaStock, 0, facility.GetProductCapacity(limitLevel));
                break;
            case MapChipData.CATEGORY_MINE or MapChipData.CATEGORY_ENEMY_GENERATOR:
                set.AddGoods(Deposit, facility.minProductCapacity, facility.minProductCapacity);
                break;
            case MapChipData.CATEGORY_COIN_BOX when CoinSystem.GetCoinParamId(data) is var coin and not -1:
                set.AddGoods(coin, 0, Unlimited);
                break;
        }
    }

    /// <summary>
    /// A new resident. The higher the town's rank, the nearer the abilities begin to the highest levels that anybody of the job has reached.
    /// </summary>
    public static ParamSet Create(JobData job, int rateBaseLevel, int rateBaseMaxLevel, int initPotentialLevel)
    {
        int share = Graph.Easing(1, 80, rateBaseMaxLevel, rateBaseLevel);
        return Create(job, Array.ConvertAll(JobData.PARAM_IDS, id =>
        {
            int level = Math.Max(Math.Min(job.GetParamHighestLevel(id) * share / 100, job.GetParamMaxLevel(id)), 1);
            return new[] { id, level, job.GetParamMaxLevel(id) };
        }), initPotentialLevel);
    }

    /// <param name="initParamLevels">Of each ability the id, the level and the highest level.</param>
    public static ParamSet Create(JobData job, int[][] initParamLevels, int initPotentialLevel)
    {
        ParamSet.ParamSetBuilder set = ParamSet.Builder();
        foreach (int[] ability in initParamLevels) AddAbility(set, job, ability[0], ability[1], ability[2]);
        return AddLifetime(set, job, initPotentialLevel);
    }

    /// <summary>A resident of another realm, all of whose abilities have the same level.</summary>
    public static ParamSet CreateAdventurerParamSet(JobData job, int level)
    {
        ParamSet.ParamSetBuilder set = ParamSet.Builder();
        foreach (int id in JobData.PARAM_IDS) AddAbility(set, job, id, level, job.GetParamMaxLevel(id));
        return AddLifetime(set, job, 1);
    }

    private static void AddAbility(ParamSet.ParamSetBuilder set, JobData job, int id, int level, int maxLevel)
    {
        int value = job.GetParamInitValue(id) + job.GetParamRaiseValue(id) * (level - 1);
        set.Add(id, value, job.ParamHasMaxValue(id) ? value : Unlimited, level, maxLevel, 0, job.GetParamNeedExp(id, level));
    }

    private static ParamSet AddLifetime(ParamSet.ParamSetBuilder set, JobData job, int potentialLevel) => set
        .AddGoods(Life, job.life, Unlimited)
        .Add(Potential, 0, Unlimited, potentialLevel, MaxPotentialLevel, 0, PotentialExp)
        .AddGoods(InhertNum, 0, Unlimited)
        .Build();

    public static ParamSet Create(MonsterData data, int level)
    {
        ParamSet.ParamSetBuilder set = ParamSet.Builder();
        foreach (int id in new[] { HP, MP, Attack, Defense, Agility, Luck, Dexterity })
            set.AddGoods(id, data.GetParameter(id, level), id is HP or MP ? data.GetParameter(id, level) : Unlimited);
        return set.Build();
    }

    /// <summary>The realm itself stores no stamina: its amount and maximum are those of its stamina stores and town halls.</summary>
    public static ParamSet CreateRealmParamSet() => ParamSet.Builder().AddGoods(Stamina, 0, 0).Build();

    /// <param name="data">Has no effect: all eggs begin alike, whatever is in them.</param>
    public static ParamSet CreateEggParamSet(MonsterData data)
    {
        ParamSet.ParamSetBuilder set = ParamSet.Builder();
        for (int id = Offensive; id <= Special; id++) set.AddGoods(id, 0, Define.EGG_PARAMETER_MAX);
        return set.Build();
    }

    /// <summary>A parameter without levels.</summary>
    private static ParamSet.ParamSetBuilder AddGoods(this ParamSet.ParamSetBuilder set, int id, int value, int maxValue) =>
        set.Add(id, value, maxValue, 1, Unlimited, 0, Unlimited);
}
