namespace painter;

/// <summary>
/// A picture with its draw offset from the reference point: the centre of the cell's diamond, for larger things the
/// centre of the lower right cell of the footprint.
/// </summary>
public sealed record Sprite(Canvas Art, int X, int Y, int CellsX = 1, int CellsZ = 1)
{
    /// <summary>A thing that stands on the middle of its cell, bottom centre on the reference point (or some pixels below it).</summary>
    public static Sprite Standing(Canvas art, int below = 0) => new(art, -art.W / 2, below - art.H);

    /// <summary>Outlines the picture, but not where the thing goes on in the next cell.</summary>
    public Sprite Outline(Sprite? goesOn = null)
    {
        Art.Outline(goesOn: goesOn == null ? null : new Canvas(Art.W, Art.H).Draw(goesOn.Art, goesOn.X - X, goesOn.Y - Y));
        return this;
    }
}
