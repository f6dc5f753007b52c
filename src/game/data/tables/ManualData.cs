/*
 * Reads a manual page from its table row: the id, then the texts.
 */
namespace data;

/// <summary>One page of the manual.</summary>
public sealed class ManualData : BaseData
{
    public string[] texts { get; set; } = null!;

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        texts = row.GetStringArray()!;
    }
}
