namespace ecs;

/// <summary>The game's entity manager: knows map chips, repairs them before a save and tells the world of every destroyed entity.</summary>
public sealed class MyEntityManager : EntityManager
{
    public MyEntityManager(int componentTypesCount, World world) : base(componentTypesCount, world) { }

    protected override Entity? Create(int type, long id) =>
        base.Create(type, id) ?? (type == MyEntityType.MapChip ? new MapChip(id, world) : null);

    protected override void OnEntityDestroyed(Entity e) =>
        world.Send(EventType.EntityDestroyed, new EntityDestroyedEventArgs(e));

    /// <summary>Destroys map chips that have lost their map-chip component, and takes them off the chips that they stand on.</summary>
    protected override void OnBeforeSerialize()
    {
        var invalid = new List<Entity>();
        int children = 0;
        foreach (Entity entity in serializationEntities)
        {
            if (entity.type != MyEntityType.MapChip) continue;
            if (!entity.hasMapChip) invalid.Add(entity);
            else if (entity.cell is { children: { } list })
                children += list.RemoveAll(child => child is { type: MyEntityType.MapChip, hasMapChip: false });
        }
        foreach (Entity entity in invalid) entity.Destroy();
        if (invalid.Count + children > 0) Log.Println($"Before the save {invalid.Count} broken buildings were removed, and {children} from their cells.");
    }
}
