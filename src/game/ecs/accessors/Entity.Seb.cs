/*
 * Attaches a seb component to an entity, built from a resource, an id, a frame and a choice of
 * layer.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<SebComponent> sebComponents_ = ComponentSpares.Of<SebComponent>();

    public SebComponent seb => Get<SebComponent>(ComponentType.Seb);

    public bool hasSeb => Holds(ComponentType.Seb);

    /// <param name="layer">The one layer to draw; -1 for all.</param>
    public Entity AddSeb(int res, int id, int frame, int layer)
    {
        SebComponent component = sebComponents_.Take();
        component.res = res;
        component.id = id;
        component.frame = frame;
        // The layer goes through SetOnly, not a plain field, and -1 is passed on like any other
        // number.
        component.SetOnly(layer);
        return Add(ComponentType.Seb, component);
    }
}
