namespace painter.ui;

/// <summary>What moves on the title: clouds that part, birds, leaves.</summary>
public static class TitleLife
{
    const int View = 240;

    /// <summary>Clouds that hang down from the upper edge of the title, 240 x 60.</summary>
    public static Canvas CloudsAbove() => Forms.Puffs(View, 60, Hue.Cloud,
        [.. Enumerable.Range(0, 13).Select(i => new Ball(i * 21 - 6, 2 + 7 * Noise.At(i, 1, 4), 15 + 7 * Noise.At(i, 2, 4), .8)),
         .. Enumerable.Range(0, 9).Select(i => new Ball(i * 31 + 8, -6 + 5 * Noise.At(i, 3, 4), 20 + 5 * Noise.At(i, 4, 4), .7))]).Outline(Hue.Cloud[3]);

    /// <summary>One heap of the bank of clouds, 170 x 110: large balls over a flat foot.</summary>
    static Canvas Heap(int seed) => Forms.Puffs(170, 110, Hue.Cloud, seed switch
    {
        0 => [new(58, 38, 28, .95), new(98, 32, 24, .9), new(30, 60, 22, .85), new(132, 58, 26, .9), new(78, 62, 36, .72), new(112, 78, 30, .62),
            new(46, 82, 28, .6), new(146, 84, 18, .6)],
        1 => [new(110, 36, 30, .95), new(72, 44, 22, .9), new(142, 64, 20, .85), new(38, 64, 26, .85), new(98, 68, 36, .7), new(58, 84, 30, .58),
            new(134, 86, 26, .58), new(22, 86, 16, .6)],
        _ => [new(84, 34, 30, .92), new(44, 52, 24, .9), new(124, 48, 24, .9), new(84, 66, 40, .66), new(28, 80, 22, .62), new(140, 78, 24, .66),
            new(62, 88, 28, .5), new(112, 90, 26, .5)],
    }).Outline(Hue.Cloud[3]);

    /// <summary>The clouds that cover the view when the title opens: in 90 frames they drift apart to both sides, the lower ones first.</summary>
    public static Layer?[][] Bank()
    {
        const int frames = 90, rows = 9, step = 62, start = 8, glide = 62, beyond = (Title.W - View) / 2;
        Canvas[] heaps = [Heap(0), Heap(1), Heap(2)];
        var layers = new List<Layer?[]>();
        for (int row = rows - 1; row >= 0; row--)
            for (int side = -7; side < 10; side++)
            {
                // three heaps of clouds cover the width of an upright window: the left heap drifts to the left, the right heap to the right, and the middle
                // heap to either side in turn, row by row
                var art = heaps[Noise.Wrap(row + side, heaps.Length)];
                int from = side * 82 - 50 + (row & 1) * 24 - side * row % 2 * 9, y = -row * step - 92 + side % 2 * 12, way = side < 1 || side == 1
                    && row % 2 == 0 ? -1 : 1;
                layers.Add([.. Enumerable.Range(0, frames).Select(f =>
                {
                    double t = Math.Clamp((f - start - row * 1.6) / glide, 0, 1);
                    int x = from + way * (int)(t * t * 330 + Math.Pow(Math.Max(t - .5, 0), 2) * 2400);
                    return x + art.W < -beyond || x > View + beyond ? null : new Layer(art, x, y + (int)(t * 10));
                })]);
            }
        return [.. layers];
    }

    static Canvas[] Read(string rows) => PixelMap.Set(Signs.Key, rows);

    static readonly Canvas[] Wings = Read("""
        .....w..........
        .....Ww.........
        .....wWw........
        ......WWw.......
        Nw....wWWww.....
        .wwwwwwWWWWWWk..
        ..NwwwwwwwwWWWOO
        ....NNwwwwwNN...
        ................
        ................
        ................

        ................
        ................
        ................
        .......wwwWWW...
        Nw...wWWWWWWWW..
        .wwwwwwwwwwWWWk.
        ..NwwwwwwwwwWWOO
        ....NNwwwwwNN...
        ................
        ................
        ................

        ................
        ................
        ................
        ................
        Nw.....wwwwWWW..
        .wwwwwwWWWWWWWk.
        ..NwwwWWWwwwWWOO
        ....NwWWwwwNN...
        .....wWww.......
        .....wWw........
        .....Nw.........
        """);

    /// <summary>Three kinds, flying to the right: gulls, tits and robins, all in the service of the post.</summary>
    public static Layer?[][] Birds()
    {
        int[] beat = [0, 0, 1, 2, 2, 2, 1, 1, 0, 0];
        return [.. Enumerable.Range(0, 3).Select(kind => (Layer?[])[.. beat.Select(b => new Layer(Bird(kind, b)))])];
    }

    static Canvas Bird(int kind, int wing)
    {
        var art = Wings[wing].Copy();
        if (kind > 0) art = art.Map(c => c.Ramp == Hue.Cream ? (kind == 1 ? Hue.Blue : Hue.Wood)[c.Step - 1] : c.Ramp == Hue.Cloud
            ? (kind == 1 ? Hue.Blue : Hue.Wood)[4] : c);
        // tits and robins have a coloured breast, gulls carry a letter
        if (kind > 0) art.Fill((x, y) => y is 6 or 7 && x is > 7 and < 13 && !art[x, y].None ? (kind == 1 ? Hue.Yellow : Hue.Red)[y == 6 ? 4 : 3] : default);
        if (kind == 0) art.Rect(8, 8, 5, 3, Hue.Cream[5]).Rect(10, 9, 1, 1, Hue.Red[3]);
        return art.Cut(-1, -1, 20, 14).Outline(Hue.Ink[1]);
    }

    static readonly Canvas[] Falling = Read("""
        ..LMM.
        .LMMMl
        LMMMLl
        LMMLl.
        .lll..
        l.....

        ...LMM
        .LMMLl
        LMLll.
        lll...

        LMMMLl
        .lllll

        LLl...
        .MMLl.
        ..MMLl
        ...MMl
        .....l
        """);

    /// <summary>Leaf, petal and yellow leaf, turning over.</summary>
    public static Layer?[][] Leaves()
    {
        Ramp[] kinds = [Hue.Leaf, Hue.Pink, Hue.Yellow];
        int[] turn = [0, 1, 2, 3, 0, 1, 2, 3];
        return [.. kinds.Select(ramp => (Layer?[])[.. turn.Select((t, f) =>
        {
            var leaf = Falling[t].Copy().Swap(Hue.Leaf, ramp);
            if (f > 3) leaf = leaf.Flip();
            return new Layer(new Canvas(10, 10).Draw(leaf, (10 - leaf.W) / 2, (10 - leaf.H) / 2).Outline());
        })])];
    }
}
