/*
 * Attaches a town's id, area, hall, name, loss count and flag to an entity, with the list of chips
 * that make up its territory.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<TownComponent> townComponents_ = new();

    public TownComponent town => Get<TownComponent>(ComponentType.Town);

    public bool hasTown => Holds(ComponentType.Town);

    /// <summary>The rank isn't kept here: it's a parameter of the town.</summary>
    /// <param name="rank">Has no effect.</param>
    public Entity Addtown(
        int id, int xi, int yi, int width, int height, Entity townhall, List<Entity>? territoryChips, int rank, string name,
        int lossCount, int flag)
    {
        TownComponent component = townComponents_.Take();
        component.id = id;
        component.xi = xi;
        component.yi = yi;
        component.width = width;
        component.height = height;
        component.townhall = townhall;
        component.name = name;
        component.lossCount = lossCount;
        component.flag = flag;
        // Without a list, the territory starts as a new one holding just the town hall. A given
        // list is kept by reference and isn't checked for the hall, so the caller has to include
        // it.
        component.territoryChips = territoryChips ?? [townhall];
        return Add(ComponentType.Town, component);
    }
}
