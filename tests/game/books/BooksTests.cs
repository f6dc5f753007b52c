using Xunit.Abstractions;

namespace tests.books;

/// <summary>
/// Realms live while players do whatever they can, and nobody loses anything. <c>BOOKS_REALM</c> is the folder of another realm, <c>BOOKS_MINUTES</c> how long
/// it lives, <c>BOOKS_SEED</c> throws other dice.
/// </summary>
public class BooksTests(ITestOutputHelper output)
{
    [Fact]
    public void Nothing_is_lost_while_a_realm_lives()
    {
        string realm = Environment.GetEnvironmentVariable("BOOKS_REALM")!;
        double minutes = double.Parse(Environment.GetEnvironmentVariable("BOOKS_MINUTES") ?? "2");
        int seed = int.Parse(Environment.GetEnvironmentVariable("BOOKS_SEED") ?? "1");
        var keeper = new Bookkeeper(seed);
        string? found = keeper.Keep(realm, minutes);
        output.WriteLine(keeper.Done);
        Assert.True(found == null, $"BOOKS_SEED={seed} finds this again:\n{found}");
    }
}
