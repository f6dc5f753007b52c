namespace data;

/// <summary>A data table can't be read. The message tells where.</summary>
public sealed class TableException : IOException
{
    public TableException(string file, string message, Exception? cause) : base($"{file}: {message}", cause)
    {
    }

    /// <param name="line">Counted from 1, as <paramref name="field"/>.</param>
    public TableException(string file, int line, string text, int field, Exception cause)
        : base($"{file}, line {line} (id {text.Split('\t')[0]}), field {field}: {cause.Message}", cause)
    {
    }
}
