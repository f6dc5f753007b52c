/*
 * Runs the start as a list of named steps, worked through one after another. Init calls
 * MakeProcessList, where OnInit may add the game's own steps between the fixed ones and the end
 * step. Start then passes each name to Run, which does the built-in work or hands an unknown name
 * to OnStart. The position processNow_ is shared: Start moves it, and GetStartProgress reads it to
 * weigh what is done. Start throws until Init has set init_.
 */
using System.Text.RegularExpressions;
using lumet.tarn.analytics;
using lumet.tarn.io;
using lumet.tarn.native;

namespace lumet.tarn.system;

// The start, step by step, on a thread of its own.
public abstract partial class LumetBase
{
    private const string StepLogin = "login", StepApplist = "applist", StepStart = "start", StepEnd = "end";

    public sealed class StartProcess(string name, int taskCount, int weight)
    {
        public readonly string Name = name;
        public readonly int TaskCount = taskCount, Weight = weight;
        /// <summary>
        /// Counts towards TaskCount, so that a step in progress can add a fraction of its Weight to
        /// the total.
        /// </summary>
        public int TaskIndex;

        public StartProcess(string name, int taskCount) : this(name, taskCount, taskCount) { }
    }

    /// <summary>
    /// Element 0 follows the login and the app list, element 1 jumps to 100 in the end step; the
    /// progress is their mean.
    /// </summary>
    private readonly int[] prgStart_ = new int[2];
    private List<StartProcess> processList_ = [];
    private int processNow_;
    private bool processProgressOn_;

    private void MakeProcessList()
    {
        Array.Clear(prgStart_);
        (processNow_, processList_) = (0, [new(StepLogin, 2), new(StepApplist, 1), new(StepStart, 1)]);
        // Counted before OnInit, so that a different count afterwards shows that the game has
        // added steps and progress must go by weights.
        int count = processList_.Count;
        OnInit();
        processProgressOn_ = processList_.Count != count;
        AddStartProcess(StepEnd);
    }

    protected void AddStartProcess(string name) => AddStartProcess(name, 1, 1);
    protected void AddStartProcess(string name, int taskCount, int weight) => processList_.Add(new StartProcess(name, taskCount, weight));

    /// <summary>
    /// Capped at 100 and never lowered by a smaller value; only clearing the array takes it back.
    /// </summary>
    public void SetSystemStartProgress(int progress) => prgStart_[0] = Math.Max(prgStart_[0], Math.Min(progress, 100));

    /// <summary>After a failure the next call goes on with the step that failed. Without a network the game plays offline for this run.</summary>
    public void Start()
    {
        if (!init_) throw new InvalidOperationException("LumetServiceが初期化されていません");
        if (start_) return;
        Array.Clear(prgStart_);
        if (!OfflineMode && networkLevel_ >= NETLEVEL_MIDDLE && !CanReachServer) GoOffline("There's no network.", null);
        if (Config.DEBUG && !OfflineMode && IsOftenBlocked(pubHost_))
            LumetPlugin.ShowToast(Language.LT("『<0>』は海外でブロックされる可能性があります。\n別の名前でドメインを登録しましょう。", pubHost_), 0);
        HttpObject.IsStarting = true;
        try
        {
            // The position moves on only after Run has returned, so an exception leaves it on the
            // failed step for the next call.
            for (; processNow_ < processList_.Count; processNow_++) Run(processList_[processNow_].Name);
        }
        finally
        {
            HttpObject.IsStarting = false;
        }
    }

    /// <summary>Some countries block servers that have no domain name of their own.</summary>
    private static bool IsOftenBlocked(string host) =>
        NumericHost().IsMatch(host) || Deployment.SharedHosting != "" && host.Contains(Deployment.SharedHosting, StringComparison.OrdinalIgnoreCase);

    [GeneratedRegex(@"^(https?://)?\d+\.[\d.]+([:/]|$)")]
    private static partial Regex NumericHost();

    private static void GoOffline(string reason, Exception? e)
    {
        Log.Info(reason + " The game goes on without a server.", e);
        SetOfflineMode(true);
    }

    private void Run(string step)
    {
        switch (step)
        {
            case StepLogin:
                try
                {
                    ConnectLogin(enforce: false, networkLevel_ == NETLEVEL_MIDDLE && !CanReachServer);
                }
                catch (Exception e) when (e is IOException or LumetException or FormatException)
                {
                    // Offline mode must be set before the second login, which then runs without a
                    // server. An exception from that one leaves Start.
                    GoOffline("The login failed.", e);
                    ConnectLogin(enforce: false, retry: false);
                }
                SetSystemStartProgress(50);
                break;
            case StepApplist:
                UpdateAppList();
                SetSystemStartProgress(100);
                break;
            case StepStart:
                OnStart();
                break;
            case StepEnd:
                prgStart_[1] = 100;
                start_ = true;
                AnalyticsTracker.DispatchPageView();
                break;
            default:
                OnStart(step);
                break;
        }
    }

    // Offered, but not used by this game.

    /// <summary>In percent.</summary>
    public int GetStartProgress()
    {
        // Without added steps, 50 after the login gives 25, the app list gives 50, and the end
        // step gives 100.
        if (!processProgressOn_) return (prgStart_[0] + prgStart_[1]) / 2;
        int total = 0, done = 0;
        for (int i = 0; i < processList_.Count; i++)
        {
            StartProcess step = processList_[i];
            total += step.Weight;
            // With an added step of weight 4 and 2 tasks, the weights 2, 1, 1, 4 and 1 make 9.
            // When that step begins, 4 * 100 / 9 gives 44; with TaskIndex at 1 it's 6 * 100 / 9,
            // so 66.
            if (i < processNow_) done += step.Weight;
            else if (i == processNow_ && step.TaskCount != 0) done += step.Weight * step.TaskIndex / step.TaskCount;
        }
        return total == 0 ? 0 : done * 100 / total;
    }
}
