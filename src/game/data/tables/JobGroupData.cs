namespace data;

/// <summary>Jobs whose people can wear the same equipment and use the same skills.</summary>
public sealed class JobGroupData : BaseData
{
    public const int EQUIPMENT_AFFINITY_IMPOSSIBLE = -1;
    public const int EQUIPMENT_AFFINITY_WEAK = 0;
    public const int EQUIPMENT_AFFINITY_NORMAL = 1;

    public const int FLAG_CAN_EQUIP_ATTACK_MAGIC_SKILL = 1;
    public const int FLAG_CAN_EQUIP_RECOVERY_MAGIC_SKILL = 2;
    public const int FLAG_CAN_EQUIP_ATTACK_SKILL = 4;
    public const int FLAG_CAN_SET_LOOKOUT = 8;
    public const int FLAG_CANNOT_SELECT_PARENT_JOB = 16;

    /// <summary>The job group that the list of residents names beside people who can't keep a lookout. Some other groups can do it, too.</summary>
    public const int GUARDS = 13;

    public string name { get; set; } = "";
    /// <summary>How well these people handle each type of equipment, as an EQUIPMENT_AFFINITY constant.</summary>
    public int[] equipAffinity { get; set; } = null!;

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        equipAffinity = row.GetIntArray()!;
        flag = row.GetInt();
    }
}
