/*
 * Lists the works for people and leaves the drawing for later: each work holds a function that
 * paints its picture or builds its animation when called. Reading All runs three iterators in
 * turn: first the parts of the body with what is worn, held or ridden, then the movements, then
 * the people of the title. A work is named by its set and number, so numbers within a set have to
 * stay apart. The title animations refer to pictures by these numbers, and the movements take
 * their cells from poses.txt through Poses.
 */
namespace painter.people;

/// <summary>The pictures and animations of people. The numbers of the parts are those of the tables of jobs and equipment.</summary>
static class Gallery
{
    const int FirstLook = 10, FirstGadget = 4;

    public static IEnumerable<Work> All => [.. Parts(), .. Moves(), .. TitlePeople()];

    static Work Part(string set, int id, Func<Canvas> sheet) => new(set, $"{id}") { Picture = () => sheet().ToPng() };

    static IEnumerable<Work> Parts()
    {
        foreach (var job in Jobs.All)
            for (int g = 0; g < 2; g++)
            {
                // Person runs while the list is built, and face and body share its result. Numbers
                // go in pairs: job 3 gets 10 + 6 + 0 = 16 for the man and 17 for the woman.
                var who = job.Person(g == 1);
                yield return Part("face", FirstLook + 2 * job.Id + g, () => who["face"]);
                yield return Part("body", FirstLook + 2 * job.Id + g, () => who["body"]);
            }
        // Hands and feet are painted once per group, from the first job that has the group and
        // with the man's person.
        foreach (var job in Jobs.All.DistinctBy(j => j.Group))
        {
            yield return Part("hand", job.Group, () => job.Person(false)["hand"]);
            yield return Part("foot", job.Group, () => job.Person(false)["foot"]);
        }
        for (int i = 0; i <= Gear.LastShield; i++)
        {
            // A for variable is shared by the functions made in its loop, and they run later, so
            // each needs a copy of its own.
            int id = i;
            if (id is > Gear.NoShield and < Gear.FirstTool) continue;
            // NoShield goes to Shield too, which gives an empty picture. A number without a
            // drawing throws only when its picture is painted, not while listing.
            yield return Part("weapon", id, () => id is Gear.NoShield or >= Gear.FirstShield ? Gear.Shield(id) : Gear.Weapon(id));
        }
        for (int i = 0; i < Limbs.Terrains.Length; i++)
        {
            string terrain = Limbs.Terrains[i];
            yield return Part("shoes", i, () => Limbs.Shoes(terrain));
        }
        yield return Part("shadow", 0, Others.Shadow);
        yield return Part("body_ex", 0, Others.Wounded);
        yield return Part("gadget", 3, Others.Crutch);
        yield return Part("vehicle", 0, Others.Mount);
        // Mounts count from 1 and the cart has 18, so there is room for 17 of them before the
        // numbers meet.
        for (int i = 0; i < Mounts.All.Length; i++) yield return Part("vehicle", 1 + i, Mounts.All[i]);
        yield return Part("vehicle", 18, Tools.Cart);
        yield return Part("vehicle", 19, Tools.Barrow);
        yield return Part("body_ex", 1, Tools.Tucked);
        yield return Part("body_ex", 4, Tools.Bath);
        for (int i = 0; i < Tools.Gadgets.Length; i++) yield return Part("gadget", FirstGadget + i, Tools.Gadgets[i]);
    }

    /// <summary>Who walks over the title, and the two who may win the raffle: eight steps to the right, below them the same to the left.</summary>
    static IEnumerable<Work> TitlePeople()
    {
        const int w = 24, h = 34, cells = 8, firstPicture = 15;
        var poses = new Poses(Resource.Text("poses.txt"));
        Canvas Walk(string job, bool woman)
        {
            var who = Jobs.All.First(j => j.Name == job).Person(woman);
            var sheet = new Canvas(w * cells, h * 2);
            // Row 0 is facing 1 and row 1 is facing 2. The step i * 3 / 2 picks the frames 0, 1,
            // 3, 4, 6, 7, 9 and 10 of the walk.
            for (int row = 0; row < 2; row++)
                for (int i = 0; i < cells; i++) sheet.Draw(who.Draw(poses.Get("walk", 1 + row), i * 3 / 2, w, h, 0).Art, i * w, row * h);
            return sheet;
        }
        // Each cell stays for two frames: frame 5 gives 5 / 2 * 24 = 48, the third cell. The
        // offsets -12 and -34 put the middle of the cell's lower edge on the origin.
        Animation Cut(int row, string picture) =>
            new Animation(2 * cells).Add([.. Enumerable.Range(0, 2 * cells).Select(f => (Key?)new Key(0, picture, -w / 2, -h, w, h, f / 2 * w, row * h))]);
        (string Job, bool Woman)[] cast =
            [("Farmer", true), ("Apprentice", true), ("Shopkeeper", false), ("Night Guard", false), ("Carpenter", false), ("Neighbour", true),
                ("Smith", false)];
        // The order of the cast sets the picture numbers, from 15 to 21. The animations below name
        // the first, so whoever stands first is the one they show.
        for (int i = 0; i < cast.Length; i++)
        {
            var (job, woman) = cast[i];
            yield return Part("title", firstPicture + i, () => Walk(job, woman));
        }
        yield return Part("title-chara", 13, () => Walk("Raffle Winner", woman: false));
        yield return Part("title-chara", 14, () => Walk("Raffle Winner", woman: true));
        yield return new("title", "10") { Animation = () => Cut(0, $"{firstPicture}") };
        yield return new("title", "11") { Animation = () => Cut(1, $"{firstPicture}") };
        yield return new("title-chara", "10") { Animation = () => Cut(0, "13") };
    }

    /// <summary>All animations of people name one transparent picture, in whose stead the game draws the parts of the person.</summary>
    static IEnumerable<Work> Moves()
    {
        var poses = new Poses(Resource.Text("poses.txt"));
        foreach (var (id, name, length) in poses.All)
            for (int f = 0; f < 4; f++)
            {
                // The four facings take the numbers id to id + 3, so the ids in the table of poses
                // have to be at least four apart.
                int facing = f;
                yield return new("chara", $"{id + facing}") { Animation = () => Move(poses.Get(name, facing)) };
            }
    }

    static Animation Move(Motion motion)
    {
        var move = new Animation(motion.Frames.Length);
        for (int i = 0; i < Poses.Layers; i++)
        {
            int layer = i;
            // Each layer gets one key per frame. A layer missing from a frame gets null, which
            // keeps the later keys at their own frames.
            move.Add([.. motion.Frames.Select(f => f[layer] is { } c ? new Key(0, "0", c.X, c.Y, c.W, c.H, c.U, c.V) { Mirrored = (c.Flip, false) }
                : (Key?)null)]);
        }
        return move;
    }
}
