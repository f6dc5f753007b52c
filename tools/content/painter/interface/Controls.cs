using static painter.ui.Plates;

namespace painter.ui;

/// <summary>
/// The PNG files of system.dat. The game measures their cells in units of three file pixels, but shows four file pixels as one logical
/// pixel. A picture that would begin between two logical pixels is therefore moved on to the next one within its cell.
/// </summary>
public static class Controls
{
    const int File = 3, Dot = 4;

    /// <summary>Puts a picture into the sheet's cell at (u, v), which the game draws at the offset (x, y); all in units of three file pixels.</summary>
    static Canvas Put(this Canvas sheet, Canvas art, int u, int v, int x = 0, int y = 0) =>
        sheet.Draw(art.Enlarge(Dot), u * File + Late(x), v * File + Late(y));

    static int Late(int offset) => (Dot - Noise.Wrap(offset * File, Dot)) % Dot;

    public static Canvas ButtonEffect()
    {
        var sheet = new Canvas(128 * File, 128 * File);
        Canvas Arrow(bool right, int size) => PixelMap.Read("r:red2 R:red3 P:red4", string.Join('\n', Enumerable.Range(0, 2 * size - 1)
            .Select(i => size - Math.Abs(i - size + 1))
            .Select((n, i) => new string('.', size - n) + (n > 2 ? "P" : "") + new string(i < size ? 'R' : 'r', n > 2 ? n - 1 : n))))
            .Cut(-1, -1, size + 2, 2 * size + 1).Outline() is var a && right ? a.Flip() : a;
        Canvas Knob(int size, bool plus)
        {
            var art = Plate(size, size, Corner.Round, size / 2,
                (x, y, d, lit) => d == 0 ? Hue.Wood[0] : Hue.Yellow[d == 1 ? x + y < size ? 5 : 2 : y < size / 2 ? 4 : 3]);
            art.Rect(size / 2 - 3, size / 2 - 1, 7, 2, Hue.Wood[0]);
            return plus ? art.Rect(size / 2 - 1 + size % 2, size / 2 - 4, 2, 8, Hue.Wood[0]) : art;
        }
        sheet.Put(Arrow(right: false, 6), 0, 57, -5, -8).Put(Arrow(right: true, 6), 15, 57, -4, -8).Put(Arrow(right: false, 8), 31, 57, -9, -12)
            .Put(Arrow(right: true, 8), 52, 57, -6, -12);
        sheet.Put(Knob(15, plus: false), 1, 85, -11, -11).Put(Knob(15, plus: true), 24, 85, -11, -11).Put(Knob(20, plus: false), 47, 85, -14, -14)
            .Put(Knob(20, plus: true), 76, 85, -14, -14);
        // Marker round a chosen entry: posts that are stretched in height. The light between them comes with ButtonEffectPng.
        var post = new Canvas(5, 20).Rect(0, 0, 5, 20, Hue.Orange[3]).Rect(1, 0, 3, 20, Hue.Yellow[5]);
        sheet.Put(post, 70, 1).Put(post, 87, 1);
        return sheet.Put(Plate(6, 17, Corner.Cut, 2, (x, y, d, lit) => d == 0 ? Hue.Wood[0] : Hue.Yellow[lit > 0 ? 5 : lit < 0 ? 2 : 4]), 73, 57, -2, -13);
    }

    /// <summary>
    /// The sheet of ButtonEffect, and in it the one cell that is half-transparent: the light between the posts of the marker, 8 x 26 at (78, 1).
    /// </summary>
    public static byte[] ButtonEffectPng()
    {
        var sheet = ButtonEffect();
        return Png.Encode(sheet.W, sheet.H,
            (x, y) => x is >= 78 * File and < 86 * File && y is >= File and < 27 * File ? 0x30FFE98A : sheet[x, y] is { None: false } ink
                ? 0xFF000000 | ink.Rgb : 0);
    }

    /// <summary>Soft keys: an empty corner where nothing can be pressed, the key, the pressed key; small developer buttons.</summary>
    public static Canvas Keypad()
    {
        var sheet = new Canvas(291 * File, 56 * File).Put(Buttons.Soft(), 80, 0).Put(Buttons.Soft(true), 160, 0);
        foreach (int i in (int[])[0, 1])
            sheet.Put(Plate(38, 11, Corner.Cut, 2, (x, y, d, lit) => d == 0 ? Hue.Ink[0] : Hue.Ink[i == 0 ? 2 : 1]), 240, 26 + 15 * i);
        return sheet;
    }

    /// <summary>Ring shown where a finger was.</summary>
    public static Canvas Touch() => new Canvas(80 * File, 80 * File).Put(new Canvas(60, 60).Fill((x, y) =>
        Math.Sqrt((x - 29.5) * (x - 29.5) + (y - 29.5) * (y - 29.5)) switch { > 29 => default, > 26 => Hue.Cloud[5], > 23 => Hue.Yellow[5], _ => default }), 0,
        0);
}
