/*
 * Links a person to a town and perhaps a house plot, and keeps three sets of entities that they
 * have used. The references and sets are saved in one fixed order.
 */
namespace ecs;

/// <summary>A person who belongs to the realm.</summary>
[ComponentKind(ComponentType.Resident)]
public sealed class ResidentComponent : IComponent
{
    public Entity? town;
    /// <summary>The house plot that the resident lives on, if any.</summary>
    public Entity? land;
    public EntitySet usedFurnituresOneday = null!;
    public EntitySet usedOutdoorFacilityOneday = null!;
    public EntitySet usedShopsOneday = null!;

    public bool isLivingHouse => land.IsAlive();

    /// <summary>
    /// The plot is tested first because land may be null or refer to an entity that is no longer
    /// alive; either way the answer is null.
    /// </summary>
    public HouseData? houseData => land.IsAlive() ? land.land.houseData : null;

    public override void Serialize(OutputStream stream)
    {
        EntityUtil.SerializeEntityRef(stream, town);
        EntityUtil.SerializeEntityRef(stream, land);
        EntityUtil.SerializeEntityHashSet(stream, usedFurnituresOneday);
        EntityUtil.SerializeEntityHashSet(stream, usedOutdoorFacilityOneday);
        EntityUtil.SerializeEntityHashSet(stream, usedShopsOneday);
    }

    public override void Deserialize(InputStream stream)
    {
        town = EntityUtil.DeserializeEntityRef(stream);
        land = EntityUtil.DeserializeEntityRef(stream);
        // The three sets have the same type, so reading them in another order would swap their
        // contents without an error.
        usedFurnituresOneday = EntityUtil.DeserializeEntityHashSet(stream)!;
        usedOutdoorFacilityOneday = EntityUtil.DeserializeEntityHashSet(stream)!;
        usedShopsOneday = EntityUtil.DeserializeEntityHashSet(stream)!;
    }
}
