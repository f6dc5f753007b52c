namespace lumet.tarn.ui;

// Whoever paints calls BeginPaint before and EndPaint afterwards.
public partial class Canvas
{
    private Graphics? graphics_, graphicsBuffer_;
    private readonly Font defaultFont_ = new();
    public int background_;

    public Graphics? BeginPaint() => BeginPaint(null, meshId: -1);

    /// <summary>Begins to paint with a context. Without one, begins the frame's own paint, or returns null if the frame's paint has begun already.</summary>
    public Graphics? BeginPaint(Graphics? g, int meshId)
    {
        if (Take(ref g) && !g!.IsRenderGUIMode())
        {
            for (int i = 0; i < g.meshManList_.Length; i++)
                if (meshId == -1 || meshId == i) g.meshManList_[i]?.BeginMesh();
        }
        return Start(g, meshId);
    }

    /// <summary>Begins to change the kept meshes of an earlier paint, without emptying them first.</summary>
    public Graphics? BeginAlterStaticRender(Graphics? g, int meshId)
    {
        Take(ref g);
        return Start(g, meshId);
    }

    private bool Take(ref Graphics? g)
    {
        if (g != null) return true;
        if (graphics_ != null) return false;
        g = graphics_ = graphicsBuffer_ ??= new Graphics();
        g.Init(null, null, null);
        return true;
    }

    private Graphics? Start(Graphics? g, int meshId)
    {
        if (g == null) return null;
        g.ResetRender();
        g.SetFont(defaultFont_);
        if (meshId != -1 && !g.IsRenderGUIMode()) g.SetCurrentMeshManager(meshId);
        Graphics.current_ = g;
        return g;
    }

    public void EndPaint() => EndPaint(graphics_!, meshId: -1);

    public void EndPaint(Graphics g, int meshId) => End(g, meshId, alter: false);

    public void EndAlterStaticRender(Graphics g, int meshId) => End(g, meshId, alter: true);

    private void End(Graphics g, int meshId, bool alter)
    {
        if (!g.IsRenderGUIMode())
        {
            for (int i = 0; i < g.meshManList_.Length; i++)
            {
                if (meshId != -1 && meshId != i || g.meshManList_[i] is not { } manager) continue;
                if (alter) manager.EndAlterRender();
                else manager.EndMesh();
            }
            foreach (MeshManager? manager in g.meshManList_) manager?.ClearChanges();
        }
        g.EndGLRender(true);
        if (g != graphics_) return;
        g.Dispose(true);
        graphics_ = null;
    }
}
