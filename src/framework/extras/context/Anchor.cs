namespace lumet.tarn.ui;

/// <summary>The anchors of <see cref="Graphics"/> as flags: which point of a thing lies on the given place.</summary>
[Flags]
public enum Anchor
{
    None = 0,
    Left = Graphics.ANCHOR_LEFT, Center = Graphics.ANCHOR_CENTER, Right = Graphics.ANCHOR_RIGHT,
    Top = Graphics.ANCHOR_TOP, Middle = Graphics.ANCHOR_MIDDLE, Bottom = Graphics.ANCHOR_BOTTOM,
}
