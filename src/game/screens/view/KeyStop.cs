namespace surface;

/// <summary>An area that players without a mouse can go to.</summary>
/// <param name="Key">The area's id and value. Other areas can have the same.</param>
/// <param name="Index">How many areas before this one have the same key.</param>
/// <param name="TapX">With TapY: a point of the area over which nothing else lies.</param>
internal readonly record struct KeyStop(long Key, int Index, int X, int Y, int W, int H, int TapX, int TapY)
{
    public int Row { get; init; }

    public int Rank { get; init; }

    /// <summary>Whether the area is a sign over the map, which moves when the map does.</summary>
    public bool IsSign { get; init; }

    public int MiddleY => Y + H / 2;

    public bool IsInList => IsListKey(Key);

    public static bool IsListKey(long key) => key >> 32 is GameView.ID_LIST or GameView.ID_LIST_REPEAT;
}
