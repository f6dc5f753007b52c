using static ecs.HumanComponent;

namespace ext.util;

/// <summary>Which changes of state a resident's work allows. Who switches a state for another reason doesn't ask.</summary>
public static class StateTable
{
    private static readonly int Count = STATE_NAMES.Length;

    /// <summary>What calls people away from most of what they do at home.</summary>
    private static readonly int[] duties_ =
    [
        STATE_EXPLORE, STATE_LOOKOUT, STATE_TRANSPORT, STATE_MINING, STATE_RESEARCHING, STATE_CONQUERING, STATE_WASTELAND_RESTORING, STATE_SCOUTING,
        STATE_REPAIRING, STATE_USE_OUTDOOR_FACILITY, STATE_DELETE, STATE_SHOPPING, STATE_SURVEYING, STATE_COLLECTING, STATE_RAIDING, STATE_TALKING,
        STATE_DATING,
    ];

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
            foreach (int to in GetAllowed(from)) table[from][to] = 1;
        }
        return table;
    }

    private static IEnumerable<int> GetAllowed(int from) => from switch
    {
        STATE_THINKING or STATE_WANDER or STATE_WASTELAND_RESTORING or STATE_SCOUTING or STATE_REPAIRING or STATE_USE_OUTDOOR_FACILITY or STATE_DELETE
            or STATE_SHOPPING => Enumerable.Range(0, Count),
        STATE_GATHER => [STATE_THINKING, STATE_WANDER, STATE_GATHER, .. duties_, STATE_WELCOMING],
        STATE_LIFT => [STATE_THINKING, .. duties_],
        STATE_GO_HOME or STATE_SLEEP or STATE_GO_TOWN => [STATE_THINKING, .. duties_, STATE_WELCOMING],
        STATE_EXPLORE =>
        [
            STATE_THINKING, STATE_CONQUERING, STATE_WELCOMING, STATE_WASTELAND_RESTORING, STATE_SCOUTING, STATE_REPAIRING, STATE_USE_OUTDOOR_FACILITY,
            STATE_DELETE, STATE_SHOPPING,
        ],
        STATE_WELCOMING =>
        [
            STATE_THINKING, STATE_WELCOMING, STATE_DELETE, STATE_SHOPPING, STATE_SURVEYING, STATE_COLLECTING, STATE_RAIDING, STATE_TALKING, STATE_DATING,
        ],
        STATE_CRAFTING or STATE_BATTLE or STATE_CONSTRUCT or STATE_GO_GATE or STATE_VISIT_TOWN or STATE_RETURN_EXIT or STATE_SUPPLY_MATERIAL
            or STATE_DESTROYING or STATE_CATPTURE_ANIMAL or STATE_USE_FURNITURE or STATE_RECOVERY or STATE_FARMING or STATE_TREASURE_ANALYSING
            or STATE_BREEDING => [STATE_THINKING, STATE_DELETE],
        _ => [STATE_THINKING],
    };
}
