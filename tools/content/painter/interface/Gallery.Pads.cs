/*
 * Draws gamepad buttons, a mouse, a woven cloth and some small effects, and lists them for output.
 * Pads pairs a sheet name and number with a delegate that draws the picture, so the numbers and
 * the order of frames are what callers depend on. PadButtons builds the button set of one make
 * from Cap, Cross and Stick; the last two hand their canvas to Arrows, which paints into it and
 * returns it. The methods share no fields, and each picture follows from its arguments alone.
 */
using static painter.ui.Plates;

namespace painter.ui;

// Keys, buttons of gamepads, and screens of the framework that a desktop rarely shows.
static partial class Gallery
{
    /// <summary>
    /// The position in the array becomes the make: 13 is drawn with make 0, 19 with 1 and 29 with
    /// 2, so the ids must keep the order of the rows in PadButtons. Position counts in number 30
    /// too, where frames 0 to 11 are 1 x 1 blanks so that the four real pictures land on 12 to 15.
    /// </summary>
    static IEnumerable<Work> Pads() =>
    [
        .. new[] { 13, 19, 29 }.Select((id, make) => Frames("duzarezu", id, () => PadButtons(make))),
        Still("duzarezu", 4, () => ui.Library.Service(48, "cross"), 2), Still("duzarezu", 23, () => ui.Library.Service(48, "shift"), 2),
        Still("duzarezu", 25, () => ui.Library.Service(48, "board"), 2), Still("duzarezu", 26, () => Buttons.Label(100, 50).Sign("star", 50, 25), 2),
        Still("duzarezu", 27, () => Mouse(false)),
        Frames("duzarezu", 10, () => [new Canvas(48, 48).Sign("finger", 24, 24), new Canvas(48, 48).Sign("finger", 24, 26),
            Speakers.Mutter(0).Cut(-9, -9, 48, 48), Speakers.Mutter(1).Cut(-9, -9, 48, 48)]),
        Frames("duzarezu", 12, () => [new Canvas(38, 18).Sign("go", 19, 9), new Canvas(38, 18).Draw(new Canvas(38, 18).Sign("go", 19, 9).Flip(), 0, 0)]),
        Still("duzarezu", 18, () => Speakers.Mutter(0).Cut(3, 4, 24, 24)), Still("duzarezu", 20, () => new Canvas(16, 16).Sign("love", 8, 8)),
        Frames("duzarezu", 30, () => [.. Enumerable.Range(0, 16)
            .Select(f => f switch { 12 => new Canvas(110, 72).Draw(Speakers.Mutter(0), 78, 34), 13 => new Canvas(110, 72).Draw(Speakers.Mutter(1), 78, 34),
            14 => Boxes.Paper(180, 24), 15 => Signs.Of("finger"), _ => new Canvas(1, 1) })]),
        Still("duzarezu", 22, Brocade), Still("duzarezu", 17, () => Boxes.Slate(61, 61)),
        Picture("duzarezu", "34", ReviewWindow), Picture("duzarezu", "8", () => new Canvas(16, 16).Rect(0, 0, 16, 16, Hue.Ink[0])),
        Still("effect", 40, () => new Canvas(48,
            116).Fill((x, y) => Math.Abs(x - 23.5) < 22 - 8 * (1 - y / 116.0) && (x + y / 3) % 5 < 2 ? Hue.Yellow[5] : default)),
        Film("effect", "41", () => [.. new[] { Hue.Cloud, Hue.Foam,
            Hue.Pink }.Select(ramp => (Layer?[])[.. Enumerable.Range(0, 8).Select(f => new Layer(Feather(ramp, f), -5, -5))])]),
        Frames("effect", 42, () => [.. Enumerable.Range(0, 8)
            .Select(f => new Canvas(40,
            24).Fill((x, y) => Math.Sqrt((x - 19.5) * (x - 19.5) / 324 + (y - 11.5) * (y - 11.5) / 110) is var r && Math.Abs(r - .5 - f * .06) < .07
            ? Hue.Leaf[f < 5 ? 5 : 4] : default))]),
    ];

    /// <summary>
    /// All buttons of a make by their numbers: face 0 to 3, sticks, shoulders, triggers, menu; from 12 the cross and both sticks in four
    /// directions; from 28 cross and sticks as a whole, also with only some of their arrows.
    /// </summary>
    static Canvas[] PadButtons(int make)
    {
        // One row per make, so make must be 0 to 2. The twelve words of a row stand at button
        // numbers 0 to 11.
        string[][] names =
        [
            ["A", "B", "X", "Y", "LS", "RS", "L", "R", "ZL", "ZR", "+", "-"],
            ["O", "X", "#", "^", "L3", "R3", "L1", "R1", "L2", "R2", "OPT", "SHR"],
            ["A", "B", "X", "Y", "LS", "RS", "LB", "RB", "LT", "RT", "MNU", "VEW"],
        ];
        // Rows are in the same order as the names. Just the faces, 0 to 3, have colours of their
        // own.
        Ramp[][] dyes = [[Hue.Red, Hue.Yellow, Hue.Blue, Hue.Leaf], [Hue.Red, Hue.Blue, Hue.Pink, Hue.Leaf], [Hue.Leaf, Hue.Red, Hue.Blue, Hue.Yellow]];
        // Bit i stands for entry i of the ways in Arrows: 10 is bits 1 and 3, up and down; 5 is
        // bits 0 and 2, left and right.
        const int all = 15, upDown = 10, leftRight = 5;                         // one bit for left, up, right, down
        // Arms are tried from the top, so "< 12" means 4 to 11, and the last arm is left with 43
        // alone. Number 22, for example, gives Stick("R", 1 << 2), the right stick pushed right.
        // The index in the result is the button number, so inserting one shifts all that follow.
        // Enlarge comes last because the parts are laid out on a grid of 16 pixels.
        return [.. Enumerable.Range(0, 44).Select(i => (i switch
        {
            < 4 => Cap(dyes[make][i], round: true, names[make][i]),
            < 12 => Cap(Hue.Stone, i is 4 or 5, names[make][i]),
            < 16 => Cross(1 << (i - 12)),
            < 24 => Stick(i < 20 ? "L" : "R", 1 << (i % 4)),
            < 28 => Cap(Hue.Stone, round: false, i % 2 == 0 ? "SL" : "SR"),
            28 or 33 => Cross(all), 32 => Cross(0), 34 => Cross(upDown), 35 => Cross(leftRight),
            31 => Cap(Hue.Stone, round: true, "H"),
            29 or 37 => Stick("L", all), 36 => Stick("L", 0), 38 => Stick("L", upDown), 39 => Stick("L", leftRight),
            30 or 41 => Stick("R", all), 40 => Stick("R", 0), 42 => Stick("R", upDown), _ => Stick("R", leftRight),
        }).Enlarge(3))];
    }

    static Canvas Cap(Ramp dye, bool round, string word)
    {
        var cap = Plate(16, round ? 16 : 12, Corner.Round, round ? 8 : 3, (x, y, d, lit) => d == 0 ? Hue.Ink[0] : dye[lit > 0 && d == 1 ? 5 : 3]);
        // A flat cap is 12 high and starts at y 2, which gives it the same centre as a round one,
        // so the marks below fit both.
        var art = new Canvas(16, 16).Draw(cap, 0, (16 - cap.H) / 2);
        Ink ink = Hue.Cloud[5];
        // Text starts at x 7 for one letter, 4 for two and 2 for three, which keeps words of up to
        // three letters centred. The "^" is a hollow triangle in rows 5 to 10: row 5 has x 7 and
        // 8, row 8 just x 6 and 9, and row 10 is filled from 4 to 11 as the base.
        return word switch
        {
            "+" => art.Rect(5, 7, 6, 2, ink).Rect(7, 5, 2, 6, ink),
            "-" => art.Rect(5, 7, 6, 2, ink),
            "#" => art.Frame(5, 5, 6, 6, ink),
            "^" => art.Fill((x, y) => y is > 4 and < 11 && (Math.Abs(x - 7.5) < (y - 4) * .6 && (y == 10 || Math.Abs(x - 7.5) > (y - 6) * .6)) ? ink : default),
            _ => art.Text(word, 8 - word.Length * 2 + (word.Length == 1 ? 1 : 0), 6, ink),
        };
    }

    /// <summary>Arrows to the sides whose bits are set: left, up, right, down.</summary>
    static Canvas Arrows(this Canvas art, int sides, int reach, Ink ink)
    {
        (int X, int Y)[] ways = [(-1, 0), (0, -1), (1, 0), (0, 1)];
        // Each arrow is a triangle of three rows: j counts back from the tip, and a row is 2j + 1
        // pixels wide, so 1, 3 and 5.
        for (int i = 0; i < 4; i++)
            if ((sides >> i & 1) != 0)
                for (int j = 0; j < 3; j++)
                    for (int k = -j; k <= j; k++)
                    {
                        var (x, y) = ways[i];
                        // A canvas of 16 has two middle pixels, 7 and 8. Left and up count from 7,
                        // right and down from 8, so reach 6 puts the tips at 1 and 14. Reach 7
                        // gives 0 and 15, the furthest that still lies on the canvas.
                        art[7 + (x > 0 ? 1 : 0) + x * (reach - j) + (x == 0 ? k : 0), 7 + (y > 0 ? 1 : 0) + y * (reach - j) + (y == 0 ? k : 0)] = ink;
                    }
        return art;
    }

    /// <summary>
    /// The arms span 1 to 14, which leaves one pixel around them for the outline. Arrows come last,
    /// with their tips on the end pixels of the arms; sides 0 leaves the cross bare.
    /// </summary>
    static Canvas Cross(int sides) =>
        new Canvas(16, 16).Rect(5, 1, 6, 14, Hue.Stone[3]).Rect(1, 5, 14, 6, Hue.Stone[3]).Rect(5, 1, 6, 1, Hue.Stone[5]).Rect(1, 5, 4, 1, Hue.Stone[5])
            .Rect(11, 5, 4, 1, Hue.Stone[5]).Outline(Hue.Ink[0]).Arrows(sides, 6, Hue.Yellow[5]);

    /// <summary>
    /// Reach 7 puts the arrow tips on the rim of the plate, around the single letter in the middle.
    /// </summary>
    static Canvas Stick(string name, int sides) =>
        Plate(16, 16, Corner.Round, 8, (x, y, d, lit) => d == 0 ? Hue.Ink[0] : d < 3 ? Hue.Stone[2] : Hue.Stone[4]).Text(name, 7, 6, Hue.Ink[0])
            .Arrows(sides, 7, Hue.Yellow[5]);

    /// <summary>
    /// The comparison x &gt; 10 is made before != left, so false paints the right button red and
    /// true the left one. Columns 9 and 10 are taken earlier by the dividing line. The cut adds a
    /// margin of 2 on all sides.
    /// </summary>
    static Canvas Mouse(bool left) =>
        Plate(20, 28, Corner.Round, 9,
            (x, y, d, lit) => d == 0 ? Hue.Ink[0] : y == 12 || x is 9 or 10 && y < 12 ? Hue.Ink[1] : y < 12 && x > 10 != left ? Hue.Red[3] : Hue.Cream[5])
            .Cut(-2, -2, 24, 32);

    static Canvas ReviewWindow()
    {
        var frame = Plaque(48, 48, 5, (x, y, d, lit) => Hue.Cream[5]);
        return new Canvas(48, 68).Draw(frame, 0, 0).Draw(Plaque(48, 20, 4, (x, y, d, lit) => Hue.Red[2]), 0, 48);
    }

    /// <summary>
    /// The feather swings about row 5, and turn must be 0 to 7. At turn 2 its middle lies at x 2.5
    /// in row 1 and at 6.5 in row 9. The leans run 0, 2, 0, -2 and back towards 0, so the eight
    /// frames loop.
    /// </summary>
    static Canvas Feather(Ramp ramp, int turn)
    {
        int[] lean = [0, 1, 2, 1, 0, -1, -2, -1];
        return new Canvas(10, 10).Fill((x, y) => Math.Abs(x - 4.5 - lean[turn] * (y - 5) / 4.0) < 2.4 - Math.Abs(y - 5) * .45 ? ramp[x < 5 ? 5 : 3] : default);
    }

    /// <summary>The cloth on the table that the game lies on: signs of the realm, woven tone in tone between gold stitches.</summary>
    static Canvas Brocade()
    {
        const int cell = 32, size = 4 * cell;
        string[] signs = ["crown", "house", "star", "chest", "tent", "flag", "swords", "quill"];
        var cloth = new Canvas(size, size).Fill((x, y) =>
        {
            // Wrap is used and not %, because x - y goes down to -127, and negative remainders
            // would all pass b < 2. As size is a multiple of cell, the diagonals meet again at the
            // opposite edge.
            int a = Noise.Wrap(x + y, cell), b = Noise.Wrap(x - y, cell);
            // Both are 0 just where two diagonals cross, at x = y = 0 or 16 within a cell.
            if (a == 0 && b == 0) return Hue.Yellow[3];
            return a < 2 || b < 2 ? Hue.Pine[2] : (x ^ y) % 2 == 0 && (a < 4 || b < 4) ? Hue.Pine[0] : Hue.Pine[1];
        });
        // One sign in the middle of each lozenge: two interleaved grids.
        int next = 0;
        // Rows are 16 apart and start in turn at x 16 and x 0, which are the points where a and b
        // are both 16.
        for (int y = 0; y < size; y += cell / 2)
            for (int x = y / (cell / 2) % 2 == 0 ? cell / 2 : 0; x < size; x += cell)
            {
                // Steps of 3 run through all eight signs before one returns: 0, 3, 6, 1, then 4,
                // 7, 2, 5. Adding y / cell shifts the choice every two rows, or the same signs
                // would stand below each other.
                var sign = Signs.Bare(signs[(next++ * 3 + y / cell) % signs.Length]).Map(c => Hue.Pine[c.Step > 2 ? 2 : 1]);
                // A sign centred on the left or top edge is cut in half there, so it is drawn
                // again at the opposite edge to keep the cloth tiling.
                foreach (int left in x == 0 ? new[] { 0, size } : [x])
                    foreach (int top in y == 0 ? new[] { 0, size } : [y]) cloth.Draw(sign, left - sign.W / 2, top - sign.H / 2);
            }
        return cloth;
    }
}
