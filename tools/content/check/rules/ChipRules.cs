/*
 * Tests the map chips and the facilities tied to them. Check first asks for the chips that must
 * exist, by type, category, flag or id, then tests the land plots, and at last goes through the
 * single chips, each together with its facility. CheckTerrains is a separate entry for the terrain
 * table, which Check doesn't call. Both read the game's shared Data, so the tables must be loaded
 * before, and both add their faults to the given TableSet under the rule name that it holds at
 * that time.
 */
using data;
using ext.util;
using main;
using static data.MapChipData;

namespace content.check.rules;

/// <summary>Tests what the map, its roads, houses and caves are built from.</summary>
internal sealed class ChipRules(TableSet tables)
{
    /// <summary>
    /// At least one chip of each type must exist; a type added here is demanded by CheckNeeded
    /// without further code.
    /// </summary>
    private static readonly int[] neededTypes_ =
        [TYPE_SIDE, TYPE_LAND, TYPE_ENTRANCE, TYPE_MATERIAL, TYPE_LAND_BOUNDARY, TYPE_CONSTRUCTION, TYPE_HIDE, TYPE_BURNMARK];

    private static readonly int[] neededCategories_ =
        [CATEGORY_GROUND, CATEGORY_GATE, CATEGORY_TOWN_HALL, CATEGORY_WASTELAND, CATEGORY_SIGNBOARD, CATEGORY_CONSTRUCTION_RESERVED, CATEGORY_LOG_BRIDGE];

    /// <summary>
    /// Each flag is looked for by itself, so one plot whose facility has several of them serves for
    /// them all.
    /// </summary>
    private static readonly int[] plotFlags_ =
        [FacilityData.FLAG_LAND_S, FacilityData.FLAG_LAND_M, FacilityData.FLAG_LAND_L, FacilityData.FLAG_LAND_XL];

    /// <summary>The first and the last type of terrain on which caves open.</summary>
    private const int FirstLand = 1, LastLand = 7;

    public static void Check(TableSet tables)
    {
        var rules = new ChipRules(tables);
        rules.CheckNeeded();
        rules.CheckFixed();
        rules.CheckPlots();
        // Spare rows, named "-", are left out here because they only keep an id from being reused,
        // and their other cells needn't make sense.
        foreach (MapChipData chip in TableSet.Rows<MapChipData>())
            if (!TableSet.IsSpare(chip)) rules.CheckChip(chip);
    }

    private void CheckNeeded()
    {
        foreach (int type in neededTypes_)
            if (FirstDataTypeOf(type) == null)
                tables.Fail<MapChipData>($"There is no chip of type {type}, which every world needs.");
        foreach (int category in neededCategories_)
            if (FirstDataCategoryOf(category) == null)
                tables.Fail<MapChipData>($"There is no chip of category {category}, which every world needs.");
        // From here on a chip must meet several conditions at once, which the lists of single
        // types and categories can't express.
        Need("ring around a town hall (type 13, category 52)", chip => chip is { type: TYPE_TOWNHALL_BOUNDARY, category: CATEGORY_TOWNHALL_BOUNDARY });
        Need("first barrier of a town (flag 0x8000) with a facility", chip => chip.Check(FLAG_INIT_BARRIER) && chip.relatedDataType == RELATED_DATA_FACILITY);
        Need("store that comes with a town hall (flag 0x10000000)", chip => chip.Check(FLAG_TOWN_HALL_WAREHOUSE));
        // The size must match as it stands: 2 × 4 won't do. Log bridges are kept out by their
        // category, even where the rest fits.
        Need("pier of 4 × 2 cells (type 9, flag 0x2000000)",
            chip => chip is { type: TYPE_BRIDGE, category: not CATEGORY_LOG_BRIDGE, sizeWidth: 4, sizeHeight: 2 } && chip.Check(FLAG_NO_DESTRUCT));
    }

    private void Need(string what, Predicate<MapChipData> match)
    {
        // No row can be blamed for a missing chip, so the fault goes to the table as a whole.
        if (!TableSet.Rows<MapChipData>().Any(chip => match(chip))) tables.Fail<MapChipData>($"There is no {what}.");
    }

    /// <summary>Rows that the code knows by number.</summary>
    private void CheckFixed()
    {
        Fix(0, "plain ground", chip => chip is { type: TYPE_TERRAIN, category: CATEGORY_GROUND });
        foreach (int id in Define.WATER_MAPCHIP_DATA_IDS) Fix(id, "water", chip => chip.category == CATEGORY_WATER);
        Fix(Define.CHURCH_DATA_ID, "the wedding furniture", chip => chip.type == TYPE_FURNITURE);
        Fix(246, "the nest under eggs", chip => chip.type == TYPE_FURNITURE);
    }

    private void Fix(int id, string what, Predicate<MapChipData> match)
    {
        // A missing row is a fault of the table; a row of the wrong kind is told at its own line,
        // under the category column even when the test was of its type.
        if (TableSet.Find<MapChipData>(id) is not { } chip) tables.Fail<MapChipData>($"Row {id} must be {what}.");
        else if (!match(chip)) tables.Fail(chip, nameof(chip.category), $"must be {what}.");
    }

    private void CheckPlots()
    {
        MapChipData[] plots = [.. TableSet.Rows<MapChipData>().Where(chip => chip is { type: TYPE_COMMAND, category: CATEGORY_LAND })];
        // A plot without a facility gives null, which isn't true, so it counts for none of the
        // flags.
        foreach (int flag in plotFlags_)
            if (!Array.Exists(plots, chip => GetFacility(chip)?.Check(flag) == true))
                tables.Fail<MapChipData>($"There is no land plot whose facility has the flag 0x{flag:x}.");
        // The shorter side decides: 6 × 8 passes, 5 × 10 fails.
        foreach (MapChipData plot in plots)
            if (Math.Min(plot.sizeWidth, plot.sizeHeight) < 6)
                tables.Fail(plot, nameof(plot.sizeWidth), "is too small: a house is furnished on 6 × 6 cells at least.");
    }

    /// <summary>
    /// Null has two causes: the chip is tied to something other than a facility, or its id leads to
    /// no row. The callers treat both alike.
    /// </summary>
    private static FacilityData? GetFacility(MapChipData chip) =>
        chip.relatedDataType == RELATED_DATA_FACILITY ? TableSet.Find<FacilityData>(chip.relatedDataId) : null;

    /// <summary>
    /// The tests don't depend on each other, so one chip can collect several faults. Those of the
    /// facility are told at the facility's own line, not the chip's. Without a facility the
    /// comparisons through ?. don't hold, so such a chip passes them.
    /// </summary>
    private void CheckChip(MapChipData chip)
    {
        FacilityData? facility = GetFacility(chip);
        // Other code relies on the shared number: RowPrinter.GetName takes a facility's name from
        // the chip with the same id.
        if (facility != null && chip.relatedDataId != chip.id)
            tables.Fail(chip, nameof(chip.relatedDataId), "A chip's facility has the chip's own number.");
        if (facility != null && facility.type != chip.category)
            tables.Fail(facility, nameof(facility.type), $"is {facility.type}, but its chip has the category {chip.category}.");
        if (facility == null && chip.type == TYPE_FURNITURE)
            tables.Fail(chip, nameof(chip.relatedDataType), "Furniture needs a facility.");
        if (facility?.Check(FacilityData.FLAG_ASSIGNABLE) == true
            && chip.category is not (CATEGORY_TOWER or CATEGORY_CART_PARK or CATEGORY_MINE or CATEGORY_LAB))
            tables.Fail(facility, nameof(facility.flag), "has 0x2000, but no menu to choose its staff. A bed for a second resident has 0x8000 alone.");
        // Only the first rate counts, and an empty list gives 0, so it is a fault as well.
        if (facility?.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE) == true && facility.recoveryRates.FirstOrDefault() == 0)
            tables.Fail(facility, nameof(facility.recoveryRates), "The monster that lives here never gets well after a fight.");
        // Comparing with false, rather than negating, keeps out chips without a facility, for
        // which the result is null.
        if (facility?.Check(FacilityData.FLAG_USE) == false && Array.Exists(facility.bonusParameters, range => range.Max() > 0))
            tables.Fail(facility, nameof(facility.flag), "Who comes here would learn something, but without 0x4 nobody comes.");
        if (facility?.useCountLimitUnlockItemId == -1 && chip.category == CATEGORY_ENEMY_GENERATOR)
            tables.Fail(facility, nameof(facility.useCountLimitUnlockItemId), $"After {Define.ENEMY_GENERATOR_LOCK_DAY_COUNT} days it rests for good.");
        if (chip.type is TYPE_BARRIER or TYPE_BARRIER_ENTRANCE && chip.Check(FLAG_NO_TRAFFIC))
            tables.Fail(chip, nameof(chip.flag), "A barrier with 0x2000 shuts people in.");
        if (chip.category == CATEGORY_WAREHOUSE && chip is not { sizeWidth: 1, sizeHeight: 1, unitWidth: 1, unitHeight: 1 })
            tables.Fail(chip, nameof(chip.sizeWidth), "A warehouse takes one cell.");
        // The smaller cost decides: 0 and 5 fail, 1 and 5 pass. Chips of the command type may have
        // lower costs.
        if (Math.Min(chip.movementCost, chip.targetCost) < 1 && chip.type != TYPE_COMMAND)
            tables.Fail(chip, nameof(chip.movementCost), "Path costs are 1 or more.");
        // The smallest of the four decides, but the fault names sizeWidth, whichever it was.
        if (new[] { chip.sizeWidth, chip.sizeHeight, chip.unitWidth, chip.unitHeight }.Min() < 1)
            tables.Fail(chip, nameof(chip.sizeWidth), "Sizes are 1 or more.");
        if (chip.moveSpeedRate < 1)
            tables.Fail(chip, nameof(chip.moveSpeedRate), "Who comes here never gets on: speeds are 1 % or more.");
        // Both count from 0, so the last icon is at 15 in a row and the last row is 16.
        if (chip.iconU > 15 || chip.iconV > 16)
            tables.Fail(chip, nameof(chip.iconU), "There are 16 icons in a row, and 17 rows.");
        // A building with id 23 needs picture 123, a piece of furniture with id 23 needs 23. For
        // other resources img is compared with itself, so they pass.
        int picture = chip.res switch { AppData.RSRES_BUILDING => 100 + chip.id, AppData.RSRES_FURNITURE => chip.id, _ => chip.img };
        if (chip.img != picture) tables.Fail(chip, nameof(chip.img), $"is {chip.img}, but the row's own picture is {picture}.");
        if (chip.category == CATEGORY_MATERIAL_PLACE && facility != null) CheckMaterialPlace(facility);
        if (chip.category == CATEGORY_DUNGEON) CheckCave(chip);
    }

    private void CheckMaterialPlace(FacilityData place)
    {
        // The materials are compared only when both tables have a row with this id; if one is
        // missing, nothing is told here.
        if (TableSet.Find<WarehouseData>(place.dataId) is { } warehouse && TableSet.Find<MaterialData>(place.dataId) is { } material
            && warehouse.materialType != material.type)
            tables.Fail(place, nameof(place.dataId), $"The rows {place.dataId} of Warehouse and Material name different materials.");
    }

    private void CheckCave(MapChipData cave)
    {
        if (cave is not { sizeWidth: 2, sizeHeight: 2, unitWidth: 1, unitHeight: 1 })
            tables.Fail(cave, nameof(cave.sizeWidth), "A cave is one unit of 2 × 2 cells, or each cell becomes a cave.");
        // Both flags are needed, and 0x10400 is the two together; a cave that lacks either gets
        // this one fault.
        if (!cave.Check(FLAG_NO_CONSTRUCTION) || !cave.Check(FLAG_OUT_TERRITORY_OK))
            tables.Fail(cave, nameof(cave.flag), "A cave needs 0x10400: nobody builds it, and it opens outside towns.");
    }

    /// <summary>
    /// Types 1 to 7 need exactly one cave row each: none is a fault, and so are two. The faults go
    /// to the terrain table as a whole, with the number found.
    /// </summary>
    public static void CheckTerrains(TableSet tables)
    {
        for (int land = FirstLand; land <= LastLand; land++)
        {
            int caves = TableSet.Rows<TerrainData>().Count(row => row.type == land && row.category == TerrainData.CATEGORY_DANGEON);
            if (caves != 1)
                tables.Fail<TerrainData>($"Land of type {land} has {caves} cave rows (category 2) instead of one.");
        }
    }
}
