using System.Numerics;

namespace desktop;

internal sealed unsafe partial class SoftGpu
{
    /// <summary>Down to a quarter, which is stretched back smoothly.</summary>
    public void Blur(int source, int destination)
    {
        Picture back = target_;
        SetTarget(destination);
        picture_ = pictures_[source]!;
        using var small = new Picture(Math.Max(1, picture_.Width / 4), Math.Max(1, picture_.Height / 4)) { IsSmooth = true };
        for (int y = 0; y < small.Height; y++)
            for (int x = 0; x < small.Width; x++) small.Row(y)[x] = ReadAround(new Vector2(4 * x + 2, 4 * y + 1.999f));
        material_ = default;
        put_ = &Pixels.Put<Pixels.Copy>;
        DrawMixed(small, new Side(0, target_.Width, 0, small.Width, target_.Width), new Side(0, target_.Height, 0, small.Height, target_.Height),
            isEven: false, isColored: false);
        target_ = back;
    }

    private uint ReadAround(Vector2 place)
    {
        uint upper = Pixels.Mix(Read(place - Vector2.One), Read(place + new Vector2(1, -1)), 128);
        return Pixels.Mix(upper, Pixels.Mix(Read(place + new Vector2(-1, 1)), Read(place + Vector2.One), 128), 128);
    }
}
