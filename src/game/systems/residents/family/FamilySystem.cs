/*
 * Keeps the families in a table by id, which residents point to through the FAMILY_ID on their
 * AI's board. A marriage event adds a family; a death event clears the references to the dead and
 * may drop the family. Update grows the children and then draws the partners' hearts. Saving
 * writes the id counter and the table by hand, while the list of growing children is derived in
 * Init, so the table must be loaded by then.
 */
using model.resident;

namespace ecs;

/// <summary>
/// Married couples with their children. A family stays as long as a partner or a child is left in the world, or may come back to it.
/// </summary>
public sealed partial class FamilySystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public const int MAX_CHILDREN_NUM = 2;
    public const int REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH = 2000;
    public const int REQUIRED_FRIENDLY_VALUE_FOR_SECOND_BIRTH = 3000;

    /// <summary>Older saves hold no families.</summary>
    private const int SavedSince = 169;

    /// <summary>
    /// The next free family id. It's saved with the table, so that ids given out after loading
    /// don't collide with those of loaded families.
    /// </summary>
    [NotSerialized] private int createdFamiliesNum_;
    [NotSerialized] private OrderedDictionary<FamilyId, Family> familyTable_ = [];
    [NotSerialized] private readonly List<Child> growingChildren_ = [];

    /// <summary>Everybody who can belong to a family: friends' characters can't.</summary>
    private Subset Residents => world_.GetSubSet(Filter.And(ComponentType.Resident).Nor(ComponentType.OwnerPlayer));

    public void Init(World world)
    {
        // Cleared first, so that a second Init doesn't list a child twice.
        growingChildren_.Clear();
        growingChildren_.AddRange(EnumerateAllChildren().Where(child => child.State == Child.STATE_GROWING));
        RepairFamilies();
        world.AddEventHandler<MarriedEventArgs>(EventType.Married, OnMarried);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Children grow before the drawing check, so growth doesn't depend on whether hearts are
        // drawn.
        GrowChildren();
        if (!apdat_.IsPriorityDrawing()) return;
        foreach (Family family in familyTable_.Values)
        {
            if (family.Father is { } father && father.IsAlive()) InsertMarriedSymbol(father);
            if (family.Mother is { } mother && mother.IsAlive()) InsertMarriedSymbol(mother);
        }
    }

    /// <summary>
    /// With the counter at 3, the family gets id 3 and the counter becomes 4. It can't be found by
    /// id until AddFamily has stored it.
    /// </summary>
    public Family CreateFamily(Couple couple) => CreateFamily(couple, createdFamiliesNum_++);

    public Family CreateFamily(Couple couple, FamilyId id) => new() { Id = id, Couple = couple, Children = new Child?[MAX_CHILDREN_NUM] };

    /// <summary>
    /// If the id is taken already, the family in the table stays and the new one is dropped
    /// silently.
    /// </summary>
    public void AddFamily(Family family) => familyTable_.TryAdd(family.Id, family);

    public Family? SearchFamily(FamilyId id) => familyTable_.GetValueOrDefault(id);

    public Family? SearchFamilyOfResident(Entity resident) => SearchFamily(GetFamilyId(resident));

    /// <param name="isExpecting">Whether only parents who can have a child now are wanted: other families may have somebody there, too.</param>
    public Family? SearchFamilyInLand(Entity land, bool isExpecting = false)
    {
        // One partner living on the land is enough. With isExpecting, a family that can't have a
        // child now is passed over and the search goes on.
        foreach (Family family in familyTable_.Values)
            if ((LivesOn(family.Couple?.Resident1) || LivesOn(family.Couple?.Resident2)) && (!isExpecting || CanGiveBirth(family))) return family;
        return null;

        bool LivesOn(Entity? partner) => partner.IsAlive() && partner.resident?.land == land;
    }

    public Couple? SearchCoupleById(CoupleId id)
    {
        foreach (Family family in familyTable_.Values)
            if (family.Couple?.Id == id) return family.Couple;
        return null;
    }

    public IEnumerable<Couple> EnumerateCouplesThatCanIncreaseFriendly()
    {
        // Runs lazily over the live table, so families mustn't be added or removed while a caller
        // is still enumerating.
        foreach (Family family in familyTable_.Values)
            if (family.Couple is { } couple && couple.Resident1.IsAlive() && couple.Resident2.IsAlive() && CoupleSystem.CanGetCloser(couple))
                yield return couple;
    }

    /// <summary>Whether somebody is a child of residents, also when grown up. Such people can't marry.</summary>
    public static bool IsChild(Entity? resident) => resident.IsAlive() && resident.ai.bi.Get(BKI.FAMILY_GENERATION, 0) > 0;

    public void OnMarried(MarriedEventArgs args)
    {
        Family family = CreateFamily(args.Couple);
        AddFamily(family);
        // Marry sends the event only after CanMarry found both partners alive, so neither is null
        // here. Without these ids SearchFamilyOfResident wouldn't find the family.
        args.Couple.Resident1!.ai.bi[BKI.FAMILY_ID] = family.Id;
        args.Couple.Resident2!.ai.bi[BKI.FAMILY_ID] = family.Id;
    }

    public void OnHumanDied(HumanDiedEventArgs args)
    {
        Entity human = args.Human;
        if (SearchFamilyOfResident(human) is not { } family) return;
        if (IsChild(human)) Leave(family, human);
        else if (MarriageSystem.IsMarried(human)) Unlink(family, human);
        // Somebody who relocated is unlinked like the dead, but the family stays in the table,
        // even if it's empty now.
        if (args.Reason == HumanDiedEventArgs.DiedReason.Relocated) return;
        // Tests for references, not for life: this works because Unlink has just nulled the dead
        // partner. A widow's own reference is still set, so her family stays.
        if (family.Couple is { } couple && (couple.Resident1 != null || couple.Resident2 != null)) return;
        if (Array.Exists(family.Children ?? [], child => child != null && child.State != Child.STATE_GONE)) return;
        familyTable_.Remove(family.Id);
        Log.Info($"#{(int)family.Id} の家族が消滅");
    }

    private static void Leave(Family family, Entity human)
    {
        foreach (Child? child in family.Children ?? [])
        {
            // An empty slot yields null, which differs from the human, so it's skipped as well and
            // child can't be null below.
            if (child?.Entity != human) continue;
            child.Entity = null;
            child.State = Child.STATE_GONE;
            child.AgeGroup = Child.AGE_GROUP_NONE;
            return;
        }
    }

    private static void Unlink(Family family, Entity human)
    {
        if (family.Couple is { } couple)
        {
            if (couple.Resident1 == human) couple.Resident1 = null;
            else if (couple.Resident2 == human) couple.Resident2 = null;
        }
        // Children hold their own references to their parents, apart from the couple's, so these
        // must be cleared too.
        foreach (Child? child in family.Children ?? [])
        {
            if (child?.Father?.Entity == human) child.Father!.Entity = null;
            else if (child?.Mother?.Entity == human) child.Mother!.Entity = null;
        }
    }

    public override void SerializeExtra(OutputStream stream)
    {
        // DeserializeExtra must read in exactly this order: counter, count, pairs of id and
        // family, then the extra data of all families.
        StreamUtil.WriteInt(stream, createdFamiliesNum_);
        StreamUtil.WriteInt(stream, familyTable_.Count);
        foreach ((FamilyId id, Family family) in familyTable_)
        {
            id.Serialize(stream);
            StreamUtil.WriteObject(stream, family);
        }
        foreach (Family family in familyTable_.Values) family.SerializeExtra(stream);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        // Emptied before the version check, so a save without families leaves an empty table and
        // nothing is read from the stream.
        familyTable_ = [];
        if (!apdat_.SaveHolds(SavedSince)) return;
        createdFamiliesNum_ = StreamUtil.ReadInt(stream);
        for (int rest = EntityUtil.ReadCount(stream); rest > 0; rest--)
        {
            FamilyId id = StreamUtil.ReadInt(stream);
            familyTable_[id] = StreamUtil.ReadObject<Family>(stream)!;
        }
        // The extra data carries no ids. It's matched by order alone, which holds because the
        // table keeps the order in which families were inserted.
        foreach (Family family in familyTable_.Values) family.DeserializeExtra(stream);
    }

    /// <summary>
    /// Somebody without a family gives -1, an id that the counter, starting at 0, doesn't hand out,
    /// so the search finds null.
    /// </summary>
    private static int GetFamilyId(Entity resident) => resident.ai.bi.Get(BKI.FAMILY_ID, defaultValue: -1);
}
