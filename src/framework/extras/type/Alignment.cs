namespace lumet.tarn.type;

/// <summary>A side of the screen.</summary>
public enum Alignment
{
    None, Left, Top, Right, Bottom,
}
