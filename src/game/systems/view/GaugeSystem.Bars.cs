/*
 * Draws bars at a given fill, without needing a gauge entity. DrawGauge and DrawBothGauge take a
 * picture whose upper half is the empty bar and whose lower half is the full one, while
 * DrawHorizontalGauge puts its bar together from sprites. The transparent margin of a picture is
 * measured once and then shared with the code that fills gauge entities.
 */
using System.Runtime.CompilerServices;

namespace ecs;

// Bars that menus and buttons draw too.
public sealed partial class GaugeSystem
{
    private const int MaxMargin = 30;

    /// <summary>
    /// Keyed weakly, so a remembered margin doesn't keep its picture in memory.
    /// </summary>
    private static readonly ConditionalWeakTable<Image, StrongBox<int>> margins_ = [];

    /// <summary>The transparent columns at the left of a full bar.</summary>
    public static int GetImageOffsetX(Image img) => margins_.GetValue(img, static image => new StrongBox<int>(MeasureMargin(image))).Value;

    /// <summary>
    /// Looks for the first column of the lower half with a pixel whose alpha isn't 0. If the first
    /// MaxMargin columns are all transparent, the margin counts as 0.
    /// </summary>
    private static int MeasureMargin(Image img)
    {
        int half = img.GetHeight() / 2;
        int[] column = new int[half];
        for (int x = 0; x < Math.Min(MaxMargin, img.GetWidth()); x++)
            if (Array.Exists(img.GetARGBPixels(x, half, 1, half, column), pixel => pixel >>> 24 != 0)) return x;
        return 0;
    }

    public static void DrawGauge(Graphics g, int x, int y, int imgId, int percent)
    {
        if (apdat_.resGauge?.GetImage(imgId) is not { } img) return;
        percent = Math.Clamp(percent, 0, 100);
        int width = img.GetWidth(), half = img.GetHeight() / 2;
        g.DrawImage(img, x, y, 0, 0, width, half);
        int filled = (int)(percent / 100f * (width - 2 * GetImageOffsetX(img)));
        // 1 percent of a short bar rounds down to 0 columns, but something must be seen.
        if (filled <= 0 && percent >= 1) filled = 1;
        if (filled > 0) g.DrawScaledImage(img, x, y, filled, half, 0, half, filled, sheight: half);
    }

    /// <summary>A bar that grows from its middle, to the right for gains and to the left for losses.</summary>
    public static void DrawBothGauge(Graphics g, int x, int y, int plusImgId, int minusImgId, int percent)
    {
        if (apdat_.resGauge?.GetImage(percent < 0 ? minusImgId : plusImgId) is not { } img) return;
        int width = img.GetWidth(), half = img.GetHeight() / 2, margin = GetImageOffsetX(img);
        g.DrawImage(img, x, y, 0, 0, width, half);
        int filled = (int)(Math.Abs(percent) / 100f * (width - 2 * margin));
        // Only half of the length lies on either side of the middle. With a width of 60 and a
        // margin of 2, 50 percent gives 28 columns, so 14 are drawn. The smallest change still
        // shows one.
        filled = filled < 2 && percent != 0 ? 1 : filled / 2;
        if (filled == 0) return;
        int middle = x + width / 2;
        // The return for an empty bar comes before this, so each push meets its pop.
        if (percent < 0) g.PushRenderMode(Graphics.OP_ADD, 255, 0);
        g.DrawScaledImage(img, percent < 0 ? middle - filled : middle, y, filled, half, margin, half, filled, sheight: half);
        if (percent < 0) g.PopRenderMode();
    }

    /// <summary>A bar made of sprites: the background, the part that fills it, and what is drawn between them.</summary>
    public static void DrawHorizontalGauge(Graphics g, int resId, int sebId, int x, int y, int rate, int frame)
    {
        if (apdat_.GetResourceManager(resId) is not { } resource) return;
        int[]?[] parts = resource.seb[sebId].GetSprites(frame);
        if (parts.Length == 0) return;
        Draw(parts[0], 100);
        // Without a filling, the part in between is left out as well. Otherwise the filling is
        // drawn last, above it.
        if (parts.Length < 2 || parts[1] is not { } filling || filling[Seb.SP_TEX_ID] == -1) return;
        if (parts.Length > 2) Draw(parts[2], 100);
        if (rate > 0) Draw(filling, rate);

        void Draw(int[]? part, int percent)
        {
            if (part == null || part[Seb.SP_TEX_ID] == -1) return;
            // The sprite is cut off at the right: a rate of 50 shows 15 columns of 30. At least
            // one column remains.
            g.DrawImage(resource.GetImage(part[Seb.SP_TEX_ID]), x + part[Seb.SP_TRANS_X], y + part[Seb.SP_TRANS_Y], part[Seb.SP_U], part[Seb.SP_V],
                Math.Max(percent * part[Seb.SP_W] / 100, 1), part[Seb.SP_H]);
        }
    }
}
