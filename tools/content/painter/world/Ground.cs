namespace painter.world;

/// <summary>
/// Wild ground. Every kind has any number of variants (seed) that fit together at the rims; terrain that people gather
/// from is worn in stages, 0 full to 3 bare. What belongs to the ground is outlined with step 1 instead of the line colour,
/// so that it stays behind people and houses.
/// </summary>
static class Ground
{
    /// <summary>Free pixels above the diamond for blades, reeds and stones.</summary>
    const int Room = 12;

    /// <summary>A base colour with lighter spots.</summary>
    static Sprite Spotted(Ramp ramp, int step, int seed, double limit = .66, double size = 6, int room = Room)
    {
        var spots = Tile.Mottle(seed, size);
        return Tile.Flat((x, z) => ramp[spots(x, z) > limit ? step + 1 : step], room);
    }

    // ---- short grass: the ground that towns stand on ----

    static readonly Canvas[] Blades = PixelMap.Set("a:turf2 b:turf4", """
        b..
        a.b
        .a.

        .b.b
        a.a.

        b.
        .a
        """);
    static readonly Canvas[] Flowers = PixelMap.Set("a:turf2 w:cloud5 y:yellow3 r:yellow4 o:orange3", """
        .w.
        wyw
        .w.
        .a.

        .r.
        ror
        .a.
        """);

    public static Sprite Meadow(int seed)
    {
        var t = Spotted(Hue.Turf, 3, seed, room: 0).Strew(seed, 2 + seed % 3, 4, Blades);
        return seed % 6 == 5 ? t.Strew(seed + 9, 2, 5, Flowers) : t;
    }

    // ---- terrain to gather from ----

    static readonly Canvas[] Tufts = PixelMap.Set("a:grass2 c:grass4 d:grass5", """
        d...d.
        .c.c.c
        .cacac
        ..a.a.

        ..d.d
        c.c.c
        .cac.
        .a.a.

        c.c
        .c.
        .a.
        """);

    public static Sprite Grass(int seed, int stage = 0)
    {
        var thick = Tile.Mottle(seed, 4, 2);
        var t = Tile.Flat((x, z) => thick(x, z) >= stage * .25 ? Hue.Grass[3] : Hue.Turf[3], Room);
        // the tall grass stands a few pixels high: blades rise over its far rim
        for (int x = 0; x < Tile.W; x++)
            for (int y = Room; y < Room + Tile.H; y++)
                if (t.Art[x, y] == Hue.Grass[3] && t.Art[x, y - 1] != Hue.Grass[3])
                {
                    int high = 1 + (int)(4 * Noise.At(x, 0, seed + 4));
                    for (int i = 1; i <= high; i++) t.Art[x, y - i] = Hue.Grass[i == high && high > 2 ? 4 : 3];
                    break;
                }
        return t.Strew(seed, 11 - stage * 3, 1.5, Tufts);
    }

    static readonly Canvas[] Ripples = PixelMap.Set("a:sand2 b:sand4 c:sand5", """
        .bbb...
        aaaabb.
        ....aaa

        ..bbbb
        aaaa..

        cb
        aa
        """);
    static readonly Canvas[] Cactus = PixelMap.Set("k:grass0 a:grass2 b:grass3 c:grass4 p:pink3", """
        ...kk....
        ..kpck...
        ..kcbk...
        k.kcbk.k.
        ckkcbkkck
        cbkcbkcbk
        kbbcbkbk.
        .kkcbbk..
        ..kcbk...
        ..kcak...
        ..kaak...

        ..kk..
        .kcbk.
        .kcbk.
        .kcak.
        .kaak.
        """);

    /// <summary>Small heaps of loose ground: there is something to take away here.</summary>
    static Canvas[] Mounds(Ramp r) => PixelMap.Set($"a:{r.Name}1 b:{r.Name}2 c:{r.Name}4 d:{r.Name}5", """
        ...dddd....
        .dddddccb..
        ddddccccbbb
        cccccbbbba.
        .bbbaaaa...

        ..ddd..
        ddddccb
        cccbbba
        .baaa..
        """);

    public static Sprite Sand(int seed, int stage = 0)
    {
        var t = Spotted(Hue.Sand, 3, seed).Strew(seed, 4, 4, Ripples).Strew(seed + 3, 3 - stage, 5, Mounds(Hue.Sand));
        return stage < 2 && seed % 4 == 1 ? t.Strew(seed, 1, 8, Cactus[stage]) : t;
    }

    /// <summary>Stones that lie in the ground, in a few sizes.</summary>
    static Canvas[] Stones(Ramp r, int seed, params double[] sizes) =>
        [.. sizes.Select((size, i) => Nature.Rock(r, seed * 4 + i, size).Bare().Art.Trim(1).Outline(r[1]))];

    public static Sprite Rock(int seed, int stage = 0) =>
        Spotted(Hue.Stone, 3, seed, .62).Strew(seed, 5 - stage, 4, Stones(Hue.Stone, seed, 6.5 - stage, 4.5 - stage * .6, 3));

    static readonly Canvas[] Drifts = PixelMap.Set("a:snow3 b:snow5", """
        .bbbb..
        aaaabbb
        ....aa.

        .bb.
        aaab

        bb
        """);

    public static Sprite Snow(int seed, int stage = 0) =>
        Spotted(Hue.Snow, 4, seed).Strew(seed, 4, 4, Drifts).Strew(seed + 3, 3 - stage, 5, Mounds(Hue.Snow));

    static readonly Canvas[] Reeds = PixelMap.Set("k:swamp0 a:swamp2 c:swamp5 b:grass2 e:earth2 E:earth3", """
        .E...
        .e.c.
        .e.c.
        .b.b.
        .bbb.
        ..b..

        c....
        c..E.
        b..e.
        b..e.
        .bbb.
        ..b..

        c.c
        bcb
        .b.
        """);

    public static Sprite Swamp(int seed, int stage = 0)
    {
        var wet = Tile.Mottle(seed, 8, 5);
        // Rims are the same in all tiles: pools there would make a pattern.
        return Tile.Flat((x, z) => (wet(x, z) - .04 * Math.Max(0, 5 - Math.Min(Math.Min(x, 24 - x), Math.Min(z, 24 - z)))) switch
        {
            > .66 => Hue.Teal[3],
            > .56 => Hue.Teal[2],
            > .52 => Hue.Swamp[2],
            > .34 => Hue.Swamp[3],
            _ => Hue.Swamp[4]
        }, Room).Strew(seed, 7 - 2 * stage, 2, Reeds);
    }

    public static Sprite Volcano(int seed, int stage = 0)
    {
        var hot = Tile.Mottle(seed, 8, 8);
        double cool = stage * .08;
        var t = Tile.Flat((x, z) => (hot(x, z) - cool) switch
        {
            > .74 => Hue.Lava[4],
            > .66 => Hue.Lava[3],
            > .61 => Hue.Lava[2],
            > .57 => Hue.Ash[1],
            > .3 => Hue.Ash[3],
            _ => Hue.Ash[4]
        }, Room);
        return t.Strew(seed, 2, 5, Stones(Hue.Ash, seed, 5.5, 4, 3));
    }

    /// <summary>Where the meadow ends and another land begins: patches of that land between the blades.</summary>
    public static Sprite Fringe(Ramp land)
    {
        var thick = Tile.Mottle(land.Name.Length + 3, 3, 2);
        int step = land == Hue.Snow ? 4 : 3;
        return Tile.Flat((x, z) => thick(x, z) switch { > .56 => land[step], > .5 => land[step + 1], _ => Hue.Turf[3] }).Strew(land.Name.Length, 4, 4, Blades);
    }

    static readonly Canvas[] Pebbles = PixelMap.Set("a:earth2 b:earth5 c:earth3", """
        bb
        aa

        b
        a

        .cc
        cc.
        """);

    /// <summary>Bare soil, between two terrains and where something was torn down.</summary>
    public static Sprite Soil(int seed) => Spotted(Hue.Earth, 4, seed, .7, room: 0).Strew(seed, 5, 3, Pebbles);
}
