using lumet.tarn.ecs;

namespace ecs;

/// <summary>Destroys what was made to last only for a while.</summary>
public sealed class GarbageSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    private readonly Subset subset_ = world.GetSubSet(ComponentType.Garbage);

    public void Init(World world)
    {
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        List<Entity>? finished = null;
        foreach (Entity e in subset_)
            if (--e.garbage.frame <= 0)
                (finished ??= []).Add(e);
        if (finished != null) world_.DestroyEntities(finished);
    }
}
