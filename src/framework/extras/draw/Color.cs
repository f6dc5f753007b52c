namespace lumet.tarn.graphics;

public static class Color
{
    /// <summary>Channels must lie in 0 to 255.</summary>
    public static int Get(int r, int g, int b, int a) => a << 24 | r << 16 | g << 8 | b;
}
