using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using tests.screens;

namespace benchmarks;

/// <summary>
/// What a player must not wait for, each figure beside its limit: <c>dotnet run -c Release --project benchmarks limits</c>.
/// Medians of this thread's own processor time, so that others on the machine disturb little. "In play" means an update every
/// 50 ms: in between, other work empties the caches.
/// </summary>
internal static partial class Limits
{
    private const int Noon = 12 * 3600;

    /// <param name="part">"entities", "pictures", "motion", "idle" or a number of people; all without it.</param>
    public static void Show(string part = "")
    {
        if (int.TryParse(part, out int people)) _ = Realm(people);
        if (part.Split('x') is [var width, var height]) Draw(int.Parse(width), int.Parse(height));
        if (part is "" or "entities") Entities();
        if (part is "" or "pictures") Pictures();
        if (part is "" or "motion") foreach (string drawer in new[] { "card", "processor" }) Motion(drawer);
        if (part is "" or "idle") Idle();
        if (part != "") return;
        double thousand = Realm(1000), most = Realm(3000);
        Tell("3,000 people beside 1,000", most / thousand, "times", 3);
    }

    private static void Tell(string what, double value, string unit, double limit, bool isLeast = false) =>
        Console.WriteLine($"{what,-58} {value,9:0.00} {unit,-6} {(isLeast ? "least" : "limit")} {limit,6:0.##}{(value > limit != isLeast ? "  over" : "")}");

    /// <summary>Milliseconds that this thread has worked.</summary>
    private static double Now()
    {
        if (!OperatingSystem.IsLinux()) return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
        _ = GetTime(3, out Time time);
        return time.Seconds * 1000.0 + time.Nanoseconds / 1e6;
    }

    private struct Time
    {
        public long Seconds, Nanoseconds;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int GetTime(int clock, out Time time);

    private static double Median(int times, Action work, int pause = 0)
    {
        double[] took = new double[times];
        for (int i = 0; i < times; i++)
        {
            if (pause > 0) Thread.Sleep(pause);
            double start = Now();
            work();
            took[i] = Now() - start;
        }
        Array.Sort(took);
        return took[times / 2];
    }

    /// <summary>How many times as long one takes as the other. They take turns: what disturbs the machine disturbs both.</summary>
    private static double Beside(int times, Action work, Action other)
    {
        double[] ratios = new double[times];
        for (int i = 0; i < times; i++)
        {
            double start = Now();
            work();
            double middle = Now();
            other();
            ratios[i] = (middle - start) / (Now() - middle);
        }
        Array.Sort(ratios);
        return ratios[times / 2];
    }

    private sealed class Plain
    {
        public float x;
    }

    private static void Entities()
    {
        const int Count = 50_000;
        var world = new World("Limits");
        foreach (int[] filter in WorldBenchmarks.filters_) world.GetSubSet(Filter.And(filter));
        var entities = new Entity[Count];
        var plain = new Plain[Count];
        for (int i = 0; i < Count; i++)
        {
            entities[i] = Create(world);
            plain[i] = new Plain { x = i };
        }
        Tell("read a component of each entity, beside an array of objects", Beside(400, () => Sum(entities), () => Sum(plain)), "times", 2);
        foreach (Entity entity in entities) entity.Destroy();
        void Live(Entity[] all)
        {
            for (int i = 0; i < all.Length; i++) all[i] = Create(world);
            foreach (Entity one in all) one.Destroy();
            // As World.Update does each time: makes the components of destroyed entities free for new ones.
            ecs.ComponentSpares.Free();
        }
        Entity[] few = new Entity[1000], many = new Entity[100_000];
        // Runs Live until .NET has compiled all that it calls for the last time, so that no compiling is measured.
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < 1500;) Live(few);
        Tell("create and destroy 1,000 entities of four components", Median(400, () => Live(few)), "ms", 0.17);
        for (int i = 0; i < 10; i++) Live(many);
        Tell("100,000 of them at once", Median(25, () => Live(many)), "ms", 20);
        var bare = new BareStore(many.Length);
        int[] ids = new int[many.Length];
        void LiveBare() => bare.CreateAndDestroy(ids);
        for (int i = 0; i < 200; i++) LiveBare();
        // A quick store that also finds entities by their kind takes 4.8 times as long as the plain arrays; ours may take five times as long as such a store.
        Tell("the same beside plain arrays", Beside(25, () => Live(many), LiveBare), "times", 24);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++) entities[i] = Create(world);
        Tell("memory of such an entity", (GC.GetAllocatedBytesForCurrentThread() - before) / 1000.0, "bytes", 300);
    }

    private static Entity Create(World world) =>
        world.CreateEntity(EntityType.Base, isDraft: false).AddPosition(1, 2, 3).AddSpeed(1, 1, 1).AddDirection(1).AddDepth(0, 0);

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static float Sum(Plain[] all)
    {
        float sum = 0;
        foreach (Plain one in all) sum += one.x;
        return sum;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static float Sum(Entity[] all)
    {
        float sum = 0;
        foreach (Entity one in all) sum += one.position.x;
        return sum;
    }

    private static void Idle()
    {
        using var run = new GameRun();
        run.Host.KeepsPixels = false;
        GrownRealm.Begin(run);
        GrownRealm.Settle(run, 200);
        double start = Now();
        run.Play(100);
        Tell("a new realm's own thread, of one core", (Now() - start) / 50, "%", 5);
    }

    /// <summary>Milliseconds of an update in play.</summary>
    private static double Realm(int people)
    {
        using var run = new GameRun();
        run.Host.KeepsPixels = false;
        World world = GrownRealm.Begin(run);
        GrownRealm.Grow(run, world, people);
        var state = AppData.GetInstance();
        state.debugAutoSaveOff = true;
        state.save.ints![AppData.SAVEI_TIME] = Noon;
        GrownRealm.Settle(run, 1500);
        // Packs the memory, as loading a save does. Nobody gathers so many people in one evening, so such a realm has always been loaded.
        Lib.PackMemory();
        void Update()
        {
            state.frmGame._update(0);
            state.PopAllSubForms();
        }
        Tell($"update with {people:N0} people, one after the other", Median(400, Update), "ms", 5);
        void Save()
        {
            state.Save();
            lumet.tarn.io.RecordStore.AwaitWriting();
        }
        double inPlay = Median(100, Update, 48);
        Tell($"update with {people:N0} people, in play", inPlay, "ms", 5);
        // The first saves still compile what they call; the published game has that behind it.
        if (people == 1000) _ = Median(60, Save);
        if (people == 1000) Tell("save", Median(21, Save, 100), "ms", 8);
        if (people == 1000) Start(run.Host);
        return inPlay;
    }

    /// <summary>From the program's start to the moving map of the realm that was just saved.</summary>
    private static void Start(NullHost host)
    {
        using var run = new GameRun(host);
        double longest = 0;
        while (AppData.GetInstance().frmBoot_!.State != BootForm.STATE_MENU)
        {
            double start = Now();
            run.Frame();
            longest = Math.Max(longest, Now() - start);
            Thread.Sleep(1);
        }
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        double began = Environment.CpuUsage.TotalTime.TotalMilliseconds;
        int frames = 0;
        while (frames < 10)
        {
            double start = Now();
            run.Frame();
            longest = Math.Max(longest, Now() - start);
            if (FormManager.GetInstance() is var forms && !forms.IsFormChanging() && forms.GetTopForm() == AppData.GetInstance().frmGame_) frames++;
            Thread.Sleep(1);
        }
        Tell("from \"Start\" to the moving map, on all threads", Environment.CpuUsage.TotalTime.TotalMilliseconds - began, "ms", 2500);
        Tell("the longest frame from the program's start to there", longest, "ms", 100);
    }
}
