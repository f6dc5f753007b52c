namespace lumet.tarn.ecs;

/// <summary>Who listens to one entity: nearly nobody, so others don't carry the room for it.</summary>
internal sealed class EntityListeners
{
    public ComponentAddedEvent? Added;
    public ComponentRemovedEvent? Removed;
    public ComponentChangedEvent? Changed;
}
