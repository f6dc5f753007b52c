/*
 * Looks through families and couples for the next step that the player can help with, and words it
 * as advice. Each stage has its own method, which answers null when there is nothing to say or a
 * condition isn't met. The state is read afresh from the family, couple and date systems, and
 * nothing is stored here. Where a building or furniture is missing, the advice goes through
 * Suggest, which adds the thing's name and keeps silent if the player can't build it.
 */
using model.resident;

namespace ecs;

// Lovers and parents, from the first date to the child's first home.
internal sealed partial class GuideAdvice
{
    private FamilySystem Families => world_.GetSystem<FamilySystem>();

    /// <summary>
    /// A tab parts the values that fill the places in a text. Alone, the names become &lt;0&gt; and
    /// &lt;1&gt;; after the building's name that Suggest puts in front, they become &lt;1&gt; and
    /// &lt;2&gt;. Both residents must be present.
    /// </summary>
    private static string GetNames(Couple couple) => couple.Resident1!.human.name + "\t" + couple.Resident2!.human.name;

    private Advice? FindGrownChild() => Families.EnumerateAllChildren().FirstOrDefault(child => child.State == Child.STATE_GROWN) is { } child
        && FindBuilding(MapChipData.CATEGORY_DAY_CARE_CENTER) is { } care
        ? At(care, "<0> has grown up and waits<br>for a trade in the <1>.", child.Name + "\t" + care.mapChip.data.name) : null;

    /// <summary>
    /// Without a town that has room the child isn't mentioned.
    /// </summary>
    private Advice? FindHomelessChild() => Families.EnumerateAllChildren().FirstOrDefault(child => child.State == Child.STATE_WAITING) is { } child
        && FindRoomyTown() is { } town
        ? At(town.town.townhall, "<0> has a trade and wants<br>a home. Touch the sign over<br>the hall.", child.Name!) : null;

    /// <summary>
    /// When no expecting pair has a cradle, the pattern fails on the default value and the answer
    /// is null. Otherwise the text depends on whether a day care center has been built: touch the
    /// cradle, or build the center first.
    /// </summary>
    private Advice? FindBirth() => Families.EnumerateExpecting().FirstOrDefault(pair => pair.Cradle != null) is not { Cradle: { } cradle } pair ? null
        : HasBuilt(MapChipData.CATEGORY_DAY_CARE_CENTER)
            ? At(cradle, "<0> and <1><br>expect a child. Touch the sign<br>on the cradle.", GetNames(pair.Family.Couple!))
        : Suggest(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_DAY_CARE_CENTER), "<1> and <2><br>wish for a child. It needs<br>a <0> first.",
            GetNames(pair.Family.Couple!));

    private Advice? FindMissingCradle() => Families.FindFamilyWithoutCradle() is { } family
        ? SuggestFor(family.Couple!, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_BABY_BED), "<1> and <2><br>wish for a <0> at home.") : null;

    /// <summary>Suggests furniture that belongs into the house of a couple.</summary>
    private Advice? SuggestFor(Couple couple, MapChipData? chip, string text) => Suggest(chip, text, GetNames(couple)) is { } advice
        ? advice with { Place = couple.Resident1!.resident.land?.land is { } home ? GetMiddle(home) : null } : null;

    /// <summary>Advises a wedding, or a bell for a town that has none: a bell marries only people of its own town.</summary>
    private Advice? FindWedding()
    {
        // Only the closest couple of each town is tried. If it yields no advice, the search goes
        // on with the next town, not with the next couple.
        foreach (Entity town in Towns)
            if (world_.GetSystem<CoupleSystem>().EnumerateMarriageableCouples(town).MaxBy(couple => couple.FriendlyRate) is { } couple
                && FindWedding(couple, town) is { } advice) return advice;
        return null;
    }

    private Advice? FindWedding(Couple couple, Entity town)
    {
        // No wedding is advised before it can be paid: each date makes it cheaper.
        if (apdat_.GetCoin() < MarriageSystem.CalcMarriageDiaCost(couple)) return null;
        MapChipData bell = Data.mapChipData[Define.CHURCH_DATA_ID];
        // With a bell in town, a couple that is out on a date gets no advice, and the plan for a
        // bell no longer matters.
        if (world_.GetSystem<CoupleSystem>().FindBell(town) is { } place)
            return world_.GetSystem<DateSystem>().IsDating(couple) ? null
                : At(place, "<0> and <1><br>can marry now. Touch the sign<br>on the <2>.", GetNames(couple) + "\t" + place.mapChip.data.name);
        if (bell.facilityData.hasStock) return SuggestFor(couple, bell, "<1> and <2><br>are in love. They need a <0>.");
        // Reached only without a bell and without its plan. The first house of the church category
        // must be known and somebody must be able to run it, or there's no advice.
        return Array.Find(Data.houseData, house => house?.category == HouseData.CATEGORY_CHURCH) is { isFound: true } house && CanBeRun(house)
            ? new(Language.LT("<0> and <1><br>are in love, but <2> has<br>no <3>.", GetNames(couple) + "\t" + town.town.shownName + "\t" + house.name)) : null;
    }

    /// <summary>Whether somebody with the trade for it lives in the realm, or can be called.</summary>
    private bool CanBeRun(HouseData house) => People.Any(e => house.CheckJob(e.human.job))
        || Array.Exists(Data.jobData, job => job is { isRecruitable: true, recruitChancesNum: > 0 } && house.CheckJob(job));

    /// <summary>
    /// Rows of the table can be null, hence the test. The callers rely on one row of this type
    /// being there.
    /// </summary>
    private static SkillData SweetTalk => Array.Find(Data.skillData, row => row?.type == SkillData.TYPE_FRIENDLY_RATE_UP)!;

    /// <summary>
    /// The lover is sought again at the touch, as things may have changed since the advice was
    /// given. If nobody fits any more, no menu opens.
    /// </summary>
    private Advice? FindShyLovers() => FindShyLover() is { } lover
        ? new(Language.LT("<0> is in love and short<br>of words. Teach them <1>.", lover.human.name + "\t" + SweetTalk.nameText),
            Opens: () => FindShyLover() is { } e ? SubForm.CreateSkillSlot(e, [e]) : null) : null;

    /// <summary>Somebody in love who could learn to say more: the closest couple comes first.</summary>
    private Entity? FindShyLover() => SweetTalk.stock == 0 ? null : world_.GetSystem<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly()
        .OrderByDescending(couple => couple.FriendlyValue).SelectMany(couple => new[] { couple.Resident1!, couple.Resident2! })
        .FirstOrDefault(e => e.skill.usingSlotNum < e.skill.maxSlotNum && !e.skill.HasSkillTypeOf(SkillData.TYPE_FRIENDLY_RATE_UP));

    private Advice? FindDate()
    {
        DateSystem dates = world_.GetSystem<DateSystem>();
        // Needs a date spot, no date under way anywhere, and a couple that can go out. Of several
        // such couples the one with the highest rate is named.
        if (FindBuilding(MapChipData.CATEGORY_DATE_SPOT) is not { } bench || dates.dates.Count > 0 || world_.GetSystem<CoupleSystem>()
            .EnumerateCouplesThatCanIncreaseFriendly().Where(dates.CanDate).MaxBy(couple => couple.FriendlyRate) is not { } couple) return null;
        // The child is mentioned only for a couple with a family whose births are below the limit.
        // A couple without a family fails the pattern and gets the second text.
        return At(bench, Families.SearchFamilyOfResident(couple.Resident1!) is { BirthCount: < FamilySystem.MAX_CHILDREN_NUM }
            ? "<0> and <1><br>dream of a child. Dates help:<br>touch the heart over the <2>."
            : "<0> and <1><br>would like to go out. Touch<br>the heart over the <2>.",
            GetNames(couple) + "\t" + bench.mapChip.data.name);
    }
}
