/*
 * Changes the ground of a cell in place: the chip entity stays in the map's grid, while its data
 * id, picture and optional components are made to fit another MapChipData row. ChangeMapChip does
 * this work, and RestoreWastelandToInitTerrain builds on it, taking the target from the map data
 * the world began with and sending the event itself. The DestroyChildren overloads all end in the
 * one that takes an entity.
 */
using lumet.tarn.map;

namespace ecs;

public sealed partial class MapSystem
{
    public static void DestroyChildren(Entity? parent)
    {
        // GetMapChip gives null for a cell outside the map, so the chip is checked before its
        // children are touched.
        if (parent.IsAlive()) CellSystem.DestroyChildren(parent);
    }

    public static void DestroyChildren(World world, int xi, int yi) => DestroyChildren(world, world.map, xi, yi);

    /// <param name="world">Has no effect.</param>
    public static void DestroyChildren(World world, MapComponent map, int xi, int yi) => DestroyChildren(GetMapChip(map, xi, yi, building: false));

    /// <summary>Turns a cell's ground into another kind, without an event: the caller sends one where it's needed.</summary>
    public static bool ChangeMapChip(MapComponent map, int xi, int yi, int dataId, bool destroyChildren = true)
    {
        // A cell outside the map or with destroyed ground is refused before anything has changed,
        // so false means the chip is as it was.
        if (GetMapChip(map, xi, yi, building: false) is not { isDestroyed: false } chip) return false;
        MapChipData data = Data.mapChipData[dataId];
        // Must run before the id is overwritten, since it needs both the old and the new type:
        // laying a burn mark and removing one each reset the value.
        if (data.type == MapChipData.TYPE_BURNMARK || chip.mapChip.data.type == MapChipData.TYPE_BURNMARK) map.burnmarks = -1;
        chip.mapChip.dataId = dataId;
        chip.world.GetSystem<HeightSystem>()?.Forget(chip.cell);
        chip.image.texId = data.img;
        chip.seb.id = data.seb;
        chip.seb.frame = 0;
        // Removed even if the new chip is animated in step too, so that the next line never adds a
        // second component.
        if (chip.hasSyncAnimation) chip.RemoveSyncAnimation();
        if (data.Check(MapChipData.FLAG_SYNC_ANIMATION)) chip.AddSyncAnimation();
        // AddGatherable skips a chip that already has the component, so the old one goes first;
        // otherwise grass turned to rock would keep the component of the grass.
        if (chip.hasGatherable) chip.RemoveGatherable();
        AddGatherable(chip, data);
        // Read before the facility may be removed below, because the new parameters are built from
        // it; without a facility the level is 0.
        int limitLevel = chip.hasFacility ? chip.facility.limitLevel : 0;
        if (!data.Check(MapChipData.FLAG_PARAMETER))
        {
            if (chip.hasParameter) chip.RemoveParameter();
        }
        else if (chip.hasParameter) chip.parameter.paramSet = Param.Create(data, limitLevel);
        else chip.AddParameter(Param.Create(data, limitLevel), null);
        if (data.facilityData.Check(FacilityData.FLAG_NO_FACILITY_COMPONENT) || data.relatedDataType != MapChipData.RELATED_DATA_FACILITY)
        {
            if (chip.hasFacility) chip.Removefacility();
        }
        else if (!chip.hasFacility) chip.Addfacility(data.facilityData.id, 0, 0);
        if (destroyChildren) DestroyChildren(chip);
        return true;
    }

    /// <summary>Grass, rock, swamp and their like can be gathered.</summary>
    private static void AddGatherable(Entity chip, MapChipData data)
    {
        if (data.type == MapChipData.TYPE_TERRAIN && data.category is not (MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_WASTELAND)
            && !chip.hasGatherable)
            chip.AddGatherable(null, GatherableComponent.LifeFrames, null);
    }

    /// <summary>Makes wasteland what it was before it was laid waste; where there was water, plain ground.</summary>
    public bool RestoreWastelandToInitTerrain(Entity wasteland)
    {
        // The old id is kept now because ChangeMapChip overwrites it, and the event needs both.
        int oldId = wasteland.mapChip.dataId, xi = wasteland.cell.xi, yi = wasteland.cell.yi;
        (int dataId, int texId) = GetDefaultMapChipData(xi, yi);
        if (dataId == -1 || texId == -1) return false;
        if (Data.mapChipData[dataId].category == MapChipData.CATEGORY_WATER)
        {
            MapChipData ground = RandomGround();
            (dataId, texId) = (ground.id, ground.img);
        }
        if (!ChangeMapChip(map_, xi, yi, dataId, destroyChildren: false)) return false;
        world_.Send<object[]>(EventType.ChangeMapChip, [wasteland, oldId, dataId]);
        // ChangeMapChip has set the picture of the chip's data row, but the map's record may name
        // a different one, so the record's picture is put back last.
        wasteland.image.texId = texId;
        return true;
    }

    internal static MapChipData RandomGround() => DataCache.groundData[Random.Rand(DataCache.groundData.Length)];

    /// <summary>The chip and the picture that the map began with.</summary>
    public (int dataId, int texId) GetDefaultMapChipData(int xi, int yi) =>
        mapData_ == null || xi < 0 || yi < 0 || yi >= mapData_.chips.Length || xi >= mapData_.chips[yi].Length
            ? (-1, -1)
            : (mapData_.chips[yi][xi][Map.CHIP], mapData_.chips[yi][xi][Map.IMAGE]);
}
