namespace lumet.tarn.ecs;

/// <summary>Who listens to one entity.</summary>
internal sealed class EntityListeners
{
    public ComponentAddedEvent? Added;
    public ComponentRemovedEvent? Removed;
    public ComponentChangedEvent? Changed;
}
