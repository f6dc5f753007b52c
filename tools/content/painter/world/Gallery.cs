/*
 * Lists the map's works as a set name, a number and a delayed painter, so walking through All
 * paints nothing by itself. The helper methods yield pictures, many of them rows of equal cells,
 * and animations that cut those rows by cell. A Strip joins the two: it paints its cells once, on
 * first use, and gives both the sheet and the keys into it. The order in which cells are painted
 * must therefore match the order in which Play or Door counts them. FlatGround and WildGround also
 * supply the chips table.
 */
namespace painter.world;

/// <summary>
/// The pictures of the map. They have the numbers that the rows of the tables give them; the list stands with the tables
/// (<c>content/tables/README.md</c>).
/// </summary>
static partial class Gallery
{
    /// <summary>
    /// A picture's number is one of these bases plus an id or index. Several animations name their
    /// sheet by a literal that repeats such a sum, as "124" for FirstGround + 74 or "30" for
    /// FirstWall, so both must change together.
    /// </summary>
    const int FirstBuilding = 100, FirstGround = 50, FirstTerrain = 200, FirstPlant = 47, FirstWall = 30, FirstDoor = 60, FirstMaterial = 100, FirstChest = 150,
        FirstRoof = 390;

    /// <summary>
    /// Buildings add 100 for the picture but not for the animation; 114 has picture 214 and
    /// animation 7. Furniture keeps its id for the picture and takes the remainder by 200 for the
    /// animation, so 205 would give 5.
    /// </summary>
    public static IEnumerable<Work> All =>
    [
        .. Catalogue.Buildings_.SelectMany(t => Turning("building", FirstBuilding + t.Id, t.Id == 114 ? 7 : t.Id, t)), .. Harbours(), .. Halls(), .. Signs(),
        .. Catalogue.Furniture_.SelectMany(t => Turning("furniture", t.Id, t.Id % 200, t)),
        .. Grounds(), .. Plants.All.SelectMany(Plant), .. Walls(), .. Materials(),
    ];

    static Work Picture(string set, int id, Func<Canvas> paint) => new(set, $"{id}") { Picture = () => paint().ToPng() };

    /// <summary>Cells of one size side by side, each a layer of the animation or a frame of it.</summary>
    sealed class Strip(Func<IReadOnlyList<Sprite>> paint)
    {
        /// <summary>
        /// A thing's picture and its animation share this value, so the cells are painted once and
        /// the keys have the size and offset that the sheet really has.
        /// </summary>
        readonly Lazy<(Canvas Art, int W, int H, int X, int Y)> done = new(() => Sheet.Strip(paint()));

        public Canvas Art => done.Value.Art;

        /// <summary>An empty cell.</summary>
        public Sprite Frame => new(new Canvas(done.Value.W, done.Value.H), done.Value.X, done.Value.Y);

        /// <summary>
        /// The last value is the cell's left edge in the sheet: cell 3 of cells 48 wide starts at
        /// 144.
        /// </summary>
        public Key? Cut(string picture, int cell) => new Key(0, picture, done.Value.X, done.Value.Y, done.Value.W, done.Value.H, cell * done.Value.W);

        /// <summary>
        /// An animation in layers. In the picture the first frame's cells come first, one for each layer, then the second frame's, and so on.
        /// </summary>
        public Animation Play(string picture, int layers, int frames, int each = 1)
        {
            var play = new Animation(frames * each);
            // Integer division holds a cell for "each" frames, and the product skips whole frames
            // of cells. With 20 layers and each = 10, layer 3 at f = 25 takes cell 3 + 2 * 20 =
            // 43.
            for (int layer = 0; layer < layers; layer++) play.Add([.. Enumerable.Range(0, frames * each).Select(f => Cut(picture, layer + f / each * layers))]);
            return play;
        }
    }

    /// <summary>
    /// A thing from its four sides, each in a layer of its own, the front first. Beds have only two views, as sleepers have only two facings. A bed's picture
    /// also holds the blanket.
    /// </summary>
    static IEnumerable<Work> Turning(string set, int picture, int animation, Catalogue.Thing thing)
    {
        // The end of the name decides both the blanket and the facings, which are 2, 1, 2, 1 for
        // beds.
        bool isBed = thing.Name.EndsWith("bed");
        // The lookout's ladder is at its back, so people stand there and not at the front.
        int front = thing.Name == "lookout" ? 0 : 2;
        // All four layers of one frame come before the next frame, as Play counts them. With front
        // = 2 the layers 0 to 3 show the sides 2, 3, 0, 1, because + binds tighter than & in
        // Facing.
        var strip = new Strip(() => [.. thing.Frames.SelectMany(frame => Enumerable.Range(0, 4).Select(layer => frame().Draw(Facing(layer))))]);
        // Only the picture gets the blanket. The animation's keys come from the bare strip and
        // still fit, because Covered leaves the bed in the top left corner.
        yield return Picture(set, picture, () => isBed ? Covered(strip.Art, thing.Id) : strip.Art);
        yield return new(set, $"{animation}") { Animation = () => strip.Play($"{picture}", 4, thing.Frames.Length) };

        // Piers and harbours can't be turned, so a pier always shows the side that leads away from its harbour. The town hall has its door where people bring
        // things.
        int Facing(int layer) => thing.Name switch
        {
            "pier" => 2,
            "town hall" => layer < 2 ? 1 : 2,
            _ => isBed ? 2 - layer % 2 : layer + front & 3,
        };
    }

    static Canvas Covered(Canvas bed, int id)
    {
        // Works on the whole sheet, not on one cell. The result is as wide as the blanket's
        // picture and as high as the higher of the two, and the blanket is drawn second, over the
        // bed.
        var cover = people.Others.Blanket(id switch { 116 => Hue.Teal, 117 => Hue.Purple, 183 => Hue.Leaf, _ => Hue.Red });
        return new Canvas(cover.W, Math.Max(bed.H, cover.H)).Draw(bed, 0, 0).Draw(cover, 0, 0);
    }

    /// <summary>Each further town has a roof of its own.</summary>
    static IEnumerable<Work> Halls()
    {
        (Ramp Roof, Ramp Flag)[] towns = [(Hue.Red, Hue.Teal), (Hue.Teal, Hue.Pink), (Hue.Purple, Hue.Yellow), (Hue.Yellow, Hue.Purple), (Hue.Pink, Hue.Leaf),
            (Hue.Leaf, Hue.Orange),
            (Hue.Ink, Hue.Yellow), (Hue.Orange, Hue.Purple)];
        for (int i = 0; i < towns.Length; i++)
        {
            var (roof, flag) = towns[i];
            // Pictures 390 to 397. The facings 1, 1, 2, 2 are those that Turning gives the town
            // hall, so the cells stand in the same order.
            yield return Picture("building", FirstRoof + i,
                () => new Strip(() => [.. Enumerable.Range(0, 4).Select(layer => Huts.TownHall(roof, flag).Draw(layer < 2 ? 1 : 2))]).Art);
        }
    }

    /// <summary>Flags that mark where people are to go, and the board for the ranking.</summary>
    static IEnumerable<Work> Signs()
    {
        foreach (var (id, cloth) in ((int, Ramp)[])[(6, Hue.Blue), (59, Hue.Red)])
        {
            var flag = new Strip(() => [.. Enumerable.Range(0, 8).Select(step => new Sprite(Ornaments.Flag(cloth, step), -4, -39))]);
            yield return Picture("building", id, () => flag.Art);
            // One layer of eight steps, each held for four frames, 32 in all. Only flag 6 makes an
            // animation; the sheet of 59 has the same layout.
            if (id == 6) yield return new("building", "2") { Animation = () => flag.Play("6", 1, 8, 4) };
        }
        yield return Picture("building", 69, Ornaments.RankingBoard);
    }

    /// <summary>The four blocks of a harbour. Each has one picture for all four facings.</summary>
    static IEnumerable<Work> Harbours()
    {
        for (int i = 0; i < 4; i++)
        {
            // Copies for the closures, which may run after the loop has moved on and i has another
            // value.
            int part = i, id = 54 + i;
            var strip = new Strip(() => [Harbour.Part(part)]);
            yield return Picture("building", FirstBuilding + id, () => strip.Art);
            yield return new("building", $"{id}")
            {
                Animation = () =>
                {
                    // The strip has a single cell, so all four layers cut cell 0.
                    var a = new Animation(1); for (int f = 0; f < 4; f++)
                        a.Add([strip.Cut($"{FirstBuilding + id}", 0)]); return a;
                }
            };
        }
    }

    // ---- ground ----

    const int Flat = 0, Water = 1, Edges = 2, Wild = 3, Fields = 4, Site = 5, Scorch = 6, Fog = 7, Pasture = 8;

    static IEnumerable<Work> Grounds()
    {
        foreach (var (id, paint) in FlatGround()) yield return Picture("chip", id, () => paint().Art);
        foreach (var (id, paint) in WildGround()) yield return Picture("chip", id, () => paint().Art);
        for (int depth = 1; depth <= 4; depth++)
        {
            int d = depth;
            yield return Picture("chip", 30 + d, () => WaterStrip(d).Art);
        }
        // No strip measures this picture, so its cell is written out and must stay equal to the 48
        // × 24 tile that is painted for 50.
        yield return new("chip", $"{Flat}") { Animation = () => One("50", -24, -12, 48, 24) };
        // This strip is equal to the one behind picture 31 and is used here for its cell size.
        // Each water frame is held for ten.
        yield return new("chip", $"{Water}") { Animation = () => WaterStrip(1).Play("31", 1, painter.world.Water.Frames, 10) };
        // The 20 layers of a frame come before the next frame, as Play expects. This sheet has no
        // picture number: the work carries it in Sheet, and the keys name Animation.Sheet.
        var edges = new Strip(() => [.. Enumerable.Range(0, painter.world.Water.Frames)
            .SelectMany(f => Enumerable.Range(0, 20).Select(layer => painter.world.Water.Edge(layer, f)))]);
        yield return new("chip", $"{Edges}")
        {
            Animation = () => edges.Play(Animation.Sheet, 20, painter.world.Water.Frames, 10),
            Sheet = () => edges.Art.ToPng()
        };
        // Picture 82 is 36 high, since Ground.Room adds 12 pixels above the 24 of the diamond;
        // hence the cell starts at -24 and not at -12.
        yield return new("chip", $"{Wild}") { Animation = () => One("82", -24, -24, 48, 36) };
        foreach (var (id, plant) in ((int, string)[])[(74, "wheat"), (75, "cabbage"), (76, "pumpkin")])
        {
            var crop = new Strip(() => [.. Enumerable.Range(0, 4).Select(stage => painter.world.Fields.Crop(plant, stage))]);
            yield return Picture("chip", FirstGround + id, () => crop.Art);
            // Numbers 270 to 272 are wheat, 273 to 275 cabbage and 276 to 278 pumpkin. Each holds
            // the whole strip of four stages.
            for (int stage = 0; stage < 3; stage++) yield return Picture("chip", FirstTerrain + 70 + (id - 74) * 3 + stage, () => crop.Art);
            if (id == 74) yield return new("chip", $"{Fields}") { Animation = () => crop.Play("124", 1, 4) };
        }
        // A row holds the animation number, the picture number, the count of frames and the
        // painter of one frame. Scorch paints ash where the distance from the centre, |x - 12| +
        // |z - 12|, plus eight times the noise is under 16: with noise .5 the patch reaches to 12.
        // The seed changes with the frame, and so does the rim.
        foreach (var (animation, picture, frames, paint) in ((int, int, int, Func<int, Sprite>)[])
            [(Site, 60, 4, Works.Site),
                (Scorch, 59, 3, i => Tile.Flat((x, z) => Noise.Soft(x / 5, z / 5, 9, 40 + i) is var n && Math.Abs(x - 12) + Math.Abs(z - 12) + n * 8 < 16
                    ? Hue.Ash[n > .5 ? 2 : 3] : Hue.Turf[3])), (Fog, 58, 2 * Sky.Kinds, i => Sky.Cloud(i))])
        {
            var strip = new Strip(() => [.. Enumerable.Range(0, frames).Select(paint)]);
            yield return Picture("chip", picture, () => strip.Art);
            yield return new("chip", $"{animation}") { Animation = () => strip.Play($"{picture}", 1, frames) };
        }
        var pasture = new Strip(() => [Meadow()]);
        yield return Picture("chip", FirstGround + 77, () => pasture.Art);
        yield return new("chip", $"{Pasture}") { Animation = () => pasture.Play("127", 1, 1) };
    }

    static Animation One(string picture, int x, int y, int w, int h) => new Animation(1).Add([new Key(0, picture, x, y, w, h)]);

    static Strip WaterStrip(int depth) => new(() => [.. Enumerable.Range(0, painter.world.Water.Frames).Select(f => painter.world.Water.Deep(depth, f))]);

    /// <summary>
    /// This is Ground.Grass at stage 1, not Ground.Meadow: turf shows where the mottle is under
    /// .25, and Strew gets 11 - 3 = 8 for the tufts.
    /// </summary>
    static Sprite Meadow() => Ground.Grass(3, 1);

    /// <summary>Roads, floors, plots and the ground of towns: 48 × 24.</summary>
    static IEnumerable<(int Id, Func<Sprite> Paint)> FlatGround()
    {
        // An id may occur only once in FlatGround and WildGround together, since the chips table
        // puts both into one dictionary and a duplicate would throw. Seed 5 is the one here that
        // makes Ground.Meadow add flowers, so 55 and 205 have them.
        foreach (var (id, seed) in ((int,
            int)[])[(50, 1), (55, 5), (56, 2), (204, 1), (205, 5), (206, 2), (9, 3), (62, 4), (57, 6)]) yield return (id, () => Ground.Meadow(seed));
        yield return (63, () => Ground.Soil(2));
        yield return (64, () => Pegs(Ground.Soil(4)));
        yield return (65, () => Over(Ground.Meadow(3), House.Step()));
        yield return (66, () => Paving.Boards(Hue.Wood));
        yield return (67, () => Paving.Slabs(Hue.Cream, 12, Hue.Teal));
        yield return (68, () => Paving.Slabs(Hue.Cloud, 6, Hue.Pink));
        foreach (var home in Homes.New) yield return (home.FloorPicture, home.Floor);
        yield return (70, () => Paving.Slabs(Hue.Cream));
        yield return (71, () => Ground.Meadow(7));
        yield return (72, () => Ground.Soil(5));
        yield return (73, () => Paving.Dirt(2));
        yield return (75, () => Paving.Dirt(1));
        yield return (76, () => Paving.Cobble(Hue.Stone, 4, 1, 5, 8));
        yield return (77, () => Paving.Cobble(Hue.Sand));
        Ramp[] soils = [Hue.Snow, Hue.Sand, Hue.Ash, Hue.Stone, Hue.Swamp, Hue.Grass];
        for (int i = 0; i < soils.Length; i++)
        {
            Ramp soil = soils[i];
            // Each soil has two numbers for the same fringe: Snow has 88 and 237, Grass 93 and
            // 242.
            foreach (int id in (int[])[88 + i, 237 + i]) yield return (id, () => Ground.Fringe(soil));
        }
        Ramp[] stores = [Hue.Straw, Hue.Cream, Hue.Leaf, Hue.Wood, Hue.Red, Hue.Stone, Hue.Purple, Hue.Teal, Hue.Yellow, Hue.Straw, Hue.Pink];
        for (int i = 0; i < stores.Length; i++)
        {
            Ramp rim = stores[i];
            // From the rim inward come two units of the store's colour, one of dark wood, then
            // boards with a darker line at each multiple of 5. With z = 12, x = 1 is rim, 2.5 dark
            // wood, 10 a line and 11 a board.
            yield return (110 + i, () => Tile.Flat((x, z) => x is < 2 or > 22 || z is < 2 or > 22 ? rim[3] : x is < 3 or > 21 || z is < 3 or > 21 ? Hue.Wood[2]
                : Hue.Wood[(int)x % 5 == 0 ? 3 : 4]));
        }
        yield return (36, () => Tile.Flat((x, z) => x is < 2 or > 22 || z is < 2 or > 22 ? Hue.Yellow[5] : Hue.Yellow[4]));
        yield return (40, () => Tile.Flat((_, _) => default).Strew(3, 2, 6, PixelMap.Set("g:swamp4 s:stone4 S:stone2", ".ss.\nssSS\n\ng.g\n.g.\n.g.")));
    }

    /// <summary>Land to gather from: five pictures of each kind, of which the first two are barer. Then wasteland.</summary>
    static IEnumerable<(int Id, Func<Sprite> Paint)> WildGround()
    {
        (int First, int Chip, Func<int, int, Sprite> Paint)[] kinds =
            [(207, 82, Ground.Grass), (212, 83, Ground.Sand), (217, 84, Ground.Rock), (222, 87, Ground.Volcano), (227, 85, Ground.Snow),
                (232, 86, Ground.Swamp)];
        foreach (var (first, chip, paint) in kinds)
        {
            // The picture that stands for the whole kind, painted like the fourth of its five:
            // grass 82 equals 210.
            yield return (chip, () => paint(3, 0));
            for (int i = 0; i < 5; i++)
            {
                int depth = i;
                // Depth 0 to 4 gives the stages 2, 1, 0, 0, 0 and is also the seed. Grass is
                // barest in 207 and full from 209 on.
                yield return (first + i, () => paint(depth, Math.Max(0, 2 - depth)));
            }
        }
        for (int i = 0; i < 4; i++)
        {
            int worn = i;
            yield return (243 + i, () => Worn(worn));
        }
    }

    /// <summary>Wasteland: from a last bit of green to cracked earth.</summary>
    static Sprite Worn(int stage)
    {
        // One mottle serves three patterns: its middle band makes the cracks, its high values the
        // green, and with swapped axes it shades the earth.
        var crack = Tile.Mottle(7, 4, 5);
        // Cracks reach .02 * stage to either side of .5, so stage 0 has none and stage 3 spans .44
        // to .56. Green needs more than .62 at stage 0 and .74 at stage 1, and is gone after that.
        // Integer division gives the earth the steps 5 and 4 at stages 0 and 1, 4 alone at stage
        // 2, and 4 and 3 at stage 3.
        return Tile.Flat((x, z) => Math.Abs(crack(x, z) - .5) < .02 * stage ? Hue.Earth[2] : stage < 2 && crack(x, z) > .62 + .12 * stage ? Hue.Turf[3]
            : Hue.Earth[crack(z, x) > .6 ? 5 - stage / 2 : 4 - stage / 3], 12);
    }

    /// <summary>
    /// The difference of the offsets is the place inside the lower picture: X = -10 over X = -24 is
    /// drawn at column 14. The result keeps the lower sprite's offset.
    /// </summary>
    static Sprite Over(Sprite below, Sprite above) => below with { Art = below.Art.Draw(above.Art, above.X - below.X, above.Y - below.Y) };

    static Sprite Pegs(Sprite tile)
    {
        // The points lie just inside the corners of a 48 × 24 diamond. Each peg is 2 wide and 3
        // high with a red top row. They are drawn into the given tile itself, so the caller must
        // pass a freshly painted one.
        foreach (var (x, y) in ((int,
            int)[])[(24, 2), (5, 11), (43, 11), (24, 20)]) tile.Art.Rect(x - 1, y, 2, 3, Hue.Wood[4]).Rect(x - 1, y, 2, 1, Hue.Red[4]);
        return tile;
    }

    static IEnumerable<Work> Plant((int Id, string Name, Func<Sprite> Paint) plant)
    {
        var strip = new Strip(() => [plant.Paint()]);
        yield return Picture("nature", plant.Id, () => strip.Art);
        // Animations count from 0 where pictures count from 47.
        yield return new("nature", $"{plant.Id - FirstPlant}") { Animation = () => strip.Play($"{plant.Id}", 1, 1) };
    }

    // ---- walls ----

    static IEnumerable<Work> Walls()
    {
        House.Style[] styles = [House.Plaster, House.Blue, Homes.Royal];
        for (int i = 0; i < styles.Length; i++)
        {
            var style = styles[i];
            var strip = new Strip(() => [.. Enumerable.Range(0, 4).Select(side => House.Wall(style, side))]);
            yield return Picture("wall", FirstWall + i, () => strip.Art);
            // The four sides are four layers of a single frame, cut from picture 30. The other
            // styles add only pictures, with their sides in the same order.
            if (i == 0) yield return new("wall", "0") { Animation = () => strip.Play("30", 4, 1) };
        }
        foreach (var home in Homes.New)
            yield return Picture("wall", home.WallPicture, () => new Strip(() => [.. Enumerable.Range(0, 4).Select(side => House.Wall(home.Walls, side))]).Art);
        var rail = new Strip(() => [.. Enumerable.Range(0, 4).Select(Rail)]);
        yield return Picture("wall", FirstWall + 8, () => rail.Art);
        yield return new("wall", "1") { Animation = () => rail.Play("38", 4, 1) };

        foreach (var (id, kind) in ((int, House.Fence)[])[(33, House.Fence.Picket), (25, House.Fence.Border), .. Homes.Fences])
        {
            // Framed gives the pieces of each kind the same 72 × 44 cell, so keys measured on
            // fence 33 also fit the sheets of the other fences.
            var fence = new Strip(() => [.. Enumerable.Range(0, 5).Select(side => House.FencePiece(kind, side)).Select(Framed)]);
            yield return Picture("wall", id, () => fence.Art);
            if (id == 33) yield return new("wall", "2") { Animation = () => fence.Play("33", 5, 1) };
        }

        // The cell number is the bit pattern of joined sides, 0 to 15. Animation 9 uses it as the
        // frame number, so this order must stay.
        var barrier = new Strip(() => [.. Enumerable.Range(0, 16).Select(joined => Hedge(joined))]);
        yield return Picture("wall", 35, () => barrier.Art);
        // Put into the hedge's cells, so that keys cut for picture 35 fit this sheet too.
        yield return Picture("wall", 36,
            () => new Strip(() => [.. Enumerable.Range(0, 16).Select(joined => House.Barrier(joined, Hue.Stone)).Select(s => Fit(s, Hedge(0)))]).Art);
        yield return new("wall", "9") { Animation = () => barrier.Play("35", 1, 16) };

        // Doors: four facings, two halves, shut and open, all on one sheet.
        Ramp[] paints = [Hue.Wood, Hue.Yellow, Hue.Red, Hue.Blue, Hue.Leaf, Hue.Orange, Hue.Purple, Hue.Teal, Hue.Red, Hue.Pink, Hue.Stone, Hue.Blue, Hue.Cream,
            Hue.Teal, Hue.Leaf, Hue.Blue, Hue.Straw, Hue.Purple, Hue.Yellow];
        for (int i = 0; i < paints.Length; i++)
        {
            int house = i;
            // The index picks both the paint and, through Homes.GetWalls, the walls. The 19 paints
            // give pictures 60 to 78.
            yield return Picture("wall", FirstDoor + i, () => Doors(Homes.GetWalls(house), paints[house]).Art);
        }
        foreach (var home in Homes.New) yield return Picture("wall", FirstDoor + home.Id, () => Doors(home.Walls, home.Door).Art);
        yield return Picture("wall", 34, () => Doors(House.Plaster, Hue.Wood).Art);
        // The doors are painted here only to learn their cell size. Gates repeats each gate for
        // both halves, so its 16 cells stand in the same order as those of a door.
        yield return Picture("wall", 37, () => Gates(Doors(House.Plaster, Hue.Wood).Frame).Art);
        for (int f = 0; f < 4; f++)
        {
            int facing = f;
            yield return new("wall", $"{4 + f}") { Animation = () => Door(Doors(House.Plaster, Hue.Wood), facing) };
        }
    }

    /// <summary>
    /// The last clause changes fastest, so a cell's number is facing * 4 + frame * 2 + open: facing
    /// 2, frame 1, open is cell 11. Door relies on this.
    /// </summary>
    static Strip Doors(House.Style walls, Ramp paint) =>
        new(() => [.. from facing in Enumerable.Range(0, 4) from frame in Enumerable.Range(0, 2) from open in (bool[])[false, true]
        select House.Door(walls, facing, frame, open, paint)]);

    /// <param name="door">An empty cell of a door. The cells of gates get the same size, as doors and gates share their animations.</param>
    static Strip Gates(Sprite door) =>
        new(() => [.. from facing in Enumerable.Range(0, 4) from half in Enumerable.Range(0, 2) from open in (bool[])[false, true]
        select Fit(House.Gate(facing, open), door)]);

    static Animation Door(Strip doors, int facing)
    {
        var play = new Animation(2);
        // The layers are shut and open, and the two frames are the halves. Facing 1 takes cells 4
        // and 6 for the shut layer, 5 and 7 for the open one.
        for (int open = 0; open < 2; open++) play.Add([doors.Cut("34", facing * 4 + open), doors.Cut("34", facing * 4 + 2 + open)]);
        return play;
    }

    static Sprite Rail(int side)
    {
        // Posts two units wide stand every 12 units, and rows 5 and 6 make the rail between them.
        // Elsewhere the skin gives the default ink.
        Skin rail = (s, t) => s % 12 < 2 || t is 5 or 6 ? Hue.Wood[t > 5 ? 4 : 3] : default;
        var m = new Model(1, 1) { Shadows = false, Joined = true };
        // One thin box along an edge of the 24-unit tile: side 0 at z = 0, side 1 at x = 23, side
        // 2 at z = 23, side 3 at x = 0.
        return (side switch
        {
            0 => m.Box(0, 5, 0, 24, 8, 1, rail, rail),
            1 => m.Box(23, 5, 0, 1, 8, 24, rail, rail),
            2 => m.Box(0, 5, 23, 24, 8, 1, rail, rail),
            _ => m.Box(0, 5, 0, 1, 8, 24, rail, rail)
        }).Bare().Outline();
    }

    /// <summary>
    /// The bits of joined stand for sides: 1 toward z = 0, 2 toward x = 24, 4 toward z = 24, 8
    /// toward x = 0. That is 1 &lt;&lt; side, with the sides as Rail counts them.
    /// </summary>
    static Sprite Hedge(int joined)
    {
        Model Build(int more)
        {
            var m = new Model(1, 1) { Shadows = false, Joined = true };
            // Noise is read at half coordinates, so the leaves come in blocks of 2 × 2. The "is
            // var n" test is always true and only names the value for the later comparison.
            Skin leaf = (s, t) => Hue.Leaf[Noise.At(s / 2, t / 2, 4) is var n && t < 1 ? 2 : n > .62 ? 4 : 3],
                top = (s, t) => Noise.At(s / 2, t / 2, 9) > .93 ? Hue.Pink[4] : Hue.Leaf[Noise.At(s / 2, t / 2, 6) > .6 ? 4 : 3];
            void Arm(double x, double z, double w, double d) => m.Box(x, 0, z, w, 12, d, leaf, top);
            // Only the two arms toward low x and low z grow with more. At 24 they run a full tile
            // past the rim.
            if ((joined & 1) != 0) Arm(7, -more, 10, 10 + more);
            if ((joined & 8) != 0) Arm(-more, 7, 10 + more, 10);
            if ((joined & 2) != 0) Arm(14, 7, 10, 10);
            if ((joined & 4) != 0) Arm(7, 14, 10, 10);
            return m.Box(6, 0, 6, 12, 13, 12, leaf, top);
        }
        // The picture comes from the first build; the second, with its longer arms, serves only as
        // the argument of Outline.
        var s = Build(0).Bare().Outline(Build(24).Bare());
        return Fit(s, new Sprite(new Canvas(48, 44), -24, -32));
    }

    /// <summary>Puts a picture into a cell as large as <paramref name="frame"/>, so that the same animation can show either of them.</summary>
    static Sprite Fit(Sprite s, Sprite frame) => frame with { Art = new Canvas(frame.Art.W, frame.Art.H).Draw(s.Art, s.X - frame.X, s.Y - frame.Y) };

    static Sprite Framed(Sprite s) => Fit(s, new Sprite(new Canvas(72, 44), -36, -22));

    // ---- goods ----

    static IEnumerable<Work> Materials()
    {
        for (int i = 1; i <= 9; i++)
        {
            int material = i;
            // Materials count from 1, while the array in Goods counts from 0. Even numbers 102 to
            // 118 are single pieces, odd numbers 103 to 119 heaps.
            yield return Picture("material", FirstMaterial + 2 * i, () => Goods.Piece(material));
            yield return Picture("material", FirstMaterial + 2 * i + 1, () => Goods.Heap(material));
        }
        yield return new("material", "1") { Animation = Pile };
        yield return Picture("material", 0, () => Goods.Piece(8));
        yield return Picture("material", 32, () => Goods.Piece(8));
        Ramp[] woods = [Hue.Wood, Hue.Straw, Hue.Sand, Hue.Stone, Hue.Lava, Hue.Foam, Hue.Swamp], metals = [Hue.Stone, Hue.Cloud, Hue.Yellow];
        for (int i = 0; i <= 48; i++)
        {
            // The first 21 chests cross seven woods with three metals: 20 takes woods[6] and
            // metals[2]. The later arms test only upper limits, so their order matters: 21 to 27
            // are Purple, and 48 falls through to the last.
            var (wood, metal) = i switch
            {
                < 21 => (woods[i / 3], metals[i % 3]),
                < 28 => (Hue.Purple, Hue.Yellow),
                < 35 => (Hue.Ink, Hue.Yellow),
                < 39 => (Hue.Red, Hue.Yellow),
                < 47 => (Hue.Teal, Hue.Cloud),
                47 => (Hue.Blue, Hue.Cloud),
                _ => (Hue.Orange, Hue.Yellow),
            };
            yield return Picture("material", FirstChest + i, () => Goods.Box(wood, metal));
        }
        foreach (var (id, thing) in ((int,
            string)[])[(78, "ladybird"), (79, "moon carp"), (80, "sheep at noon")]) yield return Picture("material", id, () => items.Icons.Thing(thing, 16));
        yield return new("material",
            "3")
        { Frames = () => [items.Icons.Thing("chest", 48), items.Icons.Thing("chest", 48), items.Icons.Thing("open chest", 48)] };
    }

    /// <summary>A heap of goods. The first layer shows a single piece, or the crumbs in an empty store; each other layer shows a bundle.</summary>
    static Animation Pile()
    {
        // The keys name the heap of material 1, but Goods.Heap lays out its sheet alike for each
        // material, so they fit the other heaps as well.
        var pile = new Animation(1).Add([new Key(0, "103", -8, -12, Goods.Size, Goods.Size)]);
        // The source offset repeats the layout of Goods.Heap: 16 for the first cell, then 24 for
        // each bundle. Bundle 1 stands at (-10, 0), so its key lies at (-22, -18) and reads from
        // column 40. The layers keep the order of Places.
        for (int i = 0; i < Goods.Places.Length; i++)
            pile.Add([new Key(0, "103", Goods.Places[i].X - Goods.Bundle / 2, Goods.Places[i].Y + 4 - Goods.High, Goods.Bundle, Goods.High,
                Goods.Size + i * Goods.Bundle)]);
        return pile;
    }
}
