/*
 * Holds the table of growing and lying things for the terrains: an id, a name and a function that
 * paints the Sprite. Nothing is painted when the table is made; whoever wants a picture calls
 * Paint, and each call paints anew. The functions take one of three ways: Strewn scatters small
 * pixel pictures, Nature supplies trees, bushes and rocks, and a few build a Model and draw it at
 * once. Ribs and Spots are skins for such models.
 */
namespace painter.world;

/// <summary>What grows and lies on the six kinds of land, by the rows of the table of terrains.</summary>
static class Plants
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    /// <summary>
    /// Starts from a tile of empty Ink, so only the scattered things are painted. They are outlined
    /// before they are strewn, which keeps each one readable where several overlap.
    /// </summary>
    static Sprite Strewn(int seed, int count, params Canvas[] things) =>
        Tile.Flat((_, _) => default, 14).Strew(seed, count, 4, [.. things.Select(t => t.Outline(Hue.Leaf[1]))]);

    public static readonly (int Id, string Name, Func<Sprite> Paint)[] All =
    [
        (47, "bramble", () => Nature.Bush(Hue.Leaf, 2, Hue.Red).OnGround(Hue.Turf, 9)),
        (48, "daisies", () => Strewn(3, 7, PixelMap.Set("g:leaf3 w:cloud5 y:yellow4", """
            .ww..
            wyyw.
            wyyw.
            .ww..
            ..g..
            ..g..

            .w.
            wyw
            .w.
            .g.
            """))),
        (49, "oak", () => Nature.Tree(Hue.Leaf, 1).OnGround(Hue.Grass, 12)),
        (50, "apple tree", () =>
        {
            var tree = Nature.Tree(Hue.Grass, 4);
            // Thirteen tries, with x from 8 to 41 and y from 6 to 35; noise of .5 gives x 25. The
            // "is var" parts always match and only name the values. An apple is set only where its
            // upper left and lower right pixels are already painted and not too dark, so none
            // hangs in the air, and there may be fewer than thirteen. Its four pixels run from
            // light at the upper left to dark at the lower right.
            for (int i = 0; i < 13; i++)
                if (8 + (int)(Noise.At(i, 1, 5) * 34) is var x && 6 + (int)(Noise.At(i, 2, 5) * 30) is var y && tree.Art[x, y] is { None: false, Step: > 1 }
                    && tree.Art[x + 1, y + 1] is { None: false, Step: > 0 })
                    (tree.Art[x, y], tree.Art[x + 1, y], tree.Art[x, y + 1], tree.Art[x + 1, y + 1]) = (Hue.Red[4], Hue.Red[3], Hue.Red[3], Hue.Red[2]);
            return tree.OnGround(Hue.Grass, 12);
        }),
        (51, "hay", () => Strewn(5, 6, PixelMap.Set("a:straw2 c:straw4 d:straw5", """
            d...d..
            cd.dc.d
            .cdc.dc
            .ccacc.
            ..caca.
            ..aca..
            ..aaa..

            .d.d.
            dcdcd
            .cac.
            .aca.
            .aaa.
            """))),
        (52, "cactus", () => new Model(1, 1).Round(12, 0, 12, 4, 20, 4, Ribs, corners: 10).Round(12, 20, 12, 4, 3, 1.4, Ribs, corners: 10)
            .Box(4, 9, 11, 5, 3, 3, Flat(Hue.Pine)).Round(5.4, 9, 12.4, 2.4, 8, 2, Ribs, corners: 8)
            .Box(15, 6, 11, 5, 3, 3, Flat(Hue.Pine)).Round(19, 6, 12.4, 2.4, 9, 2, Ribs, corners: 8)
            .Round(12, 22, 12, 1.6, 2, .6, Flat(Hue.Pink, 4), corners: 6).Draw()),
        (53, "driftwood", () => new Model(1, 1).Box(2, 0, 9, 19, 4, 4, Flat(Hue.Cream, 3), Skins.Planks(Hue.Cream, 3))
            .Box(6, 3, 6, 3, 3, 12, Flat(Hue.Cream, 3), Flat(Hue.Cream, 4)).Box(14, 4, 10, 2, 6, 2, Flat(Hue.Cream, 3)).Draw()),
        (54, "boulder", () => Nature.Boulder(Hue.Stone, 3, 9).OnGround(Hue.Stone, 9)),
        (55, "ore knob", () => Nature.Ore(Hue.Orange, 1)),
        (56, "cinder pine", () => Nature.Pine(Hue.Lava, 2).OnGround(Hue.Ash, 9)),
        (57, "warm stone", () => Nature.Ore(Hue.Purple, 2)),
        (58, "fir", () => Nature.Pine(Hue.Pine, 1, snow: true).OnGround(Hue.Snow, 10)),
        (59, "ice", () => Nature.Boulder(Hue.Foam, 5, 8).OnGround(Hue.Snow, 9)),
        (60, "reeds", () => Strewn(2, 7, PixelMap.Set("g:swamp4 G:swamp5 b:wood2 B:wood3", """
            ..B..
            ..b..
            ..b.G
            .Gb.g
            G.g.g
            g.g.g
            .gggg
            ..gg.

            .B..
            .b.G
            .g.g
            G.gg
            .gg.
            """))),
        (61, "puff cap", () => new Model(1, 1).Round(10, 0, 10, 2, 8, 1.6, Flat(Hue.Cream, 4), corners: 8).Round(10, 8, 10, 6, 3, 5, Spots, corners: 12)
            .Round(10, 11, 10, 5, 3, 1.4, Spots, Spots, corners: 12)
            .Round(17, 0, 17, 1.4, 4, 1, Flat(Hue.Cream, 4), corners: 8).Round(17, 4, 17, 3.6, 2, 3, Spots, corners: 10)
            .Round(17, 6, 17, 3, 2, .6, Spots, corners: 10).Draw()),
    ];

    /// <summary>
    /// Each third column is a dark groove; elsewhere rare noise above .93 sets a light prick. Wrap
    /// keeps the grooves evenly spaced where s is negative.
    /// </summary>
    static Ink Ribs(int s, int t) => Hue.Pine[Noise.Wrap(s, 3) == 0 ? 2 : Noise.At(s, t, 8) > .93 ? 5 : 4];

    /// <summary>
    /// Halving s and t gives neighbouring pixels the same noise, so spots are at least two pixels
    /// wide instead of single dots.
    /// </summary>
    static Ink Spots(int s, int t) => Noise.At(s / 2, t / 2, 21) > .75 ? Hue.Cloud[4] : Hue.Purple[3];
}
