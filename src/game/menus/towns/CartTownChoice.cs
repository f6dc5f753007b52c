/*
 * Lists the towns of the realm except the one it is given, each with its stock. OnInit copies the
 * towns into a list of its own, so that row numbers keep their meaning while the menu is open, and
 * confirming a row puts its town in Answer. If no cargo has been picked yet, a row shows the
 * town's largest resource instead.
 */
namespace form;

/// <summary>The town that a cart fetches from.</summary>
[Menu(SubForm.TYPE_CART_SETTING_TARGET, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class CartTownChoice(Entity? fromTown, SubForm.CartCargo cargo) : CartChoice
{
    private List<Entity> towns_ = [];
    private readonly Entity? fromTown_ = fromTown;
    private readonly CartCargo cargo_ = cargo;

    /// <summary>The town that was chosen, for the menu that asked.</summary>
    internal Entity? Answer { get; private set; }

    protected override void OnInit()
    {
        Answer = null;
        towns_ = [.. RealmTowns.Where(town => town != fromTown_)];
        InitChoices(towns_.Count, CartSettingTarget_DrawScrollListElement);
    }

    protected override void OnUpdate() => UpdateChoice(() => Answer = towns_[select_]);

    protected override void OnDraw(Graphics g) => DrawChoices(g);

    private void CartSettingTarget_DrawScrollListElement(Graphics g, int index, int x, int y) =>
        DrawChoice(g, LT(towns_[index].town.name), x, y, cargo_.IsNull ? DescribeStores(towns_[index]) : cargo_.Name + " " + CountStock(towns_[index], cargo_));

    /// <summary>What the town has most of.</summary>
    private string DescribeStores(Entity town)
    {
        // The + 1 takes in MagicStone itself. On a tie the lowest id wins, so if all are 0 the row
        // shows Grass with 0.
        int most = Enumerable.Range(Param.Grass, Param.MagicStone - Param.Grass + 1).MaxBy(id => apdat_.GetPoint(id, town));
        return LT(Param.Names[most]) + " " + apdat_.GetPoint(most, town);
    }
}
