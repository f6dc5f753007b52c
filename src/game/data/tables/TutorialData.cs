namespace data;

/// <summary>A step of the tutorial.</summary>
public sealed class TutorialData : BaseData
{
    public const int TARGET_TYPE_NONE = 0;
    public const int TARGET_TYPE_MENU = 1;

    private bool end_;
    private int touchCount_;

    /// <summary>What the guide says until the player first touches her words in this step, and what she says from then on.</summary>
    public string[] explains { get; set; } = null!;
    public int[][]? startTermScript { get; set; }
    public int[][]? endTermScript { get; set; }
    public int[][]? firstTouchScript { get; set; }
    public int[][]? everyTouchScript { get; set; }
    public int targetType { get; set; }
    /// <summary>The number of the menu that the step is about, when <see cref="targetType"/> is a menu.</summary>
    public int targetValue { get; set; }

    public bool isEnd => end_;

    public bool isFirstTouch => touchCount_ == 0;

    public string firstExplain => explains[0];

    public string everyExplain => explains[1];

    public void Done() => end_ = true;

    public int AddOneTouchCount() => ++touchCount_;

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        explains = row.GetStringArray()!;
        startTermScript = row.GetIntDoubleArray();
        endTermScript = row.GetIntDoubleArray();
        firstTouchScript = row.GetIntDoubleArray();
        everyTouchScript = row.GetIntDoubleArray();
        targetType = row.GetInt();
        targetValue = row.GetInt();
    }

    public override void OnCreate()
    {
        base.OnCreate();
        touchCount_ = 0;
    }

    public override void NewGame() => end_ = false;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteBoolean(stream, end_);
        StreamUtil.WriteInt(stream, touchCount_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        end_ = StreamUtil.ReadBoolean(stream);
        touchCount_ = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    public int touchCount => touchCount_;
}
