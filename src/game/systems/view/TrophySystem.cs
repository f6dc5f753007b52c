using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class TrophySystem(World world) : BaseSystem(world), IDrawSystem
{
    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }
}
