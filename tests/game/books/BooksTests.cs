using System.IO.Compression;
using Xunit.Abstractions;

namespace tests.books;

/// <summary>
/// Realms live while players do whatever they can, and nobody loses anything. <c>RANDOM_MINUTES</c> says for how long, another <c>RANDOM_SEED</c> throws other
/// dice, and <c>RANDOM_REALM</c> is the data folder of a realm that lives instead of the kept ones: a copy.
/// </summary>
public class BooksTests(ITestOutputHelper output)
{
    /// <summary>The kept ones, each a packed folder.</summary>
    public static TheoryData<string> Realms => Environment.GetEnvironmentVariable("RANDOM_REALM") is { Length: > 0 } realm ? [realm]
        : [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "books"), "*.zip").Select(file => Path.GetFileName(file)!).Order()];

    [Theory]
    [MemberData(nameof(Realms))]
    public void Nothing_is_lost_while_a_realm_lives(string realm)
    {
        double minutes = double.TryParse(Environment.GetEnvironmentVariable("RANDOM_MINUTES"), out double value) ? value : 2;
        string folder = Directory.CreateTempSubdirectory("realm").FullName;
        try
        {
            if (realm.EndsWith(".zip")) ZipFile.ExtractToDirectory(Path.Combine(AppContext.BaseDirectory, "books", realm), folder);
            else GameRun.CopySaves(realm, Path.Combine(folder, "Velmoria"));
            var keeper = new Bookkeeper(GameRun.Seed);
            string? found = keeper.Keep(folder, minutes);
            output.WriteLine(keeper.Done);
            Assert.True(found == null, $"RANDOM_SEED={GameRun.Seed} RANDOM_MINUTES={minutes} finds this again:\n{found}");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
