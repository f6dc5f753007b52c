/*
 * Edits the carter, the source town and the cargo of one cart building. OnInit loads what is
 * stored with the present carter, OnUpdate opens a list for each setting and takes over the answer
 * of the one that closed, and SetCarter hands all three to AISystem.HireCarter. Until then changes
 * live only in the fields, so going back drops them. RetireCarter is the exception and acts at
 * once.
 */
namespace form;

/// <summary>Who fetches what from which town. The choices only take effect when the player presses "decide".</summary>
[Menu(SubForm.TYPE_CART_SETTING, IsQuiet = true)]
public sealed class CartSetting(Entity building) : StaffMenu(building)
{
    internal Entity? carter_;
    internal Entity? town_;
    private CartCargo selectedCargo_ = CartCargo.Null;

    protected override void OnInit()
    {
        (town_, selectedCargo_) = (null, CartCargo.Null);
        carter_ = TownSystem.SearchStaff(world_, building_);
        // Cargo and town are stored with the carter and not with the building, so without a carter
        // both stay unset.
        if (carter_ == null) return;
        // Here -1 means that no cargo is stored. The field then stays CartCargo.Null and the
        // option isn't read.
        int paramId = carter_.ai.bi.Get(BKI.TRANSPORT_CARGO_PARAM_ID, defaultValue: -1);
        if (paramId != -1) selectedCargo_ = new CartCargo(paramId, carter_.ai.bi.Get(BKI.TRANSPORT_CARGO_OPTION, 0));
        town_ = world_.GetEntity(carter_.ai.bl.Get(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, defaultValue: -1));
    }

    protected override void OnUpdate()
    {
        SubForm? closed = TakeClosedMenu();
        // A list that was left without a choice has a Null cargo or a null town, so neither case
        // overwrites the old setting.
        if (closed is CartCargoChoice { Cargo: { IsNull: false } cargo }) selectedCargo_ = cargo;
        else if (closed is CartTownChoice { Answer: { } town }) town_ = town;
        else if (TakeChosenResident(closed) is { } resident) carter_ = resident;

        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) AskStaff();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) Ask(CreateCartSettingTarget(building_.facility.belongTown, selectedCargo_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) Ask(CreateCartSettingRes(town_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER4)) RetireCarter();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SetCarter();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void RetireCarter()
    {
        if (carter_ == null) return;
        AISystem.RetireCarter(building_, carter_);
        (carter_, town_, selectedCargo_) = (null, null, CartCargo.Null);
    }

    private void SetCarter()
    {
        // Only the carter and the town are required. With no cargo chosen, the ParamId and Option
        // of CartCargo.Null are passed on. OnDraw gives the decide button the same condition.
        if (carter_ == null || town_ == null) return;
        AISystem.HireCarter(building_, carter_, town_, selectedCargo_.ParamId, selectedCargo_.Option);
        Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawStaffWindow(g, "荷車の設定", "他の街から資源をもらいます");
        DrawWorkGround(g);
        g.PushClip(14, 48, 208, 138);
        if (carter_ == null) DrawScaledChipModel(g, building_.mapChip.data, winW_ / 2, 98);
        else DrawHuman(g, carter_, 128, 109, HumanResourceSet.TYPE_CART, ResChara.Cart, Direction.RIGHT, loopCounter_);
        g.PopClip();
        if (carter_ != null)
        {
            g.PushFont(10);
            // The bubble hops by one pixel every ten ticks: its y is 82 for counts 0 to 9, 83 for
            // 10 to 19, then 82 again.
            DrawFukidashiMini(g, LT("がんばるぞ"), winW_ / 2, 82 + loopCounter_ / 10 % 2, labelText_);
            g.PopFont();
        }
        string none = LT("未設定");
        DrawSettingRow(g, 20, 115, 196, 22, LT("担当者"), GetStaffName(carter_), GameView.VALUE_KEY | KEY_BIT_USER1);
        DrawSettingRow(g, 20, 138, 196, 22, LT("行先"), town_ is { isDestroyed: false } town ? town.town.shownName : none, GameView.VALUE_KEY | KEY_BIT_USER2);
        DrawSettingRow(g, 20, 161, 196, 22, LT("運ぶ資源"), selectedCargo_.IsNull ? none : selectedCargo_.Name, GameView.VALUE_KEY | KEY_BIT_USER3);
        DrawStaffButtons(g, Canvas.KEY_USER4, carter_ != null, Canvas.KEY_SELECT, carter_ != null && town_ != null);
    }
}
