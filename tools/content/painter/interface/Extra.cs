namespace painter.ui;

/// <summary>Operations on a <see cref="Canvas"/> that only the interface needs.</summary>
public static class Extra
{
    /// <summary>Every pixel as a block: for pictures that the game draws at 50 or 25 %.</summary>
    public static Canvas Enlarge(this Canvas art, int by) => by == 1 ? art : new Canvas(art.W * by, art.H * by).Fill((x, y) => art[x / by, y / by]);

    /// <summary>A full ring round letters and digits, corners too, so that they can be read on any ground.</summary>
    public static Canvas Ring(this Canvas art, Ink rim)
    {
        var body = art.Copy();
        return art.Fill((x, y) => body[x, y].None && Enumerable.Range(0, 9).Any(k => !body[x + k % 3 - 1, y + k / 3 - 1].None) ? rim : default);
    }

    /// <summary>Loop in which a gleam runs over the picture once and rests: coins, badges, whatever wants to be seen.</summary>
    public static Canvas[] Gleam(this Canvas art, int frames = 8) => [.. Enumerable.Range(0, frames).Select(f =>
        art.Copy().Fill((x, y) => art[x, y] is { None: false, Step: > 1 } c && (x + y) / 2 is var d && d >= f * 4 - 2 && d < f * 4 ? c.Lit(c.Step < 4 ? 2 : 1)
            : default))];

    /// <summary>Small capitals (3 x 5) with a rim.</summary>
    public static Canvas Tiny(string word, Ink ink, Ink rim) => Words.PaintTiny(word, ink, rim);
}
