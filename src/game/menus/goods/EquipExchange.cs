/*
 * Lists the swaps of one category and carries out the chosen one after a question.
 * RefreshEquipExchangeLists fills exchanges_ with row ids from CreateExchangeDataArray and gives
 * the scroll list DrawExchangeListBox to draw them. OnUpdate moves the choice, turns the category
 * and starts a swap. select_ is a place in exchanges_, not an id, so a change of category has to
 * rebuild the list and reset the choice together.
 */
namespace form;

/// <summary>Swaps several pieces of one kind of gear for one piece of another. The same swap takes more pieces each time.</summary>
[Menu(SubForm.TYPE_EQUIP_EXCHANGE, Offset = 13, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class EquipExchange : SubForm
{
    public const int EXCHANGE_CATEGORY_ALL = 0, EXCHANGE_CATEGORY_WEAPON = 1, EXCHANGE_CATEGORY_SHIELD = 2, EXCHANGE_CATEGORY_END = 3;
    public const int EXCHANGE_LIST_BOX_WIDTH = 208, EXCHANGE_LIST_BOX_HEIGHT = 50;
    public static readonly string[] EXCHANGE_CATEGORY_NAMES = ["全て", "武器", "盾"];
    /// <summary>
    /// The gear categories that each choice lets through, in the order of the EXCHANGE_CATEGORY_…
    /// constants and of EXCHANGE_CATEGORY_NAMES. The three have to stay in step.
    /// </summary>
    public static readonly int[][] EXCHANGE_CATEGORIES = [[0, 1, 2, 3, 4], [0], [1]];

    private int[] exchanges_ = [];
    private int category_;

    protected override void OnInit() => RefreshEquipExchangeLists();

    /// <summary>
    /// As uint, a negative id becomes a huge number (-1 turns into 4294967295), so one comparison
    /// rejects both ends. The null check covers gaps in the table.
    /// </summary>
    private static bool IsEquip(int id) => (uint)id < (uint)Data.equipData.Length && Data.equipData[id] != null;

    /// <summary>The rows of a category; what can be swapped comes first.</summary>
    public static int[] CreateExchangeDataArray(int category) => (uint)category >= EXCHANGE_CATEGORY_END ? [] :
    [
        .. Data.exchangeData.Where(row => row is { isFound: true } && IsEquip(row.srcEquipId) && IsEquip(row.dstEquipId)
        && Data.equipData[row.srcEquipId].isFound
                && EXCHANGE_CATEGORIES[category].Contains(row.category))
            .OrderByDescending(row => row.canExchange).ThenBy(row => row.exchangedCount).Select(row => row.id),
    ];

    private void RefreshEquipExchangeLists()
    {
        int height = GetMaxListHeight();
        exchanges_ = CreateExchangeDataArray(category_);
        ShowList(DrawExchangeListBox, exchanges_.Length, EXCHANGE_LIST_BOX_WIDTH, EXCHANGE_LIST_BOX_HEIGHT, area: height).MarkFirst();
    }

    private void ResetEquipExchangeScrollList()
    {
        // Reset before the list is rebuilt, as the old place may lie beyond the end of a shorter
        // category.
        select_ = 0;
        RefreshEquipExchangeLists();
        scrollList_!.ResetScroll();
    }

    protected override void OnUpdate()
    {
        // UpdateList moves a copy of the choice. If the category turns, the copy is dropped, so
        // the same key press doesn't also move the choice in the new list.
        int line = select_, keys = UpdateList(ref line);
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_USER2) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_USER1) ? -1 : GetPageStep(keys);
        if (step != 0)
        {
            // Adding EXCHANGE_CATEGORY_END keeps the remainder from going negative: from 0, a step
            // of -1 gives (0 - 1 + 3) % 3 = 2, the shields.
            category_ = (category_ + step + EXCHANGE_CATEGORY_END) % EXCHANGE_CATEGORY_END;
            ResetEquipExchangeScrollList();
        }
        else select_ = line;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The length check covers an empty list, where select_ is 0. A row that can't be
            // swapped ignores the key.
            if (select_ < exchanges_.Length && Data.exchangeData[exchanges_[select_]] is { canExchange: true } row)
                AskToSwap($"{Data.equipData[row.srcEquipId].name} x {row.requiredNum}", Data.equipData[row.dstEquipId].name, () => Exchange(row));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void Exchange(ExchangeData row)
    {
        EquipData gain = Data.equipData[row.dstEquipId];
        row.Exchange();
        // Built after the swap, so that gain.stock is the new total.
        string text = LT("<0>を1つ入手<br>計<1>個になった", [gain.name, gain.stock]);
        apdat_.Push(CreateMessageBelt((g, x, y) =>
        {
            DrawEquipIcon(g, x + 52, y + 33, gain, Centre, 200);
            TextLayout.Draw(g, text, x + 74, y, 155, 64, Lib.BLACK, 4, anchor: LeftMiddle);
        }));
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: false);
        g.DrawString2(LT(EXCHANGE_CATEGORY_NAMES[category_]), 60, 63, Centre, Lib.WHITE);
        // The arrows carry the keys that OnUpdate reads: USER1 turns back, USER2 turns on.
        DrawArrow(g, 16, 63, 0, touch: true, KEY_BIT_USER1, TouchOption.Create().Margin(20, 30, 61, -4));
        DrawArrow(g, 103, 63, 1, touch: true, KEY_BIT_USER2, TouchOption.Create().Margin(23, 27, 61, -4));
        g.DrawString2(LT("装備交換所"), 178, 63, Centre, Lib.WHITE);
        if (exchanges_.Length == 0) DrawEmptyShop(g, LT("現在、交換できるものがありません。"));
        else DrawScrollList(g, 10, 79);
        DrawAssistPopup(g, loopCounter_, LT(Define.EQUIP_EXCHANGE_POPUP_TEXT));
    }

    private void DrawExchangeListBox(Graphics g, int index, int x, int y)
    {
        ExchangeData row = Data.exchangeData[exchanges_[index]];
        EquipData cost = Data.equipData[row.srcEquipId], gain = Data.equipData[row.dstEquipId];
        int color = row.canExchange ? Lib.WHITE : AppData.ColorGray;
        DrawOfferBox(g, x, y, EXCHANGE_LIST_BOX_WIDTH, EXCHANGE_LIST_BOX_HEIGHT);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ItemCell);
        DrawEquipIcon(g, x + 27, y + 25, cost, Centre, 200);
        // The digits show how many are owned; the number beside the name is how many the swap
        // takes.
        DrawDigits(g, LT("x<0>", cost.stock), x + 54, y, ResCom.DigitsMedium);
        g.DrawString2(cost.name + "  " + LT("<0>個", row.requiredNum), x + 60, y + 7, TopLeft, color);
        DrawEquipIcon(g, x + 72, y + 36, gain, Centre);
        DrawOfferPriceBox(g, x + 90, y + 24, 116, 24);
        g.PushFont(10);
        g.DrawString2(LT("<0> と交換", gain.name), x + 148, y + 36, Centre, color);
        g.PopFont();
        // Drawn last, so that the shade covers the whole row.
        if (!row.canExchange) Lib.FillAlpha(g, Lib.BLACK, x, y, EXCHANGE_LIST_BOX_WIDTH, EXCHANGE_LIST_BOX_HEIGHT);
    }
}
