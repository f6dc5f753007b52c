/*
 * Searches the equipment, job, pairing and name tables for gaps that would leave a person without
 * something. Check runs six groups of tests that don't depend on each other; many ask through Any
 * whether at least one row fits. CheckKing and CheckChildren share CheckRanks, which wants a job
 * of each child rank in a group, and CheckChildren leaves group 0 to CheckKing.
 */
using data;

namespace content.check.rules;

/// <summary>Every person can be born, dressed, employed and grow up.</summary>
internal sealed class PeopleRules(TableSet tables)
{
    /// <summary>
    /// The upper end also limits the rank of any job in CheckStart, so raising it both allows
    /// higher ranks and demands them of the groups that CheckRanks tests.
    /// </summary>
    private const int LowestChildRank = 2, HighestChildRank = 6;

    private static readonly int[] wornTypes_ = [EquipData.TYPE_SHIELD, EquipData.TYPE_BODY, EquipData.TYPE_HEAD, EquipData.TYPE_ACCESSORY];

    /// <summary>People find their tools by these flags, so the tables must have a tool for each.</summary>
    private static readonly int[] toolFlags_ =
    [
        EquipData.FLAG_BUILD, EquipData.FLAG_TORCH, EquipData.FLAG_FISHING_ROD, EquipData.FLAG_FISHING_NET,
        EquipData.FLAG_WASTELAND_RESTORING, EquipData.FLAG_BUTTERFLY_NET,
    ];

    public static void Check(TableSet tables)
    {
        var rules = new PeopleRules(tables);
        rules.CheckEquipment();
        rules.CheckKing();
        rules.CheckStart();
        rules.CheckChildren();
        rules.CheckGuests();
        rules.CheckNames();
    }

    private void CheckEquipment()
    {
        // Weapons are told by their category and worn pieces by their type, so CheckSlot takes the
        // test as a predicate.
        CheckSlot("weapon", row => row.category == EquipData.CATEGORY_WEAPON);
        foreach (int type in wornTypes_) CheckSlot($"piece of type {type}", row => row.type == type);
        foreach (int flag in toolFlags_)
            if (!Any<EquipData>(row => row.Check(flag)))
                tables.Fail<EquipData>($"There is no tool with the flag 0x{flag:x}.");
        foreach (EquipData row in TableSet.Rows<EquipData>())
            if (row.Check(EquipData.FLAG_PROJECTILE) && row.type is not (EquipData.TYPE_GUN or EquipData.TYPE_BOW))
                tables.Fail(row, nameof(row.flag), "Only guns and bows shoot.");
        foreach (int flag in new[] { SkillData.FLAG_FOR_BOW_NORMAL_ATTACK, SkillData.FLAG_FOR_GUN_NORMAL_ATTACK })
            if (TableSet.Rows<SkillData>().Count(row => row.Check(flag)) != 1)
                tables.Fail<SkillData>($"One skill must be the plain shot with the flag 0x{flag:x}.");
    }

    private void CheckSlot(string what, Predicate<EquipData> fits)
    {
        // One row has to have both flags; a piece with the first and another with the second don't
        // make up for each other. The empty piece below may be a different row.
        if (!Any<EquipData>(row => fits(row) && row.Check(EquipData.FLAG_INIT_EQUIP) && row.Check(EquipData.FLAG_INIT_FIND)))
            tables.Fail<EquipData>($"New people need a {what} with the flags 0x20 and 0x100.");
        if (!Any<EquipData>(row => fits(row) && row.Check(EquipData.FLAG_EMPTY)))
            tables.Fail<EquipData>($"There is no empty {what} (flag 0x1).");
    }

    private void CheckKing()
    {
        // A missing row 0 gives null, which doesn't match the pattern either and gets the same
        // failure.
        if (TableSet.Find<JobData>(0) is not { isKing: true, group: 0, type: JobData.TYPE_RESIDENT })
            tables.Fail<JobData>("Row 0 must be the player's king: type 0, group 0, flag 0x2.");
        CheckRanks(0, "The crown");
    }

    private void CheckStart()
    {
        if (TableSet.Rows<JobData>().Count(row => row is { type: JobData.TYPE_RESIDENT, group: > 0, initRecruitChancesNum: > 0 }
            && row.Check(JobData.FLAG_INIT_FIND) && !row.Check(JobData.FLAG_UNRELEASED)) < 2)
            tables.Fail<JobData>("Two jobs at least must be known and have recruit chances from the start.");
        foreach (JobData row in TableSet.Rows<JobData>())
        {
            if (row.jobRank is < 0 or > HighestChildRank)
                tables.Fail(row, nameof(row.jobRank), "Ranks go from 0 to 6.");
            // The pattern covers null as well as an empty list. Jobs without a sale count may
            // leave the condition out.
            if (row.saleCount > 0 && row.saleCond is not { Length: > 0 })
                tables.Fail(row, nameof(row.saleCond), "An empty list counts as never: the job would never be sold.");
        }
    }

    private void CheckChildren()
    {
        HashSet<int> results = [.. TableSet.Rows<JobPairData>().Select(row => row.resultGroup)];
        // A group is tested if a pair results in it or if it lacks the flag. One that has the flag
        // and is no pair's result may have gaps in its ranks.
        foreach (JobGroupData group in TableSet.Rows<JobGroupData>())
            if (group.id != 0 && (results.Contains(group.id) || !group.Check(JobGroupData.FLAG_CANNOT_SELECT_PARENT_JOB)))
                CheckRanks(group.id, "Children may join it, so it");
        var pairs = new HashSet<(int, int)>();
        // A pair is stored with the smaller number first, so a row for 5 and 2 meets an earlier
        // one for 2 and 5, and Add returns false.
        foreach (JobPairData row in TableSet.Rows<JobPairData>())
            if (!pairs.Add((Math.Min(row.group1, row.group2), Math.Max(row.group1, row.group2))))
                tables.Fail(row, nameof(row.group1), $"The groups {row.group1} and {row.group2} are paired twice.");
        // Only groups with at least one resident job can provide a parent, so the others need no
        // pairs.
        int[] parents = [.. TableSet.Rows<JobGroupData>().Select(row => row.id)
            .Where(id => Any<JobData>(job => job.group == id && job.type == JobData.TYPE_RESIDENT))];
        // The condition group1 <= group2 matches the order in which pairs are stored, and visits
        // each pair once. The parents 1 and 2 need three rows: 1 with 1, 1 with 2, and 2 with 2.
        foreach (int group1 in parents)
            foreach (int group2 in parents)
                if (group1 <= group2 && !pairs.Contains((group1, group2)))
                    tables.Fail<JobPairData>($"There is no row for the groups {group1} and {group2}.");
    }

    private void CheckRanks(int group, string who)
    {
        for (int rank = LowestChildRank; rank <= HighestChildRank; rank++)
            if (!Any<JobData>(row => row.group == group && row.jobRank == rank))
                tables.Fail<JobGroupData>($"Group {group} has no job of rank {rank}. {who} needs one of each rank from 2 to 6.");
    }

    private void CheckGuests()
    {
        const int airship = JobData.FLAG_AIRSHIP_ONLY | JobData.FLAG_HAS_SILVER_COIN;
        if (!Any<JobData>(row => row.type == JobData.TYPE_TOURIST && !row.Check(airship)))
            tables.Fail<JobData>("No tourist comes by ship (type 3 without the flags 0x100 and 0x200).");
        if (!Any<JobData>(row => row.type == JobData.TYPE_TOURIST && row.Check(airship)))
            tables.Fail<JobData>("No tourist comes by airship (type 3 with the flag 0x100 or 0x200).");
    }

    private void CheckNames()
    {
        // Leaving out the names for women only shows what men can be given, and the other way
        // round. A name with neither flag serves both, so four tests cover first and last names.
        foreach (int other in new[] { NameData.FLAG_WOMAN_ONLY, NameData.FLAG_MAN_ONLY })
            foreach (int part in new[] { NameData.FLAG_LAST_NAME, NameData.FLAG_FIRST_NAME })
                if (!Any<NameData>(row => !row.Check(other) && row.Check(part)))
                    tables.Fail<NameData>($"There is no name with the flag {part} but without {other}.");
        // A first name is either whole or joined from two parts, and the longer way counts. With 6
        // letters for the last name, 5 for a whole first name, and parts of 4 and 3, it's 6 + 1 +
        // max(5, 4 + 3) = 14. The flags for men and women are ignored, so the result may exceed
        // what one person can get.
        int longest = GetLongest(NameData.FLAG_LAST_NAME, 0, 0) + 1 + Math.Max(
            GetLongest(NameData.FLAG_FIRST_NAME, 0, NameData.FLAG_RANDOM_FOWARD | NameData.FLAG_RANDOM_BACK),
            GetLongest(NameData.FLAG_FIRST_NAME, NameData.FLAG_RANDOM_FOWARD, 0) + GetLongest(NameData.FLAG_FIRST_NAME, NameData.FLAG_RANDOM_BACK, 0));
        if (longest > NameData.MAX_LENGTH)
            tables.Fail<NameData>($"The longest name has {longest} letters; {NameData.MAX_LENGTH} fit.");
    }

    /// <summary>
    /// A zero in "with" asks for no further flag. DefaultIfEmpty gives 0 when no name fits, where
    /// Max alone would throw.
    /// </summary>
    private static int GetLongest(int part, int with, int without) =>
        TableSet.Rows<NameData>().Where(row => row.Check(part) && (with == 0 || row.Check(with)) && !row.Check(without))
            .Select(row => row.name.Length).DefaultIfEmpty().Max();

    private static bool Any<T>(Func<T, bool> match) where T : BaseData, new() => TableSet.Rows<T>().Any(match);
}
