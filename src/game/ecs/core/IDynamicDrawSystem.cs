namespace lumet.tarn.ecs;

/// <summary>Draws among the things of the world, sorted by depth.</summary>
public interface IDynamicDrawSystem
{
    bool NeedsDrawDynamic();

    void DrawDynamic(Graphics g);

    /// <summary>
    /// Whether the system draws before or after the others: last what must be read, so that no other system's signs cover it, and
    /// first what may be covered, such as idle talk.
    /// </summary>
    DrawTurn Turn => DrawTurn.Usual;
}

public enum DrawTurn
{
    First,
    Usual,
    Last,
}
