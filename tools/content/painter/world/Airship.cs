namespace painter.world;

/// <summary>The airship, bow to the lower right like the ship: a long envelope with fins over a small boat.</summary>
static class Airship
{
    const int Width = 160, Height = 120;
    const double Long = 52, Thick = 20, Up = 38;
    static readonly V3 Light = new V3(-.45, .72, .53).Unit, Eye = new(1, 1, 1);

    /// <summary>A fin at the stern: the normal of its plane, and which points of that plane it covers.</summary>
    sealed record Fin(V3 Normal, Func<V3, bool> Covers);

    static readonly Fin[] Fins =
    [
        new(new(0, 0, 1), p => Tail(p.X, Math.Abs(p.Y))),
        new(new(0, 1, 0), p => Tail(p.X, Math.Abs(p.Z))),
    ];

    static bool Tail(double x, double out_) => x < -30 && x > -Long - 4 && out_ < Math.Min(27, (-26 - x) * 1.3) && out_ > (-Long + 8 - x) * 1.6;

    public static Canvas Draw()
    {
        var boat = Boat().Bare();
        // Where the point between boat and envelope lies in the picture.
        const int midX = Width / 2, ground = Height - 14;
        var art = new Canvas(Width, Height).Draw(boat.Art, midX - 12 + boat.X + Model.Cell, ground - 18 + boat.Y + 2 * 12);
        foreach (var (x, z) in ((int, int)[])[(-20, -7), (-20, 7), (16, -7), (16, 7)])
            art.Line(midX + x - z, ground - 14 + (x + z) / 2, midX + x - z, ground - 34 + (x + z) / 2, Hue.Wood[2]);
        return new Canvas(Width, Height).Draw(art, 0, 0).Draw(Envelope(midX, ground), 0, 0).Outline();
    }

    static Model Boat()
    {
        var planks = Skins.Planks(Hue.Wood, 3);
        return new Model(2, 1)
            .Loft(new(6, 7, 34, 10), 0, new(2, 4, 44, 16), 9, planks, Skins.Boards(Hue.Wood, 4))
            .Box(1, 9, 3, 46, 2, 18, Skins.Plain(Hue.Red), Skins.Boards(Hue.Wood, 4));
    }

    static Canvas Envelope(int midX, int ground) => new Canvas(Width, Height).Fill((px, py) =>
    {
        double right = px + .5 - midX, down = py + .5 - ground + Up;
        V3 from = new(down + right / 2, 0, down - right / 2);
        double near = double.MinValue;
        Ink seen = default;
        V3 round = new(1 / (Long * Long), 1 / (Thick * Thick), 1 / (Thick * Thick));
        V3 Times(V3 p) => new(p.X * round.X, p.Y * round.Y, p.Z * round.Z);
        double a = Times(Eye).Dot(Eye), b = Times(from).Dot(Eye), c = Times(from).Dot(from) - 1, root = b * b - a * c;
        if (root >= 0)
        {
            near = (-b + Math.Sqrt(root)) / a;
            V3 p = from + Eye * near;
            seen = Cloth(p, Tone(Times(p).Unit.Dot(Light)));
        }
        foreach (var (normal, covers) in Fins)
        {
            double away = -from.Dot(normal) / Eye.Dot(normal);
            if (away > near && covers(from + Eye * away)) (near, seen) = (away, Hue.Teal[normal.Y > 0 ? 4 : 3]);
        }
        return seen;
    });

    static int Tone(double light) => light switch { > .86 => 5, > .45 => 4, > .0 => 3, > -.45 => 2, _ => 1 };

    /// <summary>The colour of the balloon's cloth: stripes from tip to tip, and a cap at each end.</summary>
    static Ink Cloth(V3 p, int tone)
    {
        if (Math.Abs(p.X) > Long * .86) return Hue.Yellow[tone];
        double turn = Math.Atan2(p.Z, p.Y) / Math.Tau * 10 + 10.05;
        return (int)turn % 2 == 0 ? Hue.Red[Math.Max(1, tone - 1)] : Hue.Cream[tone];
    }
}
