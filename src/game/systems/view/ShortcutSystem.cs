using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class ShortcutSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }
}
