/*
 * Keeps two points in time for a mining spot and saves them as longs, the update time first.
 */
namespace ecs;

/// <summary>A mining spot.</summary>
[ComponentKind(ComponentType.Mining)]
public sealed class MiningComponent : IComponent
{
    /// <summary>
    /// A long is needed because a count of milliseconds outgrows an int after about 24.8 days.
    /// </summary>
    public long lastUpdateTimeMillis;
    public long lastCollectTimeMillis;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteLong(stream, lastUpdateTimeMillis);
        StreamUtil.WriteLong(stream, lastCollectTimeMillis);
    }

    public override void Deserialize(InputStream stream)
    {
        lastUpdateTimeMillis = StreamUtil.ReadLong(stream);
        lastCollectTimeMillis = StreamUtil.ReadLong(stream);
    }
}
