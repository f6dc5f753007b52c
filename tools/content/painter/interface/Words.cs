using System.Threading;

namespace painter.ui;

/// <summary>
/// Words that are part of a picture (NEW, MAX, FULL), in bold capitals 7 dots high that match the big digits. The game's other languages
/// have them in their own pictures.
/// </summary>
public static class Words
{
    /// <summary>Codes of the languages that have words of their own.</summary>
    public static readonly string[] Languages = ["de", "ja"];

    /// <summary>The pictures and animations that are painted once more for each of these languages.</summary>
    static readonly HashSet<(string Set, string Id)> pictures =
    [
        ("com", "65"), ("com", "87"), ("com", "138"), ("com", "147"), ("com", "154"), ("com", "178"), ("com", "225"), ("com", "226"), ("com", "282"),
        ("com_2", "107"), ("com_2", "108"), ("event", "12"), ("friend", "0"), ("game", "78"), ("game", "87"), ("game", "92"), ("game", "126"), ("game", "162"),
    ];

    /// <summary>
    /// Each word in German and in Japanese, without Japanese characters that are too dense for so few dots. A word that isn't here, such as MAX, stays
    /// English.
    /// </summary>
    static readonly Dictionary<string, string[]> translations = new()
    {
        ["BOSS"] = ["BOSS", "ボス"],
        ["CONGRATULATIONS!"] = ["GRATULATION!", "おめでとう!"],
        ["CRITICAL"] = ["KRITISCH", "かいしん!"],
        ["CURE"] = ["HEILT", "かいふく"],
        ["DEF v"] = ["ABW v", "ぼうぎょ↓"],
        ["DEFEAT"] = ["VERLOREN", "まけ…"],
        ["FULL"] = ["VOLL", "マンタン"],
        ["GUARD"] = ["ABWEHR", "ガード"],
        ["GUEST"] = ["GAST", "ゲスト"],
        ["HEAL"] = ["HEILT", "かいふく"],
        ["LEVEL UP"] = ["AUFSTIEG", "レベルアップ"],
        ["MISS"] = ["DANEBEN", "ミス"],
        ["NEW"] = ["NEU", "NEW"],
        ["SAVING"] = ["SPEICHERT", "セーブ中"],
        ["SHORT"] = ["FEHLT", "たりない"],
        ["SLEEP"] = ["SCHLAF", "ねむり"],
        ["USE"] = ["NUTZEN", "つかう"],
        ["VICTORY!"] = ["SIEG!", "しょうり!"],
        ["WEAK"] = ["SCHWACH", "よわい"],
    };

    static readonly AsyncLocal<string?> language = new();

    /// <summary>What is painted from here on is in this language; null is English.</summary>
    public static string? Language { get => language.Value; set => language.Value = value; }

    internal static bool AreIn(Work work) => pictures.Contains((work.Set, work.Id));

    /// <summary>The word in the language of the picture.</summary>
    static string Say(string word) =>
        Array.IndexOf(Languages, Language) is var i and >= 0 && translations.TryGetValue(word, out string[]? said) ? said[i] : word;

    /// <summary>A word in two tones, light above, with a rim of one pixel all round.</summary>
    public static Canvas Paint(string text, Ink upper, Ink lower, Ink rim, int space = 1)
    {
        text = Say(text);
        if (text.Any(c => c > 'z')) return PaintSigns(text, upper, lower, rim);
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

    /// <summary>Small capitals, where there's room for no others.</summary>
    internal static Canvas PaintTiny(string text, Ink ink, Ink rim)
    {
        text = Say(text);
        return text.Any(c => c > 'z') ? PaintSigns(text, ink, ink, rim) : new Canvas(text.Length * 4 + 1, 7).Text(text, 1, 1, ink).Ring(rim);
    }

    /// <summary>Words in other letters than capitals, such as Japanese ones, from the smallest font.</summary>
    static Canvas PaintSigns(string text, Ink upper, Ink lower, Ink rim)
    {
        var art = new Canvas(Type.Eight.Width(text) + 1, 10);
        Type.Eight.Draw(text, 1, 1, (x, y) => art[x, y] = y < 5 ? upper : lower);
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
