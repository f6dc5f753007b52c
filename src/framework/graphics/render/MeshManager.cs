using System.Numerics;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>
/// Collects what is drawn into an off-screen layer, one builder to a material, and hands it to the card in order of
/// depth layer and render queue. Larger depths are nearer; <see cref="CurrentDepth"/> counts the other way round.
/// </summary>
public sealed class MeshManager
{
    public const int DEPTH_MAX = 1500000;

    /// <summary>All that is drawn with one material in one depth layer.</summary>
    public sealed class LayerMesh
    {
        public Material Material = null!;
        public MeshBuilder.Layer Layer = null!;
        public int Queue;

        public void Init(Material material, MeshBuilder.Layer layer)
        {
            Material = material;
            Layer = layer;
            Queue = material.RenderQueue + 100000 * layer.layer;
        }
    }

    private readonly Graphics graphics_;
    private readonly bool dynamic_;
    internal readonly Offscreen? offscreen_;
    internal readonly bool isLowDepth_;

    public readonly Dictionary<Material, MeshBuilder> meshList_ = [];
    internal readonly List<(Material Material, MeshBuilder Builder)> sortedMeshList_ = [];
    internal readonly List<LayerMesh> layerMeshes_ = [];
    internal int layerMeshesNum_;
    internal MeshRecord? meshRecord_;
    private readonly List<MeshRecord> meshRecordList_ = [];

    public float CurrentDepth;
    public int CurrentDepthLayer;
    /// <summary>Whether the kept meshes still hold geometry that is marked for removal.</summary>
    public bool AlterStaticMesh;
    private float frontDepth_;
    private int moves_;

    public MeshManager(Graphics graphics, Offscreen? offscreen, bool dynamic)
    {
        graphics_ = graphics;
        offscreen_ = offscreen;
        dynamic_ = dynamic;
        isLowDepth_ = graphics.GetDepthBits() < 17;
        frontDepth_ = CurrentDepth = MeshBuilder.Layer.DEPTH_MAX;
    }

    public MeshManager(MeshManager other)
    {
        graphics_ = other.graphics_;
        offscreen_ = other.offscreen_;
        dynamic_ = other.dynamic_;
        isLowDepth_ = other.isLowDepth_;
        frontDepth_ = CurrentDepth = MeshBuilder.Layer.DEPTH_MAX;
    }

    public bool IsDynamic() => dynamic_;

    public MeshBuilder GetMeshBuilder(Material material)
    {
        if (meshList_.TryGetValue(material, out MeshBuilder? builder)) return builder;
        builder = meshList_[material] = new MeshBuilder(this, !material.UntiColor, material);
        int at = 0;
        while (at < sortedMeshList_.Count && sortedMeshList_[at].Material.RenderQueue < material.RenderQueue) at++;
        sortedMeshList_.Insert(at, (material, builder));
        return builder;
    }

    internal void BeginRecord() => meshRecordList_.Add(meshRecord_ = new MeshRecord());

    internal MeshRecord? EndRecord()
    {
        MeshRecord? record = meshRecord_;
        meshRecord_ = null;
        return record;
    }

    /// <summary>Starts a pass with empty builders.</summary>
    public void BeginMesh()
    {
        RemoveInvalidMeshes();
        foreach ((_, MeshBuilder builder) in sortedMeshList_) builder.Reset();
        foreach (MeshRecord record in meshRecordList_) record.Dispose();
        meshRecordList_.Clear();
        CurrentDepthLayer = 0;
        frontDepth_ = CurrentDepth = MeshBuilder.Layer.DEPTH_MAX;
    }

    private static bool IsInvalid(Material material) => material.IsDisposed || material.GetImage() is { IsDisposed: true };

    private void RemoveInvalidMeshes()
    {
        for (int i = sortedMeshList_.Count - 1; i >= 0; i--)
        {
            Material material = sortedMeshList_[i].Material;
            if (IsInvalid(material)) Remove(material);
        }
    }

    private void Remove(Material material)
    {
        for (int i = layerMeshesNum_ - 1; i >= 0; i--)
        {
            if (layerMeshes_[i].Material != material) continue;
            layerMeshes_.RemoveAt(i);
            layerMeshesNum_--;
        }
        for (int i = sortedMeshList_.Count - 1; i >= 0; i--)
        {
            if (sortedMeshList_[i].Material != material) continue;
            sortedMeshList_[i].Builder.Dispose();
            sortedMeshList_.RemoveAt(i);
        }
        meshList_.Remove(material);
    }

    /// <summary>True when a kept mesh draws something that is gone, so that its layer has to be drawn anew.</summary>
    public bool CheckBrokenMesh()
    {
        if (!dynamic_ && moves_ != Texture.Moves) return true;
        foreach (Material material in meshList_.Keys)
            if (IsInvalid(material)) return true;
        return false;
    }

    /// <summary>Ends a pass and puts its batches in order.</summary>
    public void EndMesh()
    {
        AlterStaticMesh = false;
        if (Graphics.IsMainWindowOnTop()) RemoveEmptyMeshes();
        UpdateLayerMeshes(false);
    }

    private void RemoveEmptyMeshes()
    {
        for (int i = sortedMeshList_.Count - 1; i >= 0; i--)
        {
            (Material material, MeshBuilder builder) = sortedMeshList_[i];
            if (builder.GetTriangleCount() > 0) builder.emptyFrames = 0;
            else if (++builder.emptyFrames == 100) Remove(material);
        }
    }

    /// <summary>Ends a pass that has changed the kept meshes without emptying them first. Removes the geometry that was marked for it.</summary>
    public void EndAlterRender()
    {
        AlterStaticMesh = false;
        UpdateLayerMeshes(true);
    }

    private void UpdateLayerMeshes(bool alter)
    {
        layerMeshesNum_ = 0;
        moves_ = Texture.Moves;
        int minLayer = int.MaxValue, maxLayer = int.MinValue;
        foreach ((Material material, MeshBuilder builder) in sortedMeshList_)
        {
            foreach (MeshBuilder.Layer layer in builder.layers.Values)
            {
                if (alter)
                {
                    foreach (MeshBuilder.Group group in layer.groups)
                        if (group.change) group.UpdateRemoveMesh(meshRecordList_);
                }
                if (layer.GetIndexCount() < 1) continue;
                minLayer = Math.Min(minLayer, layer.layer);
                maxLayer = Math.Max(maxLayer, layer.layer);
                if (layerMeshesNum_ == layerMeshes_.Count) layerMeshes_.Add(new LayerMesh());
                layerMeshes_[layerMeshesNum_++].Init(material, layer);
            }
        }
        if (minLayer != maxLayer && layerMeshesNum_ > 0) QuickSort(layerMeshes_, 0, layerMeshesNum_ - 1);
    }

    /// <summary>Called when a paint has ended: only what is changed from here on counts as changed.</summary>
    internal void ClearChanges()
    {
        foreach ((_, MeshBuilder builder) in sortedMeshList_)
            foreach (MeshBuilder.Layer layer in builder.layers.Values)
                foreach (MeshBuilder.Group group in layer.groups) group.change = false;
    }

    private static void QuickSort(List<LayerMesh> a, int i, int j)
    {
        while (i < j)
        {
            int pivot = Pivot(a, i, j);
            if (pivot < 0) return;
            int k = Partition(a, i, j, a[pivot].Queue);
            QuickSort(a, i, k - 1);
            i = k;
        }
    }

    private static int Pivot(List<LayerMesh> a, int i, int j)
    {
        for (int k = i + 1; k <= j; k++)
            if (a[k].Queue != a[i].Queue) return a[k].Queue > a[i].Queue ? k : i;
        return -1;
    }

    private static int Partition(List<LayerMesh> a, int i, int j, int x)
    {
        int l = i, r = j;
        while (l <= r)
        {
            while (l <= j && a[l].Queue < x) l++;
            while (r >= i && a[r].Queue >= x) r--;
            if (l > r) break;
            (a[l], a[r]) = (a[r], a[l]);
            l++;
            r--;
        }
        return l;
    }

    /// <summary>Draws into the current target the batches that <see cref="EndMesh"/> or <see cref="EndAlterRender"/> has put in order.</summary>
    public void RenderMesh(in Matrix4x4 matrix, in Matrix4x4 view)
    {
        for (int i = 0; i < layerMeshesNum_; i++) LayerPainter.Add(this, layerMeshes_[i], matrix);
        LayerPainter.Draw(view);
    }

    /// <summary>What the graphics card needs to draw with a material. Also notes that the material is in use.</summary>
    internal HostMaterial Activate(Material material)
    {
        material.NotAccessFrame = 0;
        Graphics.CountDrawCall(material);
        return material.GetMaterial(graphics_.useFigureClip_);
    }

    // Whether depths are scaled down, as the target has few bits for them.
    private bool IsScaled => isLowDepth_ && (offscreen_ == null || offscreen_.useLowDepthScaling_);

    public void SetDepth(int depth, bool back)
    {
        if (back) depth += GetDepthBack();
        if (IsScaled) depth = (int)(depth * Offscreen.GetLowDepthScaling());
        frontDepth_ = Math.Min(frontDepth_, CurrentDepth);
        CurrentDepth = GetDepthMax() - depth;
    }

    public int GetDepthBack() => IsScaled ? (int)(-750000 / Offscreen.GetLowDepthScaling()) : -750000;

    public void SetDepthLayer(int layer) => CurrentDepthLayer = layer;

    public static int GetDepthMax() => 750000;

    public void Clear()
    {
        foreach ((_, MeshBuilder builder) in sortedMeshList_) builder.Dispose();
        meshList_.Clear();
        sortedMeshList_.Clear();
        layerMeshesNum_ = 0;
    }

    // Offered, but not used by this game.

    public Graphics GetGraphics() => graphics_;

    public int GetDepthLayer() => CurrentDepthLayer;

    public static int GetDepthMin() => -749999;

    /// <summary>Puts what follows in front of everything drawn so far.</summary>
    public void SetDepthFront()
    {
        frontDepth_ = Math.Min(frontDepth_, CurrentDepth);
        CurrentDepth = frontDepth_;
    }
}
