using System.Text;
using java.util;
using lumet.tarn.m3d4.util3d;

namespace ext.util;

// Gauges, repeated and stretched sprites, number pictures.
public static partial class Lib
{
    public const int GAUGE_FLAG_BORDER = 1;

    private const int GaugeBorder = unchecked((int)0xFF3C3C3C);
    private const int GaugeBack = unchecked((int)0xFF2B0F09);

    private static readonly Vector<Image?[]> lifeImg_ = new();

    public static void DrawGauge(Graphics g, int x, int y, int width, int height, int ratio, int barColor1, int barColor2) =>
        DrawGauge(g, x, y, width, height, ratio, barColor1, barColor2, GAUGE_FLAG_BORDER);

    /// <summary>The bar has two rows, whatever the height.</summary>
    public static void DrawGauge(Graphics g, int x, int y, int width, int height, int ratio, int barColor1, int barColor2, int flag)
    {
        int border = (flag & GAUGE_FLAG_BORDER) != 0 ? 1 : 0;
        if (border > 0) g.DrawRect2(x, y, width, height, GaugeBorder);
        g.FillRect(x + border, y + border, width - 2 * border, height - 2 * border, GaugeBack);
        int bar = GetBarWidth(ratio, width - 2 * border);
        g.FillRect(x + border, y + border, bar, 1, barColor1);
        g.FillRect(x + border, y + border + 1, bar, 1, barColor2);
    }

    public static void DrawGauge(Graphics g, int x, int y, int width, int height, int ratio, int color) =>
        g.FillRect(x, y, GetBarWidth(ratio, width), height, color);

    /// <summary>Something can be seen from one percent on.</summary>
    private static int GetBarWidth(int ratio, int width) => ratio >= 1 && ratio * width < 100 ? 1 : Math.Min(ratio * width / 100, width);

    /// <summary>In percent.</summary>
    public static int GetRatio(long now, long max) => now < 1 || max < 1 ? 0 : (int)Math.Clamp(now * 100 / max, 0, 100);
    public static int GetRatio(double now, double max) => GetRatio(ToLong(now), ToLong(max));

    public static int GetRatio(long now, long max, long range)
    {
        if (now < 1 || max < 1 || range < 1) return 0;
        long r = now * range / max;
        return (int)(r > range / 100 * 100 ? range : Math.Max(r, 0));
    }

    public static int GetRatio(double now, double max, double range) => GetRatio(ToLong(now), ToLong(max), ToLong(range));
    private static long ToLong(double value) => double.IsPositiveInfinity(value) ? long.MinValue : (long)value;

    /// <summary>Up to the maximum in the middle of the length, and down again.</summary>
    public static int SinCurve(int max, int length, int frame) => (int)(FastMath.Sin(Math.Clamp(frame * 100 / length, 0, 100) * 180 / 100f) * max);

    public static void DrawSebLine(Graphics g, ResourceManager res, int x, int y, int seb, int lineNo) => res.seb[seb].Draw(g, x, y, res.img, lineNo);

    public static void DrawSebLine(Graphics g, ResourceManager res, int x, int y, int seb, int frame, int lineNo) =>
        res.seb[seb].DrawFrame(g, x, y, res.img, frame, lineNo);

    // Repeated and stretched

    public static void DrawRepeatImageW(Graphics g, Image img, int x, int y, int width, int sy, int space) =>
        DrawRepeatImageW(g, img, x, y, width, sy, space, img.Height);

    public static void DrawRepeatImageW(Graphics g, Image img, int x, int y, int width, int sy, int space, int maxHeight)
    {
        // A missing picture has no width.
        for (; width > 0 && img.Width > 0; width -= img.Width, x += img.Width + space) g.DrawImage(img, x, y, 0, sy, Math.Min(width, img.Width), maxHeight);
    }

    private static Image GetImage(Seb seb) => seb.GetImage(seb.GetSprite(0, 0)![Seb.SP_TEX_ID])!;

    public static void DrawRepeatSebW(Graphics g, Seb seb, int x, int y, int width) => DrawRepeatSebW(g, seb, x, y, width, 0, 0, 0);

    public static void DrawRepeatSebAnchorW(Graphics g, Seb seb, int x, int y, int width, int anchor, int space) =>
        DrawRepeatSebW(g, seb, x, y, width, 0, anchor, space);

    public static void DrawRepeatSebW(Graphics g, Seb seb, int x, int y, int width, int sy, int anchor, int space)
    {
        if ((anchor & Graphics.ANCHOR_BOTTOM) != 0) y -= seb.GetSprite(0, 0)![Seb.SP_H];
        DrawRepeatImageW(g, GetImage(seb), x, y, width, sy, space);
    }

    public static void DrawRepeatImage(Graphics g, Image img, int x, int y, int width, int height)
    {
        for (; height > 0 && img.Height > 0; height -= img.Height, y += img.Height) DrawRepeatImageW(g, img, x, y, width, 0, 0);
    }

    public static void DrawRepeatSeb(Graphics g, Seb seb, int x, int y, int width, int height) =>
        DrawRepeatImage(g, GetImage(seb), x, y, width, height);

    public static void DrawWide(Graphics g, ResourceManager res, int seb, int x, int y, int width) => DrawWide(g, res, seb, x, y, width, 0);

    /// <summary>From frames for the left end, the middle, which repeats, and the right end.</summary>
    public static void DrawWide(Graphics g, ResourceManager res, int seb, int x, int y, int width, int anchor)
    {
        int[] left = res.seb[seb].GetSprite(0, 0)!, middle = res.seb[seb].GetSprite(1, 0)!, right = res.seb[seb].GetSprite(2, 0)!;
        int rest = Math.Max(width - left[Seb.SP_W] - right[Seb.SP_W], 0), total = left[Seb.SP_W] + rest + right[Seb.SP_W];
        if ((anchor & Graphics.ANCHOR_CENTER) != 0) x -= total / 2;
        else if ((anchor & Graphics.ANCHOR_RIGHT) != 0) x -= total;
        Draw(left, left[Seb.SP_W]);
        for (; rest > 0 && middle[Seb.SP_W] > 0; rest -= middle[Seb.SP_W]) Draw(middle, Math.Min(middle[Seb.SP_W], rest));
        Draw(right, right[Seb.SP_W]);

        void Draw(int[] cell, int w)
        {
            g.DrawImage(res.img[cell[Seb.SP_TEX_ID]], x + cell[Seb.SP_TRANS_X], y + cell[Seb.SP_TRANS_Y], cell[Seb.SP_U], cell[Seb.SP_V], w,
                cell[Seb.SP_H]);
            x += w;
        }
    }

    // Number pictures of the common set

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

    public static int GetNumImageWidth(string text, int seb) => GetNumImageWidth(text, seb, 0);

    public static int GetNumImageWidth(string text, int seb, int padding)
    {
        int width = padding, digit = GetCellWidth(seb, 0);
        foreach (char c in text)
            if (c != ',') width += (c == '.' ? 1 : digit) + padding;
        return width;
    }

    /// <summary>A number as pictures within a text.</summary>
    public static string NumToPic(long value, string picHeader)
    {
        var text = new StringBuilder();
        foreach (char c in value.ToString()) text.Append("<pic=").Append(picHeader).Append('_').Append(c).Append('>');
        return text.ToString();
    }

    // Memory

    /// <summary>Images that can be given up when memory runs out.</summary>
    public static void AddLifeImage(ResourceManager res) => lifeImg_.Add(res.img);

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
}
