using System.IO.Compression;
using Xunit.Abstractions;

namespace tests.books;

/// <summary>
/// A realm lives while players do whatever they can, and nobody loses anything. <c>RANDOM_MINUTES</c> says for how long, another <c>RANDOM_SEED</c> throws
/// other dice, and <c>RANDOM_REALM</c> is the data folder of a realm that lives instead: a copy.
/// </summary>
public class BooksTests(ITestOutputHelper output)
{
    [Fact]
    public void Nothing_is_lost_while_a_realm_lives()
    {
        double minutes = double.TryParse(Environment.GetEnvironmentVariable("RANDOM_MINUTES"), out double value) ? value : 2;
        string realm = Directory.CreateTempSubdirectory("realm").FullName;
        try
        {
            if (Environment.GetEnvironmentVariable("RANDOM_REALM") is { Length: > 0 } given) GameRun.CopySaves(given, Path.Combine(realm, "Velmoria"));
            else ZipFile.ExtractToDirectory(Path.Combine(AppContext.BaseDirectory, "books/rank40.zip"), realm);
            var keeper = new Bookkeeper(GameRun.Seed);
            string? found = keeper.Keep(realm, minutes);
            output.WriteLine(keeper.Done);
            Assert.True(found == null, $"RANDOM_SEED={GameRun.Seed} finds this again:\n{found}");
        }
        finally
        {
            Directory.Delete(realm, recursive: true);
        }
    }
}
