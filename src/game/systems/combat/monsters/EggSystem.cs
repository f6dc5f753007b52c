namespace ecs;

/// <summary>Eggs in the warehouses, and what comes out of them. Menus decide when an egg is hatched.</summary>
public sealed partial class EggSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    private const int EventOfEgg = 76;

    private static readonly int border_ = Graphics.GetColorOfRGB(185, 144, 15);
    private static readonly int fill_ = Graphics.GetColorOfRGB(244, 196, 41);

    private Subset eggs_ = null!;

    public void Init(World world)
    {
        eggs_ = world.GetSubSet(ComponentType.Egg);
        world.AddEventHandler<Entity>(EventType.DropEgg, OnDropEgg);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public void OnDropEgg(Entity egg) => apdat_.ExecEvent(EventOfEgg);

    /// <summary>When the player takes away a basket, or the house around it, the egg in it stays: people fetch it, and it can grow elsewhere.</summary>
    private static void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        if (byAttack) return;
        foreach (Entity chip in chips)
            foreach (Entity egg in CellSystem.SearchAllChildren(chip, child => child is { isDestroyed: false, hasEgg: true, egg.isGrowing: true }))
            {
                CellSystem.RemoveChild(egg.cell.parent, egg);
                egg.egg.hatchTimeMillis = 0;
                WarehouseSystem.Drop(egg);
                // It waits, however long the stores are full.
                egg.gatherable.lifeFrame = int.MaxValue;
            }
    }

    public IEnumerable<Entity> SearchEggsInWarehouse(Entity town) => world_.GetSystem<WarehouseSystem>()
        .SearchWarehousesHasStock(town, parameter.Param.Egg).SelectMany(warehouse => warehouse.cell.children).Where(child => child.hasEgg);

    public int CountEggsInWarehouse(Entity town) => world_.GetSystem<WarehouseSystem>().CountEggs(town);

    public Entity? PopEggFromWarehouse(Entity warehouse, Entity egg) => WarehouseSystem.PopEggFromWarehouse(warehouse, egg);

    public bool NeedsDrawDynamic() => enabled_;

    /// <summary>Writes above each growing egg how long it still takes to hatch.</summary>
    public void DrawDynamic(Graphics g)
    {
        foreach (Entity e in eggs_)
        {
            if (!e.egg.isGrowing || !e.hasPosition) continue;
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            if (!apdat_.IsInOffscreen(pos.x - 20, pos.y, 40, 12)) continue;
            Lib.FillBox2(g, pos.x - 20, pos.y - 7, 40, 12, border_, fill_);
            apdat_.resCom.DrawNum(
                g, Lib.TimeToString((int)e.egg.remainingHatchTimeSeconds), pos.x + 3, pos.y - 5, ResCom.DigitsClock, Graphics.ANCHOR_CENTER);
        }
    }
}
