using System.Numerics;

namespace lumet.host;

/// <summary>
/// The graphics card: textures, off-screen targets and triangle lists. Row 0 of all pixel data is the top row;
/// v = 0 is the bottom edge of textures and targets alike. Coordinates of drawn vertices go through the given
/// transform into clip space; it stretches and moves them, but never turns them.
/// </summary>
public interface IGpu
{
    int CreateTexture(int width, int height, ReadOnlySpan<byte> rgba, bool smooth = false, bool repeat = false);
    void UpdateTexture(int id, int x, int y, int width, int height, ReadOnlySpan<byte> rgba);
    /// <summary>Reads pixels back; id 0 reads the window's back buffer.</summary>
    void ReadTexture(int id, int x, int y, int width, int height, Span<byte> rgba);
    void DeleteTexture(int id);

    /// <summary>A texture that can be drawn into, with a stencil of its own, as the window has.</summary>
    int CreateTarget(int width, int height, bool smooth = false);
    /// <summary>Chooses what the next calls draw into; 0 is the window.</summary>
    void SetTarget(int id);
    void Clear(uint? rgba, bool stencil);
    /// <summary>Draws the source target into the destination through a four-tap blur.</summary>
    void Blur(int source, int destination);

    /// <summary>Draws triangles.</summary>
    void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Material material, in Matrix4x4 transform);
}
