/*
 * Attaches a colour to an entity and removes it again, using one shared set of spares for both.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ColorComponent> colorComponents_ = ComponentSpares.Of<ColorComponent>();

    public ColorComponent color => Get<ColorComponent>(ComponentType.Color);

    public bool hasColor => Holds(ComponentType.Color);

    /// <summary>
    /// The four channels are passed on as given, without clamping.
    /// </summary>
    public Entity AddColor(int r, int g, int b, int a)
    {
        ColorComponent component = colorComponents_.Take();
        component.r = r;
        component.g = g;
        component.b = b;
        component.a = a;
        return Add(ComponentType.Color, component);
    }

    /// <summary>
    /// The spares must be the ones that AddColor takes from.
    /// </summary>
    public Entity RemoveColor() => Remove(ComponentType.Color, colorComponents_);
}
