/*
 * Paints sheets that don't depend on a job, from letter pictures coloured by two fixed looks,
 * Patient and Coat. Where a sheet has two views, the front fills the upper half and the view from
 * behind the lower one. Mount is the most involved: for each step it stacks legs, pony, rider and
 * saddle, lets the caller's function repaint the picture, and slants the result into its cell.
 */
namespace painter.people;

/// <summary>The parts that aren't the job's own: shadow, wounded body, crutch, mounts, blankets and carried things.</summary>
static class Others
{
    static readonly Look Patient = new(Hue.Wood, Hue.Cream, Hue.Cream, Hue.Red, Hue.Cream, Hue.Cream);

    public static Canvas Shadow() => new Canvas(16, 8).Rect(1, 4, 14, 1, Hue.Ink[2]).Rect(2, 5, 12, 1, Hue.Ink[2]);

    /// <summary>The headless body in bandages, one cell for each step and one at rest, in both views.</summary>
    public static Canvas Wounded()
    {
        var body = Bodies.Bandages(Patient);
        var (feet, arms) = (Limbs.Feet(Patient), Limbs.Arms(Patient));
        var sheet = new Canvas(24 * 5, 48);
        for (int back = 0; back < 2; back++)
            for (int i = 0; i < 5; i++)
            {
                // The resting cell comes last here but first in the sheet of feet: cells 0 to 3
                // take feet 1 to 4, cell 4 takes feet 0.
                int foot = i == 4 ? 0 : i + 1;
                var cell = new Canvas(24, 24);
                void Arm(int cut, int x, int y) => cell.Draw(arms.Cut(8 * cut, 0, 8, 8), 12 + x, 19 + y);
                // The drawing point of the cell is (12, 19). The body gets its outline on a canvas
                // of its own, so that feet and arms, added afterwards, aren't part of that
                // outline.
                cell.Draw(new Canvas(24, 24).Draw(body[back].Art, 12 + body[back].X, 19 + body[back].Y).Outline(Hue.Ink[1]), 0, 0);
                cell.Draw(feet.Cut(16 * foot, 8 * back, 16, 8), 4, 13);
                Arm(1, 4, -13);
                Arm(0, -9, -12);
                sheet.Draw(cell, 24 * i, 24 * back);
            }
        return sheet;
    }

    public static Canvas Crutch()
    {
        var art = new Canvas(16, 24).Draw(Patient.At(0, 0, """
            HHHHh
            .dhd.
            ..h..
            .Hhd.
            ..h..
            ..h..
            ..h..
            ..h..
            ..h..
            ..h..
            ..d..
            """).Art, 5, 11).Outline(Hue.Ink[1]);
        return new Canvas(16, 48).Draw(art, 0, 0).Draw(art, 0, 24);
    }

    /// <summary>The top of a bed's cover alone: the game lays it over the sleeper. Fifth cell of a bed's strip.</summary>
    public static Canvas Blanket(Ramp cover)
    {
        var top = new Model(1, 1).Box(4, 4, 12, 16, 4, 10, (_, _) => default, (s, t) => cover[t < 2 ? 4 : 3]).Bare();
        var sheet = new Canvas(48 * 5, 32);
        // Four empty cells of 48 pixels come first, which puts the drawing point of the fifth at
        // (216, 20).
        return sheet.Draw(top.Art, 48 * 4 + 24 + top.X, 20 + top.Y);
    }

    /// <summary>
    /// Kind 0 is the first picture; any other number gives the second instead of failing.
    /// </summary>
    public static Canvas Load(int kind) => new Canvas(16, 16).Draw((kind switch
    {
        0 => Patient.At(0, 0, """
            ..LLLLLLLLL.
            .LhhHHHHHHHd
            LhddhhhhhhHd
            hdHdhhhhhhhd
            dhdhLLLLLLLL
            LddLhhHHHHHd
            dhLhddhhhhhd
            .ddhdHdhhhhd
            ...dhdhdddd.
            """),
        _ => Patient.At(0, 0, """
            ...yYYYYy..
            ..YYyYYyyy.
            .YyYYYyyYyu
            .rRRRRRRrrq
            .YYyYyYyyyu
            yYyYYyyyYyu
            .uyyuyyyuu.
            """),
    }).Art, 2, 5).Outline(Hue.Ink[1]);

    // ---- mounts ----

    static readonly Look Coat = new(Hue.Cream, Hue.Red, Hue.Blue, Hue.Yellow, Hue.Wood, Hue.Skin);

    const string Pony = """
        ..........................Ll........
        .........................lLl.Ll.....
        ........................jhLLLLl.....
        .......................jHhLLLLLl....
        ......................jHhLLLLLLLl...
        ......................jHhLLLKKLLl...
        .....................jHhhLLLKKLLLl..
        .....................jHhlLLLLLLLLLl.
        ....................jHHhlLLLLLLLLHHj
        ....................jHhhllLLllLLHHKj
        ...................jHHhllLLLl.llHHHh
        ...................jHhhlLLLLl...hhh.
        .....lllllllllllllljHhllLLLLl.......
        ...lLLLLLLLLLLLLLLLLhhlLLLLLl.......
        .jHlLLLLLLLLLLLLLLLLLLLLLLLll.......
        jHHlLLLLLLLLLLLLLLLLLLLLLLLl........
        jHhlLLLLLLLLLLLLLLLLLLLLLLll........
        jHhllLLLLLLLLLLLLLLLLLLLLLlf........
        jHh.llllLLLLLLLLLLLLLLllllf.........
        Hhh.flllllfffffffffffllllf..........
        hh...fff.................ff.........
        .h..................................
        """;
    /// <summary>
    /// L and l come from the wood ramp here, like the pony's coat, so a dress that swaps wood
    /// recolours them too.
    /// </summary>
    const string Saddle = """
        ....rRRRRRr.
        ...rRRRRRRrq
        ..yyyyyyyyyu
        ..rRRBBBrrrq
        ..rRRBBBvrrq
        ..rrRbBBvrrq
        ..yyyLLlvyyu
        ....LLLLl...
        ....lllll...
        """;
    const string Rider = """
        .bBBBBbbb.
        bBBBBBbbbv
        bBBBBBbbbv
        bBBBBbbbbv
        bBBBbbbbbv
        bBBbbbbbvv
        yyyyYYyyyu
        bBBBbbbbbv
        """;
    const string Leg = """
        lLl
        lLl
        lLl
        lLf
        kkk
        kkk
        """;

    /// <summary>A trotting mount with a headless rider: four steps in both views. The side view is slanted to fit the ground.</summary>
    public static Canvas Mount() => Mount(null);

    /// <param name="dress">draws into the picture of each step what turns the pony into another animal</param>
    public static Canvas Mount(Action<Canvas, int>? dress)
    {
        var sheet = new Canvas(48 * 4, 88);
        // places of the legs: hind and fore, near and far, for each step
        (int X, int Y)[][] steps =
        [
            [(7, 0), (22, 0), (2, -1), (26, -1)], [(5, -1), (23, 0), (4, 0), (24, -2)],
            [(3, 0), (26, -1), (7, 0), (21, 0)], [(5, 0), (24, -2), (5, -2), (23, 0)],
        ];
        for (int back = 0; back < 2; back++)
            for (int i = 0; i < 4; i++)
            {
                // On odd steps pony, rider and saddle are drawn one pixel higher; the legs follow
                // only their own table.
                int up = i % 2;
                var side = new Canvas(48, 44);
                // Outlines each part by itself before it joins the picture, so that a later part
                // keeps its edge against the earlier ones. Places count from (6, 11).
                void Put(string art, int x, int y, int shade = 0) =>
                    side.Draw(new Canvas(48, 44).Draw(Coat.At(0, 0, art).Shade(shade).Art, 6 + x, 11 + y).Outline(Hue.Ink[1]), 0, 0);
                // The far legs go first, one step darker and one pixel higher, so that near legs
                // and body overlap them.
                foreach (int leg in (int[])[2, 3]) Put(Leg, steps[i][leg].X, 22 + steps[i][leg].Y - 1, shade: -1);
                foreach (int leg in (int[])[0, 1]) Put(Leg, steps[i][leg].X, 22 + steps[i][leg].Y);
                Put(Pony, 0, 2 - up);
                Put(Rider, 8, 4 - up);
                Put(Saddle, 7, 12 - up);
                // Runs after the last part, so that a swap of colours reaches the whole animal,
                // and before the slant, so that additions tilt with it.
                dress?.Invoke(side, up);
                double slope = back == 0 ? .12 : -.12;
                // Shifts each column by its distance from x = 24: at x = 47 that is 23 * .12 =
                // 2.76, rounded to 3, so the head end sinks three pixels in the front view and
                // rises three from behind. Near the edges this reads up to three rows outside the
                // picture, which the canvas has to allow.
                sheet.Draw(new Canvas(48, 44).Fill((x, y) => side[x, y - (int)Math.Round((x - 24) * slope)]), 48 * i, 44 * back);
            }
        return sheet;
    }
}
