namespace content.check;

/// <summary>Something wrong in a table, told so that its author finds it.</summary>
/// <param name="Line">In the source file; 0 for the file as a whole.</param>
/// <param name="Column">Empty for the row as a whole.</param>
internal sealed record Fault(string File, int Line, string Column, string Rule, string Message)
{
    public override string ToString() =>
        File + (Line > 0 ? ":" + Line : "") + (Column.Length > 0 ? ": " + Column : "") + ": " + Message + " [" + Rule + "]";
}
