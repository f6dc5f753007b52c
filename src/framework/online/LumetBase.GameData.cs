/*
 * Writes, reads, searches and ranks game data records through one server script. ConnectGameData
 * packs writes and reads into one body and matches the returned rows to the records;
 * ConnectGameDataSearch and ConnectGameDataRanking put their conditions in the query and build new
 * records with ReadRow. GetColumnType decides from a column's name how its value travels, and
 * ToDBValue, FromDBValue and Quote all follow it, so its rules must stay in step with the names in
 * use.
 */
using System.Globalization;
using System.Text;

namespace lumet.tarn.system;

// Records in the server's table of game data. Offline they come back as they were given.
public abstract partial class LumetBase
{
    private const string Table = "t_gamedata", Script = "gamedata.php", DefaultColumns = "friendid,number,v0", Now = "CURRENT_TIMESTAMP()";
    private const int ColumnNone = -1, ColumnPlain = 0, ColumnText = 1, ColumnData = 2, Slots = 2;

    /// <summary>
    /// "=" must come after "&lt;=&gt;", which contains it. Tried first, it would cut
    /// str_a&lt;=&gt;x behind "&lt;=" and quote "&gt;x" as the text.
    /// </summary>
    private static readonly string[] operators_ = ["<=>", "<>", "!=", "="];

    /// <summary>How a column travels: −1 not at all, 0 plain, 1 as quoted text, 2 as packed data.</summary>
    public static int GetColumnType(string? table, string? column)
    {
        column = column?.Trim();
        if (table == null || column == null) return ColumnNone;
        // Outside t_gamedata only the name in t_user has a type.
        if (table != Table) return table == "t_user" && column == "name" ? ColumnText : ColumnNone;
        // Checked before the name is cut at "_", since ins_date would otherwise become "ins" and
        // count as plain.
        if (column is "country" or "ins_date" or "login" or "upload") return ColumnText;
        // Only the part before the first "_" counts: str_title and s12 are text, d_3 and dat are
        // data. "score" is plain, because "core" is no number.
        column = column.Split('_')[0];
        if (column is "s" or "str" || Is('s')) return ColumnText;
        return column is "d" or "dat" || Is('d') ? ColumnData : ColumnPlain;

        bool Is(char kind) => column.StartsWith(kind) && int.TryParse(column.AsSpan(1), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _);
    }

    public static byte[]? ToDBValue(string? table, string name, byte[]? value)
    {
        if (value == null) return null;
        switch (GetColumnType(table, name))
        {
            case ColumnData:
                // The first byte tells how the rest is stored: 1 compressed, 0 as it is.
                // Compression is used only when it's shorter: 100 bytes that pack into 40 travel
                // as 41, and those that don't shrink as 101.
                byte[]? packed = Compressor.Compress(value);
                return packed != null && packed.Length < value.Length ? [1, .. packed] : [0, .. value];
            case ColumnText:
                string text = Encoding.UTF8.GetString(value);
                // Text is trimmed and its quotes are doubled: it's becomes 'it''s'. The timestamp
                // call stays unquoted, or it would be stored as mere text.
                return text.Trim() == Now ? value : Encoding.UTF8.GetBytes("'" + text.Trim().Replace("'", "''") + "'");
            default:
                return value;
        }
    }

    /// <summary>
    /// Undoes the marker byte of ToDBValue for data columns. Null, empty values and other column
    /// types come back unchanged.
    /// </summary>
    public static byte[]? FromDBValue(string? table, string name, byte[]? value) =>
        GetColumnType(table, name) != ColumnData || value is not { Length: > 0 } ? value : value[0] == 1 ? Compressor.Expand(value[1..]) : value[1..];

    public GameDataRecord ConnectGameData(GameDataRecord record) => ConnectGameData(null, record);
    public GameDataRecord ConnectGameData(string? tbname, GameDataRecord record) => ConnectGameData(tbname, [record])[0];
    public GameDataRecord[] ConnectGameData(GameDataRecord[] records) => ConnectGameData(null, records);

    /// <summary>Writes and reads in one request. The answers come in the order of the records.</summary>
    public GameDataRecord[] ConnectGameData(string? tbname, GameDataRecord[] records)
    {
        // Gives back the caller's own array, not copies.
        if (OfflineMode || records.Length == 0) return records;
        // Sorts by friend, then by number, as long as numbers are below 1000: friend 3 with number
        // 7 gives 3007. The factor is a long, so the product can't overflow an int. The answers
        // still follow the order of the caller's array.
        GameDataRecord[] ordered = [.. records.OrderBy(record => record.GetFriendId() * 1000L + record.GetNumber())];
        List<string> modes = [];
        using var body = new ByteArrayOutputStream();
        // The order of these three calls is the order of both the mode list and the groups in the
        // body, which have to agree.
        Pack("set", ordered.Where(record => record.isInsert_).Select(record => record.Copy(true)));
        Pack("upd", ordered.Where(record => !record.isInsert_).Select(record => record.Copy(true)));
        Pack("get", ordered.Select(record => record.Copy(false)));
        if (modes.Count == 0) return records;
        byte[][]? reply = Connect(Script + MakeQuery("mode", string.Join(',', modes)) + MakeQuery("tbname", tbname), body.ToByteArray(), split: true,
            autoLogin: true);
        // Without a reply the records come back as they were given, whereas a search or ranking
        // throws.
        if (reply == null) return records;
        GameDataRecord[] answers = Array.ConvertAll(records, record => record.Clone());
        // Take sets exist_ again for each record that gets a row, so it stays false where the
        // server has none.
        foreach (GameDataRecord answer in answers) answer.exist_ = false;
        foreach (byte[] row in reply)
            if (row.Length > 0) Take(row, answers);
        return answers;

        void Pack(string mode, IEnumerable<GameDataRecord> group)
        {
            // Made into an array first, since the count goes before the records. An empty group
            // adds neither a mode nor bytes, so the two stay in step.
            GameDataRecord[] filled = [.. group.Where(record => !record.IsEmpty)];
            if (filled.Length == 0) return;
            modes.Add(mode);
            StreamUtil.WriteInt(body, filled.Length);
            foreach (GameDataRecord record in filled) record.Pack(body);
        }
    }

    private static void Take(byte[] row, GameDataRecord[] answers)
    {
        // A row holds user, friend and number, then a count and that many pairs of name and value.
        // The first record that fits gets the values.
        using var stream = new ByteArrayInputStream(row);
        (int user, int friend, int number) = (StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream));
        // A row whose user is −1 belongs to no user, so only its friend is compared.
        GameDataRecord answer = Array.Find(answers,
            record => (user != -1 && record.GetUserId() == user || record.GetFriendId() == friend) && record.GetNumber() == number)
            ?? throw new IOException("The server answers what nobody asked.");
        answer.exist_ = true;
        for (int count = StreamUtil.ReadInt(stream); count > 0; count--)
        {
            string name = StreamUtil.ReadString(stream) ?? "";
            answer.Acquire(name, FromDBValue(Table, name, StreamUtil.Read(stream, size: true)));
        }
    }

    public GameDataRecord[] ConnectGameDataSearch(string? get, string? where, string? order, string? column, long value, long low, long high, string? count,
        int logic) =>
        ConnectGameDataSearch(tbname: null, get, where, order, column, value, low, high, count, logic);

    /// <param name="value">Rows near this value come first. NO_VALUE stands for the middle between low and high.</param>
    public GameDataRecord[] ConnectGameDataSearch(
        string? tbname, string? get, string? where, string? order, string? column, long value, long low, long high, string? count, int logic)
    {
        if (OfflineMode) return [];
        // The same column list goes into the query and to ReadRow. Rows carry values without
        // names, so the two must agree in number and order.
        get = CorrectGetGameData(get) ?? DefaultColumns;
        // Only for logic 1 or 2 and a range of at least 1: low 10 and high 21 give 10 + 11 / 2 =
        // 15. Otherwise NO_VALUE stays, and the column is sent without a value.
        if (value == GameDataRecord.NO_VALUE && column != null && logic is 1 or 2 && high - low >= 1) value = low + (high - low) / 2;
        string cgi = Script + MakeQuery("tbname", tbname) + MakeQuery("mode", "search") + MakeQuery("get", get)
            + MakeQuery("where", CorrectWhereGameData(where ?? $"pid={Config.PID},is_alive=1,reg_friend=1")) + MakeQuery("order", order);
        // Without a column, the value and its range aren't sent at all.
        if (column != null)
            cgi += MakeQuery("value", value == GameDataRecord.NO_VALUE ? column : column + "," + value) + MakeQuery("low", low.ToString())
                + MakeQuery("high", high.ToString());
        byte[][] reply = Connect(cgi + MakeQuery("count", count) + MakeQuery("logic", Math.Max(logic, 0)), null, split: true, autoLogin: true)
            ?? throw new IOException("There's no answer.");
        // Each part of the reply is one row, without a rank.
        return Array.ConvertAll(reply, part =>
        {
            using var stream = new ByteArrayInputStream(part);
            return ReadRow(stream, get, isRanked: false);
        });
    }

    private static GameDataRecord ReadRow(InputStream stream, string columns, bool isRanked)
    {
        // The arguments are read from the stream from left to right. The rank, if there is one,
        // stands between these two numbers and the columns.
        var record = new GameDataRecord(StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), insert: true);
        if (isRanked) record.Add("_rank", StreamUtil.ReadInt(stream));
        foreach (string column in columns.Split(',')) record.Add(column, StreamUtil.Read(stream, size: true));
        return record;
    }

    public GameDataRecord[]?[] ConnectGameDataRanking(string? friendId, string? get, string? where, string? column, string? top, bool self, string? order) =>
        ConnectGameDataRanking(tbname: null, friendId, get, where, column, top, self, order);

    /// <summary>The first rows, and those around the player.</summary>
    public GameDataRecord[]?[] ConnectGameDataRanking(string? tbname, string? friendId, string? get, string? where, string? column, string? top, bool self,
        string? order)
    {
        // Offline both slots are empty arrays. Online a slot is null when the reply has fewer than
        // two parts, so callers must allow for that.
        if (OfflineMode) return [[], []];
        get = CorrectGetGameData(get) ?? DefaultColumns;
        byte[][] reply = Connect(Script + MakeQuery("tbname", tbname) + MakeQuery("mode", "rank") + MakeQuery("friendid", friendId) + MakeQuery("get", get)
            + MakeQuery("where", CorrectWhereGameData(where ?? $"pid={Config.PID},is_alive=1")) + MakeQuery("column", column) + MakeQuery("top", top ?? "0")
            + MakeQuery("self", self ? "1" : "0") + MakeQuery("order", order ?? "DESC"), null, split: true, autoLogin: true)
            ?? throw new IOException("There's no answer.");
        if (reply.Length > Slots) throw new IOException($"The ranking has {reply.Length} parts.");
        var slots = new GameDataRecord[]?[Slots];
        for (int i = 0; i < reply.Length; i++)
        {
            using var stream = new ByteArrayInputStream(reply[i]);
            List<GameDataRecord> rows = [];
            // Unlike in a search, a part holds several rows, with their count in front.
            for (int count = StreamUtil.ReadInt(stream); count > 0; count--) rows.Add(ReadRow(stream, get, isRanked: true));
            slots[i] = [.. rows];
        }
        return slots;
    }

    /// <summary>
    /// Null stays null, so that callers can fall back on DefaultColumns.
    /// </summary>
    public static string? CorrectGetGameData(string? get) => get == null ? null : string.Join(',', StringUtil.Split(get, ","));

    /// <summary>Quotes the texts of a filter.</summary>
    public static string? CorrectWhereGameData(string? where) => where == null ? null : string.Join(',', Array.ConvertAll(StringUtil.Split(where, ","), Quote));

    private static string Quote(string term)
    {
        foreach (string sign in operators_)
        {
            int at = term.IndexOf(sign, StringComparison.Ordinal);
            // Skips a sign that is missing, has no column before it or is the last character, and
            // columns that aren't text. So is_alive=1 stays as it is, while country=jp becomes
            // country='jp'.
            if (at < 1 || at == term.Length - 1 || GetColumnType(Table, term[..at]) != ColumnText) continue;
            return term[..(at + sign.Length)] + Encoding.UTF8.GetString(ToDBValue(Table, term[..at], Encoding.UTF8.GetBytes(term[(at + sign.Length)..]))!);
        }
        return term;
    }
}
