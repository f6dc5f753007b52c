namespace lumet.host;

/// <summary>How drawn colours meet what is already there.</summary>
public enum Blend : byte
{
    Off, Alpha, Add, Darken, Subtract0, Subtract, KeepDestination,
}

/// <summary>What the stencil does: it is written by clip shapes and limits what is drawn after them.</summary>
public enum Stencil : byte
{
    Off, Write0, Write1, DrawWhereNot0,
}

/// <summary>Which alpha values are drawn at all.</summary>
public enum AlphaTest : byte
{
    Off, AtLeast001, Above099, UpTo099,
}

/// <summary>How a drawn pixel gets its colour when it lies on several pixels of the texture.</summary>
public enum Enlarging : byte
{
    /// <summary>
    /// The pixel takes the colour of the texture's pixel at its middle. Unless the texture is enlarged by a whole number, some dots become larger than others.
    /// </summary>
    Sharp,
    /// <summary>The pixel takes a mixture of the texture's pixels that it lies on, each by its share, so that all dots are of one size.</summary>
    Even,
}

/// <summary>All drawing state of one batch. Texture 0 is plain white, for shapes.</summary>
public readonly record struct Material(
    int Texture,
    Blend Blend,
    Stencil Stencil = Stencil.Off,
    AlphaTest AlphaTest = AlphaTest.Off,
    bool ColorWrite = true,
    uint TintRgb = 0xFFFFFF,
    float TintRatio = 0,
    Enlarging Enlarging = Enlarging.Sharp);
