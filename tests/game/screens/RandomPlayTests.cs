namespace tests.screens;

/// <summary>
/// Somebody who presses whatever there is, the same in each run. <c>RANDOM_MINUTES</c> says how many minutes of the game they play, another
/// <c>RANDOM_SEED</c> lets somebody else play, and <c>RANDOM_REALM</c> is the data folder of a realm that they play.
/// </summary>
public class RandomPlayTests
{
    [Fact]
    public void Random_play_breaks_nothing()
    {
        int minutes = int.TryParse(Environment.GetEnvironmentVariable("RANDOM_MINUTES"), out int value) ? value : 2;
        new RandomPlayer(GameRun.Seed, Environment.GetEnvironmentVariable("RANDOM_REALM") is { Length: > 0 } realm ? realm : null).Play(minutes);
    }
}
