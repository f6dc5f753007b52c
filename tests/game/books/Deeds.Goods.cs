using balance;
using game.gacha;
using model.research;
using ComponentType = ecs.ComponentType;

namespace tests.books;

// Studies, eggs, trade and presents.
internal sealed partial class Deeds
{
    private static ResearchSystem Studies => Get<ResearchSystem>();

    private Deed[] GetGoodsDeeds() =>
    [
        new("give a study to somebody", BeginToPrepare),
        new("put materials into a study", FillStudy),
        new("let a study begin", StartStudy, "material-"),
        new("call a study off", CancelStudy, "material-"),
        new("finish a study", FinishStudy, "gear+", "goods+", "building+", "skill+", "material+", "glint+", "pep+"),
        new("feed an egg", FeedEgg, "goods-"),
        new("hurry an egg", HurryEgg),
        new("draw", Draw, "gear+", "goods+", "building+", "skill+"),
        new("buy", Buy, "gear+", "goods", "building+", "skill+"),
        new("sell", Sell, "gear-", "goods", "skill-"),
        new("get goods as a present", () => Present(Any(Data.itemData.Where(IsPresent))), "goods+"),
        new("get materials as a present", PresentMaterial, "material+"),
        new("exhibit", Exhibit, "goods"),
    ];

    private string? BeginToPrepare()
    {
        if (Any(Studies.GetResearchers(inRunning: true).Where(e => !Studies.IsAttached(e) || Studies.IsWaiting(e))) is not { } thinker
            || Any(Studies.researches.Where(study => study is { state: Research.State.None, data.isFound: true, checkResearchCount: true })) is not { } study)
            return null;
        Studies.AttachResearcher(study, thinker);
        return Note($"prepares study {study.dataId}", thinker);
    }

    private Research? AnyStudy(params Research.State[] states) =>
        Any(Studies.researches.Where(study => states.Contains(study.state) && study.town.IsAlive() && study.researcher.IsAlive()));

    private string? FillStudy()
    {
        if (AnyStudy(Research.State.PreparingPoints) is not { } study) return null;
        Get<TownSystem>().SetCurrentTown(study.town!);
        for (int i = 0; i < study.points?.Length; i++) ResearchSystem.AddPoints(study, i);
        return Note($"study {study.dataId} filled", study.researcher);
    }

    private string? StartStudy() =>
        AnyStudy(Research.State.Startable) is { } study && Studies.StartResearch(study) ? Note($"begins study {study.dataId}", study.researcher) : null;

    private string? CancelStudy()
    {
        if (Rarely(2) || AnyStudy(Research.State.Running, Research.State.Startable) is not { } study) return null;
        return Do($"stops study {study.dataId}", () => Studies.CancelResearch(study), study.researcher!);
    }

    private string? FinishStudy()
    {
        if (Rarely(2) || AnyStudy(Research.State.Running) is not { } study) return null;
        return Do($"study {study.dataId} done", () => Studies.CompleteResearch(study), study.researcher!);
    }

    private Entity? AnyGrowingEgg() => Any(All(ComponentType.Egg).Where(e => e.egg.isGrowing));

    private string? FeedEgg()
    {
        if (AnyGrowingEgg() is not { } egg || Get<TownSystem>().SearchTown(egg.cell.xi, egg.cell.yi) is not { } town || egg.egg.remainingItemChargeNum == 0
            || Any(Data.itemData.Where(item => item is { category: ItemData.CATEGORY_ITEM } && Game.State.GetItemStock(town, item) > 0)) is not { } food)
            return null;
        int[] effects = new int[EggSystem.Effects];
        if (!EggSystem.Feed(egg, town, food, 1, effects)) return null;
        for (int i = 0; i < effects.Length; i++) EggSystem.Absorb(egg, i, effects[i]);
        EggSystem.EndFeeding(egg);
        return food.name;
    }

    /// <summary>It hatches when the player looks.</summary>
    private string? HurryEgg()
    {
        if (AnyGrowingEgg() is not { } egg) return null;
        egg.egg.TimeSaving(egg.egg.remainingHatchTimeMillis);
        return Findings.Describe(egg);
    }

    private string? Draw()
    {
        GachaType[] kinds = [GachaType.Job, GachaType.Equip, GachaType.MapChip, GachaType.Item];
        int kind = (int)kinds[dice_.Next(kinds.Length)];
        if (!GachaSystem.CanLot(kind)) return null;
        GachaPrize[] prizes = GachaSystem.Lot(kind, 1);
        Game.State.Give(prizes.Select(prize => (prize.GetData<BaseData>()!, GachaSystem.GetPrizeEarnNum(prize.DataType, prize.DataId))));
        return string.Join(", ", prizes.Select(prize => prize.GetData<BaseData>()));
    }

    private static IEnumerable<BaseData> Goods =>
        ((BaseData?[])[.. Data.itemData, .. Data.equipData, .. Data.skillData, .. Data.mapChipData]).OfType<BaseData>();

    private string? Buy()
    {
        Entity? town = Any(Get<TownSystem>().townsCache);
        return Any(Goods.Where(row => AppData.IsTownGood(row) && Game.State.GetMostToBuy(town, row) > 0)) is { } good && Game.State.BuyInTown(town, good, 1)
            ? ((IName)good).name : null;
    }

    private string? Sell()
    {
        Entity? town = Any(Get<TownSystem>().townsCache);
        return Any(Goods.Where(row => row.isFound && Game.State.CanSell(town, row))) is { } good && Game.State.Sell(town, good) ? ((IName)good).name : null;
    }

    private static bool IsPresent(ItemData? item) => item is { isFound: true, category: ItemData.CATEGORY_ITEM };

    private string? Present(ItemData? item)
    {
        if (item == null) return null;
        Game.State.Give(item, dice_.Next(1, 5));
        return item.name;
    }

    private string PresentMaterial()
    {
        int material = dice_.Next(Param.Grass, Param.MagicStone + 1);
        Game.State.StorePoint(material, dice_.Next(1, 200), Any(Get<TownSystem>().townsCache));
        return Param.PicKeys[material];
    }

    private string? Exhibit()
    {
        if (Any(All(ComponentType.MapChip).Where(e => e is { hasConstruction: false, hasCell: true }
                && e.mapChip.data.category == MapChipData.CATEGORY_EXHIBITION_SHELF)) is not { } shelf
            || LandSystem.GetLandHits(World, shelf.cell)?.land is not { } home || CollectionSystem.ChooseRow(home.houseData.category) is not { } piece)
            return null;
        Get<CollectionSystem>().Exhibit(shelf, piece);
        return ((IName)piece).name;
    }
}
