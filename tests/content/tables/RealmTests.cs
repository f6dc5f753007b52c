/*
 * Runs all the checks on the real tables, then compares the files that the balance formulas write
 * with those in the folder, letter by letter, so a number changed by hand in such a file fails.
 */
using content.check;

namespace tests.tables;

/// <summary>The game's own tables.</summary>
public class RealmTests
{
    private static readonly string folder_ = Repository.Path("content", "tables");

    [Fact]
    public void The_tables_are_sound() => Assert.Empty(Checker.Check(folder_).Faults.Select(fault => fault.ToString()));

    [Fact]
    public void Formulas_and_their_tables_agree()
    {
        foreach ((string file, string text) in content.balance.Commands.Write(folder_))
            Assert.True(text == File.ReadAllText(Path.Combine(folder_, file)), file + " isn't what \"balance\" writes.");
    }
}
