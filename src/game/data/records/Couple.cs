namespace model.resident;

/// <summary>Two residents who like each other.</summary>
public sealed class Couple : ISerializable
{
    public const int FRIENDLY_RATE_SCALE = 10;

    private const int Man_ = 0;
    private const int Woman_ = 1;

    public CoupleId Id;
    public Entity? Resident1;
    public Entity? Resident2;
    public int FriendlyValue;

    /// <summary>How much the two like each other, in percent.</summary>
    public int FriendlyRate => FriendlyValue / FRIENDLY_RATE_SCALE;

    /// <summary>When the first resident has died, this and <see cref="Woman"/> both answer the second.</summary>
    public Entity? Man => IsFirst(Man_) ? Resident1 : Resident2;

    public Entity? Woman => IsFirst(Woman_) ? Resident1 : Resident2;

    private bool IsFirst(int gender) => Resident1.IsAlive() && Resident1.human.gender == gender;

    public void Serialize(OutputStream stream)
    {
        Id.Serialize(stream);
        EntityUtil.SerializeEntityRef(stream, Resident1);
        EntityUtil.SerializeEntityRef(stream, Resident2);
        StreamUtil.WriteInt(stream, FriendlyValue);
    }

    public void Deserialize(InputStream stream)
    {
        Id.Deserialize(stream);
        Resident1 = EntityUtil.DeserializeEntityRef(stream);
        Resident2 = EntityUtil.DeserializeEntityRef(stream);
        FriendlyValue = StreamUtil.ReadInt(stream);
    }
}
