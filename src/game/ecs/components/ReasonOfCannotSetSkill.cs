/*
 * Tells why a slot change was refused; None goes with success.
 */
namespace ecs;

public enum ReasonOfCannotSetSkill
{
    None,
    OutOfSlotRange,
    SkillDataIdDuplicated,
    SkillTypeDuplicated,
    JobGroupLimited,
    UsingForWork,
}
