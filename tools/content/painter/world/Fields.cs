/*
 * Draws a tilled tile and plants it with sixteen copies of one crop picture. Crop takes its ground
 * from Soil, looks the picture up in Plants by name and stage, and draws it straight onto the
 * tile's art.
 */
namespace painter.world;

/// <summary>Tilled soil with crops: stages 0, 1, 2 of growth and 3 used up.</summary>
static class Fields
{
    /// <summary>
    /// Blank lines separate the pictures, and their order is the stage number. An unknown plant
    /// name throws.
    /// </summary>
    static readonly Dictionary<string, Canvas[]> Plants = new()
    {
        ["wheat"] = PixelMap.Set("a:grass2 b:grass3 c:grass4 s:straw2 t:straw3 u:straw4 v:straw5", """
            .c.
            cb.

            c..c.
            .cb.c
            .bbb.
            .aba.

            .v..v.
            .u.vu.
            vtvtt.
            uttstv
            .tstst
            .sass.

            t.s
            .s.
            """),
        ["cabbage"] = PixelMap.Set("k:grass0 a:grass1 b:grass2 c:grass3 d:grass4 e:grass5 s:earth2", """
            .d.
            cb.

            .ded.
            cdcdc
            abcba

            .cded..
            cdeedc.
            bcddcbc
            abcccba
            .aabba.

            s.c
            .s.
            """),
        ["pumpkin"] = PixelMap.Set("a:grass2 c:grass3 d:grass4 o:orange2 p:orange3 q:orange4 r:orange5 k:orange1", """
            .d.
            cc.

            d.cd.
            cdcca
            .aca.

            ..a.c..
            dqpapo.
            crqpqpo
            cqppppo
            .kopoka

            .a.
            a.c
            """),
    };

    public static Sprite Soil() => Tile.Flat((x, z) => Hue.Earth[(z % 6) switch { < 2 => 2, < 5 => 3, _ => 4 }], 12);

    public static Sprite Crop(string plant, int stage, int seed = 0)
    {
        var t = Soil();
        for (int row = 0; row < 4; row++)
            for (int i = 0; i < 4; i++)
            {
                // Odd rows are shifted by one, so the plants don't line up too neatly.
                double x = i * 6 + 3 + (row & 1) - .5, z = row * 6 + 4;
                var art = Plants[plant][stage];
                // Turns ground x and z into screen cells, with the picture's bottom row on the
                // spot. Ripe wheat at x 2.5, z 4 is drawn from 19, 10, and its sixth row lands on
                // 15.
                t.Art.Draw(art, (int)(24 + x - z) - art.W / 2, 12 + (int)((x + z) / 2) - art.H + 1, Noise.At(i, row, seed) > .5);
            }
        return t;
    }
}
