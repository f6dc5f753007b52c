namespace lumet.tarn.ecs;

/// <summary>Draws among the things of the world, sorted by depth.</summary>
public interface IDynamicDrawSystem
{
    bool NeedsDrawDynamic();

    void DrawDynamic(Graphics g);

    /// <summary>
    /// When the system draws, compared with the others: last for what must be read, so that it lies over the signs that
    /// those draw, and first for idle talk.
    /// </summary>
    DrawTurn Turn => DrawTurn.Usual;
}

public enum DrawTurn
{
    First,
    Usual,
    Last,
}
