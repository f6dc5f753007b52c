using data;
using lumet.tarn.ecs;

namespace ecs;

public sealed partial class ItemSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world) { }

    public int AddItem(Entity? town, ItemData itemData, int num) => num;

    public bool SubItem(Entity? town, ItemData itemData, int num) => false;

    public bool CheckItem(Entity? town, ItemData itemData, int num) => num <= 0;

    public bool HasItem(Entity? town, ItemData itemData) => false;

    public int GetItemStock(Entity? town, ItemData itemData) => 0;

    public Entity? PopItemFromWarehouse(Entity warehouse, ItemData itemData, int num) => null;

    public Entity? PopItemFromWarehouse(Entity warehouse, Predicate<ItemData> predicate, int num) => null;

    public IEnumerable<ItemData> EnumerateItemData(Entity warehouse) => [];
}
