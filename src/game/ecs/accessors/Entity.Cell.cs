namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly Stack<CellComponent> cellComponents_ = ComponentSpares.Of<CellComponent>();

    public CellComponent cell => cell_!;

    public bool hasCell => Holds(ComponentType.Cell);

    public Entity AddCell(int xi, int yi, Entity? parent = null)
    {
        CellComponent component = Take(cellComponents_);
        component.xi = xi;
        component.yi = yi;
        component.parent = parent;
        component.TakeList();
        return Add(ComponentType.Cell, component);
    }

    /// <summary>Moves the entity to another cell. Its parent and children stay as they are; callers pass the current ones.</summary>
    public Entity ChangeCell(int xi, int yi, Entity? parent, List<Entity> children)
    {
        cell.xi = xi;
        cell.yi = yi;
        return this;
    }
}
