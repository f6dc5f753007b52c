namespace content.balance;

/// <summary>What a formula writes into each column of a table.</summary>
internal sealed class TableRow
{
    private readonly Dictionary<string, object> cells_ = [];

    public object this[string column]
    {
        set => cells_[column] = value;
    }

    /// <summary>Writes the row as a line of the table. The formula must have given a value to each column of the header, and to no others.</summary>
    public string Write(string header)
    {
        string[] columns = header.Split('\t');
        if (cells_.Keys.Except(columns).Concat(columns.Except(cells_.Keys)).FirstOrDefault() is { } column)
            throw new InvalidOperationException($"The formula and the table have to have the same columns. Only one of them has \"{column}\".");
        return string.Join('\t', columns.Select(name => WriteCell(cells_[name])));
    }

    private static string? WriteCell(object cell) => cell is int[] numbers ? "[" + string.Join(", ", numbers) + "]" : cell.ToString();
}
