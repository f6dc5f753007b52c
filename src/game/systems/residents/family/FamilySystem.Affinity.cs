/*
 * Finds the table entry for two job groups and turns its affinity into a rank, which DateSystem
 * uses to choose its rates.
 */
using model.resident;

namespace ecs;

// How well the job groups of two people go together.
public sealed partial class FamilySystem
{
    /// <summary>
    /// Also the lower bound in ConvertAffinityToRank, so jobs without an entry get rank 1.
    /// </summary>
    private const int DefaultAffinity = 50;

    /// <summary>
    /// An entry matches in either order of the groups. A missing group gives null, which
    /// GetAffinity turns into the default.
    /// </summary>
    public static JobPairData? SearchJobPair(JobGroupData? group1, JobGroupData? group2) =>
        group1 == null || group2 == null ? null : Array.Find(
            Data.jobPairData, pair => pair != null && ((pair.group1 == group1.id && pair.group2 == group2.id)
                || (pair.group1 == group2.id && pair.group2 == group1.id)));

    public static JobPairData? SearchJobPair(JobData job1, JobData job2) => SearchJobPair(job1.jobGroup, job2.jobGroup);

    public static JobPairData? SearchJobPair(Couple couple) =>
        couple.Resident1.IsAlive() && couple.Resident2.IsAlive()
            ? SearchJobPair(couple.Resident1.human.jobGroup, couple.Resident2.human.jobGroup)
            : null;

    /// <summary>From 50 to 100.</summary>
    public static int GetAffinity(JobPairData? pair) => pair?.affinity ?? DefaultAffinity;

    /// <summary>From 1 to 5.</summary>
    public static int ConvertAffinityToRank(int affinity) => Math.Clamp((Math.Clamp(affinity, 50, 100) - 50) / 10, 1, 5);
}
