/*
 * Shows the prizes from trophies in a box as high as their number requires. The first prize gets a
 * larger box of its own, drawn by OnDraw, and the scroll list below draws the others; both go
 * through DrawTrophyPrizeBox. The prizes are handed over ready merged and sorted, and the form
 * only displays them.
 */
using lumet.tarn.graphics;

namespace form;

/// <summary>What trophies have brought, glints first.</summary>
[Menu(SubForm.TYPE_TROPY_BONUS, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class TrophyBonus(TrophyBonus.TrophyPrize[] trophyPrizes) : SubForm
{
    private static readonly int boxBorder_ = Graphics.GetColorOfRGB(253, 213, 40), boxFill_ = Graphics.GetColorOfRGB(181, 45, 0),
        prizeBorder_ = Graphics.GetColorOfRGB(238, 170, 15),
        prizeTop_ = Graphics.GetColorOfRGB(179, 105, 0), prizeBottom_ = Graphics.GetColorOfRGB(226, 150, 35),
        prizeNameBorder_ = Graphics.GetColorOfRGB(165, 129, 53);

    /// <summary>The middle of the prizes' pictures, and of the names below them.</summary>
    private const int PrizeX = 34;

    private readonly TrophyPrize[] trophyPrizes_ = trophyPrizes;

    /// <param name="ItemDataId">−1 for glints.</param>
    public readonly record struct TrophyPrize(TrophyPrizeType Type, int ItemDataId, int Num);

    internal IReadOnlyList<TrophyPrize> TrophyPrizes => trophyPrizes_;

    /// <summary>The player only reads the list: nothing in it can be chosen.</summary>
    public override bool ShowsChoice(int id) => false;

    protected override void OnInit()
    {
        int count = trophyPrizes_.Length, height = GetGameHeight() - 125;
        // Counts the first prize too, though its row stays empty, so that a row's index is also
        // its place in trophyPrizes_.
        ShowList(TrophyBonus_DrawScrollListElement, count, width: 176, height: 35, area: height, lineSpace: 1);
        // Asks for a save as soon as the box opens, without waiting for the player to close it.
        apdat_.ReserveAutoSave();
    }

    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(GiftSe);
        // The result isn't used: the list scrolls, but no row is selected.
        scrollList_!.Update(true);
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU) || canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        // Each prize takes 36 dots, a row of 35 and a space of 1, and 24 cover the caption, the
        // first box's extra height and the margin. Three prizes make 132: the first box ends at
        // 58, the rows at 94 and 130, and 2 dots remain below.
        int height = 36 * trophyPrizes_.Length + 24;
        apdat_.SetOffsetPosCenter(g, 180, height);
        Lib.FillBox2(g, 0, 0, 180, height, boxBorder_, boxFill_);
        g.PushFont(10);
        g.DrawString2(LT("副賞を受け取った"), 90, 3, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopFont();
        if (trophyPrizes_.Length > 0) DrawTrophyPrizeBox(g, 2, 16, 176, 42, trophyPrizes_[0]);
        // Starts where the first box ends. Row 0 draws nothing and the others move up by 35, so
        // row 1 comes to 58 + 36 − 35 = 59, one dot below that box.
        DrawScrollList(g, 2, 58);
        AddScreenTouch(g);
    }

    private void TrophyBonus_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        scrollList_!.addTouchEnabled = false;
        // The first prize has a larger box above the list.
        if (index > 0) DrawTrophyPrizeBox(g, x, y - 35, 176, 35, trophyPrizes_[index]);
    }

    public void DrawTrophyPrizeBox(Graphics g, int x, int y, int w, int h, TrophyPrize prize)
    {
        g.DrawRect2(x, y, w, h, prizeBorder_);
        Shape.FillGradationRectV(g, x + 1, y + 1, w - 2, h - 2, prizeTop_, prizeBottom_, 2);
        // Only an item prize may look into Data.itemData, as glints carry the id −1.
        if (prize.Type == TrophyPrizeType.Item)
        {
            DrawItemIcon(g, x + PrizeX, y + h / 2 + 1, Data.itemData[prize.ItemDataId], Centre);
            g.PushFont(6);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(Data.itemData[prize.ItemDataId].name, x + PrizeX, y + h - 2, prizeNameBorder_, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
            g.PopFont();
        }
        else apdat_.resCom.DrawSebEx(g, x + PrizeX, y + h / 2 + 1, ResCom.CoinLarge, frame: -1, anchor: Centre);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("<0>個", prize.Num) + " " + LT("入手!"), x + 172, y + h / 2, Lib.BLACK, RightMiddle);
    }
}
