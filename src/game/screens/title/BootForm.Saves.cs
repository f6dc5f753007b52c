using System.Threading.Tasks;
using java.util;
using lumet.tarn.io;
using lumet.tarn.system;
using system;
using system.form;

namespace form;

// The saves: repairing the shared one, and beginning or continuing a game.
public sealed partial class BootForm
{
    private const int SmallRecord = 4096;

    private static readonly int[] brokenSettings_ = [AppData.RSSYS_SYSSAVE_BROKEN, AppData.RSSYS_SYSSAVE_BROKEN2, AppData.RSSYS_SYSSAVE_BROKEN3];
    private static readonly int[] brokenGames_ =
    [
        AppData.RSSYS_SAVE1_BROKEN, AppData.RSSYS_SAVE1_BACKUP_BROKEN, AppData.RSSYS_SAVE_BROKEN3, AppData.RSSYS_SAVE_BROKEN4, AppData.RSSYS_SAVE_BROKEN5,
        AppData.RSSYS_SAVE_BROKEN6,
    ];

    /// <summary>The player has gone back to the save before the last one already, so the title doesn't offer it a second time.</summary>
    private bool isBackupTried_;
    /// <summary>There is a game, but not even its copy can be read. The player hears of it once.</summary>
    private bool isGameLost_;
    /// <summary>Why the map of the last save couldn't be made: the title comes back and offers the save before.</summary>
    private Exception? mapFailure_;
    private bool restoresGame_;

    /// <summary>
    /// Loads the record that all games share. If it's damaged, its backup takes its place. If both are damaged, copies of them are kept and a new record
    /// begins. A disk that can't be written to doesn't hinder the start.
    /// </summary>
    private void LoadSystemSave()
    {
        try
        {
            if (IsFirstStart()) InitApp();
            else if (!ReadSystemSave() && !RestoreSystemSave())
            {
                KeepBroken(AppData.RSSYS_SYSSAVE);
                KeepBroken(AppData.RSSYS_SYSSAVE_BACKUP);
                apdat_.InitSystemSaveData();
                apdat_.SaveSystem();
            }
            else MendPlayer();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        if (!apdat_.SaveDataExists())
        {
            if ((ReadGame(AppData.RSSYS_SAVE1) ?? ReadGame(AppData.RSSYS_SAVE1_BACKUP)) != null) apdat_.sysSave.ints![AppData.SYSSAVEI_SAVE_EXISTS] = 0;
            else isGameLost_ = HasRecord(AppData.RSSYS_SAVE1) || HasRecord(AppData.RSSYS_SAVE1_BACKUP);
        }
        apdat_.KeepsNewer = AppData.IsNewer(ReadGame(AppData.RSSYS_SAVE1));
    }

    private static bool HasRecord(int record)
    {
        using var store = RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
        return store.GetRecordSize(record) > 0;
    }

    private static bool IsFirstStart()
    {
        using var store = RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
        return store.GetNumRecords() == 0;
    }

    private bool ReadSystemSave()
    {
        try
        {
            return apdat_.LoadSystem(null);
        }
        catch (Exception e)
        {
            Log.Error(e);
            return false;
        }
    }

    private bool RestoreSystemSave()
    {
        try
        {
            if (RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SYSSAVE_BACKUP) is not { Length: > 0 } backup || !apdat_.LoadSystem(backup))
                return false;
            RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SYSSAVE, backup);
            return true;
        }
        catch (Exception e)
        {
            Log.Error(e);
            return false;
        }
    }

    /// <summary>
    /// The settings also hold who the player is for the server. If that part is damaged, it's taken from the older copy of the settings, as otherwise the
    /// account would be lost. Damaged records are copied to a free place first.
    /// </summary>
    private void MendPlayer()
    {
        ref byte[]? player = ref apdat_.sysSave.bins![AppData.SYSSAVEB_LUMET_SERVICE];
        // If the game is to forget at this start who the player is, there's nothing to mend.
        if (PlayerPrefs.GetInt(LumetBase.PREF_RESET) == 1 || CanRead(player)) return;
        KeepBroken(AppData.RSSYS_SYSSAVE);
        byte[]? older = ReadPlayerBefore();
        if (older is { Length: > 0 } && CanRead(older)) player = older;
        else
        {
            KeepBroken(AppData.RSSYS_SYSSAVE_BACKUP);
            player = LumetBase.RescuePlayer(player) ?? LumetBase.RescuePlayer(older) ?? [];
        }
        // The mended settings are written at once: the next save would put the damaged ones in the backup's place.
        RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SYSSAVE, apdat_.sysSave.ToByteArray());
    }

    private static bool CanRead(byte[]? player)
    {
        try
        {
            LumetService.GetInstance().Load(player);
            return true;
        }
        catch (Exception e)
        {
            Log.Error("What was kept for the server can't be read.", e);
            return false;
        }
    }

    private static byte[]? ReadPlayerBefore()
    {
        try
        {
            Property settings = AppData.CreateSystemSave();
            settings.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SYSSAVE_BACKUP)!);
            return settings.bins![AppData.SYSSAVEB_LUMET_SERVICE];
        }
        catch (Exception e)
        {
            Log.Error(e);
            return null;
        }
    }

    private static void KeepBroken(int record) => KeepBroken(record, brokenSettings_);

    /// <summary>
    /// Copies a record that can't be read to a free one of these places, as the record may be mended some day. If no place is free, nothing is copied.
    /// </summary>
    /// <returns>False if a place was free, but the record couldn't be copied or moved there: then the record mustn't be written over.</returns>
    private static bool KeepBroken(int record, int[] places)
    {
        try
        {
            using var store = RecordStore.OpenRecordStore(AppData.RS_SYSTEM);
            if (store.GetRecordSize(record) <= 0) return true;
            int[] free = [.. places.Where(place => store.GetRecordSize(place) <= 0)];
            try
            {
                if (free.Length > 0 && !Array.Exists(places, place => store.IsSame(record, place))) store.CopyRecord(record, free[0]);
                return true;
            }
            catch (Exception e) when (free.Length > 0)
            {
                // The file belongs to another user, or the disk is full.
                Log.Info("A save that can't be copied is moved.", e);
                return store.MoveRecord(record, free[0]);
            }
        }
        catch (Exception e)
        {
            Log.Error(e);
            return false;
        }
    }

    /// <summary>Sets everything up at the very first start.</summary>
    private void InitApp()
    {
        RecordStore.CreateRecordStore();
        using (var store = RecordStore.OpenRecordStore(AppData.RS_SYSTEM))
        {
            int half = (store.GetSizeAvailable() - RecordStore.GetRecordInfoSize()) / 2;
            foreach (int size in (int[])[SmallRecord, half, SmallRecord, half]) store.AddRecord(size);
        }
        apdat_.InitSystemSaveData();
        apdat_.SaveSystem();
    }

    /// <summary>Saves the player's time zone and when it changed. The game never reads them, but the support gets them with a player's saves.</summary>
    private void RememberTimeZone()
    {
        string zone = JTimeZone.GetDefault().GetID();
        if (apdat_.sysSave.strs![AppData.SYSSAVES_TIME_ZONE] == zone) return;
        apdat_.sysSave.strs[AppData.SYSSAVES_TIME_ZONE] = zone;
        apdat_.sysSave.lngs![AppData.SYSSAVEL_TIME_ZONE_SAVE_TIME_MILLIS] = AppData.GetTimeMillis();
        try
        {
            apdat_.SaveSystem();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    public bool StartGame(string name, int gender)
    {
        if (restoresGame_)
        {
            restoresGame_ = false;
            return RestoreGame();
        }
        Log.Println("slot = " + apdat_.sysSave.ints![AppData.SYSSAVEI_LAST_SAVE_SLOT]);
        if (apdat_.SaveDataExists()) return ContinueGame();
        if (!KeepUnreadableGames())
        {
            Push(LT("There's a saved game that can't be read,<br>and its files can't be moved.<br>Until they are, no new one begins."));
            return false;
        }
        NewGame(0, name, gender);
        return true;
    }

    private void NewGame(int map, string name, int gender)
    {
        apdat_.KeepsNewer = false;
        apdat_.NewGame(map, name, gender, firstGame: true);
        ShowMap();
    }

    /// <summary>
    /// Makes the map in the background, while the player reads hints. A replay makes the map in one long frame instead, as it needs the same random numbers in
    /// the same order.
    /// </summary>
    private void ShowMap()
    {
        formMan_.SetAsyncMethod((g, _) => ConnectForm.DrawLoading(g, ConnectForm.DISP_TYPE_MAP, rate: -1));
        formMan_.ChangeCurrentForm(apdat_.frmGame, ActionReplay.Mode == ActionReplay.Modes.None);
    }

    /// <summary>Copies the saves that can't be read, as a new game takes their place.</summary>
    /// <returns>False if there was a free place for one of them, but it couldn't be copied or moved there.</returns>
    private bool KeepUnreadableGames() =>
        // If the player has gone back to the save before the last one, RestoreGame has copied the last one already.
        (isBackupTried_ || KeepBroken(AppData.RSSYS_SAVE1, brokenGames_)) && KeepBroken(AppData.RSSYS_SAVE1_BACKUP, brokenGames_);

    /// <summary>The world of the last save, while it's being read in the background.</summary>
    private Task? loadedWorld_;

    /// <param name="game">The save to load. Null means the last one.</param>
    private bool ContinueGame(byte[]? game = null)
    {
        if (!apdat_.SaveDataExists())
        {
            Push(LT("セーブデータがありません"));
            return false;
        }
        SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
        try
        {
            if (apdat_.reservedAllInit_) apdat_.AllInit();
            apdat_.InitGameData();
            if (ActionReplay.Mode != ActionReplay.Modes.None)
            {
                // In a replay this thread loads the game itself. If it waited for another thread to do so, both would stand still: loading needs fonts, which
                // only this thread can give.
                apdat_.LoadGame(game);
                ShowMap();
                return true;
            }
            apdat_.LoadRecord(0, game);
        }
        catch (Exception e)
        {
            return GiveUp(e);
        }
        loadedWorld_ = loading_ = Task.Run(apdat_.LoadWorld);
        ChangeState(STATE_FADE_OUT);
        return true;
    }

    private bool ShowLoadedMap()
    {
        try
        {
            loadedWorld_!.GetAwaiter().GetResult();
            apdat_.FinishLoading();
            ShowMap();
            return true;
        }
        catch (Exception e)
        {
            return GiveUp(e);
        }
        finally
        {
            loadedWorld_ = null;
        }
    }

    /// <summary>Called when the save could be read, but no map could be made of it. All other screens are gone by then.</summary>
    internal void ComeBack(Exception failure)
    {
        mapFailure_ = failure;
        // Keeps the unfinished map from being drawn.
        apdat_.frmGame.DisposeOffscreen();
        apdat_.reservedAllInit_ = true;
        formMan_.ChangeCurrentForm(this, async: false);
    }

    private bool GiveUp(Exception e)
    {
        Log.Error(e);
        apdat_.save_ = null;
        OfferBackup();
        return false;
    }

    private void OfferBackup()
    {
        byte[]? game = ReadGame(AppData.RSSYS_SAVE1), backup = ReadGame(AppData.RSSYS_SAVE1_BACKUP);
        if (!isBackupTried_ && backup != null && (game == null || !game.SequenceEqual(backup)))
            Ask(DLGID_SAVE_RESTORE, LT("ロードに失敗しました\n１つ前のデータへ戻しますか？"), offersYes: true);
        else
        {
            // Neither save can be read. 1 stands for "no save", so the title's button now begins a new game.
            apdat_.sysSave.ints![AppData.SYSSAVEI_SAVE_EXISTS] = 1;
            TellOfLoss();
        }
    }

    private bool TellOfLoss() => Push(LT(IsForeign(AppData.RSSYS_SAVE1) || IsForeign(AppData.RSSYS_SAVE1_BACKUP)
        ? "Your saved game belongs to another user of this computer and can't be opened. Its files are kept."
        : "Your saved game is damaged and can't be read. Its files are kept."));

    /// <summary>Whether the system refuses to open the record.</summary>
    private static bool IsForeign(int record)
    {
        try
        {
            _ = RecordStore.ReadRecord(AppData.RS_SYSTEM, record);
            return false;
        }
        catch (Exception e)
        {
            return e is NotPermitException;
        }
    }

    /// <summary>Null if there's no such save, and if it's damaged.</summary>
    private static byte[]? ReadGame(int record)
    {
        try
        {
            return RecordStore.ReadRecord(AppData.RS_SYSTEM, record) is { Length: > 0 } data ? data : null;
        }
        catch (Exception e)
        {
            Log.Error(e);
            return null;
        }
    }

    /// <summary>Goes on with the save before the last one. The last one is copied first, as the next save takes its place.</summary>
    private bool RestoreGame()
    {
        isBackupTried_ = true;
        if (!KeepBroken(AppData.RSSYS_SAVE1, brokenGames_)) Log.Info("The damaged save isn't kept.");
        return ContinueGame(ReadGame(AppData.RSSYS_SAVE1_BACKUP));
    }

    /// <summary>The saves for the server's copy; null while there's nothing to keep.</summary>
    public static byte[]? BackupMethod()
    {
        var state = AppData.GetInstance();
        if (Config.DEBUG || state.save_ == null || !state.IsTopForm(state.frmGame_)) return null;
        return ReceivedSaves.PackPair();
    }
}
