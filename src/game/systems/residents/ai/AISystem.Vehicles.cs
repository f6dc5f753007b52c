/*
 * Keeps track of who rides and on what, and arranges the rental with the stables of a resident's
 * town. A stable is reserved first, Ride then rents the vehicle and marks the resident as mounted,
 * and ReturnVehicle undoes both. The horse flag and the stored vehicle id belong together, so
 * GetOn and GetOff change them as a pair.
 */
namespace ecs;

// Riding what the town's stables lend.
public sealed partial class AISystem
{
    public static bool IsOnVehicle(Entity e) => e.human?.Check(HumanComponent.FLAG_HORSE) == true;

    public static void GetOn(Entity e, int vehicleDataId)
    {
        e.human.FlagOn(HumanComponent.FLAG_HORSE);
        e.ai.bi[BKI.VEHICLE_DATA_ID] = vehicleDataId;
    }

    public static void GetOff(Entity e)
    {
        e.human.FlagOff(HumanComponent.FLAG_HORSE);
        e.ai.bi.Remove(BKI.VEHICLE_DATA_ID);
    }

    /// <summary>
    /// An id of -1 stands for no vehicle; any other must be a valid index into vehicleData.
    /// </summary>
    internal static VehicleData? GetVehicle(Entity e) =>
        e.ai.bi.Get(BKI.VEHICLE_DATA_ID, defaultValue: -1) is var id and not -1 ? Data.vehicleData[id] : null;

    /// <summary>The stable that keeps a vehicle for the resident, or null.</summary>
    public static Entity? ReserveToRentVehicle(Entity e)
    {
        VehicleRentalSystem rental = e.world.GetSystem<VehicleRentalSystem>();
        // An existing reservation is used again, so repeated calls don't reserve a second stable.
        if (rental.SearchRentalFacility(e) is { } reserved && reserved.IsAlive()) return reserved;
        if (e.resident?.town is not { } town) return null;
        Entity[] facilities = [.. rental.SerachRentableFacilities(town)];
        if (facilities.Length == 0) return null;
        Entity facility = facilities.Random();
        return rental.ReserveToRent(facility, e) ? facility : null;
    }

    public static bool ReserveToRentVehicleAndSetAISubject(Entity e)
    {
        Entity? facility = ReserveToRentVehicle(e);
        if (facility.IsNullOrDestroyed()) return false;
        // The subject is changed only on success.
        e.ai.subject = facility;
        return true;
    }

    private void Ride(Entity e, Entity facility)
    {
        vehicleRentalSystem_.Rent(facility, e);
        GetOn(e, facility.facility.data.vehicleId);
    }

    private void ReturnVehicle(Entity e)
    {
        if (vehicleRentalSystem_?.SearchRentalFacility(e) is { } facility && facility.IsAlive())
            vehicleRentalSystem_.Return(facility);
        // Done even if no stable is found, so nobody stays mounted because the stable is gone.
        GetOff(e);
    }
}
