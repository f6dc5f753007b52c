/*
 * Pairs an entity with skill data, the same shape as RemovedSkillEventArgs.
 */
namespace ecs;

public sealed record SetSkillEventArgs(Entity Entity, SkillData SkillData);
