using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>What several Dozers have in common.</summary>
static class Parts
{
    /// <summary>For stripes, checks and segments: true for values from 1 to 2, from 3 to 4 and so on, false for those between.</summary>
    public static bool Odd(double value) => Noise.Wrap((int)Math.Floor(value), 2) == 1;

    /// <summary>For joints, boards and courses of stones: true on a thin line that comes back every so many units.</summary>
    public static bool Joint(double value, int every) => Noise.Wrap((int)Math.Floor(value), every) == 0;

    public static readonly Canvas Dot = PixelMap.Read("k:ink0", "k\nk");

    /// <summary>The sign of a landlord: a striped night cap that hangs over to the right, sitting on the given place.</summary>
    public static Toy Cap(this Toy t, double x, double y, double z, double r, Ramp? ramp = null)
    {
        var stand = t.Here;
        t.Here = stand.Move(x, y, z);
        t.Add(Hose((0, 0, 0, r), (r * .1, r * .9, 0, r * .82), (r * .8, r * 1.7, 0, r * .5), (r * 1.8, r * 1.6, 0, r * .32), (r * 2.3, r * .8, 0, r * .2)),
            p => Odd(Math.Sqrt(p.Y * p.Y + p.X * p.X * (p.X > 0 ? 1 : .1)) / (r * .36)) ? (ramp ?? Hue.Blue)[3] : Hue.Cloud[4]);
        t.Add(Ball(r * 2.4, r * .5, .5, r * .42), Hue.Yellow, 4);
        t.Here = stand;
        return t;
    }

    /// <summary>
    /// The feet of an XL landlord, which are fog and as large as bean bags. The body, which the caller adds next, stands <paramref name="high"/> above the
    /// ground.
    /// </summary>
    public static Toy Paws(Pose a, double apart, double front, double high, double above = 20)
    {
        var t = new Toy(above);
        foreach (var (side, lift) in ((int, double)[])[(-1, a.Left * 2), (1, a.Right * 2)])
            t.Add(Join(2, Egg(apart * side, 6 + lift, front, 12, 7, 15), Egg((apart + 5) * side, 5 + lift, front + 10, 6, 5, 7),
                Egg((apart - 5) * side, 5 + lift, front + 11, 6, 5, 7)), Hue.Cloud, 4);
        t.Here = Place.Ground.Move(0, high + a.Up * 2, a.Reach * 8).Turn(a.Lean * .6, 0, a.Roll * .5);
        return t;
    }
}
