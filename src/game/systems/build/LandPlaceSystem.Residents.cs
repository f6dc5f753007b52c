/*
 * Keeps the two sides of a tenancy in step: the plot's owner or resident list, and the resident's
 * own link back to the plot. Attaching and adding set both sides and then send an event; detaching
 * and removing send theirs first, so that listeners still find the old links. SwapResidents
 * combines these steps to hand over a plot or exchange two.
 */
namespace ecs;

// A plot's residents. The first place in their list is the owner's, even while there's no owner.
public sealed partial class LandPlaceSystem
{
    /// <summary>Callers detach the former owner first.</summary>
    public static void AttachOwner(World world, Entity? landEntity, Entity? owner)
    {
        // Without an owner nothing changes, so SwapResidents can pass a former owner who never
        // existed.
        if (landEntity == null || owner == null) return;
        LandComponent land = landEntity.land;
        land.owner = owner;
        owner.resident.land = landEntity;
        land.FlagOff(Land.FLAG_GIVE);
        if (land.houseData.category == HouseData.CATEGORY_RESEARCH) world.GetSystem<ResearchSystem>().LeaveLab(owner);
        world.Send(EventType.AttachedOwnerToLand, new AttachedOwnerToLandEventArgs(owner, landEntity));
    }

    /// <summary>
    /// Does nothing for a plot without an owner, so callers needn't check first.
    /// </summary>
    public static void DetachOwner(Entity? landEntity)
    {
        if (landEntity.IsNullOrDestroyed() || landEntity.land.owner is not { } owner) return;
        LandComponent land = landEntity.land;
        // Who still studies in a laboratory stays there.
        if (land.houseData.category == HouseData.CATEGORY_RESEARCH
            && TownSystem.GetStaffIndex(landEntity.world.GetEntity(owner.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1)), owner) == -1)
            owner.ai.bl.Remove(BKL.LAB_ENTITY_ID);
        landEntity.world.Send(EventType.DetachingOwnerFromLand, new DetachingOwnerFromLandEventArgs(owner, landEntity));
        owner.resident.land = null;
        // The place is emptied, not removed, or the first lodger would slide into the owner's
        // place.
        land.residents[0] = null!;
        land.FlagOn(Land.FLAG_GIVE);
    }

    public static void AddLodger(Entity? landEntity, Entity? lodger)
    {
        // A full plot refuses silently, and nobody is listed twice.
        if (landEntity == null || lodger == null || landEntity.land.isFull || landEntity.land.IsLiving(lodger)) return;
        landEntity.land.residents.Add(lodger);
        lodger.resident.land = landEntity;
        landEntity.world.Send(EventType.AddedLodger, new AddedLodgerEventArgs(lodger, landEntity));
    }

    public static void RemoveLodger(Entity? landEntity, Entity? lodger)
    {
        if (landEntity == null || lodger == null || !landEntity.land.IsLiving(lodger)) return;
        landEntity.world.Send(EventType.RemovingLodger, new RemovedLodgerEventArgs(lodger, landEntity));
        landEntity.land.residents.Remove(lodger);
        lodger.resident.land = null;
    }

    /// <summary>What keeps somebody from getting a plot that has an owner. Null when nothing does.</summary>
    internal static string? FindHindrance(Entity? land, Entity human) => land?.land.owner == human ? "Lives there"
        : human.world.GetSystem<ResearchSystem>().StudiesAtHome(human) ? "研究中" : null;

    /// <summary>Gives a plot to somebody else. Two owners exchange theirs.</summary>
    public static void SwapResidents(World world, Entity? landEntity, Entity? dstResidentEntity)
    {
        if (landEntity == null || dstResidentEntity == null) return;
        // Remembered now, because DetachOwner empties the owner's place.
        Entity? formerOwner = landEntity.land.owner, otherLand = null;
        if (LandSystem.IsHouseowner(dstResidentEntity)) otherLand = dstResidentEntity.resident.land;
        else if (dstResidentEntity.resident.land is { isDestroyed: false } lodging) LeaveLodging(lodging, dstResidentEntity);
        // Both plots are emptied before either is filled. If A owns plot 1 and B plot 2, giving 1
        // to B leaves B on 1 and A on 2. Detaching plot 2 after B had plot 1 would wipe B's new
        // link.
        DetachOwner(landEntity);
        DetachOwner(otherLand);
        AttachOwner(world, landEntity, dstResidentEntity);
        LandSystem.GiveBed(landEntity.land);
        // A newcomer who owned no plot has none to offer, so the former owner is left without one.
        if (otherLand == null) return;
        AttachOwner(world, otherLand, formerOwner);
        LandSystem.GiveBed(otherLand.land);
    }

    /// <summary>
    /// Furniture is unassigned before the lodger leaves the list, or it would stay reserved for
    /// somebody who no longer lives there.
    /// </summary>
    internal static void LeaveLodging(Entity landEntity, Entity lodger)
    {
        foreach (Entity furniture in landEntity.land.furnitures)
            if (furniture is { isDestroyed: false, hasFacility: true } && furniture.facility.IsAssigned(lodger))
                furniture.facility.UnassignStaff(lodger);
        RemoveLodger(landEntity, lodger);
    }
}
