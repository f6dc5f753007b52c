using lumet.tarn.io;
using lumet.tarn.map;

namespace ecs;

// The ground of a new or a loaded world, its areas and its two harbours.
public sealed partial class MapSystem
{
    private const string Archive = "map.dat", File = "map_160_160.map";
    /// <summary>A realm begins on a square in the lower right corner of the map: how many cells each side of that square has.</summary>
    private const int StartSize = 48;
    private const int PortSize = 4;

    [Flags]
    public enum MapChipCreationFlags
    {
        Default = 0,
        /// <summary>The cells belonged to the deep sea, and become land that the player can discover.</summary>
        AreaToPlayable = 1,
    }

    public void Init(World world)
    {
        map_ = world.map;
        map_.mapChips = new Entity?[map_.height][];
        for (int y = 0; y < map_.height; y++) map_.mapChips[y] = new Entity?[map_.width];
        if (world.isLoaded) TakeSavedChips(world);
        else CreateAreas(world);
        if (Developer.MakeMap(map_.width, map_.height) is { } made) mapData_ = made;
        else LoadMapData();
        CreateMapChips(world, 0, 0, map_.width, map_.height, MapChipCreationFlags.Default);
        if (Developer.WritesMap) SaveMapData();
        if (Developer.WritesMarks) OutputAndOpenMapModifiedMarks("marks.txt");
        if (world.isLoaded) return;
        PlacePort(world, map_.width - 8, 36);
        if (!cfg.MyConfig.DEV_MODE) PlacePort(world, map_.width - 8, 100);
        else if (MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL) is { } townHall)
            foreach (int site in (ReadOnlySpan<int>)[BaseMapGenerator.StartSite, BaseMapGenerator.SecondSite])
            {
                (int x, int y) = (map_.width - BaseMapGenerator.StartSite, map_.height - site);
                Place(world, townHall, x, y, Direction.RIGHT, CellUtil.GetRange(x, y, townHall.sizeWidth, townHall.sizeHeight, Direction.DOWN));
            }
    }

    private void TakeSavedChips(World world)
    {
        // Older saves still have the piles of stores that were demolished. They aren't ground, and would hide what was built there since.
        foreach (Entity chip in world.GetSubSet(ComponentType.MapChip))
            if (chip.type == MyEntityType.MapChip && chip.cell.parent == null && chip.mapChip.data.type != MapChipData.TYPE_MATERIAL
                && GetModifyState(world, chip.cell.xi, chip.cell.yi) == ModifyState.Serialized)
                SetMapChip(map_, chip.cell.xi, chip.cell.yi, chip);
    }

    /// <summary>Area 0 lies in the lower right corner; the others follow in shells around it, up the left side and along the top.</summary>
    private void CreateAreas(World world)
    {
        int columns = map_.areaWidth == 0 ? 0 : map_.width / map_.areaWidth, rows = map_.areaHeight == 0 ? 0 : map_.height / map_.areaHeight;
        map_.areas = new Entity?[rows][];
        for (int row = 0; row < rows; row++)
        {
            map_.areas[row] = new Entity?[columns];
            for (int column = 0; column < columns; column++)
            {
                int id = GetAreaId(columns - 1 - column, rows - 1 - row);
                map_.areas[row][column] = world.CreateArea(id, Data.areaData[id].initState, powId: -1);
            }
        }
    }

    /// <summary>The id of an area that has so many others to its right and below it.</summary>
    internal static int GetAreaId(int right, int bottom)
    {
        int shell = Math.Max(right, bottom);
        return shell * shell + (right == shell ? bottom : 2 * shell - right);
    }

    public void LoadMapData()
    {
        byte[] archive = AssetReader.GetData(Archive) ?? throw new FileNotFoundException("The game's map is missing: " + Archive);
        using var jar = new JarInflater(archive);
        mapData_ = ReadMapData(jar.GetData(File) ?? throw new FileNotFoundException("The game's map is missing: " + File));
        AppData.MAP_SIZE = mapData_.heights.Length;
    }

    // For developers, who ask for these files on the command line

    public static string GetMapDataFileName() => File;

    /// <summary>Writes the ground of this world as a map file into the game's folder.</summary>
    public void SaveMapData() => Write(Path.Combine("data", "map", GetMapDataFileName()), WriteMapData(mapData_!));

    /// <summary>Shows which cells a save holds, a line for each row of the map.</summary>
    public void OutputAndOpenMapModifiedMarks(string fileName)
    {
        IEnumerable<string> rows = Enumerable.Range(0, map_.height).Select(y => string.Concat(Enumerable.Range(0, map_.width).Select(x =>
            (GetMapChip(map_, x, y, building: false) == null ? "N" : GetModifyState(world_, x, y).ToString()) + ",")));
        string file = Write(fileName, System.Text.Encoding.ASCII.GetBytes(string.Join('\n', rows)));
        try
        {
            System.Diagnostics.Process.Start(new System.Diagnostics.ProcessStartInfo(file) { UseShellExecute = true })?.Dispose();
        }
        catch (System.ComponentModel.Win32Exception e)
        {
            Log.Info("No program opens " + file, e);
        }
    }

    private static string Write(string name, byte[] data)
    {
        string file = Path.Combine(Storage.DataPath, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        System.IO.File.WriteAllBytes(file, data);
        Log.Info("Written: " + file);
        return file;
    }

    public static Map ReadMapData(byte[] data)
    {
        var stream = new ByteArrayInputStream(data);
        return new Map(StreamUtil2.ReadTripleIntArray(stream)!, StreamUtil2.ReadDoubleIntArray(stream)!);
    }

    public static byte[] WriteMapData(Map map)
    {
        var stream = new ByteArrayOutputStream();
        StreamUtil2.WriteTripleIntArray(stream, map.chips);
        StreamUtil2.WriteDoubleIntArray(stream, map.heights);
        return stream.ToByteArray();
    }

    /// <summary>Lays the ground of a rectangle. Cells that the save holds stay as they are.</summary>
    public void CreateMapChips(World world, int xi, int yi, int width, int height, MapChipCreationFlags flag)
    {
        Map data = mapData_ ??= new CellularAutomatonMapGenerator().Generate(width, height);
        bool toPlayable = flag == MapChipCreationFlags.AreaToPlayable;
        AreaSystem areas = world.GetSystem<AreaSystem>();
        for (int y = yi; y < yi + height; y++)
            for (int x = xi; x < xi + width; x++)
            {
                if (!toPlayable && GetModifyState(world, x, y) == ModifyState.Serialized && map_.mapChips[y][x] != null) continue;
                int[] record = data.chips[y][x];
                if (areas.GetAreaState(x, y) == AreaData.STATE_UNPLAYABLE) record = MakeRecord(Data.mapChipData[Define.WATER_MAPCHIP_DATA_IDS[^1]]);
                else if (!toPlayable && GetModifyState(world, x, y) == ModifyState.NewGround) record = MakeRecord(RandomGround());
                SetMapChip(map_, x, y, CreateGround(world, x, y, record, data.heights[y][x]));
                if (x >= map_.width - StartSize && y >= map_.height - StartSize) world.GetSystem<TerritorySystem>().SetTerritory(x, y, 1);
            }
        for (int y = yi; y < yi + height; y++)
            for (int x = xi; x < xi + width; x++) DecorateWater(world, x, y);
    }

    private static int[] MakeRecord(MapChipData chip) => [0, chip.img, chip.seb, chip.Check(MapChipData.FLAG_SYNC_ANIMATION) ? 0 : 1, chip.id];

    private Entity CreateGround(World world, int x, int y, int[] record, int height)
    {
        Entity chip = world.CreateMapChip(x, y, height >= 1 ? height * 20 - 10 : 0, AppData.RSRES_CHIP, record[Map.SPRITE], 0, 0, record[Map.IMAGE], map_.stepX,
            map_.stepZ,
            animation: record[Map.STATIC] == 0, dataId: record[Map.CHIP]);
        AddGatherable(chip, chip.mapChip.data);
        return chip;
    }

    /// <summary>Builds a harbour: a gate on solid ground, a way to the land and a pier at which ships moor.</summary>
    public void PlacePort(World world, int xi, int yi)
    {
        TownSystem.FillWater(world, xi, yi, PortSize, PortSize);
        if (MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GATE) is { } gate)
            Place(world, gate, xi, yi, Direction.RIGHT, CellUtil.GetRange(xi, yi, gate.sizeWidth, gate.sizeHeight, Direction.DOWN), construct: true);
        for (int y = yi; y < yi + PortSize; y++)
            for (int x = xi - 1; x >= 1; x--)
            {
                if (GetMapChip(map_, x, y, building: false) is not { isDestroyed: false } ground || ground.mapChip.data.category != MapChipData.CATEGORY_WATER)
                    break;
                Place(world, RandomGround(), x, y, Direction.UP, [new Vector2D<int>(x, y)]);
            }
        MapChipData? pier = Array.Find(Data.mapChipData, row => row?.type == MapChipData.TYPE_BRIDGE && row.category != MapChipData.CATEGORY_LOG_BRIDGE
            && row.Check(MapChipData.FLAG_NO_DESTRUCT));
        if (pier != null) Place(world, pier, xi + 4, yi + 1, Direction.RIGHT, CellUtil.GetRange(xi + 4, yi + 1, 4, 2, Direction.DOWN));
        VisitorSystem visitors = world.GetSystem<VisitorSystem>();
        (visitors.gateXi_, visitors.gateYi_) = (xi + 7, yi + 2);
    }

    private static void Place(World world, MapChipData chip, int xi, int yi, int dir, List<Vector2D<int>> range, bool construct = false) =>
        ChipPlaceSystem.PlaceChip(world, xi, yi, dir, chip, range, construct, constructEnd: false, force: true, skipConstruction: true);
}
