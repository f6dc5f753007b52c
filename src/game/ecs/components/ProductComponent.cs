namespace ecs;

/// <summary>Goods in the world: on a shelf, in a warehouse, on the ground or in somebody's hands. They can be a row of any data table.</summary>
[ComponentKind(ComponentType.Product)]
public sealed class ProductComponent : IComponent
{
    /// <summary>The table, a number of <see cref="DataTypes"/>.</summary>
    [Bytes(1)] public int dataType;
    [Bytes(2)] public int dataId;

    public BaseData? data => Data.GetData(dataType) is { } rows && (uint)dataId < (uint)rows.Length ? rows[dataId] : null;

    public string name => data is IName named ? named.name : "";

    public EquipData? equipData => dataType == (int)DataTypes.Equip ? Data.equipData[dataId] : null;

    public ItemData? itemData => dataType == (int)DataTypes.Item ? Data.itemData[dataId] : null;

    public int GetPrice(SellTarget target) => data is IPrice priced ? priced.GetPrice(target) : 0;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, (sbyte)dataType);
        StreamUtil.WriteShort(stream, (short)dataId);
    }

    public override void Deserialize(InputStream stream)
    {
        dataType = StreamUtil.ReadByte(stream);
        dataId = StreamUtil.ReadShort(stream);
    }
}
