using game.gacha;

namespace tests.menus;

public class ShopTests
{
    private static int Copper(Realm realm) => Realm.State.GetCoinDeposit(realm.Town, ItemData.CopperCoinItem!);

    [Fact]
    public void Materials_are_paid_for_only_when_the_whole_set_has_room()
    {
        using var realm = new Realm(0);
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        Realm.State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, 100);
        SubForm shop = realm.Open(SubForm.CreateMaterialShopList());
        realm.Run.Step(10);
        MaterialShopData offer = Data.materialShopData[((MaterialShop)shop).offers_[0]];
        // What the towns store. Everything else is the realm's and needs no store.
        ItemData item = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        offer.saleItemId = item.id;
        int price = offer.GetPrice(ItemData.CoinType.Copper), room = GetRoom(realm.Town);

        offer.saleAmount = room + 1;
        realm.Press(Canvas.KEY_SELECT);
        // A set for which the stores have no room isn't sold.
        Assert.IsType<MessageDialog>(Realm.Top);
        Assert.False(offer.Buy(realm.Town, ItemData.CoinType.Copper));
        Assert.Equal((100, 0), (Copper(realm), Realm.State.GetItemStock(realm.Town, item)));
        realm.Press(Canvas.KEY_SELECT);

        // Once its last set is sold, an offer leaves the list.
        (offer.saleAmount, offer.saleEnableCount) = (room, 1);
        realm.Press(Canvas.KEY_SELECT);
        Assert.DoesNotContain(offer.id, ((MaterialShop)shop).offers_);
        // What is paid for goes into the stores.
        Assert.Equal((100 - price, room), (Copper(realm), Realm.State.GetItemStock(realm.Town, item)));
        // The player hears what was bought, and how much of it.
        Assert.Contains($"{item.name} x {room} ", string.Join(' ', realm.Read()));
        // An offer is sold out after its last set.
        Assert.True(offer.IsBuyLimit);
        offer.saleAmount = 0;
        Realm.State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, offer.GetPrice(ItemData.CoinType.Copper));
        // What is sold out can't be bought any more.
        Assert.False(offer.Buy(realm.Town, ItemData.CoinType.Copper));
    }

    [Fact]
    public void All_boxes_of_a_town_are_one_purse()
    {
        using var realm = new Realm(0);
        ItemData penny = ItemData.CopperCoinItem!;
        // Until there's a box, the stores keep what comes in.
        Realm.State.AddItem(realm.Town, penny, 3);
        for (int i = 0; i < 2; i++) realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        // Once a town has a box for pennies, those in its stores fly into the box.
        Assert.True(realm.Live(() => Copper(realm) == 3, 300));
        Entity[] boxes = [.. Realm.World.GetSystem<CoinSystem>().SearchCoinBoxes(realm.Town, ItemData.CoinType.Copper)];
        Assert.Equal(2, boxes.Length);
        foreach (Entity box in boxes) CoinSystem.AddDeposit(box, penny, 10 - CoinSystem.GetDeposit(box));
        // What is more than one box holds is paid out of several.
        Assert.True(Realm.State.SubCoinDeposit(realm.Town, penny, 13));
        Assert.Equal(7, Copper(realm));

        DestructSystem.DestructChip(boxes[0], addStock: false, smoke: false, playSe: false);
        // Who takes a box down keeps the money that was in it.
        Assert.Equal(7, Copper(realm));
        int left = CoinSystem.GetDeposit(boxes[1]);
        for (int i = 0; i < 20; i++) Realm.State.AddCoinDeposit(realm.Town, penny, 1);
        // When a box is gone, the others take all that comes in.
        Assert.Equal(left + 20, Copper(realm));
    }

    [Fact]
    public void Pennies_buy_a_crown_and_new_rights()
    {
        using var realm = new Realm(0);
        foreach (ItemData.CoinType type in new[] { ItemData.CoinType.Copper, ItemData.CoinType.Gold })
            realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == type);
        JobData job = Data.jobData.First(row => row is { canRestock: true });
        int crown = AppData.GetGoldPrice(ItemData.CopperCoinItem!);
        Realm.State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, crown + job.restockCopperCoinCost + 1);
        // A crown costs 625 pennies or 25 bits.
        Assert.Equal((625, 25), (crown, AppData.GetGoldPrice(ItemData.SilverCoinItem!)));
        // A crown costs what it's worth in pennies.
        Assert.True(Realm.State.ChangeIntoGold(realm.Town, ItemData.CopperCoinItem!));
        Assert.Equal((job.restockCopperCoinCost + 1, 1), (Copper(realm), Realm.State.GetCoinDeposit(realm.Town, ItemData.GoldCoinItem!)));
        for (int i = job.RestBuyCount; i > 0; i--) job.AddPurchaseCount();
        // Each job is sold only so often.
        Assert.True(job.IsBuyLimit);
        // A job that is sold out comes again for its pennies.
        Assert.True(job.Restock(realm.Town));
        Assert.Equal(1, Copper(realm));
        // A job that was sold out and is on sale again can be bought three times.
        Assert.Equal(3, job.RestBuyCount);
        // Who has too few pennies gets no crown.
        Assert.Equal((false, 1),
            (Realm.State.ChangeIntoGold(realm.Town, ItemData.CopperCoinItem!), Realm.State.GetCoinDeposit(realm.Town, ItemData.GoldCoinItem!)));
    }

    /// <summary>What costs less than a crown is a bad bargain for one.</summary>
    [Fact]
    public void A_crown_buys_a_ticket_also_where_the_stores_are_full()
    {
        using var realm = new Realm(0);
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Gold);
        Realm.State.AddCoinDeposit(realm.Town, ItemData.GoldCoinItem!, 1);
        MaterialShopData offer = Data.materialShopData.First(row => row != null && Data.itemData[row.saleItemId].IsTicket);
        offer.saleTerm = [];
        // The price in crowns follows from that in pennies.
        Assert.Equal(ItemData.ExchangeGoldCoin(ItemData.CoinType.Copper, offer.priceMin, roundUp: false), offer.GetPrice(ItemData.CoinType.Gold));
        ItemData ticket = Data.itemData[offer.saleItemId];
        int owned = ticket.stock;
        Realm.State.AddItem(realm.Town, Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true }), GetRoom(realm.Town));
        var shop = SubForm.CreateMaterialShopList();
        ((MaterialShop)shop).coin_ = SubForm.MATERIAL_SHOP_LIST_MODE_GOLD;
        realm.Open(shop);
        shop.select_ = Array.IndexOf(((MaterialShop)shop).offers_, offer.id);
        shop.scrollList_!.SetCursorIndex(shop.select_);
        realm.Press(Canvas.KEY_SELECT);
        // The crown is spent, and the ticket is there at once.
        Assert.Equal((0, owned + 1), (Realm.State.GetCoinDeposit(realm.Town, ItemData.GoldCoinItem!), ticket.stock));
    }

    /// <summary>And takes as many at once as one likes: the arrow down leads from one to all.</summary>
    [Fact]
    public void The_buyer_pays_for_tools()
    {
        using var realm = new Realm(0);
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        ItemData tool = Data.itemData.First(row => row?.Check(ItemData.FLAG_TOOL) == true);
        Realm.State.AddItem(realm.Town, tool, 3);
        int rate = tool.copperCoinExchangeRateNum, most = 3 / rate;
        Assert.True(most > 1);
        var shop = SubForm.CreateBuyerShop();
        shop.select_ = SubForm.ITEM_BOX_TAB_ITEM;
        realm.Open(shop);
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_DOWN);
        // Where the player chooses how many to sell, the down key leads from one to the most that can be sold.
        Assert.Equal(most, ((MessageDialog)Realm.Top!).chosenAmount_);
        realm.Press(Canvas.KEY_LEFT);
        realm.Press(Canvas.KEY_SELECT);
        // The buyer takes as many at once as the player likes, and pays for them in pennies.
        Assert.Equal((most, 3 - most * rate), (Copper(realm), Realm.State.GetItemStock(realm.Town, tool)));
        // The buyer pays for gear, too.
        EquipData sword = Data.equipData.First(row => row is ICopperCoinExchange { canExchange: true } && !row.Check(EquipData.FLAG_EMPTY));
        sword.AddStock(sword.copperCoinExchangeRateNum);
        int swords = sword.stock;
        Assert.True(Realm.State.Sell(realm.Town, sword));
        Assert.Equal((most + 1, swords - sword.copperCoinExchangeRateNum), (Copper(realm), sword.stock));
    }

    [Fact]
    public void Money_that_lies_about_flies_into_its_box()
    {
        using var realm = new Realm(0);
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        PositionComponent hall = realm.Town.town.townhall.position;
        Entity coins = Realm.World.CreateProduct(hall.x, 0, hall.z, (int)DataTypes.Item, ItemData.CopperCoinItem!.id, 3);
        if (!coins.hasGatherable) coins.AddGatherable(null, GatherableComponent.LifeFrames, null);
        for (int i = 0; i < 20; i++) Realm.World.GetSystem<CoinSystem>().Update(0);
        Assert.True(coins.hasProjectile);
        Assert.Null(Realm.State.SaveAndWait());
        Assert.True(realm.Live(() => Copper(realm) == 3, 300));
        using tests.screens.GameRun next = new tests.screens.GameRun(realm.Run.Host).ReachMap();
        // What was on its way when the game was saved arrives in the next game.
        Assert.True(next.Await(() =>
        {
            Realm.State.PopAllSubForms();
            return Realm.World.GetSystem<CoinSystem>().GetAllTownsDeposit(ItemData.CopperCoinItem!) == 3;
        }));
    }

    [Fact]
    public void The_town_sells_what_it_makes_but_no_tools()
    {
        using var realm = new Realm(0);
        ItemData tool = Data.itemData.First(row => row?.Check(ItemData.FLAG_TOOL) == true),
            meal = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        tool.AddCraftCount(1);
        meal.AddCraftCount(1);
        // Without a shop for it nobody sells gear.
        Data.equipData.First(row => row is { IsCraftable: true }).AddCraftCount(1);
        world.LandTests.BuildHouse(realm, owner: null, Data.houseData.First(row => row?.category == HouseData.CATEGORY_ITEM).id);
        SubForm shop = realm.Open(SubForm.CreateTownShop());
        int[] goods = Enumerable.Range(0, SubForm.TOWN_SHOP_TAB_END)
            .SelectMany(tab => Enumerable.Range(0, 20).Select(i => ((TownShop)shop).GetTownShopSelectedData(tab, i))).OfType<BaseData>().Select(row => row.id)
            .ToArray();
        // Only what the town has made and has a shop for is sold, and no tools.
        Assert.Equal([meal.id], goods);
    }

    [Fact]
    public void Customers_go_to_the_till_that_needs_no_clerk_wherever_it_stands()
    {
        using var realm = new Realm(0);
        Entity[] tills = [BuildTill(false), BuildTill(true)];
        TownComponent area = realm.Town.town;
        Entity shop = Realm.World.CreateEntity(EntityType.Base, isDraft: false)
            .AddLand(0, 0, 0, area.xi, area.yi, area.width, area.height, Land.FLAG_HOUSE_SETUP_FINISHED, residents: [], furnitures: [.. tills]);
        Assert.Same(tills[0], AISystem.SearchInLand(shop, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_REGISTER));
        Assert.Same(tills[1], AISystem.GetTill(shop));

        Entity BuildTill(bool isHonest) =>
            realm.Build(MapChipData.CATEGORY_REGISTER, chip => chip.facilityData.Check(FacilityData.FLAG_AUTO_SERVICE) == isHonest, MapChipData.TYPE_FURNITURE);
    }

    private static int GetRoom(Entity town) => Realm.World.GetSystem<WarehouseSystem>().GetRoom(town, Param.Item);

    [Fact]
    public void A_whistle_bought_early_can_be_used_and_rank_5_still_brings_three()
    {
        using var realm = new Realm(0);
        ItemData whistle = Data.itemData.First(row =>
            row is { bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_BUILD_SKIP });
        Assert.False(Realm.State.CheckStartFlag(AppData.StartFlag.BuildSkip));
        Realm.State.AddItem(null, whistle, 1);
        // With the first whistle comes the button to use it.
        Assert.True(realm.Live(() => Realm.State.CheckStartFlag(AppData.StartFlag.BuildSkip)));
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 5;
        // Rank 5 brings three whistles, also to who has one already.
        Assert.True(realm.Run.Await(() =>
        {
            if (!FormManager.GetInstance().EnumerateForms().OfType<SubForm>().Any(menu => menu.HandOver())) Realm.State.PopAllSubForms();
            return whistle.stock == 4;
        }, 500));
    }

    [Fact]
    public void A_whistle_finishes_all_sites_but_only_when_the_player_says_so()
    {
        using var realm = new Realm(0);
        ItemData whistle = Data.itemData.First(row =>
            row is { bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_BUILD_SKIP });
        Realm.State.AddItem(null, whistle, 2);
        // With the first whistle comes the button to use it.
        Assert.True(realm.Live(() => Realm.State.CheckStartFlag(AppData.StartFlag.BuildSkip)));
        int stock = whistle.stock;
        Entity shed = realm.Build("Thinking Shed");
        MapChipData tower = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWER)!;
        TownComponent town = realm.Town.town;
        // Two towers can be built at the same time.
        Assert.Equal(2, CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).Where(cell =>
            ChipPlaceSystem.CheckPlace(Realm.World, cell.x, cell.y, 0, tower)
            && ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, tower, [cell], constructStart: true)).Take(2).Count());
        // Neighbours are quick.
        foreach (Entity site in Realm.World.GetSubSet(ComponentType.Construction)) site.construction.endFrame = 10000;
        foreach (Entity building in (Entity[])[town.townhall, shed]) Realm.World.GetSystem<UpgradeSystem>().StartUpgrade(building);
        town.townhall.facility.upgradeFinishTimeMillis += Realm.AnHour;
        shed.facility.data.upgradeFinishTimeMillis += Realm.AnHour;
        ConstructionSystem sites = Realm.World.GetSystem<ConstructionSystem>();
        foreach ((long answer, int left) in ((long, int)[])[(0, 0), (SubForm.Yes, 1)])
        {
            realm.Live(GameRun.Look);
            // Until the player says yes, everything is built as usual.
            Assert.Equal(2, sites.GetConstructionCount());
            // The button says how many whistles there are.
            Assert.Contains("x" + stock, realm.Read());
            var mouse = Hands.Make("mouse", realm.Run);
            mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_UI_BUTTON + 15));
            // Before a whistle is used the player is asked.
            Assert.Equal((SubForm.TYPE_DIALOG, stock), (Realm.Top?.type_, whistle.stock));
            // The question says how many whistles there are.
            Assert.Contains(stock.ToString(), Realm.Top!.text_);
            Assert.Contains("levels and ranks", Realm.Top.text_);
            mouse.Choose(TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT | (int)answer));
            // Only who says yes uses up a whistle.
            Assert.Equal(stock - left, whistle.stock);
        }
        // One whistle finishes all that's being built.
        realm.Live(5);
        Assert.Equal(0, sites.GetConstructionCount());
        // A whistle finishes neither the hall's next rank nor the level of another building.
        Assert.True(town.townhall.facility.isUpgrading && shed.facility.isUpgrading);
        // Where nothing is built nobody is offered a whistle.
        Assert.Null(GameView.GetInstance().GetComponent(GameView.ID_BUTTON, ConstructionSystem.SkipButton));
        Vector2D<int> next = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2)
            .First(cell => ChipPlaceSystem.CheckPlace(Realm.World, cell.x, cell.y, 0, tower));
        Assert.True(ChipPlaceSystem.PlaceChip(Realm.World, next.x, next.y, 0, tower, [next], constructStart: true));
        Realm.Touch(ConstructionSystem.SkipButton);
        realm.Run.Step(2);
        foreach (Entity site in Realm.World.GetSubSet(ComponentType.Construction)) ConstructionSystem.CompleteConstructionImmediately(site);
        sites.Update(0);
        Assert.Equal(0, sites.GetConstructionCount());
        realm.Agree();
        // Where the builders have finished while the game asked, no whistle is used up.
        Assert.Equal(stock - 1, whistle.stock);
        // Without any whistle its sign says where there are more.
        whistle.SubStock(whistle.stock);
        Realm.Touch(ConstructionSystem.SkipButton);
        Assert.Null(Realm.Top);
        Assert.Contains("Glint Shop", Realm.Explanation);
    }

    /// <summary>The shop, its question and whoever buys without a menu.</summary>
    [Fact]
    public void A_towns_price_is_the_same_wherever_it_is_asked_for()
    {
        using var realm = new Realm(0);
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == ItemData.CoinType.Copper);
        Realm.State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, 100);
        EquipData sword = Data.equipData.First(equip => equip is { category: EquipData.CATEGORY_WEAPON, IsCraftable: true }
            && !equip.Check(EquipData.FLAG_EMPTY));
        sword.AddCraftCount(1);
        sword.prices[(int)SellTarget.User] = 30;
        sword.AddStock(1);
        CellComponent hall = realm.Town.town.townhall.cell;
        Realm.World.CreateEntity(EntityType.Base, isDraft: false)
            .AddLand(0, 0, Data.houseData.First(row => row?.category == HouseData.CATEGORY_WEAPON).id, hall.xi, hall.yi, 2, 2, Land.FLAG_HOUSE_SETUP_FINISHED,
            residents: [], furnitures: []);
        var shop = SubForm.CreateTownShop();
        shop.select_ = SubForm.TOWN_SHOP_TAB_EQUIP;
        realm.Open(shop);
        shop.select2_ = Enumerable.Range(0, 20).First(cell => ((TownShop)shop).GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_EQUIP, cell) == sword);
        shop.scrollList_!.SetCursorIndex(shop.select2_);
        realm.Press(Canvas.KEY_SELECT);
        // After the most that can be paid comes one again. The question tells what the chosen number costs.
        for (int i = 0; i < 3; i++) realm.Press(Canvas.KEY_USER2);
        realm.Press(Canvas.KEY_USER1);
        Assert.Contains($"x{3 * AppData.GetTownPrice(sword)}", realm.Read());
        realm.Press(Canvas.KEY_SELECT);
        int left = 100 - 3 * AppData.GetTownPrice(sword);
        // As many are bought as the player has chosen.
        Assert.Equal(4, sword.stock);
        // Three cost three times as much as one.
        Assert.Equal(left, Copper(realm));
        // After a purchase the player hears how many of the piece there are now.
        Assert.Contains(Language.LT("<0> を購入しました。<br>現在 <1>個", "-\t4").Split("<br>")[1], realm.Read());
        // Who can't pay gets nothing.
        Assert.False(Realm.State.BuyInTown(realm.Town, sword, 1));
        sword.prices[(int)SellTarget.User] = 10;
        // Who has as many as they can keep is sold none.
        int most = sword.maxStock - sword.stock;
        sword.AddStock(most);
        Realm.Top!.Pop();
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(shop, Realm.Top);
        // No more is on offer than there's room for.
        Assert.Equal(0, Realm.State.GetMostToBuy(realm.Town, sword));
        sword.SubStock(most);
        // Whoever buys pays what the town asks now.
        Assert.True(Realm.State.BuyInTown(realm.Town, sword, 1));
        Assert.Equal((left - AppData.GetTownPrice(sword), 5), (Copper(realm), sword.stock));
    }

    /// <summary>The box shows what the town in view has: a badge for another town's goods could never be looked up there.</summary>
    [Fact]
    public void New_is_what_the_town_in_view_has()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        realm.FoundNeighbour();
        TownSystem system = realm.World.GetSystem<TownSystem>();
        Entity neighbour = system.townsCache.First(town => town != realm.Town);
        ItemData good = Data.itemData.First(item => item != null && AppData.IsTownGood(item)
            && Array.TrueForAll(system.townsCache, town => Realm.State.GetItemStock(town, item) == 0))!;
        good.Find(isNew: true);
        Realm.State.AddItem(neighbour, good, 1);
        system.SetCurrentTown(realm.Town);
        Assert.False(AppData.IsNewlyOwned(good));
        system.SetCurrentTown(neighbour);
        Assert.True(AppData.IsNewlyOwned(good));

        // Whoever goes to a town looks into its stores, and who chooses one in the menu is taken there.
        GrownRealm.Settle(run, 60);
        foreach (Entity town in (Entity[])[realm.Town, neighbour])
        {
            Realm.State.frmGame.LookAtTown(town);
            GrownRealm.Settle(run, 5);
            Assert.Same(town, system.currentTown);
        }
        Realm.State.Push(new MainMenu());
        run.Step(20);
        system.SetCurrentTown(realm.Town);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SOFT2);
        run.Step(20);
        Assert.IsType<GameForm>(FormManager.GetInstance().GetTopForm());
        Assert.True(system.currentTown == realm.Town, "The view doesn't go to the town that was chosen in the menu.");

        // The button of the towns leads on to another one each time.
        HashSet<Entity?> visited = [];
        for (int i = 0; i < system.townsCount; i++)
        {
            Realm.Touch(TouchComponent.GetValue(ShortcutSystem.GetButton(0)));
            visited.Add(system.currentTown);
            GrownRealm.Settle(run, 30);
        }
        Assert.Equal(system.townsCount, visited.Count);
    }

    /// <summary>Of several towns the player chooses the one that stores it, before anything is paid. A present waits for room.</summary>
    [Fact]
    public void Nothing_is_paid_or_lost_while_the_stores_are_full()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        AppData state = Realm.State;
        realm.FoundNeighbour();
        realm.Build(MapChipData.CATEGORY_COIN_BOX);
        Entity[] towns = realm.World.GetSystem<TownSystem>().townsCache;
        ItemData good = Data.itemData.First(item => item != null && AppData.IsTownGood(item))!;
        realm.World.GetSystem<TownSystem>().SetCurrentTown(realm.Town);
        GrownRealm.Settle(run, 20);
        state.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, AppData.GetTownPrice(good));
        foreach (Entity town in towns) state.AddItem(town, good, GetRoom(town));
        (int Coins, int Goods) before = Count();
        // Stores take in as much as they have room for.
        Assert.True(towns.All(town => GetRoom(town) == 0) && before.Goods > 0);
        // The town's boxes hold enough pennies to pay for one piece of goods.
        Assert.True(before.Coins >= AppData.GetTownPrice(good));
        // Nobody buys what there's no room for.
        Assert.False(state.BuyInTown(realm.Town, good, 1, towns[1]));
        state.Give(good, 2);
        run.Step(2);
        // Nothing is paid, and nothing goes into full stores.
        Assert.Equal(before, Count());
        // A present that finds no room isn't lost.
        DelayEvent waiting = Assert.Single(state.delayEvents_, waiting => waiting.isGift);

        GrownRealm.Settle(run, 50);
        // The present waits until there's room, and then it comes.
        Assert.Contains(waiting, state.delayEvents_);
        Assert.True(state.SubItem(towns.MaxBy(town => state.GetItemStock(town, good)), good, 5));
        Assert.True(run.Await(() =>
        {
            if (Realm.Top?.HandOver() != true) state.PopAllSubForms();
            return Count().Goods == before.Goods - 3;
        }, 500), $"{before}, {Count()}");

        (int Coins, int Goods) Count() => (state.GetCoinDeposit(realm.Town, ItemData.CopperCoinItem!), towns.Sum(town => state.GetItemStock(town, good)));
    }

    [Fact]
    public void Of_a_present_that_is_too_large_the_rest_comes_later()
    {
        using var realm = new Realm(0);
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        (int room, int waiting) = (GetRoom(realm.Town), Realm.State.delayEvents_.Count);
        Realm.State.Give(food, room + 3);
        // Of a present there comes at first as much as there's room for.
        Assert.Equal(room, Count());
        // What finds no room in the stores isn't lost: it waits outside.
        Assert.Equal(waiting + 1, Realm.State.delayEvents_.Count);
        Assert.True(Realm.State.SubItem(realm.Town, food, 10));
        // The rest of a present comes as soon as there's room.
        Assert.True(realm.Run.Await(() =>
        {
            if (Realm.Top?.HandOver() != true) Realm.State.PopAllSubForms();
            return Count() == room - 7;
        }, 500));

        int Count() => Realm.State.GetItemStock(realm.Town, food);
    }

    [Fact]
    public void Presents_go_to_the_town_in_view_or_to_one_that_has_room()
    {
        using var realm = new Realm();
        Entity other = realm.FoundNeighbour();
        Realm.State.AddPoint(Param.Wood, Realm.State.GetMaxPoint(Param.Wood, realm.Town), realm.Town);
        Param.SetValue(other, Param.Wood, 0, force: true);
        Realm.State.StorePoint(Param.Wood, 3);
        // Presented materials for which one town has no room go to another one.
        Assert.Equal(3, Realm.State.GetPoint(Param.Wood, other));

        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        int owned = Realm.State.GetItemStock(other, food);
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(other);
        Realm.State.Give(food, 1);
        // A single present goes to the town that the player looks at.
        Assert.Equal(owned + 1, Realm.State.GetItemStock(other, food));
    }

    [Fact]
    public void Presented_wood_waits_for_room()
    {
        using var realm = new Realm(0);
        AppData state = Realm.State;
        state.delayEvents_.Clear();
        int max = state.GetMaxPoint(Param.Wood, realm.Town);
        state.AddPoint(Param.Wood, max, realm.Town);
        state.SubPoint(Param.Wood, 5);
        state.ExecuteScript([(int)Script.Type.Point, Param.Wood, 12]);
        // Of the presented wood comes as much as there's room for, and the rest waits.
        Assert.True(realm.Run.Await(() => Take() == max, 100));
        realm.Live(30);
        Assert.Single(state.delayEvents_, waiting => waiting.isGift);
        state.SubPoint(Param.Wood, 10);
        // The rest of the presented wood comes as soon as there's room, and only once.
        Assert.True(realm.Run.Await(() => Take() == max - 3, 500));
        Assert.Empty(state.delayEvents_);

        // What the stores could never hold at once comes in parts, though they're never empty.
        state.ExecuteScript([(int)Script.Type.Point, Param.Wood, 2 * max]);
        Assert.True(realm.Run.Await(() => Take() == max, 100));
        state.SubPoint(Param.Wood, max - 3);
        Assert.True(realm.Run.Await(() => Take() >= 0 && state.delayEvents_.Exists(waiting => waiting.script![^1] is [_, Param.Wood, var rest] && rest == max),
            1000));

        int Take()
        {
            if (Realm.Top?.HandOver() != true) state.PopAllSubForms();
            return state.GetPoint(Param.Wood);
        }
    }

    [Fact]
    public void A_draw_is_the_players_at_once_and_costs_a_ticket_or_coins()
    {
        using var realm = new Realm(0);
        const int type = (int)GachaType.Equip, other = (int)GachaType.Job;
        int jobTickets = Realm.State.GetGachaTicketsNum(other);
        Realm.State.AddGachaTicket(type, 1);
        // A ticket for gear pays for no draw of jobs: each kind of draw has its own.
        Assert.Equal(jobTickets, Realm.State.GetGachaTicketsNum(other));
        int coins = Realm.State.GetCoin(), owned = CountGear();
        SubForm menu = realm.Open(SubForm.CreateGachaCountSelect(type));
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        // Who has a ticket is asked whether to use it.
        Assert.Contains("Use this item?", Realm.Top!.text_);
        // Whoever goes back keeps the ticket.
        realm.Press(Canvas.KEY_SOFT2);
        Assert.Equal((menu, 1, owned), (Realm.Top, Realm.State.GetGachaTicketsNum(type), CountGear()));
        realm.Press(Canvas.KEY_SELECT);
        Realm.Top.select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        // Whoever says yes pays with the ticket instead of glints, and has the prize at once.
        Assert.Equal(SubForm.TYPE_GACHA, Realm.Top!.type_);
        Assert.Equal((coins, 0, owned + 1), (Realm.State.GetCoin(), Realm.State.GetGachaTicketsNum(type), CountGear()));
        // Who has no ticket left can't use one.
        Assert.False(Realm.State.UseGachaTicket(type, 1));
        for (int i = 0; i < 100 && Realm.Top != menu; i++) realm.Press(Canvas.KEY_SELECT);
        // After a draw one can draw again.
        Assert.Same(menu, Realm.Top);
        // The fifth pot to draw from has prizes of each kind that the other four have.
        Assert.Equal(4, GachaSystem.Lot((int)GachaType.Friend, 200).Select(prize => prize.DataType).Distinct().Count());
    }

    [Fact]
    public void The_fifth_pot_takes_nothing_but_tickets()
    {
        using var realm = new Realm(0);
        const int type = (int)GachaType.Friend;
        Realm.State.AddCoin(9000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin();
        Assert.Equal(0, Realm.State.GetGachaTicketsNum(type));
        realm.Open(SubForm.CreateGachaCountSelect(type));
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        // Who has no ticket for the fifth pot hears so, and keeps all glints.
        Assert.Equal((SubForm.TYPE_TALK, glints), (Realm.Top?.type_, Realm.State.GetCoin()));
    }

    [Fact]
    public void Nobody_pays_for_a_draw_that_has_nothing_to_give()
    {
        using var realm = new Realm(0);
        const int type = (int)GachaType.Equip;
        SubForm menu = realm.Open(SubForm.CreateGachaCountSelect(type));
        realm.Run.Step(10);
        foreach (BaseGacha? pool in GachaSystem.GetGachaDataArray(type))
        {
            pool?.GroupRateTable.Clear();
            pool?.GroupSRankExtraRateTable.Clear();
        }
        Realm.State.AddCoin(9000, system.coin.MyCoin.LOGTYPE_GAME);
        Assert.Empty(GachaSystem.Lot(type, 10));
        menu.select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(menu, Realm.Top);
    }

    private static int CountGear() => Data.equipData.Sum(equip => equip?.stock ?? 0);

    [Fact]
    public void Ten_draws_cost_their_glints_and_bring_ten_prizes()
    {
        using var realm = new Realm(0);
        const int type = (int)GachaType.MapChip;
        Realm.State.AddCoin(9000, system.coin.MyCoin.LOGTYPE_GAME);
        (int Plan, int Pieces)[] before = Count();
        int coins = Realm.State.GetCoin();
        realm.Open(SubForm.CreateGachaTypeSelect());
        realm.Choose(Array.IndexOf(GachaTypeSelect.GACHA_TYPES, GachaType.MapChip));
        realm.Run.Step(10);
        // Each pot leads to the question how many to draw.
        Assert.IsType<GachaCountSelect>(Realm.Top).select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        // Before glints are paid the player is asked.
        Assert.IsType<MessageDialog>(Realm.Top).select_ = SubForm.Yes;
        realm.Run.Step(20);
        realm.Press(Canvas.KEY_SELECT);
        // With a yes the draw begins, and its glints are paid.
        Assert.IsType<Gacha>(Realm.Top);
        Assert.Equal(coins - GachaSystem.GetCoinCost(type, 10), Realm.State.GetCoin());
        // A draw costs 400 glints for jobs, 150 for gear, 50 for plans and 10 for goods.
        Assert.Equal([400, 150, 50, 10], Enumerable.Range(0, 4).Select(pot => GachaSystem.GetBaseCoinCost(pot, 1)));
        // Ten draws cost 4000 glints for jobs, 1500 for gear, 500 for plans and 100 for goods.
        Assert.Equal([4000, 1500, 500, 100], Enumerable.Range(0, 4).Select(pot => GachaSystem.GetBaseCoinCost(pot, 10)));
        // Ten draws at once cost about ten times as much as one: they may be a little cheaper, but in no pot a gift.
        foreach (Func<int, int, int> cost in (Func<int, int, int>[])[GachaSystem.GetBaseCoinCost, GachaSystem.GetCoinCost])
            for (int pot = 0; pot <= (int)GachaType.Friend; pot++) Assert.InRange(cost(pot, 10), 5 * cost(pot, 1), 10 * cost(pot, 1));
        // Ten draws bring ten prizes. Of some there are several in a capsule.
        Assert.Equal(10, before.Zip(Count(), (old, now) => (float)(now.Pieces - old.Pieces) / Data.mapChipData[now.Plan].gachaEarnNum).Sum());
        // At the end of a draw there's a list of all prizes.
        string list = "";
        string[] won = [.. before.Zip(Count()).Where(plan => plan.Second.Pieces > plan.First.Pieces).Select(plan => Data.mapChipData[plan.First.Plan].name)];
        while (Realm.Top is Gacha)
        {
            list = string.Join(' ', realm.Read());
            realm.Press(Canvas.KEY_SELECT);
        }
        Assert.All(won, name => Assert.Contains(name, list));
        // Better prizes come seldom, but they do.
        GachaPrize[] prizes = GachaSystem.Lot(type, 500);
        Assert.Contains(prizes, prize => prize.Rank is > GachaPrize.RANK_D and < GachaPrize.RANK_S);
        Assert.Contains(prizes, prize => prize.Rank == GachaPrize.RANK_D);
        // A job is a right to call somebody.
        JobData job = Data.jobData.First(row => row is { isFound: false, type: JobData.TYPE_RESIDENT });
        Realm.State.Give([(job, 1)]);
        Assert.True(job is { isFound: true, recruitChancesNum: 1 });

        static (int Plan, int Pieces)[] Count() => [.. GachaSystem.GetPossiblePrizeList(type, isFriendGacha: false).Select(prize => prize.DataId).Distinct()
            .Select(id => (id, Data.mapChipData[id].stock))];
    }

    /// <summary>Ten of them at most, as the ship has no room for more. One less than one is as many as possible.</summary>
    [Theory]
    [InlineData(12, 1, 10)]
    [InlineData(3, 1, 3)]
    [InlineData(3, 2, 2)]
    [InlineData(3, 0, 1)]
    public void Several_tickets_can_be_used_at_once(int owned, int less, int used)
    {
        using var realm = new Realm(0);
        const int type = (int)GachaType.Equip;
        Realm.State.AddGachaTicket(type, owned);
        int coins = Realm.State.GetCoin(), gear = CountGear();
        SubForm menu = realm.Open(SubForm.CreateGachaCountSelect(type));
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        // Who has several tickets is asked how many to use.
        var question = Assert.IsType<MessageDialog>(Realm.Top);
        realm.Run.Step(20);
        for (int i = 0; i < less; i++) realm.Press(Canvas.KEY_USER1);
        question.select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        // Each ticket pays for one draw, and ten at most are used at once.
        Assert.Equal((coins, owned - used, gear + used), (Realm.State.GetCoin(), Realm.State.GetGachaTicketsNum(type), CountGear()));
        for (int i = 0; i < 200 && Realm.Top != menu; i++) realm.Press(Canvas.KEY_SELECT);
        // After a draw one can draw again.
        Assert.Same(menu, Realm.Top);
    }

    [Fact]
    public void What_is_won_together_asks_for_its_town_once()
    {
        using var run = new tests.screens.GameRun();
        World world = tests.screens.GrownRealm.Begin(run);
        tests.screens.GrownRealm.Grow(run, world, residents: 0);
        ItemData[] food = [.. Data.itemData.Where(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true }).Take(3)];
        Entity town = Realm.State.FindTownWithRoom(food[0], 30)!;
        int[] before = Owned();
        Realm.State.Give(food.Select(item => ((BaseData)item, 2)));
        run.Step(40);
        Assert.IsType<ItemTown>(Realm.Top);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run.Step(4);
        Assert.IsNotType<ItemTown>(Realm.Top);
        // All that was won together goes to the town that was chosen.
        Assert.Equal(before.Select(count => count + 2), Owned());

        // Whoever goes on clicking where a present was gives it to the same town: between the arrows, and below them.
        foreach ((int y, int more) in new[] { (330, 3), (520, 4) })
        {
            Realm.State.Give(food.Select(item => ((BaseData)item, 1)));
            run.Step(40);
            Assert.IsType<ItemTown>(Realm.Top);
            run.Click(240, y);
            run.Step(4);
            Assert.IsNotType<ItemTown>(Realm.Top);
            Assert.Equal(before.Select(count => count + more), Owned());
        }

        int[] Owned() => Array.ConvertAll(food, item => Realm.State.GetItemStock(town, item));
    }

    [Fact]
    public void A_job_is_had_once_for_its_glints()
    {
        using var realm = new Realm(0);
        Realm.State.save.ints![global::main.AppData.SAVEI_BEST_TOWN_RANK] = 99;
        Realm.State.AddCoin(100_000, system.coin.MyCoin.LOGTYPE_GAME);
        var shop = (JobShop)realm.Open(SubForm.CreateJobShopList());
        JobData job = Data.jobData.First(row => row is { IsForSale: true, IsBuyLimit: false, rank: > 1 });
        shop.select2_ = Array.IndexOf(JobShop.TAB_JOB_RANK_LIST, job.rank);
        shop.RefreshJobShopList();
        shop.select_ = 0;
        (int glints, int price, int chances, int left) = (Realm.State.GetCoin(), job.GetCoinPrice(), job.recruitChancesNum, job.RestBuyCount);
        realm.Press(Canvas.KEY_SELECT);
        Realm.Top!.select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        for (int i = 0; i < 200 && Realm.Top != shop; i++) realm.Press(Canvas.KEY_SELECT);
        // A job costs the glints that the shop asks.
        Assert.Equal(glints - price, Realm.State.GetCoin());
        // A job that was bought brings the right to call one person.
        Assert.Equal(chances + 1, job.recruitChancesNum);
        // A job can be bought once less after each time.
        Assert.Equal(left - 1, job.RestBuyCount);
        int[] prices = Array.ConvertAll(JobShop.TAB_JOB_RANK_LIST, rank => JobData.CalcJobPurchaseCost(rank, discount: true));
        // The Job Exchange sells jobs of rank D for 100 glints, C for 500, B for 1000 and A for 2000.
        Assert.Equal([100, 500, 1000, 2000], prices);
    }

    [Fact]
    public void A_purchase_fits_the_town_that_it_goes_to()
    {
        using var run = new tests.screens.GameRun();
        World world = tests.screens.GrownRealm.Begin(run);
        tests.screens.GrownRealm.Grow(run, world, residents: 0);
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        int bought = 0;
        Realm.State.Push(new ItemTown([(food, 999_999)], (_, count) => bought = count));
        run.Step(20);
        Canvas.GetInstance().KeyClick(Canvas.KEY_RIGHT);
        run.Step(4);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run.Step(4);
        Assert.InRange(bought, 1, Realm.State.GetRoom(world.GetSystem<TownSystem>().townsCache[1], food));
    }

    /// <summary>Who loses power over the question has paid for nothing, and who has answered it has both.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_draw_is_saved_with_what_it_brings(bool answers)
    {
        NullHost host;
        int tickets = 10, food;
        using (var run = new tests.screens.GameRun())
        {
            host = run.Host;
            var realm = Realm.MakeSample(run);
            realm.FoundNeighbour();
            run.Step(5);
            Realm.State.PopAllSubForms();
            run.Step(5);
            Realm.State.AddGachaTicket((int)GachaType.Item, tickets - Realm.State.GetGachaTicketsNum((int)GachaType.Item));
            food = CountFood();
            Assert.Null(Realm.State.SaveAndWait());
            // Several tickets can be used at once.
            Assert.True(Realm.State.UseGachaTicket((int)GachaType.Item, tickets));
            Realm.State.Push(SubForm.CreateGacha((int)GachaType.Item, tickets));
            run.Step(20);
            // With several towns, who has won food is asked which one gets it.
            Assert.IsType<ItemTown>(Realm.Top);
            if (answers)
            {
                Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
                run.Step(4);
                // Who has chosen the town sees the prizes.
                Assert.IsType<Gacha>(Realm.Top);
                (tickets, food) = (0, CountFood());
            }
            Realm.State.CheckSave(waits: true);
        }
        using tests.screens.GameRun next = new tests.screens.GameRun(host).ReachMap();
        // Who hadn't chosen a town when the game ended still has the tickets, and who had chosen one has the prizes.
        Assert.Equal((tickets, food), (Realm.State.GetGachaTicketsNum((int)GachaType.Item), CountFood()));

        static int CountFood() => Data.itemData.Where(row => row is { category: ItemData.CATEGORY_ITEM })
            .Sum(item => Realm.World.GetSystem<TownSystem>().townsCache.Sum(town => Realm.State.GetItemStock(town, item)));
    }

    [Fact]
    public void The_slot_brings_what_its_middle_line_shows()
    {
        using var realm = new Realm(0);
        foreach (SlotData? row in Data.slotData)
            if (row != null) row.rate = row.id is 1 or 2 ? 1 : 0;
        Realm.State.save.ints![global::main.AppData.SAVEI_SLOT_STOCK_COUNT] = 1;
        // Its row, as it stands, also in a grown realm.
        Realm.State.save.ints[global::main.AppData.SAVEI_BEST_TOWN_RANK] = 40;
        for (int id = 1; id < 3; id++) Data.slotData[id].execScript = [[(int)ext.util.Script.Type.Coin, 5 * id]];
        int glints = Realm.State.GetCoin();
        SubForm menu = realm.Open(SubForm.CreateSlotHouse());
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_USER1);
        // Each turn of the slot uses up one of those that the player has.
        Assert.Equal(0, Realm.State.save.ints[global::main.AppData.SAVEI_SLOT_STOCK_COUNT]);
        realm.Run.Step(60);
        realm.Press(Canvas.KEY_SELECT);
        // After a press the reels come to a stop.
        Assert.True(realm.Run.Await(() => ((SlotHouse)menu).step_ == 3, 400));
        realm.Run.Step(30);
        int won = ((SlotHouse)menu).reelRows_[((SlotHouse)menu).middlePlace_];
        // Only prizes that have a chance come up.
        Assert.InRange(won, 1, 2);
        // Only who has won nothing is comforted.
        foreach (int miss in (int[])[SlotData.FLAG_INIT_MISS, 0])
        {
            Data.slotData[won].flag = miss;
            Assert.Equal(miss != 0, realm.Read().Contains(Language.LT("次は期待してください")));
        }
        realm.Press(Canvas.KEY_SELECT);
        // Once the reels of the slot machine show their result, a press ends the turn.
        Assert.False(((SlotHouse)menu).isPlaying_);
        realm.Run.Step(60);
        realm.Press(Canvas.KEY_SELECT);
        // The prize of the middle line is paid once.
        Assert.Equal(glints + 5 * won, Realm.State.GetCoin());
        Realm.State.PopAllSubForms();
        menu = realm.Open(SubForm.CreateSlotHouse());
        realm.Press(Canvas.KEY_USER1);
        // Who has no game left can't play.
        Assert.False(((SlotHouse)menu).isPlaying_);
    }
}
