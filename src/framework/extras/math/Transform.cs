/*
 * Builds up a transformation in space and applies it to points. Translate, Scale and Rotate each
 * make a small matrix and multiply it onto the right of the current one, while Set, SetIdentity
 * and LookAt replace what was there. The TransVector methods then read the upper three rows only;
 * the bottom row takes no part and there is no perspective division.
 */
namespace lumet.tarn.m3d4.util3d;

/// <summary>
/// A 4 × 4 matrix, row by row, for column vectors: the translation stands in elements 3, 7 and 11. What is added last acts first on
/// a point.
/// </summary>
public class Transform
{
    private const int SIZE = 4;

    /// <summary>
    /// Shared by all instances, so it must only be read.
    /// </summary>
    private static readonly float[] identityMatrix_ = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1];

    private readonly float[] mtx_ = new float[SIZE * SIZE];

    public Transform() => SetIdentity();
    public Transform(Transform transform) => Set(transform);

    public void SetIdentity() => identityMatrix_.CopyTo(mtx_, 0);
    public void Set(Transform transform) => transform.mtx_.CopyTo(mtx_, 0);
    public float Get(int index) => mtx_[index];

    /// <summary>
    /// Sums go to a separate buffer because the old elements are needed until the end, also when m
    /// is this matrix's own array.
    /// </summary>
    private void Multiply(ReadOnlySpan<float> m)
    {
        Span<float> result = stackalloc float[SIZE * SIZE];
        // row is the index of a row's first element: 0, 4, 8, 12.
        for (int row = 0; row < result.Length; row += SIZE)
            for (int column = 0; column < SIZE; column++)
                for (int k = 0; k < SIZE; k++) result[row + column] += mtx_[row + k] * m[k * SIZE + column];
        result.CopyTo(mtx_);
    }

    public void Translate(float x, float y, float z)
    {
        if (_checkArgumentException(x, y, z)) throw new ArgumentException(null);
        // After Scale(2, 2, 2), Translate(3, 0, 0) puts 2 × 3 = 6 into element 3. The point (1, 0,
        // 0) then lands at 6 + 2 = 8: moved first, scaled second.
        Multiply([1, 0, 0, x, 0, 1, 0, y, 0, 0, 1, z, 0, 0, 0, 1]);
    }

    public void Scale(float x, float y, float z)
    {
        if (_checkArgumentException(x, y, z)) throw new ArgumentException(null);
        Multiply([x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, 0, 0, 0, 1]);
    }

    /// <summary>Turns by an angle about an axis of any length but 0.</summary>
    public void Rotate(float x, float y, float z, float angle)
    {
        // An axis of length 0 gives no direction, so it's accepted only with an angle of 0.
        if (_checkArgumentException(x, y, z) || _checkArgumentException(angle) || (x == 0 && y == 0 && z == 0 && angle != 0))
            throw new ArgumentException(null);
        var axis = new Vector3D(x, y, z);
        // The formula below holds only for an axis of length 1. The work is done on a new vector,
        // so the caller's axis stays unchanged.
        axis.Normalize();
        (x, y, z) = (axis.x_, axis.y_, axis.z_);
        float s = FastMath.Sin(angle), c = FastMath.Cos(angle), d = 1 - c;
        // For the axis (0, 0, 1) the upper left part becomes c, −s, s, c, which takes the point
        // (1, 0, 0) to (c, s, 0).
        Multiply(
        [
            c + x * x * d, x * y * d - s * z, s * y + x * z * d, 0,
            s * z + x * y * d, c + y * y * d, y * z * d - s * x, 0,
            x * z * d - s * y, s * x + y * z * d, c + z * z * d, 0,
            0, 0, 0, 1,
        ]);
    }

    /// <summary>
    /// The tuple computes all three results before it assigns any, so each one uses the old
    /// coordinates.
    /// </summary>
    public void TransVector(ref float x, ref float y, ref float z) =>
        (x, y, z) = (mtx_[3] + (x * mtx_[0] + y * mtx_[1] + z * mtx_[2]), mtx_[7] + (x * mtx_[4] + y * mtx_[5] + z * mtx_[6]),
            mtx_[11] + (x * mtx_[8] + y * mtx_[9] + z * mtx_[10]));

    public void TransVector(Vector3D v, Vector3D result)
    {
        result.Set(v);
        TransVector(ref result.x_, ref result.y_, ref result.z_);
    }

    /// <summary>True when one of them is infinite.</summary>
    public static bool _checkArgumentException(float x, float y, float z) => float.IsInfinity(x) || float.IsInfinity(y) || float.IsInfinity(z);

    public static bool _checkArgumentException(float v) => float.IsInfinity(v);

    /// <summary>A shorter array sets the first elements.</summary>
    public void Set(float[] matrix) => Array.Copy(matrix, mtx_, matrix.Length);

    /// <summary>
    /// The array's length sets how many elements are copied; more than 16 throws ArgumentException.
    /// </summary>
    public void Get(float[] matrix) => Array.Copy(mtx_, matrix, matrix.Length);
    public void Set(int index, float value) => mtx_[index] = value;

    public void Multiply(Transform transform) => Multiply(transform.mtx_);

    public void Translate(Vector3D v) => Translate(v.x_, v.y_, v.z_);

    public void Scale(Vector3D v) => Scale(v.x_, v.y_, v.z_);

    public void Rotate(Vector3D v, float angle) => Rotate(v.x_, v.y_, v.z_, angle);

    // These leave the matrix as it is.
    public void RotateQuat(float x, float y, float z, float w) { }

    public void RotateQuat(Vector3D v, float w) { }

    public void Invert() { }

    public void Transpose()
    {
        // Visits only the elements below the diagonal and swaps each with its mirror image; a run
        // over the whole matrix would swap every pair back.
        for (int row = 0; row < SIZE; row++)
            for (int column = 0; column < row; column++)
                (mtx_[row * SIZE + column], mtx_[column * SIZE + row]) = (mtx_[column * SIZE + row], mtx_[row * SIZE + column]);
    }

    /// <summary>Becomes the view from a position; also gives the caller's up vector a length of 1.</summary>
    public void LookAt(Vector3D position, Vector3D look, Vector3D up)
    {
        // look must differ from position, and up must not be parallel to the line between them, or
        // the cross products give no directions.
        Vector3D f = look - position, s = new(), u = new();
        f.Normalize();
        up.Normalize();
        s.Cross(f, up);
        u.Cross(s, f);
        // The rows are the side, the reversed up and the forward direction, so y grows downwards
        // and z grows ahead.
        Set([s.x_, s.y_, s.z_, 0, -u.x_, -u.y_, -u.z_, 0, f.x_, f.y_, f.z_, 0, 0, 0, 0, 1]);
        // Acts before the turn and brings the position to the origin. Seen from (0, 0, 5), a look
        // point at the origin gets z = 5, its distance.
        Translate(-position.x_, -position.y_, -position.z_);
    }

    /// <summary>
    /// Takes z as 0 and drops the resulting z.
    /// </summary>
    public void TransVectorXY(ref float x, ref float y) =>
        (x, y) = (mtx_[3] + (x * mtx_[0] + y * mtx_[1]), mtx_[7] + (x * mtx_[4] + y * mtx_[5]));

    /// <summary>
    /// The same in the ground plane: y counts as 0 and its result is dropped.
    /// </summary>
    public void TransVectorXZ(ref float x, ref float z) =>
        (x, z) = (mtx_[3] + (x * mtx_[0] + z * mtx_[2]), mtx_[11] + (x * mtx_[8] + z * mtx_[10]));
}
