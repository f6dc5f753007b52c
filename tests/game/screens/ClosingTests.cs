namespace tests.screens;

/// <summary>
/// Supper is ready in the middle of a scene: whoever closes the window has either what was paid or what was got for it. <c>CLOSINGS</c> says how often,
/// <c>CLOSING_SEED</c> repeats what went wrong.
/// </summary>
public class ClosingTests
{
    private const int Few = 20;

    [Fact]
    public void Who_closes_the_game_in_any_scene_loses_nothing()
    {
        if (int.TryParse(Environment.GetEnvironmentVariable("CLOSING_SEED"), out int only))
        {
            new ClosingPlayer(only).Play();
            return;
        }
        int closings = int.TryParse(Environment.GetEnvironmentVariable("CLOSINGS"), out int value) ? value : Few;
        for (int seed = 100 * GameRun.Seed; closings > 0; seed++) closings -= Math.Max(new ClosingPlayer(seed).Play(), 1);
    }
}
