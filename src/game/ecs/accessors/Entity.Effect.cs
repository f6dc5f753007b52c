/*
 * Attaches effect state to an entity: AddEffect sets eight fields on a component from the static
 * spares, then stores it under ComponentType.Effect, where effect and hasEffect look.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<EffectComponent> effectComponents_ = ComponentSpares.Of<EffectComponent>();

    public EffectComponent effect => Get<EffectComponent>(ComponentType.Effect);

    public bool hasEffect => Holds(ComponentType.Effect);

    public Entity AddEffect(int type, int value1, int value2, bool depth, int frame, int maxFrame, Entity? parent, int scale)
    {
        EffectComponent component = effectComponents_.Take();
        component.type = type;
        component.value1 = value1;
        component.value2 = value2;
        // A bool here, unlike the int of the same name that AddDepth stores in its own component.
        component.depth = depth;
        component.frame = frame;
        component.maxFrame = maxFrame;
        component.parent = parent;
        component.scale = scale;
        return Add(ComponentType.Effect, component);
    }
}
