namespace lumet.tarn.attribute;

/// <summary>
/// The width in which a field is saved: 1, 2, 4 or 8 bytes, for an array per element after a length of its own width.
/// It declares what the class's <c>Serialize</c> does; nothing reads it while the game runs.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class BytesAttribute(int size, int arrayLengthBytes = 4) : Attribute
{
    public int size { get; set; } = size is 1 or 2 or 8 ? size : 4;

    public int arrayLengthBytes { get; set; } = arrayLengthBytes;
}
