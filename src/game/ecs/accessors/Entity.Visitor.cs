/*
 * Attaches a visitor component to an entity, filling one from the shared spares before Add gets
 * it.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<VisitorComponent> visitorComponents_ = new();

    public VisitorComponent visitor => Get<VisitorComponent>(ComponentType.Visitor);

    public bool hasVisitor => Holds(ComponentType.Visitor);

    public Entity AddVisitor(int id, int flag, List<Entity>? signboardRoute)
    {
        VisitorComponent component = visitorComponents_.Take();
        component.id = id;
        component.flag = flag;
        // Null becomes a new empty list; a given list is kept by reference, not copied.
        component.signboardRoute = signboardRoute ?? [];
        return Add(ComponentType.Visitor, component);
    }
}
