namespace data;

/// <summary>A text that event scripts put into a tag.</summary>
public sealed class StringData : BaseData
{
    public string text { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        text = row.GetString();
    }
}
