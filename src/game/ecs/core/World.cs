namespace lumet.tarn.ecs;

/// <summary>
/// One simulation: entities, the systems that act on them and the events between them.
/// Its name, one of those in <see cref="Systems"/>, decides which systems it has.
/// </summary>
public sealed partial class World
{
    private readonly EntityManager entityManager_;
    private readonly SystemManager systemManager_;
    private readonly EventManager eventManager_ = new();
    private Entity? camera_;
    private Entity? realmEntity_;
    private MapComponent? map_;

    /// <summary>The entities to draw in this frame; the culling system refills it in every late update.</summary>
    public readonly EntitySet visibleEntities_ = new();
    public int lastDrawCounts_;

    /// <summary>A world of the game, with all its kinds of component and entity.</summary>
    public World(string name) : this(name, ComponentType.Counts, (count, world) => new MyEntityManager(count, world)) { }

    public World(string name, int componentTypesCount, Func<int, World, EntityManager> entityManager)
    {
        Name = name;
        entityManager_ = entityManager(componentTypesCount, this);
        systemManager_ = new SystemManager(this);
    }

    public string Name { get; }

    /// <summary>While false, the world is neither updated nor drawn, as another one runs.</summary>
    public bool Active { get; set; } = true;

    /// <summary>Whether the world was read from a save.</summary>
    public bool isLoaded { get; private set; }

    public EntityManager entityManager => entityManager_;

    public SystemManager systemManager => systemManager_;

    public EventManager eventManager => eventManager_;

    /// <summary>The world's one camera, realm and map: each lives as long as the world, null only before it is made.</summary>
    public Entity camera => camera_ ??= GetSubSet(Filter.And(ComponentType.Position, ComponentType.Camera)).entity!;

    /// <inheritdoc cref="camera"/>
    public Entity realmEntity => realmEntity_ ??= GetSubSet(ComponentType.Realm).entity!;

    /// <inheritdoc cref="camera"/>
    public MapComponent map => map_ ??= GetSubSet(ComponentType.Map).entity?.map!;

    /// <summary>Call this after the systems and the first entities have been added.</summary>
    public void Init()
    {
        if (systemManager_.Count == 0)
            Log.Println("[LumetEntity] World.Init: システムがありません。システムを追加する場合は、World.Init を呼び出す前に追加してください。");
        systemManager_.Init(this);
    }

    public void Update(int frameCount)
    {
        if (!Active) return;
        ComponentSpares.Free();
        entityManager_.FreeMarks();
        systemManager_.Update(frameCount);
    }

    public void LateUpdate()
    {
        if (!Active) return;
        systemManager_.LateUpdate();
        lastDrawCounts_ = visibleEntities_.Count;
    }

    public void Destroy()
    {
        visibleEntities_.Clear();
        entityManager_.DestroyAllEntities();
        systemManager_.RemoveAllSystems();
        eventManager_.RemoveAllEventHandlers();
    }

    public World AddSystem(BaseSystem system)
    {
        systemManager_.Add(system);
        return this;
    }

    public World AddSystems(BaseSystem[] systems)
    {
        systemManager_.AddSystems(systems);
        return this;
    }

    /// <inheritdoc cref="SystemManager.GetSystem{T}()"/>
    public T GetSystem<T>() where T : class => systemManager_.GetSystem<T>();

    public void EnableSystem<T>() where T : BaseSystem => systemManager_.EnableSystem<T>();

    public void DisableSystem<T>() where T : BaseSystem => systemManager_.DisableSystem<T>();

    public Entity CreateEntity(int type, bool isDraft) => entityManager_.CreateEntity(type, isDraft);

    public void DestroyEntity(long id) => entityManager_.DestroyEntity(id);

    public void DestroyEntities(IEnumerable<Entity?> entities, Entity? exclude = null) =>
        entityManager_.DestroyEntities(entities, exclude);

    public Entity? GetEntity(long id) => entityManager_.GetEntity(id);

    public bool IsNullOrDestroyed(long id) => entityManager_.IsNullOrDestroyed(id);

    public Subset GetSubSet(IFilter filter) => entityManager_.GetSubSet(filter);

    public Subset GetSubSet(int componentType) => entityManager_.GetSubSet(componentType);

    public void AddEventHandler<T>(int eventType, EventHandler<T> handler) => eventManager_.AddEventHandler(eventType, handler);

    public void AddEventHandler<T1, T2>(int eventType, EventHandler<T1, T2> handler) =>
        eventManager_.AddEventHandler(eventType, handler);

    public void RemoveEventHandler<T>(int eventType, EventHandler<T> handler) => eventManager_.RemoveEventHandler(eventType, handler);

    public void RemoveEventHandler<T1, T2>(int eventType, EventHandler<T1, T2> handler) =>
        eventManager_.RemoveEventHandler(eventType, handler);

    public void Send<T>(int eventType, T e) => eventManager_.Send(eventType, e);

    public void Send<T1, T2>(int eventType, T1 e1, T2 e2) => eventManager_.Send(eventType, e1, e2);

    public void Serialize(OutputStream stream)
    {
        entityManager_.Serialize(stream);
        systemManager_.Serialize(stream);
    }

    /// <summary>
    /// Reads a saved world in place of whatever this one holds. A read that fails leaves it empty,
    /// so that the backup can be read next. Run <see cref="Init"/> afterwards.
    /// </summary>
    public void Deserialize(InputStream stream)
    {
        Clear();
        try
        {
            entityManager_.Deserialize(stream);
            systemManager_.Deserialize(stream);
            isLoaded = true;
        }
        catch
        {
            Clear();
            throw;
        }
    }

    /// <summary>
    /// Makes the world as new, for the next game. Unlike <see cref="Destroy"/> nobody hears of it:
    /// after a failed read the systems are in no state to answer.
    /// </summary>
    public void Clear()
    {
        eventManager_.RemoveAllEventHandlers();
        visibleEntities_.Clear();
        entityManager_.Clear();
        systemManager_.Clear();
        camera_ = null;
        realmEntity_ = null;
        map_ = null;
        isLoaded = false;
    }

    // Offered, but not used by this game.

    public void DestroyEntity(Entity entity) => entity.Destroy();
}
