/*
 * Sets a cart park's carter, destination town and cargo. Init copies the present settings from the
 * carter's AI data into entity2_, entity3_ and selectedCargo_. Each of the three has a key that
 * opens a menu to choose from, and a later update takes the answer from that menu once it has
 * closed. The select key hands all three to HireCarter and closes, while the retire key acts
 * immediately.
 */
namespace form;

// Who fetches what from which town. entity1_ is the cart park, entity2_ the carter, entity3_ the town. Nothing counts before "decide".
public sealed partial class SubForm
{
    private static readonly MenuMode cart_ = new(TYPE_CART_SETTING)
    {
        Init = form => form.InitCartSetting(),
        Update = form => form.UpdateCartSetting(),
        Draw = (form, g) => form.DrawCartSetting(g),
    };

    private CartCargo selectedCargo_ = CartCargo.Null;

    public static SubForm CreateCartSetting(Entity cartPark) => new(TYPE_CART_SETTING) { entity1_ = cartPark };

    private void InitCartSetting()
    {
        (entity3_, selectedCargo_) = (null, CartCargo.Null);
        entity2_ = TownSystem.SearchStaff(world_, entity1_);
        // Without a carter there is no AI data to read, so town and cargo stay cleared.
        if (entity2_ == null) return;
        // -1 stands for no stored cargo and leaves selectedCargo_ at Null; the option is read only
        // when there is a cargo for it to refine.
        int paramId = entity2_.ai.bi.Get(BKI.TRANSPORT_CARGO_PARAM_ID, -1);
        if (paramId != -1) selectedCargo_ = new CartCargo(paramId, entity2_.ai.bi.Get(BKI.TRANSPORT_CARGO_OPTION, 0));
        entity3_ = world_.GetEntity(entity2_.ai.bl.Get(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, -1));
    }

    private void UpdateCartSetting()
    {
        SubForm? closed = TakeClosedMenu();
        // The lists clear their result when they open, so one left without a choice comes back
        // with a null cargo or town. The patterns then fail and the earlier setting stays.
        if (closed is { type_: TYPE_CART_SETTING_RES, selectedCargo_.IsNull: false }) selectedCargo_ = closed.selectedCargo_;
        else if (closed is { type_: TYPE_CART_SETTING_TARGET, entity1_: { } town }) entity3_ = town;
        else if (TakeChosenResident(closed) is { } resident) entity2_ = resident;

        // One key is handled per update. The park's own town goes along to the destination list,
        // which leaves it out.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) AskStaff();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) Ask(CreateCartSettingTarget(entity1_!.facility.belongTown));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) Ask(CreateCartSettingRes());
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER4)) RetireCarter();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SetCarter();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void RetireCarter()
    {
        if (entity2_ == null) return;
        // Takes effect without the select key. The menu stays open with its three settings
        // cleared, ready for another carter.
        AISystem.RetireCarter(entity1_!, entity2_);
        (entity2_, entity3_, selectedCargo_) = (null, null, CartCargo.Null);
    }

    private void SetCarter()
    {
        // Carter and town are required, as for the button drawn in DrawCartSetting. A cargo isn't:
        // Null goes on as ParamId -1 and Option 0.
        if (entity2_ == null || entity3_ == null) return;
        AISystem.HireCarter(entity1_!, entity2_, entity3_, selectedCargo_.ParamId, selectedCargo_.Option);
        Pop();
    }

    private void DrawCartSetting(Graphics g)
    {
        DrawStaffWindow(g, "荷車の設定", "他の街から資源をもらいます");
        DrawWorkGround(g);
        g.PushClip(14, 48, 208, 138);
        if (entity2_ == null) DrawScaledChipModel(g, entity1_!.mapChip.data, winW_ / 2, 98);
        else DrawHuman(g, entity2_, 128, 109, HumanResourceSet.TYPE_CART, ResChara.Cart, Direction.RIGHT, loopCounter_);
        g.PopClip();
        if (entity2_ != null)
        {
            g.PushFont(10);
            // The bubble hops by one pixel every ten counts: counter 9 gives 82 + 0, counter 10
            // gives 82 + 1, counter 20 gives 82 again.
            DrawFukidashiMini(g, LT("がんばるぞ"), winW_ / 2, 82 + loopCounter_ / 10 % 2, labelText_);
            g.PopFont();
        }
        string none = LT("未設定");
        DrawSettingRow(g, 20, 115, 196, 22, LT("担当者"), GetStaffName(entity2_), GameView.VALUE_KEY | KEY_BIT_USER1);
        DrawSettingRow(g, 20, 138, 196, 22, LT("行先"), entity3_ is { isDestroyed: false } town ? LT(town.town.name) : none, GameView.VALUE_KEY | KEY_BIT_USER2);
        DrawSettingRow(g, 20, 161, 196, 22, LT("運ぶ資源"), selectedCargo_.IsNull ? none : selectedCargo_.Name, GameView.VALUE_KEY | KEY_BIT_USER3);
        DrawStaffButtons(g, Canvas.KEY_USER4, entity2_ != null, Canvas.KEY_SELECT, entity2_ != null && entity3_ != null);
    }

    /// <summary>What a cart carries.</summary>
    /// <param name="ParamId">A material, a coin or the items; −1 for nothing.</param>
    /// <param name="Option">Which items: a flag of <see cref="ItemData"/>.</param>
    public readonly record struct CartCargo(int ParamId, int Option)
    {
        /// <summary>
        /// Use this and not default, which would have ParamId 0 and so count as a cargo.
        /// </summary>
        public static readonly CartCargo Null = new(-1, 0);

        public bool IsNull => ParamId == -1;

        public bool IsNotNull => !IsNull;

        /// <summary>Marked-up: materials and coins have their picture in front.</summary>
        public string Name => ParamId switch
        {
            -1 => "",
            Param.Item => Option switch
            {
                ItemData.FLAG_TRANSPORT_FOOD => LT("食べ物"),
                ItemData.FLAG_TRANSPORT_EXCEPT_FOOD => LT("食べ物以外"),
                _ => "",
            },
            _ => $"<pic={Param.PicKeys[ParamId]}> {LT(Param.Names[ParamId])}",
        };
    }
}
