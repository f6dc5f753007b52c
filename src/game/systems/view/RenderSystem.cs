using lumet.tarn.ecs;

namespace ecs;

public sealed partial class RenderSystem(World world) : BaseSystem(world), IInitSystem, ILateUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsLateUpdate() => false;

    public void LateUpdate() { }

    public delegate int CalcDepth(float x, float y, float z, int xi, int yi, int mapWidth, int extraDepth, int add);

    public CalcDepth? calcDepth { get; set; }

    public ViewType viewType { get; set; }
}
