/*
 * Offers a fixed list of cargoes, each with the amount that the given town has if there is one.
 * OnInit clears the answer, CartChoice runs the list, and confirming a row stores its entry in
 * Cargo. The opener reads Cargo after the menu has closed; Null means that nothing was picked.
 */
namespace form;

/// <summary>What a cart carries.</summary>
[Menu(SubForm.TYPE_CART_SETTING_RES, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class CartCargoChoice(Entity? fromTown) : CartChoice
{
    internal CartCargo Cargo { get; private set; } = CartCargo.Null;

    /// <summary>
    /// The row number is the index into this array. Param.Item stands twice, as the option flag
    /// splits food from other items.
    /// </summary>
    private static readonly CartCargo[] cargos_ =
    [
        new(Param.Grass, 0), new(Param.Wood, 0), new(Param.Food, 0), new(Param.Iron, 0), new(Param.MagicStone, 0),
        new(Param.Item, ItemData.FLAG_TRANSPORT_FOOD), new(Param.Item, ItemData.FLAG_TRANSPORT_EXCEPT_FOOD),
        new(Param.CopperCoin, 0), new(Param.SilverCoin, 0), new(Param.GoldCoin, 0),
    ];

    protected override void OnInit()
    {
        Cargo = CartCargo.Null;
        InitChoices(cargos_.Length, CartSettingRes_DrawScrollListElement);
    }

    protected override void OnUpdate() => UpdateChoice(() => Cargo = cargos_[select_]);

    protected override void OnDraw(Graphics g) => DrawChoices(g);

    private void CartSettingRes_DrawScrollListElement(Graphics g, int index, int x, int y) =>
        DrawChoice(g, cargos_[index].Name, x, y, fromTown is { isDestroyed: false } town ? CountStock(town, cargos_[index]).ToString() : null);
}
