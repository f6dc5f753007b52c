/*
 * Attaches the animation component to an entity and gives access to it.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<AnimationComponent> animationComponents_ = ComponentSpares.Of<AnimationComponent>();

    public AnimationComponent animation => Get<AnimationComponent>(ComponentType.Animation);

    public bool hasAnimation => Holds(ComponentType.Animation);

    /// <summary>
    /// Both values are written on each call, so neither depends on what the component taken from
    /// the spares held before.
    /// </summary>
    public Entity AddAnimation(int rate, int backupBehavior)
    {
        AnimationComponent component = animationComponents_.Take();
        component.rate = rate;
        component.backupBehavior = backupBehavior;
        return Add(ComponentType.Animation, component);
    }
}
