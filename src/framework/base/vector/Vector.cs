namespace java.util;

/// <summary>A vector of anything, or a view of a typed one.</summary>
public class Vector : Vector<object?>
{
    public Vector()
    {
    }

    public Vector(int initialCapacity) : base(initialCapacity)
    {
    }

    public Vector(int initialCapacity, int capacityIncrement) : base(initialCapacity, capacityIncrement)
    {
    }

    internal Vector(List<object?> shared) : base(shared)
    {
    }
}
