/*
 * Draws a column of buttons, one for each id in subMenus_, and carries out the one that is
 * clicked. A button is known by its index in that array: OnInit counts the new things in the same
 * order, OnDraw places the buttons by it, and OnTouch gets it back from the touch value.
 * GetHindrance is asked both when drawing and when clicking, so a button that looks idle also
 * answers with the reason instead of acting. The plot isn't kept here; LandSystem is asked for the
 * last selected one each time.
 */
using system.form;

namespace form;

/// <summary>A few buttons that open beside a button of the map, with the number of new things behind each.</summary>
[Menu(SubForm.TYPE_SUB_MENU, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class SubMenu(SubForm.PopupDrawMethod? popupDrawFunc, int[] subMenuIds, NewsBanner? newsBanner) : SubForm
{
    /// <summary>
    /// Distance from the top of one button to the next; the clamp in OnDraw also takes the column's
    /// height from it.
    /// </summary>
    private const int Step = 32;

    /// <summary>The list that was opened last: mostly one wants to go there again.</summary>
    private static (GameForm? Map, int List) last_;

    private readonly NewsBanner? newsBanner_ = newsBanner;
    /// <summary>
    /// The order is the order on the screen, and newCounts_ runs parallel to it.
    /// </summary>
    private readonly int[] subMenus_ = subMenuIds;
    private readonly PopupDrawMethod? drawFunc_GXY = popupDrawFunc;

    /// <summary>For each button, how many new things are behind it.</summary>
    private int[] newCounts_ = [];

    public override bool IsBesideTouch => true;

    /// <summary>
    /// The remembered list counts only if it was opened on the same GameForm and is among these
    /// buttons. With last_.List at index 1, the key is built from VALUE_BUTTON | 1.
    /// </summary>
    public override long FirstTouch =>
        last_.Map == apdat_.frmGame && Array.IndexOf(subMenus_, last_.List) is >= 0 and var at
            ? TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_BUTTON | at) : base.FirstTouch;

    /// <summary>
    /// Counted here and not in OnDraw, so that the data tables aren't searched for each frame.
    /// </summary>
    protected override void OnInit() => newCounts_ = Array.ConvertAll(subMenus_, CountNew);

    /// <summary>
    /// The filters pick the rows that belong to each list. An id without a case gives 0, and OnDraw
    /// then leaves out the number.
    /// </summary>
    private static int CountNew(int id) => id switch
    {
        SubMenuIds.GrobalItem => Count(Data.itemData, i => i.category == ItemData.CATEGORY_GLOBAL_ITEM && i.type == ItemData.TYPE_ITEM),
        SubMenuIds.ItemBox => Count(Data.itemData, i => i.category == ItemData.CATEGORY_ITEM && (i.type == ItemData.TYPE_FOOD || i.IsCoinItem)),
        SubMenuIds.Equipment => Count(Data.equipData, e => !e.Check(EquipData.FLAG_EMPTY)),
        SubMenuIds.Skill => Count(Data.skillData, _ => true),
        _ => 0,
    };

    private static int Count<T>(T[] rows, Func<T, bool> shown) where T : BaseData
    {
        int count = 0;
        foreach (T row in rows)
            if (AppData.IsNewlyOwned(row) && shown(row)) count++;
        return count;
    }

    protected override void OnUpdate()
    {
        newsBanner_?.Update();
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        // The inner Max keeps the upper bound from falling below 0, for which Math.Clamp would
        // throw. With a height of 240 and three buttons the bound is 240 - 96 - 51 = 93, so a y_
        // of 150 becomes 93.
        x_ = Math.Clamp(x_, 0, Math.Max(GetGameWidth() - 100, 0));
        y_ = Math.Clamp(y_, 0, Math.Max(GetGameHeight() - Step * subMenus_.Length - 51, 0));
        g.PushOrigin(x_, y_, concat: false);
        for (int i = 0; i < subMenus_.Length; i++)
        {
            g.SetColor(Lib.WHITE);
            bool isIdle = GetHindrance(subMenus_[i]) != null;
            if (isIdle) g.PushRenderMode(Graphics.OP_REPL, 128, 255);
            DrawButtonEx(g, i, LT(SubMenuIds.Names[subMenus_[i]]), 0, Step * i, AppData.RSRES_GAME2, ResGame2.SubMenuButton, [0, 0, 0, 0]);
            if (isIdle) g.PopRenderMode();
            if (newCounts_[i] > 0) apdat_.DrawNumberCircle(g, 0, Step * i + 3, newCounts_[i]);
        }
        g.PopOrigin();
        // Drawn after PopOrigin, so the panel and the banner don't move with the buttons.
        if (drawFunc_GXY != null) DrawAssistPopup(g, loopCounter_, drawFunc_GXY);
        newsBanner_?.Draw(g, NewsBanner.Anchor.CenterBottom);
    }

    protected override bool OnTouch(TouchEvent e)
    {
        // Masking with Number strips the VALUE_BUTTON flag and leaves the index. Other events, and
        // values past the last button, end here with true; handled clicks return false.
        if (e.component!.id != GameView.ID_BUTTON || e.type != TouchEvent.TYPE_CLICK
            || (e.component.value & Number) is var index && index >= subMenus_.Length) return true;
        // Stored before the hindrance is checked, and only for ids in ListMenuList, so actions on
        // a plot don't replace the remembered list.
        if (Array.IndexOf(SubMenuIds.ListMenuList, subMenus_[index]) >= 0) last_ = (apdat_.frmGame, subMenus_[index]);
        // The menu stays open here, as the toast is placed at its button.
        if (GetHindrance(subMenus_[index]) is { } hindrance)
        {
            ShowToastAt(hindrance, GameView.ID_BUTTON, GameView.VALUE_BUTTON | index);
            return false;
        }
        LandSystem lands = world_.GetSystem<LandSystem>();
        Entity? land = lands.GetLastSelectLand();
        // Cases that break reach the Pop at the end. LandResidentSwap returns without it and so
        // keeps this menu open, while LandDestroy has already called it.
        switch (subMenus_[index])
        {
            case SubMenuIds.LandMove:
                if (land != null) BeginLandMove(land);
                break;
            case SubMenuIds.LandResidentSwap:
                Push(CreateResidentList(RESIDENT_LIST_MODE_RESIDENTS_SWAP, land, townSwitch: true));
                return false;
            case SubMenuIds.LandDestroy:
                Pop();
                string question = LT("土地を撤去しますか?") + world_.GetSystem<CoupleSystem>().TellParting(land!.land.residents.Skip(1))
                    + world_.GetSystem<MonsterSystem>().TellWhoLeaves(land.land.owner!);
                // Nothing is destroyed before the answer is Yes. The callback passes no plot on,
                // so LandSystem goes by its own selection.
                apdat_.Push(MakeDialog(question, ButtonHaiIIe, method: result =>
                {
                    if (result == Yes) lands.DestroyLastSelectedLand();
                }));
                return false;
            case SubMenuIds.ResidentList:
                Push(CreateResidentList(RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
                break;
            // The subtraction turns the id into a box number counted from 0 for GrobalItem, so the
            // ids up to Skill must stay consecutive and in the order that CreateItemBox expects.
            case >= SubMenuIds.GrobalItem and <= SubMenuIds.Skill and var id:
                Push(CreateItemBox(id - SubMenuIds.GrobalItem, ITEM_BOX_MODE_NORMAL, townSwitch: true));
                break;
            case SubMenuIds.AddEntrance:
                if (land != null) LandSystem.ChangeToEntranceBuildState(land);
                break;
            case SubMenuIds.BuildingList:
                Push(new BuildingList());
                break;
        }
        Pop();
        return false;
    }

    /// <summary>
    /// Mode, size and source plot are set before the state changes, so that the placing state finds
    /// them ready. The size is the plot's own, so it is moved as it is.
    /// </summary>
    private void BeginLandMove(Entity land)
    {
        LandPlaceSystem placing = world_.GetSystem<LandPlaceSystem>();
        placing.SetMode(LandPlaceSystem.MODE_REPLACE);
        placing.SetLandSize(land.land.width, land.land.height);
        placing.SetSrcLand(land);
        apdat_.frmGame.ChangeState(GameForm.STATE_LAND_PLACE);
    }

    /// <summary>Why a button of a plot does nothing now; null when it does.</summary>
    private string? GetHindrance(int id)
    {
        if (world_.GetSystem<LandSystem>().GetLastSelectLand() is not { isDestroyed: false } land) return null;
        // The order of the cases matters: the owner is only read for StudiesAtHome once isNonOwner
        // is known to be false.
        return id switch
        {
            SubMenuIds.LandResidentSwap when land.land.isNonOwner => LT("Nobody lives here yet."),
            SubMenuIds.LandResidentSwap when world_.GetSystem<ResearchSystem>().StudiesAtHome(land.land.owner!) => LT("研究中"),
            SubMenuIds.LandDestroy when world_.GetSystem<LandSystem>().FindHindrance(land) is { } reason => LT("<0>です。<br>撤去できません", LT(reason)),
            _ => null,
        };
    }
}
