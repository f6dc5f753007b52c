/*
 * Holds the named values of one row, which a friend id and a number identify. AddList and Add
 * collect the entries, Pack writes them for a request, Acquire fills the asked ones from the
 * answer, and the getters read them back through Find. Both kinds of entry lie in dataSet_, told
 * apart by toset_. Pack doesn't write that flag; Copy(bool) gives a row with one kind alone.
 * Serialize and Deserialize carry the flags as well.
 */
using System.Text;

namespace lumet.tarn.system;

/// <summary>
/// A row of the server's table of games: what a player shows to others. Set entries are written, get entries are asked for; a name may
/// have one of each.
/// </summary>
public class GameDataRecord
{
    /// <summary>
    /// GetInteger and GetValue return these when a name has no value, so a stored number of the
    /// same size can't be told from a missing one.
    /// </summary>
    public const int NO_INTEGER = int.MinValue;
    public const long NO_VALUE = long.MinValue;

    private const string Table = "t_gamedata";

    public sealed class Data(string name, byte[]? value, bool toset)
    {
        public string name_ = name;
        /// <summary>
        /// Cloned, so that later changes to the caller's array don't reach the entry.
        /// </summary>
        public byte[]? value_ = (byte[]?)value?.Clone();
        /// <summary>
        /// Find passes over a get entry until Acquire has set acquired_, even if the server's
        /// answer is null.
        /// </summary>
        public bool toset_ = toset, acquired_;

        public Data Clone() => new(name_, value_, toset_) { acquired_ = acquired_ };

        // Offered, but not used by this game.

        public void Serialize(OutputStream stream)
        {
            // Deserialize reads these four in the same order; change both together.
            StreamUtil.WriteString(stream, name_);
            StreamUtil.Write(stream, value_, size: true);
            StreamUtil.WriteBoolean(stream, toset_);
            StreamUtil.WriteBoolean(stream, acquired_);
        }

        /// <summary>
        /// The constructor's arguments are read from left to right and the initializer after them,
        /// which matches the order of writing.
        /// </summary>
        public static Data Deserialize(InputStream stream) =>
            new(StreamUtil.ReadString(stream) ?? "", StreamUtil.Read(stream, size: true),
                StreamUtil.ReadBoolean(stream))
            { acquired_ = StreamUtil.ReadBoolean(stream) };
    }

    private int userId_ = -1, friendId_, number_;
    private List<Data> dataSet_ = [];
    internal bool exist_ = true, isInsert_;

    public GameDataRecord() : this(friendId: -1, number: -1, insert: true) { }

    public GameDataRecord(int friendId, int number, bool insert) => (friendId_, number_, isInsert_) = (friendId, number, insert);

    /// <summary>A row of the player's own.</summary>
    public GameDataRecord(int number, bool insert) : this(LumetBase.GetInstance().GetFriendIdInt(), number, insert) { }

    public GameDataRecord(int number, string list, bool insert) : this(number, insert) => AddList(list);

    public GameDataRecord(int friendId, int number, string list, bool insert) : this(friendId, number, insert) => AddList(list);

    public int GetUserId() => userId_;
    public int GetFriendId() => friendId_;
    public int GetNumber() => number_;
    /// <summary>Whether the server has this row.</summary>
    public bool Exist() => exist_;

    /// <summary>Names to ask for, and "name=text" to write, separated by commas.</summary>
    public void AddList(string list)
    {
        // The first '=' divides: "a=1=2" writes "1=2" under "a". The name is trimmed, the text
        // keeps its spaces, and "a=" writes an empty text, not null. A text with a comma would be
        // split, so it has to go through Add.
        foreach (string entry in StringUtil.Split(list, ","))
            if (entry.IndexOf('=') is var at and >= 0) Add(entry[..at].Trim(), entry[(at + 1)..]);
            else Add(entry);
    }

    public void Add(string name)
    {
        // Asking again for the same name changes nothing; a value already acquired stays.
        if (!dataSet_.Exists(entry => !entry.toset_ && entry.name_ == name)) dataSet_.Add(new Data(name, null, toset: false));
    }

    public void Add(string name, byte[]? value)
    {
        // A second value for a name replaces the first in its place, so there's one set entry per
        // name.
        if (dataSet_.Find(entry => entry.toset_ && entry.name_ == name) is { } known) known.value_ = (byte[]?)value?.Clone();
        else dataSet_.Add(new Data(name, value, toset: true));
    }

    public void Add(string name, string? text) => Add(name, text == null ? null : Encoding.UTF8.GetBytes(text));
    /// <summary>
    /// Numbers travel as decimal text: 42 is stored as the two characters "42", which GetInteger
    /// parses again.
    /// </summary>
    public void Add(string name, long number) => Add(name, number.ToString());

    /// <summary>Takes over a value that the server has answered.</summary>
    public void Acquire(string name, byte[]? value)
    {
        // An answer to a name that wasn't asked for is dropped. A null answer still marks the
        // entry as acquired and so hides a set entry of that name.
        if (dataSet_.Find(entry => !entry.toset_ && entry.name_ == name) is { } asked) (asked.value_, asked.acquired_) = ((byte[]?)value?.Clone(), true);
    }

    /// <summary>What came from the server wins over what is to be written.</summary>
    private Data? Find(string name) =>
        dataSet_.Find(entry => entry.acquired_ && !entry.toset_ && entry.name_ == name) ?? dataSet_.Find(entry => entry.toset_ && entry.name_ == name);

    /// <summary>
    /// Null means either no entry or an entry without a value; Contains and TryGetData tell these
    /// apart.
    /// </summary>
    public byte[]? GetData(string name) => Find(name)?.value_;
    public string? GetString(string name) => GetData(name) is { } value ? Encoding.UTF8.GetString(value) : null;
    /// <summary>
    /// Text that isn't a whole number in the range of int, even an empty one, throws.
    /// </summary>
    public int GetInteger(string name) => GetString(name) is { } text ? int.Parse(text) : NO_INTEGER;

    internal bool IsEmpty => dataSet_.Count == 0;

    /// <summary>A copy with only the values to write, without those of joined tables, which can't be written; or with only the values to read.</summary>
    public GameDataRecord Copy(bool toset) =>
        new(friendId_, number_, isInsert_)
        {
            dataSet_ =
            [.. dataSet_.Where(entry => entry.toset_ == toset && !(toset && entry.name_.Contains('.'))).Select(entry => entry.Clone())]
        };

    /// <summary>
    /// Entries and their bytes are cloned, so changes to the copy leave this row alone. userId_ is
    /// set here because no constructor takes it.
    /// </summary>
    public GameDataRecord Copy() => new(friendId_, number_, isInsert_) { userId_ = userId_, dataSet_ = dataSet_.ConvertAll(entry => entry.Clone()) };
    public GameDataRecord Clone() => Copy();

    public override string ToString() => $"userId [{userId_}] friendId [{friendId_}] number [{number_}]"
        + string.Concat(dataSet_.Select(
        entry => $"\n{(entry.toset_ ? "set" : "get")}:{entry.name_}:{(entry.value_ == null ? "null" : Encoding.UTF8.GetString(entry.value_))}"));

    /// <summary>Writes the row as a request carries it.</summary>
    public void Pack(OutputStream stream)
    {
        // The order is fixed: three ids, the count, then name and value of each entry, each with
        // its size.
        StreamUtil.WriteInt(stream, userId_);
        StreamUtil.WriteInt(stream, friendId_);
        StreamUtil.WriteInt(stream, number_);
        StreamUtil.WriteInt(stream, dataSet_.Count);
        foreach (Data entry in dataSet_)
        {
            StreamUtil.Write(stream, Encoding.UTF8.GetBytes(entry.name_), size: true);
            // The value passes through ToDBValue first, while Serialize writes it unchanged.
            StreamUtil.Write(stream, LumetBase.ToDBValue(Table, entry.name_, entry.value_), size: true);
        }
    }

    // Offered, but not used by this game.

    public bool Contains(string name) => Find(name) != null;
    public long GetValue(string name) => GetString(name) is { } text ? long.Parse(text) : NO_VALUE;

    public bool TryGetData(string name, out byte[]? value, byte[]? otherwise)
    {
        // An entry whose value is null counts as found here, and otherwise isn't used.
        Data? entry = Find(name);
        value = entry == null ? otherwise : entry.value_;
        return entry != null;
    }

    /// <summary>
    /// Unlike TryGetData, this takes a null value for not found: it hands out otherwise and returns
    /// false. An empty text is found.
    /// </summary>
    public bool TryGetString(string name, out string? value, string? otherwise) => (value = GetString(name) ?? otherwise) != null && GetData(name) != null;
    /// <summary>
    /// The fallback is for a missing value; text that can't be parsed throws.
    /// </summary>
    public bool TryGetInteger(string name, out int value, int otherwise) =>
        GetData(name) != null ? Take(GetInteger(name), isFound: true, out value) : Take(otherwise, isFound: false, out value);
    public bool TryGetValue(string name, out long value, long otherwise) =>
        GetData(name) != null ? Take(GetValue(name), isFound: true, out value) : Take(otherwise, isFound: false, out value);

    /// <summary>
    /// Sets the out parameter and gives the result in one expression, which the one-line methods
    /// above need.
    /// </summary>
    private static bool Take<T>(T from, bool isFound, out T value)
    {
        value = from;
        return isFound;
    }

    /// <summary>
    /// A name with both a set and a get entry is listed once.
    /// </summary>
    public string[] GetNames() => [.. dataSet_.Select(entry => entry.name_).Distinct()];

    public void Serialize(OutputStream stream)
    {
        // isInsert_ isn't written, so Deserialize leaves it as the constructor set it.
        StreamUtil.WriteInt(stream, userId_);
        StreamUtil.WriteInt(stream, friendId_);
        StreamUtil.WriteInt(stream, number_);
        StreamUtil.WriteBoolean(stream, exist_);
        StreamUtil.WriteInt(stream, dataSet_.Count);
        foreach (Data entry in dataSet_) entry.Serialize(stream);
    }

    public void Deserialize(InputStream stream)
    {
        (userId_, friendId_, number_, exist_) =
            (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadBoolean(stream));
        dataSet_ = [];
        // The old entries are gone by now; a count of zero or less leaves the row empty.
        for (int count = StreamUtil.ReadInt(stream); count > 0; count--) dataSet_.Add(Data.Deserialize(stream));
    }
}
