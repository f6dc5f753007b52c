/*
 * Adds ways to draw an animation by depth or aligned to an anchor, and queries about its
 * rectangles, pixels and frame numbers. The Render and RenderAnchor overloads for whole frames or
 * layers meet in RenderGroups, which sets a depth for each group from GetDepthInfo and calls back
 * to draw its layers. DrawAnchor turns the alignment into the shared drawing offset, draws through
 * DrawFrame and clears the offset again. A depth of NaN means that none was given, and only the
 * Render and RenderLayer paths that end in the general RenderLayer replace it.
 */
using lumet.tarn.type;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class Seb
{
    private Rect? pixelRect_;

    public int[] GetBoundingRect()
    {
        Rect rect = GetBRect();
        // The same array is filled at each call, so read it before calling again.
        int[] result = ints_ ??= new int[4];
        (result[0], result[1], result[2], result[3]) = (rect.X, rect.Y, rect.Width, rect.Height);
        return result;
    }

    /// <summary>The rectangle in which the frame really paints something, if the file tells it; else that of all its cells.</summary>
    public Rect GetPixelRect(int frame) =>
        pixelRects_ != null && frame % FLIP_FRAME is var f && f < pixelRects_.Length ? Turn(pixelRects_[f], frame) : GetBRect(frame);

    /// <summary>
    /// The union of the frames' rectangles is worked out at the first call and then kept.
    /// </summary>
    public Rect GetPixelRect() => pixelRects_ == null ? GetBRect() : pixelRect_ ??= Turn(Unite(pixelRects_), 0);

    /// <summary>
    /// Holds for all animations. Groups without a depth of their own take it at the next
    /// GetDepthInfo call that names no default, even if they are already stored.
    /// </summary>
    public static void SetDefaultDepth(int depth) => defaultDepth_ = depth;

    // Drawing by depth; without a depth, a place further down lies nearer

    public void Render(Graphics g, float x, float y, int frame) => Render(g, new PointF(x, y), float.NaN, frame);

    public void Render(Graphics g, float x, float y, float depth, int frame) => Render(g, new PointF(x, y), depth, frame);

    public void Render(Graphics g, PointF pos, int frame) => Render(g, pos, float.NaN, frame);

    public void Render(Graphics g, PointF pos, float depth, int frame) => RenderLayer(g, pos, depth, frame, layer: -1);

    /// <summary>Draws one group of layers.</summary>
    public void Render(Graphics g, PointF pos, float depth, int frame, DepthInfo di)
    {
        // A DepthMethod decides alone here, and the depth argument is ignored. Without one the two
        // depths are added, so depth must be a real number, not NaN.
        g.SetDepth(DepthMethod?.Invoke(pos.X + di.x, pos.Y + di.y) ?? di.depth + depth);
        // pos.H lifts the picture but not the depth, which comes from the position before the
        // lift.
        for (int i = di.start; i <= di.GetLast(); i++) Draw(g, pos.X, pos.Y - pos.H, frame, i);
    }

    public void RenderLayer(Graphics g, float x, float y, int frame, int layer) => RenderLayer(g, new PointF(x, y), float.NaN, frame, layer);

    public void RenderLayer(Graphics g, float x, float y, float depth, int frame, int layer) => RenderLayer(g, new PointF(x, y), depth, frame, layer);

    public void RenderLayer(Graphics g, PointF pos, int frame, int layer) => RenderLayer(g, pos, float.NaN, frame, layer);

    public void RenderLayer(Graphics g, PointF pos, float depth, int frame, int layer)
    {
        // Keeps the given depth as a distance from what DepthMethod says at pos. With depth 50,
        // and the method giving 200 at pos and 210 at a group's point, place is −150 and the group
        // lies at 60. Without a given depth, place is 0 and the method's own value holds.
        float place = DepthMethod != null && !float.IsNaN(depth) ? depth - DepthMethod(pos.X, pos.Y) : 0;
        RenderGroups(g, pos, place, float.IsNaN(depth) ? pos.Y : depth, frame, layer, i => Draw(g, pos.X, pos.Y - pos.H, frame, i));
    }

    public void RenderAnchor(Graphics g, float x, float y, float depth, int anchor)
    {
        // May restart the counter at 0, so it has to run before currentFrame_ is read.
        PushThisFrameRender();
        RenderAnchor(g, x, y, depth, currentFrame_, anchor);
    }

    public void RenderAnchor(Graphics g, float x, float y, float depth, int frame, int anchor) => RenderAnchor(g, x, y, depth, frame, layer: -1, anchor);

    public void RenderAnchor(Graphics g, float x, float y, float depth, int frame, int layer, int anchor) =>
        RenderGroups(g, new PointF(x, y), depth - (DepthMethod?.Invoke(x, y) ?? 0), depth, frame, layer, i => DrawAnchor(g, x, y, frame, i, anchor));

    /// <summary>
    /// Draws one layer at the plain depth, or with −1 each group at its own. Without a DepthMethod,
    /// the group's depth is added to the given one: 100 and 12 give 112.
    /// </summary>
    private void RenderGroups(Graphics g, PointF pos, float place, float depth, int frame, int layer, Action<int> draw)
    {
        if (layer != -1)
        {
            g.SetDepth(depth);
            draw(layer);
            return;
        }
        // A frame outside the animation has no groups, so nothing is drawn. Asking for scale 1
        // also sets the stored groups back to that scale.
        foreach (DepthInfo group in GetDepthInfo(frame, 1) ?? [])
        {
            g.SetDepth(DepthMethod != null ? place + DepthMethod(pos.X + group.x, pos.Y + group.y) : depth + group.depth);
            for (int i = group.start; i <= group.GetLast(); i++) draw(i);
        }
    }

    public void Draw(Graphics g, float x, float y, Image?[] img, int lineNo) => Draw(g, x, y, img, null, lineNo);

    public void Draw(Graphics g, float x, float y, Image?[] img, int[]? sp) => Draw(g, x, y, img, null, sp);

    // Aligned by an edge or the middle of the frame

    public float[] GetAnchorPosition(float x, float y, int frame, int anchor)
    {
        short[] rect = GetBoundingRect(frame);
        // The low three bits align x, and those of 0x70 align y. The frame's edge then takes the
        // place of the drawing origin: with a left edge of −20, x 100 becomes 120, which puts that
        // edge at 100. An axis without anchor bits keeps the origin.
        if ((anchor & 7) != 0) x -= rect[0];
        if ((anchor & 0x70) != 0) y -= rect[1];
        return Graphics.GetAnchorPositionF(x, y, rect[2], rect[3], anchor);
    }

    public float[] GetAnchorPositionF(float x, float y, int frame, int anchor) => GetAnchorPosition(x, y, frame, anchor);

    public void DrawAnchor(Graphics g, float x, float y, int anchor)
    {
        PushThisFrameRender();
        DrawAnchor(g, x, y, currentFrame_, layer: -1, anchor);
    }

    public void DrawAnchor(Graphics g, float x, float y, int frame, int anchor) => DrawAnchor(g, x, y, frame, layer: -1, anchor);

    public void DrawAnchor(Graphics g, float x, float y, int frame, int layer, int anchor)
    {
        // DrawFrame doesn't wrap, and the anchor must be measured on the same frame that is drawn.
        frame = Wrap(frame);
        // Measured from 0, 0, the result is a pure shift, which the drawing of each cell adds to
        // its position. It replaces an offset that the caller has set.
        float[] offset = GetAnchorPosition(0, 0, frame, anchor);
        SetOffset(offset[0], offset[1]);
        try
        {
            DrawFrame(g, x, y, img, Resource?.CustomImages, frame, layer);
        }
        finally
        {
            // Also runs after an exception; otherwise the shift would move everything this
            // animation draws later.
            ClearOffset();
        }
    }

    /// <summary>
    /// x and y count from the cell's corner in the picture, without regard to mirroring or the
    /// cell's size. A shape or an empty layer gives 0.
    /// </summary>
    public int GetPixel(int frame, int layer, int x, int y) =>
        GetSprite(frame, layer) is { } sp && GetImage(img, sp[SP_TEX_ID]) is { } image ? image.GetARGBPixel(sp[SP_U] + x, sp[SP_V] + y) : 0;

    public int GetTextureColor(int frame, int layer) =>
        GetSprite(frame, layer) is { } sp && sp[SP_TEX_ID] >= 0 ? GetPixel(frame, layer, 0, 0) : Graphics.BLACK;

    /// <summary>Whether the frame shows nothing.</summary>
    public bool CheckEmpty(int frame)
    {
        for (int i = 0; i < GetLayersNum(); i++)
            if (GetSprite(frame % FLIP_FRAME, i) is { } sp && sp[SP_TEX_ID] is >= 0 or TEXID_FRECT or TEXID_RECT or TEXID_LINE
                && (sp[SP_W] != 0 || sp[SP_H] != 0))
                return false;
        return true;
    }

    public void DrawRepeat(Graphics g, float x, float y, float width, float height, int frame) => DrawRepeatLayer(g, x, y, width, height, frame, 0);

    public void DrawRect(Graphics g, float x, float y, float width, float height, int frame, WrapModes horizontalWrap, WrapModes verticalWrap) =>
        DrawRectLayer(g, x, y, width, height, frame, 0, horizontalWrap, verticalWrap);

    public static int GetRemoveFlipFrame(int frame) => frame % FLIP_FRAME;

    public static bool IsFlipFrame(int frame) => frame >= FLIP_FRAME;

    /// <summary>
    /// Sets the mirroring instead of toggling it, from the lowest bit of flip: 10012 stays 10012
    /// with 1 and becomes 12 with 0.
    /// </summary>
    public static int GetFlipFrame(int frame, int flip) => frame % FLIP_FRAME + FLIP_FRAME * (flip & 1);

    /// <summary>Does nothing: an animation's cells are found quickly enough without a cache.</summary>
    public void SetCacheSize(int size) { }

    // An animation has no clip of its own, so these do nothing: the drawing context has the clip.

    public void SetClip(int x, int y, int width, int height) { }

    public Rect? GetClip() => null;

    public void ClearClip() { }

    /// <summary>The next call for the same layer overwrites the returned array.</summary>
    public int[]? GetSpriteLocal(int frameNo, int lineNo) => GetSprite(frameNo, lineNo);

    /// <summary>
    /// The outer array is reused too, and GetDepthInfo refills it when it builds the groups of a
    /// frame.
    /// </summary>
    public int[]?[] GetSpritesLocal(int frameNo) => GetSprites(frameNo);

    public Sprite Get(int frameNo, int lineNo) => GetSprite(frameNo, lineNo);

    public ResourceManager? GetManager() => Resource;

    public string GetName() => name_;
}
