/*
 * Stores just the row number of a material and looks the rest up in Data.materialData, so dataId
 * must be a valid index before data is read.
 */
namespace ecs;

/// <summary>A material lying in the world.</summary>
[ComponentKind(ComponentType.Material)]
public sealed class MaterialComponent : IComponent
{
    [Bytes(2)] public int dataId;

    public MaterialData data => Data.materialData[dataId];

    public override void Serialize(OutputStream stream) => StreamUtil.WriteShort(stream, (short)dataId);

    public override void Deserialize(InputStream stream) => dataId = StreamUtil.ReadShort(stream);
}
