using lumet.tarn.io;
using lumet.tarn.system;

namespace system;

/// <summary>Saves that came from outside. They're read as a whole, and only sound ones take the place of the player's own.</summary>
public sealed class ReceivedSaves
{
    private readonly List<byte[]?> records_ = [];
    /// <summary>The settings that came along, read over the defaults; null when only a game came.</summary>
    private readonly Property? system_;

    private ReceivedSaves(IEnumerable<byte[]?> records)
    {
        records_.AddRange(records);
        if (records_ is not [{ Length: > 0 } system, ..]) return;
        system_ = AppData.CreateSystemSave();
        Read(system_, system);
    }

    /// <summary>The settings came along, too: the game has to start anew.</summary>
    public bool IsWhole => system_ != null;

    /// <summary>For a game that was received without settings: the player's present settings stay.</summary>
    public static ReceivedSaves FromGame(byte[] game)
    {
        CheckGame(game);
        return new ReceivedSaves([null, game]);
    }

    /// <summary>The player's own saves as a server keeps them: the shared record and the game, each after its length.</summary>
    public static byte[] PackPair()
    {
        using var stream = new ByteArrayOutputStream();
        foreach (int record in (ReadOnlySpan<int>)[AppData.RSSYS_SYSSAVE, AppData.RSSYS_SAVE1])
            StreamUtil.Write(stream, RecordStore.ReadRecord(AppData.RS_SYSTEM, record) is { Length: > 0 } data ? data : null, size: true);
        return stream.ToByteArray();
    }

    /// <summary>Reads what <see cref="PackPair"/> gives.</summary>
    public static ReceivedSaves FromPair(byte[] data)
    {
        ReceivedSaves saves = FromStore(new ByteArrayInputStream(data));
        return saves.records_ is [_, { Length: > 0 }] ? saves : throw new IOException($"Two saves were expected, not {saves.records_.Count}.");
    }

    /// <summary>
    /// Reads all records up to the stream's end: first what all games share, then the game, which is checked, then copies of older saves, which aren't.
    /// </summary>
    public static ReceivedSaves FromStore(InputStream stream)
    {
        List<byte[]?> records = [];
        while (stream.Available() > 0) records.Add(StreamUtil.Read(stream, size: true));
        if (records is not [{ Length: > 0 }, ..] || records.Count > AppData.RSSYS_SAVE_NUM_MAX + 1) throw new IOException("This is no copy of all saves.");
        if (records is [_, { Length: > 0 } game, ..]) CheckGame(game);
        return new ReceivedSaves(records);
    }

    private static void CheckGame(byte[] data)
    {
        Property game = AppData.CreateSave();
        Read(game, data);
        if (game.bins![AppData.SAVEB_WORLD] is not { Length: > 0 }) throw new IOException("The save holds no world.");
        if (AppData.IsNewer(data)) throw new IOException("The save is of a newer version of the game.");
    }

    private static void Read(Property save, byte[] data)
    {
        using var stream = new ByteArrayInputStream(data);
        save.Load(stream);
        if (stream.Available() > 0) throw new IOException("The save is longer than it should be.");
    }

    /// <param name="keepsPlayer">Whether this device stays the same player for the server, whoever the saves came from.</param>
    public void Store(bool keepsPlayer)
    {
        var state = AppData.GetInstance();
        using var store = RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
        KeepPrevious(store);
        for (int i = 1; i < records_.Count; i++)
            if (records_[i] is { Length: > 0 } record) store.WriteRecord(i, record);
        // What a newer version has saved may go now: the player has chosen what takes its place.
        state.KeepsNewer = false;
        if (system_ == null)
        {
            ShowGame(state);
            return;
        }
        byte[]? player = state.sysSave.bins![AppData.SYSSAVEB_LUMET_SERVICE];
        // This device also stays the same player if the received settings don't tell whose they are.
        keepsPlayer |= system_.bins![AppData.SYSSAVEB_LUMET_SERVICE] is { Length: > 0 } other && LumetBase.RescuePlayer(other) == null;
        if (keepsPlayer) system_.bins[AppData.SYSSAVEB_LUMET_SERVICE] = player;
        byte[] system = system_.ToByteArray();
        store.WriteRecord(AppData.RSSYS_SYSSAVE, system);
        // From now on the game uses the received settings. Otherwise the next save would write the old settings over them.
        state.LoadSystem(system);
        game.friend.GameFriendManager.GetInstance().Read(system_.bins![AppData.SYSSAVEB_GAME_FRIENDS]);
        if (!keepsPlayer) LumetService.GetInstance().Load(system_.bins[AppData.SYSSAVEB_LUMET_SERVICE]);
    }

    /// <summary>Copies the present game to the backup, which the title offers if the received game fails to load after all.</summary>
    private static void KeepPrevious(RecordStore store)
    {
        try
        {
            if (store.ReadRecord(AppData.RSSYS_SAVE1) is { Length: > 0 }) store.CopyRecord(AppData.RSSYS_SAVE1, AppData.RSSYS_SAVE1_BACKUP);
        }
        catch (IllegalFileException)
        {
            // The present game can't be read, so it isn't copied over the backup: that holds an older one, which is worth more.
        }
    }

    /// <summary>The title has to know that there's a game to go on with.</summary>
    private void ShowGame(AppData state)
    {
        Property game = AppData.CreateSave(), summary = state.GetSysGame(0);
        game.Load(records_[AppData.RSSYS_SAVE1]!);
        summary.ints![AppData.SYSGAMESAVEI_SAVE_DATE] = Math.Max(summary.ints[AppData.SYSGAMESAVEI_SAVE_DATE], 1);
        summary.strs![AppData.SYSGAMESAVES_SAVE_NAME] = game.strs![AppData.SAVES_NAME];
        state.sysSave.ints![AppData.SYSSAVEI_SAVE_EXISTS] = 0;
        state.SaveSystem();
    }
}
