/*
 * Records a running date: the couple by its number, the result, the two rates and the time when it
 * ends. The remaining times are worked out from the clock on each read, so nothing here has to be
 * updated while the date runs, and nothing here ends it either.
 */
namespace model.resident;

/// <summary>A couple that is out on a date. How it ends is decided at the start.</summary>
public sealed class Date : ISerializable
{
    /// <summary>
    /// Result is saved as a bare int, so these numbers must keep their meaning.
    /// </summary>
    public const int RESULT_FAILURE = 0;
    public const int RESULT_NORMAL = 1;
    public const int RESULT_SUCCESS = 2;
    public const int RESULT_MEDIUM_SUCCESS = 3;
    public const int RESULT_BIG_SUCCESS = 4;

    public CoupleId CoupleId;
    public int Result;
    public int FriendlyRisingRate;
    public int AdditionalFriendlyRate;
    public long FinishTimeMillis;

    /// <summary>For loading.</summary>
    public Date()
    {
    }

    public Date(CoupleId coupleId, int result, int friendlyRisingRate, int additionalFriendlyRate, long finishTimeMillis)
    {
        CoupleId = coupleId;
        Result = result;
        FriendlyRisingRate = friendlyRisingRate;
        AdditionalFriendlyRate = additionalFriendlyRate;
        FinishTimeMillis = finishTimeMillis;
    }

    /// <summary>
    /// A plain sum without a cap: 20 and 5 give 25.
    /// </summary>
    public int TotalFriendlyRate => FriendlyRisingRate + AdditionalFriendlyRate;

    public long RemainingTimeMillis => Math.Max(FinishTimeMillis - AppData.GetTimeMillis(), 0);

    /// <summary>
    /// Rounds down, so 1,500 ms give 1 and anything below 1,000 ms gives 0.
    /// </summary>
    public long RemainingTimeSeconds => RemainingTimeMillis / 1000;

    public void Serialize(OutputStream stream)
    {
        CoupleId.Serialize(stream);
        StreamUtil.WriteInt(stream, Result);
        StreamUtil.WriteInt(stream, FriendlyRisingRate);
        StreamUtil.WriteInt(stream, AdditionalFriendlyRate);
        StreamUtil.WriteLong(stream, FinishTimeMillis);
    }

    public void Deserialize(InputStream stream)
    {
        CoupleId.Deserialize(stream);
        Result = StreamUtil.ReadInt(stream);
        FriendlyRisingRate = StreamUtil.ReadInt(stream);
        AdditionalFriendlyRate = StreamUtil.ReadInt(stream);
        FinishTimeMillis = StreamUtil.ReadLong(stream);
    }
}
