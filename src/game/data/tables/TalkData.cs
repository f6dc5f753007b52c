namespace data;

/// <summary>What a character says in a talk scene.</summary>
public sealed class TalkData : BaseData
{
    public int charaId { get; set; }
    /// <summary>The talk's lines.</summary>
    public string[] text { get; set; } = null!;

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        charaId = row.GetInt();
        text = row.GetStringArray()!;
    }
}
