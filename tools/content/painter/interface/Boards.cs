/*
 * Builds overview screens on which the painted art can be looked at together. AllSigns and Parts
 * hand named pictures to Contact, which first works out the places and then draws. Parts takes its
 * pictures from Entry.All, so it shows the words of the current language. Side and Fonts use fixed
 * grids and positions instead.
 */
namespace painter.ui;

/// <summary>Contact sheets.</summary>
public static class Boards
{
    /// <summary>Lays pictures out in rows with their names under them.</summary>
    static Screen Contact(int w, uint ground, IReadOnlyList<(string Name, Canvas Art)> items, int k = 2)
    {
        int x = 4, y = 4, high = 0;
        var places = new List<(int, int)>();
        foreach (var (name, art) in items)
        {
            // The wider of picture and name counts, so a long name under a small sign can't run
            // into its neighbour.
            int wide = Math.Max(art.W, Type.Eight.Width(name));
            if (x + wide > w - 4) (x, y, high) = (4, y + high + 13, 0);
            places.Add((x, y));
            x += wide + 5;
            high = Math.Max(high, art.H);
        }
        // The height is known only after the last item is placed, hence the list of places. The 13
        // below a row holds the name.
        var s = new Screen(w, y + high + 13, k).Fill(0, 0, w, y + high + 13, ground);
        foreach (var ((name, art), (px, py)) in items.Zip(places)) s.Draw(art, px, py).Text(Type.Eight, name, px, py + art.H + 1, 0x3B2434);
        return s;
    }

    public static Screen AllSigns() => Contact(360, 0xF8E9CA, [.. Signs.Names.Select(n => (n, Signs.Of(n)))]);

    /// <summary>Every entry of the catalogue but the largest, sorted by height.</summary>
    public static Screen Parts() => Contact(640, 0xDFB878, [.. Entry.All.Concat(Entry.Pictures).Where(e => e.Frames[0].W <= 240 && e.Frames[0].H <= 150)
        .OrderBy(e => e.Frames[0].H / 6)
        .SelectMany(e => e.Frames.Take(e.Frames.Length == 28 ? 12 : 15).Select((f, i) => (i == 0 ? $"{e.Set} {e.Id}" : "", f)))], 1);

    /// <summary>Several screens on one picture.</summary>
    public static Screen Side(int columns, params Screen[] screens)
    {
        // Each cell is 246 x 406, a 6 pixel gap included. Rows are rounded up: 5 screens in 2
        // columns give (5 + 1) / 2 = 3 rows, 1224 high.
        var s = new Screen(columns * 246 + 6, (screens.Length + columns - 1) / columns * 406 + 6).Fill(0, 0, 9999, 9999, 0x2F2A42);
        for (int i = 0; i < screens.Length; i++) s.Paste(screens[i], 6 + i % columns * 246, 6 + i / columns * 406);
        return s;
    }

    /// <summary>The fonts: text in the three sizes, outlined words, and the digits of each kind.</summary>
    public static Screen Fonts()
    {
        var s = new Screen(300, 158).Fill(0, 0, 300, 158, 0xF8E9CA).Fill(0, 64, 300, 94, 0x3F3F32);
        int y = 4;
        foreach (var t in (Type[])[Type.Eight, Type.Ten, Type.Twelve])
        { s.Text(t, "The crown was won in a raffle. Please sign here.", 4, y, 0x282828); y += t.Size + 2; }
        s.Text(Type.Eight, "Outlined words", 4, y + 5, 0xFFFFFF, outline: 0).Text(Type.Ten, "Outlined words", 84, y + 4, 0xFFFFFF, outline: 0x512D1B);
        y = 68;
        foreach (var (name, d) in ((string,
            Digits)[])[("standard", Digits.Standard), ("medium", Digits.Medium), ("small", Digits.Small), ("clock", Digits.Clock), ("panel", Digits.Panel),
            ("critical", Digits.Critical)])
        {
            s.Text(Type.Eight, name, 4, y, 0xD3CA86);
            d.Draw(s, "0123456789", 50, y); d.Draw(s, "1,234/5,678", 160, y);
            // High leaves out the glyph's rim of 2, so 5 keeps 3 pixels between rows.
            y += d.High + 5;
        }
        return s;
    }
}
