using game.popupBar;

namespace tests.world;

/// <summary>What the map tells at its edges.</summary>
public class InfoTests
{
    private static AppData State => AppData.GetInstance();

    /// <summary>What a material is for is told whenever a town gets its first one.</summary>
    private static void ExplainNothing() => State.save.ints![AppData.SAVEI_VALUES_EXPLAINED] = int.MaxValue;

    [Fact]
    public void What_is_told_of_a_building_stays_while_the_mouse_rests()
    {
        using var realm = new Realm(0);
        ExplainNothing();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        Point(realm, 240, 300);
        info.AddPopupBar(info.CreateFacilityInfo(Realm.World.GetSystem<TownSystem>().townsCache[0].town.townhall));
        realm.Live(400);
        Assert.True(info.IsInfoOpen);

        // Who moves the mouse to the bar to read it has time to arrive, and then all the time there is.
        Point(realm, 200, 200);
        realm.Live(40);
        PopupBar bar = info.SearchPopupBarTypeOf(PopupBarIds.TypeFacilityInfo)!;
        Point(realm, bar.x + 20, bar.y + 20);
        realm.Live(800);
        Assert.True(info.IsInfoOpen);
        Point(realm, 200, 200);
        realm.Live(120);
        // Once the mouse has left the bar, its words go after a while.
        Assert.False(info.IsInfoOpen);

        // What comes up under a mouse that rests there goes in its time.
        Point(realm, 20, GameView.GetInstance().GetGameHeight() - 20);
        realm.Live(10);
        info.AddPopupBar(info.CreateAssistCommentBar("Bread"));
        realm.Live(200);
        Assert.False(info.IsInfoOpen);
    }

    private static void Point(Realm realm, int x, int y)
    {
        var view = GameView.GetInstance();
        var canvas = Canvas.GetInstance();
        canvas.lastInputDevice_ = canvas.lastInputDeviceWork_ = Canvas.InputDevices.Mouse;
        (float left, float top) = (view.GetX() + x * view.GetScaleRatio() / 100, view.GetY() + y * view.GetScaleRatio() / 100);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, left, top)]);
        realm.Live(3);
    }

    [Fact]
    public void The_bar_of_a_touched_thing_tells_how_it_is_and_goes_with_it()
    {
        using var realm = new Realm(1);
        realm.Calm();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        Entity person = realm.People[0], hall = realm.Town.town.townhall;
        person.parameter[Param.Energy].SetMaxValue(888);
        Param.SetValue(person, Param.Energy, 555, force: true);
        // The bar of a hall tells how many live in its town, and its health.
        AssertTells(info.CreateFacilityInfo(hall), $"2/{TownSystem.GetMaxResidents(realm.Town)}",
            Tell(hall, Param.HP));
        Entity cave = combat.ConquestTests.PlaceCave(realm).dungeon!;
        AreaData district = Realm.World.GetSystem<AreaSystem>().GetArea(cave.cell.xi, cave.cell.yi)!.area.data;
        // The bar of a cave tells its name and level.
        AssertTells(info.CreateFacilityInfo(cave), $"{cave.mapChip.data.name} {Language.LT("Lv.<0>", district.level.ToString())}");
        Entity bed = realm.Build(MapChipData.CATEGORY_BED, type: MapChipData.TYPE_FURNITURE);
        bed.facility.staffs[0] = person;
        // The bar of a bed tells whose it is.
        AssertTells(info.CreateFacilityInfo(bed), person.human.name);
        // A sign beside the name tells man or woman.
        Assert.Equal(1, realm.CountSigns(ResCom.GenderSign, person.human.gender));
        // The bar of a building says which one it is, its level, and how far it can rise.
        Entity ground = realm.Build(MapChipData.CATEGORY_TRAINING), stable = realm.Build("Pony Stall");
        AssertTells(info.CreateFacilityInfo(ground), ground.mapChip.data.name + " "
            + Language.LT("Lv.<0>/<1>", $"{ground.facility.level}\t{ground.facility.limitLevel}"));
        // The bar of a training ground shows which abilities one trains there.
        Assert.All(JobData.PARAM_IDS.Where(id => id != Param.PocketMoney), id =>
            Assert.Equal((id, ground.facility.HasBonusParam(id)), (id, realm.CountSigns(ResGame.ParameterIcons, id, State.resGame) > 0)));
        // Who turned to something else would bring the horse back.
        Realm.World.GetSystem<AISystem>().enabled = false;
        Assert.True(Realm.World.GetSystem<VehicleRentalSystem>().ReserveToRent(stable, person));
        // The bar of a stable tells who has the horse.
        AssertTells(info.CreateFacilityInfo(stable), Language.LT("利用者 <0>", person.human.name));
        // A pump tells how much pep it has made.
        Entity pump = realm.Build(MapChipData.CATEGORY_STAMINA_PUMP);
        pump.parameter[Param.StaminaStock].SetMaxValue(777);
        Param.SetValue(pump, Param.StaminaStock, 333, force: true);
        AssertTells(info.CreateFacilityInfo(pump), "333/777");
        // By turns a pump says how long it takes until it's full.
        Assert.True(realm.Run.Await(() => realm.Read().Exists(text => text.StartsWith("Full ") && text.EndsWith(" min")), 60, seconds: 0));
        // The bar of a wild Dozer tells its health, and how many of its kind have been beaten.
        Entity dozer = Realm.World.CreateEnemyMonster(hall.position.x, 0, hall.position.z, Direction.UP, 1, enemybase: null, 1, 5, maxLevel: 50);
        for (int i = 0; i < 17; i++) Realm.World.GetSystem<MonsterSystem>().OnMonsterDefeated(dozer.monster.data);
        AssertTells(info.CreateMonsterInfo(dozer), dozer.monster.data.name, "17", Tell(dozer, Param.HP));

        // The bar of a resident tells their name, job, health and energy.
        PopupBar card = info.CreateResidentInfo(person);
        AssertTells(card, person.human.name, person.human.jobName, "555/888", Tell(person, Param.HP));
        // What is told of a touched thing takes the place of what was told before.
        Assert.Equal(1, Enumerable.Range(0, 30).Count(id => info.SearchPopupBar(id) is BottomInfoBar));
        AISystem.RemoveResident(person, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        realm.Live(20);
        // The bar of a resident closes when the resident leaves the realm.
        Assert.Null(info.SearchPopupBar(card.id));

        // By turns a hall says how much pep it has made, and when that's all it can hold.
        Param.SetValue(hall, Param.StaminaStock, 1, force: true);
        Realm.World.GetSystem<StaminaSystem>().enabled = false;
        hall.mining.lastUpdateTimeMillis += (47 * 60 + 30 - StaminaSystem.GetSecondsToFill(hall)) * 1000;
        AssertTells(info.CreateFacilityInfo(hall));
        string[] pep = [Tell(hall, Param.StaminaStock), Language.LT("満タン"), "47 min"];
        Assert.Equal("", string.Join(", ", pep.Except(Enumerable.Range(0, 60).SelectMany(_ => realm.Read()))));

        static string Tell(Entity e, int what) => $"{AppData.Comma(Param.GetValue(e, what))}/{AppData.Comma(Param.GetMaxValue(e, what))}";

        void AssertTells(PopupBar bar, params string[] facts)
        {
            State.PopAllSubForms();
            info.AddPopupBar(bar, force: true);
            realm.Run.Step(12);
            List<string> page = realm.Read();
            Assert.All(facts, fact => Assert.Contains(fact, page));
        }
    }

    [Fact]
    public void A_touched_store_can_be_taken_down_and_comes_back_into_stock()
    {
        using var realm = new Realm(0);
        Entity store = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => !chip.facilityData.infiniteStock, MapChipData.TYPE_WAREHOUSE);
        MapChipData plan = store.mapChip.data;
        // As builders leave it.
        store.AddMapChipRect(store.cell.xi, store.cell.yi, 1, 1);
        int stock = plan.stock;
        realm.Calm();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        PopupBar bar = info.CreateFacilityInfo(store);
        info.AddPopupBar(bar);
        realm.Live(20);
        var mouse = tests.screens.Hands.Make("mouse", realm.Run);
        mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_POPUP_BAR_INFO_BUTTON | bar.id));
        // A press on the bar of a store tells more.
        Assert.Equal(SubForm.TYPE_FACILITY_INFO, Realm.Top?.type_);
        State.PopAllSubForms();
        realm.Run.Step(20);
        // Whoever says no keeps the store.
        Assert.True(mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_POPUP_BAR_DESTRUCT_BUTTON | bar.id)));
        realm.Refuse();
        Assert.Equal((plan, stock), (MapSystem.GetMapChipBuild(Realm.World.map, store.cell.xi, store.cell.yi)?.mapChip.data, plan.stock));
        realm.Run.Step(20);
        Assert.True(mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_POPUP_BAR_DESTRUCT_BUTTON | bar.id)));
        // Before a store is taken down the player is asked.
        Assert.IsType<MessageDialog>(Realm.Top);
        mouse.Choose(TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes));
        // Whoever agrees has the store back in stock, and its place is free.
        Assert.NotSame(plan, MapSystem.GetMapChipBuild(Realm.World.map, store.cell.xi, store.cell.yi)?.mapChip.data);
        Assert.Equal(stock + 1, plan.stock);
        // The store's bar goes with it.
        Assert.Null(info.SearchPopupBar(bar.id));
    }

    [Fact]
    public void A_touched_chest_or_egg_says_what_it_waits_for()
    {
        using var realm = new Realm(1);
        ExplainNothing();
        MapComponent map = Realm.World.map;
        (int x, int y) = (realm.Town.town.xi + 2, realm.Town.town.yi + 2);
        Entity chest = Realm.World.CreateTreasure(x * map.stepX, 0, y * map.stepZ, 1);
        Assert.Contains("Chest Bench opens it, from rank 10", Touch());
        realm.Build(MapChipData.CATEGORY_TREASURE_LAB);
        Assert.Contains("Thinkers open it", Touch());
        // A chest that was won in a fight opens by its sign, and by itself.
        foreach (bool bySign in (bool[])[true, false])
        {
            Entity prize = Realm.World.CreateTreasure(x * map.stepX, 0, y * map.stepZ, Data.treasureData.First(row => row is { isSpecial: true }).id);
            prize.treasure.isOpenable = true;
            realm.Run.Step(2);
            if (bySign) Realm.Touch(AreaSystem.TreasureValue, (int)prize.id, (int)(prize.id >> 32));
            else Realm.TouchGround(x, y);
            Assert.Equal((typeof(TreasureBoxOpen), true), (Realm.Top?.GetType(), prize.isDestroyed));
            State.PopAllSubForms();
        }
        // Full stores leave chests and eggs where they are. What was found is gone after a while, what was won waits.
        Fill(Param.Treasure);
        // Nobody comes from another town for them, however much room there is.
        GrownRealm.ClearFog(Realm.World);
        towns.TownTests.FoundSecondTown(realm);
        State.PopAllSubForms();
        Assert.True(Realm.World.GetSystem<WarehouseSystem>().IsRoomAnywhere(Param.Treasure));
        Assert.Contains("soon gone", Touch());
        chest.gatherable.lifeFrame = int.MaxValue;
        Assert.Contains("until a Treasure Store nearby has room", Touch());
        // One that lies in a full store waits for nothing but somebody who opens it.
        chest.RemoveGatherable();
        Assert.Contains("Thinkers open it", Touch());
        chest.Destroy();

        MonsterData layer = Data.monsterData.First(row => row is { eggId: not -1 });
        Entity egg = Realm.World.CreateEgg(x * map.stepX, 0, y * map.stepZ, layer.eggId, layer.id, 1);
        Assert.Contains("Egg Stores come with rank", Touch());
        realm.Build(MapChipData.CATEGORY_WAREHOUSE, row => Data.warehouseData[row.facilityData.dataId].materialType == Param.Egg, MapChipData.TYPE_WAREHOUSE);
        Assert.Contains("Egg Basket hatches it", Touch());
        Fill(Param.Egg);
        WarehouseSystem.GetStores(Param.Egg)[0].Find(false);
        Assert.Contains("Unless an Egg Store nearby has room", Touch());
        // Over an egg that is being hatched stands how long that still takes.
        egg.egg.hatchTimeMillis = AppData.GetTimeMillis() + 77 * 3_600_000 + 30_000;
        Assert.Contains(realm.Read(), text => text.StartsWith("77:00:"));

        void Fill(int goods)
        {
            foreach (Entity store in Realm.World.GetSystem<FacilitySystem>().GetFacilityList())
                if (store.hasParameter && store.parameter.ContainsId(goods)) Param.Full(store, goods);
        }

        string? Touch()
        {
            Realm.ClearNotices(PopupBarIds.TypeAssistComment);
            realm.Run.Step(2);
            Realm.TouchGround(x, y);
            return Realm.Explanation;
        }
    }

    [Fact]
    public void A_wild_dozer_that_is_touched_is_told_of()
    {
        using var realm = new Realm(0);
        ExplainNothing();
        CellComponent hall = realm.Town.town.townhall.cell;
        (int xi, int yi) = (hall.xi - 8, hall.yi);
        Entity dozer = Realm.World.CreateEnemyMonster(xi * Realm.World.map.stepX, 0, yi * Realm.World.map.stepZ, 0, 1, enemybase: null, 1, 17, maxLevel: 50);
        (dozer.cell.xi, dozer.cell.yi) = (xi, yi);
        Realm.TouchGround(xi, yi);
        // A touch on a wild Dozer tells which one it is.
        Assert.NotNull(Realm.World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(PopupBarIds.TypeMonsterInfo));
    }

    [Fact]
    public void A_touch_on_a_tame_dozer_at_home_opens_the_menu_of_its_place()
    {
        using var realm = new Realm(0);
        ExplainNothing();
        Entity hut = realm.Build(MapChipData.CATEGORY_MONSTER_HUT);
        Entity tame = Realm.World.CreateAllyMonster(hut.position.x, 0, hut.position.z, 1, 2, 1, 1, 10);
        tame.ai.bl[BKL.ALLY_MONSTER_ASSIGNED_FACILITY_ENTITY_ID] = hut.id;
        realm.Run.Step(2);
        Realm.TouchGround(hut.cell.xi, hut.cell.yi);
        Assert.IsType<SelectForm>(Realm.Top);
    }

    [Fact]
    public void From_the_bar_of_a_person_a_press_leads_to_their_card()
    {
        using var realm = new Realm(1);
        ExplainNothing();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        info.AddPopupBar(info.CreateResidentInfo(realm.People[0]));
        PopupBar bar = info.SearchPopupBarTypeOf(PopupBarIds.TypeResidentInfo)!;
        Realm.Touch(GameView.VALUE_POPUP_BAR_INFO_BUTTON | bar.id);
        Assert.Equal(SubForm.TYPE_RESIDENT_PROFILE, Realm.Top?.type_);
    }

    [Fact]
    public void A_raid_is_told_for_a_while_and_a_touch_leads_there()
    {
        using var realm = new Realm(1);
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        realm.Calm();
        int named = CountNames();
        Realm.World.Send(EventType.TownAttack, realm.Town);
        realm.Live(20);
        // A notice names the town that is attacked.
        Assert.True(CountNames() > named);
        State.frmGame.SetCameraPosition(0, 0);
        tests.screens.Hands.Make("mouse", realm.Run).Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_TOWN_ATTACK_NOTICE_BUTTON));
        realm.Run.Step(40);
        CellComponent hall = realm.Town.town.townhall.cell;
        // A press on the notice leads to the town.
        Assert.True(Realm.World.GetSystem<CameraScrollSystem>().IsInSight(hall.xi, hall.yi));
        realm.Live(150);
        // After a while the notice goes.
        Assert.Null(info.SearchSlideBar(0));

        // Where Dozers are in sight already, a press on the notice leads to them.
        MapComponent map = Realm.World.map;
        Entity raider = realm.SendRaider();
        realm.Live(20);
        tests.screens.Hands.Make("mouse", realm.Run).Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_TOWN_ATTACK_NOTICE_BUTTON));
        realm.Run.Step(40);
        GameForm view = State.frmGame;
        Vector2D<int> middle = Coordinate.IsometricToCellLocation(
            view.camX_ + view.GetGameWidth() / 2, view.camY_ + view.GetGameHeight() / 2, map.stepX, map.stepZ);
        Assert.InRange(CellUtil.MeasureManhattanDistance(middle.x, middle.y, raider.cell.xi, raider.cell.yi), 0, 4);

        GrownRealm.ClearFog(Realm.World);
        TownSystem owners = Realm.World.GetSystem<TownSystem>();
        owners.SetCurrentTown(towns.TownTests.FoundSecondTown(realm));
        State.PopAllSubForms();
        Realm.World.Send(EventType.TownAttack, realm.Town);
        realm.Live(20);
        tests.screens.Hands.Make("mouse", realm.Run).Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_TOWN_ATTACK_NOTICE_BUTTON));
        // After a press on the notice, the corner shows the stores of the town that is attacked.
        Assert.Same(realm.Town, owners.currentTown);

        int CountNames() => realm.Read().Count(text => text.Contains(realm.Town.town.shownName));
    }

    [Fact]
    public void Each_button_with_a_padlock_says_what_opens_it()
    {
        using var realm = new Realm(0);
        int[] locked = [.. MenuSystem.MENUS.Select(row => row[0]).Where(menu => !State.IsMenuOpen(menu))];
        // At first several menus are still closed, and their buttons have padlocks.
        Assert.InRange(locked.Length, 3, MenuSystem.MENUS.Length);
        string?[] told = [.. locked.Select(menu =>
        {
            Realm.ClearNotices(PopupBarIds.TypeAssistComment);
            Realm.World.systemManager.PauseSystems(false);
            Realm.World.GetSystem<MenuSystem>().DrawMenuOn();
            Realm.Touch(GameView.VALUE_MENU_BUTTON | menu + 100);
            return Realm.Explanation;
        })];
        Assert.All(told, Assert.NotNull);
        // No two buttons with a padlock say the same.
        Assert.Equal(told.Distinct(), told);

        // A menu that has opened has no padlock any more.
        State.OpenMenu(Realm.World, locked[0], reset: true);
        Assert.True(State.IsMenuOpen(locked[0]));
    }

    [Fact]
    public void No_bar_covers_the_building_that_it_tells_of()
    {
        using Realm realm = new Realm(0).Calm();
        CellComponent hall = realm.Town.town.townhall.cell;
        GameForm map = State.frmGame;
        realm.LookAt(hall.xi, hall.yi);
        map.SlideView(0, 30 - map.GetGameHeight() / 2);
        int top = map.camY_;
        Realm.TouchGround(hall.xi, hall.yi);
        // A building at the lower edge moves up when it's touched: the bar that tells of it would cover it.
        Assert.InRange(map.camY_ - top, 10, 200);
    }

    [Fact]
    public void A_small_button_that_leads_nowhere_says_why()
    {
        using Realm realm = new Realm(0).Calm();
        Realm.Touch(TouchComponent.GetValue(ShortcutSystem.GetButton(1)));
        // Whoever wants to see an outing hears that nobody is out.
        Assert.StartsWith("Nobody is out", Realm.Explanation);
    }

    [Fact]
    public void A_button_under_the_mouse_says_its_name()
    {
        using Realm realm = new Realm(0).Calm();
        int value = GameView.VALUE_MENU_BUTTON | 6;
        TouchComponent menu = GameView.GetInstance().GetComponent(GameView.ID_BUTTON, value)!;
        string name = Language.LT(ButtonKeys.GetName(value)!);
        new tests.screens.KeyHands(realm.Run).Press(KeyCode.LeftArrow);
        realm.Live(5);
        List<string> texts = realm.Read();
        Assert.DoesNotContain(name, texts);
        // For whoever plays with keys, the buttons of the map show theirs.
        Assert.Contains("N", texts);
        Point(realm, menu.x + menu.width / 2, menu.y + menu.height / 2);
        realm.Live(20);
        // Where the mouse rests on a button of the map, its name appears.
        Assert.Contains(name, realm.Read());
    }

    [Fact]
    public void The_small_plus_beside_the_glints_leads_to_their_shop()
    {
        using var realm = new Realm(0);
        Realm.Touch(StatusRenderSystem.CoinButton);
        Assert.Equal(SubForm.TYPE_COIN_SHOP, Realm.Top?.type_);
        realm.Run.Step(5);
        realm.Press(Canvas.KEY_SOFT1);
        // The shop for glints has a button for what came in and what was spent.
        Assert.IsType<CoinHistory>(Realm.Top);
    }

    [Fact]
    public void What_somebody_learns_is_shown_for_a_moment()
    {
        using var realm = new Realm(1);
        ExpSystem.Give(realm.People[0], Param.Luck, 3);
        Entity bar = Realm.World.GetSubSet(ComponentType.Gauge).entities.First(e => e.gauge.parent == realm.People[0] && e.gauge.option == Param.Luck);
        GaugeSystem bars = Realm.World.GetSystem<GaugeSystem>();
        for (int i = 0; i < 10; i++) bars.Update(0);
        Assert.False(bar.isDestroyed);
        for (int i = 0; i < 200 && !bar.isDestroyed; i++) bars.Update(0);
        Assert.True(bar.isDestroyed);
    }

    /// <summary>Whoever folds the small buttons away can have them back.</summary>
    [Fact]
    public void The_view_goes_to_whom_a_letter_speaks_of()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        GameForm map = State.frmGame;
        CameraScrollSystem camera = Realm.World.GetSystem<CameraScrollSystem>();
        realm.Calm();
        Realm.World.DisableSystem<AISystem>();
        map.SetCameraPosition(0, 0);
        Assert.False(camera.IsInSight(person.cell.xi, person.cell.yi));
        State.ExecuteScript([(int)Script.Type.CameraMoveResident, person.human.jobId, 0]);
        Assert.True(realm.Run.Await(() => !CameraScrollSystem.duringCamera, 300));
        Assert.True(camera.IsInSight(person.cell.xi, person.cell.yi));

        realm.Live(20);
        long town = ShortcutSystem.GetButton(0);
        // Small buttons lead the view to the next town, outing or cave.
        Assert.NotNull(Find(town));
        Realm.World.GetSystem<ShortcutSystem>().ToggleShowHide();
        realm.Live(20);
        // The small buttons that lead the view to towns, outings and caves are gone once the player has folded them away.
        Assert.Null(Find(town));
        tests.screens.Hands.Make("mouse", realm.Run).Choose(ShortcutSystem.GetButton(0));
        realm.Live(20);
        // A press on the small arrow brings back the buttons that were folded away.
        Assert.NotNull(Find(town));

        static TouchComponent? Find(long key) => GameView.GetInstance().GetComponent(TouchComponent.GetId(key), TouchComponent.GetValue(key));
    }

    /// <summary>What everybody has heard of from the start isn't.</summary>
    [Fact]
    public void What_the_player_has_is_news_when_the_lists_begin()
    {
        using var realm = new Realm(0);
        ItemData[] food = [.. Data.itemData.Where(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true }).Take(2)];
        Array.ForEach(food, item => item.Find(isNew: true));
        State.AddItem(realm.Town, food[0], 1);
        // In a new game the menu of the lists is still closed.
        Assert.False(State.IsMenuOpen(MenuSystem.ListsNumber));
        State.OpenMenu(Realm.World, MenuSystem.ListsNumber, reset: true);
        // Once the player can open the menu of the lists, food that the player has is marked as new, but not food that is only known.
        Assert.Equal([true, false], food.Select(item => item.isNew));
    }

    [Fact]
    public void Several_presses_on_the_fog_tell_once_what_to_do()
    {
        using var realm = new Realm(0);
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        for (int i = 0; i < 3; i++)
        {
            info.TellOnce("Bread");
            realm.Live(25);
        }
        Assert.Equal(1, Count());
        realm.Live(100);
        // After a while what was told about the fog goes.
        Assert.Equal(0, Count());
        info.TellOnce("Bread");
        // A later press on the fog tells the same again.
        Assert.Equal(1, Count());

        int Count() => Enumerable.Range(0, 5).Count(id => info.SearchPopupBar(id) is Popup);
    }

    [Fact]
    public void Much_news_at_once_comes_one_after_the_other()
    {
        using var realm = new Realm(0);
        ExplainNothing();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        // A mouse that has rested there before reads nothing.
        Point(realm, 20, GameView.GetInstance().GetGameHeight() - 20);
        realm.Live(200);
        PopupBar[] news = [.. Enumerable.Range(0, 4).Select(i => info.CreatePopup("Bread " + i, header: null)),
            info.CreateLetterBar(["Jam"], Data.charaData[2]), info.CreateLetterBar(["Tea"], Data.charaData[2])];
        foreach (PopupBar bar in news) info.AddPopupBar(bar);
        int highest = 0;
        for (int i = 0; i < 600; i++)
        {
            realm.Live(1);
            highest = Math.Max(highest, GameView.GetInstance().GetGameHeight() - info.GetTopY());
        }
        // When much news comes at once, some of it waits, so that the bars at the edge of the map don't pile up.
        Assert.InRange(highest, 48, 72);
        // Each piece of news has had its turn, and is gone.
        Assert.All(news, bar => Assert.Equal(PopupBar.STATE_POPDOWN, bar.state));
    }

    [Fact]
    public void A_letter_at_the_edge_shows_each_of_its_pages_and_goes()
    {
        using var realm = new Realm(0);
        ExplainNothing();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        string[] pages = ["Bread", "Jam", "Tea"];
        info.AddPopupBar(info.CreateLetterBar(pages, Data.charaData[2]));
        List<string> texts = [];
        for (int i = 0; i < 60; i++)
        {
            realm.Live(4);
            texts.AddRange(realm.Read());
        }
        Assert.Equal(pages, texts.Where(pages.Contains).Distinct());
        Assert.Null(info.SearchPopupBarTypeOf(PopupBarIds.TypeLetter));
    }

    [Fact]
    public void A_letter_at_the_edge_stays_for_as_long_as_its_words_take()
    {
        using var realm = new Realm(0);
        // On a slow machine, too, each word has its time between two pictures.
        realm.Run.BeforeFrame = () => java.lang.JSystem.Skipped += 500;

        realm.Calm();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        Point(realm, 200, 200);
        int few = Measure("Bread."), many = Measure(string.Join(' ', Enumerable.Repeat("Bread", 20)));
        Assert.True(many > few + 60, $"{few} frames for a word, {many} for twenty.");
        int withMouse = Measure("Bread.", () => Point(realm, 40, GameView.GetInstance().GetGameHeight() - 20));
        Assert.True(withMouse > few + 20, "It goes from under the mouse that has come to it.");
        Point(realm, 200, 200);
        ref int speed = ref State.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED];
        speed = AppData.GAME_SPEED_HIGH_SPEED;
        int inHaste = Measure("Bread.", most: 200);
        speed = AppData.GAME_SPEED_NORMAL;
        Assert.True(inHaste == 200, "It's gone before time runs as usual.");

        int Measure(string words, Action? meanwhile = null, int most = 600)
        {
            Realm.ClearNotices(PopupBarIds.TypeLetter);
            info.AddPopupBar(info.CreateLetterBar([words], Data.charaData[2]));
            for (int i = 0; i < most; i++)
            {
                if (i == 40) meanwhile?.Invoke();
                realm.Live(1);
                if (info.SearchPopupBarTypeOf(PopupBarIds.TypeLetter) == null) return i;
            }
            return most;
        }
    }

    [Fact]
    public void What_finds_no_room_is_told_where_it_covers_nothing()
    {
        using var realm = new Realm(0);
        State.Store(realm.Town, Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM }), 1_000_000);
        Assert.False(game.ui.Toast.IsShown);
        // The player is told that something waits until the stores have room.
        Assert.NotNull(Realm.World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(PopupBarIds.TypePopup));
    }

    [Fact]
    public void A_clock_that_is_set_back_leaves_no_words_on_the_screen()
    {
        using var realm = new Realm(0);
        game.ui.Toast.Add("Oops");
        realm.Run.Step(2);
        Assert.True(game.ui.Toast.IsShown);
        java.lang.JSystem.Skipped -= 3_600_000;
        realm.Run.Step(2);
        bool isShown = game.ui.Toast.IsShown;
        java.lang.JSystem.Skipped += 3_600_000;
        Assert.False(isShown);
    }

    [Fact]
    public void What_is_told_in_passing_over_the_map_is_gone_soon()
    {
        using var realm = new Realm(0);
        game.ui.Toast.Add("Oops");
        realm.Run.Step();
        Assert.True(game.ui.Toast.IsShown);
        // In milliseconds.
        java.lang.JSystem.Skipped += 2500;
        realm.Run.Step();
        // After two and a half seconds the words are gone.
        Assert.False(game.ui.Toast.IsShown);

        // What is told of a place isn't seen over a menu.
        game.ui.Toast.AddOnMap("Bread", game.ui.Toast.COLOR_RED, 100, 100);
        Assert.Contains("Bread", realm.Read());
        realm.Open(new RealmInfo());
        game.ui.Toast.AddOnMap("Jam", game.ui.Toast.COLOR_RED, 100, 100);
        Assert.DoesNotContain("Jam", realm.Read());
    }

    [Fact]
    public void The_corner_counts_what_the_town_has_and_shows_the_season()
    {
        using var realm = new Realm(0);
        ExplainNothing();
        realm.Live(60);
        State.AddCoin(76543 - State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        realm.Town.parameter[Param.Rank].SetMaxValue(99);
        Param.SetValue(realm.Town, Param.Rank, 23, force: true);
        List<string> expected = [realm.Town.town.name, "76543", "23"];
        for (int goods = Param.Grass; goods <= Param.MagicStone; goods++)
        {
            realm.Town.parameter[goods].SetMaxValue(300 + goods);
            Param.SetValue(realm.Town, goods, 200 + goods, force: true);
            expected.AddRange([(200 + goods).ToString(), (300 + goods).ToString()]);
        }
        // The panel in the corner shows the town's name and rank, its goods, and the player's glints.
        Assert.Equal([], expected.Except(realm.Read()));
        // A picture shows the season.
        Assert.Equal(1, realm.CountSigns(ResGame.SeasonPicture, State.GetShownSeason(), State.resGame));
    }

    [Fact]
    public void A_material_is_explained_when_it_first_counts_and_when_it_is_touched()
    {
        using var realm = new Realm(0);
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        realm.Live(60);
        State.SubPoint(Param.Iron, 1);
        realm.Live(60);
        string iron = StatusRenderSystem.Explain(Param.Iron)!;
        Assert.Equal(Language.LT(iron), Realm.Explanation);

        // Nothing flashes up at the upper edge before it rises.
        var next = info.CreateAssistCommentBar(iron);
        info.AddPopupBar(next, force: true);
        Assert.True(next.y > GameView.GetInstance().GetGameHeight() / 2);
        info.RemovePopupBar(next);

        info.RemovePopupBar(info.SearchPopupBarTypeOf(PopupBarIds.TypeAssistComment)!);
        // The next words come after a while, and the other materials have had theirs.
        StatusRenderSystem panel = Realm.World.GetSystem<StatusRenderSystem>();
        State.save.ints![AppData.SAVEI_VALUES_EXPLAINED] |= ~(1 << Param.Iron);
        State.SubPoint(Param.Iron, 1);
        for (int i = 0; i < 2000; i++) panel.Update(0);
        // What a material is for is told by itself only once.
        Assert.Null(info.SearchPopupBarTypeOf(PopupBarIds.TypeAssistComment));

        // Each of the panel's values has words of its own.
        var found = new HashSet<int>();
        int width = GameView.GetInstance().GetGameWidth();
        for (int x = width - 120; x < width; x += 40)
            for (int y = 4; y < 60; y += 12)
                if (panel.FindValue(x, y) is >= 0 and var id) found.Add(id);
        Assert.Equal([Param.Coin, Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone, Param.Stamina, Param.Rank], found.Order());
        Assert.All(found, id => Assert.NotNull(StatusRenderSystem.Explain(id)));
        // The districts whose ground has moonstone wake last.
        Assert.Contains("mine", StatusRenderSystem.Explain(Param.MagicStone));
        Assert.StartsWith("The season", StatusRenderSystem.Explain(panel.FindValue(width - 120, 55)));
        realm.Live(60);
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        realm.Run.Click((width - 120) * dot, 55 * dot);
        // A press on a value explains it.
        Assert.StartsWith("The season", Realm.Explanation);

        // Where there's room beside the panel, a mouse that rests there is enough.
        realm.Run.Host.Resize(1280, 720);
        realm.Live(5);
        Point(realm, GameView.GetInstance().GetGameWidth() - 40, 5);
        realm.Live(20);
        Assert.Contains(realm.Read(), text => text.StartsWith("Glints buy"));
    }
}
