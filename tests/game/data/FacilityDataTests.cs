namespace tests.data;

public class FacilityDataTests
{
    private static FacilityData Create(Action<FacilityData>? change = null)
    {
        var row = new FacilityData
        {
            id = 0,
            minCosts = [0, 0, 0],
            maxCosts = [0, 0, 0],
            bonusParameters = [[10, 2], [0, 0]],
            recoveryRates = [1, 2, 3],
            aroundEffectCategory1 = -1,
            aroundEffectCategory2 = 0,
            aroundEffectType2 = 13,
            aroundEffectMinValue2 = 10,
            aroundEffectMaxValue2 = 109,
            aroundEffectCategory3 = -1,
            minHp = 100,
            maxHp = 1000,
        };
        change?.Invoke(row);
        row.NewGame();
        return row;
    }

    private static void RaiseTo(FacilityData row, int level)
    {
        Realm.RepeatWhile(() => row.level < level, () => row.Levelup());
    }

    [Theory]
    [InlineData(10, 20, 1, 10)]
    [InlineData(10, 20, 99, 19)]
    [InlineData(10, 20, 100, 20)]
    [InlineData(10, 20, 0, 10)]
    [InlineData(100, 1000, 50, 545)]
    [InlineData(1000, 100, 50, 554)]
    [InlineData(0, 99, 8, 6)]
    [InlineData(20000001, 40000001, 2, 20202020)]
    public void Level_curve_is_exact(int min, int max, int level, int value) =>
        Assert.Equal(value, FacilityData.EasingByLevel(min, max, level));

    [Fact]
    public void Build_costs_follow_the_best_rank_and_the_discount()
    {
        Tables.StartGame();
        FacilityData row = Create(r => (r.minCosts, r.maxCosts) = ([0, 100, 0, 30, 5], [0, 300, 0, 300, 5]));
        Assert.Equal((2, 1, 3), (row.costTypeNum, row.GetFirstCostType(), row.GetSecondCostType()));
        foreach ((int rank, int cost) in new[] { (1, 100), (50, 200), (99, 300), (150, 300) })
        {
            Tables.SetBestRank(rank);
            // Buildings cost more the higher the best town has risen.
            Assert.Equal(cost, row.GetFirstCost());
        }
        // A curio lowers what buildings cost, and something is left to pay however great the discount is.
        Tables.SetEffect(ValuableData.VALUABLE_TYPE_BUILD_COST_DOWN, 99);
        Assert.Equal((3, 3), (row.GetFirstCost(), row.GetSecondCost()));
        Tables.SetEffect(ValuableData.VALUABLE_TYPE_BUILD_COST_DOWN, 100);
        Assert.Equal(1, row.GetFirstCost());

        // What costs nothing stays free.
        FacilityData free = Create();
        Assert.Equal((0, -1, 0), (free.costTypeNum, free.GetFirstCostType(), free.GetFirstCost()));
    }

    [Fact]
    public void Level_is_capped_by_the_town()
    {
        FacilityData row = Create(r => (r.minWorkTimeSeconds, r.maxWorkTimeSeconds) = (3, 3));
        RaiseTo(row, 40);
        Assert.Equal(FacilityData.EasingByLevel(100, 1000, 10), row.GetMaxHp(10));
        // Where no town limits a building's level, the building is as strong as its own level says.
        Assert.Equal(FacilityData.EasingByLevel(100, 1000, 40), row.GetMaxHp(0));
        // A second of work is twenty updates.
        Assert.Equal(60, row.GetWorkTimeFrames(0));
        // Level 100 is the last.
        RaiseTo(row, 100);
        Assert.False(row.Levelup());
        Assert.Equal(100, row.level);
    }

    [Fact]
    public void Level_up_takes_its_time_costs_and_items()
    {
        Tables.StartGame();
        FacilityData row = Create(r =>
        {
            (r.minLvupCosts, r.maxLvupCosts) = ([0, 10], [0, 109]);
            (r.minLvupTimeSeconds, r.maxLvupTimeSeconds) = (600, 600);
        });
        Data.Set(new ItemGroupData { id = 0, items = [[], [[7, 2], [8, 1]]] });
        RaiseTo(row, 2);
        // The next level costs more, the higher a building's level is.
        Assert.Equal([0, 11], row.EnumerateLvupCost(0));
        // Only some levels take parts.
        Assert.Equal([[7, 2], [8, 1]], row.EnumerateLevelupItems(0));
        Assert.Empty(row.EnumerateLevelupItems(1));
        // A curio shortens the wait for a new level.
        Tables.SetEffect(ValuableData.VALUABLE_TYPE_TIME_CUT_DOWN, 20);
        Assert.Equal(480_000, row.GetLevelupTimeMillis(0));
    }

    [Fact]
    public void Bonus_experience_grows_without_end()
    {
        FacilityData row = Create();
        Assert.Equal(10 + 2 * 149, row.GetBonusParamExp(10, 150, 0));
        // A building teaches only what it's for.
        Assert.Equal(0, row.GetBonusParamExp(9, 5, 0) + row.GetBonusParamExp(12, 5, 0));
        Assert.Equal([(10, 10)], row.GetAvailableBonusParams(1, 0).Select(bonus => (bonus.ParamId, bonus.Value)));
        // A building restores HP, MP and Energy, each at its own rate, and nothing else.
        Assert.Equal([1, 2, 3, 0], new[] { 10, 11, 12, 13 }.Select(row.GetRecoveryRate));
    }

    [Fact]
    public void Effects_on_neighbours()
    {
        FacilityData row = Create();
        FacilityData.AroundEffect effect = Assert.Single(row.EnumerateAroundEffects(0));
        Assert.Equal((0, 13, 10), (effect.Category, effect.Type, effect.Value));
        Assert.Equal(("<0> EXP", "", -1), (row.GetAroundEffectCategoryTextFormat(1), row.GetAroundEffectCategoryTextFormat(0), row.GetAroundEffectValue(3, 0)));
    }

    [Fact]
    public void Endless_stock_never_changes()
    {
        FacilityData row = Create(r => r.initNum = 995);
        // Other stock ends at 999 and at nothing.
        row.AddStock(10);
        Assert.Equal(999, row.stock);
        row.SubStock(2000);
        Assert.Equal(0, row.stock);
        Assert.False(row.hasStock);
        // What is endless is always there, and isn't counted.
        row.flag = FacilityData.FLAG_INFINITE_STOCK;
        row.AddStock(5);
        Assert.True(row is { stock: 0, hasStock: true });
    }

    [Theory]
    [InlineData(MapChipData.ROTATION_2_WAY, new[] { -1, -2, -1, -2, 1 }, new[] { -2, -1, -2, -1, 2 })]
    [InlineData(MapChipData.ROTATION_4_WAY, new[] { 1, -2, -1, 2, 1 }, new[] { 2, 1, -2, -1, 2 })]
    [InlineData(MapChipData.ROTATION_NONE, new[] { 1, -2, -1, 2, 1 }, new[] { 2, 1, -2, -1, 2 })]
    public void Offsets_turn_with_the_facing(int rotation, int[] x, int[] z)
    {
        var row = new FacilityData { offsetX = 1, offsetY = 7, offsetZ = 2 };
        for (int dir = 0; dir < 5; dir++)
            Assert.Equal((x[dir], 7, z[dir]), (row.GetOffsetX(dir, rotation), row.GetOffsetY(dir, rotation), row.GetOffsetZ(dir, rotation)));
    }

    [Fact]
    public void Chips_borrow_from_their_facility()
    {
        Tables.StartGame();
        FacilityData facility = Data.Set(Create(r => (r.dataId, r.wall, r.initNum, r.explain) = (5, -1, 3, "A field.")))[0];
        Data.Set(new TerrainData { id = 5, hp = 30 });
        var field = new MapChipData { category = MapChipData.CATEGORY_FARM, relatedDataType = MapChipData.RELATED_DATA_FACILITY };
        var twin = new MapChipData { relatedDataType = MapChipData.RELATED_DATA_FACILITY };
        Assert.Equal(5, field.terrainData.id);
        Assert.Same(WallData.nullData, field.wallData);
        // All of a kind share one stock, and a field is as strong as what grows there.
        field.AddStock(2);
        Assert.Equal((5, 5, 30), (twin.stock, facility.stock, field.harvestHpMax));

        var cave = new MapChipData { category = MapChipData.CATEGORY_DUNGEON, relatedDataType = MapChipData.RELATED_DATA_TERRAIN, relatedDataId = 5 };
        Assert.Same(FacilityData.nullData, cave.facilityData);
        cave.AddStock(5);
        Assert.Equal((0, 30, "---"), (cave.stock, cave.GetMaxHp(0), cave.GetExplain()));
        Assert.Equal("施設を撤去します", new MapChipData { category = MapChipData.CATEGORY_DESTRUCT }.GetExplain());
        Assert.Equal(1, new MapChipData { rotation = 3 }.GetMaxDir());
        Assert.Equal(-1, MapChipData.FirstIdOf(1, 2));
    }
}
