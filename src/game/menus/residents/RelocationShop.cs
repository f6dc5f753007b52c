/*
 * Shows the residents who wait to move, and in normal mode also the free places and an offer to
 * add more. OnInit turns the office's state into typed rows; the choice in OnUpdate and the look
 * of a row both follow from that type. In the other mode the rows are people to decide on, and the
 * list may be empty. Buying places runs OnInit again, so that the rows match the new capacity.
 */
namespace form;

/// <summary>The moving office, where residents wait for another town.</summary>
[Menu(SubForm.TYPE_RELOCATION_SHOP, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class RelocationShop(int purpose = SubForm.RELOCATION_SELECT_MODE_NORMAL, Entity? town = null) : SubForm
{
    /// <summary>
    /// Relocator is set for rows of that type and null for vacancies and the expansion.
    /// </summary>
    public readonly record struct RelocationShopElement(RelocationShopElementType Type, Entity? Relocator = null);

    /// <summary>
    /// Passed on to the profile of the chosen resident; null when the menu was opened without a
    /// town.
    /// </summary>
    private readonly Entity? town_ = town;
    private List<RelocationShopElement> relocationElements_ = [];
    /// <summary>One of RELOCATION_SELECT_MODE_….</summary>
    private readonly int purpose_ = purpose;

    protected override void OnInit()
    {
        RelocationSystem office = world_.GetSystem<RelocationSystem>();
        relocationElements_ = [.. office.relocators.Select(human => new RelocationShopElement(RelocationShopElementType.Relocator, human))];
        if (purpose_ == RELOCATION_SELECT_MODE_NORMAL)
        {
            // Fills up to the capacity: three people and five places give two vacancies, and the
            // expansion may follow as a sixth row. With no place left nothing is added.
            while (relocationElements_.Count < office.RelocationShopMaxCapacity)
                relocationElements_.Add(new RelocationShopElement(RelocationShopElementType.Vacancy));
            if (office.CanExpandRelocationShopMaxCapacity) relocationElements_.Add(new RelocationShopElement(RelocationShopElementType.Expansion));
        }
        scrollList_ = CreatePlaceList(relocationElements_.Count);
        ScrollListElementRender = DrawRelocationSelectListBox;
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // An empty list has no row to choose, and reading one would fail.
            if (select_ >= relocationElements_.Count) return;
            // The pattern matches a row with a person. Vacancies come next, which leaves the
            // expansion for the last branch.
            if (relocationElements_[select_] is { Relocator: { } human })
                apdat_.Push(CreateResidentProfile(human, purpose_ == RELOCATION_SELECT_MODE_NORMAL ? RESIDENT_CTRL_RELOCATOR_DETAIL
                    : RESIDENT_CTRL_DECIDE_RELOCATION, town: town_));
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
        // The steps inside run after the player has agreed to pay, not when AskToExpand is called.
        AskToPay(LT(Define.RELOCATION_SHOP_EXPANSION_CONFIRM_DIALOG_TEXT, [places, cost]), cost, () =>
        {
            // If the office refuses, the rows and the scroll position stay as they are and no
            // message appears.
            if (!office.ExpandRelocationShopMaxCapacity()) return;
            OnInit();
            // OnInit has just replaced scrollList_, so scrolling earlier would move the old list.
            // The new vacancies are near the end.
            scrollList_!.ScrollToBottom();
            apdat_.Push(CreateMessageBox(LT(Define.RELOCATION_SHOP_EXPANDED_MESSAGE_BOX_TEXT, [places, office.RelocationShopMaxCapacity]), SeClick));
        });
    }

    protected override void OnDraw(Graphics g)
    {
        string title = LT("引越し屋");
        // Reads "3/5" for three people and five places. The expansion row isn't a place and is
        // left out of the second number.
        if (purpose_ == RELOCATION_SELECT_MODE_NORMAL)
            title += $" {relocationElements_.Count(e => e.Type == RelocationShopElementType.Relocator)}/{relocationElements_.Count(e => e.Type != RelocationShopElementType.Expansion)}";
        DrawWindow(g, title, WINDOW_FLAG_CLOSE);
        DrawHallBox(g, 11, 28, 214, 174);
        // Without people this can happen in the mode that adds no vacancies.
        if (relocationElements_.Count == 0) DrawAssistFukidashi(g, LT("該当する住民がいません…"), 36, 100, 164, 24);
        else DrawScrollList(g, 14, 30);
        DrawAssistCaption(g, LT("他の街に引越したい住民を選んでください"), 8, 198);
    }

    private void DrawRelocationSelectListBox(Graphics g, int index, int x, int y)
    {
        RelocationShopElement element = relocationElements_[index];
        if (element.Type == RelocationShopElementType.Expansion)
        {
            string text = LT("引越し屋 +<0>個拡張<br><pic=money><1>",
                [Define.RELOCATION_SHOP_ADDITIONAL_NUM_PER_EXPANSION, Define.RELOCATION_SHOP_EXPANSION_DIA_COST]);
            Lib.FillBox3(g, x, y, HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H, frameOuter_, frameInner_, frameFill_);
            TextLayout.Draw(g, text, x, y, HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H, AppData.ColorBlack, 4, anchor: Centre);
            return;
        }
        // A vacancy passes null here, and the button below then offers to choose somebody instead
        // of showing details.
        DrawWaiting(g, x, y, element.Relocator);
        DrawRequestButton(g, LT(element.Relocator != null ? "詳細" : "担当選択"), x + 145, y + 20, 0);
    }
}
