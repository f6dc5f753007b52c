/*
 * Paints the scenery of a side view: bushes, lawn, sky, woods, a tower and a balloon, along with
 * two cards. Expedition() lists the pictures with their numbers and sizes, and the methods below
 * it build each from ovals and rectangles or dot by dot, without shared state. Shapes are laid
 * from back to front and outlined last, so the outline follows the finished silhouette.
 */
using static painter.ui.Plates;

namespace painter.ui;

// The long meadow on which skirmishes are fought, seen from the side.
static partial class Gallery
{
    /// <summary>
    /// Where a number has several frames, their order counts. Lawn and Dawn give two equal frames,
    /// as both have to exist.
    /// </summary>
    static IEnumerable<Work> Expedition() =>
    [
        Still("expedition", 0, () => Bush(50, 31, Hue.Leaf, 3)), Still("expedition", 1, Tower),
        Frames("expedition", 2, () => [Bush(80, 40, Hue.Grass, 5).Draw(Bush(30, 20, Hue.Leaf, 2), 44, 20), Bush(80, 44, Hue.Leaf, 4)]),
        Frames("expedition", 3, () => [Lawn(80, 60), Lawn(80, 60)]), Frames("expedition", 4, () => [Dawn(80, 480), Dawn(80, 480)]),
        Frames("expedition", 5, () => [Trees(80, 60, Hue.Pine), Trees(80, 60, Hue.Leaf)]),
        Frames("expedition", 6, () => [Card(Hue.Cream), Card(Hue.Stone)]), Still("expedition", 7, RedBalloon),
    ];

    static Canvas Bush(int w, int h, Ramp leaf, int heads)
    {
        var art = new Canvas(w, h);
        for (int i = 0; i < heads; i++)
        {
            // Heads overlap by half: w = 50 with three heads gives rx = 12.5 and middles at 12.5,
            // 25 and 37.5. Every second head is lower, but cy follows from ry, so they share one
            // base line.
            double rx = w / (heads + 1.0), cx = rx * (i + 1), ry = h * (i % 2 == 0 ? .46 : .38), cy = h - 1 - ry;
            art.Oval(cx, cy, rx, ry, leaf[2]).Oval(cx - 1, cy - 2, rx * .8, ry * .75, leaf[3]).Oval(cx - rx * .25, cy - ry * .45, rx * .35, ry * .3, leaf[4]);
        }
        // The ovals touch the edges. Cutting one dot off all round and adding it again empty makes
        // room for the outline at the same size.
        return art.Cut(1, 1, w - 2, h - 2).Cut(-1, -1, w, h).Outline(leaf[0]);
    }

    /// <summary>
    /// Specks are 3 x 2 dots and are tested before the depth, so they also show in the darker part
    /// below row 40.
    /// </summary>
    static Canvas Lawn(int w, int h) =>
        new Canvas(w, h).Fill((x, y) => y == 0 ? Hue.Grass[4] : Hue.Grass[Noise.At(x / 3, y / 2, 7) > .88 ? 4 : y > 40 ? 2 : 3]);

    /// <summary>Woods below a morning sky. Its upper edge goes over into the fog that the game draws above.</summary>
    static Canvas Dawn(int w, int h) => new Canvas(w, h).Fill((x, y) =>
    {
        // Whole waves across w let the woods tile. With h = 480 their edge stays between rows 417
        // and 439.
        double top = h - 52 + 7 * Math.Sin(x * Math.Tau / w) + 4 * Math.Sin(x * Math.Tau / w * 4);
        if (y >= top) return Hue.Pine[y < top + 2 ? 4 : y < top + 14 && (x + y) % 5 == 0 ? 3 : 2];
        double far = 6.0 * y / h;
        // Six bands of h / 6 rows, mixed at their borders by the dither. Min keeps the index
        // within the five colours below the fog.
        int band = Math.Min((int)(far + Noise.Dither(x, y) - .5), 5);
        return band < 1 ? (x + y) % 2 == 0 ? Hue.Ash[4] : Hue.Swamp[4] : ((Ink[])[Hue.Cream[2], Hue.Sand[3], Hue.Sand[5], Hue.Foam[3], Hue.Foam[2]])[band - 1];
    });

    static Canvas Trees(int w, int h, Ramp leaf)
    {
        var art = new Canvas(w, h);
        // The trunk starts inside the crown, which is painted over it, and stops one row above the
        // edge to leave room for the outline.
        foreach ((int x, int tall) in (ReadOnlySpan<(int, int)>)[(18, 54), (52, 44)])
            art.Rect(x - 2, h - 24, 5, 23, Hue.Wood[2]).Oval(x, h - tall + 18, 14, 17, leaf[2]).Oval(x - 2, h - tall + 15, 11, 13, leaf[3])
                .Oval(x - 5, h - tall + 10, 5, 5, leaf[4]);
        return art.Outline(leaf[0]);
    }

    static Canvas Tower()
    {
        var art = new Canvas(100, 270).Rect(30, 50, 40, 219, Hue.Stone[3]).Rect(58, 50, 12, 219, Hue.Stone[2]).Rect(24, 40, 52, 14, Hue.Stone[4]);
        // Five battlements, 8 wide and 11 apart; the last ends at 76, flush with the ledge.
        for (int x = 24; x < 76; x += 11) art.Rect(x, 32, 8, 8, Hue.Stone[4]);
        // Every other course is shifted by half a brick: joints start at 32 in row 60 and at 40 in
        // row 70. The windows come later and cover them.
        for (int y = 60; y < 266; y += 10)
            for (int x = 32 + y / 10 % 2 * 8; x < 60; x += 16) art.Rect(x, y, 9, 1, Hue.Stone[1]);
        art.Rect(44, 74, 10, 16, Hue.Blue[1]).Rect(44, 120, 10, 16, Hue.Blue[1]).Rect(44, 166, 10, 16, Hue.Blue[1]);
        return art.Rect(49, 6, 2, 27, Hue.Wood[2]).Rect(51, 7, 20, 12, Hue.Red[3]).Rect(51, 17, 20, 2, Hue.Red[2]).Outline();
    }

    static Canvas Card(Ramp paper) =>
        Plate(40, 48, Corner.Cut, 3, (x, y, d, lit) => d == 0 ? Line : d == 1 ? Hue.Yellow[lit > 0 ? 5 : 3] : paper[y < 30 ? 5 : 4]);

    static Canvas RedBalloon()
    {
        // Three ovals of equal height but smaller width leave stripes that bend with the balloon.
        var art = new Canvas(40, 40).Oval(20, 14, 13, 13, Hue.Red[3]).Oval(20, 14, 7, 13, Hue.Cream[5]).Oval(20, 14, 2, 13, Hue.Red[3]);
        return art.Line(12, 24, 16, 32, Hue.Wood[2]).Line(28, 24, 24, 32, Hue.Wood[2]).Rect(15, 32, 11, 6, Hue.Straw[3]).Rect(15, 36, 11, 2, Hue.Straw[2])
            .Outline();
    }
}
