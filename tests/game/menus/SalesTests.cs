namespace tests.menus;

/// <summary>What the shops refuse, and what they ask before they sell.</summary>
public class SalesTests
{
    private static ItemData Penny => ItemData.CopperCoinItem!;

    private static int Count(Realm realm, ItemData coin) => Realm.State.GetCoinDeposit(realm.Town, coin);

    private static void BuildBox(Realm realm, ItemData.CoinType coin) =>
        realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == coin);

    /// <summary>So many pennies, no more and no less.</summary>
    private static void SetPennies(Realm realm, int count)
    {
        Realm.State.SubCoinDeposit(realm.Town, Penny, Count(realm, Penny));
        Realm.State.AddCoinDeposit(realm.Town, Penny, count);
    }

    [Fact]
    public void The_towns_shop_sells_one_for_the_last_pennies_and_asks_how_many_otherwise()
    {
        using var realm = new Realm();
        BuildBox(realm, ItemData.CoinType.Copper);
        var shop = (TownShop)realm.Open(SubForm.CreateTownShop());
        int cell = Enumerable.Range(0, 50).First(i => shop.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_ITEM, i) != null);
        var item = (ItemData)shop.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_ITEM, cell)!;
        int price = AppData.GetTownPrice(item), owned = Owned();
        SetPennies(realm, price - 1);
        Assert.True(Realm.IsAnswered(Press), "Nobody says that there are too few pennies.");
        // Who has too few pennies gets nothing and keeps them.
        Assert.Equal((owned, price - 1), (Owned(), Count(realm, Penny)));
        SetPennies(realm, price);
        Press();
        // Who has pennies for only one piece buys it without being asked how many.
        Assert.Equal((owned + 1, 0), (Owned(), Count(realm, Penny)));
        Assert.IsType<MessageBox>(Realm.Top).Pop();
        realm.Run.Step(3);
        // A click marks a thing and tells how many there are.
        TouchComponent card = GameView.GetInstance().GetComponent(GameView.ID_LIST, GameView.VALUE_SELECT2 | cell)!;
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        realm.Run.Click((card.x + 20) * dot, (card.y + 20) * dot);
        Assert.Contains("x" + (owned + 1), realm.Read());

        SetPennies(realm, 2 * price);
        Press();
        Assert.IsType<MessageDialog>(Realm.Top).select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        // Who goes back from the question buys nothing.
        Assert.Equal(owned + 1, Owned());
        Press();
        realm.Press(Canvas.KEY_USER2);
        Realm.Top!.select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        // As many are bought and paid for as the player has chosen.
        Assert.Equal((owned + 3, 0), (Owned(), Count(realm, Penny)));
        Realm.Top!.Pop();
        realm.Run.Step(3);
        (int room, owned) = (Realm.State.GetRoom(realm.Town, item), Owned());
        Realm.State.AddItem(realm.Town, item, room);
        SetPennies(realm, price);
        Press();
        // What finds no room isn't sold, and somebody says why.
        Assert.Equal((typeof(MessageDialog), owned + room, price), (Realm.Top?.GetType(), Owned(), Count(realm, Penny)));
        Realm.Top!.Pop();
        realm.Run.Step(3);
        Realm.State.SubItem(realm.Town, item, 1);
        Press();
        // After a purchase a message tells of it, and one press of the back key closes both this message and the shop.
        Assert.IsType<MessageBox>(Realm.Top);
        Hands.Make("keys", realm.Run).GoBack();
        realm.Run.Step(5);
        Assert.Null(Realm.Top);

        int Owned() => Realm.State.GetItemStock(realm.Town, item);

        void Press()
        {
            // Once all news is closed, the player is in the shop again.
            Assert.Same(shop, Realm.Top);
            realm.ChooseEntry(cell);
        }
    }

    [Fact]
    public void Who_has_bought_gear_is_told_how_many_there_are_now()
    {
        using var realm = new Realm();
        BuildBox(realm, ItemData.CoinType.Copper);
        var shop = (TownShop)SubForm.CreateTownShop();
        shop.select_ = SubForm.TOWN_SHOP_TAB_EQUIP;
        realm.Open(shop);
        int cell = Enumerable.Range(0, 50).First(i => shop.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_EQUIP, i) != null);
        var gear = (EquipData)shop.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_EQUIP, cell)!;
        SetPennies(realm, AppData.GetTownPrice(gear));
        int stock = gear.stock;
        realm.ChooseEntry(cell);
        Assert.IsType<MessageDialog>(Realm.Top).select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(Language.LT("<0> を購入しました。<br>現在 <1>個", $"{gear.name}\t{stock + 1}"), Assert.IsType<MessageBox>(Realm.Top).text_);
        Realm.State.PopAllSubForms();

        shop = (TownShop)SubForm.CreateTownShop();
        shop.select_ = SubForm.TOWN_SHOP_TAB_SKILL;
        realm.Open(shop);
        var skill = (SkillData)shop.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_SKILL, 0)!;
        SetPennies(realm, AppData.GetTownPrice(skill));
        stock = skill.stock;
        realm.ChooseEntry(0);
        // Who can pay for only one skill isn't asked how many to buy: one press buys the skill.
        Assert.Equal((stock + 1, 0), (skill.stock, Count(realm, Penny)));
    }

    [Fact]
    public void Without_a_box_for_crowns_no_pennies_are_changed()
    {
        using var realm = new Realm(0);
        BuildBox(realm, ItemData.CoinType.Copper);
        int crown = AppData.GetGoldPrice(Penny);
        realm.Open(new CoinTrade());
        SetPennies(realm, crown - 1);
        realm.Press(Canvas.KEY_USER1);
        // Who has too few pennies for a crown hears so.
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top?.type_);
        SetPennies(realm, crown);
        Trade();
        // Without a box for crowns the pennies stay, and the player hears so.
        Assert.Equal((typeof(MessageDialog), crown), (Realm.Top?.GetType(), Count(realm, Penny)));
        Assert.Contains("This town has no Crown Box", realm.Read());
        BuildBox(realm, ItemData.CoinType.Gold);
        Trade();
        // With a box for crowns the pennies become a crown.
        Assert.Equal((0, 1), (Count(realm, Penny), Count(realm, ItemData.GoldCoinItem!)));
        // Silver has a button of its own.
        BuildBox(realm, ItemData.CoinType.Silver);
        Realm.State.AddCoinDeposit(realm.Town, ItemData.SilverCoinItem!, AppData.GetGoldPrice(ItemData.SilverCoinItem!));
        Realm.State.PopAllSubForms();
        realm.Open(new CoinTrade());
        realm.Press(Canvas.KEY_USER2);
        Assert.Equal((0, 2), (Count(realm, ItemData.SilverCoinItem!), Count(realm, ItemData.GoldCoinItem!)));
        realm.Run.Step(5);
        // Whoever has changed coins for a crown reads how many crowns there are now.
        Assert.Contains("have 2 now", string.Join(' ', realm.Read()));

        void Trade()
        {
            Realm.State.PopAllSubForms();
            realm.Open(new CoinTrade());
            realm.Press(Canvas.KEY_USER1);
        }
    }

    [Fact]
    public void A_job_that_is_sold_out_comes_again_for_pennies()
    {
        using var realm = new Realm();
        BuildBox(realm, ItemData.CoinType.Copper);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 99;
        JobData job = Data.jobData.First(row => row is { IsForSale: true, canRestock: true, rank: 2 });
        JobData[] others = Array.FindAll(Data.jobData, row => row is { IsForSale: true, rank: 2 } && row != job);
        // The Job Exchange sells each job only so often.
        Realm.RepeatWhile(() => !job.IsBuyLimit, () => job.AddPurchaseCount());
        // A job that is sold out stands behind those that can be had.
        realm.Open(SubForm.CreateJobShopList());
        Assert.Contains(others, other => other.name == realm.Read().First(text => text == job.name || Array.Exists(others, row => row.name == text)));
        Realm.State.PopAllSubForms();
        foreach (JobData other in others) other.saleCond = [[(int)Script.Type.Rank, 999, 1]];
        SubForm shop = realm.Open(SubForm.CreateJobShopList());
        // In the Job Exchange a job that is sold out is drawn dark.
        Assert.True(realm.IsDark(job.name));
        SetPennies(realm, job.restockCopperCoinCost - 1);
        realm.Choose(0);
        // Who has too few pennies doesn't get the job, and keeps them.
        Assert.Equal((true, job.restockCopperCoinCost - 1), (job.IsBuyLimit, Count(realm, Penny)));
        // Who has too few pennies reads how many there are, and how many it takes.
        Assert.Contains($"({job.restockCopperCoinCost - 1} of {job.restockCopperCoinCost})", Assert.IsType<MessageDialog>(Realm.Top).text_);
        realm.Press(Canvas.KEY_SELECT);
        SetPennies(realm, job.restockCopperCoinCost);
        Assert.Same(shop, Realm.Top);
        realm.Choose(0);
        // Who has enough pennies pays them, and the job can be had again.
        Assert.Equal((false, 0), (job.IsBuyLimit, Count(realm, Penny)));
        Realm.Top!.Pop();
        realm.Run.Step(3);
        // A job that has no price for coming again is gone for good.
        job.restockCopperCoinCost = -1;
        Realm.RepeatWhile(() => !job.IsBuyLimit, () => job.AddPurchaseCount());
        realm.Choose(0);
        Assert.Same(shop, Realm.Top);
    }

    [Fact]
    public void Who_has_too_few_coins_for_a_set_hears_how_many_are_missing()
    {
        using var realm = new Realm(0);
        BuildBox(realm, ItemData.CoinType.Copper);
        var shop = (MaterialShop)realm.Open(SubForm.CreateMaterialShopList());
        int price = Data.materialShopData[shop.offers_[0]].GetPrice(ItemData.CoinType.Copper);
        SetPennies(realm, price - 1);
        realm.Choose(0);
        Assert.Equal(price - 1, Count(realm, Penny));
        Assert.Contains($"({price - 1} of {price})", Assert.IsType<MessageDialog>(Realm.Top).text_);
    }

    [Fact]
    public void The_buyer_takes_nothing_that_he_cannot_pay_for()
    {
        using var realm = new Realm(0);
        ItemData tool = Data.itemData.First(row => row?.Check(ItemData.FLAG_TOOL) == true);
        int rate = tool.copperCoinExchangeRateNum = 3;
        Realm.State.AddItem(realm.Town, tool, rate);
        Sell();
        // Without a box for pennies the buyer can't pay.
        Assert.Equal((rate, 0), (Realm.State.GetItemStock(realm.Town, tool), Count(realm, Penny)));
        BuildBox(realm, ItemData.CoinType.Copper);
        // The buyer takes one penny's worth without a question.
        Sell();
        Assert.IsType<MessageBelt>(Realm.Top);
        // For one penny the buyer takes as many pieces as he says.
        Assert.Equal((0, 1), (Realm.State.GetItemStock(realm.Town, tool), Count(realm, Penny)));
        Realm.State.AddItem(realm.Town, tool, rate - 1);
        // The buyer takes nothing of which there's too little for a penny.
        Assert.False(Realm.IsAnswered(Sell));
        Realm.State.AddItem(realm.Town, tool, rate + 1);
        Sell();
        // When the player has enough of a thing for more than one penny, the buyer asks how much of it to take.
        Assert.IsType<MessageDialog>(Realm.Top).select_ = 1;
        Assert.Contains(SubForm.LT("Sell <0> x <1>?", [tool.name, rate]), string.Join(' ', realm.Read()));
        realm.Press(Canvas.KEY_SELECT);
        // Who goes back from the question sells nothing.
        Assert.Equal((2 * rate, 1), (Realm.State.GetItemStock(realm.Town, tool), Count(realm, Penny)));

        void Sell()
        {
            Realm.State.PopAllSubForms();
            var shop = SubForm.CreateBuyerShop();
            shop.select_ = SubForm.ITEM_BOX_TAB_ITEM;
            realm.Open(shop);
            realm.Press(Canvas.KEY_SELECT);
        }
    }

    [Fact]
    public void The_towns_own_shop_opens_with_the_first_house_that_sells()
    {
        using var realm = new Realm(0);
        SubForm choice = realm.Open(SubForm.Create(SubForm.TYPE_SHOP_SELECT));
        realm.Choose(SubForm.SHOP_TYPE_TOWN);
        Assert.Same(choice, Realm.Top);
        Realm.State.PopAllSubForms();
        world.LandTests.BuildHouse(realm, owner: null, Data.houseData.First(row => row?.category == HouseData.CATEGORY_ITEM).id);
        realm.Open(SubForm.Create(SubForm.TYPE_SHOP_SELECT));
        realm.Choose(SubForm.SHOP_TYPE_TOWN);
        Assert.IsType<TownShop>(Realm.Top);
        Realm.State.PopAllSubForms();
        // The choice begins with the shop where the player was last.
        Assert.Equal(SubForm.SHOP_TYPE_TOWN, realm.Open(SubForm.Create(SubForm.TYPE_SHOP_SELECT)).select_);
        realm.Choose(SubForm.SHOP_TYPE_COIN);
        // The glint shop is open without any house.
        Assert.IsType<CoinShop>(Realm.Top);
        realm.Press(Canvas.KEY_SOFT1);
        // The glint shop shows what glints were spent on, and where they came from.
        Assert.Equal(SubForm.TYPE_COIN_HISTORY, Realm.Top!.type_);
    }

    /// <summary>What it costs is paid by the town in view.</summary>
    [Fact]
    public void With_several_towns_food_goes_where_the_player_wants_it()
    {
        using var realm = new Realm();
        BuildBox(realm, ItemData.CoinType.Copper);
        Entity other = realm.FoundNeighbour();
        SetPennies(realm, 100);
        var shop = (TownShop)realm.Open(SubForm.CreateTownShop());
        int cell = Enumerable.Range(0, 50).First(i => shop.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_ITEM, i) is ItemData { IsFood: true });
        var food = (ItemData)shop.GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_ITEM, cell)!;
        int owned = Realm.State.GetItemStock(other, food);
        realm.ChooseEntry(cell);
        Assert.IsType<ItemTown>(Realm.Top);
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        // The chosen town gets the food, and the town in view pays.
        Assert.Equal((owned + 1, 100 - AppData.GetTownPrice(food)), (Realm.State.GetItemStock(other, food), Count(realm, Penny)));
        realm.Open(new ItemTown([(food, 1)]));
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        // A present goes to the town that the player chooses, too.
        Assert.Equal(owned + 2, Realm.State.GetItemStock(other, food));
    }

    [Fact]
    public void The_arrows_of_a_shop_lead_to_the_next_town_and_its_stocks()
    {
        using var realm = new Realm();
        Entity other = realm.FoundNeighbour();
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        MaterialShopData offer = Data.materialShopData.First(row => row is { isOnSale: true });
        offer.saleItemId = food.id;
        Realm.State.AddItem(other, food, 16 - Realm.State.GetItemStock(other, food));
        BuildBox(realm, ItemData.CoinType.Copper);
        SetPennies(realm, 43);
        realm.Open(SubForm.CreateMaterialShopList());
        string stock = Language.LT("所持 <0>", 16), purse = Language.LT("×<0>", 43);
        List<string> page = realm.Read();
        // Each town has its own stocks and its own purse.
        Assert.DoesNotContain(stock, page);
        Assert.Contains(purse, page);
        realm.Press(Canvas.KEY_RIGHT);
        page = realm.Read();
        Assert.Contains(stock, page);
        Assert.DoesNotContain(purse, page);
        realm.Press(Canvas.KEY_USER1);
        // Other arrows choose the coin that is paid with.
        Assert.Contains(realm.Read(), text => text.EndsWith(ItemData.SilverCoinItem!.name));

        realm.Press(Canvas.KEY_LEFT);
        Realm.State.PopAllSubForms();
        realm.Open(new CoinTrade());
        realm.Press(Canvas.KEY_RIGHT);
        // Where coins are changed, the arrows lead to the next town, too.
        Assert.Same(other, Realm.World.GetSystem<TownSystem>().currentTown);

        Realm.State.PopAllSubForms();
        SubForm hunt = realm.Open(SubForm.CreateCampaign());
        Assert.True(realm.Run.Await(() => Realm.Top == hunt));
        hunt.SetTouchValue(GameView.VALUE_TOWN, 1);
        realm.Run.Step(3);
        // On the page of the weekly hunt, the arrows lead to the next town, too.
        Assert.NotSame(other, Realm.World.GetSystem<TownSystem>().currentTown);
    }

    [Fact]
    public void What_the_glint_shop_sells_is_the_players_at_once()
    {
        using var realm = new Realm();
        Realm.State.AddCoin(9000, system.coin.MyCoin.LOGTYPE_GAME);
        SubForm shop = realm.Open(SubForm.CreateCoinShop());
        int[] stock = Array.ConvertAll(Data.itemData, item => item?.stock ?? 0);
        int glints = Realm.State.GetCoin();
        // The shop tells how many glints the player has.
        Assert.Contains(realm.Read(), text => text.Trim() == glints.ToString());
        // Who goes back from the question buys nothing.
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<MessageDialog>(Realm.Top);
        realm.Press(Canvas.KEY_SOFT2);
        Assert.Equal((shop, glints), (Realm.Top, Realm.State.GetCoin()));
        realm.Press(Canvas.KEY_SELECT);
        realm.Agree();
        for (int i = 0; i < 30 && Realm.Top != shop; i++) realm.Press(Canvas.KEY_SELECT);
        // Who says yes to a purchase pays the price, has one more of the thing, and is back in the glint shop.
        Assert.Same(shop, Realm.Top);
        ItemData bought = Data.itemData.Single(item => item != null && item.stock != stock[item.id]);
        Assert.Equal((stock[bought.id] + 1, glints - bought.coinShopPrice), (bought.stock, Realm.State.GetCoin()));
    }

    /// <summary>Its rows hold more of them then.</summary>
    [Fact]
    public void Who_widens_the_window_still_has_the_same_thing_chosen()
    {
        using var realm = new Realm();
        BuildBox(realm, ItemData.CoinType.Copper);
        SetPennies(realm, 1000);
        var shop = SubForm.CreateTownShop();
        shop.select_ = SubForm.TOWN_SHOP_TAB_EQUIP;
        realm.Open(shop);
        int cell = Enumerable.Range(0, 200).Last(i => ((TownShop)shop).GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_EQUIP, i) != null);
        BaseData? chosen = Chosen(cell);
        shop.select2_ = cell;
        shop.scrollList_!.SetCursorIndex(cell);
        realm.Run.Host.Resize(1600, 900);
        realm.Run.Step(10);
        // A wider window has more in each row: the chosen thing stands elsewhere, and is still the chosen one.
        Assert.NotEqual(cell, shop.select2_);
        Assert.Same(chosen, Chosen(shop.select2_));

        BaseData? Chosen(int at) => ((TownShop)shop).GetTownShopSelectedData(SubForm.TOWN_SHOP_TAB_EQUIP, at);
    }
}
