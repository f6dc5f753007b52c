/*
 * Adds helpers to the static class Lib: array and vector handling, clipping, boxes, text, gauges
 * and tiled strips, a server request, long arrays in streams, and time conversions. Short
 * overloads fill in defaults and hand over to a fuller one, so a change there reaches them too.
 * The drawing helpers work on the Graphics they are given and can leave its colour, font, origin
 * or render mode changed. A few methods share static state: the frame counter, the host, which
 * SetHost has to set before ConnectPHP uses it, and the one array in which ClipArea returns its
 * result.
 */
using System.Diagnostics.CodeAnalysis;
using java.util;
using lumet.tarn.io;
using lumet.tarn.m3d4.util3d;

namespace ext.util;

// Offered, but not used by this game.
public static partial class Lib
{
    /// <summary>
    /// Side of the square that SetCenterOrigin puts in the middle of the game view.
    /// </summary>
    private const int LayoutSize = 240;
    /// <summary>
    /// Goes into the "bo" tag as bare hex digits, so it is a string and not a colour number.
    /// </summary>
    private const string BorderColor = "303030";
    private static string? host_;
    /// <summary>
    /// The literal is above int.MaxValue, so the cast compiles only as unchecked; the bits stay the
    /// same and the int is negative.
    /// </summary>
    private const int GaugeBorder = unchecked((int)0xFF3C3C3C);
    private const int GaugeBack = unchecked((int)0xFF2B0F09);
    /// <summary>
    /// A month of the game's calendar lasts 24 hours, so a year is 12 * 24 = 288 hours.
    /// </summary>
    private const int HoursPerMonth = 24;
    private const int MonthsPerYear = 12;

    /// <summary>
    /// The cast to uint turns a negative index into a huge number (−1 becomes 4,294,967,295), so
    /// one comparison checks both ends.
    /// </summary>
    public static bool CheckLength<T>(FastVector<T>? ary, int index) => ary != null && (uint)index < (uint)ary.elementCount;
    public static void CheckSizeAssert<T>(Vector<T>? v, int index) { }

    public static bool CheckSize<T>(Vector<T>? v, int index) => CheckLength(v, index);

    /// <summary>
    /// A shallow copy: the new vector has its own list, but elements of a reference type are the
    /// same objects as in the source.
    /// </summary>
    public static Vector<T> CloneVector<T>(Vector<T> source)
    {
        var vector = new Vector<T>(source.Size());
        foreach (T element in source) vector.Add(element);
        return vector;
    }

    /// <summary>
    /// Null in, null out, which the attribute tells the compiler. Clone is shallow, so the rows of
    /// a nested array would be shared with the source.
    /// </summary>
    [return: NotNullIfNotNull(nameof(src))]
    public static T[]? CopyArray<T>(T[]? src) => (T[]?)src?.Clone();

    [return: NotNullIfNotNull(nameof(list))]
    public static int[]? ArrayCopy(int[]? list) => CopyArray(list);

    /// <summary>
    /// Rows are made inside a lambda, because one ready array passed as the fill value would be the
    /// same object in all places. Without init the elements keep the default of T.
    /// </summary>
    public static T[][] CreateDoubleArray<T>(int length1, int length2, Func<T>? init) =>
        CreateArray(length1, () => init == null ? new T[length2] : CreateArray(length2, init));

    public static int[] CreateIntArray(int length, int defaultValue) => CreateArray(length, defaultValue);

    public static int[][] CreateIntDoubleArray(int length1, int length2, int defaultValue) =>
        CreateArray(length1, () => CreateArray(length2, defaultValue));

    public static int[][][] CreateIntTripleArray(int length1, int length2, int length3, int defaultValue) =>
        CreateArray(length1, () => CreateIntDoubleArray(length2, length3, defaultValue));

    public static long[][][] CreateLongTripleArray(int length1, int length2, int length3, long defaultValue) =>
        CreateArray(length1, () => CreateArray(length2, () => CreateArray(length3, defaultValue)));

    public static Vector<T>[] CreateVectorArray<T>(int length) => CreateArray(length, () => new Vector<T>());
    public static Vector[] CreateVectorArray(int length) => CreateArray(length, () => new Vector());

    /// <summary>
    /// Null is accepted and ignored here, while the ArrayInit methods throw on it.
    /// </summary>
    public static void InitArray<T>(T[]? ary, T value)
    {
        if (ary != null) Array.Fill(ary, value);
    }

    public static void ArrayInit(int[] list, int value) => Array.Fill(list, value);
    public static void ArrayInit(bool[] list, bool value) => Array.Fill(list, value);
    /// <summary>
    /// Swaps two elements in place. The right side is read before anything is written, so no
    /// temporary is needed, and i equal to j changes nothing.
    /// </summary>
    public static void ArrayChange(int[] list, int i, int j) => (list[i], list[j]) = (list[j], list[i]);

    /// <summary>
    /// Index of the first equal element; −1 stands both for "not found" and for a missing array.
    /// </summary>
    public static int Search<T>(T[]? ary, T value) => ary == null ? -1 : Array.IndexOf(ary, value);

    /// <summary>Adds the elements that the predicate accepts to the vector.</summary>
    public static void Where<T>(T[][] src, Vector<T> dst, Func<T, bool> predicate)
    {
        // Goes row by row and appends, so what dst already holds stays in front. A null row
        // throws.
        foreach (T[] row in src)
            foreach (T element in row)
                if (predicate(element)) dst.Add(element);
    }

    /// <summary>
    /// A missing array counts as empty and gives 0.
    /// </summary>
    public static int Sum(int[]? ary)
    {
        int sum = 0;
        foreach (int value in ary ?? []) sum += value;
        return sum;
    }

    public static int SumIntDoubleArray(int[][] ary)
    {
        int sum = 0;
        // Sum takes a null row as 0, but the outer array itself must exist.
        foreach (int[] row in ary) sum += Sum(row);
        return sum;
    }

    public static int Min(int a, int b) => Math.Min(a, b);
    public static int Max(int a, int b) => Math.Max(a, b);

    /// <summary>False when either is missing, also when both are.</summary>
    public static bool CompareIntArrays(int[]? a, int[]? b) => a != null && b != null && a.AsSpan().SequenceEqual(b);

    /// <summary>
    /// The remainder brings the counter back to 0 when it would reach int.MaxValue, so it never
    /// turns negative.
    /// </summary>
    public static void Frame() => frame_ = (frame_ + 1) % int.MaxValue;

    public static void SetCenterOrigin(Graphics g)
    {
        var view = GameView.GetInstance();
        // Half of the spare room goes to each side: a view 480 wide gives (480 − 240) / 2 = 120. A
        // view smaller than the layout gives a negative origin.
        g.SetOrigin((view.GetGameWidth() - LayoutSize) / 2, (view.GetGameHeight() - LayoutSize) / 2);
    }

    /// <summary>What a clip leaves of a rectangle; null when it leaves nothing.</summary>
    public static int[]? ClipArea(int clipX, int clipY, int clipW, int clipH, int x, int y, int w, int h)
    {
        // The overlap starts at the larger of the two starts and ends at the smaller of the two
        // ends. With a clip of 0, 0, 100, 100 and a rectangle of 90, 20, 30, 40, left is 90 and
        // width is min(120, 100) − 90 = 10, with top 20 and height 40.
        int left = Math.Max(x, clipX), top = Math.Max(y, clipY);
        int width = Math.Min(x + w, clipX + clipW) - left, height = Math.Min(y + h, clipY + clipH) - top;
        if (width < 1 || height < 1) return null;
        (clipAreaTmp_[0], clipAreaTmp_[1], clipAreaTmp_[2], clipAreaTmp_[3]) = (left, top, width, height);
        // The same array is returned each time, so the next call overwrites the result. Copy it if
        // it has to last longer.
        return clipAreaTmp_;
    }

    public static int[]? ClipArea(Graphics g, int x, int y, int w, int h)
    {
        int[] clip = g.GetClip();
        // The scale is used as a percentage and loses its fraction here. It must be at least 1, or
        // the divisions below throw.
        int scale = (int)g.GetScale();
        // Brings the clip into the coordinates of the rectangle: first the scale is taken out,
        // then the origin. At a scale of 150, a clip width of 300 becomes 200.
        return ClipArea(clip[0] * 100 / scale - g.GetOriginX(), clip[1] * 100 / scale - g.GetOriginY(), clip[2] * 100 / scale,
            clip[3] * 100 / scale, x, y, w, h);
    }

    public static int GetColorOfRGB(int r, int g, int b) => GetColorOfRGB(r, g, b, OPAQUE);

    /// <summary>An alpha of 0 leaves the render mode as it was.</summary>
    public static void SetAlpha(Graphics g, int alpha)
    {
        alpha = Math.Clamp(alpha, 0, OPAQUE);
        // The two weights add up to OPAQUE, so what is drawn gains as much as the background
        // loses.
        if (alpha > 0) g.SetRenderMode(Graphics.OP_ADD, alpha, OPAQUE - alpha);
    }

    public static void SetHalfDarkAlpha(Graphics g) => g.SetRenderMode(Graphics.OP_REPL, Half, 0);

    public static void FillAlpha(Graphics g, bool force, int color, int x, int y, int w, int h) => FillAlpha(g, color, x, y, w, h);
    public static void FillAlpha(Graphics g, bool force, int color, int x, int y, int w, int h, int alpha) => FillAlpha(g, color, x, y, w, h, alpha);

    public static void DrawShadowRect2(Graphics g, int x, int y, int w, int h, int borderColor, int shadowColor)
    {
        // The shadow has to come first: the border is one dot smaller each way and covers its left
        // and top, so the shadow shows only at the right and bottom.
        g.DrawRect2(x, y, w, h, shadowColor);
        g.DrawRect2(x, y, w - 1, h - 1, borderColor);
    }

    public static void DrawGradationBox(Graphics g, int x, int y, int w, int h, int border1, int border2, int startColor, int endColor, int step)
    {
        // Two frames, each one dot thick, lie inside one another, so the filling starts 2 dots in
        // and is 4 smaller: a box 20 wide has a filling of 16.
        g.DrawRect2(x, y, w, h, border1);
        g.DrawRect2(x + 1, y + 1, w - 2, h - 2, border2);
        FillGradationRectV(g, x + 2, y + 2, w - 4, h - 4, startColor, endColor, step);
    }

    public static void FillGradationRect2(Graphics g, int x, int y, int w, int h, int color1, int startColor, int endColor)
    {
        g.DrawRect2(x, y, w, h, color1);
        FillGradationRectV(g, x + 1, y + 1, w - 2, h - 2, startColor, endColor, 2);
    }

    public static void FillGradationRect3(Graphics g, int x, int y, int w, int h, int color1, int color2, int startColor, int endColor) =>
        DrawGradationBox(g, x, y, w, h, color1, color2, startColor, endColor, step: 2);

    /// <summary>
    /// Draws in the colour that g has at the moment, so set that before the call.
    /// </summary>
    public static void DrawString2(Graphics g, string str, int x, int y, int anchor, int lineSpace) =>
        TextLayout.Draw(g, str, x, y, -1, -1, g.GetColor(), lineSpace, anchor);

    public static void DrawString2(Graphics g, string str, int x, int y, int w, int h, int anchor) => DrawString2(g, str, x, y, w, h, anchor, 0);

    /// <summary>
    /// Bold is done by wrapping the text in a "bo" tag with BorderColor, not by changing the font.
    /// </summary>
    public static void DrawString2(Graphics g, string str, int x, int y, int w, int h, int anchor, int lineSpace, bool bold) =>
        DrawString2(g, bold ? $"<bo={BorderColor}>{str}</bo>" : str, x, y, w, h, anchor, lineSpace);

    public static void DrawTextBox2(Graphics g, string text, int color, int x, int y, int w, int h, int[] colors)
    {
        // The box is filled first, or it would cover the text. The text colour remains set on g
        // afterwards.
        FillBox(g, x, y, w, h, colors);
        g.SetColor(color);
        g.DrawString2(text, x + w / 2, y + h / 2, Centred);
    }

    public static void DrawButtonBox(Graphics g, string str, int x, int y, int w, int h, int fontColor, int buttonId, int[] colors)
    {
        FillBox(g, x, y, w, h, colors);
        g.SetColor(fontColor);
        g.DrawString(str, x + w / 2, y + h / 2, Centred);
        // The touch area is the same rectangle as the box. VALUE_BUTTON is merged into the id with
        // OR, so an id that uses the same bits can't be told apart afterwards.
        GameView.AddTouch(g, GameView.ID_BUTTON, x, y, w, h, buttonId | GameView.VALUE_BUTTON);
    }

    public static void DrawStringBold(Graphics g, Font font, string text, int x, int y, int color)
    {
        // Push and pop must stay paired, so that the caller gets its own font back.
        g.PushFont(font);
        g.DrawStringBold(text, x, y, color);
        g.PopFont();
    }

    public static void SetFontSize(Graphics? g, Font? font, int size)
    {
        if (g == null || font == null || size < 0) return;
        // This changes the font object itself, so anyone else who holds the same font sees the new
        // size too. Size 0 passes the check above; only negative sizes are ignored.
        font.SetSize(size, usePreset: true);
        g.SetFont(font);
    }

    /// <summary>The length in half-width characters: any other character counts as two.</summary>
    public static int GetStringLength(string s)
    {
        int length = 0;
        // "A1あ" gives 1 + 1 + 2 = 4. A line break is outside the simple ranges and counts as two,
        // and a surrogate pair is two chars, so four.
        foreach (char c in s) length += IsSimpleChara(c) ? 1 : 2;
        return length;
    }

    /// <summary>A half-width letter or kana.</summary>
    public static bool IsSimpleChara(char c) => c is >= ' ' and <= '~' or >= '｡' and <= 'ﾟ';

    /// <summary>
    /// The array holds the minimum and the maximum, both included: [3, 5] gives 3, 4 or 5.
    /// </summary>
    public static int Random(int[] range) => Random(range[0], range[1]);

    /// <summary>When this program was built, in milliseconds; −1 where that isn't known.</summary>
    public static long GetBuildTime() =>
        typeof(Lib).Assembly.Location is var file && File.Exists(file) ? new DateTimeOffset(File.GetLastWriteTimeUtc(file)).ToUnixTimeMilliseconds() : -1;

    /// <summary>
    /// Both values are worked out before the call, unlike with the ?: operator, so neither may
    /// depend on the condition being checked first.
    /// </summary>
    public static T Choose<T>(bool yes, T hit, T miss) => yes ? hit : miss;

    /// <summary>
    /// Slashes at the end are cut and one is added, because ConnectPHP appends the platform
    /// directly.
    /// </summary>
    public static void SetHost(string host) => host_ = "http://" + host.TrimEnd('/') + "/";

    /// <summary>Waits for the answer.</summary>
    public static byte[] ConnectPHP(string cgi)
    {
        // The platform's name becomes the first folder of the path.
        string platform = Config.APPLI_TYPE switch
        {
            Config.APPLITYPE_ANDROID => "android",
            Config.APPLITYPE_DOCOMO => "docomo",
            Config.APPLITYPE_SOFTBANK => "softbank",
            _ => ""
        };
        return Http.Connect($"{host_}{platform}/gm{Config.PID}/cgi/{cgi}", null, check: false);
    }

    public static void DrawGauge(Graphics g, int x, int y, int width, int height, int ratio, int barColor1, int barColor2) =>
        DrawGauge(g, x, y, width, height, ratio, barColor1, barColor2, GAUGE_FLAG_BORDER);

    /// <summary>The bar is two dots high, one in each colour, whatever the gauge's height.</summary>
    public static void DrawGauge(Graphics g, int x, int y, int width, int height, int ratio, int barColor1, int barColor2, int flag)
    {
        // The border's thickness also serves as the inset, so the same sums below work with and
        // without a border.
        int border = (flag & GAUGE_FLAG_BORDER) != 0 ? 1 : 0;
        if (border > 0) g.DrawRect2(x, y, width, height, GaugeBorder);
        g.FillRect(x + border, y + border, width - 2 * border, height - 2 * border, GaugeBack);
        // The ratio applies to the room inside the border: at a width of 102 with a border, 50
        // percent gives a bar of 50 dots.
        int bar = GetBarWidth(ratio, width - 2 * border);
        g.FillRect(x + border, y + border, bar, 1, barColor1);
        g.FillRect(x + border, y + border + 1, bar, 1, barColor2);
    }

    /// <summary>
    /// Draws only the bar, at full height and without border or background. At a width of 50, a
    /// ratio of 1 still gives one dot, and a ratio of 120 is cut to 50.
    /// </summary>
    public static void DrawGauge(Graphics g, int x, int y, int width, int height, int ratio, int color) =>
        g.FillRect(x, y, GetBarWidth(ratio, width), height, color);

    /// <summary>From one percent on, the bar is at least a dot wide.</summary>
    private static int GetBarWidth(int ratio, int width) => ratio >= 1 && ratio * width < 100 ? 1 : Math.Min(ratio * width / 100, width);

    /// <summary>
    /// Fractions are cut off before the division, so a value below 1 counts as 0 and gives 0.
    /// </summary>
    public static int GetRatio(double now, double max) => GetRatio(ToLong(now), ToLong(max));

    public static int GetRatio(long now, long max, long range)
    {
        // Rules out a division by zero, and leaves only positive numbers for the sum below.
        if (now < 1 || max < 1 || range < 1) return 0;
        // Multiplies before dividing, or the integer division would lose everything below a whole:
        // 3 of 4 in a range of 1000 is 3000 / 4 = 750.
        long r = now * range / max;
        // Above the range, the range itself is the answer: 1500 of 1000 in a range of 1000 gives
        // 1000. A product that overflowed into the negative ends as 0.
        return (int)(r > range / 100 * 100 ? range : Math.Max(r, 0));
    }

    public static int GetRatio(double now, double max, double range) => GetRatio(ToLong(now), ToLong(max), ToLong(range));
    /// <summary>
    /// Positive infinity becomes the smallest long, which GetRatio takes as below 1, so the ratio
    /// is 0.
    /// </summary>
    private static long ToLong(double value) => double.IsPositiveInfinity(value) ? long.MinValue : (long)value;

    /// <summary>Rises from 0 to the maximum in the middle of the length, and falls to 0 again.</summary>
    public static int SinCurve(int max, int length, int frame) => (int)(FastMath.Sin(Math.Clamp(frame * 100 / length, 0, 100) * 180 / 100f) * max);

    public static void DrawSebLine(Graphics g, ResourceManager res, int x, int y, int seb, int lineNo) => res.seb[seb].Draw(g, x, y, res.img, lineNo);

    public static void DrawRepeatImageW(Graphics g, Image img, int x, int y, int width, int sy, int space) =>
        DrawRepeatImageW(g, img, x, y, width, sy, space, img.Height);

    /// <summary>
    /// The width counts only dots of pictures, not the gaps between them, and the last picture is
    /// cut to what is left. With a width of 50, a picture of 20 and a space of 2, pieces of 20, 20
    /// and 10 start at x, x + 22 and x + 44, so the strip ends at x + 54.
    /// </summary>
    public static void DrawRepeatImageW(Graphics g, Image img, int x, int y, int width, int sy, int space, int maxHeight)
    {
        // A picture that couldn't be loaded has a width of 0: without this the loop would never end.
        for (; width > 0 && img.Width > 0; width -= img.Width, x += img.Width + space) g.DrawImage(img, x, y, 0, sy, Math.Min(width, img.Width), maxHeight);
    }

    /// <summary>
    /// Takes the picture of the first sprite in frame 0. A Seb without that sprite throws here.
    /// </summary>
    private static Image GetImage(Seb seb) => seb.GetImage(seb.GetSprite(0, 0)![Seb.SP_TEX_ID])!;

    public static void DrawRepeatSebW(Graphics g, Seb seb, int x, int y, int width) => DrawRepeatSebW(g, seb, x, y, width, 0, 0, 0);

    public static void DrawRepeatSebAnchorW(Graphics g, Seb seb, int x, int y, int width, int anchor, int space) =>
        DrawRepeatSebW(g, seb, x, y, width, 0, anchor, space);

    public static void DrawRepeatSebW(Graphics g, Seb seb, int x, int y, int width, int sy, int anchor, int space)
    {
        // With the bottom anchor y means the lower edge, so it moves up by the sprite's height.
        // Other anchor bits have no effect here.
        if ((anchor & Graphics.ANCHOR_BOTTOM) != 0) y -= seb.GetSprite(0, 0)![Seb.SP_H];
        DrawRepeatImageW(g, GetImage(seb), x, y, width, sy, space);
    }

    public static void DrawRepeatImage(Graphics g, Image img, int x, int y, int width, int height)
    {
        // A picture with a height of 0 would never use up the height, hence the check. Rows are
        // cut in width but not in height: a height of 50 with a picture of 20 gives three whole
        // rows, 60 dots in all.
        for (; height > 0 && img.Height > 0; height -= img.Height, y += img.Height) DrawRepeatImageW(g, img, x, y, width, 0, 0);
    }

    public static void DrawRepeatSeb(Graphics g, Seb seb, int x, int y, int width, int height) =>
        DrawRepeatImage(g, GetImage(seb), x, y, width, height);

    public static void DrawWide(Graphics g, ResourceManager res, int seb, int x, int y, int width) => DrawWide(g, res, seb, x, y, width, 0);

    /// <summary>Draws a strip of the given width from three frames: its left end, its middle, which is repeated, and its right end.</summary>
    public static void DrawWide(Graphics g, ResourceManager res, int seb, int x, int y, int width, int anchor)
    {
        int[] left = res.seb[seb].GetSprite(0, 0)!, middle = res.seb[seb].GetSprite(1, 0)!, right = res.seb[seb].GetSprite(2, 0)!;
        // The ends are never shortened. With ends of 10 each, a width of 100 leaves 80 for the
        // middle; a width of 15 leaves 0, and the total becomes 20.
        int rest = Math.Max(width - left[Seb.SP_W] - right[Seb.SP_W], 0), total = left[Seb.SP_W] + rest + right[Seb.SP_W];
        // Anchors go by the total and not by the requested width, so a strip that came out wider
        // is still placed correctly. If both bits are set, the centre wins.
        if ((anchor & Graphics.ANCHOR_CENTER) != 0) x -= total / 2;
        else if ((anchor & Graphics.ANCHOR_RIGHT) != 0) x -= total;
        Draw(left, left[Seb.SP_W]);
        // The last piece is cut to fit: 80 dots with a middle of 30 are drawn as 30, 30 and 20. A
        // middle without width is left out, as it would loop forever.
        for (; rest > 0 && middle[Seb.SP_W] > 0; rest -= middle[Seb.SP_W]) Draw(middle, Math.Min(middle[Seb.SP_W], rest));
        Draw(right, right[Seb.SP_W]);

        // Moves the captured x on by the width drawn, so the order of the calls decides where the
        // pieces lie.
        void Draw(int[] cell, int w)
        {
            g.DrawImage(res.img[cell[Seb.SP_TEX_ID]], x + cell[Seb.SP_TRANS_X], y + cell[Seb.SP_TRANS_Y], cell[Seb.SP_U], cell[Seb.SP_V], w,
                cell[Seb.SP_H]);
            x += w;
        }
    }

    public static int GetNumImageWidth(string text, int seb) => GetNumImageWidth(text, seb, 0);

    /// <summary>
    /// Padding stands in front and after each counted character. Commas take no room, a point is 1
    /// dot wide, and all else is as wide as the digit 0. With digits of 8 and a padding of 1,
    /// "1,234" is 1 + 4 * (8 + 1) = 37.
    /// </summary>
    public static int GetNumImageWidth(string text, int seb, int padding)
    {
        int width = padding, digit = GetCellWidth(seb, 0);
        foreach (char c in text)
            if (c != ',') width += (c == '.' ? 1 : digit) + padding;
        return width;
    }

    /// <summary>Adds images to those that <see cref="AllUnuseImage"/> gives up when memory runs out.</summary>
    public static void AddLifeImage(ResourceManager res) => lifeImg_.Add(res.img);

    public static void WriteLongArray(OutputStream os, long[]? ary)
    {
        // For a missing array the mark is all that is written. Otherwise the count and the values
        // follow, and ReadLongArray relies on this order.
        if (!WriteMark(os, ary)) return;
        StreamUtil.WriteInt(os, ary!.Length);
        foreach (long value in ary) StreamUtil.WriteLong(os, value);
    }

    public static long[]? ReadLongArray(InputStream stream)
    {
        // Any mark but YES gives null, and nothing more is read from the stream.
        if (StreamUtil.ReadByte(stream) != YES) return null;
        long[] ary = new long[StreamUtil2.ReadCount(stream, sizeof(long))];
        for (int i = 0; i < ary.Length; i++) ary[i] = StreamUtil.ReadLong(stream);
        return ary;
    }

    public static int ConvertYearToHour(int year) => year * MonthsPerYear * HoursPerMonth;
    public static int ConvertMonthToHour(int month) => month * HoursPerMonth;
    /// <summary>
    /// Goes through hours to seconds: 2 months are 48 hours, or 172,800 seconds.
    /// </summary>
    public static int ConvertMonthToTime(int month) => ConvertHourToTime(ConvertMonthToHour(month));
    public static int ConvertMinuteToTime(int minute) => minute * 60;
    /// <summary>
    /// Begun hours are dropped: 7199 seconds give 1.
    /// </summary>
    public static int ConvertTimeToHour(int time) => time / SecondsPerHour;
    public static int ConvertTimeToMinute(int time) => time / 60;
    public static int ConvertFrameToTime(int frame) => frame * main.AppData.FRAME_TIME;

    /// <summary>Hundredths: 123 is 1.23.</summary>
    public static string ConvertToPointNumberStr(int value) => value.ToString().PadLeft(3, '0').Insert(1, ".");

    // Values that go from v0 to v1 in the first half of the length, and back in the second half

    public static int Easing2(int v0, int v1, int length, int frame, int edging)
    {
        // With an odd length the second half gets the extra frame: a length of 5 is split into 2
        // and 3. Counting from the middle and using length − half makes the way back end exactly
        // at the full length.
        int half = length / 2;
        // On the way back the values change places and the edging changes its sign.
        return frame <= half ? Graph.Easing(v0, v1, half, frame, edging) : Graph.Easing(v1, v0, length - half, frame - half, -edging);
    }

    public static float Easing2(float v0, float v1, float length, float frame, float edging)
    {
        // Here the half keeps its fraction, so both halves are equally long: 5 is split into 2.5
        // and 2.5.
        float half = length / 2;
        return frame <= half ? Graph.Easing(v0, v1, half, frame, edging) : Graph.Easing(v1, v0, length - half, frame - half, -edging);
    }
}
