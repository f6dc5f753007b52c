namespace lumet.tarn.attribute;

/// <summary>
/// The width in which a field is saved: 1, 2, 4 or 8 bytes. For an array it's the width of each element; the array's length,
/// which is saved first, has a width of its own. The attribute declares what the class's <c>Serialize</c> does; nothing reads it
/// while the game runs.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class BytesAttribute(int size, int arrayLengthBytes = 4) : Attribute
{
    public int size { get; set; } = size is 1 or 2 or 8 ? size : 4;

    public int arrayLengthBytes { get; set; } = arrayLengthBytes;
}
