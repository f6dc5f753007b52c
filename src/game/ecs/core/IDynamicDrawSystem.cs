namespace lumet.tarn.ecs;

/// <summary>Draws among the things of the world, sorted by depth.</summary>
public interface IDynamicDrawSystem
{
    bool NeedsDrawDynamic();

    void DrawDynamic(Graphics g);

    /// <summary>
    /// When the system draws. What must be read is drawn last, so that no other system's signs cover it; what may be covered, such as idle talk, is drawn
    /// first.
    /// </summary>
    DrawTurn Turn => DrawTurn.Usual;
}

public enum DrawTurn
{
    First,
    Usual,
    Last,
}
