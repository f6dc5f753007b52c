/*
 * Lists treasures on up to two tabs, one for buying and one for those already owned, and opens the
 * purchase of a chosen one. The ids for the current tab are kept in valuables_; Entry and the
 * index given to DrawValuableListBox are positions in that array, not ids. RefreshValuableList
 * fills the array and sets up the scroll list together, so the two keep the same length. It runs
 * at the start, when a tab is shown, and in the update after a press, because a purchase may have
 * changed what belongs on the tab.
 */
namespace form;

/// <summary>Rare treasures: those on sale and those the player has.</summary>
[Menu(SubForm.TYPE_VALUABLE_LIST, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class ValuableList(int purpose = 0) : TabMenu(GameView.VALUE_SELECT2)
{
    public const int VALUABLE_MODE_MENU = 0, VALUABLE_MODE_SHOP = 1;

    private const int VALUABLE_LIST_TAB_SHOP = 0, VALUABLE_LIST_TAB_LIST = 1, VALUABLE_LIST_BOX_WIDTH = 222, VALUABLE_LIST_BOX_HEIGHT = 50, ListTop = 79;

    private static readonly string[] VALUABLE_LIST = ["新しく探す", "取得済み"];

    private readonly int purpose_ = purpose;
    private int[] valuables_ = [];
    /// <summary>Something may have been bought since the treasures were listed.</summary>
    private bool isListOld_;

    protected override int TabEffect => NoEffect;

    protected override void OnInit()
    {
        // The tab is set before the refresh, which reads Tab to decide what to list.
        if (purpose_ == VALUABLE_MODE_MENU) Tab = VALUABLE_LIST_TAB_LIST;
        RefreshValuableList();
    }

    protected override void ShowTab() => RefreshValuableList();

    private void RefreshValuableList()
    {
        // The property patterns also skip null rows of the table. Owned treasures keep the table's
        // order, while those on sale are ordered by sortId.
        valuables_ = Tab switch
        {
            VALUABLE_LIST_TAB_LIST => [.. Data.valuableData.Where(row => row is { isInStock: true }).Select(row => row.id)],
            VALUABLE_LIST_TAB_SHOP => [.. Data.valuableData.Where(row => row is { isOnSale: true }).OrderBy(row => row.sortId).Select(row => row.id)],
            _ => [],
        };
        int height = GetGameHeight() - 125;
        ShowList(DrawValuableListBox, valuables_.Length, VALUABLE_LIST_BOX_WIDTH, VALUABLE_LIST_BOX_HEIGHT, area: height, lineSpace: 1, columnSpace: 4);
        if (Tab == VALUABLE_LIST_TAB_SHOP) scrollList_.MarkFirst();
    }

    protected override void OnUpdate()
    {
        // Rebuilding comes before UpdateList and the key check, so a press is matched against the
        // new list and not against a treasure that has just left it.
        if (isListOld_) RefreshValuableList();
        isListOld_ = false;
        UpdateList(ref Entry);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            isListOld_ = true;
            // The cast to uint checks both ends at once: an Entry of -1 becomes 4294967295 and
            // fails, as does any Entry in an empty list.
            if (Tab == VALUABLE_LIST_TAB_SHOP && (uint)Entry < (uint)valuables_.Length) apdat_.Push(CreateValuableConfirm(valuables_[Entry]));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override bool HasFoot => Tab == VALUABLE_LIST_TAB_SHOP;

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT(Tab == VALUABLE_LIST_TAB_LIST ? "幻の秘宝 <0>種" : "幻の秘宝を手に入れる <0>種", valuables_.Length));
        // Opened as VALUABLE_MODE_MENU, the menu draws no tab buttons and so stays with the owned
        // treasures that OnInit chose.
        if (purpose_ == VALUABLE_MODE_SHOP)
            for (int i = 0; i < VALUABLE_LIST.Length; i++)
            {
                // The value carries the tab's number in its low bits, and the button for the
                // current tab gets frame 0.
                apdat_.resCom.DrawTouchButton(g, GameView.ID_DLGSEL, 14 + 110 * i, 6, ResCom.ValuableTab, i == Tab ? 0 : 1,
                    GameView.VALUE_SELECT2 | i, TopLeft);
                DrawInk(g, LT(VALUABLE_LIST[i]), 65 + 110 * i, 22, Graphics.ANCHOR_CENTER);
            }
        if (valuables_.Length > 0) DrawScrollList(g, 4, ListTop);
        else g.DrawString2(LT("現在、秘宝はありません。"), 120, 114, Graphics.ANCHOR_CENTER, Lib.WHITE);
        // The explanation appears here only on the shop tab; on the other tab each row contains
        // its own.
        if (HasFoot && (uint)Entry < (uint)valuables_.Length) DrawAssistPopup(g, loopCounter_, Data.valuableData[valuables_[Entry]].explain);
    }

    private void DrawValuableListBox(Graphics g, int index, int x, int y)
    {
        ValuableData row = Data.valuableData[valuables_[index]];
        bool isOnSale = Tab == VALUABLE_LIST_TAB_SHOP;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ValuableRow, isOnSale ? 1 : 0);
        DrawValuable(g, x + 3, y + 3, row, TopLeft);
        if (isOnSale) apdat_.resCom.DrawSeb(g, x + 3, y + 3, ResCom.Showcase);
        g.DrawString2(row.name, x + 48, y + 4, TopLeft, Lib.BLACK);
        if (!isOnSale)
        {
            if (row.stock > 0) apdat_.resCom.DrawNum(g, "×" + row.stock, x + 214, y + 4, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
            g.PushFont(10);
            TextLayout.Draw(g, row.explain, x + 48, y + 20, 166, 26, AppData.ColorDarkGray, 4, anchor: TopLeft);
            g.PopFont();
            return;
        }
        g.DrawString2(LT("購入"), x + 194, y + 28, Graphics.ANCHOR_CENTER, Lib.BLACK);
        // A first touch on the row only marks it. A touch on this button opens the purchase at once.
        scrollList_!.AddElementTouch(g, x + 170, y + 22, 48, 24, ListTop, scrollList_.GetAreaHeight(), index,
            TouchOption.FLAG_THROUGH | TouchOption.FLAG_MAX_PRIORITY);
        // The right edge of a term's amount. With x = 0 the first term has its icon at 60 and its
        // number ending at 100, the second 120 and 160, just left of the button at 170.
        int right = x + 100;
        foreach (int[] term in row.buyTerm ?? [])
        {
            if (IsItemTerm(term))
            {
                DrawItemIcon(g, right - 40, y + 28, Data.itemData[term[1]], TopLeft, 50);
                // Each term is checked alone, so only the amounts that the player can't meet turn
                // red.
                apdat_.resCom.DrawNum(g, term[2], right, y + 31, apdat_.CheckTerm(term) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed,
                    Graphics.ANCHOR_RIGHT);
            }
            // Moves on for other kinds of terms as well, which leave a gap in the row.
            right += 60;
        }
    }

    /// <summary>
    /// The pattern demands at least three numbers, so callers may read term[1] and term[2] once it
    /// holds. A null term gives false.
    /// </summary>
    internal static bool IsItemTerm(int[] term) => term is [(int)Script.Type.Item, _, _, ..];
}
