namespace ecs;

/// <summary>Which row of the map-chip table an entity is.</summary>
[ComponentKind(ComponentType.MapChip)]
public sealed class MapChipComponent : IComponent
{
    [Bytes(2)] public int dataId;
    /// <summary>Who is at the chip's visiting spots; -1 for a free one.</summary>
    [NotSerialized] public long[] visitingHumanIds_ = null!;

    public MapChipData data => Data.mapChipData[dataId];

    public override void Serialize(OutputStream stream) => StreamUtil.WriteShort(stream, (short)dataId);

    public override void Deserialize(InputStream stream) => dataId = StreamUtil.ReadShort(stream);
}
