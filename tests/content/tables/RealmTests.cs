using System.Linq;
using content.check;

namespace tests.tables;

/// <summary>The game's own tables.</summary>
public class RealmTests
{
    private static readonly string folder_ = Repository.Path("content", "tables");

    [Fact]
    public void TheTablesAreSound() => Assert.Empty(Checker.Check(folder_).Faults.Select(fault => fault.ToString()));

    [Fact]
    public void FormulasAndTheirTablesAgree()
    {
        foreach ((string file, string text) in content.balance.Commands.Write(folder_))
            Assert.True(text == File.ReadAllText(Path.Combine(folder_, file)), file + " isn't what \"balance\" writes.");
    }
}
