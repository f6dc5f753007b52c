namespace painter.dozers;

/// <summary>The solid forms that a <see cref="Toy"/> is made of, and what can be done with them.</summary>
public static class Shape
{
    static double Len(double a, double b) => Math.Sqrt(a * a + b * b);
    static double Len(V3 p) => Math.Sqrt(p.Dot(p));

    public static Form Ball(double x, double y, double z, double r) => p => Len(p - new V3(x, y, z)) - r;

    public static Form Egg(double x, double y, double z, double rx, double ry, double rz) => p =>
    {
        V3 q = p - new V3(x, y, z), a = new(q.X / rx, q.Y / ry, q.Z / rz), b = new(a.X / rx, a.Y / ry, a.Z / rz);
        double k = Len(a), g = Len(b);
        return g < 1e-9 ? -Math.Min(rx, Math.Min(ry, rz)) : k * (k - 1) / g;
    };

    /// <summary>A box standing on y, with rounded edges.</summary>
    public static Form Box(double x, double y, double z, double w, double h, double d, double round = .6) => p =>
    {
        double a = Math.Abs(p.X - x) - w / 2 + round, b = Math.Abs(p.Y - y - h / 2) - h / 2 + round, c = Math.Abs(p.Z - z) - d / 2 + round;
        return Len(new V3(Math.Max(a, 0), Math.Max(b, 0), Math.Max(c, 0))) + Math.Min(Math.Max(a, Math.Max(b, c)), 0) - round;
    };

    /// <summary>An upright round thing standing on y: drum, plate, cone.</summary>
    public static Form Drum(double x, double y, double z, double low, double h, double high, double round = .5) => p =>
    {
        double t = Math.Clamp((p.Y - y) / h, 0, 1), r = low + (high - low) * t, slope = (low - high) / h;
        double a = (Len(p.X - x, p.Z - z) - r) / Math.Sqrt(1 + slope * slope) + round, b = Math.Abs(p.Y - y - h / 2) - h / 2 + round;
        return Len(Math.Max(a, 0), Math.Max(b, 0)) + Math.Min(Math.Max(a, b), 0) - round;
    };

    /// <summary>A rod between two points, its thickness running from one radius to the other.</summary>
    public static Form Rod(V3 a, V3 b, double ra, double rb)
    {
        V3 ab = b - a;
        double len = ab.Dot(ab);
        return p =>
        {
            double t = Math.Clamp((p - a).Dot(ab) / len, 0, 1);
            return Len(p - a - ab * t) - (ra + (rb - ra) * t);
        };
    }

    /// <summary>A bent rod through several points (x, y, z, radius).</summary>
    public static Form Hose(params (double X, double Y, double Z, double R)[] at)
    {
        var rods = at.Zip(at.Skip(1)).Select(s => Rod(new(s.First.X, s.First.Y, s.First.Z), new(s.Second.X, s.Second.Y, s.Second.Z), s.First.R, s.Second.R))
            .ToArray();
        return Join(1.2, rods);
    }

    /// <summary>Cloth or board of a given width across x, bent along points (y, z).</summary>
    public static Form Band(double width, double thick, params (double Y, double Z)[] at) => p =>
    {
        double near = double.MaxValue;
        for (int i = 1; i < at.Length; i++)
        {
            double ay = at[i - 1].Y, az = at[i - 1].Z, by = at[i].Y - ay, bz = at[i].Z - az;
            double t = Math.Clamp(((p.Y - ay) * by + (p.Z - az) * bz) / (by * by + bz * bz), 0, 1);
            near = Math.Min(near, Len(p.Y - ay - by * t, p.Z - az - bz * t));
        }
        double a = near - thick / 2, b = Math.Abs(p.X) - width / 2;
        return Len(Math.Max(a, 0), Math.Max(b, 0)) + Math.Min(Math.Max(a, b), 0);
    };

    /// <summary>A ring around the upright axis.</summary>
    public static Form Ring(double x, double y, double z, double r, double thick) => p => Len(Len(p.X - x, p.Z - z) - r, p.Y - y) - thick;

    public static Form Join(double soft, params Form[] forms) => p =>
    {
        double d = forms[0](p);
        for (int i = 1; i < forms.Length; i++)
        {
            double e = forms[i](p), k = soft <= 0 ? 0 : Math.Max(soft - Math.Abs(d - e), 0) / soft;
            d = Math.Min(d, e) - k * k * soft / 4;
        }
        return d;
    };

    /// <summary>Curls and tufts: a surface that goes up and down by the given depth.</summary>
    public static Form Curly(this Form a, double deep, double often = 1.25) => p =>
    {
        double d = a(p);
        return d > deep * 2 ? d - deep : d - deep * Math.Sin(p.X * often) * Math.Sin(p.Y * often + .6) * Math.Sin(p.Z * often + .3);
    };

    public static Form Less(this Form a, Form b) => p => Math.Max(a(p), -b(p));
    public static Form And(this Form a, Form b) => p => Math.Max(a(p), b(p));

    /// <summary>Cuts a form at a plane through a point: what lies on the side to which the normal points is taken away.</summary>
    public static Form Clip(this Form a, V3 normal, V3 through) { var n = normal.Unit; return p => Math.Max(a(p), n.Dot(p - through)); }

    /// <summary>A form moved, turned and squeezed as <paramref name="place"/> says.</summary>
    public static Form In(this Form a, Place place) => p => a(place.In(p)) * place.Least;
}
