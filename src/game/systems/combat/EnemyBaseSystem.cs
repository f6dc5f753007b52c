using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class EnemyBaseSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public int dungeonsCount => 0;
}
