namespace ecs;

// Buildings that are missing, new, or wait for something.
internal sealed partial class GuideAdvice
{
    /// <summary>Advice that leads to something that stands on the map.</summary>
    private static Advice At(Entity place, string text, string args = "") => new(Language.LT(text, args), Place: GetCell(place));

    /// <summary>
    /// Suggests a building, if the player has its plan and can pay for it. Without <paramref name="names"/> it's suggested only while no such building stands
    /// anywhere. Town halls are suggested in any case, as another one founds another town.
    /// </summary>
    /// <param name="names">Further names to put into the text, after that of the building.</param>
    private Advice? Suggest(MapChipData? chip, string text, string? names = null) =>
        chip is not { facilityData.hasStock: true } || names == null && HasBuiltOne(chip) || !CanBePaid(chip) ? null
            : new(Language.LT(text, names == null ? chip.name : chip.name + "\t" + names), chip);

    /// <summary>The first plan of a kind that the player has and could build.</summary>
    private static MapChipData? FindChip(Predicate<MapChipData> isWanted) =>
        Array.Find(Data.mapChipData, chip => chip is { isFound: true, facilityData.hasStock: true } && chip.Check(MapChipData.FLAG_PLACABLE) && isWanted(chip));

    private static bool CanBePaid(MapChipData chip) => ChipPlaceSystem.CheckCost(1, chip, null, executesEvent: false);

    private bool HasBuiltOne(MapChipData chip)
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility.hasMapChip && (facility.mapChip.data == chip || facility.construction?.data == chip))
                return chip.category != MapChipData.CATEGORY_TOWN_HALL;
        return false;
    }

    private static bool Holds(Script.Type count) => apdat_.CheckTerm([(int)count, 1, Script.COMPARA_OVER]);

    private Advice? FindTownWithoutSpring() => Array.Find(Towns, town =>
        !world_.GetSubSet(ComponentType.Facility).entities.Any(e => e is { hasMapChip: true, facility.isLocked: false } && e.facility.belongTown == town
            && (e.construction?.data ?? e.mapChip.data).facilityData.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY))) is { } town
        ? Suggest(FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY)), "<1> has no <0>.<br>Nobody gets well there.",
            town.town.shownName) : null;

    private Advice? FindTrophyGlints() =>
        world_.GetSystem<TrophySystem>().ReceivableCount > 0 && FindBuilding(MapChipData.CATEGORY_TROPHY) is { } board
            ? At(board, "Glints wait on the <0>.<br>Touch it.", board.mapChip.data.name) : null;

    private Advice? FindEgg() => Holds(Script.Type.EggStockNum)
        ? Suggest(FindChip(chip => chip.facilityData.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE)), "An egg lies in store. In an<br><0> it hatches.") : null;

    private Advice? FindNewBuilding() => Suggest(FindChip(chip => IsNew(chip) && CanBePaid(chip)), "Never built yet:<br><0>. Try it.");

    private bool IsNew(MapChipData chip) =>
        chip is
        {
            type: MapChipData.TYPE_BUILDING,
            category: not (MapChipData.CATEGORY_TOWN_HALL or MapChipData.CATEGORY_SIGNBOARD or MapChipData.CATEGORY_TORCH)
        }
        && !(HasOneTown && chip.category == MapChipData.CATEGORY_CART_PARK)
        && !chip.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY) && !HasBuiltOne(chip);

    /// <summary>Tells how to get larger stores when a new kind of building costs more than any town can store.</summary>
    private Advice? FindLackOfRoom() =>
        FindChip(chip => IsNew(chip) && !CanBePaid(chip) && HasNoRoomFor(chip)) is { } chip ? GetRoomAdvice(chip, Towns[0]) : null;

    private bool HasNoRoomFor(MapChipData chip) => Array.TrueForAll(Towns, town => WarehouseSystem.FindLackOfRoom(town, chip.facilityData.GetCosts()) != null);

    /// <summary>
    /// How the town's stores can be made large enough for what a building costs. Null when they are large enough already, or when nothing enlarges them.
    /// </summary>
    private Advice? GetRoomAdvice(MapChipData chip, Entity town)
    {
        if (WarehouseSystem.FindLackOfRoom(town, chip.facilityData.GetCosts()) is not { } lack
            || WarehouseSystem.DescribeWayOut(lack) is not { } way) return null;
        MapChipData? store = lack.Store is { facilityData.hasStock: true } ? lack.Store : null;
        return new(Language.LT("A <0> takes more <1><br>than the stores hold.", chip.name + "\t" + Language.LT(Param.Names[lack.Material])) + "<br>" + way,
            store, Study: store == null ? world_.GetSystem<ResearchSystem>().FindStudyThatBrings(chip => chip == lack.Store) : null);
    }

    /// <summary>Whether chests lie in store, and none was ever opened.</summary>
    private static bool HasNewChests => Holds(Script.Type.TreasureStockNum) && !Holds(Script.Type.TreasureAnalysisCount);

    private Advice? FindChests()
    {
        if (!HasNewChests) return null;
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        Entity[] openers = [.. People.Where(CanOpenChests)];
        if (Array.Exists(openers, e => !IsExploring(e) && !studies.IsAttached(e))) return null;
        if (Array.Find(openers, IsExploring) is { } explorer)
            return At(explorer, "<0> can open the chests,<br>but is out exploring.", explorer.human.name);
        if (openers.Length > 0)
            return new(Language.LT("<0> studies, and the<br>chests stay shut. A second<br>Thinker could open them.", openers[0].human.name));
        return Array.Find(Data.houseData, house => house is { isFound: true, category: HouseData.CATEGORY_ANALYSIS }) is { } office
            ? new(Language.LT("Chests lie in store. They open when<br>a Thinker lives in a <0>.", office.name)) : null;
    }

    /// <summary>Whether somebody can open chests: in a Chest Office, or at a bench that stands in their town.</summary>
    private bool CanOpenChests(Entity e) => e.skill?.HasSkillTypeOf(SkillData.TYPE_TREASURE_ANALYSIS) == true
        && (e.resident?.houseData?.category == HouseData.CATEGORY_ANALYSIS
            || e.resident?.town is { isDestroyed: false } town
                && world_.GetSystem<TownSystem>().GetBuildings(town.town.id)?.Exists(AISystem.IsAnalysisFacility) == true);
}
