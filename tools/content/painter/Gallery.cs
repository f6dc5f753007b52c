namespace painter;

/// <summary>Everything that is painted for the game. Interface, world, items, people and Dozers each have a list in the Gallery of their folder.</summary>
public static class Gallery
{
    /// <summary>
    /// Gives <paramref name="paint"/> the pictures that have words in them. Until it returns, they're painted with the words of the given language.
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
