namespace data;

/// <summary>When and where a surprise battle opens.</summary>
public sealed class GuerrillaData : BaseData
{
    private int shareDay_;

    /// <summary>The day of the month on which the battle opens, by ClockTime and in the player's time zone.</summary>
    public int date { get; set; }
    public int hour { get; set; }
    public int terrain { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        date = row.GetInt();
        hour = row.GetInt();
        terrain = row.GetInt();
    }

    public override void NewGame() => shareDay_ = 0;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, shareDay_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        shareDay_ = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    public void SetShareDayNumber(int day) => shareDay_ = day;

    public int shareDayNumber => shareDay_;
}
