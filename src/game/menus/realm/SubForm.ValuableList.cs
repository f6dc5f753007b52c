/*
 * Lists treasures in two tabs, those on sale and those in stock. mode_ says whether the form was
 * opened as a shop, with both tabs, or from the menu, with the stock alone. RefreshValuableList
 * fills listedValuables_ for the tab in select2_ and builds a new scroll list; UpdateValuableList
 * calls it again when the tab changes or after a select press. DrawValuableListBox then draws the
 * rows by their place in listedValuables_.
 */
namespace form;

// Rare treasures: those on sale and those the player has, by the tab select2_.
public sealed partial class SubForm
{
    public const int VALUABLE_MODE_MENU = 0, VALUABLE_MODE_SHOP = 1;

    private const int VALUABLE_LIST_TAB_SHOP = 0, VALUABLE_LIST_TAB_LIST = 1, VALUABLE_LIST_BOX_WIDTH = 222, VALUABLE_LIST_BOX_HEIGHT = 50;

    /// <summary>
    /// Stands in the order of the tab numbers, as the drawing loop uses its index for both the
    /// caption and the tab.
    /// </summary>
    private static readonly string[] VALUABLE_LIST = ["新しく探す", "取得済み"];

    private static readonly MenuMode valuableList_ = new(TYPE_VALUABLE_LIST)
    {
        Window = AppData.WINDOW_FULL,
        Init = form => form.InitValuableList(),
        Update = form => form.UpdateValuableList(),
        Draw = (form, g) => form.DrawValuableList(g),
    };

    /// <summary>
    /// Ids, not rows. DrawValuableListBox uses them as indexes into Data.valuableData, so a
    /// treasure's id has to be its place in that table.
    /// </summary>
    private int[] listedValuables_ = [];
    /// <summary>The tab whose treasures are listed.</summary>
    private int listedValuableTab_;
    /// <summary>Something may have been bought since they were listed.</summary>
    private bool areValuablesOld_;

    public static SubForm CreateValuableListShop() => new(TYPE_VALUABLE_LIST) { mode_ = VALUABLE_MODE_SHOP };

    private void InitValuableList()
    {
        // The menu mode draws no tabs, so the tab with the player's own treasures has to be set
        // here.
        if (mode_ == VALUABLE_MODE_MENU) select2_ = VALUABLE_LIST_TAB_LIST;
        // Set to the current tab so that the first update doesn't build the list a second time.
        listedValuableTab_ = select2_;
        RefreshValuableList();
    }

    private void RefreshValuableList()
    {
        listedValuables_ = select2_ switch
        {
            VALUABLE_LIST_TAB_LIST => [.. Data.valuableData.Where(row => row is { isInStock: true }).Select(row => row.id)],
            VALUABLE_LIST_TAB_SHOP => [.. Data.valuableData.Where(row => row is { isOnSale: true }).OrderBy(row => row.sortId).Select(row => row.id)],
            _ => [],
        };
        int height = GetGameHeight() - 125;
        // The extra row fills the rest of the area: with a height of 280, 280 / 50 gives 5 whole
        // rows, and the sixth shows in the remaining 30 dots.
        scrollList_ = new ScrollList(1, height / VALUABLE_LIST_BOX_HEIGHT + 1, listedValuables_.Length, listedValuables_.Length, VALUABLE_LIST_BOX_HEIGHT, 1, ScrollList.DEFAULT_VALUE_TYPE, 4, true)
            .SetElementSize(VALUABLE_LIST_BOX_WIDTH, VALUABLE_LIST_BOX_HEIGHT).SetListAreaHeightMax(height);
        if (select2_ == VALUABLE_LIST_TAB_SHOP) scrollList_.SetTouchOptionFlag(TouchOption.FLAG_THROUGH | TouchOption.FLAG_MARKER);
        ScrollListElementRender = DrawValuableListBox;
    }

    private void UpdateValuableList()
    {
        // Comes before the scroll list is updated, so that the cursor and the select key below
        // work on the new rows. The refresh makes a new ScrollList, so the old scroll position is
        // lost.
        if (select2_ != listedValuableTab_ || areValuablesOld_) RefreshValuableList();
        (listedValuableTab_, areValuablesOld_) = (select2_, false);
        if (scrollList_!.Update(true) != 0) select_ = scrollList_.GetCursorIndex();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Set after the flag was cleared above, so it lasts until this form's next update,
            // which then lists the treasures anew.
            areValuablesOld_ = true;
            // As uint, −1 becomes a huge number, so one comparison rules out both no selection and
            // a place beyond the end of the list.
            if (select2_ == VALUABLE_LIST_TAB_SHOP && (uint)select_ < (uint)listedValuables_.Length) apdat_.Push(CreateValuableConfirm(listedValuables_[select_]));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void DrawValuableList(Graphics g)
    {
        DrawWindow(g, LT(select2_ == VALUABLE_LIST_TAB_LIST ? "幻の秘宝 <0>種" : "幻の秘宝を手に入れる <0>種", listedValuables_.Length));
        if (mode_ == VALUABLE_MODE_SHOP)
            for (int i = 0; i < VALUABLE_LIST.Length; i++)
            {
                apdat_.resCom.DrawTouchButton(g, GameView.ID_DLGSEL, 14 + 110 * i, 6, ResCom.ValuableTab, i == select2_ ? 0 : 1, GameView.VALUE_SELECT2 | i, TopLeft);
                DrawInk(g, LT(VALUABLE_LIST[i]), 65 + 110 * i, 22, Graphics.ANCHOR_CENTER);
            }
        if (listedValuables_.Length > 0) DrawScrollList(g, 4, 79);
        else g.DrawString2(LT("現在、秘宝はありません。"), 120, 114, Graphics.ANCHOR_CENTER, Lib.WHITE);
    }

    private void DrawValuableListBox(Graphics g, int index, int x, int y)
    {
        ValuableData row = Data.valuableData[listedValuables_[index]];
        bool isOnSale = select2_ == VALUABLE_LIST_TAB_SHOP;
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ValuableRow, isOnSale ? 1 : 0);
        DrawValuable(g, x + 3, y + 3, row, TopLeft);
        if (isOnSale) apdat_.resCom.DrawSeb(g, x + 3, y + 3, ResCom.Showcase);
        g.DrawString2(row.name, x + 48, y + 4, TopLeft, Lib.BLACK);
        if (!isOnSale)
        {
            if (row.stock > 0) apdat_.resCom.DrawNum(g, "×" + row.stock, x + 214, y + 4, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
            g.PushFont(10);
            // The width shrinks as x grows, so the text ends at 218 wherever the row begins.
            TextLayout.Draw(g, row.explain, x + 48, y + 20, 170 - x, 26, AppData.ColorDarkGray, 4, TopLeft);
            g.PopFont();
            return;
        }
        g.DrawString2(LT("購入"), x + 194, y + 28, Graphics.ANCHOR_CENTER, Lib.BLACK);
        // The right edge of a term's number. Each term moves it on by 60, even one that isn't an
        // item and draws nothing, which leaves a gap there. With x at 4 the numbers end at 104,
        // 164 and so on.
        int right = x + 100;
        foreach (int[] term in row.buyTerm ?? [])
        {
            if (IsItemTerm(term))
            {
                DrawItemIcon(g, right - 40, y + 28, Data.itemData[term[1]], TopLeft, 50);
                // Red digits mark a term that CheckTerm finds unmet.
                apdat_.resCom.DrawNum(g, term[2], right, y + 31, apdat_.CheckTerm(term) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed, Graphics.ANCHOR_RIGHT);
            }
            right += 60;
        }
    }

    /// <summary>
    /// The pattern asks for at least three values with the item type first, so term[1] and term[2]
    /// exist wherever this returns true.
    /// </summary>
    private static bool IsItemTerm(int[] term) => term is [(int)Script.Type.Item, _, _, ..];

    public static SubForm CreateValuableListMenu() => new(TYPE_VALUABLE_LIST) { mode_ = VALUABLE_MODE_MENU };
}
