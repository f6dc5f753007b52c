using static painter.ui.Plates;

namespace painter.ui;

// The keys of a keyboard, as hints and in the settings.
static partial class Gallery
{
    static readonly string[]
        Return = ["..........#", "..#.......#", ".##.......#", "###########", ".##........", "..#........"],
        Backspace = ["..#..........", ".##..........", "#############", ".##..........", "..#.........."],
        Space = ["#.............#", "#.............#", "###############"],
        CapsLock = ["....#....", "...###...", "..#####..", "...###...", "...###...", ".........", "...###..."];

    static readonly string[][] Keyboards =
    [
        ["QWERTYUIOP", "ASDFGHJKL", "ZXCVBNM"], ["AZERTYUIOP", "QSDFGHJKLM", "WXCVBN"],
        ["QWERTZUIOP", "ASDFGHJKL", "YXCVBNM"], ["/.-PYFGCRL", "AOEUIDHTNS", "-QJKXBMWVZ"],
    ];

    /// <summary>
    /// Caps of three widths, what stands on special keys, buttons of a mouse, and a switch. The game shows some of them at 40 percent, so these are painted
    /// 2.5 times as large.
    /// </summary>
    static IEnumerable<Work> Keys() =>
    [
        Film("duzarezu", "32", () =>
        [
            [.. new[] { 12, 23, 44 }.Select(w => Centre(KeyCap(w, 12))),
                .. new[] { Return, Backspace, Space, CapsLock }.Select(rows => Centre(Larger(Sign(rows))))],
            [.. Enumerable.Range(0, 7).Select(i => Centre(Larger(MouseButton(i))))],
            [],
            [.. new[] { 2, 24 }.Select(x => Centre(Plate(50, 15, Corner.Round, 4, (_, _, d, _) => Hue.Ink[d == 0 ? 0 : 2]).Draw(KeyCap(24, 11), x, 2)))],
        ]),
        Film("duzarezu", "31", () => [[.. Keyboards.Select(rows => Centre(Keyboard(rows).Enlarge(2)))]]),
    ];

    static Layer Centre(Canvas art) => new(art, -art.W / 2, -art.H / 2);

    static Canvas Larger(Canvas art) => new Canvas(art.W * 5 / 2, art.H * 5 / 2).Fill((x, y) => art[(2 * x + 1) / 5, (2 * y + 1) / 5]);

    static Canvas Sign(string[] rows) => new Canvas(rows[0].Length, rows.Length).Fill((x, y) => rows[y][x] == '#' ? Hue.Ink[0] : default);

    static Canvas KeyCap(int w, int h) => Plate(w, h, Corner.Round, 2, (_, y, d, _) => d == 0 ? Hue.Ink[0] : Hue.Cream[y > h - 4 ? 3 : 5]);

    /// <summary>Left, right and middle; the others have numbers.</summary>
    static Canvas MouseButton(int button)
    {
        Canvas mouse = Plate(11, 13, Corner.Round, 4, (x, y, d, _) =>
            d == 0 || y == 5 || x == 5 && y < 5 ? Hue.Ink[0] : button < 2 && y < 5 && x > 5 == (button == 1) ? Hue.Red[3] : Hue.Cream[5]);
        if (button == 2) mouse.Rect(4, 1, 3, 4, Hue.Red[3]);
        return button > 2 ? mouse.Text($"{button + 1}", 4, 7, Hue.Red[3]) : mouse;
    }

    /// <summary>Letters that lie elsewhere than on most keyboards stand out.</summary>
    static Canvas Keyboard(string[] rows)
    {
        var board = new Canvas(84, 26);
        for (int y = 0; y < rows.Length; y++)
            for (int x = 0; x < rows[y].Length; x++)
            {
                bool usual = x < Keyboards[0][y].Length && Keyboards[0][y][x] == rows[y][x];
                board.Draw(Plate(8, 9, Corner.Round, 1, (_, j, d, _) => d == 0 ? Hue.Ink[0] : (usual ? Hue.Cream : Hue.Yellow)[j == 7 ? 3 : 5]), 8 * x + 2 * y,
                    8 * y)
                    .Text($"{rows[y][x]}", 8 * x + 2 * y + 3, 8 * y + 2, Hue.Ink[0]);
            }
        return board;
    }
}
