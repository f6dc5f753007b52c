/*
 * Draws the signs, buttons and plates that lie over facilities, anew in each frame. DrawDynamic
 * goes through the visible facilities: DrawFirstNeed has the first word, and DrawUse chooses a
 * sign by the facility's kind and state if that finds nothing. Both rely on DrawFacilityButton,
 * which picks the cell, asks Signs for a free place and draws a touch button that carries a button
 * id and the facility's id. Labs are gathered in studying_ and get their plates after the loop,
 * and the touched facility comes last, on top.
 */
using resource;

namespace ecs;

// The buttons that float over facilities.
public sealed partial class FacilitySystem
{
    private const int TouchMargin = 5, ButtonsMax = 2000;
    /// <summary>How much of a sign's picture is empty at its sides and at the top, and how high the sign is, in dots.</summary>
    private const int ClearSide = 5, ClearTop = 4, SignHeight = 52;
    /// <summary>How many dots stay free beside a study's plate, so that the number over a neighbouring store doesn't lie in the plate's letters.</summary>
    private const int StockRoom = 8;
    private const int CenterBottom = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM;
    private const int CenterMiddle = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private readonly Dictionary<(int Res, int Seb, long Facility), int[]> buttonArgs_ = [];
    /// <summary>
    /// Labs found by DrawUse in this frame; DrawDynamic empties the list once they are drawn, so it
    /// holds nothing between frames.
    /// </summary>
    [NotSerialized] private readonly List<Entity> studying_ = [];

    /// <summary>Where signs stand over the map.</summary>
    public MapSigns Signs { get; } = new();

    /// <summary>
    /// 0 or 1, changing every ten counts: 0 to 9 give 0, 10 to 19 give 1. Added to a height, it
    /// makes signs bob by one dot.
    /// </summary>
    private int bob => loopCounter_ / 10 % 2;

    public bool NeedsDrawDynamic() => enabled_ && !world_.systemManager.isPause;

    public void DrawDynamic(Graphics g)
    {
        Signs.Begin();
        if (world_.GetSystem<TownSystem>().townsCount == 0) return;
        // Only what's in view is looked at, as the map has a great many facilities: even the fog consists of them.
        foreach (Entity facility in world_.visibleEntities_.Span)
        {
            // The methods below read both components without testing for them.
            if (!facility.hasFacility || !facility.hasMapChip) continue;
            // True also comes back when the first sign isn't drawn, for instance over a cell that
            // isn't the facility's last, so DrawUse is left out there too.
            if (!DrawFirstNeed(g, facility)) DrawUse(g, facility);
            if (facility.mapChip.data.category == MapChipData.CATEGORY_EXHIBITION_SHELF)
                DrawExhibitionShelf(g, facility);
        }
        // The plates of studies only tell something, so they take the room that's left.
        foreach (Entity lab in studying_) DrawResearch(g, lab);
        studying_.Clear();
        // The facility may have been destroyed since it was touched.
        if (selectFacility_.IsAlive() && IsExplored(selectFacility_)) DrawSelected(g, selectFacility_);
    }

    private bool IsExplored(Entity facility) =>
        world_.GetSystem<AreaSystem>().GetAreaState(facility.cell.xi, facility.cell.yi) == AreaData.STATE_EXPLORED;

    /// <summary>
    /// Draws the button that comes before all others: for a hint, for the choice of the facility's town, or for its lock. False when it needs none of them.
    /// </summary>
    private bool DrawFirstNeed(Graphics g, Entity entity)
    {
        FacilityComponent facility = entity.facility;
        MapChipData chip = entity.mapChip.data;
        // The first condition that holds wins, so a locked facility with an open hint shows only
        // the balloon. A facility locked by its use count keeps its hint back, so that the sign
        // for that lock can come instead.
        if (facility.hintEvent is { isExecuted: false } && !facility.isUseCountLocked && IsExplored(entity))
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.HintBalloon, 0, ButtonIds.FacilityHint, entity);
        else if (facility is { isIndependence: true, parent: null }
            && (facility.data.Check(FacilityData.FLAG_BELONG) || chip.category == MapChipData.CATEGORY_WAREHOUSE) && IsExplored(entity))
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.ChooseTown, 0, ButtonIds.BelongTown, entity);
        else if (facility.Check(FacilityComponent.FLAG_LOCK) && !facility.isUpgrading && IsExplored(entity))
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.UnlockButton, 0, ButtonIds.Unlock, entity);
        else return false;
        return true;
    }

    /// <summary>Whether a bed is free for a lodger. A sign over the bed says so, unless another sign is shown there.</summary>
    internal static bool AwaitsLodger(Entity bed) => bed.mapChip.data.category == MapChipData.CATEGORY_BED
        && bed.facility.data.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) && bed.facility.NotAnyStaff()
        && LandSystem.GetLandHits(bed.world, bed.cell)?.land.isFull != true;

    private void DrawUse(Graphics g, Entity entity)
    {
        // The order of the cases decides: an assignable lab without staff shows that it has none,
        // and joins the studies only once somebody works there.
        FacilityComponent facility = entity.facility;
        FacilityData data = facility.data;
        MapChipData chip = entity.mapChip.data;
        bool isBed = chip.category == MapChipData.CATEGORY_BED;
        // -1 means that no item unlocks the facility. DrawUseCountLock uses the id as an index, so
        // it must not be called then.
        if (data.useCountLimitUnlockItemId != -1 && facility.isUseCountLocked) DrawUseCountLock(g, entity);
        else if (isBed && data.Check(FacilityData.FLAG_FOR_FRIEND) && facility.NotAnyStaff())
            DrawFacilityButton(g, AppData.RSRES_COM, ResCom.FriendCall, 0, ButtonIds.FriendCall, entity);
        else if (data.Check(FacilityData.FLAG_ASSIGNABLE) && facility.NotAnyStaff())
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.NoStaff, 0, ButtonIds.Unassigned, entity);
        else if (chip.category == MapChipData.CATEGORY_LAB) studying_.Add(entity);
        else if (AwaitsLodger(entity))
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.AssignLodger, 0, ButtonIds.AssignLodger, entity);
        else if (chip.category == MapChipData.CATEGORY_BABY_BED) DrawBabyBed(g, entity);
        else if (chip.Check(MapChipData.FLAG_AVAILABLE)) DrawSpecialFacility(g, entity);
        else if (data.Check(FacilityData.FLAG_MONSTER_EGG_SETTABLE)) DrawEggRoom(g, entity);
        else if (isBed && data.Check(FacilityData.FLAG_FOR_ADVENTURER))
        {
            if (facility.NotAnyStaff())
                DrawFacilityButton(
                    g, AppData.RSRES_GAME, ResGame.VisitorBed, 0, ButtonIds.AdventurerBed, entity, offsetY: -30);
        }
        else if (chip.id == Define.CHURCH_DATA_ID && world_.GetSystem<CoupleSystem>().FindClosestMarriageableCouple(facility.belongTown) is { } couple)
            DrawWedding(g, entity, MarriageSystem.CalcMarriageDiaCost(couple));
    }

    private void DrawWedding(Graphics g, Entity bell, int price) =>
        DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.MarriageButton, 0, ButtonIds.MarriageSelect, bell, (x, y) =>
        {
            // The number is anchored on its right, so half its width is added to centre it on x +
            // 4: a width of 20 reaches from x - 6 to x + 14.
            int right = x + 4 + Lib.MeasureNumImageWidth(price, ResCom.DigitsSmall) / 2;
            apdat_.resCom.DrawNum(g, price, right, y - 18, apdat_.CheckCoin(price) ? ResCom.DigitsSmall : ResCom.DigitsSmallRed, Graphics.ANCHOR_RIGHT);
            apdat_.resCom.DrawScaledSeb(g, x - 14, y - 18, ResCom.CoinSmall, 0, 50);
        }, offsetY: -26);

    /// <summary>A facility of several cells has the button only over its last cell, unless each of them shall have one.</summary>
    private void DrawFacilityButton(
        Graphics g, int resId, int sebId, int frame, int buttonId, Entity facility, Action<int, int>? drawContent = null, int offsetY = -16,
        bool drawsAllCells = false)
    {
        // For a rectangle 3 wide and 2 high at (10, 5), the cell (12, 6) passes.
        if (!drawsAllCells && facility.mapChipRect is { } rect
            && (facility.cell.xi != rect.xi + rect.width - 1 || facility.cell.yi != rect.yi + rect.height - 1))
            return;
        Pos pos = GetButtonPos(facility);
        // Facilities out of view return before Signs is asked, so they take no room from visible
        // ones.
        if (!apdat_.IsInOffscreen(pos.x - 25, pos.y, 50, 46)) return;
        int foot = pos.y + offsetY;
        // Of worn-out fields close together, only one has this sign, and the touched one in any case.
        if (buttonId == ButtonIds.UseCountUnlock && facility != selectFacility_ && Signs.IsRepeated(pos.x, foot, buttonId)) return;
        // The picture's empty edges don't count, so neighbours can stand closer. When no place is
        // free, the sign is drawn at its own place all the same. bob is added after the search, so
        // the place asked for stays still while the sign moves.
        short[] cell = apdat_.GetResourceManager(resId)!.seb[sebId].GetBoundingRect(frame);
        (int moveX, int moveY) = Signs.Find(pos.x, foot, cell[2] - 2 * ClearSide, cell[3] - ClearTop, buttonId) ?? default;
        (int x, int y) = (pos.x + moveX, foot + moveY + bob);
        DrawButton(g, resId, x, y, sebId, frame, buttonId, facility, anchor: CenterBottom);
        // Gets the place after the shift and the bob, so the content moves with its button.
        drawContent?.Invoke(x, y);
    }

    /// <summary>
    /// The facility's id travels in the arguments, as the button id alone doesn't tell which
    /// facility was touched.
    /// </summary>
    private void DrawButton(Graphics g, int resId, int x, int y, int sebId, int frame, int buttonId, Entity facility, int anchor) =>
        apdat_.GetResourceManager(resId)!.DrawTouchButton(
            g, GameView.ID_BUTTON, x, y, sebId, frame, buttonId, anchor, dynamic: true,
            option: TouchOption.Create(GetButtonArgs(resId, sebId, facility.id)).Margin(-ClearSide, -ClearSide, 0, 0), alignment: anchor);

    /// <summary>What a touch on a button tells about it: its picture and its facility. The arrays are kept, so that no frame makes new ones.</summary>
    private int[] GetButtonArgs(int resId, int sebId, long facilityId)
    {
        if (buttonArgs_.TryGetValue((resId, sebId, facilityId), out int[]? args)) return args;
        // Emptying the whole table bounds its size; arrays still needed are made again at the next
        // call.
        if (buttonArgs_.Count >= ButtonsMax) buttonArgs_.Clear();
        // The 64-bit id is split into its upper and lower half: 4294967301 becomes 1 and 5. The
        // lower half can be negative as an int, so it must be joined again without its sign.
        return buttonArgs_[(resId, sebId, facilityId)] = [resId, sebId, 0, 0, (int)(facilityId >> 32), (int)facilityId];
    }

    /// <summary>The middle of a facility's cells on the screen.</summary>
    private Pos GetButtonPos(Entity facility)
    {
        PositionComponent position = facility.position;
        if (facility.mapChipRect is not { } rect) return AppData.ToScreenPos(world_, position, offsetsByCamera: true);
        MapComponent map = world_.map;
        // Shifts back from the last cell: with a step of 16, a width of 2 gives 16 times 1, halved
        // to 8, which is half a cell. A width of 1 gives no shift, as 1 / 2 is 0 in whole numbers.
        return AppData.ToScreenPos(
            world_, position.x - map.stepX * (rect.width / 2) / 2, position.y, position.z - map.stepZ * (rect.height / 2) / 2);
    }

    private void DrawUseCountLock(Graphics g, Entity entity)
    {
        FacilityData data = entity.facility.data;
        ItemData item = Data.itemData[data.useCountLimitUnlockItemId];
        bool canUnlock = apdat_.CheckItem(entity.facility.belongTown, item, data.useCountLimitUnlockItemNum);
        // While the town lacks the items that unlock the facility, only a lock is shown, until the player touches the facility.
        if (!canUnlock && entity != selectFacility_)
        {
            DrawLock(g, entity);
            return;
        }
        DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.UnlockBubble, 0, ButtonIds.UseCountUnlock, entity, (x, y) =>
        {
            SubForm.DrawItemIcon(g, x, y - 25, item, CenterBottom);
            if (canUnlock) apdat_.resCom.DrawSebAnchor(g, x, y - 5, ResCom.UseLabel, 0, CenterBottom);
            else apdat_.resCom.DrawSebAnchor(g, x, y - 10, ResCom.ShortLabel, 0, CenterBottom);
            apdat_.resCom.DrawSebAnchor(g, x, y + 1, ResCom.Padlock, 0, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_TOP);
        });
    }

    private void DrawLock(Graphics g, Entity entity)
    {
        if (entity.mapChipRect is { } rect && (entity.cell.xi != rect.xi + rect.width - 1 || entity.cell.yi != rect.yi + rect.height - 1)) return;
        Pos pos = GetButtonPos(entity);
        if (!apdat_.IsInOffscreen(pos.x - 25, pos.y, 50, 46)) return;
        // Asks Signs for no place, so the lock stays at its facility. It sends the same button id
        // as the bubble, with the padlock's picture in the arguments.
        apdat_.resCom.DrawTouchButton(g, GameView.ID_BUTTON, pos.x, pos.y - 4, ResCom.Padlock, 0, ButtonIds.UseCountUnlock, CenterBottom, dynamic: true,
            option: TouchOption.Create(GetButtonArgs(AppData.RSRES_COM, ResCom.Padlock, entity.id)).Margin(TouchMargin, TouchMargin, TouchMargin, TouchMargin),
            alignment: CenterBottom);
    }

    private void DrawResearch(Graphics g, Entity entity)
    {
        Pos pos = AppData.ToScreenPos(world_, entity.position, offsetsByCamera: true);
        if (!apdat_.IsInOffscreen(pos.x - 25, pos.y, 50, 46) || !world_.GetSystem<ResearchSystem>().IsRunningResearch(entity))
            return;
        short[] plate = apdat_.resGame.seb[ResGame.ExplainPlate].GetBoundingRect(0);
        // The plate is only drawn where there's a free place for it: if something covered the plate, its letters would still be seen.
        if (Signs.Find(pos.x, pos.y - 50, plate[2] + StockRoom, plate[3]) is not var (moveX, moveY)) return;
        pos = new Pos(pos.x + moveX, pos.y + moveY);
        // The offset of 50 has to match the one given to Signs.Find, or the plate would leave the
        // place kept free for it.
        apdat_.resGame.DrawSebAnchor(g, pos.x, pos.y + bob - 50, ResGame.ExplainPlate, 0, CenterBottom);
        bool isSmall = !Language.Japanese();
        // This push needs its pop below, or the small font would stay for whatever is drawn next.
        if (isSmall) g.PushFont(10);
        // Zero to three dots follow the word, one more every ten counts. The left anchor keeps the
        // word still while they grow.
        g.DrawString(
            Language.LT("研究中") + new string('.', loopCounter_ / 10 % 4), pos.x - 24, pos.y + bob - 60, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE,
            AppData.ColorWhite);
        if (isSmall) g.PopFont();
    }

    private void DrawBabyBed(Graphics g, Entity entity)
    {
        FamilySystem families = world_.GetSystem<FamilySystem>();
        // A birth needs three things: land that still exists, a family there that expects a child,
        // and a day care center among the facilities, in whichever town.
        if (world_.GetSystem<LandSystem>().SearchLand(entity.cell.xi, entity.cell.yi) is { isDestroyed: false } land
            && families.SearchFamilyInLand(land, isExpecting: true) != null
            && facilitiesSet_.entities.Any(e => e.mapChip?.data.category == MapChipData.CATEGORY_DAY_CARE_CENTER))
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.ReadyButton, 1, ButtonIds.GiveBirth, entity);
    }

    private void DrawEggRoom(Graphics g, Entity entity)
    {
        // Without staff, the egg decides: none gives frame 0, one with 45 seconds left frame 1,
        // and one with less than a second frame 2.
        if (entity.facility.AnyStaff()) return;
        (int frame, int button) = FindEgg(entity) switch
        {
            null => (0, ButtonIds.SetMonsterEgg),
            { egg.remainingHatchTimeSeconds: < 1 } => (2, ButtonIds.HatchingMonsterEgg),
            _ => (1, ButtonIds.GrowMonsterEgg),
        };
        DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.EggButton, frame, button, entity, offsetY: -40);
    }

    private static Entity? FindEgg(Entity room) => room.cell.children.Find(child => child.IsAlive() && child.hasEgg);

    private void DrawExhibitionShelf(Graphics g, Entity shelf)
    {
        if (!IsShelfOfHouse(shelf)) return;
        if (AISystem.SearchExhibit(shelf) is { } exhibit)
        {
            // Up to and including the limit the exhibit counts as fresh, the same bound as in
            // CollectionSystem.ReplaceExhibit.
            if (Param.GetValue(shelf, Param.UseCount) <= AISystem.GetExhibitWatchCountLimit(exhibit)) return;
            PositionComponent position = shelf.position;
            Pos pos = AppData.ToScreenPos(world_, position.x, position.y + 15, position.z);
            if (apdat_.IsInOffscreen(pos.x, pos.y, 16, 16)) apdat_.resGadget.DrawSeb(g, pos.x, pos.y + bob, ResGadget.WornOutMark, 0);
        }
        // DrawSelected draws this button for the touched shelf, so drawing it here would double
        // it.
        if (shelf != selectFacility_)
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.ExhibitButton, 0, ButtonIds.AssignShelf, shelf, offsetY: -30);
    }

    private bool IsShelfOfHouse(Entity shelf) =>
        world_.GetSystem<LandSystem>().SearchLand(shelf.cell.xi, shelf.cell.yi) is { isDestroyed: false } land
        && land.land.houseData.shelfId == shelf.mapChip.dataId;

    /// <summary>The touched facility offers its next level under its name.</summary>
    private void DrawSelected(Graphics g, Entity facility)
    {
        bool isPort = VisitorSystem.IsPort(facility);
        if (isPort)
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.ChooseTown, 0, ButtonIds.BelongTown, facility, offsetY: -105);
        else if (facility.mapChip.data.category == MapChipData.CATEGORY_EXHIBITION_SHELF && IsShelfOfHouse(facility))
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.ExhibitButton, 0, ButtonIds.AssignShelf, facility, offsetY: -30);
        if (CanLevelUp(facility))
        {
            // The player may have touched any cell of a wide facility, so the rule of the last
            // cell is lifted; otherwise the button could be missing.
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.RankUpButton, 0, ButtonIds.Lvup, facility, offsetY: isPort ? -60 : 0, drawsAllCells: true);
            string name = facility.mapChip.data.name + " " + Language.LT("Lv.<0>", facility.facility.data.level.ToString());
            // 18 more than the text leaves 9 dots free at each side.
            int width = g.StringWidth(name) + 18;
            Pos pos = AppData.ToScreenPos(world_, facility.position, offsetsByCamera: true);
            Lib.FillAlpha(g, AppData.ColorBlack, pos.x - width / 2, pos.y, width, 14, 128);
            g.DrawString(name, pos.x, pos.y + 7, CenterMiddle, AppData.ColorWhite);
        }
        else if (facility.mapChip.data.category == MapChipData.CATEGORY_LAB && world_.GetSystem<ResearchSystem>().IsRunningResearch(facility))
        {
            Pos pos = AppData.ToScreenPos(world_, facility.position, offsetsByCamera: true);
            // Doesn't ask Signs for a place, so the button stays at the touched lab.
            DrawButton(
                g, AppData.RSRES_GAME, pos.x, pos.y + bob - 8, ResGame.FinishNow, 0, ButtonIds.Research, facility,
                anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_TOP);
        }
    }
}
