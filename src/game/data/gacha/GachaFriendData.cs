namespace data;

/// <summary>A pool of the friend lottery. Its period and ranks count; its prizes come from the other lotteries.</summary>
public sealed class GachaFriendData : BaseTextGacha
{
    private static readonly int[] NoOccurrence = new int[5];

    public override int[] GetNumOfOccurrence() => NoOccurrence;
}
