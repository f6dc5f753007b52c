/*
 * Attaches the map's sizes, steps, chip grid, areas and modify states to an entity, all stored as
 * given under ComponentType.Map.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<MapComponent> mapComponents_ = new();

    public MapComponent map => Get<MapComponent>(ComponentType.Map);

    public Entity AddMap(
        int width, int height, int sizeW, int sizeH, int stepX, int stepZ, int areaWidth, int areaHeight, Entity?[][] mapChips,
        Entity?[][]? areas, ModifyState[] modifyStates)
    {
        MapComponent component = mapComponents_.Take();
        component.width = width;
        component.height = height;
        component.sizeW = sizeW;
        component.sizeH = sizeH;
        component.stepX = stepX;
        component.stepZ = stepZ;
        component.areaWidth = areaWidth;
        component.areaHeight = areaHeight;
        // The grids and the states are kept by reference, so the caller and the component work on
        // the same arrays. Only areas may be null.
        component.mapChips = mapChips;
        component.areas = areas;
        component.modifyStates = modifyStates;
        return Add(ComponentType.Map, component);
    }
}
