using static painter.ui.Plates;

namespace painter.ui;

/// <summary>Things to press.</summary>
public static class Buttons
{
    /// <summary>Label holder: a brass frame with scooped corners round a slip of paper. Takes dark words.</summary>
    public static Canvas Label(int w, int h, Ramp? paper = null)
    {
        var slip = paper ?? Hue.Cream;
        return Plate(w, h, Corner.Scoop, 4, (x, y, d, lit) =>
        {
            if (d == 0) return Hue.Wood[0];
            if (y >= h - 2) return Hue.Yellow[1];                                  // it stands a little off the wall
            int low = Math.Min(d, h - 2 - y);
            if (low == 1) return Hue.Yellow[lit > 0 && y < h - 3 ? 5 : 3];
            if (low == 2) return Hue.Yellow[lit > 0 && y < h - 4 ? 3 : 2];
            if (low == 3) return lit > 0 && y < h - 5 ? slip[2] : slip[5];
            return slip[y == 4 ? 3 : 4];
        });
    }

    /// <summary>Drawer of a filing cabinet with a brass pull. Takes white words with a dark outline.</summary>
    public static Canvas Drawer(int w, int h)
    {
        var art = Plate(w, h, Corner.Round, 2, (x, y, d, lit) =>
        {
            if (d == 0) return Hue.Wood[0];
            if (d == 1) return Hue.Wood[lit > 0 ? 5 : 1];
            if (d == 2) return Hue.Wood[lit > 0 ? 4 : 2];
            if (d == 3) return Hue.Wood[lit > 0 ? 2 : 4];
            return Hue.Wood[y % 5 == 2 && Noise.At(x / 13, y, 3) > .6 ? 2 : 3];
        });
        var pull = PixelMap.Read(Signs.Key, """
            YGGGGGGGGGGGGYy
            YGHHHGGGGGGGYYy
            .yYYYYYYYYYYyy.
            .kkkkkkkkkkkkk.
            """);
        return art.Draw(pull, (w - 15) / 2, h - 5);
    }

    /// <summary>Soft key in a lower corner, 60 x 42 as shown; takes plain white words at (29, 20).</summary>
    public static Canvas Soft(bool pressed = false) => new Canvas(60, 42).Draw(Plate(54, 24, Corner.Scoop, 4, (x, y, d, lit) =>
        d == 0 ? Hue.Wood[0] : y >= 22 ? Hue.Yellow[1] : d == 1 || y == 21 ? Hue.Yellow[pressed ? 5 : lit > 0 ? 5 : 2]
            : Hue.Red[pressed ? 3 : d == 2 && lit > 0 ? 1 : 2]), 3, pressed ? 10 : 9);
}
