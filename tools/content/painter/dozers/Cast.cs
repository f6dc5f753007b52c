/*
 * Holds the table of Dozers and animals and turns an entry into pictures. Each row of Cast.All
 * names a painter that builds a Toy for a pose; Dozer.Draw renders that toy from one of four
 * facings and outlines it. Stand, Wade and Sheet take their pictures from Draw, which keeps each
 * one for the next call, so they share the same canvases. An entry's size decides its cell, how
 * far it is raised in that cell and how deep it sinks in water.
 */
namespace painter.dozers;

enum Size { S, M, L, XL }

/// <summary>One Dozer or animal: its row in the Monster table and its painter.</summary>
sealed record Dozer(int Id, string Name, Size Size, Func<Pose, Toy> Paint)
{
    /// <summary>The cell of a sheet and where its upper left corner lies from the drawing point: S, M and L share one, XL has its own.</summary>
    public (int W, int H, int X, int Y) Cell => Size == Size.XL ? (144, 150, -72, -140) : (80, 68, -40, -60);

    /// <summary>How many pixels above the drawing point the Dozer's middle stands, so that its front ends near that point.</summary>
    int Back => Size switch { Size.S => 1, Size.M => 4, Size.L => 7, _ => 10 };

    /// <summary>
    /// Finished drawings by facing and pose, so Paint runs once for each pair. Nothing here drops
    /// an entry.
    /// </summary>
    readonly Dictionary<(int, int), Canvas> done = [];

    /// <param name="facing">0 upper right, 1 lower right, 2 lower left, 3 upper left</param>
    /// <param name="pose">number in <see cref="Pose.All"/></param>
    public Canvas Draw(int facing, int pose = 0)
    {
        // This is the kept canvas itself, not a copy: a caller that wants to alter it must copy it
        // first, or later Stand, Wade and Sheet calls show the change.
        if (done.TryGetValue((facing, pose), out var art)) return art;
        // The sign also turns the angle in the render call, so facing 0 is drawn at 150, 1 at 30,
        // 2 at -30 and 3 at -150.
        int side = facing < 2 ? 1 : -1;
        // The Back set on the pose is a flag for the two upper facings; the Back in the call below
        // it is this record's pixel count. For M it puts the toy at row 60 - 4 = 56 of the cell,
        // while Stand still places the cell by 60, so the toy shows 4 pixels higher.
        art = Paint(Pose.All[pose] with { Side = side, Back = facing is 0 or 3 })
            .Draw(Cell.W, Cell.H, -Cell.X, -Cell.Y - Back, side * (facing is 1 or 2 ? 30 : 150)).Outline();
        return done[(facing, pose)] = art;
    }

    public Sprite Stand(int facing = 2, int pose = 0) => new(Draw(facing, pose), Cell.X, Cell.Y);

    /// <summary>The Dozer in water: it sinks by some rows, and what is below the drawing point isn't drawn.</summary>
    public Sprite Wade(int facing = 2, int pose = 0) => new(Draw(facing, pose).Cut(0, 0, Cell.W, -Cell.Y - Sinks(Size)), Cell.X, Cell.Y + Sinks(Size));

    /// <summary>
    /// Wade uses this twice so that the cut edge falls on the drawing point: S, M and L keep 60 - 6
    /// = 54 rows and start at -54, XL keeps 140 - 14 = 126 and starts at -126.
    /// </summary>
    public static int Sinks(Size size) => size == Size.XL ? 14 : 6;

    /// <summary>The picture that the game takes: a column for each drawing, a row for each facing.</summary>
    public Canvas Sheet()
    {
        // The width follows Pose.All, so a new pose widens the sheet of every entry.
        var sheet = new Canvas(Cell.W * Pose.All.Length, Cell.H * 4);
        for (int facing = 0; facing < 4; facing++)
            for (int pose = 0; pose < Pose.All.Length; pose++) sheet.Draw(Draw(facing, pose), pose * Cell.W, facing * Cell.H);
        return sheet;
    }
}

static class Cast
{
    /// <summary>
    /// An Id isn't a position. 0 to 55 match their index, but 69 to 74, 56 to 67 and 119 follow, so
    /// index 56 holds Id 69. Paint is only stored here; nothing is drawn until Draw asks for it.
    /// </summary>
    public static readonly Dozer[] All =
    [
        new(0, "Dustbun", Size.S, Attic.Dustbun), new(1, "Sockling", Size.S, Attic.Sockling), new(2, "Umbrellow", Size.S, Attic.Umbrellow),
        new(3, "Slipperoo", Size.M, Attic.Slipperoo), new(4, "Wardrobber", Size.M, Attic.Wardrobber), new(5, "Sofa So Good", Size.L, Attic.Sofa),
        new(6, "Teapest", Size.S, Garden.Teapest), new(7, "Lawnmoor", Size.S, Garden.Lawnmoor), new(8, "Grumblebee", Size.S, Garden.Grumblebee),
        new(9, "Picnicker", Size.M, Garden.Picnicker), new(10, "Hedgehugger", Size.M, Garden.Hedgehugger), new(11, "Scarecrowd", Size.L, Garden.Scarecrowd),
        new(12, "Sandalion", Size.S, Beach.Sandalion), new(13, "Deckchurl", Size.S, Beach.Deckchurl), new(14, "Parasoul", Size.S, Beach.Parasoul),
        new(15, "Beach Bill", Size.M, Beach.BeachBill), new(16, "Bucketeer", Size.M, Beach.Bucketeer), new(17, "Sunburnard", Size.L, Beach.Sunburnard),
        new(18, "Pebblemint", Size.S, Quarry.Pebblemint), new(19, "Doorstopper", Size.S, Quarry.Doorstopper), new(20, "Gravelgran", Size.S, Quarry.Gravelgran),
        new(21, "Coat Crook", Size.M, Quarry.CoatCrook), new(22, "Marblemouth", Size.M, Quarry.Marblemouth), new(23, "Rockachair", Size.L, Quarry.Rockachair),
        new(24, "Kettlefizz", Size.S, Boiler.Kettlefizz), new(25, "Toastie", Size.S, Boiler.Toastie), new(26, "Pepperpot", Size.S, Boiler.Pepperpot),
        new(27, "Ironing Bored", Size.M, Boiler.IroningBored), new(28, "Chimneysweet", Size.M, Boiler.Chimneysweet),
        new(29, "Broilerplate", Size.L, Boiler.Broilerplate),
        new(30, "Mittling", Size.S, Winter.Mittling), new(31, "Snorehog", Size.S, Winter.Snorehog), new(32, "Chillblain", Size.S, Winter.Chillblain),
        new(33, "Fridgit", Size.M, Winter.Fridgit), new(34, "Eiderdowner", Size.M, Winter.Eiderdowner), new(35, "Snowglobule", Size.L, Winter.Snowglobule),
        new(36, "Gumboot", Size.S, Bog.Gumboot), new(37, "Soggy Sid", Size.S, Bog.SoggySid), new(38, "Moperoot", Size.S, Bog.Moperoot),
        new(39, "Plungeon", Size.M, Bog.Plungeon), new(40, "Sinkhold", Size.M, Bog.Sinkhold), new(41, "Marsh Mellow", Size.L, Bog.MarshMellow),
        new(42, "Grand Clutter", Size.L, Attic.GrandClutter), new(43, "The Loft", Size.XL, Attic.Loft),
        new(44, "Sir Mowsalot", Size.L, Garden.Mowsalot), new(45, "Garden Party", Size.XL, Garden.GardenParty),
        new(46, "Lost Luggage", Size.L, Beach.Luggage), new(47, "The Low Tidy", Size.XL, Beach.LowTidy),
        new(48, "Mount Grumpy", Size.L, Quarry.MountGrumpy), new(49, "The Cellar", Size.XL, Quarry.Cellar),
        new(50, "Hot Potato", Size.L, Boiler.HotPotato), new(51, "Chief Furnace", Size.XL, Boiler.ChiefFurnace),
        new(52, "Blizzeard", Size.L, Winter.Blizzeard), new(53, "Deep Freezer", Size.XL, Winter.DeepFreezer),
        new(54, "Lady Puddle", Size.L, Bog.LadyPuddle), new(55, "The Big Drip", Size.XL, Bog.BigDrip),
        new(69, "Watering Can't", Size.XL, Landlords.WateringCant), new(70, "Castle Crumble", Size.XL, Landlords.CastleCrumble),
        new(71, "Grand Pianope", Size.XL, Landlords.GrandPianope), new(72, "Birthdaze Cake", Size.XL, Landlords.BirthdazeCake),
        new(73, "Winter o'Clock", Size.XL, Landlords.WinterOClock), new(74, "Endless Rinse", Size.XL, Landlords.EndlessRinse),
        new(56, "Lawn Sheep", Size.S, Animals.LawnSheep), new(57, "Log Goat", Size.S, Animals.LogGoat),
        new(58, "Bun Cow", Size.S, Animals.BunCow), new(59, "Tin Tortoise", Size.S, Animals.TinTortoise),
        new(60, "Polite Fox", Size.S, Animals.PoliteFox), new(61, "Waltzing Hare", Size.S, Animals.WaltzingHare),
        new(62, "Sand Penguin", Size.S, Animals.SandPenguin), new(63, "Rock Owl", Size.S, Animals.RockOwl),
        new(64, "Tea Dragonet", Size.S, Animals.TeaDragonet), new(65, "Snow Camel", Size.S, Animals.SnowCamel),
        new(66, "Mud Swan", Size.S, Animals.MudSwan), new(67, "Unicow", Size.S, Animals.Unicow),
        new(119, "The Big Yawn", Size.XL, Attic.BigYawn),
    ];

    /// <summary>
    /// The match is exact and case-sensitive, and First throws InvalidOperationException for a name
    /// that isn't in the table.
    /// </summary>
    public static Dozer Of(string name) => All.First(d => d.Name == name);
}
