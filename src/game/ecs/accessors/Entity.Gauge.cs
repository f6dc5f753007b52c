/*
 * Attaches a gauge to an entity, running from one point value to another, with its frame count
 * starting at 0 and its offsets looked up by type.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<GaugeComponent> gaugeComponents_ = ComponentSpares.Of<GaugeComponent>();

    public GaugeComponent gauge => Get<GaugeComponent>(ComponentType.Gauge);

    public bool hasGauge => Holds(ComponentType.Gauge);

    public Entity AddGauge(
        int type, int fromPoint, int toPoint, int maxPoint, Entity? parent, int frameMax, int flag, int option, int option2)
    {
        GaugeComponent component = gaugeComponents_.Take();
        component.gaugeType = type;
        component.fromPt = fromPoint;
        component.toPt = toPoint;
        component.maxPt = maxPoint;
        component.parent = parent;
        component.frameMax = frameMax;
        component.flag = flag;
        component.option = option;
        component.option2 = option2;
        component.frame = 0;
        // The type needs a row in this table, with at least three numbers, read as x, y, z.
        // Copying them keeps the table unchanged when one gauge's offsets change.
        int[] offset = GaugeComponent.DEFUALT_OFFSET[type];
        component.offX = offset[0];
        component.offY = offset[1];
        component.offZ = offset[2];
        return Add(ComponentType.Gauge, component);
    }
}
