using System.Numerics;

namespace lumet.tarn.type;

/// <summary>An ARGB colour.</summary>
public struct Color : ISerializable, IEquatable<Color>
{
    private int color_;

    public Color(int argb) => color_ = argb;
    public Color(int r, int g, int b) : this(r, g, b, 255)
    {
    }

    /// <summary>Channels below 0 become 0, those above 255 become 255.</summary>
    public Color(int r, int g, int b, int a) => Set(r, g, b, a);
    public Color(Vector4 colour) => color_ = Graphics.ColorToArgb(colour);

    public void Set(int r, int g, int b, int a) =>
        color_ = Math.Clamp(a, 0, 255) << 24 | Math.Clamp(r, 0, 255) << 16 | Math.Clamp(g, 0, 255) << 8 | Math.Clamp(b, 0, 255);

    // Setting a channel takes the low 8 bits.
    public int A { readonly get => Get(24); set => Put(24, value); }
    public int R { readonly get => Get(16); set => Put(16, value); }
    public int G { readonly get => Get(8); set => Put(8, value); }
    public int B { readonly get => Get(0); set => Put(0, value); }
    private readonly int Get(int shift) => color_ >> shift & 255;
    private void Put(int shift, int value) => color_ = color_ & ~(255 << shift) | (value & 255) << shift;

    public readonly int GetArgb() => color_;
    public readonly Vector4 GetColor() => Graphics.ArgbToColor(color_);

    public static implicit operator Color(int argb) => new(argb);
    public static implicit operator Color(uint argb) => new((int)argb);
    public static implicit operator Color(Vector4 colour) => new(colour);
    public static implicit operator int(Color colour) => colour.color_;
    public static implicit operator Vector4(Color colour) => colour.GetColor();

    public readonly bool Equals(Color other) => color_ == other.color_;
    public override readonly bool Equals(object? obj) => obj is Color other && Equals(other);
    public override readonly int GetHashCode() => color_;
    public override readonly string ToString() => $"ARGB({A},{R},{G},{B})";

    public readonly void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, color_);
    public void Deserialize(InputStream stream) => color_ = StreamUtil.ReadInt(stream);

    public void Set(int r, int g, int b) => Set(r, g, b, 255);
}
