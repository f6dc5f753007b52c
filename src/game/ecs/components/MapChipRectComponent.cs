/*
 * Stores a rectangle of cells as four numbers, saved as shorts in the order position, then size.
 * ToRect hands the same numbers to code that works with a Rect.
 */
namespace ecs;

/// <summary>The cells of a chip that covers more than one.</summary>
[ComponentKind(ComponentType.MapChipRect)]
public sealed class MapChipRectComponent : IComponent
{
    [Bytes(2)] public int xi;
    [Bytes(2)] public int yi;
    [Bytes(2)] public int width;
    [Bytes(2)] public int height;

    /// <summary>
    /// Builds a new Rect at each call, so changing the result doesn't move or resize the
    /// component's own rectangle.
    /// </summary>
    public Rect ToRect() => new(xi, yi, width, height);

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, (short)xi);
        StreamUtil.WriteShort(stream, (short)yi);
        StreamUtil.WriteShort(stream, (short)width);
        StreamUtil.WriteShort(stream, (short)height);
    }

    public override void Deserialize(InputStream stream)
    {
        xi = StreamUtil.ReadShort(stream);
        yi = StreamUtil.ReadShort(stream);
        width = StreamUtil.ReadShort(stream);
        height = StreamUtil.ReadShort(stream);
    }
}
