namespace tests.world;

/// <summary>What the game says that it will do.</summary>
public class PromiseTests
{
    private static World World => Realm.World;

    [Fact]
    public void Whoever_comes_back_on_another_day_gets_glints_and_a_turn_of_the_slot()
    {
        using var realm = new Realm(0);
        AppData state = Realm.State;
        state.SetStartFlag((int)AppData.StartFlag.SlotHouse, on: true);
        ref long last = ref state.sysSave.lngs![AppData.SYSSAVEL_LAST_LOGIN_DATE];
        int turns = state.save.ints![AppData.SAVEI_SLOT_STOCK_COUNT];
        // The first visit of all isn't paid.
        if (state.sysSave.lngs[AppData.SYSSAVEL_LOGIN_DAILY_COUNT] == 0) state.UpdateLoginDaily();
        for (int day = 1; day <= Define.SLOT_ADD_LOGIN_COUNT; day++)
        {
            int glints = state.GetCoin();
            last -= 2 * 86400;
            realm.Open(new RealmInfo());
            state.PopAllSubForms();
            for (int i = 0; i < 20 && state.GetCoin() == glints; i++)
            {
                realm.Run.Step(10);
                if (Realm.Top is GetEvent) realm.Press(Canvas.KEY_SELECT);
            }
            Assert.Equal(glints + 10, state.GetCoin());
            state.PopAllSubForms();
        }
        Assert.Equal(turns + 1, state.save.ints[AppData.SAVEI_SLOT_STOCK_COUNT]);
    }

    [Fact]
    public void Districts_that_shall_rise_one_day_lie_below_the_sea_until_then()
    {
        using var realm = new Realm(0);
        AreaSystem areas = World.GetSystem<AreaSystem>();
        AreaData[] sunken = Array.FindAll(Data.areaData, row => row.initState == AreaData.STATE_UNPLAYABLE);
        Assert.NotEmpty(sunken);
        Entity district = areas.GetArea(sunken[0])!;
        Vector2D<int>[] cells = [.. CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN).Where(cell => areas.GetArea(cell.x, cell.y) == district)];
        Assert.Equal(cells.Length, CountWater());
        // An older save has it too early.
        MapSystem.ChangeMapChip(World.map, cells[0].x, cells[0].y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND)!.id);
        World.GetSystem<PatchSystem>().Init(World);
        Assert.Equal(cells.Length, CountWater());
        Assert.True(areas.ToPlayable(district));
        World.GetSystem<PatchSystem>().Init(World);
        Assert.True(CountWater() < cells.Length);

        int CountWater() => cells.Count(cell =>
            MapSystem.GetMapChip(World.map, cell.x, cell.y, building: false)!.mapChip.data.category == MapChipData.CATEGORY_WATER);
    }

    [Fact]
    public void What_makes_glints_go_further_does_so_in_the_glint_shop()
    {
        using var realm = new Realm(0);
        ItemData[] goods = Array.FindAll(Data.itemData, item => item is { isCoinShopItem: true } && item.GetPrice(SellTarget.User) > 0);
        Assert.NotEmpty(goods);
        int[] before = [.. goods.Select(item => item.coinShopPrice)];
        foreach (ValuableData curio in Data.valuableData)
            if (curio is { bonusType: ValuableData.VALUABLE_TYPE_DIA_COST_DOWN }) curio.AddStock(1);
        Assert.All(goods.Zip(before), pair => Assert.Equal(Realm.State.DiscountCoinCost(pair.Second), pair.First.coinShopPrice));
        Assert.True(goods.Sum(item => item.coinShopPrice) < before.Sum());
    }

    [Theory]
    [InlineData(MapChipData.CATEGORY_MINE)]
    [InlineData(MapChipData.CATEGORY_STAMINA_PUMP)]
    public void A_level_tells_what_a_mine_or_a_pump_gains_and_brings_it(int category)
    {
        using var realm = new Realm(0);
        Param.AddValue(realm.Town, Param.Rank, 11);
        Entity building = realm.Build(category);
        FacilityData row = building.facility.data;
        int store = category == MapChipData.CATEGORY_MINE ? Param.Deposit : Param.StaminaStock, before = row.GetProductCapacity(0);
        Assert.Equal(before, Param.GetMaxValue(building, store));
        string gain = string.Join(' ', Levelup.Describe(building, row.level + 1, 0));
        FacilitySystem.RaiseLevel(building);
        Assert.True(row.GetProductCapacity(0) > before);
        Assert.Equal(row.GetProductCapacity(0), Param.GetMaxValue(building, store));
        Assert.Contains($"{before} → {row.GetProductCapacity(0)}", gain);
    }

    [Fact]
    public void What_widens_a_full_town_leaves_room_for_the_plot()
    {
        using var realm = new Realm(0);
        screens.GrownRealm.ClearFog(World);
        realm.Live(5);
        int water = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id;
        TownSystem towns = World.GetSystem<TownSystem>();
        foreach (Vector2D<int> cell in CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN))
        {
            if (MapSystem.GetMapChip(World, cell, building: true)?.mapChip.data is not { type: MapChipData.TYPE_TERRAIN }) continue;
            // Only a strip at the edge is dry, too narrow for a plot.
            bool isInside = Direction.OFFSETS.All(step => towns.SearchTown(cell.x + 3 * step.x, cell.y + 3 * step.y) != null);
            MapSystem.ChangeMapChip(World.map, cell.x, cell.y, isInside ? water : MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND)!.id);
        }
        MapChipData plot = TutorialSystem.FindPlot()!, hut = Data.mapChipData.First(chip => chip.category != MapChipData.CATEGORY_TOWN_HALL
            && chip.Check(MapChipData.FLAG_PLACABLE) && chip.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND));
        Assert.False(new TownPlan(World, realm.Town).HasPlace(plot.sizeWidth, plot.sizeHeight));
        GameForm map = Realm.State.frmGame;
        map.SetCursor((int)(realm.Town.town.townhall.position.x - realm.Town.town.townhall.position.z),
            (int)(realm.Town.town.townhall.position.x + realm.Town.town.townhall.position.z) / 2);
        hut.facilityData.AddStock(1);
        map.ChangeState(GameForm.STATE_BUILD);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        tool.SetMapChipData(hut);
        tool.OfferPlace();
        Vector2D<int> place = MapCursor.GetCell(World);
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, hut, [place], skipConstruction: true));
        Assert.True(new TownPlan(World, realm.Town).HasPlace(plot.sizeWidth, plot.sizeHeight), $"{place.x},{place.y}");
    }

    [Fact]
    public void The_next_town_is_offered_where_somebody_can_live_alone()
    {
        using var realm = new Realm(0);
        screens.GrownRealm.ClearFog(World);
        realm.Live(5);
        // The view is far away, among strong ones.
        AreaSystem areas = World.GetSystem<AreaSystem>();
        Vector2D<int> wild = Coordinate.CellLocationToIsometric(World.map.width / 2, World.map.height / 3, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(wild.x, wild.y);
        Assert.True(areas.GetArea(World.map.width / 2, World.map.height / 3)!.area.data.level > 20);
        MapChipData hall = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!;
        hall.facilityData.AddStock(1);
        Realm.State.frmGame.ChangeState(GameForm.STATE_BUILD);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        tool.SetMapChipData(hall);
        tool.OfferPlace();
        Vector2D<int> place = MapCursor.GetCell(World);
        Assert.InRange(areas.GetArea(place.x, place.y)!.area.data.level, 1, 2);
    }
}
