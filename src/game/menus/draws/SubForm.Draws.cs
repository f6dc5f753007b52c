/*
 * Builds the lottery and slot house menus for callers elsewhere, which get a plain SubForm and
 * needn't name the class behind it.
 */
using game.gacha;

namespace form;

// How other classes open the lottery.
public abstract partial class SubForm
{
    public static SubForm CreateGacha(int gachaType, int count) => new Gacha(gachaType, count);

    public static SubForm CreateGachaCountSelect(int gachaType) => new GachaCountSelect(gachaType);

    /// <summary>
    /// The enum is cast here, while CreateGacha and CreateGachaCountSelect take the type as an int
    /// already.
    /// </summary>
    public static SubForm CreateGachaPrizeList(GachaType gachaType) => new GachaPrizeList((int)gachaType);

    public static SubForm CreateGachaResult() => new GachaResult();

    public static SubForm CreateGachaTypeSelect() => new GachaTypeSelect();

    public static SubForm CreateSlotHouse() => new SlotHouse();
}
