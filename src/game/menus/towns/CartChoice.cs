/*
 * Runs the short pick lists that open over the menu of a cart. A subclass calls InitChoices when
 * it opens, UpdateChoice on each update and DrawChoices on each draw, and its row renderer calls
 * DrawChoice, with CountStock for the figure. The list and select_ belong to the base class; the
 * subclass turns select_ into its answer in the callback that it passes to UpdateChoice.
 */
namespace form;

/// <summary>Small lists that open over the menu of a cart: what it carries, and from which town.</summary>
public abstract class CartChoice : SubForm
{
    protected void InitChoices(int count, ScrollListElementRenderMethod draw)
    {
        ShowList(draw, count, width: 104, height: 27, area: 130);
    }

    /// <param name="stock">What a town has in store, written below the name.</param>
    protected void DrawChoice(Graphics g, string name, int x, int y, string? stock = null)
    {
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.JobRow, 0);
        g.PushFont(10);
        // Without a stock figure the name sits in the middle of the 27 pixel row. With one it
        // moves up from 13 to 8, to leave room for the figure at 19.
        g.DrawString2(name, x + 52, stock == null ? y + 13 : y + 8, Centre, Lib.BLACK);
        g.PopFont();
        if (stock == null) return;
        g.PushFont(8);
        g.DrawString2(stock, x + 52, y + 19, Centre, AppData.ColorBrown);
        g.PopFont();
    }

    /// <summary>How much of a cargo a town has.</summary>
    protected int CountStock(Entity town, CartCargo cargo) => cargo.ParamId switch
    {
        Param.Item => world_.GetSystem<WarehouseSystem>().SearchWarehousesHasStock(town, Param.Item).Sum(store => store.cell.children.Count(child =>
            child is { hasProduct: true, product.itemData: { } item } && item.Check(cargo.Option))),
        Param.CopperCoin => world_.GetSystem<CoinSystem>().GetTownDeposit(town, ItemData.CopperCoinItem!),
        Param.SilverCoin => world_.GetSystem<CoinSystem>().GetTownDeposit(town, ItemData.SilverCoinItem!),
        Param.GoldCoin => world_.GetSystem<CoinSystem>().GetTownDeposit(town, ItemData.GoldCoinItem!),
        _ => apdat_.GetPoint(cargo.ParamId, town),
    };

    protected void UpdateChoice(Action choose)
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The cast to uint rejects negative numbers along with those past the end, as -1
            // becomes 4294967295. In an empty list the select key therefore does nothing.
            if ((uint)select_ >= (uint)scrollList_!.elementsNum) return;
            choose();
            Pop();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected void DrawChoices(Graphics g)
    {
        // The box fades in while it slides up by 15 pixels. The two blend weights add up to 255 at
        // each step.
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80), offset = Graph.Easing(15, 0, 5, loopCounter_, 80);
        apdat_.SetOffsetPosCenter(g, 120, 140);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        DrawNoteBox(g, 0, offset, 120, 140);
        if (scrollList_!.elementsNum > 0) DrawScrollList(g, 4, offset + 5);
        else TextLayout.Draw(g, LT("他の街がありません"), 4, offset + 5, 112, 130, Lib.BLACK, 4, anchor: Centre);
        g.PopRenderMode();
    }
}
