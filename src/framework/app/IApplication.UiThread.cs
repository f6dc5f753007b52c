using System.Threading;

namespace lumet.tarn.ui;

// Only the thread that runs the frames may use the engine. Other threads hand their engine work over here.
public abstract partial class IApplication
{
    public delegate object? UIMethod();

    /// <summary>A call that waits until the engine's thread makes it.</summary>
    public sealed class MethodTask
    {
        public readonly UIMethod? method1;
        public readonly Action? method2;
        public Exception? error;
        public object? result;
        public volatile bool finished;

        /// <summary>Whether the caller waits for the result or the failure.</summary>
        internal bool IsAwaited { get; init; }

        public MethodTask(Action method) => method2 = method;

        public MethodTask(UIMethod method) => method1 = method;

        public void Call()
        {
            if (method1 != null) result = method1();
            else method2?.Invoke();
        }

        public override string? ToString() => (method1 ?? (Delegate?)method2)?.ToString();
    }

    private readonly Lock lockUITask_ = new();
    private readonly List<MethodTask> uiMethodTasks_ = [], updateMethodTasks_ = [];
    // True while the update pass runs.
    protected bool update_;
    protected Thread? uiThread_;
    private volatile bool closed_;

    /// <summary>Raised after every update.</summary>
    public event EventHandler? Updated;

    public bool CheckUiThread() => uiThread_ == null || uiThread_ == Thread.CurrentThread;

    /// <summary>
    /// Called on the engine thread, it runs the method at once; else that thread runs it as soon as it can. With wait the caller gets the result or the error.
    /// </summary>
    public object? RunOnUiThread(UIMethod start, bool wait)
    {
        if (!CheckUiThread()) return Queue(new MethodTask(start) { IsAwaited = wait });
        try
        {
            return start();
        }
        catch (Exception e)
        {
            Report("RunOnUiThread", start, e, wait);
            if (wait) throw;
            return null;
        }
    }

    public void RunOnUiThread(Action start, bool wait)
    {
        if (!CheckUiThread())
        {
            Queue(new MethodTask(start) { IsAwaited = wait });
            return;
        }
        try
        {
            start();
        }
        catch (Exception e) when (!wait)
        {
            Report("RunOnUiThread", start, e, isAwaited: false);
        }
    }

    /// <summary>Logs a failure. Where no caller waits for the work, only the log tells of the failure, so it counts as an error there.</summary>
    private static void Report(string place, object work, Exception e, bool isAwaited)
    {
        if (!isAwaited) Log.Error($"{place}:{work}", e);
        else if (Config.PRINT) Log.Println($"{place}:{work}:{e}");
    }

    private object? Queue(MethodTask task)
    {
        lock (lockUITask_)
        {
            if (!closed_) uiMethodTasks_.Add(task);
            else if (task.IsAwaited) throw new java.lang.ThreadStopException();
        }
        if (!task.IsAwaited) return null;
        Await(task);
        if (task.error != null) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(task.error);
        return task.result;
    }

    private static void Await(MethodTask task)
    {
        while (!task.finished) Thread.Sleep(1);
    }

    /// <summary>Called when the engine is gone: ends the waiting of all callers with an error.</summary>
    private void ReleaseCallers()
    {
        lock (lockUITask_)
        {
            foreach (MethodTask task in uiMethodTasks_)
            {
                task.error = new java.lang.ThreadStopException();
                task.finished = true;
            }
            uiMethodTasks_.Clear();
            closed_ = true;
        }
    }

    /// <summary>Runs what other threads have handed over; returns how many calls succeeded.</summary>
    public int ExecuteUIMethods()
    {
        int count = 0;
        while (true)
        {
            MethodTask task;
            lock (lockUITask_)
            {
                if (uiMethodTasks_.Count == 0) return count;
                task = uiMethodTasks_[0];
                uiMethodTasks_.RemoveAt(0);
            }
            try
            {
                task.Call();
                count++;
            }
            catch (Exception e)
            {
                Report("ExecuteUIMethods", task, e, task.IsAwaited);
                task.error = e;
            }
            task.finished = true;
        }
    }

    /// <summary>Runs what waits for the update pass; the first failure leaves the rest for the next update.</summary>
    public int ExecuteUpdateMethods()
    {
        int count = 0;
        while (updateMethodTasks_.Count > 0)
        {
            MethodTask task = updateMethodTasks_[0];
            updateMethodTasks_.RemoveAt(0);
            try
            {
                task.Call();
                count++;
            }
            catch (Exception e)
            {
                if (Config.PRINT) Log.Println("ExecuteUpdateMethods:" + task + ":" + e);
                task.error = e;
                throw;
            }
            finally
            {
                task.finished = true;
            }
        }
        return count;
    }

    /// <summary>A handler that was already added isn't added again.</summary>
    public void AddUpdatedEvent(EventHandler handler)
    {
        foreach (EventHandler known in Delegate.EnumerateInvocationList(Updated))
            if (known == handler) return;
        Updated += handler;
    }

    public void RemoveUpdatedEvent(EventHandler handler) => Updated -= handler;

    private void RaiseUpdated() => Updated?.Invoke(this, EventArgs.Empty);
}
