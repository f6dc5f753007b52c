using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace form;

// What is written about buildings in several menus.
public sealed partial class SubForm
{
    private const int NAME_WIDTH = 106;

    public static void DrawFacilityNameAndLevel(Graphics g, int x, int y, Entity facilityEntity, int anchor)
    {
        // A gate stands for what it leads to.
        if (facilityEntity.mapChip.data.category == MapChipData.CATEGORY_GATE && facilityEntity is { hasFacility: true, facility.parent: { isDestroyed: false } parent })
            facilityEntity = parent;
        MapChipData chip = facilityEntity.mapChip.data;
        string text = chip.name + " " + GetLevelText(facilityEntity, chip);
        if (anchor == Graphics.ANCHOR_LEFT) g.DrawText(text, x, y + 10, NAME_WIDTH, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_BOTTOM);
        else g.DrawString(text, x, y, anchor);
    }

    private static string GetLevelText(Entity entity, MapChipData chip)
    {
        if (!entity.hasFacility) return LT("Lv.<0>", chip.facilityData.level);
        ecs.FacilityComponent facility = entity.facility;
        bool hasLimit = chip.category != MapChipData.CATEGORY_TOWN_HALL && !facility.data.Check(FacilityData.FLAG_NO_LVUP) && facility.limitLevel > 0;
        return hasLimit ? LT("Lv.<0>/<1>", [facility.level, facility.limitLevel]) : LT("Lv.<0>", facility.level);
    }
}
