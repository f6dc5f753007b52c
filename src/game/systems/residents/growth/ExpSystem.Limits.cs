namespace ecs;

// How far people can learn, and the awakenings that take them further.
public sealed partial class ExpSystem
{
    /// <summary>How many awakenings somebody can have.</summary>
    public static int GetMostAwakenings() => ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_POTENTIAL_UP) + Define.DEFAULT_POTENTIAL_VALUE;

    /// <summary>Whether a parameter can't rise any more: potential can't after the last awakening allowed, or when an awakening would lift no limit.</summary>
    public static bool IsMax(Entity e, int paramId) => Param.Get(e, paramId) is not { } param || (paramId == Param.Potential
        ? param.level > GetMostAwakenings() || !CanLimitsRise(e)
        : param.levelRate == 100 || param.level >= JobData.PARAMETER_MAX_LEVEL);

    /// <summary>Whether a fighter can't get any stronger without an awakening, and could have one.</summary>
    public static bool IsHeldBack(Entity e) => (IsMax(e, Param.HP) || IsMax(e, Param.Attack)) && !IsMax(e, Param.Potential);

    private static bool CanLimitsRise(Entity e) => JobData.PARAM_IDS.Any(id => Param.Get(e, id) is { maxLevel: not JobData.PARAMETER_MAX_LEVEL });

    /// <summary>What an awakening does: all parameters can grow further.</summary>
    public static void RaiseLimits(Entity e)
    {
        foreach (int id in JobData.PARAM_IDS)
            if (Param.Get(e, id) is { hasMaxLevel: true } param) param.SetMaxLevel(JobData.LimitLevel(param.maxLevel + Define.POTENTIAL_UP_LEVEL_LIMIT));
    }

    /// <summary>Takes in experience that has arrived. It's worth one level at most: what's left over counts at the next call, even if
    /// that brings no experience.</summary>
    /// <returns>Whether a level was reached.</returns>
    public static bool Learn(Entity e, int paramId, int exp)
    {
        if (IsMax(e, paramId)) return false;
        Parameter param = e.parameter[paramId];
        param.exp += exp;
        if (param.exp < param.maxExp) return false;
        Rise(e, paramId);
        return true;
    }

    /// <summary>Raises a parameter by a level. False, and its experience is lost, when potential can't rise any more.</summary>
    private static bool Rise(Entity e, int paramId)
    {
        if (paramId != Param.Potential) LevelUp(e, paramId);
        else if (!IsMax(e, paramId)) Awaken(e);
        else
        {
            e.parameter[paramId].exp = 0;
            return false;
        }
        return true;
    }

    /// <summary>Lets somebody awaken, and shows the scene for it.</summary>
    private static void Awaken(Entity e)
    {
        LevelUp(e, Param.Potential);
        RaiseLimits(e);
        if (IsMax(e, Param.Potential)) e.parameter[Param.Potential].exp = 0;
        apdat_.Push(SubForm.CreatePotentialUp(e, e.human.jobId, e.human.gender));
    }
}
