/*
 * Stands in for the stream that a row class loads from and notes the kind and value of each read,
 * so the order of reads is the order of columns. GetColumns loads two rows, one with all switches
 * off and one with all on, then looks for the property that holds each noted value. Numbers and
 * texts differ by the count of reads before them, and lists by being separate objects.
 */
using System.Reflection;
using data;
using ext.util;

namespace content.check;

/// <summary>
/// Finds out a table's columns by letting its row class read: each read gets a value of its own, and the property that holds it
/// afterwards tells the column's name. So code and content can't disagree.
/// </summary>
internal sealed class ColumnProbe : StringArrayStream
{
    /// <summary>
    /// Starts high so that a probe's number isn't mistaken for a small one that another property
    /// holds by itself, such as 0. The third read, if it's a number, gets 1000002.
    /// </summary>
    private const int FirstNumber = 1_000_000;

    private readonly List<(ColumnKind Kind, object? Value)> reads_ = [];
    private readonly bool switches_;

    private ColumnProbe(bool switches) : base(null) => switches_ = switches;

    public static Column[] GetColumns(Type rowType)
    {
        (BaseData row, ColumnProbe probe) = Read(rowType, switches: false);
        (BaseData other, _) = Read(rowType, switches: true);
        PropertyInfo[] properties = rowType.GetProperties(BindingFlags.Instance | BindingFlags.Public);
        int notes = 0;
        return [.. probe.reads_.Select(read => new Column(GetName(read.Kind, read.Value), read.Kind))];

        // A bool has too few values to mark a read, so a switch takes the first bool property that
        // differs between the two rows. Notes have no property and are numbered: "note", "note2".
        string GetName(ColumnKind kind, object? value) => kind switch
        {
            ColumnKind.Note => notes++ == 0 ? "note" : "note" + notes,
            ColumnKind.Switch => Find(property => property.PropertyType == typeof(bool)
                && !Equals(property.GetValue(row), property.GetValue(other))),
            _ => Find(property => Holds(property, value!)),
        };

        // Arrays are equal only when they are the same object, so equal contents don't confuse two
        // lists. Properties without a setter are left out.
        bool Holds(PropertyInfo property, object value) =>
            property.PropertyType == value.GetType() && property.CanWrite && Equals(property.GetValue(row), value);

        // A row class that changes a value before storing it ends up here, too, as the noted value
        // is then nowhere to be found.
        string Find(Func<PropertyInfo, bool> match) => properties.FirstOrDefault(match)?.Name
            ?? throw new InvalidOperationException($"{rowType.Name} reads a column that no property shows.");
    }

    /// <summary>
    /// The row class needs a constructor without parameters.
    /// </summary>
    private static (BaseData Row, ColumnProbe Probe) Read(Type rowType, bool switches)
    {
        var probe = new ColumnProbe(switches);
        var row = (BaseData)Activator.CreateInstance(rowType)!;
        row.Load(probe);
        return (row, probe);
    }

    /// <summary>
    /// Callers work out the value before this adds the read, so the first one counts from 0.
    /// </summary>
    private T Note<T>(ColumnKind kind, T value)
    {
        reads_.Add((kind, value));
        return value;
    }

    public override void skip() => Note<object?>(ColumnKind.Note, null);

    public override int GetInt() => Note(ColumnKind.Number, FirstNumber + reads_.Count);

    public override string GetString() => Note(ColumnKind.Text, "text " + reads_.Count);

    public override bool GetBool() => Note(ColumnKind.Switch, switches_);

    public override int[] GetIntArray() => Note(ColumnKind.Numbers, new int[1]);

    public override string[] GetStringArray() => Note(ColumnKind.Texts, new string[1]);

    public override int[][] GetIntDoubleArray() => Note(ColumnKind.Lists, new int[1][]);

    public override int[][][] GetIntTripleArray() => Note(ColumnKind.Tables, new int[1][][]);
}
