/*
 * Draws the town shop from the state that the rest of the class keeps in tabs_, Tab and Entry.
 * OnDraw puts up the head and the tabs, then either the grid with a popup about the chosen good
 * or, for an empty tab, the hint from GetWayToGoods. DrawTownShopListBoxRender is the callback
 * that OnInit sets for the list, and draws one cell at the corner it is given. Tabs register their
 * touch areas as they are drawn.
 */
namespace form;

// The town shop's screen.
public partial class TownShop
{
    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        g.DrawString2(LT("街のお店"), 70, 55, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawDepositChoice(g, ItemData.CopperCoinItem!, PreviousTown, NextTown);
        DrawTownShopTabs(g, 3, 79);
        if (tabs_[Tab].Length == 0)
        {
            DrawAssistFukidashi(g, LT("まだ発見されていません…"), 40, scrollList_!.GetAreaHeight() / 2 + 30, 164, 24);
            TextLayout.Draw(g, GetWayToGoods(Tab), 17,
                scrollList_.GetAreaHeight() / 2 + 70, 206, 50, AppData.ColorWhite, 4, anchor: Centre);
            return;
        }
        DrawScrollList(g, 4, 105);
        // Food and coin items show just their name until hasLookedAround_ is set or the entry is
        // marked. Equipment gives null because it has its own popup below. A heading has no chosen
        // good, so it gets neither.
        string? text = ChosenGood switch
        {
            ItemData item when item.IsFood || item.IsCoinItem =>
                hasLookedAround_ || IsMarkedEntry(Entry) ? item.name + "<br>" + Flow(item.explain) : item.name,
            ItemData item => Flow(item.explain),
            MapChipData chip => chip.GetExplain(),
            SkillData skill => skill.explain,
            _ => null,
        };
        if (ChosenGood is EquipData equip) DrawParameterDiffPopup(g, equip, null, wearer: null);
        else if (text != null) DrawAssistPopup(g, loopCounter_, text);
    }

    /// <summary>What an empty shelf waits for: a shop that fills it, or the first piece that this shop makes, and what that takes.</summary>
    private string GetWayToGoods(int tab)
    {
        // Tools are sold to guests only, so the house that makes them doesn't fill this shelf.
        HouseData[] houses = [.. TOWN_SHOP_HOUSE_CATEGORIES[tab].Where(category => category != HouseData.CATEGORY_ITEM)
            .Select(category => Array.Find(Data.houseData, house => house?.category == category)).OfType<HouseData>()];
        // A fitting house already stands in some town. The hint then depends on whether a single
        // town has the points of material that the first piece takes; points spread over several
        // towns don't add up.
        if (Array.Find(houses, house => RealmTowns.Any(town => world_.GetSystem<LandSystem>().IsThereLandOfCategory(town, house.category))) is { } shop)
            return RealmTowns.Any(town => apdat_.CheckPoint(shop.materialType, shop.materialPoint, town))
                ? LT("The <0> works on its first piece.<br>That one takes longest.", shop.name)
                : LT("The <0> makes its first piece<br>when the town has <1> x <2>.", [shop.name, LT(Param.Names[shop.materialType]), shop.materialPoint]);
        // No such house stands yet. One that is already found is preferred, otherwise the first in
        // the order of the tab's categories. If houses is empty, next is null and the hint ends up
        // as an empty string.
        HouseData? next = Array.Find(houses, house => house.isFound) ?? houses.FirstOrDefault();
        // Looks first for a found job that can keep the house, and only then for any job that can.
        JobData? keeper = next == null ? null : Array.Find(Data.jobData, job => job is { isFound: true } && next.CheckJob(job))
            ?? Array.Find(Data.jobData, job => job != null && next.CheckJob(job));
        return keeper == null ? "" : LT("The <0> fills this shelf.<br>Its keeper is a <1><br>with a plot.", [next!.name, keeper.name]);
    }

    public void DrawTownShopTabs(Graphics g, int dx, int dy)
    {
        g.PushFont(Latin() ? 9 : 10);
        for (int i = 0; i < TOWN_SHOP_TAB_END; i++)
        {
            // Tabs are 58 wide with a gap of 1, so with dx at 3 they begin at 3, 62, 121 and 180.
            int x = dx + (TOWN_SHOP_TAB_WIDTH + 1) * i;
            apdat_.resCom.DrawSeb(g, x, dy, ResCom.ShopTab, i == Tab ? 0 : 1);
            DrawInk(g, LT(TOWN_SHOP_TAB_NAMES[i]), x + 29, dy + 12, Centre);
            // Headings and blanks have negative ids, which must be sorted out before the table is
            // indexed. One new good is enough for the mark.
            if (tabs_[i].Any(id => id >= 0 && GetTable(i)[id]!.new_)) DrawNewMark(g, ZhCN() ? x - 7 : x, dy - 5);
            // The touch areas get no margin, because with a gap of 1 wider ones would overlap.
            GameView.AddTouch(g, GameView.ID_DLGSEL, x, dy, TOWN_SHOP_TAB_WIDTH, TOWN_SHOP_TAB_HEIGHT, GameView.VALUE_SELECT | i,
                TouchOption.Create().Margin(0, 0, 0, 0));
        }
        g.PopFont();
    }

    private void DrawTownShopListBoxRender(Graphics g, int index, int x, int y)
    {
        int[] cells = tabs_[Tab];
        if (GetTownShopSelectedData(Tab, index) is not { } row)
        {
            // A cell without goods must not take touches, so this is switched off before
            // returning.
            scrollList_!.addTouchEnabled = false;
            // A heading takes its caption from a good that stands under it; a blank cell draws
            // nothing.
            if (cells[index] == HeadingCell) DrawGoodsHeading(g, Data.equipData[GetGoodUnder(cells, index)].partName, x, y);
            return;
        }
        apdat_.resCom.DrawSeb(g, x, y, ResCom.GoodsBox);
        // Keeps enlarged pictures and long names inside the box. The clip is popped before the
        // marks, the count and the price are drawn, so those aren't cut off.
        g.ClipRect(x + 1, y + 1, 52, TOWN_SHOP_BUTTON_HEIGHT - 2);
        if (row is MapChipData chip) DrawScaledChipModel(g, chip, x + 27, y + (Jp() ? 64 : 50) - world_.map.sizeH);
        else DrawRowIcon(g, row, x + 27, y + (Jp() ? 30 : 16), scale: 200);
        if (!Jp()) DrawCardName(g, ((IName)row).name, x + 1, y + NameBottom, 52, nameFill_);
        else
        {
            g.PushFont(6);
            g.DrawString2(((IName)row).name, x + 3, y + 3, TopLeft, AppData.ColorBrown);
            g.PopFont();
        }
        g.PopClip();
        if (row.new_) DrawNewGoodsMark(g, x, y);
        // The number owned by the current town appears only on the marked cell.
        if (IsMarkedEntry(index))
        {
            int stock = apdat_.GetOwned(CurrentTown, row);
            if (!Jp()) apdat_.resCom.DrawNum(g, "x" + stock, x + 4, y + 3, ResCom.DigitsSmall, Graphics.ANCHOR_LEFT);
            else apdat_.resCom.DrawNum(g, "x" + stock, x + 27, y + 41, ResCom.DigitsSmall, Graphics.ANCHOR_CENTER);
        }
        int price = AppData.GetTownPrice(row);
        // Uses the same coin check as OnUpdate, so the look of the price agrees with what a press
        // will do.
        DrawGoodsPrice(g, ResCom.MetalCoins, 0, Jp() ? -4 : -2, price, apdat_.CheckCoinDeposit(CurrentTown, ItemData.CopperCoinItem!, price), x, y);
    }
}
