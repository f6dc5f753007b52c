using System.Numerics;
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>
/// The geometry of one material in one mesh manager, by depth layer. Each primitive lies a step nearer than the one
/// before, whatever its material, so that the depth test keeps the order of drawing.
/// </summary>
public sealed partial class MeshBuilder : IDisposable
{
    /// <summary>Whether each new primitive lies nearer than the last one. While it's off, they share one depth.</summary>
    public static bool DepthStepEnable = true;

    public readonly MeshManager meshMan;
    public readonly Material material;
    public readonly bool vertexColor;
    public readonly float DEPTH_SCALE, DEPTH_STEP;
    /// <summary>Layers by their number.</summary>
    public readonly Dictionary<int, Layer> layers = [];
    public Layer currentLayer;
    /// <summary>Frames in a row that ended without a triangle.</summary>
    public int emptyFrames;
    public float DepthTotal;

    private static readonly int[] quad_ = [0, 1, 2, 0, 2, 3], triangle_ = [0, 1, 2];

    public MeshBuilder(MeshManager meshMan, bool vertexColor, Material material)
    {
        this.meshMan = meshMan;
        this.vertexColor = vertexColor;
        this.material = material;
        if (meshMan.offscreen_ == null)
        {
            DEPTH_SCALE = 1024;
            DEPTH_STEP = 107.52f;
        }
        else
        {
            DEPTH_SCALE = meshMan.isLowDepth_ ? 450 : 1.5f;
            DEPTH_STEP = DEPTH_SCALE * 0.105f;
        }
        currentLayer = layers[0] = new Layer(this, 0);
        Reset();
    }

    /// <summary>Removes all geometry, but keeps the arrays for the next frame.</summary>
    public void Reset()
    {
        foreach (Layer layer in layers.Values)
        {
            layer.currentGroup = 0;
            foreach (Group group in layer.groups) group.vertexCount = group.indexCount = group.head = 0;
        }
        DepthTotal = 0;
    }

    /// <summary>Begins a primitive whose vertices and indices follow.</summary>
    public void ReadyAddition() => Next();

    private Group Next()
    {
        int number = meshMan.CurrentDepthLayer;
        if (currentLayer.layer != number && !layers.TryGetValue(number, out currentLayer!))
            currentLayer = layers[number] = new Layer(this, number);
        Group group = currentLayer.Ready();
        group.change = true;
        if (DepthStepEnable) meshMan.CurrentDepth -= DEPTH_STEP;
        group.head = group.vertexCount;
        return group;
    }

    public void AddVertex(Vector3 vertex, Vector4 color) => AddVertex(vertex.X, vertex.Y, vertex.Z, 0, 0, color);

    public void AddVertex(float x, float y, float z, float u, float v, Vector4 color) => AddVertex(x, y, z, u, v, Pack(color));

    internal void AddVertex(float x, float y, float z, float u, float v, uint rgba)
    {
        Group group = currentLayer.Current;
        group.Reserve(1, 0);
        float depth = DEPTH_SCALE * z + meshMan.CurrentDepth;
        group.verticies[group.vertexCount++] = new Vertex(x, y, depth, u, v, vertexColor ? rgba : uint.MaxValue);
        DepthTotal += depth;
    }

    public void AddIndicies(int[] tris) => AddIndicies(tris.AsSpan());

    internal void AddIndicies(ReadOnlySpan<int> tris)
    {
        Group group = currentLayer.Current;
        group.Reserve(0, tris.Length);
        meshMan.meshRecord_?.Add(group, group.indexCount, tris.Length);
        int head = group.head, at = group.indexCount;
        foreach (int i in tris) group.indicies[at++] = head + i;
        group.indexCount = at;
    }

    public void AddQuad(Vector3[] vertices, float tu, float tv, float tw, float th) => AddQuad(vertices, tu, tv, tw, th, uint.MaxValue);

    /// <summary>A textured quad: corners from the upper left one clockwise, (tu, tv) is the texture's lower left corner.</summary>
    internal void AddQuad(ReadOnlySpan<Vector3> vertices, float tu, float tv, float tw, float th, uint rgba)
    {
        Group group = Next();
        group.Reserve(4, 6);
        float depth = meshMan.CurrentDepth;
        if (!vertexColor) rgba = uint.MaxValue;
        Span<Vertex> to = group.verticies.AsSpan(group.vertexCount, 4);
        to[0] = new Vertex(vertices[0].X, vertices[0].Y, DEPTH_SCALE * vertices[0].Z + depth, tu, tv + th, rgba);
        to[1] = new Vertex(vertices[1].X, vertices[1].Y, DEPTH_SCALE * vertices[1].Z + depth, tu + tw, tv + th, rgba);
        to[2] = new Vertex(vertices[2].X, vertices[2].Y, DEPTH_SCALE * vertices[2].Z + depth, tu + tw, tv, rgba);
        to[3] = new Vertex(vertices[3].X, vertices[3].Y, DEPTH_SCALE * vertices[3].Z + depth, tu, tv, rgba);
        DepthTotal += to[0].Z + to[1].Z + to[2].Z + to[3].Z;
        group.vertexCount += 4;
        AddIndicies(quad_);
    }

    /// <summary>Red in the lowest byte, as the card wants it.</summary>
    internal static uint Pack(Vector4 c)
    {
        c = Vector4.Clamp(c, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }

    public int GetTriangleCount()
    {
        int indices = 0;
        foreach (Layer layer in layers.Values) indices += layer.GetIndexCount();
        return indices / 3;
    }

    public bool IsDisposed { get; private set; }

    public void Dispose()
    {
        IsDisposed = true;
        foreach (Layer layer in layers.Values)
            foreach (Group group in layer.groups) group.Dispose();
        layers.Clear();
    }

    // Offered, but not used by this game.

    public void AddQuadIndicies() => AddIndicies(quad_);
}
