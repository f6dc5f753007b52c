using game.friend;
using lumet.tarn.io;
using system;

namespace main;

// Writing and reading the saves, and the settings that all games share. When a save is written, the one before it is kept as a backup.
public sealed partial class AppData
{
    public const int RS_SYSTEM = 0;
    public const int RS_RESOURCE = 1;

    /// <summary>The numbers of the records in the first store: the settings, the game, and copies of both.</summary>
    public const int RSSYS_SYSSAVE = 0;
    public const int RSSYS_SAVE1 = 1;
    public const int RSSYS_SYSSAVE_BACKUP = 2;
    public const int RSSYS_SAVE1_BACKUP = 3;
    public const int RSSYS_SYSSAVE_BROKEN = 6;
    public const int RSSYS_SAVE1_BROKEN = 7;
    public const int RSSYS_SAVE1_BACKUP_BROKEN = 8;
    /// <summary>More records to which damaged settings are copied, so that none of them is overwritten.</summary>
    public const int RSSYS_SYSSAVE_BROKEN2 = 9, RSSYS_SYSSAVE_BROKEN3 = 10;
    /// <summary>More records to which damaged games are copied.</summary>
    public const int RSSYS_SAVE_BROKEN3 = 11, RSSYS_SAVE_BROKEN4 = 12, RSSYS_SAVE_BROKEN5 = 13, RSSYS_SAVE_BROKEN6 = 14;
    public const int RSSYS_SAVE_NUM_MAX = 14;

    /// <summary>The slot of the game that is being played.</summary>
    public static int currentSaveSlot_;

    private readonly object SaveSystemLockObj_ = new();

    private bool skipSaveBackup_;
    // The buffers into which a save is packed. They grow once, and the next saves use them again.
    private readonly ByteArrayOutputStream[] blocks_ = [.. Enumerable.Range(0, SAVEB_END).Select(_ => new ByteArrayOutputStream())];
    private readonly ByteArrayOutputStream record_ = new();
    /// <summary>
    /// Records that this run has written itself. They are known to be whole, so they needn't be read once more before
    /// they become the backup, which would take half the time of a large save.
    /// </summary>
    private readonly HashSet<int> soundRecords_ = [];
    /// <summary>How often this run has saved a game, for the log.</summary>
    internal int saveLine_;

    private static LumetService service => LumetService.GetInstance();

    public void InitSystemSaveData()
    {
        sysSave_ = CreateSystemSave();
        if (Config.MUTE_SE && IApplication.GetProperty("Platform")?.StartsWith("ap", StringComparison.Ordinal) == true) sysSave_.ints![SYSSAVEI_SE_LEVEL] = 0;
    }

    /// <summary>The saved game was written by a newer version: until the player gives it up, nothing is written, not even the settings.</summary>
    public bool KeepsNewer { get; set; }

    /// <summary>Whether a game has more in it than this version knows.</summary>
    public static bool IsNewer(byte[]? game)
    {
        if (game == null) return false;
        try
        {
            Property save = CreateSave();
            save.Load(game);
            return save.ints![SAVEI_SAVEDATA_APPLI_VERSION] > APPLI_VERSION;
        }
        catch (Exception e)
        {
            Log.Info("What was saved is no game.", e);
            return false;
        }
    }

    protected override void OnSaveSystem()
    {
        if (KeepsNewer) return;
        if (IsVisiting)
        {
            SaveServiceAbroad();
            return;
        }
        lock (SaveSystemLockObj_)
        {
            bool keepsPrevious = !skipSaveBackup_;
            skipSaveBackup_ = false;
            WriteSystem(PackSystem(), keepsPrevious);
        }
    }

    private byte[] PackSystem()
    {
        if (service.IsInit()) sysSave.bins![SYSSAVEB_LUMET_SERVICE] = service.Write();
        sysSave.bins![SYSSAVEB_GAME_FRIENDS] = GameFriendManager.GetInstance().Write();
        if (sysSave.ints![SYSSAVEI_FIRST_VERSION] == -1) sysSave.ints[SYSSAVEI_FIRST_VERSION] = APPLI_VERSION;
        ReadScreenMode();
        return sysSave.ToByteArray();
    }

    private void WriteSystem(byte[] data, bool keepsPrevious)
    {
        using var store = RecordStore.OpenRecordStore(RS_SYSTEM);
        if (keepsPrevious) KeepPrevious(store, RSSYS_SYSSAVE, RSSYS_SYSSAVE_BACKUP, CreateSystemSave);
        store.WriteRecord(RSSYS_SYSSAVE, data);
        Remember(RSSYS_SYSSAVE);
    }

    private void Remember(int record)
    {
        lock (soundRecords_) soundRecords_.Add(record);
    }

    private bool IsSound(int record)
    {
        lock (soundRecords_) return soundRecords_.Contains(record);
    }

    /// <summary>Copies the previous record to the backup, unless it's damaged. If that fails, the game is saved without a new backup.</summary>
    private void KeepPrevious(RecordStore store, int record, int backup, Func<Property> create)
    {
        try
        {
            if (!IsSound(record))
            {
                if (store.ReadRecord(record) is not { Length: > 0 } previous) return;
                create().Load(previous);
            }
            store.CopyRecord(record, backup);
        }
        catch (Exception e)
        {
            if (Config.DEBUG) Log.Info(e);
        }
    }

    protected override void OnSaveGame(bool auto)
    {
        try
        {
            _saveGame(auto);
        }
        catch (OutOfMemoryException)
        {
            Lib.AllUnuseImage();
            Lib.Gc();
            if (Config.DEBUG) Log.Println("------ oom save ------");
            _saveGame(auto);
        }
        catch (Exception e)
        {
            // For reports to the support.
            sysSave.strs![SYSSAVES_SAVE_ERROR] = e.ToString();
            throw;
        }
    }

    private void _saveGame(bool auto)
    {
        if (IsVisiting) return;
        if (auto) SaveGame(auto, save, PackSave, PreSaveGame, PostSaveGame, PrePackSave, PostPackSave, log: true);
        else PackAndWrite();
    }

    /// <summary>
    /// Keeps the previous save as a backup before a new one is written. With the lowest graphics settings three of four saves skip the backup, to be faster.
    /// </summary>
    private new void PreSaveGame()
    {
        ChooseBackup();
        using var store = RecordStore.OpenRecordStore(RS_SYSTEM);
        if (!skipSaveBackup_) KeepPrevious(store, RSSYS_SAVE1, RSSYS_SAVE1_BACKUP, CreateSave);
    }

    private void ChooseBackup()
    {
        int[] ints = save.ints!;
        skipSaveBackup_ = ints[SAVEI_QUALITY] == PRIORITY_PERFORMANCE && ints[SAVEI_RESOLUTION] == RESOLUTION_LOW && Random.Rand(100) < 75;
    }

    /// <summary>The game stands still while the save is packed, and goes on while the save is written.</summary>
    private void PackAndWrite()
    {
        CancelAutoSave();
        // Perhaps the last save isn't written yet, and this one is packed into the same buffers.
        AwaitLastSave();
        ChooseBackup();
        bool keepsPrevious = !skipSaveBackup_, isFirst = !SaveDataExists();
        skipSaveBackup_ = false;
        PrePackSave();
        for (int id = 0; id < blocks_.Length; id++) PackSave(id, blocks_[id]);
        record_.Reset();
        WriteGame();
        Summarise();
        byte[] settings = PackSystem();
        int slot = currentSaveSlot_ + RSSYS_SAVE1;
        writing_ = RecordStore.WriteBeside(() =>
        {
            using var store = RecordStore.OpenRecordStore(RS_SYSTEM);
            if (keepsPrevious) KeepPrevious(store, RSSYS_SAVE1, RSSYS_SAVE1_BACKUP, CreateSave);
            store.WriteRecord(slot, record_.WrittenBytes);
            Remember(slot);
            WriteSystem(settings, keepsPrevious);
        });
        wasFirst_ = isFirst;
        saveLine_++;
        if (!writesBeside_) AwaitSave();
        Log.Println($"save:{record_.Size()}byte, save count max = {saveLine_}");
    }

    /// <summary>
    /// Packs the game's saved values. The point in the middle of the view is saved in place of the one that was touched last, as a loaded game shows it first.
    /// </summary>
    private void WriteGame()
    {
        ref int x = ref save.ints![SAVEI_CURSOR_X], y = ref save.ints[SAVEI_CURSOR_Y];
        (int touchedX, int touchedY) = (x, y);
        if (frmGame_?.ViewMiddle is var (middleX, middleY)) (x, y) = (middleX, middleY);
        save.ToByteArray(record_, blocks_);
        (x, y) = (touchedX, touchedY);
    }

    /// <summary>
    /// Notes the version and the date, and lists the entities to save. That's done before each packing, as the world may have changed since the last one.
    /// </summary>
    private void PrePackSave()
    {
        Worlds.Instance.Main.entityManager.UpdateSerializationEntities();
        save.ints![SAVEI_SAVEDATA_VERSION] = 1;
        save.ints[SAVEI_SAVEDATA_APPLI_VERSION] = APPLI_VERSION;
        save.lngs![SAVEL_SAVEDATA_DATE] = GetTimeMillis();
    }

    private byte[]? PackSave(int id)
    {
        var stream = new ByteArrayOutputStream();
        PackSave(id, stream);
        return stream.ToByteArray();
    }

    private void PackSave(int id, ByteArrayOutputStream stream)
    {
        stream.Reset();
        if (id == SAVEB_LUMET_SERVICE) stream.Write(service.WriteGame());
        else if (id == SAVEB_WORLD) Worlds.Instance.Main.Serialize(stream);
        else if (id == SAVEB_DELAY_EVENTS)
        {
            StreamUtil.WriteInt(stream, delayEvents_.Count);
            foreach (DelayEvent paused in delayEvents_) paused.Serialize(stream);
        }
        else WriteTable(id, stream);
    }

    private void PostPackSave(byte[]?[] bins)
    {
    }

    private void PostSaveGame(byte[] data)
    {
        RecordStore.WriteRecord(RS_SYSTEM, currentSaveSlot_ + RSSYS_SAVE1, data);
        Remember(currentSaveSlot_ + RSSYS_SAVE1);
        Summarise();
        SaveSystem();
        saveLine_++;
        Log.Println($"save:{data.Length}byte, save count max = {saveLine_}");
    }

    /// <summary>Fills in what the title screen tells of the game before it's loaded, such as its date.</summary>
    private void Summarise()
    {
        long[] times = sysSave.lngs!;
        int[] ints = sysSave.ints!;
        times[SYSSAVEL_BEGIN_TIME_MILLIS] = GetTimeMillis();
        ints[SYSSAVEI_SAVE_EXISTS] = 0;
        ints[SYSSAVEI_LAST_SAVE_SLOT] = currentSaveSlot_;
        Property summary = GetSysGame(currentSaveSlot_);
        int year = ints[SYSSAVEI_YEAR], month = save.ints![SAVEI_MONTH];
        summary.ints![SYSGAMESAVEI_SAVE_DATE] = year * 10000 + month * 100 + save.ints[SAVEI_WEEK];
        summary.ints[SYSGAMESAVEI_SAVE_YEAR] = year;
        summary.ints[SYSGAMESAVEI_SAVE_MONTH] = month;
        summary.strs![SYSGAMESAVES_SAVE_MONEY] = "0";
        times[SYSSAVEL_CREATED_ENTITES_NUM] = Worlds.Instance.Main.entityManager.createdEntitesNum;
    }

    /// <summary>
    /// Loads what all games share, such as the settings: from the store, or from the given data, which another device has sent. False when nothing has been
    /// saved yet.
    /// </summary>
    public bool LoadSystem(byte[]? data)
    {
        data ??= RecordStore.ReadRecord(RS_SYSTEM, RSSYS_SYSSAVE);
        if (data is not { Length: > 0 }) return false;
        InitSystemSaveData();
        sysSave.Load(data);
        return true;
    }

    public void LoadGame(byte[]? data) => LoadGame(0, data);

    public void LoadGame(int slot, byte[]? data)
    {
        LoadRecord(slot, data);
        LoadWorld();
        FinishLoading();
    }

    /// <summary>Loads a game's saved values and tables. <see cref="LoadWorld"/> and <see cref="FinishLoading"/> load the rest.</summary>
    internal void LoadRecord(int slot, byte[]? data)
    {
        // When the settings can't be written, they aren't read again either: the stored ones are older than those in memory.
        if (SaveSettings()) LoadSystem(null);
        data ??= RecordStore.ReadRecord(RS_SYSTEM, slot + RSSYS_SAVE1) ?? throw new FileNotFoundException("slot " + slot);
        Property game = save_ = CreateSave();
        game.Load(data);
        if (GetSaveVersion() > APPLI_VERSION) throw new InvalidDataException($"The game was saved by version {GetSaveVersion()}.");
        Log.Println("セーブデータバージョン = " + game.ints![SAVEI_SAVEDATA_VERSION]);
        Log.Println($"The game was saved at {DateTimeOffset.FromUnixTimeMilliseconds(game.lngs![SAVEL_SAVEDATA_DATE]):O}.");

        DeserializeData(GetDataList(), game, share: false);
    }

    /// <summary>Loads the world. That takes longest, so it may run on another thread while the title is shown.</summary>
    internal void LoadWorld() => Worlds.Instance.Main.Deserialize(new ByteArrayInputStream(save.bins![SAVEB_WORLD]!));

    internal void FinishLoading()
    {
        Property game = save;
        service.LoadGame(game.bins![SAVEB_LUMET_SERVICE]!);
        LoadDelayEvents(game.bins[SAVEB_DELAY_EVENTS]!);
        sysSave.lngs![SYSSAVEL_BEGIN_TIME_MILLIS] = GetTimeMillis();
        ChangeResolution();
        ChangeHumanDrawCut();

        sysSave.ints![SYSSAVEI_IMAGE_ATLAS_ENABLE] = game.ints![SAVEI_QUALITY] == PRIORITY_DRAW ? 1 : 0;
        // The packed blocks aren't needed any more: the next save packs them anew.
        Array.Fill(game.bins, []);
        OnGameLoaded();
    }

    private void LoadDelayEvents(byte[] block)
    {
        delayEvents_ = [];
        if (block.Length == 0) return;
        var stream = new ByteArrayInputStream(block);
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            var paused = new DelayEvent();
            paused.Deserialize(stream);
            delayEvents_.Add(paused);
        }
    }

    public void OnGameLoaded()
    {
    }

    // The played game's settings for drawing

    /// <summary>Whether the player prefers speed to rich drawing. Also true while there is no game.</summary>
    public bool IsPriorityPerformance() => save_ == null || GetPriority() == PRIORITY_PERFORMANCE;

    public int GetPriority() => save_?.ints![SAVEI_QUALITY] ?? 0;

    public void ChangeResolution()
    {
        if (save.ints![SAVEI_RESOLUTION] is var level and >= RESOLUTION_HIGH and <= RESOLUTION_LOW)
            IApplication.GetCurrentApp()?.SetResolutionScaleRatio(100 - 10 * level);
    }

    public void ChangeHumanDrawCut()
    {
    }
}
