using resource;

namespace ecs;

// Room for people, and a home for everybody.
internal sealed partial class GuideAdvice
{
    /// <summary>One of several towns nearly always has room. So the player can pass this advice over with a touch, to hear what else there is.</summary>
    private Advice? FindRoom() => !HasOneTown && TownSystem.CanRecruit && FindRoomyTown() is { } roomy
        ? GetCallAdvice(roomy, Language.LT("There's room in <0>.<br>Touch the sign over its hall.", roomy.town.shownName)) : null;

    private static Advice GetCallAdvice(Entity town, string text) => new(text, Place: GetHallCell(town), Sign: ButtonIds.AddResident << 16);

    private Advice? FindHome()
    {
        if (HasOneTown && TownSystem.CanRecruit && FindRoomyTown() is { } roomy)
            return GetCallAdvice(roomy, Language.LT("There's room for one more.<br>Touch the sign over the hall."));
        if (FindDoor() is { } door) return door;
        Entity[] crowded = GetCrowdedTowns();
        // The guide only speaks of a free plot in a town where somebody has no home. In other towns a plot can stay free for long.
        foreach (Entity town in crowded)
            if (FindPlotWith(Land.FLAG_GIVE, town) is { } plot)
                return new(Language.LT("A plot waits for somebody.<br>Touch the sign on it."), Place: plot, Sign: GameView.VALUE_LAND_GIVE);
        if (crowded.Length == 0) return null;
        if (FindFreeBed(crowded) is { } free) return At(free, "A <0> is free. Touch<br>the sign on it.", free.mapChip.data.name);
        return GuideSteps.FindPlot() is { facilityData.hasStock: true } kind && FindTownForPlot(kind, crowded) is { } home ? FindPlotAdvice(kind, home)
            : FindBedForTent(crowded);
    }

    private Advice? FindDoor() => ChipPlaceSystem.HasRoomForSite(world_) && FindPlotWith(Land.FLAG_PLACE_ENTRANCE) is { } plot
        ? new(Language.LT("A house waits for its door.<br>Touch the sign on it."), Place: plot, Sign: GameView.VALUE_LAND_PLACE_ENTRANCE) : null;

    /// <summary>The towns where somebody has no home.</summary>
    private Entity[] GetCrowdedTowns() =>
        Array.FindAll(Towns, town => TownSystem.GetResidents(world_, town, inFrined: false).Any(e => !e.resident.isLivingHouse));

    private Entity? FindTownForPlot(MapChipData plot, Entity[] crowded) =>
        plots_.FindTown(plot, [.. crowded.OrderByDescending(town => CanPay(town, plot))], frames_);

    private static bool CanPay(Entity town, MapChipData plot) =>
        Array.TrueForAll(plot.facilityData.GetCosts(), cost => apdat_.CheckPoint(cost.PointType, cost.Value, town));

    private Advice? FindPlotAdvice(MapChipData plot, Entity town) =>
        // When the stores are too small for the price, waiting doesn't help.
        !CanPay(town, plot) ? GetRoomAdvice(plot, town)
        : HasOneTown ? new(Language.LT("Somebody still sleeps in a<br>tent. Stake out a plot."), plot)
        : new(Language.LT("Somebody in <0> has<br>no home. Stake out a plot there.", town.town.shownName), plot, GetHallCell(town));

    private Advice? FindBedForTent(Entity[] crowded) =>
        FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)) is not { } bed
            || Array.Find(crowded, town => HasRoomFor(bed, town)) is not { } home ? null
        : HasOneTown ? new(Language.LT("Somebody still sleeps in a tent.<br>A <0> makes room<br>in a larger house.", bed.name), bed)
        : new(Language.LT("Somebody in <1> has<br>no home. A <0> makes<br>room in a larger house there.", bed.name + "\t" + home.town.shownName),
            bed, GetHallCell(home));

    private Entity? FindFreeBed(Entity[] towns)
    {
        foreach (Entity bed in world_.GetSubSet(ComponentType.Facility))
            if (bed.hasMapChip && FacilitySystem.AwaitsLodger(bed) && bed.facility is { isUseCountLocked: false, isLocked: false } facility
                && Array.IndexOf(towns, facility.belongTown) != -1) return bed;
        return null;
    }

    private bool HasRoomFor(MapChipData guestBed, Entity? town = null)
    {
        foreach (Entity plot in world_.GetSubSet(ComponentType.Land))
            if (plot.land is { isHouseSetupFinished: true, isFull: false } && (town == null || world_.GetSystem<LandSystem>().FindTown(plot) == town)
                && ChipPlaceSystem.CheckFurniture(plot, guestBed)) return true;
        return false;
    }

    /// <summary>
    /// What to do when somebody stays without a home, as the town has no room for another plot. This may last long, so the player can pass the advice over.
    /// </summary>
    private Advice? FindFullTown()
    {
        if (GetCrowdedTowns() is not { Length: > 0 } crowded || GuideSteps.FindPlot() is not { facilityData.hasStock: true } plot
            || FindTownForPlot(plot, crowded) != null) return null;
        if (!plots_.KnowsHouse && TownPlan.FindWidener() is { } hut && GetRoomAdvice(hut, Towns[0]) is { } room) return room;
        Advice way = plots_.GetWayOut();
        return way.CanBeFollowed || way.Study != null ? way : FindNextHall(crowded[0]) ?? way;
    }

    /// <summary>Some districts bring a town hall. The weakest of them comes first.</summary>
    private Advice? FindNextHall(Entity fullTown) => FindDistrict(row => row.rewardType == AreaData.REWARD_TOWN) is var (district, place)
        ? new(Language.LT("No plot fits in <0>. Wake the<br>district over there, level <1>:<br>it brings a Town Hall.",
            fullTown.town.shownName + "\t" + district.level), Place: place) : null;

    private Advice? FindGuestBed() => FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)) is { } bed && HasRoomFor(bed)
        ? Suggest(bed, "A <0> in a larger house<br>takes a second resident.") : null;
}
