using game.gacha;
using model.resident;

namespace ecs;

// Children grow in the day-care centre, in real time, and wait there until they move into a town.
public sealed partial class FamilySystem
{
    private const int ChildGeneration = 2;

    public IEnumerable<Child> EnumerateAllChildren()
    {
        foreach (Family family in familyTable_.Values)
            if (family.BirthCount > 0)
                foreach (Child? child in family.Children ?? [])
                    if (child != null) yield return child;
    }

    public int CountAdultInDayCareCenter() =>
        EnumerateAllChildren().Count(child => child.IsInDayCareCenter && child.AgeGroup == Child.AGE_GROUP_ADULT);

    public static int CalcCostToGrownImmediately(Child child) =>
        Lib.CalcTimeShorteningCost((int)child.RemainingGrowthTimeSeconds, Define.CHILD_GROWTH_SKIP_COST_RATE);

    private void GrowChildren()
    {
        for (int i = 0; i < growingChildren_.Count;)
        {
            Child child = growingChildren_[i];
            if (child.State == Child.STATE_GROWING && child.RemainingGrowthTimeMillis >= 1)
            {
                i++;
                continue;
            }
            if (child.State == Child.STATE_GROWING) TellGrown(child);
            growingChildren_.RemoveAt(i);
        }
    }

    private void TellGrown(Child child)
    {
        child.State = Child.STATE_GROWN;
        InfoSystem.AddPopup(world_,
            Language.LT("<0> has grown up! See the <1>.", child.Name + "\t" + MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_DAY_CARE_CENTER)?.name));
    }

    internal static JobGroupData? GetJobGroup(Child child, int kind) =>
        child.JobGroupIds?[kind] is { } id and >= 0 && id < Data.jobGroupData.Length ? Data.jobGroupData[id] : null;

    internal static JobData? GetJob(Child child, int kind) => GetJobGroup(child, kind) is { } jobs ? SearchJob(jobs.id, child.JobRank) : null;

    /// <summary>
    /// Why the child can't take up a job, in the player's language; null when it can. Some jobs can't be handed down. If a parent has such a job, and the jobs
    /// of both parents make a third one, the child can only take the third.
    /// </summary>
    internal static string? FindHindrance(Child child, int kind)
    {
        if (GetJobGroup(child, kind) == null) return Language.LT("なし");
        if (kind != Child.JOB_GROUP_TYPE_PAIR && GetJob(child, Child.JOB_GROUP_TYPE_PAIR) != null)
        {
            if (IsBarred(kind)) return Language.LT("Isn't handed down");
            if (IsBarred(Child.JOB_GROUP_TYPE_FATHER) || IsBarred(Child.JOB_GROUP_TYPE_MOTHER)) return Language.LT("Only both together");
        }
        return GetJob(child, kind) == null ? Language.LT("Has no rank <0>", GachaPrize.RANK_ALPHABETS[child.JobRank]) : null;

        bool IsBarred(int parent) => GetJobGroup(child, parent)?.Check(JobGroupData.FLAG_CANNOT_SELECT_PARENT_JOB) == true;
    }

    /// <param name="jobGroupType">The index of one of the child's job groups: it decides which job the grown-up has.</param>
    public void GrowToAdult(Child child, int jobGroupType)
    {
        if (child.AgeGroup != Child.AGE_GROUP_CHILD || child.Entity.IsAlive()) return;
        JobData job = SearchJob(child.JobGroupIds![jobGroupType], child.JobRank)!;
        Entity human = world_.CreateHuman(
            0, 0, 0, Direction.UP, job.id, child.Gender, isDraft: true, initParamLevels: child.InitParamLevels[jobGroupType],
            initPotentialLevel: child.InitPotentialLevel);
        human.human.name = child.Name!;
        human.ai.bi[BKI.FAMILY_GENERATION] = ChildGeneration;
        human.ai.bi[BKI.FAMILY_ID] = child.FamilyId;
        int slots = Math.Min(CalcSkillSlotNum(child, job), Define.MAX_SKILL_SLOT);
        if (human.skill.maxSlotNum < slots)
            human.skill.ExtendSlot(slots - human.skill.maxSlotNum, Define.MAX_SKILL_SLOT);
        child.AgeGroup = Child.AGE_GROUP_ADULT;
        child.Entity = human;
        child.State = Child.STATE_WAITING;
        if (child.BabyBed.IsNullOrDestroyed()) return;
        child.BabyBed.seb.frame = 0;
        child.BabyBed.facility.FlagOff(FacilityComponent.FLAG_CHILD_GROWING);
        child.BabyBed = null;
    }

    /// <summary>Who has grown up and has a trade leaves the day-care centre for a town.</summary>
    public Entity MoveToTown(Child child, Entity town)
    {
        Entity draft = child.Entity!, resident = draft.Clone(world_, isDraft: false);
        (child.State, child.Entity) = (Child.STATE_LIVE_IN_TOWN, resident);
        draft.Destroy();
        TownSystem.AttachResident(world_, town, resident);
        return resident;
    }

    public int CalcSkillSlotNum(Child child, JobData childJob)
    {
        int affinity = GetAffinity(SearchJobPair(Data.jobData[child.Father!.JobId], Data.jobData[child.Mother!.JobId]));
        return childJob.slotsNum + affinity * (child.Father.SkillSlotNum + child.Mother.SkillSlotNum) / 100;
    }
}
