using model.resident;

namespace ecs;

// What the sheep advises lovers and parents, from the first date to the child's first home, and surveyors.
public sealed partial class TutorialSystem
{
    private IEnumerable<(string Name, Func<Entity, string?> Find)> GetChildSuggestions() =>
    [
        ("grown", _ => Families.EnumerateAllChildren().FirstOrDefault(child => child.State == Child.STATE_GROWN) is { } child
            && FindBuilding(MapChipData.CATEGORY_DAY_CARE_CENTER) is { } care
            ? SuggestPlace(care.cell, "<0> has grown up and waits<br>for a trade in the <1>.", child.Name + "\t" + care.mapChip.data.name) : null),
        ("home", _ => Families.EnumerateAllChildren().FirstOrDefault(child => child.State == Child.STATE_WAITING) is { } child
            && FindRoomyTown() is { } town
            ? SuggestPlace(town.town.townhall.cell, "<0> has a trade and wants<br>a home. Touch the sign over<br>the hall.", child.Name!) : null),
        ("birth", _ => Families.EnumerateExpecting().FirstOrDefault(pair => pair.Cradle != null) is { Cradle: { } cradle } pair
            ? HasBuilt(MapChipData.CATEGORY_DAY_CARE_CENTER)
                ? SuggestPlace(cradle.cell, "<0> and <1><br>expect a child. Touch the sign<br>on the cradle.", GetNames(pair.Family.Couple!))
                : Suggest(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_DAY_CARE_CENTER), "<1> and <2><br>wish for a child. It needs<br>a <0> first.",
                GetNames(pair.Family.Couple!))
            : null),
        ("cradle", _ => Families.FindFamilyWithoutCradle() is { } family
            ? Suggest(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_BABY_BED), "<1> and <2><br>wish for a <0> at home.", GetNames(family.Couple!)) : null),
    ];

    private IEnumerable<(string Name, Func<Entity, string?> Find)> GetCoupleSuggestions() =>
    [
        ("wedding", _ => FindWeddingAdvice()),
        ("date", _ => FindBuilding(MapChipData.CATEGORY_DATE_SPOT) is { } bench && FindDate() is { } couple
            ? SuggestPlace(bench.cell, Families.SearchFamilyOfResident(couple.Resident1!) is { BirthCount: < FamilySystem.MAX_CHILDREN_NUM }
                ? "<0> and <1><br>dream of a child. Dates help:<br>touch the <2>." : "<0> and <1><br>would like to go out. Touch<br>the <2>.",
                GetNames(couple) + "\t" + bench.mapChip.data.name) : null),
        ("survey", _ => FindFirstSurveyor() is { } surveyor
            ? Language.LT("<0> can survey the land.<br>Send them out like an explorer<br>and touch the tent.", surveyor.human.name) : null),
    ];

    private FamilySystem Families => world_.GetSystem<FamilySystem>();

    private static string GetNames(Couple couple) => couple.Resident1!.human.name + "\t" + couple.Resident2!.human.name;

    private Entity? FindBuilding(int category)
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility is { isDestroyed: false, hasMapChip: true, hasConstruction: false } && facility.mapChip.data.category == category) return facility;
        return null;
    }

    /// <summary>A bell marries the people of its town. It hangs in a Bell House, which wants a Ringer.</summary>
    private string? FindWeddingAdvice()
    {
        HouseData? church = Array.Find(Data.houseData, house => house?.category == HouseData.CATEGORY_CHURCH);
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache)
        {
            if (world_.GetSystem<CoupleSystem>().EnumerateMarriageableCouples(town).MaxBy(couple => couple.FriendlyRate) is not { } couple) continue;
            string names = GetNames(couple);
            string? text;
            if (world_.GetSubSet(ComponentType.Facility).entities.FirstOrDefault(e => e is { isDestroyed: false, hasMapChip: true }
                && e.mapChip.dataId == Define.CHURCH_DATA_ID && e.facility.belongTown == town) is { } bell)
                text = apdat_.GetCoin() >= MarriageSystem.CalcMarriageDiaCost(couple) && !world_.GetSystem<DateSystem>().IsDating(couple)
                    ? SuggestPlace(bell.cell, "<0> and <1><br>can marry now. Touch the sign<br>on the <2>.", names + "\t" + bell.mapChip.data.name) : null;
            else if (church is not { isFound: true }) text = null;
            else if (world_.GetSystem<LandSystem>().SearchLands(town, HouseData.CATEGORY_CHURCH).Any())
                text = Suggest(Data.mapChipData[Define.CHURCH_DATA_ID], "<1> and <2><br>are in love. They need a <0>.", names);
            else
                text = Language.LT("<0> and <1><br>are in love, but <2> has<br>no <3>.", names + "\t" + town.town.name + "\t" + church.name);
            if (text != null) return text;
        }
        return null;
    }

    private Couple? FindDate()
    {
        DateSystem dates = world_.GetSystem<DateSystem>();
        return dates.dates.Count > 0 ? null : world_.GetSystem<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly().Where(dates.CanDate)
            .MaxBy(couple => couple.FriendlyRate);
    }

    /// <summary>Until there was a survey.</summary>
    private Entity? FindFirstSurveyor()
    {
        if (Array.Exists(Data.surveyData, row => row is { cooldownFinishTimeMillis: > 0 })) return null;
        foreach (LandComponent plot in world_.GetSubSet(ComponentType.Land).Components<LandComponent>())
            if (plot is { isHouseSetupFinished: true, owner: { isDestroyed: false } owner } && SurveySystem.IsLivingInAvailableSurveyRoom(owner)
                && DispatchSystem.CanDispatch(owner)) return owner;
        return null;
    }
}
