namespace form;

/// <summary>The town that a cart fetches from; the answer is entity1_.</summary>
[Menu(SubForm.TYPE_CART_SETTING_TARGET, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class CartTownChoice(Entity? fromTown) : CartChoice
{
    private List<Entity> towns_ = [];
    private readonly Entity? fromTown_ = fromTown;

    protected override void OnInit()
    {
        entity1_ = null;
        towns_ = [.. RealmTowns.Where(town => town != fromTown_)];
        InitChoices(towns_.Count, CartSettingTarget_DrawScrollListElement);
    }

    protected override void OnUpdate() => UpdateChoice(() => entity1_ = towns_[select_]);

    protected override void OnDraw(Graphics g) => DrawChoices(g);

    private void CartSettingTarget_DrawScrollListElement(Graphics g, int index, int x, int y) => DrawChoice(g, LT(towns_[index].town.name), x, y);
}
