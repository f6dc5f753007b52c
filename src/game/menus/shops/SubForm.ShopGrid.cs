namespace form;

// Shops show their goods in rows of four cells, of more in a wide window, with headings between kinds. A cell holds the id of its goods, or EmptyCell
// or HeadingCell.
public abstract partial class SubForm
{
    public const int COIN_SHOP_BUTTON_WIDTH = 54;
    public const int COIN_SHOP_BUTTON_HEIGHT = 62;
    public const int TOWN_SHOP_BUTTON_WIDTH = 54;
    public const int TOWN_SHOP_BUTTON_HEIGHT = 62;

    protected const int EmptyCell = -1, HeadingCell = -2, GridColumns = 4, GridSpace = 1, PriceScale = 25;
    /// <summary>In a cell: the picture, the name below it, then the price.</summary>
    protected const int NameBottom = 49, PriceTop = 50;

    protected static readonly int depositBorder_ = Graphics.GetColorOfRGB(255, 241, 226), depositFill_ = Graphics.GetColorOfRGB(191, 161, 130);

    /// <summary>Puts a heading before every group of goods.</summary>
    /// <param name="startsGroup">Whether the second of two goods is of another kind than the first.</param>
    protected static int[] LayOutGoods(IReadOnlyList<int> ids, Func<int, int, bool> startsGroup, int columns = GridColumns)
    {
        var cells = new List<int>();
        for (int i = 0; i < ids.Count; i++)
        {
            if (i == 0 || startsGroup(ids[i - 1], ids[i]))
            {
                while (cells.Count % columns != 0) cells.Add(EmptyCell);
                cells.Add(HeadingCell);
                cells.AddRange(Enumerable.Repeat(EmptyCell, columns - 1));
            }
            cells.Add(ids[i]);
        }
        return [.. cells];
    }

    protected ScrollList CreateGoodsGrid(int count, int height, int lines, int space = GridSpace, int cellHeight = COIN_SHOP_BUTTON_HEIGHT) =>
        new ScrollList(GridColumns, lines, count, count, cellHeight, space, GameView.VALUE_SELECT2, 2, drawsScrollBar: true)
            .SetElementSize(COIN_SHOP_BUTTON_WIDTH, cellHeight).MarkFirst()
            .SetListAreaHeightMax(height);

    /// <summary>The goods under a heading are of one kind: the first tells which.</summary>
    protected int GetGoodUnder(int[] cells, int heading) => cells[heading + scrollList_!.GetWidth()];

    protected static int CountGoods(int[] cells) => cells.Count(cell => cell >= 0);

    /// <summary>Goods that were laid out anew: the chosen one stays chosen.</summary>
    protected void KeepChoice(ref int chosen, int[] before, int[] cells)
    {
        chosen = (uint)chosen < (uint)before.Length && before[chosen] >= 0 ? Array.IndexOf(cells, before[chosen]) : Math.Min(chosen, 0);
        scrollList_!.SetCount(cells.Length);
        scrollList_.SetCursorIndex(Math.Max(chosen, 0));
    }

    protected void DrawGoodsHeading(Graphics g, string text, int x, int y)
    {
        x += scrollList_!.Spread / 2;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.GoodsHeading);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(text, x + 112, y + 25, Lib.BLACK, Centre);
    }

    protected void DrawNewGoodsMark(Graphics g, int x, int y) => apdat_.resCom.DrawSebEx(g, x + (ZhCN() ? 40 : 38), y + 3, ResCom.NewBadge, loopCounter_, 50);

    /// <summary>The price at the foot of a cell, which is dimmed when it can't be paid.</summary>
    protected void DrawGoodsPrice(Graphics g, int coinSeb, int coinFrame, int coinOffsetY, int price, bool isEnough, int x, int y)
    {
        apdat_.DrawNumImageWithHeader(g, coinSeb, coinFrame, price, AppData.RSRES_NUM, isEnough ? ResNum.DigitsPanel : ResNum.DigitsPanelRed, x + 27,
            y + PriceTop, anchor: Graphics.ANCHOR_CENTER, scale: PriceScale, headerOffsetY: coinOffsetY);
        if (!isEnough) Lib.FillAlpha(g, Lib.BLACK, x, y, COIN_SHOP_BUTTON_WIDTH, COIN_SHOP_BUTTON_HEIGHT, 96);
    }

    /// <summary>How many coins of a kind the present town has.</summary>
    public static void DrawCoinDepositBox(Graphics g, int x, int y, ItemData item)
    {
        var apdat = AppData.GetInstance();
        Entity? town = Worlds.Instance.Main.GetSystem<TownSystem>().currentTown;
        Lib.FillBox2(g, x, y, 90, 23, depositBorder_, depositFill_);
        g.DrawString2("<pic=" + item.GetIconTag() + ">", x + 4, y + 2);
        apdat.resCom.DrawNum(g, LT("×<0>", apdat.GetCoinDeposit(town, item)), x + 82, y + 6, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
    }

    /// <summary>How many coins of a kind the town has, in the window's head, with an arrow at each side that presses the given key.</summary>
    protected void DrawDepositChoice(Graphics g, ItemData coin, int leftKey, int rightKey)
    {
        DrawCoinDepositBox(g, 135, 52, coin);
        DrawArrow(g, 129, 62, 0, touch: false, leftKey);
        DrawArrow(g, 231, 62, 1, touch: false, rightKey);
        GameView.AddTouch(g, GameView.ID_KEYPRESS, 117, 52, 20, 23, leftKey, TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY).Margin(5, 5, 10, 0));
        GameView.AddTouch(g, GameView.ID_KEYPRESS, 220, 52, 20, 23, rightKey, TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY).Margin(5, 5, 10, 0));
    }
}
