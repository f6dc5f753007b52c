namespace painter.ui;

/// <summary>Picture strips of 232 x 118 inside windows; people and buildings stand near y 108.</summary>
public static class Strips
{
    /// <summary>The standard backdrop: sky over a calm meadow.</summary>
    public static Canvas Quiet() => new Canvas(232, 118).Fill((x, y) =>
    {
        double far = 74 - 6 * Math.Sin(x / 31.0) - 3 * Math.Sin(x / 13.0 + 1), near = 88 - 4 * Math.Sin(x / 47.0 + 2);
        if (y >= near) return Hue.Turf[y < near + 2 ? 5 : Noise.Soft(x / 8.0, y / 3.0, 1000, 3) > .8 ? 4 : 3];
        if (y >= far) return Hue.Leaf[y < far + 1.5 ? 4 : 3];
        return ((Ink[])[Hue.Sea[4], Hue.Foam[1], Hue.Foam[2], Hue.Foam[3]])[Math.Clamp((int)(y / 20.0 + (Noise.Dither(x, y) - .5) * .5), 0, 3)];
    }).Draw(Title.Cloud(2), 20, 14).Draw(Title.Cloud(1), 158, 6);

    /// <summary>A picture with words for the strip below the screen.</summary>
    public static Canvas Banner(string words)
    {
        Canvas title = Words.Paint(words, Hue.Cloud[5], Hue.Yellow[4], Hue.Red[1]).Enlarge(2);
        return Quiet().Cut(0, 58, 232, 50).Draw(title, (232 - title.W) / 2, (50 - title.H) / 2);
    }
}
