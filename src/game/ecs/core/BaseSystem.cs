namespace lumet.tarn.ecs;

/// <summary>
/// Base of all systems: the behaviour of a world. A system starts disabled; <c>Systems</c>, which creates it, may enable it at once.
/// It takes part in each pass, such as updating or drawing, whose interface it implements.
/// </summary>
[NotSerialized]
public abstract partial class BaseSystem : ISystem
{
    protected readonly World world_;
    protected bool enabled_;

    protected BaseSystem(World world) => world_ = world;

    public bool enabled
    {
        get => enabled_;
        set
        {
            if (value == enabled_) return;
            enabled_ = value;
            if (value) OnEnabled();
            else OnDisabled();
        }
    }

    public virtual void OnEnabled() { }

    public virtual void OnDisabled() { }

    /// <summary>The world was paused; called also for disabled systems.</summary>
    public virtual void OnPause() { }

    /// <summary>The first version whose saves hold this system. With older saves the system begins without any data of its own.</summary>
    public virtual int since => 0;

    public virtual void Serialize(OutputStream stream) { }

    public virtual void Deserialize(InputStream stream) { }

    public virtual void SerializeExtra(OutputStream stream) { }

    public virtual void DeserializeExtra(InputStream stream) { }

    /// <summary>Before any part of the world is saved: the last moment to create or destroy entities.</summary>
    public virtual void OnBeforeWorldSerialize() { }

    public virtual void OnBeforeSerialize() { }

    public virtual void OnDeserialized() { }
}
