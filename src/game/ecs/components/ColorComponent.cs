/*
 * Holds a tint as four separate channels and packs them into one int for the save, through the
 * extra hooks because the fields themselves are marked as not serialized.
 */
namespace ecs;

/// <summary>A tint; each channel runs from 0 to 255. All four are saved in one int.</summary>
[ComponentKind(ComponentType.Color)]
public sealed class ColorComponent : IComponent
{
    [NotSerialized] public int r;
    [NotSerialized] public int g;
    [NotSerialized] public int b;
    [NotSerialized] public int a;

    public void Set(int r, int g, int b, int a)
    {
        this.r = r;
        this.g = g;
        this.b = b;
        this.a = a;
    }

    /// <summary>
    /// Red 255, green 128, blue 0 and alpha 255 give 0xFFFF8000. A channel above 255 would spill
    /// into its neighbour's bits.
    /// </summary>
    public override void SerializeExtra(OutputStream stream) => StreamUtil.WriteInt(stream, a << 24 | r << 16 | g << 8 | b);

    public override void DeserializeExtra(InputStream stream)
    {
        int argb = StreamUtil.ReadInt(stream);
        // The unsigned shift matters for alpha: from 128 up it sets the sign bit, and a plain
        // shift would turn 255 into -1.
        Set(argb >> 16 & 0xFF, argb >> 8 & 0xFF, argb & 0xFF, argb >>> 24);
    }
}
