namespace data;

/// <summary>A pool of the friend lottery. Only its period and the rates of its ranks count: its prizes come from the pools of the other lotteries.</summary>
public sealed class GachaFriendData : BaseTextGacha
{
    private static readonly int[] NoOccurrence = new int[5];

    public override int[] GetNumOfOccurrence() => NoOccurrence;
}
