namespace data;

// What a skill costs and is worth to somebody.
public sealed partial class SkillData
{
    /// <summary>The higher the levels of a person's abilities, the more MP the skill takes.</summary>
    public int CalcUseMP(Entity user)
    {
        if (minMp == 0 && maxMp == 0) return 0;
        return user.hasMonster ? minMp : Graph.Easing(minMp, maxMp, 998, Param.AverageHumanParamLevels(user) - 1);
    }

    // Offered, but not used by this game.

    private const int OtherTrade = 1000;

    /// <summary>How good the skill is for this user, for choosing skills automatically.</summary>
    public int GetEvaluation(Entity user)
    {
        if (!user.hasHuman) return 0;
        int evaluation = Math.Clamp((5 - CalcUseMP(user)) * 100, 0, 5) + range * (value / 2);
        if (!IsForBattle) return evaluation;
        return user.human.job.category switch
        {
            JobData.CATEGORY_FIGHTER => evaluation + OtherTrade,
            JobData.CATEGORY_TRADER => evaluation - OtherTrade,
            _ => evaluation,
        };
    }
}
