/*
 * Counts down the frames left to entities with a garbage component, and destroys them after the
 * walk over the subset, so that it isn't changed meanwhile.
 */
namespace ecs;

/// <summary>Destroys what was made to last only for a while.</summary>
public sealed class GarbageSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    [NotSerialized] private readonly Subset subset_ = world.GetSubSet(ComponentType.Garbage);
    private readonly List<Entity> finished_ = [];

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        finished_.Clear();
        // A count of 3 ends in the third update, 1 or 0 in the next.
        foreach (Entity e in subset_)
            if (--e.garbage.frame <= 0) finished_.Add(e);
        foreach (Entity e in finished_) e.Destroy();
    }
}
