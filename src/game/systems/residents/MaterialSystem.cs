using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class MaterialSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public static Entity? SearchMaterial(World world, int xi, int yi, int paramId, bool excludeInvisible) => null;

    public static bool CanGather(World world, int xi, int yi) => false;

    public static bool CanGather(Entity? entity) => false;

    public static Entity? GetNature(Entity? chip) => null;

    public static bool HasNatureChild(Entity? chip) => false;

    public static bool IsNature(Entity? entity) => false;

    public static int GetParamId(Entity entity) => -1;
}
