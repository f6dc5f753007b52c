namespace lumet.tarn.ecs;

public delegate void SystemEventHandler(BaseSystem system);

/// <summary>Keeps a world's systems in the order of registration: the order in which they run, save and load.</summary>
public sealed partial class SystemManager
{
    public event SystemEventHandler? OnSystemEnabled;
    public event SystemEventHandler? OnSystemDisabled;

    private readonly World world_;
    private readonly List<BaseSystem> systems_ = [];
    private readonly List<IInitSystem> initSystems_ = [];
    private readonly List<IUpdateSystem> updateSystems_ = [];
    private readonly List<ILateUpdateSystem> lateUpdateSystems_ = [];
    private readonly List<IPausable> pausableSystems_ = [];
    private readonly Dictionary<Type, BaseSystem> systemDictionary_ = [];
    private readonly List<string> systemNames_ = [];

    public SystemManager(World world) => world_ = world;

    public bool isPause { get; private set; }

    public int Count => systems_.Count;

    public void Add(BaseSystem system)
    {
        ArgumentNullException.ThrowIfNull(system);
        systemDictionary_.Add(system.GetType(), system);
        systems_.Add(system);
        AddTo(initSystems_, system);
        AddTo(updateSystems_, system);
        AddTo(lateUpdateSystems_, system);
        AddToDrawing(system);
        AddTo(pausableSystems_, system);
        systemNames_.Add(system.GetType().Name);
    }

    public void AddSystems(BaseSystem[] systems)
    {
        foreach (BaseSystem system in systems) Add(system);
    }

    public void Init(World world)
    {
        foreach (IInitSystem system in initSystems_) system.Init(world);
        isPause = false;
    }

    /// <summary>A system added during the pass still runs in it. Each system decides itself whether it runs.</summary>
    public void Update(int frameCount)
    {
        for (int i = 0; i < updateSystems_.Count; i++)
        {
            IUpdateSystem system = updateSystems_[i];
            if (system.NeedsUpdate(frameCount)) system.Update(frameCount);
        }
    }

    public void LateUpdate()
    {
        for (int i = 0; i < lateUpdateSystems_.Count; i++)
        {
            ILateUpdateSystem system = lateUpdateSystems_[i];
            if (system.NeedsLateUpdate()) system.LateUpdate();
        }
    }

    public void EnableSystem<T>() where T : BaseSystem => EnableSystem(typeof(T));

    public void DisableSystem<T>() where T : BaseSystem => DisableSystem(typeof(T));

    /// <summary>Raises <see cref="OnSystemEnabled"/> also when the system was enabled before. Classes without a system are skipped.</summary>
    public void EnableSystem(params ReadOnlySpan<Type> systemTypes)
    {
        foreach (Type type in systemTypes)
        {
            if (!systemDictionary_.TryGetValue(type, out BaseSystem? system)) continue;
            system.enabled = true;
            OnSystemEnabled?.Invoke(system);
        }
    }

    public void DisableSystem(params ReadOnlySpan<Type> systemTypes)
    {
        foreach (Type type in systemTypes)
        {
            if (!systemDictionary_.TryGetValue(type, out BaseSystem? system)) continue;
            system.enabled = false;
            OnSystemDisabled?.Invoke(system);
        }
    }

    /// <summary>
    /// The system of exactly this class, null when the world has none. Declared as never null, as callers usually
    /// ask for a system that their world has.
    /// </summary>
    public T GetSystem<T>() where T : class => (GetSystem(typeof(T)) as T)!;

    public BaseSystem? GetSystem(Type systemType) => systemDictionary_.GetValueOrDefault(systemType);

    public void PauseSystems(bool pauseStatus)
    {
        isPause = pauseStatus;
        foreach (IPausable system in pausableSystems_) system.Pause(pauseStatus);
        if (!pauseStatus) return;
        foreach (BaseSystem system in systems_) system.OnPause();
    }

    public void RemoveAllSystems()
    {
        foreach (BaseSystem system in systems_.ToArray()) DisableSystem(system.GetType());
        Drop();
    }

    /// <summary>Drops the systems without disabling them, and all listeners.</summary>
    internal void Clear()
    {
        Drop();
        OnSystemEnabled = null;
        OnSystemDisabled = null;
        isPause = false;
    }

    private void Drop()
    {
        systems_.Clear();
        initSystems_.Clear();
        updateSystems_.Clear();
        lateUpdateSystems_.Clear();
        ClearDrawing();
        pausableSystems_.Clear();
        systemDictionary_.Clear();
        systemNames_.Clear();
    }

    internal void OnBeforeWorldSerialize()
    {
        foreach (BaseSystem system in systems_) system.OnBeforeWorldSerialize();
    }

    /// <summary>No count and no names are written: the reader builds the same list of systems.</summary>
    public void Serialize(OutputStream stream)
    {
        foreach (BaseSystem system in systems_)
        {
            system.OnBeforeSerialize();
            system.Serialize(stream);
            system.SerializeExtra(stream);
        }
    }

    public void Deserialize(InputStream stream)
    {
        AddSystems(Systems.CreateSystems(world_));
        foreach (BaseSystem system in systems_)
        {
            if (!AppData.GetInstance().SaveHolds(system.since)) continue;
            system.Deserialize(stream);
            system.DeserializeExtra(stream);
            system.OnDeserialized();
        }
    }

    private static void AddTo<T>(List<T> list, BaseSystem system) where T : class
    {
        if (system is T capable) list.Add(capable);
    }

    // Offered, but not used by this game.

    public BaseSystem? GetSystem(int index) => (uint)index < (uint)systems_.Count ? systems_[index] : null;

    public int IndexOf(ISystem system) => system is BaseSystem known ? systems_.IndexOf(known) : -1;

    public string GetSystemName(ISystem system) => systemNames_[IndexOf(system)];
}
