namespace data;

/// <summary>A hint that the connecting screen may show.</summary>
public sealed class HintsData : BaseData
{
    public const int FLAG_FIXED_AT_FIRST_GAME = 1;
    public const int FLAG_BEFORE_BATTLE_ONLY = 2;

    public string text { get; set; } = "";
    /// <summary>The hint's weight in the random choice.</summary>
    public int rate { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        text = row.GetString();
        rate = row.GetInt();
        flag = row.GetInt();
    }
}
