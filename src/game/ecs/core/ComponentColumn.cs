/*
 * Gives passes over a subset a dense span of one kind of component. Set records changes by place,
 * and Span has the set pack them when next read.
 */
namespace lumet.tarn.ecs;

/// <summary>The components of one kind that a subset's members have, side by side in an array of their own.</summary>
internal abstract class ComponentColumn(int componentType)
{
    public int ComponentType => componentType;

    public abstract void Set(int place, IComponent? component);
}

internal sealed class ComponentColumn<T>(EntitySet entities) : ComponentColumn(ComponentFactory.TypeOf<T>()) where T : IComponent
{
    private T[] places_ = [];
    private T[] packed_ = [];
    private T[] copy_ = [];
    private bool isPacked_;

    public ReadOnlySpan<T> Span
    {
        get
        {
            // Packing waits until somebody reads, so many calls of Set in a row cost one packing.
            if (!isPacked_) packed_ = entities.Pack(places_, ref copy_);
            isPacked_ = true;
            return packed_.AsSpan(0, entities.Count);
        }
    }

    public override void Set(int place, IComponent? component)
    {
        // Grows to a power of two, at least 4: place 4 in an array of 4 gives 8.
        if (place >= places_.Length)
            Array.Resize(ref places_, Math.Max(4, (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)place + 1)));
        places_[place] = (component as T)!;
        isPacked_ = false;
    }
}
