using System.Numerics;
using lumet.host;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>
/// Primitives on their way to the card, from back to front. Those of one material become one draw; a primitive joins an
/// earlier run when nothing between the two covers its place, so interleaved pictures don't cost a draw each.
/// </summary>
internal sealed class Runs
{
    public sealed class Run
    {
        public HostMaterial Material;
        public Vertex[] Vertices = new Vertex[256];
        public int[] Indices = new int[384];
        public int VertexCount, IndexCount;
        /// <summary>The number of the matrix with which the run is drawn: see <see cref="Batcher.Footing"/>.</summary>
        public int Footing;
        public float Left, Bottom, Right, Top;

        public void Start(in HostMaterial material, int footing)
        {
            Material = material;
            Footing = footing;
            VertexCount = IndexCount = 0;
            Left = Bottom = float.MaxValue;
            Right = Top = float.MinValue;
        }

        public void Reserve(int vertices, int indices)
        {
            if (VertexCount + vertices > Vertices.Length) Array.Resize(ref Vertices, Math.Max(Vertices.Length * 2, VertexCount + vertices));
            if (IndexCount + indices > Indices.Length) Array.Resize(ref Indices, Math.Max(Indices.Length * 2, IndexCount + indices));
        }
    }

    // A primitive joins an earlier run of its own material. Only so many of the latest runs are searched for such a run.
    private const int LookBack = 12;
    private const int MaxVertices = 60000;

    private Run[] runs_ = [];
    /// <summary>How many of the runs have been drawn already. They're kept, as they may be drawn again.</summary>
    private int drawn_;

    public int Count { get; private set; }

    public int Waiting => Count - drawn_;

    /// <summary>Finds or begins the run for a primitive that covers this rectangle.</summary>
    public Run Find(in HostMaterial material, float left, float bottom, float right, float top, int footing = 0)
    {
        Run? run = null;
        for (int i = Count - 1, end = Math.Max(drawn_, Count - LookBack); i >= end; i--)
        {
            Run r = runs_[i];
            // When the ground moves, a run with another footing can come to lie over this place, so the search for a run to join ends here.
            if (r.Footing != footing) break;
            if (r.Material == material)
            {
                if (r.VertexCount < MaxVertices) run = r;
                break;
            }
            if (r.Left < right && r.Right > left && r.Bottom < top && r.Top > bottom) break;
        }
        if (run == null)
        {
            if (Count == runs_.Length) Array.Resize(ref runs_, Math.Max(64, Count * 2));
            run = runs_[Count++] ??= new Run();
            run.Start(material, footing);
        }
        if (left < run.Left) run.Left = left;
        if (bottom < run.Bottom) run.Bottom = bottom;
        if (right > run.Right) run.Right = right;
        if (top > run.Top) run.Top = top;
        return run;
    }

    public bool Uses(int texture, bool alsoDrawn = false)
    {
        for (int i = alsoDrawn ? 0 : drawn_; i < Count; i++)
            if (runs_[i].Material.Texture == texture) return true;
        return false;
    }

    /// <summary>Draws all runs into the present target, and removes them.</summary>
    public void Draw(in Matrix4x4 view)
    {
        int count = Count;
        Clear();
        Draw(0, count, new ReadOnlySpan<Matrix4x4>(in view));
    }

    /// <summary>Draws the runs that haven't been drawn yet, or all runs if <paramref name="again"/> is set. None is removed.</summary>
    public void DrawAndKeep(ReadOnlySpan<Matrix4x4> views, bool again)
    {
        int from = again ? 0 : drawn_;
        drawn_ = Count;
        Draw(from, Count, views);
    }

    private void Draw(int from, int to, ReadOnlySpan<Matrix4x4> views)
    {
        IGpu gpu = Platform.Host.Gpu;
        for (int i = from; i < to; i++)
        {
            Run r = runs_[i];
            gpu.Draw(r.Vertices.AsSpan(0, r.VertexCount), r.Indices.AsSpan(0, r.IndexCount), r.Material, views[r.Footing]);
        }
    }

    public void Clear() => Count = drawn_ = 0;
}
