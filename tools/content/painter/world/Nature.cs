/*
 * Draws plants and stones as sprites whose negative X and Y hold the anchor, a point near the
 * foot. Plants are painted pixel by pixel or grown from heaps of leaf balls; stones are built as a
 * Model and drawn, and ore then gets its marks on the drawn picture. OnGround belongs at the end
 * of the chain, since it reads the anchor of a finished sprite to lay the shadow under it.
 */
namespace painter.world;

/// <summary>Trees, bushes and stones, one cell each, standing on the middle of the cell.</summary>
static class Nature
{
    static double N(int i, int seed) => Noise.At(i, seed, 9) - .5;

    /// <summary>The shadow on the ground, in the ground's own colours: these things always stand on one kind of terrain.</summary>
    public static Sprite OnGround(this Sprite s, Ramp ground, double wide)
    {
        int room = (int)wide + 4, foot = -s.Y;
        // Room is added only on the right and at the bottom, so X and Y still point at the foot. A
        // full tree has Y = -55; with wide = 12 it needs 55 + 4 + 2 = 61 rows instead of 60.
        var art = new Canvas(s.Art.W + room, Math.Max(s.Art.H, foot + (int)(wide / 3) + 2));
        art.Oval(-s.X + wide * .25, foot - .5, wide, wide * .42, ground[2]);
        return s with { Art = art.Draw(s.Art, 0, 0) };
    }

    /// <summary>Leafy tree; growth 0 sapling, 1 young, 2 full.</summary>
    public static Sprite Tree(Ramp leaves, int seed, int growth = 2)
    {
        double k = growth switch { 0 => .42, 1 => .7, _ => 1 };
        int w = 50, h = 60, foot = h - 3, low = (int)(foot - 13 * k - 1);
        double cy = low - 10 * k;                                       // middle of the crown
        var trunk = new Canvas(w, h);
        int half = growth == 0 ? 1 : growth == 1 ? 2 : 3;
        for (int y = low - 4; y < foot; y++)
        {
            int r = half + (y >= foot - 2 && growth > 0 ? 1 : 0);
            // With r = 3 the columns 22 to 27 get two light, two middle and two dark pixels; with
            // r = 1 the middle band is empty and just light and dark remain.
            for (int x = 25 - r; x < 25 + r; x++) trunk[x, y] = Hue.Wood[x < 25 - r / 2 ? 4 : x < 25 + r / 2 ? 3 : 2];
        }
        for (int x = 25 - half - 1; x < 25 + half + 1 && growth == 2; x++) trunk[x, low + 1] = trunk[x, low + 1].Lit(-1);
        Ball B(double x, double y, double r, double flat) => new(25 + x * k, cy + y * k, r * k, flat);
        var crown = Forms.Leaves(w, h, leaves, Forms.Heap(
            B(N(1, seed) * 4, -10, 12, .9), B(-9 + N(2, seed) * 2, -1 + N(3, seed) * 3, 11, .85), B(9 + N(4, seed) * 2, -1 + N(5, seed) * 3, 11, .85),
            B(N(6, seed) * 4, 4, 13, .72)), 4.2, 4, seed);
        return new Sprite(trunk.Outline().Draw(crown.Outline(), 0, 0), -25, 2 - foot);
    }

    /// <summary>Conifer in tiers; with snow on the branches if asked.</summary>
    public static Sprite Pine(Ramp leaves, int seed, bool snow = false, int growth = 2)
    {
        double k = growth switch { 0 => .45, 1 => .72, _ => 1 };
        int w = 40, h = 64, foot = h - 3;
        var art = new Canvas(w, h).Rect(18, foot - 8, 4, 8, Hue.Wood[2]).Rect(18, foot - 8, 2, 8, Hue.Wood[3]);
        art.Outline();
        for (int i = 0; i < 4; i++)                                     // from the lowest tier up
        {
            // At full growth tiers are 17 high but 11 apart, so each covers the tip of the one
            // below, which is why they go upwards. The top tier reaches from row 19 to row 2, just
            // inside the canvas.
            double y = foot - (5 + i * 11) * k, r = (15 - i * 3.1) * k, high = 17 * k;
            art.Draw(new Canvas(w, h).Fill((px, py) =>
            {
                double dx = px + .5 - 20, up = y - (py + .5);           // a skirt with a ragged hem
                // The hem hangs 2.4 * k rows lower in the middle than at dx = r, where the bracket
                // gives 0; noise lifts it by one row in pairs of columns.
                double hem = -2.4 * (1 - dx * dx / (r * r)) * k + (Noise.At(px / 2, i, seed) > .5 ? 1 : 0);
                if (up < hem || up > high || Math.Abs(dx) > r * (1 - up / high) + .6) return default;
                double side = dx / r + up / high * .5;
                int tone = up < hem + 2.2 ? 1 : side < -.3 ? 4 : side < .28 ? 3 : 2;
                if (Noise.At(px / 2, py / 2, seed + i) > .82) tone--;
                // Snow starts 4 * k above the hem, which leaves a green rim. The maximum is needed
                // because a hem tone of 1 may just have been lowered to 0.
                return snow && up > hem + 4 * k && side < .5 - .2 * Noise.At(px, i, seed) ? Hue.Snow[side < .1 ? 5 : 3] : leaves[Math.Max(tone, 1)];
            }).Outline(), 0, 0);
        }
        return new Sprite(art, -20, 2 - foot);
    }

    public static Sprite Palm(int seed)
    {
        const int w = 52, h = 60, foot = h - 3;
        var art = new Canvas(w, h);
        for (int y = 18; y < foot; y++)
        {
            double t = (foot - y) / 40.0;
            // The square bends the trunk more towards the top: its left edge is at column 21 by
            // the foot and 28 at row 18, so its middle meets the fronds' start at column 30.
            int x = (int)Math.Round(22 + 7 * t * t - 1);
            for (int i = 0; i < 4; i++) art[x + i, y] = Hue.Wood[y % 4 == 0 ? 2 : i < 2 ? 4 : 3];
        }
        art.Outline();
        var fronds = new Canvas(w, h);
        foreach (var (dx, dy, len) in ((double, double,
            int)[])[(-1, -.55, 19), (1, -.6, 18), (-.45, -.95, 13), (.5, -.95, 13), (-1, -.1, 19), (1, -.12, 19), (-.5, .2, 13), (.45, .25, 13)])
            for (int i = 0; i < len; i++)
            {
                // The squared term bends the tip down: the first frond ends at row 21, though its
                // direction alone would take it up to row 8.
                double t = i / (double)len, x = 30 + dx * i, y = 18 + dy * i + 15 * t * t;
                int wide = t is > .1 and < .75 ? 4 : 2;
                for (int k = 0; k < wide; k++) fronds[(int)x, (int)y + k] = Hue.Grass[k == 0 ? (dx < 0 ? 5 : 4) : k == wide - 1 ? 2 : 3];
            }
        fronds.Oval(28, 20, 2.2, 2.2, Hue.Wood[2]).Oval(32, 21, 2.2, 2.2, Hue.Wood[3]);
        return new Sprite(art.Draw(fronds.Outline(), 0, 0), -24, 2 - foot);
    }

    public static Sprite Bush(Ramp leaves, int seed, Ramp? berries = null)
    {
        var art = Forms.Leaves(34, 24, leaves, Forms.Heap(new(12, 14, 8, .85), new(21, 13, 9, .9), new(17, 17, 10, .55)), 3.8, 3, seed);
        for (int i = 0; berries != null && i < 7; i++)
        {
            int x = 8 + (int)(18 * Noise.At(i, seed, 1)), y = 8 + (int)(11 * Noise.At(i, seed, 2));
            // A berry needs leaves under both corners, so there may be fewer than seven.
            if (!art[x, y].None && !art[x + 1, y + 1].None) art.Rect(x, y, 2, 2, berries[3]).Rect(x, y, 1, 1, berries[5]);
        }
        return new Sprite(art.Outline(), -17, -18);
    }

    public static Sprite DeadTree(int seed)
    {
        var art = new Canvas(40, 44);
        void Limb(double x, double y, double dx, double dy, double thick, int len)
        {
            for (int i = 0; i < len; i++, x += dx, y += dy, thick *= .97)
            {
                int r = Math.Max(1, (int)thick);
                for (int k = 0; k < r; k++) art[(int)x - r / 2 + k, (int)y] = Hue.Ash[k < r / 2 ? 4 : 2];
            }
        }
        // Later limbs begin where earlier ones stop, so change them together: the left branch ends
        // at 20 - .8 * 11 = 11.2 and 27 - .8 * 11 = 18.2, and its twig starts at 11, 18.
        Limb(20, 41, .05, -1, 6, 26); Limb(20, 27, -.8, -.8, 4, 12); Limb(21, 23, .8, -.7, 3.5, 12); Limb(11, 18, -.1, -1, 2.5, 7); Limb(29, 16, .3, -1, 2.5,
        8); Limb(21, 16, -.3, -1, 3, 9);
        return new Sprite(art.Outline(), -20, -39);
    }

    /// <summary>A faceted stone of about the given radius.</summary>
    public static Sprite Boulder(Ramp r, int seed, double size) => Rock(r, seed, size).Draw();

    /// <summary>
    /// A tapering prism with two slanted cuts. Noise sets height, taper and slant; the seed also
    /// gives 5 to 7 corners, if it is not negative. The cuts' points follow size and height, so
    /// they scale with the stone.
    /// </summary>
    public static Model Rock(Ramp r, int seed, double size)
    {
        double P(int i) => Noise.At(i, seed, 31);
        var skin = Skins.Plain(r);
        double high = size * (.9 + .5 * P(0));
        return new Model(1, 1)
            .Round(12, 0, 12, size, high, size * (.45 + .2 * P(1)), skin, corners: 5 + seed % 3)
            .Clip(new(P(2) - .2, 1.6, P(3) - .2), new(12, high * .85, 12), skin)
            .Clip(new(.9, .9 + P(4), -.3), new(12 + size * .45, high * .6, 12), skin);
    }

    /// <summary>Rock with crystals or ore: the colour tells what it gives.</summary>
    public static Sprite Ore(Ramp ore, int seed)
    {
        var rock = Boulder(Hue.Stone, seed, 9.5);
        for (int i = 0, n = 0; i < 60 && n < 6; i++)
        {
            int x = (int)(rock.Art.W * Noise.At(i, seed, 4)), y = (int)(rock.Art.H * Noise.At(i, seed, 5));
            // The four corners of a 3 by 3 square must be filled, so that the mark, two wide and
            // three high, stays on the stone.
            if (rock.Art[x, y].Step is 0 || rock.Art[x, y].None || rock.Art[x + 2, y + 2].None || rock.Art[x + 2, y].None || rock.Art[x, y + 2].None) continue;
            rock.Art.Rect(x, y, 2, 2, ore[3]).Rect(x, y, 1, 1, ore[5]).Rect(x + 1, y + 2, 1, 1, ore[1]);
            n++;
        }
        return rock;
    }
}
