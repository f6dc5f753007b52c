/*
 * Attaches treasure state to an entity under ComponentType.Treasure.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<TreasureComponent> treasureComponents_ = new();

    public TreasureComponent treasure => Get<TreasureComponent>(ComponentType.Treasure);

    public bool hasTreasure => Holds(ComponentType.Treasure);

    public Entity AddTreasure(int dataId, bool isOpenable, Queue<TreasureData.TreasureResult>? resultQueue)
    {
        TreasureComponent component = treasureComponents_.Take();
        component.dataId = dataId;
        component.isOpenable = isOpenable;
        // Kept by reference, so taking a result from this queue also takes it from the caller's.
        // Null stays null here, with no empty queue in its place.
        component.resultQueue = resultQueue;
        return Add(ComponentType.Treasure, component);
    }
}
