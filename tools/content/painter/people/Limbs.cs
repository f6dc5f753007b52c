namespace painter.people;

/// <summary>Arms and legs. Every drawing looks to the lower right; the game mirrors it for the lower left.</summary>
static class Limbs
{
    // ---- arms: five positions, like those of a clock's hand around the shoulder; r is the sleeve, t the forearm, s the hand ----

    static readonly string[] ArmMaps =
    [
        """
        .rr
        rRr
        rrr
        tTt
        sgs
        .ss
        """, """
        rr....
        rRrt..
        .qtTt.
        ..tsgs
        ...ss.
        """, """
        rRRTsg
        rrrtgs
        .qqess
        """, """
        ...sg.
        ..Tsgs
        .rTts.
        rRrt..
        rrq...
        """, """
        .gs
        sgs
        tTt
        rRr
        rrr
        .rq
        """,
    ];

    /// <summary>The five arms as cells of 8 x 8, shoulder and grip where <c>poses.txt</c> says.</summary>
    public static Canvas Arms(Look l)
    {
        var sheet = new Canvas(8 * ArmMaps.Length, 8);
        for (int i = 0; i < ArmMaps.Length; i++)
            sheet.Draw(new Canvas(8, 8).Draw(l.At(0, 0, ArmMaps[i]).Art, i is 0 or 4 ? 2 : 1, i == 2 ? 2 : 1).Outline(), 8 * i, 0);
        return sheet;
    }

    // ---- legs: 4 wide, from 5 above the ground down to it ----

    const string Flat = """
        bBbv..
        bBbv..
        bBbv..
        lLLf..
        lLLll.
        fllll.
        """;
    const string Ahead = """
        bBbv....
        .bBbv...
        ..bBbv..
        ...lLLf.
        ...lLLll
        ...fllll
        """;
    const string Behind = """
        ...bBbv
        ..bBbv.
        .bBbv..
        lLLf...
        lLLl...
        .ffl...
        """;
    const string Raised = """
        .bBbv.
        .bBbv.
        lLLf..
        lLLll.
        .ffff.
        """;

    const string Bent = """
        bBBBb....
        vbBBLLl..
        vbbbLLLl.
        .vvvlLlf.
        ....ffff.
        """;

    /// <summary>One leg of a step: drawing and place of its hip.</summary>
    readonly record struct Leg(string Art, int X, int Y = 0);

    // the main and the off leg of each cell: first seen from the front, where the main leg is the farther one, then from behind
    static readonly (Leg Main, Leg Off)[][] Steps =
    [
        [
            (new(Flat, 0, -1), new(Flat, -5)), (new(Ahead, -1, -1), new(Behind, -7)), (new(Flat, -1, -1), new(Raised, -5)),
            (new(Behind, -5, -1), new(Ahead, -3)), (new(Raised, -1, -1), new(Flat, -4)), (new(Bent, -1, 0), new(Bent, -5, 1)),
        ],
        [
            (new(Flat, 0), new(Flat, -5, -1)), (new(Ahead, -2, -1), new(Behind, -6)), (new(Flat, -1), new(Raised, -5, -1)),
            (new(Behind, -4), new(Ahead, -3, -2)), (new(Raised, -1), new(Flat, -4, -1)), (new(Bent, -1, 1), new(Bent, -4, 0)),
        ],
    ];

    /// <summary>Feet for both views. The far leg lies behind and is darker. A long coat hides the upper rows.</summary>
    public static Canvas Feet(Look l, int hidden = 0)
    {
        var sheet = new Canvas(16 * Steps[0].Length, 16);
        for (int back = 0; back < 2; back++)
            for (int i = 0; i < Steps[back].Length; i++)
            {
                var (main, off) = Steps[back][i];
                var (near, far) = back == 0 ? (off, main) : (main, off);
                Put(l.At(far.X, far.Y, far.Art).Shade());
                Put(l.At(near.X, near.Y, near.Art));
                void Put(Piece leg)
                {
                    var one = new Canvas(16, 10).Draw(leg.Art, 8 + leg.X, 2 + leg.Y).Outline(Hue.Ink[1]);
                    sheet.Draw(one.Cut(0, 2 + hidden, 16, 8 - hidden), 16 * i, 8 * back + hidden);
                }
            }
        return sheet;
    }

    // ---- terrain around the feet: belongs to the ground, so it has no outline ----

    public static readonly string[] Terrains = ["grass", "water", "snow", "swamp"];
    static readonly Dictionary<string, (string Key, string Art)> Grounds = new()
    {
        ["grass"] = ("e:grass2 g:grass3 G:grass4", """
            ..G....g...G....
            .gG.g.gG.g.Gg.g.
            .gGgg.gGgg.gGgG.
            ggGgGgggGgggGgGg
            .gegeggegeggege.
            """),
        ["water"] = ("f:foam4 F:foam5 w:sea4 v:sea3", """
            ................
            ....FffffffF....
            ..FfwwwwwwwwfF..
            .fwwwwwwwwwwwwf.
            .fwwvvwwwwvvwwf.
            ..FfffwwwwfffF..
            """),
        ["snow"] = ("s:snow2 w:snow3 W:snow4 F:snow5", """
            ................
            ...FF..FFF..FF..
            ..FWWFFWWWFFWWF.
            .FWWWWWWWWWWWWWF
            .wWWWWWWWWWWWWWw
            ..wwsswwwwsswww.
            """),
        ["swamp"] = ("s:swamp1 w:swamp2 W:swamp3 F:swamp4", """
            ................
            ....WwwwwwwW....
            ..WwwwwwwwwwwW..
            .WwwFwwwwwwwwwW.
            .wwFwwwwwwwFwww.
            ..wwsswwwwsswww.
            """),
    };

    public static Canvas Shoes(string ground)
    {
        var (key, art) = Grounds[ground];
        var one = PixelMap.Read(key, art);
        var sheet = new Canvas(16 * Steps[0].Length, 16);
        for (int i = 0; i < Steps[0].Length; i++)
            foreach (int row in (int[])[0, 8]) sheet.Draw(one, 16 * i, row + 2, i is 2 or 4);
        return sheet;
    }
}
