/*
 * Draws with senseless coordinates on a small window that lies in the middle of a larger block of
 * memory, then counts the paint inside and around it. Each round makes two shapes from four of the
 * listed numbers. The memory is looked at once, after all rounds.
 */
using System.Numerics;
using desktop;
using lumet.host;

namespace tests.drawing;

public sealed unsafe class SoftGpuTests
{
    private const int Side = 8, Around = 32, Edge = (Around - Side) / 2;

    /// <summary>
    /// Only 5.3 lies within the window's range of 0 to 8.
    /// </summary>
    private static readonly float[] places_ = [-3, 5.3f, 2e5f, -1e12f, 3e18f, float.NegativeInfinity, float.NaN];

    /// <summary>No coordinates lead out of the window's memory, however senseless they are.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_is_painted_beside_the_picture(bool smooth)
    {
        using var memory = new Picture(Around, Around);
        var gpu = new SoftGpu(screen => screen.Lie(memory.Row(Edge) + Edge, Side, Side, Around));
        var material = new Material(gpu.CreateTexture(1, 2, [255, 255, 255, 255, 255, 255, 255, 255], smooth), Blend.Alpha);
        gpu.SetTarget(0);
        var view = new Matrix4x4(2f / Side, 0, 0, 0, 0, 2f / Side, 0, 0, 0, 0, 0, 0, -1, -1, 0, 1);
        int count = places_.Length;
        var corners = new Vertex[4];
        for (int i = 0; i < count * count * count * count; i++)
        {
            // The digits of i in base 7 choose the four numbers: i = 10 takes places 3, 1, 0 and
            // 0.
            float a = places_[i % count], b = places_[i / count % count], c = places_[i / count / count % count], d = places_[i / count / count / count];
            // A rectangle, and two triangles.
            (corners[0], corners[1]) = (new Vertex(a, b, 0, a, b, ~0u), new Vertex(c, b, 0, c, b, ~0u));
            (corners[2], corners[3]) = (new Vertex(c, d, 0, c, d, ~0u), new Vertex(a, d, 0, a, d, ~0u));
            gpu.Draw(corners, [0, 1, 2, 0, 2, 3], material, view);
            corners[3] = new Vertex(d, a, 0, b, c, ~0u);
            gpu.Draw(corners, [0, 1, 3, 3, 1, 2], material, view);
        }
        // A pixel inside counts 1 and one outside 10,000, so 64 means a full window and nothing
        // beside it. The casts turn negative differences into huge numbers, so one comparison
        // checks both ends.
        int painted = 0;
        for (int y = 0; y < Around; y++)
            for (int x = 0; x < Around; x++)
                if (memory.Row(y)[x] != 0) painted += (uint)(x - Edge) < Side && (uint)(y - Edge) < Side ? 1 : 10_000;
        Assert.Equal(Side * Side, painted);
    }
}
