using System.Threading;
using lumet.tarn.form;
using lumet.tarn.system;

namespace lumet.tarn.ui;

/// <summary>
/// Drives saving. The game's own subclass packs the blocks of the save and writes the finished record. A save that the
/// game waits for runs on the engine thread; an automatic one runs beside the game.
/// </summary>
public abstract partial class SaveRecorder : SaveRecorderBase
{
    /// <summary>Packs a block of the save; only reads the game's state.</summary>
    public delegate byte[]? PackMethod(int id);
    public delegate void PreSaveMethod();
    /// <summary>Gets the finished record to write.</summary>
    public delegate void PostSaveMethod(byte[] save);
    public delegate void PrePackMethod();
    public delegate void PostPackMethod(byte[]?[] blocks);

    private const int Manual = 0, Auto = 1;
    private const int LockPollMs = 10;

    private readonly bool[] saveReserve_ = new bool[2];
    private readonly object SaveGame_lock = new();
    private Thread? lockThread_;
    private int lockThreadCount_;

    /// <summary>Saves now, or with immediate off at the end of the running frame.</summary>
    public void SaveGame(bool auto, bool immediate)
    {
        if (!UiThread.IsHere)
        {
            UiThread.Run(() => SaveGame(auto, immediate));
            return;
        }
        lock (SaveGame_lock)
        {
            if (!immediate)
            {
                saveReserve_[auto ? Auto : Manual] = true;
                return;
            }
            Lock();
            try
            {
                if (!auto) CancelAutoSave();
                LumetBase.GetInstance()?.OnSaveGameBegin();
                PreSaveGame();
                OnSaveGame(auto);
                PostSaveGame();
                LumetBase.GetInstance()?.OnSaveGameEnd();
            }
            finally
            {
                Unlock(false);
            }
        }
        IApplication.GetCurrentApp()?.StartAsyncConnectThread();
    }

    /// <summary>Writes the small record of settings.</summary>
    public void SaveSystem()
    {
        if (!UiThread.IsHere)
        {
            UiThread.Run(SaveSystem);
            return;
        }
        lock (SaveGame_lock) OnSaveSystem();
    }

    protected abstract void OnSaveGame(bool auto);

    protected abstract void OnSaveSystem();

    protected virtual void PreSaveGame() { }

    protected virtual void PostSaveGame() { }

    /// <summary>
    /// Packs all blocks into the record and gives it to <paramref name="postSave"/>. Afterwards the record has its former blocks again. An automatic save does
    /// this in a thread of its own.
    /// </summary>
    protected void SaveGame(bool auto, PropertyBase property, PackMethod pack, PreSaveMethod? preSave, PostSaveMethod? postSave,
        PrePackMethod? prePack, PostPackMethod? postPack, bool log)
    {
        if (auto && IApplication.GetCurrentApp() is { termination_: false } && FormManagerBase.GetInstance() is not null)
        {
            StartAutoSave(property, pack, preSave, postSave, prePack, postPack, log);
            return;
        }
        CancelAutoSave();
        byte[]?[] blocks = property.bins!, kept = (byte[]?[])blocks.Clone();
        try
        {
            preSave?.Invoke();
            prePack?.Invoke();
            for (int id = 0; id < blocks.Length; id++) blocks[id] = pack(id);
            postPack?.Invoke(blocks);
            postSave?.Invoke(property.ToByteArray());
        }
        finally
        {
            kept.CopyTo(blocks, 0);
        }
    }

    public override void Lock()
    {
        while (lockThreadCount_ > 0 && lockThread_ != Thread.CurrentThread) Thread.Sleep(LockPollMs);
        lockThread_ = Thread.CurrentThread;
        lockThreadCount_++;
    }

    public override void Unlock(bool forced)
    {
        if (--lockThreadCount_ < 1 || forced) (lockThreadCount_, lockThread_) = (0, null);
        if (!forced) return;
        for (int i = Manual; i <= Auto; i++)
        {
            if (!saveReserve_[i]) continue;
            saveReserve_[i] = false;
            try
            {
                SaveGame(i == Auto, immediate: true);
            }
            catch (Exception e)
            {
                Log.Error("The game couldn't be saved.", e);
            }
        }
    }

    // Offered, but not used by this game.

    public void Unlock() => Unlock(false);
}
