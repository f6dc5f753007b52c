namespace lumet.tarn.ecs;

/// <summary>Draws over the world, in its order on the screen.</summary>
public interface IDrawSystem
{
    bool NeedsDraw();

    void Draw(Graphics g);
}
