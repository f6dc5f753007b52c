/*
 * Paints the item box: the head of the window, the grid of the current tab and, last, the egg
 * counts or a popup about the chosen row. OnDraw sets the order; the cells of the grid are painted
 * by DrawItemBoxListBoxRender, which OnInit registers as the renderer for list elements. Cells are
 * read from boxTabs_ and shaded by IsSelectableItem, the same rule that sorts the tabs. Painting
 * is not free of effects, as it can set deleteNew_ on a row.
 */
namespace form;

// The item box: tabs, a grid of buttons, and what the chosen thing does.
public partial class ItemBox
{
    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        if (purpose_ == ITEM_BOX_MODE_BLACK_SMITH)
        {
            apdat_.resCom.DrawSeb(g, 0, 0, ResCom.SmithHeader);
            TextLayout.Draw(g, LT("鍛冶屋へようこそ<br>装備同士を組み合わせて強化できるよ"), 9, 8, 223, 34, Lib.BLACK, 4, anchor: Centre);
            g.DrawString2(LT("どの装備を鍛えますか"), 120, 56, Graphics.ANCHOR_CENTER, Lib.WHITE);
        }
        else
        {
            DrawTownStatusBar(g, boxSwitchesTown_);
            DrawItemBoxTabs(g, 3, 52);
        }
        // An empty tab ends the drawing here, so neither popup nor egg counts follow the message.
        if (boxTabs_[Tab].Length == 0)
        {
            DrawAssistFukidashi(g, LT("まだ発見されていません…"), 40, scrollList_!.GetAreaHeight() / 2 + 30, 164, 24);
            return;
        }
        DrawScrollList(g, 4, 78);
        if (purpose_ == ITEM_BOX_MODE_EGG_HATCH) DrawEggCounts(g);
        else DrawItemBoxPopup(g);
    }

    private void DrawEggCounts(Graphics g)
    {
        int x = (winW_ - 128) / 2, y = GetGameHeight() - 40;
        // With 3 of one item and 10 of another this shows 2 kinds and 13 pieces. It reads
        // user_.egg, so egg mode needs a user with an egg.
        string text = LT("投入種類 : <0>/<1><br>投入数   : <2>/<3>", [eggItems_.Count, INSERT_ITEM_MAX, eggItems_.Values.Sum(), user_!.egg.remainingItemChargeNum]);
        g.FillRect(x, y, 128, 35, Lib.WHITE);
        TextLayout.Draw(g, text, x + 5, y + 5, 118, 25, Lib.BLACK, 4, anchor: LeftMiddle);
    }

    private void DrawItemBoxPopup(Graphics g)
    {
        string? text = ChosenRow switch
        {
            ItemData item => string.IsNullOrWhiteSpace(item.explain) ? item.name : Flow(item.explain),
            SkillData skill => skill.explain,
            _ => null,
        };
        // Gear leaves text null and gets a popup of its parameters instead. When a worn piece is
        // to be replaced, that piece is passed first and the chosen one second; otherwise the
        // chosen one goes alone, with null.
        if (ChosenRow is EquipData equip)
        {
            if (purpose_ == ITEM_BOX_MODE_EQUIP && wornEquipId_ != -1) DrawParameterDiffPopup(g, Data.equipData[wornEquipId_], equip, user_);
            else DrawParameterDiffPopup(g, equip, null, user_);
        }
        else if (!string.IsNullOrWhiteSpace(text)) DrawAssistPopup(g, loopCounter_, text);
    }

    private void DrawItemBoxListBoxRender(Graphics g, int index, int x, int y)
    {
        BaseData row = boxTabs_[Tab][index];
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ItemCell);
        // A name of two lines needs more room: the picture stands higher.
        bool isLong = !Jp() && row is not ItemData { category: ItemData.CATEGORY_GLOBAL_ITEM }
            && IsLongCardName(g, ((IName)row).name, ITEM_BUTTON_WIDTH - 2);
        if (row is ItemData item) DrawItemIcon(g, x + 27, isLong ? y + 11 : y + 28 - GetCardLift(item), item, Centre);
        else if (row is SkillData skill) DrawSkillIcon(g, x + 27, isLong ? y + 11 : y + 25 - GetCardLift(null), skill, Centre);
        else if (row is EquipData equip) DrawBoxEquip(g, equip, x, y);
        DrawBoxName(g, ((IName)row).name, x, y);
        // The entry for wearing nothing has no number, and is never marked as new.
        bool isEmpty = row is EquipData piece && piece.Check(EquipData.FLAG_EMPTY);
        // For a coin two sources add up: 3 owned and 20 on deposit show as x23, and a deposit
        // alone is enough for the badge.
        int stock = apdat_.GetOwned(Towns.currentTown, row);
        // The town keeps its coins apart from its goods.
        if (row is ItemData { IsCoinItem: true } coin) stock += apdat_.GetCoinDeposit(Towns.currentTown, coin);
        if (row.new_ && stock > 0 && !isEmpty)
        {
            apdat_.resCom.DrawScaledSeb(g, x + (Jp() ? 5 : 2) - (ZhCN() ? 4 : 0), y + (Jp() ? 11 : 2), ResCom.NewBadge, loopCounter_, 50);
            // new_ is left untouched here, so drawing the badge once does not switch it off by
            // itself.
            row.deleteNew_ = true;
        }
        if (!isEmpty) DrawDigits(g, LT("x<0>", stock), x + 52, y + 48, ResCom.DigitsMedium, BottomRight);
        if (!IsSelectableItem(Tab, row.id)) Lib.FillAlpha(g, Lib.BLACK, x, y, ITEM_BUTTON_WIDTH, ITEM_BUTTON_HEIGHT);
        // Ids index separate tables, so gear or a skill may share a number with an item; testing
        // the tab keeps egg amounts off those cells. The button sends KEY_USER1, which OnUpdate
        // answers with TakeFromEgg.
        if (Tab == ITEM_BOX_TAB_ITEM && eggItems_.TryGetValue(row.id, out int inside))
        {
            apdat_.resCom.DrawSeb(g, x + 1, y + 38, ResCom.TickCross);
            DrawDigits(g, LT("x<0>", inside), x + 11, y + 40, ResCom.DigitsSmall, TopLeft);
            apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, x + 46, y + 1, ResCom.RemoveSmall, 0, KEY_BIT_USER1, TopLeft,
                option: TouchOption.Create().Margin(12, 0, 0, 12));
        }
        if (row is EquipData worn) DrawBoxNote(g, worn, x, y);
    }

    private void DrawBoxNote(Graphics g, EquipData equip, int x, int y)
    {
        // A note such as "worn" is drawn higher above a name of two lines.
        if (!Jp() && IsLongCardName(g, equip.name, ITEM_BUTTON_WIDTH - 2)) y -= 10;
        // The first test that fits wins, so a cell carries one note at most. The worn piece is
        // known by its id alone and needs no user; the later tests read the gender and job of a
        // human resident.
        if (equip.id == wornEquipId_) DrawEquipNotes(g, "装備中", x, y, AppData.ColorWhite);
        else if (user_ is not { isDestroyed: false, hasHuman: true, hasResident: true } human) return;
        else if (equip.Check(EquipData.FLAG_FOR_WOMEN) && human.human.gender == JobData.Man) DrawEquipNotes(g, "女性用", x, y, AppData.ColorGray);
        else if (human.human.job.GetAffinity(human, equip) is var affinity && affinity == JobGroupData.EQUIPMENT_AFFINITY_WEAK)
            DrawEquipNotes(g, "苦手", x, y, AppData.ColorRed);
        else if (affinity == JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE) DrawEquipNotes(g, "扱えない", x, y, AppData.ColorGray);
    }

    public void DrawEquipNotes(Graphics g, string text, int x, int y, int color)
    {
        g.PushFont(8);
        g.SetColor(color);
        g.DrawStringBold(LT(text), x + 27, y + (Jp() ? 34 : 24), Lib.BLACK, Centre);
        g.PopFont();
    }
}
