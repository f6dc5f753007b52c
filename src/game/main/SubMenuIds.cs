/*
 * Gives each menu entry a number, which is also the index of its caption in Names, so a new entry
 * needs its constant and its caption at the same place.
 */
namespace main;

/// <summary>The entries of the menus that open from the map.</summary>
public static class SubMenuIds
{
    public const int LandMove = 0;
    public const int LandResidentSwap = 1;
    public const int LandDestroy = 2;
    public const int ResidentList = 3;
    public const int GrobalItem = 4;
    public const int ItemBox = 5;
    public const int Equipment = 6;
    public const int Skill = 7;
    public const int AddEntrance = 8;
    public const int BuildingList = 9;

    public static readonly string[] Names =
    [
        "土地の移動", "住民入替え", "土地の撤去", "住民リスト", "全体用ｱｲﾃﾑ", "アイテム", "装備", "技", "玄関を増やす", "建築物一覧",
    ];

    /// <summary>
    /// Holds numbers, not positions: entry 8 follows entry 2 here, and each of the ten entries
    /// stands in just one of the two lists.
    /// </summary>
    public static readonly int[] LandInfoMenuList = [LandMove, LandResidentSwap, LandDestroy, AddEntrance];
    public static readonly int[] ListMenuList = [ResidentList, GrobalItem, ItemBox, Equipment, Skill, BuildingList];
}
