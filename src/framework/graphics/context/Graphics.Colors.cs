/*
 * Packs colours into one int, with alpha in the top byte and red, green and blue below it, and
 * takes them apart again as bytes or as floats. The SetColor overloads all end in the one that
 * takes a packed int, which keeps the context's colour and its text style in step. The anchor
 * methods turn a point and a box size into the box's upper left corner.
 */
using System.Numerics;

namespace lumet.tarn.ui;

public partial class Graphics
{
    /// <summary>
    /// The cast is unchecked because 0xFF in the top byte exceeds int.MaxValue, so opaque colours
    /// are negative numbers.
    /// </summary>
    public const int AQUA = unchecked((int)0xFF00FFFF);
    public const int BLACK = unchecked((int)0xFF000000);
    public const int BLUE = unchecked((int)0xFF0000FF);
    public const int FUCHSIA = unchecked((int)0xFFFF00FF);
    public const int GRAY = unchecked((int)0xFF808080);
    public const int GREEN = unchecked((int)0xFF008000);
    public const int LIME = unchecked((int)0xFF00FF00);
    public const int MAROON = unchecked((int)0xFF800000);
    public const int NAVY = unchecked((int)0xFF000080);
    public const int OLIVE = unchecked((int)0xFF808000);
    public const int PURPLE = unchecked((int)0xFF800080);
    public const int RED = unchecked((int)0xFFFF0000);
    public const int SILVER = unchecked((int)0xFFC0C0C0);
    public const int TEAL = unchecked((int)0xFF008080);
    public const int WHITE = unchecked((int)0xFFFFFFFF);
    public const int YELLOW = unchecked((int)0xFFFFFF00);

    public const int FLIP_NONE = 0;
    public const int FLIP_HORIZONTAL = 1;
    public const int FLIP_VERTICAL = 2;
    /// <summary>Both mirrors: half a turn.</summary>
    public const int FLIP_ROTATE = 3;
    public const int FLIP_ROTATE_LEFT = 4;
    public const int FLIP_ROTATE_RIGHT = 5;

    /// <summary>
    /// One horizontal and one vertical bit are joined, as in ANCHOR_RIGHT | ANCHOR_BOTTOM = 68.
    /// Without a matching bit the box starts at the point itself, as with left and top.
    /// </summary>
    public const int ANCHOR_LEFT = 1;
    public const int ANCHOR_CENTER = 2;
    public const int ANCHOR_RIGHT = 4;
    public const int ANCHOR_TOP = 16;
    public const int ANCHOR_MIDDLE = 32;
    public const int ANCHOR_BOTTOM = 64;

    /// <summary>
    /// Each call overwrites the shared array, so read both numbers before asking again.
    /// </summary>
    private static readonly int[] getAnchorPosition_tmp = new int[2];
    private static readonly float[] getAnchorPositionF_tmp = new float[2];

    public struct ARGB
    {
        public int A { get; set; }
        public int R { get; set; }
        public int G { get; set; }
        public int B { get; set; }
    }

    public static int GetColorOfRGB(int r, int g, int b) => GetColorOfRGB(r, g, b, 255);

    /// <summary>
    /// Clamping keeps a component from spilling into its neighbour: (255, 128, 0, 300) gives
    /// 0xFFFF8000.
    /// </summary>
    public static int GetColorOfRGB(int r, int g, int b, int a) =>
        Math.Clamp(a, 0, 255) << 24 | Math.Clamp(r, 0, 255) << 16 | Math.Clamp(g, 0, 255) << 8 | Math.Clamp(b, 0, 255);

    /// <summary>
    /// The unsigned shift gives 255 for an opaque colour, where &gt;&gt; would give -1.
    /// </summary>
    public static ARGB GetColorElements(int color) =>
        new() { A = color >>> 24, R = color >> 16 & 255, G = color >> 8 & 255, B = color & 255 };

    /// <summary>Red, green, blue and alpha from 0 to 1.</summary>
    public static Vector4 ArgbToColor(int argb) => new Vector4(argb >> 16 & 255, argb >> 8 & 255, argb & 255, argb >>> 24) / 255;

    /// <summary>
    /// The cast cuts off decimals, so the small addend keeps a value like 127.99999 from losing a
    /// step.
    /// </summary>
    public static int ColorToArgb(Vector4 color) =>
        GetColorOfRGB((int)(color.X * 255 + 0.001f), (int)(color.Y * 255 + 0.001f), (int)(color.Z * 255 + 0.001f), (int)(color.W * 255 + 0.001f));

    public void SetColor(int c)
    {
        color_ = c;
        guiStyle_.textColor = ArgbToColor(c);
    }

    public void SetColor(int r, int g, int b) => SetColor(GetColorOfRGB(r, g, b));

    public void SetColor(int r, int g, int b, int a) => SetColor(GetColorOfRGB(r, g, b, a));

    public int GetColor() => color_;

    /// <summary>The upper left corner of a box whose anchor is at (x, y). The array is shared.</summary>
    public static int[] GetAnchorPosition(int x, int y, int width, int height, int anchor)
    {
        int[] p = getAnchorPosition_tmp;
        // Centre wins if the right bit is set too. The half is a whole number: x = 100 and width =
        // 41 give 80.
        p[0] = x - ((anchor & ANCHOR_CENTER) != 0 ? width / 2 : (anchor & ANCHOR_RIGHT) != 0 ? width : 0);
        p[1] = y - ((anchor & ANCHOR_MIDDLE) != 0 ? height / 2 : (anchor & ANCHOR_BOTTOM) != 0 ? height : 0);
        return p;
    }

    /// <inheritdoc cref="GetAnchorPosition"/>
    public static float[] GetAnchorPositionF(float x, float y, float width, float height, int anchor)
    {
        float[] p = getAnchorPositionF_tmp;
        // Only the half is cut to a whole number; a right anchor subtracts the exact width.
        p[0] = x - ((anchor & ANCHOR_CENTER) != 0 ? (int)(width * 0.5f) : (anchor & ANCHOR_RIGHT) != 0 ? width : 0);
        p[1] = y - ((anchor & ANCHOR_MIDDLE) != 0 ? (int)(height * 0.5f) : (anchor & ANCHOR_BOTTOM) != 0 ? height : 0);
        return p;
    }

    public void SetFlipMode(int flipmode) => flipmode_ = flipmode;
}
