namespace data;

/// <summary>Something that residents gather and warehouses keep.</summary>
public sealed partial class MaterialData : BaseData
{
    public int GetDropImgId() => imgs[0];

    public int GetWarehouseImgId() => imgs[1];

    /// <summary>A material's type is the number of the parameter it fills.</summary>
    public int GetParamId() => type;
}
