/*
 * Draws the item box in its various modes: the header, the cards of the chosen tab and a popup on
 * the chosen thing. DrawItemBox leads the frame, while the scroll list has its cards drawn by
 * DrawItemBoxListBoxRender, which chooses the picture by the type of the row. select_ is the tab
 * and boxTabs_ holds the rows of each, whereas mode_ decides on header, popup and notes. Drawing
 * also has one effect beyond the picture: it marks new rows as seen.
 */
namespace form;

// The item box: tabs, a grid of buttons, and what the chosen thing does.
public sealed partial class SubForm
{
    private const int ParamFrames = 40, ParamStep = 37;
    /// <summary>
    /// The popup has room for three parameters in its first line and four in its second, so a page
    /// holds at most seven.
    /// </summary>
    private static readonly int[][] popupParams_ =
    [
        [Param.HP, Param.MP, Param.Energy, Param.Attack, Param.Defense, Param.Agility, Param.Luck],
        [Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love],
    ];

    private void DrawItemBox(Graphics g)
    {
        DrawWindow(g, "");
        // The smith's header takes the place of the town bar and the tabs, so in this mode no tab
        // can be touched.
        if (mode_ == ITEM_BOX_MODE_BLACK_SMITH)
        {
            apdat_.resCom.DrawSeb(g, 0, 0, ResCom.SmithHeader);
            TextLayout.Draw(g, LT("鍛冶屋へようこそ<br>装備同士を組み合わせて強化できるよ"), 9, 8, 223, 34, Lib.BLACK, 4, Centre);
            g.DrawString2(LT("どの装備を鍛えますか"), 120, 56, Graphics.ANCHOR_CENTER, Lib.WHITE);
        }
        else
        {
            DrawTownStatusBar(g, boxSwitchesTown_);
            DrawItemBoxTabs(g, 3, 52);
        }
        // An empty tab ends here, before anything below asks for a chosen row.
        if (boxTabs_[select_].Length == 0)
        {
            DrawAssistFukidashi(g, LT("まだ発見されていません…"), 40, scrollList_!.GetAreaHeight() / 2 + 30, 164, 24);
            return;
        }
        DrawScrollList(g, 4, 78);
        if (mode_ == ITEM_BOX_MODE_EGG_HATCH) DrawEggCounts(g);
        else DrawItemBoxPopup(g);
    }

    private void DrawEggCounts(Graphics g)
    {
        int x = (winW_ - 128) / 2, y = GetGameHeight() - 40;
        // eggItems_ goes from item id to amount, so Count gives the kinds and the sum gives the
        // pieces: 2 of one and 3 of another are 2 kinds and 5 pieces.
        string text = LT("投入種類 : <0>/<1><br>投入数   : <2>/<3>", [eggItems_.Count, INSERT_ITEM_MAX, eggItems_.Values.Sum(), entity1_!.egg.remainingItemChargeNum]);
        g.FillRect(x, y, 128, 35, Lib.WHITE);
        TextLayout.Draw(g, text, x + 5, y + 5, 118, 25, Lib.BLACK, 4, LeftMiddle);
    }

    private void DrawItemBoxPopup(Graphics g)
    {
        // An item without an explanation falls back on its name, a skill without one shows no
        // popup. Equipment gives null here and gets its own popup below.
        string? text = ChosenRow switch
        {
            ItemData item => string.IsNullOrWhiteSpace(item.explain) ? item.name : item.explain,
            SkillData skill => skill.explain,
            _ => null,
        };
        if (ChosenRow is EquipData equip)
        {
            // -1 means that nothing is worn, and it mustn't reach the table as an index. With
            // something worn the popup compares the two pieces, otherwise it shows the chosen
            // piece alone.
            if (mode_ == ITEM_BOX_MODE_EQUIP && wornEquipId_ != -1) DrawParameterDiffPopup(g, Data.equipData[wornEquipId_], equip, entity1_);
            else DrawParameterDiffPopup(g, equip, null, entity1_);
        }
        else if (!string.IsNullOrWhiteSpace(text)) DrawAssistPopup(g, loopCounter_, text);
    }

    /// <summary>What a piece gives, or what changes when another one takes its place. Two pages take turns.</summary>
    public void DrawParameterDiffPopup(Graphics g, EquipData? src, EquipData? dst, Entity? wearer)
    {
        // Frames 0 to 39 show the first page, 40 to 79 the second, and 80 starts over.
        int[] paramIds = popupParams_[loopCounter_ / ParamFrames % 2];
        DrawAssistPopup(g, loopCounter_, (_, x, y) =>
        {
            g.PushFont(10);
            // The fourth parameter begins the second line: i = 4 stands in column 1 of it, at x +
            // 40 and y + 17.
            for (int i = 0; i < paramIds.Length; i++)
                DrawParameterDiff(g, x + 3 + ParamStep * (i < 3 ? i : i - 3), y + 2 + 15 * (i / 3 > 0 ? 1 : 0), paramIds[i], EquipData.Diff(src, dst, paramIds[i], wearer));
            g.PopFont();
        });
    }

    public void DrawParameterDiff(Graphics g, int x, int y, int paramId, int diff)
    {
        DrawParameterIcon(g, x, y, paramId);
        // The format writes 5 as +5, -3 as -3 and nothing gained as a plain 0. The right edge at
        // 36 keeps the number inside a column of ParamStep.
        g.DrawString2(diff.ToString("+#;-#;0"), x + 36, y + 1, TopRight, diff > 0 ? AppData.ColorBlue : diff < 0 ? AppData.ColorRed : AppData.ColorBlack);
    }

    public void DrawItemBoxTabs(Graphics g, int dx, int dy)
    {
        g.PushFont(10);
        for (int i = 0; i < ITEM_BOX_TAB_END; i++)
        {
            int x = dx + (ITEM_TAB_WIDTH + 1) * i;
            Lib.FillBox(g, x, dy, ITEM_TAB_WIDTH, ITEM_TAB_HEIGHT, buildTabColors_);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT(ITEM_BOX_TAB_NAMES[i]), x + 29, dy + 12, Lib.BLACK, Centre);
            // The tabs that aren't chosen are darkened before the mark for new things is drawn, so
            // the mark stays bright on them.
            if (i != select_) Lib.FillAlpha(g, Lib.BLACK, x, dy, ITEM_TAB_WIDTH, ITEM_TAB_HEIGHT);
            if (boxTabs_[i].Any(row => row.new_)) DrawNewMark(g, ZhCN() ? x - 7 : x, ZhCN() ? dy - 4 : dy - 5);
            GameView.AddTouch(g, GameView.ID_DLGSEL, x, dy, ITEM_TAB_WIDTH, ITEM_TAB_HEIGHT, GameView.VALUE_SELECT | i, TouchOption.Create().Margin(0, 0, 0, 0));
        }
        g.PopFont();
    }

    private void DrawItemBoxListBoxRender(Graphics g, int index, int x, int y)
    {
        BaseData row = boxTabs_[select_][index];
        apdat_.resCom.DrawSeb(g, x, y, ResCom.ItemCell);
        if (row is ItemData item) DrawItemIcon(g, x + 27, y + 28 - GetCardLift(item), item, Centre);
        else if (row is SkillData skill) DrawSkillIcon(g, x + 27, y + 25 - GetCardLift(null), skill, Centre);
        else if (row is EquipData equip) DrawBoxEquip(g, equip, x, y);
        // Each row has to have a name through IName, and each one that isn't an item a stock
        // through IStock further down; the casts throw otherwise.
        DrawBoxName(g, ((IName)row).name, x, y);
        if (row.new_)
        {
            apdat_.resCom.DrawScaledSeb(g, x + (Latin() ? 2 : 5) - (ZhCN() ? 4 : 0), y + (Latin() ? 2 : 11), ResCom.NewBadge, loopCounter_, 50);
            // Being drawn counts as being seen, so rows that weren't scrolled into view aren't
            // marked. new_ itself stays as it is here, and the badge keeps showing for now.
            row.deleteNew_ = true;
        }
        // Items are counted for the current town, skills and equipment by their own stock.
        int stock = row is ItemData owned ? apdat_.GetItemStock(Towns.currentTown, owned) : ((IStock)row).stock;
        DrawDigits(g, LT("x<0>", stock), x + 52, y + 46, ResCom.DigitsSmall, BottomRight);
        // The shade lies over picture, name and stock, but under the egg's amounts and the notes,
        // which are drawn later and stay readable.
        if (!IsSelectableItem(select_, row.id)) Lib.FillAlpha(g, Lib.BLACK, x, y, ITEM_BUTTON_WIDTH, ITEM_BUTTON_HEIGHT);
        // The keys are item ids, so the tab is checked first: a row of another tab could carry the
        // same number.
        if (select_ == ITEM_BOX_TAB_ITEM && eggItems_.TryGetValue(row.id, out int inside))
        {
            apdat_.resCom.DrawSeb(g, x + 1, y + 38, ResCom.TickCross);
            DrawDigits(g, LT("x<0>", inside), x + 11, y + 40, ResCom.DigitsSmall, TopLeft);
            apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, x + 46, y + 1, ResCom.RemoveSmall, 0, KEY_BIT_USER1, TopLeft, option: TouchOption.Create().Margin(12, 0, 0, 12));
        }
        if (row is EquipData worn) DrawBoxNote(g, worn, x, y);
    }

    /// <summary>English names stand below the picture: it makes room for them.</summary>
    private static int GetCardLift(ItemData? item) => !Latin() ? 0 : item?.category == ItemData.CATEGORY_GLOBAL_ITEM ? 12 : 6;

    private void DrawBoxEquip(Graphics g, EquipData equip, int x, int y)
    {
        DrawEquipIcon(g, x + 27, y + (Latin() ? 17 : 25), equip, Centre, 200);
        DrawAttributeIconTile(g, x + 53, y + 1, equip.attribute, TopRight);
        g.PushFont(6);
        g.DrawString2(LT("Lv<0>", equip.level), x + 3, y + 40, TopLeft, Latin() ? AppData.ColorBrown : Lib.WHITE);
        g.PopFont();
        // The padlock appears only at the smith's, for a locked piece that could still gain
        // levels.
        if (mode_ == ITEM_BOX_MODE_BLACK_SMITH && equip is { IsGrowLock: true, IsMaxLevel: false })
            apdat_.resCom.DrawSebEx(g, x + 27, y + 39, ResCom.PadlockSmall, -1, anchor: Centre);
    }

    /// <summary>Long names stand on a dark ground over the picture.</summary>
    private static void DrawBoxName(Graphics g, string name, int x, int y)
    {
        if (!Jp())
        {
            DrawCardName(g, name, x + 1, y + 39, ITEM_BUTTON_WIDTH - 2, nameFill_);
            return;
        }
        g.PushFont(6);
        g.SetColor(Lib.WHITE);
        // The clip cuts off a long name one pixel inside the edge of the card.
        g.ClipRect(x + 1, y + 1, ITEM_BUTTON_WIDTH - 2, ITEM_BUTTON_HEIGHT - 2);
        g.DrawStringBold(name, x + (Jp() ? 3 : 2), y + (Jp() ? 3 : 2), Lib.BLACK);
        g.PopClip();
        g.PopFont();
    }

    private void DrawBoxNote(Graphics g, EquipData equip, int x, int y)
    {
        // The first note that fits wins. Being worn is checked before the resident, since it needs
        // only the id; the others need a living human resident and are left out without one.
        // affinity is fetched in one condition and used again in the next.
        if (equip.id == wornEquipId_) DrawEquipNotes(g, "装備中", x, y, AppData.ColorWhite);
        else if (entity1_ is not { isDestroyed: false, hasHuman: true, hasResident: true } human) return;
        else if (equip.Check(EquipData.FLAG_FOR_WOMEN) && human.human.gender == JobData.Man) DrawEquipNotes(g, "女性用", x, y, AppData.ColorGray);
        else if (human.human.job.GetAffinity(human, equip) is var affinity && affinity == JobGroupData.EQUIPMENT_AFFINITY_WEAK)
            DrawEquipNotes(g, "苦手", x, y, AppData.ColorRed);
        else if (affinity == JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE) DrawEquipNotes(g, "扱えない", x, y, AppData.ColorGray);
    }

    public void DrawEquipNotes(Graphics g, string text, int x, int y, int color)
    {
        g.PushFont(8);
        g.SetColor(color);
        g.DrawStringBold(LT(text), x + 27, y + (Latin() ? 24 : 34), Lib.BLACK, Centre);
        g.PopFont();
    }
}
