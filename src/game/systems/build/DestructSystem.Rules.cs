/*
 * Decides whether the chip at a cell may be demolished. CheckDestruct goes through the cases in
 * order, and the first that applies settles the answer: building sites, town halls, plain ground,
 * flags and kind, then what the facility is busy with. Its mapChipData is the kind on which the
 * tool is set, which in a range must match what stands on each cell. With toast set, some refusals
 * are also explained to the player.
 */
using game.ui;
using Rect = ext.util.Rect;

namespace ecs;

// What may be demolished.
public sealed partial class DestructSystem
{
    private const int EventTownAreaInUse = 87;

    /// <param name="toast">Tells the player why not.</param>
    /// <param name="byAttack">Monsters only tear down what they may attack.</param>
    public static bool CheckDestruct(World world, int xi, int yi, MapChipData? mapChipData, bool isRangeMode = false, bool toast = false, bool byAttack = false)
    {
        if (mapChipData == null || MapSystem.GetMapChip(world.map, xi, yi, building: true) is not { isDestroyed: false, hasMapChip: true } chip) return false;
        if (byAttack && !chip.mapChip.data.Check(MapChipData.FLAG_ATTACK_TARGET)) return false;
        // This comes before the comparison of kinds below because the chip of a site is of
        // TYPE_CONSTRUCTION; what it will become is in site.construction.data. Attacks skip this
        // and fall under the other rules.
        if (!byAttack && FindSite(chip) is { } site) return (!isRangeMode || site.construction.data == mapChipData) && CanTakeBack(site);
        if (mapChipData.category == MapChipData.CATEGORY_TOWN_HALL) return CanDestructTownHall(chip);
        // Plain ground can't be demolished: it's what demolishing leaves behind.
        if (mapChipData.category == MapChipData.CATEGORY_GROUND) return false;
        if (mapChipData.Check(MapChipData.FLAG_NO_DESTRUCT) || isRangeMode && chip.mapChip.data != mapChipData) return false;
        if (!chip.hasFacility) return true;
        if (!byAttack && IsFixture(chip))
        {
            if (toast) Toast.Add(Language.LT("It's part of the house:<br>Rearrange moves it."));
            return false;
        }
        if (GetUse(world, chip) is { } use)
        {
            if (toast) Toast.Add(Language.LT(use));
            return false;
        }
        if (mapChipData.category == MapChipData.CATEGORY_BABY_BED && chip.facility.Check(FacilityComponent.FLAG_CHILD_GROWING)) return false;
        // The search through the whole area comes last, and only for facilities that widen a town.
        if (!chip.facility.data.Check(FacilityData.FLAG_TOWN_AREA_EXPAND) || !IsExpansionInUse(world, chip)) return true;
        if (toast) apdat_.ExecEvent(EventTownAreaInUse);
        return false;
    }

    /// <summary>Nobody sells what a house came with, so it stays as long as the house does.</summary>
    private static bool IsFixture(Entity chip) => chip.hasFacility && chip.facility.Check(FacilityComponent.FLAG_FIXTURE);

    /// <summary>What keeps people busy in a building and has to end before it goes; null when nothing does.</summary>
    private static string? GetUse(World world, Entity building)
    {
        // The first reason found is returned untranslated; CheckDestruct puts it through
        // Language.LT.
        FacilityComponent facility = building.facility;
        if (facility.data.isUpgrading) return "レベルアップ中は撤去できません";
        if (facility.data.Check(FacilityData.FLAG_RESEARCHABLE) && world.GetSystem<ResearchSystem>().IsRunningResearch(building)) return "研究中は撤去できません";
        return facility.data.Check(FacilityData.FLAG_ASSIGNABLE) && facility.AnyStaff() ? "担当者を外してからにしてください" : null;
    }

    /// <summary>Whether something would be left outside all towns if this chip no longer widened its town.</summary>
    private static bool IsExpansionInUse(World world, Entity expansion)
    {
        TownSystem towns = world.GetSystem<TownSystem>();
        Rect area = TownSystem.GetTownAreaExpansionRect(expansion);
        // Only the halls' own rectangles count as what remains; ground that another expansion
        // covers doesn't.
        Rect[] townHalls = [.. towns.townsCache.Select(town => TownSystem.GetTownAreaExpansionRect(town.town.townhall))];
        if (world.GetSystem<LandSystem>().SearchLandsHit(area).Any(land => IsOutside(new Rect(land.land.xi, land.land.yi, land.land.width, land.land.height))))
            return true;
        CellCullingSystem cells = world.GetSystem<CellCullingSystem>();
        for (int y = area.y; y < area.y + area.height; y++)
            for (int x = area.x; x < area.x + area.width; x++)
                foreach (Entity e in cells.GetCellEntities(x, y))
                {
                    if (e == expansion || e is not { isDestroyed: false, hasConstruction: false, hasMapChip: true }) continue;
                    MapChipData data = e.mapChip.data;
                    // Chips that are allowed outside a town can't be stranded, so they don't hold
                    // the expansion back.
                    if (!data.Check(MapChipData.FLAG_PLACABLE) || data.Check(MapChipData.FLAG_OUT_TERRITORY_OK)
                        || e.hasFacility && e.facility.data.Check(FacilityData.FLAG_SPECIAL_FACILITY)) continue;
                    if (IsOutside(e.hasMapChipRect ? e.mapChipRect.ToRect() : new Rect(e.cell.xi, e.cell.yi, 1, 1))) return true;
                }
        return false;

        // A rectangle must fit whole into that of one hall; lying across two isn't enough. In a
        // hall's area with x 10 and width 20, a chip at x 28 fits with width 2 (30 <= 30) but not
        // with width 3.
        bool IsOutside(Rect r) => !Array.Exists(townHalls, q => r.x >= q.x && r.y >= q.y && r.x + r.width <= q.x + q.width && r.y + r.height <= q.y + q.height);
    }
}
