/*
 * Numbers the lotteries; GachaPrize.GetTypeName turns each into its label.
 */
namespace game.gacha;

/// <summary>The lotteries.</summary>
public enum GachaType
{
    Job = 0,
    Equip = 1,
    MapChip = 2,
    Item = 3,
    Friend = 4,
}
