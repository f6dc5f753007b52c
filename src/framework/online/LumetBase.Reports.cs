using java.util;

namespace lumet.tarn.system;

// What the servers hear of premium coins and accounts.
public abstract partial class LumetBase
{
    private const long Piece = 1_000_000_000;
    private const int SumMax = 999_999_999;

    private static long lastCoinTime_;

    private sealed class CoinDay(long time, int key)
    {
        public readonly long Time = time;
        public readonly int Key = key;
        public long Gained, Spent;
    }

    /// <param name="log">Time and change of the balance, in the ledger's order.</param>
    /// <param name="async">Whether the report may be sent later.</param>
    public void SendCoinLog(long[][] log, bool async)
    {
        var tokyo = TimeZoneInfo.CreateCustomTimeZone("JST", TimeSpan.FromHours(9), null, null);
        List<CoinDay> days = [];
        long latest = lastCoinTime_;
        foreach (long[] entry in log)
        {
            (long time, long change) = (entry[0], entry[1]);
            latest = Math.Max(latest, time);
            if (time <= lastCoinTime_) continue;
            DateTimeOffset day = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds(time), tokyo);
            int key = day.Year * 10000 + day.Month * 100 + day.Day;
            for (; change != 0; change -= Math.Clamp(change, -Piece, Piece))
            {
                long piece = Math.Clamp(change, -Piece, Piece), gained = Math.Max(piece, 0), spent = Math.Max(-piece, 0);
                if (days is not [.., var last] || last.Key != key || last.Gained + gained > SumMax || last.Spent + spent > SumMax)
                    days.Add(last = new CoinDay(time, key));
                last.Gained += gained;
                last.Spent += spent;
            }
        }
        if (days.Count == 0) return;
        using var body = new ByteArrayOutputStream();
        foreach (CoinDay day in days)
        {
            StreamUtil.WriteInt(body, (int)(day.Time / 1000));
            StreamUtil.WriteInt(body, (int)day.Gained);
            StreamUtil.WriteInt(body, (int)day.Spent);
        }
        if (ConnectCoinLog(body.ToByteArray(), async)) lastCoinTime_ = latest;
    }

    /// <summary>Reports changes of the player's premium coins. False without a server or a user id: the changes are then reported later.</summary>
    public bool ConnectCoinLog(byte[] send, bool async)
    {
        if (OfflineMode || userId_ == "") return false;
        string host = IsDevelopment ? GetCommonServer() : NormalizeHost(Deployment.CoinLogHost);
        if (host == "") return false;
        string cgi = host + "com/cgi/coin.php" + MakeQuery("userid", userId_) + MakeQuery("pkg", GetPackageName())
            + MakeQuery("c", JLocale.GetDefault().GetCountry());
        if (async) ConnectAsync(cgi, send, count: -1, day: -1);
        else Connect(cgi, send);
        return true;
    }

    /// <summary>Tells what the player did with the account. False for a player whom no server knows.</summary>
    public bool ConnectUser(string operation_mode, string? other)
    {
        if (OfflineMode) return true;
        if (userId_ == "") return false;
        using var body = new ByteArrayOutputStream();
        StreamUtil.WriteInt(body, GetUserIdInt());
        if (!string.IsNullOrEmpty(other)) StreamUtil.WriteString(body, other);
        Connect("user_operation.php" + MakeQuery("pkg", GetPackageName()) + MakeQuery("c", JLocale.GetDefault().GetCountry())
            + MakeQuery("mode", operation_mode), body.ToByteArray());
        return true;
    }
}
