/*
 * Turns a conquest state into Japanese text, with the state's number as the index.
 */
namespace model.conquest;

public static class DungeonConquestStateExtension
{
    /// <summary>
    /// The order must match the numbers of DungeonConquest.State.
    /// </summary>
    private static readonly string[] names_ =
    [
        "何もしていない", "メンバー集合待ち", "進行中", "敵出現中", "戦闘中", "メンバーの攻撃中", "敵の攻撃中", "メンバーがやられた", "敵がやられた",
        "メンバー交代中", "宝箱取得中", "敗北", "勝利", "討伐完了中", "切り替え中",
    ];

    /// <summary>
    /// As uint a negative number becomes huge, so one comparison covers both ends: -1 and 15 give
    /// "---".
    /// </summary>
    public static string ToString2(this DungeonConquest.State state) => (uint)state < (uint)names_.Length ? names_[(int)state] : "---";
}
