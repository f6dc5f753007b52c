/*
 * Attaches the area component to an entity, with its data id, state and powId, and gives access to
 * it.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<AreaComponent> areaComponents_ = new();

    public AreaComponent area => Get<AreaComponent>(ComponentType.Area);

    /// <summary>
    /// powId is a long, unlike the two int arguments before it.
    /// </summary>
    public Entity AddArea(int dataId, int state, long powId)
    {
        AreaComponent component = areaComponents_.Take();
        component.dataId = dataId;
        component.state = state;
        component.powId = powId;
        return Add(ComponentType.Area, component);
    }

    // Offered, but not used by this game.

    public bool hasArea => Holds(ComponentType.Area);
}
