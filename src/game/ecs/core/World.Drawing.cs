/*
 * Passes both drawing calls on to the system manager, or does nothing while the world is inactive.
 */
namespace lumet.tarn.ecs;

public sealed partial class World
{
    public void Draw(Graphics g)
    {
        if (Active) systemManager_.Draw(g);
    }

    public void DynamicDraw(Graphics g)
    {
        if (Active) systemManager_.DynamicDraw(g);
    }
}
