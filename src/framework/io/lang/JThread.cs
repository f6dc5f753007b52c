/*
 * Wraps a .NET thread in the shape of a Java one. A worker's action goes through Run, which marks
 * the thread as a worker and ends quietly on ThreadStopException. Setting abort_ interrupts
 * nothing: Sleep tests it once its wait is over, and throws only on marked threads. CurrentThread
 * wraps the running thread, even one that wasn't started here, and remembers it in a shared
 * buffer.
 */
using System.Threading;

namespace java.lang;

/// <summary>A thread. Workers that sleep through <see cref="Sleep"/> end by themselves when the application stops.</summary>
public class JThread
{
    /// <summary>
    /// The numbers aren't ordered by urgency: 1 is the highest priority, 2 the lowest.
    /// </summary>
    public const int NORM_PRIORITY = 0;
    public const int MAX_PRIORITY = 1;
    public const int MIN_PRIORITY = 2;

    private const int KnownMax = 7;

    private static readonly List<JThread> threadBuffer_ = [];

    /// <summary>Set once, when the application terminates: workers end at their next sleep, the engine thread goes on.</summary>
    public static volatile bool abort_;

    /// <summary>
    /// Each thread has its own copy, so one that didn't pass through Run reads false and Sleep
    /// doesn't stop it.
    /// </summary>
    [ThreadStatic] private static bool isWorker_;

    private readonly Thread? thread_;

    /// <summary>
    /// Without a thread beneath, Start and Interrupt do nothing and IsAlive is false.
    /// </summary>
    public JThread()
    {
    }

    public JThread(JRunnable target) : this(target.Run)
    {
    }

    public JThread(Action start) => thread_ = new Thread(() => Run(start)) { IsBackground = true };

    private JThread(Thread thread) => thread_ = thread;

    /// <summary>A worker that fails is logged; it doesn't take the game with it.</summary>
    private static void Run(Action start)
    {
        isWorker_ = true;
        try
        {
            start();
        }
        catch (ThreadStopException)
        {
        }
        catch (Exception e)
        {
            Log.Error("A worker thread failed.", e);
        }
    }

    public void Start() => thread_?.Start();
    public void Interrupt() => thread_?.Interrupt();
    public bool IsAlive => thread_ is { IsAlive: true };

    public static void Sleep(long millis)
    {
        Thread.Sleep((int)millis);
        if (abort_ && isWorker_) throw new ThreadStopException();
    }

    public static JThread CurrentThread()
    {
        var current = Thread.CurrentThread;
        lock (threadBuffer_)
        {
            foreach (var known in threadBuffer_)
                if (known.thread_ == current) return known;
            // Runs when a new thread meets seven or more known ones. Sleeping threads go too, as
            // their state includes WaitSleepJoin. Such a thread gets a new wrapper at its next
            // call, which equals the old one because Equals compares the threads beneath.
            if (threadBuffer_.Count >= KnownMax) threadBuffer_.RemoveAll(t => t.thread_!.ThreadState is not (ThreadState.Running or ThreadState.Background));
            var thread = new JThread(current);
            threadBuffer_.Add(thread);
            return thread;
        }
    }

    public override bool Equals(object? obj) => obj switch
    {
        JThread other => thread_ == other.thread_,
        Thread other => thread_ == other,
        _ => false,
    };

    public override int GetHashCode() => thread_?.GetHashCode() ?? 0;
    public static bool operator ==(JThread? a, JThread? b) => a is null ? b is null : b is not null && a.Equals(b);
    public static bool operator !=(JThread? a, JThread? b) => !(a == b);

    // Offered, but not used by this game.

    private int priority_;

    public int GetPriority() => priority_;

    public void SetPriority(int newPriority)
    {
        priority_ = newPriority;
        // A number outside 0 to 2 is remembered for GetPriority but leaves the thread's priority
        // alone.
        if (thread_ == null || newPriority is < NORM_PRIORITY or > MIN_PRIORITY) return;
        thread_.Priority = newPriority switch
        {
            MAX_PRIORITY => ThreadPriority.Highest,
            MIN_PRIORITY => ThreadPriority.Lowest,
            _ => ThreadPriority.Normal,
        };
    }

    public static void Yield() => Thread.Sleep(0);

    public static bool IsCurrentThread(JThread? thread) => thread is not null && thread.thread_ == Thread.CurrentThread;
}
