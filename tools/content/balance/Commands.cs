using content.check;

namespace content.balance;

internal static class Commands
{
    /// <summary>Writes the tables whose figures are calculated by <see cref="Formulas"/>.</summary>
    public static int Run(string[] args)
    {
        string folder = args.Length > 0 ? args[0] : Path.Combine("content", "tables");
        foreach ((string file, string text) in Write(folder))
            File.WriteAllText(Path.Combine(folder, file), text);
        return 0;
    }

    /// <summary>The calculated tables as text, by file. They refer to the hand-written tables of the same folder.</summary>
    public static IEnumerable<(string File, string Text)> Write(string folder)
    {
        TableSet.Load(file => Path.Combine(folder, file) is var path && File.Exists(path) ? File.ReadAllText(path) : null);
        return [.. Formulas.All.Select(formula => (formula.Table + ".txt", Write(formula.Table, formula.GetRows())))];
    }

    private static string Write(string table, IEnumerable<TableRow> rows)
    {
        string header = Array.Find(TableFormat.All, format => format.Name == table)!.Header;
        return string.Concat(rows.Select(row => row.Write(header)).Prepend(header).Select(line => line + "\n"));
    }
}
