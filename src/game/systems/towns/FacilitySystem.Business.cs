namespace ecs;

// A grown town has many places that are always open. Each shows its sign only while something waits there, or while the player points at it.
public sealed partial class FacilitySystem
{
    /// <summary>If there are no more places than this, all of them show their signs, as so few signs hide nothing.</summary>
    private const int FewPlaces = 4;
    private const int BusinessInterval = 20, SignReach = 40, SignHeadroom = 115, Threshold = 12;

    /// <summary>The categories of places where something waits for the player.</summary>
    [NotSerialized] private readonly HashSet<int> business_ = [];
    [NotSerialized] private int placesNum_, businessRest_;
    /// <summary>The place that the mouse points at, also while the mouse moves up from there to the place's sign.</summary>
    [NotSerialized] private Entity? pointedPlace_;

    /// <summary>Whether a place shows its sign even while the player doesn't point at it.</summary>
    internal bool IsCalling(Entity place) => placesNum_ <= FewPlaces || business_.Contains(place.mapChip.data.category);

    private void UpdateBusiness()
    {
        pointedPlace_ = FindPointedPlace();
        if (--businessRest_ > 0) return;
        (businessRest_, placesNum_) = (BusinessInterval, 0);
        foreach (Entity facility in facilitiesSet_)
            if (IsPlace(facility)) placesNum_++;
        business_.Clear();
        if (placesNum_ <= FewPlaces) return;
        (int done, int all) = MissionSystem.ToDayMissionCount();
        Note(MapChipData.CATEGORY_MISSION, done < all && !world_.GetSystem<MissionSystem>().isChallenging);
        Note(MapChipData.CATEGORY_CAMPAIGN, FriendCampaignSystem.clearAnnounce);
        Note(MapChipData.CATEGORY_TROPHY, world_.GetSystem<TrophySystem>().ReceivableCount > 0);
        Note(MapChipData.CATEGORY_DAY_CARE_CENTER, world_.GetSystem<FamilySystem>().EnumerateAllChildren().Any(child => (int)child.State == Grown));
        DateSystem dates = world_.GetSystem<DateSystem>();
        Note(MapChipData.CATEGORY_DATE_SPOT, !dates.IsFull && world_.GetSystem<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly().Any(dates.CanDate));
        Note(MapChipData.CATEGORY_JOB, !TownSystem.CanRecruit
            && Array.Exists(world_.GetSystem<TownSystem>().townsCache, town => TownSystem.IsResidentsEmpty(world_, town)));
        Note(MapChipData.CATEGORY_SLOT_HOUSE, apdat_.save.ints![AppData.SAVEI_SLOT_STOCK_COUNT] > 0);

        void Note(int category, bool isWaiting)
        {
            if (isWaiting) business_.Add(category);
        }
    }

    private static bool IsPlace(Entity facility) =>
        facility is { isDestroyed: false, hasMapChip: true } && facility.mapChip.data.Check(MapChipData.FLAG_AVAILABLE);

    private Entity? FindPointedPlace()
    {
        if (canvas_.GetCurrentInputDevice() != Canvas.InputDevices.Mouse || !apdat_.IsTopFormGame()) return null;
        (int x, int y) = apdat_.frmGame.MousePlace;
        if (MapSystem.FindTouched(world_, x, y) is { } found && IsPlace(found)) return found;
        if (pointedPlace_ is not { isDestroyed: false, hasPosition: true } last) return null;
        int dx = x - (int)AppData.TransormIsometricViewX(last.position.x, last.position.z),
            dy = (int)AppData.TransormIsometricViewY(last.position.x, last.position.z) - y;
        return Math.Abs(dx) < SignReach && dy is > -Threshold and < SignHeadroom ? last : null;
    }
}
