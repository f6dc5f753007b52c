/*
 * Keeps two tables: the stables of each town by town id, and the current rentals by stable, so
 * that a stable has one tenant at most. Events for placed and destroyed map chips keep both in
 * step with the map. A trip takes a free stable from SerachRentableFacilities, books it with
 * ReserveToRent, confirms the departure with Rent and ends with Return; the death of the tenant
 * also ends it. Serialize and Deserialize write and read both tables by hand, so their order of
 * fields must stay the same.
 */
namespace ecs;

/// <summary>
/// Lends the vehicles of the stables to residents who travel far: reserved first, taken at departure, given back at the return.
/// </summary>
public sealed class VehicleRentalSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    private const int VehicleIn = 0;
    private const int VehicleOut = 1;

    /// <summary>
    /// Lists are made when a town gets its first stable, and stay under their key even when they
    /// become empty.
    /// </summary>
    [NotSerialized] private readonly Dictionary<int, List<Entity>> rentalFacilityTable_ = [];
    /// <summary>
    /// The key is the stable. An entry exists from the reservation on, not just from the departure.
    /// </summary>
    [NotSerialized] private readonly Dictionary<Entity, Rental> rentalTable_ = new(Entity.EqualityComparer.instance_);
    [NotSerialized] private int loopCounter_;

    private TownSystem towns => world_.GetSystem<TownSystem>();

    public override void OnEnabled()
    {
        world_.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world_.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
    }

    public override void OnDisabled()
    {
        world_.RemoveEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world_.RemoveEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world_.RemoveEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
    }

    public void Init(World world)
    {
        // RemoveAll answers how many entries it dropped, and the loop counts that down to write
        // one log line for each.
        foreach ((int townId, List<Entity> facilities) in rentalFacilityTable_)
            for (int gone = facilities.RemoveAll(f => f.IsNullOrDestroyed()); gone > 0; gone--)
                Log.Info("街 #" + townId + " から無効な乗り物施設を削除");
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount) => loopCounter_ = (loopCounter_ + 1) % int.MaxValue;

    public void AddRentalFacility(Entity facility)
    {
        // The town is found by the cell of the stable, so a stable outside a living town isn't
        // listed.
        if (towns.SearchTown(facility.cell.xi, facility.cell.yi) is not { } town || !town.IsAlive()) return;
        if (!rentalFacilityTable_.TryGetValue(town.town.id, out List<Entity>? facilities))
            rentalFacilityTable_[town.town.id] = facilities = [];
        if (!facilities.Contains(facility)) facilities.Add(facility);
    }

    public void RemoveRentalFacility(Entity facility)
    {
        // Unlike adding, this doesn't ask whether the town is alive, so a dead town's list is
        // still cleared of the stable.
        if (towns.SearchTown(facility.cell.xi, facility.cell.yi) is { } town
            && rentalFacilityTable_.TryGetValue(town.town.id, out List<Entity>? facilities))
            facilities.Remove(facility);
        // Stands outside the condition, so that the rental ends even if no town is found at the
        // cell.
        rentalTable_.Remove(facility);
    }

    public bool IsRentable(Entity facility) => !rentalTable_.ContainsKey(facility);

    public List<Entity> SerachRentableFacilities(Entity town) =>
        rentalFacilityTable_.TryGetValue(town.town.id, out List<Entity>? facilities) ? facilities.FindAll(IsRentable) : [];

    /// <summary>The stable whose vehicle a resident has or will take.</summary>
    public Entity? SearchRentalFacility(Entity tenant)
    {
        // The table is keyed by stable, so a tenant has to be searched for. The first match is
        // enough, as ReserveToRent gives back a tenant's earlier vehicle.
        foreach (Rental rental in rentalTable_.Values)
            if (rental.Tenant == tenant) return rental.Facility;
        return null;
    }

    public Rental? SearchRental(Entity facility) => rentalTable_.GetValueOrDefault(facility);

    public bool ReserveToRent(Entity facility, Entity tenant)
    {
        // Checked before the earlier rental is given up, so a refused reservation changes nothing.
        // A tenant who asks again for the stable already reserved is refused, too.
        if (!IsRentable(facility)) return false;
        if (SearchRentalFacility(tenant) is { } earlier) Return(earlier);
        rentalTable_[facility] = new Rental(facility, tenant);
        return true;
    }

    public bool Rent(Entity? facility, Entity tenant)
    {
        // Only the tenant of an existing reservation can depart. The rental itself stays as it is;
        // just the picture changes.
        if (!facility.IsAlive() || SearchRental(facility)?.Tenant != tenant) return false;
        Show(facility, VehicleOut);
        return true;
    }

    public void Return(Entity facility)
    {
        // Without a rental nothing happens, so a second call does no harm. It also cancels a
        // reservation that was never used.
        if (rentalTable_.Remove(facility)) Show(facility, VehicleIn);
    }

    /// <summary>For older saves in which some towns have just been given new ids.</summary>
    public void FixDictionariesTownIdKey(IEnumerable<(int oldId, int newId)> fixedTownIds)
    {
        foreach ((int oldId, int newId) in fixedTownIds)
        {
            // Takes the list out under the old id and files it under the new one; towns without a
            // list are skipped.
            if (!rentalFacilityTable_.Remove(oldId, out List<Entity>? facilities)) continue;
            rentalFacilityTable_[newId] = facilities;
            if (Config.DEBUG) Log.Info("乗り物レンタル施設の街 ID " + oldId + " に新たな ID " + newId + " を設定");
        }
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, rentalFacilityTable_.Count);
        foreach ((int townId, List<Entity> facilities) in rentalFacilityTable_)
        {
            StreamUtil.WriteInt(stream, townId);
            EntityUtil.SerializeEntityList(stream, facilities);
        }
        StreamUtil.WriteInt(stream, rentalTable_.Count);
        foreach ((Entity facility, Rental rental) in rentalTable_)
        {
            EntityUtil.SerializeEntityRef(stream, facility);
            // Tells the reader that a rental follows. Deserialize reads this flag for each entry,
            // so it can't be left out.
            StreamUtil.WriteBoolean(stream, value: true);
            EntityUtil.SerializeEntityRef(stream, rental.Facility);
            EntityUtil.SerializeEntityRef(stream, rental.Tenant);
        }
    }

    public override void Deserialize(InputStream stream)
    {
        rentalFacilityTable_.Clear();
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            int townId = StreamUtil.ReadInt(stream);
            rentalFacilityTable_[townId] = EntityUtil.DeserializeEntityList(stream) ?? [];
        }
        rentalTable_.Clear();
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            Entity? facility = EntityUtil.DeserializeEntityRef(stream);
            if (!StreamUtil.ReadBoolean(stream)) continue;
            // Arguments are evaluated from left to right, so the stable is read before the tenant,
            // just as Serialize writes them.
            var rental = new Rental(EntityUtil.DeserializeEntityRef(stream), EntityUtil.DeserializeEntityRef(stream));
            // Checked only after the whole entry has been read: a rental of a vanished stable is
            // dropped, but the stream still stands at the next entry.
            if (facility.IsAlive()) rentalTable_[facility] = rental;
        }
    }

    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
            if (IsStable(chip)) AddRentalFacility(chip);
    }

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
            if (IsStable(chip)) RemoveRentalFacility(chip);
    }

    private void OnHumanDied(HumanDiedEventArgs e)
    {
        if (SearchRentalFacility(e.Human) is { } facility) Return(facility);
    }

    private static bool IsStable(Entity chip) => chip.mapChip?.data.category == MapChipData.CATEGORY_STABLE;

    private static void Show(Entity facility, int frame)
    {
        if (facility.hasSeb) facility.seb.frame = frame;
        apdat_.frmGame_?.UpdateStaticRender();
    }

    /// <summary>A stable reserved by or lent to a resident.</summary>
    public sealed record Rental(Entity? Facility, Entity? Tenant);
}
