/*
 * Holds the table of jobs and turns an entry into a finished set of picture sheets. An entry in
 * Jobs.All stores only colours and drawing functions, one Outfit for the man and one for the
 * woman. Job.Person picks one of them; Outfit.Person then runs the functions to paint face, body,
 * feet and hands, and lays the fallen figure into the face sheet last, after which the job adds
 * its gear and the extras. A Style returns two pieces, index 0 seen from the front and 1 from
 * behind. Head and body pieces are placed relative to a point on the ground, with negative y going
 * up.
 */
namespace painter.people;

using Style = Func<Look, Piece[]>;

/// <summary>
/// What a man or woman of a job wears. Both share the pictures of hands and feet, so arms, trousers and boots must be
/// alike. Arms have colours of their own: sleeve, forearm and hand. A coat hides the upper rows of the legs.
/// </summary>
sealed record Outfit(Look Look, Style Hair, Style? Hat, Style Body, Look Arms, Func<Look, Piece>? Beard = null, int Coat = 0)
{
    /// <summary>
    /// Paints everything afresh at each call and keeps nothing, so a caller that needs the sheets
    /// twice should hold on to the result.
    /// </summary>
    public Person Person()
    {
        // Body and legs take their colours from Look, but the hand sheet takes the separate Arms
        // look. Coat blanks that many rows at the top of each leg cell, which is 8 rows high: with
        // Coat 3, Limbs.Feet keeps the lower 5 rows and leaves them at their usual height. Coat
        // must therefore stay below 8 for any leg to show.
        var p = new Person(new()
        {
            ["face"] = Face(),
            ["body"] = Pair(16, 14, -8, -15, Body(Look)),
            ["foot"] = Limbs.Feet(Look, Coat),
            ["hand"] = Limbs.Arms(Arms)
        });
        // Has to come after the four sheets exist, because it cuts its parts out of them. It draws
        // straight into the face canvas already stored in p, in the area that Face left free.
        Lay(p["face"], p);
        return p;
    }

    /// <summary>
    /// Paints the whole person, lying on the ground, into the face sheet: of somebody who has fallen, the game only draws the picture of the face. The
    /// person is a little shorter than when standing, to fit into the notice "Back in town".
    /// </summary>
    static void Lay(Canvas face, Person p)
    {
        // The figure is first put together upright, 24 wide and 32 high, and turned only at the
        // end.
        var up = new Canvas(24, 32);
        // Here (x, y) is relative to the ground point, which sits at column 12 just under the last
        // row. Cutting from row 0 takes the view from the front, as the one from behind lies lower
        // in each sheet.
        void Put(string part, int u, int w, int h, int x, int y) => up.Draw(p[part].Cut(u, 0, w, h), x + 12, y + 32);
        // The order of these five calls decides what covers what. The body goes first, at the same
        // -8, -15 that Pair used as the corner of its cell.
        Put("body", 0, 16, 14, -8, -15);
        // Drawn over the body. The rows blanked by Coat are empty in this sheet, so the coat
        // beneath stays visible there.
        Put("foot", 0, 16, 8, -8, -8);
        // The first cell of the hand sheet is the arm hanging down. This one comes before the
        // face, so the head covers it where they overlap.
        Put("hand", 0, 8, 8, 3, -13);
        // Head cells are painted with their top row 33 above the ground but placed here at 32, so
        // the head sinks one row into the body. That is what shortens the figure to 32 rows.
        Put("face", 24 * (int)Mood.Weary, 24, 28, -12, -32);
        Put("hand", 0, 8, 8, -9, -12);
        // A quarter turn to the left: a row of the upright figure becomes a column, so the head
        // ends up on the left and the feet on the right. The pixel at (0, 0) goes to (0, 23),
        // which is (24, 51) in the face sheet. The result fills columns 24 to 55 and rows 28 to
        // 51.
        face.Draw(new Canvas(32, 24).Fill((x, y) => up[23 - y, x]), 24, 28);
    }

    /// <summary>The picture from the front above the picture from behind, each with an outline.</summary>
    static Canvas Pair(int w, int h, int x, int y, Piece[] art)
    {
        var sheet = new Canvas(w, 2 * h);
        // x and y name the corner of the cell relative to the ground point, so subtracting them
        // turns a piece's place into one inside the cell: X = -8 with x = -8 gives column 0. Each
        // view gets its outline on a canvas of its own, which keeps it from running into the other
        // view.
        for (int i = 0; i < 2; i++) sheet.Draw(new Canvas(w, h).Draw(art[i].Art, art[i].X - x, art[i].Y - y).Outline(Hue.Ink[1]), 0, i * h);
        return sheet;
    }

    /// <summary>The moods side by side; below them the back of the head, the whole person lying (see <see cref="Lay"/>), and the head in bed.</summary>
    Canvas Face()
    {
        var moods = Enum.GetValues<Mood>();
        // The width comes from the number of moods but the column from the mood's value, so the
        // values must run from 0 without gaps. The lower row needs 80 columns, hence at least four
        // moods.
        var sheet = new Canvas(24 * moods.Length, 56);
        foreach (var mood in moods) sheet.Draw(Head(mood, Hat), 24 * (int)mood, 0);
        // Lower row: back of the head at columns 0 to 23, room for Lay at 24 to 55, head in bed
        // from 56. A Heads.Crown stays on in bed; any other hat, GrandCrown included, or no hat
        // gives way to the nightcap. The test compares delegates, so a crown wrapped in a lambda
        // would not match.
        return sheet.Draw(Head(null, Hat), 0, 28).Draw(Head(Mood.Shut, Hat == Heads.Crown ? Hat : Heads.Nightcap), 56, 28);
    }

    /// <summary>One cell of the face sheet. Without a mood it shows the head from behind.</summary>
    Canvas Head(Mood? mood, Style? hat)
    {
        // Index into the pairs returned by hair and hat styles: 0 front, 1 behind.
        int back = mood == null ? 1 : 0;
        var cell = new Canvas(24, 28);
        // Row 0 of the cell is 33 above the ground, so its 28 rows end 6 above it.
        void Draw(Piece p) => cell.Draw(p.Art, p.X + 12, p.Y + 33);
        foreach (var p in mood is { } m ? Heads.Front(Look, m) : Heads.Back(Look)) Draw(p);
        // The beard goes on before the hair, so locks fall over it, and is left out from behind.
        if (back == 0 && Beard != null) Draw(Beard(Look));
        Draw(Hair(Look)[back]);
        if (hat != null)
        {
            // Must run before the hat is drawn, since it erases and darkens pixels of the head
            // that the hat would otherwise already cover. Light hats skip it and leave the hair as
            // it is.
            if (!Heads.IsLight(hat)) Press(cell, hat(Look)[back]);
            Draw(hat(Look)[back]);
        }
        // Comes last so that the line follows the final shape, after hair has been cut away and
        // the hat added.
        return cell.Outline(Hue.Ink[1]);
    }

    /// <summary>Makes room for a hat: no hair sticks out above or beside it, and the brim throws a shadow.</summary>
    static void Press(Canvas cell, Piece hat)
    {
        // Works column by column, because the upper and lower edge of a hat differ from one column
        // to the next.
        for (int x = 0; x < cell.W; x++)
        {
            // left is the column within the hat's art. It can fall outside for columns beside the
            // hat, and those reads must count as empty. The two loops then close in on the first
            // and last painted rows; in an empty column top passes low.
            int left = x - hat.X - 12, top = 0, low = hat.Art.H - 1;
            while (top <= low && hat.Art[left, top].None) top++;
            while (low >= top && hat.Art[left, low].None) low--;
            // An empty column has no edge to go by, so hair is cleared down to half the hat's
            // height. Otherwise the pixel just below the lowest painted one is darkened. With
            // hat.Y = -32 and paint in rows 2 to 8, the hat ends at cell row 9 and the shadow
            // falls on row 10.
            if (low < top) top = hat.Art.H / 2;
            else cell[x, low + hat.Y + 34] = cell[x, low + hat.Y + 34].Lit(-1);
            // Clears only above the hat's upper edge: in the same example top is 2, so rows 0 to 2
            // go and the hat starts at row 3. An empty column of a hat 10 high has top 5 and loses
            // rows 0 to 5.
            for (int y = 0; y < top + hat.Y + 33; y++) cell[x, y] = default;
        }
    }
}

/// <summary>A job with its two outfits and what it carries (rows of the equipment table, -1 nothing).</summary>
sealed record Job(string Name, int Id, int Group, int Weapon, int Shield, Outfit Man, Outfit Woman)
{
    /// <summary>
    /// Only weapon and shield depend on the job, and a -1 is passed on to Gear as it is. The other
    /// sheets are painted alike for all jobs and both sexes.
    /// </summary>
    public Person Person(bool woman) => (woman ? Woman : Man).Person().With(("weapon", Gear.Weapon(Weapon)), ("shield", Gear.Shield(Shield)),
        ("shadow", Others.Shadow()), ("bodyex", Others.Wounded()), ("gadget", Others.Crutch()), ("vehicle", Others.Mount()),
        ("blanket", Others.Blanket(Hue.Red)));
}

static class Jobs
{
    /// <summary>
    /// These must stay above All: static fields are initialised in the order they are written, and
    /// All reads them while it is being built.
    /// </summary>
    static readonly Dye Navy = new(Hue.Blue, Shift: -1), Crimson = new(Hue.Red, Shift: -1), Black = new(Hue.Ink, Shift: -1), Dark = new(Hue.Wood, Shift: -1);

    /// <summary>Colours of the arms: sleeve, forearm, hand.</summary>
    static Look Arms(Dye sleeve, Dye forearm, Dye hand) => new(sleeve, sleeve, sleeve, forearm, sleeve, hand);

    /// <summary>
    /// The flag given to the outfit function is true for the woman. Both outfits are built at once,
    /// but their styles are only stored here, not run.
    /// </summary>
    static Job Make(string name, int id, int group, int weapon, int shield, Func<bool, Outfit> outfit) =>
        new(name, id, group, weapon, shield, outfit(false), outfit(true));

    /// <summary>Five ranks of one trade.</summary>
    static IEnumerable<Job> Rise(string[] names, int first, int group, int weapon, int shield, Func<int, bool, Outfit> outfit) =>
        names.Select((name, rank) => Make(name, first + rank, group, weapon, shield, w => outfit(rank, w)));

    /// <summary>
    /// The shield comes last so that most entries can omit it. Mind the brackets: in "1), 54)" the
    /// 1 is the outfit's Coat and the 54 the shield row.
    /// </summary>
    static Job One(string name, int id, int group, int weapon, Func<bool, Outfit> outfit, int shield = -1) => Make(name, id, group, weapon, shield, outfit);

    /// <summary>
    /// Ids run from 0 to 51 in the order of the list, so an entry's index equals its Id; insert or
    /// move one and that no longer holds. Groups do not follow this order, and the last three
    /// entries share group 33. Lists picked by rank need one element for each of the five names.
    /// The casts in front of them give the elements a common type, as some mix plain ramps with
    /// shifted dyes.
    /// </summary>
    public static readonly Job[] All =
    [
        .. Rise(["Raffle Winner", "Sovereign", "High Sovereign", "Top Sovereign", "Sovereign Plus"], 0, 0, 16, 53, (rank, w) => new(
            new(w ? Hue.Straw : Hue.Wood, Crimson, Hue.Teal, Hue.Teal, Hue.Yellow, Look.Fair),
            w ? ((Style[])[Heads.Long, Heads.Bun, Heads.Curls, Heads.Braids, Heads.Long])[rank] : rank == 1 ? Heads.Tousled : Heads.Short, rank < 2
            ? Heads.Crown : Heads.GrandCrown,
            Bodies.Royal, Arms(Crimson, Hue.Cloud, Look.Fair), w || rank < 1 ? null : rank < 2 ? Heads.Moustache : rank < 4 ? Heads.Beard : Heads.LongBeard,
            2)),
        .. Rise(["Neighbour", "Good Neighbour", "Alderman", "Mayor's Hope", "Pillar"], 5, 1, 39, shield: -1, (rank, w) => new(
            new(w ? ((Dye[])[Hue.Orange, Dark, Hue.Straw, Black, Hue.Cloud])[rank] : ((Dye[])[Hue.Straw, Hue.Wood, Black, Hue.Orange, Hue.Stone])[rank],
                Hue.Teal, Hue.Blue, rank < 4 ? Hue.Cream : Hue.Yellow, Hue.Wood, rank is 1 or 3 ? Look.Tan : Look.Fair),
            w ? ((Style[])[Heads.Bun, Heads.Ponytail, Heads.Bob, Heads.Curls, Heads.Bun])[rank] : rank == 3 ? Heads.Tousled : Heads.Short,
            ((Style?[])[null, Heads.FlatCap, Heads.TopHat, Heads.Beret, Heads.TopHat])[rank],
            rank < 2 ? Bodies.Jumper : Bodies.Waistcoat, Arms(Hue.Teal, Hue.Teal, rank is 1 or 3 ? Look.Tan : Look.Fair), w || rank < 2 ? null : rank == 4
            ? Heads.Beard : Heads.Moustache)),
        .. Rise(["Night Guard", "Guard", "Captain", "Marshal", "Isle Shield"], 10, 13, 16, 53, (rank, w) => new(
            new(w ? ((Dye[])[Dark, Hue.Red, Hue.Straw, Black, Hue.Cloud])[rank] : ((Dye[])[Black, Hue.Wood, Hue.Orange, Hue.Stone, Hue.Cloud])[rank], Navy,
                rank == 2 ? Hue.Red : Navy, Hue.Yellow, Black, Look.Brown),
            w ? rank % 2 == 0 ? Heads.Bob : Heads.Braids : Heads.Short, rank < 2 ? Heads.Helmet : rank == 2 ? Heads.Feathered : Heads.Knight,
            rank < 3 ? Bodies.Uniform : Bodies.Armour, Arms(Navy, Navy, Hue.Cloud), w ? null : rank < 4 ? Heads.Moustache : Heads.Beard)),
        .. Rise(["Apprentice", "Conjurer", "Wand Clerk", "Storm Clerk", "Weather Chief"], 15, 15, 22, shield: -1, (rank, w) => new(
            new(w ? ((Dye[])[Hue.Red, Hue.Straw, Black, Hue.Teal, Hue.Cloud])[rank] : ((Dye[])[Hue.Wood, Black, Hue.Orange, Hue.Stone, Hue.Cloud])[rank],
                Hue.Purple, Hue.Purple, ((Ramp[])[Hue.Yellow, Hue.Teal, Hue.Pink, Hue.Blue, Hue.Cream])[rank], Hue.Earth, Look.Fair),
            w ? rank % 2 == 0 ? Heads.Curls : Heads.Long : Heads.Tousled, Heads.WizardHat, Bodies.Robe, Arms(Hue.Purple, Hue.Purple, Look.Fair), w || rank < 2
            ? null : rank < 4 ? Heads.Beard : Heads.LongBeard, 3)),
        One("Farmer", 20, 2, 27, w => new(
            new(w ? Dark : Hue.Wood, Hue.Red, Hue.Blue, Hue.Straw, Hue.Leaf, Look.Tan), w ? Heads.Braids : Heads.Short, Heads.StrawHat,
            Bodies.Dungarees, Arms(Hue.Red, Look.Tan, Look.Tan))),
        One("Carpenter", 21, 3, 35, w => new(
            new(w ? Hue.Straw : Dark, Hue.Orange, Hue.Earth, Hue.Wood, Hue.Ash, Look.Fair), w ? Heads.Ponytail : Heads.Short, Heads.PaperHat,
            Bodies.Apron, Arms(Hue.Orange, Look.Fair, Look.Fair), w ? null : Heads.Beard)),
        One("Porter", 22, 4, 39, w => new(
            new(w ? Hue.Straw : Hue.Orange, Hue.Blue, Hue.Earth, Hue.Yellow, Hue.Wood, Look.Tan), w ? Heads.Bob : Heads.Short, Heads.FlatCap,
            Bodies.Tunic, Arms(Hue.Blue, Look.Tan, Look.Tan), w ? null : Heads.Moustache)),
        One("Shopkeeper", 23, 5, 39, w => new(
            new(w ? Dark : Black, Hue.Pink, Hue.Earth, Hue.Teal, Hue.Wood, Look.Fair), w ? Heads.Ponytail : Heads.Short, Heads.Boater,
            Bodies.StripedApron, Arms(Hue.Cloud, Hue.Cloud, Look.Fair), w ? null : Heads.Moustache, Coat: 2)),
        One("Thinker", 24, 6, 50, w => new(
            new(w ? Hue.Orange : Hue.Stone, Black, Black, Hue.Red, Dark, Look.Fair), w ? Heads.Bun : Heads.Tousled, Heads.Mortarboard,
            Bodies.Coat, Arms(Black, Black, Look.Fair), w ? null : Heads.Beard, 3)),
        One("Cook", 25, 7, 35, w => new(
            new(w ? Hue.Orange : Dark, Hue.Cloud, Hue.Blue, Hue.Blue, Hue.Wood, Look.Tan), w ? Heads.Bun : Heads.Short, Heads.ChefHat,
            Bodies.Apron, Arms(Hue.Cloud, Hue.Cloud, Look.Tan), w ? null : Heads.Moustache)),
        One("Tailor", 26, 8, 39, w => new(
            new(w ? Black : Hue.Straw, Hue.Pink, Hue.Purple, Hue.Purple, Dark, Look.Fair), w ? Heads.Bob : Heads.Short, Heads.Cushion,
            Bodies.Waistcoat, Arms(Hue.Cloud, Hue.Cloud, Look.Fair), w ? null : Heads.Moustache)),
        One("Smith", 27, 9, 35, w => new(
            new(w ? Black : Hue.Ink, Hue.Red, Hue.Earth, Black, Black, Look.Tan), w ? Heads.Ponytail : Heads.Short, Heads.Bandana,
            Bodies.Apron, Arms(Look.Tan, Look.Tan, Dark), w ? null : Heads.Beard)),
        One("Doctor", 28, 10, 50, w => new(
            new(w ? Hue.Red : Black, Hue.Cloud, Hue.Teal, Hue.Teal, Hue.Stone, Look.Brown), w ? Heads.Ponytail : Heads.Short, Heads.Mirror,
            Bodies.Coat, Arms(Hue.Cloud, Hue.Cloud, Look.Brown), Coat: 2)),
        One("Ringer", 29, 11, 22, w => new(
            new(w ? Hue.Straw : Hue.Wood, Hue.Cream, Hue.Cream, Hue.Yellow, Hue.Earth, Look.Fair), w ? Heads.Long : Heads.Short, Heads.Bell,
            Bodies.Robe, Arms(Hue.Cream, Hue.Cream, Look.Fair), Coat: 3)),
        One("Herder", 30, 12, 31, w => new(
            new(w ? Hue.Red : Hue.Straw, Hue.Leaf, Hue.Earth, Hue.Wood, Dark, Look.Tan), w ? Heads.Braids : Heads.Tousled, Heads.StrawHat,
            Bodies.Fur, Arms(Hue.Leaf, Look.Tan, Look.Tan))),
        One("Knight", 31, 14, 31, w => new(
            new(w ? Hue.Orange : Hue.Wood, Hue.Red, Hue.Stone, Hue.Yellow, Hue.Stone, Look.Fair), w ? Heads.Bob : Heads.Short, Heads.Knight,
            Bodies.Armour, Arms(Hue.Stone, Hue.Stone, Hue.Stone))),
        One("Walking Closet", 32, 16, 35, w => new(
            new(w ? Hue.Straw : Hue.Wood, Hue.Red, Dark, Hue.Wood, Dark, Look.Fair), w ? Heads.Bob : Heads.Short, Heads.Wardrobe,
            Bodies.Closet, Arms(Hue.Wood, Hue.Wood, Look.Fair), w ? null : Heads.Moustache, 1), 54),
        One("Powderer", 33, 17, 42, w => new(
            new(w ? Hue.Pink : Hue.Ink, Hue.Orange, Hue.Ash, Hue.Yellow, Black, Look.Tan), w ? Heads.Curls : Heads.Tousled, Heads.Goggles,
            Bodies.Coat, Arms(Hue.Orange, Hue.Orange, Black), Coat: 2)),
        One("Archer", 34, 18, 46, w => new(
            new(w ? Hue.Straw : Hue.Orange, Hue.Leaf, Hue.Earth, Hue.Yellow, Hue.Wood, Look.Fair), w ? Heads.Braids : Heads.Short, Heads.Feathered,
            Bodies.Tunic, Arms(Hue.Leaf, Hue.Wood, Look.Fair))),
        One("Quiet Courier", 35, 19, 16, w => new(
            new(w ? Black : Hue.Ink, new(Hue.Ink), Black, Hue.Red, Black, Look.Fair), w ? Heads.Bob : Heads.Short, Heads.Muffled,
            Bodies.Wrap, Arms(Hue.Ink, Hue.Ink, Look.Fair))),
        One("Duellist", 36, 20, 17, w => new(
            new(Black, Hue.Cloud, Hue.Red, Hue.Red, Hue.Straw, Look.Fair), w ? Heads.Ponytail : Heads.Bun, Heads.Headband,
            Bodies.Wrap, Arms(Hue.Cloud, Hue.Cloud, Look.Fair))),
        One("Longboater", 37, 21, 27, w => new(
            new(w ? Hue.Straw : Hue.Orange, Hue.Sea, Hue.Earth, Hue.Wood, Dark, Look.Fair), w ? Heads.Braids : Heads.Short, Heads.Horned,
            Bodies.Fur, Arms(Look.Fair, Look.Fair, Look.Fair), w ? null : Heads.LongBeard)),
        One("Ferry Pirate", 38, 22, 16, w => new(
            new(w ? Hue.Red : Black, Hue.Red, Hue.Teal, Black, Dark, Look.Tan), w ? Heads.Curls : Heads.Tousled, Heads.Pirate,
            Bodies.Waistcoat, Arms(Hue.Cloud, Look.Tan, Look.Tan), w ? null : Heads.Beard)),
        One("Living Legend", 39, 23, 18, w => new(
            new(w ? Hue.Yellow : Hue.Straw, Hue.Purple, Hue.Cloud, Hue.Leaf, Hue.Yellow, Look.Fair), w ? Heads.Long : Heads.Tousled, Heads.Wreath,
            Bodies.Armour, Arms(Hue.Purple, Hue.Yellow, Look.Fair)), 55),
        One("Sage", 40, 24, 23, w => new(
            new(Hue.Cloud, Navy, Navy, Hue.Cloud, Hue.Stone, Look.Brown), w ? Heads.Long : Heads.Short, Heads.WizardHat,
            Bodies.Robe, Arms(Navy, Navy, Look.Brown), w ? null : Heads.LongBeard, 3)),
        One("Old Ringer", 41, 25, 22, w => new(
            new(Hue.Cloud, Hue.Stone, Hue.Stone, Hue.Yellow, Hue.Earth, Look.Fair), w ? Heads.Bun : Heads.Short, Heads.Bell,
            Bodies.Robe, Arms(Hue.Stone, Hue.Stone, Look.Fair), w ? null : Heads.LongBeard, 3)),
        One("Gift Uncle", 42, 26, 36, w => new(
            new(Hue.Cloud, Hue.Red, Hue.Red, Hue.Yellow, Black, Look.Fair), w ? Heads.Curls : Heads.Short, Heads.Parcel,
            Bodies.Present, Arms(Hue.Red, Hue.Red, Hue.Cloud), w ? null : Heads.LongBeard, 2)),
        One("Pathfinder", 43, 27, 43, w => new(
            new(w ? Hue.Orange : Dark, Hue.Sand, Hue.Leaf, Hue.Sand, Hue.Wood, Look.Brown), w ? Heads.Braids : Heads.Short, Heads.StrawHat,
            Bodies.Tunic, Arms(Hue.Sand, Look.Brown, Look.Brown), w ? null : Heads.Moustache)),
        One("Sky Lancer", 44, 28, 32, w => new(
            new(w ? Hue.Pink : Hue.Wood, Hue.Teal, Hue.Foam, Hue.Teal, Hue.Teal, Look.Fair), w ? Heads.Long : Heads.Tousled, Heads.Aviator,
            Bodies.Armour, Arms(Hue.Teal, Hue.Stone, Look.Fair))),
        One("Rager", 45, 29, 28, w => new(
            new(Hue.Red, Hue.Earth, Hue.Earth, Hue.Wood, Dark, Look.Tan), w ? Heads.Curls : Heads.Tousled, null,
            Bodies.Fur, Arms(Look.Tan, Look.Tan, Look.Tan), w ? null : Heads.LongBeard)),
        One("Painter", 46, 30, 39, w => new(
            new(w ? Black : Hue.Wood, Hue.Blue, Hue.Orange, Hue.Blue, Dark, Look.Fair), w ? Heads.Bob : Heads.Tousled, Heads.Beret,
            Bodies.Smock, Arms(Hue.Cloud, Hue.Cloud, Look.Fair), w ? null : Heads.Moustache, 1)),
        One("Tumbler", 47, 31, 39, w => new(
            new(w ? Hue.Orange : Hue.Straw, Hue.Red, Hue.Teal, Hue.Yellow, Hue.Yellow, Look.Fair), w ? Heads.Ponytail : Heads.Short, Heads.Jester,
            Bodies.Motley, Arms(Hue.Red, Hue.Teal, Look.Fair))),
        One("Dozer Friend", 48, 32, 31, w => new(
            new(w ? Hue.Straw : Dark, Hue.Cloud, Hue.Pink, Hue.Pink, Hue.Cloud, Look.Fair), w ? Heads.Curls : Heads.Tousled, Heads.Ears,
            Bodies.Jumper, Arms(Hue.Cloud, Hue.Cloud, Look.Fair))),
        One("Day Tripper", 49, 33, 39, w => new(
            new(w ? Dark : Hue.Orange, Hue.Yellow, Hue.Blue, Hue.Pink, Hue.Earth, Look.Tan), w ? Heads.Ponytail : Heads.Short, Heads.FlatCap,
            Bodies.Jumper, Arms(Hue.Yellow, Look.Tan, Look.Tan))),
        One("Gentry", 50, 33, 39, w => new(
            new(w ? Hue.Straw : Hue.Stone, Hue.Yellow, Hue.Blue, Black, Hue.Earth, Look.Fair), w ? Heads.Curls : Heads.Short, Heads.TopHat,
            Bodies.Waistcoat, Arms(Hue.Yellow, Look.Tan, Look.Tan), w ? null : Heads.Moustache)),
        One("Balloonist", 51, 33, 39, w => new(
            new(w ? Hue.Red : Dark, Hue.Orange, Hue.Blue, Hue.Cream, Hue.Earth, Look.Tan), w ? Heads.Braids : Heads.Tousled, Heads.Aviator,
            Bodies.Tunic, Arms(Hue.Yellow, Look.Tan, Look.Tan))),
    ];
}
