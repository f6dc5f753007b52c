/*
 * Pairs the answer with its reason; Success is one shared value.
 */
namespace ecs;

public readonly record struct ResultOfSetSkill(bool Can, ReasonOfCannotSetSkill Reason)
{
    public static readonly ResultOfSetSkill Success = new(Can: true, ReasonOfCannotSetSkill.None);
}
