/*
 * Keeps the kind of draw and a prize array for the lottery screens, with shared helpers that fetch
 * possible prizes, test for the best rank and draw prizes and the balloon.
 */
using game.gacha;

namespace form;

/// <summary>What the screens of the lottery share.</summary>
public abstract partial class GachaMenu(int kind = 0) : SubForm
{
    public const int GACHA_TYPE_SELECT_BOX_WIDTH = 200;

    protected readonly int kind_ = kind;
    protected GachaPrize[] prizes_ = [];

    private const int BlinkFrames = 40;

    protected static GachaPrize[] GetPrizesOf(GachaType type) => GachaSystem.GetPossiblePrizeList((int)type, isFriendGacha: false);

    /// <summary>
    /// Friend draws answer false even when their prizes include the best rank.
    /// </summary>
    protected static bool HasRankS(GachaType type, GachaPrize[] prizes) => type != GachaType.Friend && prizes.Any(prize => prize.Rank == GachaPrize.RANK_S);

    protected void DrawGachaTypeSelectPrize(Graphics g, GachaPrize prize, int x, int y, int index) =>
        DrawPrize(g, prize, x, y, index % 2, 0, Direction.DOWN, 0, equipY: 0, chipY: 0, itemY: 0, scale: prize.DataType == (int)DataTypes.Equip ? 150 : 100);

    /// <summary>A balloon that bobs and blinks where the very best can be won.</summary>
    public void DrawGachaRankSFukidashi(Graphics g, int x, int y)
    {
        // Shown while loopCounter_ is 0 to 39, hidden from 40 to 79, and so on.
        if (loopCounter_ / BlinkFrames % 2 != 0) return;
        y += loopCounter_ / 10 % 2;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.BurstBalloon);
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawTextBold(LT("S級出現中"), x + 9, y + 19, 46, Lib.BLACK, Centre);
        g.PopFont();
    }

    /// <summary>
    /// Added to the kind, this gives the frame of its ticket icon: kind 2 uses frame 11.
    /// </summary>
    protected const int FirstTicket = 9;
}
