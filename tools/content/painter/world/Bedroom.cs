/*
 * Builds models of oversized bedroom things, each from boxes, rounds and lofts stacked in one cell
 * of 24 units. A method takes a new model from Yard, adds its parts and returns it; the shape
 * methods change the model itself, which is why the loops can drop what they return. Low z is the
 * back and high z the front. The coordinates are written out by hand, so whoever moves a part must
 * also move what rests on it.
 */
namespace painter.world;

/// <summary>Buildings that look like things from a bedroom, only larger: the island has slept for 300 years.</summary>
static class Bedroom
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    /// <summary>
    /// Must stay a method: the callers add their parts to the model they get, so a shared one would
    /// collect all the buildings.
    /// </summary>
    static Model Yard() => new(1, 1) { Ground = Hue.Turf };

    /// <summary>A slipper as large as a house, which somebody has moved into.</summary>
    public static Model HouseSlipper()
    {
        // One light dot in each block of 5 by 4 pixels. Noise.Wrap stands in for % because s can
        // be negative on round parts, as the picture offsets of -3 show.
        Skin felt = (s, t) => Hue.Blue[Noise.Wrap(s, 5) == 0 && Noise.Wrap(t, 4) == 1 ? 5 : 3], sole = Flat(Hue.Wood, 3), dark = Flat(Hue.Wood, 1);
        // The plane at z = 10.4 where the toe meets the shaft. Its normal has only a z part, so
        // the x and y of throat make no difference. Without the cut, the toe's rounds, which reach
        // back to about z = 7.2, would fill the opening.
        V3 back = new(0, 0, -1), throat = new(12, 0, 10.4);
        var window = PixelMap.Read("w:cream5 y:yellow4 Y:yellow5", """
            wwwww
            wYwyw
            wwwww
            wywyw
            wwwww
            """);
        // Sole first, then the shaft on it from y = 2. A Round takes its lower radius, its height
        // and its upper radius; here both radii are equal, so the walls are upright.
        var m = Yard().Round(12, 0, 8, 6.4, 2, 6.4, sole).Box(5.4, 0, 8, 13.2, 2, 8, sole).Round(12, 0, 15.6, 7.2, 2, 7.2, sole)
            .Round(12, 2, 8, 5.8, 5, 6, felt, dark).Box(6, 2, 8, 12, 5, 5, felt, dark)
            .Box(5.4, 2, 11, 13.2, 8, 6, felt, felt, felt.With(window, 0, 2), dark, left: felt.With(window, 0, 2));
        // the toe, with the door in it
        foreach (double z in (double[])[14, 16])
            m.Round(12, 2, z, 6.8, 7, 6.6, felt.With(PixelMap.Read("w:red3 W:red4 k:wood1 y:yellow4", """
                .kkkk.
                kWwWwk
                kWwWwk
                kWwWyk
                kWwWwk
                kWwWwk
                """), -3, 0)).Clip(back, throat, dark).Round(12, 9, z, 6.6, 3, 5, felt).Clip(back, throat, dark)
                .Round(12, 12, z, 5, 1.6, 2, Flat(Hue.Blue, 4));
        for (int i = 0; i < 10; i++)
        {
            // Steps of 20 degrees from -90 to 90, so the fluff runs round the back half of the
            // opening: the first puff is at x = 17.4, the last at x = 6.6, and the middle ones
            // reach z = 2.3.
            double a = (i - 4.5) * Math.PI / 9;
            m.Round(12 - 5.4 * Math.Sin(a), 5.6, 7.6 - 5.4 * Math.Cos(a), 1.5, 1, 1.9, Flat(Hue.Cream, 4), corners: 8)
                .Round(12 - 5.4 * Math.Sin(a), 6.6, 7.6 - 5.4 * Math.Cos(a), 1.9, 1.6, 1, Flat(Hue.Cream, 5), corners: 8);
        }
        for (int i = 0; i < 7; i++)
        {
            // An upright arch this time, in the plane z = 9.4: the middle puff (i = 3) sits
            // highest at y = 12.4, the outer ones come down to about y = 6.1.
            double a = (i - 3) * Math.PI / 6.4;
            m.Round(12 + 6.4 * Math.Sin(a), 5.4 + 7 * Math.Cos(a), 9.4, 1.5, 1.4, 2, Flat(Hue.Cream, 4), corners: 8)
                .Round(12 + 6.4 * Math.Sin(a), 6.8 + 7 * Math.Cos(a), 9.4, 2, 1.8, 1, Flat(Hue.Cream, 5), corners: 8);
        }
        return m.Box(13.4, 10, 12.4, 3, 10, 3, Skins.Stones(Hue.Red, 3, 3), Flat(Hue.Ink, 1))
            .Box(12.8, 19, 11.8, 4.2, 1.6, 4.2, Flat(Hue.Red, 4), Flat(Hue.Ink, 1))
            .Round(12, 11, 20.4, 1.8, 1.6, 2.8, Flat(Hue.Cream, 4), corners: 10).Round(12, 12.6, 20.4, 2.8, 2, 1.2, Flat(Hue.Cream, 5), corners: 10);
    }

    /// <summary>An alarm clock in bed, which needn't ring for once.</summary>
    public static Model ClockInBed()
    {
        // Patches of 5 by 5 whose colour depends on the sum of their column and row, so equal
        // colours run diagonally: s = 7, t = 12 gives 1 + 2 = 3, the second Cream.
        Skin quilt = (s, t) => ((Ramp[])[Hue.Teal, Hue.Cream, Hue.Pink, Hue.Cream])[Noise.Wrap(s / 5 + t / 5, 4)][4];
        var m = Yard();
        // The two posts at the head (z = 2) are 15 high, those at the foot only 8, so that the
        // clock stays in view.
        foreach (var (x, z) in ((double, double)[])[(2, 2), (20, 2), (2, 20), (20, 20)])
            m.Box(x, 0, z, 2, z < 9 ? 15 : 8, 2, Flat(Hue.Wood, 2), Flat(Hue.Yellow, 4));
        m.Box(4, 4, 2.4, 16, 9, 1.2, Skins.Boards(Hue.Wood, 4), Flat(Hue.Wood, 4)).Box(4, 2, 20.4, 16, 5, 1.2, Skins.Boards(Hue.Wood, 4), Flat(Hue.Wood, 4))
            .Box(3, 2, 4, 18, 4, 16, Flat(Hue.Wood)).Box(4, 6, 4, 16, 4, 3, Flat(Hue.Cloud, 4), Flat(Hue.Cloud, 5));
        var face = PixelMap.Read("r:red3 c:cream5 k:ink1 p:pink4", """
            .....rrrrrr.....
            ...rrrrrrrrrr...
            ..rrccckkcccrr..
            .rrccccccccccrr.
            .rccccccccccccr.
            rrccccccccccccrr
            rrckcckcckcckcrr
            rrcckkcccckkccrr
            rrccccccccccccrr
            rrcppcckkccppcrr
            rrccccckkcccccrr
            .rccccccccccccr.
            .rrccccccccccrr.
            ..rrccckkcccrr..
            ...rrrrrrrrrr...
            .....rrrrrr.....
            """);
        Skin red = Flat(Hue.Red);
        const double wide = 8;
        for (int row = 0; row < 16; row++)
        {
            // The round clock is a pile of 16 slices, each one unit high and as wide as the circle
            // at its middle. Row 0 has up = -7.5 and half = 2.8, so the face moves by -5 columns,
            // just past the empty corner of the picture; -row then brings the matching line of the
            // face into the slice.
            double up = row + .5 - wide, half = Math.Sqrt(wide * wide - up * up);
            m.Box(12 - half, 8 + row, 6.4, half * 2, 1, 4, red.With(face, (int)Math.Round(half - wide), -row), red, red, red);
        }
        foreach (double x in (double[])[5.6, 18.4])
            m.Round(x, 20.6, 8.4, 2.8, 1.6, 2.6, Flat(Hue.Yellow), corners: 10).Round(x, 22.2, 8.4, 2.6, 1.6, .8, Flat(Hue.Yellow, 4), corners: 10);
        m.Box(11.2, 17, 4.6, 1.6, 1.6, 2, Flat(Hue.Yellow)).Box(9, 16, 3.8, 6, 3.6, 1, Flat(Hue.Yellow, 4));
        Skin cap = (s, t) => t % 4 < 2 ? Hue.Blue[4] : Hue.Cloud[5];
        // The nightcap bends because its lofts share plans: the second starts where the first ends
        // at y = 28, and the third rises from the hanging tip to the same plan at y = 30. Change a
        // shared plan in both places or the cap comes apart.
        return m.Box(2.8, 6, 10, 18.4, 5, 10.6, quilt, quilt).Box(2.6, 10, 9.8, 18.8, 1.8, 3, Flat(Hue.Cloud, 4), Flat(Hue.Cloud, 5))
            .Loft(new(8.8, 5.8, 6.4, 5.2), 22.6, new(11, 6.8, 3.6, 3), 28, cap).Loft(new(11, 6.8, 3.6, 3), 28, new(14.6, 7.4, 2, 2), 30, Flat(Hue.Blue, 4))
            .Loft(new(16, 7.6, 1.6, 1.6), 26.4, new(14.6, 7.4, 2, 2), 30, Flat(Hue.Cloud, 5)).Round(17, 24.6, 8.4, 1.3, 1.4, 1.7, Flat(Hue.Yellow), corners: 8)
            .Round(17, 26, 8.4, 1.7, 1.4, .8, Flat(Hue.Yellow, 4), corners: 8);
    }

    /// <summary>A bed that balloons lift. Getting up has never been so easy.</summary>
    public static Model BalloonBed()
    {
        // An anchor stone, and a slanting rope from its top at y = 2 up to the bed frame, which
        // spans y = 12 to 14.4.
        var m = Yard().Round(4, 0, 19, 1.8, 2, 1.2, Skins.Stones(Hue.Stone, 4, 3), corners: 7)
            .Loft(new(3.6, 18.6, .9, .9), 2, new(6, 17, .9, .9), 14, Flat(Hue.Straw, 4));
        Skin quilt = (s, t) => Hue.Blue[Noise.Wrap(s, 5) == 0 || Noise.Wrap(t, 5) == 0 ? 5 : 4];
        m.Box(5, 12, 3, 14, 2.4, 18, Flat(Hue.Wood)).Box(5.4, 14.4, 3.4, 13.2, 2, 17.2, Flat(Hue.Cloud, 4), Flat(Hue.Cloud, 5))
            .Box(5, 13, 2, 14, 9, 1.4, Skins.Boards(Hue.Wood, 4), Flat(Hue.Wood, 4)).Box(5, 13, 20.6, 14, 5, 1.4, Skins.Boards(Hue.Wood, 4), Flat(Hue.Wood, 4))
            .Box(7, 16.4, 4, 10, 2, 4, Flat(Hue.Cloud, 4), Flat(Hue.Cloud, 5)).Box(5, 14.4, 9.6, 14, 3, 11, quilt, quilt);
        m.Round(12, 16.6, 7.6, 2.4, 1.4, 3, Flat(Hue.Skin, 4), corners: 12)
            .Round(12, 18, 7.6, 3, 2, 2.6, Flat(Hue.Skin, 4).With(PixelMap.Read("k:ink1", "kk..kk"), -3, 0), corners: 12)
            .Round(12, 20, 7.2, 3, 1, 3, Flat(Hue.Cloud, 5), corners: 10).Round(12, 21, 7.2, 2.8, 2.4, 1.4, Flat(Hue.Red), corners: 10)
            .Round(12.6, 23.4, 7.2, 1.4, 1.8, .8, Flat(Hue.Cloud, 5), Flat(Hue.Cloud, 5), corners: 8);
        m.Shadows = false;
        foreach (var (x, z, bx, y, bz, r, hue) in ((double, double, double, double, double, double, Ramp)[])[
            (5, 2.4, 6, 32, 5, 4.6, Hue.Red), (18, 2.4, 17.4, 35, 5, 4.8, Hue.Yellow),
            (5, 20.6, 6.6, 36, 17, 4.8, Hue.Teal), (18, 20.6, 18, 31, 17.6, 4.6, Hue.Pink)])
        {
            Skin skin = (s, t) => hue[s is -3 or -2 && t is 1 or 2 ? 5 : 4];
            // The upper radius of each round is the lower radius of the next, and each starts at
            // the height where the last one ended, so the balloon has no steps. With y = 32 and r
            // = 4.6 its top lies at 32 + 2.35 * 4.6 = 42.8.
            m.Loft(new(x, z, .8, .8), 18, new(bx - .4, bz - .4, .8, .8), y, Flat(Hue.Cream, 5))
                .Round(bx, y, bz, .8, r * .8, r * .9, Flat(hue, 3), corners: 14).Round(bx, y + r * .8, bz, r * .9, r * .7, r, Flat(hue), corners: 14)
                .Round(bx, y + r * 1.5, bz, r, r * .6, r * .7, skin, corners: 14)
                .Round(bx, y + r * 2.1, bz, r * .7, r * .25, r * .2, Flat(hue, 4), Flat(hue, 5), corners: 14);
        }
        return m;
    }

    /// <summary>Nobody has ever taken this fort: attackers sink into the first wall.</summary>
    public static Model PillowFort()
    {
        var m = Yard();
        Ramp[] covers = [Hue.Cloud, Hue.Pink, Hue.Blue, Hue.Cloud, Hue.Cream];
        int at = 0;
        void Pillow(double x, double y, double z, double r)
        {
            // The counter runs on through all calls, so the order of the calls decides the
            // colours. With four corners to a floor and five covers, stacked corner pillows never
            // match.
            var hue = covers[at++ % covers.Length];
            // The three layers add up to 1.6 + 1.4 + 2 = 5, the height of a floor in the loops
            // below.
            m.Round(x, y, z, r * .8, 1.6, r, Flat(hue, 3), corners: 4).Round(x, y + 1.6, z, r, 1.4, r, Flat(hue, 4), corners: 4)
                .Round(x, y + 3, z, r, 2, r * .66, Flat(hue, 4), Flat(hue, 4), corners: 4);
        }
        // two eyes in the dark: somebody keeps watch, half asleep
        m.Box(5, 0, 5, 14, 12, 14, Flat(Hue.Ink, 1).With(PixelMap.Read("y:yellow4", "yy.yy"), 4, 5));
        for (int floor = 0; floor < 4; floor++)
            foreach (var (x, z) in ((double, double)[])[(5.2, 5.2), (18.8, 5.2), (5.2, 18.8), (18.8, 18.8)])
                Pillow(x, floor * 5, z, 5.2);
        for (int floor = 0; floor < 3; floor++)
        {
            // Pillows at the back, left and right only: the front stays open, or the eyes in the
            // dark box would be hidden.
            Pillow(12, floor * 5, 5.4, 5.2);
            Pillow(5.4, floor * 5, 12, 5.2);
            Pillow(18.6, floor * 5, 12, 5.2);
        }
        return m.Loft(new(5, 5, 14, 14), 12, new(11, 11, 2, 2), 19, (s, t) => Hue.Red[Noise.Wrap(s, 6) < 3 ? 3 : 4])
            .Box(11.4, 18, 11.4, 1.2, 19, 1.2, Flat(Hue.Wood, 4))
            .Box(12.6, 28, 11.6, 9, 8, .8, Flat(Hue.Cloud, 5).With(PixelMap.Read("b:blue2", "bbbbb\n...b.\n..b..\n.b...\nbbbbb"), 2, 1), Flat(Hue.Cloud, 5));
    }
}
