/*
 * Shows the icon, name and amount of goods just put into the stores until the player closes it; it
 * only reports, so the purchase must be done before it is pushed.
 */
namespace form;

/// <summary>Tells what the player has just bought in the material shop.</summary>
[Menu(SubForm.TYPE_MATERIAL_BUY, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class MaterialBuy(int itemId, int amount) : SubForm
{
    private readonly int itemId_ = itemId;
    private readonly int amount_ = amount;

    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(SeClick);
        // The first ten updates ignore the keys, so the press that bought the goods can't close
        // the message too.
        if (++frame_ > 10 && apdat_.IsPushSoftLabel(AppData.SOFT_MODORU, Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        ItemData item = Data.itemData[itemId_];
        BeginBelt(g);
        DrawItemIcon(g, 42, 32, item, Centre);
        TextLayout.Draw(g, LT("アイテム倉庫に<br><0>を<1>個しまった", [item.name, amount_]), 77, 0, 160, 64, Lib.BLACK, 8, anchor: Centre);
        EndBelt(g);
    }
}
