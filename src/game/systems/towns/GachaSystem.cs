using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class GachaSystem(World world) : BaseSystem(world), IInitSystem, IDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public void Pause(bool pauseStatus) { }
}
