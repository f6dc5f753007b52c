using lumet.tarn.type;
using lumet.tarn.ecs;

namespace ecs;

public sealed partial class CellSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public delegate Location CalcCell(float x, float z, int stepX, int stepZ);

    public CalcCell? calcCell { get; set; }
}
