using System.Linq;

namespace content.check;

/// <summary>What can be asked of the tables on the command line.</summary>
internal static class Commands
{
    public static int Columns(string[] args)
    {
        foreach (TableFormat format in TableFormat.All)
            if (args.Length == 0)
                Console.WriteLine($"{format.File}: {string.Join(", ", format.Columns.Select(Describe))}");
            else if (args.Contains(format.Name, StringComparer.OrdinalIgnoreCase))
                Console.WriteLine(format.Header);
        return 0;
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
