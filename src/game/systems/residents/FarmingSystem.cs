using lumet.tarn.ecs;

namespace ecs;

public sealed partial class FarmingSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public static void AttachWorker(Entity chipEntity, Entity workerEntity) { }

    public static void DetachWorker(Entity? chipEntity, Entity workerEntity) { }

    public static bool IsAvailableFarm(Entity entity) => false;

    public IEnumerable<Entity> SearchAvailableFarms(Entity town) => [];
}
