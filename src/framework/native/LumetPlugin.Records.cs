namespace lumet.tarn.native;

// Blocks and tables that a phone keeps for all programs of the maker. A computer has no such store: nothing is kept, nothing is found.
public static partial class LumetPlugin
{
    private const int ColumnInteger = 0, ColumnText = 1, ColumnBlock = 2, ColumnEmpty = 3;

    // Offered, but not used by this game.

    /// <summary>Columns with their names. A value is an int, a text, a block or nothing.</summary>
    public static byte[] PackRecords(IReadOnlyDictionary<string, object?> columns)
    {
        using var stream = new ByteArrayOutputStream();
        foreach ((string name, object? value) in columns)
        {
            StreamUtil.WriteString(stream, name);
            switch (value)
            {
                case null:
                    StreamUtil.WriteByte(stream, ColumnEmpty);
                    break;
                case int number:
                    StreamUtil.WriteByte(stream, ColumnInteger);
                    StreamUtil.WriteInt(stream, number);
                    break;
                case byte[] block:
                    StreamUtil.WriteByte(stream, ColumnBlock);
                    StreamUtil.Write(stream, block, size: true);
                    break;
                default:
                    StreamUtil.WriteByte(stream, ColumnText);
                    StreamUtil.WriteString(stream, (string)value);
                    break;
            }
        }
        return stream.ToByteArray();
    }
}
