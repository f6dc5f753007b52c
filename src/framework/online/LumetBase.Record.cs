using lumet.tarn.system.tapjoy.ui;

namespace lumet.tarn.system;

// What the client keeps: a record in the system save, and a block in each game.
public abstract partial class LumetBase
{
    private const int SystemFlags = 0xFFFF, RecordVersion = 1;

    /// <summary>Where players earn premium coins outside of the game. Each game asks it what there's to fetch.</summary>
    public static ITapjoy? Tapjoy { get; set; }

    protected virtual void OnLoad(InputStream stream) { }
    protected virtual void OnWrite(OutputStream os) { }
    protected virtual void OnNewGame(bool take) { }
    protected virtual void OnLoadGame(InputStream stream) { }
    protected virtual void OnWriteGame(OutputStream os) { }

    /// <summary>Empty before the client has been initialised: then the save keeps what it has.</summary>
    public virtual byte[] Write()
    {
        if (!init_) return [];
        using var os = new ByteArrayOutputStream();
        WritePlayer(os, new Player(userId_, friendId_, accountType_, startCount_, flag_ & SystemFlags, lastCoinTime_));
        lock (counterLock_)
        {
            WriteCounters(os, accessCounter_);
            WriteCounters(os, userCounter_);
        }
        lock (ExecuteConnectTask_Lock)
        {
            StreamUtil.WriteInt(os, connectTaskList_.Count);
            foreach (ConnectTask task in connectTaskList_) task.Serialize(os);
        }
        OnWrite(os);
        return os.ToByteArray();
    }

    /// <summary>The first part of the client's record. It's rescued even if the rest is damaged, as the server gives a player's UserId only once.</summary>
    private readonly record struct Player(string UserId, string FriendId, int AccountType, int StartCount, int Flags, long CoinTime);

    private static void WritePlayer(OutputStream os, Player player)
    {
        StreamUtil.WriteByte(os, RecordVersion);
        StreamUtil.WriteString(os, player.UserId);
        StreamUtil.WriteString(os, player.FriendId);
        StreamUtil.WriteByte(os, player.AccountType);
        StreamUtil.WriteInt(os, player.StartCount);
        StreamUtil.WriteLong(os, 0L);
        StreamUtil.WriteInt(os, player.Flags);
        StreamUtil.WriteLong(os, player.CoinTime);
    }

    private static Player ReadPlayer(InputStream stream)
    {
        int version = StreamUtil.ReadByte(stream);
        (string user, string friend, int type) = (StreamUtil.ReadString(stream) ?? "", StreamUtil.ReadString(stream) ?? "", StreamUtil.ReadByte(stream));
        if (!IsId(user) || !IsId(friend) || type is < AccountUnknown or > AccountPublic) throw new IOException("The record doesn't tell who the player is.");
        int starts = StreamUtil.ReadInt(stream);
        StreamUtil.ReadLong(stream);
        return new Player(user, friend, type, starts, StreamUtil.ReadInt(stream), version > 0 ? StreamUtil.ReadLong(stream) : lastCoinTime_);
    }

    /// <summary>
    /// Makes an intact record from the beginning of a damaged one, which tells who the player is. Null when the beginning can't be read, either.
    /// </summary>
    public static byte[]? RescuePlayer(byte[]? damaged)
    {
        try
        {
            using var stream = new ByteArrayInputStream(damaged ?? []);
            Player player = ReadPlayer(stream);
            using var os = new ByteArrayOutputStream();
            WritePlayer(os, player);
            WriteCounters(os, []);
            WriteCounters(os, []);
            StreamUtil.WriteInt(os, 0);
            return os.ToByteArray();
        }
        catch (Exception e)
        {
            Log.Error("Nothing is left of the record for the server.", e);
            return null;
        }
    }

    private static void WriteCounters(OutputStream os, List<AccessCount> counters)
    {
        int count = Math.Min(counters.Count, sbyte.MaxValue);
        StreamUtil.WriteByte(os, count);
        for (int i = 0; i < count; i++)
        {
            StreamUtil.WriteString(os, counters[i].name_);
            StreamUtil.WriteLong(os, counters[i].value_);
        }
    }

    public void Load(byte[]? data)
    {
        if (data is not { Length: > 0 }) return;
        using var stream = new ByteArrayInputStream(data);
        (userId_, friendId_, accountType_, startCount_, flag_, lastCoinTime_) = ReadPlayer(stream);
        accessCounter_ = ReadCounters(stream);
        userCounter_ = ReadCounters(stream);
        List<ConnectTask> tasks = [];
        for (int count = StreamUtil.ReadInt(stream); count > 0; count--) tasks.Add(ConnectTask.Deserialize(stream));
        connectTaskList_ = tasks;
        OnLoad(stream);
    }

    private static List<AccessCount> ReadCounters(InputStream stream)
    {
        List<AccessCount> counters = [];
        for (int count = StreamUtil.ReadByte(stream); count > 0; count--)
            counters.Add(new AccessCount(StreamUtil.ReadString(stream) ?? "") { value_ = StreamUtil.ReadLong(stream) });
        return counters;
    }

    public void NewGame(bool take)
    {
        flag_ &= SystemFlags;
        OnNewGame(take);
        Tapjoy?.CallBalance();
        SetGameState(true);
    }

    public void LoadGame(byte[]? data)
    {
        if (data is { Length: > 0 })
        {
            using var stream = new ByteArrayInputStream(data);
            flag_ = StreamUtil.ReadInt(stream) | (flag_ & SystemFlags);
            OnLoadGame(stream);
        }
        Tapjoy?.CallBalance();
        SetGameState(true);
    }

    public byte[] WriteGame()
    {
        using var stream = new ByteArrayOutputStream();
        using var rest = new ByteArrayOutputStream();
        // Called before the flags are written, as it may set some.
        OnWriteGame(rest);
        StreamUtil.WriteInt(stream, flag_ & ~SystemFlags);
        StreamUtil.Write(stream, rest.ToByteArray());
        return stream.ToByteArray();
    }
}
