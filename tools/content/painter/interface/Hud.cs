using static painter.ui.Plates;

namespace painter.ui;

/// <summary>What lies over the map while the game runs.</summary>
public static class Hud
{
    /// <summary>Status panel, 128 x 50 as shown: the game adds the numbers, the rank's bar and the town's name.</summary>
    public static Canvas Status(int town = 0)
    {
        var art = Plaque(128, 56, 3, (x, y, d, lit) => Hue.Stone[0]).Cut(0, 6, 128, 50);          // hangs from the upper edge of the view
        foreach (int y in (int[])[12, 24, 36]) art.Rect(2, y, 124, 1, Hue.Stone[1]);
        art.Rect(63, 0, 1, 48, Hue.Stone[1]);
        var slip = town == 0 ? Hue.Cream : Hue.Cloud;
        art.Rect(2, 13, 61, 11, slip[2]).Rect(2, 14, 60, 10, slip[4]).Rect(2, 14, 60, 1, slip[5]);
        art.Rect(18, 2, 45, 9, Hue.Ink[0]).Rect(19, 3, 43, 7, Hue.Ink[1]);          // groove of the rank's bar
        foreach (var (sign, x, y) in ((string, int,
            int)[])[("star", 4, 0), ("glint", 65, 0), ("grass", 65, 12), ("wood", 3, 24), ("food", 65, 24), ("iron", 3, 36), ("moonstone", 65, 36)])
            art.Draw(Signs.Icon(sign), x, y);
        return art;
    }

    /// <summary>
    /// The filled part of the bar that shows a town's rank points. The game cuts off as much at the right as the town still lacks. When nothing is lacking,
    /// the bar is green, like those of the materials.
    /// </summary>
    public static Canvas RankBar(bool full = false) => new Canvas(45, 9).Fill((x, y) =>
        x is 0 or 44 || y is 0 or 8 ? default
        : full ? Hue.Leaf[y == 1 ? 5 : y < 5 ? 4 : y == 7 ? 2 : 3]
        : y == 1 ? Hue.Yellow[5] : y < 5 ? Hue.Yellow[4] : y == 7 ? Hue.Orange[2] : Hue.Yellow[3]);

    /// <summary>Medal of the main menu buttons, 34 x 34.</summary>
    public static Canvas Medal(string sign, Ramp enamel)
    {
        var art = Plate(34, 34, Corner.Round, 17, (x, y, d, lit) =>
        {
            bool up = x + y < 33;
            if (d == 0) return Line;
            if (d == 1) return Hue.Yellow[up ? 5 : 3];
            if (d == 2) return Hue.Yellow[up ? 3 : 2];
            if (d == 3) return enamel[up ? 1 : 2];
            return enamel[y < 13 ? 3 : 2];
        });
        var s = Signs.Of(sign);
        return art.Draw(s, 17 - s.W / 2, 17 - s.H / 2);
    }

    public static readonly (string Sign, Ramp Enamel)[] Menus =
        [("lock", Hue.Stone), ("weights", Hue.Red), ("stall", Hue.Teal), ("flask", Hue.Leaf), ("people", Hue.Blue), ("hammer", Hue.Orange),
            ("crown", Hue.Purple), ("board", Hue.Teal)];

    /// <summary>Paper balloon with a sign for buttons over the map: 48 x 46, the tail's tip is the bottom centre.</summary>
    public static Canvas Balloon(string sign, Ramp? paper = null)
    {
        var slip = paper ?? Hue.Cream;
        var s = Signs.Of(sign);
        bool isWritten = written.Contains(sign);
        (int w, int h) = isWritten ? (34, 32) : (s.W / 2 * 2 + Rim, s.H + Rim);
        var art = new Canvas(48, 46).Draw(Plate(w, h, Corner.Round, 8,
            (x, y, d, lit) => slip[d == 0 && lit > 0 ? 5 : y > h - 4 ? 3 : d < 2 && lit < 0 ? 3 : 5]), 24 - w / 2, 37 - h);
        for (int i = 0; i < 7; i++) art.Rect(24 - 6 + i, 37 + i, 12 - 2 * i, 1, slip[i < 1 ? 4 : 3]);
        art.Outline(Line);
        return art.Draw(s, 24 - s.W / 2, (isWritten ? 20 : 37 - h / 2) - s.H / 2);
    }

    /// <summary>By how many pixels a balloon's paper is larger than its sign: only a few, as a town has many balloons.</summary>
    const int Rim = 8;

    /// <summary>The signs on which the game writes a price or a time.</summary>
    static readonly string[] written = ["ship", "go", "rings", "tent"];

    /// <summary>The signs on the balloons of buildings that have a menu, by the numbers that <c>FacilitySystem.GetSign</c> of the game gives them.</summary>
    public static readonly string[] PlaceSigns = ["board", "trophy", "star", "hammer", "people", "stall", "coin", "nest", "go", "cave", "draw", "love"];

    /// <summary>The balloon of a building that has a menu, 66 x 52: the game writes the building's name on the plate, white and 60 wide.</summary>
    /// <param name="isFolded">Without the plate, so that a full street stays in sight.</param>
    public static Canvas Place(string sign, bool isFolded = false)
    {
        var s = Signs.Of(sign);
        (int w, int h, int foot) = isFolded ? (s.W / 2 * 2 + Rim, s.H + Rim, 44) : (34, 34, 35);
        var art = new Canvas(66, 52).Draw(Plate(w, h, Corner.Round, 8, (x, y, d, lit) => Hue.Cream[d < 2 && lit < 0 ? 3 : 5]), 33 - w / 2, foot - h);
        for (int i = 0; i < 7; i++) art.Rect(33 - 6 + i, 44 + i, 12 - 2 * i, 1, isFolded ? Hue.Cream[3] : Hue.Ink[i < 1 ? 1 : 2]);
        art.Outline(Line);
        art.Draw(s, 33 - s.W / 2, (isFolded ? foot - h / 2 : 14) - s.H / 2);
        return isFolded ? art : art.Draw(Plate(66, 18, Corner.Round, 4, (x, y, d, lit) => d == 0 ? Line : Hue.Ink[d == 1 && lit > 0 ? 3 : 2]), 0, 27);
    }

    /// <summary>Border along the lower edge of the view: a wooden rail with brass studs, as wide as wanted.</summary>
    public static Canvas Rail(int w) => new Canvas(w, 12).Fill((x, y) =>
    {
        if (y == 0) return Line;
        if (y == 1) return Hue.Yellow[4];
        if (y == 2) return Hue.Yellow[2];
        if (y == 3) return Line;
        int i = Noise.Wrap(x, 24);
        if (i is > 9 and < 14 && y is > 5 and < 10) return (i, y) is (10, 6) or (13, 6) or (10, 9) or (13, 9) ? Hue.Red[1] : Hue.Yellow[i + y < 18 ? 4 : 2];
        return Windows.Lacquer(x, y, 4, 12);
    });

    /// <summary>Season sign under the status panel's left corner, 13 x 14: spring, summer, autumn, winter.</summary>
    public static Canvas Season(int no) =>
        Plate(13, 14, Corner.Square, 0, (x, y, d, lit) => d == 0 ? Line : ((Ink[])[Hue.Turf[4], Hue.Foam[1], Hue.Orange[4], Hue.Blue[2]])[no])
        .Draw(PixelMap.Read(Signs.Key, ((string[])[
            "...JJ...\n..JIIi..\n.JJYYIi.\n.JIYYIi.\n..JIIi..\n...ii...\n...LL...\n.LLL....",
            "...GG...\n.G.GG.G.\n..GHYY..\nGGHHYYYY\nGGHYYYYY\n..YYYY..\n.Y.YY.Y.\n...YY...",
            "......R.\n..RR.RR.\n.RPRRRr.\nRPPRRRR.\n.RRRRrr.\n..RRRr..\n.o..r...\no.......",
            "...WW...\n.W.WW.W.\n..WWWW..\nWWWqqWWW\nWWWqqWWW\n..WWWW..\n.W.WW.W.\n...WW..."])[no]), 3, 3);

    /// <summary>Shortcut buttons, 22 x 22: 0 open, 1 close, 2 town, 3 dispatch, 4 dungeon.</summary>
    public static Canvas Shortcut(int no)
    {
        var art = Plaque(22, 22, 5, (x, y, d, lit) => Hue.Cream[y < 12 ? 5 : 4], Corner.Round);
        var s = no switch { 0 => Marks.Arrow(true), 1 => Marks.Arrow(false), 2 => Signs.Of("house"), 3 => Signs.Of("move"), _ => Signs.Of("cave") };
        return art.Draw(s, (no < 2 ? 11 : 13) - s.W / 2, (no < 2 ? 11 : 13) - s.H / 2);       // the game writes a number into the upper left corner
    }

    /// <summary>Fast time, 40 x 38, with the gauge of what is left; red while it recharges.</summary>
    public static Layer[] FastForward(bool charging = false)
    {
        var ramp = charging ? Hue.Red : Hue.Teal;
        var art = Plaque(40, 38, 7, (x, y, d, lit) => ramp[y < 14 ? 3 : 2], Corner.Round);
        foreach (int x in (int[])[8, 18])
            for (int i = 0; i < 9; i++) art.Rect(x + i, 7 + i, 2, 17 - 2 * i, Hue.Cream[i < 2 ? 5 : 4]);
        return [new(art), new(new Canvas(30, 4).Fill((x, y) => Hue.Yellow[y == 0 ? 5 : 3]), 5, 29),
            new(new Canvas(32, 6).Rect(0, 0, 32, 6, Line).Rect(1, 1, 30, 4, Hue.Ink[2]), 4, 28)];
    }
}
