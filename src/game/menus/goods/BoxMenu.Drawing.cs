/*
 * Draws the tabs of the item box and parts of its cells. DrawItemBoxTabs also registers the touch
 * areas in which TabMenu looks for its tabs, so a tab that isn't drawn can't be opened by touch or
 * key. The cell helpers place pictures and names by language.
 */
namespace form;

// The tabs and the cells of menus that show what the realm and a town own.
public partial class BoxMenu
{
    public void DrawItemBoxTabs(Graphics g, int dx, int dy)
    {
        g.PushFont(10);
        for (int i = 0; i < ITEM_BOX_TAB_END; i++)
        {
            // One pixel stays free between tabs: tab 2 starts at dx + 59 * 2 = dx + 118.
            int x = dx + (ITEM_TAB_WIDTH + 1) * i;
            Lib.FillBox(g, x, dy, ITEM_TAB_WIDTH, ITEM_TAB_HEIGHT, buildTabColors_);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT(ITEM_BOX_TAB_NAMES[i]), x + 29, dy + 12, Lib.BLACK, Centre);
            if (i != Tab) Lib.FillAlpha(g, Lib.BLACK, x, dy, ITEM_TAB_WIDTH, ITEM_TAB_HEIGHT);
            if (boxTabs_[i].Any(AppData.IsNewlyOwned)) DrawNewMark(g, ZhCN() ? x - 7 : x, ZhCN() ? dy - 4 : dy - 5);
            // VALUE_SELECT has to match the tabValue that BoxMenu leaves at its default, or
            // TabMenu wouldn't take the touch for a tab.
            GameView.AddTouch(g, GameView.ID_DLGSEL, x, dy, ITEM_TAB_WIDTH, ITEM_TAB_HEIGHT, GameView.VALUE_SELECT | i,
                TouchOption.Create().Margin(0, 0, 0, 0));
        }
        g.PopFont();
    }

    /// <summary>How far the picture moves up: an English name stands below it.</summary>
    protected static int GetCardLift(ItemData? item) => Jp() ? 0 : item?.category == ItemData.CATEGORY_GLOBAL_ITEM ? 12 : 6;

    protected void DrawBoxEquip(Graphics g, EquipData equip, int x, int y)
    {
        DrawEquipIcon(g, x + 27, y + (Jp() ? 25 : 17), equip, Centre, 200);
        DrawAttributeIconTile(g, x + 53, y + 1, equip.attribute, TopRight);
        if (equip.Check(EquipData.FLAG_EMPTY)) return;
        g.PushFont(6);
        g.DrawString2(LT("Lv<0>", equip.level), x + 3, y + 40, TopLeft, Jp() ? Lib.WHITE : AppData.ColorBrown);
        g.PopFont();
        // IsGrowLock also holds for gear at its highest level, which can't be unlocked, so that is
        // ruled out here.
        if (purpose_ == ITEM_BOX_MODE_BLACK_SMITH && equip is { IsGrowLock: true, IsMaxLevel: false })
            apdat_.resCom.DrawSebEx(g, x + 27, y + 39, ResCom.PadlockSmall, frame: -1, anchor: Centre);
    }

    /// <summary>Long names stand on a dark ground over the picture.</summary>
    protected static void DrawBoxName(Graphics g, string name, int x, int y)
    {
        if (!Jp())
        {
            DrawCardName(g, name, x + 1, y + 39, ITEM_BUTTON_WIDTH - 2, nameFill_);
            return;
        }
        g.PushFont(6);
        g.SetColor(Lib.WHITE);
        // Leaves the cell's border free and cuts long names at 52 by 47 pixels.
        g.ClipRect(x + 1, y + 1, ITEM_BUTTON_WIDTH - 2, ITEM_BUTTON_HEIGHT - 2);
        g.DrawStringBold(name, x + (Jp() ? 3 : 2), y + (Jp() ? 3 : 2), Lib.BLACK);
        g.PopClip();
        g.PopFont();
    }
}
