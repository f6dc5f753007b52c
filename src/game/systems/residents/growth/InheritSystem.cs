namespace ecs;

/// <summary>Veterans who have left the realm and pass on what they learnt. They belong to no world, so they're saved here.</summary>
public sealed partial class InheritSystem(World world) : BaseSystem(world)
{
    private List<Entity> masterHumans_ = [];

    public IReadOnlyList<Entity> masterHumans => masterHumans_;

    public static int GetMaxMasterHuman() => Define.MASTER_HUMAN_MAX_DEFAULT;

    /// <summary>What keeps somebody from becoming a master. Null when nothing does.</summary>
    internal static string? FindHindrance(Entity human) => !AISystem.CanRemoveResident(human) ? Occupation.NameWork(human)
        : human.human.job.isKing ? "Wrong job"
        : JobData.PARAM_IDS.Any(id => Param.Get(human, id)?.level >= Define.INHERIT_COND_LEVEL) ? null : "Not skilled enough";

    /// <param name="entity">Must be a draft, which is an entity that no system knows: masters belong to no world.</param>
    public void AddMasterList(Entity entity)
    {
        if (masterHumans_.Count >= GetMaxMasterHuman()) return;
        entity.human.FlagOn(HumanComponent.FLAG_MASTER);
        Param.SetValue(entity, Param.Life, value: -1, force: true);
        entity.ai.bi[BKI.INHERIT_COUNT] = Define.MASTER_HUMAN_INHERIT_COUNT;
        masterHumans_.Add(entity);
    }

    internal static bool CanLearn(Entity pupil) => Param.GetValue(pupil, Param.InhertNum) < Define.INHERIT_LIMIT_COUNT;

    /// <summary>One lesson: the pupil gets a part of all that the master ever learnt.</summary>
    public void ExecuteInherit(Entity master, Entity pupil)
    {
        int rate = Define.INHERIT_EXP_BONUS_VALUE + (master.human.jobId == pupil.human.jobId ? Define.INHERIT_JOB_BONUS_VALUE : 0);
        foreach (int id in JobData.PARAM_IDS)
        {
            Parameter learnt = master.parameter[id], learning = pupil.parameter[id];
            long total = learnt.exp;
            for (int level = 1; level < learnt.level; level++) total += master.human.job.GetParamNeedExp(id, level);
            learning.exp = (int)Math.Min(learning.exp + Math.Max(total * rate / 100, 0), int.MaxValue);
            while (learning.expRate > 99) ExpSystem.LevelUp(pupil, id);
        }
        Param.AddValue(pupil, Param.InhertNum, 1);
        if (--master.ai.bi[BKI.INHERIT_COUNT] < 1) RemoveMasterList(master);
    }

    public void RemoveMasterList(Entity? entity)
    {
        masterHumans_.Remove(entity!);
        entity?.Destroy();
    }

    /// <summary>Lets those masters go who have nothing left to teach.</summary>
    public void CheckAndRemoveMasterList()
    {
        foreach (Entity? master in masterHumans_.ToArray())
            if (master.IsNullOrDestroyed() || master.ai.bi.Get(BKI.INHERIT_COUNT, 0) < 1) RemoveMasterList(master);
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        EntityUtil.SerializeEntityList(stream, masterHumans_);
    }

    /// <summary>Reads past the masters' ids, which lead nowhere, as masters belong to no world. <see cref="DeserializeExtra"/> reads them whole.</summary>
    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        EntityUtil.DeserializeEntityList(stream);
    }

    public override void SerializeExtra(OutputStream stream) => EntityUtil.WriteDrafts(stream, masterHumans_);

    public override void DeserializeExtra(InputStream stream) => masterHumans_ = EntityUtil.ReadDrafts(stream, world_);
}
