/*
 * Fills four tabs with what has been found and turns a choice into an action that depends on
 * purpose_. OnInit builds the tabs and the scroll list; OnUpdate then moves Entry and passes a
 * chosen row through IsAvailable to ChooseFromBox. From there an id is returned through Pop, the
 * smithy's next menu opens, eggItems_ grows, or AskToUse leads through a dialog to UseFromBox.
 * IsSelectableItem governs sorting and shading, while IsAvailable lets some refused gear pass so
 * that ChooseFromBox can say why. eggItems_ is the very dictionary the opener handed in, so its
 * amounts change in place.
 */
namespace form;

/// <summary>
/// All that the realm and the present town own. Its purpose tells what choosing does: use or hand out, put on, make stronger, or put into an egg.
/// </summary>
[Menu(SubForm.TYPE_ITEM_BOX, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed partial class ItemBox(int purpose, Entity? user, int wornEquipId, Dictionary<int, int> eggItems, bool townSwitch) : BoxMenu(purpose)
{
    /// <summary>
    /// amountStep_ indexes this list and is also added to SOFT_X1, so the soft labels from there on
    /// must follow the same order.
    /// </summary>
    public static readonly int[] ITEM_BOX_MODE_EGG_ITEM_ADDITIONAL_NUMS_PER_TAP = [1, 10, 50];

    private const int HaveNoEquipEvent = 0, CannotEquipEvent = 1, CurrentEquipEvent = 2, ForWomenEvent = 86, SmithyChangedEvent = 175,
        SmithyChangedVersion = 122;

    /// <summary>
    /// AskToUse picks the question by tab number, so the order here has to match the ITEM_BOX_TAB
    /// values.
    /// </summary>
    private static readonly string[] useQuestions_ =
        ["アイテムを<br>使用しますか?", "食べ物のアイテムを<br>仲間に使用しますか?", "装備を<br>仲間に渡しますか?", "技を<br>仲間に渡しますか?"];

    private readonly Entity? user_ = user;

    /// <summary>What goes into the egg: items and how many of each.</summary>
    private readonly Dictionary<int, int> eggItems_ = eggItems;
    /// <summary>The worn piece of gear that is to be replaced; −1 if none is.</summary>
    private readonly int wornEquipId_ = wornEquipId;
    /// <summary>How many of an item go into an egg at each tap: an index of the list of amounts.</summary>
    private int amountStep_;
    private readonly bool boxSwitchesTown_ = townSwitch;

    protected override int FreeAboveFoot => 28;

    protected override void OnInit()
    {
        // When a worn piece is to be replaced, the entry for wearing nothing may be listed too, as
        // FitsInto looks just at category or type. Otherwise that entry is left out.
        Func<EquipData, bool> isListed = purpose_ == ITEM_BOX_MODE_EQUIP && wornEquipId_ != -1 ? FitsInto(Data.equipData[wornEquipId_])
            : equip => !equip.Check(EquipData.FLAG_EMPTY);
        IEnumerable<EquipData> equips = Data.equipData.Where(equip => equip is { isFound: true } && isListed(equip));
        // SetTab sorts again by what can be chosen, but that sort is stable, so this order
        // survives within both groups.
        if (purpose_ == ITEM_BOX_MODE_BLACK_SMITH)
            equips = equips.OrderBy(EquipGrow.GetGroupKey).ThenByDescending(equip => equip.rank).ThenByDescending(equip => equip.level)
                .ThenByDescending(equip => equip.stock);
        SetTab(ITEM_BOX_TAB_GENERAL_ITEM, Data.itemData.Where(item => item is
        {
            isFound: true, category: ItemData.CATEGORY_GLOBAL_ITEM,
            type: ItemData.TYPE_ITEM
        }));
        SetTab(ITEM_BOX_TAB_ITEM, Data.itemData.Where(item => item is { isFound: true, category: ItemData.CATEGORY_ITEM } && (item.IsFood || item.IsCoinItem)));
        SetTab(ITEM_BOX_TAB_EQUIP, equips);
        SetTab(ITEM_BOX_TAB_SKILL, Data.skillData.Where(skill => skill is { isFound: true }));

        if (purpose_ == ITEM_BOX_MODE_EQUIP)
        {
            Tab = ITEM_BOX_TAB_EQUIP;
            // The tab must be filled before this search. If the worn piece is not listed,
            // FindIndex gives −1, which becomes the first row.
            Entry = Math.Max(Array.FindIndex(boxTabs_[Tab], row => row.id == wornEquipId_), 0);
        }
        int height = GetGameHeight() - 150;
        scrollList_ = new ScrollList(4, Math.Max(height / ITEM_BUTTON_HEIGHT, 1), 0, 0, ITEM_BUTTON_HEIGHT, 7, GameView.VALUE_SELECT2, 2, drawsScrollBar: true)
            .SetElementSize(ITEM_BUTTON_WIDTH, ITEM_BUTTON_HEIGHT).SetListAreaHeightMax(height)
            .SetTouchOptionFlag(purpose_ == ITEM_BOX_MODE_EGG_HATCH ? TouchOption.FLAG_THROUGH : TouchOption.FLAG_THROUGH | TouchOption.FLAG_MARKER);
        ShowTab();
        scrollList_.SetCursorIndex(Entry);
        ScrollListElementRender = DrawItemBoxListBoxRender;
        if (purpose_ == ITEM_BOX_MODE_EGG_HATCH) SetSoftLabel(AppData.SOFT_X1, AppData.SOFT_KETTEI);
        // Players who made gear stronger in an old version, where the smithy worked differently, get presents for that, once.
        if (purpose_ == ITEM_BOX_MODE_BLACK_SMITH && apdat_.IsFirstExecEvent(SmithyChangedEvent)
            && apdat_.sysSave.ints![AppData.SYSSAVEI_FIRST_VERSION] <= SmithyChangedVersion && Data.equipData.Any(equip => equip?.level >= 5))
            apdat_.ExecEvent(SmithyChangedEvent);
    }

    /// <summary>Tests whether a piece of gear goes on the same part of the body as the worn one, and so can replace it.</summary>
    private static Func<EquipData, bool> FitsInto(EquipData worn) => worn.category switch
    {
        EquipData.CATEGORY_WEAPON or EquipData.CATEGORY_ACCESSORY => equip => equip.category == worn.category,
        EquipData.CATEGORY_ARMOR => equip => equip.type == worn.type,
        _ => _ => true,
    };

    /// <summary>What can be chosen comes first.</summary>
    private void SetTab(int tab, IEnumerable<BaseData> rows) => boxTabs_[tab] = [.. rows.OrderByDescending(row => IsSelectableItem(tab, row.id))];

    /// <summary>
    /// SetTab asks this when the box opens and drawing asks it again for a cell, so a row that runs
    /// out later turns dark without changing its place.
    /// </summary>
    public bool IsSelectableItem(int tab, int dataId)
    {
        bool isForEgg = purpose_ == ITEM_BOX_MODE_EGG_HATCH;
        switch (tab)
        {
            case ITEM_BOX_TAB_GENERAL_ITEM:
                return !isForEgg && apdat_.HasItem(null, Data.itemData[dataId]);
            case ITEM_BOX_TAB_ITEM:
                ItemData item = Data.itemData[dataId];
                if (purpose_ == ITEM_BOX_MODE_EQUIP || isForEgg && !item.feedsEggs) return false;
                return IsUsable(item);
            case ITEM_BOX_TAB_EQUIP:
                EquipData equip = Data.equipData[dataId];
                // The worn piece cannot be picked to replace itself. Gear with stock 0 still
                // counts at the smithy if somebody wears it. Without a user, the question of who
                // can wear it is skipped.
                return !isForEgg && dataId != wornEquipId_ && (equip.stock > 0 || purpose_ == ITEM_BOX_MODE_BLACK_SMITH && IsWorn(equip))
                    && (user_ == null || EquipData.CanEquip(user_, equip));
            default:
                return !isForEgg && purpose_ != ITEM_BOX_MODE_EQUIP && Data.skillData[dataId].stock > 0;
        }
    }

    private bool IsUsable(ItemData item) => apdat_.HasItem(Towns.currentTown, item) && !item.Check(ItemData.FLAG_UNUSEABLE);

    /// <summary>
    /// Walks through the entities that have equipment. Both callers test stock and purpose first,
    /// so the walk is spared unless the smithy meets gear with stock 0.
    /// </summary>
    private bool IsWorn(EquipData equip)
    {
        foreach (Entity human in world_.GetSubSet(ComponentType.Equip))
            if (Array.IndexOf(human.equip.dataIds, equip.id) >= 0) return true;
        return false;
    }

    protected override void OnUpdate()
    {
        apdat_.resCom.seb[ResCom.CommandIcons].Frame();
        apdat_.resCom.seb[ResCom.NewBadge].Frame();
        int keys = UpdateList(ref Entry);
        if (boxSwitchesTown_) SwitchTown(keys);
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) TakeFromEgg();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (ChosenRow is { } row && IsAvailable(row)) ChooseFromBox(row);
        }
        else if (purpose_ == ITEM_BOX_MODE_EGG_HATCH && apdat_.IsPushSoftLabel(AppData.SOFT_X1 + amountStep_))
        {
            // The amounts go round 1, 10, 50 and back to 1. The test above looks for the label of
            // the present step, so step and label must change together.
            amountStep_ = (amountStep_ + 1) % ITEM_BOX_MODE_EGG_ITEM_ADDITIONAL_NUMS_PER_TAP.Length;
            SetSoftLabel(AppData.SOFT_X1 + amountStep_, AppData.SOFT_KETTEI);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU) || apdat_.IsPushSoftLabel(AppData.SOFT_KETTEI)) Pop();
    }

    private bool IsAvailable(BaseData row)
    {
        switch (row)
        {
            case ItemData item:
                return IsUsable(item);
            case SkillData skill:
                return skill.stock > 0;
            case EquipData equip when purpose_ == ITEM_BOX_MODE_EQUIP:
                // Gear passes here even with stock 0, because ChooseFromBox answers that case with
                // its own event. Women's gear for a man is refused at once, which needs a user to
                // be present.
                if (!equip.Check(EquipData.FLAG_FOR_WOMEN) || user_!.human.gender != JobData.Man) return true;
                apdat_.ExecEvent(ForWomenEvent);
                return false;
            case EquipData equip:
                return equip.stock > 0 || purpose_ == ITEM_BOX_MODE_BLACK_SMITH && IsWorn(equip);
            default:
                return false;
        }
    }

    private void ChooseFromBox(BaseData row)
    {
        switch (purpose_)
        {
            case ITEM_BOX_MODE_EQUIP when row is EquipData equip:
                // The worn piece is tested first, since with no stock left it would otherwise be
                // reported as not owned. Gear that fails IsSelectableItem leaves the box open; a
                // fitting piece closes it and returns its id.
                if (equip.id == wornEquipId_) apdat_.ExecEvent(CurrentEquipEvent, arg: equip.name);
                else if (equip.stock < 1) apdat_.ExecEvent(HaveNoEquipEvent, arg: equip.name);
                else if (IsSelectableItem(ITEM_BOX_TAB_EQUIP, equip.id)) Pop(equip.id);
                break;
            case ITEM_BOX_MODE_EQUIP:
                apdat_.ExecEvent(CannotEquipEvent, arg: ((IName)row).name);
                break;
            case ITEM_BOX_MODE_BLACK_SMITH:
                if (row is EquipData) apdat_.Push(CreateEquipGrow(row.id));
                break;
            case ITEM_BOX_MODE_EGG_HATCH:
                // General items are ItemData too, so the tab has to be tested as well.
                if (row is ItemData food && Tab == ITEM_BOX_TAB_ITEM) PutIntoEgg(food);
                break;
            default:
                AskToUse(row);
                break;
        }
    }

    // Using and handing out

    private void AskToUse(BaseData row)
    {
        // Copied for the callback, which runs after the dialog is answered and needs the tab that
        // the row came from.
        int tab = Tab;
        // Declared before it is built, because the callback reads the chosen amount from the
        // dialog that owns it. At least 1 is used, whatever that amount holds.
        MessageDialog? question = null;
        question = MakeDialog(DIALOG_ITEM_USE, LT(useQuestions_[tab]), "使う\t戻る", method: result =>
        {
            if (result == 0) UseFromBox(tab, row, Math.Max(question!.chosenAmount_, 1));
        });
        if (row is ItemData item && tab == ITEM_BOX_TAB_GENERAL_ITEM)
        {
            (question.chosenAmount_, question.good_) = (1, item);
            question.asksAmount_ = item.Check(ItemData.FLAG_MULTIPLE_USABLE) && apdat_.GetItemStock(null, item) > 1;
        }
        apdat_.Push(question);
    }

    private void UseFromBox(int tab, BaseData row, int amount)
    {
        List<Entity> residents = [.. RealmSystem.GetResidents(world_, includeFriend: false)];
        // General items do not need residents here; the other tabs do nothing when there are none.
        if (tab == ITEM_BOX_TAB_GENERAL_ITEM) UseGeneral((ItemData)row, amount);
        else if (residents.Count == 0) return;
        else
            apdat_.Push(tab switch
            {
                // Only people of the town that is shown can eat what its stores hold.
                ITEM_BOX_TAB_ITEM => CreateResidentGrow(residents.Find(e => e.resident.town == Towns.currentTown) ?? residents[0], residents, cacheTry: false),
                ITEM_BOX_TAB_EQUIP => CreateResidentList(RESIDENT_LIST_MODE_EQUIP, townSwitch: true, dataId: row.id),
                _ => CreateSkillSlot(residents[0], residents, (SkillData)row),
            }, result =>
            {
                // Going back from the list for gear closes this box as well; results from the
                // other menus are ignored.
                if (tab == ITEM_BOX_TAB_EQUIP && result == MessageBox.WentBack) Pop();
            });
    }

    private void UseGeneral(ItemData item, int amount)
    {
        if (!apdat_.CheckItem(null, item, amount)) return;
        // Such an item needs a receiver, so item and amount move on to the list of residents
        // instead of being executed here.
        if (!item.IsGrobalEffect())
        {
            apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_ITEM_USE, townSwitch: true, dataId: item.id, amount: amount));
            return;
        }
        ItemUsageResult usage = apdat_.ExecuteItem(world_, item.id, amount);
        if (usage.Succeeded) ShowItemUse(item, usage, []);
        else apdat_.ExecEvent(usage.FailedEventId);
    }

    // Eggs

    private void PutIntoEgg(ItemData item)
    {
        // Nothing leaves the stores at this point, so what is already inside must be subtracted.
        // With 12 in stock, 10 inside and a step of 10, free is 2 and the entry grows to 12.
        int inside = eggItems_.GetValueOrDefault(item.id), free = apdat_.GetItemStock(Towns.currentTown, item) - inside;
        if (free < 1) return;
        // An item already inside skips the limit on kinds, for adding more of it does not raise
        // Count.
        if (eggItems_.Values.Sum() >= user_!.egg.remainingItemChargeNum) TellAtEntry("投入数が最大です");
        else if (inside == 0 && eggItems_.Count >= INSERT_ITEM_MAX) TellAtEntry("投入種類が最大です");
        else
        {
            eggItems_[item.id] = inside + Math.Min(ITEM_BOX_MODE_EGG_ITEM_ADDITIONAL_NUMS_PER_TAP[amountStep_], free);
            apdat_.PlaySe(ChosenSe);
        }
    }

    private void TakeFromEgg()
    {
        if (purpose_ != ITEM_BOX_MODE_EGG_HATCH || ChosenRow is not ItemData item || !eggItems_.TryGetValue(item.id, out int inside)) return;
        // Taking 10 from 15 leaves 5; taking 50 gives −35 and removes the entry. No entry may stay
        // at 0, because Count is compared with the limit on kinds.
        inside -= ITEM_BOX_MODE_EGG_ITEM_ADDITIONAL_NUMS_PER_TAP[amountStep_];
        if (inside > 0) eggItems_[item.id] = inside;
        else eggItems_.Remove(item.id);
    }

    /// <summary>
    /// VALUE_SELECT2 is also the base given to the scroll list, so joined with Entry it names the
    /// chosen cell.
    /// </summary>
    private void TellAtEntry(string text) => ShowToastAt(LT(text), GameView.ID_LIST, GameView.VALUE_SELECT2 | Entry);
}
