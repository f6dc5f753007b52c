namespace game.gacha;

/// <summary>What a lottery gives: a row of a table, with the rank of the draw.</summary>
public struct GachaPrize(int dataType, int dataId, int rank)
{
    public const int RANK_F = 0;
    public const int RANK_E = 1;
    public const int RANK_D = 2;
    public const int RANK_C = 3;
    public const int RANK_B = 4;
    public const int RANK_A = 5;
    public const int RANK_S = 6;
    public const int RANK_END = 7;

    public static readonly string[] RANK_ALPHABETS = ["F", "E", "D", "C", "B", "A", "S"];

    /// <summary>A number of <see cref="DataTypes"/>.</summary>
    public int DataType = dataType;
    public int DataId = dataId;
    public int Rank = rank;

    public readonly T? GetData<T>() where T : BaseData =>
        Data.GetData(DataType) is { } table && (uint)DataId < (uint)table.Length ? (T?)table[DataId] : null;

    public readonly string GetName() => (DataTypes)DataType switch
    {
        DataTypes.Job or DataTypes.Equip or DataTypes.MapChip or DataTypes.Item => (GetData<BaseData>() as IName)?.name ?? "",
        _ => "",
    };

    /// <summary>What the prize is good for; empty for equipment, which shows its use when somebody puts it on.</summary>
    public readonly string GetExplain() => GetData<BaseData>() switch
    {
        JobData job => job.explain,
        MapChipData chip => chip.GetExplain(),
        ItemData item => item.explain,
        _ => "",
    };

    public static string GetTypeName(GachaType type) => type switch
    {
        GachaType.Job => Language.LT("職業", ""),
        GachaType.Equip => Language.LT("装備", ""),
        GachaType.MapChip => Language.LT("施設", ""),
        GachaType.Item => Language.LT("アイテム", ""),
        GachaType.Friend => system.GameNetwork.IsServerNamed ? Language.LT("フレンドガチャ", "") : Language.LT("Fifth pot"),
        _ => "",
    };
}
