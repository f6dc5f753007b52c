using System.Text;
using java.util;

namespace ext.util;

// Gauges, repeated and stretched sprites, number pictures.
public static partial class Lib
{
    public const int GAUGE_FLAG_BORDER = 1;

    private static readonly Vector<Image?[]> lifeImg_ = new();

    /// <summary>How much of the maximum is reached, in percent.</summary>
    public static int GetRatio(long now, long max) => now < 1 || max < 1 ? 0 : (int)Math.Clamp(now * 100 / max, 0, 100);

    public static void DrawSebLine(Graphics g, ResourceManager res, int x, int y, int seb, int frame, int lineNo) =>
        res.seb[seb].DrawFrame(g, x, y, res.img, frame, lineNo);

    // The widths of numbers that are drawn with pictures of digits

    private static int GetCellWidth(int seb, int frame) => apdat_.resCom.seb[seb].GetSprite(frame, 0)?[Seb.SP_W] ?? 0;

    public static int GetNumImageWidth(char c, int sebId) => c switch
    {
        ',' => 0,
        '+' => GetCellWidth(sebId, 14),
        '/' => GetCellWidth(sebId, 16),
        '%' => GetCellWidth(sebId, 23),
        _ => GetCellWidth(sebId, c - '0'),
    };

    public static int MeasureNumImageWidth(string text, int sebId)
    {
        int width = 0;
        foreach (char c in text) width += GetNumImageWidth(c, sebId);
        return width;
    }

    public static int MeasureNumImageWidth(long value, int sebId) => MeasureNumImageWidth(value.ToString(), sebId);

    /// <summary>Writes a number with tags, so that a text shows it with pictures of digits.</summary>
    public static string NumToPic(long value, string picHeader)
    {
        var text = new StringBuilder();
        foreach (char c in value.ToString()) text.Append("<pic=").Append(picHeader).Append('_').Append(c).Append('>');
        return text.ToString();
    }

    /// <summary>A number in the letters that buttons have. The white pictures of digits couldn't be read on a light button.</summary>
    public static string NumOnButton(long value) => $"<bo=fefefe>{value}</bo>";

    // Freeing memory

    public static void AllUnuseImage()
    {
        foreach (Image?[]? images in lifeImg_)
            for (int i = (images?.Length ?? 0) - 1; i >= 0; i--)
                if (images![i] is { } image)
                {
                    image.Unuse();
                    lumet.tarn.util.Log.Println("unuse " + image.GetName());
                }
        Gc();
    }

    public static void Gc() => GC.Collect();

    /// <summary>
    /// Closes the gaps that loading a game leaves in memory. Without them each update is a third faster. This takes less than a tenth of a second.
    /// </summary>
    public static void PackMemory() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
}
