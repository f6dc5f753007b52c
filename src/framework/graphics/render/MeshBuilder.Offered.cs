/*
 * Shorter forms of the builder's calls, which fill in white or zero texture coordinates and pass
 * on to the core methods. Loose vertices and indices need ReadyAddition first, as it sets the head
 * that indices count from; AddQuad begins its own primitive.
 */
using System.Numerics;
using lumet.tarn.graphics;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class MeshBuilder
{
    public void AddVertex(float x, float y, float z, Vector4 color) => AddVertex(x, y, z, 0, 0, color);

    public void AddVertex(float x, float y, float z, float u, float v) => AddVertex(x, y, z, u, v, Vector4.One);

    public void AddVertex(Vector3 vertex, float u, float v) => AddVertex(vertex.X, vertex.Y, vertex.Z, u, v, Vector4.One);

    public void AddVertex(Vector3 vertex, float u, float v, Vector4 color) => AddVertex(vertex.X, vertex.Y, vertex.Z, u, v, color);

    /// <summary>
    /// A triangle takes three calls. With the head at 8, index 2 is stored as 10.
    /// </summary>
    public void AddIndex(int tris) => AddIndicies([tris]);

    /// <summary>
    /// Throws when count exceeds the array's length.
    /// </summary>
    public void AddIndicies(int[] tris, int count) => AddIndicies(tris.AsSpan(0, count));

    public void AddTriangleIndicies() => AddIndicies(triangle_);

    public void AddQuad(Vector3[] vertices, float tu, float tv, float tw, float th, Vector4 color) => AddQuad(vertices, tu, tv, tw, th, Pack(color));

    public void AddQuad(RectangleF dst, float tu, float tv, float tw, float th) => AddQuad(dst, tu, tv, tw, th, Vector4.One);

    /// <summary>
    /// With z at 0, DEPTH_SCALE has no effect: all corners lie at CurrentDepth.
    /// </summary>
    public void AddQuad(RectangleF dst, float tu, float tv, float tw, float th, Vector4 color) =>
        AddQuad([new(dst.left, dst.top, 0), new(dst.right, dst.top, 0), new(dst.right, dst.bottom, 0), new(dst.left, dst.bottom, 0)],
            tu, tv, tw, th, Pack(color));

    public int GetVertexCount()
    {
        int vertices = 0;
        // Groups past the current one add 0 after a Reset, which clears their counts too.
        foreach (Layer layer in layers.Values)
            foreach (Group group in layer.groups) vertices += group.vertexCount;
        return vertices;
    }

    public bool HasVertexColor() => vertexColor;
}
