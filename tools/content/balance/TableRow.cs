namespace content.balance;

/// <summary>What a formula writes into each column of a table.</summary>
internal sealed class TableRow
{
    private readonly Dictionary<string, object> cells_ = [];

    public object this[string column]
    {
        set => cells_[column] = value;
    }

    /// <summary>As a line of the table. The formula has to name all of its columns, and no others.</summary>
    public string Write(string header)
    {
        string[] columns = header.Split('\t');
        if (cells_.Keys.Except(columns).Concat(columns.Except(cells_.Keys)).FirstOrDefault() is { } column)
            throw new InvalidOperationException($"The formula and the table have to have the same columns. Only one of them has \"{column}\".");
        return string.Join('\t', columns.Select(name => WriteCell(cells_[name])));
    }

    private static string? WriteCell(object cell) => cell is int[] numbers ? "[" + string.Join(", ", numbers) + "]" : cell.ToString();
}
