using data;

namespace content.check;

/// <summary>The file and the columns of a table.</summary>
internal sealed class TableFormat(DataTypes type, Type rowType)
{
    /// <summary>All tables, in the order in which the game loads them.</summary>
    public static TableFormat[] All { get; } = [.. Data.EnumerateTables().Select(table => new TableFormat(table.Type, table.RowType))];

    public DataTypes Type { get; } = type;

    public string Name { get; } = type.ToString();

    public string File => Name + ".txt";

    public Type RowType { get; } = rowType;

    public Column[] Columns { get; } = ColumnProbe.GetColumns(rowType);

    /// <summary>The name of the table that a row class belongs to.</summary>
    public static string GetName(Type rowType) => rowType.Name[..^"Data".Length];

    public string Header => string.Join('\t', Columns.Select(column => column.Name));
}
