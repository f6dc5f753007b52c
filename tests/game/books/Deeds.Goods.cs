/*
 * Offers the deeds about studies, eggs, prizes, trade and presents. GetGoodsDeeds lists them with
 * their candidates, and the methods below draw what is missing, such as a study, a food or a ware,
 * and hand it to the game's systems. A study goes from Prepare, which attaches somebody, to Begin,
 * which brings the points and starts it, and other deeds finish it or call it off. When nothing
 * fits, a method returns false.
 */
using balance;
using game.gacha;
using model.research;
using ComponentType = ecs.ComponentType;

namespace tests.books;

// Studies, eggs, trade and presents.
internal sealed partial class Deeds
{
    private static ResearchSystem Studies => Get<ResearchSystem>();

    /// <summary>
    /// The pattern "is var count" always matches and only names the drawn number, so that it can be
    /// announced to Bring and then given. Upper bounds are exclusive: 1 to 4 goods, 1 to 199 of a
    /// material.
    /// </summary>
    private Deed[] GetGoodsDeeds() =>
    [
        On("give a study to somebody", () => Studies.GetResearchers(inRunning: true).Where(e => !Studies.IsAttached(e) || Studies.IsWaiting(e)),
            Prepare, "study+", "material"),
        On("let a study begin", () => GetStudies(Research.State.PreparingPoints, Research.State.Startable), Begin, "study+", "material"),
        On("call a study off", () => GetStudies(Research.State.Running, Research.State.Startable), study => Do(() => Studies.CancelResearch(study)),
            "study-", "material-"),
        On("finish a study", () => GetStudies(Research.State.Running), study =>
            Bring(Script.Brings(study.data.effectScript, chip => !Ledger.Counts(chip)) ? 0 : 1, () => Studies.CompleteResearch(study)),
            "gear+", "goods+", "building+", "skill+", "material+", "glint+", "pep+"),
        On("find an egg", () => People.Where(e => !e.hasInvisible), FindEgg, "egg+"),
        On("lay an egg", () => Towns.SelectMany(Get<EggSystem>().SearchEggsInWarehouse), LayEgg),
        On("feed an egg", () => GrowingEggs, FeedEgg, "goods-"),
        // It hatches when the player looks.
        On("hurry an egg", () => GrowingEggs, egg => Do(() => egg.egg.TimeSaving(egg.egg.remainingHatchTimeMillis))),
        On("draw", Draw, "right+", "gear+", "goods+", "building+", "skill+"),
        On("buy", Buy, "gear+", "goods", "building+", "skill+"),
        On("sell", Sell, "gear-", "goods", "skill-"),
        On("get goods as a present", () => Any(Data.itemData.Where(IsPresent)) is { } item && dice.Next(1, 5) is var count
            && Bring(count, () => Game.State.Give(item, count)), "goods+"),
        On("get materials as a present", () => Towns, town => dice.Next(1, 200) is var count
            && Bring(count, () => Game.State.StorePoint(dice.Next(Param.Grass, Param.MagicStone + 1), count, town)), "material+"),
        On("use an item", () => Data.itemData.Where(item => item?.category == ItemData.CATEGORY_GLOBAL_ITEM), UseItem, "material+", "pep+", "skill+"),
        On("exhibit", () => All(ComponentType.MapChip).Where(e => e is { hasConstruction: false, hasCell: true }
            && e.mapChip.data.category == MapChipData.CATEGORY_EXHIBITION_SHELF), Exhibit, "goods", "exhibit-"),
    ];

    /// <summary>
    /// One time in three the study is left with its researcher attached but not begun, so that the
    /// deed for letting a study begin finds some.
    /// </summary>
    private bool Prepare(Entity thinker)
    {
        if (Any(Studies.researches.Where(study => study is { state: Research.State.None, data.isFound: true, checkResearchCount: true })) is not { } study)
            return false;
        Studies.AttachResearcher(study, thinker);
        return dice.Next(3) == 0 || Begin(study);
    }

    /// <summary>
    /// Copied into an array, because starting or cancelling changes the very state that is asked
    /// for. Town and researcher are alive, which Begin relies on.
    /// </summary>
    private static IEnumerable<Research> GetStudies(params Research.State[] states) =>
        Studies.researches.Where(study => states.Contains(study.state) && study.town.IsAlive() && study.researcher.IsAlive()).ToArray();

    /// <summary>What the town lacks for it, somebody brings.</summary>
    private static bool Begin(Research study)
    {
        Get<TownSystem>().SetCurrentTown(study.town!);
        // A study without points skips the loop, since a comparison with null is false.
        for (int i = 0; i < study.points?.Length; i++)
        {
            // The town is given just the cost of this slot, which AddPoints then puts into the
            // study. A negative kind has no cost to bring. All slots come before the start.
            if (study.data.GetCostType(i) is var kind and >= 0) Game.State.AddPoint(kind, study.data.GetCost(i), study.town);
            ResearchSystem.AddPoints(study, i);
        }
        Studies.StartResearch(study);
        return true;
    }

    /// <summary>A Dozer leaves it where somebody stands.</summary>
    private bool FindEgg(Entity e) => Any(Data.monsterData.Where(row => row.eggId != -1)) is { } row
        && Do(() => World.Send(EventType.DropEgg, World.CreateEgg(e.position.x, 0, e.position.z, row.eggId, row.id, dice.Next(1, 100))));

    /// <summary>
    /// Feeding and hurrying are for these only. An egg that still lies in the warehouse goes
    /// through LayEgg first.
    /// </summary>
    private static IEnumerable<Entity> GrowingEggs => All(ComponentType.Egg).Where(e => e.egg.isGrowing);

    /// <summary>
    /// Needs a town at the egg's cell and room in that same town, else nothing is done.
    /// </summary>
    private bool LayEgg(Entity egg) => Get<TownSystem>().SearchTown(egg.cell.xi, egg.cell.yi) is { } town
        && FindRoom(town) is { } room && Do(() => Get<EggSystem>().Lay(egg, room));

    private bool FeedEgg(Entity egg)
    {
        // Refused outside of towns, when the egg takes no more items, or when the town has no food
        // in stock.
        if (Get<TownSystem>().SearchTown(egg.cell.xi, egg.cell.yi) is not { } town || egg.egg.remainingItemChargeNum == 0
            || Any(Data.itemData.Where(item => item is { category: ItemData.CATEGORY_ITEM } && Game.State.GetItemStock(town, item) > 0)) is not { } food)
            return false;
        // Feed fills this with one effect for each index. They're absorbed one by one, and the
        // feeding is ended only after the last.
        int[] effects = new int[EggSystem.Effects];
        if (!EggSystem.Feed(egg, town, food, 1, effects)) return false;
        for (int i = 0; i < effects.Length; i++) EggSystem.Absorb(egg, i, effects[i]);
        EggSystem.EndFeeding(egg);
        return true;
    }

    private bool Draw()
    {
        GachaType[] kinds = [GachaType.Job, GachaType.Equip, GachaType.MapChip, GachaType.Item];
        int kind = (int)kinds[dice.Next(kinds.Length)];
        // Asked before drawing, as a kind may have nothing to draw. The amount depends on the
        // prize's type and id.
        return GachaSystem.CanLot(kind) && Do(() => Game.State.Give(GachaSystem.Lot(kind, 1)
            .Select(prize => (prize.GetData<BaseData>()!, GachaSystem.GetPrizeEarnNum(prize.DataType, prize.DataId)))));
    }

    /// <summary>
    /// The tables have empty rows, which OfType drops.
    /// </summary>
    private static IEnumerable<BaseData> Goods =>
        ((BaseData?[])[.. Data.itemData, .. Data.equipData, .. Data.skillData, .. Data.mapChipData]).OfType<BaseData>();

    private bool Buy()
    {
        Entity? town = Any(Towns);
        // Only what the town can get at least one of is drawn, so that buying one is within the
        // limit.
        return Any(Goods.Where(row => AppData.IsTownGood(row) && Game.State.GetMostToBuy(town, row) > 0)) is { } good && Game.State.BuyInTown(town, good, 1);
    }

    private bool Sell()
    {
        Entity? town = Any(Towns);
        return Any(Goods.Where(row => row.isFound && Game.State.CanSell(town, row))) is { } good && Game.State.Sell(town, good);
    }

    /// <summary>
    /// The item is added first, so using it leaves the stock as it was. If it couldn't be used, the
    /// added one is taken away again.
    /// </summary>
    private bool UseItem(ItemData item)
    {
        Game.State.AddItem(null, item, 1);
        // An item with an effect on everything gets no person, any other a random one.
        bool isUsed = Game.State.ExecuteItem(World, item.id, resident: item.IsGrobalEffect() ? null : Any(People)).Succeeded;
        if (!isUsed) Game.State.SubItem(null, item, 1);
        return isUsed;
    }

    /// <summary>
    /// Null doesn't match the pattern, so empty rows of the table are no presents.
    /// </summary>
    private static bool IsPresent(ItemData? item) => item is { isFound: true, category: ItemData.CATEGORY_ITEM };

    /// <summary>
    /// The house on whose land the shelf stands decides by its category which piece is chosen.
    /// Without land or a piece nothing happens.
    /// </summary>
    private static bool Exhibit(Entity shelf) => LandSystem.GetLandHits(World, shelf.cell)?.land is { } home
        && CollectionSystem.ChooseRow(home.houseData.category) is { } piece && Do(() => Get<CollectionSystem>().Exhibit(shelf, piece));
}
