/*
 * Supplies two lists of named finders that turn the state of families, couples and surveyors into
 * a line of advice, or null when nothing applies. The lambdas ignore their Entity argument and
 * search the world afresh on each call. A finder usually needs both a person and a place, then
 * hands its text to SuggestPlace with a cell, to Suggest with something to build, or straight to
 * Language.LT. Names travel as one tab-separated string that fills the numbered placeholders, so
 * their order must match the text. SuggestFor also writes the shared advisedPlace_.
 */
using model.resident;

namespace ecs;

// What the sheep advises lovers and parents, from the first date to the child's first home, and surveyors.
public sealed partial class TutorialSystem
{
    /// <summary>
    /// An entry stays silent unless its whole chain matches: a grown child without a finished day
    /// care center gives null. An expecting couple counts here only once it has a cradle; the day
    /// care center then decides between pointing at that cradle and asking for the building. In
    /// texts passed to Suggest the building takes &lt;0&gt;, so the couple starts at &lt;1&gt;.
    /// </summary>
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
            ? SuggestFor(family.Couple!, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_BABY_BED), "<1> and <2><br>wish for a <0> at home.") : null),
    ];

    /// <summary>
    /// For a date the building is looked up first, so couples are not searched without one. The
    /// text about a child needs a family with BirthCount below the maximum; a couple with no family
    /// found gets the plain outing text.
    /// </summary>
    private IEnumerable<(string Name, Func<Entity, string?> Find)> GetCoupleSuggestions() =>
    [
        ("wedding", _ => FindWeddingAdvice()),
        (Chats, _ => FindShyLover() is { } lover
            ? Language.LT("<0> is in love and short<br>of words. Teach them <1>.", lover.human.name + "\t" + SweetTalk.nameText) : null),
        ("date", _ => FindBuilding(MapChipData.CATEGORY_DATE_SPOT) is { } bench && FindDate() is { } couple
            ? SuggestPlace(bench.cell, Families.SearchFamilyOfResident(couple.Resident1!) is { BirthCount: < FamilySystem.MAX_CHILDREN_NUM }
                ? "<0> and <1><br>dream of a child. Dates help:<br>touch the heart over the <2>." : "<0> and <1><br>would like to go out. Touch<br>the heart over the <2>.",
                GetNames(couple) + "\t" + bench.mapChip.data.name) : null),
        (Survey, _ => FindFirstSurveyor() is { } surveyor
            ? Language.LT("<0> can survey the land.<br>Send them out like an explorer<br>and touch the tent.", surveyor.human.name) : null),
    ];

    private const string Chats = "chats", Survey = "survey";

    /// <summary>
    /// Null rows are skipped, but the table must hold a row of this type, since stock and nameText
    /// are read from the result unchecked.
    /// </summary>
    private static SkillData SweetTalk => Array.Find(Data.skillData, row => row?.type == SkillData.TYPE_FRIENDLY_RATE_UP)!;

    /// <summary>Of the closest couple, who could learn to say more.</summary>
    private Entity? FindShyLover() => SweetTalk.stock == 0 ? null : world_.GetSystem<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly()
        .OrderByDescending(couple => couple.FriendlyValue).SelectMany(couple => new[] { couple.Resident1!, couple.Resident2! })
        .FirstOrDefault(e => e.skill.usingSlotNum < e.skill.maxSlotNum && !e.skill.HasSkillTypeOf(SkillData.TYPE_FRIENDLY_RATE_UP));

    private FamilySystem Families => world_.GetSystem<FamilySystem>();

    /// <summary>
    /// Fills two placeholders, so whatever a caller appends after another tab becomes &lt;2&gt; in
    /// a SuggestPlace text.
    /// </summary>
    private static string GetNames(Couple couple) => couple.Resident1!.human.name + "\t" + couple.Resident2!.human.name;

    private Entity? FindBuilding(int category)
    {
        // The flags are tested before mapChip.data is read, so a facility without a map chip is
        // passed over.
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility is { isDestroyed: false, hasMapChip: true, hasConstruction: false } && facility.mapChip.data.category == category) return facility;
        return null;
    }

    /// <summary>Furniture that belongs into the house of two.</summary>
    private string? SuggestFor(Couple couple, MapChipData? chip, string text)
    {
        if (Suggest(chip, text, GetNames(couple)) is not { } advice) return null;
        // Aims at the middle of the first resident's plot: xi 10 and width 4 give 12. Without a
        // plot the advice is still returned, only without this place.
        if (couple.Resident1!.resident.land?.land is { } home) advisedPlace_ = (home.xi + home.width / 2, home.yi + home.height / 2);
        return advice;
    }

    /// <summary>A bell marries the people of its town. One comes with the Bell House, more can be put up anywhere.</summary>
    private string? FindWeddingAdvice()
    {
        MapChipData bell = Data.mapChipData[Define.CHURCH_DATA_ID];
        // The first town that yields advice wins. Within a town only one branch is tried: if a
        // bell stands but FindWeddingSign returns null, the search moves to the next town and does
        // not suggest another bell.
        foreach (Entity town in world_.GetSystem<TownSystem>().townsCache)
            if (world_.GetSystem<CoupleSystem>().EnumerateMarriageableCouples(town).MaxBy(couple => couple.FriendlyRate) is { } couple
                && (world_.GetSystem<CoupleSystem>().FindBell(town) is { } place ? FindWeddingSign(couple, place)
                : bell.facilityData.hasStock ? SuggestFor(couple, bell, "<1> and <2><br>are in love. They need a <0>.")
                : Array.Find(Data.houseData, house => house?.category == HouseData.CATEGORY_CHURCH) is { isFound: true } house && CanBeRun(house)
                ? Language.LT("<0> and <1><br>are in love, but <2> has<br>no <3>.", GetNames(couple) + "\t" + town.town.shownName + "\t" + house.name)
                : null) is { } advice) return advice;
        return null;
    }

    /// <summary>Whether somebody with the trade for it lives in the realm, or can be called.</summary>
    private bool CanBeRun(HouseData house) =>
        RealmSystem.GetResidents(world_, includeFriend: false).Any(e => house.CheckJob(e.human.job))
        || Array.Exists(Data.jobData, job => job is { isRecruitable: true, recruitChancesNum: > 0 } && house.CheckJob(job));

    /// <summary>
    /// Having exactly the cost in coins is enough; a couple out on a date is left alone.
    /// </summary>
    private string? FindWeddingSign(Couple couple, Entity bell) =>
        apdat_.GetCoin() < MarriageSystem.CalcMarriageDiaCost(couple) || world_.GetSystem<DateSystem>().IsDating(couple) ? null
            : SuggestPlace(bell.cell, "<0> and <1><br>can marry now. Touch the sign<br>on the <2>.", GetNames(couple) + "\t" + bell.mapChip.data.name);

    private Couple? FindDate()
    {
        DateSystem dates = world_.GetSystem<DateSystem>();
        // A single running date, whoever's it is, holds this advice back. MaxBy gives null when no
        // couple passes CanDate.
        return dates.dates.Count > 0 ? null : world_.GetSystem<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly().Where(dates.CanDate)
            .MaxBy(couple => couple.FriendlyRate);
    }

    /// <summary>Until there was a survey. It costs a silver coin of the surveyor's town.</summary>
    private Entity? FindFirstSurveyor()
    {
        // One row with a finish time above zero ends this advice for good as long as that value
        // stays set.
        if (Array.Exists(Data.surveyData, row => row is { cooldownFinishTimeMillis: > 0 })) return null;
        // Candidates are reached through plots with a finished house, so a resident who owns none
        // is not considered. The coin is looked for in the town of the owner, not of the plot.
        foreach (LandComponent plot in world_.GetSubSet(ComponentType.Land).Components<LandComponent>())
            if (plot is { isHouseSetupFinished: true, owner: { isDestroyed: false } owner } && SurveySystem.IsLivingInAvailableSurveyRoom(owner)
                && DispatchSystem.CanDispatch(owner) && apdat_.CheckCoinDeposit(owner.resident.town, ItemData.SilverCoinItem!, 1)) return owner;
        return null;
    }
}
