using static painter.ui.Plates;

namespace painter.ui;

// Keys, buttons of gamepads, and screens of the framework that a desktop rarely shows.
static partial class Gallery
{
    static IEnumerable<Work> Pads() =>
    [
        .. new[] { 13, 19, 29 }.Select((id, make) => Frames("duzarezu", id, () => PadButtons(make))),
        Still("duzarezu", 4, () => ui.Library.Service(48, "cross"), 2), Still("duzarezu", 23, () => ui.Library.Service(48, "shift"), 2), Still("duzarezu", 25, () => ui.Library.Service(48, "board"), 2), Still("duzarezu", 26, () => Buttons.Label(100, 50).Sign("star", 50, 25), 2),
        Still("duzarezu", 27, () => Mouse(false)), Frames("duzarezu", 10, () => [new Canvas(48, 48).Sign("finger", 24, 24), new Canvas(48, 48).Sign("finger", 24, 26), Speakers.Mutter(0).Cut(-9, -9, 48, 48), Speakers.Mutter(1).Cut(-9, -9, 48, 48)]),
        Frames("duzarezu", 12, () => [new Canvas(38, 18).Sign("go", 19, 9), new Canvas(38, 18).Draw(new Canvas(38, 18).Sign("go", 19, 9).Flip(), 0, 0)]), Still("duzarezu", 18, () => Speakers.Mutter(0).Cut(3, 4, 24, 24)), Still("duzarezu", 20, () => new Canvas(16, 16).Sign("love", 8, 8)),
        Frames("duzarezu", 30, () => [.. Enumerable.Range(0, 16).Select(f => f switch { 12 => Speakers.Mutter(0), 13 => Speakers.Mutter(1), 14 => Boxes.Paper(180, 24), 15 => Signs.Of("finger"), _ => new Canvas(1, 1) })]),
        Still("duzarezu", 22, () => new Canvas(64, 64).Fill((x, y) => Noise.Wrap(x + y, 32) < 2 || Noise.Wrap(x - y, 32) < 2 ? Hue.Pine[2] : Hue.Pine[1])), Still("duzarezu", 17, () => Boxes.Slate(61, 61)),
        Picture("duzarezu", "34", ReviewWindow), Picture("duzarezu", "8", () => new Canvas(16, 16).Rect(0, 0, 16, 16, Hue.Ink[0])),
        Still("effect", 40, () => new Canvas(48, 116).Fill((x, y) => Math.Abs(x - 23.5) < 22 - 8 * (1 - y / 116.0) && (x + y / 3) % 5 < 2 ? Hue.Yellow[5] : default)),
        Film("effect", "41", () => [.. new[] { Hue.Cloud, Hue.Foam, Hue.Pink }.Select(ramp => (Layer?[])[.. Enumerable.Range(0, 8).Select(f => new Layer(Feather(ramp, f), -5, -5))])]),
        Frames("effect", 42, () => [.. Enumerable.Range(0, 8).Select(f => new Canvas(40, 24).Fill((x, y) => Math.Sqrt((x - 19.5) * (x - 19.5) / 324 + (y - 11.5) * (y - 11.5) / 110) is var r && Math.Abs(r - .5 - f * .06) < .07 ? Hue.Leaf[f < 5 ? 5 : 4] : default))]),
    ];

    /// <summary>Faces of a gamepad's buttons by number: 0 to 3 the face, 4 and 5 the shoulders, 6 and 7 the triggers, then sticks, cross and menu.</summary>
    static Canvas[] PadButtons(int make)
    {
        string[][] faces = [["A", "B", "X", "Y"], ["X", "O", "H", "T"], ["B", "A", "Y", "X"]];
        Ramp[] dyes = make == 1 ? [Hue.Blue, Hue.Red, Hue.Pink, Hue.Leaf] : [Hue.Leaf, Hue.Red, Hue.Blue, Hue.Yellow];
        string[] rest = ["L", "R", "LT", "RT", "LS", "RS", "U", "D", "L", "R", "MENU", "VIEW"];
        return [.. Enumerable.Range(0, 44).Select(i =>
        {
            string word = i < 4 ? faces[make][i] : rest[(i - 4) % rest.Length];
            var cap = i < 4 ? Plate(16, 16, Corner.Round, 8, (x, y, d, lit) => d == 0 ? Hue.Ink[0] : dyes[i][lit > 0 && d == 1 ? 5 : 3]) : Plate(16, 12, Corner.Round, 3, (x, y, d, lit) => d == 0 ? Hue.Ink[0] : Hue.Stone[lit > 0 && d == 1 ? 5 : 3]);
            int wide = word.Length * 4 - 1;
            return new Canvas(16, 16).Draw(cap, 0, (16 - cap.H) / 2).Text(word[..Math.Min(3, word.Length)], Math.Max(1, 8 - Math.Min(wide, 11) / 2), 6, Hue.Cloud[5]).Enlarge(3);
        })];
    }

    static Canvas Mouse(bool left) => Plate(20, 28, Corner.Round, 9, (x, y, d, lit) => d == 0 ? Hue.Ink[0] : y == 12 || x is 9 or 10 && y < 12 ? Hue.Ink[1] : y < 12 && x > 10 != left ? Hue.Red[3] : Hue.Cream[5]).Cut(-2, -2, 24, 32);

    static Canvas ReviewWindow()
    {
        var frame = Plaque(48, 48, 5, (x, y, d, lit) => Hue.Cream[5]);
        return new Canvas(48, 68).Draw(frame, 0, 0).Draw(Plaque(48, 20, 4, (x, y, d, lit) => Hue.Red[2]), 0, 48);
    }

    static Canvas Feather(Ramp ramp, int turn)
    {
        int[] lean = [0, 1, 2, 1, 0, -1, -2, -1];
        return new Canvas(10, 10).Fill((x, y) => Math.Abs(x - 4.5 - lean[turn] * (y - 5) / 4.0) < 2.4 - Math.Abs(y - 5) * .45 ? ramp[x < 5 ? 5 : 3] : default);
    }
}
