/*
 * Sets what a balloon's next Draw reads: masks, side spaces, tail and shadow for one balloon,
 * borders for all of them at once. The SetSpace overloads turn pictures into widths and both kinds
 * of callback into one, then store them through the basic SetSpace.
 */
using lumet.tarn.type;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class Balloon
{
    /// <summary>
    /// The lower bound is applied last and wins if the bounds cross: Clamp(5, 10, 3) gives 10.
    /// </summary>
    public static int Clamp(int val, int min, int max) => Math.Max(Math.Min(val, max), min);

    public static int ClampMin(int val, int min) => Math.Max(val, min);

    public static int ClampMax(int val, int max) => Math.Min(val, max);

    /// <summary>The balloon gives way to this area.</summary>
    public void AddMask(float x, float y, float width, float height) => maskList_.Add(new RectF(x, y, width, height));

    public void SetSpace(int left, int right, int top, int bottom, BalloonRender? render) =>
        SetSpace(left, right, top, bottom, Count(render));

    public void SetSpace(Seb? leftSeb, int leftFrame, Seb? rightSeb, int rightFrame, int top, int bottom, BalloonRender? render) =>
        SetSpace(leftSeb, leftFrame, rightSeb, rightFrame, top, bottom, Count(render));

    /// <summary>
    /// Wraps the callback to drop the frame count. Null must stay null, because DrawSpaces tests
    /// for it.
    /// </summary>
    private static BalloonRender2? Count(BalloonRender? render) => render == null ? null : (g, y, l, r, _) => render(g, y, l, r);

    public void SetSpace(Seb? leftSeb, int leftFrame, Seb? rightSeb, int rightFrame, int top, int bottom, BalloonRender2? render)
    {
        // This call clears both pictures, so they're stored only after it.
        SetSpace(GetSpace(leftSeb, leftFrame), GetSpace(rightSeb, rightFrame), top, bottom, render);
        leftPicture_ = (leftSeb, leftFrame);
        rightPicture_ = (rightSeb, rightFrame);

        // The 1 added keeps a gap between picture and text; without a picture no space is taken.
        static int GetSpace(Seb? seb, int frame) => seb == null ? 0 : (int)seb.GetBRect(frame).Width + 1;
    }

    /// <summary>
    /// Without a tail, DrawFrame also passes over the templates, which are painted with one.
    /// </summary>
    public void SetTail(bool show) => isTail_ = show;

    public void SetShadow(bool show, int color) => (isShadow_, shadowColor_) = (show, color);

    /// <summary>Keeps all balloons inside an area of the screen.</summary>
    public static void SetBorder(float left, float right, float top, float bottom) =>
        (borderLeft_, borderRight_, borderTop_, borderBottom_) = (left, right, top, bottom);
}
