namespace tests.main;

public class DeveloperTests
{
    /// <summary>Whoever doesn't know the words is told them, and a player's game has none of what they turn on.</summary>
    [Theory]
    [InlineData("help")]
    [InlineData("debug", "everything")]
    public void Unknown_words_are_answered_with_those_that_are_known(params string[] words)
    {
        Assert.Contains("human_info", Developer.Read(words));
        // Unknown words turn nothing on.
        Assert.Equal((false, 0), (Developer.IsOn, Developer.Overlays));
    }
}
