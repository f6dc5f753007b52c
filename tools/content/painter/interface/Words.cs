namespace painter.ui;

/// <summary>Words that are part of a picture (NEW, MAX, FULL), in bold capitals 7 dots high that match the big digits.</summary>
public static class Words
{
    /// <summary>A word in two tones, light above, with a rim of one pixel all round.</summary>
    public static Canvas Paint(string text, Ink upper, Ink lower, Ink rim, int space = 1)
    {
        var art = new Canvas(text.Sum(c => c == ' ' ? 4 : Width(c) + space) - space + 2, 9);
        int x = 1;
        foreach (char c in text)
        {
            if (c == ' ') { x += 4; continue; }
            int from = Start(c), wide = Width(c);
            for (int j = 0; j < 7; j++) for (int i = 0; i < wide; i++) if (rows[j][from + i] == '#') art[x + i, 1 + j] = j < 4 ? upper : lower;
            x += wide + space;
        }
        return art.Ring(rim);
    }

    static int Start(char c)
    {
        int at = 0;
        for (int n = Letters.IndexOf(c); n > 0; n--) at = rows[0].IndexOf(' ', at) + 1;
        return at;
    }

    static int Width(char c) => (rows[0] + " ").IndexOf(' ', Start(c)) - Start(c);

    const string Letters = "ABCDEFGHIKLMNOPRSTUVWXYv!?";

    static readonly string[] rows =
    [
        ".###. ####. .#### ####. ##### ##### .#### ##.## ## ##.## ##... ##...## ##..## .###. ####. ####. .#### ###### ##.## ##.## ##...## ##.## ##..## ..... ## .###.",
        "##.## ##.## ##... ##.## ##... ##... ##... ##.## ## ##.## ##... ###.### ###.## ##.## ##.## ##.## ##... ..##.. ##.## ##.## ##...## ##.## ##..## ..... ## ##.##",
        "##.## ##.## ##... ##.## ##... ##... ##... ##.## ## ####. ##... ####### ###.## ##.## ##.## ##.## ##... ..##.. ##.## ##.## ##...## .###. ##..## ##.## ## ...##",
        "##### ####. ##... ##.## ####. ####. ##.## ##### ## ###.. ##... ##.#.## ###### ##.## ####. ####. .###. ..##.. ##.## ##.## ##.#.## ..#.. .####. ##.## ## ..##.",
        "##.## ##.## ##... ##.## ##... ##... ##.## ##.## ## ####. ##... ##...## ##.### ##.## ##... ##.## ...## ..##.. ##.## ##.## ####### .###. ..##.. ##.## .. .....",
        "##.## ##.## ##... ##.## ##... ##... ##.## ##.## ## ##.## ##... ##...## ##.### ##.## ##... ##.## ...## ..##.. ##.## .###. ###.### ##.## ..##.. .###. ## ..##.",
        "##.## ####. .#### ####. ##### ##... .#### ##.## ## ##.## ##### ##...## ##..## .###. ##... ##.## ####. ..##.. .###. ..#.. ##...## ##.## ..##.. ..#.. ## ..##.",
    ];
}
