namespace desktop;

internal sealed unsafe partial class SoftGpu
{
    /// <summary>Shrinks the picture to a quarter, and stretches that back smoothly.</summary>
    public void Blur(int source, int destination)
    {
        Picture back = target_, picture = pictures_[source]!;
        SetTarget(destination);
        using var small = new Picture(Math.Max(1, picture.Width / 4), Math.Max(1, picture.Height / 4)) { IsSmooth = true };
        for (int x = 0; x < small.Width + Pixels.Step; x++) lefts_[x] = Math.Clamp(4 * x + 1, 0, Math.Max(0, picture.Width - 3));
        for (int y = 0; y < small.Height; y++)
        {
            // Each small pixel stands for sixteen. The four that are mixed here tell enough.
            MixPairs(picture.Row(4 * y), row_, small.Width);
            MixPairs(picture.Row(Math.Min(4 * y + 2, picture.Height - 1)), colors_, small.Width);
            Pixels.Mix(row_, colors_, small.Row(y), small.Width, Pixels.Half);
        }
        material_ = default;
        coversRows_ = false;
        put_ = &Pixels.Put<Pixels.Copy>;
        DrawMixed(small, new Side(0, target_.Width, 0, small.Width, target_.Width), new Side(0, target_.Height, 0, small.Height, target_.Height),
            isEven: false, isColored: false);
        target_ = back;
    }

    /// <summary>Makes each pixel of a small row from two pixels of a large row, and leaves out the pixel between those two.</summary>
    private void MixPairs(uint* pixels, uint* to, int count)
    {
        Pixels.Pick(pixels, lefts_, wide0_, count, areNear: false);
        Pixels.Pick(pixels + 2, lefts_, wide1_, count, areNear: false);
        Pixels.Mix(wide0_, wide1_, to, count, Pixels.Half);
    }
}
