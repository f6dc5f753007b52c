namespace ext.util;

/// <summary>
/// Which changes of state a resident's work allows, as its <see cref="Occupation"/> says. Who switches a state for another reason doesn't ask.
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
}
