namespace painter.world;

/// <summary>Clouds over unexplored land, one per cell, larger than the cell so that they leave no gaps.</summary>
static class Sky
{
    public const int Kinds = 4;

    /// <summary>The first four pictures are thin mist, the others thick clouds.</summary>
    public static Sprite Cloud(int frame)
    {
        if (frame < Kinds) return Mist(frame);
        double J(int i) => (Noise.At(i, frame, 41) - .5) * 11;
        Ball[] balls = [new(48 + J(1), 22, 14, .9), new(29 + J(2), 25, 13, .9), new(63, 32 + J(3) / 2, 13, .85), new(16, 34 + J(4) / 2, 12, .85),
            new(40 + J(5), 35, 17, .8), new(57 + J(6), 42, 13, .75), new(26 + J(7), 43, 14, .75)];
        var art = Forms.Puffs(80, 58, Hue.Cloud, balls).Outline(Hue.Cloud[3]);
        // Clouds hang at different heights: the oval below each one covers the gap to the next cloud.
        return new Sprite(new Canvas(80, 58).Oval(40, 40, 27, 15, Hue.Cloud[3]).Draw(art, 0, 0), -40, -38);
    }

    /// <summary>A patch of the low mist over land that is being explored. Patches join into one sheet: only its front edge has a shade.</summary>
    private static Sprite Mist(int seed)
    {
        double J(int i, double most) => (Noise.At(i, seed, 43) - .5) * 2 * most;
        Ball[] balls = [new(39 + J(1, 4), 34 + J(2, 2), 13 + J(3, 2), .7), new(21 + J(4, 3), 36 + J(5, 2), 12 + J(6, 2), .7),
            new(59 + J(7, 3), 36 + J(8, 2), 12 + J(9, 2), .7), new(31 + J(10, 3), 41 + J(11, 2), 13, .75), new(50 + J(12, 3), 41 + J(13, 2), 13, .75)];
        var art = new Canvas(80, 58);
        foreach (Ball b in balls)
            art.Fill((x, y) =>
            {
                double dx = (x + .5 - b.X) / b.R, dy = (y + .5 - b.Y) / (b.R * b.Flat);
                return dx * dx + dy * dy > 1 ? default : Hue.Cloud[(-.4 * dx - .85 * dy) switch { > .35 => 5, > -.62 => 4, _ => 3 }];
            });
        Canvas body = art.Copy();
        return new Sprite(art.Fill((x, y) => body[x, y].None ? default
            : !body[x, y + 2].None ? !body[x, y + 6].None ? body[x, y] : Hue.Cloud[3] : Hue.Cloud[2]), -40, -38);
    }
}
