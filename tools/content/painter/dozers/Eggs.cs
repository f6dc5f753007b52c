/*
 * Models an egg as a solid toy, colours each point of its surface by kind, and renders it whole or
 * hatched, with both pictures side by side in Sheet.
 */
using static painter.dozers.Parts;
using static painter.dozers.Shape;

namespace painter.dozers;

/// <summary>Eggs of the four kinds, whole and hatched, 16 × 16 each: pictures 200 to 203 of the set "material".</summary>
static class Eggs
{
    public static readonly string[] Names = ["Speckled", "Woolly", "Stony", "Glowing"];

    static Ink Dye(int kind, V3 p) => kind switch
    {
        0 => Noise.At((int)Math.Floor(p.X / 2 + 20), (int)Math.Floor(p.Y / 2 + 20), p.Z > 0 ? 13 : 12) > .74 ? Hue.Teal[2] : Hue.Cream[4],
        1 => p.Y > 8 ? Hue.Cream[5] : Odd(p.Y / 2.1) ? Hue.Purple[3] : Hue.Pink[4],      // wears a knitted cosy
        2 => Noise.At((int)Math.Floor((p.X + p.Y / 2) / 2.4 + 20), (int)Math.Floor(p.Y / 3 + 20), 6) > .66 ? Hue.Grass[3] : Hue.Stone[3],
        _ => Odd(Math.Atan2(p.X, p.Z) * 1.4 + p.Y * .35) ? Hue.Purple[3] : Hue.Yellow[4],
    };

    public static Canvas Draw(int kind, bool hatched)
    {
        var t = new Toy(14);
        // Two half eggs meet at height 5.4, the upper one taller (7.6 against 5.2), which gives
        // the pointed top. Clip removes the side its first vector points to.
        Form shell = Join(0, Egg(0, 5.4, 0, 5.6, 5.2, 5.6).Clip(new(0, 1, 0), new(0, 5.4, 0)),
            Egg(0, 5.4, 0, 5.6, 7.6, 5.6).Clip(new(0, -1, 0), new(0, 5.4, 0)));
        if (!hatched) t.Add(shell, p => Dye(kind, p), gloss: 1);
        else
        {
            var jags = Enumerable.Range(0, 7).Select(i => i * Math.Tau / 7).Select(r => Ball(6 * Math.Sin(r), 8.8, 6 * Math.Cos(r), 2.7)).ToArray();
            // The shell is cut at 8, hollowed, then bitten by seven balls for a jagged rim. Points
            // within 5 of (0, 6, 0) belong to the hollow and get the plain inner colour; the outer
            // wall lies farther out.
            t.Add(shell.Clip(new(0, 1, 0), new(0, 8, 0)).Less(Egg(0, 6.6, 0, 4.7, 4.8, 4.7)).Less(Join(0, jags)),
                p => p.X * p.X + p.Z * p.Z + (p.Y - 6) * (p.Y - 6) < 25 ? Hue.Cream[2] : Dye(kind, p));
        }
        return t.Draw(16, 16, 8, 14, -20).Outline();
    }

    public static Canvas Sheet(int kind) => new Canvas(32, 16).Draw(Draw(kind, hatched: false), 0, 0).Draw(Draw(kind, hatched: true), 16, 0);
}
