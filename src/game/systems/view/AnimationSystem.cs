/*
 * Advances the shared Seb frames of the loaded resource sets, then the frame that each animated
 * entity keeps in its own SebComponent. Pausing only clears the enabled flag, and Update still
 * runs: it then skips the shared frames and moves on just the entities whose modifyAnimation is of
 * type None.
 */
namespace ecs;

/// <summary>Shows the next frame of each animation: of those that all run in step, and of those that each have a frame of their own.</summary>
public sealed class AnimationSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    private const int ResourceSets = 37;

    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private readonly ResourceManager?[] resourceManagers_ = new ResourceManager?[ResourceSets];

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Seb, ComponentType.Animation));
        for (int i = 0; i < ResourceSets; i++) resourceManagers_[i] = apdat_.GetResourceManager(i);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <summary>Some animations go on while the world stands still.</summary>
    public bool NeedsUpdate(int frameCount) => true;

    public void Update(int frameCount)
    {
        if (enabled_)
            foreach (ResourceManager? resource in resourceManagers_)
                foreach (Seb seb in resource?.seb ?? []) seb.Frame();
        // Both spans and subset_.Span are read with the same index, so entry i must mean the same
        // entity in all three.
        ReadOnlySpan<SebComponent> sprites = subset_.Components<SebComponent>();
        ReadOnlySpan<AnimationComponent> animations = subset_.Components<AnimationComponent>();
        for (int i = 0; i < sprites.Length; i++)
            if (enabled_ || subset_.Span[i] is { hasModifyAnimation: true, modifyAnimation.type: ModifyAnimationComponent.Type.None })
                MoveOn(sprites[i], animations[i], i);
    }

    private void MoveOn(SebComponent sprite, AnimationComponent animation, int member)
    {
        if ((uint)sprite.res >= ResourceSets || resourceManagers_[sprite.res] is not { } resource || (uint)sprite.id >= (uint)resource.seb.Length) return;
        sprite.frame += animation.rate;
        int frames = resource.seb[sprite.id].GetMaxFrame();
        // Leaving on 0 frames also keeps the remainder below from dividing by zero. With 8 frames,
        // frame 7 and rate 2 give 9, which wraps to 1.
        if (sprite.frame < frames || frames == 0) return;
        sprite.frame %= frames;
        // −1 means that no behaviour waits. Otherwise the entity changes to it after one full run,
        // and the field is cleared so that this happens once.
        if (animation.backupBehavior is var behavior && behavior == -1) return;
        AnimationSet.ChangeAnimation(subset_.Span[member], behavior, playsOnce: false);
        animation.backupBehavior = -1;
    }
}
