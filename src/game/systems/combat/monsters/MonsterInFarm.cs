namespace ecs;

/// <summary>An ally monster kept outside the map, under the id that it had there.</summary>
public readonly record struct MonsterInFarm(
    long entityId, MonsterComponent monsterCmp, ParameterComponent parameterCmp, SkillComponent? skillCmp);
