namespace lfw.bsp;

/// <summary>By this a <see cref="BspMap{T}"/> knows in which of its cells an object is listed. The object keeps it for the map.</summary>
public sealed class BspKey
{
    internal readonly BspContents contents_;

    internal BspKey(BspContents contents) => contents_ = contents;
}

internal sealed class BspContents(IBspObject contents, BspRange range)
{
    public readonly IBspObject contents_ = contents;
    public BspRange range_ = range;
    /// <summary>Whether the running query has found the object already.</summary>
    public bool check_;
}
