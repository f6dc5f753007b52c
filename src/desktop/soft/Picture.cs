using System.Runtime.InteropServices;

namespace desktop;

/// <summary>Pixels in memory, from the upper left on.</summary>
internal sealed unsafe class Picture : IDisposable
{
    private readonly void* own_;
    private byte* stencil_;

    /// <summary>A picture with memory of its own, clear at first.</summary>
    public Picture(int width, int height)
    {
        own_ = NativeMemory.AllocZeroed((nuint)(width * height + 2 * Pixels.Step), sizeof(uint));
        Lie((uint*)own_ + Pixels.Step, width, height, width);
    }

    /// <summary>A picture without memory of its own: <see cref="Lie"/> sets where its pixels are.</summary>
    public Picture() { }

    public int Width { get; private set; }
    public int Height { get; private set; }
    public bool IsSmooth { get; init; }
    public bool Repeats { get; init; }

    /// <summary>How many pixels lie from one row to the next.</summary>
    public int Stride { get; private set; }
    public uint* Start { get; private set; }
    public uint* End => Start + (long)Stride * (Height - 1) + Width;

    public void Lie(uint* start, int width, int height, int stride)
    {
        if ((width, height) != (Width, Height)) DropStencil();
        Start = start;
        (Width, Height, Stride) = (width, height, stride);
    }

    public uint* Row(int y) => Start + (long)Stride * y;

    /// <summary>The pixels of a row from here on, as far as the picture reaches.</summary>
    public Span<uint> Cut(int x, int y, int width) =>
        (uint)x < (uint)Width && (uint)y < (uint)Height ? new Span<uint>(Row(y) + x, Math.Min(width, Width - x)) : default;

    /// <summary>The stencil from this pixel on. Its memory is only taken when somebody first asks for it.</summary>
    public byte* GetStencil(int x, int y)
    {
        if (stencil_ == null) stencil_ = (byte*)NativeMemory.AllocZeroed((nuint)(Width * Height));
        return stencil_ + (long)Width * y + x;
    }

    public void DropStencil()
    {
        NativeMemory.Free(stencil_);
        stencil_ = null;
    }

    public void Dispose()
    {
        DropStencil();
        NativeMemory.Free(own_);
    }
}
