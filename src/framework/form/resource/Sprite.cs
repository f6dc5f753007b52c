using System.Diagnostics.CodeAnalysis;

namespace lumet.tarn.ui;

/// <summary>A view of one cell of a sprite animation's frame. Its values belong to the animation, whose next query overwrites them.</summary>
public readonly struct Sprite(int[]? value)
{
    private readonly int[]? value_ = value;

    public static implicit operator Sprite(int[]? value) => new(value);

    public static implicit operator int[]?(Sprite sprite) => sprite.value_;

    public int U => value_![Seb.SP_U];
    public int V => value_![Seb.SP_V];
    public int W => value_![Seb.SP_W];
    public int H => value_![Seb.SP_H];
    public int X => TransX;
    public int Y => TransY;
    public int TransX => value_![Seb.SP_TRANS_X];
    public int TransY => value_![Seb.SP_TRANS_Y];
    /// <summary>0 none, 1 alpha, 2 add, 3 subtract.</summary>
    public int Blend => value_![Seb.SP_BLEND];
    public int Color => value_![Seb.SP_COLOR];

    public bool IsEmpty => value_ == null;

    public int this[int n]
    {
        get => value_![n];
        set => value_![n] = value;
    }

    /// <summary>Whether both sprites are views of one and the same array: equal values aren't enough.</summary>
    public override bool Equals([NotNullWhen(true)] object? obj) =>
        obj is Sprite other ? ReferenceEquals(other.value_, value_) : ReferenceEquals(obj, value_);

    public override int GetHashCode() => value_ == null ? 0 : System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(value_);

    public static bool operator ==(Sprite a, Sprite b) => ReferenceEquals(a.value_, b.value_);

    public static bool operator !=(Sprite a, Sprite b) => !(a == b);

    public static bool operator true(Sprite sprite) => sprite.value_ != null;

    public static bool operator false(Sprite sprite) => sprite.value_ == null;

    // Offered, but not used by this game.

    public int FrameNo => value_![Seb.SP_FRAME_NO];

    /// <summary>The picture's number; negative for shapes.</summary>
    public int TexId => value_![Seb.SP_TEX_ID];
    public int ReverseU => value_![Seb.SP_REVERS_U];
    public int ReverseV => value_![Seb.SP_REVERS_V];
}
