namespace painter.people;

/// <summary>A ramp, if need be taken some steps darker or lighter: navy is blue one step down.</summary>
readonly record struct Dye(Ramp Ramp, int Shift = 0)
{
    public static implicit operator Dye(Ramp ramp) => new(ramp);

    /// <summary>A part of the key of a <see cref="PixelMap"/>: the letters stand for the steps of the ramp from <paramref name="first"/> on.</summary>
    public string Key(string letters, int first)
    {
        var key = new System.Text.StringBuilder();
        for (int i = 0; i < letters.Length; i++) key.Append($"{letters[i]}:{Ramp.Name}{Math.Clamp(first + i + Shift, 1, 5)} ");
        return key.ToString();
    }
}

/// <summary>A small picture at its place on the figure: x and y count from the drawing point between the feet.</summary>
readonly record struct Piece(Canvas Art, int X, int Y)
{
    public Piece Move(int x, int y) => this with { X = X + x, Y = Y + y };
    public Piece Shade(int steps = -1) => this with { Art = Art.Copy().Map(c => c.Lit(steps)) };
}

/// <summary>
/// The colours of one person. Pixel maps name them by letters, so one drawing of a hat or an apron serves many jobs.
/// From dark to light: skin m S s g · hair D d h H j · cloth Q q r R P · second cloth V v b B · trim E e t T · boots F f l L.
/// The same for all: ink K k n N i I · white C c w W · gold U u y Y · steel Z z x X · cheek p.
/// </summary>
sealed record Look(Dye Hair, Dye Cloth, Dye Second, Dye Trim, Dye Boots, Dye Skin)
{
    public static readonly Dye Fair = Hue.Skin, Tan = new(Hue.Skin, Shift: -1), Brown = Hue.Earth;

    const string Common = "K:ink0 k:ink1 n:ink2 N:ink3 i:ink4 I:ink5 C:cloud2 c:cloud3 w:cloud4 W:cloud5 "
        + "U:yellow1 u:yellow2 y:yellow3 Y:yellow4 Z:stone1 z:stone2 x:stone3 X:stone4 p:pink4 ";

    public Piece At(int x, int y, string rows) => new(PixelMap.Read(key ??= Common + Skin.Key("mSsg", 2) + Hair.Key("DdhHj", 1)
        + Cloth.Key("QqrRP", 1) + Second.Key("VvbB", 1) + Trim.Key("EetT", 1) + Boots.Key("FflL", 1), rows), x, y);
    string? key;
}
