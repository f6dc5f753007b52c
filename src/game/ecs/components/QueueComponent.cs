namespace ecs;

/// <summary>A person's place in the line at a facility.</summary>
[ComponentKind(ComponentType.Queue)]
public sealed class QueueComponent : IComponent
{
    /// <summary>Nothing uses this value and the next three: they are kept for the layout of the save.</summary>
    public int targetType_;
    public int targetXi_;
    public int targetYi_;
    public int targetModelId_;
    public int queueModelId_;
    /// <summary>The kind of queue, a QUEUETYPE of QueueSystem; -1 for none.</summary>
    public int queueType_;
    /// <summary>The cell of the facility.</summary>
    public int queueXi_;
    public int queueYi_;
    /// <summary>The direction in which the line of waiting people runs; -1 until the person has a place in it.</summary>
    public int queueDirection_;
    /// <summary>0 is the front; -1 until the person has a place.</summary>
    public int queueIndex_;
    /// <summary>The person has reached the line.</summary>
    public bool queueing_;
    public int queueWiatFrame_;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, targetType_);
        StreamUtil.WriteInt(stream, targetXi_);
        StreamUtil.WriteInt(stream, targetYi_);
        StreamUtil.WriteInt(stream, targetModelId_);
        StreamUtil.WriteInt(stream, queueModelId_);
        StreamUtil.WriteInt(stream, queueType_);
        StreamUtil.WriteInt(stream, queueXi_);
        StreamUtil.WriteInt(stream, queueYi_);
        StreamUtil.WriteInt(stream, queueDirection_);
        StreamUtil.WriteInt(stream, queueIndex_);
        StreamUtil.WriteBoolean(stream, queueing_);
        StreamUtil.WriteInt(stream, queueWiatFrame_);
    }

    public override void Deserialize(InputStream stream)
    {
        targetType_ = StreamUtil.ReadInt(stream);
        targetXi_ = StreamUtil.ReadInt(stream);
        targetYi_ = StreamUtil.ReadInt(stream);
        targetModelId_ = StreamUtil.ReadInt(stream);
        queueModelId_ = StreamUtil.ReadInt(stream);
        queueType_ = StreamUtil.ReadInt(stream);
        queueXi_ = StreamUtil.ReadInt(stream);
        queueYi_ = StreamUtil.ReadInt(stream);
        queueDirection_ = StreamUtil.ReadInt(stream);
        queueIndex_ = StreamUtil.ReadInt(stream);
        queueing_ = StreamUtil.ReadBoolean(stream);
        queueWiatFrame_ = StreamUtil.ReadInt(stream);
    }
}
