namespace painter;

/// <summary>A soft ball for tree crowns, bushes, clouds and smoke, in picture coordinates.</summary>
public readonly record struct Ball(double X, double Y, double R, double Flat = 1);

/// <summary>Grown things: shapes without straight edges.</summary>
public static class Forms
{
    /// <summary>The light on a heap of balls at each point: 0 dark to 1 bright, NaN beside the heap. Lower and bigger balls lie in front.</summary>
    public static Func<double, double, double> Heap(params Ball[] balls)
    {
        double top = balls.Min(b => b.Y - b.R * b.Flat), foot = balls.Max(b => b.Y + b.R * b.Flat);
        return (x, y) =>
        {
            double near = double.MinValue, light = double.NaN;
            foreach (var b in balls)
            {
                double dx = (x - b.X) / b.R, dy = (y - b.Y) / (b.R * b.Flat), in2 = 1 - dx * dx - dy * dy;
                if (in2 < 0) continue;
                double dz = Math.Sqrt(in2), z = dz * b.R + b.Y * .6;
                if (z <= near) continue;
                near = z;
                light = .5 - .38 * dx - .50 * dy + .16 * dz - .22 * ((y - top) / (foot - top) - .4);
            }
            return light;
        };
    }

    /// <summary>Round puffs in clean tones, painted in the given order, each over the last: clouds, smoke, foam.</summary>
    public static Canvas Puffs(int w, int h, Ramp ramp, params Ball[] balls)
    {
        var art = new Canvas(w, h);
        foreach (var b in balls)
            art.Fill((x, y) =>
            {
                double dx = (x + .5 - b.X) / b.R, dy = (y + .5 - b.Y) / (b.R * b.Flat);
                if (dx * dx + dy * dy > 1) return default;
                return ramp[(-.5 * dx - .85 * dy) switch { > .30 => 5, > -.30 => 4, > -.68 => 3, _ => 2 }];
            });
        return art;
    }

    /// <summary>
    /// A crown made of overlapping leaf clumps, painted from the top down: each clump has a bright upper rim and a dark
    /// foot, its tone comes from the light on the whole heap.
    /// </summary>
    public static Canvas Leaves(int w, int h, Ramp ramp, Func<double, double, double> light, double size = 4, double step = 3.2, int seed = 1,
        double[]? limits = null)
    {
        limits ??= [.24, .46, .70];
        var art = new Canvas(w, h);
        var clumps = new List<(double X, double Y, double L)>();
        for (int j = 0; j * step < h; j++)
            for (int i = 0; i * step < w; i++)
            {
                double x = (i + .5 + (Noise.At(i, j, seed) - .5) * .9 + (j & 1) * .5) * step, y = (j + .5 + (Noise.At(i, j, seed + 7) - .5) * .9) * step;
                double l = light(x, y);
                if (!double.IsNaN(l)) clumps.Add((x, y, l + (Noise.At(i, j, seed + 13) - .5) * .12));
            }
        foreach (var c in clumps.OrderBy(c => c.Y))
        {
            int tone = 1 + limits.Count(t => c.L > t);
            double r = size * (.85 + .3 * Noise.At((int)(c.X * 9), (int)(c.Y * 9), seed));
            for (int py = (int)(c.Y - r); py <= c.Y + r; py++)
                for (int px = (int)(c.X - r); px <= c.X + r; px++)
                {
                    double dx = (px + .5 - c.X) / r, dy = (py + .5 - c.Y) / (r * .8);
                    if (dx * dx + dy * dy > 1) continue;
                    double rim = -dx * .55 - dy * .85;
                    art[px, py] = ramp[Math.Clamp(rim > .62 ? tone + 1 : rim < -.62 ? tone - 1 : tone, 1, 5)];
                }
        }
        return art;
    }
}
