/*
 * Finds the one sentence that the tutorial's sheep says, and the building, place, study or sign
 * that belongs to it. FindAdvice clears the advised fields and then asks one finder after another;
 * a finder returns null when it has nothing to say, and otherwise its text, setting the advised
 * fields on the way. The order of the finders is therefore their priority, and some rely on what
 * an earlier one left in the same call. Costly searches are kept in plan_ and suggestion_ and
 * repeated after a number of updates counted in frames_. PassOver notes in heard_ what the player
 * has touched, so that the next thing gets its turn.
 */
using resource;
using ValuableData = data.ValuableData;

namespace ecs;

// What the sheep advises when no step waits: the next thing worth doing, and only what is so.
public sealed partial class TutorialSystem
{
    /// <summary>
    /// From this rank on FindPointsAdvice is silent.
    /// </summary>
    private const int AdvisedRanks = 10;
    /// <summary>Updates until she looks again whether a plot fits: that takes a while.</summary>
    private const int PlanInterval = 1200, SuggestionInterval = 60, TurnLength = 1200;
    internal const string BuildStoreText = "The town can't hold what the next<br>rank takes. Build a <0>.";

    /// <summary>Things to try that the player has heard of: they come again after all others.</summary>
    private readonly HashSet<string> heard_ = [];
    /// <summary>
    /// Names under which advice is noted in heard_. The first two belong to urgent advice outside
    /// the list of suggestions, so no suggestion may share them, or hearing one would silence the
    /// other.
    /// </summary>
    private const string Home = "home again", Larder = "larder", Jobs = "jobs";
    /// <summary>
    /// A town with less food than this counts as having an empty larder: 4 is too little, 5 is
    /// enough.
    /// </summary>
    private const int LeastFood = 5;

    /// <summary>What she says comes before the step that runs.</summary>
    private bool isUrgent_;
    /// <summary>The thing to try of which she speaks now.</summary>
    private string? suggested_;
    /// <summary>
    /// The last search for room for a plot. Plot, Plots and Crowded are what it was made for, and
    /// Time is when it expires. Town is its result, Text and House tell of a house that could move
    /// instead, and NextHouse is the next land to examine for that.
    /// </summary>
    private (MapChipData? Plot, int Plots, int Crowded, int Time, Entity? Town, string? Text, int NextHouse, (int, int) House) plan_;
    /// <summary>Why somebody stays without a home. That can be so for long, and she has more to say.</summary>
    private string? fullText_;
    /// <summary>
    /// What TownPlan says when no plot fits. FindPlotAdvice compares fullText_ with it to tell this
    /// case from that of a house that could move.
    /// </summary>
    private string? fullTown_;
    /// <summary>The building or the study that helps there.</summary>
    private BaseData? fullWay_;
    /// <summary>
    /// The result of the last look, with its targets: FindAdvice clears the advised fields at each
    /// call, so they have to be restored from here.
    /// </summary>
    private (string? Name, string? Text, MapChipData? Chip, (int, int)? Place, ResearchData? Study) suggestion_;
    /// <summary>
    /// The value of frames_ from which FindSuggestion looks anew; 0 makes it look at the next call.
    /// </summary>
    private int nextSuggestion_;
    private (string Name, Func<Entity, string?> Find)[]? suggestions_;

    /// <summary>What she would say now.</summary>
    internal string? FindAdvice()
    {
        // The finders set these but don't clear them, so a leftover would point to the target of
        // an earlier sentence. FindWaitingPlot would even take an old place for a find.
        advisedChip_ = null;
        advisedPlace_ = null;
        advisedStudy_ = null;
        advisedSign_ = null;
        suggested_ = null;
        fullText_ = null;
        isUrgent_ = false;
        // The first town stands for the realm here: without one, or when it's destroyed, she has
        // nothing to say.
        if (IsBeforeFirstStep || world_.GetSystem<TownSystem>().townsCache is not [{ isDestroyed: false } town, ..]) return null;
        if (FindUrgentAdvice(town) is { } urgent)
        {
            isUrgent_ = true;
            return urgent;
        }
        // The builders for whom the step lets one wait are done.
        if (runningTutorial_?.endTermScript is [[(int)Script.Type.HouseBuildNum, ..], ..]) return FindDoorAdvice();
        // A step that runs and isn't put off leaves no room for advice.
        if (runningTutorial_ != null && !IsPutOff) return null;
        // Asked before the others because it also sets the advised chip or place, by which the
        // next test tells whether the player can act on it.
        string? rank = FindRankAdvice();
        // What can only be waited for takes turns with what can be done.
        if (rank != null && (advisedChip_ != null || advisedPlace_ != null || frames_ / TurnLength % 2 == 0)) return rank;
        // Reached when there's no rank advice, or in odd turns when it can only be waited for:
        // with turns of 1200 updates, from 1200 to 2399, for example. The rank text still follows
        // if neither home nor suggestions have anything to say.
        return FindHomeAdvice() ?? FindSuggestion(town) ?? rank ?? FindPointsAdvice(town);
    }

    // What can't wait, also while a step runs

    /// <summary>What holds the player up comes before a step that can't be done, and the missing food of a full town before any.</summary>
    private string? FindUrgentAdvice(Entity town)
    {
        // This comes first and doesn't need a running step.
        if (FindHandsAdvice() is { } hands) return hands;
        if (runningTutorial_ is not { } step) return null;
        // A blocked step gets no further than this line: if none of the three has a text, the
        // larder isn't looked at.
        if (IsBlocked(step)) return FindRankAdvice() ?? FindJobAdvice() ?? FindPointsAdvice(town);
        // Silent once the player has heard it, or when no town with a full star lacks food.
        if (heard_.Contains(Larder) || !Array.Exists(GetFullTowns(), full => FindMissingMaterials(full).Any(lack => lack.Material == Param.Food))) return null;
        // Gives PassOver a name to note, so that a touch ends this interruption of the step.
        suggested_ = Larder;
        return FindRankAdvice();
    }

    /// <summary>
    /// Judged by the first condition of the step's end. A study step is blocked when no resident
    /// can study and either no job is wanted or no town has room. A rank step is blocked when there
    /// are full towns, but none that has all it needs or is already upgrading; without a full town
    /// it isn't, as the star can still be filled.
    /// </summary>
    private bool IsBlocked(TutorialData step) => step.endTermScript is [[var type, ..], ..] && (Script.Type)type switch
    {
        Script.Type.ResearchCount => !RealmSystem.GetResidents(world_, includeFriend: false).Any(CanStudy) && (wantedJob == null || FindRoomyTown() == null),
        Script.Type.Rank => GetFullTowns() is { Length: > 0 } full
            && !Array.Exists(full, town => LacksNothing(town) || town.town.townhall.facility.isUpgrading),
        _ => false,
    };

    /// <summary>Whoever has sent everybody out waits in vain for what is built and reaped at home.</summary>
    private string? FindHandsAdvice()
    {
        EntitySet people = RealmSystem.GetResidents(world_, includeFriend: false);
        // The very first explorer may go alone.
        bool isNobodyHome = people.Count(IsAway) > 1 && people.All(e => e.human.job.isKing || IsAway(e));
        // Forgotten as soon as somebody is back, so that the warning can come again the next time
        // everybody leaves.
        if (!isNobodyHome) heard_.Remove(Home);
        if (!isNobodyHome || heard_.Contains(Home)) return null;
        // Stricter than isNobodyHome, which disregards a king who stayed: for this text he must be
        // away too, and something must be under construction.
        bool isBuilding = people.All(IsAway) && !world_.GetSubSet(ComponentType.Construction).Span.IsEmpty;
        if (!isBuilding && !Array.Exists(world_.GetSystem<TownSystem>().townsCache, town => apdat_.GetPoint(Param.Food, town) < LeastFood)) return null;
        suggested_ = Home;
        return Language.LT(isBuilding ? "Everybody is out, and<br>nobody builds. Call<br>somebody home."
            : "Everybody is out, and the<br>larder is empty. Call<br>somebody home.");
    }

    private static bool IsAway(Entity e) => e.human.Check(HumanComponent.FLAG_DISPATCH | HumanComponent.FLAG_CONQUEST | HumanComponent.FLAG_SURVEY);

    /// <summary>There's room, and nobody who would come.</summary>
    private string? FindJobAdvice()
    {
        // Without a running step, a possible recruitment is left to FindHomeAdvice, which points
        // to the sign over the hall. Otherwise there must be a town with room and nobody waiting
        // to come.
        if (TownSystem.CanRecruit && runningTutorial_ == null || TownSystem.IsAnybodyWaiting(world_) || FindRoomyTown() == null) return null;
        // If a job is on offer and its shop stands, the price decides: too few coins give null,
        // and the draws below aren't tried.
        if (JobData.FindOffer(world_) is { } offer && FindBuilding(MapChipData.CATEGORY_JOB) is { } shop)
            return apdat_.CheckCoin(offer.GetCoinPrice()) ? SuggestPlace(shop.cell, "There's room, but nobody to<br>call. The <0> sells<br>new jobs.",
                shop.mapChip.data.name) : null;
        // The draws are named only after they have started, and if a ticket or the coins for one
        // draw are at hand.
        return apdat_.CheckStartFlag(AppData.StartFlag.GachaStart) && (apdat_.GetGachaTicketsNum((int)game.gacha.GachaType.Job) > 0
            || apdat_.CheckCoin(GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 1)))
            ? Language.LT("There's room, but nobody to<br>call. The draws have jobs.") : null;
    }

    // What the next rank takes

    private Entity[] GetFullTowns() =>
        Array.FindAll(world_.GetSystem<TownSystem>().townsCache, town => TownSystem.CanRankup(town) && !TownSystem.IsMaxTownRank(town));

    /// <summary>
    /// Takes the obstacles in order: a store that is too small, a missing field, missing materials,
    /// and at last the arrow over the hall. Null when no town has a full star below the highest
    /// rank.
    /// </summary>
    private string? FindRankAdvice()
    {
        Entity[] full = GetFullTowns();
        if (full.Length == 0) return null;
        // A town that could rise at once goes before those that still lack something; if there's
        // none, the first full town is helped.
        Entity town = Array.Find(full, LacksNothing) ?? full[0];
        // Stores come before materials, because gathering can't bring more than the town can hold.
        if (world_.GetSystem<WarehouseSystem>().FindMissingStore(town) is { } store)
        {
            advisedChip_ = store;
            return Name(Language.LT(BuildStoreText, store.name));
        }
        (int Material, int Missing)[] lacks = [.. FindMissingMaterials(town)];
        // With food missing and no farm built, a field is better advice than a list, provided that
        // its plan is found and in stock.
        if (Array.Exists(lacks, lack => lack.Material == Param.Food) && !HasBuilt(MapChipData.CATEGORY_FARM)
            && Array.Find(Data.mapChipData, chip => chip is { category: MapChipData.CATEGORY_FARM, isFound: true, facilityData.hasStock: true }) is { } field)
        {
            advisedChip_ = field;
            return Name(Language.LT("The star is full, the larder isn't.<br>Dig a <0>.", field.name));
        }
        // The hint about food follows only when food is the single thing missing; in a longer list
        // it would leave the rest unexplained.
        if (lacks.Length > 0)
            return Name(Language.LT("The star is full. Still missing:"))
                + ListMaterials(lacks)
                + (lacks is [(Param.Food, _)] ? "<br>" + Language.LT("Fields and fishing bring it.") : "");
        (advisedPlace_, advisedSign_) = (GetHallCell(town), ButtonIds.RankTownUp << 16);
        // Materials and stores suffice here, but the hall's check can still fail. In that case the
        // text sends the player to the arrow to see what's missing.
        return FacilitySystem.CheckLvupItems(town.town.townhall)
            ? HasOneTown ? Language.LT("The star is full. Touch the<br>arrow over the hall.")
            : Language.LT("The star of <0> is full.<br>Touch the arrow over its hall.", town.town.shownName)
            : Name(Language.LT("The star is full. The arrow<br>over the hall tells what's missing."));

        // With several towns the text needs to say which one is meant.
        string Name(string text) => HasOneTown ? text : town.town.shownName + ":<br>" + text;
    }

    /// <summary>Two on a line.</summary>
    private static string ListMaterials(IEnumerable<(int Material, int Missing)> lacks) =>
        string.Concat(lacks.Select((lack, i) => (i % 2 == 0 ? "<br>" : ", ") + Language.LT(Param.Names[lack.Material]) + " x " + lack.Missing));

    /// <summary>
    /// The same three conditions that FindRankAdvice checks one by one: the hall's own check, the
    /// materials and the stores.
    /// </summary>
    private bool LacksNothing(Entity town) => FacilitySystem.CheckLvupItems(town.town.townhall) && !FindMissingMaterials(town).Any()
        && world_.GetSystem<WarehouseSystem>().FindMissingStore(town) == null;

    private bool HasOneTown => world_.GetSystem<TownSystem>().townsCount == 1;

    private static (int, int) GetHallCell(Entity town) => (town.town.townhall.cell.xi, town.town.townhall.cell.yi);

    /// <summary>What the next rank takes and the town doesn't have.</summary>
    private static IEnumerable<(int Material, int Missing)> FindMissingMaterials(Entity town)
    {
        FacilityComponent hall = town.town.townhall.facility;
        int material = 0;
        // The place of a cost in the list is the id of its material, so the counter must also move
        // on for costs of 0.
        foreach (int cost in hall.data.EnumerateLvupCost(hall.limitLevel))
        {
            // Yields the gap, not the cost: a cost of 30 with 12 in store gives 18.
            if (cost > 0 && cost > apdat_.GetPoint(material, town)) yield return (material, cost - apdat_.GetPoint(material, town));
            material++;
        }
    }

    /// <summary>
    /// Goes from the least effort to the greatest: call somebody to a town with room, finish a
    /// door, give away a plot, use a free bed, stake out a plot, and at last add a bed to a larger
    /// house.
    /// </summary>
    private string? FindHomeAdvice()
    {
        if (TownSystem.CanRecruit && FindRoomyTown() is { } roomy)
        {
            (advisedPlace_, advisedSign_) = (GetHallCell(roomy), ButtonIds.AddResident << 16);
            return HasOneTown ? Language.LT("There's room for one more.<br>Touch the sign over the hall.")
                : Language.LT("There's room in <0>.<br>Touch the sign over its hall.", roomy.town.shownName);
        }
        if (FindDoorAdvice() is { } door) return door;
        // A plot can wait for long while everybody there has a home.
        Entity[] crowded = Array.FindAll(world_.GetSystem<TownSystem>().townsCache, HasHomeless);
        // Asks for each crowded town in turn and stops at the first find, whose place and sign
        // FindWaitingPlot has then set.
        if (Array.Exists(crowded, town => FindWaitingPlot(Land.FLAG_GIVE, town)))
            return Language.LT("A plot waits for somebody.<br>Touch the sign on it.");
        // The rest is about homes for people without one.
        if (crowded.Length == 0) return null;
        if (FindFreeBed(crowded) is { } free)
        {
            advisedPlace_ = (free.cell.xi, free.cell.yi);
            return Language.LT("A <0> is free. Touch<br>the sign on it.", free.mapChip.data.name);
        }
        // Skipped when no plot is in stock; a bed in a larger house may still help then.
        if (FindPlot() is { facilityData.hasStock: true } plot)
        {
            // Towns that can pay sort first, as true is greater than false, and keep their order
            // otherwise. FindTownWithRoom takes the first that fits.
            if (FindTownWithRoom(plot, [.. crowded.OrderByDescending(CanPay)]) is { } town)
            {
                // What the stores can't hold never comes by waiting.
                if (!CanPay(town)) return FindRoomAdvice(plot, town);
                (advisedChip_, advisedPlace_) = (plot, HasOneTown ? null : GetHallCell(town));
                return HasOneTown ? Language.LT("Somebody still sleeps in a<br>tent. Stake out a plot.")
                    : Language.LT("Somebody in <0> has<br>no home. Stake out a plot there.", town.town.shownName);
            }
            // No town has room. The reason is only noted here, for FindPlotAdvice to tell among
            // the suggestions, while the search goes on with a bed. A house that could be moved is
            // preferred to the general text.
            fullText_ = plan_.Text ?? fullTown_;

            bool CanPay(Entity town) => Array.TrueForAll(plot.facilityData.GetCosts(), cost => apdat_.CheckPoint(cost.PointType, cost.Value, town));
        }
        // The bed must fit into a finished house that isn't full, in a town where somebody is
        // homeless.
        if (FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)) is not { } bed
            || Array.Find(crowded, town => HasRoomFor(bed, town)) is not { } home) return null;
        (advisedChip_, advisedPlace_) = (bed, HasOneTown ? null : GetHallCell(home));
        // The tab separates the arguments: the bed becomes 0 and the town 1, although the town
        // stands first in the sentence.
        return HasOneTown ? Language.LT("Somebody still sleeps in a tent.<br>A <0> makes room<br>in a larger house.", bed.name)
            : Language.LT("Somebody in <1> has<br>no home. A <0> makes<br>room in a larger house there.", bed.name + "\t" + home.town.shownName);
    }

    /// <summary>
    /// A bed counts if it awaits a lodger, isn't locked in either way and belongs to one of the
    /// given towns.
    /// </summary>
    private Entity? FindFreeBed(Entity[] towns)
    {
        foreach (Entity bed in world_.GetSubSet(ComponentType.Facility))
            if (bed.hasMapChip && FacilitySystem.AwaitsLodger(bed) && bed.facility is { isUseCountLocked: false, isLocked: false } facility
                && Array.IndexOf(towns, facility.belongTown) != -1) return bed;
        return null;
    }

    /// <summary>Of several towns, the first where nobody waits for a home.</summary>
    private Entity? FindRoomyTown()
    {
        // A single town only needs a vacancy. With several, a town where somebody is homeless is
        // passed over even if it has one.
        Entity[] towns = world_.GetSystem<TownSystem>().townsCache;
        return Array.Find(towns, town => TownSystem.IsResidentsEmpty(world_, town)
            && (towns.Length == 1 || TownSystem.GetResidents(world_, town, inFrined: false).All(e => e.resident.isLivingHouse)));
    }

    private bool HasHomeless(Entity town) => TownSystem.GetResidents(world_, town, inFrined: false).Any(e => !e.resident.isLivingHouse);

    /// <summary>
    /// Room for a building site is checked first, so that no place is set when the door couldn't be
    /// built anyway.
    /// </summary>
    private string? FindDoorAdvice() =>
        ChipPlaceSystem.HasRoomForSite(world_) && FindWaitingPlot(Land.FLAG_PLACE_ENTRANCE)
            ? Language.LT("A house waits for its door.<br>Touch the sign on it.") : null;

    private bool FindWaitingPlot(int flag, Entity? town = null)
    {
        // A place that is already set is kept and counts as found, so callers must come here with
        // none.
        advisedPlace_ ??= FindPlotWith(flag, town);
        // Points to the sign that goes with the flag that was looked for.
        if (advisedPlace_ != null) advisedSign_ = flag == Land.FLAG_GIVE ? GameView.VALUE_LAND_GIVE : GameView.VALUE_LAND_PLACE_ENTRANCE;
        return advisedPlace_ != null;
    }

    /// <summary>
    /// Gives the middle of the plot, not its corner: a plot at 10, 20 of 5 by 4 cells gives 12, 22.
    /// </summary>
    private (int, int)? FindPlotWith(int flag, Entity? town = null)
    {
        foreach (LandComponent plot in world_.GetSubSet(ComponentType.Land).Components<LandComponent>())
            if (plot.Check(flag) && (town == null || world_.GetSystem<TownSystem>().SearchTown(plot.xi, plot.yi) == town))
                return (plot.xi + plot.width / 2, plot.yi + plot.height / 2);
        return null;
    }

    /// <summary>
    /// Without a town, a house anywhere will do.
    /// </summary>
    private bool HasRoomFor(MapChipData guestBed, Entity? town = null)
    {
        foreach (Entity plot in world_.GetSubSet(ComponentType.Land))
            if (plot.land is { isHouseSetupFinished: true, isFull: false } && (town == null || world_.GetSystem<LandSystem>().FindTown(plot) == town)
                && ChipPlaceSystem.CheckFurniture(plot, guestBed)) return true;
        return false;
    }

    /// <summary>Of the towns where somebody has no home, the first where a plot fits. Where none does, the plan may have a text: a house that stands in the way
    /// can be moved, if that helps.</summary>
    private Entity? FindTownWithRoom(MapChipData plot, Entity[] crowded)
    {
        // Lands and crowded towns are compared by their number only. Other changes are noticed
        // when Time has passed, or when the town that was found is no longer among the crowded.
        ReadOnlySpan<Entity> lands = world_.GetSubSet(ComponentType.Land).Span;
        if (plan_.Plot != plot || (plan_.Plots, plan_.Crowded) != (lands.Length, crowded.Length) || frames_ >= plan_.Time
            || plan_.Town != null && Array.IndexOf(crowded, plan_.Town) == -1)
        {
            Entity? roomy = Array.Find(crowded, town => new TownPlan(world_, town).HasPlace(plot.sizeWidth, plot.sizeHeight));
            // If a town has room, NextHouse starts at the end, so that no houses are examined.
            // Otherwise it starts at 0, and later calls go through them.
            plan_ = (plot, lands.Length, crowded.Length, frames_ + PlanInterval, roomy, null, roomy != null ? lands.Length : 0, default);
            // Only a failed search sets fullWay_, and only the first crowded town is explained.
            fullTown_ = roomy != null ? null : TownPlan.GetFullText(world_, crowded[0], out fullWay_);
        }
        // One house at each look.
        else if (plan_.NextHouse < lands.Length
            && lands[plan_.NextHouse++] is { land: { isHouseSetupFinished: true, owner: { isDestroyed: false } owner } } land
            && Array.IndexOf(crowded, world_.GetSystem<LandSystem>().FindTown(land)) != -1 && TownPlan.FindBetterPlace(world_, land) != null)
        {
            plan_.Text = Language.LT("No plot fits any more. Touch the<br>house of <0> and<br>choose to move it: that makes room.", owner.human.name);
            // One house is enough, so the search ends until the plan is made anew.
            plan_.NextHouse = lands.Length;
            plan_.House = (land.land.xi + land.land.width / 2, land.land.yi + land.land.height / 2);
        }
        // Null also while houses are still being examined; the caller then reads plan_.Text, which
        // may come at a later call.
        return plan_.Town;
    }

    /// <summary>The first plan of a kind that the player has and could build.</summary>
    private static MapChipData? FindChip(Predicate<MapChipData> isWanted) =>
        Array.Find(Data.mapChipData, chip => chip is { isFound: true, facilityData.hasStock: true } && chip.Check(MapChipData.FLAG_PLACABLE) && isWanted(chip));

    /// <summary>One thing to try at a time. Touched, it makes way for the next.</summary>
    private string? FindSuggestion(Entity town)
    {
        // Between two looks the same suggestion is repeated, even if it has been settled
        // meanwhile.
        if (frames_ >= nextSuggestion_) suggestion_ = Look();
        (suggested_, string? text, advisedChip_, advisedPlace_, advisedStudy_) = suggestion_;
        return text;

        (string?, string?, MapChipData?, (int, int)?, ResearchData?) Look()
        {
            // Set before the search, so that a look without result also waits 60 updates.
            nextSuggestion_ = frames_ + SuggestionInterval;
            // The first name that isn't heard and has a text wins, so later entries aren't
            // evaluated.
            foreach ((string name, Func<Entity, string?> find) in suggestions_ ??= GetSuggestions())
                if (!heard_.Contains(name) && find(town) is { } text) return (name, text, advisedChip_, advisedPlace_, advisedStudy_);
            // All fields are null, which also clears the targets when FindSuggestion copies them.
            return default;
        }
    }

    /// <summary>In a menu the player may do what she advises: she looks as soon as the map is back.</summary>
    internal void LookAgain()
    {
        nextSuggestion_ = 0;
        // Moves on to just before the next multiple of SearchInterval. If that were 20, a count of
        // 47 would become 59, and one more update would reach 60. A count that is there already
        // stays.
        frames_ += SearchInterval - 1 - frames_ % SearchInterval;
    }

    /// <summary>The player has heard of it.</summary>
    internal void PassOver()
    {
        // Advice without a name, such as that about ranks and homes, can't be passed over and
        // stays.
        if (suggested_ != null) heard_.Add(suggested_);
        nextSuggestion_ = 0;
    }

    /// <summary>
    /// The order is the priority. The names are the keys in heard_, so two entries with the same
    /// name would be silenced together. The functions get the first town, and those that look at
    /// the whole realm ignore it.
    /// </summary>
    private (string Name, Func<Entity, string?> Find)[] GetSuggestions() =>
    [
        // Near the end nothing matters more.
        .. GetIslandSuggestions(),
        ("full", FindPlotAdvice),
        (Jobs, _ => FindJobAdvice()),
        ("hall", _ => Suggest(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL), "You have a <0>. Found<br>another town where the fog is gone.")),
        ("spring", _ => FindTownWithoutSpring() is { } town
            ? Suggest(FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY)), "<1> has no <0>.<br>Nobody gets well there.",
            town.town.shownName) : null),
        ("chair", FindChairAdvice),
        .. GetChildSuggestions(),
        ("trophies", _ => world_.GetSystem<TrophySystem>().ReceivableCount > 0 && FindBuilding(MapChipData.CATEGORY_TROPHY) is { } board
            ? SuggestPlace(board.cell, "Glints wait on the <0>.<br>Touch it.", board.mapChip.data.name) : null),
        ("chests", _ => HasNewChests ? FindChestAdvice() : null),
        ("eggs", _ => Holds(Script.Type.EggStockNum)
            ? Suggest(FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE)), "An egg lies in store. In an<br><0> it hatches.")
            : null),
        .. GetCoupleSuggestions(),
        .. GetGrowthSuggestions(),
        ("guests", _ => FindUnownedHarbour() is { } port ? SuggestPlace(port.cell, "A harbour is free. Touch it and<br>give it to a town: guests come.")
            : null),
        ("bed", _ => FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)) is { } bed && HasRoomFor(bed)
            ? Suggest(bed, "A <0> in a larger house<br>takes a second resident.") : null),
        ("study", _ => FindNewStudy()),
        ("news", _ => Suggest(FindChip(IsNews), "Never built yet:<br><0>. Try it.")),
        ("room", town => FindChip(chip => IsNew(chip) && !ChipPlaceSystem.CheckCost(1, chip, null, executesEvent: false) && HasNoRoomFor(chip)) is { } chip
            ? FindRoomAdvice(chip, town) : null),
    ];

    private string? FindPlotAdvice(Entity town)
    {
        // Set by FindHomeAdvice earlier in the same FindAdvice call, so this finder says nothing
        // unless that search has just failed.
        if (fullText_ == null) return null;
        // A text other than fullTown_ is about a house that can be moved, so its place is shown.
        // Otherwise a hut that widens the town comes first if the stores can't hold its cost, and
        // then whatever TownPlan named, a building or a study: the cast that doesn't fit gives
        // null.
        if (fullText_ != fullTown_) advisedPlace_ = plan_.House;
        else if (TownPlan.FindWidener() is { } hut && FindRoomAdvice(hut, town) is { } room) return room;
        else (advisedChip_, advisedStudy_) = (fullWay_ as MapChipData, fullWay_ as ResearchData);
        return fullText_;
    }

    /// <summary>
    /// One town whose stores could hold the cost is enough to make this false.
    /// </summary>
    private bool HasNoRoomFor(MapChipData chip) => Array.TrueForAll(world_.GetSystem<TownSystem>().townsCache,
        town => WarehouseSystem.FindLackOfRoom(town, chip.facilityData.GetCosts()) != null);

    /// <summary>Null when the town only has to wait for what a building costs.</summary>
    private string? FindRoomAdvice(MapChipData chip, Entity town)
    {
        if (WarehouseSystem.FindLackOfRoom(town, chip.facilityData.GetCosts()) is not { } lack
            || WarehouseSystem.DescribeWayOut(lack) is not { } way) return null;
        // Points to the store if it can be built now, and otherwise to a study that brings it.
        advisedChip_ = lack.Store is { facilityData.hasStock: true } store ? store : null;
        if (advisedChip_ == null) advisedStudy_ = world_.GetSystem<ResearchSystem>().FindStudyThatBrings(chip => chip == lack.Store);
        return Language.LT("A <0> takes more <1><br>than the stores hold.", chip.name + "\t" + Language.LT(Param.Names[lack.Material])) + "<br>" + way;
    }

    /// <summary>Chests lie in store, and none was ever opened.</summary>
    private static bool HasNewChests => Holds(Script.Type.TreasureStockNum) && !Holds(Script.Type.TreasureAnalysisCount);

    /// <summary>
    /// Tells why nobody opens the chests: those who could are exploring, or studying, or there's
    /// nobody who could. Null when one of them is free, as nothing needs to be done then.
    /// </summary>
    private string? FindChestAdvice()
    {
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        Entity[] openers = [.. RealmSystem.GetResidents(world_, includeFriend: false).Where(CanOpenChests)];
        if (Array.Exists(openers, e => !IsExploring(e) && !studies.IsAttached(e))) return null;
        if (Array.Find(openers, IsExploring) is { } explorer)
            return SuggestPlace(explorer.cell, "<0> can open the chests,<br>but is out exploring.", explorer.human.name);
        // Nobody is free and nobody is exploring, so all openers are attached to studies, and the
        // first can be named.
        if (openers.Length > 0)
            return Language.LT("<0> studies, and the<br>chests stay shut. A second<br>Thinker could open them.", openers[0].human.name);
        return Array.Find(Data.houseData, house => house is { isFound: true, category: HouseData.CATEGORY_ANALYSIS }) is { } office
            ? Language.LT("Chests lie in store. They open when<br>a Thinker lives in a <0>.", office.name) : null;
    }

    /// <summary>
    /// Narrower than IsAway: fights and surveys don't count.
    /// </summary>
    private static bool IsExploring(Entity e) => e.human.Check(HumanComponent.FLAG_DISPATCH);

    /// <summary>In a Chest Office, or at a bench that stands in their town.</summary>
    private bool CanOpenChests(Entity e) => e.skill?.HasSkillTypeOf(SkillData.TYPE_TREASURE_ANALYSIS) == true
        && (e.resident?.houseData?.category == HouseData.CATEGORY_ANALYSIS
            || e.resident?.town is { isDestroyed: false } town
                && world_.GetSystem<TownSystem>().GetBuildings(town.town.id)?.Exists(AISystem.IsAnalysisFacility) == true);

    /// <summary>
    /// Wraps the count in a condition of one line, so that CheckTerm judges it like those in the
    /// data.
    /// </summary>
    private static bool Holds(Script.Type count) => apdat_.CheckTerm([(int)count, 1, Script.COMPARA_OVER]);

    /// <summary>Only while none of its kind stands anywhere.</summary>
    private string? Suggest(MapChipData? chip, string text, string? names = null)
    {
        // With names the text is about one town, as for the spring, so the same building elsewhere
        // doesn't silence it. The building must be in stock and affordable in either case.
        if (chip is not { facilityData.hasStock: true } || names == null && HasBuiltOne(chip)
            || !ChipPlaceSystem.CheckCost(1, chip, null, executesEvent: false)) return null;
        advisedChip_ = chip;
        return Language.LT(text, names == null ? chip.name : chip.name + "\t" + names);
    }

    private string SuggestPlace(CellComponent cell, string text, string args = "")
    {
        advisedPlace_ = (cell.xi, cell.yi);
        return Language.LT(text, args);
    }

    /// <summary>
    /// A site counts by what it will become as well as by what it is. Halls count as not built, as
    /// otherwise a second town would never be suggested.
    /// </summary>
    private bool HasBuiltOne(MapChipData chip)
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility.hasMapChip && (facility.mapChip.data == chip || facility.construction?.data == chip))
                return chip.category != MapChipData.CATEGORY_TOWN_HALL;
        return false;
    }

    /// <summary>
    /// Those that can't be paid for are left to the "room" entry, which asks whether the stores are
    /// too small.
    /// </summary>
    private bool IsNews(MapChipData chip) => IsNew(chip) && ChipPlaceSystem.CheckCost(1, chip, null, executesEvent: false);

    /// <summary>
    /// Leaves out what isn't worth trying for its own sake, what comes only by evolution and, with
    /// a single town, the cart park.
    /// </summary>
    private bool IsNew(MapChipData chip) =>
        chip is
        {
            type: MapChipData.TYPE_BUILDING,
            category: not (MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_SIGNBOARD or MapChipData.CATEGORY_TORCH)
        }
        && !(HasOneTown && chip.category == MapChipData.CATEGORY_CART_PARK)
        && !chip.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY) && !HasBuiltOne(chip);

    /// <summary>
    /// During construction the future building decides, so a spring that is being built already
    /// counts. A locked one doesn't.
    /// </summary>
    private Entity? FindTownWithoutSpring() => Array.Find(world_.GetSystem<TownSystem>().townsCache, town =>
        !world_.GetSubSet(ComponentType.Facility).entities.Any(e => e is { hasMapChip: true, facility.isLocked: false } && e.facility.belongTown == town
            && (e.construction?.data ?? e.mapChip.data).facilityData.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY)));

    /// <summary>
    /// The harbour must belong to no town and lie in an explored area.
    /// </summary>
    private Entity? FindUnownedHarbour() => world_.GetSubSet(ComponentType.Facility).entities.FirstOrDefault(e =>
        VisitorSystem.IsPort(e) && e.facility.isIndependence && world_.GetSystem<AreaSystem>().GetAreaState(e.cell.xi, e.cell.yi) == AreaData.STATE_EXPLORED);

    private string? FindNewStudy()
    {
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        // Without an idle researcher a new study isn't advised.
        if (studies.GetResearchers(inRunning: false).FirstOrDefault(IsIdle) is not { } thinker) return null;
        Entity? town = thinker.resident.town;
        // Studies that were never done and aren't under way. False sorts before true, so one that
        // lacks nothing is taken first, and one with lacks comes up only if all have some.
        if (studies.researches.Where(study => study is { researchCount: 0, state: model.research.Research.State.None, data.isFound: true })
            .OrderBy(study => ResearchSystem.FindLacks(study, town).Any()).FirstOrDefault() is not { } next) return null;
        advisedStudy_ = next.data;
        // When none can be paid, what to gather says more.
        return ResearchSystem.FindLacks(next, town).ToArray() is { Length: > 0 } lacks
            ? next.data.name + ":<br>" + Language.LT("<0>が不足しています", ListMaterials(lacks))
            : Language.LT("<0> has time to think.<br>Nobody has studied<br><1> yet.", thinker.human.name + "\t" + next.data.nameText);
    }

    /// <summary>
    /// A thinker who could open new chests isn't called idle, so that the advice doesn't draw them
    /// into a study instead.
    /// </summary>
    private bool IsIdle(Entity thinker) =>
        !thinker.human.Check(HumanComponent.FLAG_CONQUEST | HumanComponent.FLAG_SURVEY | HumanComponent.FLAG_DATE)
        && !(HasNewChests && CanOpenChests(thinker));

    /// <summary>At the highest rank a curio lifts the limit.</summary>
    private string? FindChairAdvice(Entity town)
    {
        // Needs a town at its highest rank, a curio for ranks that can be sold now, and a kind of
        // shop to name.
        if (!TownSystem.IsMaxTownRank(town)
            || Array.Find(Data.valuableData, row => row is { bonusType: ValuableData.VALUABLE_TYPE_TOWN_RANK } && row.EnableSale()) is not { } chair
            || MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_VALUABLESHOP) is not { } shop) return null;
        // The shop may not stand yet. The text is the same then, only without a place.
        if (FindBuilding(MapChipData.CATEGORY_VALUABLESHOP)?.cell is { } cell) advisedPlace_ = (cell.xi, cell.yi);
        return Language.LT("Rank <0> is as high as it goes,<br>says the chair. The <1><br>has a <2>.",
            Param.GetValue(town, Param.Rank) + "\t" + shop.name + "\t" + chair.name);
    }

    /// <summary>
    /// The last resort of FindAdvice, also used for blocked steps: first somebody should explore,
    /// then a growing hall is mentioned, then the points.
    /// </summary>
    private string? FindPointsAdvice(Entity town)
    {
        Parameter rank = town.parameter[Param.Rank];
        if (rank.value >= AdvisedRanks) return null;
        if (world_.GetSystem<DispatchSystem>().dispatchsCount == 0) return Language.LT("Nobody is out exploring. Touch<br>the two heads at the side and<br>send somebody to the fog.");
        // At rank 3 with 40 of 100 points this says 60 points to rank 4.
        return GetGrowingHallText()
            ?? Language.LT("Each beaten Dozer fills the<br>star. <0> <0:point|points> to rank <1>.", (rank.maxExp - rank.exp) + "\t" + (rank.value + 1));
    }

    /// <summary>
    /// Looks at the first town only. The rank rises when the hall is done, so the text names the
    /// present one plus 1.
    /// </summary>
    private string? GetGrowingHallText() => world_.GetSystem<TownSystem>().townsCache is [{ isDestroyed: false } town, ..]
        && town.town.townhall is { isDestroyed: false, facility.isUpgrading: true }
        ? Language.LT("The hall grows to rank <0>.<br>Look around until then.", (Param.GetValue(town, Param.Rank) + 1).ToString()) : null;
}
