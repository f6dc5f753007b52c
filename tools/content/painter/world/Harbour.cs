/*
 * Builds the pieces of the port from boxes, round bodies and lofts, measured in units of which 24
 * make a cell. Part starts from the paved block, adds what its number calls for and returns a
 * finished sprite, outlined against the whole quay. Pier and Ship return models, which their
 * caller still has to draw. What stands on a block is placed from the height Quay upwards.
 */
namespace painter.world;

/// <summary>
/// The port: four blocks of 2 × 2 cells and a pier of 4 × 2. The third row of cells must stay free: visitors walk
/// there from the pier into the land.
/// </summary>
static class Harbour
{
    const int Quay = 4;
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);
    /// <summary>
    /// Darker joints fall on multiples of 12. Since 48 is such a multiple, the pattern runs on from
    /// block to block.
    /// </summary>
    static Ink Paving(int s, int t) => Hue.Sand[s % 12 == 0 || t % 12 == 0 ? 3 : 4];

    static Model Block() => new Model(2, 2) { Joined = true }.Box(0, 0, 0, 48, Quay, 48, Skins.Stones(Hue.Stone, 8, 4), Paving);

    /// <summary>Blocks 0 upper left, 1 upper right, 2 lower left, 3 lower right; their quays join without lines.</summary>
    public static Sprite Part(int no)
    {
        var m = Block();
        switch (no)
        {
            case 0:                                                     // office
                var house = new Plan(6, 6, 36, 28);
                var wall = Skins.Planks(Hue.Cream, 4).Above(0, Skins.Stones(Hue.Stone, 8, 4), 5);
                m.Box(6, Quay, 6, 36, 25, 28, wall.With(Decor.Portal, 10, 0).Row(Decor.Window, 1, 10, 26, 2), right: wall.Row(Decor.Window, 4, 10, 12, 2))
                    .Gable(house, Quay + 25, 3, Skins.Tiles(Hue.Teal, 6, 6), Flat(Hue.Cream, 4), Skins.Planks(Hue.Cream, 4).With(Decor.Round, 11, 3));
                break;
            case 1:                                                     // lighthouse
                // Each band is 11 high: rows 0 to 10 are white, 11 to 21 red. The 55 rows of the
                // shaft give five bands, white at both ends.
                Skin bands = (s, t) => (t / 11 & 1) == 0 ? Hue.Cloud[4] : Hue.Red[3];
                // Every round starts where the one below ends (0, 5, 60, 63, 73 above the quay),
                // so a new height for one moves all those above it.
                m.Round(24, Quay, 20, 13, 5, 12, Skins.Stones(Hue.Stone, 7, 5), Flat(Hue.Stone, 4))
                    .Round(24, Quay + 5, 20, 10, 55, 7, bands.With(Decor.Portal, -8, 0).With(Decor.Round, -3, 36))
                    .Round(24, Quay + 60, 20, 10, 3, 10, Flat(Hue.Cloud, 4))
                    .Round(24, Quay + 63, 20, 6, 10, 6, (s, t) => s % 5 == 0 ? Hue.Stone[2] : Hue.Yellow[4], corners: 8)
                    .Round(24, Quay + 73, 20, 9, 9, 0, Flat(Hue.Red), corners: 12);
                break;
            case 2:                                                     // goods, low so that people behind stay in view
                m.Box(5, Quay, 30, 8, 8, 8, Buildings.Crate, Buildings.Crate).Box(14, Quay, 32, 7, 6, 7, Buildings.Crate, Buildings.Crate)
                    .Box(7, Quay + 8, 31, 6, 5, 6, Buildings.Crate, Buildings.Crate)
                    .Round(28, Quay, 37, 3.5, 8, 3.5, Buildings.Barrel, Flat(Hue.Wood, 4))
                    .Round(36, Quay, 34, 3.5, 8, 3.5, Buildings.Barrel, Flat(Hue.Wood, 4));
                break;
            default:                                                    // crane
                // The jib rises from the mast to x 42. The rope hangs from its end down to Quay +
                // 18, the top of the crate.
                m.Box(20, Quay, 32, 8, 3, 8, Flat(Hue.Stone), Flat(Hue.Stone, 4)).Box(22, Quay, 34, 4, 30, 4, Skins.Boards(Hue.Wood, 4))
                    .Loft(new(21, 35, 3, 2), Quay + 28, new(42, 35, 3, 2), Quay + 40, Flat(Hue.Wood, 4))
                    .Box(43, Quay + 18, 35.5, 1, 20, 1, Flat(Hue.Cream)).Box(41, Quay + 13, 33, 6, 5, 6, Buildings.Crate, Buildings.Crate);
                m.Round(6, Quay, 43, 2, 5, 2, Flat(Hue.Ink, 2), Flat(Hue.Ink, 3), corners: 8)
                    .Round(40, Quay, 43, 2, 5, 2, Flat(Hue.Ink, 2), Flat(Hue.Ink, 3), corners: 8);
                break;
        }
        // Shifts the whole quay so that this block lies over its own quarter of it. Block 2 gives
        // (0, -48), block 3 gives (-48, -48).
        var (x, z) = (no % 2 * -48, no / 2 * -48);
        var all = new Model(2, 2).Box(x, 0, z, 96, Quay, 96, Paving);
        // The larger shape tells the outline where the paving continues, so the inner edges get no
        // line.
        return m.Bare().Outline(goesOn: all.Bare());
    }

    public static Model Pier()
    {
        var m = new Model(4, 2).Box(0, -.5, 4, 95, .6, 41, Flat(Hue.Sea, 1));
        // Five posts in each of two rows, at x 4, 25, 46, 67 and 88. They reach up to 9, which is
        // 4 above the deck.
        for (int x = 4; x < 96; x += 21)
            foreach (int z in (int[])[2, 42])
                m.Round(x + 2, -4, z + 2, 2.4, 13, 2.4, Flat(Hue.Wood, 2), Flat(Hue.Wood, 4), corners: 8);
        // The noise depends on the board number alone, so a board keeps one shade over its length.
        return m.Box(0, 3, 4, 95, 2, 40, Flat(Hue.Wood, 2), (s, t) => Hue.Wood[s % 5 == 0 ? 2 : Noise.At(s / 5, 3) > .7 ? 4 : 3]);
    }

    /// <summary>A small trading ship lying along the pier, bow to the lower right.</summary>
    public static Model Ship()
    {
        var hull = Skins.Planks(Hue.Wood, 3).Above(9, Flat(Hue.Red), 12);
        var m = new Model(3, 2);
        m.Loft(new(8, 16, 48, 14), 0, new(3, 9, 66, 28), 12, hull, Skins.Boards(Hue.Wood, 4));
        // Two slanting cuts form the bow. They meet at x 68, z 23, on the middle line of the hull.
        m.Clip(new(.7, 0, .7), new(58, 0, 33), hull).Clip(new(.7, 0, -.7), new(58, 0, 13), hull);
        m.Box(3, 12, 9, 14, 8, 28, Skins.Planks(Hue.Wood, 4).Row(Decor.Round, 4, 1, 8, 1), Skins.Boards(Hue.Wood, 5));
        m.Box(34, 12, 22, 3, 52, 3, Flat(Hue.Wood, 3));
        Skin sail = (s, t) => t is 12 or 13 or 14 ? Hue.Red[3] : Hue.Cream[s % 9 == 0 ? 3 : 4];
        m.Loft(new(37, 6, 1.5, 34), 22, new(37, 9, 1.5, 28), 54, sail);
        m.Box(36.5, 54, 7, 2, 2, 32, Flat(Hue.Wood, 4)).Box(36.5, 21, 5, 2, 2, 36, Flat(Hue.Wood, 4));
        return m.Box(35, 60, 23.5, 1, 7, 10, Flat(Hue.Yellow), Flat(Hue.Yellow));
    }
}
