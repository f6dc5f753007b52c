using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class LightingSystem(World world) : BaseSystem(world), IInitSystem, IDrawSystem
{
    public void Init(World world) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }
}
