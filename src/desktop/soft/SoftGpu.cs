using System.Numerics;
using System.Runtime.InteropServices;
using lumet.host;

namespace desktop;

/// <summary>
/// Draws with the processor, where there's no graphics card. Nearly everything is an upright rectangle, for which there are quick ways; the rest is
/// drawn by triangles.
/// </summary>
/// <param name="findScreen">Tells where the window's pixels lie. Asked whenever drawing there begins, as they move when the window's size changes.</param>
internal sealed unsafe partial class SoftGpu(Action<Picture> findScreen) : IGpu
{
    private const int Rows = 6;

    private readonly List<Picture?> pictures_ = [new Picture()];
    private readonly Picture white_ = MakeWhite();
    private Picture target_ = new(1, 1);
    /// <summary>
    /// The colour with which the window is still to be filled. The filling waits until something is drawn: rows that the drawing covers, as the map mostly
    /// does, needn't be filled.
    /// </summary>
    private uint? filling_;
    /// <summary>
    /// Working memory for drawing one row of the target. The pointers below lead to its parts: the pixels (row_), the colours they're multiplied with
    /// (colors_), two rows of the picture, stretched to fit (wide0_, wide1_), and for each pixel its place in the picture's row (lefts_) and how much of the
    /// picture's next pixel is mixed in (shares_).
    /// </summary>
    private Picture rows_ = new(1, Rows);
    private uint* row_, colors_, wide0_, wide1_, shares_;
    private int* lefts_;

    // What the present call of Draw works with.
    private Material material_;
    private Picture picture_ = new();
    private delegate*<Pixels.Rows, Pixels.Rows, int, int, uint*, void> put_;
    private uint tint_;
    private float scaleX_, scaleY_, startX_, startY_;

    private static Picture MakeWhite()
    {
        var white = new Picture(1, 1);
        *white.Start = uint.MaxValue;
        return white;
    }

    public int CreateTexture(int width, int height, ReadOnlySpan<byte> rgba, bool smooth = false, bool repeat = false)
    {
        pictures_.Add(new Picture(width, height) { IsSmooth = smooth, Repeats = repeat });
        int id = pictures_.Count - 1;
        if (!rgba.IsEmpty) UpdateTexture(id, 0, 0, width, height, rgba);
        return id;
    }

    public int CreateTarget(int width, int height, bool smooth = false) => CreateTexture(width, height, default, smooth);

    public void UpdateTexture(int id, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        ReadOnlySpan<uint> pixels = MemoryMarshal.Cast<byte, uint>(rgba);
        for (int i = 0; i < height; i++)
        {
            Span<uint> row = pictures_[id]!.Cut(x, y + i, width);
            Pixels.Turn(pixels.Slice(i * width, row.Length), row);
        }
    }

    public void ReadTexture(int id, int x, int y, int width, int height, Span<byte> rgba)
    {
        if (id == 0) FillWindow();
        Span<uint> pixels = MemoryMarshal.Cast<byte, uint>(rgba);
        for (int i = 0; i < height; i++) Pixels.Turn(pictures_[id]!.Cut(x, y + i, width), pixels[(i * width)..]);
        // The window is opaque, whatever alpha its pixels hold.
        if (id == 0) foreach (ref uint pixel in pixels[..(width * height)]) pixel |= Pixels.Opaque;
    }

    public void DeleteTexture(int id)
    {
        if (id == 0 || pictures_[id] is not { } picture) return;
        if (target_ == picture) SetTarget(0);
        picture.Dispose();
        pictures_[id] = null;
    }

    public void SetTarget(int id)
    {
        target_ = pictures_[id]!;
        if (id == 0) findScreen(target_);
        if (rows_.Width >= target_.Width + Pixels.Step) return;
        rows_.Dispose();
        rows_ = new Picture(target_.Width + Pixels.Step, Rows);
        row_ = rows_.Row(0);
        colors_ = rows_.Row(1);
        wide0_ = rows_.Row(2);
        wide1_ = rows_.Row(3);
        lefts_ = (int*)rows_.Row(4);
        shares_ = rows_.Row(5);
    }

    public void Clear(uint? rgba, bool stencil)
    {
        if (stencil) target_.DropStencil();
        if (rgba is not { } color) return;
        if (IsWindow) filling_ = Pixels.Turn(color);
        else
            for (int y = 0; y < target_.Height; y++) new Span<uint>(target_.Row(y), target_.Width).Fill(Pixels.Turn(color));
    }

    private bool IsWindow => target_ == pictures_[0];

    public void FillWindow(int covered = 0, int count = 0)
    {
        if (filling_ is not { } pixel) return;
        Picture window = pictures_[0]!;
        for (int y = 0; y < window.Height; y++)
            if ((uint)(y - covered) >= (uint)count) new Span<uint>(window.Row(y), window.Width).Fill(pixel);
        filling_ = null;
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Material material, in Matrix4x4 transform)
    {
        bool isQuick = material is { Stencil: Stencil.Off, AlphaTest: AlphaTest.Off, ColorWrite: true };
        Prepare(material, transform);
        for (int i = 0; i < indices.Length;)
        {
            if (isQuick && i + 6 <= indices.Length && DrawRectangle(vertices, indices.Slice(i, 6))) i += 6;
            else
            {
                DrawTriangle(vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]);
                i += 3;
            }
        }
    }

    private void Prepare(in Material material, in Matrix4x4 transform)
    {
        material_ = material;
        picture_ = material.Texture == 0 ? white_ : pictures_[material.Texture]!;
        tint_ = material.TintRgb;
        put_ = material.Blend switch
        {
            Blend.Off => &Pixels.Put<Pixels.Copy>,
            Blend.Alpha => &Pixels.Put<Pixels.Cover>,
            Blend.Add => &Pixels.Put<Pixels.Add>,
            Blend.Darken => &Pixels.Put<Pixels.Darken>,
            Blend.Subtract0 => &Pixels.Put<Pixels.SubtractAndCover>,
            Blend.Subtract => &Pixels.Put<Pixels.Subtract>,
            _ => &Pixels.Put<Pixels.Keep>,
        };
        (scaleX_, startX_) = (transform.M11 * target_.Width / 2, (transform.M41 + 1) * target_.Width / 2);
        (scaleY_, startY_) = (-transform.M22 * target_.Height / 2, (1 - transform.M42) * target_.Height / 2);
    }

    private float GetX(float x) => x * scaleX_ + startX_;

    private float GetY(float y) => y * scaleY_ + startY_;

    /// <summary>What lies on the border of two pixels belongs to the first one, as with most cards.</summary>
    private const float Border = 0.001f;

    /// <summary>Where a texture coordinate lies in the picture, in its pixels from the upper left.</summary>
    private float GetColumn(float u) => u * picture_.Width - Border;

    private float GetRow(float v) => (1 - v) * picture_.Height - Border;
}
