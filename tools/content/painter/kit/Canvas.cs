namespace painter;

/// <summary>A picture in palette colours. Reading outside gives "transparent", writing outside does nothing.</summary>
public sealed class Canvas(int w, int h)
{
    public int W => w;
    public int H => h;
    readonly Ink[] px = new Ink[w * h];

    public Ink this[int x, int y]
    {
        get => x < 0 || y < 0 || x >= w || y >= h ? default : px[y * w + x];
        set { if (x >= 0 && y >= 0 && x < w && y < h) px[y * w + x] = value; }
    }

    // ---- shapes ----

    public Canvas Fill(Func<int, int, Ink> paint)
    {
        for (int y = 0; y < h; y++) for (int x = 0; x < w; x++) if (paint(x, y) is { None: false } c) this[x, y] = c;
        return this;
    }

    public Canvas Rect(int x, int y, int width, int height, Ink c)
    {
        for (int j = 0; j < height; j++) for (int i = 0; i < width; i++) this[x + i, y + j] = c;
        return this;
    }

    public Canvas Frame(int x, int y, int width, int height, Ink c) =>
        Rect(x, y, width, 1, c).Rect(x, y + height - 1, width, 1, c)
            .Rect(x, y, 1, height, c).Rect(x + width - 1, y, 1, height, c);

    public Canvas Line(int x0, int y0, int x1, int y1, Ink c)
    {
        int n = Math.Max(Math.Abs(x1 - x0), Math.Abs(y1 - y0));
        for (int i = 0; i <= n; i++)
            this[x0 + (int)Math.Round((x1 - x0) * i / Math.Max(n, 1.0)), y0 + (int)Math.Round((y1 - y0) * i / Math.Max(n, 1.0))] = c;
        return this;
    }

    public Canvas Oval(double cx, double cy, double rx, double ry, Ink c) =>
        Fill((x, y) => Sq((x + .5 - cx) / rx) + Sq((y + .5 - cy) / ry) <= 1 ? c : default);

    static double Sq(double v) => v * v;

    // ---- copying ----

    public Canvas Draw(Canvas from, int x, int y, bool flip = false)
    {
        for (int j = 0; j < from.H; j++)
            for (int i = 0; i < from.W; i++)
                if (from[flip ? from.W - 1 - i : i, j] is { None: false } c) this[x + i, y + j] = c;
        return this;
    }

    public Canvas Cut(int x, int y, int width, int height) => new Canvas(width, height).Fill((i, j) => this[x + i, y + j]);
    public Canvas Copy() => Cut(0, 0, w, h);
    public Canvas Flip() => new Canvas(w, h).Draw(this, 0, 0, flip: true);

    /// <summary>Cuts off the empty rim, and leaves as many pixels of it as <paramref name="rim"/> says.</summary>
    public Canvas Trim(int rim = 0)
    {
        var full = Enumerable.Range(0, w * h).Where(i => !px[i].None).Select(i => (X: i % w, Y: i / w)).ToArray();
        if (full.Length == 0) return new Canvas(1, 1);
        int x = full.Min(p => p.X), y = full.Min(p => p.Y);
        return Cut(x - rim, y - rim, full.Max(p => p.X) - x + 1 + 2 * rim, full.Max(p => p.Y) - y + 1 + 2 * rim);
    }

    /// <summary>Replaces every colour, for example <c>Map(c => c.Lit(-1))</c>.</summary>
    public Canvas Map(Func<Ink, Ink> change)
    {
        for (int i = 0; i < px.Length; i++) if (!px[i].None) px[i] = change(px[i]);
        return this;
    }

    /// <summary>Moves everything painted in one ramp to another: one drawing, many clothes.</summary>
    public Canvas Swap(Ramp from, Ramp to) => Map(c => c.Ramp == from ? c.On(to) : c);

    // ---- finishing ----

    /// <summary>
    /// The outline rule: one pixel around the silhouette, in the line colour of the ramp that it borders
    /// (or one given colour). Only the four sides count, so corners stay soft. No line falls where
    /// <paramref name="goesOn"/> has a pixel: there the thing continues in the next cell.
    /// </summary>
    public Canvas Outline(Ink? colour = null, Canvas? goesOn = null)
    {
        var old = Copy();
        for (int y = 0; y < h; y++)
            for (int x = 0; x < w; x++)
            {
                if (!old[x, y].None || goesOn is { } more && !more[x, y].None) continue;
                // the pixel below wins, so that the line on top of a thing takes the thing's own hue
                foreach (var c in (Ink[])[old[x, y + 1], old[x + 1, y], old[x - 1, y], old[x, y - 1]])
                    if (!c.None) { this[x, y] = colour ?? c.Line; break; }
            }
        return this;
    }

    public byte[] ToPng() => Png.Encode(w, h, (x, y) => px[y * w + x] is { None: false } c ? 0xFF000000 | c.Rgb : 0);

    public void Save(string path, int scale = 1, uint back = 0) =>
        Png.Write(path, w * scale, h * scale, (x, y) =>
            px[y / scale * w + x / scale] is { None: false } c ? 0xFF000000 | c.Rgb : back);
}
