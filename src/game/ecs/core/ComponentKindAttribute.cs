namespace ecs;

/// <summary>Registers a component class under its number in <see cref="ComponentType"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ComponentKindAttribute(int type) : Attribute
{
    public int Type => type;
}
