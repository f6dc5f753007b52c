namespace painter.dozers;

enum Mood { Sleepy, Nod, Yawn, Cross }

/// <summary>One drawing of a Dozer's movements. Feet and body follow it, the rest is up to the painter.</summary>
/// <param name="Up">how high the body is carried</param>
/// <param name="Lean">to the front, in degrees</param>
/// <param name="Roll">to the side, in degrees</param>
/// <param name="Left">how high that foot is lifted</param>
/// <param name="Tall">stretched above 1, squeezed below</param>
/// <param name="Reach">1 in a blow, -1 before it</param>
/// <param name="Side">1 when it looks to the right of the screen, -1 to the left</param>
/// <param name="Back">seen from behind</param>
sealed record Pose(Mood Mood = Mood.Sleepy, double Up = 0, double Lean = 0, double Roll = 0, double Left = 0, double Right = 0, double Tall = 1,
    double Reach = 0, int Side = -1, bool Back = false)
{
    /// <summary><see cref="Side"/> along the body's own x axis. Seen from behind, that axis leads to the left of the screen.</summary>
    public int Out => Back ? -Side : Side;

    /// <summary>The drawings of a sheet from left to right.</summary>
    public static readonly Pose[] All =
    [
        new(),
        new(Mood.Nod, 1, 2, -5, 2.5, 0, 1.03),
        new(Mood.Sleepy, 1, 2, 5, 0, 2.5, 1.03),
        new(Mood.Yawn, 0, -13, 0, 0, 0, .97, Reach: -1),
        new(Mood.Cross, 1, 12, 0, 0, 1, 1.04, 1),
    ];

    /// <summary>Adds feet of fog, and puts all parts that are added next, the body, above them.</summary>
    public Toy Stand(Toy t, double apart, double size, double front = 1, double high = 3)
    {
        foreach (var (side, lift) in ((int, double)[])[(-1, Left), (1, Right)])
            t.Add(Shape.Egg(apart * side, size * .7 + lift, front + lift * .6 + Reach, size, size * .72, size * 1.2), Hue.Cloud, 4);
        t.Here = Place.Ground.Move(0, high + Up, Reach * 2).Turn(Lean, 0, Roll).Squeeze(1 / Math.Sqrt(Tall), Tall, 1 / Math.Sqrt(Tall));
        return t;
    }
}
