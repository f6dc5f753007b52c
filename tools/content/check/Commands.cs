using System.Linq;

namespace content.check;

/// <summary>What can be asked of the tables on the command line.</summary>
internal static class Commands
{
    /// <summary>Prints each fault on a line of its own.</summary>
    public static int Check(string[] args)
    {
        string folder = args.Length > 0 ? args[0] : Path.Combine("content", "tables");
        TableSet tables = Checker.Check(folder);
        foreach (Fault fault in tables.Faults)
            Console.Error.WriteLine(Path.Combine(folder, fault.ToString()));
        Console.WriteLine(tables.Faults.Count == 0 ? "The tables are sound." : $"{tables.Faults.Count} faults in the tables.");
        return tables.Faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Without a name, all tables with their columns; with one, the header line of its file.</summary>
    public static int Columns(string[] args)
    {
        TableFormat[] formats = [.. TableFormat.All.Where(format => args.Length == 0 || args.Contains(format.Name, StringComparer.OrdinalIgnoreCase))];
        foreach (TableFormat format in formats)
            Console.WriteLine(args.Length == 0 ? $"{format.File}: {string.Join(", ", format.Columns.Select(Describe))}" : format.Header);
        return formats.Length > 0 ? 0 : 2;
    }

    private static string Describe(Column column) => column.Kind switch
    {
        ColumnKind.Number => column.Name,
        ColumnKind.Text => column.Name + " (text)",
        ColumnKind.Switch => column.Name + " (0 yes, 1 no)",
        ColumnKind.Numbers => column.Name + " [n, …]",
        ColumnKind.Texts => column.Name + " (text | text …)",
        ColumnKind.Lists => column.Name + " [[n, …], …]",
        ColumnKind.Tables => column.Name + " [[[n, …], …], …]",
        _ => column.Name + " (not read)",
    };
}
