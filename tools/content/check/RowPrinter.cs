using System.Text.RegularExpressions;
using content.check.rules;
using data;
using ext.util;

namespace content.check;

/// <summary>Prints a row cell by cell, with what its numbers stand for: names of constants and of other rows, and the code's own remarks.</summary>
internal sealed partial class RowPrinter(TableFormat format)
{
    private readonly Dictionary<string, string> remarks_ = ReadRemarks(format.RowType);

    /// <summary>A remark stands above each property that isn't clear by its name.</summary>
    private static Dictionary<string, string> ReadRemarks(Type rowType)
    {
        var remarks = new Dictionary<string, string>();
        foreach (string file in Directory.GetFiles(Path.Combine("src", "game", "data"), rowType.Name + "*.cs", SearchOption.AllDirectories))
            foreach (Match match in Remark().Matches(File.ReadAllText(file)))
                remarks[match.Groups[2].Value] = Tag().Replace(LineStart().Replace(match.Groups[1].Value, " ").Trim(), "$1");
        return remarks;
    }

    [GeneratedRegex(@"/// <summary>((?:(?!</summary>)[\s\S])*)</summary>\s*public [^\n=(]*?(\w+) \{ get;")]
    private static partial Regex Remark();

    [GeneratedRegex(@"\s*///\s*")]
    private static partial Regex LineStart();

    [GeneratedRegex(@"<see cref=""(\w+)""/>|<see cref=""(\w+)"" />")]
    private static partial Regex Tag();

    public void Print(string[] cells, IEnumerable<(string Column, BaseData Target)> references)
    {
        for (int i = 0; i < cells.Length; i++)
        {
            string column = format.Columns[i].Name;
            string[] parts =
            [
                format.Columns[i].Kind switch
                {
                    ColumnKind.Number => GetNames(column, int.Parse(cells[i])),
                    ColumnKind.Lists when ScriptColumn().IsMatch(column) => ReadScript(column, cells[i]),
                    ColumnKind.Lists when format.RowType != typeof(MonsterData) && column.EndsWith("arameters") => ReadParameters(cells[i]),
                    _ => "",
                },
                string.Join(", ", references.Where(reference => reference.Column == column).Select(reference => Describe(reference.Target)).Distinct()),
                remarks_.GetValueOrDefault(column, ""),
            ];
            Console.WriteLine($"{column,-27}{cells[i],-12} {string.Join(" · ", parts.Where(part => part != ""))}".TrimEnd());
        }
    }

    /// <summary>A line of a script begins with its type.</summary>
    private static string ReadScript(string column, string cell)
    {
        Dictionary<Script.Type, ScriptGrammar.Argument[]> grammar = ConditionColumn().IsMatch(column) ? ScriptGrammar.Conditions : ScriptGrammar.Commands;
        return string.Join(", ", InnerList().Matches(cell).Select(match =>
        {
            int[] line = Array.ConvertAll(match.Groups[1].Value.Split(','), int.Parse);
            var type = (Script.Type)line[0];
            ScriptGrammar.Argument[] kinds = grammar.GetValueOrDefault(type, []);
            return $"{type}{string.Concat(line.Skip(1).Select((value, i) => " " + ReadArgument(kinds.ElementAtOrDefault(i), value)))}";
        }));
    }

    private static string ReadArgument(ScriptGrammar.Argument kind, int value) => kind switch
    {
        ScriptGrammar.Argument.Comparison when (uint)value < (uint)comparisons_.Length => comparisons_[value],
        _ when ScriptGrammar.Find(kind, value) is { } row && GetName(row) is { Length: > 0 } name => $"{value} {name}",
        _ => value.ToString(),
    };

    /// <summary>The cell has a list for each parameter of people. Those that change nothing are left out.</summary>
    private static string ReadParameters(string cell) => string.Join(", ", InnerList().Matches(cell)
        .Select((list, i) => (Name: ColumnConstants.GetParameter(parameter.Param.HP + i), Numbers: list.Groups[1].Value.Replace(",", "")))
        .Where(line => line.Numbers.Any(digit => digit is > '0' and <= '9')).Select(line => $"{line.Name} {line.Numbers}"));

    /// <summary>The words for the comparisons in conditions, in the order of their constants from <see cref="Script.COMPARA_OVER_UP"/> on.</summary>
    private static readonly string[] comparisons_ = ["(more)", "(or more)", "(or less)", "(less)", "(exactly)", "(anything else)"];

    [GeneratedRegex("Script|Term|Cond|Scr$", RegexOptions.IgnoreCase)]
    private static partial Regex ScriptColumn();

    [GeneratedRegex("Term|Cond|^find|^challenge", RegexOptions.IgnoreCase)]
    private static partial Regex ConditionColumn();

    [GeneratedRegex(@"\[(-?\d[^\[\]]*)\]")]
    private static partial Regex InnerList();

    public static string Describe(BaseData row) => $"{TableFormat.GetName(row.GetType())} {row.id} {GetName(row)}".TrimEnd();

    /// <summary>A facility has no name of its own: it has that of the map chip with the same id.</summary>
    public static string? GetName(BaseData row) =>
        row is FacilityData ? TableSet.Find<MapChipData>(row.id)?.name : row.GetType().GetProperty("name")?.GetValue(row) as string;

    /// <summary>The constant with this value; of flags, all that are set.</summary>
    private string GetNames(string column, int value)
    {
        if (format.RowType == typeof(BalloonData) && column.StartsWith("flag"))
            return value == 0 ? "" : ((BalloonFlags)(column == "flag" ? (uint)value : (long)value << 32)).ToString();
        return string.Join(", ", ColumnConstants.Get(format.RowType, column)
            .Where(constant => column == "flag" ? (value & constant.Value) != 0 : value == constant.Value).Select(constant => constant.Name));
    }
}
