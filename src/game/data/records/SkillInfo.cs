namespace model.skill;

/// <summary>A skill with how readily it is used.</summary>
public readonly record struct SkillInfo(int DataId, int InvocationLevel)
{
    public static readonly SkillInfo Null = new(DataId: -1, skill.InvocationLevel.Normal);

    public SkillData Data => global::data.Data.skillData[DataId];

    // Offered, but not used by this game.

    public bool IsNull => DataId == -1;
}
