using model.resident;

namespace ecs;

/// <summary>
/// The couples of the unmarried: each house owner with every lodger of the other gender. A wedding hands the couple to its family, but questions about the
/// friendliness of married couples are answered here, too.
/// </summary>
public sealed partial class CoupleSystem(World world) : BaseSystem(world), IInitSystem
{
    /// <summary>How friendly the two of a couple can be while they aren't married.</summary>
    internal const int MaxFriendlyValue = 1000;
    /// <summary>Older saves hold no couples; they form anew from the houses.</summary>
    private const int SavedSince = 169;

    [NotSerialized] private int createdCouplesNum_;
    /// <summary>The couples of each resident. Every couple is listed twice, once for each of the two.</summary>
    [NotSerialized] private OrderedDictionary<Entity, List<Couple>> coupleTable_ = [];
    [NotSerialized] private readonly Dictionary<CoupleId, Couple> coupleTableById_ = [];

    public void Init(World world)
    {
        FormCouples(world.GetSubSet(Filter.And(ComponentType.Resident).Nor(ComponentType.OwnerPlayer)));
        foreach (List<Couple> couples in coupleTable_.Values)
            foreach (Couple couple in couples) coupleTableById_.TryAdd(couple.Id, couple);
        world.AddEventHandler<AddedLodgerEventArgs>(EventType.AddedLodger, OnAddedLodger);
        world.AddEventHandler<AttachedOwnerToLandEventArgs>(EventType.AttachedOwnerToLand, OnAttachedOwnerToLand);
        world.AddEventHandler<RemovedLodgerEventArgs>(EventType.RemovingLodger, OnRemovedLodger);
        world.AddEventHandler<MarriedEventArgs>(EventType.Married, OnMarried);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
    }

    private void FormCouples(Subset residents)
    {
        foreach (Entity e in residents.Span)
        {
            if (coupleTable_.ContainsKey(e) || !CanCouple(e)) continue;
            LandComponent land = e.resident.land!.land;
            if (LandSystem.IsHouseowner(e))
            {
                foreach (Entity other in land.residents)
                    if (other != e && CanCouple(other) && other.human.gender != e.human.gender)
                        AddCouple(CreateCouple(e, other));
            }
            else if (LandSystem.IsLodger(e) && land.owner is { } owner && CanCouple(owner) && owner.human.gender != e.human.gender)
                AddCouple(CreateCouple(e, owner));
        }
    }

    public static bool CanCouple(Entity? resident) =>
        resident.IsAlive() && resident.hasResident && resident.resident.isLivingHouse
        && !FamilySystem.IsChild(resident) && !MarriageSystem.IsMarried(resident);

    public Couple CreateCouple(Entity resident1, Entity resident2) =>
        new() { Id = createdCouplesNum_++, Resident1 = resident1, Resident2 = resident2 };

    public void AddCouple(Couple couple)
    {
        GetOrAddCouples(couple.Resident1!).Add(couple);
        GetOrAddCouples(couple.Resident2!).Add(couple);
        coupleTableById_.TryAdd(couple.Id, couple);
    }

    /// <summary>The event is sent first, so that whoever keeps something about the couple, such as its date, still finds the couple in the tables.</summary>
    public void RemoveCouple(Couple couple)
    {
        world_.Send(EventType.DecouplingCouple, new DecouplingCoupleEventArgs(couple));
        RemoveFrom(couple.Resident1, couple);
        RemoveFrom(couple.Resident2, couple);
        coupleTableById_.Remove(couple.Id);
    }

    public void RemoveAllCouples(Entity resident)
    {
        if (!coupleTable_.TryGetValue(resident, out List<Couple>? couples)) return;
        foreach (Couple couple in couples.ToArray()) RemoveCouple(couple);
    }

    public static void IncreaseFriendlyValue(Couple couple, int value) => ChangeFriendlyValue(couple, value);

    public static void SetFriendlyValueToMax(Couple couple) =>
        ChangeFriendlyValue(couple, GetMaxFriendlyValue(couple) - couple.FriendlyValue);

    public static void ChangeFriendlyValue(Couple couple, int change)
    {
        couple.FriendlyValue = Math.Clamp(couple.FriendlyValue + change, 0, GetMaxFriendlyValue(couple));
        if (couple.FriendlyRate > 0) apdat_.SetSaveFlag((int)AppData.GameFlag.FriendlyRateMoreThan1, on: true);
    }

    /// <summary>The highest friendliness that a couple can have. Marriage raises it, and so does their first child.</summary>
    public static int GetMaxFriendlyValue(Couple? couple)
    {
        Entity? partner = couple?.Resident1.IsAlive() == true ? couple.Resident1 : couple?.Resident2;
        if (partner.IsNullOrDestroyed()) return 0;
        return partner.world.GetSystem<FamilySystem>()?.SearchFamilyOfResident(partner) switch
        {
            null => MaxFriendlyValue,
            { BirthCount: 0 } => FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH,
            _ => FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_SECOND_BIRTH,
        };
    }

    public static bool CanGetCloser(Couple couple) => couple.FriendlyValue < GetMaxFriendlyValue(couple);

    /// <summary>The couple whose wedding would cost least. Null while nobody in the town can marry.</summary>
    internal Couple? FindClosestMarriageableCouple(Entity? town)
    {
        Couple? closest = null;
        if (town.IsNullOrDestroyed()) return closest;
        foreach ((Entity resident, List<Couple> couples) in coupleTable_)
            if (resident.resident?.town == town)
                foreach (Couple couple in couples)
                    if (couple.FriendlyRate > (closest?.FriendlyRate ?? 0) && MarriageSystem.CanMarry(couple)) closest = couple;
        return closest;
    }

    public IEnumerable<Couple> EnumerateMarriageableCouples(Entity? town)
    {
        var found = new List<Couple>();
        if (town.IsNullOrDestroyed()) return found;
        foreach ((Entity resident, List<Couple> couples) in coupleTable_)
            if (resident.resident?.town == town) AddOnce(found, couples.FindAll(MarriageSystem.CanMarry));
        return found;
    }

    /// <summary>The bell that marries the people of a town.</summary>
    internal Entity? FindBell(Entity town)
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility is { isDestroyed: false, hasMapChip: true, mapChip.dataId: Define.CHURCH_DATA_ID } && facility.facility.belongTown == town)
                return facility;
        return null;
    }

    /// <summary>
    /// The couple with the highest friendliness among those who only lack a bell to marry and whose town can pay for one. Couples of the town on the screen
    /// come before all others.
    /// </summary>
    internal Couple? FindCoupleWithoutBell(Entity? shown)
    {
        Cost[] costs = Data.mapChipData[Define.CHURCH_DATA_ID].facilityData.GetCosts();
        return world_.GetSystem<TownSystem>().townsCache
            .Where(town => FindBell(town) == null && Array.TrueForAll(costs, cost => apdat_.GetPoint(cost.PointType, town) >= cost.Value))
            .Select(FindClosestMarriageableCouple).OfType<Couple>()
            .OrderByDescending(couple => couple.Resident1!.resident.town == shown).ThenByDescending(couple => couple.FriendlyRate).FirstOrDefault();
    }

    /// <summary>The list itself: copy it to keep it.</summary>
    public IEnumerable<Couple> EnumerateCouplesOfResident(Entity resident) =>
        coupleTable_.GetValueOrDefault(resident) ?? (IEnumerable<Couple>)[];

    /// <summary>A line for the question before people lose their home or leave: whoever is closest to one of them. Empty when nobody is.</summary>
    internal string TellParting(params IEnumerable<Entity?> leaving) =>
        leaving.OfType<Entity>().SelectMany(EnumerateCouplesOfResident).MaxBy(couple => couple.FriendlyRate) is { FriendlyRate: > 0 } couple
            ? "<br>" + Language.LT("<co=d94646><0> and <1> drift apart.</co>", couple.Resident1!.human.name + "\t" + couple.Resident2!.human.name) : "";

    /// <summary>The couples who can still get closer, both unmarried and married ones.</summary>
    public IEnumerable<Couple> EnumerateCouplesThatCanIncreaseFriendly()
    {
        var found = new List<Couple>();
        foreach (List<Couple> couples in coupleTable_.Values)
            AddOnce(found, couples.FindAll(CanGetCloser));
        AddOnce(found, world_.GetSystem<FamilySystem>().EnumerateCouplesThatCanIncreaseFriendly());
        return found;
    }

    /// <summary>Also finds a married couple.</summary>
    public Couple? SearchCoupleById(CoupleId id) =>
        coupleTableById_.TryGetValue(id, out Couple? couple) ? couple : world_.GetSystem<FamilySystem>()?.SearchCoupleById(id);

    public void OnAddedLodger(AddedLodgerEventArgs args)
    {
        if (args.Lodger.IsNullOrDestroyed() || args.Land.IsNullOrDestroyed() || args.Land.land.owner is not { } owner)
            return;
        if (owner.human.gender != args.Lodger.human.gender && CanCouple(owner) && CanCouple(args.Lodger))
            AddCouple(CreateCouple(owner, args.Lodger));
    }

    /// <summary>Whoever takes over a house gets to know its lodgers. Those they know already stay as close as they were.</summary>
    private void OnAttachedOwnerToLand(AttachedOwnerToLandEventArgs args)
    {
        foreach (Entity? lodger in args.Land.land.residents)
            if (lodger.IsAlive() && !EnumerateCouplesOfResident(lodger).Any(couple => couple.Resident1 == args.Owner || couple.Resident2 == args.Owner))
                OnAddedLodger(new AddedLodgerEventArgs(lodger, args.Land));
    }

    public void OnRemovedLodger(RemovedLodgerEventArgs args)
    {
        if (args.Lodger.IsAlive()) RemoveAllCouples(args.Lodger);
    }

    /// <summary>A wedding ends all courting of the two and of everybody else in their house.</summary>
    public void OnMarried(MarriedEventArgs args)
    {
        Entity resident1 = args.Couple.Resident1!, resident2 = args.Couple.Resident2!;
        RemoveAllCouples(resident1);
        RemoveAllCouples(resident2);
        foreach (Entity other in resident1.resident.land?.land.residents.ToArray() ?? [])
            if (other != null && other != resident1 && other != resident2) RemoveAllCouples(other);
    }

    public void OnHumanDied(HumanDiedEventArgs args) => RemoveAllCouples(args.Human);

    public override void SerializeExtra(OutputStream stream)
    {
        var couples = new OrderedDictionary<CoupleId, Couple>();
        foreach (List<Couple> list in coupleTable_.Values)
            foreach (Couple couple in list) couples.TryAdd(couple.Id, couple);
        StreamUtil.WriteInt(stream, createdCouplesNum_);
        StreamUtil.WriteInt(stream, couples.Count);
        foreach ((CoupleId id, Couple couple) in couples)
        {
            id.Serialize(stream);
            StreamUtil.WriteObject(stream, couple);
        }
        StreamUtil.WriteInt(stream, coupleTable_.Count);
        foreach ((Entity resident, List<Couple> list) in coupleTable_)
        {
            EntityUtil.SerializeEntityRef(stream, resident);
            StreamUtil.WriteInt(stream, list.Count);
            foreach (Couple couple in list)
            {
                StreamUtil.WriteBoolean(stream, value: true);
                couple.Id.Serialize(stream);
            }
        }
    }

    /// <summary>Couples whose partners no longer exist are left out; <see cref="Init"/> forms missing couples anew.</summary>
    public override void DeserializeExtra(InputStream stream)
    {
        coupleTable_ = [];
        coupleTableById_.Clear();
        if (!apdat_.SaveHolds(SavedSince)) return;
        createdCouplesNum_ = StreamUtil.ReadInt(stream);
        var couples = new Dictionary<CoupleId, Couple>();
        for (int rest = EntityUtil.ReadCount(stream); rest > 0; rest--)
        {
            CoupleId id = StreamUtil.ReadInt(stream);
            if (StreamUtil.ReadObject<Couple>(stream) is { } couple && couple.Resident1.IsAlive() && couple.Resident2.IsAlive())
                couples[id] = couple;
        }
        for (int rest = EntityUtil.ReadCount(stream); rest > 0; rest--)
        {
            Entity? resident = EntityUtil.DeserializeEntityRef(stream);
            var list = new List<Couple>();
            for (int ids = EntityUtil.ReadCount(stream); ids > 0; ids--)
                if (StreamUtil.ReadBoolean(stream) && couples.TryGetValue(StreamUtil.ReadInt(stream), out Couple? couple))
                    list.Add(couple);
            if (resident.IsAlive() && list.Count > 0) coupleTable_[resident] = list;
        }
    }

    private List<Couple> GetOrAddCouples(Entity resident)
    {
        if (!coupleTable_.TryGetValue(resident, out List<Couple>? couples)) coupleTable_.Add(resident, couples = []);
        return couples;
    }

    private void RemoveFrom(Entity? resident, Couple couple)
    {
        if (resident == null || !coupleTable_.TryGetValue(resident, out List<Couple>? couples)) return;
        couples.RemoveAll(other => other.Resident1 == couple.Resident1 && other.Resident2 == couple.Resident2);
        if (couples.Count == 0) coupleTable_.Remove(resident);
    }

    /// <summary>Both partners list the same couple.</summary>
    private static void AddOnce(List<Couple> found, IEnumerable<Couple> couples)
    {
        foreach (Couple couple in couples)
            if (!found.Exists(other => IsSamePair(other, couple))) found.Add(couple);
    }

    private static bool IsSamePair(Couple a, Couple b) =>
        (a.Resident1 == b.Resident1 && a.Resident2 == b.Resident2) || (a.Resident1 == b.Resident2 && a.Resident2 == b.Resident1);

    // Offered, but not used by this game.

    public bool AnyMarriageableCouple(Entity? town) => FindClosestMarriageableCouple(town) != null;

    public static void DecreaseFriendlyValue(Couple couple, int value) => ChangeFriendlyValue(couple, -value);
}
