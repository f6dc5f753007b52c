/*
 * Marks an entity as an ally: AddAlly attaches a component without setting anything on it, so what
 * counts here is its presence, which hasAlly tests.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<AllyComponent> allyComponents_ = new();

    public bool hasAlly => Holds(ComponentType.Ally);

    public Entity AddAlly()
    {
        AllyComponent component = allyComponents_.Take();
        return Add(ComponentType.Ally, component);
    }

    // Offered, but not used by this game.

    public AllyComponent ally => Get<AllyComponent>(ComponentType.Ally);
}
