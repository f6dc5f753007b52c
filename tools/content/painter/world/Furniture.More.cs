/*
 * Builds furnishing models by stacking plain solids: a box takes its corner, then width, height
 * and depth; a round its centre, foot radius, height and top radius; a loft joins two rectangles
 * at two heights. A call starts from a fresh one-cell Model, about 24 units wide with its middle
 * at 12. Solids are added to that model in place and the same model comes back, so chains and
 * dropped results both work. Nothing stacks by itself: a part's y has to suit the top of what
 * carries it, so a changed height must be passed on to the parts above.
 */
namespace painter.world;

// What shops, schools and collections need besides a bed and a table.
static partial class Furniture
{
    /// <summary>
    /// The colour for parts of a face that should stay open, such as the gaps between fence slats
    /// or the corners around a disc drawn on a square board.
    /// </summary>
    static readonly Ink None = default;

    /// <summary>
    /// The tests run from the rim inwards and the first match wins: rows 0 and 21 are the hem, 2
    /// and 19 the thread, and only what is left gets the diagonals, where s + t is a multiple of 6.
    /// At s 2, t 1 the thread wins, so its lines cross near the corners and run on to the hem.
    /// </summary>
    public static Model Carpet(Ramp cloth, Ramp thread) => new Model(1, 1) { Shadows = false }
        .Box(1, 0, 1, 22, .6, 22, Skins.Plain(cloth, 2),
        (s, t) => s is 0 or 21 || t is 0 or 21 ? cloth[2] : s is 2 or 19 || t is 2 or 19 ? thread[4] : (s + t) % 6 == 0 ? cloth[4] : cloth[3]);

    /// <summary>The till that needs no clerk: a jar on a counter.</summary>
    public static Model HonestTill() =>
        new Model(1, 1).Box(2, 0, 6, 20, 9, 11, Skins.Boards(Hue.Wood, 5)).Box(1, 9, 5, 22, 2, 13, Skins.Plain(Hue.Cream), Skins.Plain(Hue.Cream, 4))
        .Round(12, 11, 11, 4, 7, 4, Skins.Plain(Hue.Foam, 4).Above(0, Skins.Plain(Hue.Yellow, 4), 3), Skins.Plain(Hue.Wood, 4), corners: 10);

    /// <summary>
    /// The legend of a pixel map gives each letter a ramp and a shade; a dot has no entry and lets
    /// the stones show. The 9 wide fire is laid at column 4 of the 18 wide front. The hearth ends
    /// at z 13, so the block from z 15.5 stands clear before the fire, and the chimney starts at y
    /// 12, the hearth's height.
    /// </summary>
    public static Model Forge() => new Model(1, 1)
        .Box(3, 0, 3, 18, 12, 10,
        Skins.Stones(Hue.Stone, 6, 4).With(PixelMap.Read("k:ink1 o:lava3 y:lava4 r:lava2", ".kkkkkkk.\nkkkkkkkkk\nkrrooorrk\nkryyyyork\nkyyyyyyok"), 4, 2))
        .Loft(new(5, 4, 14, 8), 12, new(9, 5, 6, 5), 26, Skins.Stones(Hue.Stone, 6, 4), Skins.Plain(Hue.Ink, 1))
        .Box(9, 0, 16, 4, 4, 4, Skins.Plain(Hue.Wood)).Box(7, 4, 15.5, 9, 3, 5, Skins.Plain(Hue.Ink, 3), Skins.Plain(Hue.Stone, 4));

    public static Model SewingTable() => Legs(new Model(1, 1), 3, 6, 18, 12, 8).Box(2, 8, 5, 20, 2, 14, Wood, Skins.Boards(Hue.Wood, 5))
        .Box(5, 10, 8, 9, 1.4, 6, Skins.Plain(Hue.Blue), Skins.Plain(Hue.Blue, 4)).Box(14, 10, 7, 3, 7, 3, Skins.Plain(Hue.Ink, 2))
        .Box(7, 15, 7, 9, 2, 3, Skins.Plain(Hue.Ink, 2), Skins.Plain(Hue.Ink, 3)).Round(18, 10, 14, 1.4, 3, 1.4, Skins.Plain(Hue.Red), corners: 8);

    public static Model Kitchen() =>
        new Model(1, 1).Box(2, 0, 4, 20, 10, 13,
            Skins.Boards(Hue.Cream, 5).With(PixelMap.Read("k:ink1 o:lava3 y:lava4", "kkkkkk\nkooook\nkyyyyk\nkkkkkk"), 2, 3),
            (s, t) => s < 10 ? Hue.Ink[2] : Hue.Stone[4])
        .Round(7, 10, 9, 3.6, 5, 3.6, Skins.Plain(Hue.Red), Skins.Plain(Hue.Orange, 4), corners: 10)
        .Round(16, 10, 8, 2.4, 2, 3, Skins.Plain(Hue.Cloud, 4), Skins.Plain(Hue.Leaf, 4), corners: 8).Box(15, 10, 13, 5, 1, 3, Skins.Plain(Hue.Wood, 4));

    /// <summary>
    /// The loft keeps its back edge at z 6 while its depth shrinks from 13 to 2, so the front face
    /// leans back like an open book. In the skin, s 7 is the fold and is tested before the text:
    /// ink falls where t % 3 is 1, over s 1 to 4 and, since the fold takes 7, over s 8 to 10.
    /// </summary>
    public static Model Lectern() => new Model(1, 1).Box(7, 0, 7, 10, 2, 10, Dark).Box(10, 2, 10, 4, 11, 4, Wood)
        .Loft(new(5, 6, 14, 13), 13, new(5, 6, 14, 2), 19,
        (s, t) => t is 0 or 13 || s is 0 or 13 ? Hue.Red[3] : s == 7 ? Hue.Cream[3] : t % 3 == 1 && s % 6 is > 0 and < 5 ? Hue.Ink[3] : Hue.Cream[5],
        Skins.Plain(Hue.Red));

    public static Model Throne() =>
        new Model(1, 1).Box(3, 0, 4, 18, 2, 18, Skins.Plain(Hue.Red), Skins.Plain(Hue.Red, 4))
            .Box(5, 2, 6, 14, 8, 12, Skins.Plain(Hue.Yellow), Skins.Plain(Hue.Red, 4))
        .Box(5, 10, 6, 14, 15, 3, (s, t) => s is < 2 or > 11 || t > 12 ? Hue.Yellow[4] : Hue.Red[3], Skins.Plain(Hue.Yellow, 4))
        .Box(5, 10, 9, 2.4, 4, 9, Skins.Plain(Hue.Yellow), Skins.Plain(Hue.Yellow, 4))
        .Box(16.6, 10, 9, 2.4, 4, 9, Skins.Plain(Hue.Yellow), Skins.Plain(Hue.Yellow, 4))
        .Round(12, 25, 7.5, 2, 3, 0, Skins.Plain(Hue.Yellow, 5), corners: 6);

    /// <summary>A glass box on a stand; what it shows is put in by the game or painted in.</summary>
    public static Model Case(Ramp frame, Ramp inside, bool water = false)
    {
        // Integer division by 2 gives blocks of 2 by 2 pixels the same noise, so the water gets
        // flecks and not single dots. The frame is tested first: of the rows above 7 only row 8 is
        // left to be the bright surface, as row 9 is frame.
        Skin glass = (s, t) => s is 0 or 17 || t is 0 or 9 ? frame[4] : water ? Hue.Foam[t > 7 ? 5 : Noise.At(s / 2, t / 2, 5) > .8 ? 4 : 2]
            : Hue.Foam[(s + t) % 8 == 0 ? 5 : 4];
        return new Model(1, 1).Box(3, 0, 5, 18, 7, 13, Skins.Boards(Hue.Wood, 4))
            .Box(3, 7, 5, 18, 10, 13, glass, (s, t) => s is 0 or 17 || t is 0 or 12 ? frame[4] : inside[4], right: glass, back: glass);
    }

    public static Model AnimalStand() =>
        new Model(1, 1).Box(2, 0, 2, 20, 3, 20, Skins.Planks(Hue.Wood, 3), (s, t) => Hue.Straw[Noise.At(s / 2, t / 2, 3) > .6 ? 4 : 3])
        .Box(2, 3, 2, 20, 7, 1, (s, t) => s % 5 == 0 || t == 6 ? Hue.Wood[4] : None, Skins.Plain(None))
        .Box(2, 3, 3, 1, 7, 18, (s, t) => s % 5 == 0 || t == 6 ? Hue.Wood[4] : None, Skins.Plain(None))
        .Round(18, 3, 18, 2.4, 2, 2.8, Skins.Plain(Hue.Blue), Skins.Plain(Hue.Foam), corners: 8);

    public static Model ArtStand() =>
        new Model(1, 1).Box(5, 0, 5, 14, 9, 14, Skins.Plain(Hue.Cream, 4), Skins.Plain(Hue.Cloud, 5)).Box(4, 0, 4, 16, 1.6, 16, Skins.Plain(Hue.Cream, 3))
            .Box(9, 5, 19, 6, 3, .6, Skins.Plain(Hue.Yellow, 4));

    /// <summary>A low pallet, to which people bring one kind of material.</summary>
    public static Model Corner(Ramp trim) =>
        new Model(1, 1).Box(2, 0, 2, 20, 2, 20, Skins.Plain(Hue.Wood, 2), (s, t) => s is 0 or 19 || t is 0 or 19 ? trim[3] : Hue.Wood[s % 5 == 0 ? 2 : 4]);

    /// <summary>The pallet with something on it: bales and logs are square, the others are heaps.</summary>
    public static Model FullCorner(Ramp trim, bool isSquare)
    {
        // Corner returns a new model on each call, so the load goes on this pallet alone. Both
        // loads start at y 2, the pallet's height. The third bale lies at y 7, on two that end at
        // 2 + 5, and spans the gap between them, from x 11 to 13.
        Model corner = Corner(trim);
        return isSquare
            ? corner.Box(4, 2, 4, 7, 5, 15, Skins.Planks(trim, 2), Skins.Planks(trim, 3)).Box(13, 2, 4, 7, 5, 15, Skins.Planks(trim, 2), Skins.Planks(trim, 3))
                .Box(8.5, 7, 5, 7, 4, 13, Skins.Planks(trim, 2), Skins.Planks(trim, 3))
            : corner.Round(8, 2, 8, 4, 4, 2.4, Skins.Plain(trim), Skins.Plain(trim, 4), corners: 8)
                .Round(16, 2, 9, 4, 5, 2.4, Skins.Plain(trim), Skins.Plain(trim, 5), corners: 8)
                .Round(9, 2, 16, 4, 5, 2, Skins.Plain(trim), Skins.Plain(trim, 5), corners: 8)
                .Round(16, 2, 17, 3.6, 4, 2.4, Skins.Plain(trim), Skins.Plain(trim, 4), corners: 8);
    }

    public static Model StudyDesk() =>
        Legs(new Model(1, 1), 3, 6, 18, 12, 8).Box(2, 8, 5, 20, 2, 14, Wood, Skins.Boards(Hue.Wood, 5)).Box(4, 10, 7, 6, 2, 4, Skins.Plain(Hue.Red))
            .Box(4.5, 12, 7, 5, 2, 4, Skins.Plain(Hue.Blue), Skins.Plain(Hue.Blue, 4))
        .Box(11, 10, 11, 7, .6, 6, Skins.Plain(Hue.Cream), Skins.Plain(Hue.Cream, 5)).Round(18, 10, 8, 2, 2, 2, Skins.Plain(Hue.Teal), corners: 8)
        .Round(18, 12, 8, 1, 5, 2.6, Skins.Plain(Hue.Foam, 4), corners: 8);

    /// <summary>
    /// In the map on the top, dividing by 5.0 and not by 5 keeps the fractions, so the noise
    /// changes from pixel to pixel and the coasts don't turn into blocks. Wood edge and cream
    /// margin are tested first and so cut the map off.
    /// </summary>
    public static Model SurveyTable() =>
        Legs(new Model(1, 1), 3, 5, 18, 14, 8)
            .Box(2, 8, 4, 20, 2, 16, Wood,
            (s, t) => s is 0 or 19 || t is 0 or 15 ? Hue.Wood[4] : s is 1 or 18 || t is 1 or 14 ? Hue.Cream[4] : Noise.Soft(s / 5.0, t / 5.0, 9, 2) > .5
                ? Hue.Leaf[4] : Hue.Sea[4])
        .Box(7, 10, 9, 1, 5, 1, Skins.Plain(Hue.Red, 4)).Box(14, 10, 13, 1, 4, 1, Skins.Plain(Hue.Yellow, 4));

    public static Model ChestTable() =>
        Legs(new Model(1, 1), 3, 5, 18, 14, 8).Box(2, 8, 4, 20, 2, 16, Wood, Skins.Boards(Hue.Wood, 5))
            .Box(5, 10, 7, 11, 5, 8, Skins.Planks(Hue.Red, 3), Skins.Plain(Hue.Red, 4)).Box(9, 12, 15, 3, 2, .8, Skins.Plain(Hue.Yellow, 4))
            .Box(18, 10, 12, 1, 1, 6, Skins.Plain(Hue.Stone, 4));

    public static Model DozerCorner() =>
        new Model(1, 1).Round(12, 0, 12, 10, 5, 10.4, Skins.Planks(Hue.Straw, 2), Skins.Plain(Hue.Wood), corners: 14)
            .Round(12, 3, 12, 8, 2.4, 7, Skins.Plain(Hue.Purple, 4), Skins.Plain(Hue.Purple, 4), corners: 14)
            .Round(12, 5, 12, 3, .6, 3, Skins.Plain(Hue.Pink, 4), corners: 8);

    public static Model Basket(Ramp lining) =>
        new Model(1, 1).Round(12, 0, 12, 7, 6, 9, Skins.Planks(Hue.Straw, 2), Skins.Plain(Hue.Straw, 4), corners: 12)
            .Round(12, 5, 12, 7, 1.4, 6, Skins.Plain(lining, 4), Skins.Plain(lining, 5), corners: 12);

    public static Model Cradle(bool child)
    {
        var m = new Model(1, 1).Box(5, 0, 4, 14, 2, 2, Dark).Box(5, 0, 17, 14, 2, 2, Dark)
            .Box(5, 2, 3, 14, 7, 17, Skins.Boards(Hue.Cream, 4), Skins.Plain(Hue.Cloud, 4))
            .Box(5, 9, 3, 14, 7, 2, Skins.Plain(Hue.Pink), Skins.Plain(Hue.Pink, 4));
        return child ? m.Box(7, 9, 10, 10, 2, 9, Skins.Plain(Hue.Blue, 4), Skins.Plain(Hue.Blue, 5))
            .Round(12, 9, 7.4, 3, 4, 2.4, Skins.Plain(Hue.Skin, 4), corners: 10)
            : m.Box(7, 9, 11, 10, 1, 8, Skins.Plain(Hue.Blue, 4), Skins.Plain(Hue.Blue, 5));
    }

    public static Model Dummy() =>
        new Model(1, 1).Box(7, 0, 7, 10, 2, 10, Dark).Box(11, 2, 11, 2, 8, 2, Wood).Round(12, 8, 12, 4, 10, 5, Skins.Planks(Hue.Straw, 3), corners: 10)
            .Box(3, 14, 11, 18, 2.4, 2.4, Wood)
            .Round(12, 18, 12, 3.4, 6, 3.4, Skins.Plain(Hue.Straw, 4).With(PixelMap.Read("r:red3", "r.r\n.r.\nr.r"), -1, 2), Skins.Plain(Hue.Straw, 5),
            corners: 10);

    public static Model Bookcase()
    {
        Ramp[] backs = [Hue.Red, Hue.Blue, Hue.Yellow, Hue.Teal, Hue.Purple, Hue.Cream];
        // Shelf boards lie at t 0, 8, 16 and 24. Using s / 2 and t / 8 gives one value to a whole
        // spine, 2 wide. A noise of .5 makes the limit 6 - 1, so rows 1 to 5 are book and 6 and 7
        // dark gap. The second noise, times 6, is an index into backs: it must stay from 0 to
        // below 1, and the 6 must follow the length of the array.
        Skin books = (s, t) => s is 0 or 17 || t % 8 == 0 ? Hue.Wood[4] : t % 8 > 6 - (int)(Noise.At(s / 2, t / 8, 4) * 3) ? Hue.Wood[1]
            : backs[(int)(Noise.At(s / 2, t / 8, 9) * 6)][s % 2 == 0 ? 3 : 4];
        return new Model(1, 1).Box(3, 0, 4, 18, 25, 7, books, Wood);
    }

    public static Model Weights() =>
        new Model(1, 1).Box(3, 0, 5, 18, 1, 15, Skins.Plain(Hue.Blue, 2), Skins.Plain(Hue.Blue)).Box(5, 1, 7, 2, 12, 2, Skins.Plain(Hue.Ink, 2))
            .Box(17, 1, 7, 2, 12, 2, Skins.Plain(Hue.Ink, 2)).Box(1, 13, 7, 22, 1.6, 1.6, Skins.Plain(Hue.Stone, 4))
        .Box(1, 10, 5, 3, 8, 6, Skins.Plain(Hue.Ink, 3)).Box(20, 10, 5, 3, 8, 6, Skins.Plain(Hue.Ink, 3)).Box(8, 1, 14, 8, 3, 3, Skins.Plain(Hue.Red));

    public static Model Armchair(Ramp cloth) =>
        new Model(1, 1).Box(4, 1, 5, 16, 6, 15, Skins.Plain(cloth), Skins.Plain(cloth, 4)).Box(4, 7, 5, 16, 9, 4, Skins.Plain(cloth), Skins.Plain(cloth, 4))
            .Box(4, 7, 9, 3, 4, 11, Skins.Plain(cloth), Skins.Plain(cloth, 4)).Box(17, 7, 9, 3, 4, 11, Skins.Plain(cloth), Skins.Plain(cloth, 4))
            .Box(8, 7, 10, 8, 2, 8, Skins.Plain(Hue.Cream, 4));

    public static Model Easel() =>
        new Model(1, 1).Box(5, 0, 14, 2, 22, 2, Wood).Box(17, 0, 14, 2, 22, 2, Wood).Box(11, 0, 6, 2, 20, 2, Dark)
            .Box(4, 7, 16, 16, 14, 1,
            Skins.Plain(Hue.Cream, 5)
                .With(PixelMap.Read("b:foam3 g:leaf3 r:red4 y:yellow4",
                "bbbbbyybbbbb\nbbbbbyybbbbb\nbbbbbbbbrbbb\nbbbbbbbrrrbb\nggggggggrggg\nggggggggrggg\ngggggggggggg"), 2, 3), Skins.Plain(Hue.Wood, 4))
        .Box(4, 5, 15, 16, 1.6, 3, Skins.Plain(Hue.Wood, 4));

    public static Model WeddingBell() =>
        new Model(1, 1).Box(3, 0, 9, 3, 22, 5, (s, t) => Noise.At(s, t / 2, 3) > .6 ? Hue.Pink[4] : Hue.Cloud[4])
            .Box(18, 0, 9, 3, 22, 5, (s, t) => Noise.At(s, t / 2, 4) > .6 ? Hue.Pink[4] : Hue.Cloud[4])
        .Loft(new(3, 9, 18, 5), 22, new(6, 10, 12, 3), 27, (s, t) => Noise.At(s / 2, t, 3) > .6 ? Hue.Pink[4] : Hue.Cloud[4], Skins.Plain(Hue.Cloud, 5))
        .Round(12, 12, 11.5, 4.4, 2, 4, Skins.Plain(Hue.Yellow), corners: 10).Round(12, 14, 11.5, 4, 6, 1.4, Skins.Plain(Hue.Yellow, 3), corners: 10);

    public static Model Nest()
    {
        Skin straw = (s, t) => Hue.Leaf[Noise.At(s, t / 2, 3) is var n && n > .7 ? 5 : n > .35 ? 4 : 2];
        var m = new Model(1, 1).Round(12, 0, 12, 8, 1, 8, Skins.Plain(Hue.Leaf, 2), (s, t) => Hue.Straw[Noise.At(s / 2, t, 4) > .5 ? 3 : 2]);
        for (int i = 0; i < 14; i++)
        {
            // The 14 tufts stand evenly on a circle of radius 8.4, the first at the front, where
            // the sine is 0. With i % 3 the heights go 4, 5, 6 and round again; the last is 5, so
            // it differs from the first beside it. Reaching 8.4 + 2.4 from the middle, the ring
            // stays inside the cell.
            double a = i * Math.Tau / 14;
            m.Round(12 + 8.4 * Math.Sin(a), 0, 12 + 8.4 * Math.Cos(a), 2.4, 4 + i % 3, 1.6, straw, corners: 6);
        }
        return m;
    }
}
