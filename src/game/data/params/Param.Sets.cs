/*
 * Gives every kind of entity a set without parameters, whatever job, monster, chip or level is
 * passed. Looking up an id in such a set yields null from Get and an exception from the indexer.
 */
using data;
using lumet.tarn.ecs;

namespace parameter;

// Which parameters new things have. Empty until their rules are written.
public static partial class Param
{
    /// <summary>
    /// A plain new set has no parameter array, so it's saved as a single false flag, without a
    /// count.
    /// </summary>
    public static ParamSet CreateTownParamSet() => new();

    public static ParamSet Create(MapChipData chip, int limitLevel) => new();

    public static ParamSet Create(JobData job, int rateBaseLevel, int rateBaseMaxLevel, int initPotentialLevel) => new();

    public static ParamSet Create(JobData job, int[][]? initParamLevels, int initPotentialLevel) => new();

    public static ParamSet CreateAdventurerParamSet(JobData job, int level) => new();

    public static ParamSet Create(MonsterData monster, int level) => new();

    public static ParamSet CreateRealmParamSet() => new();

    public static ParamSet CreateEggParamSet(MonsterData monster) => new();

    public static void Full(Entity entity, int id) { }
}
