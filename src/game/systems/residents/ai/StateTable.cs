namespace ext.util;

/// <summary>
/// Tells whether people in one state can be called to another, as their <see cref="Occupation"/> says. <c>ChangeState</c> itself doesn't check this.
/// </summary>
public static class StateTable
{
    /// <summary>[from][to], 1 for an allowed change.</summary>
    public static readonly int[][] STATE_TABLE =
        Array.ConvertAll(Occupation.All, from => Array.ConvertAll(Occupation.All, to => from.MayBeLeftFor(to) ? 1 : 0));

    public static bool CanChange(int srcState, int dstState) => STATE_TABLE[srcState][dstState] == 1;

    /// <summary>The current state, the standing duty and the next state must all allow the change.</summary>
    public static bool CanChange(Entity e, int state) =>
        CanChange(e.ai.state, state) && CanChange(e.ai.priorityState, state) && CanChange(e.ai.nextState, state);

    /// <summary>Which of somebody's occupations keeps them from another one: the most urgent, the present one or the next. Null when none does.</summary>
    internal static string? FindHindrance(Entity e, int task)
    {
        foreach (int state in (ReadOnlySpan<int>)[e.ai.priorityState, e.ai.state, e.ai.nextState])
            if (!CanChange(state, task)) return HumanComponent.STATE_NAMES[state];
        return null;
    }
}
