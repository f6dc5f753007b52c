/*
 * Collects counts and whole requests in memory and sends them when another request has gone
 * through. AccessCounter adds to one of two counter lists, and ConnectAsync puts a request in a
 * queue. Connected then empties both by way of ConnectAccessCounter and ExecuteConnectTask, which
 * do nothing before login or offline. counterLock_ guards the counters, ExecuteConnectTask_Lock
 * the queue and isDelivering_; neither is held while a request is under way, so the game can go on
 * counting and queueing.
 */
namespace lumet.tarn.system;

// What is sent when there's time: counters, and requests that may wait.
public abstract partial class LumetBase
{
    public const int ACCESSCOUNT_COMMON = 0, ACCESSCOUNT_USER = 1;

    /// <summary>
    /// LimitMax caps the attempts and days of a request, which Serialize writes as one byte each.
    /// Maintenance is compared with GetErrorCode after a failed delivery.
    /// </summary>
    private const int LimitMax = 100, Maintenance = 2;
    private const long DayMs = 86400000;

    public sealed class AccessCount(string name)
    {
        public readonly string name_ = name;
        public long value_;

        /// <summary>
        /// Gives the form in which the server gets a count: "boot+1", "boot-3", "boot+0". A pattern
        /// in batchable_ looks for "boot+1", so a change here must be made there too.
        /// </summary>
        public override string ToString() => name_ + (value_ < 0 ? "" : "+") + value_;
    }

    /// <summary>A request that's kept to be sent later.</summary>
    public sealed class ConnectTask
    {
        public string url_ = "";
        public byte[]? send_;
        public long time_;
        public int count_;
        /// <summary>For how many days, and how many times, the game tries to send the request; −1 for no limit.</summary>
        public int dayMax_, countMax_;

        /// <summary>
        /// Days are whole ones: with dayMax_ 1 the request is valid until 86,400,000 ms have
        /// passed. Deliver asks this only after a failure, so even an old request is sent once
        /// more.
        /// </summary>
        public bool IsValid => (dayMax_ == -1 || (ClockTime.GetTime() - time_) / DayMs < dayMax_) && (countMax_ == -1 || count_ < countMax_);

        public void Serialize(OutputStream os)
        {
            StreamUtil.WriteString(os, url_);
            // The flag keeps a request without a body apart from one with an empty body.
            StreamUtil.WriteBoolean(os, send_ != null);
            if (send_ != null) StreamUtil.Write(os, send_, size: true);
            StreamUtil.WriteLong(os, time_);
            StreamUtil.WriteByte(os, count_);
            StreamUtil.WriteByte(os, dayMax_);
            StreamUtil.WriteByte(os, countMax_);
        }

        /// <summary>
        /// The initializers run in the order they're written, which must stay the order of the
        /// writes in Serialize.
        /// </summary>
        public static ConnectTask Deserialize(InputStream stream) => new()
        {
            url_ = StreamUtil.ReadString(stream) ?? "",
            send_ = StreamUtil.ReadBoolean(stream) ? StreamUtil.Read(stream, size: true) : null,
            time_ = StreamUtil.ReadLong(stream),
            count_ = StreamUtil.ReadByte(stream),
            dayMax_ = StreamUtil.ReadByte(stream),
            countMax_ = StreamUtil.ReadByte(stream),
        };
    }

    private readonly object counterLock_ = new(), ExecuteConnectTask_Lock = new();
    private List<AccessCount> accessCounter_ = [], userCounter_ = [];
    private List<ConnectTask> connectTaskList_ = [];
    /// <summary>
    /// Read and changed only under ExecuteConnectTask_Lock.
    /// </summary>
    private bool isDelivering_;

    private void ClearCounters()
    {
        lock (counterLock_) (accessCounter_, userCounter_) = ([], []);
    }

    public void AccessCounter(int type, string name) => AccessCounter(type, name, 1, save: true);
    public void AccessCounter(int type, string name, int up) => AccessCounter(type, name, up, save: true);

    public void AccessCounter(int type, string name, int up, bool save)
    {
        // Each type but ACCESSCOUNT_COMMON counts for the user. The lock is released before Save,
        // and if saving fails the count still stands in memory.
        lock (counterLock_) Count(type == ACCESSCOUNT_COMMON ? accessCounter_ : userCounter_, name, up);
        if (!save) return;
        try
        {
            Save();
        }
        catch (Exception e)
        {
            Log.Info("A counter isn't saved yet.", e);
        }
    }

    /// <summary>
    /// Keeps one entry per name and sums into it. The caller must hold counterLock_.
    /// </summary>
    private static void Count(List<AccessCount> counters, string name, long up)
    {
        AccessCount? counter = counters.Find(known => known.name_ == name);
        if (counter == null) counters.Add(counter = new AccessCount(name));
        counter.value_ += up;
    }

    public virtual void ConnectAccessCounter()
    {
        if (!login_ || OfflineMode) return;
        // If this throws, the user's counters aren't sent this time and stay in their list.
        SendCounters(ref accessCounter_, "counter.php", MakeQuery("pkg", GetPackageName()));
        SendCounters(ref userCounter_, "user_counter.php", "");
    }

    private void SendCounters(ref List<AccessCount> counters, string script, string more)
    {
        // The field, passed by ref, gets a new list under the lock. Counts made during the request
        // go there, and a second call meanwhile can't send the same counts again.
        List<AccessCount> sent;
        lock (counterLock_)
        {
            if (counters.Count == 0) return;
            (sent, counters) = (counters, []);
        }
        try
        {
            HttpConnect(MakeUrl(script + MakeQuery("values", string.Join(',', sent)) + more), null, check: true);
        }
        catch
        {
            lock (counterLock_)
            {
                // The request has failed. Its counts are kept for the next request, together with what was counted meanwhile.
                foreach (AccessCount counter in counters) Count(sent, counter.name_, counter.value_);
                // With boot+2 sent in vain and boot+1 counted meanwhile, the list now holds
                // boot+3.
                counters = sent;
            }
            throw;
        }
        // Stands outside the try: if Save threw inside it, counts that the server has already
        // taken would be put back and sent twice.
        Save();
    }

    public static void ConnectAsync(string cgi, byte[]? send) => ConnectAsync(cgi, send, 2, 1);

    /// <summary>Keeps a request to send it later. A game that has no server keeps none.</summary>
    /// <param name="count">Attempts; −1 is no limit.</param>
    /// <param name="day">Days it's worth sending.</param>
    public static void ConnectAsync(string cgi, byte[]? send, int count, int day)
    {
        LumetBase client = GetInstance();
        if (client.host_ == "") return;
        // The body is cloned because the caller may change its array before the request goes out.
        // Math.Min lets −1, no limit, through.
        var task = new ConnectTask
        {
            url_ = client.MakeUrl(cgi, send),
            send_ = (byte[]?)send?.Clone(),
            time_ = ClockTime.GetTime(),
            countMax_ = Math.Min(count, LimitMax),
            dayMax_ = Math.Min(day, LimitMax),
        };
        lock (client.ExecuteConnectTask_Lock) client.connectTaskList_.Add(task);
    }

    public virtual int GetAsyncConnectNum()
    {
        lock (ExecuteConnectTask_Lock) return connectTaskList_.Count;
    }

    public virtual void ExecuteAsyncConnects()
    {
        try
        {
            ExecuteConnectTask();
        }
        catch (Exception e)
        {
            Log.Info("Requests wait for another time.", e);
        }
    }

    /// <summary>Sends the requests that wait, until one fails. Only one thread does so at a time; others may add requests meanwhile.</summary>
    public void ExecuteConnectTask()
    {
        if (!login_ || OfflineMode) return;
        // A flag is used because the lock can't be held while sending, and because a lock lets its
        // own thread in again. A nested call during a delivery returns here.
        lock (ExecuteConnectTask_Lock)
        {
            if (isDelivering_) return;
            isDelivering_ = true;
        }
        try
        {
            // Ends when the queue is empty or a delivery fails. A failed request goes to the end,
            // so after A fails in A, B, C the next run starts with B.
            while (Take() is { } task && Deliver(task)) { }
        }
        finally
        {
            lock (ExecuteConnectTask_Lock) isDelivering_ = false;
        }
    }

    /// <summary>
    /// The request leaves the queue before it's sent, so GetAsyncConnectNum doesn't count it during
    /// delivery.
    /// </summary>
    private ConnectTask? Take()
    {
        lock (ExecuteConnectTask_Lock)
        {
            if (connectTaskList_.Count == 0) return null;
            ConnectTask task = connectTaskList_[0];
            connectTaskList_.RemoveAt(0);
            return task;
        }
    }

    private bool Deliver(ConnectTask task)
    {
        // Counted before the attempt: with countMax_ 2, the first failure leaves 1 and the request
        // is queued again, the second leaves 2 and it's dropped.
        task.count_++;
        try
        {
            // A URL without a user gets the one who is logged in now, not at the time of queueing.
            HttpConnect(task.url_.Contains("&userid=") ? task.url_ : task.url_ + "&userid=" + userId_, task.send_, check: true);
            return true;
        }
        catch (Exception e)
        {
            Log.Info("A request waits for another time.", e);
            // While the server is closed for maintenance, a failure doesn't count as one of the request's attempts.
            bool isClosed = GetErrorCode() == Maintenance;
            if (isClosed) task.count_--;
            // During maintenance the request is kept even if its days are over.
            if (isClosed || task.IsValid)
                lock (ExecuteConnectTask_Lock)
                    connectTaskList_.Add(task);
            return false;
        }
    }

    /// <summary>Called after each request. Sends the access counters, and other requests that still wait.</summary>
    protected virtual void Connected(string? cgi, byte[]? send, bool split)
    {
        // Each call has its own try, so failing counters don't hold up the queue, and neither
        // failure reaches the code that made the request.
        Try(ConnectAccessCounter);
        Try(() => ExecuteConnectTask());

        static void Try(Action send)
        {
            try
            {
                send();
            }
            catch (Exception e)
            {
                Log.Info("Counters and requests wait for another time.", e);
            }
        }
    }

    private static string GetPackageName() => IApplication.GetCurrentApp()?.GetPackageName() ?? "";
}
