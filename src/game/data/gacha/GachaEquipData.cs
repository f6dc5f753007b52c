/*
 * Adds the occurrence numbers to the shared text columns; they stand last, so base.Load must read
 * first.
 */
namespace data;

/// <summary>A pool of the equipment lottery.</summary>
public sealed class GachaEquipData : BaseTextGacha
{
    public int[] numOfOccurrence { get; set; } = null!;

    public override int[] GetNumOfOccurrence() => numOfOccurrence;

    public override void Load(StringArrayStream row)
    {
        base.Load(row);
        numOfOccurrence = row.GetIntArray()!;
    }
}
