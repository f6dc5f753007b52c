/*
 * Attaches the cell component, which holds an entity's cell coordinates and optional parent.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<CellComponent> cellComponents_ = ComponentSpares.Of<CellComponent>();

    /// <summary>
    /// Reads a field directly instead of going through Get. The ! checks nothing at run time, so a
    /// null field comes back as null.
    /// </summary>
    public CellComponent cell => cell_!;

    public bool hasCell => Holds(ComponentType.Cell);

    public Entity AddCell(int xi, int yi, Entity? parent = null)
    {
        CellComponent component = cellComponents_.Take();
        component.xi = xi;
        component.yi = yi;
        component.parent = parent;
        component.TakeList();
        return Add(ComponentType.Cell, component);
    }
}
