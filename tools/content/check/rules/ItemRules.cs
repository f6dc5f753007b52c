/*
 * Looks through the item table for rows that fixed numbers rely on, and for mixes of category,
 * type and flags that contradict each other. Check first tests the rows that must exist, then each
 * item by itself, and last what the material shop offers against the needs of item groups,
 * facilities and monsters. The three steps share nothing but the tables.
 */
using data;
using ext.util;

namespace content.check.rules;

/// <summary>Tests that the items exist that the code looks for, and that no item would be lost or never sold.</summary>
internal sealed class ItemRules(TableSet tables)
{
    private const int MostBattleItems = 4;
    private const int Certain = 1;

    public static void Check(TableSet tables)
    {
        var rules = new ItemRules(tables);
        rules.CheckNeeded();
        foreach (ItemData row in TableSet.Rows<ItemData>()) rules.CheckItem(row);
        rules.CheckSupplies();
    }

    /// <summary>Whatever the Supply Wagon sells is needed somewhere: nobody wants to pay for nothing.</summary>
    private void CheckSupplies()
    {
        // An item entry is an array that starts with the item's id, so only item[0] is taken. A
        // new column that uses up items has to be added here, or its items would be reported as
        // useless.
        HashSet<int> needed = [.. TableSet.Rows<ItemGroupData>().SelectMany(row => row.items).SelectMany(level => level).Select(item => item[0]),
            .. TableSet.Rows<FacilityData>().Select(row => row.useCountLimitUnlockItemId),
            .. TableSet.Rows<MonsterData>().Select(row => row.skillAdditionItemId)];
        // Only consumables are judged. A shop row whose item doesn't exist doesn't match the
        // pattern and is passed over here.
        foreach (MaterialShopData row in TableSet.Rows<MaterialShopData>())
            if (TableSet.Find<ItemData>(row.saleItemId) is { type: ItemData.TYPE_CONSUME } item && !needed.Contains(item.id))
                tables.Fail(row, nameof(row.saleItemId), $"Nothing ever needs {item.name}.");
    }

    private void CheckNeeded()
    {
        for (int type = ItemData.TYPE_COIN_COPPER; type <= ItemData.TYPE_ITEM_TICKET; type++)
            if (TableSet.Rows<ItemData>().Count(row => row.type == type) != 1)
                tables.Fail<ItemData>($"There must be one item of type {type}.");
        if (TableSet.Rows<ItemData>().Count(row => row.Check(ItemData.FLAG_BOSS_BATTLE_USEABLE)) > MostBattleItems)
            tables.Fail<ItemData>($"More than {MostBattleItems} items for the boss battle lie under its retreat button.");
        Fix(0, "premium coins (category 2, type 8)", row => row is { category: 2, type: 8 });
        Fix(1, "food that trains (category 5, effect 2)", row => row is { category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET });
        foreach (int id in new[] { Define.MONSTER_SHOP_LEVEL_UP_ITEM, Define.MONSTER_SHOP_RANK_UP_ITEM })
            Fix(id, "an item with a stock of its own", row => row.category != ItemData.CATEGORY_ITEM && !row.IsCoinItem);
    }

    /// <summary>
    /// A missing row is a failure of the table, while a row that doesn't match is a failure of its
    /// category column, whatever the predicate looked at.
    /// </summary>
    private void Fix(int id, string what, Predicate<ItemData> match)
    {
        if (TableSet.Find<ItemData>(id) is not { } row) tables.Fail<ItemData>($"Row {id} must be {what}.");
        else if (!match(row)) tables.Fail(row, nameof(row.category), $"must be {what}.");
    }

    private void CheckItem(ItemData row)
    {
        // The two sides must agree, so it fails both ways: a ticket of type 17, and an item of
        // type 18 that is no ticket.
        if (row.IsTicket != (row.type is >= ItemData.TYPE_FRIEND_TICKET and <= ItemData.TYPE_ITEM_TICKET))
            tables.Fail(row, nameof(row.type), "Tickets have the category 6 and the types 18 to 22.");
        if (row.isCoinShopItem && !row.Check(ItemData.FLAG_ANY_PLATFORM))
            tables.Fail(row, nameof(row.flag), "What the coin shop sells (0x100) needs 0x10 as well, or it never shows.");
        if (row.category == ItemData.CATEGORY_ITEM && !row.IsRequiredSelectTownWhenGet)
            tables.Fail(row, nameof(row.flag), "Items of category 5 belong to a town: they need 0x200.");
        if (row.category == ItemData.CATEGORY_ITEM && !row.IsCoinItem && !row.Check(ItemData.FLAG_TRANSPORT_FOOD | ItemData.FLAG_TRANSPORT_EXCEPT_FOOD))
            tables.Fail(row, nameof(row.flag), "No cart carries it without 0x20000 or 0x40000.");
        if (row is { category: ItemData.CATEGORY_ITEM, IsFood: false, IsCoinItem: false, canExchange: false })
            tables.Fail(row, nameof(row.copperCoinExchangeRateNum), "Nobody eats it, so it only fills the stores unless the Buyer takes it.");
        // Life-up bonuses are held to a fixed value only with type 1, skill bonuses with any type.
        // A smallest value of 3 with a largest of 5 fails; 3 and 3 passes, since a repeated draw
        // can then give only 3.
        bool isLasting = (row.bonusCategory, row.bonusType) is (ItemData.BONUS_CATEGORY_LIFE_UP, Certain) or (ItemData.BONUS_CATEGORY_SKILL, _);
        if (isLasting && row.bonusMinValue != row.bonusMaxValue)
            tables.Fail(row, nameof(row.bonusMaxValue), "must be as large as the smallest value: it's drawn anew in every frame.");
    }
}
