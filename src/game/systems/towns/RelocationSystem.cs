namespace ecs;

/// <summary>
/// Keeps the residents who wait in the relocation shop to be settled in another town. They are out of the world, so they are
/// saved here.
/// </summary>
public sealed class RelocationSystem(World world) : BaseSystem(world)
{
    [NotSerialized] private List<Entity> relocators_ = [];

    public IReadOnlyList<Entity> relocators => relocators_;

    public int relocatorsCount => relocators_.Count;

    public int RelocationShopMaxCapacity =>
        Define.RELOCATION_SHOP_MAX_CAPACITY + apdat_.save.ints![AppData.SAVEI_RELOCATION_SHOP_EXPANDED_CAPACITY];

    public bool CanExpandRelocationShopMaxCapacity =>
        apdat_.save.ints![AppData.SAVEI_RELOCATION_SHOP_EXPANSION_COUNT] < Define.RELOCATION_SHOP_MAX_NUM_OF_EXPANSION;

    public bool ExpandRelocationShopMaxCapacity()
    {
        if (!CanExpandRelocationShopMaxCapacity) return false;
        apdat_.save.ints![AppData.SAVEI_RELOCATION_SHOP_EXPANSION_COUNT]++;
        apdat_.save.ints[AppData.SAVEI_RELOCATION_SHOP_EXPANDED_CAPACITY] += Define.RELOCATION_SHOP_ADDITIONAL_NUM_PER_EXPANSION;
        return true;
    }

    /// <param name="human">A copy that belongs to no world, like all residents in the shop.</param>
    public void AddRelocator(Entity human)
    {
        if (!relocators_.Contains(human)) relocators_.Add(human);
    }

    /// <summary>Somebody leaves the shop to live in a town.</summary>
    public Entity MoveToTown(Entity relocator, Entity town)
    {
        Entity resident = relocator.Clone(world_, isDraft: false);
        RemoveRelocator(relocator);
        relocator.Destroy();
        TownSystem.AttachResident(world_, town, resident);
        return resident;
    }

    public bool RemoveRelocator(Entity human) => relocators_.Remove(human);

    public override void Serialize(OutputStream stream) => EntityUtil.WriteDrafts(stream, relocators_);

    public override void Deserialize(InputStream stream) => relocators_ = EntityUtil.ReadDrafts(stream, world_);
}
