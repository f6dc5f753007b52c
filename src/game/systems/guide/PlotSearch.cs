namespace ecs;

/// <summary>Where a plot fits, or what makes room for one. That takes a while to find out, so the guide remembers it.</summary>
internal sealed class PlotSearch(World world)
{
    /// <summary>For how many frames the guide remembers the answer before she looks for a place again.</summary>
    private const int Interval = 1200;

    private (MapChipData? Plot, int Plots, int Crowded, int Time) asked_;
    private Entity? town_;
    /// <summary>For the first town where no plot fits: why, and the building or the study that helps.</summary>
    private string fullText_ = "";
    private Entity? full_;
    private BaseData? way_;
    /// <summary>A house that could be moved so that more plots fit. Only one house is checked at a time, as that takes a while.</summary>
    private LandComponent? house_;
    private int nextHouse_;

    /// <summary>Of the towns where somebody has no home, the first where a plot fits.</summary>
    public Entity? FindTown(MapChipData plot, Entity[] crowded, int time)
    {
        ReadOnlySpan<Entity> lands = world.GetSubSet(ComponentType.Land).Span;
        if (asked_.Plot != plot || (asked_.Plots, asked_.Crowded) != (lands.Length, crowded.Length) || time >= asked_.Time
            || town_ != null && Array.IndexOf(crowded, town_) == -1)
        {
            town_ = Array.Find(crowded, town => new TownPlan(world, town).HasPlace(plot.sizeWidth, plot.sizeHeight));
            asked_ = (plot, lands.Length, crowded.Length, time + Interval);
            (house_, nextHouse_) = (null, town_ != null ? lands.Length : 0);
            if (town_ == null) (full_, fullText_) = (crowded[0], TownPlan.GetFullText(world, crowded[0], out way_));
        }
        else if (nextHouse_ < lands.Length && lands[nextHouse_++] is { land: { isHouseSetupFinished: true, owner.isDestroyed: false } } land
            && Array.IndexOf(crowded, world.GetSystem<LandSystem>().FindTown(land)) != -1 && TownPlan.FindBetterPlace(world, land) != null)
            (house_, nextHouse_) = (land.land, lands.Length);
        return town_;
    }

    /// <summary>What makes room where no plot fits. A house that stands in the way can be moved, if that helps.</summary>
    public Advice GetWayOut() => house_ is { owner: { } owner }
        ? new(Language.LT("No plot fits any more. Touch the<br>house of <0> and<br>choose to move it: that makes room.", owner.human.name),
            Place: (house_.xi + house_.width / 2, house_.yi + house_.height / 2))
        : new(fullText_, way_ as MapChipData, FullHall, Study: way_ as ResearchData);

    /// <summary>The hall of the full town, to which the guide leads the player to build what widens the town. Null when that isn't needed.</summary>
    private (int, int)? FullHall => way_ is MapChipData chip && TownPlan.Widens(chip) && world.GetSystem<TownSystem>().townsCache.Length > 1
        && full_ is { isDestroyed: false, town.townhall: { isDestroyed: false, cell: var hall } } ? (hall.xi, hall.yi) : null;

    public bool KnowsHouse => house_ != null;
}
