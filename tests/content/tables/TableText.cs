/*
 * Turns short text into the tab-separated tables that the content checker reads, so a test names
 * only the cells it cares about. Check takes one table per line, Write puts the format's header
 * above the rows, and WriteRow lays the cells out in column order.
 */
using content.check;

namespace tests.tables;

/// <summary>Writes small tables: "Area: id=1 boss=5; id=2" has two rows, whose other cells hold 0, nothing or empty lists.</summary>
internal static class TableText
{
    public static TableSet Check(string tables, params string[] rules)
    {
        var files = tables.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(table => table.Split(": ", 2)).ToDictionary(parts => parts[0] + ".txt", parts => Write(parts[0], parts[1]));
        // A table the test leaves out is answered with its header alone, so Area.txt then has no
        // rows.
        return Checker.Check(file => files.GetValueOrDefault(file) ?? Write(file[..^".txt".Length], ""), rules);
    }

    public static string Write(string name, string rows)
    {
        TableFormat format = Array.Find(TableFormat.All, format => format.Name == name)!;
        return string.Join('\n', [format.Header, .. rows.Split("; ", StringSplitOptions.RemoveEmptyEntries).Select(row => WriteRow(format, row))]);
    }

    private static string WriteRow(TableFormat format, string row)
    {
        // Blanks part the cells, so a blank inside a value is written as an underscore: a_b
        // becomes "a b".
        var cells = row.Split(' ').Select(cell => cell.Split('=', 2)).ToDictionary(parts => parts[0], parts => parts[1].Replace('_', ' '));
        // Without this a misspelt column would be dropped silently and its cell filled with the
        // default.
        Assert.All(cells.Keys, name => Assert.Contains(format.Columns, column => column.Name == name));
        return string.Join('\t', format.Columns.Select(column => cells.GetValueOrDefault(column.Name) ?? column.Kind switch
        {
            ColumnKind.Number or ColumnKind.Switch => "0",
            ColumnKind.Text or ColumnKind.Texts or ColumnKind.Note => "",
            _ => "[]",
        }));
    }
}
