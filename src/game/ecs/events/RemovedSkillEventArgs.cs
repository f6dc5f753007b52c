/*
 * Carries the skill's data beside the entity, so handlers can tell which skill is meant.
 */
namespace ecs;

public sealed record RemovedSkillEventArgs(Entity Entity, SkillData SkillData);
