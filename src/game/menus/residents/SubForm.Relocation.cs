/*
 * Runs the choice between three ways to find a resident, and the list of the office where people
 * wait to move. The choice either closes plainly, for the normal way, or gives its place to the
 * office or the day care center, passing the town on. The office has two modes: the normal one
 * also shows vacant places and an offer to expand, the other shows just the people who can be
 * called. Both menus take their data in Init, and the office runs its Init again after an
 * expansion because the rows have changed.
 */
namespace form;

// The moving office, where residents wait for another town, and the choice between the ways to find somebody new.
public sealed partial class SubForm
{
    public const int RELOCATION_SELECT_MODE_NORMAL = 0, RELOCATION_SELECT_MODE_CHOOSE_RELOCATOR = 1;

    public enum RelocationShopElementType
    {
        Vacancy,
        Relocator,
        /// <summary>More places for coins.</summary>
        Expansion,
    }

    /// <summary>
    /// Relocator is filled in only for rows of type Relocator. Selecting and drawing both use a
    /// null here to tell a place without a person.
    /// </summary>
    public readonly record struct RelocationShopElement(RelocationShopElementType Type, Entity? Relocator = null);

    private static readonly MenuMode relocationShop_ = new(TYPE_RELOCATION_SHOP)
    {
        Offset = 13,
        Window = AppData.WINDOW_BASE,
        Init = form => form.InitRelocationSelect(),
        Update = form => form.UpdateRelocationSelect(),
        Draw = (form, g) => form.DrawRelocationSelect(g),
    };

    private static readonly MenuMode findingWay_ = new(TYPE_NEW_RESIDENT_FINDING_WAY_SELECT)
    {
        Offset = 13,
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitNewResidentFindingWaySelect(),
        Update = form => form.UpdateNewResidentFindingWaySelect(),
        Draw = (form, g) => form.DrawNewResidentFindingWaySelect(g),
    };

    /// <summary>
    /// The order is shared with wayCounts_ and with the keys from KEY_USER1 on, so all three must
    /// change together.
    /// </summary>
    private static readonly string[] ways_ = ["通常の方法で探す", "引越し屋から探す", "保育所から探す"];

    private List<RelocationShopElement> relocationElements_ = [];

    // The way
    /// <summary>How many people each way offers.</summary>
    private int[] wayCounts_ = [];

    /// <summary>The result when another menu takes over.</summary>
    private const int OtherMenu = 1;

    public static SubForm CreateNewResidentFindingWaySelect(Entity town) => new(TYPE_NEW_RESIDENT_FINDING_WAY_SELECT) { entity1_ = town };

    /// <summary>
    /// The normal way has no number of its own. Its 0 keeps the number circle away, and the drawing
    /// enables its button regardless.
    /// </summary>
    private void InitNewResidentFindingWaySelect() =>
        wayCounts_ = [0, world_.GetSystem<RelocationSystem>().relocatorsCount, world_.GetSystem<FamilySystem>().CountAdultInDayCareCenter()];

    private void UpdateNewResidentFindingWaySelect()
    {
        // The normal way closes the menu just as going back does, with no result of its own. The
        // other two keys test the count again, so a way that offers nobody does nothing when its
        // key comes.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2) && wayCounts_[1] > 0) GoOnWith(CreateRelocationSelect(RELOCATION_SELECT_MODE_CHOOSE_RELOCATOR, entity1_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3) && wayCounts_[2] > 0) GoOnWith(CreateDayCareCenter(DAY_CARE_CENTER_MODE_SELECT_CHILD_ASSIGN_TO_TOWN, entity1_));
    }

    private void GoOnWith(SubForm menu)
    {
        // This menu is popped before the next is pushed, so that the next one replaces it instead
        // of lying on top. The result lets the receiver tell this from a plain close.
        Pop(OtherMenu);
        apdat_.Push(menu);
    }

    private void DrawNewResidentFindingWaySelect(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 174, 190);
        for (int i = 0; i < ways_.Length; i++)
        {
            // The shift gives the keys that the update checks by name only while KEY_USER1,
            // KEY_USER2 and KEY_USER3 are neighbouring bits.
            DrawButton2(g, LT(ways_[i]), 0, 66 * i, Canvas.KEY_USER1 << i, Lib.WHITE, i == 0 || wayCounts_[i] > 0, seb: ResCom.ChoiceBox, boldColor: AppData.ColorGray);
            if (wayCounts_[i] > 0) apdat_.DrawNumberCircle(g, 17, 66 * i + 13, wayCounts_[i]);
        }
    }

    // The office

    /// <param name="town">Who calls somebody; null to send someone there.</param>
    public static SubForm CreateRelocationSelect(int mode, Entity? town) => new(TYPE_RELOCATION_SHOP) { mode_ = mode, entity1_ = town };

    private void InitRelocationSelect()
    {
        RelocationSystem office = world_.GetSystem<RelocationSystem>();
        // The rows are a list of their own, made at this moment. They don't follow later changes
        // in the office until this method runs again.
        relocationElements_ = [.. office.relocators.Select(human => new RelocationShopElement(RelocationShopElementType.Relocator, human))];
        // Vacant rows fill the list up to the capacity: 2 people and a capacity of 5 give 3
        // vacancies, and the offer to expand makes a sixth row. If more people wait than there are
        // places, all of them stay listed and no vacancy is added.
        if (mode_ == RELOCATION_SELECT_MODE_NORMAL)
        {
            while (relocationElements_.Count < office.RelocationShopMaxCapacity) relocationElements_.Add(new RelocationShopElement(RelocationShopElementType.Vacancy));
            if (office.CanExpandRelocationShopMaxCapacity) relocationElements_.Add(new RelocationShopElement(RelocationShopElementType.Expansion));
        }
        scrollList_ = CreatePlaceList(relocationElements_.Count);
        ScrollListElementRender = DrawRelocationSelectListBox;
    }

    private void UpdateRelocationSelect()
    {
        if (scrollList_!.Update(true) != 0) select_ = scrollList_.GetCursorIndex();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Guards the empty list, where select_ has no row to point to.
            if (select_ >= relocationElements_.Count) return;
            // The mode decides what the profile is opened for: looking at somebody who waits, or
            // deciding to take them in. A vacancy opens the list of residents instead, and what
            // remains is the offer to expand.
            if (relocationElements_[select_] is { Relocator: { } human })
                apdat_.Push(CreateResidentProfile(human, mode_ == RELOCATION_SELECT_MODE_NORMAL ? RESIDENT_CTRL_RELOCATOR_DETAIL : RESIDENT_CTRL_DECIDE_RELOCATION, town: entity1_));
            else if (relocationElements_[select_].Type == RelocationShopElementType.Vacancy)
                apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_RELOCATION_SELECT, townSwitch: true));
            else AskToExpand();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void AskToExpand()
    {
        const int places = Define.RELOCATION_SHOP_ADDITIONAL_NUM_PER_EXPANSION, cost = Define.RELOCATION_SHOP_EXPANSION_DIA_COST;
        RelocationSystem office = world_.GetSystem<RelocationSystem>();
        // The steps are nested callbacks: the payment starts only after a yes, and the expansion
        // runs only from the callback of the payment.
        apdat_.Push(MakeDialog(LT(Define.RELOCATION_SHOP_EXPANSION_CONFIRM_DIALOG_TEXT, [places, cost]), ButtonHaiIIe, method: result =>
        {
            if (result == Yes)
                apdat_.PayCost(cost, AppData.CURRENCY_COIN, _ =>
                {
                    if (!office.ExpandRelocationShopMaxCapacity()) return;
                    // The rows and the scroll list are made anew first, since ScrollToBottom must
                    // act on the new list. The message after it reads the capacity as it is after
                    // the expansion.
                    InitRelocationSelect();
                    scrollList_!.ScrollToBottom();
                    apdat_.Push(CreateMessageBox(LT(Define.RELOCATION_SHOP_EXPANDED_MESSAGE_BOX_TEXT, [places, office.RelocationShopMaxCapacity]), SeClick));
                });
        }));
    }

    private void DrawRelocationSelect(Graphics g)
    {
        string title = LT("引越し屋");
        // The second number counts the rows for places, without the offer to expand, so 2 people
        // and 3 vacancies read 2/5. The other mode has no vacant rows and shows no numbers.
        if (mode_ == RELOCATION_SELECT_MODE_NORMAL)
            title += $" {relocationElements_.Count(e => e.Type == RelocationShopElementType.Relocator)}/{relocationElements_.Count(e => e.Type != RelocationShopElementType.Expansion)}";
        DrawWindow(g, title, WINDOW_FLAG_CLOSE);
        DrawHallBox(g, 11, 28, 214, 174);
        if (relocationElements_.Count == 0) DrawAssistFukidashi(g, LT("該当する住民がいません…"), 36, 100, 164, 24);
        else DrawScrollList(g, 14, 30);
        DrawAssistCaption(g, LT("他の街に引越したい住民を選んでください"), 8, 198);
    }

    private void DrawRelocationSelectListBox(Graphics g, int index, int x, int y)
    {
        RelocationShopElement element = relocationElements_[index];
        if (element.Type == RelocationShopElementType.Expansion)
        {
            string text = LT("引越し屋 +<0>個拡張<br><pic=money><1>", [Define.RELOCATION_SHOP_ADDITIONAL_NUM_PER_EXPANSION, Define.RELOCATION_SHOP_EXPANSION_DIA_COST]);
            Lib.FillBox3(g, x, y, HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H, frameOuter_, frameInner_, frameFill_);
            TextLayout.Draw(g, text, x, y, HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H, AppData.ColorBlack, 4, Centre);
            return;
        }
        // For a vacancy the person passed on is null, and the button below then offers to pick
        // somebody instead of showing details.
        DrawWaiting(g, x, y, element.Relocator);
        DrawRequestButton(g, LT(element.Relocator != null ? "詳細" : "担当選択"), x + 145, y + 20, 0);
    }
}
