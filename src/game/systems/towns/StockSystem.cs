using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class StockSystem(World world) : BaseSystem(world), IInitSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g) { }

    /// <summary>Puts one stack onto another.</summary>
    public static void PushStock(Entity srcEntity, Entity? dstEntity)
    {
        if (dstEntity == null || !srcEntity.hasStock || !dstEntity.hasStock)
            return;
        dstEntity.stock.num += srcEntity.stock.num;
        srcEntity.Destroy();
    }

    /// <summary>Takes some off a stack: what <paramref name="clone"/> makes of them, or the stack itself when nothing would be left.</summary>
    public static Entity? PopStock(Entity? entity, int num, Func<int, Entity?> clone)
    {
        if (entity == null || !entity.hasStock)
            return null;
        entity.stock.num -= num;
        if (entity.stock.num > 0)
            return clone(num);
        if (entity.cell?.parent is { } parent)
            CellSystem.RemoveChild(parent, entity);
        return entity;
    }
}
