namespace painter.dozers;

/// <summary>Distance from a point to a form's surface, negative inside.</summary>
public delegate double Form(V3 p);

/// <summary>The colour of a form at a point, before light and shadow change it. Step 3 of a ramp is its base colour.</summary>
public delegate Ink Dye(V3 p);

/// <summary>
/// A soft object made of forms, drawn pixel by pixel in the map's view with the world's light. Units are pixels. Seen from
/// its front: x to the right, y up, z towards the eye. The point (0, 0, 0) stands on the ground.
/// </summary>
/// <param name="above">from how many degrees above one looks: 30 as on the map for furniture, less shows more of a face</param>
public sealed class Toy(double above = 30)
{
    static readonly V3 Light = new V3(-.50, .74, .36).Unit;
    readonly double Sin = Math.Sin(above * Math.PI / 180), Cos = Math.Cos(above * Math.PI / 180);

    public sealed record Part(Form Form, Dye Dye, Place Place, bool Line, int Gloss)
    {
        // Reckoned once, as Far is asked for millions of times.
        readonly V3 at = Place.At, x = Place.X * (1 / Place.Size.X), y = Place.Y * (1 / Place.Size.Y), z = Place.Z * (1 / Place.Size.Z);
        readonly double least = Place.Least;

        public double Far(V3 p)
        {
            p -= at;
            return Form(new(p.Dot(x), p.Dot(y), p.Dot(z))) * least;
        }
    }

    readonly List<Part> parts = [];
    readonly List<(V3 At, V3 Out, Func<bool, Canvas> Art)> stamps = [];

    /// <summary>Where the parts that are added next stand, how they're turned and how much each of them is squeezed.</summary>
    public Place Here { get; set; } = Place.Ground;

    /// <param name="line">a dark line where the part hides something farther away</param>
    /// <param name="gloss">1 shows a gleam on the lit side, -1 flattens the light</param>
    public Toy Add(Form form, Dye dye, bool line = true, int gloss = 0)
    {
        parts.Add(new(form, dye, Here, line, gloss));
        return this;
    }

    public Toy Add(Form form, Ramp ramp, int step = 3, bool line = true, int gloss = 0) => Add(form, _ => ramp[step], line, gloss);

    /// <summary>
    /// A small picture stuck on the surface: seen when that place is in view and its outer side looks to the eye. <paramref name="art"/> gets true when the toy
    /// looks to the left.
    /// </summary>
    public Toy Stick(V3 at, V3 outward, Func<bool, Canvas> art)
    {
        stamps.Add((Here.Out(at), (Here.Out(at + outward) - Here.Out(at)).Unit, art));
        return this;
    }

    /// <summary>The point of the surface that is seen from the front at (x, y).</summary>
    public V3 Front(double x, double y)
    {
        for (double z = 90; z > -90; z -= .25)
            if (parts.Any(b => b.Far(Here.Out(new(x, y, z))) < 0)) return new(x, y, z);
        return new(x, y, 0);
    }

    readonly record struct Hit(Part? Part, double Near, V3 Normal, int Tone);

    /// <summary>
    /// Draws into a cell of the given size with the feet at (footX, footY). With a turn of 0 degrees the toy faces the viewer, with 90 it looks to the right.
    /// </summary>
    public Canvas Draw(int w, int h, int footX, int footY, double turn)
    {
        double s = Math.Sin(turn * Math.PI / 180), c = Math.Cos(turn * Math.PI / 180);
        V3 Own(V3 p) => new(p.X * c - p.Z * s, p.Y, p.X * s + p.Z * c);          // from the eye's axes to the toy's
        V3 Eye(V3 p) => new(p.X * c + p.Z * s, p.Y, -p.X * s + p.Z * c);
        V3 toEye = Own(new(0, Sin, Cos)), light = Own(Light);
        var art = new Canvas(w, h);
        var seen = new Hit[w, h];
        V3 Pixel(double x, double y) => Own(new(x - footX, (footY - y) * Cos, (y - footY) * Sin));
        Parallel.For(0, (h + Tile - 1) / Tile, row =>
        {
            int top = row * Tile, bottom = Math.Min(top + Tile, h);
            for (int left = 0; left < w; left += Tile)
            {
                double begin = Approach(Pixel(left + Tile / 2.0, top + Tile / 2.0), toEye);
                if (begin <= Behind) continue;
                for (int y = top; y < bottom; y++)
                    for (int x = left; x < Math.Min(left + Tile, w); x++)
                        (art[x, y], seen[x, y]) = Look(Pixel(x + .5, y + .5), begin, toEye, light);
            }
        });
        Lines(art, seen);
        Clean(art);
        foreach (var (at, outward, paint) in stamps)
        {
            var p = Eye(at);
            var stamp = paint(turn < 0);
            if (outward.Dot(toEye) < .12) continue;
            double near = p.Y * Sin + p.Z * Cos;
            int x = (int)Math.Floor(p.X + footX - stamp.W / 2.0 + .5), y = (int)Math.Floor(footY - (p.Y * Cos - p.Z * Sin) - stamp.H / 2.0 + .5);
            for (int j = 0; j < stamp.H; j++)
                for (int i = 0; i < stamp.W; i++)
                    if (x + i >= 0 && y + j >= 0 && x + i < w && y + j < h && !stamp[i, j].None && seen[x + i, y + j] is { Part: not null } hit
                        && hit.Near < near + 3)
                        art[x + i, y + j] = stamp[i, j];
        }
        return art;
    }

    const int Tile = 4;
    const double Before = 130, Behind = -130;

    /// <summary>
    /// Follows the lines of sight of all pixels of a tile at once, up to where one of them may meet a part.
    /// Returns how far in front of (0, 0, 0) that is.
    /// </summary>
    double Approach(V3 from, V3 toEye)
    {
        const double around = Tile * .75 * Way.Steep;
        double t = Before;
        var way = new Way(parts, stackalloc double[parts.Count]);
        while (t > Behind)
        {
            double near = way.Nearest(from + toEye * t).Near;
            if (near < around + 1) break;
            double step = (near - around) / Way.Steep;
            t -= step;
            way.Go(step);
        }
        return t;
    }

    (Ink, Hit) Look(V3 from, double t, V3 toEye, V3 light)
    {
        var way = new Way(parts, stackalloc double[parts.Count]);
        for (int i = 0; i < 160 && t > Behind; i++)
        {
            V3 p = from + toEye * t;
            var (near, nearest) = way.Nearest(p);
            if (near > .03)
            {
                double step = Math.Max(near * .92, .03);
                t -= step;
                way.Go(step);
                continue;
            }
            var part = parts[nearest];
            var n = Normal(part, p);
            int tone = (n.Dot(light), part.Gloss) switch
            {
                ( > .94, 1) => 2,
                ( > .62, >= 0) => 1,
                ( > .78, _) => 1,
                ( > -.02, _) => 0,
                ( > -.5, _) => -1,
                (_, < 0) => -1,
                _ => -2
            };
            if (tone > -1 && Shaded(p + n * .6, light)) tone = Math.Min(tone - 1, 0);
            var ink = part.Dye(part.Place.In(p));
            return ink.None ? default : (ink.Lit(tone), new(part, t, n, tone));
        }
        return default;
    }

    /// <summary>
    /// Finds the part nearest to a point that moves along a line of sight. A part that was far away is measured again only when it can have become the nearest.
    /// </summary>
    ref struct Way(List<Part> parts, Span<double> atLeast)
    {
        /// <summary>
        /// The most by which a measured distance changes when the point moves by 1. More than 1, as squeezed and curled forms measure inexactly.
        /// </summary>
        public const double Steep = 1.5;

        readonly Span<double> atLeast = atLeast;
        int last;

        public (double Near, int Part) Nearest(V3 p)
        {
            double limit = atLeast[last] = parts[last].Far(p), near = double.MaxValue;
            int nearest = 0;
            for (int k = 0; k < atLeast.Length; k++)
            {
                if (atLeast[k] > limit) continue;
                if (k != last) atLeast[k] = parts[k].Far(p);
                if (atLeast[k] < near) (near, nearest) = (atLeast[k], k);
                if (near < limit) limit = near;
            }
            return (near, last = nearest);
        }

        public readonly void Go(double step)
        {
            foreach (ref double d in atLeast) d -= step * Steep;
        }
    }

    static V3 Normal(Part b, V3 p)
    {
        const double e = .12;
        return new V3(b.Far(p + new V3(e, 0, 0)) - b.Far(p - new V3(e, 0, 0)), b.Far(p + new V3(0, e, 0)) - b.Far(p - new V3(0, e, 0)),
            b.Far(p + new V3(0, 0, e)) - b.Far(p - new V3(0, 0, e))).Unit;
    }

    bool Shaded(V3 from, V3 light)
    {
        var way = new Way(parts, stackalloc double[parts.Count]);
        for (double t = .8; t < 40;)
        {
            double d = way.Nearest(from + light * t).Near;
            if (d < .05) return true;
            double step = Math.Max(d, .3);
            t += step;
            way.Go(step);
        }
        return false;
    }

    /// <summary>A dark line where a nearer part hides a farther one, a bright one along lit edges.</summary>
    static void Lines(Canvas art, Hit[,] seen)
    {
        var old = art.Copy();
        for (int y = 0; y < art.H; y++)
            for (int x = 0; x < art.W; x++)
            {
                var me = seen[x, y];
                if (me.Part == null) continue;
                bool behind = false, edge = false;
                foreach (var (i, j) in ((int, int)[])[(1, 0), (0, 1), (-1, 0), (0, -1)])
                {
                    if (old[x + i, y + j].None) continue;
                    var it = seen[x + i, y + j];
                    if (it.Part != me.Part && it.Part!.Line && it.Near - me.Near > 1.2 || it.Near - me.Near > 5) behind = true;
                    else if (i + j > 0 && it.Part == me.Part && me.Normal.Dot(it.Normal) < .8 && me.Tone > it.Tone) edge = true;
                }
                if (behind) art[x, y] = old[x, y].Ramp[old[x, y].Step > 2 ? 1 : 0];
                else if (edge) art[x, y] = old[x, y].Lit(1);
            }
    }

    /// <summary>Single stray pixels take the tone of their neighbours.</summary>
    static void Clean(Canvas art)
    {
        var old = art.Copy();
        for (int y = 1; y < art.H - 1; y++)
            for (int x = 1; x < art.W - 1; x++)
            {
                if (old[x, y].None) continue;
                Ink[] near = [old[x + 1, y], old[x - 1, y], old[x, y + 1], old[x, y - 1]];
                if (near.Contains(old[x, y])) continue;
                var most = near.Where(c => !c.None && c.Ramp == old[x, y].Ramp).GroupBy(c => c).OrderByDescending(g => g.Count()).FirstOrDefault();
                if (most != null && most.Count() >= 2) art[x, y] = most.Key;
            }
    }
}

/// <summary>A place in space with its own axes: where a part stands, how it's turned and how much it is squeezed.</summary>
public readonly record struct Place(V3 X, V3 Y, V3 Z, V3 At, V3 Size)
{
    public static readonly Place Ground = new(new(1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(0, 0, 0), new(1, 1, 1));

    public double Least => Math.Min(Size.X, Math.Min(Size.Y, Size.Z));
    public V3 In(V3 p) { p -= At; return new(p.Dot(X) / Size.X, p.Dot(Y) / Size.Y, p.Dot(Z) / Size.Z); }
    public V3 Out(V3 p) => X * (p.X * Size.X) + Y * (p.Y * Size.Y) + Z * (p.Z * Size.Z) + At;

    public Place Move(double x, double y, double z) => this with { At = Out(new(x, y, z)) };
    public Place Squeeze(double x, double y, double z) => this with { Size = new(Size.X * x, Size.Y * y, Size.Z * z) };

    /// <summary>Turns, in degrees: nod to the front, spin to the right, roll to the right.</summary>
    public Place Turn(double nod = 0, double spin = 0, double roll = 0)
    {
        var (x, y, z) = (X, Y, Z);
        static (V3, V3) Rot(V3 a, V3 b, double deg)
        {
            double r = deg * Math.PI / 180, c = Math.Cos(r), s = Math.Sin(r);
            return (a * c + b * s, b * c - a * s);
        }
        (z, x) = Rot(z, x, spin);
        (y, z) = Rot(y, z, nod);
        (y, x) = Rot(y, x, roll);
        return this with { X = x, Y = y, Z = z };
    }
}
