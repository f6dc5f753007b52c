/*
 * Builds the larger buildings as models: boxes, rounds and lofts are stacked from the ground up,
 * and skins, which are functions from a pixel (s, t) to a colour, paint their faces. Each method
 * returns a new model, which callers draw or extend. The small colour functions and the Mouth
 * picture are shared by the buildings, and Blossom, Crate and Barrel are open to other classes
 * too. Cave alone depends on a seed.
 */
namespace painter.world;

/// <summary>Buildings with roofs: everything but homes and shops.</summary>
static class Buildings
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    public static Model TownHall()
    {
        var stone = Skins.Stones(Hue.Stone, 9, 5);
        // From the ground up: stones for 8 rows, one pale course, then plaster.
        var wall = Skins.Plaster(Hue.Cream).Above(0, stone, 8).Above(8, Flat(Hue.Stone, 4), 9);
        var tiles = Skins.Tiles(Hue.Blue, 6, 6);
        var trim = Flat(Hue.Yellow, 3);
        var body = new Plan(7, 8, 58, 36);
        // The spire's tip, the pole, the flag, the doorstep and the flower beds below are plain
        // numbers that fit this plan, with its middle at (36, 48). Move them along with it.
        var tower = new Plan(26, 38, 20, 20);
        var m = new Model(3, 3) { Ground = Hue.Turf }
            .Box(2, 0, 2, 68, 3, 68, stone, (s, t) => Hue.Cream[s % 8 < 1 || t % 8 < 1 ? 3 : 4])
            .Box(body.X, 3, body.Z, body.W, 33, body.D,
                wall.Row(Decor.Arch, 5, 12, 44, 2), right: wall.Row(Decor.Arch, 5, 12, 10, 3), back: wall.Row(Decor.Arch, 6, 12, 13, 4))
            .Gable(body, 36, 4, tiles, trim, Skins.Plaster(Hue.Cream).With(Decor.Round, 15, 4))
            // the clock tower
            .Box(tower.X, 3, tower.Z, 20, 58, 20, wall.With(Decor.Portal, 2, 0).With(Decor.Clock, 5, 43).With(Decor.Round, 7, 29),
                right: wall.With(Decor.Clock, 5, 43).With(Decor.Arch, 6, 14))
            .Box(tower.X - 1, 59, tower.Z - 1, 22, 3, 22, Flat(Hue.Cream, 4))
            .Loft(tower.Grow(3), 62, new(35.5, 47.5, 1, 1), 84, tiles)
            .Box(35, 82, 47, 2, 20, 2, Flat(Hue.Wood, 4));
        // Row 4 and column 4 are yellow, which makes a cross on the red flag.
        m.Box(37, 91, 47.5, 14, 9, 1, (s, t) => t == 4 || s == 4 ? Hue.Yellow[4] : Hue.Red[3], Flat(Hue.Red));
        m.Box(28, 3, 58, 16, 1.5, 4, Flat(Hue.Stone, 4));               // doorstep and flower beds
        foreach (int x in (int[])[5, 48]) m.Box(x, 3, 50, 18, 4, 9, Hedge(Hue.Leaf), Blossom);
        return m;
    }

    /// <summary>
    /// Dividing by 2 makes the leaves blocks of 2 by 2 pixels. Light leaves win over the dark
    /// bottom row.
    /// </summary>
    static Skin Hedge(Ramp r) => (s, t) => r[Noise.At(s / 2, t / 2, 4) > .6 ? 4 : t < 1 ? 2 : 3];
    /// <summary>
    /// The first match counts, so .7 is yellow although it is also above .35.
    /// </summary>
    public static Ink Blossom(int s, int t) =>
        Noise.At(s / 2, t / 2, 8) switch { > .8 => Hue.Pink[3], > .68 => Hue.Yellow[3], > .35 => Hue.Leaf[3], _ => Hue.Leaf[2] };

    public static Model Warehouse()
    {
        var boards = Skins.Boards(Hue.Wood, 4).Above(0, Skins.Stones(Hue.Stone, 7, 4), 4);
        var plan = new Plan(5, 3, 38, 32);
        // The walls start at 2 and are 23 high, so the roof must start at 25. With alongX: false
        // the gable faces the front, above the gate.
        return new Model(2, 2) { Ground = Hue.Turf }
            .Box(2, 0, 2, 44, 2, 44, Flat(Hue.Stone), (s, t) => Hue.Sand[s % 8 == 0 || t % 8 == 0 ? 2 : 3])
            .Box(plan.X, 2, plan.Z, plan.W, 23, plan.D, boards.With(Decor.Gate, 9, 0), right: boards.Row(Decor.Window, 4, 10, 16, 2),
            back: boards.Row(Decor.Window, 7, 10, 16, 2))
            .Gable(plan, 25, 3, Skins.Tiles(Hue.Red, 6, 6), Flat(Hue.Cream, 4), Skins.Boards(Hue.Wood, 4).With(Decor.Round, 16, 4), alongX: false)
            .Box(4, 2, 37, 7, 7, 7, Crate, Crate).Box(5, 9, 38, 5, 4, 5, Crate, Crate)
            .Round(34, 2, 40, 3.4, 5, 1.6, Flat(Hue.Cream), corners: 8).Round(40, 2, 38, 3.4, 5, 1.6, Flat(Hue.Cream), corners: 8)
            .Round(39, 2, 43, 3, 5, 1.6, Flat(Hue.Straw), corners: 8);
    }

    public static Ink Crate(int s, int t) => Hue.Wood[s == 0 || t == 0 || s == t ? 2 : 4];
    public static Ink Barrel(int s, int t) => t is 1 or 6 ? Hue.Stone[3] : Hue.Wood[3];

    /// <summary>Watchtower. The lookout stands on top and is drawn after it, so it has no roof; the ladder is at the back.</summary>
    public static Model Tower()
    {
        var stone = Skins.Stones(Hue.Stone, 6, 5);
        var rail = Skins.Boards(Hue.Wood, 4);
        // The floor ends at y = 54, where the rails start. Those at the front and right are only 4
        // high, against 6 behind, so they hide less of the lookout. The ladder's skin returns
        // default between the rungs, which leaves those pixels empty.
        return new Model(1, 1) { Ground = Hue.Turf }
            .Round(12, 0, 12, 10.5, 6, 9, stone, corners: 12)
            .Round(12, 6, 12, 8.5, 44, 7.5, stone.With(Decor.Round, -3, 26), corners: 12)
            .Box(9, 0, 1.5, 6, 52, 1, Flat(Hue.Wood, 4), back: (s, t) => s is 0 or 5 || t % 4 == 2 ? Hue.Wood[4] : default)
            .Loft(new(6, 6, 12, 12), 46, new(2, 2, 20, 20), 52, Flat(Hue.Wood, 2))
            .Box(2, 52, 2, 20, 2, 20, Flat(Hue.Wood, 4), Skins.Boards(Hue.Wood, 5))
            .Box(2, 54, 2, 20, 6, 2, rail).Box(2, 54, 2, 2, 6, 20, rail).Box(20, 54, 4, 2, 4, 18, rail).Box(4, 54, 20, 18, 4, 2, rail)
            .Box(3, 54, 3, 2, 26, 2, Flat(Hue.Wood, 4))
            .Box(5, 70, 3.5, 12, 8, 1, (s, t) => s > 8 && t is > 2 and < 5 ? default : Hue.Red[3], Flat(Hue.Red));
    }

    public static Model Tent(Ramp stripe, bool night = false)
    {
        Skin cloth = (s, t) => s % 8 < 4 ? stripe[3] : Hue.Cream[4];
        var inside = night ? Hue.Yellow : Hue.Ink;
        // The opening narrows by .3 on each side per row: 8 pixels wide at t = 0, 2 at t = 10, and
        // closed from t = 12. By night it glows, brighter in the lowest four rows.
        Skin front = (s, t) => Math.Abs(s - 9.5) < 4 - t * .3 ? inside[night ? t < 4 ? 4 : 3 : 1] : stripe[t < 1 ? 2 : 3];
        return new Model(1, 1) { Ground = Hue.Turf }
            .Loft(new(2, 3, 20, 19), 0, new(11.5, 3, 1, 19), 17, front, right: cloth)
            .Box(11, 15, 2, 2, 4, 21, Flat(Hue.Wood, 4));
    }

    /// <summary>Rock with the mouth of a mine or dungeon.</summary>
    public static Model Cave(int seed = 1, Ramp? stone = null, Ramp? ground = null, Ramp? ore = null)
    {
        Skin bare = Skins.Rock(stone ?? Hue.Stone), rock = ore == null ? bare : (s, t) => Noise.At(s / 3, t / 3, 31) > .86 ? ore[4] : bare(s, t);
        // Turf gets moss in the colour of grass, other ground its own colour. A null ground counts
        // as turf, so the ! is never reached with null.
        var moss = Skins.Plain((ground ?? Hue.Turf) == Hue.Turf ? Hue.Grass : ground!, 3);
        var m = new Model(2, 2) { Ground = ground ?? Hue.Turf };
        void Lump(double x, double z, double r, double h, bool green = false)
        {
            // Gives each lump its own noise: with seed 1 the lumps use 2 to 8. A lump added in
            // between changes the shape of all that follow.
            seed++;
            double N(int i) => Noise.At(i, seed, 12) - .5;
            m.Round(x, 0, z, r, h, r * .62, rock, green ? moss : rock, corners: 7);
            // Three slanting cuts make a rock of the round: the top, then the right and left
            // shoulders. The first is at 90% of the height, 39.6 for the tallest lump, and only
            // its face gets moss.
            m.Clip(new(N(1) * .6, 1.2, .5 + N(2) * .4), new(x, h * .9, z + r * .3), green ? moss : rock);
            m.Clip(new(.9, .9, N(3) * .6), new(x + r * .6, h * .66, z), rock);
            m.Clip(new(-.5, .9, .4), new(x - r * .45, h * .84, z + r * .2), rock);
        }
        Lump(24, 13, 12, 44, green: true); Lump(12, 15, 11, 33, green: true); Lump(37, 14, 9, 34); Lump(8, 28, 7, 20); Lump(40, 27, 7, 22, green: true);
        Lump(42, 38, 5, 9); Lump(6, 39, 4.5, 8);
        // The front is 20 wide and the picture 18, so an offset of 1 centres the mouth. The beam
        // and posts stand just before it, from z = 34.
        m.Box(14, 0, 20, 20, 20, 14, rock.With(Mouth, 1, 0), moss);
        m.Box(12, 18, 34, 24, 3, 2, Flat(Hue.Wood, 4)).Box(13, 0, 34, 2, 18, 2, Flat(Hue.Wood, 4)).Box(33, 0, 34, 2, 18, 2, Flat(Hue.Wood, 4));
        foreach (int x in (int[])[20, 27]) m.Box(x, 0, 35, 1, 1, 12, Flat(Hue.Stone, 4));
        // Sleepers at z = 37, 41 and 45, lower than the rails (.6 against 1) so that the rails
        // stay on top.
        for (int i = 0; i < 3; i++) m.Box(17, 0, 37 + i * 4, 14, .6, 2, Flat(Hue.Wood, 2));
        return m;
    }

    static readonly Canvas Mouth = PixelMap.Read("f:wood2 F:wood4 g:wood3 k:ink0 i:ink1 y:yellow4 o:orange3", """
        FFFFFFFFFFFFFFFFFF
        gggggggggggggggggg
        fFgkkkkkkkkkkkkFgf
        .FgkkkkkkkkkkkkFg.
        .FgkkkkkkkykkkkFg.
        .FgkkkkkkkokkkkFg.
        .FgkkkkkkkkkkkkFg.
        .FgkkkkkkkkkkkkFg.
        .FgkkkkkkkkkkkkFg.
        .FgkkkkkkkkkkkkFg.
        .FgkkiikkkkkkkkFg.
        .FgkiiiikkkkkkkFg.
        .FgkiiiiiiiikkkFg.
        .FgiiiiiiiiiiikFg.
        .FgiiiiiiiiiiiiFg.
        .FgiiiiiiiiiiiiFg.
        """);
}
