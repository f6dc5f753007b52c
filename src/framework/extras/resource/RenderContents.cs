/*
 * Draws the frame first and then lets the method draw over it, both under one blend mode. The
 * constructors end in the one that takes a method and a rectangle; with a Seb, the rectangle is
 * what GetBRect gives for the frame, taken once, so a later change of Frame doesn't change it.
 */
using lumet.tarn.type;

namespace lumet.tarn.ui;

/// <summary>Something to draw, kept in one object: a frame of an animation, a drawing method, or both, blended with a colour.</summary>
public class RenderContents
{
    public delegate void RenderMethodDelegate(Graphics g, RectF rect);

    public Seb? Seb { get; }
    public int Frame, BlendMode, BlendColor;
    public Rect Rectangle;
    public RenderMethodDelegate? RenderMethod;

    public RenderContents(Seb? seb, int frame, int blendMode, int blendColor) : this(seb, frame, null, blendMode, blendColor) { }

    public RenderContents(RenderMethodDelegate? method, Rect rect, int blendMode, int blendColor) =>
        (RenderMethod, Rectangle, BlendMode, BlendColor) = (method, rect, blendMode, blendColor);

    public RenderContents(Seb? seb, int frame, RenderMethodDelegate? method, int blendMode, int blendColor)
        : this(method, seb?.GetBRect(frame) ?? default, blendMode, blendColor) => (Seb, Frame) = (seb, frame);

    /// <summary>
    /// Lets a Seb stand where contents are expected: frame 0, without blending.
    /// </summary>
    public static implicit operator RenderContents(Seb seb) => new(seb, 0, 0, 0);

    public void Draw(Graphics g, float x, float y)
    {
        // Push and pop rest on the same test, so RenderMethod must not change BlendMode.
        if (BlendMode != 0) g.PushBlendMode(BlendMode, BlendColor);
        Seb?.Draw(g, x, y, Frame, layer: -1);
        if (RenderMethod != null)
        {
            g.BeginLocalCoordination(ref x, ref y);
            // Uses x and y as BeginLocalCoordination left them: at an x of 100, a Rectangle.X of
            // −20 gives 80.
            RenderMethod(g, new RectF(x + Rectangle.X, y + Rectangle.Y, Rectangle.Width, Rectangle.Height));
            g.EndLocalCoordination();
        }
        if (BlendMode != 0) g.PopBlendMode();
    }

    public override string? ToString() => Seb != null ? Seb.GetName() ?? "" : base.ToString();
}
