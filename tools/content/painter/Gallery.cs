namespace painter;

/// <summary>Everything that is painted for the game. A family adds its own list.</summary>
public static class Gallery
{
    public static IEnumerable<Work> All => [.. ui.Gallery.All, .. world.Gallery.All, .. items.Gallery.All, .. people.Gallery.All, .. dozers.Gallery.All];
}
