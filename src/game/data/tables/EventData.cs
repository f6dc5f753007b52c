namespace data;

/// <summary>A script that runs when its conditions hold.</summary>
public sealed class EventData : BaseData
{
    public const int EVENT_TYPE_GET_MONEY = 0;
    public const int EVENT_TYPE_GET_COIN = 1;
    public const int EVENT_TYPE_GET_POINT = 2;
    public const int EVENT_TYPE_GET_TRAIN = 3;
    public const int EVENT_TYPE_GET_CHIP = 4;
    public const int EVENT_TYPE_GET_ITEM = 5;

    private int execNum_;

    /// <summary>The event runs once a game.</summary>
    public bool onceLimit { get; set; }
    /// <summary>Without conditions the event never comes by itself.</summary>
    public int[][]? termScript { get; set; }
    public int[][]? execScript { get; set; }

    public int execNum => execNum_;

    public bool isExecuted => execNum_ > 0;

    public void AddExeCount(int n) => execNum_ = (int)Math.Min((long)execNum_ + n, int.MaxValue);

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        onceLimit = row.GetBool();
        termScript = row.GetIntDoubleArray();
        execScript = row.GetIntDoubleArray();
    }

    public override void NewGame() => execNum_ = 0;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, execNum_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        execNum_ = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    /// <summary>For the developer's tools only.</summary>
    public void SubExeCount(int n)
    {
        if (Config.DEBUG) execNum_ = Math.Max(execNum_ - n, 0);
    }
}
