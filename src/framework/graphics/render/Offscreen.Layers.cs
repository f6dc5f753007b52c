using lumet.tarn.surface;
using Matrix4x4 = System.Numerics.Matrix4x4;
using Vector3 = System.Numerics.Vector3;

namespace lumet.tarn.ui;

public sealed partial class Offscreen
{
    /// <summary>A mesh manager, the matrix with which it's drawn, and which of its batches is drawn next.</summary>
    private struct Layer
    {
        public MeshManager Manager;
        public Matrix4x4 Matrix;
        public int Index, Length;
    }

    private Matrix4x4[] staticTransform_ = [Matrix4x4.Identity];
    private Matrix4x4 staticTransformGen_ = Matrix4x4.Identity;
    internal Matrix4x4 dynamicTransform_ = Matrix4x4.Identity;

    private Layer[] layers_ = new Layer[2];
    private int layerCount_;
    // What the last picture was made of: still in use while the picture is shown.
    private readonly List<Material> lastRenderMaterials_ = [];
    private TouchComponent[] touchComponentBuffer_ = [];
    private int savedTexts_, savedBalloons_, savedTouches_;

    /// <summary>Draws the static layer anew, to be kept.</summary>
    public void RenderStatics()
    {
        if (graStatics_ == null || dispose_) return;
        if (StaticRedner != null && Canvas.GetInstance().BeginPaint(graStatics_, meshId: -1) is { } g)
        {
            try
            {
                if (useDensity_ > 1) g.Scale(100 * useDensity_);
                StaticRedner(g, this);
            }
            finally
            {
                Canvas.GetInstance().EndPaint(g, meshId: -1);
            }
        }
        staticRenderd_ = true;
        isEmpty_ = true;
    }

    /// <summary>Changes the kept static layer in place: the method may add primitives, and those that were marked for removal go.</summary>
    public void RenderAlterStatics(RenderMethod? method)
    {
        if (graStatics_ == null || dispose_ || Canvas.GetInstance().BeginAlterStaticRender(graStatics_, meshId: -1) is not { } g) return;
        try
        {
            if (useDensity_ > 1) g.Scale(100 * useDensity_);
            method?.Invoke(g, this);
        }
        finally
        {
            Canvas.GetInstance().EndAlterStaticRender(g, meshId: -1);
        }
        isEmpty_ = false;
    }

    /// <summary>Sends to the card what the moving layer has collected so far.</summary>
    public void Flush()
    {
        if (!IsAlive || graDynamics_ == null) return;
        MeshManager manager = graDynamics_.GetMeshManager();
        manager.EndMesh();
        Select();
        manager.RenderMesh(dynamicTransform_, View());
        manager.BeginMesh();
        graDynamics_.renderCache_.Reset();
    }

    // The matrix for pixels of the picture, with y upwards, and depths from 0 to the largest.
    private Matrix4x4 View() => new(
        2f / Width, 0, 0, 0,
        0, 2f / Height, 0, 0,
        0, 0, 2f / MeshManager.DEPTH_MAX, 0,
        -1, -1, -1, 1);

    private void PostRender()
    {
        if (!IsAlive || postRenderLocK_ || Graphics.IsFormChanging()) return;
        postRenderLocK_ = true;
        rendering_ = true;
        bool sample = Profiler.BeginSample("Offscreen");
        try
        {
            if (Draw()) AfterDrawing();
            else KeepPicture();
            ApplyBlur();
        }
        catch (Exception e)
        {
            Log.Error("Offscreen", e);
        }
        finally
        {
            if (sample) Profiler.EndSample();
            rendering_ = false;
        }
    }

    /// <summary>Lets the owner of this off-screen target draw a new picture. False when no new one was drawn: then the last picture stays.</summary>
    private bool Draw()
    {
        Image image = image_!;
        Graphics dynamics = graDynamics_!;
        if (clear_) Clear(0, 0, 0, 0);
        clear_ = false;
        if (dynamics.GetMeshManager().CheckBrokenMesh()) isEmpty_ = true;
        foreach (MeshManager? manager in graStatics_?.meshManList_ ?? [])
        {
            if (manager?.CheckBrokenMesh() != true) continue;
            staticRenderd_ = false;
            isEmpty_ = true;
        }
        if (!staticRenderd_) RenderStatics();
        for (int i = 0; i < layerCount_; i++)
        {
            if (layers_[i].Manager is not { AlterStaticMesh: true }) continue;
            RenderAlterStatics(null);
            break;
        }

        savedTexts_ = image.textRenderTasksNum_;
        savedBalloons_ = image.balloonRenderTasksNum_;
        savedTouches_ = image.touchTasksNum_;
        if (touchComponentBuffer_.Length < savedTouches_) touchComponentBuffer_ = new TouchComponent[savedTouches_];
        for (int i = 0; i < savedTouches_; i++) touchComponentBuffer_[i] = image.touchTasks_[i].Component;
        if (Canvas.GetInstance().BeginPaint(dynamics, meshId: -1) is not { } g) return false;
        image.textRenderTasksNum_ = image.balloonRenderTasksNum_ = image.touchTasksNum_ = 0;
        try
        {
            if (useDensity_ > 1) g.Scale(100 * useDensity_);
            return DynamicRender?.Invoke(g, this) ?? true;
        }
        finally
        {
            Canvas.GetInstance().EndPaint(g, meshId: -1);
            isEmpty_ = false;
        }
    }

    private void KeepPicture()
    {
        CountBlur();
        image_!.textRenderTasksNum_ = savedTexts_;
        image_.balloonRenderTasksNum_ = savedBalloons_;
        image_.touchTasksNum_ = savedTouches_;
        foreach (Material material in lastRenderMaterials_) Touch(material);
    }

    private static void Touch(Material material)
    {
        material.NotAccessFrame = 0;
        if (material.GetImage() is { } image) image.checkCount_ = Config.checkCount_;
    }

    private void AfterDrawing()
    {
        StartBlur();
        for (int i = 0; i < savedTouches_; i++) touchComponentBuffer_[i].hasCount--;
        ListLayers();
        Merge();
        if (guiSkip_) image_!.textRenderTasksNum_ = image_.balloonRenderTasksNum_ = 0;
        else MoveTasks();
    }

    private void ListLayers()
    {
        int depth = graDynamics_!.cameraDepth_;
        if (DepthBits < 17 && useLowDepthScaling_) depth = (int)(lowDepthScaling_ * depth);
        var near = Matrix4x4.CreateTranslation(0, 0, depth);
        int statics = graStatics_?.meshManList_.Length ?? 0;
        layerCount_ = 1 + statics;
        if (layers_.Length < layerCount_) Array.Resize(ref layers_, layerCount_);
        Set(0, graDynamics_.GetMeshManager(), near * dynamicTransform_);
        // In a static layer y is 0 at the upper edge and negative below. So the layer is raised by the picture's height: then both upper edges meet.
        Matrix4x4 top = near * Matrix4x4.CreateTranslation(0, Height, 0);
        for (int i = 0; i < statics; i++)
            Set(i + 1, graStatics_!.meshManList_[i], top * (i < staticTransform_.Length ? staticTransform_[i] : staticTransformGen_));

        void Set(int i, MeshManager? manager, in Matrix4x4 matrix) =>
            layers_[i] = new Layer { Manager = manager!, Matrix = matrix, Length = manager?.layerMeshesNum_ ?? 0 };
    }

    /// <summary>
    /// Draws the batches of all layers together. Among batches of equal depth, those with a lower render queue lie behind the others. If the queues are equal,
    /// too, those of the moving layer lie behind.
    /// </summary>
    private void Merge()
    {
        lastRenderMaterials_.Clear();
        Select();
        while (true)
        {
            int next = -1, queue = int.MaxValue;
            for (int i = 0; i < layerCount_; i++)
            {
                if (layers_[i].Index >= layers_[i].Length) continue;
                int own = layers_[i].Manager.layerMeshes_[layers_[i].Index].Queue;
                if (next >= 0 && own >= queue) continue;
                next = i;
                queue = own;
            }
            if (next < 0) break;
            ref Layer layer = ref layers_[next];
            for (; layer.Index < layer.Length; layer.Index++)
            {
                MeshManager.LayerMesh mesh = layer.Manager.layerMeshes_[layer.Index];
                if (mesh.Queue != queue) break;
                if (mesh.Layer.GetIndexCount() < 1) continue;
                LayerPainter.Add(layer.Manager, mesh, layer.Matrix);
                Touch(mesh.Material);
                lastRenderMaterials_.Add(mesh.Material);
            }
        }
        LayerPainter.Draw(View());
    }

    // Texts and balloons are drawn over the picture later: they're moved to where the moving layer is shown.
    private void MoveTasks()
    {
        Image image = image_!;
        for (int i = 0; i < image.textRenderTasksNum_; i++)
        {
            ref Image.TextRenderTask task = ref image.textRenderTasks_[i];
            (task.X, task.Y) = Move(task.X, task.Y);
        }
        for (int i = 0; i < image.balloonRenderTasksNum_; i++)
        {
            ref Image.BalloonRenderTask task = ref image.balloonRenderTasks_[i];
            (task.X, task.Y) = Move(task.X, task.Y);
        }

        (float, float) Move(float x, float y)
        {
            var p = Vector3.Transform(new Vector3(x, -y, 0), dynamicTransform_);
            return (p.X, -p.Y);
        }
    }
}
