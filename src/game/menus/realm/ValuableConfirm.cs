/*
 * Offers one treasure for sale with two ways to pay, and closes itself once either succeeds.
 * OnInit builds a small scroll list with one cell per entry of the treasure's buyTerm, and OnDraw
 * shows the treasure, that list and two buttons. The buttons are touch areas that stand for the
 * keys USER1 and USER2; OnUpdate reads those keys and asks the player once more before anything is
 * paid. Both answers lead to Take, which buys the treasure and leaves the menu.
 */
namespace form;

/// <summary>Asks whether to buy a rare treasure, for the things that it costs or for glints.</summary>
[Menu(SubForm.TYPE_VALUABLE_CONFIRM, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class ValuableConfirm(int valuableId) : SubForm
{
    private static readonly int border_ = Graphics.GetColorOfRGB(184, 137, 83), inner_ = Graphics.GetColorOfRGB(208, 169, 107),
        fill_ = Graphics.GetColorOfRGB(255, 251, 226),
        veil_ = Lib.GetColorOfRGB(32, 32, 32, 50), termBorder_ = Graphics.GetColorOfRGB(255, 226, 176),
        termFill_ = Graphics.GetColorOfRGB(255, 248, 195), unmetText_ = Lib.GetColorOfRGB(160, 160, 160, 160);

    private readonly int valuableId_ = valuableId;

    private ValuableData Valuable => Data.valuableData[valuableId_];

    /// <summary>
    /// A treasure without a buyTerm gives an empty array, so the list has no cells and callers need
    /// no null check.
    /// </summary>
    private int[][] BuyTerm => Valuable.buyTerm ?? [];

    private bool CanPayTerm => apdat_.CheckTerm(Valuable.buyTerm, allowNoTerm: true);

    /// <summary>
    /// The focus frame begins at the button that pays with the things the treasure costs. If the player lacks some of them, it begins at the button for glints.
    /// </summary>
    public override long FirstTouch => TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | (CanPayTerm ? KEY_BIT_USER1 : KEY_BIT_USER2));

    public override bool IsAsking => true;

    protected override void OnInit()
    {
        // The area is as high as one cell, so two things stand side by side and further ones have
        // to be scrolled to.
        ShowList(ValuableConfirm_DrawScrollListElement, BuyTerm.Length, width: 111, height: 20, area: 20, lines: 1, columns: 2);
    }

    protected override void OnUpdate()
    {
        scrollList_!.Update(true);
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1))
        {
            // The left button is drawn and can be touched even when the things are lacking; only
            // its label turns grey. This check is what stops the purchase then.
            if (!CanPayTerm) return;
            // For item terms, term[1] is the item's id and term[2] the amount, so two of them read
            // like "Wood x 3, Stone x 5". Terms of another kind aren't named here, though
            // ConsumeScript gets them all.
            string price = string.Join(", ", BuyTerm.Where(ValuableList.IsItemTerm).Select(term => $"{Data.itemData[term[1]].name} x {term[2]}"));
            AskToSwap(price, Valuable.name, () =>
            {
                apdat_.ConsumeScript(BuyTerm);
                Take();
            });
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) AskToBuy(Valuable.name, Valuable.GetCoinPrice(), Take);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>
    /// Runs only as the callback of a confirmed question. The payment with things is taken before
    /// this call, within the same callback.
    /// </summary>
    private void Take()
    {
        Valuable.Buy();
        Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        ValuableData row = Valuable;
        DrawWindow(g, "");
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("秘宝の購入"), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        DrawEventImage(g, ResEvent.Images.StripNormalPicture, 2, 45, 0, 0, 232, 118);
        // The veil lies over the picture but under the treasure and the two guides, which are
        // drawn later and so keep their full colours.
        Lib.FillAlpha(g, veil_, 2, 45, 232, 118);
        Lib.FillBox3(g, 3, 120, 230, 70, border_, inner_, fill_);
        g.PushFont(12);
        g.DrawString2(row.name, 118, 29, Graphics.ANCHOR_CENTER, Lib.BLACK);
        TextLayout.Draw(g, row.explain, 5, 130, 226, 32, Lib.BLACK, 4, anchor: Graphics.ANCHOR_CENTER);
        DrawScrollList(g, 8, 167);
        DrawValuable(g, 98, 62, row, TopLeft);
        if (apdat_.resCom2.GetImage(ResCom2.Images.GuideTownsman) is { } left) g.DrawImage(left, 34, 90, 0, 0, 30, 30);
        if (apdat_.resCom2.GetImage(ResCom2.Images.GuideAssistant) is { } right)
        {
            g.SetFlipMode(Graphics.FLIP_HORIZONTAL);
            g.DrawImage(right, 173, 90, 0, 0, 30, 30);
            // The flip mode stays set on the Graphics, so without this the buttons and texts that
            // follow would be mirrored.
            g.SetFlipMode(Graphics.FLIP_NONE);
        }
        DrawBuyButton(g, 14, KEY_BIT_USER1);
        DrawBuyButton(g, 124, KEY_BIT_USER2);
        g.DrawString2(LT("購入する"), 63, 196, Graphics.ANCHOR_CENTER, CanPayTerm ? Lib.BLACK : unmetText_);
        g.DrawString2("<pic=money>" + row.GetCoinPrice(), 173, 196, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopFont();
    }

    /// <summary>
    /// The touch value is VALUE_KEY combined with the key's bit, the same form that FirstTouch
    /// builds, so the focus frame can find its button.
    /// </summary>
    private void DrawBuyButton(Graphics g, int x, int key) =>
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, x, 190, ResCom.ButtonStandard, 0, GameView.VALUE_KEY | key, TopLeft);

    private void ValuableConfirm_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        int[] term = BuyTerm[index];
        g.PushOrigin(x, y, concat: true);
        Lib.FillBox2(g, 0, 0, 111, 20, termBorder_, termFill_);
        if (ValuableList.IsItemTerm(term))
        {
            ItemData item = Data.itemData[term[1]];
            DrawItemIcon(g, 3, 2, item, TopLeft, 50);
            if (apdat_.resCom.GetImage(ResCom.Images.Separator) is { } slash) g.DrawImage(slash, 59, 4, 0, 10, 7, 11);
            // Left of the slash stands what the player has, right of it what is needed. The left
            // number turns red if the stock doesn't suffice.
            apdat_.resCom.DrawNum(g, apdat_.GetItemStock(null, item), 49, 4,
                apdat_.CheckItem(null, item, term[2]) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed, Graphics.ANCHOR_RIGHT);
            apdat_.resCom.DrawNum(g, term[2], 104, 4, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
        }
        g.PopOrigin();
    }
}
