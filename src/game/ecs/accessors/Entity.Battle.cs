/*
 * Puts an entity into battle and takes it out again, with the component passing between the entity
 * and the shared spares.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<BattleComponent> battleComponents_ = new();

    public BattleComponent battle => Get<BattleComponent>(ComponentType.Battle);

    public bool hasbattle => Holds(ComponentType.Battle);

    /// <summary>
    /// A collection passed in is used itself, not copied. For null, the component's own collection
    /// is emptied, or created if there is none, so both are non-null afterwards.
    /// </summary>
    public Entity AddBattle(Queue<Entity>? opponents, EntitySet? allOpponents)
    {
        BattleComponent component = battleComponents_.Take();
        if (opponents != null) component.opponentQueue = opponents;
        else (component.opponentQueue ??= new Queue<Entity>()).Clear();
        if (allOpponents != null) component.opponents = allOpponents;
        else (component.opponents ??= new EntitySet()).Clear();
        return Add(ComponentType.Battle, component);
    }

    public Entity RemoveBattle() => Remove(ComponentType.Battle, battleComponents_);
}
