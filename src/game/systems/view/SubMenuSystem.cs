using lumet.tarn.ecs;

namespace ecs;

public sealed partial class SubMenuSystem(World world) : BasePauseSystem(world), IInitSystem
{
    public void Init(World world) { }
}
