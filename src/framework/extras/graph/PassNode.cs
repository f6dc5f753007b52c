namespace lumet.tarn.graph;

/// <summary>What <see cref="PassFinder"/> knows of a cell.</summary>
public class PassNode
{
    public const sbyte FLAG_FIX = 1;
    public const sbyte FLAG_QUEUE = 2;
    public const sbyte FLAG_GOAL = 4;
    public const sbyte FLAG_GOAL_GROUP = 8;

    public int Cost;
    /// <summary>The cost of the way to this cell plus the estimated cost of the way from here to the goal.</summary>
    public int Hcost;
    public short Xi, Yi;
    public short Dist;
    public PassNode? From;
    public sbyte Flag;

    public PassNode()
    {
    }

    public PassNode(int xi, int yi)
    {
        (Xi, Yi) = ((short)xi, (short)yi);
        Reset();
    }

    public bool IsFix => (Flag & FLAG_FIX) != 0;
    public bool IsQueue => (Flag & FLAG_QUEUE) != 0;
    public bool IsGoal => (Flag & FLAG_GOAL) != 0;
    public bool IsGoalGroup => (Flag & FLAG_GOAL_GROUP) != 0;

    public void Reset()
    {
        Cost = Hcost = int.MaxValue;
        Dist = 0;
        From = null;
        Flag = 0;
    }

    public PassNode Clone() => (PassNode)MemberwiseClone();
}
