namespace data;

/// <summary>A kind of building on a land plot: a dwelling or a shop.</summary>
public sealed partial class HouseData : BaseData
{
    /// <summary>Baby beds per size of the plot.</summary>
    public static readonly int[] MAX_BABYBED_PLACEMENT_NUMS = [1, 1, 1, 1];

    /// <summary>The <see cref="costs"/> above 0, in the form in which they are paid.</summary>
    public List<Cost> Costs { get; set; } = [];

    /// <summary>Whether it's outside the opening hours: then nobody comes in.</summary>
    public bool isClosed => apdat_.GetHour() < openingHour || isPastClosing;

    /// <summary>Whether closing time has passed: then clerks leave the till, and guests no longer wait for them.</summary>
    public bool isPastClosing => apdat_.GetHour() >= closingHour;

    /// <summary>Whether somebody with the job may live or work here.</summary>
    public bool CheckJob(JobData job) =>
        (jobGroup == -1 || jobGroup == job.group)
        && (jobCategory == -1 || jobCategory == job.category)
        && (jobRank == -1 || job.rank >= jobRank);

    public override void NewGame()
    {
        if (!Check(FLAG_HIDE)) Find(true);
        Costs = [];
        for (int i = 0; i < costs.Length; i++)
            if (costs[i] > 0) Costs.Add(new Cost(costs[i], i, 0));
    }
}
