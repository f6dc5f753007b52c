using static data.ItemData;

namespace tests.data;

/// <summary>Equipment, items, skills, valuables and shops.</summary>
public class GoodsTests
{
    [Fact]
    public void Equipment_rises_to_its_lock()
    {
        Tables.StartGame();
        Tables.SetExp(99);
        var piece = new EquipData { rank = 5, parameters = [[0, 0], [0, 0], [0, 0], [10, 2]], flag = EquipData.FLAG_INIT_FIND };
        piece.NewGame();
        // A new piece of gear gets no further than level 5 until its lock is opened.
        Assert.True(piece is { isFound: true, level: 1, maxLevel: 5 });
        // Each level makes a piece better in what it's good for, and in nothing else.
        Assert.Equal((10, 108, 0), (piece.GetParamValue(13, 0), piece.GetParamValue(13, 50), piece.GetParamValue(9, 1)));
        // A piece says how much it still has to learn until its lock.
        Assert.Equal(10 + 20 + 30 + 40, piece.GetNextLockRestExp());
        Assert.False(piece.AddExpAndLevelup(9));
        Assert.Equal((91, 9), (piece.GetNextLockRestExp(), piece.exp));
        // A piece that has learnt enough for six levels stops at its lock, four levels away.
        Assert.True(piece.AddExpAndLevelup(200));
        Assert.Equal((5, 0, true, 0), (piece.level, piece.exp, piece.IsGrowLock, piece.GetNextLockRestExp()));
        // A piece learns nothing until its lock is opened.
        Assert.False(piece.AddExpAndLevelup(50));
        Assert.Equal(0, piece.exp);
        // The better a piece of gear is, the more glints it takes to open its lock.
        Assert.InRange(new EquipData { rank = 1 }.GetOpenCoinCost(), 1, piece.GetOpenCoinCost() - 1);
        // To open the lock of a piece of gear costs either other gear or glints.
        Assert.Equal((1, 100), (piece.GetOpenEquipCost(), piece.GetOpenCoinCost()));
        // Some pieces are made to be melted down.
        int given = piece.CalcExp(piece, 1);
        piece.mixBonusExp = 1000;
        Assert.InRange(piece.CalcExp(piece, 1), given + 500, int.MaxValue);
        // Later locks take more of both, and level 99 is the last.
        for (int i = 0; i < 9; i++) piece.OpenLock();
        Assert.Equal((90, 5, 800), (piece.maxLevel, piece.GetOpenEquipCost(), piece.GetOpenCoinCost()));
        piece.OpenLock();
        piece.OpenLock();
        Assert.Equal(99, piece.maxLevel);
    }

    [Fact]
    public void Pieces_have_the_name_of_their_part()
    {
        Assert.Equal(Language.TranslateText("頭部", tabCheck: true), new EquipData { category = 1, type = EquipData.TYPE_HEAD }.partName);
        Assert.Equal("--", new EquipData { category = 1 }.partName);
        Assert.Equal(Language.TranslateText("武器", tabCheck: true), new EquipData { category = 0, type = EquipData.TYPE_HEAD }.partName);
    }

    [Fact]
    public void Items_refuse_stock_that_is_kept_elsewhere()
    {
        var item = new ItemData { initNum = 995 };
        item.NewGame();
        item.AddStock(10);
        var gear = new EquipData();
        gear.AddStock(1005);
        // Nobody can have more than 999 of a thing, but for tickets.
        Assert.Equal((999, 999), (item.stock, gear.stock));
        Assert.True(item.isNew);
        // Of tickets there may be any number.
        var ticket = new ItemData { category = CATEGORY_TICKET, initNum = 995 };
        ticket.NewGame();
        ticket.AddStock(10);
        Assert.Equal(1005, ticket.stock);
        ticket.AddStock(int.MaxValue);
        Assert.Equal(int.MaxValue, ticket.stock);
        // Coins and goods lie in the stores of the towns, not here.
        foreach (ItemData other in new[] { new ItemData { type = TYPE_COIN_COPPER }, new ItemData { category = CATEGORY_ITEM } })
        {
            other.AddStock(1);
            Assert.True(other is { stock: 0, isUnfound: true });
        }
    }

    [Theory]
    [InlineData(CoinType.Copper, 626, true, 2, 26, 626)]
    [InlineData(CoinType.Copper, 626, false, 1, 25, 626)]
    [InlineData(CoinType.Copper, 50, true, 1, 2, 50)]
    [InlineData(CoinType.Silver, 30, true, 2, 30, 750)]
    [InlineData(CoinType.Gold, 3, true, 3, 75, 1875)]
    public void Coins_exchange(CoinType type, int amount, bool roundUp, int gold, int silver, int copper) =>
        // Twenty-five coins of one kind are worth one of the next.
        Assert.Equal((gold, silver, copper),
            (ExchangeGoldCoin(type, amount, roundUp), ExchangeSilverCoin(type, amount, roundUp), ExchangeCopperCoin(type, amount, roundUp)));

    [Fact]
    public void Items_tell_their_icon_and_reach()
    {
        Assert.Equal(("money", "magic", "", "coin_gold", "ticket0"), (Icon(8), Icon(13), Icon(14), Icon(17), Icon(19)));
        Assert.Equal(("coin_silver", "coin_copper"), (Icon(TYPE_COIN_SILVER), Icon(TYPE_COIN_COPPER)));
        // Some things are for everybody at once, others for one person.
        Assert.True(new ItemData { bonusCategory = BONUS_CATEGORY_EXP_PRESENT, bonusType = 12 }.IsGrobalEffect());
        Assert.False(new ItemData { bonusCategory = BONUS_CATEGORY_RECOVERY, bonusType = 1 }.IsGrobalEffect());
        Assert.False(new ItemData { bonusCategory = BONUS_CATEGORY_COMMAND, bonusType = 1 }.IsGrobalEffect());
        // An item whose effect has no range always gives the same.
        Assert.Equal(7, new ItemData { bonusMinValue = 7, bonusMaxValue = 3 }.GetRandomBonusValue());

        static string Icon(int type) => new ItemData { type = type }.GetIconTag();
    }

    [Fact]
    public void Shop_prices_rise_with_each_purchase()
    {
        Tables.StartGame();
        Data.Set(new ItemData { id = 0, name = "Nail Bag" });
        var offer = new MaterialShopData { priceMin = 100, priceMax = 500, saleEnableCount = 5, saleAmount = 2 };
        offer.NewGame();
        Assert.StartsWith("Nail Bag ", offer.name);
        foreach (int price in new[] { 100, 180, 260, 340, 420 })
        {
            Assert.False(offer.IsBuyLimit);
            // Each set of materials that is bought makes the next one dearer.
            Assert.Equal(price, offer.GetPrice(CoinType.Copper));
            offer.AddPurchaseCount();
        }
        // Each offer is sold out after so many purchases.
        Assert.True(offer.IsBuyLimit);
        // Materials in the shop can be paid for in bits as well as in pennies.
        Assert.Equal(20, offer.GetPrice(CoinType.Silver));
    }

    [Fact]
    public void Valuables_are_on_sale_until_bought()
    {
        Tables.StartGame();
        var curio = new ValuableData
        {
            coinPrice = 1,
            bonusMinValue = 5,
            bonusMaxValue = 5,
            flag = ValuableData.FLAG_SHOP_SALE | ValuableData.FLAG_SELL_ONLY_ONCE
        };
        Assert.True(curio.EnableSale());
        curio.AddStock(1);
        Assert.False(curio.EnableSale());
        curio.SubStock(5);
        // Nobody has less than none of a curio.
        Assert.Equal(0, curio.stock);
        // Who has no such curio left can buy it again.
        Assert.True(curio.EnableSale());
        // Some curios are sold only once.
        curio.AddPurchaseCount();
        Assert.False(curio.EnableSale());
        // No discount makes anything free.
        Tables.SetEffect(ValuableData.VALUABLE_TYPE_DIA_COST_DOWN, 20);
        Assert.Equal((1, 5), (curio.GetCoinPrice(), curio.GetBonusValue()));
    }

    [Fact]
    public void Owned_skills_are_known_after_loading()
    {
        var skill = new SkillData();
        skill.AddStock(2);
        byte[] saved = TablesTests.Save(skill);
        var loaded = new SkillData();
        TablesTests.Load(loaded, saved);
        Assert.True(loaded is { stock: 2, isNew: true });
    }

    [Fact]
    public void Locks_of_cheap_equipment_are_cheap()
    {
        var piece = new EquipData { rank = 3 };
        // The locks of gear below rank C cost 10 glints at level 5, 30 at level 10, 50 at level 20, and so on.
        Assert.Equal([(5, 10), (10, 30), (20, 50), (30, 75)], piece.lockLevels.Zip(piece.lockCoinOpens).Take(4));
    }
}
