/*
 * Lays the works out in rows on one fixed page of ARGB pixels and saves the used part, enlarged,
 * as a PNG. Make turns each work into a Print, whether picture, frame list or animation, and Row
 * joins several frames into one Print. Save then blends each Print over the cell colour and writes
 * its name below.
 */
using SkiaSharp;

namespace painter;

/// <summary>Prints all works of a set on one sheet, twice as large, each with its number: animations frame by frame, as the game places them.</summary>
public static class Proof
{
    const int Width = 700, Height = 8000, Gap = 6, MostFrames = 24, Scale = 2;
    const uint Ground = 0xFF7FA860, Cell = 0xFF8CB56B, Word = 0xFF20301A;

    sealed record Print(string Name, int W, int H, uint[] Pixels);

    public static void Save(string path, IEnumerable<Work> works)
    {
        var prints = works.Select(Make).ToList();
        uint[] page = new uint[Width * Height];
        Array.Fill(page, Ground);
        int x = Gap, y = Gap, high = 0;
        foreach (var print in prints)
        {
            int wide = Math.Max(print.W, print.Name.Length * 4);
            // A print at the left edge never wraps, so one wider than the page is placed there and
            // clipped by Mix.
            if (x > Gap && x + wide > Width) (x, y, high) = (Gap, y + high + Gap + 8, 0);
            Mix(page, print, x, y);
            var word = new Canvas(print.Name.Length * 4, 5).Text(print.Name, 0, 0, Hue.Ink[0]);
            // The label fills rows 2 to 6 below its own print; the height test keeps all of them
            // on the page.
            for (int j = 0; j < 5; j++) for (int i = 0; i < word.W; i++) if (!word[i, j].None && x + i < Width && y + print.H + 8 < Height)
                page[(y + print.H + 2 + j) * Width + x + i] = Word;
            (x, high) = (x + wide + Gap, Math.Max(high, print.H));
        }
        int height = Math.Min(Height, y + high + 12);
        Png.Write(path, Width * Scale, height * Scale, (i, j) => page[j / Scale * Width + i / Scale]);
    }

    static void Mix(uint[] page, Print print, int x, int y)
    {
        for (int j = 0; j < print.H && y + j < Height; j++)
            for (int i = 0; i < print.W && x + i < Width; i++)
            {
                ref uint under = ref page[(y + j) * Width + x + i];
                under = Over(print.Pixels[j * print.W + i], Cell);
            }
    }

    static uint Over(uint top, uint under)
    {
        uint a = top >> 24, mixed = 0xFF000000;
        // Blends each channel by the top alpha: 255 over 140 at alpha 128 gives 50420 / 255 = 197.
        for (int shift = 0; shift < 24; shift += 8) mixed |= ((top >> shift & 255) * a + (under >> shift & 255) * (255 - a)) / 255 << shift;
        return mixed;
    }

    static Print Make(Work work)
    {
        if (work.Picture != null) return Read(work.Id, work.Painted);
        if (work.Frames is { } frames) return Row(work.Id, [.. frames().Take(MostFrames).Select(f => Read("", f.ToPng()))]);
        var animation = work.Animation!();
        var sheet = work.Sheet is { } own ? Read("", own()) : null;
        // An animation without a sheet of its own shows parts of other pictures. Here only the outlines of those parts are drawn, which tell enough.
        var keys = animation.Layers.SelectMany(l => l).Where(k => k.Picture != Animation.Nothing).ToList();
        // The box around all keys of all frames, so that every frame shares one origin and the
        // movement between them stays visible.
        int left = keys.Min(k => k.X), top = keys.Min(k => k.Y), w = keys.Max(k => k.X + k.W) - left, h = keys.Max(k => k.Y + k.H) - top;
        // Larger animations show fewer frames: 200 × 200 pixels allow 5, 48 × 48 reach the limit
        // of 12.
        return Row(work.Id, [.. Pick(animation.Frames, Math.Clamp(200000 / (w * h), 3, 12)).Select(f =>
        {
            var art = new Print("", w, h, new uint[w * h]);
            // The last key at or before f holds until the next one, so keys must be in frame
            // order. After its final key a layer is gone; later layers cover earlier ones.
            foreach (var layer in animation.Layers)
                if (layer.LastOrDefault(k => k.Frame <= f) is { W: > 0 } k && k.Picture != Animation.Nothing && layer[^1].Frame >= f)
                    for (int j = 0; j < k.H; j++)
                        for (int i = 0; i < k.W; i++)
                        {
                            uint ink = sheet == null ? i == 0 || j == 0 || i == k.W - 1 || j == k.H - 1 ? Word : 0
                                : sheet.Pixels[(k.V + j) * sheet.W + k.U + (k.Mirrored.X ? k.W - 1 - i : i)];
                            if (ink >> 24 != 0) art.Pixels[(k.Y - top + j) * w + k.X - left + i] = ink;
                        }
            return art;
        })]);
    }

    /// <summary>
    /// Spreads the picks evenly from frame 0: 30 frames with at most 12 give 0, 2, 5, 7 and so on
    /// up to 27.
    /// </summary>
    static IEnumerable<int> Pick(int frames, int most) => Enumerable.Range(0, Math.Min(frames, most)).Select(i => i * frames / Math.Min(frames, most));

    static Print Row(string name, Print[] parts)
    {
        // Cells are one pixel larger than the largest part, which leaves a gap. There must be at
        // least one part.
        int columns = Math.Clamp((Width - Gap) / (parts[0].W + 1), 1, parts.Length), w = parts.Max(p => p.W) + 1, h = parts.Max(p => p.H) + 1;
        // The row count rounds up: 20 parts in 14 columns need 2 rows.
        uint[] pixels = new uint[columns * w * ((parts.Length + columns - 1) / columns) * h];
        for (int n = 0; n < parts.Length; n++)
            for (int j = 0; j < parts[n].H; j++)
                for (int i = 0; i < parts[n].W; i++) pixels[(n / columns * h + j) * columns * w + n % columns * w + i] = parts[n].Pixels[j * parts[n].W + i];
        return new(name, columns * w, pixels.Length / (columns * w), pixels);
    }

    static Print Read(string name, byte[] png)
    {
        // Unpremultiplied alpha keeps the colours as Over expects them, since it multiplies by
        // alpha itself.
        using var bitmap = SKBitmap.Decode(png,
            new SKImageInfo
            {
                ColorType = SKColorType.Bgra8888,
                AlphaType = SKAlphaType.Unpremul,
                Width = SKBitmap.DecodeBounds(png).Width,
                Height = SKBitmap.DecodeBounds(png).Height
            });
        return new(name, bitmap.Width, bitmap.Height, [.. bitmap.Pixels.Select(p => (uint)p)]);
    }
}
