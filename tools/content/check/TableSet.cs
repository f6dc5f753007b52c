using data;

namespace content.check;

/// <summary>All tables of a folder, loaded into the game's own classes, with the faults found in them.</summary>
internal sealed class TableSet
{
    private readonly Dictionary<Type, TableSource> sources_ = [];

    public List<Fault> Faults { get; } = [];

    /// <summary>The name of the rule that is being tested.</summary>
    public string Rule { get; set; } = "";

    /// <summary>The files of the game's archive, in the order of loading.</summary>
    public IEnumerable<(string File, string Text)> Files =>
        TableFormat.All.Select(format => (format.File, string.Join('\n', sources_[format.RowType].Rows)));

    /// <param name="read">Gives the text of a file; null when there is none.</param>
    public static TableSet Load(Func<string, string?> read)
    {
        var set = new TableSet();
        foreach (TableFormat format in TableFormat.All)
        {
            string? text = read(format.File);
            if (text == null) set.Faults.Add(new Fault(format.File, 0, "", "format", "The file is missing."));
            set.sources_[format.RowType] = TableSource.Read(format, text ?? format.Header, set.Faults);
        }
        int counter = 0;
        Data.GetInstance().Load([.. TableFormat.All.Select(format => set.sources_[format.RowType].Rows.ToArray())], ref counter);
        return set;
    }

    public static IEnumerable<T> Rows<T>() where T : BaseData, new() => Data.GetTable<T>().Where(row => row != null);

    /// <summary>The row with an id; null when there is none.</summary>
    public static T? Find<T>(int id) where T : BaseData, new() => Data.GetTable<T>() is var table && (uint)id < (uint)table.Length ? table[id] : null;

    /// <summary>The id of the row with a name. Where men and women have names of their own, the first one will do.</summary>
    public static int GetId<T>(string name) where T : BaseData, IName, new() => Rows<T>().FirstOrDefault(row => row.name.Split('|')[0] == name)?.id
        ?? throw new InvalidOperationException($"No {typeof(T).Name} is called \"{name}\".");

    /// <summary>Whether a row only keeps a number from being reused.</summary>
    public static bool IsSpare(BaseData row) => row switch
    {
        MapChipData chip => chip.name == "-",
        MonsterData monster => monster.name == "-",
        _ => false,
    };

    public static bool Exists<T>(int id) where T : BaseData, new() => Find<T>(id) is { } row && !IsSpare(row);

    public void Fail(BaseData row, string column, string message)
    {
        TableSource source = sources_[row.GetType()];
        Faults.Add(new Fault(source.Format.File, source.GetLine(row.id), column, Rule, message));
    }

    /// <summary>A fault of a column as a whole.</summary>
    public void FailColumn(TableFormat format, string column, string message) => Faults.Add(new Fault(format.File, 0, column, Rule, message));

    /// <summary>What each row has in a column of numbers, without rows that only keep an id from being reused.</summary>
    public IEnumerable<(BaseData Row, int Value)> GetNumbers(TableFormat format, string column)
    {
        return Data.GetData((int)format.Type)!.OfType<BaseData>().Where(row => !IsSpare(row))
            .Select(row => (row, (int)row.GetType().GetProperty(column)!.GetValue(row)!));
    }

    /// <summary>A fault of the table as a whole.</summary>
    public void Fail<T>(string message) where T : BaseData, new() => Faults.Add(new Fault(sources_[typeof(T)].Format.File, 0, "", Rule, message));
}
