namespace ecs;

// The ruler's ranks.
public sealed partial class RealmSystem
{
    /// <summary>
    /// Gives the ruler the job of the next rank. They begin it at its first level, but all that they have learnt before counts, so they rise at once.
    /// </summary>
    public static void RaiseKing(Entity king)
    {
        HumanComponent human = king.human;
        JobData old = human.job, job = Array.Find(Data.jobData, row => row is { group: 0 } && row.rank == old.rank + 1) ?? old;
        human.jobId = job.id;
        int potential = king.parameter[Param.Potential].level;
        foreach (int id in JobData.PARAM_IDS)
        {
            Parameter parameter = king.parameter[id];
            for (int level = 1; level < parameter.level; level++) parameter.exp += Data.expData[level].exp;
            parameter.maxExp = job.GetParamNeedExp(id, 1);
            parameter.SetLevel(1);
            parameter.SetMaxLevel(Math.Max(parameter.maxLevel, job.GetParamMaxLevel(id, potential - 1)));
            int initial = job.GetParamInitValue(id);
            if (job.ParamHasMaxValue(id)) parameter.SetMaxValue(initial);
            parameter.Set(initial, parameter.hasMaxValue ? parameter.maxValue : 0, force: true);
            while (parameter.expRate > 99 && parameter.level < parameter.maxLevel) ExpSystem.LevelUp(king, id);
        }
        ValuableSystem.AddBonuses(king.parameter.paramSet);
        foreach (int id in (ReadOnlySpan<int>)[Param.HP, Param.MP, Param.Energy]) Param.Full(king, id);
        if (job.slotsNum > old.slotsNum) king.skill.ExtendSlot(job.slotsNum - old.slotsNum, Define.MAX_SKILL_SLOT);
        (human.imgIds[1], human.imgIds[2], human.imgIds[4], human.imgIds[10]) =
            (job.imgBodys[human.gender], job.imgFoots[human.gender], job.imgHeads[human.gender], job.imgHands[human.gender]);
        AnimationSet.SetHumanImgs(king);
    }
}
