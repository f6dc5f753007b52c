/*
 * Packs the player's data for the service and opens its page, provided that the country allows it.
 * Open is the entry: it checks IsEnabled, saves the game, has WriteSendData build the bytes and
 * hands them on, packed, to LaunchLobi. Subclasses supply the scores and decide whether the
 * country counts at all.
 */
using java.util;

namespace lumet.tarn.system.lobi;

/// <summary>The way into a chat service for players. From a computer it leads to the page of the maker's club.</summary>
public abstract class LobiManager
{
    public const int TYPE_CHAT = 0;
    public const int TYPE_RANKING = 1;

    private const string Country = "JP";

    /// <summary>
    /// Null until a subclass assigns it, so callers of GetInstance have to allow for that.
    /// </summary>
    protected static LobiManager? instance_;

    private readonly string country_ = JLocale.GetDefault().GetCountry();

    public static LobiManager? GetInstance() => instance_;

    /// <summary>An array for each ranking: its number and the player's score there.</summary>
    protected abstract long[][] GetScoreList();
    protected abstract bool IsGlobal();

    public bool IsEnabled() => IsGlobal() || country_ == Country;

    public byte[] WriteSendData(int type, int number)
    {
        using var stream = new ByteArrayOutputStream();
        StreamUtil.WriteInt(stream, Config.PID);
        StreamUtil.WriteLong(stream, number);
        // Only a ranking carries scores: the number of lists, then each list with its length in
        // front. One list of 3 and 1500 becomes 1, 2, 3, 1500.
        if (type != TYPE_RANKING) return stream.ToByteArray();
        long[][] lists = GetScoreList();
        StreamUtil.WriteInt(stream, lists.Length);
        foreach (long[] scores in lists)
        {
            StreamUtil.WriteInt(stream, scores.Length);
            foreach (long score in scores) StreamUtil.WriteLong(stream, score);
        }
        return stream.ToByteArray();
    }

    public void Open(int type, int number)
    {
        if (!IsEnabled()) return;
        try
        {
            // Saving comes first and shares the try block, so when it throws, the error is logged
            // and no page opens.
            LumetBase.GetInstance()?.SaveAll();
            LaunchLobi(IntentUtil.PackSendData(WriteSendData(type, number)), type, number);
        }
        catch (Exception e)
        {
            Log.Error("LobiManager: Open Lobi failed.", e);
        }
    }

    public static void LaunchLobi(string data, int type, int number) => Canvas.OpenBrowser(LumetClub.SITE_URL);
}
