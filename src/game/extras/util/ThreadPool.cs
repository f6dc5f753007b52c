using System.Collections.Concurrent;
using System.Threading;

namespace ext.util;

/// <summary>One worker for what may take its time: one thing after another, in the order in which they came.</summary>
public static class ThreadPool
{
    private static readonly BlockingCollection<Action> queue_ = [];

    static ThreadPool() => new Thread(Work) { IsBackground = true, Name = "Worker" }.Start();

    public static bool QueueThread(Action<object?> callback, object? state)
    {
        queue_.Add(() => callback(state));
        return true;
    }

    private static void Work()
    {
        foreach (Action task in queue_.GetConsumingEnumerable())
            try
            {
                task();
            }
            catch (Exception e)
            {
                lumet.tarn.util.Log.Error(e);
            }
    }
}
