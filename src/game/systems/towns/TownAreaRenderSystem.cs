using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class TownAreaRenderSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void DrawArea(Graphics g, int xi, int yi, int width, int height, int stepX, int stepZ) { }

    public Entity? CreateStaffSettingButton(Entity facility) => null;
}
