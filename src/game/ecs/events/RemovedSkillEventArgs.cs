using data;
using lumet.tarn.ecs;

namespace ecs;

public sealed record RemovedSkillEventArgs(Entity Entity, SkillData SkillData);
