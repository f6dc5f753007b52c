/*
 * Attaches a position, its offset and an optional parent entity to an entity, and takes them off
 * again.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<PositionComponent> positionComponents_ = ComponentSpares.Of<PositionComponent>();

    /// <summary>
    /// Reads the position_ field directly instead of calling Get. The ! only quiets the compiler,
    /// so a null field comes out as null; check hasPosition first.
    /// </summary>
    public PositionComponent position => position_!;

    public bool hasPosition => Holds(ComponentType.Position);

    public Entity AddPosition(float x, float y, float z, float offsetX = 0, float offsetY = 0, float offsetZ = 0, Entity? parent = null)
    {
        PositionComponent component = positionComponents_.Take();
        component.x = x;
        component.y = y;
        component.z = z;
        component.offsetX = offsetX;
        component.offsetY = offsetY;
        component.offsetZ = offsetZ;
        component.parent = parent;
        return Add(ComponentType.Position, component);
    }

    public Entity RemovePosition() => Remove(ComponentType.Position, positionComponents_);
}
