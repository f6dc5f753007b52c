namespace model.skill;

/// <summary>Whom a skill is aimed at.</summary>
public readonly record struct SkillTarget(Entity? Target, SkillInfo Info)
{
    public static readonly SkillTarget Null = new(null, SkillInfo.Null);

    public bool IsNull => Info.DataId == -1;
}
