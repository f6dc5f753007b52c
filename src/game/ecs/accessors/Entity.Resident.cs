/*
 * Attaches a resident's town, plot and the sets of what was used in one day to an entity, and
 * takes them off again.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ResidentComponent> residentComponents_ = new();

    public ResidentComponent resident => Get<ResidentComponent>(ComponentType.Resident);

    public bool hasResident => Holds(ComponentType.Resident);

    public Entity AddResident(
        Entity? town, Entity? land = null, EntitySet? usedFurnituresOneday = null, EntitySet? usedOutdoorFacilityOneday = null,
        EntitySet? useShopsOneday = null)
    {
        ResidentComponent component = residentComponents_.Take();
        component.town = town;
        component.land = land;
        // Each missing set gets its own new one, so residents don't share their records by
        // default; a set that is given is kept by reference, as are the two below.
        component.usedFurnituresOneday = usedFurnituresOneday ?? new EntitySet();
        component.usedOutdoorFacilityOneday = usedOutdoorFacilityOneday ?? new EntitySet();
        component.usedShopsOneday = useShopsOneday ?? new EntitySet();
        return Add(ComponentType.Resident, component);
    }

    public Entity RemoveResident() => Remove(ComponentType.Resident, residentComponents_);
}
