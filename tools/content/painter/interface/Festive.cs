using painter.world;
using static painter.ui.Plates;

namespace painter.ui;

/// <summary>Pictures of good news: strips in windows, banners, people who cheer.</summary>
static class Festive
{
    static readonly Ramp[] Colours = [Hue.Red, Hue.Yellow, Hue.Leaf, Hue.Blue, Hue.Pink];

    /// <summary>A string of little flags that hangs between two points.</summary>
    static Canvas Bunting(this Canvas art, int x0, int x1, int y, int sag)
    {
        double Hang(double x) => y + sag * (1 - Math.Pow(2 * (x - x0) / (x1 - x0) - 1, 2));
        for (int x = x0; x <= x1; x++) art.Rect(x, (int)Hang(x), 1, 1, Hue.Wood[1]);
        for (int x = x0 + 4, i = 0; x < x1 - 9; x += 13, i++)
        {
            var dye = Colours[i % Colours.Length];
            var flag = new Canvas(11, 11);
            for (int j = 0; j < 8; j++) flag.Rect(1 + j / 2, 1 + j, 9 - j / 2 * 2, 1, dye[j < 2 ? 4 : 3]);
            art.Draw(flag.Outline(), x - 1, (int)Hang(x + 5));
        }
        return art;
    }

    static Canvas Paper(this Canvas art, int count, int seed)
    {
        for (int i = 0; i < count; i++)
        {
            int x = (int)(Noise.At(i, 1, seed) * art.W), y = (int)(Noise.At(i, 2, seed) * art.H * .75);
            art.Rect(x, y, i % 2 + 1, 2 - i % 2, Colours[i % Colours.Length][4]);
        }
        return art;
    }

    public static Canvas Happy() => Strips.Quiet().Paper(70, 3).Bunting(-6, 118, 2, 14).Bunting(114, 238, 2, 14);

    /// <summary>Rays behind whatever was won.</summary>
    public static Canvas Prize() => new Canvas(232, 118).Fill((x, y) =>
    {
        double dx = x - 115.5, dy = y - 62, a = Math.Atan2(dy, dx) / Math.Tau * 24, r = Math.Sqrt(dx * dx + dy * dy);
        bool ray = a - Math.Floor(a) < .5;
        return r < 34 ? Hue.Yellow[5] : (ray ? Hue.Yellow : Hue.Straw)[r < 70 ? 5 : 4];
    }).Paper(40, 5);

    public static Canvas Frame() => Plaque(44, 44, 5, (x, y, d, lit) =>
    {
        double a = Math.Atan2(y - 21.5, x - 21.5) / Math.Tau * 16;
        return Hue.Cream[a - Math.Floor(a) < .5 ? 5 : 4];
    });

    /// <summary>A red ribbon whose ends are folded back, around the middle of a picture. The ends reach 19 dots beyond its width.</summary>
    public static Canvas Ribbon(this Canvas art, int width, int top)
    {
        int middle = art.W / 2, left = middle - width / 2, right = middle + width / 2;
        void Tail(int x, int way)
        {
            for (int i = 0; i < 27; i++)
                for (int j = 0; j < 28; j++)
                    if (Math.Abs(j - 13.5) > (i - 17) * 1.2) art[x + way * i, top + 10 + j] = Hue.Red[i < 4 ? 1 : 2];
        }
        Tail(left + 8, way: -1);
        Tail(right - 9, 1);
        for (int x = left; x < right; x++)
        {
            int y = top + (int)Math.Round(3 * Math.Cos((x - middle) / 34.0));
            art.Rect(x, y, 1, 30, Hue.Red[3]).Rect(x, y, 1, 2, Hue.Yellow[4]).Rect(x, y + 2, 1, 1, Hue.Red[4]).Rect(x, y + 27, 1, 1, Hue.Red[2])
                .Rect(x, y + 28, 1, 2, Hue.Yellow[3]);
        }
        return art.Outline();
    }

    /// <summary>Red ribbon with congratulations, 240 x 96.</summary>
    public static Canvas Banner()
    {
        // The garland reaches to both edges, as the game draws more of it to the left and right of this picture.
        var art = new Canvas(240, 96).Bunting(0, 240, 0, 18).Ribbon(204, 36);
        var word = Words.Paint("CONGRATULATIONS!", Hue.Cloud[5], Hue.Yellow[5], Hue.Red[0]);
        return art.Draw(word.Enlarge(2), 120 - word.W, 42);
    }

    /// <summary>A sheet of paper that turns over while it falls, one layer for each colour.</summary>
    public static Layer?[][] Confetti()
    {
        (int W, int H)[] turn = [(5, 4), (4, 4), (2, 4), (1, 5), (2, 4), (4, 4), (5, 4), (5, 3)];
        return [.. Colours.Select(
            dye => (Layer?[])[.. turn.Select(
                (t, f) => new Layer(new Canvas(6, 6).Rect((6 - t.W) / 2, (6 - t.H) / 2, t.W, t.H, dye[f is > 2 and < 6 ? 3 : 4]), -3, -3))])];
    }

    /// <summary>Two who cheer, seen from the waist up and three times as large, for the lower edge of a strip.</summary>
    public static Canvas[] Pair()
    {
        Canvas One(string job, bool woman)
        {
            var who = people.Jobs.All.First(j => j.Name == job).Person(woman).With(("weapon", people.Gear.Weapon(-1)));
            return who.Draw(new people.Poses(Resource.Text("poses.txt")).Get("cheer", 1), 8, 34, 44, 2).Art.Cut(0, 0, 34, 33).Enlarge(3);
        }
        return [One("Neighbour", woman: true), One("Farmer", woman: false).Flip()];
    }

    /// <summary>After how many dots landscapes repeat. Most screens show less.</summary>
    const int Far = 960;

    /// <summary>A wave that fits <paramref name="times"/> times into a landscape.</summary>
    static double Wave(int x, int times) => Math.Sin(x * Math.Tau * times / Far);

    /// <summary>Grass with flowers, 960 x 88: where new people arrive. It tiles from left to right.</summary>
    public static Canvas ArrivalFront()
    {
        var art = new Canvas(Far,
            88).Fill((x, y) => y < 6 + 2 * Wave(x, 4) ? default : Hue.Turf[y < 9 ? 5 : Noise.Soft(x / 8.0, y / 3.0, Far / 8, 8) > .78 ? 4 : 3]);
        for (int i = 0; i < 220; i++)
        {
            int x = (int)(Noise.At(i, 1, 9) * (Far - 4)), y = 14 + (int)(Noise.At(i, 2, 9) * 70);
            art.Rect(x, y, 3, 1, Colours[i % 5][4]).Rect(x + 1, y - 1, 1, 3, Colours[i % 5][4]).Rect(x + 1, y, 1, 1, Hue.Yellow[5]);
        }
        return art;
    }

    /// <summary>
    /// Hills, trees and houses behind the grass of the arrival, 960 x 212. The picture tiles from left to right. The houses stand at about y 130, where the
    /// grass begins.
    /// </summary>
    public static Canvas ArrivalBack()
    {
        var art = new Canvas(Far, 212).Fill((x, y) =>
        {
            double far = 92 - 12 * Wave(x, 4) - 6 * Wave(x, 9), near = 112 - 5 * Wave(x, 3);
            return y >= near ? Hue.Turf[y < near + 2 ? 5 : 4] : y >= far ? Hue.Leaf[y < far + 2 ? 4 : 3] : default;
        });
        void Stand(Canvas thing, int x, int foot) => art.Draw(thing, x, foot - thing.H).Draw(thing, x - Far, foot - thing.H);
        for (int x = 38; x < Far + 38; x += 48) Stand((x % 5 == 0 ? Nature.Tree(Hue.Leaf, x) : Nature.Pine(Hue.Pine, x)).Art, x, 118 + x % 7);
        Stand(Buildings.TownHall().Draw().Art, 236, 134);
        // This warehouse stands far enough aside for the person who jumps in the middle of a narrow screen.
        Stand(Buildings.Warehouse().Draw(1).Art, 172, 130);
        Stand(Buildings.Warehouse().Draw().Art, 392, 132);
        Stand(Buildings.Tower().Draw().Art, 532, 129);
        Stand(Buildings.Tent(Hue.Blue).Draw().Art, 628, 128);
        Stand(Buildings.Tent(Hue.Red).Draw(1).Art, 724, 130);
        Stand(Buildings.Warehouse().Draw(1).Art, 822, 131);
        return art;
    }

    /// <summary>The paved place on which the realm is founded, in the middle of a lawn of 960 x 180 that tiles.</summary>
    public static Canvas Square()
    {
        var art = new Canvas(Far, 180).Fill((x, y) => Hue.Turf[Noise.Soft(x / 8.0, y / 4.0, Far / 8, 2) > .78 ? 4 : 3]);
        void Stand(Canvas thing, int x, int foot) => art.Draw(thing, x, foot - thing.H).Draw(thing, x - Far, foot - thing.H);
        // Trees and buildings of the town stand on both sides of the paved place.
        for (int i = 0; i < 14; i++) Stand(Nature.Tree(i % 3 == 1 ? Hue.Pink : Hue.Leaf, i).Art, 600 + i * 50, 74 + i * 5 % 9);
        foreach (var (thing, x, foot) in ((Canvas, int,
            int)[])[(Buildings.Warehouse().Draw().Art, 606, 118), (Buildings.Tent(Hue.Blue).Draw(1).Art, 716, 128),
            (Buildings.Tent(Hue.Red).Draw().Art, 1130, 128), (Buildings.Warehouse().Draw(1).Art, 1222, 118)])
            Stand(thing, x, foot);
        for (int i = 0; i < 18; i++) Stand(Props.Flowers(Colours[i % 5], Colours[(i + 2) % 5]).Draw().Art, 612 + i * 38, 156 + i % 2 * 14);
        art.Draw(Plaza(), (Far - 336) / 2, 0);
        for (int x = 0; x < Far; x += 120) art.Bunting(x - 3, x + 123, 2, 12);
        return art;
    }

    static Canvas Plaza()
    {
        var art = new Canvas(336, 180);
        Canvas slab = Paving.Slabs(Hue.Cream).Art, rim = Paving.Cobble(Hue.Stone).Art;
        for (int i = -3; i <= 3; i++)
            for (int j = -3; j <= 3; j++) art.Draw(Math.Abs(i) == 3 || Math.Abs(j) == 3 ? rim : slab, 168 - 24 + (i - j) * 24, 96 - 12 + (i + j) * 12);
        foreach (var (x, y) in ((int, int)[])[(72, 60), (240, 60), (58, 128), (254, 128)]) art.Draw(Props.Flowers(Hue.Red, Hue.Yellow).Draw().Art, x - 8, y);
        foreach (var (x, y) in ((int, int)[])[(106, 30), (206, 30)]) art.Draw(Props.Lamp().Draw().Art, x, y);
        return art;
    }

    /// <summary>Seamless paper with faint crowns.</summary>
    public static Canvas Pattern()
    {
        var crown = Signs.Bare("crown");
        Ink At(int x, int y) => crown[Noise.Wrap(x, 32) - 7, Noise.Wrap(y, 24) - 6].None ? default : Hue.Cream[3];
        return new Canvas(32, 48).Fill((x, y) => At(y < 24 ? x : x + 16, y) is { None: false } mark ? mark : Hue.Cream[4]);
    }

    /// <summary>The sea behind the map, 120 x 200: tiles from left to right.</summary>
    public static Canvas Sea() => new Canvas(120, 200).Fill((x, y) =>
    {
        double wave = Math.Sin((x + 14 * Math.Sin(y / 17.0)) * Math.Tau / 60) * Math.Sin(y / 5.5 + 2 * Math.Sin(x * Math.Tau / 120));
        return Hue.Sea[wave > .9 ? 3 : 2];
    });
}
