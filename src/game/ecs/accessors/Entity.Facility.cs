/*
 * Attaches facility state to an entity and takes it off again; Removefacility hands Remove the
 * same static spares that Addfacility takes its components from.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<FacilityComponent> facilityComponents_ = new();

    public FacilityComponent facility => Get<FacilityComponent>(ComponentType.Facility);

    public bool hasFacility => Holds(ComponentType.Facility);

    /// <summary>Where no staff is given, the facility gets as many empty places for staff as its table row says.</summary>
    public Entity Addfacility(
        int dataId, long upgradeFinishTimeMillis = 0, long recoveryFinishTimeMillis = 0, Entity? belongTown = null, Entity? parent = null, int flag = 0,
        Entity?[]? staffs = null, AroundEffectCache?[]? aroundEffects = null)
    {
        FacilityComponent component = facilityComponents_.Take();
        // Has to be set before component.data is read below, as the table row's capacity sizes the
        // default staff array.
        component.dataId = dataId;
        component.upgradeFinishTimeMillis = upgradeFinishTimeMillis;
        component.recoveryFinishTimeMillis = recoveryFinishTimeMillis;
        component.belongTown = belongTown;
        component.parent = parent;
        component.flag = flag;
        component.staffs = staffs ?? new Entity?[component.data.capacity];
        // Null becomes a new array with one empty place per category; a given array is kept by
        // reference, whatever its length.
        component.aroundEffects_ = aroundEffects ?? new AroundEffectCache?[FacilityData.AroundEffect.CategoriesNum];
        return Add(ComponentType.Facility, component);
    }

    public Entity Removefacility() => Remove(ComponentType.Facility, facilityComponents_);
}
