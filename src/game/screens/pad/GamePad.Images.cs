/*
 * Draws the pictures of the pad by number, from a table of source rectangles. Load fills images_
 * from the archive in the order of FILENAMES; each draw then looks up the rectangle and the
 * picture it belongs to. Where the slot in images_ is null nothing is drawn, so callers needn't
 * check whether a picture was loaded.
 */
namespace surface;

// The pictures of the keys.
public sealed partial class GamePad
{
    private const int TexBgTop = 1, TexBgBottom = 2, TEX_BUTTON = 3, TEX_BUTTON_L = 4, TEX_BUTTON_H = 5, TEX_SBUTTON = 6, TEX_SBUTTON_L = 7,
        TEX_SBUTTON_H = 8, TexSite1 = 9, TexSite2 = 10, TexNotice = 11, TexNoticeEn = 12, TEX_PAD_ON = 13, TEX_PAD_OFF = 14, TexFrame = 15;

    public static readonly string[] FILENAMES = ["keypad_mini.png", "keypad01.png", "keypad02.png"];

    /// <summary>For each file, the width on which the rectangles below are based: a picture may be larger.</summary>
    private static readonly int[] IMAGE_WIDTH = [291, 480, 320];

    /// <summary>
    /// The constants above are indexes into this table, and Image is an index into FILENAMES, so
    /// neither order can change alone.
    /// </summary>
    private static readonly (int Image, int U, int V, int W, int H)[] TEXTURES =
    [
        (1, 0, 0, 320, 65), (1, 0, 67, 320, 50), (1, 0, 118, 320, 90), (0, 80, 0, 80, 56), (0, 160, 0, 80, 56), (0, 0, 0, 80, 56), (0, 240, 26, 51, 15),
        (0, 240, 26, 51, 15), (0, 240, 41, 51, 15), (0, 243, 1, 21, 19), (0, 268, 1, 20, 19), (0, 432, 0, 52, 12), (0, 432, 53, 52, 12), (0, 432, 65, 22, 12),
        (0, 453, 65, 22, 12), (0, 0, 0, 80, 56),
    ];

    private static readonly Image?[] images_ = new Image?[FILENAMES.Length];

    /// <summary>Loads those of the pictures that the archive has.</summary>
    public static void Load(JarInflater jar) => GameView.LoadImages(jar, FILENAMES, images_);

    public static void DrawImage(Graphics g, float x, float y, int imgId) => DrawScaledImage(g, x, y, TEXTURES[imgId].W, TEXTURES[imgId].H, imgId);

    public static void DrawScaledImage(Graphics g, float x, float y, float w, float h, int imgId)
    {
        (int index, int u, int v, int sourceWidth, int sourceHeight) = TEXTURES[imgId];
        if (images_[index] is not { } image) return;
        // A picture 582 wide, where 291 is expected, gives a scale of 2, so u = 80 is read from
        // 160. Adding 0.5 before the cast rounds to the nearest pixel.
        float scale = (float)image.GetWidth() / IMAGE_WIDTH[index];
        g.DrawScaledImage(image, x, y, w, h, Scale(u), Scale(v), Scale(sourceWidth), sheight: Scale(sourceHeight));

        int Scale(int value) => (int)(value * scale + 0.5f);
    }
}
