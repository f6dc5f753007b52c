using java.io;
using lumet.tarn.system.tapjoy.ui;
using lumet.tarn.util;

namespace lumet.tarn.system;

// What the client keeps: a record in the system save, and a block in each game.
public abstract partial class LumetBase
{
    private const int SYSTEM_FLAGS = 0xFFFF, RECORD_VERSION = 1;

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
        StreamUtil.WriteByte(os, RECORD_VERSION);
        StreamUtil.WriteString(os, userId_);
        StreamUtil.WriteString(os, friendId_);
        StreamUtil.WriteByte(os, accountType_);
        StreamUtil.WriteInt(os, startCount_);
        StreamUtil.WriteLong(os, 0L);
        StreamUtil.WriteInt(os, flag_ & SYSTEM_FLAGS);
        StreamUtil.WriteLong(os, lastCoinTime_);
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
        int version = StreamUtil.ReadByte(stream);
        userId_ = StreamUtil.ReadString(stream) ?? "";
        friendId_ = StreamUtil.ReadString(stream) ?? "";
        accountType_ = StreamUtil.ReadByte(stream);
        startCount_ = StreamUtil.ReadInt(stream);
        StreamUtil.ReadLong(stream);
        flag_ = StreamUtil.ReadInt(stream);
        if (version > 0) lastCoinTime_ = StreamUtil.ReadLong(stream);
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
        flag_ &= SYSTEM_FLAGS;
        OnNewGame(take);
        Tapjoy?.CallBalance();
        SetGameState(true);
    }

    public void LoadGame(byte[]? data)
    {
        if (data is { Length: > 0 })
        {
            using var stream = new ByteArrayInputStream(data);
            flag_ = StreamUtil.ReadInt(stream) | (flag_ & SYSTEM_FLAGS);
            OnLoadGame(stream);
        }
        Tapjoy?.CallBalance();
        SetGameState(true);
    }

    public byte[] WriteGame()
    {
        using var stream = new ByteArrayOutputStream();
        using var rest = new ByteArrayOutputStream();
        // It may set flags.
        OnWriteGame(rest);
        StreamUtil.WriteInt(stream, flag_ & ~SYSTEM_FLAGS);
        StreamUtil.Write(stream, rest.ToByteArray());
        return stream.ToByteArray();
    }
}
