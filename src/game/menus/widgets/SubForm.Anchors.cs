namespace form;

// Anchors: which corner, edge or middle of a text or a picture lies at the x and y where it's drawn.
public abstract partial class SubForm
{
    public const int TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, TopRight = Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP,
        LeftMiddle = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, Centre = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE,
        RightMiddle = Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_MIDDLE, BottomRight = Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM;

    protected const int BottomCentre = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM;
}
