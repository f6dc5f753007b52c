namespace ecs;

/// <summary>Something that a person can pick up and carry.</summary>
[ComponentKind(ComponentType.Gatherable)]
public sealed class GatherableComponent : IComponent
{
    /// <summary>How long something lies about before it vanishes, in frames.</summary>
    public const int LifeFrames = Define.DROP_LIFE_TIME_SECOND * Define.UPDATES_PER_SECOND;

    private const int TownSince = 169;

    /// <summary>Who reserved or carries it.</summary>
    public Entity? carrier;
    /// <summary>Frames until it vanishes.</summary>
    public int lifeFrame;
    [NotSerialized] public Entity? town;

    public bool isFree => carrier.IsNullOrDestroyed();

    public bool isBusy => !isFree;

    /// <summary>Reserves the thing for a person. False when somebody who still lives has reserved it already.</summary>
    public bool Reserve(Entity e)
    {
        if (isBusy) return false;
        carrier = e;
        return true;
    }

    public void Cancel(Entity? e)
    {
        if (e.IsNullOrDestroyed() || e == carrier) carrier = null;
    }

    public override void Serialize(OutputStream stream)
    {
        EntityUtil.SerializeEntityRef(stream, carrier);
        StreamUtil.WriteInt(stream, lifeFrame);
    }

    public override void Deserialize(InputStream stream)
    {
        carrier = EntityUtil.DeserializeEntityRef(stream);
        lifeFrame = StreamUtil.ReadInt(stream);
    }

    public override void SerializeExtra(OutputStream stream) => EntityUtil.SerializeEntityRef(stream, town);

    public override void DeserializeExtra(InputStream stream)
    {
        if (AppData.GetInstance().SaveHolds(TownSince)) town = EntityUtil.DeserializeEntityRef(stream);
    }
}
