/*
 * Passes each call on to two implementations and compares them only when pixels are read back. The
 * caller sees the numbers and pixels of the first; seconds_ translates each number into the one
 * the second gave out. A difference in drawing therefore stays unnoticed until ReadTexture is
 * called for the texture or target that has it.
 */
using System.Numerics;
using lumet.host;

namespace tests.drawing;

/// <summary>Lets two draw the same. Whoever reads the first one's pixels demands that the other has them, too.</summary>
internal sealed class TwinGpu(IGpu first, IGpu second) : IGpu
{
    /// <summary>Of a value; and of so many one may be quite another, as a pixel between two may get the colour of either.</summary>
    private const int Tolerance = 3, Many = 500;

    /// <summary>
    /// From the first one's number to the second one's. 0 is entered by hand since no Create call
    /// hands it out: it is the window.
    /// </summary>
    private readonly Dictionary<int, int> seconds_ = new() { [0] = 0 };

    private int Pair(int one, int other)
    {
        // If the first gives 5 and the second 9, the caller gets 5 and 5 leads to 9. The indexer
        // replaces an old entry, where Add would throw if the first used a deleted number again.
        seconds_[one] = other;
        return one;
    }

    public int CreateTexture(int width, int height, ReadOnlySpan<byte> rgba, bool smooth = false, bool repeat = false) =>
        Pair(first.CreateTexture(width, height, rgba, smooth, repeat), second.CreateTexture(width, height, rgba, smooth, repeat));

    public int CreateTarget(int width, int height, bool smooth = false) =>
        Pair(first.CreateTarget(width, height, smooth), second.CreateTarget(width, height, smooth));

    public void UpdateTexture(int id, int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        first.UpdateTexture(id, x, y, width, height, rgba);
        second.UpdateTexture(seconds_[id], x, y, width, height, rgba);
    }

    public void ReadTexture(int id, int x, int y, int width, int height, Span<byte> rgba)
    {
        byte[] other = new byte[width * height * 4];
        first.ReadTexture(id, x, y, width, height, rgba);
        second.ReadTexture(seconds_[id], x, y, width, height, other);
        // Counts single bytes, not pixels, so one wrong pixel can add up to four.
        int wrong = 0;
        // What the window's own alpha says is up to the system.
        for (int i = 0; i < other.Length; i++)
            if ((id != 0 || i % 4 != 3) && Math.Abs(other[i] - rgba[i]) > Tolerance) wrong++;
        // A picture of 100 by 100 has 40,000 values, of which 80 may be wrong. Below 500 values
        // the division gives 0, and not one may differ.
        if (wrong <= other.Length / Many) return;
        // Only the second one's picture is kept, and the next failure writes over it.
        string path = Path.Combine(Path.GetTempPath(), "twin.png");
        File.WriteAllBytes(path, lumet.tarn.ui.Texture.EncodePng(other, width, height));
        Assert.Fail($"{wrong} of {other.Length} values differ between card and processor, whose picture is {path}.");
    }

    public void DeleteTexture(int id)
    {
        first.DeleteTexture(id);
        second.DeleteTexture(seconds_[id]);
    }

    public void SetTarget(int id)
    {
        first.SetTarget(id);
        second.SetTarget(seconds_[id]);
    }

    public void Clear(uint? rgba, bool stencil)
    {
        first.Clear(rgba, stencil);
        second.Clear(rgba, stencil);
    }

    public void Blur(int source, int destination)
    {
        first.Blur(source, destination);
        second.Blur(seconds_[source], seconds_[destination]);
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Material material, in Matrix4x4 transform)
    {
        first.Draw(vertices, indices, material, transform);
        // The material comes in read-only and with the first one's number, so the second gets a
        // copy with its own.
        second.Draw(vertices, indices, material with { Texture = seconds_[material.Texture] }, transform);
    }
}
