/*
 * Holds the table of house kinds and draws the wall pictures and floors that belong to them. An
 * entry of All joins an id with a wall style, a floor, a fence, a door colour and a piece of
 * furniture; New picks those with an id of 19 or more. GetWalls goes the other way, from the
 * number of a house to a style, and finds most of its special styles in All through Like. Static
 * fields are filled from top to bottom, so the canvases, skins and Royal must stay above All,
 * which reads them while it is built.
 */
namespace painter.world;

/// <summary>What the kinds of house are made of, so that one sees from the street who lives there. The numbers are those of the table House.</summary>
static class Homes
{
    /// <summary>
    /// Floor and Piece are functions, so building the table draws no floor and no furniture; each
    /// call makes its picture anew. The id also decides the picture numbers: 27 has its walls at
    /// 47, while 28 jumps to 54. A new id must therefore be checked against both number ranges.
    /// </summary>
    public sealed record Kind(int Id, string Name, House.Style Walls, Func<Sprite> Floor, House.Fence Fence, Ramp Door, Func<Model> Piece)
    {
        /// <summary>The pictures 48 to 53 belong to fences, so the walls of the houses from id 28 on have the pictures after those.</summary>
        public int WallPicture => Id < 28 ? 20 + Id : 26 + Id;
        /// <summary>
        /// Floors have no gap in their numbers: id 19 gives 249 and id 33 gives 263.
        /// </summary>
        public int FloorPicture => 230 + Id;
    }

    /// <summary>
    /// A log is 5 rows high: row 0 is its dark underside, row 4 its light upper edge. The rows
    /// between share one noise value over 7 columns, so a log shows longer pieces in two shades.
    /// </summary>
    static readonly Skin LogWall = (s, t) => Hue.Wood[t % 5 == 0 ? 1 : t % 5 == 4 ? 4 : Noise.At(s / 7, t / 5, 3) > .8 ? 4 : 3];

    /// <summary>
    /// The legend gives each letter a ramp and a step; the dot has no entry and leaves the wall as
    /// it is. The place on the wall is not set here but by At in the table. This picture is 12 wide
    /// and stands at 6, which centres it in a cell of 24, so a new width needs a new At.
    /// </summary>
    static readonly Canvas Curtains = PixelMap.Read("F:wood1 r:red3 R:red4 c:cream4 b:foam2 w:foam4", """
        FFFFFFFFFFFF
        FRcRcRRcRcRF
        FrRcRwbRcRrF
        FRrRbbbbRrRF
        FrRbbwbbbRrF
        FRbbwbbbbbRF
        FbbwbbbbbbbF
        FFFFFFFFFFFF
        .F........F.
        """);
    /// <summary>
    /// Placed at height 3, just where the glass of Panes begins above its cream foot.
    /// </summary>
    static readonly Canvas Leaves = PixelMap.Read("g:leaf3 G:leaf4 l:leaf2 p:pink4 y:yellow4 t:orange2 T:orange3", """
        ...........G..
        ..G...p...gG..
        .gGg.gG..gGg..
        .lGg.lgG..lg.y
        g.lgGg.g.ggl.g
        gg.lgl.gggl.gG
        lgg.ggg.lgg.gl
        .TTTTTTTTTTTT.
        .tTTTTTTTTTTt.
        ..tttttttttt..
        """);
    /// <summary>
    /// As wide as the cell, so the boards run on without a gap when walls of this kind stand in a
    /// row. Placed at height 8, its lower edge meets the top of the wooden panel.
    /// </summary>
    static readonly Canvas Books = ReadBooks();
    static readonly Canvas Shield = PixelMap.Read("k:wood0 s:stone4 S:stone5 r:red3 R:red4 y:yellow4 w:wood3", """
        s............s
        .s..........s.
        ..s.kkkkkk.s..
        ...kRRyyrrk...
        ...kRRyyrrk...
        ...kyyyyyyk...
        ...kRRyyrrk...
        ....kRyyrk....
        ..y..kyyk..y..
        .w....kk....w.
        w............w
        """);
    static readonly Canvas Porthole = PixelMap.Read("y:yellow3 Y:yellow4 d:yellow2 b:sea3 c:foam2 w:foam4 g:sea2", """
        ...YYYYY...
        ..YccccwY..
        .YccccwwcY.
        Ycccccwcccy
        Ycccccccccy
        Ybbwbbbbwby
        Ygbbbwbbbby
        .yggbbbggy.
        ..ygggggy..
        ...ddddd...
        """);
    static readonly Canvas Heart = PixelMap.Read("k:wood3 K:wood4 w:cream5 r:red3 R:red4 p:pink4", """
        KKKKKKKKKKK
        KwwwwwwwwwK
        KwRRwwwRRwK
        KwRpRwRRRwK
        KwRRRRRrRwK
        KwwRRRRrwwK
        KwwwRRrwwwK
        KwwwwRwwwwK
        KwwwwwwwwwK
        kkkkkkkkkkk
        """);
    /// <summary>
    /// The line of flags fills all 24 columns and is placed at 0. Both ends lie in the top row, so
    /// the line meets that of the next cell at the same height.
    /// </summary>
    static readonly Canvas Flags = PixelMap.Read("k:wood2 r:red3 b:blue3 y:yellow4 t:teal3", """
        k......................k
        .kkk................kkk.
        .rrrkkkkkkkkkkkkkkkkbbb.
        .rrr.yyyy.tttt.rrrr.bbb.
        ..r..yyyy.tttt.rrrr..b..
        ......yy...tt...rr......
        ......yy...tt...rr......
        """);
    static readonly Canvas Stars = PixelMap.Read("y:yellow5 Y:yellow4 w:foam4 p:purple4", """
        ....w.......p...
        .............w..
        ...YYY......www.
        ..YYy........w..
        .YYy............
        .YYy...w........
        .YYYy........p..
        ..YYYYYY........
        ...YYYY.....w...
        w...............
        ........p.......
        """);
    static readonly Canvas Paw = PixelMap.Read("k:wood1 w:cream4 p:purple3 P:purple4", """
        kkkkkkkkkkk
        kwwwwwwwwwk
        kwwPwPwPwwk
        kwwPwPwPwwk
        kwwwwwwwwwk
        kwwwPPPwwwk
        kwwPPPPPwwk
        kwwpPpPpwwk
        kwwwwwwwwwk
        kkkkkkkkkkk
        """);
    static readonly Canvas Drapes = PixelMap.Read("y:yellow4 Y:yellow3 r:red3 R:red4 d:red2 b:sea2 c:foam1 w:foam4 s:stone4", """
        YyyyyyyyyyyyyY
        RRrddsssssdrRR
        RrdsbbcbcbsdrR
        RrdsbcwbcbsdrR
        Rd.sbwcbbcs.dR
        Yy.sbbbbcws.yY
        Rd.sbbbcwbs.dR
        Rr.sbcbwcbs.rR
        Rr.sbbcbbbs.rR
        Rr.sssssssss.R
        Rr..........rR
        dd..........dd
        """);

    static readonly Canvas Shells = PixelMap.Read("p:pink4 P:pink5 d:pink3 y:yellow4 w:cloud5 b:foam2", """
        .....ppp.....w..
        ...pPdPdPp......
        ..pPdPPdPPp..b..
        ..PdPPdPPdP.....
        ..dPPdPPdPd.....
        ...PdPPPdP......
        ....dPdPd....yy.
        .....ppp....yyyy
        .w...........yy.
        ............y..y
        """);
    static readonly Canvas Glow = PixelMap.Read("k:ink0 K:ash3 r:lava2 o:lava3 y:lava4 w:lava5", """
        ...KKKKKK...
        ..KkkkkkkK..
        .KkkroorkkK.
        .KkrooyorkK.
        .KkroyyorkK.
        .KkoyywyokK.
        .KrooywyorK.
        .KKKKKKKKKK.
        """);
    /// <summary>
    /// Width and height are odd, so that the star has a true centre cell for its arms to cross in.
    /// </summary>
    static readonly Canvas Frost = PixelMap.Read("w:foam5 b:foam2 B:sea4", """
        w.....w.....w
        .w....w....w.
        ..w.wwwww.w..
        ...w..w..w...
        ..w.w.w.w.w..
        wwwwwwBwwwwww
        ..w.w.w.w.w..
        ...w..w..w...
        ..w.wwwww.w..
        .w....w....w.
        w.....w.....w
        """);
    /// <summary>
    /// The blocks take 23 of the 24 columns. The free last column keeps them one apart from those
    /// of the next cell, like the gaps within the picture.
    /// </summary>
    static readonly Canvas Letters = PixelMap.Read("r:red3 R:red4 b:blue3 B:blue4 y:yellow3 Y:yellow4 g:leaf3 G:leaf4 w:cloud5", """
        RRRRRRR.BBBBBBB.YYYYYYY
        RrwwwrR.BbwwbbB.YyywwyY
        RwrrrwR.BbwbwbB.YywyyyY
        RwwwwwR.BbwwbbB.YywyyyY
        RwrrrwR.BbwbwbB.YywyyyY
        RwrrrwR.BbwwbbB.YyywwyY
        RRRRRRR.BBBBBBB.YYYYYYY
        ....GGGGGGG.RRRRRRR....
        ....GgwwwgG.RrrwrrR....
        ....GgwgggG.RrwwwrR....
        ....GgwwwgG.RrrwrrR....
        ....GgwwwgG.RrrrrrR....
        ....GGGGGGG.RRRRRRR....
        """);
    static readonly Canvas Rainbow = PixelMap.Read("r:red4 o:orange4 y:yellow4 g:leaf4 b:blue4 p:purple4 w:cloud5 W:cloud4", """
        ......rrrrrrrr......
        ....rroooooooorr....
        ...roooyyyyyyooor...
        ..rooyyggggggyyoor..
        .rooyggbbbbbbggyoor.
        .royggbbppppbbggyor.
        rooygbbp....pbbgyoor
        wwwwwwb......bwwwwww
        WwwwwwW......WwwwwwW
        .WWWWW........WWWWW.
        """);
    static readonly Canvas Treasure = PixelMap.Read("y:yellow4 Y:yellow5 d:yellow2 r:red3 b:teal3 p:purple4 k:yellow1", """
        ....d.......d....
        ...dYd.....dYd...
        dd.dydd.d.ddyd.dd
        dYddyyydYdyyyddYd
        dyyyyyyyyyyyyyyyd
        dyryyybyyypyyyryd
        ddddddddddddddddd
        .kkkkkkkkkkkkkkk.
        """);

    /// <summary>Three boards of books from wall to wall.</summary>
    static Canvas ReadBooks()
    {
        Ramp[] backs = [Hue.Red, Hue.Blue, Hue.Yellow, Hue.Teal, Hue.Purple, Hue.Cream, Hue.Orange];
        // The height of 20 is one less than three boards of 7 rows, so the lowest row of books has
        // no plank of its own and stands on the wall panel below the picture.
        var art = new Canvas(24, 20);
        for (int y = 0; y < art.H; y++)
            for (int x = 0; x < art.W; x++)
            {
                // Rows count downwards, so up turns them round: 0 is the plank and 6 the row under
                // the next plank. For y 9 this gives board 1 and up 4. A book is 2 columns wide
                // and 4 to 6 rows high.
                int board = y / 7, up = 6 - y % 7, book = x / 2, high = 4 + (int)(Noise.At(book, board, 4) * 2.5);
                // The index stays inside the array only while the noise stays below 1. The third
                // argument differs between the three noise calls, so that height, colour and gaps
                // do not follow one another.
                var back = backs[(int)(Noise.At(book, board, 9) * backs.Length)];
                // The order matters: the plank comes first, so that a missing book does not break
                // it. Dark wood shows above a book and where the noise leaves one out; otherwise
                // the left column is lighter than the right and rounds the back.
                art[x, y] = up == 0 ? Hue.Wood[4] : up > high || Noise.At(book, board, 6) > .92 ? Hue.Wood[1] : back[x % 2 == 0 ? 4 : 3];
            }
        return art;
    }

    /// <summary>
    /// Stripes of the given width alternate between two steps: with 3, columns 0 to 2 are darker
    /// and 3 to 5 lighter. The width should divide 12, so that the pattern closes at 24 and joins
    /// the next cell. The cast is needed because Above cannot be called on a bare lambda.
    /// </summary>
    static Skin Wallpaper(Ramp paper, int wide, Ramp foot) => ((Skin)((s, _) => paper[s % (2 * wide) < wide ? 4 : 5])).Above(0, Skins.Plain(foot, 3), 5)
        .Above(5, Skins.Plain(foot, 5), 6);

    /// <summary>
    /// Tests run from the foot to the bars to the glass, and the first that fits wins. Bars stand
    /// at columns 0 and 12 and lie at rows 3, 16 and 29. Two diagonals in twelve are lighter as a
    /// reflection, and the rest brightens above row 15.
    /// </summary>
    static readonly Skin Panes = (s, t) => t < 3 ? Hue.Cream[3] : s % 12 == 0 || t % 13 == 3 ? Hue.Cloud[5]
        : Hue.Foam[(s + t) % 12 is 4 or 5 ? 4 : t > 15 ? 3 : 2];

    /// <summary>
    /// Shared by the Palace entry of the table and by GetWalls, so a change here shows in both.
    /// </summary>
    public static readonly House.Style
        Royal = new(Skins.Plain(Hue.Cloud, 4).Above(0, Skins.Stones(Hue.Cloud, 8, 5), 5).Above(5, Skins.Plain(Hue.Yellow, 4), 6),
            Skins.Stones(Hue.Cloud, 8, 4), Skins.Plain(Hue.Yellow, 3))
        { Pane = Drapes, At = (5, 11) };

    /// <summary>
    /// The position in the array means nothing: id 1 stands last and the ids from 2 to 18 are
    /// absent, so entries are to be found by id. The ids from 19 on count as New, which leaves out
    /// the Cottage and the Palace, though both have an entry here.
    /// </summary>
    public static readonly Kind[] All =
    [
        new(0, "Cottage", House.Plaster, () => Paving.Boards(Hue.Wood), House.Fence.Picket, Hue.Wood, () => Furniture.Armchair(Hue.Leaf)),
        new(19, "Log Cabin", new(LogWall, LogWall, Skins.Plain(Hue.Wood, 4)) { Pane = Curtains, At = (6, 13) },
            () => Weave(Hue.Straw), House.Fence.Rail, Hue.Red, Furniture.Dummy),
        new(20, "Garden House", new(Panes, Skins.Stones(Hue.Orange, 6, 3), Skins.Plain(Hue.Cloud, 4)) { Pane = Leaves, At = (5, 3) },
            () => Paving.Brick(Hue.Earth), House.Fence.Hedge, Hue.Leaf, Furniture.FlowerTable),
        new(21, "Book House", new(Skins.Plain(Hue.Wood, 2).Above(0, Skins.Boards(Hue.Wood, 4), 8), Skins.Boards(Hue.Wood, 3), Skins.Plain(Hue.Wood, 3))
            { Pane = Books, At = (0, 8) }, () => Rug(Hue.Teal, Hue.Straw), House.Fence.Picket, Hue.Teal, Furniture.Bookcase),
        new(22, "Stone House", new(Skins.Stones(Hue.Stone, 8, 5), Skins.Stones(Hue.Stone, 8, 4), Skins.Plain(Hue.Stone, 4)) { Pane = Shield, At = (5, 12) },
            () => Paving.Slabs(Hue.Ash, 12), House.Fence.Stones, Hue.Stone, Furniture.Weights),
        new(23, "Boat House", new(((Skin)((_, t) => t % 5 == 0 ? Hue.Cloud[3] : Hue.Cloud[4])).Above(0, Skins.Planks(Hue.Blue, 4), 8), Skins.Planks(Hue.Blue, 4),
            Skins.Plain(Hue.Cloud, 4)) { Pane = Porthole, At = (7, 13) }, () => Paving.Boards(Hue.Straw), House.Fence.Rope, Hue.Blue, Furniture.ShipsWheel),
        new(24, "Sunday House", new(Wallpaper(Hue.Pink, 3, Hue.Cream), Skins.Planks(Hue.Cream, 4), Skins.Plain(Hue.Cream, 4)) { Pane = Heart, At = (7, 14) },
            () => Paving.Slabs(Hue.Cream, 6, Hue.Cloud), House.Fence.Roses, Hue.Pink, Furniture.MusicBox),
        new(25, "Full House", new(Wallpaper(Hue.Yellow, 4, Hue.Orange), Skins.Planks(Hue.Orange, 4), Skins.Plain(Hue.Orange, 4)) { Pane = Flags, At = (0, 20) },
            () => Paving.Slabs(Hue.Orange, 12, Hue.Straw), House.Fence.Rail, Hue.Orange, () => Furniture.Bed(Hue.Teal)),
        new(26, "Moon House", new(Skins.Plain(Hue.Purple, 1).Above(0, Skins.Plain(Hue.Purple, 2), 5).Above(5, Skins.Plain(Hue.Yellow, 3), 6),
            Skins.Stones(Hue.Purple, 8, 4), Skins.Plain(Hue.Purple, 4)) { Pane = Stars, At = (4, 13) },
            () => Night(Hue.Purple), House.Fence.Border, Hue.Purple, Furniture.StarGlass),
        new(27, "Dozer Den", new(Skins.Boards(Hue.Earth, 4).Above(0, Skins.Planks(Hue.Straw, 3), 6), Skins.Boards(Hue.Earth, 4), Skins.Plain(Hue.Straw, 3))
            { Pane = Paw, At = (7, 13) }, () => Straw(2), House.Fence.Rail, Hue.Leaf, Furniture.DozerCorner),
        new(28, "Shell House", new(((Skin)((s, t) => Hue.Foam[t < 10 + 2 * Math.Sin(s / 24.0 * Math.Tau) ? 1 : t < 13 ? 4 : 3])).Above(0, Skins.Plain(Hue.Sand, 3), 4),
            Skins.Stones(Hue.Sand, 6, 4), Skins.Plain(Hue.Sand, 4)) { Pane = Shells, At = (4, 14) },
            () => Sands(3), House.Fence.Rope, Hue.Teal, Furniture.PearlShell),
        new(29, "Ember House", new(Skins.Stones(Hue.Ash, 8, 5), Skins.Stones(Hue.Ash, 8, 4), Skins.Plain(Hue.Ash, 4)) { Pane = Glow, At = (6, 13) },
            () => Embers(4), House.Fence.Stones, Hue.Lava, Furniture.Hearth),
        new(30, "Ice House", new((s, t) => Hue.Snow[t % 10 == 0 || (s + t / 10 % 2 * 6) % 12 == 0 ? 2 : (s * 2 + t) % 23 < 2 ? 5 : 3], Skins.Stones(Hue.Snow, 8, 4),
            Skins.Plain(Hue.Snow, 5)) { Pane = Frost, At = (6, 13) }, () => Paving.Slabs(Hue.Snow, 12, Hue.Foam), House.Fence.Stones, Hue.Blue,
                Furniture.IceSwan),
        new(31, "Toy House", new(Skins.Plain(Hue.Cream, 5).Above(0, (s, _) => s / 6 % 2 == 0 ? Hue.Red[3] : Hue.Yellow[4], 5), Skins.Boards(Hue.Yellow, 6), Skins.Plain(Hue.Red, 4))
            { Pane = Letters, At = (0, 9) }, () => Mats(), House.Fence.Picket, Hue.Red, Furniture.RockingSheep),
        new(32, "Cloud House", new(Skins.Plain(Hue.Blue, 5).Above(0, (s, t) => t < 4 + 3 * Math.Abs(Math.Sin(s / 24.0 * Math.Tau)) ? Hue.Cloud[5] : Hue.Blue[5], 9),
            (s, t) => Hue.Cloud[t > 4 ? 5 : (s / 5 + t) % 3 == 0 ? 3 : 4], Skins.Plain(Hue.Cloud, 5)) { Pane = Rainbow, At = (2, 12) },
            () => Clouds(5), House.Fence.Roses, Hue.Blue, Furniture.CloudSeat),
        new(33, "Golden House", new(Skins.Plain(Hue.Red, 2).Above(0, Skins.Plain(Hue.Yellow, 3), 5).Above(5, Skins.Plain(Hue.Yellow, 5), 6), Skins.Stones(Hue.Yellow, 8, 4),
            Skins.Plain(Hue.Yellow, 4)) { Pane = Treasure, At = (3, 14) }, () => Paving.Slabs(Hue.Yellow, 12, Hue.Cream), House.Fence.Border, Hue.Yellow,
                Furniture.GoldHeap),
        new(1, "Palace", Royal, () => Paving.Slabs(Hue.Cloud, 6, Hue.Pink), House.Fence.Picket, Hue.Yellow, Furniture.Throne),
    ];

    /// <summary>Kinds with a floor and walls of their own.</summary>
    public static IEnumerable<Kind> New => All.Where(kind => kind.Id >= 19);

    /// <summary>
    /// These numbers fill the gap that WallPicture leaves between 47 and 54. One more entry at 54
    /// would meet the walls of id 28. Picket is not listed.
    /// </summary>
    public static readonly (int Picture, House.Fence Fence)[] Fences =
        [(48, House.Fence.Rail), (49, House.Fence.Hedge), (50, House.Fence.Stones), (51, House.Fence.Rope), (52, House.Fence.Roses), (53, House.Fence.Border)];

    /// <summary>The walls beside the door of a house: those that the tables give to its floor.</summary>
    public static House.Style GetWalls(int house) => house switch
    {
        1 or 12 or 13 or 17 or 18 => Royal,
        6 or 10 => House.Blue,
        2 => Like(22),
        5 => Like(19),
        7 => Like(25),
        8 or 14 => Like(20),
        9 => Like(24),
        11 => Like(21),
        15 => Like(23),
        16 => Like(27),
        _ => House.Plaster,
    };

    /// <summary>
    /// Takes the id of a kind, not the number of a house: GetWalls turns house 2 into Like(22).
    /// First throws when no entry has the id, so an entry must not leave the table while GetWalls
    /// still names it.
    /// </summary>
    static House.Style Like(int id) => All.First(kind => kind.Id == id).Walls;

    /// <summary>A mat of straw, woven in squares.</summary>
    static Sprite Weave(Ramp r) => Tile.Flat((x, z) => ((int)x / 6 + (int)z / 6) % 2 == 0 ? r[(int)x % 3 == 0 ? 3 : 4] : r[(int)z % 3 == 0 ? 3 : 4]);

    static Sprite Sands(int seed)
    {
        var wave = Tile.Mottle(seed, 6, 8);
        // The darker sand lies where the noise passes through its middle value, which gives thin
        // winding lines instead of spots. A value of .53 is .03 away and dark, .6 is not.
        return Tile.Flat((x, z) => Hue.Sand[Math.Abs(wave(x, z) - .5) < .05 ? 3 : 4]);
    }

    /// <summary>Cooled on top.</summary>
    static Sprite Embers(int seed)
    {
        var crack = Tile.Mottle(seed, 6, 9);
        // The distance from .5 makes narrow cracks, brightest along their middle. The narrower
        // limit must be tested first: .51 is .01 away and glows, .53 takes the darker lava, and .6
        // is ash.
        return Tile.Flat((x, z) => Math.Abs(crack(x, z) - .5) switch { < .014 => Hue.Lava[3], < .04 => Hue.Lava[1], _ => Hue.Ash[2] });
    }

    static Sprite Mats()
    {
        Ramp[] mats = [Hue.Teal, Hue.Cream, Hue.Cream, Hue.Pink];
        // The four mats form a square of two by two, counted by row: x 14, z 3 gives mat 1 and x
        // 3, z 14 gives mat 2. Coordinates must stay from 0 to below 24, or the index leaves the
        // array. The first unit of each mat is darker as a seam.
        return Tile.Flat((x, z) => mats[(int)x / 12 + (int)z / 12 * 2][x % 12 < 1 || z % 12 < 1 ? 3 : 4]);
    }

    static Sprite Clouds(int seed)
    {
        var puff = Tile.Mottle(seed, 6, 11);
        // Here the noise value itself picks the step, so the light and dark parts are patches, not
        // lines. What lies from .32 to .6 keeps the middle step.
        return Tile.Flat((x, z) => Hue.Cloud[puff(x, z) switch { > .6 => 5, < .32 => 3, _ => 4 }]);
    }

    /// <summary>Calm squares in a thin frame.</summary>
    static Sprite Rug(Ramp r, Ramp thread) => Tile.Flat((x, z) =>
    {
        // The cast to whole units makes the lines one unit wide. Only the first column and row of
        // a square are drawn; the next square closes the frame. The dot of thread sits at 6, 6 in
        // each of them.
        int u = (int)x % 12, v = (int)z % 12;
        return u == 0 || v == 0 ? r[4] : u is 6 && v is 6 ? thread[4] : r[3];
    });

    /// <summary>Dark slabs, some of them a little lighter.</summary>
    static Sprite Night(Ramp r) => Tile.Flat((x, z) => x % 12 < 1 || z % 12 < 1 ? r[1] : r[((int)x / 12 + (int)z / 12) % 2 == 0 ? 2 : 3]);

    static Sprite Straw(int seed)
    {
        var heap = Tile.Mottle(seed, 3, 5);
        // Values from .3 to .66 keep the middle shade, so that light and dark stalks stay the
        // exception.
        return Tile.Flat((x, z) => Hue.Straw[heap(x, z) switch { > .66 => 5, < .3 => 3, _ => 4 }]);
    }
}
