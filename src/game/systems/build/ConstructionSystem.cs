using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class ConstructionSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public void Pause(bool pauseStatus) { }
}
