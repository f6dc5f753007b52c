namespace data;

/// <summary>
/// The game's tables. Each is an array in which a row's id is its index. An id without a row gives null, though the array's type
/// doesn't say so: code that follows a reference from one table to another may rely on a row, code that goes through a whole
/// table must check for null.
/// </summary>
public sealed partial class Data
{
    private static readonly Data instance_ = new();

    private Data()
    {
    }

    public static Data GetInstance() => instance_;

    /// <summary>How many tables there are.</summary>
    public static int num => tables_.Length;

    /// <summary>The table with a number of <see cref="DataTypes"/>; null for any other number.</summary>
    public static BaseData[]? GetData(int type) => (uint)type < (uint)byType_.Length ? byType_[type].Rows : null;

    /// <summary>The tables in the order of loading, for the tools that build them.</summary>
    public static IEnumerable<(DataTypes Type, Type RowType)> EnumerateTables()
    {
        foreach (Table table in tables_) yield return (table.Type, table.RowType);
    }

    /// <summary>The table of a row class.</summary>
    public static T[] GetTable<T>() where T : BaseData, new() => Table<T>.rows;

    public void Load(byte[] archive, ref int counter)
    {
        using var jar = new JarInflater(archive);
        Load(jar, ref counter);
    }

    public void Load(JarInflater archive, ref int counter) =>
        Load(Array.ConvertAll(tables_, table => ReadLines(archive, table.File)), ref counter);

    /// <summary>Builds the tables from their lines, in the order of loading, and counts them for the loading bar.</summary>
    public void Load(string[]?[] lines, ref int counter)
    {
        for (int i = 0; i < tables_.Length; i++)
        {
            tables_[i].Load(lines[i]);
            counter++;
        }
        DataCache.Forget();
    }

    /// <summary>One table from its lines.</summary>
    public T[] LoadData<T>(string[] lines) where T : BaseData, new()
    {
        ArgumentNullException.ThrowIfNull(lines);
        return AdjustData(Array.ConvertAll(lines, line => (T)new T().Load(line)));
    }

    /// <summary>Places the rows by their ids. Where several have the same id, the last of them stays.</summary>
    public T[] AdjustData<T>(T[] rows) where T : BaseData
    {
        int last = 0;
        foreach (T row in rows) last = Math.Max(last, row.id);
        var table = new T[last + 1];
        foreach (T row in rows) table[row.id] = row;
        return table;
    }

    /// <summary>
    /// Prepares all rows for a game that begins or is about to be loaded. First all tables take back what an earlier game of this
    /// run has changed, as rows look at one another while they prepare themselves.
    /// </summary>
    public void InitAllData()
    {
        foreach (Table table in tables_)
            foreach (BaseData? row in table.Rows!) row?.OnCreate();
        foreach (Table table in tables_)
            foreach (BaseData? row in table.Rows!) row?.NewGame();
    }

    /// <summary>Puts rows into a table, for tests.</summary>
    internal static T[] Set<T>(params T[] rows) where T : BaseData, new() => Table<T>.rows = instance_.AdjustData(rows);

    private static string[]? ReadLines(JarInflater archive, string file)
    {
        using var stream = archive.GetInputStream(file);
        return stream == null ? null : StringUtil.LoadStringArray(stream, zeroSkip: true);
    }

    private abstract class Table(DataTypes type)
    {
        public DataTypes Type { get; } = type;

        public string File { get; } = type + ".txt";

        public abstract Type RowType { get; }

        public abstract BaseData[]? Rows { get; }

        public abstract void Load(string[]? lines);
    }

    private sealed class Table<T>(DataTypes type) : Table(type) where T : BaseData, new()
    {
        public static T[] rows = null!;

        public override Type RowType => typeof(T);

        public override BaseData[]? Rows => rows;

        public override void Load(string[]? lines)
        {
            if (lines == null)
                throw new TableException(File, "the file is missing.", new ArgumentNullException(nameof(lines)));
            var loaded = new T[lines.Length];
            for (int i = 0; i < lines.Length; i++) loaded[i] = LoadRow(lines[i], i + 1);
            rows = instance_.AdjustData(loaded);
        }

        private T LoadRow(string line, int number)
        {
            var stream = new StringArrayStream(line);
            var row = new T();
            try
            {
                row.Load(stream);
            }
            catch (Exception e) when (e is IndexOutOfRangeException or FormatException or OverflowException)
            {
                throw new TableException(File, number, line, stream.Position, e);
            }
            if (row.id < 0)
                throw new TableException(File, number, line, 1, new IndexOutOfRangeException("An id can't be below zero."));
            return row;
        }
    }

    // Offered, but not used by this game.

    public static Data instance => instance_;
}
