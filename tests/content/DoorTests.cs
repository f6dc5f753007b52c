using System.Text.RegularExpressions;

namespace tests;

public partial class DoorTests
{
    /// <summary>To open a menu, to draw something that menus draw, and what a menu answers.</summary>
    [GeneratedRegex(@"\bSubForm\.(?!Create[A-Z]|Make[A-Z]|Draw[A-Z]|Push[A-Z]|[A-Z0-9_]+\b|Yes\b|ButtonHaiIIe\b|PaidCostMethod\b)(\w+)")]
    private static partial Regex Question { get; }

    /// <summary>A rule that only a menu knows gets a second home as soon as somebody else needs it: it belongs to the system or table that has the
    /// data.</summary>
    [Fact]
    public void No_system_asks_a_menu_for_a_rule()
    {
        string[] asked =
        [
            .. new[] { "systems", "data",
                "ecs" }.SelectMany(folder => Directory.GetFiles(Repository.Path("src", "game", folder), "*.cs", SearchOption.AllDirectories))
                .SelectMany(file => Question.Matches(File.ReadAllText(file)).Select(match => Path.GetFileName(file) + ": " + match.Value)),
        ];
        Assert.True(asked.Length == 0, string.Join('\n', asked));
    }
}
