using lumet.tarn.type;

namespace lumet.tarn.graphics;

/// <summary>Edges in whole pixels, as the clip region holds them. Nothing sorts them: left may be greater than right.</summary>
public class Rectangle
{
    public int bottom, left, right, top;

    public Rectangle() { }

    public Rectangle(int left, int top, int right, int bottom) => Set(left, top, right, bottom);

    public Rectangle(Rectangle rc) => Set(rc);

    public void Set(int left, int top, int right, int bottom)
    {
        this.left = left;
        this.top = top;
        this.right = right;
        this.bottom = bottom;
    }

    public void Set(Rectangle rc) => Set(rc.left, rc.top, rc.right, rc.bottom);

    public int Width() => right - left;

    public int Height() => bottom - top;

    public override bool Equals(object? obj) =>
        ReferenceEquals(this, obj)
        || obj is Rectangle r && r.left == left && r.top == top && r.right == right && r.bottom == bottom;

    // The edges change in place, so they can't make the hash.
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    // Offered, but not used by this game.

    public RectF ToRect() => new(left, top, right - left, bottom - top);
}
