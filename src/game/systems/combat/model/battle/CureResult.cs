namespace model.battle;

/// <param name="Value">The hit points to give back.</param>
public readonly record struct CureResult<T>(T Healer, T Receiver, SkillData Skill, int Value);
