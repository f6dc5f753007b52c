/*
 * Turns the caption tasks waiting in GraphicsFont.taskList_ into PNG files, one after another.
 * Draw paints the first task in key colours, and Update asks for the screen's picture, which Read
 * copies into picture_. Make then cuts the caption out, lets Smooth soften its outlines and lets
 * Convert swap the key colours for the real ones, before it writes the files and sets the task's
 * image. Draw and Update both work on the list's first entry, so Update removes it when its
 * picture has come; the form closes once the list is empty.
 */
using System.Globalization;
using System.Numerics;
using lumet.host;
using lumet.tarn.graph;
using lumet.tarn.io;
using lumet.tarn.type;

namespace lumet.tarn.form;

/// <summary>
/// For developers: paints captions for <see cref="GraphicsFont"/>. It writes each in key colours (the background blue, the letters red, outlines
/// black and white), takes the picture from the screen, smooths it and gives it the colours that were asked for.
/// </summary>
public class GraphicsFontForm() : LibraryFormBase(FORMID_GRAPHICS_FONT)
{
    /// <summary>
    /// The text starts at 20 and the captured area at 10, so the letters have 10 units around them
    /// for outlines, which reach at most 2.
    /// </summary>
    private const int Place = 20, Border = 10, MarginPercent = 5;
    private const int Blue = unchecked((int)0xFF0000FF), Red = unchecked((int)0xFFFF0000);

    /// <summary>
    /// In screen units; Make scales it to the pixels of picture_.
    /// </summary>
    private Rect captureRect_;
    private int frame_;
    /// <summary>
    /// Four bytes a pixel, row after row; null until Read has run for the current task.
    /// </summary>
    private byte[]? picture_;
    private int pictureWidth_;

    public override bool Init()
    {
        base.Init();
        SetSoftLabel("", "", null, null);
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (GraphicsFont.taskList_.Count == 0) return;
        GraphicsFont.Data data = GraphicsFont.taskList_[0];
        (int width, int height) = GetScreenSize();
        // The blue has to cover what base.Draw painted, as Make takes each pixel in the area that
        // isn't pure blue for a part of the caption.
        g.FillRect(0, 0, width, height, Blue);
        g.PushFont(data.FontSize);
        int outlines = data.OutlineColors.Length;
        // Each layer covers the middle of the one before, so the widest comes first and the
        // letters last. With two outlines the black reaches 1 + 3/3 = 2 units out and the white 1
        // unit; a single outline is black and reaches 1 unit.
        if (outlines > 1) DrawOutline(1, Graphics.BLACK);
        if (outlines > 0) DrawOutline(0, outlines > 1 ? Graphics.WHITE : Graphics.BLACK);
        for (int i = 0; i <= data.WideSize; i++) DrawText(Place + i, Place, Red);
        // Measured while the task's font is still pushed, as both sizes come from the current
        // font.
        captureRect_ = new Rect(Border, Border, data.WideSize + g.StringWidth(data.Text) + Place + 1, g.GetFont(null).GetHeight() + Place);
        g.PopFont();

        void DrawText(float x, float y, int color) => g.DrawString(data.Text, x, y, Graphics.ANCHOR_LEFT, color);

        void DrawOutline(float least, int color)
        {
            for (int i = 0; i <= data.WideSize; i++)
                for (int j = 1; j <= 3; j++)
                    for (int dx = -1; dx <= 1; dx++)
                        for (int dy = -1; dy <= 1; dy++)
                            if ((dx, dy) != (0, 0)) DrawText(Place + i + dx * (least + j / 3f), Place + dy * (least + j / 3f), color);
        }
    }

    public override bool Update()
    {
        base.Update();
        if (GraphicsFont.taskList_.Count > 0)
        {
            // The picture is asked for in the task's second update, so that a Draw can come first,
            // and just once, as frame_ counts on. Until Read has filled picture_ the form waits.
            if (frame_++ == 1) FormManagerBase.GetInstance()!.ReadPicture(Read);
            if (picture_ == null) return true;
            GraphicsFont.Data data = GraphicsFont.taskList_[0];
            GraphicsFont.taskList_.RemoveAt(0);
            // Make reads picture_, so the reset has to follow it. Without the reset the next task
            // would be cut from this one's picture.
            bool isMade = Make(data);
            (frame_, picture_) = (0, null);
            if (GraphicsFont.taskList_.Count > 0) return true;
            var dialog = new Dialog(Dialog.DIALOG_INFO, isMade ? "OK" : "ｴﾗｰ");
            dialog.SetText(isMade ? LT("グラフィックフォントを作成しました") : data.File);
            dialog.Show(_ => { });
        }
        Pop();
        return true;
    }

    private void Read()
    {
        IWindow window = Platform.Host.Window;
        pictureWidth_ = window.Width;
        picture_ = new byte[window.Width * window.Height * 4];
        Platform.Host.Gpu.ReadTexture(0, 0, 0, window.Width, window.Height, picture_);
    }

    /// <summary>False when the picture shows no letter.</summary>
    private bool Make(GraphicsFont.Data data)
    {
        // The ratio is a percentage. Adding 0.1 turns 199.95 into 200 instead of 199 when the
        // fraction is cut off. At 200 the margin is 10 pixels and the area starts at pixel 20.
        int percent = (int)(app_.GetScaleRatio(false) + 0.1f), margin = percent * MarginPercent / 100;
        int left = captureRect_.X * percent / 100, top = captureRect_.Y * percent / 100;
        int right = Math.Min(captureRect_.Width * percent / 100 + left, pictureWidth_),
            bottom = Math.Min(captureRect_.Height * percent / 100 + top, picture_!.Length / 4 / pictureWidth_);
        Rect found = ArrayUtil.GetTrimArea(right - left, bottom - top, (x, y) => At(left + x, top + y) == new Vector4(0, 0, 1, 1));
        if (found.X < 0) return false;
        int width = found.Width + 2 * margin, height = found.Height + 2 * margin;
        var pixels = new Vector4[width * height];
        for (int i = 0; i < pixels.Length; i++) pixels[i] = At(left + found.X - margin + i % width, top + found.Y - margin + i / width);
        // Smoothing has to come before Convert, as it tells letters from outlines by the key
        // colours. Both change pixels in place.
        Smooth(pixels, width, height);
        byte[] png = Convert(data, pixels, width, out int finalWidth, out int finalHeight);
        string file = Path.Combine(GraphicsFont.ProjectFolder, GraphicsFont.GetFolder(), data.File);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        SafeFile.Write(file + ".png", Texture.EncodePng(png, finalWidth, finalHeight));
        SafeFile.Write(file + "_hash.txt", System.Text.Encoding.UTF8.GetBytes(data.GetHashCode().ToString(CultureInfo.InvariantCulture)));
        data.image_ = Image.Load(Texture.EncodePng(png, finalWidth, finalHeight), Image.DEFAULT_FORMAT, Image.DEFAULT_FILTER);
        Log.Info(file + ".png");
        return true;

        Vector4 At(int x, int y)
        {
            // An index outside the buffer reads as background. Alpha is set to 255 whatever the
            // picture holds, so that the comparison with blue depends on the colour alone.
            int i = (y * pictureWidth_ + x) * 4;
            return i < 0 || i + 4 > picture_!.Length ? new Vector4(0, 0, 1, 1) : new Vector4(picture_[i], picture_[i + 1], picture_[i + 2], 255) / 255;
        }
    }

    // Smoothing the steps in slanted outlines

    private static void Smooth(Vector4[] pixels, int width, int height)
    {
        // Averages are taken from this untouched copy, so a second pass doesn't blur them further;
        // the steps are looked for in pixels, which changes.
        Vector4[] before = [.. pixels];
        for (int pass = 0; pass < 2; pass++)
        {
            for (int y = 0; y < height; y++) SmoothLine(y * width, 1, width);
            for (int x = 0; x < width; x++) SmoothLine(x, width, height);
        }

        void SmoothLine(int start, int step, int length)
        {
            var line = new Vector4[length];
            for (int i = 0; i < length; i++) line[i] = pixels[start + i * step];
            bool[] check = new bool[length];
            AntiAliasing(line, check);
            for (int i = 0; i < length; i++)
            {
                if (!check[i]) continue;
                (Vector4 sum, int count) = (default, 0);
                // The mean of the pixel and its neighbours on the line, without red ones, so that
                // the letter's colour doesn't run into the outline. Black, black and white give a
                // grey of 1/3.
                for (int k = Math.Max(i - 1, 0); k <= Math.Min(i + 1, length - 1); k++)
                    if (before[start + k * step] is var near && !IsRed(near)) (sum, count) = (sum + near, count + 1);
                if (count > 0) pixels[start + i * step] = (sum / count) with { W = 1 };
            }
        }
    }

    /// <summary>Marks the steps of slanted outlines in a line of pixels: there a short pattern of colour changes repeats.</summary>
    public static void AntiAliasing(Vector4[] line, bool[] check)
    {
        List<bool> pattern = [];
        for (int i = 0; i < line.Length; i++)
        {
            if (IsRed(line[i])) continue;
            pattern.Clear();
            // Notes from pixel i on whether each pixel resembles the next, until the second change
            // of colour. White, black, black, white gives change, same, change: a pattern of 3.
            for (int k = i, steps = 0; k < line.Length - 1 && steps < 2; k++)
            {
                pattern.Add(CheckPixel(line[k], line[k + 1], 50));
                if (!pattern[^1]) steps++;
            }
            int size = pattern.Count;
            if (size is < 2 or > 4) continue;
            // Marks the repeats, not the pattern's first run at i. With size 3, i = 0 and a line
            // of 10 pixels, b is 3 and then 6, which can mark pixels 3 to 8. The bound also keeps
            // line[b + k + 1] in Repeats inside the array.
            for (int b = i + size; b < line.Length - size && CheckPixel(line[b], line[b - size], 100) && Repeats(b); b += size)
                Array.Fill(check, value: true, b, size);
        }

        bool Repeats(int b)
        {
            for (int k = 0; k < pattern.Count; k++)
                if (IsRed(line[b + k]) || CheckPixel(line[b + k], line[b + k + 1], 50) != pattern[k]) return false;
            return true;
        }
    }

    /// <summary>
    /// Compares red, green and blue on a scale of 255 and leaves alpha out. The limit is exclusive:
    /// parts that lie 51 apart fail a max of 50 but pass 100.
    /// </summary>
    public static bool CheckPixel(Vector4 p1, Vector4 p2, int max)
    {
        Vector4 off = Vector4.Abs(p1 - p2) * 255;
        return off.X < max && off.Y < max && off.Z < max;
    }

    /// <summary>
    /// Blended edges count too: (1, 0.5, 0.5) is red, while (1, 0.9, 0.9) leads by about 25 of 255
    /// and isn't.
    /// </summary>
    private static bool IsRed(Vector4 p) => p.X - p.Y > 30 / 255f && p.X - p.Z > 30 / 255f;

    // Replacing the key colours by those that were asked for

    /// <summary>The caption's final picture, cut to what shows.</summary>
    internal static byte[] Convert(GraphicsFont.Data data, Vector4[] pixels, int width, out int finalWidth, out int finalHeight)
    {
        (int firstRow, int rows) = ClearGround(pixels, width);
        // A missing colour becomes a zero vector, and the steps below read its alpha of 0 as no
        // outline. ClearGround has to run before them, as they take the caption's shape from the
        // alpha it sets.
        var outline = new Outline(data.OutlineColors.ElementAtOrDefault(0), data.OutlineColors.ElementAtOrDefault(1));
        Vector4[] result = DrawShadow(data.ShadowColor, pixels, width, outline);
        for (int i = 0; i < pixels.Length; i++)
        {
            Vector4? color = IsLetter(pixels[i], outline)
                ? ColorLetter(pixels[i], GetTextColor(data, i / width - firstRow, rows), outline)
                : ColorOutline(pixels[i], outline);
            if (color is { } over) result[i] = Lay(over, result[i]);
        }
        return Cut(result, width, out finalWidth, out finalHeight);
    }

    /// <summary>The colours around the letters, the inner one only where there are two.</summary>
    private readonly record struct Outline(Vector4 Outer, Vector4 Inner);

    /// <summary>Makes the blue background transparent, and finds the rows of pixels that have letters.</summary>
    private static (int First, int Count) ClearGround(Vector4[] pixels, int width)
    {
        // Solid red in rows 4 to 9 gives (4, 6). Blended edges don't count, and without solid red
        // the result is (-1, 1).
        int first = -1, last = -1;
        for (int i = 0; i < pixels.Length; i++)
        {
            // Blue without red or green is background, pure or blended with black: (0, 0, 0.25)
            // becomes black with alpha 0.75. Pure black has no blue and stays opaque.
            if (pixels[i] is { X: 0, Y: 0, Z: > 0, W: not 0 } ground) pixels[i] = new Vector4(0, 0, 0, 1 - ground.Z);
            if (pixels[i] is not { X: >= 1, Y: 0, Z: 0, W: >= 1 }) continue;
            if (first < 0) first = i / width;
            last = i / width;
        }
        return (first, last - first + 1);
    }

    /// <summary>A picture that holds only the shadow of the given one, two rows lower.</summary>
    private static Vector4[] DrawShadow(Vector4 color, Vector4[] pixels, int width, Outline outline)
    {
        var result = new Vector4[pixels.Length];
        if (color.W <= 0) return result;
        // Edges between red and blue are still opaque here, so without an inner outline their
        // alpha is 1 minus the blue part: (0.75, 0, 0.25) casts a shadow of 0.75. White has blue
        // of its own, so with an inner outline the pixel's alpha is used as it is.
        for (int i = 0; i < pixels.Length - 2 * width; i++)
            if (pixels[i].W > 0) result[i + 2 * width] = color with { W = pixels[i].W >= 1 && outline.Inner.W == 0 ? 1 - pixels[i].Z : pixels[i].W };
        return result;
    }

    /// <summary>
    /// Without outlines a pixel with more blue than red is still the edge of a letter, and
    /// ColorLetter makes it partly transparent.
    /// </summary>
    private static bool IsLetter(Vector4 p, Outline outline) =>
        p.X > p.Y && p.W >= 1 && (p.X > p.Z || outline.Outer.W == 0 && outline.Inner.W == 0);

    /// <summary>The colour of a letter's pixel. At the letter's edge it's blended with that of the outline, if there is one.</summary>
    private static Vector4 ColorLetter(Vector4 p, Vector4 text, Outline outline)
    {
        // Red turns to white as green rises, so green is the share of the inner outline: (1, 0.25,
        // 0.25) is 3/4 text.
        if (outline.Inner.W > 0) return (text * (1 - p.Y) + outline.Inner * p.Y) with { W = p.W };
        // Against black, red is the share of the text; against the blue background it becomes the
        // alpha.
        return outline.Outer.W > 0 ? (text * p.X + outline.Outer * (1 - p.X)) with { W = p.W } : text with { W = p.X };
    }

    /// <summary>The outline's colour at a pixel beside the letters; null where there's no outline, so that the shadow is seen.</summary>
    private static Vector4? ColorOutline(Vector4 p, Outline outline)
    {
        (Vector4 outer, Vector4 inner) = (outline.Outer, outline.Inner);
        if (p is { X: 0, Y: 0, Z: 0 }) return p.W > 0 ? outer with { W = p.W } : null;
        bool isGray = Math.Abs(p.X - p.Y) < 0.5f && Math.Abs(p.X - p.Z) < 0.5f;
        // The grey level is the inner outline's share: 0.25 gives 1/4 inner and 3/4 outer.
        if (isGray) return (inner.W > 0 ? inner * p.X + outer * (1 - p.X) : outer) with { W = p.W };
        // What remains is a blend with the background, where red equals green and lies below blue:
        // (0.25, 0.25, 1) gives the inner colour an alpha of 0.25.
        if (p.X != p.Y || p.X >= p.Z) return null;
        return inner.W > 0 ? inner with { W = p.Y } : outer with { W = 1 - p.Z };
    }

    /// <summary>
    /// Weighs both by the alpha of color and adds up their alphas: 0.5 over 0.4 gives 0.9.
    /// </summary>
    private static Vector4 Lay(Vector4 color, Vector4 shadow) =>
        color.W < 1 && shadow.W > 0 ? (color * color.W + shadow * (1 - color.W)) with { W = Math.Min(color.W + shadow.W, 1) } : color;

    private static byte[] Cut(Vector4[] picture, int width, out int finalWidth, out int finalHeight)
    {
        Rect area = ArrayUtil.GetTrimArea(width, picture.Length / width, (x, y) => picture[y * width + x].W == 0);
        (finalWidth, finalHeight) = (area.Width, area.Height);
        byte[] bytes = new byte[finalWidth * finalHeight * 4];
        // i / 4 is the pixel and i % 4 its part, in the order red, green, blue, alpha. Adding 0.5
        // rounds the value: 0.5 becomes 128.
        for (int i = 0; i < bytes.Length; i++)
            bytes[i] = (byte)(Math.Clamp(picture[(area.Y + i / 4 / finalWidth) * width + area.X + i / 4 % finalWidth][i % 4], 0, 1) * 255 + 0.5f);
        return bytes;
    }

    /// <summary>One colour, or two or three that run into one another from the first row to the last.</summary>
    private static Vector4 GetTextColor(GraphicsFont.Data data, int row, int rows)
    {
        Vector4[] colors = data.FontColors;
        // Missing easing counts as 0. With three colours, 21 rows split into 0 to 9 and 10 to 20;
        // the lower half takes the second easing, or the first if there's no second.
        int half = rows / 2, first = data.FontColorEasing?.ElementAtOrDefault(0) ?? 0;
        return colors.Length switch
        {
            0 => new Vector4(0, 0, 0, 1),
            1 => colors[0],
            2 => Mix(colors[0], colors[1], rows, row, first),
            _ when row < half => Mix(colors[0], colors[1], half, row, first),
            _ => Mix(colors[1], colors[2], rows - half, row - half, data.FontColorEasing is { Length: > 1 } easing ? easing[1] : first),
        };
    }

    /// <summary>
    /// Alpha is 1 here, as ColorLetter puts the pixel's own in its place.
    /// </summary>
    private static Vector4 Mix(Vector4 from, Vector4 to, int length, int at, int edging) =>
        new(Graph.Easing(from.X, to.X, length, at, edging), Graph.Easing(from.Y, to.Y, length, at, edging), Graph.Easing(from.Z, to.Z, length, at, edging), 1);
}
