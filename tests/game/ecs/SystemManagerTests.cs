/*
 * Checks how a World runs, enables and pauses its systems, and how interval systems count. The
 * nested systems derived from Logging write a line to the shared log_ at each callback, so the
 * list shows which were called and in what order. Interval systems are tested without the manager,
 * by calling NeedsUpdate once per pass.
 */
namespace tests.ecs;

public class SystemManagerTests
{
    private readonly World world_ = new("Test");
    private readonly List<string> log_ = [];

    [Fact]
    public void System_added_during_a_pass_runs_in_it_after_the_others()
    {
        var first = new First(world_, log_) { enabled = true };
        first.OnRun = () =>
        {
            if (world_.GetSystem<Third>() == null) world_.AddSystem(new Third(world_, log_) { enabled = true });
        };
        world_.AddSystems([first, new Second(world_, log_) { enabled = true }]);
        // Drops what was logged while the systems were set up, so that only the pass is compared.
        log_.Clear();
        world_.Update(0);
        Assert.Equal(["First", "Third on", "Second", "Third"], log_);
        // A world takes one system of a type, so a second First is refused even though it is
        // disabled.
        Assert.Throws<ArgumentException>(() => world_.AddSystem(new First(world_, log_)));
        Assert.Equal(3, world_.systemManager.Count);
        world_.Active = false;
        world_.Update(1);
        Assert.Equal(4, log_.Count);
    }

    [Fact]
    public void Enabling_tells_subscribers_even_when_nothing_changes()
    {
        world_.AddSystem(new First(world_, log_));
        int enabled = 0;
        world_.systemManager.OnSystemEnabled += _ => enabled++;
        world_.EnableSystem<First>();
        world_.EnableSystem<First>();
        // Second was never added, so this raises no event. The count stays at the 2 from First,
        // whose OnEnabled ran only the first time.
        world_.EnableSystem<Second>();
        Assert.Equal(["First on"], log_);
        Assert.Equal(2, enabled);
        world_.Destroy();
        Assert.Equal(["First on", "First off"], log_);
        Assert.Equal(0, world_.systemManager.Count);
        Assert.Null(world_.GetSystem<First>());
    }

    [Fact]
    public void Pause_system_holds_the_world_while_it_is_enabled()
    {
        world_.AddSystems([new First(world_, log_), new Holding(world_)]);
        world_.EnableSystem<Holding>();
        Assert.True(world_.systemManager.isPause);
        world_.DisableSystem<Holding>();
        Assert.False(world_.systemManager.isPause);
        // First is never enabled, yet hears of the pause. OnPause follows Pause when the hold
        // begins, and isn't called when it ends.
        Assert.Equal(["First pause True", "First was paused", "First pause False"], log_);
    }

    [Theory]
    [InlineData(3, "0010010")]
    [InlineData(0, "1111111")]
    [InlineData(-5, "1111111")]
    public void Interval_system_runs_in_every_nth_pass(int interval, string expected)
    {
        var system = new Interval(world_, interval) { enabled = true };
        string runs = "";
        // With an interval of 3, passes 3 and 6 run. Zero or less runs in every pass.
        for (int i = 0; i < expected.Length; i++) runs += system.NeedsUpdate(0) ? '1' : '0';
        Assert.Equal(expected, runs);
    }

    [Fact]
    public void Interval_system_keeps_counting_while_disabled_and_keeps_its_phase_in_a_save()
    {
        var system = new Interval(world_, 3);
        system.NeedsUpdate(0);
        system.NeedsUpdate(0);
        var stream = new ByteArrayOutputStream();
        system.Serialize(stream);
        // The two calls above have counted to 2 although the system is disabled. The other system
        // takes that over, so its next pass is the third and runs.
        Assert.Equal([0, 0, 0, 2], stream.ToByteArray());
        var other = new Interval(world_, 3) { enabled = true };
        other.Deserialize(new ByteArrayInputStream(stream.ToByteArray()));
        Assert.True(other.NeedsUpdate(0));
        // This is one below the largest int. The next pass runs because the count is past the
        // interval, and the one after doesn't: the count starts again instead of working off the
        // excess.
        other.Deserialize(new ByteArrayInputStream([0x7F, 0xFF, 0xFF, 0xFE]));
        Assert.True(other.NeedsUpdate(0));
        Assert.False(other.NeedsUpdate(0));
    }

    private abstract class Logging(World world, List<string> log) : BaseSystem(world), IUpdateSystem, IPausable
    {
        public Action? OnRun { get; set; }

        /// <summary>
        /// GetType gives the derived class, so one implementation logs for all of them under their
        /// own names.
        /// </summary>
        public override void OnEnabled() => log.Add(GetType().Name + " on");

        public override void OnDisabled() => log.Add(GetType().Name + " off");

        public override void OnPause() => log.Add(GetType().Name + " was paused");

        public void Pause(bool pauseStatus) => log.Add(GetType().Name + " pause " + pauseStatus);

        public bool NeedsUpdate(int frameCount) => enabled;

        public void Update(int frameCount)
        {
            log.Add(GetType().Name);
            OnRun?.Invoke();
        }
    }

    /// <summary>
    /// This and the next two add nothing but a type of their own, by which the world finds them and
    /// the log names them.
    /// </summary>
    private sealed class First(World world, List<string> log) : Logging(world, log);

    private sealed class Second(World world, List<string> log) : Logging(world, log);

    private sealed class Third(World world, List<string> log) : Logging(world, log);

    private sealed class Holding(World world) : BasePauseSystem(world);

    private sealed class Interval(World world, int every) : BaseIntervalSystem(world)
    {
        protected override int interval => every;

        public override void Update(int frameCount) { }
    }
}
