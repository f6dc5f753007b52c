using java.lang;
using lumet.tarn.form;
using lumet.tarn.native;

namespace lumet.tarn.ui;

// Saves while the game runs. All blocks are packed twice, to see which ones change meanwhile. Only these are packed once more while the updates are held back,
// so that the game stands still only briefly.
public abstract partial class SaveRecorder
{
    /// <summary>How a save went.</summary>
    private sealed class AutoSaveLogData(int blocks)
    {
        /// <summary>Milliseconds that the updates were held back, in all and the last time.</summary>
        public long LockTotalTime, LockTime;
        public int TryCount;
        /// <summary>The blocks, those that change most often first, and how often each one differed.</summary>
        public int[] DataIds = [.. Enumerable.Range(0, blocks)], DataMis = new int[blocks];
    }

    /// <summary>The last try: all blocks are packed while the updates are held back.</summary>
    private const int FullTry = 5;
    private const int FormPollMs = 100;

    private readonly System.Threading.Lock asLock_ = new();
    private volatile JThread? asThread_;
    private volatile bool asRedo_, asCancel_, asCheckSaveForm_;
    private volatile FormBase[] asForms_ = [];
    private PropertyBase? asProperty_;
    private PackMethod? asPackMethod_;
    private PreSaveMethod? asPreSaveMethod_;
    private PostSaveMethod? asPostSaveMethod_;
    private PrePackMethod? asPrePackMethod_;
    private PostPackMethod? asPostPackMethod_;
    private bool asLog_;

    private static long Now() => JSystem.CurrentTimeMillis();

    /// <summary>Starts an automatic save. If one is running already, that one starts over instead.</summary>
    private void StartAutoSave(PropertyBase property, PackMethod pack, PreSaveMethod? preSave, PostSaveMethod? postSave, PrePackMethod? prePack,
        PostPackMethod? postPack, bool log)
    {
        FormManagerBase forms = FormManagerBase.GetInstance()!;
        asForms_ = [.. Enumerable.Range(0, forms.GetFormsNum()).Select(forms.GetForm)
            .Where(form => form.formProcMode_ is not (FormManagerBase.MODE_INIT or FormManagerBase.MODE_FINISH))];
        lock (asLock_)
        {
            asRedo_ = asThread_ is not null;
            if (asRedo_) return;
            (asProperty_, asPackMethod_, asPreSaveMethod_, asPostSaveMethod_) = (property, pack, preSave, postSave);
            (asPrePackMethod_, asPostPackMethod_, asLog_) = (prePack, postPack, log);
            asThread_ = new JThread(AutoSaveRun);
        }
        asThread_.Start();
    }

    /// <summary>Whether a save runs that the player should see: not while another screen covers the game.</summary>
    public bool IsAutoSaving() => asThread_ is not null && asCheckSaveForm_ && CheckSaveForm();

    /// <summary>Gives up the automatic save that runs and waits for its end, so that two saves never write one record.</summary>
    public void CancelAutoSave()
    {
        if (asThread_ is null) return;
        asCancel_ = true;
        // While the application terminates, its Wait returns early: the loop goes on until the save has ended.
        var app = IApplication.GetCurrentApp();
        while (asThread_ is not null && app?.Wait(() => asThread_ is null, 1, 0) != true)
        {
            app?.ExecuteUIMethods();
            System.Threading.Thread.Sleep(1);
        }
        asCancel_ = false;
    }

    private bool IsBreak() => asCancel_ || asRedo_;

    private bool CheckSaveForm() => FormManagerBase.GetInstance()?.GetTopForm() is { } top && Array.IndexOf(asForms_, top) >= 0;

    private void AutoSaveRun()
    {
        try
        {
            do SaveBesideGame();
            while (GoesOn());
        }
        catch (Exception e)
        {
            // Only after a failure: after a good end the next save may have begun already, with a thread of its own.
            asThread_ = null;
            if (e is ThreadStopException) return;
            Log.Error("The automatic save has failed.", e);
            if (asLog_) LumetPlugin.ShowToast(e.Message, 0);
        }
    }

    /// <summary>Whether another save was asked for meanwhile. That's decided under the lock, so that none that's asked for at the very end is lost.</summary>
    private bool GoesOn()
    {
        lock (asLock_)
        {
            if (asRedo_ && !asCancel_) return true;
            asThread_ = null;
            return false;
        }
    }

    private void SaveBesideGame()
    {
        asRedo_ = false;
        asCheckSaveForm_ = true;
        long begin = Now();
        PreSaveGame();
        asPreSaveMethod_?.Invoke();
        // Nothing is packed yet: whoever has asked for another save meanwhile is served by this one.
        asRedo_ = false;
        if (asCancel_) return;

        long packBegin = Now();
        var log = new AutoSaveLogData(asProperty_!.bins!.Length);
        Property? data = MakeSaveData(asProperty_, log);
        long packTime = Now() - packBegin;
        if (!CheckSaveForm() || IsBreak()) return;
        asCheckSaveForm_ = false;
        if (data == null) throw new IOException("serialize failure (waiting)");
        asPostSaveMethod_?.Invoke(data.ToByteArray());
        PostSaveGame();
        if (!IsBreak() && asLog_) LumetPlugin.ShowToast(Describe(log, packTime, Now() - begin), 0);
    }

    private static string Describe(AutoSaveLogData log, long packTime, long time)
    {
        string text = $"try : {log.TryCount}\npack : {packTime} ms\ntotal : {time} ms";
        int[] missed = [.. log.DataIds.Where((_, i) => log.DataMis[i] > 0)];
        if (missed.Length > 0) text += "\nmiss : " + string.Join(',', missed);
        return log.LockTotalTime > 0 ? text + $"\nlock : {log.LockTime} / {log.LockTotalTime} ms" : text;
    }

    /// <summary>The record as it was at one moment of the game; null when the save is given up.</summary>
    private Property? MakeSaveData(PropertyBase src, AutoSaveLogData log)
    {
        FormManagerBase forms = FormManagerBase.GetInstance()!;
        int count = log.DataIds.Length;
        byte[]?[] before = new byte[]?[count], now = new byte[]?[count];
        var copy = new Property();
        while (!IsBreak())
        {
            if (++log.TryCount >= FullTry)
                for (int i = 0; i < count; i++) log.DataMis[i]++;
            if (log.TryCount == 1)
            {
                foreach (byte[]?[] blocks in (byte[]?[][])[before, now])
                {
                    if (!Await(forms)) return null;
                    long stamp = Prepare(copy, src);
                    bool packed = true;
                    foreach (int id in log.DataIds) packed &= !IsBreak() && PackFreely(blocks, id);
                    if (IsBreak() || !PostPack(blocks)) return null;
                    if (packed && forms.GetUpdateStartTime() == stamp) return Finish(copy, blocks);
                }
            }
            else if (!Await(forms) || !PackHeld(forms, copy, src, before, now, log)) return null;

            if (Compare(before, now, log)) return Finish(copy, now);
            if (log.TryCount >= FullTry) throw new IOException("serialize failure (full syncro)");
        }
        return null;
    }

    private static Property Finish(Property copy, byte[]?[] blocks)
    {
        copy.bins = blocks;
        return copy;
    }

    /// <summary>
    /// Waits until an update has ended and the screen on top is one that was open when the save was asked for. False when the save is given up.
    /// </summary>
    private bool Await(FormManagerBase forms)
    {
        if (!forms.WaitLateUpdate()) return false;
        for (; !asCancel_ && !CheckSaveForm(); JThread.Sleep(FormPollMs))
            if (forms.GetFormsNum() < 2) throw new IOException("serialize failure (changed form)");
        return !IsBreak();
    }

    /// <summary>
    /// Prepares the packing. The preparations may change the game, so they run on the engine thread, between two updates. Returns the last update's time stamp.
    /// </summary>
    private long Prepare(Property copy, PropertyBase src) => UiThread.Run(() =>
    {
        if (IsBreak()) return 0;
        asPrePackMethod_?.Invoke();
        CopyProperty(copy, src as Property ?? src.ToProperty());
        return FormManagerBase.GetInstance()!.GetUpdateStartTime();
    });

    private bool PostPack(byte[]?[] blocks)
    {
        asPostPackMethod_?.Invoke(blocks);
        return !IsBreak();
    }

    /// <summary>Packs a block while the game goes on and may change its data. If the packing fails for that reason, the block counts as changed.</summary>
    private bool PackFreely(byte[]?[] blocks, int id)
    {
        try
        {
            blocks[id] = asPackMethod_!(id);
            return true;
        }
        catch (Exception e) when (e is not ThreadStopException)
        {
            blocks[id] = null;
            return false;
        }
    }

    /// <summary>
    /// Packs the blocks that changed during earlier tries, and holds the game's updates back meanwhile. Packs the other blocks while the game goes on.
    /// </summary>
    private bool PackHeld(FormManagerBase forms, Property copy, PropertyBase src, byte[]?[] before, byte[]?[] now, AutoSaveLogData log)
    {
        int held = log.DataMis.Count(misses => misses > 0);
        if (!forms.LockUpdate(IsBreak)) return false;
        try
        {
            Prepare(copy, src);
            foreach (int id in log.DataIds.AsSpan(0, held))
            {
                if (IsBreak()) return false;
                before[id] = now[id] = asPackMethod_!(id);
            }
        }
        finally
        {
            log.LockTime = forms.UnlockUpdate();
            log.LockTotalTime += log.LockTime;
        }
        foreach (int id in log.DataIds.AsSpan(held))
        {
            if (IsBreak()) return false;
            before[id] = now[id];
            PackFreely(now, id);
        }
        return !IsBreak() && PostPack(now);
    }

    /// <summary>True when both packings are equal. Sorts the blocks in the log, so that those that have differed most often come first.</summary>
    private static bool Compare(byte[]?[] before, byte[]?[] now, AutoSaveLogData log)
    {
        bool equal = true;
        for (int i = 0; i < log.DataIds.Length; i++)
        {
            int id = log.DataIds[i];
            if (before[id] is { } a && now[id] is { } b && a.AsSpan().SequenceEqual(b)) continue;
            log.DataMis[i]++;
            equal = false;
        }
        int[] order = [.. Enumerable.Range(0, log.DataIds.Length).OrderByDescending(i => log.DataMis[i])];
        log.DataIds = Array.ConvertAll(order, i => log.DataIds[i]);
        log.DataMis = Array.ConvertAll(order, i => log.DataMis[i]);
        return equal;
    }

    /// <summary>Copies all but the record's own byte blocks.</summary>
    private static void CopyProperty(Property dst, Property src)
    {
        dst.SetData(src.ints);
        dst.SetData(src.lngs);
        dst.SetData(src.strs);
        dst.SetData(src.pros);
    }
}
