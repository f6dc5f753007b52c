namespace system;

/// <summary>A button: one of the framework's pictures at half its size. It lights up and grows while it's pressed.</summary>
internal static class AccountButton
{
    private const float Half = 0.5f, Grown = 1.1f;
    private const int Light = 128, WHITE = 255;

    /// <param name="x">Together with y, the picture's upper left corner.</param>
    public static void Draw(Graphics g, Seb picture, int x, int y, int value)
    {
        bool isPressed = GameView.GetInstance().CheckTouch(GameView.ID_DLGSEL, value);
        if (isPressed) g.PushBlendMode(Graphics.BLEND_COLOR, WHITE, WHITE, WHITE, Light);
        float scale = isPressed ? Half * Grown : Half;
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        picture.Draw(g, x, y);
        g.PopMatrix();
        if (isPressed) g.PopBlendMode();
        short[] area = picture.GetBoundingRect(0);
        GameView.AddTouch(g, GameView.ID_DLGSEL, x + area[0] / 2, y + area[1] / 2, area[2] / 2, area[3] / 2, value);
    }
}
