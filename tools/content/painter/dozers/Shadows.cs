namespace painter.dozers;

/// <summary>
/// The shadows of Dozers, pictures 0 to 5 of the set "monster": for the sizes S, M, L and XL, then a small and a large ring in the water. All pictures are
/// equally large, because menus draw picture 0 for Dozers of any size. Each has only one colour, so that the game can draw it in a single pass.
/// </summary>
static class Shadows
{
    public const int W = 112, H = 56, X = -56, Y = -36;
    public const uint Dark = 0x4A1B1F4A, Ring = 0xB4CBF1FB;

    static (double Rx, double Ry, double Up) Form(int picture) =>
        picture switch { 0 => (11, 5.4, 2), 1 => (17, 8, 4), 2 => (25, 11.5, 7), 3 => (42, 18, 10), 4 => (17, 8, 4), _ => (44, 19, 10) };

    public static bool At(int picture, int x, int y)
    {
        var (rx, ry, up) = Form(picture);
        double dx = x + .5 + X, dy = y + .5 + Y + up;
        double d = Math.Sqrt(dx * dx / rx / rx + dy * dy / ry / ry);
        return picture < 4 ? d <= 1 : d is > .82 and <= 1 || d is > 1.14 and < 1.24 && Noise.At((int)(Math.Atan2(dy, dx) * 4 + 20), picture) > .45;
    }

    public static byte[] ToPng(int picture) => Png.Encode(W, H, (x, y) => At(picture, x, y) ? picture < 4 ? Dark : Ring : 0);

    /// <summary>For sample scenes: marks the pixels of a shadow or ring, whose colour <see cref="Save"/> mixes into the scene.</summary>
    public static Sprite Mark(int picture) =>
        new(new Canvas(W, H).Fill((x, y) => At(picture, x, y) ? new Ink((byte)(picture < 4 ? 255 : 254)) : default), X, Y);

    /// <summary>Saves a scene with its shadows and rings mixed in. It was drawn once without and once with their marks.</summary>
    public static void Save(Canvas plain, Canvas marked, string path, int scale = 1) => Png.Write(path, plain.W * scale, plain.H * scale, (x, y) =>
    {
        (x, y) = (x / scale, y / scale);
        uint c = plain[x, y].None ? 0 : plain[x, y].Rgb;
        return 0xFF000000 | marked[x, y].Code switch { 255 => Mix(c, Dark), 254 => Mix(c, Ring), _ => c };
    });

    static uint Mix(uint under, uint over)
    {
        uint a = over >> 24;
        uint One(int shift) => ((under >> shift & 255) * (255 - a) + (over >> shift & 255) * a) / 255 << shift;
        return One(16) | One(8) | One(0);
    }
}
