using system.form;

namespace form;

/// <summary>The choice between the shop where glints are spent and the towns' own shops.</summary>
[Menu(SubForm.TYPE_SHOP_SELECT, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class ShopSelect : TwoBoxMenu
{
    private const int ClosedShade = 70;

    /// <summary>The box that was chosen last in this realm: mostly one wants to go there again.</summary>
    private static (GameForm? Map, int Box) last_;

    private NewsBanner? newsBanner_;

    protected override void OnInit()
    {
        newsBanner_ = NewsBanner.Create(80);
        FindTownShop();
        if (last_.Map == apdat_.frmGame && IsOpen(last_.Box)) select_ = last_.Box;
    }

    protected override void OnUpdate()
    {
        UpdateShopSelect(ChooseShop);
        newsBanner_?.Update();
    }

    /// <summary>Opens the town shop for good once one of the houses in TOWN_SHOP_HOUSE_CATEGORIES stands.</summary>
    private void FindTownShop()
    {
        if (!apdat_.CheckStartFlag(AppData.StartFlag.TownShopOpen) && Enumerable.Range(0, TOWN_SHOP_TAB_END).Any(HasShopHouse))
            apdat_.SetStartFlag((int)AppData.StartFlag.TownShopOpen, on: true);
    }

    protected override bool IsOpen(int box) => box == SHOP_TYPE_COIN || apdat_.CheckStartFlag(AppData.StartFlag.TownShopOpen);

    /// <summary>This menu closes as well, so that back leads from the shop to the map.</summary>
    private void ChooseShop()
    {
        if (!IsOpen(select_)) return;
        last_ = (apdat_.frmGame, select_);
        Push(select_ == SHOP_TYPE_COIN ? CreateCoinShop() : CreateTownShop());
        Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        bool hasTownShop = IsOpen(SHOP_TYPE_TOWN);
        DrawShopBoxes(g, (index, top) =>
        {
            if (index == SHOP_TYPE_COIN) DrawShopSelectBox(g, 0, top, index, LT("ダイヤショップ"), (x, y) => DrawEventChara(g, x + 30, y + 43, 0));
            else if (!hasTownShop) DrawShopSelectBox(g, 0, top, index, LT("Shops: house a Shopkeeper."), drawChara: null);
            else
                DrawShopSelectBox(g, 0, top, index, LT("街にあるお店"), (x, y) =>
                {
                    DrawHuman(g, DataCache.kingData!, JobData.Woman, x + 21, y + 43, 0, ResChara.Wait, Direction.RIGHT, frame: loopCounter_);
                    DrawHuman(g, DataCache.kingData!, JobData.Man, x + 38, y + 43, 0, ResChara.Wait, Direction.RIGHT, frame: loopCounter_);
                });
        });
        DrawAssistPopup(g, loopCounter_, LT("どのお店に行きますか"));
        newsBanner_?.Draw(g, NewsBanner.Anchor.CenterTop);
    }

    /// <param name="drawChara">Draws the figure in the box. It gets the x and y of the box's upper left corner.</param>
    public void DrawShopSelectBox(Graphics g, int x, int y, int index, string caption, Action<int, int>? drawChara)
    {
        apdat_.resCom.DrawSeb(g, x, y, ResCom.PanelWide);
        DrawInk(g, caption, drawChara == null ? x + ShopBoxWidth / 2 : x + 102, y + 28, Centre);
        if (drawChara == null)
        {
            Lib.FillAlpha(g, Lib.BLACK, x + 1, y + 1, ShopBoxWidth - 2, ShopBoxHeight - 2, ClosedShade);
            return;
        }
        drawChara(x, y);
        GameView.AddTouch(g, GameView.ID_LIST, x, y, ShopBoxWidth, ShopBoxHeight, GameView.VALUE_SELECT | index);
    }
}
