/*
 * Describes a building site: which building, which way it faces, the cells it covers, the ground
 * that was there before, how far the work has come and who does it. The building is named by a row
 * id, and its data is looked up when needed. The site's first chip is remembered by its cell and
 * not by a reference, and IsParent compares an entity with that cell. Serialize and Deserialize
 * list the same fields in the same order and widths, and must be changed together.
 */
namespace ecs;

/// <summary>A building under construction.</summary>
[ComponentKind(ComponentType.Construction)]
public sealed class ConstructionComponent : IComponent
{
    /// <summary>What is being built.</summary>
    [Bytes(2)] public int mapChipDataId;
    [Bytes(1)] public int dir;
    /// <summary>The cells that the building covers.</summary>
    public List<Vector2D<int>>? range;
    /// <summary>The ids of the map chips that were the ground of the building's cells before.</summary>
    public List<int>? oldMapChipDataIds;
    /// <summary>
    /// This and the end frame are saved as full ints, unlike sebFrame, which has to fit in a short.
    /// </summary>
    public int passingFrame;
    public int endFrame;
    [Bytes(2)] public int sebId;
    [Bytes(1)] public int sebRes;
    [Bytes(2)] public int sebFrame;
    [Bytes(1)] public int sebLayer;
    /// <summary>Takes the place of <see cref="MapChipData.unitWidth"/>; -1 for the building's own.</summary>
    [Bytes(1)] public int overrideUnitWidth;
    [Bytes(1)] public int overrideUnitHeight;
    /// <summary>The id of who builds it; -1 for nobody.</summary>
    public long workerId;
    /// <summary>The cell of the building's first chip.</summary>
    [Bytes(2)] public int parentXi;
    [Bytes(2)] public int parentYi;

    public MapChipData data => Data.mapChipData[mapChipDataId];

    /// <summary>
    /// Only the coordinates are compared, so whatever lies on the first chip's cell matches. An
    /// entity without a cell doesn't.
    /// </summary>
    public bool IsParent(Entity e) => e.cell is { } cell && cell.xi == parentXi && cell.yi == parentYi;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, (short)mapChipDataId);
        StreamUtil.WriteByte(stream, (sbyte)dir);
        StreamUtil2.WriteList(stream, range);
        StreamUtil2.WriteIntList(stream, oldMapChipDataIds);
        StreamUtil.WriteInt(stream, passingFrame);
        StreamUtil.WriteInt(stream, endFrame);
        StreamUtil.WriteShort(stream, (short)sebId);
        StreamUtil.WriteByte(stream, (sbyte)sebRes);
        StreamUtil.WriteShort(stream, (short)sebFrame);
        StreamUtil.WriteByte(stream, (sbyte)sebLayer);
        // A signed byte keeps the -1 that stands for the building's own width; widths above 127
        // wouldn't survive the save.
        StreamUtil.WriteByte(stream, (sbyte)overrideUnitWidth);
        StreamUtil.WriteByte(stream, (sbyte)overrideUnitHeight);
        StreamUtil.WriteLong(stream, workerId);
        StreamUtil.WriteShort(stream, (short)parentXi);
        StreamUtil.WriteShort(stream, (short)parentYi);
    }

    public override void Deserialize(InputStream stream)
    {
        // The stream holds no field names, so a read that is out of place or of another width
        // shifts everything after it.
        mapChipDataId = StreamUtil.ReadShort(stream);
        dir = StreamUtil.ReadByte(stream);
        range = StreamUtil2.ReadList<Vector2D<int>>(stream);
        oldMapChipDataIds = StreamUtil2.ReadIntList(stream);
        passingFrame = StreamUtil.ReadInt(stream);
        endFrame = StreamUtil.ReadInt(stream);
        sebId = StreamUtil.ReadShort(stream);
        sebRes = StreamUtil.ReadByte(stream);
        sebFrame = StreamUtil.ReadShort(stream);
        sebLayer = StreamUtil.ReadByte(stream);
        overrideUnitWidth = StreamUtil.ReadByte(stream);
        overrideUnitHeight = StreamUtil.ReadByte(stream);
        workerId = StreamUtil.ReadLong(stream);
        parentXi = StreamUtil.ReadShort(stream);
        parentYi = StreamUtil.ReadShort(stream);
    }
}
