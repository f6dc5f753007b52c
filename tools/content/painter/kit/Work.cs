namespace painter;

/// <summary>
/// A picture or animation that the painter gives to the game, under its set and number in the catalogue
/// (<c>content/pictures/catalogue.tsv</c>). Nothing is painted before the content build asks for it.
/// </summary>
public sealed record Work(string Set, string Id)
{
    /// <summary>A picture as a PNG file, from which the game or the animations of other works cut their pieces.</summary>
    public Func<byte[]>? Picture { get; init; }

    /// <summary>What <see cref="Picture"/> gave, now or in an earlier build.</summary>
    public byte[] Painted { get => painted ??= Picture!(); set => painted = value; }

    byte[]? painted;

    /// <summary>An animation of one layer, given by its frames. The content build puts them on a sheet and takes their offset from the catalogue.</summary>
    public Func<Canvas[]>? Frames { get; init; }

    /// <summary>An animation that says itself what it cuts from which picture, and where that is drawn.</summary>
    public Func<Animation>? Animation { get; init; }

    /// <summary>The picture that <see cref="Animation"/> calls its sheet: a PNG file.</summary>
    public Func<byte[]>? Sheet { get; init; }
}
