/*
 * Paints two pictures that show the people at work in a landscape. Town puts the cast into the
 * built scene, and Wading sets three walkers on each of four terrains. Both take the same path:
 * find the job by name, get its person, swap in sheets where needed, draw one frame of a pose, and
 * hand the sprite to the town at a map cell.
 */
using painter.world;
using static painter.world.Scenery;

namespace painter.people;

/// <summary>The world painter's scene with real people in place of its stand-ins.</summary>
static class Village
{
    /// <summary>Somebody at a place of the map, in cells; facings as in the game: 0 upper right, 1 lower right, 2 lower left, 3 upper left.</summary>
    readonly record struct Actor(string Job, bool Woman, double X, double Y, string Pose, int Facing, int Frame = 0, int Lift = 0, (string,
        Canvas)? With = null);

    const bool Man = false, Woman = true;
    /// <summary>
    /// After the facing come the frame and then the lift, so "1, 0, 54" means frame 0, raised by
    /// 54. Job and pose names must match exactly, since an unknown one throws when the town is
    /// painted.
    /// </summary>
    static readonly Actor[] Cast =
    [
        new("Raffle Winner", Man, 3, 8.2, "armed-walk", 2, 3), new("Raffle Winner", Woman, 7.6, 6, "walk", 1, 3),
        new("Neighbour", Man, 5.3, 5.9, "cheer", 1, 6), new("Neighbour", Woman, 6.4, 5.8, "cheer", 1, 12), new("Neighbour", Woman, 9.2, 3.2, "hand", 3, 8),
        new("Farmer", Man, 6, 13.1, "strike", 1, 12, 0, With: ("weapon", Gear.Weapon(12))),
        new("Farmer", Woman, 7.3, 12, "carry", 2, 3, 0, With: ("load", Others.Load(1))), new("Farmer", Woman, 8, 15, "strike", 2, 8),
        new("Carpenter", Man, 10, 13.8, "strike", 1, 12), new("Carpenter", Woman, 10.1, 15.8, "strike", 0, 8),
        new("Carpenter", Man, 15, 13.4, "carry", 2, 6, 4, With: ("load", Others.Load(0))),
        new("Night Guard", Man, 12, 4, "armed-wait", 1, 0, 54), new("Night Guard", Woman, 4, 4, "armed-walk", 2, 6),
        new("Apprentice", Man, 3, 10.4, "magic", 1, 12), new("Apprentice", Woman, 4.5, 12, "walk", 3, 6),
        new("Shopkeeper", Man, 7.3, 2.9, "hand", 1, 8), new("Shopkeeper", Woman, 9.6, 12, "walk", 1, 0),
        new("Smith", Man, 8.2, 2, "strike", 0, 8), new("Smith", Woman, 18.4, 12, "sit", 2, 0, 5),
        new("Neighbour", Woman, 6, 1, "sleep", 1), new("Farmer", Man, 0, 6, "sleep", 1, 0, 0, With: ("blanket", Others.Blanket(Hue.Blue))),
        new("Apprentice", Woman, 11.3, 6, "ride", 1, 0),
    ];

    public static Canvas Town(Poses poses)
    {
        Town t = Scene.Build();
        foreach (var a in Cast)
        {
            var who = Jobs.All.First(j => j.Name == a.Job).Person(a.Woman);
            if (a.With is { } more) who = who.With(more);
            // The larger canvas leaves room around the figure for wide poses and held things; its
            // drawing point is (48, 64).
            var s = who.Draw(poses.Get(a.Pose, a.Facing), a.Frame, 96, 96, 32);
            int x = (int)Math.Round(a.X), y = (int)Math.Round(a.Y);
            double dx = (a.X - x) * 24, dy = (a.Y - y) * 24;
            // The town takes whole cells, so the rest of the place goes into the sprite's offset.
            // One cell along x is 24 right and 12 down, one along y 24 left and 12 down. At (7.3,
            // 12) the cell is (7, 12) and dx is 7.2, which gives 7 right and, from 3.6 cut off, 3
            // down.
            t.Walk(s with { X = s.X + (int)(dx - dy), Y = s.Y + (int)((dx + dy) / 2) }, x, y, a.Lift);
        }
        return Scene.Draw(t);
    }

    /// <summary>Feet on each terrain that has shoes of its own: walking through grass, shallows, snow and swamp.</summary>
    public static Canvas Wading(Poses poses)
    {
        (string Shoes, Func<int, Sprite> Tile, string Job)[] kinds =
        [
            ("grass", i => Ground.Grass(i), "Farmer"), ("water", i => Water.Deep(1, i), "Neighbour"), ("snow", i => Ground.Snow(i), "Night Guard"),
            ("swamp", i => Ground.Swamp(i), "Apprentice"),
        ];
        var board = new Canvas(kinds.Length * 100, 96);
        for (int k = 0; k < kinds.Length; k++)
        {
            var t = new Town();
            for (int y = -4; y < 8; y++) for (int x = -4; x < 8; x++) t.Ground(kinds[k].Tile(R(x, y, 8)), x, y);
            // Men and women alternate, beginning with a man on grass. The shoes need no entry in a
            // pose: where its row names none, they take the cell of the foot and so keep step with
            // it.
            var who = Jobs.All.First(j => j.Name == kinds[k].Job).Person(k % 2 == 1).With(("shoes", Limbs.Shoes(kinds[k].Shoes)));
            t.Walk(who.Draw(poses.Get("walk", 1), 0), 1, 2);
            t.Walk(who.Draw(poses.Get("armed-walk", 0), 3), 2, 1);
            t.Walk(who.Draw(poses.Get("walk", 2), 6), 3, 3);
            // Each terrain has a town of its own, drawn into a strip 100 wide, so nothing carries
            // over to the next.
            board.Draw(t.Draw(100, 96, 50, 10), 100 * k, 0);
        }
        return board;
    }
}
