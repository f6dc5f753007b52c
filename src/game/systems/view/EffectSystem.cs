/*
 * Moves and ages the effect entities that have no depth component. An update steps each one by a
 * frame according to its type and then destroys those whose parent is gone. The same subset
 * answers searches by parent, which RemoveEffects builds on. EndWithCycle doesn't destroy anything
 * itself: it attaches a countdown that GarbageSystem runs down.
 */
using static ecs.EffectComponent;

namespace ecs;

/// <summary>Short marks over the world: numbers, words, icons of things gained. Those that are sorted by depth are drawn with the world itself.</summary>
public sealed partial class EffectSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    [NotSerialized] private readonly Subset subset_ = world.GetSubSet(Filter.And(ComponentType.Effect).Nor(ComponentType.Depth));
    [NotSerialized] private readonly List<Entity> removeEntities_ = [];

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        removeEntities_.Clear();
        foreach (Entity e in subset_)
        {
            // An effect without a parent stays. Doomed ones are only noted here, so that nothing
            // is destroyed while subset_ is being walked.
            if (e.effect.parent is { isDestroyed: true }) removeEntities_.Add(e);
            Step(e, e.effect);
        }
        world_.DestroyEntities(removeEntities_);
    }

    private static void Step(Entity e, EffectComponent effect)
    {
        switch (effect.type)
        {
            case TYPE_NORMAL:
                if (effect.depth) return;
                // A negative frame counts up to 0 before it starts to wrap. With maxFrame 4 it
                // then goes 0, 1, 2, 3, 0. A maxFrame of 0 counts on without end, which also keeps
                // the modulo from dividing by zero.
                effect.frame = effect.frame < 0 || effect.maxFrame == 0 ? effect.frame + 1 : (effect.frame + 1) % effect.maxFrame;
                return;
            case TYPE_TIME or TYPE_NUMBER:
                return;
            case TYPE_DAMAGE_NUM or TYPE_RECOVERY_NUM or TYPE_EQUIP_LEVEL_UP:
                e.position.y++;
                break;
            case TYPE_COLLECT_STAMINA:
            case var type when IsGetEffect(type):
                // The eased value is a step added to the height in each frame, whereas
                // TYPE_AROUND_EFFECT sets the height outright from the frame.
                e.position.y += Graph.Easing(5, 0, 10, effect.frame, 80);
                break;
            case TYPE_AROUND_EFFECT:
                e.position.y = 48 + Easing.BackOut(0, 37, 20, effect.frame);
                break;
        }
        // Types without a case above get here too; those that return have dealt with their frame
        // already.
        effect.frame++;
    }

    private static bool IsGetEffect(int type) =>
        type is TYPE_GET_POINT or TYPE_GET_EQUIP or TYPE_GET_FURNITURE or TYPE_GET_ITEM or TYPE_GET_VALUABLE or TYPE_GET_SKILL
        or TYPE_GET_JOB or TYPE_GET_COLLECTION;

    public Entity[] SearchEffects(Entity parent)
    {
        List<Entity> found = [];
        foreach (Entity e in subset_)
            if (e.effect.parent == parent) found.Add(e);
        return [.. found];
    }

    /// <summary>Ends a repeating effect when its animation next reaches the last frame.</summary>
    public static void EndWithCycle(Entity effect)
    {
        // With 10 frames and the animation at 3, rest is 6, so GarbageSystem destroys the effect
        // in its sixth update from now. Without a resource it's 0, which ends the effect at the
        // next one.
        int rest = apdat_.GetResourceManager(effect.seb.res) is { } resource ? resource.seb[effect.seb.id].GetMaxFrame() - effect.seb.frame - 1 : 0;
        if (effect.hasGarbage) effect.garbage.frame = rest;
        else effect.AddGarbage(rest);
    }

    // Offered, but not used by this game.

    public void RemoveEffects(Entity parent) => world_.DestroyEntities(SearchEffects(parent));
}
