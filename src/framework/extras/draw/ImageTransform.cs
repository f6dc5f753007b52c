/*
 * Keeps the placement of a picture as plain numbers and works out the matrix from them on demand.
 * The setters only store values; GetTransform computes from them at each call, and GetPoint uses
 * it to turn the translation into whole pixels. The sine and cosine of the last angle, and the
 * result array of GetPoint, are shared by all instances without a lock, so calls belong on one
 * thread.
 */
using lumet.tarn.m3d4.util3d;

namespace lumet.tarn.ui;

/// <summary>Place, scale, turn and offsets of a picture as a matrix of two rows of three, in 4096ths.</summary>
public sealed class ImageTransform
{
    /// <summary>
    /// NaN equals no angle, so the first comparison in GetTransform fails and fills the cache.
    /// </summary>
    private static float cacheRotate = float.NaN, cacheSin, cacheCos;
    private static readonly int[] getPoint_result = new int[2];
    /// <summary>
    /// Work object of the static GetPoint; each call sets all its values afresh.
    /// </summary>
    private static readonly ImageTransform getPoint_transform = new();

    private readonly int[] transform = new int[6];
    private int x, y, localX, localY, imageTransX_, imageTransY_;
    private float scaleX, scaleY, rotate, imageScaleX_, imageScaleY_;

    public ImageTransform() => Init();

    public void Init() => Set(0, 0, 1, 1, 0);

    public void Copy(ImageTransform from) => Set(from.x, from.y, from.scaleX, from.scaleY, from.rotate, from.localX, from.localY,
        from.imageTransX_, from.imageTransY_, from.imageScaleX_, from.imageScaleY_);

    public void Set(int x, int y, float scaleX, float scaleY, float rotate) => Set(x, y, scaleX, scaleY, rotate, 0, 0);

    public void Set(int x, int y, float scaleX, float scaleY, float rotate, int localX, int localY) =>
        Set(x, y, scaleX, scaleY, rotate, localX, localY, 0, imageTransY: 0, imageScaleX: 1, imageScaleY: 1);

    public void Set(int x, int y, float scaleX, float scaleY, float rotate, int localX, int localY,
        int imageTransX, int imageTransY, float imageScaleX, float imageScaleY)
    {
        SetPosition(x, y);
        SetScale(scaleX, scaleY);
        SetRotate(rotate);
        SetLocalOffset(localX, localY);
        imageTransX_ = imageTransX;
        imageTransY_ = imageTransY;
        imageScaleX_ = imageScaleX;
        imageScaleY_ = imageScaleY;
    }

    public void SetPosition(int x, int y) => (this.x, this.y) = (x, y);

    public void SetScale(float scale) => SetScale(scale, scale);

    public void SetScale(float sx, float sy) => (scaleX, scaleY) = (sx, sy);

    public void SetRotate(float angle) => rotate = angle;

    public void SetLocalOffset(int x, int y) => (localX, localY) = (x, y);

    public int[] GetTransform() => GetTransform(false);

    /// <summary>With translateOnly only the two values of the position are computed anew. The next call overwrites the array.</summary>
    public int[] GetTransform(bool translateOnly)
    {
        if (rotate != cacheRotate)
        {
            cacheRotate = rotate;
            cacheSin = FastMath.Sin(rotate);
            cacheCos = FastMath.Cos(rotate);
        }
        float s = cacheSin, c = cacheCos;
        // When skipped, elements 0, 1, 3 and 4 keep what the last full call left, or 0 if there
        // was none.
        if (!translateOnly)
        {
            transform[0] = (int)(c * scaleX * imageScaleX_ * 4096);
            transform[1] = (int)(-s * scaleY * imageScaleY_ * 4096);
            transform[3] = (int)(s * scaleX * imageScaleX_ * 4096);
            transform[4] = (int)(c * scaleY * imageScaleY_ * 4096);
        }
        // The offsets are scaled by scaleX and scaleY but not by the image scale, then turned,
        // then moved. With s = 0, c = 1, x = 100, scaleX = 2 and localX = −8, ox is −16 and
        // element 2 becomes 84 × 4096 = 344064.
        float ox = scaleX * (imageTransX_ + localX), oy = scaleY * (imageTransY_ + localY);
        transform[2] = (int)((c * ox - s * oy + x) * 4096);
        transform[5] = (int)((s * ox + c * oy + y) * 4096);
        return transform;
    }

    /// <summary>Where the picture's upper left corner lands. The next call overwrites the array.</summary>
    public int[] GetPoint()
    {
        GetTransform(true);
        // Integer division cuts towards zero: −2048 gives 0, not −1.
        getPoint_result[0] = transform[2] / 4096;
        getPoint_result[1] = transform[5] / 4096;
        return getPoint_result;
    }

    /// <summary>
    /// Returns the same shared array as the instance method, so read it before any other GetPoint
    /// call.
    /// </summary>
    public static int[] GetPoint(int x, int y, float scaleX, float scaleY, float rotate, int localX, int localY)
    {
        getPoint_transform.Set(x, y, scaleX, scaleY, rotate, localX, localY);
        return getPoint_transform.GetPoint();
    }
}
