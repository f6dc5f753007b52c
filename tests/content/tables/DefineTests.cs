using System.Reflection;
using System.Text.RegularExpressions;
using ext.util;

namespace tests.tables;

public class DefineTests
{
    /// <summary>A value that no rule reads would let somebody change it and wonder why the game stays the same.</summary>
    [Fact]
    public void Every_value_is_read_by_a_rule()
    {
        HashSet<string> read =
        [
            .. Directory.EnumerateFiles(Repository.Path("src", "game"), "*.cs", SearchOption.AllDirectories)
                .SelectMany(file => Regex.Matches(File.ReadAllText(file), @"\bDefine\.(\w+)")).Select(match => match.Groups[1].Value),
        ];
        string[] values = [.. typeof(Define).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => field.Name)];
        Assert.Empty(values.Except(read));
    }
}
