/*
 * Goes through the columns of all tables by their formats and reads the values by reflection, as
 * the row type is known only at run time. Number columns are compared with the constants that
 * belong to them, and name and text columns must not be empty. Missing and spare rows are passed
 * over.
 */
using System.Reflection;
using data;
using main;

namespace content.check.rules;

/// <summary>Finds numbers that no row of any table may have: those that the code has no name for, and negative ones that don't mean "none".</summary>
internal static class ValueRules
{
    private const int None = -1, NoPicture = -2;

    /// <summary>The type of staked ground, which waits for a building site. Nothing in the code asks for this type, so it has no name there.</summary>
    private const int ReservedGround = 15;

    public static void Check(TableSet tables)
    {
        foreach (TableFormat format in TableFormat.All)
            foreach (Column column in format.Columns)
                if (column.Kind is ColumnKind.Number or ColumnKind.Numbers && column.Name != "id")
                    CheckNumbers(tables, format, column.Name);
                else if (column.Kind == ColumnKind.Text && column.Name is "name" or "text")
                    foreach (BaseData row in GetRows(format).Where(row => format.RowType.GetProperty(column.Name)!.GetValue(row) is ""))
                        tables.Fail(row, column.Name, "is empty.");
    }

    private static IEnumerable<BaseData> GetRows(TableFormat format) => Data.GetData((int)format.Type)!.Where(row => row != null && !TableSet.IsSpare(row));

    private static void CheckNumbers(TableSet tables, TableFormat format, string column)
    {
        PropertyInfo property = format.RowType.GetProperty(column)!;
        HashSet<int> known = [.. ColumnConstants.Get(format.RowType, column).Select(constant => constant.Value)];
        // Has to be computed before None joins the set: -1 has all bits set, and no flag could
        // fail any more. With the flags 1, 2 and 4 bits is 7, so 9 is reported because of its 8.
        int bits = known.Aggregate(0, (all, bit) => all | bit);
        if (known.Count > 0) known.UnionWith([None, 0, ReservedGround]);
        int lowest = column.Contains("img", StringComparison.OrdinalIgnoreCase) ? NoPicture : None;
        // Accepts res alone or with a new word behind it, such as resId, but not research.
        bool isSet = column.StartsWith("res") && (column.Length == 3 || !char.IsLower(column[3]));
        foreach (BaseData row in GetRows(format))
            foreach (int value in property.GetValue(row) is int number ? [number] : (int[]?)property.GetValue(row) ?? [])
                if (column == "flag" ? known.Count > 0 && (value & ~bits) != 0 : known.Count > 0 && !known.Contains(value))
                    tables.Fail(row, column, $"{value} is nothing that the code knows. It knows: {Describe(format, column)}.");
                else if (column != "flag" && value < lowest) tables.Fail(row, column, $"{value} is below zero.");
                else if (isSet && value >= ResourceIds.RSFILENAMESS[1].Length)
                    tables.Fail(row, column, $"There is no set of pictures {value}.");
    }

    private static string Describe(TableFormat format, string column) =>
        string.Join(", ", ColumnConstants.Get(format.RowType, column).Select(constant => $"{constant.Value} {constant.Name}"));
}
