namespace lumet.tarn.ecs;

/// <summary>Draws over the world. Systems do that in the order of the world's list.</summary>
public interface IDrawSystem
{
    bool NeedsDraw();

    void Draw(Graphics g);
}
