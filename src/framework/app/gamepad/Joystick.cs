using R.Library;

namespace lumet.tarn.ui;

/// <summary>Hints of gamepad buttons beside what they do, while the player uses a gamepad.</summary>
public static partial class Joystick
{
    public enum Buttons
    {
        None = -1, A = 0, B = 1, X = 2, Y = 3, StickL = 4, L = 6, R = 7, ZL = 8, ZR = 9,
    }

    /// <summary>The size in percent at which the buttons' pictures are drawn: they're made for larger screens.</summary>
    private const int SIZE = 34;

    /// <summary>When true, a gamepad button presses no key while a form draws the button's picture: the form then asks for the button itself.</summary>
    public static bool AutoDisplayAssign { get; set; }

    private static int GetKey(Buttons button) => button switch
    {
        Buttons.A => Canvas.KEY_A,
        Buttons.B => Canvas.KEY_B,
        Buttons.X => Canvas.KEY_X,
        Buttons.Y => Canvas.KEY_Y,
        Buttons.L => Canvas.KEY_L,
        Buttons.R => Canvas.KEY_R,
        Buttons.ZL => Canvas.KEY_ZL,
        Buttons.ZR => Canvas.KEY_ZR,
        _ => throw new ArgumentOutOfRangeException(nameof(button)),
    };

    public static bool IsShown() => Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Joystick;

    public static void ShowButton(Graphics g, Buttons button, float x, float y, int scaleRatio = 100)
    {
        if (button != Buttons.None && IsShown()) DrawGlyph(g, (int)button, x, y, scaleRatio);
    }

    /// <summary>Draws any picture of the button sheets.</summary>
    public static void DrawGlyph(Graphics g, int glyph, float x, float y, int scaleRatio)
    {
        int percent = scaleRatio * SIZE / 100;
        if (percent != 100) g.PushMatrix(Matrix.ScaleTemporary(percent / 100f, percent / 100f, 0, 0));
        Duzarezu.DrawButtons(g, (int)x, (int)y, glyph);
        if (percent != 100) g.PopMatrix();
    }

    public static bool CheckKeyPulse(Buttons button) => button != Buttons.None && Canvas.GetInstance().CheckKeyPulse(GetKey(button));
}
