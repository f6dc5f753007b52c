namespace painter.world;

/// <summary>Clouds over unexplored land, one per cell, larger than the cell so that they close.</summary>
static class Sky
{
    /// <summary>Frame 0 thin, 1 thick, 2 folding away.</summary>
    public static Sprite Cloud(int frame, int seed = 0)
    {
        double J(int i) => (Noise.At(i, seed, 41) - .5) * 5;
        Ball[] balls = frame switch
        {
            0 => [new(44 + J(1), 33, 9, .8), new(30, 36 + J(2) / 2, 8, .8), new(55, 38, 8, .75), new(41, 41 + J(3) / 2, 10, .7)],
            1 => [new(48 + J(1), 22, 14, .9), new(29 + J(2), 25, 13, .9), new(63, 32 + J(3) / 2, 13, .85), new(16, 34 + J(4) / 2, 12, .85),
                new(40 + J(5), 35, 17, .8), new(57 + J(6), 42, 13, .75), new(26 + J(7), 43, 14, .75)],
            _ => [new(46, 36, 6, .8), new(33, 38, 5, .8), new(41, 41, 6, .7)],
        };
        var art = Forms.Puffs(80, 58, Hue.Cloud, balls).Outline(Hue.Cloud[3]);
        // Clouds hang at different heights: what lies below one covers the gap to the next.
        if (frame == 1) art = new Canvas(80, 70).Oval(40, 44, 27, 21, Hue.Cloud[3]).Draw(art, 0, 0);
        return new Sprite(art, -40, -38);
    }
}
