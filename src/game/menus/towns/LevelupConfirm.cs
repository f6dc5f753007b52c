using lumet.tarn.m3d4.util3d;

namespace form;

/// <summary>Shows what a building's next level costs, and pays it. For a town hall that's its next rank, for a locked building its unlocking.</summary>
[Menu(SubForm.TYPE_FACILITY_LVUP_CONFIRM, IsQuiet = true)]
public sealed class LevelupConfirm(Entity facility) : SubForm
{
    private static readonly int itemTop_ = Graphics.GetColorOfRGB(64, 71, 100), itemBottom_ = Graphics.GetColorOfRGB(38, 50, 82),
        alarm_ = Graphics.GetColorOfRGB(255, 56, 56);

    private readonly Entity facility_ = facility;
    private MapChipData? newPlan_;
    /// <summary>The town halls that can get their next rank now. If there are several, the player can raise all of them at once.</summary>
    private Entity[] readyHalls_ = [];

    /// <summary>The button of this menu pays without another question, so a press counts only after the player has had time to read.</summary>
    public override bool IsAsking => true;

    /// <summary>The town to which the building belongs pays for its next level.</summary>
    protected override void OnInit()
    {
        Towns.SetCurrentTown(facility_.facility.belongTown);
        if (!IsTownhall(facility_)) return;
        newPlan_ = FindNewPlan(facility_.facility.level + 1);
        readyHalls_ = Towns.FindReadyHalls(facility_);
    }

    protected override void OnUpdate()
    {
        Entity facility = facility_;
        if (facility.isDestroyed) Pop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (!FacilitySystem.CheckLvupItems(facility)) apdat_.ExecEvent(AppData.EVENT_ITEM_NOT_ENOUGH);
            else
                apdat_.PayCost(_ =>
                {
                    world_.GetSystem<UpgradeSystem>().Upgrade(facility);
                    SaveAndPop();
                }, GetCosts(facility));
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2) && OffersAll)
        {
            world_.GetSystem<UpgradeSystem>().UpgradeHalls(readyHalls_);
            SaveAndPop();
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) LeadToParts();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>A hall that isn't ready itself doesn't offer to raise the others: the player would take it for one of them.</summary>
    private bool OffersAll => readyHalls_.Length > 1 && readyHalls_[0] == facility_;

    // Missing parts

    private static bool IsSold(ItemData item) => Array.Exists(Data.materialShopData, offer => offer is { isOnSale: true } && offer.saleItemId == item.id);

    /// <summary>Opens the shop that sells the missing parts, or tells how the realm gets such a shop.</summary>
    private void LeadToParts()
    {
        if (MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_MATRIAL_SHOP) is not { } shop
            || !FacilitySystem.FindMissingLvupItems(facility_).Any(IsSold)) return;
        // The list of the material shop opens over this window, and the player may choose another town there. Afterwards the building's town is chosen again.
        if (world_.GetSystem<FacilitySystem>().GetFacilityList().Any(e => e is { hasMapChip: true, hasConstruction: false } && e.mapChip.data == shop))
            apdat_.Push(CreateMaterialShopList(), _ =>
            {
                if (!facility_.isDestroyed) OnInit();
            });
        else if (shop.facilityData.hasStock) Tell("A <0> sells it.<br>Build one.");
        else if (world_.GetSystem<ResearchSystem>().FindStudyThatBrings(chip => chip == shop) is { } study)
            Tell("A <0> sells it.<br>The study <1><br>brings one.", study.nameText);
        else apdat_.ExecEvent(AppData.EVENT_ITEM_NOT_ENOUGH);

        void Tell(string text, string study = "") => apdat_.Push(MakeDialog(LT(text, [shop.name, study])));
    }

    private static Cost[] GetCosts(Entity facility) => facility.facility.data.GetLvupCosts(facility.facility.limitLevel);

    protected override void OnDraw(Graphics g)
    {
        Entity facility = facility_;
        if (facility.isDestroyed) return;
        FacilityComponent component = facility.facility;
        bool isLocked = component.Check(FacilityComponent.FLAG_LOCK);
        string title = LT(isLocked ? "ロック解除" : IsTownhall(facility) ? "ランクアップ" : "レベルアップ");
        DrawWindow(g, title, WINDOW_FLAG_CLOSE);
        g.SetColor(AppData.ColorBrown);
        DrawNameAndTown(g, facility, IsTownhall(facility) ? LT("Rank <0> → <1>", [component.level, component.level + 1])
            : LT("Lv.<0>/<1>", [component.level, component.maxLevel]));
        apdat_.resEvent.DrawSeb(g, 2, 45, ResEvent.StripNormal);
        g.PushClip(3, 46, 230, 116);
        // Most buildings are drawn higher up than the costs, which would cover them. A hall stands lower, so that its flag has room.
        DrawBuilding(g, facility, OffersAll ? 98 : 118, IsTownhall(facility) || facility.mapChip.data.sizeWidth > 3 ? 145 : 122);
        g.PopClip();
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("所要") + " " + (world_.GetSystem<UpgradeSystem>().GetUpgradeSeconds(facility) is > 0 and var seconds
            ? Lib.SecondsToString(seconds) : LT("なし")), 8, 50, Lib.BLACK, TopLeft);
        if (newPlan_ != null) g.DrawStringBold(LT("Soon: <0>", newPlan_.name), 8, 62, Lib.BLACK, TopLeft);
        g.PopFont();
        Lib.FillAlpha(g, Lib.BLACK, 3, 132, 230, 30);
        foreach (Cost cost in GetCosts(facility))
            if (cost.PointType > 0) DrawPointCost(g, cost.PointType / 2 * 43 + 7, cost.PointType % 2 * 14 + 134, cost.PointType, cost.Value, TopLeft, 3);
        if (OffersAll) DrawKeyButton(g, LT("All <0> towns", readyHalls_.Length), 134, 111, Canvas.KEY_USER2);
        DrawKeyButton(g, title, 134, 135, Canvas.KEY_SELECT);
        apdat_.resGame.DrawSeb(g, 181, (OffersAll ? 67 : 91) + loopCounter_ / 10 % 2, isLocked ? ResGame.UnlockButton : ResGame.RankUpButton);
        if (!DrawItems(g, facility))
        {
            if (IsTownhall(facility)) DrawNextRank(g, facility);
            else DrawNote(g, isLocked ? facility.mapChip.data.GetFlowingExplain()
            : string.Join("<br>", Levelup.Describe(facility, component.data.level + 1, 0)));
        }
        MapChipData? store = IsTownhall(facility) && GetTownOf(facility) is { } town ? world_.GetSystem<WarehouseSystem>().FindMissingStore(town) : null;
        if (store != null) DrawAssistPopup(g, loopCounter_, LT(GuideAdvice.BuildStoreText, store.name));
        else if (FindMissing(facility) is { Length: > 0 } missing)
            DrawAssistPopup(g, loopCounter_, LT("<0>が不足しています", Language.Enumerate(missing))
                + (FacilitySystem.FindMissingLvupItems(facility).Any(IsSold) ? "<br>" + LT("Touch the part to find some.") : ""));
    }

    /// <summary>The names of what the town still lacks.</summary>
    private string[] FindMissing(Entity facility) =>
    [
        .. GetCosts(facility).Where(cost => !apdat_.CheckCost(cost.Value, cost.Currency, cost.PointType)).Select(cost => LT(Param.Names[cost.PointType])),
        .. FacilitySystem.FindMissingLvupItems(facility).Select(item => item.name),
    ];

    /// <summary>The first building that a letter brings for this rank and that can't be built yet.</summary>
    private static MapChipData? FindNewPlan(int rank) => Array.Find(Data.mapChipData, chip => chip is { isFound: false }
        && InfoSystem.FindRankThatBrings(chip) == rank);

    /// <summary>What the town gains by its next rank.</summary>
    private void DrawNextRank(Graphics g, Entity hall)
    {
        if (GetTownOf(hall) is not { } town || Param.GetValue(town, Param.Rank) is var rank && rank + 1 >= Data.rankData.Length) return;
        (RankData now, RankData next) = (Data.rankData[rank], Data.rankData[rank + 1]);
        // The stamina is counted as on the map's bar, together with that of the other towns and the vats.
        int bar = apdat_.GetMaxStamina();
        string pep = LT("Pep: <0> → <1>", [bar, bar + next.staminaCapacity - Param.GetMaxValue(hall, Param.Stamina)]);
        DrawNote(g, now.maxResidents == next.maxResidents ? pep : LT("Residents: <0> → <1>", [now.maxResidents, next.maxResidents]) + "<br>" + pep);
    }

    /// <returns>False when no items are needed.</returns>
    private bool DrawItems(Graphics g, Entity facility)
    {
        FacilityData row = facility.facility.data;
        int[][] items = row.levelupItemGroupId == -1 ? [] : [.. row.EnumerateLevelupItems(facility.facility.limitLevel)];
        if (items.Length == 0) return false;
        int left = (winW_ - 212) / 2;
        DrawNoteBox(g, left, 163, 212, 51);
        for (int i = 0; i < items.Length; i++) DrawFacilityLevelupItemBox(g, left + 34 * i + 5, 169, i, items[i], facility);
        return true;
    }

    /// <param name="items">The item and how many are needed.</param>
    /// <param name="index">Has no effect.</param>
    public void DrawFacilityLevelupItemBox(Graphics g, int x, int y, int index, int[] items, Entity facility)
    {
        ItemData item = Data.itemData[items[0]];
        Entity? town = facility.facility.belongTown;
        bool isEnough = item.IsCoinItem ? apdat_.CheckCoinDeposit(town, item, items[1]) : apdat_.CheckItem(town, item, items[1]);
        Lib.FillGradationRectV(g, x, y, 32, 32, itemTop_, itemBottom_, 1);
        DrawItemIcon(g, x + 12, y + 11, item, Centre);
        DrawItemStockAndNum(g, town, item, items[1], x + 32, y + 32, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        if (isEnough) Lib.FillAlpha(g, Lib.WHITE, x, y, 32, 32, Math.Clamp((int)(FastMath.Sin(5 * frameCounter_) * 128), 0, 255));
        apdat_.resCom.DrawSeb(g, x + 23, y - 2, ResCom.TickCross, isEnough ? 0 : 1);
        if (!isEnough && IsSold(item)) GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, 32, 40, GameView.VALUE_KEY | KEY_BIT_USER1);
        g.FillRect(x, y + 32, 32, 8, Lib.BLACK);
        g.PushFont(8);
        TextLayout.Draw(g, item.name, x + 1, y + 33, 30, 6, Lib.WHITE, 0, anchor: Centre);
        g.PopFont();
        if (item == ItemData.CopperCoinItem && frameCounter_ / 40 % 2 == 0 && town != null
            && world_.GetSystem<CoinSystem>().SearchCoinBoxes(town, ItemData.CoinType.Copper).Count == 0)
            FukidashiSystem.DrawFukidashi(g, x + 16, y - 1 + frameCounter_ / 10 % 2, LT("銅貨箱が必要"), alarm_, 9);
    }
}
