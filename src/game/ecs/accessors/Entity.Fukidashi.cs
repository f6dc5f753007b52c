/*
 * Attaches a fukidashi component to an entity, with its frame count starting at 0 and its offsets
 * looked up by type.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<FukidashiComponent> fukidashiComponents_ = ComponentSpares.Of<FukidashiComponent>();

    public FukidashiComponent fukidashi => Get<FukidashiComponent>(ComponentType.Fukidashi);

    public bool hasFukidashi => Holds(ComponentType.Fukidashi);

    public Entity AddFukidashi(int id, int type, Entity? parent, int frameMax)
    {
        FukidashiComponent component = fukidashiComponents_.Take();
        component.dataId = id;
        component.type = type;
        component.parent = parent;
        component.frameMax = frameMax;
        component.frame = 0;
        // The type needs a row in this table, with at least three numbers. They are copied one by
        // one, so later changes to the component's offsets leave the table alone.
        int[] offset = FukidashiComponent.DEFUALT_OFFSET[type];
        component.offX = offset[0];
        component.offY = offset[1];
        component.offZ = offset[2];
        return Add(ComponentType.Fukidashi, component);
    }
}
