using data;
using lumet.tarn.ecs;

namespace ecs;

public sealed record SetSkillEventArgs(Entity Entity, SkillData SkillData);
