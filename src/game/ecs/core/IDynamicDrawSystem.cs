namespace lumet.tarn.ecs;

/// <summary>Draws among the things of the world, sorted by depth.</summary>
public interface IDynamicDrawSystem
{
    bool NeedsDrawDynamic();

    void DrawDynamic(Graphics g);

    /// <summary>What must be read lies over the signs of all other systems, and idle talk under them.</summary>
    DrawTurn Turn => DrawTurn.Usual;
}

public enum DrawTurn
{
    First,
    Usual,
    Last,
}
