namespace ecs;

// New caves, which open on nights of a full moon.
public sealed partial class EnemyBaseSystem
{
    public const int DUNGEON_GENERATION_INTERVAL = 100;
    /// <summary>How many random places are tried at once for a realm's first cave: with only one, a young realm might wait for months.</summary>
    private const int FirstCaveTries = 20;

    private static readonly int[] excludedGround_ = [MapChipData.CATEGORY_LOG_BRIDGE];

    private static RankData HighestRank => Data.rankData[apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK]];

    private bool IsTimeForDungeon() => frame_ % DUNGEON_GENERATION_INTERVAL == 0 && apdat_.CheckStartFlag(AppData.StartFlag.DungeonGeneration)
        && apdat_.IsFullMoon() && apdat_.IsHourBetween(21, 23) && Towns.towns.Length > 0 && dungeonsCount < HighestRank.maxDangeons;

    /// <summary>A random cell of the realm outside the towns, on dry land.</summary>
    private Location? ChooseWildCell()
    {
        Location[] cells =
        [
            .. Towns.EnumerateLocationsOutOfTownTerritory().Where(
                cell => MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: false)?.mapChip.data.category is { } category
                    and not MapChipData.CATEGORY_WATER),
        ];
        return cells.Length == 0 ? null : Random.Pick(cells);
    }

    private void GenerateDungeon()
    {
        int tries = apdat_.save.ints![AppData.SAVEI_DUNGEON_SORTIE_COUNT] == 0 && dungeonsCount == 0 ? FirstCaveTries : 1;
        while (tries-- > 0 && !TryGenerateDungeon()) { }
    }

    private bool TryGenerateDungeon()
    {
        if (ChooseWildCell() is not { } cell) return false;
        for (int y = cell.y - 2; y <= cell.y + 1; y++)
            for (int x = cell.x - 2; x <= cell.x + 1; x++)
                if (!CanPlaceDungeon(world_, x, y, excludedGround_)) return false;
        (int xi, int yi) = (cell.x - 1, cell.y - 1);
        if (GetTerrainType(xi, yi) is not { } type
            || Array.Find(Data.terrainData, row => row.category == TerrainData.CATEGORY_DANGEON && row.type == type) is not { } terrain)
            return false;
        MapChipData cave = Data.mapChipData[terrain.dataId];
        if (!ChipPlaceSystem.PlaceChip(world_, xi, yi, Direction.RIGHT, cave, CellUtil.GetRange(xi, yi, 2, 2, Direction.UP), constructStart: true,
            constructEnd: false, animation: true)) return false;
        InfoSystem.AddPopup(world_, Language.LT("洞窟が出現しました"));
        return true;
    }

    /// <summary>The terrain of a cell. Land that was laid waste still counts as what its area is.</summary>
    private int? GetTerrainType(int xi, int yi) =>
        MapSystem.GetMapChip(world_.map, xi, yi, building: false)?.mapChip.data is not { } ground ? null
        : ground.category == MapChipData.CATEGORY_WASTELAND ? world_.GetSystem<AreaSystem>().GetArea(xi, yi)?.area.data.terrain
        : ground.terrainData.type;

    public static bool CanPlaceDungeon(World world, int xi, int yi, int[] excludedCategories) =>
        !world.GetSystem<TerritorySystem>().IsOutOfTerritory(xi, yi) && world.GetSystem<TownSystem>().IsOutOfTownTerritory(xi, yi)
        && MapSystem.GetMapChip(world.map, xi, yi, building: false) is { } ground && !excludedCategories.Contains(ground.mapChip.data.category);

    // Offered, but not used by this game.

    public void GenerateDungeonDebug()
    {
        if (Config.DEBUG) GenerateDungeon();
    }
}
