namespace lumet.tarn.ecs;

/// <summary>A system that runs in every n-th update pass. The passes are counted while it is disabled, too.</summary>
[NotSerialized]
public abstract class BaseIntervalSystem : BaseSystem, IUpdateSystem
{
    private int frame_;

    protected BaseIntervalSystem(World world) : base(world) { }

    /// <summary>The system runs once in so many update passes; a number below 1 counts as 1.</summary>
    protected abstract int interval { get; }

    public bool NeedsUpdate(int frameCount)
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        return enabled_ && frame_ % Math.Max(interval, 1) == 0;
    }

    public abstract void Update(int frameCount);

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, frame_);

    public override void Deserialize(InputStream stream) => frame_ = StreamUtil.ReadInt(stream);
}
