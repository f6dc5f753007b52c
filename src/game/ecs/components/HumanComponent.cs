namespace ecs;

/// <summary>A person, resident or not.</summary>
[ComponentKind(ComponentType.Human)]
public sealed partial class HumanComponent : IComponent
{
    /// <summary>The bits of the FLAG constants.</summary>
    public int flag;
    /// <summary>The cell that the person is heading for.</summary>
    public int targetXi_;
    public int targetYi_;
    /// <summary>The image of each body part, by the IMG constants.</summary>
    [Bytes(2, 1)] public int[] imgIds = null!;
    /// <summary>The layers of the person's picture in the current pose, as seen from the front and from the back.</summary>
    [Bytes(1, 1)] public int[] frontResIds = null!;
    [Bytes(2, 1)] public int[] frontImgIds = null!;
    [Bytes(1, 1)] public int[] backResIds = null!;
    [Bytes(2, 1)] public int[] backImgIds = null!;
    /// <summary>The pose, a TYPE of <see cref="HumanResourceSet"/>.</summary>
    [NotSerialized] public int animType;
    public string name = null!;
    /// <summary>0 a man, 1 a woman.</summary>
    public int gender;
    public int jobId;
    public int explorerId;
    /// <summary>The cell that the person was sent to.</summary>
    public int dispatchXi;
    public int dispatchYi;
    public int explorerCount;
    /// <summary>The id of the facility that the person works at; -1 for none.</summary>
    public long staffId;
    public int assignedXi;
    public int assignedYi;
    /// <summary>Frames that the person must stay awake.</summary>
    public int awakeTimer;

    public int targetXi { get => targetXi_; set => targetXi_ = value; }

    public int targetYi { get => targetYi_; set => targetYi_ = value; }

    public bool isFavorite => Check(FLAG_FAVORITE);

    public bool IsDontSleep => awakeTimer > 0;

    public JobData job => Data.jobData[jobId];

    /// <summary>The name of the person's job. Some languages have another word for a woman than for a man.</summary>
    public string jobName => job.GetName(gender);

    public JobGroupData? jobGroup => job.GetJobGroup();

    public bool Check(int bit) => (flag & bit) != 0;

    public void FlagOn(int bit) => flag |= bit;

    public void FlagOff(int bit) => flag &= ~bit;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, flag);
        StreamUtil.WriteInt(stream, targetXi_);
        StreamUtil.WriteInt(stream, targetYi_);
        StreamUtil2.WriteIntArrayAsShortArray(stream, imgIds, 1);
        StreamUtil2.WriteIntArrayAsByteArray(stream, frontResIds, 1);
        StreamUtil2.WriteIntArrayAsShortArray(stream, frontImgIds, 1);
        StreamUtil2.WriteIntArrayAsByteArray(stream, backResIds, 1);
        StreamUtil2.WriteIntArrayAsShortArray(stream, backImgIds, 1);
        StreamUtil.WriteString(stream, name);
        StreamUtil.WriteInt(stream, gender);
        StreamUtil.WriteInt(stream, jobId);
        StreamUtil.WriteInt(stream, explorerId);
        StreamUtil.WriteInt(stream, dispatchXi);
        StreamUtil.WriteInt(stream, dispatchYi);
        StreamUtil.WriteInt(stream, explorerCount);
        StreamUtil.WriteLong(stream, staffId);
        StreamUtil.WriteInt(stream, assignedXi);
        StreamUtil.WriteInt(stream, assignedYi);
        StreamUtil.WriteInt(stream, awakeTimer);
    }

    public override void Deserialize(InputStream stream)
    {
        flag = StreamUtil.ReadInt(stream);
        targetXi_ = StreamUtil.ReadInt(stream);
        targetYi_ = StreamUtil.ReadInt(stream);
        imgIds = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
        frontResIds = StreamUtil2.ReadIntArrayFromByteArray(stream, 1)!;
        frontImgIds = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
        backResIds = StreamUtil2.ReadIntArrayFromByteArray(stream, 1)!;
        backImgIds = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
        name = StreamUtil.ReadString(stream)!;
        gender = StreamUtil.ReadInt(stream);
        jobId = StreamUtil.ReadInt(stream);
        explorerId = StreamUtil.ReadInt(stream);
        dispatchXi = StreamUtil.ReadInt(stream);
        dispatchYi = StreamUtil.ReadInt(stream);
        explorerCount = StreamUtil.ReadInt(stream);
        staffId = StreamUtil.ReadLong(stream);
        assignedXi = StreamUtil.ReadInt(stream);
        assignedYi = StreamUtil.ReadInt(stream);
        awakeTimer = StreamUtil.ReadInt(stream);
    }
}
