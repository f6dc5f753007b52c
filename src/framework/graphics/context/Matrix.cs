/*
 * Holds a 3×3 matrix in one flat array, row by row, and changes it in place. The Post, Pre and Set
 * methods return the matrix itself, so steps can be chained, and each Set method with a pivot
 * resets first and then runs its Post counterpart. Concatenations and rotations go through
 * Multiply, while shifts and scales touch the array directly. MapPoints finally applies the result
 * to coordinates. The static temporaries spare an allocation but are shared by all callers.
 */
using lumet.tarn.m3d4.util3d;

namespace lumet.tarn.ui;

/// <summary>
/// A flat transform of nine values for row vectors: x' = x·m0 + y·m3 + m6, y' = x·m1 + y·m4 + m7. "Post" adds a
/// step after the ones it holds, "Pre" before them. Angles are degrees.
/// </summary>
public sealed class Matrix
{
    private static readonly float[] identityMatrix_ = [1, 0, 0, 0, 1, 0, 0, 0, 1];
    private static readonly Matrix RotateTempMatrix_ = new(), ScaleTemporaryMatrix_ = new(), TranslateTempMatrix_ = new();

    internal readonly float[] mtx_ = [1, 0, 0, 0, 1, 0, 0, 0, 1];
    /// <summary>
    /// Scratch arrays, created at first use: mul_ takes a product before it is copied back, set_
    /// holds the rotation that is being multiplied in.
    /// </summary>
    private float[]? mul_;
    private float[]? set_;

    public Matrix() { }

    public Matrix(Matrix transform) => Set(transform);

    public Matrix Reset()
    {
        identityMatrix_.CopyTo(mtx_, 0);
        return this;
    }

    public void Set(Matrix transform) => transform.mtx_.AsSpan().CopyTo(mtx_);

    /// <summary>Takes as many values as the array holds.</summary>
    public void SetValues(float[] matrix) => matrix.AsSpan(0, Math.Min(9, matrix.Length)).CopyTo(mtx_);

    /// <summary>
    /// Compares exactly, so a matrix that came back to identity only up to rounding answers false.
    /// </summary>
    public bool IsIdentity() => mtx_.AsSpan().SequenceEqual(identityMatrix_);

    public Matrix PostConcat(float[] transform)
    {
        ArgumentNullException.ThrowIfNull(transform);
        return Multiply(mtx_, transform);
    }

    public Matrix PostConcat(Matrix transform) => PostConcat(transform.mtx_);

    public Matrix PreConcat(float[] transform)
    {
        ArgumentNullException.ThrowIfNull(transform);
        return Multiply(transform, mtx_);
    }

    public Matrix PreConcat(Matrix transform) => PreConcat(transform.mtx_);

    /// <summary>
    /// Applies a first, then b. If b is this matrix, copying a into it would destroy b before the
    /// product, so a is put in front instead.
    /// </summary>
    public Matrix SetConcat(Matrix a, Matrix b)
    {
        if (ReferenceEquals(b, this)) return PreConcat(a);
        Set(a);
        return PostConcat(b);
    }

    /// <summary>
    /// Either operand may be mtx_ itself, so the product is completed in mul_ before it is copied.
    /// An array with fewer than nine values throws before mtx_ has changed.
    /// </summary>
    private Matrix Multiply(float[] a, float[] b)
    {
        float[] m = mul_ ??= new float[9];
        for (int r = 0; r < 9; r += 3)
        {
            float x = a[r], y = a[r + 1], w = a[r + 2];
            m[r] = x * b[0] + y * b[3] + w * b[6];
            m[r + 1] = x * b[1] + y * b[4] + w * b[7];
            m[r + 2] = x * b[2] + y * b[5] + w * b[8];
        }
        m.CopyTo(mtx_, 0);
        return this;
    }

    public Matrix PostTranslate(float x, float y)
    {
        Check(x, y);
        float[] m = mtx_;
        for (int r = 0; r < 9; r += 3)
        {
            m[r] += m[r + 2] * x;
            m[r + 1] += m[r + 2] * y;
        }
        return this;
    }

    /// <summary>
    /// The shift passes through the steps already held: on a scale of 2, PreTranslate(5, 0) adds 10
    /// to m6, where PostTranslate(5, 0) adds 5.
    /// </summary>
    public Matrix PreTranslate(float x, float y)
    {
        Check(x, y);
        float[] m = mtx_;
        m[6] += m[0] * x + m[3] * y;
        m[7] += m[1] * x + m[4] * y;
        m[8] += m[2] * x + m[5] * y;
        return this;
    }

    public Matrix SetTranslate(float x, float y)
    {
        Check(x, y);
        return Reset().PostTranslate(x, y);
    }

    /// <summary>
    /// Moves the pivot to the origin, scales, and moves it back, so the pivot stays in place.
    /// Scaling an identity by 2 around x = 10 gives m6 = -10 · 2 + 10 = -10: 10 stays 10, and 12
    /// becomes 14.
    /// </summary>
    public Matrix PostScale(float x, float y, float px, float py)
    {
        Check(x, y);
        Check(px, py);
        bool pivot = px != 0 || py != 0;
        if (pivot) PostTranslate(-px, -py);
        float[] m = mtx_;
        for (int r = 0; r < 9; r += 3)
        {
            m[r] *= x;
            m[r + 1] *= y;
        }
        return pivot ? PostTranslate(px, py) : this;
    }

    /// <summary>
    /// Pre steps reach a point in reverse order of the calls, so the pivot is added first here and
    /// subtracted last, opposite to PostScale.
    /// </summary>
    public Matrix PreScale(float x, float y, float px, float py)
    {
        Check(x, y);
        Check(px, py);
        bool pivot = px != 0 || py != 0;
        if (pivot) PreTranslate(px, py);
        float[] m = mtx_;
        for (int c = 0; c < 3; c++)
        {
            m[c] *= x;
            m[c + 3] *= y;
        }
        return pivot ? PreTranslate(-px, -py) : this;
    }

    public Matrix SetScale(float x, float y, float px, float py)
    {
        Check(x, y);
        Check(px, py);
        return Reset().PostScale(x, y, px, py);
    }

    public Matrix PostRotate(float angle, float px, float py)
    {
        Check(angle, 0);
        Check(px, py);
        bool pivot = px != 0 || py != 0;
        if (pivot) PostTranslate(-px, -py);
        PostConcat(Rotation(angle));
        return pivot ? PostTranslate(px, py) : this;
    }

    public Matrix SetRotate(float angle, float px, float py)
    {
        Check(angle, 0);
        Check(px, py);
        return Reset().PostRotate(angle, px, py);
    }

    /// <summary>
    /// A positive angle turns the x axis towards the y axis: at 90 degrees (1, 0) goes to (0, 1).
    /// The array is overwritten by this matrix's next rotation, so it must be multiplied in at
    /// once.
    /// </summary>
    private float[] Rotation(float angle)
    {
        float s = FastMath.Sin(angle), c = FastMath.Cos(angle);
        float[] m = set_ ??= new float[9];
        (m[0], m[1], m[2]) = (c, s, 0);
        (m[3], m[4], m[5]) = (-s, c, 0);
        (m[6], m[7], m[8]) = (0, 0, 1);
        return m;
    }

    /// <summary>
    /// Rejects only NaN, which would spread through later products; infinities pass.
    /// </summary>
    private static void Check(float a, float b)
    {
        if (float.IsNaN(a) || float.IsNaN(b)) throw new ArgumentException("The transform needs numbers.");
    }

    /// <summary>A shared matrix that the next call of the same kind overwrites: push it at once.</summary>
    public static Matrix RotateTemporary(float angle, float px, float py) => RotateTempMatrix_.SetRotate(angle, px, py);

    /// <inheritdoc cref="RotateTemporary"/>
    public static Matrix ScaleTemporary(float x, float y, float px, float py) => ScaleTemporaryMatrix_.SetScale(x, y, px, py);

    /// <inheritdoc cref="RotateTemporary"/>
    public static Matrix TranslateTemporary(float x, float y) => TranslateTempMatrix_.SetTranslate(x, y);

    public void MapPoints(ref float x, ref float y)
    {
        float[] m = mtx_;
        // Both results need the old x and y, so these are copied before x is overwritten.
        float px = x, py = y;
        x = px * m[0] + py * m[3] + m[6];
        y = px * m[1] + py * m[4] + m[7];
    }

    // Offered, but not used by this game.

    public void GetValues(float[] matrix) => mtx_.AsSpan(0, Math.Min(9, matrix.Length)).CopyTo(matrix);

    /// <summary>
    /// If a has fewer than nine values, the remaining ones keep what this matrix held before; b
    /// needs all nine.
    /// </summary>
    public Matrix SetConcat(float[] a, float[] b)
    {
        SetValues(a);
        return PostConcat(b);
    }

    public Matrix PreRotate(float angle, float px, float py)
    {
        Check(angle, 0);
        Check(px, py);
        bool pivot = px != 0 || py != 0;
        if (pivot) PreTranslate(px, py);
        PreConcat(Rotation(angle));
        return pivot ? PreTranslate(-px, -py) : this;
    }

    public static Matrix Rotate(float angle, float px, float py) => new Matrix().SetRotate(angle, px, py);

    public static Matrix Scale(float x, float y, float px, float py) => new Matrix().SetScale(x, y, px, py);

    public static Matrix Translate(float x, float y) => new Matrix().SetTranslate(x, y);

    /// <summary>Maps pairs of x and y in place.</summary>
    public void MapPoints(float[] pts) => MapPoints(pts, pts);

    /// <summary>
    /// Each pair is read before it is written, so src and dst may be the same array. The length of
    /// src must be even, and dst must be at least as long.
    /// </summary>
    public void MapPoints(float[] src, float[] dst)
    {
        for (int i = 0; i < src.Length; i += 2)
        {
            float x = src[i], y = src[i + 1];
            MapPoints(ref x, ref y);
            dst[i] = x;
            dst[i + 1] = y;
        }
    }
}
