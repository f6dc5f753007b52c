namespace lumet.tarn.ecs;

/// <summary>
/// A filter over the kinds of component that an entity holds. And, Or and Nor each set one of its three lists anew, and answer the same filter.
/// </summary>
public interface IComponentFilter : IFilter
{
    IComponentFilter And(params int[] componentTypes);

    IComponentFilter Or(params int[] componentTypes);

    IComponentFilter Nor(params int[] componentTypes);
}
