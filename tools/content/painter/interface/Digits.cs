namespace painter.ui;

/// <summary>
/// The game's number pictures. Three shapes are drawn by hand, the big one is the bold one stretched; the
/// fonts of the status panel are the medium and the small one, four times enlarged. Upper rows are lighter than lower ones.
/// </summary>
public sealed record Digits(string[] Shape, Ink Upper, Ink Lower, int Step)
{
    public const string Order = "0123456789x,.+-/G%~:";

    public static readonly Digits
        Standard = new(Bold, Hue.Cloud[5], Hue.Foam[3], 7), StandardRed = new(Bold, Hue.Red[4], Hue.Red[3], 7),
        StandardYellow = new(Bold, Hue.Yellow[5], Hue.Yellow[3], 7),
        Medium = new(Plain, Hue.Cloud[5], Hue.Cloud[5], 6), MediumRed = new(Plain, Hue.Red[5], Hue.Red[4], 6),
        MediumGreen = new(Plain, Hue.Grass[5], Hue.Grass[4], 6),
        Small = new(Tiny, Hue.Cloud[5], Hue.Cloud[4], 5), SmallGold = new(Tiny, Hue.Yellow[5], Hue.Yellow[4], 5),
        SmallRed = new(Tiny, Hue.Red[5], Hue.Red[4], 5), Clock = new(Tiny, Hue.Cream[5], Hue.Cream[4], 5),
        Gather = new(Bold, Hue.Grass[5], Hue.Grass[4], 7), Critical = new(Stretch(Bold), Hue.Yellow[5], Hue.Orange[3], 9),
        Panel = new(Plain, Hue.Cloud[5], Hue.Cream[4], 5), PanelRed = new(Plain, Hue.Red[5], Hue.Red[4], 5),
        PanelTiny = new(Tiny, Hue.Cloud[4], Hue.Cloud[3], 4);

    public int High => Shape.Length;

    /// <summary>One glyph with its rim; null for what English numbers never use.</summary>
    public Canvas? Glyph(char c)
    {
        int at = Order.IndexOf(c);
        if (at < 0) return null;
        int wide = Wide, from = at * (wide + 1);
        return new Canvas(wide + 2, High + 2).Fill((x, y) =>
            x > 0 && y > 0 && x <= wide && y <= High && Shape[y - 1][from + x - 1] == '#' ? y <= (High + 1) / 2 ? Upper : Lower : default).Ring(Hue.Ink[0]);
    }

    int Wide => (Shape[0].Length + 1) / Order.Length - 1;

    public int Width(string text, int scale = 100) => text.Replace(",", "").Length * (Step * scale / 100) + 1;

    /// <summary>Draws a number as the game does: commas take no room.</summary>
    public void Draw(Screen s, string text, int x, int y, int anchor = 17, int scale = 100)
    {
        x -= (anchor & 2) != 0 ? Width(text, scale) / 2 : (anchor & 4) != 0 ? Width(text, scale) : 0;
        y -= (anchor & 32) != 0 ? (High + 2) * scale / 200 : (anchor & 64) != 0 ? (High + 2) * scale / 100 : 0;
        foreach (char c in text)
        {
            if (c == ',') { if (Glyph(c) is { } g) s.Draw(g, x - Wide / 2 - 2, y, scale: scale); continue; }
            if (Glyph(c) is { } art) s.Draw(art, x - 1, y, scale: scale);
            x += Step * scale / 100;
        }
    }

    /// <summary>The 28 cells in the fixed order that the game expects; the signs that only Japanese numbers use stay empty.</summary>
    public Canvas[] Cells(int wide = 0) => [.. "0123456789x,\0\0+-/G\0\0\0\0\0%\0\0\0~"
        .Select(c => new Canvas(Math.Max(wide, Wide + 2), High + 2) is var cell && Glyph(c) is { } g ? cell.Draw(g, 0, 0) : cell)];

    static string[] Stretch(string[] rows)
    {
        // enlarges each glyph by repeating some of its columns and rows: 0 1 2 2 2 3 4 from left to right, 0 0 1 2 3 3 4 5 6 6 from top to bottom
        string Row(string r) => string.Join(' ',
            Enumerable.Range(0, Order.Length).Select(i => string.Concat(new[] { 0, 1, 2, 2, 2, 3, 4 }.Select(k => r[i * 6 + k]))));
        return [.. new[] { 0, 0, 1, 2, 3, 3, 4, 5, 6, 6 }.Select(k => Row(rows[k]))];
    }

    // the glyphs as in Order, one column apart
    static string[] Bold =>
    [
        ".###. ..##. .###. ####. ...## ##### .###. ##### .###. .###. ..... ..... ..... ..... ..... ...## .###. ##..# ..... .....",
        "##.## .###. ##.## ...## ..### ##... ##... ...## ##.## ##.## ..... ..... ..... ..##. ..... ...## ##.## ##.## ..... .##..",
        "##.## ..##. ...## ...## .#.## ####. ##... ...## ##.## ##.## ##.## ..... ..... ..##. ..... ..##. ##... ..##. .#... .##..",
        "##.## ..##. ..##. .###. ##.## ...## ####. ..##. .###. .#### .###. ..... ..... ##### ##### ..##. ##.## ..#.. #.#.# .....",
        "##.## ..##. .##.. ...## ##### ...## ##.## ..##. ##.## ...## ..#.. ..... ..... ##### ##### .##.. ##.## .##.. ...#. .##..",
        "##.## ..##. ##... ...## ...## ##.## ##.## .##.. ##.## ...## .###. ..##. .##.. ..##. ..... ##... ##.## ##.## ..... .##..",
        ".###. .#### ##### ####. ...## .###. .###. .##.. .###. .###. ##.## ..#.. .##.. ..##. ..... ##... .###. #..## ..... .....",
    ];
    static string[] Plain =>
    [
        ".##. ..#. .##. ###. ..#. #### .##. #### .##. .##. .... .... .... .... .... ...# .##. #..# .... ....",
        "#..# .##. #..# ...# .##. #... #... ...# #..# #..# .... .... .... .... .... ...# #..# ...# .... .#..",
        "#..# ..#. ...# ...# .##. ###. #... ...# #..# #..# #..# .... .... .#.. .... ..#. #... ..#. .... .#..",
        "#..# ..#. ..#. .##. #.#. ...# ###. ..#. .##. .### .##. .... .... ###. ###. ..#. #.## .##. .#.# ....",
        "#..# ..#. .#.. ...# #### ...# #..# ..#. #..# ...# .##. .... .... .#.. .... .#.. #..# .#.. #.#. .#..",
        "#..# ..#. #... ...# ..#. #..# #..# .#.. #..# ...# #..# .##. .##. .... .... #... #..# #... .... .#..",
        ".##. .### #### ###. ..#. .##. .##. .#.. .##. .##. .... .#.. .##. .... .... #... .##. #..# .... ....",
    ];
    static string[] Tiny =>
    [
        "### .#. ### ### #.# ### .## ### ### ### ... ... ... ... ... ..# .## #.# ... ...",
        "#.# ##. ..# ..# #.# #.. #.. ..# #.# #.# #.# ... ... .#. ... ..# #.. ..# .## #..",
        "#.# .#. ### .## ### ##. ### .#. ### ### .#. ... ... ### ### .#. #.# .#. ##. ...",
        "#.# .#. #.. ..# ..# ..# #.# .#. #.# ..# #.# .#. ... .#. ... #.. #.# #.. ... #..",
        "### ### ### ### ..# ##. ### .#. ### ##. ... #.. .#. ... ... #.. .## #.# ... ...",
    ];
}
