/// <summary>Text with an outline or a shadow, made by drawing it a few times side by side.</summary>
public static class GraphicsExtension
{
    /// <summary>
    /// Turns and scales everything that is drawn from now on as one, around a point of the screen. With
    /// <see cref="Graphics.PushMatrix"/> alone each picture does so around its own corner.
    /// </summary>
    public static void PushMatrixOfPlace(this Graphics g, Matrix matrix)
    {
        g.PushMatrix(matrix);
        g.BeginLocalCoordination();
    }

    public static void PopMatrixOfPlace(this Graphics g)
    {
        g.EndLocalCoordination();
        g.PopMatrix();
    }

    private static readonly (int X, int Y)[] around_ = [(0, -1), (0, 1), (-1, 0), (1, 0)], fast_ = [(0, 1), (1, 0), (1, 1)], shadow_ = [(0, 1)];

    public static void DrawStringBoldLite(this Graphics g, string text, float x, float y, int color, int anchor) => Draw(g, text, x, y, color, anchor, around_);
    public static void DrawStringBoldFast(this Graphics g, string text, float x, float y, int color, int anchor) => Draw(g, text, x, y, color, anchor, fast_);

    // Copies of the text in the given colour, and the text itself over them

    private static void Draw(Graphics g, string text, float x, float y, int color, int anchor, (int X, int Y)[] copies)
    {
        int old = g.GetColor();
        g.SetColor(color);
        foreach ((int dx, int dy) in copies) g.DrawString(text, x + dx, y + dy, anchor);
        g.SetColor(old);
        g.DrawString(text, x, y, anchor);
    }

    // Offered, but not used by this game.

    public static void DrawStringShadow(this Graphics g, string text, float x, float y, int color, int anchor) => Draw(g, text, x, y, color, anchor, shadow_);

    // Outlines and shadow as DrawStringBoldLite and its neighbours draw them, for texts with tags
    public static void DrawStringBoldLite2(this Graphics g, string text, float x, float y, int color, int anchor) =>
        Draw2(g, text, x, y, color, anchor, around_);
    public static void DrawStringBoldFast2(this Graphics g, string text, float x, float y, int color, int anchor) => Draw2(g, text, x, y, color, anchor, fast_);
    public static void DrawStringShadow2(this Graphics g, string text, float x, float y, int color, int anchor) => Draw2(g, text, x, y, color, anchor, shadow_);

    private static void Draw2(Graphics g, string text, float x, float y, int color, int anchor, (int X, int Y)[] copies)
    {
        int old = g.GetColor();
        foreach ((int dx, int dy) in copies) g.DrawString2(text, x + dx, y + dy, anchor, color);
        g.SetColor(old);
        g.DrawString2(text, x, y, anchor);
    }
}
