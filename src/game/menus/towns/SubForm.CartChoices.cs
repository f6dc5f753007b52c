/*
 * Offers the towns or the cargoes as a small pop-up list and leaves the choice in a field for the
 * menu that opened it. Both menus fill a ScrollList through InitChoices and share UpdateChoice and
 * DrawChoices; they differ in their names and in the action that stores the chosen line. The
 * result is cleared at opening and set just before Pop, so the opener can tell a choice from a
 * cancel.
 */
namespace form;

// Small lists over the cart's settings: the town (to entity1_) and the cargo (to selectedCargo_).
public sealed partial class SubForm
{
    /// <summary>
    /// A line's number is its index here, both for its name and for the cargo chosen, so a new
    /// order moves both together.
    /// </summary>
    private static readonly CartCargo[] cargos_ =
    [
        new(Param.Grass, 0), new(Param.Wood, 0), new(Param.Food, 0), new(Param.Iron, 0), new(Param.MagicStone, 0),
        new(Param.Item, ItemData.FLAG_TRANSPORT_FOOD), new(Param.Item, ItemData.FLAG_TRANSPORT_EXCEPT_FOOD),
        new(Param.CopperCoin, 0), new(Param.SilverCoin, 0), new(Param.GoldCoin, 0),
    ];

    private static readonly MenuMode cartTarget_ = new(TYPE_CART_SETTING_TARGET)
    {
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitCartSettingTarget(),
        Update = form => form.UpdateChoice(() => form.entity1_ = form.entities_[form.select_]),
        Draw = (form, g) => form.DrawChoices(g),
    };

    private static readonly MenuMode cartCargo_ = new(TYPE_CART_SETTING_RES)
    {
        Window = AppData.WINDOW_NONE,
        Init = form => form.InitCartSettingRes(),
        Update = form => form.UpdateChoice(() => form.selectedCargo_ = cargos_[form.select_]),
        Draw = (form, g) => form.DrawChoices(g),
    };

    /// <param name="fromTown">The town that isn't offered.</param>
    public static SubForm CreateCartSettingTarget(Entity? fromTown) => new(TYPE_CART_SETTING_TARGET) { entity2_ = fromTown };

    public static SubForm CreateCartSettingRes() => new(TYPE_CART_SETTING_RES);

    private void InitCartSettingTarget()
    {
        // entity1_ is the answer and has to start empty; entity2_ is the question, the town to
        // leave out. If that is null, the filter drops no town.
        entity1_ = null;
        entities_ = [.. RealmTowns.Where(town => town != entity2_)];
        InitChoices(entities_.Count, index => LT(entities_[index].town.name));
    }

    private void InitCartSettingRes()
    {
        selectedCargo_ = CartCargo.Null;
        InitChoices(cargos_.Length, index => cargos_[index].Name);
    }

    private void InitChoices(int count, Func<int, string> name)
    {
        scrollList_ = new ScrollList(1, 5, count, count, 27, 0, GameView.VALUE_SELECT, 0, true).SetElementSize(104, 27).SetListAreaHeightMax(130);
        // name is called at each drawing and looks into entities_ or cargos_, so these must keep
        // matching the list's count.
        ScrollListElementRender = (g, index, x, y) =>
        {
            apdat_.resCom.DrawSebEx(g, x, y, ResCom.JobRow, 0);
            g.PushFont(10);
            g.DrawString2(name(index), x + 52, y + 13, Centre, Lib.BLACK);
            g.PopFont();
        };
    }

    private void UpdateChoice(Action choose)
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // As uint, -1 becomes 4294967295, so one comparison refuses both a negative line and
            // one past the end, and with an empty list any line.
            if ((uint)select_ >= (uint)scrollList_!.elementsNum) return;
            choose();
            Pop();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void DrawChoices(Graphics g)
    {
        // The box fades in while it slides up from 15 to 0. The two blend shares add up to 255:
        // alpha 100 leaves 155 for what lies behind.
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80), offset = Graph.Easing(15, 0, 5, loopCounter_, 80);
        apdat_.SetOffsetPosCenter(g, 120, 140);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        DrawNoteBox(g, 0, offset, 120, 140);
        if (scrollList_!.elementsNum > 0) DrawScrollList(g, 4, offset + 5);
        else TextLayout.Draw(g, LT("他の街がありません"), 4, offset + 5, 112, 130, Lib.BLACK, 4, Centre);
        g.PopRenderMode();
    }
}
