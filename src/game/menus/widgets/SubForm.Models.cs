/*
 * Draws chip models as they stand on the map, and prices, for menus. DrawBuilding gives a town
 * hall with an image its own picture and hands the rest to DrawScaledChipModel, which sets up the
 * scale, picks a way of drawing by the facility's combination and adds a warehouse's goods last.
 * Prices end in the static DrawPointCost, which picks the digits' colour, while the other two cost
 * methods work out where each price goes.
 */
namespace form;

// Facilities and furniture as they stand on the map, and what they cost.
public abstract partial class SubForm
{
    /// <summary>
    /// The dots that go with the digits in a width: SecondCostRoom once for a pair of costs,
    /// CostIcon for each cost in a row.
    /// </summary>
    private const int SecondCostRoom = 33, CostIcon = 14;

    /// <summary>A building as it stands in its town: each hall has a roof of its own.</summary>
    public static void DrawBuilding(Graphics g, Entity building, int x, int y, int dir = Direction.UP)
    {
        MapChipData chip = building.mapChip.data;
        // Here the hall's texId takes the place of the chip's own img. A hall without an image is
        // drawn like other buildings.
        if (chip.category == MapChipData.CATEGORY_TOWN_HALL && building.hasImage)
            AppData.GetInstance().GetResourceManager(chip.res)?.DrawSebImg(g, x, y, chip.seb, 0, building.image.texId, dir);
        else DrawScaledChipModel(g, chip, x, y, dir: dir);
    }

    /// <param name="drawsDetail">With walls and with what a warehouse holds.</param>
    public static void DrawScaledChipModel(Graphics g, MapChipData? model, int x, int y, int scale = 100, int dir = Direction.UP, bool drawsDetail = true)
    {
        var apdat = AppData.GetInstance();
        // Leaves before the matrix is pushed, so that each push below meets its pop at the end.
        if (model == null || apdat.GetResourceManager(model.res) is not { } res || res.seb[model.seb].GetSprite(0, 0) == null) return;
        // At 100 the divisions by 1 - ratio below would be divisions by zero.
        if (scale != 100)
        {
            // A scaled model stands with its middle where the middle of a single cell would be.
            MapComponent map = Worlds.Instance.Main.map;
            float ratio = scale / 100f, dx = (model.sizeWidth - model.sizeHeight) * map.stepX / 2f, dy = (model.sizeWidth + model.sizeHeight) * map.stepZ / 2f;
            var matrix = new Matrix();
            // The pivot is solved so that the point (x + dx, y + dy) lands on (x, y + stepZ). For
            // a model of 2 by 2 cells at scale 50, dx is 0 and dy is 2 * stepZ, so the pivot is
            // (x, y) itself and y + 2 * stepZ moves to y + stepZ.
            matrix.PostScale(ratio, ratio, x - dx * ratio / (1 - ratio), y + (map.stepZ - dy * ratio) / (1 - ratio));
            g.PushMatrixOfPlace(matrix);
        }
        FacilityData facility = model.facilityData;
        switch (facility.combinatoin)
        {
            case FacilityData.COMBINATION_STACK:
                DrawChip(g, model, x, y, dir);
                // Sums the heights of what is already stacked. On a model 10 high, chips of 8 and
                // 5 are drawn at y - 10 and y - 18.
                int height = model.height;
                foreach (int id in facility.chips)
                {
                    DrawChip(g, Data.mapChipData[id], x, y - height, 0);
                    height += Data.mapChipData[id].height;
                }
                break;
            case FacilityData.COMBINATION_NEIGHBOR:
                DrawGrid(g, model, x, y, dir);
                break;
            default:
                DrawWalled(g, model, x, y, dir, drawsDetail);
                break;
        }
        // Comes after the building so that the goods lie over it, and before the pop so that the
        // same matrix applies to them.
        if (drawsDetail && model.category == MapChipData.CATEGORY_WAREHOUSE) DrawStoredMaterial(g, facility, x, y + model.height, scale);
        if (scale != 100) g.PopMatrixOfPlace();
    }

    /// <summary>
    /// Callers pass the direction as the layer for the model itself, and 0 for chips that are added
    /// to it. Without a resource manager nothing is drawn.
    /// </summary>
    protected static void DrawChip(Graphics g, MapChipData chip, int x, int y, int layer) =>
        AppData.GetInstance().GetResourceManager(chip.res)?.DrawSebImg(g, x, y, chip.seb, 0, chip.img, layer);

    /// <summary>Draws a building that consists of several chips in a square: the model itself at the back, the others beside and before it.</summary>
    private static void DrawGrid(Graphics g, MapChipData model, int x, int y, int dir)
    {
        int[] chips = model.facilityData.chips;
        // The model isn't among the chips, hence the 1. Three chips give a side of 2, and the
        // index runs from -1, which is the model, to 2.
        int side = (chips.Length + 1) / 2;
        MapComponent map = Worlds.Instance.Main.map;
        for (int i = 0; i < side; i++)
            for (int j = 0; j < side; j++)
            {
                int index = i * side + j - 1;
                if (index >= chips.Length) continue;
                int topX = j * 2 * map.stepX, topY = i * 2 * map.stepZ;
                DrawChip(g, index < 0 ? model : Data.mapChipData[chips[index]], x + AppData.TransormIsometricViewX(topX, topY),
                    y + AppData.TransormIsometricViewY(topX, topY), index < 0 ? dir : 0);
            }
    }

    private static void DrawWalled(Graphics g, MapChipData model, int x, int y, int dir, bool drawsDetail)
    {
        var apdat = AppData.GetInstance();
        // Null stands both for a chip without a wall and for a caller who wants no detail, so a
        // gate without detail is drawn as a single chip.
        WallData? wall = drawsDetail && model.wallData != WallData.nullData ? model.wallData : null;
        // These layers are drawn before the chip, which therefore covers them. A barrier comes
        // after it, at the end, and stands in front.
        if (wall is { type: WallData.TYPE_WALL })
            foreach (int layer in (ReadOnlySpan<int>)[0, 3]) apdat.resWall.DrawSebImg(g, x, y - model.height, wall.seb, 0, wall.img, layer);
        if (wall != null && model.type == MapChipData.TYPE_BARRIER_ENTRANCE)
        {
            // A gate is drawn with both halves: the right one at (x, y), the left one on the next cell to the upper left.
            MapComponent map = Worlds.Instance.Main.map;
            int dx = map.stepX, dz = map.stepZ / 2;
            DrawChip(g, model, x - dx, y - dz, 0);
            DrawChip(g, model, x, y, dir);
            apdat.resWall.DrawSebImg(g, x - dx, y - model.height - dz, wall.seb + 2, 0, wall.img, layer: 0);
            apdat.resWall.DrawSebImg(g, x, y - model.height, wall.seb + 2, 1, wall.img, layer: 0);
        }
        else DrawChip(g, model, x, y, dir);
        if (wall is { type: WallData.TYPE_BARRIER }) apdat.resWall.DrawSebImg(g, x, y - model.height + 6, wall.seb, 6, wall.img);
    }

    /// <summary>
    /// The dataId is used as an index into warehouseData, so call this only for a warehouse's
    /// facility.
    /// </summary>
    private static void DrawStoredMaterial(Graphics g, FacilityData facility, int x, int y, int scale)
    {
        WarehouseData warehouse = Data.warehouseData[facility.dataId];
        // The table may have empty places, hence the null check. Without a matching material
        // nothing is drawn.
        if (Array.Find(Data.materialData, m => m?.type == warehouse.materialType) is { } material)
            AppData.GetInstance().resMaterial.DrawSebImg(g, x, y, material.seb, 0, material.GetWarehouseImgId(), scale: scale);
    }

    // Costs

    /// <summary>Draws how much of a material something costs, in red when the town has less. Answers the width.</summary>
    public static int DrawPointCost(Graphics g, int x, int y, int type, int cost, int anchor, int padding = 0, Entity? town = null)
    {
        var apdat = AppData.GetInstance();
        return apdat.DrawNumImageWithHeader(g, ResCom.MaterialIcons, type, cost, AppData.RSRES_COM,
            apdat.CheckPoint(type, cost, town) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed, x, y, anchor: anchor, padding: padding);
    }

    /// <summary>
    /// Measures the whole row first, because the anchor applies to all costs together, then draws
    /// from its left end and moves on by each width that was drawn.
    /// </summary>
    public void DrawPointCost(Graphics g, int x, int y, Cost[] costs, int anchor)
    {
        int width = 0;
        foreach (Cost cost in costs) width += apdat_.GetNumImageWidth(cost.Value, apdat_.resCom, ResCom.DigitsStandard, 100) + CostIcon;
        Pos pos = AnchorPos(x, y, width, apdat_.GetNumImageHeight(apdat_.resCom, ResCom.DigitsStandard, 100), anchor);
        foreach (Cost cost in costs) pos.x += DrawPointCost(g, pos.x, pos.y, cost.PointType, cost.Value, TopLeft);
    }

    /// <summary>What it costs to place a chip several times.</summary>
    public static void DrawChipCost(Graphics g, int x, int y, int num, MapChipData chipData, int anchor)
    {
        FacilityData facility = chipData.facilityData;
        // Prices are multiplied by the required stock, not by num itself.
        int stock = ChipPlaceSystem.GetRequiredStock(num, chipData), first = facility.GetFirstCost() * stock, second = facility.GetSecondCost() * stock;
        int firstType = facility.GetFirstCostType(), secondType = facility.GetSecondCostType();
        if (first < 1 && second < 1) return;
        if (facility.costTypeNum == 1) DrawPointCost(g, x, y, firstType, first, anchor);
        if (facility.costTypeNum != 2) return;
        var apdat = AppData.GetInstance();
        // Half the width of the pair. Numbers 20 and 17 wide give (20 + 17 + 33) / 2 = 35.
        int half = (apdat.GetNumImageWidth(first, apdat.resCom, ResCom.DigitsStandard, 100)
            + apdat.GetNumImageWidth(second, apdat.resCom, ResCom.DigitsStandard, 100) + SecondCostRoom) / 2;
        // Moves x to the middle of the pair. With a half of 35, a left anchor at 10 gives 45, and
        // the pair reaches from 10 to 80.
        x += (anchor & Graphics.ANCHOR_LEFT) != 0 ? half : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? -half : 0;
        // Only the vertical part of the anchor is kept, since x already accounts for the
        // horizontal one. The second cost gets the right anchor to end at x + half.
        int vertical = anchor & (Graphics.ANCHOR_TOP | Graphics.ANCHOR_MIDDLE | Graphics.ANCHOR_BOTTOM);
        DrawPointCost(g, x - half, y, firstType, first, vertical);
        DrawPointCost(g, x + half, y, secondType, second, vertical | Graphics.ANCHOR_RIGHT);
    }
}
