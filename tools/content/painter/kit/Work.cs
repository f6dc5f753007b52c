namespace painter;

/// <summary>
/// A picture or animation that the painter gives to the game, under its set and number in the catalogue
/// (<c>content/pictures/catalogue.tsv</c>). Nothing is painted before the content build asks for it.
/// </summary>
public sealed record Work(string Set, string Id)
{
    /// <summary>A picture that code or other animations cut: a PNG file.</summary>
    public Func<byte[]>? Picture { get; init; }

    /// <summary>What <see cref="Picture"/> gave, now or in an earlier build.</summary>
    public byte[] Painted { get => painted ??= Picture!(); set => painted = value; }

    byte[]? painted;

    /// <summary>An animation of one layer by its frames. The content build lays the sheet and takes the place from the catalogue.</summary>
    public Func<Canvas[]>? Frames { get; init; }

    /// <summary>An animation that tells itself what it cuts and where that lands.</summary>
    public Func<Animation>? Animation { get; init; }

    /// <summary>The picture that <see cref="Animation"/> calls its sheet: a PNG file.</summary>
    public Func<byte[]>? Sheet { get; init; }
}
