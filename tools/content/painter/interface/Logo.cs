/*
 * Paints the game's title picture: a crown, gilded letters on a lacquer plate and an empty ribbon.
 * Paint leads: Letter describes a letter as shapes to add and to cut, Glyph makes a flat drawing
 * of them, and Gild shades it by its edges. The plate is derived from the finished letters, then
 * everything is laid from back to front. Places are fixed numbers that fit together, so moving one
 * part may mean moving others.
 */
namespace painter.ui;

/// <summary>The name of the game in slab capitals, made of stems, arms and bows; V and A are the two large ones.</summary>
public static class Logo
{
    /// <summary>
    /// Arms have fixed places that count on these widths: E's middle arm starts at 8, inside a stem
    /// from 3 to 11, and would hang loose from a thinner one.
    /// </summary>
    const int Thick = 8, Thin = 4;

    delegate bool Shape(double x, double y);

    static Shape Box(double x, double y, double w, double h) => (a, b) => a >= x && b >= y && a < x + w && b < y + h;
    static Shape Oval(double cx, double cy, double rx, double ry) => (a, b) => (a - cx) * (a - cx) / (rx * rx) + (b - cy) * (b - cy) / (ry * ry) <= 1;
    /// <summary>A leaning stem from the point above to the point below.</summary>
    static Shape Lean(double top, double y0, double foot, double y1, double wide) => (a, b) =>
        b >= y0 && b < y1 && top + (foot - top) * (b - y0) / (y1 - y0) is var x && a >= x && a < x + wide;

    static (int W, int H, Shape[] Add, Shape[] Cut) Letter(char c, int h) => c switch
    {
        'V' => (38, h, [Lean(3, 0, 15, h, Thick + 3), Lean(29, 0, 20, h, Thin + 1), Box(0, 0, 18, 4), Box(24, 0, 14, 4)], []),
        'A' => (39, h, [Lean(15, 0, 5, h, Thin + 1), Lean(14, 0, 25, h, Thick + 3), Box(10, h - 15, 18, 4), Box(0, h - 4, 13, 4), Box(21, h - 4, 18, 4)], []),
        'E' => (23, h, [Box(3, 0, Thick, h), Box(0, 0, 23, 4), Box(0, h - 4, 23, 4), Box(8, h / 2 - 2, 10, 4), Box(20, 0, 3, 9), Box(20, h - 9, 3, 9),
            Box(16, h / 2 - 5, 3, 10)], []),
        'L' => (22, h, [Box(3, 0, Thick, h), Box(0, 0, 15, 4), Box(0, h - 4, 22, 4), Box(19, h - 10, 3, 10)], []),
        'M' => (33, h, [Box(4, 0, Thin, h), Box(22, 0, Thick, h), Lean(3, 0, 14, h - 6, 8), Lean(23, 0, 14, h - 6, 5), Box(0, h - 4, 12, 4),
            Box(18, h - 4, 15, 4), Box(0, 0, 9, 4), Box(24, 0, 9, 4)], []),
        'O' => (29, h, [Oval(14.5, h / 2.0, 14.5, h / 2.0 + .3)], [Oval(14.5, h / 2.0, 6.2, h / 2.0 - 4)]),
        'R' => (28, h, [Box(3, 0, Thick, h), Box(0, 0, 15, 4), Box(0, h - 4, 14, 4), Oval(14, 9, 11, 9.3), Lean(11, 15, 19, h, Thick), Box(17, h - 4, 11, 4)],
            [(x, y) => x >= 11 && Oval(13, 9, 5, 5)(x, y)]),
        _ => (14, h, [Box(3, 0, Thick, h), Box(0, 0, 14, 4), Box(0, h - 4, 14, 4)], []),
    };

    static Canvas Glyph(char c, int h)
    {
        // Shapes are tested at the middle of each dot, hence the .5. A cut wins over every added
        // shape.
        var (w, _, add, cut) = Letter(c, h);
        return new Canvas(w, h).Fill((x, y) => add.Any(s => s(x + .5, y + .5)) && !cut.Any(s => s(x + .5, y + .5)) ? Hue.Yellow[3] : default);
    }

    /// <summary>Gold: bright edges to the light, deep ones away from it, warmer towards the foot.</summary>
    static Canvas Gild(Canvas body, Ink line)
    {
        // One dot wider on each side, to leave room for the line; i and j below are places in the
        // body.
        var art = new Canvas(body.W + 2, body.H + 2);
        bool Full(int x, int y) => !body[x, y].None;
        art.Fill((x, y) =>
        {
            int i = x - 1, j = y - 1;
            if (!Full(i, j)) return default;
            if (!Full(i, j - 1)) return Hue.Yellow[5];
            if (!Full(i, j + 1)) return Hue.Orange[1];
            if (!Full(i - 1, j)) return Hue.Yellow[5];
            if (!Full(i + 1, j)) return Hue.Orange[2];
            // With a height of 34 and no dither, the tones change at rows 13 and 24. The dither
            // blurs these borders.
            double t = j / (double)body.H + (Noise.Dither(x, y) - .5) * .1;
            return t < .36 ? Hue.Yellow[4] : t < .68 ? Hue.Yellow[3] : Hue.Orange[3];
        });
        return art.Ring(line);
    }

    public static Canvas Crown()
    {
        (int X, int High)[] tips = [(-20, 13), (-10, 17), (0, 21), (10, 17), (20, 13)];
        var art = new Canvas(47, 32).Fill((x, y) =>
        {
            double dx = x - 23, up = 28 - y;
            if (Math.Abs(dx) > 20 + up * .12 || up < 0) return default;
            // Each tip falls by 2.6 per column. Halfway between the middle tips, 21 - 5 * 2.6 = 8
            // is less than 9, so the solid band takes over there.
            double high = tips.Max(t => t.High - Math.Abs(dx - t.X) * 2.6);
            return up < Math.Max(9, high) ? Hue.Yellow[3] : default;
        });
        foreach (var (x, high) in tips) art.Oval(23.5 + x * 1.06, 28.5 - high, 2.6, 2.6, Hue.Yellow[3]);
        var gold = Gild(art, Hue.Red[0]);
        // A groove across the band. Gild has shifted the crown by one, so columns 4 to 44 are just
        // its body here, and the line at both sides stays.
        for (int x = 4; x < 45; x++) if (!gold[x, 22].None) { gold[x, 22] = Hue.Orange[1]; gold[x, 23] = Hue.Yellow[5]; }
        for (int i = -2; i <= 2; i++)
            gold.Draw(PixelMap.Read(Signs.Key, i % 2 == 0 ? ".RR.\nPRRr\nRRRr\n.rr." : ".jA.\nqAAa\nAAaa\n.aa."), 22 + i * 9, 25);
        return gold;
    }

    /// <summary>Ribbon with folded ends under the name. The game writes on it, in the player's language.</summary>
    static Canvas Ribbon(int w)
    {
        var art = new Canvas(w + 28, 24);
        // The ends come first, as the band then covers the inner 6 columns of each.
        foreach (bool right in (bool[])[false, true])
        {
            // The notch is 6 dots deep in the middle rows and runs out to nothing at the top and
            // bottom. Columns from 14 on lie behind the band and take the darkest red where they
            // show below it.
            var end = new Canvas(20, 16).Fill((x, y) => x < Math.Abs(y - 7.5) * -.8 + 6 ? default : Hue.Red[y == 0 ? 3 : x > 13 ? 0 : 1]);
            art.Draw(right ? end.Flip() : end, right ? w + 8 : 0, 6);
        }
        art.Rect(14, 1, w, 15, Hue.Red[2]).Rect(14, 1, w, 1, Hue.Red[4]).Rect(14, 2, w, 1, Hue.Yellow[3]).Rect(14, 14, w, 1, Hue.Yellow[2])
            .Rect(14, 15, w, 1, Hue.Red[1]);
        return art.Outline();
    }

    /// <summary>The whole logo. The game places it by the middle of its upper edge.</summary>
    public static Canvas Paint()
    {
        const int small = 34, large = 46, top = 30;
        var letters = new Canvas(230, 165);
        (char Letter, int X)[] word = [('E', 37), ('L', 61), ('M', 82), ('O', 115), ('R', 144), ('I', 171), ('V', 5), ('A', 180)];
        // The small letters are 12 lower in height, so 6 dots down puts them on the same middle
        // line as the large ones.
        foreach (var (c, x) in word)
            letters.Draw(Gild(Glyph(c, c is 'V' or 'A' ? large : small), Hue.Red[0]), x, c is 'V' or 'A' ? top : top + 6);
        // the plate behind: thick lacquer, a cream edge, a drop below; no holes
        var plate = letters.Copy().Map(_ => Hue.Red[1]);
        for (int i = 0; i < 3; i++) plate.Ring(Hue.Red[1]);
        plate.Rect(38, top + 2, 150, small + 10, Hue.Red[1]);             // one straight edge above and below the small letters
        // Must come before the cream and red rings, so that these are laid round a shape without
        // holes.
        Close(plate, Hue.Red[1]);
        plate.Ring(Hue.Cream[5]).Ring(Hue.Red[0]);
        // The drop is the same shape two dots lower, drawn first so that only its lower rim shows.
        var art = new Canvas(230, 165).Draw(plate.Copy().Map(_ => Hue.Red[0]), 0, 2).Draw(plate, 0, 0);
        return art.Draw(Crown(), 92, 2).Draw(letters, 0, 0).Draw(Ribbon(150), 26, 77);
    }

    /// <summary>Fills the holes of a drawing.</summary>
    static void Close(Canvas art, Ink ink)
    {
        // Floods the empty dots from a frame one dot outside the canvas, so the outside is reached
        // even if the drawing touches the border. Steps go sideways, up and down only: a gap that
        // is open just across a corner counts as a hole.
        var open = new HashSet<(int, int)> { (-1, -1) };
        var next = new Stack<(int X, int Y)>(open);
        while (next.TryPop(out var p))
            foreach (var q in ((int X, int Y)[])[(p.X + 1, p.Y), (p.X - 1, p.Y), (p.X, p.Y + 1), (p.X, p.Y - 1)])
                if (q.X >= -1 && q.Y >= -1 && q.X <= art.W && q.Y <= art.H && art[q.X, q.Y].None && open.Add(q)) next.Push(q);
        // What is empty and wasn't reached is a hole. Fill has to leave a dot alone where it gets
        // default.
        art.Fill((x, y) => art[x, y].None && !open.Contains((x, y)) ? ink : default);
    }
}
