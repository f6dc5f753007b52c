namespace ecs;

/// <summary>A friend's character staying in the realm.</summary>
[ComponentKind(ComponentType.OwnerPlayer)]
public sealed class OwnerPlayerComponent : IComponent
{
    public string? friendId;
    public string? name;
    /// <summary>How many updates the character still stays.</summary>
    public int stayLife;
    /// <summary>The levels of the character's equipment, by slot.</summary>
    public int[] equipLevels = null!;

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteString(stream, friendId);
        StreamUtil.WriteString(stream, name);
        StreamUtil.WriteInt(stream, stayLife);
        StreamUtil.WriteInt(stream, equipLevels.Length);
        foreach (int level in equipLevels) StreamUtil.WriteInt(stream, level);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        friendId = StreamUtil.ReadString(stream);
        name = StreamUtil.ReadString(stream);
        stayLife = StreamUtil.ReadInt(stream);
        equipLevels = new int[EntityUtil.ReadCount(stream)];
        for (int i = 0; i < equipLevels.Length; i++) equipLevels[i] = StreamUtil.ReadInt(stream);
    }
}
