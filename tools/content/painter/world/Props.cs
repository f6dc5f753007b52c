/*
 * Makes the small things of a street on one-cell plots, and its people. The things come back as
 * undrawn models, so the caller still has to call Draw, while Person returns a finished Sprite.
 * All people are recoloured from the one shared picture Walker, which must itself stay unchanged.
 */
namespace painter.world;

/// <summary>Small things that make a street.</summary>
static class Props
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    public static Model Signboard() => new Model(1, 1)
        .Box(7, 0, 12, 2, 15, 2, Flat(Hue.Wood)).Box(15, 0, 12, 2, 15, 2, Flat(Hue.Wood))
        .Box(5, 8, 14, 14, 9, 1, Flat(Hue.Wood, 4).With(Decor.Sign, 1, 1), Flat(Hue.Wood, 4));

    public static Model Lamp() => new Model(1, 1)
        .Box(10, 0, 10, 4, 2, 4, Flat(Hue.Ink, 2)).Box(11, 2, 11, 2, 20, 2, Flat(Hue.Ink, 3))
        .Round(12, 22, 12, 2.4, 5, 3.4, Flat(Hue.Yellow, 4), corners: 8).Round(12, 27, 12, 4, 3, 0, Flat(Hue.Ink, 2), corners: 8);

    /// <summary>
    /// The water is a disc up to 7.2, just above the wall's top at 7, so it shows within the rim.
    /// The posts end at 19, where the roof begins.
    /// </summary>
    public static Model Well() => new Model(1, 1) { Ground = Hue.Turf }
        .Round(12, 0, 12, 8, 7, 8, Skins.Stones(Hue.Stone, 5, 3), Flat(Hue.Stone, 4)).Round(12, 6, 12, 5.4, 1.2, 5.4, Flat(Hue.Sea, 2))
        .Box(4, 7, 11, 2, 12, 2, Flat(Hue.Wood, 4)).Box(18, 7, 11, 2, 12, 2, Flat(Hue.Wood, 4))
        .Gable(new(5, 6, 14, 12), 19, 2, Skins.Tiles(Hue.Red, 5, 4), Flat(Hue.Wood, 4), Flat(Hue.Wood), thick: 2);

    /// <summary>
    /// The limits are tried from the highest down: noise of .8 gives the first colour, .6 the
    /// second, and the rest is leaves in two shades. Halving s and t makes blossoms two pixels
    /// wide.
    /// </summary>
    public static Model Flowers(Ramp a, Ramp b) => new Model(1, 1) { Ground = Hue.Turf }
        .Box(2, 0, 2, 20, 3, 20, Skins.Stones(Hue.Stone, 5, 3),
        (s, t) => Noise.At(s / 2, t / 2, 6) switch { > .72 => a[3], > .5 => b[3], > .25 => Hue.Leaf[3], _ => Hue.Leaf[2] });

    // a simple figure, only to judge sizes and contrast in a scene: the real people come from their own painter
    static readonly Canvas Walker = PixelMap.Read("k:ink1 h:wood2 H:wood3 s:skin4 S:skin3 c:red3 C:red4 d:red2 p:blue2 P:blue3 b:wood1", """
        ....kkkkkk....
        ..kkhHHHhhkk..
        ..khHHHHhhhk..
        .khHHHhhhhhhk.
        .khHHhhhhhhhk.
        .khhhhhhhhhhk.
        .khhsshhsshhk.
        .khsskssksshk.
        .khsskssksshk.
        .kksssssssSkk.
        ..kkssssSSkk..
        ...kkkkkkkk...
        ..kCCccccddk..
        .kCCccccccddk.
        .ksCcccccdSSk.
        .kskcccccdkSk.
        .kkkcccccdkkk.
        ...kcccccdk...
        ...kPPppppk...
        ...kPPpkppk...
        ...kPPpkppk...
        ...kbbbkbbk...
        ....kkk.kk....
        """);

    public static Sprite Person(Ramp shirt, Ramp hair, bool flip = false)
    {
        // Works on a copy, so that recolouring one person cannot reach the shared picture.
        var art = flip ? Walker.Flip() : Walker.Copy();
        // The boots are drawn in wood too, so they change with the hair. Shirt comes first: a
        // shirt in Hue.Wood would be caught by the second swap and take the hair's colour.
        return Sprite.Standing(art.Swap(Hue.Red, shirt).Swap(Hue.Wood, hair), 2);
    }
}
