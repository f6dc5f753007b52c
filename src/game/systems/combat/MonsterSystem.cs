using lumet.tarn.ecs;

namespace ecs;

public sealed partial class MonsterSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }

    public int allyMonstersNum => 0;
}
