using System.Globalization;

namespace main;

// Numbers drawn with pictures of digits, speech balloons, and the people of talk scenes.
public sealed partial class AppData
{
    public const int RESGAME_SEB_TOWN_AREA_FRAME = 72;
    public const int RESMONSTER_IMG_SHADOW_S = 0;
    public const int RESMONSTER_IMG_MIZU_SHADOW_S = 4;
    public const int RESMONSTER_IMG_MIZU_SHADOW_XL = 5;

    private static readonly int badgeBorder_ = Graphics.GetColorOfRGB(61, 31, 46), badgeFill_ = Graphics.GetColorOfRGB(166, 46, 54);
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const int Corner = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;

    /// <summary>Enough for any long with its sign.</summary>
    private const int MaxDigits = 20;

    private int[][]? fukidashiSprites_;

    public int DrawNumImage(
        Graphics g, ResourceManager res, long value, int seb, int dx2, int dy, int padding, int anchor, int lineNo, int addWidth, bool sign, int scale)
    {
        Span<char> digits = stackalloc char[MaxDigits];
        value.TryFormat(digits, out int length, provider: CultureInfo.InvariantCulture);
        return DrawNumImage(g, res, digits[..length], seb, dx2, dy, padding, anchor, lineNo, addWidth, sign, scale);
    }

    /// <summary>
    /// Draws a number with a sprite's pictures of digits, and answers its width. The text may also hold units, if the sprite has pictures of them.
    /// </summary>
    /// <param name="sign">Whether a minus sign is left out.</param>
    public int DrawNumImage(
        Graphics g, ResourceManager res, ReadOnlySpan<char> value, int seb, int dx2, int dy, int padding, int anchor, int lineNo, int addWidth, bool sign,
        int scale)
    {
        NumberDrawn?.Invoke(value.ToString(), seb);
        return new NumberPainter(g, res.seb[seb], seb, scale, lineNo, padding).Draw(value, dx2, dy, anchor, addWidth, sign);
    }

    /// <summary>Lets tests read numbers that are drawn with pictures of digits. Called with the number, and the sprite that has the digits.</summary>
    internal static Action<string, int>? NumberDrawn { get; set; }

    /// <param name="sign">Keeps a minus sign.</param>
    public int DrawNumImage(Graphics g, long value, int seb, int dx2, int dy, int anchor, bool sign = false, int scale = 100) =>
        DrawNumImage(g, resCom, value, seb, dx2, dy, 0, anchor, lineNo: 0, addWidth: 0, sign: !sign, scale);

    public int DrawNumImage(Graphics g, ReadOnlySpan<char> value, int seb, int dx2, int dy, int anchor, bool sign = false, int scale = 100) =>
        DrawNumImage(g, resCom, value, seb, dx2, dy, 0, anchor, lineNo: 0, addWidth: 0, sign: !sign, scale);

    public int DrawNumImageWithHeader(
        Graphics g, int headerSebId, int headerFrame, long value, int resId, int seb, int dx2, int dy, int anchor, int scale = 100, int headerOffsetY = 0,
        int padding = 0,
        int numPadding = 0) =>
        DrawNumImageWithHeader(
            g, headerSebId, headerFrame, value.ToString(CultureInfo.InvariantCulture), resId, seb, dx2, dy, anchor, scale, headerOffsetY, padding, numPadding);

    /// <summary>A picture and a number, anchored as one.</summary>
    public int DrawNumImageWithHeader(
        Graphics g, int headerSebId, int headerFrame, string value, int resId, int seb, int dx2, int dy, int anchor, int scale = 100, int headerOffsetY = 0,
        int padding = 0,
        int numPadding = 0)
    {
        ResourceManager res = GetResourceManager(resId)!;
        Seb header = resCom.seb[headerSebId];
        int headerWidth = header.GetSprite(headerFrame % header.GetMaxFrame(), 0)![Seb.SP_W];
        int total = GetNumImageWidth(value, res, seb, scale) + padding + headerWidth + 1;
        if ((anchor & Graphics.ANCHOR_CENTER) != 0) dx2 -= total / 2;
        else if ((anchor & Graphics.ANCHOR_RIGHT) != 0) dx2 -= total;
        int height = res.seb[seb].GetSprite(0, 0)![Seb.SP_H];
        if ((anchor & Graphics.ANCHOR_MIDDLE) != 0) dy -= scale * height / 200;
        else if ((anchor & Graphics.ANCHOR_BOTTOM) != 0) dy -= scale * height / 100;
        resCom.DrawSeb(g, dx2, dy + headerOffsetY, headerSebId, headerFrame);
        DrawNumImage(g, res, value, seb, dx2 + padding + headerWidth + 1, dy, numPadding, Corner, lineNo: 0, addWidth: 0, sign: true, scale);
        return total;
    }

    public int GetNumImageWidth(long value, ResourceManager res, int seb, int scale)
    {
        Span<char> digits = stackalloc char[MaxDigits];
        value.TryFormat(digits, out int length, provider: CultureInfo.InvariantCulture);
        return GetNumImageWidth(digits[..length], res, seb, scale);
    }

    public int GetNumImageWidth(ReadOnlySpan<char> value, ResourceManager res, int seb, int scale)
    {
        int digits = 0;
        foreach (char c in value)
            if (c != ',') digits++;
        return (int)(scale / 100f * (digits * res.seb[seb].GetSprite(0, 0)![Seb.SP_W]));
    }

    public int GetNumImageHeight(ResourceManager res, int seb, int scale) => scale * res.seb[seb].GetSprite(0, 0)![Seb.SP_H] / 100;

    public void DrawNumberCircle(Graphics g, int x, int y, int num, int colorType = 0, int scale = 100)
    {
        // The digits can't be read when they're made smaller, so there's a smaller circle with digits of its own.
        if (scale < 100)
        {
            DrawNumberCircleMini(g, x, y, num);
            return;
        }
        resCom.DrawScaledSeb(g, x, y, ResCom.NumberDisc, colorType, layer: -1, scale, anchor: Centred);
        DrawNumImage(g, num, ResCom.DigitsStandard, x + 1, y, Centred, scale: scale);
    }

    public void DrawNumberCircleMini(Graphics g, int x, int y, int num, int scale = 100)
    {
        // The circle has room for only one digit, so longer numbers get a box.
        int width = num > 9 ? (GetNumImageWidth(num, resCom, ResCom.DigitsSmall, scale) + 4) : 0;
        if (width == 0) resCom.DrawScaledSeb(g, x, y, ResCom.NumberDiscMini, 0, layer: -1, scale, anchor: Centred);
        else Lib.FillBox2(g, x - width / 2, y - 5, width, 10, badgeBorder_, badgeFill_);
        DrawNumImage(g, num, ResCom.DigitsSmall, x + 1, y - 1, Centred, scale: scale);
    }

    // Speech balloons, of nine pieces and a tail

    public int[][] GetFukidashiSprites()
    {
        if (fukidashiSprites_ is { } known) return known;
        Seb seb = resCom.seb[ResCom.BalloonPieces];
        int[][] sprites = new int[seb.GetMaxFrame()][];
        for (int i = 0; i < sprites.Length; i++) sprites[i] = (int[])(seb.GetSprite(i, 0)?.Clone() ?? new int[Seb.SP_END]);
        return fukidashiSprites_ = sprites;
    }

    /// <param name="textAnchor">Has no effect.</param>
    public void DrawFukidashi(Graphics g, int x, int y, int width, int height, int edge, int textAnchor, bool flipEdge)
    {
        int[][] pieces = GetFukidashiSprites();
        int left = pieces[0][Seb.SP_W], top = pieces[0][Seb.SP_H], right = pieces[2][Seb.SP_W], bottom = pieces[6][Seb.SP_H];
        int innerWidth = width - left - right + 1, innerHeight = height - top - bottom;
        int xRight = x + width - right, yBottom = y + height - bottom;
        Corner(0, x, y);
        Stretched(1, x + left, y, innerWidth, top);
        Corner(2, xRight, y);
        Stretched(3, x, y + top, left, innerHeight);
        Stretched(4, x + left, y + top, innerWidth, innerHeight);
        Stretched(5, xRight, y + top, right, innerHeight);
        Corner(6, x, yBottom);
        Stretched(7, x + left, yBottom, innerWidth, bottom);
        Corner(8, xRight, yBottom);
        Corner(flipEdge ? 10 : 9, x + edge - 9, y + height - 3);

        void Corner(int frame, int px, int py) => resCom.DrawSeb(g, px, py, ResCom.BalloonPieces, frame);
        void Stretched(int frame, int px, int py, int w, int h) => DrawSebScaleLine(g, px, py, resCom.seb[ResCom.BalloonPieces], frame, 0, w, h);
    }

    public void DrawFukidashi(
        Graphics g, string str, int color, int x, int y, int width, int height, int edge, int textAnchor, bool flipEdge = false, int textLeftMargin = 0)
    {
        DrawFukidashi(g, x, y, width, height, edge, textAnchor, flipEdge);
        g.SetColor(color);
        ext.util.Lib.DrawString2(g, str, x + textLeftMargin + 6, y - 1, width - 12, height, textAnchor, 4);
    }

    // People of talk scenes

    /// <summary>Draws somebody who talks in a scene: <c>imgId</c> is the picture of the person, and the sprite says which part of it to draw.</summary>
    public void DrawChara(Graphics g, int x, int y, int sebId, int frame, int imgId, int scale = 100)
    {
        Seb seb = resCom2.seb[sebId];
        if (seb.GetSprite(frame % seb.GetMaxFrame(), 0) is { } cell) DrawPart(g, resCom2.GetImage(imgId), x, y, cell, scale);
    }

    private static void DrawPart(Graphics g, Image? image, int x, int y, int[] cell, int scale)
    {
        bool isFlipped = cell[Seb.SP_REVERS_U] != 0;
        if (isFlipped) g.SetFlipMode(Graphics.FLIP_HORIZONTAL);
        DrawScaledCell(g, image, x, y, cell, scale * cell[Seb.SP_W] / 100, scale * cell[Seb.SP_H] / 100);
        if (isFlipped) g.SetFlipMode(Graphics.FLIP_NONE);
    }
}
