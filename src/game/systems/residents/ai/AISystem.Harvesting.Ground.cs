/*
 * Settles what a worked-out chip yields and what the cell turns into. Exhaust calls DropTreasures
 * first and DropMaterials only if that gave nothing; when both fail away from town, RouseMonster
 * may follow. Finds appear in the gatherer's cell and are reserved at once, with Carried(e)
 * pointing at one of them for the queued lift. Afterwards CountHarvest resets or closes a field,
 * LevelGround makes even ground, or ClearWay makes a cell passable. Chances, amounts and stages
 * come from the terrain, area, treasure and material rows.
 */
using Index = lumet.tarn.math.Index;

namespace ecs;

// What gathering brings to light, and what it leaves behind.
public sealed partial class AISystem
{
    /// <summary>Frames between two finds that pop up.</summary>
    private const int FindInterval = 10;
    private const int FieldWornOutRate = 99;
    private const int WornOutFieldFrame = 3;

    private static bool DropTreasures(Entity e, Entity chip, TerrainData terrain)
    {
        // A group of -1 means that this terrain has no treasures. The rate is in thousandths, and
        // the level of the area later narrows the rows.
        if (terrain.dropGroupId == -1 || !Random.Hits1000(terrain.itemDropRate) || GetAreaData(chip) is not { } area)
            return false;
        TreasureData[] rows = FindTreasures(terrain.dropGroupId, area.level);
        int count = Random.Rand(terrain.minDropNum, terrain.maxDropNum);
        if (rows.Length == 0 || count <= 0) return false;
        for (int i = 0; i < count; i++)
        {
            Entity treasure = e.world.CreateTreasure(
                e.cell.xi * e.world.map.stepX, 0, e.cell.yi * e.world.map.stepZ, Random.Pick(rows).id);
            ModifyAnimatinSystem.PopIn(treasure, -FindInterval * i);
            // Each treasure is reserved in turn, so Carried ends up as the last one for which that
            // worked.
            if (treasure.hasGatherable && treasure.gatherable.Reserve(e)) Carried(e) = treasure;
        }
        return true;
    }

    /// <summary>
    /// Both level limits belong to the range: a row from 3 to 5 fits areas of level 3, 4 and 5.
    /// </summary>
    private static TreasureData[] FindTreasures(int group, int level) =>
        Array.FindAll(Data.treasureData, row => row != null && row.group == group && row.minLevel <= level && level <= row.maxLevel);

    private static AreaData? GetAreaData(Entity chip) =>
        chip.world.GetSystem<AreaSystem>().GetArea(chip.cell.xi, chip.cell.yi) is { isDestroyed: false } area ? area.area.data : null;

    private static bool DropMaterials(Entity e, TerrainData terrain)
    {
        if (!Random.Hits1000(terrain.materialDropRate) || GetAreaData(e) is not { } area) return false;
        int type = ChooseMaterialType(terrain.materialPoints);
        if (FindMaterialData(type) is not { } material) return false;
        // Terrain and area add up, with 1 as the least: 3 and 2 give piles of 5, while 3 and -4
        // still give 1.
        int size = Math.Max(GetPoints(terrain.materialPoints, type) + GetPoints(area.materialPoints, type), 1);
        int count = Random.Rand(terrain.minDropNum, terrain.maxDropNum);
        for (int i = 0; i < count; i++)
        {
            // A visible pile of the same material in this cell grows instead of getting a second
            // one beside it. Three rounds of size 5 add 15 in all, however many piles there are.
            Entity? pile = MaterialSystem.SearchMaterial(e.world, e.cell.xi, e.cell.yi, material.GetParamId(), excludeInvisible: true);
            if (pile.IsAlive()) pile.stock.num += size;
            else
            {
                pile = e.world.CreateMaterial(
                    e.cell.xi * e.world.map.stepX, 0, e.cell.yi * e.world.map.stepZ, material.id, size);
                ModifyAnimatinSystem.PopIn(pile, -FindInterval * i);
            }
            if (pile.gatherable?.Reserve(e) == true) Carried(e) = pile;
        }
        // A count of 0 is no find, so Exhaust goes on as if nothing had dropped.
        return count > 0;
    }

    private static MaterialData? FindMaterialData(int type) => Array.Find(Data.materialData, row => row?.type == type);

    private static int GetPoints(int[]? points, int type) => points != null && type < points.Length ? points[type] : 0;

    /// <summary>
    /// Gives each type with points above 0 the same chance; how many points it has plays no part.
    /// With points 0, 4, 0, 1 the count is 2: choice 0 returns type 1, and choice 1 passes over it
    /// and returns type 3. The second loop needs no end test, because the choice is below the
    /// count. Without any points the answer is Param.Grass.
    /// </summary>
    private static int ChooseMaterialType(int[] points)
    {
        int count = 0;
        foreach (int value in points)
            if (value > 0) count++;
        if (count == 0) return Param.Grass;
        int choice = Random.Rand(count);
        for (int type = 0; ; type++)
            if (points[type] > 0 && choice-- == 0) return type;
    }

    /// <summary>Lets a monster that the work has disturbed appear in front of the gatherer.</summary>
    private static void RouseMonster(Entity e, Entity chip)
    {
        if (e.world.GetSystem<EnemyBaseSystem>().ChooseMonsterData(chip.cell.xi, chip.cell.yi, MonsterData.TYPE_MONSTER, forZoo: false) is not { } data
            || GetAreaData(chip) is not { } area)
            return;
        MapComponent map = e.world.map;
        Vector2D<int> ahead = Direction.OFFSETS[e.direction.dir];
        Index index = e.world.GetSystem<AreaSystem>().AreaIndexOfContains(chip.cell.xi, chip.cell.yi);
        // The monster is queued, not created here. Clamping keeps it on the map: at the edge, with
        // 50 cells and xi 49, a step to 50 becomes 49, the gatherer's own cell. It faces the
        // gatherer.
        e.world.GetSystem<LazyEntityCreationSystem>().EnqueueEnemyMonsterCreation(
            Math.Clamp(chip.cell.xi + ahead.x, 0, map.width - 1) * map.stepX, chip.position.y,
            Math.Clamp(chip.cell.yi + ahead.y, 0, map.height - 1) * map.stepZ,
            Direction.Invert(e.direction.dir), data.id, 1, area.level, Define.MAX_MONSTER_LEVEL, 0, areaIndexX: index.x, areaIndexY: index.y);
    }

    /// <summary>A field that has been harvested often enough is closed, with all its cells.</summary>
    private static void CountHarvest(Entity field)
    {
        // Without a gatherable the field is turned down by EnterFarming, so it can't be harvested
        // twice in a row.
        field.RemoveGatherable();
        Param.AddValue(field, Param.UseCount, 1);
        // With a maximum of 5 uses, the fourth gives a rate of 80 and the field stays open; the
        // fifth gives 100 and closes it.
        if (Param.GetRate(field, Param.UseCount) > FieldWornOutRate && field.hasMapChipRect)
            foreach (Vector2D<int> cell in CellUtil.GetRange(field.mapChipRect.ToRect(), Direction.DOWN))
                if (MapSystem.GetMapChip(field.world, cell.x, cell.y, building: false) is { hasFacility: true } chip
                    && IsChipOf(chip, MapChipData.CATEGORY_FARM))
                {
                    chip.facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
                    chip.seb.frame = WornOutFieldFrame;
                }
        // Comes after the closing, so that a field just locked keeps its worn-out frame. One still
        // open, or without a facility, starts again at the first frame.
        if (field.facility?.isUseCountLocked != true) field.seb.frame = 0;
    }

    /// <summary>Makes the cell, and the ragged edges around it, plain ground.</summary>
    private static void LevelGround(Entity e)
    {
        (int xi, int yi) = (e.cell.xi, e.cell.yi);
        PlaceGround(e.world, xi, yi, Random.Pick(DataCache.groundData));
        foreach (Vector2D<int> side in Direction.OFFSETS)
            if (MapSystem.GetMapChip(e.world, xi + side.x, yi + side.y, building: true) is { isDestroyed: false } neighbor
                && neighbor.mapChip.data.type == MapChipData.TYPE_TERRAIN_BOUNDARY)
                PlaceGround(e.world, xi + side.x, yi + side.y, Random.Pick(DataCache.groundData));
        ChangeShoesImage(e);
    }

    private static void PlaceGround(World world, int xi, int yi, MapChipData data) => ChipPlaceSystem.PlaceChip(
        world, xi, yi, Direction.UP, data, [new Vector2D<int>(xi, yi)]);

    /// <summary>Makes a cell passable for travellers: land becomes wasteland, and water gets a log bridge.</summary>
    private static void ClearWay(Entity e, Entity chip)
    {
        switch (chip.mapChip.data.category)
        {
            case MapChipData.CATEGORY_LOG_BRIDGE:
                break;
            case MapChipData.CATEGORY_WASTELAND:
                // The natureId is the index of the row for the next stage, and -1 marks the last
                // one, which stays as it is.
                if (GetWastelandStage(chip) is { natureId: not -1 } stage)
                    SetWastelandStage(chip, Data.terrainData[stage.natureId]);
                break;
            case MapChipData.CATEGORY_WATER:
                Place(row => row.type == MapChipData.TYPE_BRIDGE && row.category == MapChipData.CATEGORY_LOG_BRIDGE);
                break;
            default:
                Place(row => row.category == MapChipData.CATEGORY_WASTELAND);
                break;
        }

        // Takes the first row that matches. If there is none, the cell stays unchanged.
        void Place(Predicate<MapChipData> matches)
        {
            if (Array.Find(Data.mapChipData, row => row != null && matches(row)) is { } data)
                PlaceGround(e.world, e.cell.xi, e.cell.yi, data);
        }
    }

    /// <summary>How worn a wasteland is, by the picture that it shows.</summary>
    private static TerrainData? GetWastelandStage(Entity chip) => Array.Find(
        Data.terrainData, row => row != null && row.type == chip.mapChip.data.terrainData.type && row.img == chip.image.texId);

    /// <summary>
    /// The picture is also the record of the stage, since GetWastelandStage finds the row by it.
    /// Picture and parameters must therefore change together.
    /// </summary>
    private static void SetWastelandStage(Entity chip, TerrainData stage)
    {
        chip.image.texId = stage.img;
        UpdateWastelandParam(chip, stage);
    }

    /// <summary>Sets what a wasteland can still give, and what it takes to restore it.</summary>
    public static void UpdateWastelandParam(Entity chip, TerrainData terrainData)
    {
        // Parameters have to exist first, or both resets below would pass over the chip without
        // effect.
        if (!chip.hasParameter) chip.AddParameter(Param.Create(chip.mapChip.data, 0), null);
        Reset(Param.Vitality, terrainData.hp);
        Reset(Param.HP, Define.RESTORING_WASTELAND_NEEDED_DAMAGES[terrainData.frame]);

        void Reset(int id, int value)
        {
            if (Param.Get(chip, id) is not { } parameter) return;
            parameter.SetMaxValue(value);
            parameter.Set(value, value, force: false);
        }
    }
}
