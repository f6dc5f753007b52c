namespace lumet.tarn.ecs;

/// <summary>Base of all components: plain data that writes and reads itself; behaviour lives in systems.</summary>
public abstract class IComponent
{
    public virtual void Serialize(OutputStream stream) { }

    public virtual void Deserialize(InputStream stream) { }

    /// <summary>Further data, written right after <see cref="Serialize"/>.</summary>
    public virtual void SerializeExtra(OutputStream stream) { }

    public virtual void DeserializeExtra(InputStream stream) { }

    /// <summary>Called just before the component is written as part of its entity.</summary>
    public virtual void OnBeforeSerialize() { }

    /// <summary>Called once the whole world has been read, when every reference resolves.</summary>
    public virtual void OnDeserialized() { }
}
