/*
 * Decides what a click on the map means and answers it, and carries out the buttons of the bars.
 * RegisterTouches hooks both paths to world events. A map click goes through a fixed order of
 * candidates: resident, chest or egg, monster, chosen building, and last the place itself through
 * OnPlaceTouch; the first that fits ends the search. A button click is split into a bar id and a
 * kind of button, and may ask the player before it demolishes. Both paths work on the bars in
 * popupBars_, whose heights also decide how far the view must slide to keep a touched thing
 * visible.
 */
using game.popupBar;
using game.slideBar;
using model.conquest;

namespace ecs;

// What a tap on the map shows, and what the buttons of bars do.
public sealed partial class InfoSystem
{
    /// <summary>
    /// Distances on the screen, not on the map, so they are compared with map positions only after
    /// those have been multiplied by the scale.
    /// </summary>
    private const int ShortcutsHeight = 40, FootHeight = 12, SwordsRoom = 70;
    /// <summary>
    /// Nothing is FindGoods' answer when no chest or egg is meant. It shares an int with component
    /// types, so it must stay different from those of Treasure and Egg.
    /// </summary>
    private const int BodyWidth = 20, BodyHeight = 31, Nothing = -1;

    /// <summary>
    /// Called from Init, after the fields about emphasis and offset have been reset.
    /// </summary>
    private void RegisterTouches(World world)
    {
        world.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
        // The notice keeps the town itself, so its button can later lead to the fight, provided
        // the town still stands by then.
        world.AddEventHandler<Entity>(EventType.TownAttack, town => AddSlideBar(CreateAttackNoticeBar(town)));
    }

    /// <summary>Whether a touch is on somebody, who may stand on a bridge or fly.</summary>
    /// <param name="isExact">It must be on their body, and not only close by.</param>
    internal static bool IsHit(Entity e, Vector2D<int> touch, bool isExact = false)
    {
        (int x, int z) = ((int)e.position.x, (int)e.position.z);
        (int footX, int footY) = (Coordinate.TopViewToIsometricX(x, z), Coordinate.TopViewToIsometricY(x, z) - (int)e.position.y);
        // Both boxes hang on the foot point, which position.y lifts for those above the ground.
        // With the foot at (100, 200), the exact box runs from x 90 to 110 and y 169 to 202, the
        // loose one from x 80 to 120 and y 165 to 205.
        return isExact ? LumetMath.CheckHitPointRect(touch.x, touch.y, footX - BodyWidth / 2, footY - BodyHeight, BodyWidth, BodyHeight + 2)
            : LumetMath.CheckHitPointRect(touch.x, touch.y, footX - 20, footY - 35, 40, 40);
    }

    /// <summary>A mouse points exactly. Where it's on a building, a tree or the floor of a house, whoever passes by isn't meant.</summary>
    internal bool MeansThing(Vector2D<int> touch) => canvas_.GetCurrentInputDevice() == Canvas.InputDevices.Mouse
        && MapSystem.FindTouched(world_, touch.x, touch.y) is var chip
        && (chip is { isDestroyed: false, hasMapChip: true } && chip.mapChip.data.Check(MapChipData.FLAG_SELECTABLE) || FindNature(touch, chip: null) != null
            || IsInHouse(touch));

    /// <summary>
    /// Asks for the land at the touched floor cell, so it's also true between the pieces of
    /// furniture, where no selectable chip is found.
    /// </summary>
    private bool IsInHouse(Vector2D<int> touch)
    {
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(touch.x, touch.y, world_.map.stepX, world_.map.stepZ);
        return world_.GetSystem<LandSystem>().SearchLand(cell.x, cell.y) != null;
    }

    /// <summary>
    /// The order of the checks is the order of precedence, and each one that fits returns. Moving a
    /// check changes what wins where things overlap on the screen.
    /// </summary>
    private void OnCameraTouchClick(Vector2D<int> touch)
    {
        if (world_.systemManager.isPause) return;
        // A chip that is destroyed or has no map chip counts as none, so the code below may read
        // chip.mapChip after a null check alone.
        Entity? chip = MapSystem.FindTouched(world_, touch.x, touch.y) is { isDestroyed: false, hasMapChip: true } found ? found : null;
        // The cell on the ground under the touch. It can differ from the chip's own cell, as a
        // tall building is drawn over cells behind it, so OnPlaceTouch gets both.
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(touch.x, touch.y, world_.map.stepX, world_.map.stepZ);
        if (FindResident(touch) is { } resident)
        {
            AddPopupBar(CreateResidentInfo(resident));
            return;
        }
        // Asked once for the kind of goods; the branches below then search again with stricter
        // conditions. Where several chests overlap, each search may therefore settle on a
        // different one.
        int goods = FindGoods(touch, chip);
        if (goods == ComponentType.Treasure)
        {
            // A chest that the player may open comes first, then one that awaits an explorer. Only
            // when neither is there does the text depend on a bench, and after that on room in a
            // store. Each of these outcomes ends the touch, even the one that shows nothing.
            if (FindThing(ComponentType.Treasure, touch, AreaSystem.IsForPlayer) is { } present) world_.GetSystem<AreaSystem>().OpenChest(present);
            else if (FindThing(ComponentType.Treasure, touch, AreaSystem.AwaitsExplorer) is { } hidden)
            {
                // A dimmed chest lies in the fog: a touch there tells of the district, and not of its chest.
                if (!hidden.hasColor) Explain(world_, "An old strongbox, and locked. Send an explorer there again.");
            }
            else if (!HasChestBench()) Explain(world_, "A chest, and locked. A Chest Bench opens it, from rank 10.");
            // Those in a store are where they belong, however full it is.
            else if (FindThing(goods, touch, chest => chest.hasGatherable) is not { } chest || world_.GetSystem<AISystem>().HasRoomFor(chest))
                Explain(world_, "A chest, and locked. Thinkers open it at a Chest Bench.");
            else Explain(world_, MaterialSystem.Vanishes(chest) ? "A chest. Unless a Treasure Store nearby has room, it's soon gone."
                : "A chest. It waits until a Treasure Store nearby has room.");
            return;
        }
        if (goods == ComponentType.Egg)
        {
            // The general text serves when no gatherable egg is touched or when there is room for
            // it. Past this test egg is set and has no room: the next branch names the rank that
            // brings a store not found yet, and the last tells whether the egg vanishes or waits.
            if (FindThing(goods, touch, egg => egg.hasGatherable) is not { } egg || world_.GetSystem<AISystem>().HasRoomFor(egg))
                Explain(world_, "A Dozer's egg. Who passes by carries it home, and an Egg Basket hatches it.");
            else if (WarehouseSystem.GetStores(Param.Egg).FirstOrDefault() is { isFound: false } store && FindRankThatBrings(store) is { } rank)
                AddPopupBar(CreateAssistCommentBar(Language.LT("A Dozer's egg. It's soon gone: Egg Stores come with rank <0>.", rank)));
            else Explain(world_, MaterialSystem.Vanishes(egg) ? "A Dozer's egg. Unless an Egg Store nearby has room, it's soon gone."
                : "A Dozer's egg. It waits until an Egg Store nearby has room.");
            return;
        }
        // Worked out once before the loop, as it depends on the touch and not on the monster.
        bool meansThing = MeansThing(touch);
        // On an exhibition shelf the monsters are skipped, so the touch goes to the shelf.
        // Elsewhere a mouse on a building, tree or house floor must hit a monster's body exactly,
        // unless the monster is at home in its room: then the wider box is enough.
        if (chip == null || chip.mapChip.data.category != MapChipData.CATEGORY_EXHIBITION_SHELF)
            foreach (Entity monster in world_.GetSubSet(ComponentType.Monster))
                if (IsHit(monster, touch, isExact: meansThing && FindRoom(monster) == null))
                {
                    // The touch ends here even if OnMonsterTouch shows nothing, as for a tame
                    // monster away from its room.
                    OnMonsterTouch(monster);
                    return;
                }
        // OnChipTouch refuses building sites, chips under fog and chips that can't be selected;
        // these, and a touch on no chip, are told about as places.
        if (chip == null || !OnChipTouch(chip)) OnPlaceTouch(touch, cell, chip);
    }

    /// <summary>The resident whom a touch means. Guests are passed over, even if they stand nearer: nothing can be told about them.</summary>
    internal Entity? FindResident(Vector2D<int> touch) => world_.GetSystem<CursorRenderSystem>().Touched is not { } touched ? null
        : touched.hasResident ? touched
        : RealmSystem.GetResidents(world_, includeFriend: true).FirstOrDefault(e => !e.hasInvisible && IsHit(e, touch));

    /// <summary>Whether a touch there means a chest or an egg that lies about.</summary>
    internal bool MeansGoods(Vector2D<int> touch) => FindGoods(touch, MapSystem.FindTouched(world_, touch.x, touch.y)) != Nothing;

    /// <summary>Which kind of goods a touch means. On a building it means the building, unless chests are stored there.</summary>
    private int FindGoods(Vector2D<int> touch, Entity? chip)
    {
        // Both flags are false without a chip, so goods on open ground are still found. Chests
        // count as stored when they are children of the chip's cell.
        bool isThing = chip is { isDestroyed: false, hasMapChip: true }, isBuilding = isThing && chip!.mapChip.data.Check(MapChipData.FLAG_SELECTABLE),
            holdsChests = isThing && chip!.cell.children.Exists(child => child is { isDestroyed: false, hasTreasure: true });
        // Chests win over eggs where both are hit. On a building with a stored chest a touch can
        // mean a chest but not an egg; on a building without one it means neither.
        return (!isBuilding || holdsChests) && LiesThere(ComponentType.Treasure, touch) ? ComponentType.Treasure
            : !isBuilding && LiesThere(ComponentType.Egg, touch) ? ComponentType.Egg : Nothing;
    }

    /// <summary>
    /// Takes goods in whatever state, as the callers decide afterwards what to say about them.
    /// </summary>
    private bool LiesThere(int component, Vector2D<int> touch) => FindThing(component, touch, _ => true) != null;

    /// <summary>
    /// Returns the first hit in the order of the subset, not the nearest. Things without a position
    /// are passed over before IsHit reads it, and so are invisible ones.
    /// </summary>
    private Entity? FindThing(int component, Vector2D<int> touch, Predicate<Entity> isMeant)
    {
        foreach (Entity thing in world_.GetSubSet(component))
            if (thing.hasPosition && !thing.hasInvisible && isMeant(thing) && IsHit(thing, touch)) return thing;
        return null;
    }

    /// <summary>The town rank that brings the next building of a kind. It comes with the letter about that rank, or with one that follows it.</summary>
    internal static int? FindRankThatBrings(MapChipData chip) => FindLetters(chip)
        .Min(letter => letter.termScript![0][1] is var rank && rank > apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] ? rank : (int?)null);

    /// <summary>The letters about town ranks that still bring a building of a kind. Some of them also wait for another town.</summary>
    private static IEnumerable<EventData> FindLetters(MapChipData chip) => Data.eventData.OfType<EventData>().Where(row =>
        row is { isExecuted: false, termScript: [[(int)Script.Type.Rank, ..], ..] } && !AppData.WaitsForServer(row) && Brings(row, chip, []));

    /// <summary>
    /// A letter brings a building directly or through a line that sets off another letter not yet
    /// executed. Example: if letter A sets off B and B brings the building, A counts too. The set
    /// makes a letter that was read before answer false, which ends the recursion when letters
    /// refer to each other in a circle; each search needs a fresh set.
    /// </summary>
    private static bool Brings(EventData letter, MapChipData chip, HashSet<EventData> read) => read.Add(letter)
        && (Script.Brings(letter.execScript, brought => brought == chip) || Array.Exists(letter.execScript ?? [],
            line => line is [(int)Script.Type.Event, var next, ..] && Data.eventData[next] is { isExecuted: false } row && Brings(row, chip, read)));

    /// <summary>How the player comes to a building that is wanted. Null when they can build one, or when nothing brings one yet.</summary>
    internal static string? DescribeSource(World world, MapChipData chip) => chip.facilityData.hasStock ? null
        : world.GetSystem<ResearchSystem>().FindStudyThatBrings(brought => brought == chip) is { } study
        ? Language.LT("<0>: study <1>", chip.name + "\t" + study.nameText)
        : FindRankThatBrings(chip) is { } rank ? Language.LT("<0>: from rank <1>", chip.name + "\t" + rank) : null;

    /// <summary>
    /// What brings the player more of a building when none is left to place: a study, a district, a rank or another town, or that nothing does.
    /// Null when more may come, but not for certain.
    /// </summary>
    internal static string? DescribeNext(World world, MapChipData chip)
    {
        // The sources are tried one after another and the first that applies is told, so a study
        // hides a rank that would bring the building as well.
        if (world.GetSystem<ResearchSystem>().FindStudyThatBrings(brought => brought == chip) is { } study)
            return Language.LT("<0> is used up.<br>The study <1><br>brings more.", chip.name + "\t" + study.nameText);
        // For a town hall, the district with the weakest landlord among those not explored yet is
        // named. Districts with boss -1 are left out, since the boss is used as an index into the
        // monster data.
        AreaSystem areas = world.GetSystem<AreaSystem>();
        if (chip.category == MapChipData.CATEGORY_TOWN_HALL && Data.areaData.Where(area => area is { rewardType: AreaData.REWARD_TOWN, boss: not -1 }
            && areas.GetAreaState(area) != AreaData.STATE_EXPLORED).MinBy(area => area.bossLevel) is { } district)
            return Language.LT("<0> is used up.<br>Beat <1><br>at level <2>: that brings one.",
                chip.name + "\t" + Data.monsterData[district.boss].name + "\t" + district.bossLevel);
        // Null here means that no remaining letter has a rank above the best one reached.
        if (FindRankThatBrings(chip) is { } rank) return Language.LT("<0> is used up.<br>Rank <1> brings more.", chip.name + "\t" + rank);
        // The letters that are left have ranks already reached, so some may wait only for a number
        // of towns. Min passes over nulls: with 2 towns and letters that want 2, 3 and 5, the
        // answer is 3.
        if (FindLetters(chip).Min(letter => letter.termScript is [_, [(int)Script.Type.TownsNum, var count, ..]]
            && count > world.GetSystem<TownSystem>().townsCount ? count : (int?)null) is { } towns)
            return Language.LT("<0> is used up.<br>More come with <1> towns.", chip.name + "\t" + towns);
        // Must come before the last text, which promises that no more will come.
        if (MayComeAgain(world, chip)) return null;
        // The tool takes no plots, and a whistle that it took may be gone for good.
        return Language.LT(chip.category is MapChipData.CATEGORY_LAND or MapChipData.CATEGORY_ENEMY_GENERATOR ? "<0> is used up.<br>No more will come."
            : "<0> is used up.<br>No more will come. Demolish<br>lets you take one back.", chip.name);
    }

    /// <summary>Whether a draw, a workbench, a letter or a study that isn't known yet can bring one more of a building.</summary>
    private static bool MayComeAgain(World world, MapChipData chip)
    {
        // A letter counts unless it is limited to once and has been executed, so one that can
        // repeat still counts. Lines that set off other letters needn't be followed here, as those
        // letters are rows of the same table and are checked themselves.
        return chip.group != 0 || chip.IsCraftable
            || Data.eventData.Any(row => row is not (null or { onceLimit: true, isExecuted: true }) && IsBroughtBy(row.execScript))
            || world.GetSystem<ResearchSystem>().researches.Any(study => study.checkResearchCount && IsBroughtBy(study.data.effectScript));

        bool IsBroughtBy(int[][]? script) => Script.Brings(script, brought => brought == chip);
    }

    /// <summary>
    /// Looks for the ability and not for a certain building: one built chip whose facility has the
    /// flag is enough. Empty rows of the table are passed over.
    /// </summary>
    private bool HasChestBench() =>
        Array.Exists(Data.mapChipData,
            chip => chip?.facilityData.Check(FacilityData.FLAG_TREASURE_ANALYZABLE) == true && RealmSystem.CountBuiltMapChip(world_, chip.id) > 0);

    /// <summary>The assistant explains what the player has touched.</summary>
    public static void Explain(World world, string text)
    {
        // The text is a key for Language.LT, so it must not be translated beforehand. The bar goes
        // through AddPopupBar, which may emphasize an equal bar instead of adding a second.
        InfoSystem info = world.GetSystem<InfoSystem>();
        info.AddPopupBar(info.CreateAssistCommentBar(Language.LT(text)));
    }

    private void OnMonsterTouch(Entity monster)
    {
        // Monsters without an ally component are wild: a landlord leads to his conquest, the
        // others to their info bar.
        if (!monster.hasAlly)
        {
            if (monster.monster.isBoss)
            {
                BossConquestSystem landlords = world_.GetSystem<BossConquestSystem>();
                // No conquest, or one that is still hidden, falls through to the hint about the
                // fog and the way to him.
                if (landlords.SearchConquest(monster) is { state: > (int)BossConquest.State.Hidden } conquest)
                {
                    landlords.Open(conquest);
                    if (conquest.state == (int)BossConquest.State.WaitingForMember) ShowSwords(monster);
                    return;
                }
                Explain(world_, "A landlord! Clear the fog around him first, then he'll take a challenge.");
                world_.GetSystem<DispatchSystem>().TellWayTo(monster.cell.xi, monster.cell.yi);
                return;
            }
            AddPopupBar(CreateMonsterInfo(monster));
            return;
        }
        // A tame monster answers only while it stands on the cell of its assigned building,
        // because the form needs that room.
        if (FindRoom(monster) is { } room) apdat_.Push(SubForm.CreateSelectMonsterFarm(monster, room));
    }

    /// <summary>The building in which a tame monster lives, while it's at home; else null.</summary>
    private Entity? FindRoom(Entity monster) => monster.hasAlly
        && world_.GetEntity(monster.ai.bl.Get(BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false, hasCell: true } room
        && room.cell.xi == monster.cell.xi && room.cell.yi == monster.cell.yi ? room : null;

    /// <summary>False when the chip can't be chosen.</summary>
    private bool OnChipTouch(Entity chip)
    {
        // False hands the touch on to OnPlaceTouch, which has its own texts for building sites and
        // places.
        if (chip.hasConstruction || IsUnderFog(chip) || !chip.mapChip.data.Check(MapChipData.FLAG_SELECTABLE)) return false;
        if (!chip.hasFacility || !chip.facility.data.forMonster)
        {
            AddPopupBar(CreateFacilityInfo(chip));
            // Must follow AddPopupBar: the new bar's height has to be in the sum that KeepInSight
            // takes from popupBars_.
            KeepInSight(chip);
        }
        else if (chip.facility.GetFirstStaff() is { isDestroyed: false } monster) apdat_.Push(SubForm.CreateAllyMonsterProfile(monster));
        // Also true for a monster's building without staff, where no form opens, so the touch
        // isn't passed on as a place.
        return true;
    }

    /// <summary>Moves the view until the player sees the swords over a landlord and the buttons above the swords.</summary>
    private static void ShowSwords(Entity boss)
    {
        GameForm map = apdat_.frmGame;
        int missing = SwordsRoom + map.camY_ * map.scale_ / 100 - ConquestButtons.GetMiddle(boss).y * map.scale_ / 100;
        if (missing > 0) map.SlideView(0, -missing * 100 / map.scale_);
    }

    /// <summary>Moves the view when the bars would cover the thing of which they tell.</summary>
    private void KeepInSight(Entity chip)
    {
        GameForm map = apdat_.frmGame;
        Pos foot = AppData.ToScreenPos(chip, offsetsByCamera: true);
        // The lowest height still free: the bars stack up from the lower edge, and those already
        // closing no longer count.
        int top = view_.GetGameHeight() - ShortcutsHeight;
        foreach (PopupBar bar in popupBars_)
            if (bar.state != PopupBar.STATE_POPDOWN) top -= bar.Height;
        // At height 400 with one bar of 48, top is 312. A foot at 160 and scale 200 comes to 320,
        // plus 12 makes 332, so 20 are hidden and the view slides by 10 in map units.
        int hidden = foot.y * map.scale_ / 100 + FootHeight - top;
        // Things well into the right half don't move the view. ShortcutsHeight serves here as a
        // margin to the right of the middle.
        if (hidden > 0 && foot.x * map.scale_ / 100 < view_.GetGameWidth() / 2 + ShortcutsHeight) map.SlideView(0, hidden * 100 / map.scale_);
    }

    /// <summary>
    /// The fog is looked for in the parent of the chip's cell; a cell without a parent counts as
    /// clear.
    /// </summary>
    private static bool IsUnderFog(Entity chip) => chip.cell.parent?.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null;

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }) return;
        // The lower 16 bits hold the bar's id and the upper ones the kind of button: 0x30005
        // splits into id 5 and kind 0x30000. Ids are given out again once a bar is gone, so the
        // cases also check the type of the bar they find.
        int id = value & 0xFFFF;
        switch (value & ~0xFFFF)
        {
            case GameView.VALUE_POPUP_BAR_INFO_BUTTON:
                if (SearchPopupBar(id) is ResidentInfoBar { resident.isDestroyed: false } resident)
                    apdat_.Push(SubForm.CreateResidentProfile(resident.resident, 0));
                else if (SearchPopupBar(id) is FacilityInfoBar { facility.isDestroyed: false } facility)
                    apdat_.Push(SubForm.CreateFacilityInfo(facility.facility));
                break;
            // If the bar or its building is gone by now, the guard fails and the click does
            // nothing.
            case GameView.VALUE_POPUP_BAR_DESTRUCT_BUTTON when SearchPopupBar(id) is FacilityInfoBar { facility.isDestroyed: false } bar:
                Ask(Language.LT("<0>を撤去しますか?", bar.facility.mapChip.data.name)
                    + world_.GetSystem<DestructSystem>().TellWhatVanishes(bar.facility), "いいえ\tはい", 0, result =>
                {
                    // The building may have gone while the question was open, so it's checked
                    // again before the demolition.
                    if (result == SubForm.Yes && !bar.facility.isDestroyed) Destruct(bar, bar.facility);
                });
                break;
            case GameView.VALUE_MISSION_CANCEL_BUTTON:
                Ask(Language.LT("今日のミッションを中断しますか？"), "いいえ\tはい", 0, result =>
                {
                    if (result != SubForm.Yes) return;
                    // The mission is cleared in the save before its bar is dropped; DropPopupBar
                    // accepts null if no such bar is shown.
                    apdat_.save.ints![AppData.SAVEI_CHALLENGE_MISSION_ID] = -1;
                    DropPopupBar(SearchPopupBarTypeOf(PopupBarIds.TypeMission));
                });
                break;
            case GameView.VALUE_TOWN_ATTACK_NOTICE_BUTTON when SearchSlideBar(id) is AttackNoticeBar { town: { isDestroyed: false } town }:
                world_.GetSystem<TownSystem>().SetCurrentTown(town);
                // The camera goes to the raider if one is found for this town, else to the town
                // hall.
                CellComponent fight = (world_.GetSystem<EnemyBaseSystem>().FindRaider(town) ?? town.town.townhall).cell;
                Vector2D<int> target = Coordinate.CellLocationToIsometric(fight.xi, fight.yi, world_.map.stepX, world_.map.stepZ);
                apdat_.Push(SubForm.CreateCameraMove(target.x, target.y, null, 20));
                break;
            case GameView.VALUE_MISSION_COMPLETE:
                apdat_.Push(SubForm.CreateMissionSelect());
                break;
        }
    }

    /// <summary>
    /// The answer reaches the caller through the callback, so whatever depends on it belongs in
    /// there and not after the call.
    /// </summary>
    private static void Ask(string text, string buttons, int defaultSelect, Action<int> answer) =>
        apdat_.Push(SubForm.MakeDialog(text, buttons, defaultSelect, method: result => answer(result)));

    /// <summary>
    /// Gates and merged areas have their own ways, as they span several cells. A town hall
    /// warehouse goes only if none of its neighbours is a town hall boundary. A building that fits
    /// none of the three stays.
    /// </summary>
    private void Destruct(PopupBar bar, Entity chip)
    {
        MapChipData data = chip.mapChip.data;
        if (data.category == MapChipData.CATEGORY_BARRIER_ENTRANCE) DestructGate(bar, chip, data);
        else if (data.Check(MapChipData.FLAG_AREA_MERGE) && chip.hasMapChipRect) DestructArea(bar, chip, data);
        else if (data.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE) && !Array.Exists(Direction.DIRECTIONS, dir =>
            MapSystem.GetNeighborMapChip(world_.map, chip.cell.xi, chip.cell.yi, dir) is { isDestroyed: false, hasMapChip: true } neighbor
            && neighbor.mapChip.data.category == MapChipData.CATEGORY_TOWNHALL_BOUNDARY))
            DestructCell(chip.cell.xi, chip.cell.yi, addStock: false);
    }

    /// <summary>
    /// Takes a single cell and tells whether it was demolished, which the callers use to count and
    /// to decide about stock and bar.
    /// </summary>
    private bool DestructCell(int x, int y, bool addStock) =>
        DestructSystem.DestructChip(world_, x, y, [new Vector2D<int>(x, y)], addStock: addStock);

    /// <summary>The other half of a double gate goes with it.</summary>
    private void DestructGate(PopupBar bar, Entity gate, MapChipData data)
    {
        // The other half lies beside the gate, across the way it faces: up or down for a gate
        // facing right or left, else right or left.
        int across = gate.hasDirection && Direction.IsRightOrLeft(gate.direction.dir) ? Direction.UP : Direction.RIGHT;
        foreach (int dir in (int[])[across, Direction.Invert(across)])
        {
            if (MapSystem.GetNeighborMapChip(world_.map, gate.cell.xi, gate.cell.yi, dir) is not { isDestroyed: false, hasMapChip: true } other
                || other.mapChip.data.category != MapChipData.CATEGORY_BARRIER_ENTRANCE
                || !DestructSystem.CheckDestruct(world_, other.cell.xi, other.cell.yi, data)) continue;
            // Stops after one neighbour, so in a row of gates the one on the opposite side stays.
            // This half adds no stock.
            if (DestructCell(other.cell.xi, other.cell.yi, addStock: false)) break;
        }
        // Only the touched gate adds stock, so a double gate gives back one. The bar closes only
        // if this gate goes, even when the other half has gone already.
        if (DestructSystem.CheckDestruct(world_, gate.cell.xi, gate.cell.yi, data) && DestructCell(gate.cell.xi, gate.cell.yi, addStock: true))
            RemovePopupBar(bar);
    }

    private void DestructArea(PopupBar bar, Entity chip, MapChipData data)
    {
        MapChipRectComponent rect = chip.mapChipRect;
        // Takes only cells with the same chip and exactly the same rectangle, so an adjoining area
        // of the same kind isn't touched. The list is complete before the first cell is
        // demolished.
        var cells = CellUtil.GetRange(rect.xi, rect.yi, rect.width, rect.height, Direction.DOWN).FindAll(cell =>
            MapSystem.GetMapChipBuild(world_.map, cell.x, cell.y) is { isDestroyed: false, hasMapChip: true, hasMapChipRect: true } part
            && part.mapChip.dataId == data.id && part.mapChipRect is var r
            && (r.xi, r.yi, r.width, r.height) == (rect.xi, rect.yi, rect.width, rect.height));
        // Count is what demolishes here, and it visits every cell; Any would stop after the first
        // success. If no cell goes, neither stock nor bar changes.
        if (cells.Count(cell => DestructCell(cell.x, cell.y, addStock: false)) == 0) return;
        // One piece for the whole area, however many cells went: an area of 3 by 2 gives back one,
        // not six. That's why the cells themselves add none.
        data.AddStock(1);
        RemovePopupBar(bar);
    }
}
