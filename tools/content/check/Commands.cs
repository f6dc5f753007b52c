/*
 * Answers three requests from the command line: test the tables, list their columns, or explain
 * single rows. Each method takes the arguments meant for it and returns an exit code: 0 for
 * success, 1 for faults or no matching row, 2 for arguments that name no table. Default paths are
 * relative, so the working directory must be the one that holds the content and src folders.
 * Loading fills the game's shared Data, which Row reads afterwards, so it has to load before it
 * looks for rows.
 */
using content.check.rules;
using data;

namespace content.check;

/// <summary>What can be asked of the tables on the command line.</summary>
internal static class Commands
{
    /// <summary>Prints each fault on a line of its own.</summary>
    public static int Check(string[] args)
    {
        string folder = args.Length > 0 ? args[0] : Path.Combine("content", "tables");
        TableSet tables = Checker.Check(folder);
        // The faults are counted anew after this, so those that are added here are printed and
        // change the exit code too.
        if (tables.Faults.Count == 0) GapRules.Check(tables, Path.Combine("src", "game"));
        foreach (Fault fault in tables.Faults) Console.Error.WriteLine(Path.Combine(folder, fault.ToString()));
        Console.WriteLine(tables.Faults.Count switch
        {
            0 => "The tables are sound.",
            1 => "1 fault in the tables.",
            int count => $"{count} faults in the tables."
        });
        return tables.Faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Without a name, all tables with their columns; with one, the header line of its file.</summary>
    public static int Columns(string[] args)
    {
        // Names that fit no table are passed over; the exit code is 2 when none is left.
        TableFormat[] formats = [.. TableFormat.All.Where(format => args.Length == 0 || args.Contains(format.Name, StringComparer.OrdinalIgnoreCase))];
        foreach (TableFormat format in formats)
            Console.WriteLine(args.Length == 0 ? $"{format.File}: {string.Join(", ", format.Columns.Select(Describe))}" : format.Header);
        return formats.Length > 0 ? 0 : 2;
    }

    /// <summary>Explains the rows with an id, or with a word in their name.</summary>
    public static int Row(string[] args)
    {
        if (args.Length < 2 || Array.Find(TableFormat.All, format => format.Name.Equals(args[0], StringComparison.OrdinalIgnoreCase)) is not { } format)
        {
            Console.Error.WriteLine("row TABLE ID, or row TABLE WORD. The tables: " + string.Join(' ', TableFormat.All.Select(table => table.Name)));
            return 2;
        }
        // Words after the table are joined by one space, so a name of several words needs no
        // quotes.
        string folder = Path.Combine("content", "tables"), word = string.Join(' ', args[1..]);
        string[] lines = File.ReadAllLines(Path.Combine(folder, format.File));
        var tables = TableSet.Load(file => File.ReadAllText(Path.Combine(folder, file)));
        foreach (Fault fault in tables.Faults) Console.Error.WriteLine(Path.Combine(folder, fault.ToString()));
        var references = new List<(BaseData Row, string Column, BaseData Target)>();
        // Run for its callback, which collects what each row refers to.
        new ReferenceRules(tables, (row, column, target) => references.Add((row, column, target))).Check();
        var printer = new RowPrinter(format);
        int found = 0;
        foreach (BaseData row in Data.GetData((int)format.Type)!.Where(row => row != null))
        {
            // The id must match as a whole, the name in part: "12" finds row 12, and also a name
            // with 12 in it.
            if (row.id.ToString() != word && RowPrinter.GetName(row)?.Contains(word, StringComparison.OrdinalIgnoreCase) != true) continue;
            if (found++ > 0) Console.WriteLine();
            // The tab keeps id 1 from finding the line of id 12.
            printer.Print(Array.Find(lines, line => line.StartsWith(row.id + "\t"))!.Split('\t'),
                references.Where(reference => reference.Row == row).Select(reference => (reference.Column, reference.Target)));
        }
        if (found == 0) Console.Error.WriteLine($"{format.Name} has no row \"{word}\".");
        return found > 0 ? 0 : 1;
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
