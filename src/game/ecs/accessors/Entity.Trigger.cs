/*
 * Attaches a trigger to an entity and takes it off again; the entity it depends on may be null,
 * and the number of staying entities is whatever the caller passes, not counted here.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<TriggerComponent> triggerComponents_ = new();

    public TriggerComponent trigger => Get<TriggerComponent>(ComponentType.Trigger);

    public bool hasTrigger => Holds(ComponentType.Trigger);

    public Entity AddTrigger(Entity? dependencyEntity, int stayingEntitiesNum)
    {
        TriggerComponent component = triggerComponents_.Take();
        component.dependencyEntity = dependencyEntity;
        component.stayingEntitiesNum = stayingEntitiesNum;
        return Add(ComponentType.Trigger, component);
    }

    public Entity RemoveTrigger() => Remove(ComponentType.Trigger, triggerComponents_);
}
