namespace ext.util;

/// <summary>Which changes of state a resident's work allows. Who switches a state for another reason doesn't ask.</summary>
public static class StateTable
{
    private const int Count = HumanComponent.STATE_DATING + 1;

    /// <summary>[from][to], 1 for an allowed change.</summary>
    public static readonly int[][] STATE_TABLE = MakeTable();

    public static bool CanChange(int srcState, int dstState) => STATE_TABLE[srcState][dstState] == 1;

    /// <summary>What the entity does now, always and next must all allow it.</summary>
    public static bool CanChange(Entity e, int state) =>
        CanChange(e.ai.state, state) && CanChange(e.ai.priorityState, state) && CanChange(e.ai.nextState, state);

    private static int[][] MakeTable()
    {
        int[][] table = new int[Count][];
        for (int from = 0; from < Count; from++)
        {
            table[from] = new int[Count];
            foreach (Range range in GetAllowed(from)) table[from].AsSpan(range).Fill(1);
        }
        return table;
    }

    private static Range[] GetAllowed(int from) => from switch
    {
        0 or 1 or (>= 32 and <= 37) => [0..Count],
        2 => [0..3, 7..8, 13..15, 21..22, 29..Count],
        3 => [0..1, 7..8, 13..15, 21..22, 29..31, 32..Count],
        4 or 6 or 8 => [0..1, 7..8, 13..15, 21..22, 29..Count],
        7 => [0..1, 30..38],
        31 => [0..1, 31..32, 36..Count],
        5 or 9 or 11 or (>= 15 and <= 20) or (>= 22 and <= 25) or 28 => [0..1, 36..37],
        _ => [0..1],
    };
}
