using System.Numerics;
using System.Runtime.InteropServices;
using lumet.host;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>
/// Draws off-screen layers from back to front, each primitive by the depth that it was given. So the card needs to test no
/// depths, and pictures of one texture share a draw.
/// </summary>
internal static class LayerPainter
{
    /// <summary>Triangles that follow one another and have the same depth. They're sorted as one.</summary>
    private readonly record struct Primitive(int Mesh, MeshBuilder.Group Group, int First, int Count);

    private static readonly List<Primitive> primitives_ = [];
    private static readonly List<(HostMaterial Material, Matrix4x4 Matrix)> meshes_ = [];
    private static readonly Runs runs_ = new();
    private static ulong[] keys_ = [];
    private static int[] order_ = [];

    /// <summary>Adds the batches of one layer, whose matrix leads to pixels of the target.</summary>
    public static void Add(MeshManager manager, MeshManager.LayerMesh mesh, in Matrix4x4 matrix)
    {
        HostMaterial material = manager.Activate(mesh.Material);
        // Fully transparent pixels change nothing where colours are blended, so the card needn't test for them.
        AlphaTest test = material is { AlphaTest: AlphaTest.AtLeast001, Blend: not Blend.Off } ? AlphaTest.Off : material.AlphaTest;
        meshes_.Add((material with { AlphaTest = test }, matrix));
        foreach (MeshBuilder.Group group in mesh.Layer.groups)
        {
            for (int i = 0, next; i < group.indexCount; i = next)
            {
                float depth = group.verticies[group.indicies[i]].Z;
                for (next = i + 3; next < group.indexCount && group.verticies[group.indicies[next]].Z == depth; next += 3)
                {
                }
                AddPrimitive(new Primitive(meshes_.Count - 1, group, i, next - i), mesh.Layer.layer, depth * matrix.M33 + matrix.M43);
            }
        }
    }

    private static void AddPrimitive(Primitive primitive, int layer, float depth)
    {
        int at = primitives_.Count;
        if (at == keys_.Length)
        {
            Array.Resize(ref keys_, Math.Max(1024, at * 2));
            Array.Resize(ref order_, keys_.Length);
        }
        // Far primitives first; those of equal depth in the order of their batches.
        ulong nearness = (ulong)Math.Clamp((2.0 * MeshManager.DEPTH_MAX - depth) * 16, 0, (1 << 27) - 1);
        keys_[at] = (ulong)(uint)(layer + 0x8000) << 47 | nearness << 20 | (uint)at;
        order_[at] = at;
        primitives_.Add(primitive);
    }

    public static void Draw(in Matrix4x4 view)
    {
        Array.Sort(keys_, order_, 0, primitives_.Count);
        ReadOnlySpan<Primitive> primitives = CollectionsMarshal.AsSpan(primitives_);
        for (int i = 0; i < primitives.Length; i++) Put(primitives[order_[i]]);
        primitives_.Clear();
        meshes_.Clear();
        runs_.Draw(view);
    }

    private static void Put(in Primitive p)
    {
        (HostMaterial material, Matrix4x4 matrix) = meshes_[p.Mesh];
        // The vertices of a primitive stand together, and its first triangle begins with the first of them.
        ReadOnlySpan<int> indices = p.Group.indicies.AsSpan(p.First, p.Count);
        int first = int.MaxValue, last = 0;
        foreach (int i in indices)
        {
            first = Math.Min(first, i);
            last = Math.Max(last, i);
        }
        ReadOnlySpan<Vertex> vertices = p.Group.verticies.AsSpan(first, last - first + 1);
        float left = float.MaxValue, bottom = float.MaxValue, right = float.MinValue, top = float.MinValue;
        foreach (ref readonly Vertex v in vertices)
        {
            float x = v.X * matrix.M11 + v.Y * matrix.M21 + matrix.M41, y = v.X * matrix.M12 + v.Y * matrix.M22 + matrix.M42;
            (left, right) = (Math.Min(left, x), Math.Max(right, x));
            (bottom, top) = (Math.Min(bottom, y), Math.Max(top, y));
        }
        Runs.Run run = runs_.Find(material, left, bottom, right, top);
        run.Reserve(vertices.Length, indices.Length);
        int start = run.VertexCount;
        foreach (ref readonly Vertex v in vertices)
        {
            float x = v.X * matrix.M11 + v.Y * matrix.M21 + matrix.M41, y = v.X * matrix.M12 + v.Y * matrix.M22 + matrix.M42;
            run.Vertices[run.VertexCount++] = new Vertex(x, y, 0, v.U, v.V, v.Rgba);
        }
        foreach (int i in indices) run.Indices[run.IndexCount++] = start + i - first;
    }
}
