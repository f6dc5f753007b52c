namespace tests.screens;

/// <summary>
/// Somebody who presses whatever there is, the same in each run. <c>RANDOM_MINUTES</c> says how many minutes of the game they play, another
/// <c>RANDOM_SEED</c> lets somebody else play, and <c>RANDOM_REALM</c> is the data folder of a realm that they play: a copy,
/// unless <c>RANDOM_KEEP</c> is set.
/// </summary>
public class RandomPlayTests
{
    [Fact]
    public void Random_play_breaks_nothing()
    {
        int minutes = int.TryParse(Environment.GetEnvironmentVariable("RANDOM_MINUTES"), out int value) ? value : 2;
        string? realm = Environment.GetEnvironmentVariable("RANDOM_REALM") is { Length: > 0 } given ? given : null;
        string played = new RandomPlayer(GameRun.Seed, realm).Play(minutes);
        if (realm != null && Environment.GetEnvironmentVariable("RANDOM_KEEP") is { Length: > 0 }) GameRun.CopySaves(played, realm);
    }
}
