namespace content.check;

/// <summary>A table as its author writes it: a header with the columns' names, then a row a line and a cell a column.</summary>
internal sealed class TableSource
{
    private const string Rule = "format";

    private readonly Dictionary<string, int> lineById_ = [];

    private TableSource(TableFormat format) => Format = format;

    public TableFormat Format { get; }

    /// <summary>The rows as the game reads them.</summary>
    public List<string> Rows { get; } = [];

    /// <summary>The line of the source with a row; 0 when there is none.</summary>
    public int GetLine(int id) => lineById_.GetValueOrDefault(id.ToString());

    /// <summary>Reads all rows, also behind a broken one, so that the author sees every fault at once.</summary>
    public static TableSource Read(TableFormat format, string text, List<Fault> faults)
    {
        var source = new TableSource(format);
        string[] lines = text.Split('\n');
        if (text.Contains('\r'))
            faults.Add(new Fault(format.File, Array.FindIndex(lines, line => line.Contains('\r')) + 1, "", Rule, "has a carriage return."));
        if (lines[0].TrimEnd('\r') != format.Header)
        {
            faults.Add(new Fault(format.File, 1, "", Rule, DescribeHeader(format, lines[0].Split('\t'))));
            return source;
        }
        for (int i = 1; i < lines.Length; i++)
            if (lines[i].Length > 0) source.ReadRow(lines[i], i + 1, faults);
        return source;
    }

    private static string DescribeHeader(TableFormat format, string[] names)
    {
        int at = 0;
        while (at < names.Length && at < format.Columns.Length && names[at] == format.Columns[at].Name) at++;
        string expected = at < format.Columns.Length ? $"needs \"{format.Columns[at].Name}\"" : "ends";
        return $"The header {expected} at column {at + 1}; \"columns {format.Name}\" prints the right one.";
    }

    private void ReadRow(string line, int number, List<Fault> faults)
    {
        string[] cells = line.Split('\t');
        if (cells.Length != Format.Columns.Length)
        {
            faults.Add(new Fault(Format.File, number, "", Rule, $"has {cells.Length} cells for {Format.Columns.Length} columns."));
            return;
        }
        var fields = new List<string>(cells.Length);
        int before = faults.Count;
        for (int i = 0; i < cells.Length; i++)
            try
            {
                CellReader.Read(Format.Columns[i].Kind, cells[i], fields);
            }
            catch (FormatException e)
            {
                faults.Add(new Fault(Format.File, number, Format.Columns[i].Name, Rule, e.Message));
            }
        if (cells[0].StartsWith('-'))
            faults.Add(new Fault(Format.File, number, "id", Rule, "An id can't be below zero."));
        else if (!lineById_.TryAdd(cells[0], number))
            faults.Add(new Fault(Format.File, number, "id", Rule, $"Line {lineById_[cells[0]]} has the id {cells[0]} already."));
        if (faults.Count == before) Rows.Add(string.Join('\t', fields));
    }
}
