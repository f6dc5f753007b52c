/*
 * Draws single static layers by id and stores the matrices that place them and the moving layer,
 * which are applied when the layers are next put together.
 */
using Matrix4x4 = System.Numerics.Matrix4x4;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class Offscreen
{
    /// <summary>Draws one of several static layers.</summary>
    public void RenderMultiStatics(int id, MultiRenderMethod method)
    {
        if (graStatics_ == null || dispose_ || Canvas.GetInstance().BeginPaint(graStatics_, id) is not { } g) return;
        try
        {
            // At density 2 this passes 200, so the method keeps drawing in dots.
            if (useDensity_ > 1) g.Scale(100 * useDensity_);
            method(g, this, id);
        }
        finally
        {
            Canvas.GetInstance().EndPaint(g, id);
        }
        isEmpty_ = true;
    }

    public int GetWidth() => Width;

    public int GetHeight() => Height;

    /// <summary>
    /// At density 2, x 10 and y 20 become a shift of 20 and −40, as y points upwards there.
    /// </summary>
    public void SetMultiStaticsTransform(int id, int x, int y, int depth, float scaleX, float scaleY) =>
        SetMultiStaticsTransform(id, MakeTransform(x, y, depth, scaleX, scaleY));

    /// <summary>
    /// A later SetStaticsTransform overwrites this matrix, as it fills all entries.
    /// </summary>
    public void SetMultiStaticsTransform(int id, Matrix4x4 matrix)
    {
        int old = staticTransform_.Length;
        if (id >= old)
        {
            Array.Resize(ref staticTransform_, id + 1);
            // With one entry and id 3, entries 1 and 2 get the general matrix; left zeroed, they
            // would collapse their layers.
            staticTransform_.AsSpan(old).Fill(staticTransformGen_);
        }
        staticTransform_[id] = matrix;
    }

    public void SetDynamicsTransform(float x, float y, float depth, float scaleX, float scaleY) =>
        dynamicTransform_ = MakeTransform(x, y, depth, scaleX, scaleY);

    public void SetDynamicsTransform(Matrix4x4 matrix) => dynamicTransform_ = matrix;

    /// <summary>Whether a target is drawing its layers now.</summary>
    public static bool IsRendering() => rendering_;

    public static int GetDepthBits() => DepthBits;
}
