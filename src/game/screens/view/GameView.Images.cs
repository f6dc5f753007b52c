namespace surface;

// The pictures of the standard controls, all in three image files.
public sealed partial class GameView
{
    public const int TEX_LEFT_ARW = 0;
    public const int TEX_RIGHT_ARW = 1;
    public const int TEX_LEFT_ARW_L = 2;
    public const int TEX_RIGHT_ARW_L = 3;
    public const int TEX_MINUS = 4;
    public const int TEX_PLUS = 5;
    public const int TEX_MINUS_L = 6;
    public const int TEX_PLUS_L = 7;
    public const int TEX_MARKER_LEFT = 8;
    public const int TEX_MARKER_CENTER = 9;
    public const int TEX_MARKER_RIGHT = 10;
    public const int TEX_TRACK_BAR = 11;
    public const int TEX_NOTES = 12;
    public const int TEX_TOUCH = 13;

    private const float DesignScale = 0.75f;

    public static readonly string[] FILENAMES = ["buttoneffect.png", "notes.png", "touch_effect.png"];

    /// <summary>For each file, the width on which the rectangles below are based: a picture may be larger.</summary>
    private static readonly int[] IMAGE_WIDTH = [128, 63, 80];

    /// <summary>
    /// For each TEX_ constant: the index of its file, where the picture lies as seen from the point at which it's drawn, and its rectangle in the file. The
    /// constants that end in _L stand for pressed buttons.
    /// </summary>
    private static readonly (int Image, int X, int Y, int U, int V, int W, int H)[] TEXTURES =
    [
        (0, -5, -8, 0, 57, 15, 20),
        (0, -4, -8, 15, 57, 15, 20),
        (0, -9, -12, 31, 57, 20, 26),
        (0, -6, -12, 52, 57, 20, 26),
        (0, -11, -11, 1, 85, 22, 21),
        (0, -11, -11, 24, 85, 22, 21),
        (0, -14, -14, 47, 85, 28, 28),
        (0, -14, -14, 76, 85, 28, 28),
        (0, 0, 0, 70, 1, 7, 26),
        (0, 0, 0, 78, 1, 8, 26),
        (0, 0, 0, 87, 1, 7, 26),
        (0, -2, -13, 73, 57, 9, 23),
        (1, 0, 0, 0, 0, 63, 22),
        (2, 0, 0, 0, 0, 80, 80),
    ];

    private static readonly Image?[] images_ = new Image?[FILENAMES.Length];
    private static readonly float[] GetImageRect_result = new float[4];

    /// <summary>Loads those of the pictures that the archive has.</summary>
    public static void Load(JarInflater jar) => LoadImages(jar, FILENAMES, images_);

    internal static void LoadImages(JarInflater jar, string[] files, Image?[] images)
    {
        for (int i = 0; i < files.Length; i++)
            if (jar.GetData(files[i]) is { } data) images[i] = Image.Load(data, 0, 0);
    }

    /// <summary>A picture's rectangle, as seen from the point at which the picture is drawn; in a shared array.</summary>
    public static float[] GetImageRect(int tex)
    {
        (_, int x, int y, _, _, int w, int h) = TEXTURES[tex];
        float[] rect = GetImageRect_result;
        (rect[0], rect[1], rect[2], rect[3]) = (x * DesignScale, y * DesignScale, w * DesignScale, h * DesignScale);
        return rect;
    }

    public static void DrawImage(Graphics g, float x, float y, int tex) =>
        DrawScaledImage(g, x, y, TEXTURES[tex].W * DesignScale, TEXTURES[tex].H * DesignScale, tex);

    public static void DrawScaledImage(Graphics g, float x, float y, float w, float h, int tex)
    {
        (int index, int dx, int dy, int u, int v, int sourceWidth, int sourceHeight) = TEXTURES[tex];
        if (images_[index] is not { } image) return;
        float scale = (float)image.GetWidth() / IMAGE_WIDTH[index];
        g.DrawScaledImage(
            image, x + dx * DesignScale, y + dy * DesignScale, w, h, Scale(u), Scale(v), Scale(sourceWidth), sheight: Scale(sourceHeight));

        int Scale(int value) => (int)(value * scale + 0.5f);
    }
}
