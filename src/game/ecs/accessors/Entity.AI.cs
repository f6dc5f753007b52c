/*
 * Gives an entity its AI component: AddAI takes one from the shared spares, fills it and attaches
 * it, after which ai reads it and hasAI tests for it.
 */
using lumet.tarn.ai;

namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<AIComponent> AIComponents_ = new();

    public AIComponent ai => Get<AIComponent>(ComponentType.AI);

    public bool hasAI => Holds(ComponentType.AI);

    /// <summary>
    /// Missing scripts and blackboards are replaced by new empty ones, but a missing path stays
    /// null, so readers must check it.
    /// </summary>
    public Entity AddAI(int state, List<int[]>? scripts = null, BlackboardInt? bi = null, BlackboardLong? bl = null, Queue<Vector2D<int>>? path = null)
    {
        AIComponent component = AIComponents_.Take();
        component.state = state;
        component.path = path;
        component.scripts = scripts ?? [];
        component.bi = bi ?? new BlackboardInt();
        component.bl = bl ?? new BlackboardLong();
        return Add(ComponentType.AI, component);
    }
}
