/*
 * Builds one picture in code: Draw lays the ground of the visible cells, adds buildings, trees,
 * Dozers, people and effects, and then has the map t paint them. The ground counts in map cells,
 * the lists of figures in pixels; X and Y turn a cell into a pixel, and Put goes back from a pixel
 * to a cell. Dozer, Man and Play find a picture by name and hand it to Put. Draw fills t, so one
 * Fight serves for one picture.
 */
using painter.people;
using painter.world;
using static painter.world.Scenery;

namespace painter.dozers;

/// <summary>A sample scene: a fight at the edge of the fog, with everything that the game draws there. Coordinates are pixels of the picture.</summary>
sealed class Fight(bool shadows)
{
    const int W = 480, H = 416, OriginX = 240, OriginY = 80;
    static readonly Poses poses = new(Resource.Text("poses.txt"));
    readonly Town t = new();

    static int X(int x, int y) => (x - y) * 24 + OriginX;
    static int Y(int x, int y) => (x + y) * 12 + OriginY;

    /// <summary>
    /// Twice Y plus X comes to 48 * x + 400, so y drops out: the sea begins at x = 14 (1072) and
    /// the beach at x = 10 (880).
    /// </summary>
    static bool Sea(int x, int y) => Y(x, y) * 2 + X(x, y) > 1040;
    static bool Beach(int x, int y) => !Sea(x, y) && Y(x, y) * 2 + X(x, y) > 850;
    static bool Hill(int x, int y) => X(x, y) > 355 && Y(x, y) is > 60 && !Beach(x, y) && !Sea(x, y);
    static bool Road(int x, int y) => x == 4 && y > 8 || y == 9 && x < 10 && !Hill(x, y);
    static bool Fog(int x, int y) => Y(x, y) < 62 + 14 * Math.Sin(X(x, y) / 60.0);

    public Canvas Draw()
    {
        // A cell that passes the test below has x - y within 12 of zero and x + y from -10 to 31,
        // so both stay between -11 and 21, well inside these loops.
        for (int y = -16; y < 34; y++)
            for (int x = -16; x < 34; x++)
            {
                if (X(x, y) is < -60 or > W + 60 || Y(x, y) is < -40 or > H + 60) continue;
                if (Sea(x, y)) Water.Place(t, x, y, (i, j) => !Sea(i, j));
                else t.Ground(Road(x, y) ? Cobble : Beach(x, y) ? Sand(x, y) : Hill(x, y) ? rocks[R(x, y, 8)] : Meadow(x, y), x, y);
                // Where the three neighbours lower in the picture are foggy too, the number of the
                // cloud moves up by Sky.Kinds; cells at the edge of the fog keep the first kinds.
                if (Fog(x, y))
                    t.Add(Sky.Cloud((Fog(x + 1, y) && Fog(x, y + 1) && Fog(x + 1, y + 1) ? Sky.Kinds : 0) + R(x, y, Sky.Kinds)), x, y, 10,
                        R(x, y, 12));
            }
        t.Add(Buildings.Warehouse().Draw(), 7, 14);
        t.Add(Props.Lamp().Draw(), 3, 10);
        foreach (var (x, y, s) in ((int, int, Sprite)[])
        [
            (24, 118, Oak(1)), (70, 96, Fir(2)), (104, 112, Oak(2)), (20, 190, Fir(3)), (156, 92, Fir(5)), (188, 104, Oak(5)),
            (344, 108, Oak(8)), (330, 366, Palm(1)), (462, 262, Palm(2)), (200, 392, Palm(3)), (222, 256, Bush(2)),
        ])
        {
            // A tree snaps to the middle of its cell, as the rest is dropped here: (24, 118) gives
            // cell (-3, 6), which lies at (24, 116).
            double a = (x - OriginX) / 24.0, b = (y - OriginY) / 12.0;
            t.Add(s, (int)Math.Round((a + b) / 2), (int)Math.Round((b - a) / 2), 10);
        }

        // the landlord of the district
        Dozer("Garden Party", 262, 196); Man("Night Guard", woman: false, 208, 222, "strike", 1, 12); Man("Raffle Winner", woman: true, 276, 240, "strike", 3,
        8);
        Man("Apprentice", woman: true, 322, 214, "magic", 3, 12);
        Play("critical hit", 4, 240, 206); Play("thunder", 1, 296, 160);
        // in the meadow
        Dozer("Teapest", 150, 168, 1, 4); Man("Neighbour", woman: false, 178, 178, "strike", 3, 9); Play("hit", 5, 158, 160);
        Dozer("Lawnmoor", 74, 168, 1, 1); Dozer("Dustbun", 112, 214, 2, 3); Play("smoke", 9, 60, 214); Dozer("Sockling", 36, 246, 1, 2);
        // thieves at the store
        Dozer("Wardrobber", 118, 344, 3, 1); Dozer("Sofa So Good", 188, 292, 2, 4); Man("Night Guard", woman: true, 140, 296, "strike", 1, 12); Play("hit", 5,
        174, 282);
        Man("Carpenter", woman: false, 30, 366, "run", 1, 3); Dozer("Picnicker", 160, 366, 2, 1);
        // rocks
        Dozer("Pebblemint", 400, 110); Dozer("Doorstopper", 446, 128, 2, 1); Dozer("Gravelgran", 392, 166, 2, 2); Man("Apprentice", woman: false, 366, 184,
        "cheer", 1, 6);
        Play("level up", 8, 366, 172);
        // the beach
        Dozer("Lost Luggage", 384, 284, 2, 3); Man("Raffle Winner", woman: false, 344, 300, "strike", 1, 9); Dozer("Sandalion", 442, 222, 2,
        1); Dozer("Deckchurl", 300, 344);
        // Beach Bill's pixel falls in cell (15, 8), which is sea, hence the wading.
        Play("puff", 7, 250, 376); Dozer("Beach Bill", 420, 352, 2, 0, wading: true); Play("splash", 5, 384, 356);
        Dozer("Lawn Sheep", 278, 290, 1); Man("Farmer", woman: true, 248, 300, "cheer", 1, 6); Play("hearts", 9, 278, 272);
        return t.Draw(W, H, OriginX, OriginY);
    }

    void Dozer(string name, int x, int y, int facing = 2, int pose = 0, bool wading = false)
    {
        var d = Cast.Of(name);
        if (shadows) Put(Shadows.Mark(wading ? 4 : (int)d.Size), x, y);
        Put(wading ? d.Wade(facing, pose) : d.Stand(facing, pose), x, y);
    }

    void Man(string job, bool woman, int x, int y, string pose, int facing, int frame) =>
        Put(Jobs.All.First(j => j.Name == job).Person(woman).Draw(poses.Get(pose, facing), frame), x, y);

    /// <summary>
    /// The offset of -24 centres the frame of 48 pixels on the spot. The 48 in front moves the cell
    /// by two steps on both axes, but not the picture.
    /// </summary>
    void Play(string effect, int frame, int x, int y) =>
        Put(new(Effects.Frame(Array.FindIndex(Effects.All, e => e.Name == effect), frame), -24, -24), x, y, 48);

    /// <summary>
    /// Puts a picture at any pixel. The map cell nearest to that pixel decides what hides it. Something that flies is hidden as if it were
    /// <paramref name="front"/> pixels nearer to the eye.
    /// </summary>
    void Put(Sprite s, int x, int y, int front = 0)
    {
        // This solves X and Y for the cell: a is x - y and b is x + y. What rounding loses goes
        // into the offset of the sprite, so the picture stays at its exact pixel: (262, 196)
        // becomes cell (5, 4) at (264, 188), moved by -2 and 8.
        double a = (x - OriginX) / 24.0, b = (y + front - OriginY) / 12.0;
        int cx = (int)Math.Round((a + b) / 2), cy = (int)Math.Round((b - a) / 2);
        t.Walk(s with { X = s.X + x - X(cx, cy), Y = s.Y + y - Y(cx, cy) }, cx, cy);
    }

    static readonly Sprite[] rocks = [.. Enumerable.Range(0, 8).Select(i => Ground.Rock(i))];
}
