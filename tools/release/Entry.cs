namespace release;

/// <summary>A file in an archive, or a link to another one.</summary>
internal sealed record Entry(string Path, byte[] Data)
{
    /// <summary>Whether the file is a program that can be started.</summary>
    public bool Runs { get; init; }

    public string? LinkTo { get; init; }
}
