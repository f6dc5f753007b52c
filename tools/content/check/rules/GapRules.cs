using System.Text.RegularExpressions;
using data;

namespace content.check.rules;

/// <summary>
/// Finds values without an effect: a row has the value, but no rule of the game reads it, or a rule reads it, but no row has it. Both are looked for by the
/// names that the values have in the code, so only columns with such names are tested.
/// </summary>
internal sealed partial class GapRules(TableSet tables, string source)
{
    /// <summary>The values that may stay unused, listed by the reason why.</summary>
    private static readonly Dictionary<string, string[]> onPurpose_ = new()
    {
        ["other platforms and their shops have it"] = ["TYPE_TAPJOY", "TYPE_SHARE", "TYPE_REVIEW", "FLAG_ANDROID", "FLAG_IOS"],
        ["houses have one room, and their plots take everything"] = ["TYPE_HOUSE", "FLAG_LAND_ONLY", "FLAG_SOIL_ONLY"],
        ["the island is built without it"] =
            ["TYPE_RESERVOIR", "TYPE_ROAD_WAY", "TYPE_FLAG", "CATEGORY_FLAG", "CATEGORY_TOWN_HALL_TOWER", "CATEGORY_NIGHT_RENDEZVOUS", "LAYER_TOP",
                "FLAG_HUMAN"],
        ["no row wants an exception from the rule"] =
        [
            "REWARD_TYPE_NONE", "FLAG_NO_FACILITY_COMPONENT", "FLAG_NO_AROUND_EFFECT", "FLAG_USER_FLIP_FRONT_AND_BACK", "FLAG_INIT_FIND", "FLAG_UNRELEASED",
            "FLAG_FORCE_INVOCATION",
            "FLAG_HIDE_CONTENTS", "FLAG_FULL_SCREEN",
        ],
        ["its number of blows says the same"] = ["TYPE_CONTINUITY_ATTACK"],
        ["nobody rows yet"] = ["FLAG_WATER_MOVEMENT"],
    };

    private static readonly HashSet<string> excused_ = [.. onPurpose_.Values.SelectMany(names => names)];

    /// <summary>
    /// Whether each value of a column stands for something that the row does in the game, as a skill's type does: then the game's code has to read every value
    /// that the rows use.
    /// </summary>
    private static bool IsPromise(TableFormat format, string column) =>
        column == "flag" || (format.Name, column) is ("Skill", "type") or ("Valuable", "bonusType");

    /// <summary>Columns whose numbers are the constants of another class. The rows needn't use all of these.</summary>
    private static bool IsBorrowed((string Class, string Name, int Value)[] constants, TableFormat format) =>
        constants[0].Class is "Param" or "AroundEffect" || format.Name == "Facility" && constants[0].Class == "MapChipData";

    /// <summary>The game's code by file, without the declarations of constants: a constant that stands only there is read by nothing.</summary>
    private readonly string[] files_ =
        [.. Directory.GetFiles(source, "*.cs", SearchOption.AllDirectories).Where(file => !IsBuilt().IsMatch(file))
            .Select(file => Declaration().Replace(File.ReadAllText(file), ""))];

    private readonly Dictionary<string, bool> isRead_ = [];

    public static void Check(TableSet tables, string source)
    {
        tables.Rule = "gaps";
        var rules = new GapRules(tables, source);
        foreach (TableFormat format in TableFormat.All)
            foreach (Column column in format.Columns)
                if (column.Kind == ColumnKind.Number && ColumnConstants.GetFields(format.RowType, column.Name) is { Length: > 0 } constants)
                    rules.Check(format, column.Name, constants);
    }

    private void Check(TableFormat format, string column, (string Class, string Name, int Value)[] constants)
    {
        var used = new HashSet<string>();
        foreach ((BaseData row, int value) in tables.GetNumbers(format, column))
            foreach ((string type, string name, int meaning) in constants)
            {
                if (column == "flag" ? meaning == 0 || (value & meaning) != meaning : value != meaning) continue;
                used.Add(name);
                if (IsPromise(format, column) && !IsRead(type, name) && !excused_.Contains(name))
                    tables.Fail(row, column, $"is {value}, and no rule of the game reads {type}.{name}.");
            }
        if (IsBorrowed(constants, format)) return;
        foreach ((string type, string name, _) in constants)
            if (!used.Contains(name) && IsRead(type, name) && !excused_.Contains(name))
                tables.FailColumn(format, column, $"No row has {type}.{name}, so its rule never runs.");
    }

    private bool IsRead(string type, string name)
    {
        string key = type + "." + name;
        if (isRead_.TryGetValue(key, out bool isRead)) return isRead;
        var own = new Regex($@"class {type}\b|using static (\w+\.)*{type};");
        var bare = new Regex($@"\b{name}\b");
        return isRead_[key] = Array.Exists(files_,
            file => file.Contains(name) && (Regex.IsMatch(file, $@"\b{type}\.{name}\b") || own.IsMatch(file) && bare.IsMatch(file)));
    }

    [GeneratedRegex(@"[\\/](obj|bin)[\\/]")]
    private static partial Regex IsBuilt();

    [GeneratedRegex(@"const int [^;]*;")]
    private static partial Regex Declaration();
}
