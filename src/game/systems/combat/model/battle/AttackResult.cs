namespace model.battle;

/// <summary>What came of a blow.</summary>
/// <param name="Skill">Null for a plain blow.</param>
public readonly record struct AttackResult<T>(T Attacker, T Receiver, bool Hit, bool Critical, int Damage, SkillData? Skill)
{
    public bool Miss => !Hit;
}
