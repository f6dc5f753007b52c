namespace tests.screens;

/// <summary>
/// Somebody who presses whatever there is, the same in each run. <c>RANDOM_SECONDS</c> says for how long, another <c>RANDOM_SEED</c> lets
/// somebody else play.
/// </summary>
public class RandomPlayTests
{
    [Fact]
    public void Random_play_breaks_nothing()
    {
        int seconds = int.TryParse(Environment.GetEnvironmentVariable("RANDOM_SECONDS"), out int value) ? value : 5;
        new RandomPlayer(GameRun.Seed).Play(seconds);
    }
}
