namespace ecs;

/// <summary>Merges and splits stacks of like things, and writes their number on them.</summary>
public sealed class StockSystem(World world) : BaseSystem(world), IInitSystem, IDynamicDrawSystem
{
    [NotSerialized] private Subset subset_ = null!;

    public void Init(World world) => subset_ = world.GetSubSet(ComponentType.Stock);

    /// <summary>Puts one stack onto another.</summary>
    public static void PushStock(Entity srcEntity, Entity? dstEntity)
    {
        if (dstEntity == null || !srcEntity.hasStock || !dstEntity.hasStock) return;
        dstEntity.stock.num += srcEntity.stock.num;
        srcEntity.Destroy();
    }

    /// <summary>
    /// Takes some pieces off a stack. They come back as a new stack, which <paramref name="clone"/> makes. If nothing would be left, the old stack itself comes
    /// back.
    /// </summary>
    public static Entity? PopStock(Entity? entity, int num, Func<int, Entity?> clone)
    {
        if (entity == null || !entity.hasStock) return null;
        entity.stock.num -= num;
        if (entity.stock.num > 0) return clone(num);
        if (entity.cell?.parent is { } parent) CellSystem.RemoveChild(parent, entity);
        return entity;
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity entity in subset_.Span)
        {
            StockComponent stock = entity.stock;
            if (stock.num < 2 || entity.hasInvisible || !entity.hasPosition) continue;
            Pos pos = AppData.ToScreenPos(world_, entity.position, offsetsByCamera: true);
            int x = pos.x + ((stock.anchor & Graphics.ANCHOR_LEFT) != 0 ? -11 : (stock.anchor & Graphics.ANCHOR_RIGHT) != 0 ? 11 : 0);
            int y = pos.y + ((stock.anchor & Graphics.ANCHOR_TOP) != 0 ? -10 : (stock.anchor & Graphics.ANCHOR_BOTTOM) != 0 ? 10 : 0);
            if (MapSigns.IsLookedAt(x, y) && apdat_.IsInOffscreen(x, y, 20, 10))
                apdat_.resCom.DrawNum(g, stock.num, x, y, ResCom.DigitsSmall, stock.anchor);
        }
    }
}
