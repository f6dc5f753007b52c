using lumet.tarn.ui;

namespace tests.drawing;

/// <summary>Small pictures drawn from text: a letter is a colour, a blank is nothing.</summary>
internal static class Pictures
{
    /// <summary>An arrow that points up and to the right, with a half transparent shadow: it shows every flip.</summary>
    public static Image Arrow() => Make(
        "wwwwwwwwww",
        "w........w",
        "w..rrrrr.w",
        "w....rrr.w",
        "w...rrrr.w",
        "w..rrr.r.w",
        "wrrrr....w",
        "wrrr.....w",
        "wrr.bbbb.w",
        "wwwwwwwwww",
        " ssssssssss");

    /// <summary>A disc without soft pixels.</summary>
    public static Image Ball() => Make(
        "  gggg  ",
        " gggggg ",
        "ggwwgggg",
        "ggwwgggg",
        "gggggggg",
        "gggggggg",
        " gggggg ",
        "  gggg  ");

    public static Image Make(params string[] rows)
    {
        int width = rows.Max(r => r.Length);
        byte[] pixels = new byte[width * rows.Length * 4];
        for (int y = 0; y < rows.Length; y++)
        {
            for (int x = 0; x < rows[y].Length; x++)
            {
                uint c = rows[y][x] switch
                {
                    'w' => 0xFFFFFFFF,
                    'r' => 0xFF2020E0,
                    'g' => 0xFF40C040,
                    'b' => 0xFFE08020,
                    '.' => 0xFF404040,
                    's' => 0x80000000,
                    _ => 0,
                };
                BitConverter.TryWriteBytes(pixels.AsSpan((y * width + x) * 4), c);
            }
        }
        return new Image(Texture.Create(width, rows.Length, Image.Format.ARGB32, Image.Filter.Point, pixels));
    }
}
