using content.check.rules;

namespace content.check;

/// <summary>Tests the data tables before they go into the game. The content build packs the tables that it returns.</summary>
internal static class Checker
{
    private static readonly (string Name, Action<TableSet> Check)[] rules_ =
    [
        ("shapes", ShapeRules.Check),
        ("values", ValueRules.Check),
        ("references", ReferenceRules.Check),
        ("scripts", ScriptRules.Check),
        ("fixed rows", FixedRowRules.Check),
        ("map", ChipRules.Check),
        ("terrain", ChipRules.CheckTerrains),
        ("costs", CostRules.Check),
        ("people", PeopleRules.Check),
        ("items", ItemRules.Check),
        ("monsters", MonsterRules.Check),
        ("chests", ChestRules.Check),
        ("lotteries", LotteryRules.Check),
        ("progress", ProgressRules.Check),
        ("sources", SourceRules.Check),
        ("texts", TextRules.Check),
    ];

    /// <summary>All tables of a folder. They're only fit for the game when <see cref="TableSet.Faults"/> is empty.</summary>
    public static TableSet Check(string folder) =>
        Check(file => Path.Combine(folder, file) is var path && File.Exists(path) ? File.ReadAllText(path) : null);

    /// <param name="rules">The rules to test; all of them when none is named.</param>
    public static TableSet Check(Func<string, string?> read, params string[] rules)
    {
        var tables = TableSet.Load(read);
        foreach ((string name, Action<TableSet> check) in rules_)
        {
            // Rules that read lists by index, or follow references, can only be tested when the earlier ones hold.
            if (tables.Faults.Count > 0 && rules.Length == 0 && name is not ("values" or "references" or "scripts" or "fixed rows"))
                break;
            if (rules.Length > 0 && !rules.Contains(name)) continue;
            tables.Rule = name;
            check(tables);
        }
        return tables;
    }
}
