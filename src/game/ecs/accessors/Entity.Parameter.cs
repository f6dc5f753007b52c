/*
 * Attaches a parameter set and a list of extra entities to an entity, and takes them off again.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ParameterComponent> parameterComponents_ = new();

    public ParameterComponent parameter => Get<ParameterComponent>(ComponentType.Parameter);

    public bool hasParameter => Holds(ComponentType.Parameter);

    public Entity AddParameter(ParamSet paramSet, List<Entity>? extras)
    {
        ParameterComponent component = parameterComponents_.Take();
        component.paramSet = paramSet;
        // Null becomes a new empty list, so readers needn't check; a given list is shared with the
        // caller.
        component.extras = extras ?? [];
        return Add(ComponentType.Parameter, component);
    }

    public Entity RemoveParameter() => Remove(ComponentType.Parameter, parameterComponents_);
}
