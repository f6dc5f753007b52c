/*
 * Attaches the block component, which ties a list of entities to a town id.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<BlockComponent> blockComponents_ = new();

    public BlockComponent block => Get<BlockComponent>(ComponentType.Block);

    /// <summary>
    /// A list passed in is shared with the caller, so later changes show on both sides; null gives
    /// a new empty list.
    /// </summary>
    public Entity AddBlock(int townId, List<Entity>? entities)
    {
        BlockComponent component = blockComponents_.Take();
        component.townId = townId;
        component.entities = entities ?? [];
        return Add(ComponentType.Block, component);
    }

    // Offered, but not used by this game.

    public bool hasBlock => Holds(ComponentType.Block);
}
