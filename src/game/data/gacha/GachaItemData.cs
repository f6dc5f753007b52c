/*
 * Extends the shared text row by one closing column, the occurrence numbers, which is read after
 * base.Load.
 */
namespace data;

/// <summary>A pool of the item lottery.</summary>
public sealed class GachaItemData : BaseTextGacha
{
    public int[] numOfOccurrence { get; set; } = null!;

    public override int[] GetNumOfOccurrence() => numOfOccurrence;

    public override void Load(StringArrayStream row)
    {
        base.Load(row);
        numOfOccurrence = row.GetIntArray()!;
    }
}
