/*
 * Attaches a place in a queue to an entity and takes it off again through the same static spares.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<QueueComponent> queueComponents_ = new();

    public QueueComponent queue => Get<QueueComponent>(ComponentType.Queue);

    public bool hasQueue => Holds(ComponentType.Queue);

    public Entity AddQueue(int qId, int qType, int qXi, int qYi, int qWait)
    {
        QueueComponent component = queueComponents_.Take();
        component.queueModelId_ = qId;
        component.queueType_ = qType;
        component.queueXi_ = qXi;
        component.queueYi_ = qYi;
        component.queueWiatFrame_ = qWait;
        // This and the two fields below aren't parameters: a component always starts as not
        // queueing, with -1 for direction and index.
        component.queueing_ = false;
        component.queueDirection_ = -1;
        component.queueIndex_ = -1;
        return Add(ComponentType.Queue, component);
    }

    public Entity RemoveQueue() => Remove(ComponentType.Queue, queueComponents_);
}
