namespace java.util;

/// <summary>A vector of objects of any type. One made from a typed vector is a view of the same elements.</summary>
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
