namespace tests.screens;

/// <summary>
/// Somebody who clicks everything twice, the same in each run. <c>RANDOM_MINUTES</c> says how many minutes of the game they play, another
/// <c>RANDOM_SEED</c> lets somebody else play, and <c>RANDOM_REALM</c> is the data folder of a realm of which they play a copy.
/// </summary>
public class HastyPlayTests
{
    [Fact]
    public void Clicking_everything_twice_loses_nothing_that_nobody_has_read_about()
    {
        int minutes = int.TryParse(Environment.GetEnvironmentVariable("RANDOM_MINUTES"), out int value) ? value : 3;
        string? realm = Environment.GetEnvironmentVariable("RANDOM_REALM") is { Length: > 0 } given ? given : null;
        new HastyPlayer(GameRun.Seed, realm).Play(minutes);
    }
}
