namespace painter.people;

/// <summary>What people hold or push at work, and the bodies of those who bathe or are tied up.</summary>
static class Tools
{
    static readonly Look Colours = new(Hue.Straw, Hue.Red, Hue.Teal, Hue.Stone, Hue.Wood, Hue.Skin);

    /// <summary>
    /// A thing that people hold, drawn twice: for the view from the front and for that from behind. Each cell is 16 x 24; its lower middle lies 2 below the
    /// drawing point.
    /// </summary>
    static Canvas Held(int x, int y, string rows)
    {
        var art = new Canvas(16, 24).Draw(Colours.At(0, 0, rows).Art, x, y).Outline(Hue.Ink[1]);
        return new Canvas(16, 48).Draw(art, 0, 0).Draw(art, 0, 24);
    }

    /// <summary>Pictures 4 to 8 of the set "gadget".</summary>
    public static Func<Canvas>[] Gadgets =>
    [
        () => Held(3, 5, """
            .......YY
            ....LLLYY
            .YYLlll..
            YYyllf...
            .yy......
            """),
        () => Held(5, 8, """
            WWWWWw
            WnnnWw
            WWWWWw
            WnnWWw
            WWWWWw
            wwwwwc
            """),
        () => Held(2, 9, """
            ...yYYy.....
            XXYYWYYyx...
            xzzzzzzzzlLL
            .xxxxxxx..ll
            """),
        () => Held(2, 6, """
            .W..W..W.
            ..W..W...
            .........
            XXXXXXXXx
            xBBbBbbxz
            zXXxxxxzz
            .xXxxxxz.
            .zzzzzzz.
            """),
        () => Held(2, 7, """
            ......XX.
            .....XXx.
            ....XXx..
            ...LLx...
            ..Ll.....
            .HHHHHHHh
            .hdddRdhh
            .hhhhhhhd
            """),
    ];

    // ---- carts: the puller is in the picture, but for the head ----

    static readonly Canvas Wheel = Colours.At(0, 0, """
        ..lLLl..
        .L.ff.l.
        L..LL..l
        LfLYYLfl
        LfLYYLfl
        l..LL..l
        .l.ff.f.
        ..llff..
        """).Art;

    const string Box = """
        LLLLLLLLLLLLLLLLLLLf
        LllllfllllllfllllllF
        LLLLLfLLLLLLfLLLLLlF
        LllllfllllllfllllllF
        .fFFFFFFFFFFFFFFFFF.
        """;
    const string Tray = """
        .XXXXXXXXXXXXXx
        .xXxxxxxxxxxxxz
        ..xXxxxxxxxxxz.
        ...xxxxxxxxxz..
        ....zzzzzzzz...
        """;

    static Canvas Vehicle(Func<Canvas, int, bool, Canvas> draw)
    {
        var poses = new Poses(Resource.Text("poses.txt"));
        var who = Jobs.All.First(j => j.Name == "Porter").Person(false)
            .With(("face", new Canvas(120, 56)), ("weapon", Gear.Weapon(-1)), ("shield", Gear.Shield(-1)));
        var sheet = new Canvas(48 * 4, 88);
        for (int back = 0; back < 2; back++)
            for (int i = 0; i < 4; i++)
            {
                // the cell's lower edge lies 3 below the drawing point
                var person = who.Draw(poses.Get("walk", 1 - back), i * 3, 48, 44, 3).Art;
                sheet.Draw(draw(person, i, back == 1), 48 * i, 44 * back);
            }
        return sheet;
    }

    /// <summary>Picture 18 of the set "vehicle": a cart with the person who pulls it.</summary>
    public static Canvas Cart() => Vehicle((person, step, back) =>
    {
        int slope = back ? 4 : -4, up = step % 2;
        var cart = new Canvas(48, 44).Draw(Wheel, 5, 32 + slope / 2).Draw(Colours.At(0, 0, Box).Art, 2, 28 + slope / 2 - up)
            .Rect(21, 31 - up, 8, 1, Hue.Wood[3]).Rect(21, 32 - up, 8, 1, Hue.Wood[1]).Outline(Hue.Ink[1]);
        return new Canvas(48, 44).Draw(cart, 0, 0).Draw(person, 8, 0);
    });

    /// <summary>Picture 19 of the set "vehicle": a barrow with the person who pushes it.</summary>
    public static Canvas Barrow() => Vehicle((person, step, back) =>
    {
        int slope = back ? -3 : 3, up = step % 2;
        var barrow = new Canvas(48, 44).Draw(Wheel.Cut(0, 0, 7, 7), 29, 32 + slope / 2 - up).Draw(Colours.At(0, 0, Tray).Art, 25, 28 + slope / 2 - up)
            .Rect(18, 31 - up, 8, 1, Hue.Wood[4]).Outline(Hue.Ink[1]);
        return new Canvas(48, 44).Draw(person, -7, 0).Draw(barrow, 0, 0);
    });

    // ---- bodies in cells of 24 x 24, a second row for the view from behind ----

    static Canvas Bodies(Func<int, Canvas> draw)
    {
        var sheet = new Canvas(120, 48);
        for (int i = 0; i < 5; i++)
            for (int back = 0; back < 2; back++) sheet.Draw(draw(i), i * 24, back * 24);
        return sheet;
    }

    /// <summary>Picture 4 of the set "body_ex": a tub to the chin, with steam.</summary>
    public static Canvas Bath() => Bodies(step =>
    {
        var tub = new Canvas(24, 24).Draw(Colours.At(0, 0, """
            ..WBWWBBWWBWWW..
            .BBBWBBBBWBBBBb.
            LLLLLLLLLLLLLLLl
            LlfLLlfLLLlfLllf
            LlfLLlfLLLlfLllf
            XXXXXXXXXXxxxxxz
            LlfLLlfLLLlfLllf
            .lfLLlfLLLlfLlf.
            """).Art, 4, 14).Outline(Hue.Ink[1]);
        for (int i = 0; i < 3; i++) tub.Rect(3 + i * 8, 9 - (step * 2 + i * 3) % 8, 2, 1, Hue.Cloud[5]);
        return tub;
    });

    /// <summary>Picture 1 of the set "body_ex": tucked in and tied up, as Dozers do with guests.</summary>
    public static Canvas Tucked() => Bodies(step => new Canvas(24, 24).Draw(Colours.At(0, 0, """
        ..BBWWBBWWbb..
        .BBWWBBWWBBbb.
        .BWWBBWWBBWWb.
        yYYYYYYYYYyyyu
        .WBBWWBBWWBBw.
        .BBWWBBWWBBbb.
        yYYYYYYYYYyyyu
        ..WBBWWBBWWb..
        ...BWWBBWWb...
        """).Art, 5, 8 + step % 2).Outline(Hue.Ink[1]));
}
