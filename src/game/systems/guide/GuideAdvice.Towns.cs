using resource;
using ValuableData = data.ValuableData;

namespace ecs;

// Ranks, and what a town needs for the next one.
internal sealed partial class GuideAdvice
{
    /// <summary>Up to this rank she explains how to get the points for the next one.</summary>
    private const int AdvisedRanks = 10;

    internal const string BuildStoreText = "The town can't hold what the next<br>rank takes. Build a <0>.";

    /// <summary>What the next rank takes.</summary>
    private Advice? FindRank()
    {
        Entity[] full = GetFullTowns();
        if (full.Length == 0) return null;
        return GetRankAdvice(Array.Find(full, LacksNothing) ?? full[0]);
    }

    /// <param name="town">A town that has the points for its next rank.</param>
    private Advice GetRankAdvice(Entity town)
    {
        (int, int)? where = HasOneTown ? null : GetHallCell(town);
        if (world_.GetSystem<WarehouseSystem>().FindMissingStore(town) is { } store)
            return new(Name(Language.LT(BuildStoreText, store.name)), store, where);
        (int Material, int Missing)[] lacks = [.. FindMissingMaterials(town)];
        if (Array.Exists(lacks, lack => lack.Material == Param.Food) && !HasBuilt(MapChipData.CATEGORY_FARM, town)
            && Array.Find(Data.mapChipData, chip => chip is { category: MapChipData.CATEGORY_FARM, isFound: true, facilityData.hasStock: true }) is { } field)
            return new(Name(Language.LT("The star is full, the larder isn't.<br>Dig a <0>.", field.name)), field, where);
        if (lacks.Length > 0)
            return new(Name(Language.LT("The star is full. Still missing:")) + ListMaterials(lacks)
                + (lacks is [(Param.Food, _)] ? "<br>" + Language.LT("Farmers reap it after noon.<br>Keep one at home.") : ""));
        return new(FacilitySystem.CheckLvupItems(town.town.townhall)
            ? HasOneTown ? Language.LT("The star is full. Touch the<br>arrow over the hall.")
            : Language.LT("The star of <0> is full.<br>Touch the arrow over its hall.", town.town.shownName)
            : Name(Language.LT("The star is full. The arrow<br>over the hall tells what's missing.")),
            Place: GetHallCell(town), Sign: ButtonIds.RankTownUp << 16);

        string Name(string text) => HasOneTown ? text : town.town.shownName + ":<br>" + text;
    }

    /// <summary>When the next rank only takes waiting, her advice about it takes turns with other advice.</summary>
    private Advice? FindRankInTurn() => FindRank() is { } rank && (rank.CanBeFollowed || frames_ / TurnLength % 2 == 0) ? rank : null;

    private Advice? FindMissingFood() =>
        Array.Exists(GetFullTowns(), full => FindMissingMaterials(full).Any(lack => lack.Material == Param.Food)) ? FindRank() : null;

    private Advice? FindPoints()
    {
        Parameter rank = Towns[0].parameter[Param.Rank];
        if (rank.value >= AdvisedRanks) return null;
        return new(world_.GetSystem<DispatchSystem>().dispatchsCount == 0
            ? Language.LT("Nobody is out exploring. Touch<br>the two heads at the side and<br>send somebody to the fog.")
            : GetGrowingHallText()
            ?? Language.LT("Each beaten Dozer fills the<br>star. <0> <0:point|points> to rank <1>.", (rank.maxExp - rank.exp) + "\t" + (rank.value + 1)));
    }

    private Advice? FindHallToFound() =>
        Suggest(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL), "You have a <0>. Found<br>another town where the fog is gone.");

    /// <summary>For a town that has reached the highest rank: she tells of a curio on sale that lets towns rise further.</summary>
    private Advice? FindChair()
    {
        if (Array.Find(Towns, TownSystem.IsMaxTownRank) is not { } town
            || Array.Find(Data.valuableData, row => row is { bonusType: ValuableData.VALUABLE_TYPE_TOWN_RANK, isOnSale: true }) is not { } chair
            || MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_VALUABLESHOP) is not { } shop) return null;
        return new(Language.LT("Rank <0> is as high as it goes,<br>says the chair. The <1><br>has a <2>.",
            Param.GetValue(town, Param.Rank) + "\t" + shop.name + "\t" + chair.name),
            Place: FindBuilding(MapChipData.CATEGORY_VALUABLESHOP) is { } stand ? GetCell(stand) : null);
    }

    /// <summary>Once the whole island is awake: the way of the highest town to the highest rank.</summary>
    internal Advice? FindLastRank()
    {
        if (!IsIslandAwake || Towns.MaxBy(town => Param.GetValue(town, Param.Rank)) is not { } town || TownSystem.GetMaxTownRank() is var highest
            && Param.GetValue(town, Param.Rank) >= highest) return null;
        return TownSystem.CanRankup(town) ? GetRankAdvice(town)
            : At(town.town.townhall, "The whole island is awake. <0><br>can still rise, up to rank <1>.", town.town.shownName + "\t" + highest);
    }
}
