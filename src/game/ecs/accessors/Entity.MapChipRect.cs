/*
 * Attaches a rectangle of map chips to an entity: a start index and a size, stored as given, so a
 * zero or negative size passes through.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<MapChipRectComponent> mapChipRectComponents_ = new();

    public MapChipRectComponent mapChipRect => Get<MapChipRectComponent>(ComponentType.MapChipRect);

    public bool hasMapChipRect => Holds(ComponentType.MapChipRect);

    public Entity AddMapChipRect(int xi, int yi, int width, int height)
    {
        MapChipRectComponent component = mapChipRectComponents_.Take();
        component.xi = xi;
        component.yi = yi;
        component.width = width;
        component.height = height;
        return Add(ComponentType.MapChipRect, component);
    }

    /// <summary>
    /// Passes Remove the same spares that AddMapChipRect takes from.
    /// </summary>
    public Entity RemoveMapChipRect() => Remove(ComponentType.MapChipRect, mapChipRectComponents_);
}
