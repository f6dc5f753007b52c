/*
 * Ties the numbers of the map's table to the methods that build the things. The entries hold
 * functions, so loading the class builds no model; a caller picks a frame, calls it and draws the
 * result, as Boards.Things does with frame 0 of each entry in both tables. Of writes a plain entry
 * and Corner one for a pallet, while Cave and Bridge build models for several rows. The two tables
 * share one range of numbers, so a new entry needs a number that neither of them uses.
 */
namespace painter.world;

/// <summary>Which thing stands for which row of the map's table: the numbers are those of the rows.</summary>
static class Catalogue
{
    /// <summary>A thing that is painted from all four sides; the frames after the first show it in use.</summary>
    public sealed record Thing(int Id, string Name, params Func<Model>[] Frames);

    /// <summary>
    /// Keeps the tables short. Pass at least one frame: Boards.Things calls Frames[0] without
    /// looking at the length. Frames are numbered by their position, so a picture of the thing in
    /// use goes after the one at rest.
    /// </summary>
    static Thing Of(int id, string name, params Func<Model>[] frames) => new(id, name, frames);

    /// <summary>A pallet for one kind of material. The frame with the material's number shows some of it; the frames before show the empty pallet.</summary>
    static Thing Corner(int id, string name, int material, Ramp trim, bool isSquare = false) =>
        Of(id, name, [.. Enumerable.Repeat(() => Furniture.Corner(trim), material), () => Furniture.FullCorner(trim, isSquare)]);

    /// <summary>
    /// Takes no step, unlike the methods of the same name in Buildings and Bedroom; entries that
    /// want another shade call Skins.Plain themselves, as the masters' hut does.
    /// </summary>
    static Skin Flat(Ramp r) => Skins.Plain(r);

    /// <summary>
    /// Turns the order round: the table gives ground, rock and seed, while Buildings.Cave wants the
    /// seed first and the stone before the ground. Both colours are ramps, so the compiler won't
    /// notice a swap. Row 44, for instance, is earth-coloured rock on turf, with moss in the colour
    /// of grass. The ore stays null here, so these caves are bare; the two mines, rows 85 and 86,
    /// call Buildings.Cave directly to pass one.
    /// </summary>
    static Model Cave(Ramp ground, Ramp rock, int seed) => Buildings.Cave(seed, rock, ground);

    /// <summary>
    /// What stands outdoors. The underscore keeps the field apart from the class Buildings: without
    /// it, Buildings.Cave in the entries would look for Cave on this array. A method without
    /// parameters goes in by name, one that needs arguments inside a lambda, which also puts off
    /// the work until the frame is asked for. Rows 83, 84, 176 and 177 have a second frame, and its
    /// position counts: for the stalls, frame 0 has away: false and frame 1 away: true. The numbers
    /// have gaps, so find an entry by its Id and never by its place in the array.
    /// </summary>
    public static readonly Thing[] Buildings_ =
    [
        Of(28, "pier", Harbour.Pier),
        Of(29, "plank bridge", () => Bridge(false)), Of(30, "log bridge", () => Bridge(true)),
        Of(44, "cave", () => Cave(Hue.Turf, Hue.Earth, 1)), Of(45, "grass cave", () => Cave(Hue.Grass, Hue.Stone, 2)),
        Of(46, "sand cave", () => Cave(Hue.Sand, Hue.Sand, 3)), Of(47, "rock cave", () => Cave(Hue.Stone, Hue.Stone, 4)),
        Of(48, "cinder cave", () => Cave(Hue.Ash, Hue.Ash, 5)), Of(49, "snow cave", () => Cave(Hue.Snow, Hue.Snow, 6)),
        Of(50, "swamp cave", () => Cave(Hue.Swamp, Hue.Swamp, 7)),
        Of(51, "stage", Huts.Stage), Of(52, "stairs", Huts.Stairs), Of(53, "back room", Huts.BackRoom),
        Of(58, "air depot", Huts.AirDepot), Of(59, "town hall", () => Huts.TownHall()),
        Of(71, "penny box", () => Stands.CoinBox(Hue.Orange)), Of(72, "bit box", () => Stands.CoinBox(Hue.Cloud)),
        Of(73, "crown box", () => Stands.CoinBox(Hue.Yellow)),
        Of(78, "trough", Stands.Trough), Of(79, "signpost", Props.Signboard), Of(80, "lamp", Props.Lamp), Of(81, "spring", () => Stands.Spring(Hue.Stone)),
        Of(82, "lookout", Buildings.Tower),
        Of(83, "cart park", () => Huts.CartPark(false), () => Huts.CartPark(true)),
        Of(84, "pony stall", () => Huts.Stall(away: false, Hue.Red, Hue.Earth), () => Huts.Stall(away: true, Hue.Red, Hue.Earth)),
        Of(85, "iron mine", () => Buildings.Cave(11, Hue.Stone, Hue.Turf, Hue.Orange)),
        Of(86, "moon mine", () => Buildings.Cave(15, Hue.Purple, Hue.Turf, Hue.Foam)),
        Of(87, "pep pump", () => Stands.Pump(Hue.Red, Hue.Teal)), Of(88, "thinking shed", Huts.ThinkingShed), Of(89, "chest bench", Stands.ChestBench),
        Of(90, "surveyor", Huts.SurveyorsHut),
        Of(91, "curios", () => Stands.Stand(Hue.Purple, Hue.Foam, Stands.Gem)), Of(92, "trophies", () => Stands.Board(Hue.Yellow, Stands.Trophies)),
        Of(93, "errands", () => Stands.Board(Hue.Red, Stands.Papers)),
        Of(94, "smithy", () => Stands.Stand(Hue.Ink, Hue.Stone, Stands.Hammer)), Of(95, "jobs", () => Stands.Stand(Hue.Blue, Hue.Pink, Stands.Hat)),
        Of(96, "wagon", () => Stands.Stand(Hue.Orange, Hue.Stone, Stands.Cog)),
        Of(97, "changer", () => Stands.Stand(Hue.Yellow, Hue.Yellow, Stands.Coins)), Of(98, "buyer", () => Stands.Stand(Hue.Leaf, Hue.Earth, Stands.Purse)),
        Of(99, "gear swap", () => Stands.Stand(Hue.Teal, Hue.Stone, Stands.Swap)),
        Of(100, "moving", () => Stands.Stand(Hue.Straw, Hue.Straw, Stands.Box)),
        Of(101, "masters", () => Huts.Small(Hue.Cream, Hue.Red)
            .Box(6, 22, 18, 12, 8, 1, Skins.Plain(Hue.Wood, 4).With(Stands.Star, 3, 1), Skins.Plain(Hue.Wood, 4))),
        Of(102, "dozer farm", () => Huts.DozerHouse(Hue.Wood, Hue.Leaf, Huts.Paw)),
        Of(103, "dozer hut", () => Huts.DozerHouse(Hue.Blue, Hue.Purple, Huts.Shield)),
        Of(104, "stitching", () => Huts.DozerHouse(Hue.Pink, Hue.Teal, Huts.Spool)),
        Of(105, "dozer shop", () => Huts.DozerHouse(Hue.Straw, Hue.Red, Huts.Heart)),
        Of(106, "slots", () => Stands.Stand(Hue.Red, Hue.Yellow, Stands.Seven)), Of(107, "wild guide", Huts.WildGuide),
        Of(108, "expedition", Huts.ExpeditionHut), Of(109, "whistle", Stands.Whistle),
        Of(110, "finders", Huts.FindersHall), Of(111, "bug log", Stands.BugLog), Of(112, "fishing", Stands.FishingSpot), Of(113, "day-care", Huts.DayCare),
        Of(114, "date bench", Stands.DateBench),
        Of(148, "flowers", () => Props.Flowers(Hue.Pink, Hue.Yellow)), Of(149, "bench", Ornaments.Bench), Of(150, "fountain", Ornaments.Fountain),
        Of(151, "scarecrow", Ornaments.Scarecrow), Of(152, "bell post", Ornaments.BellPost),
        Of(153, "sheep", () => Ornaments.Sheep(Hue.Cloud, Hue.Stone, Hue.Stone)), Of(154, "vane", Ornaments.Vane), Of(155, "big clock", Ornaments.BigClock),
        Of(156, "moon lantern", Ornaments.MoonLantern), Of(157, "topiary", Ornaments.Topiary),
        Of(158, "tea stall", () => Stands.Stand(Hue.Pink, Hue.Cream, PixelMap.Read("b:blue3 c:cloud5 s:cloud3", "..s.s.\n.s.s..\nccccc.\ncccccc\n.ccc.."))),
        Of(159, "swing", Ornaments.Swing), Of(160, "wall course", Ornaments.WallCourse), Of(161, "mirror", Ornaments.Mirror),
        Of(162, "golden sheep", () => Ornaments.Sheep(Hue.Yellow, Hue.Orange, Hue.Cream)), Of(163, "old bath", () => Stands.Spring(Hue.Cream)),
        Of(164, "well", Props.Well), Of(165, "moon dial", Ornaments.MoonDial), Of(166, "wishing pump", () => Stands.Pump(Hue.Yellow, Hue.Pink)),
        Of(174, "herbs", Stands.HerbPatch), Of(175, "odds and ends", Stands.OddsAndEnds),
        Of(176, "reindeer stall", () => Huts.Stall(away: false, Hue.Leaf, Hue.Wood, antlers: true),
            () => Huts.Stall(away: true, Hue.Leaf, Hue.Wood, antlers: true)),
        Of(177, "kite roost", () => Huts.KiteRoost(false), () => Huts.KiteRoost(true)), Of(178, "arena", Huts.Arena),
        Of(179, "records", () => Stands.Board(Hue.Blue, Stands.Records)), Of(180, "notices", Stands.NoticePillar),
        Of(181, "friends", () => Huts.Small(Hue.Pink, Hue.Blue).Box(7, 2, 19, 2, 9, 2, Flat(Hue.Wood))
            .Box(4, 10, 20, 8, 7, 1, Flat(Hue.Cream).With(Huts.Heart, 1, 1), Flat(Hue.Wood))),
            Of(182, "trials", () => Stands.Stand(Hue.Blue, Hue.Leaf, Stands.Question)),
        // A Warm Spring can become a hot spring, which keeps its animation: both have the same shape.
        Of(184, "hot spring", () => Stands.Spring(Hue.Orange)),
        Of(185, "clock tower", Ornaments.TowerFoot), Of(186, "clock face", Ornaments.TowerClock),
        Of(187, "soup cauldron", Delights.SoupCauldron), Of(188, "riddle cat", Delights.RiddleCat), Of(189, "ribbon pole", Delights.RibbonPole),
        Of(190, "bandstand", Delights.Bandstand), Of(191, "running wheel", Delights.RunningWheel), Of(192, "lucky arch", Delights.LuckyArch),
        Of(193, "snow knight", Delights.SnowKnight), Of(194, "tulip mill", Delights.TulipMill), Of(195, "fog lily", Delights.FogLily),
        Of(196, "bubbles", Delights.BubbleMaker), Of(197, "big yarn", Delights.BigYarn), Of(198, "hollow oak", Delights.HollowOak),
        Of(214, "pet cloud", Wonders.PetCloud), Of(215, "sitting moon", Wonders.SittingMoon), Of(216, "too much cake", Wonders.TooMuchCake),
        Of(217, "sock theatre", Wonders.SockTheatre), Of(218, "house slipper", Bedroom.HouseSlipper), Of(219, "clock asleep", Bedroom.ClockInBed),
        Of(245, "balloons", Bedroom.BalloonBed), Of(247, "pillow fort", Bedroom.PillowFort), Of(248, "moth ball", Wonders.MothBall),
        Of(249, "letter tree", Wonders.LetterTree), Of(250, "umbrella", Pastimes.DuellingUmbrella), Of(251, "bean sock", Pastimes.BeanSock),
        Of(252, "coach stop", Pastimes.CoachStop), Of(253, "sheep chess", Pastimes.SheepChess), Of(254, "teapot", Pastimes.BigTeapot),
        Of(255, "kettle organ", Pastimes.KettleOrgan), Of(256, "snow globe", Pastimes.SnowGlobe), Of(257, "lantern willow", Pastimes.LanternWillow),
    ];

    /// <summary>
    /// What stands indoors, with an underscore for the same reason as above: the entries call
    /// methods of the class Furniture. The rows aren't quite in order (242 comes after 244), which
    /// does no harm as long as entries are found by Id. The third argument of Corner is the
    /// material's number and decides how many frames there are: grass, with 1, has an empty pallet
    /// and then a full one, while moon, with 5, has five empty frames and the full one at index 5.
    /// So a caller can use the material's number as the frame. The cradle has two frames,
    /// Cradle(false) and Cradle(true).
    /// </summary>
    public static readonly Thing[] Furniture_ =
    [
        Of(19, "carpet", () => Furniture.Carpet(Hue.Red, Hue.Yellow)), Of(115, "bed", () => Furniture.Bed(Hue.Red)),
        Of(116, "guest bed", () => Furniture.Bed(Hue.Teal)), Of(117, "inn bed", () => Furniture.Bed(Hue.Purple)),
        Of(118, "till", Furniture.Counter), Of(119, "honest till", Furniture.HonestTill), Of(120, "forge", Furniture.Forge),
        Of(121, "workbench", Furniture.Workbench), Of(122, "sewing", Furniture.SewingTable), Of(123, "kitchen", Furniture.Kitchen),
        Of(124, "lectern", Furniture.Lectern), Of(125, "throne", Furniture.Throne), Of(126, "shelf", () => Furniture.Shelf(Hue.Red, Hue.Yellow, Hue.Blue)),
        Of(127, "bug case", () => Furniture.Case(Hue.Wood, Hue.Leaf)), Of(128, "fish tank", () => Furniture.Case(Hue.Stone, Hue.Sea, water: true)),
        Of(129, "animals", Furniture.AnimalStand), Of(130, "art stand", Furniture.ArtStand),
        Corner(131, "grass", 1, Hue.Leaf, isSquare: true), Corner(132, "wood", 2, Hue.Earth, isSquare: true), Corner(133, "food", 3, Hue.Red),
        Corner(134, "iron", 4, Hue.Stone), Corner(135, "moon", 5, Hue.Purple),
        Of(136, "study", Furniture.StudyDesk), Of(137, "survey", Furniture.SurveyTable), Of(138, "chests", Furniture.ChestTable),
        Of(139, "dozer corner", Furniture.DozerCorner), Of(140, "egg basket", () => Furniture.Basket(Hue.Cloud)),
        Of(141, "cradle", () => Furniture.Cradle(false), () => Furniture.Cradle(true)), Of(142, "stove", Furniture.Stove), Of(143, "dummy", Furniture.Dummy),
        Of(144, "bookcase", Furniture.Bookcase), Of(145, "weights", Furniture.Weights),
        Of(146, "armchair", () => Furniture.Armchair(Hue.Leaf)), Of(147, "easel", Furniture.Easel), Of(183, "friend's bed", () => Furniture.Bed(Hue.Leaf)),
        Of(220, "crown stand", Furniture.CrownStand), Of(221, "tea table", Furniture.TeaTable), Of(222, "seeds", Furniture.SeedCrates),
        Of(223, "tools", Furniture.ToolRack), Of(224, "boots", Furniture.BootRack), Of(225, "scales", Furniture.Scales), Of(226, "globe", Furniture.Globe),
        Of(227, "dress form", Furniture.DressForm), Of(228, "anvil", Furniture.Anvil), Of(229, "herbs", Furniture.HerbRack),
        Of(230, "swords", Furniture.SwordRack), Of(231, "crystal ball", Furniture.CrystalBall), Of(232, "target", Furniture.Target),
        Of(233, "drum", Furniture.JugglersDrum), Of(234, "flower table", Furniture.FlowerTable), Of(235, "star glass", Furniture.StarGlass),
        Of(236, "wheel", Furniture.ShipsWheel), Of(237, "music box", Furniture.MusicBox),
        Of(238, "pearl", Furniture.PearlShell), Of(239, "hearth", Furniture.Hearth), Of(240, "ice swan", Furniture.IceSwan),
        Of(241, "rocking sheep", Furniture.RockingSheep), Of(243, "cloud seat", Furniture.CloudSeat), Of(244, "gold heap", Furniture.GoldHeap),
        Of(242, "wedding bell", Furniture.WeddingBell), Of(246, "nest", Furniture.Nest),
    ];

    /// <summary>Planks or logs from rim to rim of a cell, a little above the water; bridges in neighbouring cells join without a gap.</summary>
    static Model Bridge(bool logs)
    {
        // Both kinds of bridge fill the cell from z = 0 to 24, so Joined is set before they part
        // ways. No Ground is given, unlike for the buildings on land.
        var m = new Model(1, 1) { Joined = true };
        // The planks are a single slab over the whole cell, from y = 3 to 5. The boards are only
        // painted on its top; the sides are plain and darker.
        if (!logs) return m.Box(0, 3, 0, 24, 2, 24, Skins.Plain(Hue.Wood, 2), Skins.Boards(Hue.Wood, 4));
        // Four separate logs, one every 6 units and 5.4 wide, which leaves a gap of .6 between
        // them; the last ends at 18 + 5.4 = 23.4. They lie lower than the planks, from y = 0 to 3.
        // On top, the columns s = 0 and s = 5 are dark, which makes each log look round, and every
        // ninth row from t = 3 is a little darker than the rest. A new width needs a new number
        // for the far edge, or the dark line leaves the rim.
        for (int i = 0; i < 4; i++) m.Box(i * 6, 0, 0, 5.4, 3, 24, Skins.Plain(Hue.Straw), (s, t) => Hue.Wood[s is 0 or 5 ? 2 : t % 9 == 3 ? 3 : 4]);
        return m;
    }
}
