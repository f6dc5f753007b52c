namespace painter.people;

/// <summary>The people for the game. The numbers of the parts are those of the tables of jobs and equipment.</summary>
static class Gallery
{
    const int FirstLook = 10;

    public static IEnumerable<Work> All => [.. Parts(), .. Moves()];

    static Work Part(string set, int id, Func<Canvas> sheet) => new(set, $"{id}") { Picture = () => sheet().ToPng() };

    static IEnumerable<Work> Parts()
    {
        foreach (var job in Jobs.All)
            for (int g = 0; g < 2; g++)
            {
                var who = job.Person(g == 1);
                yield return Part("face", FirstLook + 2 * job.Id + g, () => who["face"]);
                yield return Part("body", FirstLook + 2 * job.Id + g, () => who["body"]);
            }
        foreach (var job in Jobs.All.DistinctBy(j => j.Group))
        {
            yield return Part("hand", job.Group, () => job.Person(false)["hand"]);
            yield return Part("foot", job.Group, () => job.Person(false)["foot"]);
        }
        foreach (int id in Gear.Painted) yield return Part("weapon", id, () => Gear.Weapon(id));
        yield return Part("weapon", 53, () => Gear.Shield(53));
        for (int i = 0; i < Limbs.Terrains.Length; i++)
        {
            string terrain = Limbs.Terrains[i];
            yield return Part("shoes", i, () => Limbs.Shoes(terrain));
        }
        yield return Part("shadow", 0, Others.Shadow);
        yield return Part("body_ex", 0, Others.Wounded);
        yield return Part("gadget", 3, Others.Crutch);
        yield return Part("vehicle", 0, Others.Mount);
    }

    /// <summary>The animations cut a clear picture: the game puts in the person's own parts.</summary>
    static IEnumerable<Work> Moves()
    {
        var poses = new Poses(Resource.Text("poses.txt"));
        foreach (var (id, name, length) in poses.All)
            for (int f = 0; f < 4; f++)
            {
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
            move.Add([.. motion.Frames.Select(f => f[layer] is { } c ? new Key(0, "0", c.X, c.Y, c.W, c.H, c.U, c.V) { Mirrored = (c.Flip, false) } : (Key?)null)]);
        }
        return move;
    }
}
