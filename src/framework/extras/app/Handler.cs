/*
 * Passes actions to the app's UI thread. Post does so directly, while PostDelayed and PostAtTime
 * put a record in a queue that a background thread watches. Add starts that thread when there is
 * none, and Run ends it when the queue is empty; lock_ guards both the queue and thread_.
 */
using System.Threading;
using java.lang;

namespace lumet.tarn.ui;

/// <summary>Posts calls to the engine thread, at once or later. Its own thread lives only while something waits.</summary>
public sealed class Handler(IApplication app)
{
    private const long None = long.MaxValue;
    private const int LongestWait = 1000;

    /// <summary>Either uptimeMillis or delayMillis is set; the other one is None.</summary>
    private sealed record PostData(Action start, long uptimeMillis, long delayMillis, long beginTime)
    {
        /// <summary>
        /// A delay of 500 begun at 1000 has 200 left at 1300. Zero or less means due.
        /// </summary>
        public long GetRest(long now) => uptimeMillis != None ? uptimeMillis - now : delayMillis - (now - beginTime);
    }

    private readonly Lock lock_ = new();
    private readonly List<PostData> postQueue_ = [];
    private Thread? thread_;

    public bool Post(Action action)
    {
        app.RunOnUiThread(action, wait: false);
        return true;
    }

    public bool PostDelayed(Action action, long delayMillis) => Add(new PostData(action, None, delayMillis, JSystem.CurrentTimeMillis()));

    /// <summary>
    /// The time is compared with JSystem.CurrentTimeMillis, so it must come from the same clock.
    /// </summary>
    public bool PostAtTime(Action action, long uptimeMillis) => Add(new PostData(action, uptimeMillis, None, JSystem.CurrentTimeMillis()));

    private bool Add(PostData data)
    {
        lock (lock_)
        {
            postQueue_.Add(data);
            if (thread_ != null) return true;
            thread_ = new Thread(Run) { IsBackground = true, Name = "Handler" };
            thread_.Start();
        }
        return true;
    }

    private void Run()
    {
        while (true)
        {
            long wait = LongestWait;
            var due = new List<PostData>();
            lock (lock_)
            {
                if (postQueue_.Count == 0)
                {
                    // Cleared under the same lock that Add takes, so an action added now either is
                    // seen by this thread or starts a new one.
                    thread_ = null;
                    return;
                }
                long now = JSystem.CurrentTimeMillis();
                foreach (PostData data in postQueue_)
                {
                    long rest = data.GetRest(now);
                    if (rest <= 0) due.Add(data);
                    else wait = Math.Min(wait, rest);
                }
                postQueue_.RemoveAll(due.Contains);
            }
            // Posted outside the lock, so that Add needn't wait for the app.
            foreach (PostData data in due) Post(data.start);
            // Sleeps until the nearest action is due, but at most LongestWait, since an action
            // added meanwhile doesn't wake the thread.
            if (due.Count == 0) Thread.Sleep((int)wait);
        }
    }
}
