using model.resident;

namespace balance;

// Couples, from the first date to a child with a trade.
internal sealed partial class Player
{
    /// <summary>
    /// How close a couple has to be before it marries, in percent. Each date makes the wedding cheaper, so the player waits for this unless there are plenty
    /// of glints.
    /// </summary>
    private const int Inseparable = 80;
    /// <summary>How close a couple has to be before a Wedding Bell is worth its price, in percent.</summary>
    private const int Serious = 20;
    private const int Chatty = 10;

    /// <summary>The town with a couple that can't pay yet: a wedding comes before curios and draws.</summary>
    private Entity? bridalTown_;

    private void CareForFamilies(Entity town)
    {
        Marry(town);
        TeachSweetTalk(town);
        FamilySystem families = Game.Get<FamilySystem>();
        if (!Has(MapChipData.CATEGORY_DAY_CARE_CENTER)) return;
        foreach (Entity home in GetHomes(town).Where(home => CountIn(home, chip => chip.category == MapChipData.CATEGORY_BABY_BED) > 0).ToArray())
            if (families.SearchFamilyInLand(home) is { } family && FamilySystem.CanGiveBirth(family)) Welcome(families, family);
        foreach (Child child in families.EnumerateAllChildren().ToArray())
            if (child is { State: Child.STATE_GROWN, AgeGroup: Child.AGE_GROUP_CHILD }) families.GrowToAdult(child, ChooseTrade(child));
            else if (child is { State: Child.STATE_WAITING, Entity: { } } && !TownSystem.IsResidentsFull(World, town)) families.MoveToTown(child, town);
    }

    /// <summary>Lets a child be born without the scene, which would wait for somebody who types a name.</summary>
    private static void Welcome(FamilySystem families, Family family)
    {
        families.GiveBirth(family);
        FormManager.GetInstance().Pop(null);
        Child child = family.Children![family.BirthCount - 1]!;
        child.Name = NameData.GenerateName(child.Gender).Split(' ')[0];
    }

    /// <summary>The trade that a child gets from the trades of both parents together, if there is one, or else the father's.</summary>
    private static int ChooseTrade(Child child) =>
        FamilySystem.FindHindrance(child, Child.JOB_GROUP_TYPE_PAIR) == null ? Child.JOB_GROUP_TYPE_PAIR : Child.JOB_GROUP_TYPE_FATHER;

    /// <summary>Whether somebody who has grown up needs a place in a town. They go before strangers.</summary>
    private static bool IsChildWaiting =>
        Game.Get<FamilySystem>().EnumerateAllChildren().Any(child => child.State is Child.STATE_GROWN or Child.STATE_WAITING);

    private static bool HasBell(Entity town) => World.GetSubSet(ComponentType.Facility).entities.Any(e => e is { isDestroyed: false, hasMapChip: true }
        && e.mapChip.data.id == Define.CHURCH_DATA_ID && e.facility.belongTown == town);

    /// <summary>The house of a couple in which a town could put its first Wedding Bell.</summary>
    private static Entity? FindPlaceForBell(Entity town) =>
        !HasBell(town) && FindClosest(town) is { FriendlyRate: >= Serious } couple ? couple.Resident1!.resident.land : null;

    private static Couple? FindClosest(Entity town) =>
        Game.Get<CoupleSystem>().EnumerateMarriageableCouples(town).MaxBy(couple => couple.FriendlyRate);

    private void Marry(Entity town)
    {
        if (bridalTown_ == town) bridalTown_ = null;
        if (!HasBell(town) || FindClosest(town) is not { } couple || Game.Get<DateSystem>().IsDating(couple)) return;
        int price = MarriageSystem.CalcMarriageDiaCost(couple);
        if (couple.FriendlyRate < Inseparable && 2 * price > State.GetCoin()) return;
        if (!Array.Exists(Data.valuableData, row => row is { isOnSale: true } && IsTallerChair(row))
            && Pay(new Cost(price, AppData.CURRENCY_COIN, 0))) MarriageSystem.Marry(couple);
        else bridalTown_ = town;
    }

    /// <summary>How close each couple was when the player last looked, and how many times until then it had come closer without a date.</summary>
    private readonly Dictionary<Couple, (int Value, int Chats)> chats_ = [];

    /// <summary>
    /// Teaches somebody a skill that brings couples closer. It's for the married, the closest couple, and couples who are often seen chatting: the others have
    /// no time to chat in a busy town. If the skill isn't in stock, the player buys it.
    /// </summary>
    private void TeachSweetTalk(Entity town)
    {
        DateSystem dates = Game.Get<DateSystem>();
        foreach (Couple couple in Game.Get<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly())
        {
            (int value, int chats) = chats_.GetValueOrDefault(couple, (couple.FriendlyValue, 0));
            chats_[couple] = (couple.FriendlyValue, couple.FriendlyValue > value && !dates.IsDating(couple) ? chats + 1 : chats);
        }
        SkillData talk = Data.skillData.First(row => row?.type == SkillData.TYPE_FRIENDLY_RATE_UP);
        Couple? closest = FindClosest(town);
        if (chats_.Where(pair => CoupleSystem.CanGetCloser(pair.Key) && (pair.Value.Chats >= Chatty || pair.Key == closest || IsMarried(pair.Key)))
            .OrderByDescending(pair => IsMarried(pair.Key)).ThenByDescending(pair => pair.Value.Chats)
            .SelectMany(pair => new[] { pair.Key.Resident1, pair.Key.Resident2 })
            .FirstOrDefault(e => e.IsAlive() && e.skill.usingSlotNum < e.skill.maxSlotNum && !e.skill.HasSkillTypeOf(talk.type)) is not { } lover) return;
        if (talk.stock > 0) LearnSkill(lover, talk);
        else if (AppData.IsTownGood(talk) && AppData.GetTownPrice(talk) <= CountSpare(town)) State.BuyInTown(town, talk, 1);
    }

    private static bool IsMarried(Couple couple) => couple.Resident1.IsAlive() && MarriageSystem.IsMarried(couple.Resident1);

    private static bool IsLoved(Entity e) => MarriageSystem.IsMarried(e) || Game.Get<CoupleSystem>().EnumerateCouplesOfResident(e).Any();

    /// <summary>Couples are sent on dates so many minutes before the evening ends, as whoever is out with a party has to come back first.</summary>
    public const int Dusk = 10;

    /// <summary>Sends couples on dates that go on while nobody plays. Who hopes for a child goes first, then those who could marry soonest.</summary>
    public static void ArrangeDates()
    {
        DateSystem dates = Game.Get<DateSystem>();
        if (!Has(MapChipData.CATEGORY_DATE_SPOT)) return;
        foreach (Couple couple in Game.Get<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly()
            .OrderByDescending(couple => MarriageSystem.IsMarried(couple.Resident1!)).ThenByDescending(couple => couple.FriendlyRate).ToArray())
        {
            if (dates.IsFull) return;
            foreach (Entity e in new[] { couple.Resident1!, couple.Resident2! })
                if (e.human.Check(ecs.HumanComponent.FLAG_DISPATCH)) Game.Get<DispatchSystem>().CancelExplore(e);
                else Relieve(e);
            if (dates.CanDate(couple)) dates.StartDate(couple);
        }
    }

    /// <summary>Takes somebody who fell in love off their post, such as the tower or a cart, and leaves it to others.</summary>
    private static void Relieve(Entity e)
    {
        if (!Occupation.HasPost(e) || World.GetEntity(e.human.staffId) is not { isDestroyed: false, hasMapChip: true } post) return;
        if (post.mapChip.data.category == MapChipData.CATEGORY_CART_PARK) AISystem.RetireCarter(post, e);
        else TownSystem.DetachStaff(post, e);
    }
}
