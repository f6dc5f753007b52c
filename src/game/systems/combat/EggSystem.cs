/*
 * Treats warehouses as holding no eggs and hatches none; the search, the count and the removal
 * agree on that.
 */
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class EggSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public static bool CanMonsterMaxLevelUp(Entity egg, Entity monster) => false;

    public static int LotBornMonster(Entity egg) => 0;

    /// <summary>
    /// Reports failure and leaves the egg in place, even when destroyEgg is true.
    /// </summary>
    public bool Hatch(Entity egg, bool destroyEgg) => false;

    public IEnumerable<Entity> SearchEggsInWarehouse(Entity town) => [];

    public int CountEggsInWarehouse(Entity town) => 0;

    /// <summary>
    /// Takes nothing out of the warehouse, so callers must handle null even for an egg they hold.
    /// </summary>
    public Entity? PopEggFromWarehouse(Entity warehouse, Entity egg) => null;
}
