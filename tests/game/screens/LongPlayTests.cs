using Xunit.Abstractions;

namespace tests.screens;

/// <summary>
/// Whoever never closes the game. <c>LONG_DAYS</c> says how many days of the realm's clock that lasts, <c>LONG_REALM</c> is the data folder of a realm for it.
/// </summary>
public class LongPlayTests(ITestOutputHelper output)
{
    /// <summary>Between two looks into a menu, in frames, and how long it stays open.</summary>
    private const int Pause = 300, Look = 10;
    /// <summary>People come, and grass grows: so much more, in percent.</summary>
    private const int Growth = 5;

    [Fact]
    public void A_long_game_takes_no_more_memory_than_after_its_first_day()
    {
        int days = int.TryParse(Environment.GetEnvironmentVariable("LONG_DAYS"), out int value) ? value : 2;
        var host = new NullHost(1280, 720) { IsLogging = false, KeepsPixels = false };
        if (Environment.GetEnvironmentVariable("LONG_REALM") is { Length: > 0 } realm) GameRun.CopySaves(realm, host.DataFolder);
        using var run = new GameRun(host);
        run.ReachMap();
        long clock = AppData.GetTimeMillis();
        run.BeforeFrame = () => ClockTime.SetTime(clock += 50, 0);
        if (Worlds.Instance.Main.GetSystem<TownSystem>().townsCache.Length == 0) _ = new SampleRealm(Worlds.Instance.Main);
        long first = 0;
        for (int day = 1; day <= days; day++)
        {
            LiveForADay(run, day);
            long used = GC.GetTotalMemory(true);
            output.WriteLine($"Day {day}: {used >> 10} KB, {Worlds.Instance.Main.GetSubSet(ComponentType.Position).count} things, {Environment.WorkingSet >> 20} MB in all");
            if (day == 1) first = used;
            Assert.True(used <= first * (100 + Growth) / 100 || day < days, $"It has grown from {first >> 10} to {used >> 10} KB.");
        }
        Assert.True(run.Errors == "", run.Errors);
    }

    private static void LiveForADay(GameRun run, int day)
    {
        int month = AppData.GetInstance().GetMonth();
        for (int frame = 0; AppData.GetInstance().GetMonth() == month; frame++)
        {
            if (frame % Pause == 0)
            {
                AppData.GetInstance().Push(SubForm.Create(RandomPlayer.menus_[(frame / Pause + day) % RandomPlayer.menus_.Length]));
                run.Step(Look);
            }
            GrownRealm.Settle(run, 1);
        }
    }
}
