/*
 * Lists the kinds of draws as rows of a scroll list, and opens the choice of how many draws to
 * make for the row that is selected. The possible prizes are fetched and sorted once, on opening,
 * and the row callback then reads them in each frame. A row's index is shared by GACHA_TYPES,
 * prizeTabs_ and, for the first four rows, prizePreviews_, so these must keep the same order.
 */
using game.gacha;
using system.form;

namespace form;

/// <summary>
/// The kinds of draws, each with its best prizes. prizeTabs_ has the possible prizes of each kind, the best first.
/// </summary>
[Menu(SubForm.TYPE_GACHA_TYPE_SELECT, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class GachaTypeSelect : GachaMenu
{
    public const int GACHA_TYPE_SELECT_BOX_HEIGHT = 60;

    /// <summary>
    /// This is compared with a row index, so the enum value of Friend has to equal its position in
    /// GACHA_TYPES.
    /// </summary>
    private const int FriendPreview = (int)GachaType.Friend;

    public static readonly GachaType[] GACHA_TYPES = [GachaType.Job, GachaType.Equip, GachaType.MapChip, GachaType.Item, GachaType.Friend];

    /// <summary>
    /// For jobs, gear, buildings and items: how many are shown, where the first stands, and the step to the next. The balloon of the best rank is beside
    /// them.
    /// </summary>
    private static readonly (int Count, int X, int Y, int Step)[] prizePreviews_ = [(4, 54, 39, 24), (3, 58, 24, 33), (2, 66, 33, 48), (3, 57, 22, 33)];
    /// <summary>
    /// Distances from the left edge of the row, one for each entry of prizePreviews_, whose Y is
    /// used with them.
    /// </summary>
    private static readonly int[] friendPreviews_ = [62, 97, 132, 167];

    private NewsBanner? newsBanner_;
    private GachaPrize[][] prizeTabs_ = [];

    protected override void OnInit()
    {
        newsBanner_ = NewsBanner.Create(70);
        // The sort is stable and puts the best rank first, so the first prizes of an array, or the
        // first one of some data type, are the best to show.
        prizeTabs_ = Array.ConvertAll(GACHA_TYPES, type => GetPrizesOf(type).OrderByDescending(prize => prize.Rank).ToArray());
        int height = GetMaxListHeight();
        ShowList(DrawGachaTypeSelectListBoxRender, GACHA_TYPES.Length, GACHA_TYPE_SELECT_BOX_WIDTH, GACHA_TYPE_SELECT_BOX_HEIGHT, area: height, lineSpace: 5)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
    }

    protected override void OnUpdate()
    {
        // The list may change select_, so it is updated before the select key is read; the key
        // then opens the row that is marked now.
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Push(CreateGachaCountSelect((int)GACHA_TYPES[select_]));
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
        else newsBanner_?.Update();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        g.DrawString2(LT("貿易センター") + "  " + LT("所持 <0>", "<pic=money> " + apdat_.GetCoin()), winW_ / 2, 59, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawScrollList(g, 19, 81);
        DrawAssistPopup(g, loopCounter_, LT("レアなものをゲットしましょう"));
        newsBanner_?.Draw(g, NewsBanner.Anchor.CenterTop);
    }

    private void DrawGachaTypeSelectListBoxRender(Graphics g, int index, int x, int y)
    {
        GachaType type = GACHA_TYPES[index];
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.LotteryRow, frame: -1);
        g.PushRenderMode(Graphics.OP_REPL, 160, 255);
        g.ClipRect(x + 1, y + 1, GACHA_TYPE_SELECT_BOX_WIDTH - 2, GACHA_TYPE_SELECT_BOX_HEIGHT - 2);
        if (index == FriendPreview) DrawFriendPreview(g, prizeTabs_[index], x, y);
        else DrawPrizeRow(g, prizeTabs_[index], prizePreviews_[index], x, y);
        // Only the prize pictures are clipped to the inside of the row. The prices, the text and
        // the balloon come after this, so they lie on top of the pictures.
        g.PopClip();
        g.PopRenderMode();
        DrawGachaPriceBox(g, x + 3, y + 3, (int)type, GachaSystem.DataTypeToGachaCurrency((int)type));
        if (type != GachaType.Friend)
        {
            // The second box appears only while the player has tickets for this kind. Friend draws
            // have a label in that place.
            if (apdat_.GetGachaTicketsNum((int)type) > 0) DrawGachaPriceBox(g, x + 3, y + 33, (int)type, AppData.CURRENCY_TICKET);
        }
        else
        {
            g.SetColor(Lib.WHITE);
            g.PushFont(SmallFont);
            g.DrawStringBold(LT("Yours"), x + 19, y + 34, Lib.BLACK, Centre);
            g.PopFont();
        }
        g.PushFont(10);
        g.SetColor(AppData.ColorBrown);
        g.DrawText(GachaSystem.GetGachaExplainText((int)type), x + 36, y + 51, 161, RightMiddle);
        g.PopFont();
        if (HasRankS(type, prizeTabs_[index])) DrawGachaRankSFukidashi(g, x + 137, y);
    }

    private void DrawPrizeRow(Graphics g, GachaPrize[] prizes, (int Count, int X, int Y, int Step) preview, int x, int y)
    {
        // Fewer prizes than places leave the rest empty. For jobs, four prizes stand 54, 78, 102
        // and 126 dots from the left edge of the row.
        for (int i = 0; i < Math.Min(preview.Count, prizes.Length); i++)
            DrawGachaTypeSelectPrize(g, prizes[i], x + preview.X + preview.Step * i, y + preview.Y, i);
    }

    /// <summary>The best prize of each kind, side by side.</summary>
    private void DrawFriendPreview(Graphics g, GachaPrize[] prizes, int x, int y)
    {
        for (int i = 0; i < prizePreviews_.Length; i++)
        {
            // The first data type in the table for each of the first four kinds is searched for. A
            // type without a prize gives -1, and its place stays empty.
            int dataType = GachaSystem.GachaTypePrizeTable[GACHA_TYPES[i]][0], best = Array.FindIndex(prizes, prize => prize.DataType == dataType);
            if (best != -1) DrawGachaTypeSelectPrize(g, prizes[best], x + friendPreviews_[i], y + prizePreviews_[i].Y, i);
        }
    }

    // What a draw costs

    /// <summary>Shows the price of a draw in glints, or how many tickets the player has. Each ticket pays for one draw.</summary>
    public void DrawGachaPriceBox(Graphics g, int x, int y, int gachaType, int currency)
    {
        bool isCoin = currency == AppData.CURRENCY_COIN;
        // A currency other than coins is shown as a number of tickets.
        string text = isCoin ? GachaSystem.GetCoinCost(gachaType, 1).ToString() : LT("x<0>", apdat_.GetGachaTicketsNum(gachaType));
        int width = g.StringWidth(text);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.PriceBox);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(text, x + (isCoin ? 31 : 33), y + 12, Lib.BLACK, RightMiddle);
        // The text ends at a fixed place and grows to the left, so the icon moves left by the
        // width of the text. A text 20 dots wide puts the coin at x.
        if (isCoin) apdat_.resCom.DrawSeb(g, x - width + 20, y + 7, ResCom.CoinSmall, loopCounter_);
        else apdat_.resCom.DrawSebEx(g, x - width + 31, y + 12, ResCom.MaterialIcons, FirstTicket + gachaType, anchor: RightMiddle);
    }
}
