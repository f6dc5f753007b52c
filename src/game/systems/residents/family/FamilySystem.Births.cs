using model.resident;

namespace ecs;

// Births, and what the parents give their children.
public sealed partial class FamilySystem
{
    /// <summary>The child's job rank by the father's and the mother's.</summary>
    private static readonly int[][] ChildRanks =
    [
        [0, 0, 0, 0, 0, 0, 0],
        [0, 0, 0, 0, 0, 0, 0],
        [0, 0, 3, 3, 3, 4, 4],
        [0, 0, 3, 4, 4, 4, 5],
        [0, 0, 3, 4, 5, 5, 5],
        [0, 0, 4, 4, 5, 6, 6],
        [0, 0, 4, 5, 5, 6, 6],
    ];

    /// <summary>One child at a time: the next may come when the first has grown up.</summary>
    public static bool CanGiveBirth(Family family)
    {
        if (family.Couple is not { } couple || couple.Resident1.IsNullOrDestroyed() || couple.Resident2.IsNullOrDestroyed())
            return false;
        if (Array.Exists(family.Children ?? [], child => child?.AgeGroup == Child.AGE_GROUP_CHILD)) return false;
        return couple.FriendlyValue >= GetValueForNextBirth(family);
    }

    /// <summary>The friendliness that parents need for their next child; null when there will be no more children.</summary>
    internal static int? GetValueForNextBirth(Family family) => family.BirthCount switch
    {
        0 => REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH,
        1 => REQUIRED_FRIENDLY_VALUE_FOR_SECOND_BIRTH,
        _ => null,
    };

    /// <summary>Who could have a child now, and the cradle at home if there's one.</summary>
    internal IEnumerable<(Family Family, Entity? Cradle)> EnumerateExpecting() => familyTable_.Values
        .Where(family => CanGiveBirth(family) && family.Father!.resident.land is { isDestroyed: false })
        .Select(family => (family, family.Father!.resident.land!.land.furnitures.Find(e => e is { isDestroyed: false, hasMapChip: true }
            && e.mapChip.data.category == MapChipData.CATEGORY_BABY_BED)));

    /// <summary>Parents who only lack the cradle.</summary>
    public Family? FindFamilyWithoutCradle() => EnumerateExpecting().FirstOrDefault(pair => pair.Cradle == null).Family;

    public void GiveBirth(Family family)
    {
        if (!CanGiveBirth(family)) return;
        Entity father = family.Father!, mother = family.Mother!;
        int rank = CalcChildRank(family);
        int potential = CalcChildInitPotential(family);
        int affinity = GetAffinity(SearchJobPair(father.human.job, mother.human.job));
        JobData?[] jobs = [father.human.job, mother.human.job, SearchPairJobForChild(family, rank)];
        var child = new Child(family.Id, rank)
        {
            Gender = Random.Rand(2),
            Father = CreateParent(father),
            Mother = CreateParent(mother),
            JobGroupIds = Array.ConvertAll(jobs, job => job?.GetJobGroup()?.id ?? -1),
            InitPotentialLevel = potential + 1,
            GrowthFinishTimeMillis = AppData.GetTimeMillis() + Lib.ConvertHourToMillis(Define.CHILD_GROWTH_REQUIRED_TIMES[rank]),
            InitParamLevels = Array.ConvertAll(jobs, job => EnumerateChildInitParamLevels(job, potential, affinity).ToArray()),
        };
        growingChildren_.Add(child);
        family.Children![family.BirthCount++] = child;
        apdat_.save.ints![AppData.SAVEI_BIRTHS_TOTAL_NUM]++;
        LayInBed(child, father);
        apdat_.Save();
        apdat_.Push(SubForm.CreateHumanBorn(family, child)!);
    }

    private static Parent CreateParent(Entity parent) =>
        new(parent.human.name, parent.human.jobId, parent.skill.maxSlotNum, parent);

    private static void LayInBed(Child child, Entity father)
    {
        Entity? bed = AISystem.SearchInLand(father.resident.land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_BABY_BED);
        if (bed.IsNullOrDestroyed()) return;
        bed.seb.frame = 1;
        bed.facility.FlagOn(FacilityComponent.FLAG_CHILD_GROWING);
        child.BabyBed = bed;
    }

    public static int CalcChildRank(Family family) =>
        Math.Clamp(ChildRanks[family.Father!.human.job.jobRank][family.Mother!.human.job.jobRank], 2, 6);

    /// <summary>The potential with which a child is born. It's higher if both parents have the same high job rank.</summary>
    public static int CalcChildInitPotential(Family family)
    {
        JobData father = family.Father!.human.job, mother = family.Mother!.human.job;
        int bonus = father.jobRank == mother.jobRank && father.jobRank >= 2 ? father.jobRank - 3 : -2;
        return GetAffinity(SearchJobPair(father, mother)) * (bonus + GetPotentialLevel(family.Father) + GetPotentialLevel(family.Mother)) / 100;
    }

    private static int GetPotentialLevel(Entity parent) => parent.parameter[Param.Potential].level;

    /// <summary>The job to which the parents' two jobs lead together. Null when they lead to none.</summary>
    public static JobData? SearchPairJobForChild(Family family, int rank) =>
        SearchJobPair(family.Father!.human.job, family.Mother!.human.job) is { resultGroup: not -1 } pair
            ? SearchJob(pair.resultGroup, rank)
            : null;

    /// <summary>For each ability the id, the level and the highest level.</summary>
    public IEnumerable<int[]> EnumerateChildInitParamLevels(JobData? job, int potential, int affinity)
    {
        if (job == null) yield break;
        foreach (int id in JobData.PARAM_IDS)
        {
            int limit = job.GetParamMaxLevel(id, potential);
            int talent = Random.Rand(2 * affinity, 400) / 5;
            int level = talent * limit / 100 * Random.Rand(80, 120) / 100;
            yield return [id, Math.Max(Math.Min(level, limit), 1), limit];
        }
    }

    internal static JobData? SearchJob(int group, int rank) =>
        Array.Find(Data.jobData, job => job != null && job.group == group && job.jobRank == rank);
}
