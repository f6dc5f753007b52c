using System.Threading;

namespace lumet.tarn.form;

/// <summary>Lets a worker thread hold the updates back while it works with the game's data.</summary>
public partial class FormManagerBase
{
    private const int PollMs = 1;

    private readonly object lockUpdateLock_ = new();
    private bool lockUpdate_;
    private int lockUpdateCount_;
    private long lockUpdateTime_;
    private int runningPasses_;
    private volatile bool waitLateUpdate_;
    private volatile bool requestSynchronize_, synchronizing_;

    /// <summary>Waits for the end of an update pass; false when the application ends or waits for something else, and no pass will end.</summary>
    public bool WaitLateUpdate()
    {
        var app = IApplication.GetCurrentApp();
        if (app == null || app.CheckUiThread()) return true;
        waitLateUpdate_ = true;
        while (waitLateUpdate_)
        {
            if (app.IsWaiting() || app.IsTermination())
            {
                waitLateUpdate_ = false;
                return false;
            }
            Thread.Sleep(PollMs);
        }
        return true;
    }

    /// <summary>
    /// Holds all updates back, after waiting for the end of a running one. That update could itself be waiting for this thread, so
    /// <paramref name="isCancelled"/> can end the wait. The answer is then false, and nothing is held back.
    /// </summary>
    public bool LockUpdate(Func<bool>? isCancelled)
    {
        bool isDriver = IApplication.GetCurrentApp()?.CheckUiThread() ?? true;
        lock (lockUpdateLock_)
        {
            while (runningPasses_ > 0 && !isDriver)
            {
                if (isCancelled?.Invoke() == true) return false;
                Monitor.Wait(lockUpdateLock_, PollMs * 10);
            }
            if (!lockUpdate_) lockUpdateTime_ = 0;
            lockUpdate_ = true;
            lockUpdateCount_++;
            return true;
        }
    }

    /// <summary>Lets the updates go on; returns for how many milliseconds they were held back.</summary>
    public long UnlockUpdate()
    {
        lock (lockUpdateLock_)
        {
            if (--lockUpdateCount_ > 0) return 0;
            lockUpdateCount_ = 0;
            lockUpdate_ = false;
            Monitor.PulseAll(lockUpdateLock_);
            return lockUpdateTime_ == 0 ? 0 : Now() - lockUpdateTime_;
        }
    }

    private void EnterPass()
    {
        while (true)
        {
            lock (lockUpdateLock_)
            {
                if (!lockUpdate_ || runningPasses_ > 0)
                {
                    runningPasses_++;
                    return;
                }
                if (lockUpdateTime_ == 0) lockUpdateTime_ = Now();
                Monitor.Wait(lockUpdateLock_, PollMs);
            }
            // The worker that holds the updates back may need this thread.
            IApplication.GetCurrentApp()?.ExecuteUIMethods();
        }
    }

    private void LeavePass()
    {
        lock (lockUpdateLock_)
        {
            runningPasses_--;
            Monitor.PulseAll(lockUpdateLock_);
        }
    }

    private void Park()
    {
        if (!requestSynchronize_) return;
        synchronizing_ = true;
        IApplication.GetCurrentApp()?.Wait(() => !requestSynchronize_, PollMs, 0);
        synchronizing_ = false;
    }
}
