/*
 * Keeps four float edges that callers change in place, and derives width and height from them on
 * demand. The setters copy the values, so two rectangles never share edges.
 */
using lumet.tarn.type;

namespace lumet.tarn.graphics;

/// <summary>A rectangle, given by its edges. After a transform left may be greater than right.</summary>
public class RectangleF
{
    public float bottom, left, right, top;

    public RectangleF() { }

    public RectangleF(float left, float top, float right, float bottom) => Set(left, top, right, bottom);

    public RectangleF(RectangleF rc) => Set(rc);

    public RectangleF(Rectangle rc) => Set(rc);

    public void Set(float left, float top, float right, float bottom)
    {
        this.left = left;
        this.top = top;
        this.right = right;
        this.bottom = bottom;
    }

    public void Set(RectangleF rc) => Set(rc.left, rc.top, rc.right, rc.bottom);

    public void Set(Rectangle rc) => Set(rc.left, rc.top, rc.right, rc.bottom);

    /// <summary>
    /// Negative when left is greater than right, since the edges aren't sorted.
    /// </summary>
    public float Width() => right - left;

    public float Height() => bottom - top;

    /// <summary>
    /// Edges are compared without tolerance, so a rounding difference makes two rectangles unequal.
    /// </summary>
    public override bool Equals(object? obj) =>
        ReferenceEquals(this, obj)
        || obj is RectangleF r && r.left == left && r.top == top && r.right == right && r.bottom == bottom;

    /// <summary>
    /// Tied to the object, so it stays the same when the edges change.
    /// </summary>
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    // Offered, but not used by this game.

    public RectF ToRect() => new(left, top, right - left, bottom - top);
}
