namespace data;

/// <summary>A text that event scripts put in the place of a tag such as &lt;s0&gt;.</summary>
public sealed class StringData : BaseData
{
    public string text { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        text = row.GetString();
    }
}
