namespace painter;

/// <summary>Everything that is painted for the game. A family adds its own list.</summary>
public static class Gallery
{
    /// <summary>
    /// Hands over the pictures that have words. As long as <paramref name="paint"/> works on them, they're painted with the words of the language.
    /// </summary>
    public static void Translate(string language, Action<IEnumerable<Work>> paint)
    {
        ui.Words.Language = language;
        try
        {
            paint(ui.Gallery.All.Where(ui.Words.AreIn));
        }
        finally
        {
            ui.Words.Language = null;
        }
    }

    public static IEnumerable<Work> All => [.. ui.Gallery.All, .. world.Gallery.All, .. items.Gallery.All, .. people.Gallery.All, .. dozers.Gallery.All];
}
