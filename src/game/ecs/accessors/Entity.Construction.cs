/*
 * Attaches the data of a running construction to an entity and removes it again. AddConstruction
 * fills a component from the shared spares with the map chip, the frames, the picture values and
 * the parent cell, and RemoveConstruction names the same spares when it detaches it.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ConstructionComponent> constructionComponents_ = new();

    public ConstructionComponent construction => Get<ConstructionComponent>(ComponentType.Construction);

    public bool hasConstruction => Holds(ComponentType.Construction);

    /// <summary>
    /// Both lists are kept by reference, and null stays null instead of becoming an empty list.
    /// Most arguments are ints in a long row, so swapped ones still compile; check the order at
    /// each call.
    /// </summary>
    public Entity AddConstruction(
        int mapChipDataId, int dir, List<Vector2D<int>>? range, List<int>? oldMapChipDataIds, int passingFrame, int endFrame,
        int sebId, int sebRes, int sebFrame, int sebLayer, int overrideUnitWidht, int overrideUnitHeight, int workerId,
        int parentXi, int parentYi)
    {
        ConstructionComponent component = constructionComponents_.Take();
        component.mapChipDataId = mapChipDataId;
        component.dir = dir;
        component.range = range;
        component.oldMapChipDataIds = oldMapChipDataIds;
        component.passingFrame = passingFrame;
        component.endFrame = endFrame;
        component.sebId = sebId;
        component.sebRes = sebRes;
        component.sebFrame = sebFrame;
        component.sebLayer = sebLayer;
        component.overrideUnitWidth = overrideUnitWidht;
        component.overrideUnitHeight = overrideUnitHeight;
        component.workerId = workerId;
        component.parentXi = parentXi;
        component.parentYi = parentYi;
        return Add(ComponentType.Construction, component);
    }

    public Entity RemoveConstruction() => Remove(ComponentType.Construction, constructionComponents_);
}
