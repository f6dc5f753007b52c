using model.resident;
using static tests.residents.Life;

namespace tests.world;

/// <summary>Plots, their houses and who lives there.</summary>
public class LandTests
{
    private static World World => Realm.World;

    private static LandSystem Lands => World.GetSystem<LandSystem>();

    internal static Entity StakeOut(Realm realm, int flag = FacilityData.FLAG_LAND_S)
    {
        MapChipData chip = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_LAND && row.facilityData.Check(flag));
        TownComponent town = realm.Town.town;
        LandPlaceSystem tool = World.GetSystem<LandPlaceSystem>();
        tool.Init(World);
        Vector2D<int> place = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).First(cell =>
            tool.CheckPlace(CellUtil.GetRange(cell.x, cell.y, chip.sizeWidth, chip.sizeHeight, 2)));
        tool.Place(chip, place.x, place.y, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        return Lands.SearchLand(place.x, place.y)!;
    }

    internal static Entity BuildHouse(Realm realm, Entity? owner, string kind) =>
        BuildHouse(realm, owner, Data.houseData.First(row => row?.name == kind).id);

    internal static Entity BuildHouse(Realm realm, Entity? owner, int kind = -1)
    {
        Entity land = StakeOut(realm, FacilityData.FLAG_LAND_L);
        LandSystem.SetHouseId(land, kind != -1 ? kind
            : Data.houseData.First(row => row is { jobGroup: -1, bedId: not -1 } && row.capacity[LandComponent.SIZE_L] >= 3).id);
        LayFloor(land.land);
        LandPlaceSystem.AttachOwner(World, land, owner);
        Lands.SetupHouse(World, land);
        land.land.FlagOn(Land.FLAG_HOUSE_SETUP_FINISHED);
        return land;
    }

    [Fact]
    public void Who_is_chosen_for_a_plot_lives_there_until_somebody_takes_it_over()
    {
        using var realm = new Realm(2);
        Assert.True(realm.Live(() => !CameraScrollSystem.duringCamera));
        Entity plot = StakeOut(realm), settler = realm.People[0], next = realm.People[1];
        for (int material = Param.Grass; material <= Param.MagicStone; material++) Param.SetValue(realm.Town, material, 1000, force: true);
        realm.Open(SubForm.CreateLandSetting(settler, plot));
        for (int i = 0; i < 5 && Realm.Top != null; i++) realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((settler, plot), (plot.land.owner, settler.resident.land));
        var candidates = new ResidentList(SubForm.RESIDENT_LIST_MODE_LAND_GIVE);
        // Who has a home isn't given another plot.
        Assert.Equal((false, true), (candidates.CanSelectResident(settler, land: null), candidates.CanSelectResident(next, land: null)));

        realm.Open(new ResidentMenu(settler)).select_ = ResidentMenu.RESIDENT_MENU_HOME;
        realm.Press(Canvas.KEY_SELECT);
        // From the menu of a resident the view goes to their home.
        Assert.IsType<CameraMove>(Realm.Top);
        Assert.True(realm.Run.Await(() => Realm.Top == null));
        (GameForm map, LandComponent land) = (Realm.State.frmGame, plot.land);
        Vector2D<int> home = Coordinate.CellLocationToIsometric(land.xi + land.width / 2, land.yi + land.height / 2, World.map.stepX, World.map.stepZ);
        Assert.InRange(home.x - map.camX_, 1, map.GetGameWidth());
        Assert.InRange(home.y - map.camY_, 1, map.GetGameHeight());

        var list = (ResidentList)realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_RESIDENTS_SWAP, plot));
        int house = land.houseId;
        land.houseId = Data.houseData.First(row => row is { type: HouseData.TYPE_STORE } && !row.CheckJob(next.human.job)).id;
        // Anybody may take over a shop, whatever their job.
        Assert.True(list.CanSelectResident(next, plot));
        land.houseId = house;
        list.select_ = list.residents_.IndexOf(next);
        realm.Press(Canvas.KEY_SELECT);
        realm.Agree();
        // Whoever takes over a home lives there.
        Assert.Same(next, plot.land.owner);
        // Whose home somebody else takes over has none any more.
        Assert.Null(settler.resident.land);
        // It's told who lives there now.
        Assert.True(Realm.Tells(Language.LT("<0> has moved in.", next.human.name)));
    }

    [Fact]
    public void A_refusal_names_what_is_wrong_with_the_place()
    {
        using var realm = new Realm(1);
        Entity house = BuildHouse(realm, realm.People[0]);
        MapChipData bed = Data.mapChipData[house.land.houseData.bedId], chair = Data.mapChipData.First(row => row?.name == "Armchair");
        (int xi, int yi) = (house.land.xi + 1, house.land.yi + 1);
        Assert.Contains("In the way: " + bed.name, GetObstacle(chair, xi, yi));
        // Fields don't belong on somebody's plot.
        Assert.Contains("plot", GetObstacle(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_FARM)!, xi, yi));
        house.land.FlagOff(Land.FLAG_HOUSE_SETUP_FINISHED);
        // Furniture waits until the house has its door.
        Assert.Contains("door", GetObstacle(chair, xi + 2, yi + 2));

        // Free ground isn't in anybody's way.
        TownComponent town = realm.Town.town;
        Vector2D<int> free = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).First(cell => World.GetSystem<LandPlaceSystem>().CheckPlace(cell));
        foreach (MapChipData chip in Data.mapChipData.Where(row => row?.Check(MapChipData.FLAG_PLACABLE) == true && row.name != ""))
            if (!ChipPlaceSystem.CheckPlace(World, free.x, free.y, Direction.UP, chip)) Assert.DoesNotContain("n the way", GetObstacle(chip, free.x, free.y));

        // Whatever is wrong with a place has words of its own.
        house.land.FlagOn(Land.FLAG_HOUSE_SETUP_FINISHED);
        MapChipData lamp = Data.mapChipData.First(row => row?.name == "Street Lamp");
        Vector2D<int> fog = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2)
            .First(cell => World.GetSystem<AreaSystem>().GetAreaState(cell.x, cell.y) == AreaData.STATE_CLOSED);
        Assert.Contains("fog", GetObstacle(realm.Town.town.townhall.mapChip.data, fog.x, fog.y));
        // Whoever cleared the fog there couldn't build a lamp either.
        Assert.Contains("Too far from the town", GetObstacle(lamp, fog.x, fog.y));
        Assert.Contains("another town", GetObstacle(realm.Town.town.townhall.mapChip.data, free.x, free.y));
        Assert.Contains("on water", GetObstacle(Data.mapChipData.First(row => row.Check(MapChipData.FLAG_WATER_ONLY)), free.x, free.y));
        Assert.Contains("Only shops", GetObstacle(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_STORE_SHELF)!, xi + 2, yi + 2));
        Vector2D<int> site = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, lamp));
        AreaComponent district = World.GetSystem<AreaSystem>().GetArea(site.x, site.y)!.area;
        district.state = AreaData.STATE_OPENED;
        // Nothing is built in a district that isn't awake yet, also where its fog is gone.
        Assert.Contains("fog", GetObstacle(lamp, site.x, site.y));
        // Where somebody is building, there's room for nothing else.
        district.state = AreaData.STATE_EXPLORED;
        Assert.True(ChipPlaceSystem.PlaceChip(World, site.x, site.y, 0, lamp, [site], constructStart: true, constructEnd: false));
        Assert.Contains("building here", GetObstacle(lamp, site.x, site.y));
        Assert.DoesNotContain(Data.mapChipData, chip => chip?.Check(MapChipData.FLAG_PLACABLE) == true
            && ChipPlaceSystem.CheckPlace(World, site.x, site.y, Direction.UP, chip));
        site = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, lamp));
        MapSystem.ChangeMapChip(World.map, site.x, site.y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_WATER)!.id);
        // What belongs on land doesn't stand in water.
        Assert.Contains("wet", GetObstacle(lamp, site.x, site.y));
        // The tool says where a thing belongs, and what it must keep away from.
        MapChipData frame = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_EXHIBITION_SHELF && row.id != house.land.houseData.shelfId
            && Data.houseData.Any(home => home?.shelfId == row.id));
        Assert.Contains("belongs in this house", GetObstacle(frame, xi + 2, yi + 2));
        Assert.Contains("into the fence", GetObstacle(MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!, free.x, free.y));
        Assert.Contains("hedge or wall", GetObstacle(MapChipData.FirstDataTypeOf(MapChipData.TYPE_BARRIER_ENTRANCE)!, free.x, free.y));
        Assert.Contains("inside a house", GetObstacle(chair, free.x, free.y));
        Entity widening = realm.Build(Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1 }
            && row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND)));
        Assert.Contains("near another one", GetObstacle(widening.mapChip.data, widening.cell.xi + 1, widening.cell.yi));
        GrownRealm.ClearFog(World);
        Vector2D<int> wild = CellUtil.GetRange(0, 0, World.map.width, World.map.height, 2).First(cell =>
            World.GetSystem<TownSystem>().IsOutOfTownTerritory(cell.x, cell.y) && MapSystem.GetMapChip(World, cell, building: true)
                is { mapChip.data: { type: MapChipData.TYPE_TERRAIN, category: MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_WASTELAND } });
        // A lamp can be built only on the ground of a town.
        Assert.Contains("Too far from the town", GetObstacle(lamp, wild.x, wild.y));
        // No fog is to blame at the coast, where a town's ground would end beyond the map.
        Assert.Contains("edge of the map", GetObstacle(realm.Town.town.townhall.mapChip.data, World.map.width - 2, wild.y));

        static string GetObstacle(MapChipData chip, int x, int y)
        {
            string reason = ChipPlaceSystem.GetObstacle(World, x, y, chip);
            // Where something is wrong with a place, nothing can be built.
            Assert.False(ChipPlaceSystem.CheckPlace(World, x, y, Direction.UP, chip), chip.name + " is built all the same. " + reason);
            return reason;
        }
    }

    [Fact]
    public void The_menu_of_a_house_answers_wherever_it_opens_and_what_it_cannot_do_now_says_why()
    {
        using var realm = new Realm(1);
        Entity house = BuildHouse(realm, realm.People[0]);
        realm.Run.Host.Resize(1920, 1080);
        realm.Run.Step(5);
        for (int x = 0; x < GameView.GetInstance().GetGameWidth(); x += 60)
        {
            OpenMenu(realm, house, x);
            for (int i = 0; i < SubMenuIds.LandInfoMenuList.Length; i++)
            {
                TouchComponent button = GameView.GetInstance().GetComponent(GameView.ID_BUTTON, GameView.VALUE_BUTTON | i)!;
                (int left, _, int width, _) = button.drawn!.Value;
                Assert.True(button.x <= left && button.x + button.width >= left + width, $"At {x} only {button.width} of {width} dots answer.");
            }
            Realm.State.PopAllSubForms();
        }

        // The menu of a house asks before it comes down, and lists who could live there instead.
        Choose(SubMenuIds.LandDestroy, SubForm.TYPE_DIALOG);
        Choose(SubMenuIds.LandResidentSwap, SubForm.TYPE_RESIDENT_LIST);
        LandPlaceSystem.DetachOwner(house);
        // A house without an owner is free for somebody else.
        Assert.True(house.land.Check(Land.FLAG_GIVE));
        // Where nobody lives, nobody can be exchanged.
        Assert.True(Realm.IsAnswered(() => Choose(SubMenuIds.LandResidentSwap, SubForm.TYPE_SUB_MENU)));
        OpenMenu(realm, house, 300);
        ResourceManager pictures = Realm.State.GetResourceManager(AppData.RSRES_GAME2)!;
        string plate = pictures.GetImage(pictures.seb[ResGame2.SubMenuButton].GetSprite(0, 0)![Seb.SP_TEX_ID])!.GetName()!;
        // Only what can't be done now is dim.
        Assert.Equal(1, realm.CountDim(plate));

        void Choose(int id, int leadsTo)
        {
            ChooseFromMenu(realm, house, id);
            Assert.Equal(leadsTo, Realm.Top?.type_);
            Realm.State.PopAllSubForms();
        }
    }

    private static void OpenMenu(Realm realm, Entity house, int x)
    {
        Vector2D<int> place = Coordinate.CellLocationToIsometric(house.land.xi + 1, house.land.yi + 1, World.map.stepX, World.map.stepZ);
        World.Send(EventType.CameraTouchDown, place);
        realm.Open(SubForm.CreateSubMenu(x, 40, blur: false, showNewsBanner: false, popupDrawFunc: null, SubMenuIds.LandInfoMenuList));
        realm.Run.Step(GameRun.Look);
    }

    private static void ChooseFromMenu(Realm realm, Entity house, int id)
    {
        OpenMenu(realm, house, 300);
        int button = Array.IndexOf(SubMenuIds.LandInfoMenuList, id);
        Hands.Make("mouse", realm.Run).Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_BUTTON | button));
    }

    [Fact]
    public void From_its_menu_a_house_is_moved_gets_another_door_or_comes_down()
    {
        using var realm = new Realm(1);
        Entity owner = realm.People[0], house = BuildHouse(realm, owner);
        realm.Run.Host.Resize(1920, 1080);
        realm.Run.Step(5);
        foreach ((int id, int tool) in ((int, int)[])[(SubMenuIds.LandMove, GameForm.STATE_LAND_PLACE), (SubMenuIds.AddEntrance, GameForm.STATE_BUILD)])
        {
            World.GetSystem<LandPlaceSystem>().SetLandSize(9, 9);
            ChooseFromMenu(realm, house, id);
            Assert.Equal(tool, Realm.State.frmGame.state_);
            if (id == SubMenuIds.LandMove)
            {
                // The house is moved, and no new plot is staked out.
                Assert.Contains("Put here", realm.Read());
                // A plot that is moved is as large as before.
                Assert.Equal(house.land.width * house.land.height, new[] { CellMark.Free, CellMark.Possible, CellMark.Taken }.Sum(realm.CountMarks));
            }
            Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
            realm.Run.Step(5);
        }
        // As long as its owner is away, a house can't be taken down.
        owner.human.FlagOn(HumanComponent.FLAG_DATE);
        ChooseFromMenu(realm, house, SubMenuIds.LandDestroy);
        Assert.IsType<SubMenu>(Realm.Top);
        owner.human.FlagOff(HumanComponent.FLAG_DATE);
        Realm.State.PopAllSubForms();
        // Whoever says no keeps the house.
        ChooseFromMenu(realm, house, SubMenuIds.LandDestroy);
        realm.Refuse();
        Assert.False(house.isDestroyed);
        Realm.State.PopAllSubForms();
        ChooseFromMenu(realm, house, SubMenuIds.LandDestroy);
        realm.Agree();
        // A house that comes down leaves its owner without a home.
        Assert.Equal((true, null), (house.isDestroyed, owner.resident.land));
        // With the house goes its menu.
        Assert.DoesNotContain(FormManager.GetInstance().EnumerateForms(), form => form is SubMenu);
    }

    [Fact]
    public void Who_clears_a_house_hears_that_its_Dozer_finds_no_room_in_a_farm()
    {
        using var realm = new Realm(1);
        Entity house = BuildHouse(realm, realm.People[0]);
        Entity room = house.land.furnitures.First(e => e.hasFacility && e.facility.HasEmptyStaffSlot());
        MonsterSystem.MoveIn(World.CreateAllyMonster(0, 0, 0, 1, 2, 1, 50, 50), room);
        ChooseFromMenu(realm, house, SubMenuIds.LandDestroy);
        Assert.Contains("1 Dozer leaves for good", Realm.Top?.text_);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void While_an_owner_or_a_lodger_studies_at_home_the_house_stays(int thinker)
    {
        using var realm = new Realm(2);
        Entity house = BuildHouse(realm, realm.People[0], "Study");
        LandPlaceSystem.AddLodger(house, realm.People[1]);
        ResearchSystem studies = World.GetSystem<ResearchSystem>();
        residents.Life.Teach(realm.People[thinker], SkillData.TYPE_RESEARCH);
        model.research.Research study = studies.researches.First();
        studies.AttachResearcher(study, realm.People[thinker]);
        Assert.True(studies.StartResearch(study));
        study.finishTimeMs += Realm.AnHour;
        World.GetSystem<PatchSystem>().Init(World);
        // Whoever studies at home still does so in the next game.
        Assert.True(studies.StudiesAtHome(realm.People[thinker]));
        ChooseFromMenu(realm, house, SubMenuIds.LandDestroy);
        // A house in which somebody studies can't be cleared, as the study would be lost. Nobody is even asked.
        Assert.IsType<SubMenu>(Realm.Top);
        // Whoever studies at home doesn't move until that's done.
        Assert.False(new ResidentList(SubForm.RESIDENT_LIST_MODE_RESIDENTS_SWAP).CanSelectResident(realm.People[thinker], land: null));
        if (thinker != 0) return;
        Realm.State.PopAllSubForms();
        ChooseFromMenu(realm, house, SubMenuIds.LandResidentSwap);
        // While somebody studies at home, nobody else can take over the house.
        Assert.IsType<SubMenu>(Realm.Top);
    }

    /// <summary>The lodger's study hid that of the owner, who could then be moved out and lost it.</summary>
    [Fact]
    public void An_owner_and_a_lodger_who_study_at_one_desk_both_stay()
    {
        using var realm = new Realm(2);
        LandPlaceSystem.AddLodger(BuildHouse(realm, realm.People[1], "Study"), realm.People[0]);
        ResearchSystem studies = World.GetSystem<ResearchSystem>();
        foreach ((Entity thinker, model.research.Research study) in realm.People.Zip(studies.researches))
        {
            residents.Life.Teach(thinker, SkillData.TYPE_RESEARCH);
            studies.AttachResearcher(study, thinker);
            Assert.True(studies.StartResearch(study));
        }
        Assert.All(realm.People, thinker => Assert.True(studies.StudiesAtHome(thinker)));
    }

    [Fact]
    public void A_home_has_what_belongs_to_its_kind_and_takes_it_along_when_it_goes()
    {
        using var realm = new Realm(1);
        HouseData cabin = Data.houseData.First(row => row is { name: "Log Cabin" });
        Entity land = BuildHouse(realm, realm.People[0], cabin.id);
        // A new house has its bed and whatever else belongs to its kind.
        Assert.Equal(new[] { cabin.bedId, cabin.studioId, cabin.storageId }.Order(), land.land.furnitures.Select(thing => thing.mapChip.dataId).Order());
        MapChipData dummy = Data.mapChipData[cabin.studioId], rack = Data.mapChipData[cabin.storageId],
            plot = Data.mapChipData.First(row => row?.name == "Plot L");
        (int dummies, int racks, int plots) = (dummy.stock, rack.stock, plot.stock);

        // One more rack, which the player has paid for, is placed in the house.
        Vector2D<int> free = CellUtil.GetRange(land.land.xi + 1, land.land.yi + 1, 2, 2, Direction.DOWN).First(cell =>
            MapSystem.GetMapChip(World, cell, building: true)!.mapChip.data.type != MapChipData.TYPE_FURNITURE);
        Assert.True(ChipPlaceSystem.PlaceChip(World, free.x, free.y, Direction.DOWN, rack, [free], skipConstruction: true));
        // What is placed in a house belongs to it.
        Assert.Equal(4, land.land.furnitures.Count);
        World.GetSystem<LandSystem>().DestroyLand(land);
        // What came with a house goes with it.
        Assert.Equal(dummies, dummy.stock);
        // What was bought for a house comes back into stock when it goes.
        Assert.Equal(racks + 1, rack.stock);
        // The plot of a house that goes comes back into stock.
        Assert.Equal(plots + 1, plot.stock);
    }

    [Fact]
    public void A_date_outlasts_work()
    {
        using var realm = new Realm(3);
        SetHour(9);
        (Entity smith, Entity miner) = (realm.People[0], realm.People[1]);
        BuildHouse(realm, smith, "Weapon Shop");
        TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_MINE), miner, 0);
        CoupleSystem couples = World.GetSystem<CoupleSystem>();
        Couple couple = couples.CreateCouple(smith, miner);
        couples.AddCouple(couple);
        // The smith is fetching material.
        World.GetSystem<DateSystem>().StartDate(couple);
        realm.Live(1800);
        World.Send(EventType.BillingCall, realm.People[2], smith);
        realm.Live(1800);
        // A smith who is called from a date to the till goes back to the date afterwards. A miner on a date isn't called to the mine.
        Assert.Equal((HumanComponent.STATE_DATING, HumanComponent.STATE_DATING), (smith.ai.state, miner.ai.state));
    }

    [Fact]
    public void A_guard_who_is_called_to_the_till_from_the_ladder_gets_there()
    {
        using var realm = new Realm(2);
        SetHour(9);
        Entity guard = realm.People[0], house = BuildHouse(realm, guard, "Aquarium");
        TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_TOWER), guard, 0);
        Assert.True(realm.Live(() => guard.ai.scripts is [[AISystem.SCR_CLIMB, ..], ..]));
        World.Send(EventType.BillingCall, realm.People[1], guard);
        Assert.True(realm.Live(() => LandSystem.IsInLand(guard.cell, house), 1000), Tell(guard));
    }

    [Fact]
    public void The_owner_of_a_shop_makes_goods_and_puts_them_on_the_shelf()
    {
        using var realm = new Realm(1);
        SetHour(9);
        LandComponent shop = BuildHouse(realm, realm.People[0], "Weapon Shop").land;
        // A smith who gets a workshop fetches material at once, and doesn't wait for the next morning.
        Assert.Equal(HumanComponent.STATE_SUPPLY_MATERIAL, realm.People[0].ai.state);
        Entity shelf = shop.furnitures.First(thing => thing.mapChip.data.category == MapChipData.CATEGORY_STORE_SHELF);
        foreach (int material in new[] { Param.Wood, Param.Iron }) Realm.State.AddPoint(material, 100, realm.Town);
        bool hasSparks = false;
        HashSet<BalloonFlags> unsaid = [BalloonFlags.CraftEnd, BalloonFlags.DropOff];
        // A smith who has material forges something and puts it on the shelf.
        Assert.True(realm.Live(() =>
        {
            unsaid.RemoveWhere(word => Says(realm.People[0], word));
            Hush();
            hasSparks |= Realm.HasEffect(EffectIds.ATTACK_HIT_07);
            return shelf.cell.children.Exists(child => child is { isDestroyed: false, hasProduct: true });
        }, 20_000), $"{realm.People[0].ai.state}/{realm.People[0].ai.phase}");
        Assert.True(hasSparks, "No sparks fly where a smith hammers.");
        // Smiths say when a piece is done, and when they put it on the shelf.
        Assert.Empty(unsaid);
        // What a smith has made can be bought by the player, too, from then on.
        Entity piece = shelf.cell.children.First(child => child.hasProduct);
        Assert.True(piece.product.data is ICraft { IsCrafted: true });
        // A smith makes one piece at a time.
        Assert.Equal(1, piece.stock.num);
        Entity smith = realm.People[0];
        Assert.True(realm.Live(() => smith.ai is { state: HumanComponent.STATE_CRAFTING, subject: { isDestroyed: false, position.parent: null } }, 40_000));
        World.GetSystem<PatchSystem>().Init(World);
        // A piece that has just been made is still there when the game goes on from a save.
        Assert.False(smith.ai.subject!.isDestroyed);
        // A smith who is called away with the next piece in hand leaves it there, too.
        Assert.True(realm.Live(() => smith.ai is { state: HumanComponent.STATE_CRAFTING, subject: { isDestroyed: false } next }
            && next.position.parent == smith, 40_000));
        AISystem.ChangeState(smith, HumanComponent.STATE_GO_HOME, 0);
        Assert.Equal(2, piece.stock.num);
        CellSystem.RemoveChild(shelf, piece);
        (smith.ai.state, smith.ai.phase, smith.ai.subject, smith.ai.subject2) = (HumanComponent.STATE_CRAFTING, 0, piece, shelf);
        AISystem.ChangeState(smith, HumanComponent.STATE_BILLING, 0);
        // What a customer has taken doesn't go back there when the smith comes to the till.
        Assert.Null(piece.cell.parent);
    }

    [Theory]
    [InlineData("Armour Shop")]
    [InlineData("Trinket Shop")]
    [InlineData("Tool Shop")]
    [InlineData("Eatery")]
    [InlineData("Furniture Shop")]
    [InlineData("Knack School")]
    public void Each_shop_makes_the_goods_that_its_name_promises(string shop)
    {
        const int choosing = 0;
        using var realm = new Realm(1);
        Entity owner = realm.People[0];
        BuildHouse(realm, owner, shop);
        Param.SetValue(owner, Param.Intelligence, 999, force: true);
        owner.ai.RemoveAllCommands();
        (owner.ai.state, owner.ai.phase) = (HumanComponent.STATE_CRAFTING, choosing);
        World.GetSystem<AISystem>().UpdateCraft(owner);
        BaseData? piece = owner.ai.state == HumanComponent.STATE_CRAFTING ? Data.GetData(owner.ai.work1)?[owner.ai.work2] : null;
        bool isFitting = shop switch
        {
            "Armour Shop" => piece is EquipData { category: EquipData.CATEGORY_ARMOR },
            "Trinket Shop" => piece is EquipData { category: EquipData.CATEGORY_ACCESSORY },
            "Tool Shop" => piece is ItemData tool && !tool.Check(ItemData.FLAG_COOKED_GOODS),
            "Eatery" => piece is ItemData dish && dish.Check(ItemData.FLAG_COOKED_GOODS),
            "Furniture Shop" => piece is MapChipData { type: MapChipData.TYPE_FURNITURE },
            _ => piece is SkillData,
        };
        // Armour, trinkets, tools, dishes, furniture and skills each come from a house of their own kind.
        Assert.True(isFitting, $"The {shop} makes {piece?.GetType().Name ?? "nothing"}.");
    }

    [Fact]
    public void Whoever_has_bought_a_sword_looks_after_the_own_one_and_goes_elsewhere_next()
    {
        using var realm = new Realm(2);
        (Entity smith, Entity customer) = (realm.People[0], realm.People[1]);
        Entity shop = BuildHouse(realm, smith, "Weapon Shop");
        Entity shelf = shop.land.furnitures.First(thing => thing.mapChip.data.category == MapChipData.CATEGORY_STORE_SHELF);
        EquipData sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, IsGrowLock: false } && !row.Check(EquipData.FLAG_EMPTY));
        Entity goods = World.CreateProduct(shelf.position.x, 0, shelf.position.z, (int)DataTypes.Equip, sword.id, 2);
        CellSystem.AddChild(shelf, goods);
        // Nothing new is made meanwhile.
        shop.land.furnitures.First(thing => thing.mapChip.data.category == MapChipData.CATEGORY_STUDIO).facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        MapChipData entrance = MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!;
        (int x, int y) = (shop.land.xi + 1, shop.land.yi + shop.land.height - 1);
        ChipPlaceSystem.PlaceChip(World, x, y, Direction.DOWN, entrance, [new Vector2D<int>(x, y)], force: true, skipConstruction: true);
        customer.human.jobId = Data.jobData.First(row => row is { type: JobData.TYPE_RESIDENT, category: JobData.CATEGORY_FIGHTER }).id;
        customer.equip.dataIds[EquipComponent.SLOT_WEAPON] = sword.id;
        int learnt = GetExperience();
        SetHour(12);
        // People go shopping in the afternoon.
        Assert.False(Decide());
        SetHour(15);
        // Nobody buys in their own shop.
        smith.human.jobId = customer.human.jobId;
        smith.equip.dataIds[EquipComponent.SLOT_WEAPON] = sword.id;
        Assert.Null(AISystem.SearchRandomlyShopsWhereCanGetEquipExp(smith));
        customer.equip.SetEquipEmpty(EquipComponent.SLOT_WEAPON);
        // Shopping improves the gear that a fighter wears already: who has no sword doesn't shop where swords are sold.
        Assert.False(Decide());
        customer.equip.dataIds[EquipComponent.SLOT_WEAPON] = sword.id;
        customer.human.jobId = Data.jobData.First(row => row is { type: JobData.TYPE_RESIDENT, category: not JobData.CATEGORY_FIGHTER }).id;
        // Only fighters go shopping for gear.
        Assert.False(Decide());
        customer.human.jobId = smith.human.jobId;
        // A fighter who carries a sword goes shopping where swords are sold.
        Assert.True(Decide());
        HashSet<BalloonFlags> unsaid = [BalloonFlags.Shopping, BalloonFlags.CallClerk, BalloonFlags.BeforeBuy, BalloonFlags.Payment];
        // Customers find the shop, and get what they came for.
        Assert.True(realm.Live(() =>
        {
            SetHour(15);
            unsaid.RemoveWhere(word => Says(word == BalloonFlags.Payment ? smith : customer, word));
            Hush();
            return customer.resident.usedShopsOneday.Contains(shop);
        }, 4000), $"{customer.ai.state}/{customer.ai.phase} {smith.ai.state}/{smith.ai.phase}");
        // Customers say what they want, and call the smith, who thanks for the money.
        Assert.Empty(unsaid);
        // The last piece stays on the shelf, and shows what the shop has.
        Assert.Equal(1, goods.stock.num);
        // Who buys a sword improves the one they have.
        Assert.True(GetExperience() > learnt);
        // A bought sword is gone once it has improved the buyer's own sword.
        Assert.DoesNotContain(World.GetSubSet(ComponentType.Product).entities, e => e != goods && e.product.data == sword);
        // Nobody goes to the same shop twice a day.
        Assert.False(Decide());
        const int atGoods = 4;
        (customer.ai.bl[BKL.SHOP_ENTITY_ID], customer.ai.bl[BKL.SHELF_ENTITY_ID]) = (shop.id, shelf.id);
        (customer.ai.state, customer.ai.phase) = (HumanComponent.STATE_SHOPPING, atGoods);
        World.GetSystem<AISystem>().UpdateShopping(customer);
        // The last piece on a shelf isn't sold.
        Assert.Equal(1, goods.stock.num);
        customer.ai.bl[BKL.SHOP_ENTITY_ID] = shop.id;
        (customer.ai.state, customer.ai.phase) = (HumanComponent.STATE_SHOPPING, 0);
        SetHour(20);
        World.GetSystem<AISystem>().UpdateShopping(customer);
        // In the evening nobody sets out for a shop any more.
        Assert.NotEqual(HumanComponent.STATE_SHOPPING, customer.ai.state);

        int GetExperience() => 1_000_000 * sword.level + (int)sword.exp;

        bool Decide()
        {
            for (int i = 0; i < 200; i++)
                if (AISystem.DecideShopping(customer)) return true;
            return false;
        }
    }

    [Fact]
    public void A_shelf_holds_one_kind_and_so_many_and_the_smith_has_an_end_to_the_day()
    {
        const int choosing = 0, atStudio = 2, working = 3, planning = 0, fromHall = 3, supplied = 5;
        using var realm = new Realm(1);
        Entity smith = realm.People[0], house = BuildHouse(realm, smith, "Weapon Shop");
        AISystem minds = World.GetSystem<AISystem>();
        Entity[] shelves = [.. house.land.furnitures.Where(thing => thing.mapChip.data.category == MapChipData.CATEGORY_STORE_SHELF)];
        EquipData sword = Data.equipData.Last(row => row is { category: EquipData.CATEGORY_WEAPON } && !row.Check(EquipData.FLAG_EMPTY));
        foreach (Entity shelf in shelves)
            CellSystem.AddChild(shelf, World.CreateProduct(shelf.position.x, 0, shelf.position.z, (int)DataTypes.Equip, sword.id, 1));
        // A shelf on which something lies gets more of the same.
        Assert.Equal((HumanComponent.STATE_CRAFTING, sword.id), (Work(choosing), smith.ai.work2));
        // A smith hammers, and is proud of what nobody has made before.
        Work(atStudio);
        Assert.Equal(DataCache.hammer!.img, smith.human.imgIds[HumanComponent.IMG_WEAPON]);
        smith.ai.bi[BKI.CRAFT_ELAPSED_TIME_FRAME] = 1_000_000;
        Work(working);
        Assert.True(Says(smith, BalloonFlags.NewFind));
        foreach (Entity shelf in shelves) shelf.cell.children.First(child => child.hasProduct).stock.num = Param.GetValue(shelf, Param.HP);
        // Nothing more is made once all shelves are full.
        Assert.NotEqual(HumanComponent.STATE_CRAFTING, Work(choosing));
        // After so many hours a day a smith makes nothing more.
        smith.ai.bi[BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY] = 1_000_000;
        Assert.NotEqual(HumanComponent.STATE_CRAFTING, Work(working));

        // At ten in the morning smiths go to work, but not those who are out exploring.
        AISystem.ChangeState(smith, HumanComponent.STATE_WANDER, 0);
        smith.ai.priorityState = AIComponent.NoState;
        smith.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        World.Send(EventType.ChangeHour, 9, 10);
        Assert.Equal(AIComponent.NoState, smith.ai.priorityState);
        smith.human.FlagOff(HumanComponent.FLAG_DISPATCH);
        World.Send(EventType.ChangeHour, 9, 10);
        Assert.Equal(HumanComponent.STATE_CRAFTING, smith.ai.priorityState);

        // What a smith works with comes out of the hall, and without it there's nothing to do.
        smith.parameter[Param.Movement].Set(2, 2, force: true);
        Supply(planning);
        // Nobody carries more than they are able to.
        Assert.Equal(2, smith.ai.work1);
        int material = house.land.houseData.materialType;
        Param.SetValue(realm.Town, material, 20, force: true);
        CellComponent hall = realm.Town.town.townhall.cell;
        (smith.cell.xi, smith.cell.yi, smith.ai.work1) = (hall.xi, hall.yi, 3);
        Supply(fromHall);
        // The town has less by what the smith carries.
        Assert.Equal((17, 3), (Param.GetValue(realm.Town, material), smith.ai.subject4?.stock.num));
        LandSystem.GetMaterialPlaceParameter(World, house)!.Set(0, 0, force: true);
        Supply(supplied);
        // Without enough material a smith does something else.
        Assert.Equal(HumanComponent.STATE_WANDER, smith.ai.state);
        AISystem.ChangeState(smith, HumanComponent.STATE_CRAFTING, 0);
        Supply(supplied);
        World.Send(EventType.ChangeHour, 9, 10);
        AISystem.ChangeState(smith, smith.ai.priorityState, 0);
        // Smiths who have found no material in the morning go to work at ten all the same.
        Assert.Equal(HumanComponent.STATE_CRAFTING, smith.ai.state);

        int Work(int phase)
        {
            smith.ai.RemoveAllCommands();
            smith.ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY] = 1_000_000;
            (smith.ai.state, smith.ai.phase) = (HumanComponent.STATE_CRAFTING, phase);
            minds.UpdateCraft(smith);
            return smith.ai.state;
        }

        void Supply(int phase)
        {
            smith.ai.RemoveAllCommands();
            (smith.ai.state, smith.ai.phase) = (HumanComponent.STATE_SUPPLY_MATERIAL, phase);
            minds.UpdateSupplyMaterial(smith);
        }
    }

    [Fact]
    public void Who_lives_in_an_aquarium_goes_fishing_in_the_morning()
    {
        using var realm = new Realm(1);
        Entity angler = realm.People[0];
        BuildHouse(realm, angler, Data.houseData.First(row => row?.category == HouseData.CATEGORY_AQUARIUM && row.Check(HouseData.FLAG_COLLECTABLE)).id);
        // In an Aquarium only fish are shown.
        MapChipData[] shelves = [.. Data.mapChipData.Where(row => row?.category == MapChipData.CATEGORY_EXHIBITION_SHELF)];
        Assert.Single(shelves, shelf => ChipPlaceSystem.CheckFurniture(angler.resident.land, shelf));
        Entity spot = realm.Build(MapChipData.CATEGORY_FISHING_SPOT);
        // Nobody fishes without a Finders' Hall, nor at a spot of another town.
        Assert.False(Decide(8));
        spot.facility.belongTown = realm.Build(MapChipData.CATEGORY_COLLECTOR_HALL);
        Assert.False(Decide(8));
        spot.facility.belongTown = realm.Town;
        // People fish in the morning, not in the afternoon.
        Assert.Equal([false, true], new[] { 14, 8 }.Select(Decide));

        bool Decide(int hour)
        {
            SetHour(hour);
            return AISystem.DecideCollecting(angler);
        }
    }

    [Fact]
    public void Hard_pieces_need_a_clever_smith_with_a_good_studio_and_the_first_one_takes_longer()
    {
        using var realm = new Realm(1);
        Entity smith = realm.People[0], house = BuildHouse(realm, smith, "Weapon Shop");
        Entity studio = house.land.furnitures.First(thing => thing.mapChip.data.category == MapChipData.CATEGORY_STUDIO);
        EquipData[] weapons = Array.FindAll(Data.equipData, row => row is ICraft { IsCraftable: true } && row.category == house.land.houseData.craftType);
        EquipData hard = weapons.First(row => row.craftTermIntelligence > 1 && row.craftTermStudioLevel <= studio.facility.level);
        // Only the clever make what is hard to make.
        Assert.Equal([false, true], new[] { hard.craftTermIntelligence - 1, hard.craftTermIntelligence }.Select(cleverness =>
        {
            smith.parameter[Param.Intelligence].Set(cleverness, cleverness, force: true);
            return CanMake(hard);
        }));
        smith.parameter[Param.Intelligence].Set(999, 999, force: true);
        // Better pieces need a better studio.
        Assert.False(CanMake(weapons.First(row => row.craftTermStudioLevel > studio.facility.level)));

        // A weapon smith makes neither armour nor tools.
        Assert.False(CanMake(Data.equipData.First(row => row is ICraft { IsCraftable: true, CraftTermStudioLevel: <= 1 } && row.category != hard.category)));
        ItemData tool = Data.itemData.First(row => row is ICraft { IsCraftable: true } craft && craft.CraftTermStudioLevel <= studio.facility.level
            && !row.Check(ItemData.FLAG_COOKED_GOODS));
        Assert.False(AISystem.CanCraft(tool, (int)DataTypes.Item, smith, studio, allowsUnfound: true));

        EquipData unknown = weapons.First(row => row.isUnfound);
        int first = AISystem.CalcCraftTimeFrame(smith, unknown);
        unknown.Find(false);
        int next = AISystem.CalcCraftTimeFrame(smith, unknown);
        // The first piece of its kind takes twice as long as the next ones.
        Assert.InRange(first, 2 * next - 2, 2 * next + 2);
        Teach(smith, SkillData.TYPE_CRAFT);
        // Those who have learnt the craft work faster.
        Assert.True(AISystem.CalcCraftTimeFrame(smith, unknown) < next * 100 / Define.CRAFT_TIME_RATE_WHEN_NO_CRAFT_SKILL);

        bool CanMake(EquipData piece) => AISystem.CanCraft(piece, (int)DataTypes.Equip, smith, studio, allowsUnfound: true);
    }

    [Fact]
    public void A_shop_uses_up_what_it_works_with()
    {
        using var realm = new Realm(1);
        HouseData kind = Data.houseData.First(row => row?.category == HouseData.CATEGORY_WEAPON);
        Parameter store = LandSystem.GetMaterialPlaceParameter(World, BuildHouse(realm, realm.People[0], kind.id))!;
        store.Set(kind.materialPoint + 1, store.maxValue, force: true);
        for (int day = 0; day < 2; day++) World.Send(EventType.ChangeMonth, day, day + 1);
        // Each day a shop uses up what it works with, as long as there's enough for the day.
        Assert.Equal(1, store.value);
    }

    [Fact]
    public void A_lucky_arch_helps_who_trains_beside_it()
    {
        using var realm = new Realm(0);
        Entity chair = realm.Build("Armchair");
        MapChipData arch = Data.mapChipData.First(row => row?.name == "Lucky Arch");
        int before = chair.facility.GetBonusParamExp(Param.Luck);
        Vector2D<int> place = CellUtil.GetRange(chair.cell.xi - 1, chair.cell.yi - 1, 3, 3, Direction.DOWN).First(cell =>
            ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, arch, [cell], skipConstruction: true));
        realm.Live(5);
        Assert.True(chair.facility.GetBonusParamExp(Param.Luck) > before);
        // A lucky arch also helps what is built later, up to three cells away.
        Vector2D<int> seat = CellUtil.GetRange(place.x - 3, place.y - 3, 7, 7, Direction.DOWN).First(cell =>
            MapSystem.GetMapChip(World, cell, building: true)!.mapChip.data.type == MapChipData.TYPE_TERRAIN
            && ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, chair.mapChip.data, [cell], skipConstruction: true));
        realm.Live(5);
        Assert.Equal(chair.facility.GetBonusParamExp(Param.Luck), MapSystem.GetMapChip(World, seat, building: true)!.facility.GetBonusParamExp(Param.Luck));
        realm.Town.parameter[Param.Rank].Set(20, 99, force: true);
        int help = GetHelp();
        Vector2D<int> away = CellUtil.GetRect(chair.cell.xi - 5, chair.cell.yi - 5, 11, 11)
            .First(cell => ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, arch, [cell], skipConstruction: true));
        for (int i = 0; i < 10; i++) FacilitySystem.RaiseLevel(MapSystem.GetMapChip(World, away, building: true)!);
        // When one lucky arch reaches a higher level, all of them help more.
        Assert.True(GetHelp() > help);
        DestructSystem.DestructChip(World, away.x, away.y, [away]);
        DestructSystem.DestructChip(World, place.x, place.y, [place]);
        // When a lucky arch is torn down, its help goes, too.
        Assert.Equal(before, chair.facility.GetBonusParamExp(Param.Luck));
        int strength = Param.GetMaxValue(chair, Param.HP);
        MapChipData bell = Data.mapChipData.First(row => row?.name == "Bell Post");
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, Direction.UP, bell, [place], skipConstruction: true));
        realm.Live(5);
        // A Bell Post makes what stands beside it sturdier.
        Assert.True(Param.GetMaxValue(chair, Param.HP) > strength);
        DestructSystem.DestructChip(World, place.x, place.y, [place]);

        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, Direction.UP, arch, [place], skipConstruction: true));
        Vector2D<int> far = CellUtil.GetRect(chair.cell.xi - 5, chair.cell.yi - 5, 11, 11)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, arch));
        Realm.State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        foreach (Vector2D<int> cell in new[] { place, far })
        {
            DecorationTests.Aim(realm, cell.x, cell.y);
            realm.Press(Canvas.KEY_SELECT);
        }
        Assert.Equal(arch, MapSystem.GetMapChip(World, far, building: true)!.mapChip.data);
        // A lucky arch only helps what stands close by, and no longer once it was moved away.
        Assert.Equal(before, chair.facility.GetBonusParamExp(Param.Luck));

        int GetHelp() => chair.facility.GetAroundEffectValue(FacilityData.AroundEffect.CategoryExp, Param.Luck);
    }

    [Fact]
    public void A_house_moves_with_all_that_is_in_it()
    {
        using var realm = new Realm(1);
        Entity owner = realm.People[0], house = BuildHouse(realm, owner);
        LandComponent land = house.land;
        Entity bed = land.furnitures.First(e => e.mapChip.data.category == MapChipData.CATEGORY_BED);
        SetHour(22);
        (owner.position.x, owner.position.z) = (bed.position.x, bed.position.z);
        realm.Live(1);
        AISystem.ChangeState(owner, HumanComponent.STATE_SLEEP, 0);
        Assert.True(realm.Live(() => owner.ai is { state: HumanComponent.STATE_SLEEP, phase: > 0 }, 100));
        // As if something had stood beside the house that doesn't stand beside its new place.
        bed.facility.AddAroundEffect(new(FacilityData.AroundEffect.CategoryRecovery, -1, 50));
        LandPlaceSystem tool = World.GetSystem<LandPlaceSystem>();
        tool.SetLandSize(land.width, land.height);
        tool.SetMode(LandPlaceSystem.MODE_REPLACE);
        tool.SetSrcLand(house);
        (int dx, int dy) = ((int, int)[])[(1, 0), (0, 1), (-1, 0), (0, -1)] is var ways ? ways.First(way => tool.CheckPlace(GetCells(way))) : default;
        (int x, int y) = (bed.cell.xi + dx, bed.cell.yi + dy);
        Assert.True(tool.PlaceLand(LandPlaceSystem.MODE_REPLACE, GetCells((dx, dy))));
        Assert.Same(bed, MapSystem.GetMapChip(World, new Vector2D<int>(x, y), building: true));
        Assert.Equal((x, y, x * World.map.stepX), (bed.cell.xi, bed.cell.yi, (int)bed.position.x));
        // What helped in a house from outside doesn't come along.
        Assert.Equal(0, bed.facility.GetAroundEffectValue(FacilityData.AroundEffect.CategoryRecovery, -1));
        // A house that was moved still belongs to its owner.
        Assert.Same(house, owner.resident.land);
        // Whose house was moved still has the same bed.
        Assert.True(bed.facility.IsAssigned(owner));
        // Who sleeps in a house that is moved sleeps on in their bed, where it stands now.
        Assert.Equal((x, y, HumanComponent.STATE_SLEEP), (owner.cell.xi, owner.cell.yi, owner.ai.state));

        List<Vector2D<int>> GetCells((int X, int Y) way) => CellUtil.GetRange(land.xi + way.X, land.yi + way.Y, land.width, land.height, Direction.DOWN);
    }

    [Fact]
    public void Whose_trade_has_a_shop_gets_it_without_a_question()
    {
        using var realm = new Realm(1);
        Entity plot = StakeOut(realm), owner = realm.People[0];
        HouseData shop = Data.houseData.First(row => row is { jobGroup: not -1, Costs.Count: 0 });
        foreach (HouseData house in Data.houseData.Where(row => row is { isFound: true })) house.ChangeState(BaseData.STATE_UNFOUND);
        shop.Find(false);
        owner.human.jobId = Data.jobData.First(job => job != null && shop.CheckJob(job)).id;
        realm.Open(SubForm.CreateLandSetting(owner, plot));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((null, owner, shop), (Realm.Top, plot.land.owner, plot.land.houseData));
    }

    /// <summary>Some homes are for certain jobs, and some cost glints.</summary>
    [Theory]
    [InlineData("Bug House", true)]
    [InlineData("Palace", false)]
    public void A_home_is_paid_for_by_whom_it_suits(string name, bool suits)
    {
        using var realm = new Realm(1);
        Entity plot = StakeOut(realm);
        HouseData home = Data.houseData.First(row => row?.name == name);
        foreach (HouseData house in Data.houseData.Where(row => row is { isFound: true })) house.ChangeState(BaseData.STATE_UNFOUND);
        home.Find(false);
        // Homes for people of a higher rank are listed, too, with that rank.
        HouseData hall = Data.houseData.First(row => row is { jobRank: > 0 });
        hall.Find(false);
        int glints = Realm.State.GetCoin();
        realm.Open(SubForm.CreateHousePolicy(realm.People[0], plot));
        Assert.Contains(realm.Read(), text => text.Contains($"Rank {game.gacha.GachaPrize.RANK_ALPHABETS[hall.jobRank]} up"));
        // Whoever only presses on pays nothing.
        for (int i = 0; i < 4; i++) realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((null, glints), (plot.land.owner, Realm.State.GetCoin()));
        if (suits)
        {
            if (Realm.Top is HousePolicy) realm.Press(Canvas.KEY_SELECT);
            realm.Press(Canvas.KEY_RIGHT);
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(3);
        }
        // Only the right job opens a shop: whom a house suits pays for it and moves in. Nobody else gets it, or pays.
        Assert.Equal((suits ? realm.People[0] : null, glints - (suits ? home.Costs[0].Value : 0)), (plot.land.owner, Realm.State.GetCoin()));
    }

    [Fact]
    public void Three_kinds_of_home_are_known_from_the_start_and_a_single_one_would_not_be_asked_for()
    {
        using var realm = new Realm(1);
        JobData job = realm.People[0].human.job;
        Assert.InRange(Data.houseData.Count(house => house is { isFound: true } && house.CheckJob(job)), 3, 4);
        // As long as several kinds of home suit a resident, the player chooses one.
        Assert.Null(form.HousePolicy.GetOnlyKind(job));
        foreach (HouseData house in Data.houseData.Where(house => house is { isFound: true, id: not 0 })) house.ChangeState(BaseData.STATE_UNFOUND);
        // When only one kind of home suits a resident, and it costs nothing, the player isn't asked which kind to build.
        Assert.Equal(0, form.HousePolicy.GetOnlyKind(job)?.id);
    }

    [Fact]
    public void The_homes_that_suit_somebody_are_offered_first()
    {
        using var realm = new Realm(1);
        foreach (HouseData? house in Data.houseData) house?.Find(false);
        Entity plot = StakeOut(realm);
        HouseData[] shown = Offer(realm.People[0]);
        Assert.NotEmpty(shown);
        Assert.All(shown, house => Assert.True(house.CheckJob(realm.People[0].human.job), house.name));

        HouseData shop = Data.houseData.First(house => house?.name == "Weapon Shop");
        JobData trade = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT } && shop.CheckJob(job));
        // Who has a trade is offered the shop for it first, and homes after that.
        Assert.Equal(shop, Offer(World.CreateHuman(0, 0, 0, Direction.UP, trade.id, 0, townEntity: realm.Town))[0]);

        HouseData[] Offer(Entity person)
        {
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateHousePolicy(person, plot));
            return [.. realm.Read().Select(text => Array.Find(Data.houseData, house => house?.name == text)).OfType<HouseData>()];
        }
    }

    [Fact]
    public void Who_read_a_letter_before_it_brought_a_house_knows_the_house_all_the_same()
    {
        using var realm = new Realm(0);
        HouseData house = Data.houseData.First(row => row is { isUnfound: true, category: HouseData.CATEGORY_PRIVATE_HOUSE });
        Data.eventData.First(row => row?.execScript?.Any(line => line[0] == (int)Script.Type.House && line[1] == house.id) == true).AddExeCount(1);
        World.GetSystem<PatchSystem>().Init(World);
        Assert.True(house.isFound);
    }

    [Fact]
    public void A_wall_parts_two_floors_but_not_the_cells_of_one()
    {
        using var realm = new Realm(0);
        (int x, int y) = (realm.Town.town.townhall.cell.xi - 5, realm.Town.town.townhall.cell.yi + 3);
        string[] floors = ["Plank Floor", "Plank Floor", "Tile Floor"];
        for (int i = 0; i < 3; i++)
            ChipPlaceSystem.PlaceChip(Realm.World, x + i, y, Direction.UP, Data.mapChipData.First(row => row?.name == floors[i]), [new(x + i, y)],
                skipConstruction: true, force: true);
        Assert.Equal([false, true], Enumerable.Range(0, 2).Select(i =>
        {
            Entity left = MapSystem.GetMapChip(World, x + i, y, building: false)!, right = MapSystem.GetMapChip(World, x + i + 1, y, building: false)!;
            int dir = Array.FindIndex(Direction.OFFSETS, offset => (offset.x, offset.y) == (1, 0));
            return WallPlaceSystem.CheckChildHasWall(left, dir) || WallPlaceSystem.CheckChildHasWall(right, Direction.Invert(dir));
        }));
    }

    [Fact]
    public void A_house_of_an_older_realm_gets_the_floor_and_walls_of_its_kind()
    {
        using var realm = new Realm(1);
        LandComponent house = BuildHouse(realm, realm.People[0]).land;
        (int xi, int yi) = (house.xi + 1, house.yi + 1);
        MapChipData kind = Data.mapChipData[house.houseData.floorId], marble = Data.mapChipData.First(row => row?.name == "Marble Floor");
        foreach (Vector2D<int> cell in CellUtil.GetRange(xi, yi, house.width - 2, house.height - 2, Direction.DOWN))
            ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, Direction.UP, marble, [cell], skipConstruction: true, force: true);
        World.GetSystem<PatchSystem>().Init(World);
        Entity floor = MapSystem.GetMapChip(World, xi, yi, building: false)!;
        Assert.Equal(kind, floor.mapChip.data);
        Assert.Equal(kind.wallData.img, WallPlaceSystem.GetWall(floor, Direction.UP)!.image.texId);
    }

    [Fact]
    public void Further_towns_have_names_and_roofs_of_their_own()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        TownComponent town = realm.Town.town;
        TownComponent second = towns.TownTests.FoundSecondTown(realm).town;
        // There's only one ruler, who lives in the first town.
        Assert.Equal([realm.Town], World.GetSubSet(ComponentType.Resident).entities.Where(e => e.human.job.isKing)
            .Select(king => king.resident.town));
        // Each new town is offered a name that no other has.
        Assert.NotEqual(town.name, second.name);
        // The hall of each town has a roof of another colour.
        Assert.NotEqual(town.townhall.image.texId, second.townhall.image.texId);
        int[] roofs = [.. Enumerable.Range(1, 9).Select(id =>
        {
            town.id = id;
            TownSystem.PaintRoof(realm.Town);
            return town.townhall.image.texId;
        })];
        Assert.Equal(9, roofs.Distinct().Count());
        // No other building has the roof of a further town's hall.
        Assert.DoesNotContain(Data.mapChipData, row => row is { type: MapChipData.TYPE_BUILDING } && roofs.Skip(1).Contains(row.img));
    }

    [Fact]
    public void Homes_are_lit_at_night_while_somebody_lives_there()
    {
        using var realm = new Realm(1);
        Entity house = BuildHouse(realm, realm.People[0]);
        (int xi, int yi) = (house.land.xi + 1, house.land.yi + 1);
        Realm.State.save.ints![AppData.SAVEI_TIME] = 0;
        Vector2D<int> place = Coordinate.CellLocationToIsometric(xi, yi, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(place.x, place.y);
        MapChipData planks = Data.mapChipData[house.land.houseData.floorId];
        ChipPlaceSystem.PlaceChip(World, xi, yi, Direction.UP, planks, [new(xi, yi)], skipConstruction: true, force: true);
        Entity floor = MapSystem.GetMapChip(World, xi, yi, building: false)!;
        int lit = GetRed();
        LandPlaceSystem.DetachOwner(house);
        Assert.True(lit > 2 * GetRed());

        int GetRed()
        {
            Realm.State.frmGame.timeZoneColors_ = LightingSystem.GetTimeZoneColors(0);
            World.GetSystem<CellCullingSystem>().LateUpdate();
            World.GetSystem<MapChipColorSystem>().SetMapChipColors(true);
            return floor.color.r;
        }
    }

    [Fact]
    public void A_man_and_a_woman_who_share_a_house_get_to_know_each_other()
    {
        using var realm = new Realm(3);
        Entity house = BuildHouse(realm, realm.People[0]);
        LandPlaceSystem.AddLodger(house, realm.People[2]);
        LandPlaceSystem.AddLodger(house, realm.People[1]);
        // A man and a woman who live in one house become a couple.
        Couple couple = Assert.Single(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(realm.People[0]));
        Assert.Contains(realm.People[1], new[] { couple.Resident1, couple.Resident2 });
        // Who shares a house is a couple also in a realm that was saved before there were any.
        var anew = new CoupleSystem(World);
        anew.Init(World);
        Assert.Single(anew.EnumerateCouplesOfResident(realm.People[0]));
        const int hasTalked = 5;
        (int before, AIComponent host) = (couple.FriendlyValue, realm.People[0].ai);
        (host.bl[BKL.TALK_PARTNER_ENTITY_ID], host.phase) = (realm.People[1].id, hasTalked);
        World.GetSystem<AISystem>().UpdateTalking(realm.People[0]);
        int rise = couple.FriendlyValue - before;
        // A talk brings a couple closer, and hearts rise.
        Assert.True(rise > 0);
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities, e => e.hasImage && e.image.texId == ResEffect.Images.Hearts);
        // With Sweet Talk a couple gets closer much faster.
        Teach(realm.People[0], SkillData.TYPE_FRIENDLY_RATE_UP);
        (host.bl[BKL.TALK_PARTNER_ENTITY_ID], host.phase) = (realm.People[1].id, hasTalked);
        World.GetSystem<AISystem>().UpdateTalking(realm.People[0]);
        Assert.True(couple.FriendlyValue - before > 2 * rise);

        // Couples talk of their own accord when they meet.
        before = couple.FriendlyValue;
        Assert.True(realm.Live(() => couple.FriendlyValue > before, 20_000), $"{host.state}/{host.phase} {realm.People[1].ai.state}");
        DateSystem dates = World.GetSystem<DateSystem>();
        dates.StartDate(couple);
        LandPlaceSystem.RemoveLodger(house, realm.People[1]);
        // Who moves out is courted no longer.
        Assert.Empty(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(realm.People[0]));
        // Who no longer share a house come back from their date.
        Assert.True(dates.dates.Count == 0 && DateSystem.CanDate(realm.People[0]) && DateSystem.CanDate(realm.People[1]));
        // Those who share a house again court again.
        LandPlaceSystem.AddLodger(house, realm.People[1]);
        Assert.Single(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(realm.People[1]));
        AISystem.TakeOut(realm.People[0], returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated);
        // Who has left the realm is nobody's sweetheart.
        Assert.Empty(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(realm.People[1]));
    }

    [Fact]
    public void Everybody_is_at_home_in_the_next_game()
    {
        using var realm = new Realm(1);
        BuildHouse(realm, realm.People[0], "Log Cabin");
        StakeOut(realm);
        Assert.Null(Realm.State.SaveAndWait());
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        Entity owner = RealmSystem.GetResidents(World, includeFriend: false).First(e => e.human.name == realm.People[0].human.name);
        Assert.Same(owner, owner.resident.land?.land.owner);
        Assert.Equal("Log Cabin", owner.resident.land!.land.houseData.name);
        // After loading a realm a plot that nobody has still awaits somebody.
        Assert.Contains(World.GetSubSet(ComponentType.Land).entities.ToArray(), plot => plot.land.Check(Land.FLAG_GIVE));
    }

    [Fact]
    public void Whoever_loses_their_house_keeps_their_post_and_goes_on_exploring()
    {
        using var realm = new Realm(2);
        Entity tower = realm.Build("Lookout"), lookout = realm.People[0], explorer = realm.People[1];
        Entity[] houses = [BuildHouse(realm, lookout), BuildHouse(realm, explorer)];
        TownSystem.AttachStaff(tower, lookout, 0);
        explorer.human.FlagOn(HumanComponent.FLAG_DISPATCH);
        explorer.ai.priorityState = HumanComponent.STATE_EXPLORE;
        foreach (Entity house in houses) Lands.DestroyLand(house);
        Assert.Equal((tower.id, HumanComponent.STATE_LOOKOUT), (lookout.human.staffId, lookout.ai.priorityState));
        Assert.Equal(HumanComponent.STATE_EXPLORE, explorer.ai.priorityState);
    }

    [Fact]
    public void A_touched_house_says_who_lives_there()
    {
        using var realm = new Realm(1);
        LandComponent house = BuildHouse(realm, realm.People[0]).land;
        // Nobody stands in the way of the finger.
        realm.People[0].position.Set(0, 0, 0);
        // There's furniture, too, which speaks for itself.
        Vector2D<int>[] cells = [.. CellUtil.GetRange(house.xi, house.yi, house.width, house.height, 2)];
        Assert.InRange(cells.Count(cell =>
        {
            Realm.ClearNotices(game.popupBar.PopupBarIds.TypeAssistComment);
            Realm.TouchGround(cell.x, cell.y);
            return Realm.Explanation?.Contains(realm.People[0].human.name) == true;
        }), cells.Length / 2, cells.Length);
    }

    [Fact]
    public void A_touched_house_has_a_button_for_its_menu_which_names_the_owner()
    {
        using var realm = new Realm(1);
        (LandComponent house, Entity button) = TouchHouse(realm);
        World.Send<TouchEvent, Entity?>(EventType.ButtonTouch, new TouchEvent
        {
            type = TouchEvent.TYPE_CLICK,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = button.button.value },
        }, button);
        realm.Run.Step(GameRun.Look);
        List<string> menu = realm.Read();
        // The menu of a house tells whose it is, and in which town.
        foreach (string fact in (string[])[realm.People[0].human.name, realm.People[0].human.jobName, house.houseData.name, realm.Town.town.name])
            Assert.Contains(menu, text => text.Contains(fact));
    }

    /// <summary>Builds and touches a house. Also answers the button for its menu, which is there then.</summary>
    private static (LandComponent House, Entity Button) TouchHouse(Realm realm)
    {
        screens.GrownRealm.LetNobodyTalk();
        LandComponent house = BuildHouse(realm, realm.People[0]).land;
        realm.Live(60);
        World.Send(EventType.CameraTouchDown, Coordinate.CellLocationToIsometric(house.xi + 2, house.yi + 2, World.map.stepX, World.map.stepZ));
        return (house, Assert.Single(World.GetSubSet(ComponentType.Button).entities.ToArray(), e => e.button.value == (GameView.VALUE_BUTTON | 1)));
    }

    [Fact]
    public void The_button_of_a_house_goes_when_something_else_is_touched()
    {
        using var realm = new Realm(1);
        (LandComponent house, Entity button) = TouchHouse(realm);
        World.Send(EventType.CameraTouchDown, Coordinate.CellLocationToIsometric(house.xi - 3, house.yi - 3, World.map.stepX, World.map.stepZ));
        // Who touches something else no longer has the button of the house in the way.
        Assert.True(button.isDestroyed);
    }

    [Fact]
    public void Who_sets_a_door_finds_the_house_where_it_was()
    {
        using var realm = new Realm(1);
        Entity house = BuildHouse(realm, realm.People[0]);
        LandComponent land = house.land;
        realm.Live(() => !CameraScrollSystem.duringCamera);
        GameForm map = Realm.State.frmGame;
        Vector2D<int> middle = Coordinate.CellLocationToIsometric(land.xi + land.width / 2, land.yi + land.height / 2, World.map.stepX, World.map.stepZ);
        map.SetCursor(middle.x, middle.y);
        (int, int) view = (map.camX_, map.camY_);
        LandSystem.ChangeToEntranceBuildState(house);
        realm.Run.Step(5);
        // When a door is to be set, the view stays with the house.
        Assert.Equal(view, (map.camX_, map.camY_));
    }

    [Fact]
    public void A_door_is_offered_where_it_can_be_also_beside_the_fence_next_door()
    {
        using var realm = new Realm(1);
        Entity house = BuildHouse(realm, realm.People[0]);
        LandComponent land = house.land;
        int fence = MapChipData.FirstDataTypeOf(MapChipData.TYPE_LAND_BOUNDARY)!.id;
        for (int y = -1; y < land.height; y++)
            for (int x = -1; x < land.width; x++)
                if (x <= 0 || y <= 0 || x == land.width - 1 || y == land.height - 1) MapSystem.ChangeMapChip(World.map, land.xi + x, land.yi + y, fence);
        GameForm map = Realm.State.frmGame;
        foreach (Vector2D<int> from in CellUtil.GetRange(land.xi, land.yi, land.width, land.height, 2))
        {
            Vector2D<int> point = Coordinate.CellLocationToIsometric(from.x, from.y, World.map.stepX, World.map.stepZ);
            map.SetCursor(point.x, point.y);
            LandSystem.ChangeToEntranceBuildState(house);
            realm.Run.Step(2);
            ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
            Vector2D<int> piece = MapCursor.GetCell(World);
            // Wherever in the house the player looks, a door is offered where it can stand.
            Assert.True(tool.CheckPlace(piece), $"{from.x - land.xi}/{from.y - land.yi}");
            Vector2D<int> way = Direction.OFFSETS[tool.HeldDir];
            Assert.True(Lands.SearchLand(piece.x + way.x, piece.y + way.y) == null, "A door opens into its own house.");
            Assert.False(tool.CheckPlace(land.xi, land.yi), "A door stands in a corner.");
            map.ChangeState(GameForm.STATE_MAIN);
            realm.Run.Step(2);
        }

        // Between two doors there's a piece of the fence.
        MapChipData door = MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!;
        (int left, int bottom) = (land.xi + 2, land.yi + land.height - 1);
        Assert.True(CanStand(left + 1));
        Assert.True(ChipPlaceSystem.PlaceChip(World, left, bottom, Direction.DOWN, door, [new(left, bottom)], skipConstruction: true));
        Assert.False(CanStand(left + 1));

        LandSystem.ChangeToEntranceBuildState(house);
        realm.Run.Step(GameRun.Look);
        // Of the fence those pieces are marked that a second door can take.
        Assert.Equal(CellUtil.GetRect(land.xi, land.yi, land.width, land.height, excludeCorner: true)
            .Count(piece => World.GetSystem<ChipPlaceSystem>().CanPlaceEntrance(piece.x, piece.y, door)), realm.CountMarks(CellMark.Possible));
        // Arrow keys lead a door along the fence.
        Vector2D<int> offered = MapCursor.GetCell(World);
        Assert.Contains([Canvas.KEY_LEFT, Canvas.KEY_RIGHT], key =>
        {
            realm.Press(key);
            return MapCursor.GetCell(World) is var piece && (piece.x, piece.y) != (offered.x, offered.y)
                && World.GetSystem<ChipPlaceSystem>().CheckPlace(piece);
        });
        // One more door is enough: the tool is put away.
        Vector2D<int> chosen = MapCursor.GetCell(World);
        land.FlagOn(Land.FLAG_PLACE_ENTRANCE);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((GameForm.STATE_MAIN, door), (map.state_, MapSystem.GetMapChip(World, chosen, building: true)!.construction.data));
        // The board that asks for a door goes once there's one.
        Assert.False(land.Check(Land.FLAG_PLACE_ENTRANCE));
        // What is built next isn't bound to this house.
        ChipPlaceSystem next = World.GetSystem<ChipPlaceSystem>();
        next.SetMapChipData(Data.mapChipData.First(row => row?.name == "Street Lamp"));
        map.ChangeState(GameForm.STATE_BUILD);
        Assert.Contains(CellUtil.GetRange(realm.Town.town.xi, realm.Town.town.yi, 20, 20, 2), next.CheckPlace);

        bool CanStand(int xi) => ChipPlaceSystem.CheckPlace(World, xi, bottom, Direction.DOWN, door);
    }

    /// <summary>Its roof lies over the cells behind it.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(80, true)]
    [InlineData(130, false)]
    public void A_touch_on_a_roof_means_the_building(int height, bool isHall)
    {
        using var realm = new Realm(0);
        CellComponent cell = realm.Town.town.townhall.cell;
        Vector2D<int> foot = Coordinate.CellLocationToIsometric(cell.xi, cell.yi, World.map.stepX, World.map.stepZ);
        Assert.Equal(isHall, MapSystem.FindTouched(World, foot.x, foot.y - height) == realm.Town.town.townhall);
    }

    /// <summary>Each of its cells does.</summary>
    [Fact]
    public void A_touched_site_says_what_it_will_be_and_how_to_take_it_back()
    {
        using var realm = new Realm(0);
        MapChipData hut = Data.mapChipData.First(row => row is { category: MapChipData.CATEGORY_MONSTER_HUT, sizeWidth: > 1 });
        TownComponent town = realm.Town.town;
        List<Vector2D<int>> cells = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2)
            .Select(cell => CellUtil.GetRange(cell.x, cell.y, hut.sizeWidth, hut.sizeHeight, 2))
            .First(site => site.TrueForAll(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, hut)));
        ChipPlaceSystem.PlaceChip(World, cells[0].x, cells[0].y, 0, hut, cells, constructStart: true, constructEnd: false);
        foreach ((int frames, bool isPlanned) in ((int, bool)[])[(0, true), (1, false)])
        {
            MapSystem.GetMapChip(World, cells[0], building: true)!.construction.passingFrame = frames;
            Assert.All(cells, cell =>
            {
                Realm.ClearNotices(game.popupBar.PopupBarIds.TypeAssistComment);
                Realm.TouchGround(cell.x, cell.y);
                string told = Realm.Explanation!;
                Assert.Contains(hut.name, told);
                // Only what nobody has begun can still be taken back.
                Assert.Equal(isPlanned, told.Contains("Demolish"));
            });
        }
    }

    [Fact]
    public void Touched_fields_and_trees_say_what_comes_from_them()
    {
        const int Oak = 49;
        using var realm = new Realm(0);
        Entity field = realm.Build("Bread Field");
        Realm.TouchGround(field.cell.xi, field.cell.yi);
        Assert.Contains("reap", Realm.Explanation);
        (int x, int y, int step) = (realm.Town.town.xi + 2, realm.Town.town.yi + 2, World.map.stepX);
        MapSystem.ChangeMapChip(World.map, x, y, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!.id);
        CellSystem.AddChild(MapSystem.GetMapChip(World, x, y, building: false)!,
            World.CreateNature(x, y, 0, AppData.RSRES_NATURE, 2, Oak, step, step, animation: false).AddGatherable(null, 100, null));
        Realm.ClearNotices(game.popupBar.PopupBarIds.TypeAssistComment);
        Realm.TouchGround(x, y);
        Assert.Contains("You find", Realm.Explanation);
    }

    [Fact]
    public void A_touched_egg_on_the_meadow_says_what_it_needs()
    {
        using var realm = new Realm(0);
        (int xi, int yi) = (realm.Town.town.xi + 2, realm.Town.town.yi + 2);
        MonsterData layer = Data.monsterData.First(row => row is { eggId: not -1 });
        World.CreateEgg(xi * World.map.stepX, 0, yi * World.map.stepZ, layer.eggId, layer.id, 1);
        realm.Run.Step(2);
        Realm.TouchGround(xi, yi);
        Assert.Contains("egg", Realm.Explanation);
    }

    [Fact]
    public void Reckoning_with_other_cells_leaves_the_tool_where_it_is()
    {
        using var realm = new Realm(0);
        LandPlaceSystem tool = World.GetSystem<LandPlaceSystem>();
        tool.Init(World);
        (int x, int y) = (tool.cursorLocation.x, tool.cursorLocation.y);
        _ = Coordinate.IsometricToCellLocation(0, 10, World.map.stepX, World.map.stepZ);
        Assert.Equal((x, y), (tool.cursorLocation.x, tool.cursorLocation.y));
    }

    /// <summary>Whatever lies under the middle of the view.</summary>
    [Fact]
    public void A_plan_begins_on_a_free_place_and_moves_on_when_it_is_built()
    {
        using var realm = new Realm(0);
        GameForm map = Realm.State.frmGame;
        CellComponent hall = realm.Town.town.townhall.cell;
        Vector2D<int> point = Coordinate.CellLocationToIsometric(hall.xi, hall.yi, World.map.stepX, World.map.stepZ);
        map.SetCursor(point.x, point.y);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        MapChipData spring = Data.mapChipData[81];
        // Nothing is built where the hall stands.
        Assert.False(ChipPlaceSystem.CheckPlace(World, hall.xi, hall.yi, 0, spring));
        tool.SetMapChipData(spring);
        map.ChangeState(GameForm.STATE_BUILD);
        // A plan is offered on a free place, also when the player looks at a building.
        Assert.True(tool.CheckPlace(tool.GetRange()));

        Vector2D<int> first = tool.GetRange()[0];
        ChipPlaceSystem.PlaceChip(World, first.x, first.y, 0, spring, [first], constructStart: true, constructEnd: false);
        // Where something is being built there's no room for anything else.
        Assert.False(tool.CheckPlace(tool.GetRange()));
        tool.OfferPlace(6, keepsView: true);
        // After a building site the next plan is offered on a free place.
        Assert.True(tool.CheckPlace(tool.GetRange()));
        map.ChangeState(GameForm.STATE_MAIN);
    }

    /// <summary>Also when a house is nearer where nobody would ever sleep in it.</summary>
    [Fact]
    public void An_inn_bed_is_offered_at_the_inn()
    {
        using var realm = new Realm(0);
        MapChipData bed = Data.mapChipData.First(row => row is { category: MapChipData.CATEGORY_BED, facilityData.forAdventurer: true });
        bed.AddStock(1);
        LandComponent home = Furnish(HouseData.CATEGORY_WEAPON), inn = Furnish(HouseData.CATEGORY_INN);
        Assert.Same(inn, FindOffer(bed, home));

        LandComponent Furnish(int category)
        {
            LandComponent land = StakeOut(realm, FacilityData.FLAG_LAND_L).land;
            HouseData house = Data.houseData.First(row => row?.category == category);
            land.houseId = house.id;
            land.FlagOn(Land.FLAG_HOUSE_SETUP_FINISHED);
            LayFloor(land);
            return land;
        }
    }

    [Fact]
    public void Each_guest_of_an_inn_has_a_bed_alone()
    {
        const int atDoor = 2;
        using var realm = new Realm(1);
        LandComponent inn = BuildHouse(realm, realm.People[0], Data.houseData.First(row => row?.category == HouseData.CATEGORY_INN).id).land;
        (int x, int y) = (inn.xi + 2, inn.yi + inn.height - 1);
        MapChipData door = MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!, bed = Data.mapChipData.First(row => row.facilityData.forAdventurer);
        Assert.True(ChipPlaceSystem.PlaceChip(World, x, y, 0, door, [new(x, y)], skipConstruction: true));
        Vector2D<int>[] floor = [.. CellUtil.GetRange(inn.xi + 1, inn.yi + 1, inn.width - 2, inn.height - 2, Direction.DOWN)
            .Where(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, bed)).Take(2)];
        Assert.All(floor, cell => Assert.True(ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, bed, [cell], skipConstruction: true)));
        Entity[] beds = [.. inn.furnitures.Where(e => e.mapChip.data == bed)];
        JobData hero = Data.jobData.First(row => row is { isWanderer: true });
        Entity[] guests = [.. Enumerable.Range(0, beds.Length + 1).Select(id => World.CreateHuman(x * World.map.stepX, 0, y * World.map.stepZ, 0, hero.id, 0)
            .AddVisitor(id, VisitorComponent.FLAG_ADVENTURER, null))];
        foreach (Entity guest in guests)
        {
            AISystem.ChangeState(guest, HumanComponent.STATE_VISIT_TOWN, atDoor);
            World.GetSystem<AISystem>().UpdateVisitorVisitTown(guest);
        }
        // Each guest of an inn has a bed of their own.
        Assert.Equal(guests[..^1], beds.Select(taken => Assert.Single(taken.facility.EnumerateAssignedStaffs())));
        // Without a free bed nobody stays overnight.
        Assert.False(guests[^1].ai.bl.ContainsKey(BKL.ADVENTURER_STAYING_INN_ENTITY_ID));
        VisitorSystem.ReturnAdventurerToCountry(guests[0], immediately: true);
        // A guest who leaves frees the bed.
        Assert.False(beds[0].facility.AnyStaff());
        // A guest whom Dozers have beaten goes home, and frees the bed.
        AISystem.ChangeState(guests[1], HumanComponent.STATE_DOWN, 0);
        World.GetSystem<AISystem>().UpdateVisitor(guests[1]);
        Assert.False(beds[1].facility.AnyStaff());

        // Guests of an inn pay as they leave.
        const int atTill = 1;
        int before = CountPennies();
        guests[1].ai.phase = atTill;
        World.GetSystem<AISystem>().UpdateVisitorReturnExit(guests[1]);
        Assert.Equal(before + 1, CountPennies());

        static int CountPennies() => World.GetSubSet(ComponentType.Product).entities
            .Where(e => e.product.itemData == ItemData.CopperCoinItem).Sum(e => e.stock.num);
    }

    [Fact]
    public void Whoever_has_served_a_customer_stays_at_the_till_for_a_while()
    {
        const int atTill = 1, served = 3;
        using var realm = new Realm(1);
        Entity clerk = realm.People[0], house = BuildHouse(realm, clerk, "Weapon Shop");
        Entity till = house.land.furnitures.Find(thing => thing.mapChip.data.category == MapChipData.CATEGORY_REGISTER)!;
        Assert.InRange(CountUpdates(12), Define.UPDATES_PER_SECOND, 100 * Define.UPDATES_PER_SECOND);
        clerk.ai.RemoveAllCommands();
        StandOutside(realm, clerk);
        AISystem.ChangeState(clerk, HumanComponent.STATE_BILLING, 0);
        // Whoever is called to the till runs there.
        Assert.True(clerk.human.Check(HumanComponent.FLAG_DASH));
        // After closing time a clerk leaves the till, and runs to no customer who calls.
        Assert.InRange(CountUpdates(23), 0, 5);
        clerk.ai.RemoveAllCommands();
        (clerk.ai.state, clerk.ai.phase) = (HumanComponent.STATE_BILLING, 0);
        World.GetSystem<AISystem>().UpdateBilling(clerk);
        Assert.False(clerk.ai.HasCommand(AISystem.SCR_MOVE_ROUTE));
        clerk.ai.RemoveAllCommands();
        (clerk.ai.state, clerk.ai.phase, clerk.ai.subject, clerk.ai.subject2) = (HumanComponent.STATE_BILLING, atTill, till, RealmSystem.GetKing(World));
        World.GetSystem<AISystem>().UpdateBilling(clerk);
        // A clerk takes money only from who wants to pay.
        Assert.False(Says(clerk, BalloonFlags.Payment));

        int CountUpdates(int hour)
        {
            SetHour(hour);
            clerk.ai.RemoveAllCommands();
            AISystem.ChangeState(clerk, HumanComponent.STATE_STAND_BEHIND_REGI, 0);
            (clerk.ai.subject, clerk.ai.phase) = (till, atTill);
            int updates = 0;
            for (; updates < 5000 && !clerk.ai.scripts.Exists(command => command[0] == AISystem.SCR_STATE); updates++)
                World.GetSystem<AISystem>().UpdateStandBehindRegi(clerk);
            // Who serves the customers stands at the till.
            Assert.True(till.facility.IsAssigned(clerk));
            // Who has served a customer goes back to the till.
            (clerk.ai.state, clerk.ai.phase) = (HumanComponent.STATE_BILLING, served);
            World.GetSystem<AISystem>().UpdateBilling(clerk);
            Assert.True(clerk.ai.HasCommandState(HumanComponent.STATE_STAND_BEHIND_REGI));
            (clerk.ai.state, clerk.ai.subject) = (HumanComponent.STATE_STAND_BEHIND_REGI, till);
            AISystem.ChangeState(clerk, HumanComponent.STATE_WANDER, 0);
            // Whoever does something else leaves the till.
            Assert.False(till.facility.AnyStaff());
            return updates;
        }
    }

    [Fact]
    public void The_ruler_receives_who_waits_for_an_audience()
    {
        const int calling = 7, served = 8, onThrone = 3;
        using var realm = new Realm(0);
        SetHour(12);
        Entity king = RealmSystem.GetKing(World)!;
        BuildHouse(realm, king, Data.houseData.First(row => row?.category == HouseData.CATEGORY_KING_HOUSE).id);
        JobData tourist = Data.jobData.First(row => row?.type == JobData.TYPE_TOURIST);
        Entity guest = World.CreateHuman(0, 0, 0, 0, tourist.id, 0).AddVisitor(0, 0, null);
        AISystem.ChangeState(guest, HumanComponent.STATE_VISIT_TOWN, calling);
        World.Send(EventType.KingCall, guest, king);
        Assert.Equal(HumanComponent.STATE_WELCOMING, king.ai.state);
        king.ai.phase = onThrone;
        World.GetSystem<AISystem>().UpdateWelcoming(king);
        Assert.Equal(served, guest.ai.phase);
    }

    [Fact]
    public void What_stands_in_a_house_is_used_in_the_morning_and_in_the_evening()
    {
        using var realm = new Realm(1);
        BuildHouse(realm, realm.People[0], "Log Cabin");
        // People are at home with their furniture in the morning and in the evening.
        Assert.Equal([true, false, true], new[] { 8, 14, 19 }.Select(hour =>
        {
            SetHour(hour);
            AISystem.ChangeState(realm.People[0], HumanComponent.STATE_WANDER, 0);
            return AISystem.DecideUseFurniture(realm.People[0]);
        }));
    }

    private static void LayFloor(LandComponent land)
    {
        foreach (Vector2D<int> cell in CellUtil.GetRange(land.xi + 1, land.yi + 1, land.width - 2, land.height - 2, Direction.DOWN))
            MapSystem.ChangeMapChip(World.map, cell.x, cell.y, land.houseData.floorId);
    }

    [Fact]
    public void A_house_has_room_for_one_cradle_and_one_dozer()
    {
        using var realm = new Realm(1);
        LandComponent home = BuildHouse(realm, realm.People[0]).land;
        foreach (int category in new[] { MapChipData.CATEGORY_BABY_BED, MapChipData.CATEGORY_MONSTER_ROOM })
        {
            MapChipData thing = MapChipData.FirstDataCategoryOf(category)!;
            Vector2D<int> place = FindPlaces(thing).First();
            Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, thing, [place], skipConstruction: true));
            Assert.True(!FindPlaces(thing).Any(), $"A second {thing.name} fits into the house.");
            Vector2D<int> floor = FindPlaces(Data.mapChipData.First(row => row?.name == "Armchair")).First();
            // Whoever wants to put a second cradle or Dozer's room into a house reads why it can't be.
            Assert.Contains(category == MapChipData.CATEGORY_BABY_BED ? "No more of these" : "No room for one more",
                ChipPlaceSystem.GetObstacle(World, floor.x, floor.y, thing));
        }

        IEnumerable<Vector2D<int>> FindPlaces(MapChipData thing) =>
            CellUtil.GetRange(home.xi + 1, home.yi + 1, home.width - 2, home.height - 2, Direction.DOWN)
                .Where(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, thing));
    }

    /// <summary>There's seldom more than one, and it would stand as well in any house.</summary>
    [Fact]
    public void A_cradle_is_offered_to_those_who_wish_for_a_child()
    {
        using var realm = new Realm(4);
        MapChipData cradle = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_BABY_BED)!;
        cradle.AddStock(1);
        LandComponent home = BuildHouse(realm, realm.People[2]).land;
        (Entity parents, Couple couple) = MarryFirstTwo(realm);
        couple.FriendlyValue = FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH;
        Assert.Same(parents.land, FindOffer(cradle, home));
    }

    [Fact]
    public void A_wedding_bell_is_offered_in_the_house_of_lovers()
    {
        using var realm = new Realm(3);
        MapChipData bell = Data.mapChipData[Define.CHURCH_DATA_ID];
        bell.AddStock(1);
        realm.FillStores(1000);
        LandComponent home = BuildHouse(realm, realm.People[2]).land;
        Entity lovers = BuildHouse(realm, realm.People[0]);
        LandPlaceSystem.AddLodger(lovers, realm.People[1]);
        Assert.Single(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(realm.People[0])).FriendlyValue = 500;
        // Whoever takes a Wedding Bell is led to those who could marry.
        Assert.Same(lovers.land, FindOffer(bell, home));
    }

    [Fact]
    public void A_touched_house_says_what_others_need_to_move_in()
    {
        using var realm = new Realm(1);
        Entity house = BuildHouse(realm, realm.People[0]);
        MapChipData bed = Data.mapChipData.First(row => row?.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) == true);
        Vector2D<int>[] floor = [.. CellUtil.GetRange(house.land.xi + 1, house.land.yi + 1, house.land.width - 2, house.land.height - 2, Direction.DOWN)
            .Where(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, bed))];
        Assert.Contains("when it has a free Guest Bed", Touch());
        Assert.True(ChipPlaceSystem.PlaceChip(World, floor[0].x, floor[0].y, 0, bed, [floor[0]], skipConstruction: true));
        // A house with a Guest Bed only says who lives there.
        Assert.EndsWith(realm.People[0].human.name, Touch());

        string? Touch()
        {
            Realm.ClearNotices(game.popupBar.PopupBarIds.TypeAssistComment);
            realm.Run.Step(2);
            Realm.TouchGround(floor[^1].x, floor[^1].y);
            return Realm.Explanation;
        }
    }

    [Fact]
    public void Whoever_gets_a_guest_bed_has_a_home()
    {
        using var realm = new Realm(8);
        // A house has room for its owner besides all its guest beds.
        Assert.All(Data.houseData.Where(row => row.name == "Heroes' Hall"), row =>
            Assert.All(row.maxExtraBedPlacementNums.Zip(row.capacity), size => Assert.True(size.First < size.Second)));
        MapChipData kind = Data.mapChipData.First(row => row?.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) == true);
        Entity house = BuildHouse(realm, realm.People[0]);
        // The larger the plot, the more people can live there.
        Assert.True(house.land.capacity > new LandComponent { houseId = house.land.houseId, size = house.land.size - 1 }.capacity);
        Vector2D<int> place = CellUtil.GetRange(house.land.xi + 1, house.land.yi + 1, house.land.width - 2, house.land.height - 2, Direction.DOWN)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, kind));
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, kind, [place], skipConstruction: true));
        Entity bed = MapSystem.GetMapChip(World, place.x, place.y, building: true)!;
        foreach (Entity lodger in realm.People.Skip(2).Take(house.land.capacity - 2))
        {
            // A guest bed awaits somebody while there's room in the house.
            Assert.True(FacilitySystem.AwaitsLodger(bed));
            LandPlaceSystem.AddLodger(house, lodger);
        }
        Entity guest = realm.People[1];
        Realm.Touch(resource.ButtonIds.AssignLodger, bed);
        realm.Run.Step(5);
        // The sign over a guest bed opens the list of those who could have it.
        var list = Assert.IsType<ResidentList>(Realm.Top);
        // Owners can't be their own guests.
        Assert.False(list.CanSelectResident(realm.People[0], house));
        list.select_ = list.residents_.IndexOf(guest);
        realm.Press(Canvas.KEY_SELECT);
        // Whoever is chosen gets the guest bed.
        Assert.True(bed.facility.IsAssigned(guest));
        // Who gets a guest bed lives in the house.
        Assert.True(house.land.IsLiving(guest));
        // It's told who has moved in.
        Assert.True(Realm.Tells(Language.LT("<0> has moved in.", guest.human.name)));
        // A full house takes nobody else.
        Assert.True(house.land.isFull);
        Assert.False(FacilitySystem.AwaitsLodger(bed));
        LandPlaceSystem.AddLodger(house, realm.People[^1]);
        Assert.False(house.land.IsLiving(realm.People[^1]));

        // A house has no room for more guest beds than its size allows.
        int beds = 1;
        foreach (Vector2D<int> cell in CellUtil.GetRange(house.land.xi + 1, house.land.yi + 1, house.land.width - 2, house.land.height - 2, Direction.DOWN))
            if (ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, kind) && ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, kind, [cell])) beds++;
        Assert.True(house.land.houseData.maxExtraBedPlacementNums[house.land.size] == beds, $"The house has room for {beds} guest beds.");

        // Who leaves the realm leaves room for the next one.
        AISystem.RemoveResident(guest, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        Assert.False(house.land.isFull || bed.facility.AnyStaff());
        Assert.True(FacilitySystem.AwaitsLodger(bed));

        LandPlaceSystem.AddLodger(house, realm.People[^1]);
        bed.facility.AssignStaff(realm.People[^1]);
        Assert.True(house.land.IsLiving(realm.People[^1]));
        LandPlaceSystem.RemoveLodger(house, realm.People[2]);
        // Who moves out leaves room in the house.
        Assert.False(house.land.isFull);
        // A bed that somebody has awaits nobody else.
        Assert.False(FacilitySystem.AwaitsLodger(bed));
        DestructSystem.DestructChip(World, place.x, place.y, [place]);
        // Whoever loses the bed loses the home.
        Assert.False(house.land.IsLiving(realm.People[^1]));
    }

    [Fact]
    public void A_thinker_who_gets_a_study_at_home_goes_on_there_with_what_they_study_in_the_shed()
    {
        using var realm = new Realm(1);
        Entity shed = realm.Build(MapChipData.CATEGORY_LAB), thinker = realm.People[0], plot = StakeOut(realm, FacilityData.FLAG_LAND_L);
        ResearchSystem studies = World.GetSystem<ResearchSystem>();
        model.research.Research study = Realm.StartStudy(thinker, shed);
        LandPlaceSystem.BuildHouse(World, plot, thinker, Data.houseData.First(row => row?.category == HouseData.CATEGORY_RESEARCH));
        realm.Live(100);
        // Until the house stands, they study in the shed.
        Assert.Equal((thinker, thinker), (study.researcher, shed.facility.GetFirstStaff()));
        LayFloor(plot.land);
        Lands.SetupHouse(World, plot);
        Assert.True(realm.Live(() => thinker.ai is { state: HumanComponent.STATE_RESEARCHING } && Lands.SearchLand(thinker.cell.xi, thinker.cell.yi) == plot));
        Assert.Equal((thinker, true, false), (study.researcher, studies.StudiesAtHome(thinker), shed.facility.AnyStaff()));
        studies.CancelResearch(study);
        // A thinker who lives in a Study can work there, without a shed.
        Assert.Contains(thinker, studies.GetResearchers(inRunning: false));
    }

    /// <summary>In a house of their own.</summary>
    internal static (Entity Home, Couple Couple) MarryFirstTwo(Realm realm)
    {
        Entity home = BuildHouse(realm, realm.People[0]);
        LandPlaceSystem.AddLodger(home, realm.People[1]);
        return (home, Marry(realm.People[0], realm.People[1]));
    }

    private static Couple Marry(Entity husband, Entity wife)
    {
        (husband.human.gender, wife.human.gender) = (0, 1);
        Couple couple = World.GetSystem<CoupleSystem>().CreateCouple(husband, wife);
        couple.FriendlyValue = 1000;
        MarriageSystem.Marry(couple);
        return couple;
    }

    /// <summary>The lodger's family was older, and hid the other one: no heart ever stood over the cradle.</summary>
    [Fact]
    public void A_couple_has_children_also_while_somebody_else_who_is_married_lodges_there()
    {
        using var realm = new Realm(4);
        Entity home = MarryFirstTwo(realm).Home;
        LandPlaceSystem.SwapResidents(World, home, realm.People[2]);
        LandPlaceSystem.AddLodger(home, realm.People[3]);
        CoupleSystem.IncreaseFriendlyValue(Marry(realm.People[2], realm.People[3]), 5000);
        Realm.Touch(resource.ButtonIds.GiveBirth, home.land.furnitures[0]);
        Assert.Equal(1, World.GetSystem<FamilySystem>().SearchFamilyOfResident(realm.People[2])!.BirthCount);
    }

    /// <summary>Each waited for the other, until raiders came.</summary>
    [Fact]
    public void Husband_and_wife_who_each_have_a_house_talk_and_go_on()
    {
        using var realm = new Realm(3);
        MarryFirstTwo(realm);
        LandPlaceSystem.SwapResidents(World, BuildHouse(realm, realm.People[2]), realm.People[1]);
        Entity[] couple = [realm.People[0], realm.People[1]];
        foreach (Entity e in couple)
        {
            Assert.True(LandSystem.IsHouseowner(e));
            (e.cell.xi, e.cell.yi, e.ai.priorityState, e.ai.nextState) = (realm.Town.town.townhall.cell.xi + 6, realm.Town.town.townhall.cell.yi + 6, 0, 0);
            AISystem.ChangeState(e, HumanComponent.STATE_WANDER, 0);
        }
        Couple both = World.GetSystem<FamilySystem>().SearchFamilyOfResident(couple[0])!.Couple!;
        int closeness = both.FriendlyValue;
        Assert.True(AISystem.DecideTalking(couple[0]));
        Assert.True(realm.Live(() => !Array.Exists(couple, e => e.ai.state == HumanComponent.STATE_TALKING), 1000));
        // One of them is the host, and only the host makes them friendlier.
        Assert.Equal(closeness + 1, both.FriendlyValue);
    }

    [Fact]
    public void A_married_couple_gets_closer_and_has_two_children_one_after_the_other()
    {
        using var realm = new Realm(4);
        int[] saved = Realm.State.save.ints!;
        (int weddings, int births) = (saved[AppData.SAVEI_MARRIAGES_TOTAL_NUM], saved[AppData.SAVEI_BIRTHS_TOTAL_NUM]);
        JobData[] jobs = [.. Data.jobData.Where(job => job is { type: JobData.TYPE_RESIDENT, jobRank: 3 } && FamilySystem.SearchJob(job.group, 4) != null)];
        for (int i = 0; i < 2; i++) realm.People[i].human.jobId = jobs[i].id;
        (Entity home, Couple couple) = MarryFirstTwo(realm);
        // Who is married can't marry again.
        Assert.False(MarriageSystem.CanMarry(couple));
        // The bed of a married couple bears a heart.
        Vector2D<int> house = Coordinate.CellLocationToIsometric(home.land.xi, home.land.yi, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(house.x, house.y);
        Realm.State.ClearZSortObjects();
        World.GetSystem<FamilySystem>().InsertMarriedSymbol(realm.People[0]);
        Assert.Contains(Realm.State.zsortObjects_[AppData.ZSOP_TYPE_DYNAMIC].Take(Realm.State.zsortObjectSizes_[AppData.ZSOP_TYPE_DYNAMIC]),
            drawn => drawn[AppData.ZSOP_SEB] == ResGame.MarriedHeart);
        // Who is married courts nobody else.
        LandPlaceSystem.AddLodger(home, realm.People[2]);
        LandPlaceSystem.AddLodger(home, realm.People[3]);
        Assert.Empty(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(realm.People[0]));
        foreach (Entity e in realm.People)
        {
            (e.cell.xi, e.cell.yi, e.ai.priorityState, e.ai.nextState) = (realm.Town.town.townhall.cell.xi + 6, realm.Town.town.townhall.cell.yi + 6, 0, 0);
            AISystem.ChangeState(e, HumanComponent.STATE_WANDER, 0);
        }
        // Husband and wife talk when they meet.
        Assert.True(AISystem.DecideTalking(realm.People[0]) && realm.People[1].ai.state == HumanComponent.STATE_TALKING);
        MapChipData kind = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_BABY_BED)!;
        Vector2D<int> place = CellUtil.GetRange(home.land.xi + 1, home.land.yi + 1, home.land.width - 2, home.land.height - 2, Direction.DOWN)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, kind));
        // A cradle finds room in a couple's house.
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, kind, [place], skipConstruction: true));

        FamilySystem families = World.GetSystem<FamilySystem>();
        Family family = families.SearchFamilyOfResident(realm.People[0])!;
        CoupleSystem.IncreaseFriendlyValue(couple, 5000);
        // Before the first child a couple gets only as close as they must be for it.
        Assert.Equal(FamilySystem.REQUIRED_FRIENDLY_VALUE_FOR_FIRST_BIRTH, couple.FriendlyValue);
        // For a couple that is close enough, a heart over the cradle offers a child.
        Entity cradle = MapSystem.GetMapChip(World, place, building: true)!;
        Entity nursery = realm.Build(MapChipData.CATEGORY_DAY_CARE_CENTER);
        int empty = cradle.seb.frame;
        Assert.True(towns.TownTests.HasSign(realm, cradle, resource.ButtonIds.GiveBirth));
        Realm.Touch(resource.ButtonIds.GiveBirth, cradle);
        Realm.State.PopAllSubForms();
        Child child = family.Children![0]!;
        // The realm counts its weddings.
        Assert.Equal(weddings + 1, saved[AppData.SAVEI_MARRIAGES_TOTAL_NUM]);
        // The realm counts its births.
        Assert.Equal(births + 1, saved[AppData.SAVEI_BIRTHS_TOTAL_NUM]);
        // A child whose parents both have good jobs is born for an even better one.
        Assert.Equal(4, child.JobRank);
        // The better the job for which a child is born, the longer it takes to grow up: here 40 hours.
        Assert.Equal(40, (int)Math.Round(child.RemainingGrowthTimeMillis / 3_600_000f));
        // A newborn lies in the cradle at home.
        Assert.NotEqual(empty, cradle.seb.frame);
        // A cradle with a child in it can't be taken down.
        Assert.False(CanTakeCradle());

        Realm.State.AddCoin(5000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin();
        realm.Open(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
        for (int i = 0; i < 6 && child.State == Child.STATE_GROWING; i++)
        {
            if (Realm.Top is MessageDialog question) question.select_ = SubForm.Yes;
            realm.Press(Canvas.KEY_SELECT);
        }
        // Glints make a child grow up at once.
        Assert.Equal(Child.STATE_GROWN, child.State);
        // To let a child grow up at once costs more than a thousand glints when 40 hours are left.
        Assert.InRange(glints - Realm.State.GetCoin(), 1000, 1200);
        Realm.State.PopAllSubForms();
        Canvas.GetInstance().SetCurrentInputDevice(Canvas.InputDevices.Mouse);
        // Over the nursery a heart tells that a child has grown up.
        Assert.True(towns.TownTests.HasSign(realm, nursery, resource.ButtonIds.Grown, frames: 100));
        families.GrowToAdult(child, Child.JOB_GROUP_TYPE_MOTHER);
        // Who has grown up leaves the cradle free.
        Assert.True(CanTakeCradle());
        // Who has grown up is still the couple's child.
        Assert.True(FamilySystem.IsChild(child.Entity));
        // A baby is seen in its cradle until it has grown up.
        Assert.Equal(empty, cradle.seb.frame);
        // The child has taken up its mother's trade, and begins with the abilities inherited from her.
        Assert.Equal(realm.People[1].human.job.group, child.Entity!.human.job.group);
        Assert.All(child.InitParamLevels[Child.JOB_GROUP_TYPE_MOTHER], gift => Assert.Equal(gift[1], child.Entity.parameter[gift[0]].level));
        ValuableData curio = Data.valuableData.First(row => row is { bonusType: ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_ATTACK_UP });
        int strength = Param.GetValue(child.Entity, Param.Attack);
        curio.AddStock(1);
        // Curios also do those good who wait for a town.
        Assert.Equal(strength + curio.GetBonusValue(), Param.GetValue(child.Entity, Param.Attack));

        // For a second child a couple must get closer still.
        Assert.False(FamilySystem.CanGiveBirth(family));
        CoupleSystem.IncreaseFriendlyValue(couple, 5000);
        // A couple with a child gets no closer than 300 percent.
        Assert.Equal(300, couple.FriendlyRate);
        // At 300 percent a couple whose first child has grown up can have a second one.
        Assert.True(FamilySystem.CanGiveBirth(family));
        families.GiveBirth(family);
        family.Children[1]!.AgeGroup = Child.AGE_GROUP_ADULT;
        // A couple with two children has no third one.
        Assert.False(FamilySystem.CanGiveBirth(family));

        bool CanTakeCradle() => DestructSystem.CheckDestruct(World, place.x, place.y, kind);
    }

    [Fact]
    public void Husband_and_wife_find_each_other_again_in_another_town()
    {
        using var realm = new Realm(3);
        (_, Couple couple) = MarryFirstTwo(realm);
        Family family = World.GetSystem<FamilySystem>().SearchFamilyOfResident(realm.People[0])!;
        var child = realm.People[2].ai.bi;
        (child[BKI.FAMILY_ID], child[BKI.FAMILY_GENERATION]) = (family.Id, 2);
        Entity[] waiting = [.. realm.People.Select(e => AISystem.TakeOut(e, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated))];
        Entity father = Settle(waiting[0]), grown = Settle(waiting[2]), mother = Settle(waiting[1]);
        // A child who comes between them marries neither.
        Assert.False(MarriageSystem.IsMarried(grown));
        Assert.Equal((mother, father), (couple.Resident1, couple.Resident2));
        father = Settle(AISystem.TakeOut(father, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        // They also do when only one of them has moved.
        Assert.Equal((father, mother), (couple.Resident1, couple.Resident2));

        Entity Settle(Entity person) => World.GetSystem<RelocationSystem>().MoveToTown(person, realm.Town);
    }

    [Fact]
    public void Both_beds_of_a_couple_bear_a_heart()
    {
        using var realm = new Realm(4);
        (Entity house, Couple couple) = MarryFirstTwo(realm);
        LandComponent home = house.land;
        CoupleSystem.IncreaseFriendlyValue(couple, 5000);
        // When husband and wife are as close as can be, the page of dates says that their house needs a Cradle next.
        Assert.Contains(menus.ListTests.Show(realm, SubForm.CreateDateSpot()), text => text.Contains("Cradle"));
        World.GetSystem<CoupleSystem>().AddCouple(World.GetSystem<CoupleSystem>().CreateCouple(realm.People[2], realm.People[3]));
        // It also does while others can get closer.
        Assert.Contains(menus.ListTests.Show(realm, SubForm.CreateDateSpot()), text => text.Contains("Cradle"));
        Realm.State.PopAllSubForms();

        MapChipData kind = Data.mapChipData.First(row => row?.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) == true);
        Vector2D<int> place = CellUtil.GetRange(home.xi + 1, home.yi + 1, home.width - 2, home.height - 2, Direction.DOWN)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, kind));
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, kind, [place], skipConstruction: true));
        MapSystem.GetMapChip(World, place, building: true)!.facility.AssignStaff(realm.People[1]);
        Vector2D<int> corner = Coordinate.CellLocationToIsometric(home.xi, home.yi, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(corner.x, corner.y);
        Realm.State.ClearZSortObjects();
        World.GetSystem<FamilySystem>().Update(0);
        // Husband and wife each have a bed with a heart over it, also when one of them sleeps in a guest bed.
        Assert.Equal(2, Realm.State.zsortObjects_[AppData.ZSOP_TYPE_DYNAMIC].Take(Realm.State.zsortObjectSizes_[AppData.ZSOP_TYPE_DYNAMIC])
            .Count(drawn => drawn[AppData.ZSOP_SEB] == ResGame.MarriedHeart));
    }

    [Fact]
    public void A_farewell_tells_once_what_it_means_for_the_other_one()
    {
        using var realm = new Realm(2);
        MarryFirstTwo(realm);
        realm.People[1].human.name = "Somebody";
        realm.Open(new ResidentMenu(realm.People[0])).select_ = ResidentMenu.RESIDENT_MENU_DISMISS;
        realm.Press(Canvas.KEY_SELECT);
        Assert.Single(System.Text.RegularExpressions.Regex.Matches(Realm.Top!.text_!, "Somebody"));
    }

    /// <summary>Where the tool begins when the player looks at a house.</summary>
    private static LandComponent? FindOffer(MapChipData chip, LandComponent seen)
    {
        Vector2D<int> point = Coordinate.CellLocationToIsometric(seen.xi + 2, seen.yi + 2, World.map.stepX, World.map.stepZ);
        Realm.State.frmGame.SetCursor(point.x, point.y);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        tool.SetMapChipData(chip);
        Realm.State.frmGame.ChangeState(GameForm.STATE_BUILD);
        Vector2D<int> place = tool.GetRange()[0];
        // The building tool first proposes a free place.
        Assert.True(tool.CheckPlace(tool.GetRange()));
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        return LandSystem.GetLandHits(World, place.x, place.y)?.land;
    }

    /// <summary>The first plot has the number 0, so what a sign means must be told by the rest of its value.</summary>
    [Fact]
    public void The_count_of_raiders_is_no_sign_of_a_plot()
    {
        using var realm = new Realm(0);
        Assert.Equal(0, StakeOut(realm).land.id);
        Realm.Touch(EnemyBaseSystem.RaidButton);
        // Whoever touches the count of raiders isn't given a door to place.
        Assert.NotEqual(GameForm.STATE_BUILD, Realm.State.frmGame.state_);
    }

    /// <summary>A town may have become smaller.</summary>
    [Fact]
    public void Nobody_moves_onto_a_plot_outside_the_towns()
    {
        using var realm = new Realm(0);
        World.CreateEntity(EntityType.Base, isDraft: false).AddLand(7, 0, 0, 0, 0, 5, 5, Land.FLAG_GIVE, residents: [null!], furnitures: []);
        SubForm? before = Realm.Top;
        Realm.Touch(GameView.VALUE_LAND_GIVE | 7);
        // Nobody can be chosen for a plot outside the towns.
        Assert.Same(before, Realm.Top);
        // The player is told why nobody can be chosen for a plot outside the towns.
        Assert.True(game.ui.Toast.IsShown);
    }

    [Fact]
    public void A_plot_that_nobody_has_is_cleared_after_a_question_and_comes_back_into_stock()
    {
        using var realm = new Realm(0);
        Entity plot = StakeOut(realm);
        // A board over an empty plot offers to give it to somebody.
        Assert.True(towns.TownTests.HasSign(realm, MapSystem.GetMapChip(World, plot.land.xi, plot.land.yi, building: true)!,
            GameView.VALUE_LAND_GIVE | plot.land.id));
        // A board over an empty plot offers to clear it.
        Assert.True(towns.TownTests.HasSign(realm, MapSystem.GetMapChip(World, plot.land.xi, plot.land.yi, building: true)!,
            GameView.VALUE_UNASSIGNED_LAND_DESTRUCT | plot.land.id));
        int stock = CountPlots();
        Answer(0);
        // Whoever says no keeps the plot.
        Assert.Equal((false, stock), (plot.isDestroyed, CountPlots()));
        Answer(SubForm.Yes);
        // Whoever says yes has the plot back in stock.
        Assert.Equal((true, stock + 1), (plot.isDestroyed, CountPlots()));

        void Answer(int answer)
        {
            Realm.Touch(GameView.VALUE_UNASSIGNED_LAND_DESTRUCT | plot.land.id);
            realm.Run.Step(5);
            Assert.IsType<MessageDialog>(Realm.Top).select_ = answer;
            realm.Press(Canvas.KEY_SELECT);
        }

        static int CountPlots() => Data.mapChipData.Sum(row => row?.category == MapChipData.CATEGORY_LAND ? row.stock : 0);
    }

    [Fact]
    public void Whatever_kind_of_home_comes_first_the_guide_goes_on()
    {
        using var realm = new Realm(2);
        TutorialData step = Data.tutorialData.First(row => row.endTermScript!.Any(line => line[0] == (int)ext.util.Script.Type.HouseBuildNum));
        // The guide waits for the first house, of whatever kind.
        Assert.False(Realm.State.CheckTerm(step.endTermScript, allowNoTerm: false));
        Entity land = BuildHouse(realm, realm.People[0]);
        Assert.All(Data.houseData.Where(row => row is { jobGroup: -1, type: 0, category: 0 }), home =>
        {
            LandSystem.SetHouseId(land, home.id);
            Assert.True(Realm.State.CheckTerm(step.endTermScript, allowNoTerm: false), home.name);
        });
        HouseData cabin = Data.houseData.First(row => row is { name: "Log Cabin" }), cottage = Data.houseData.First(row => row is { name: "Cottage" });
        LandSystem.SetHouseId(land, cabin.id);
        LandSystem lands = World.GetSystem<LandSystem>();
        // A Log Cabin counts among the Log Cabins only, not among the Cottages.
        Assert.Equal((1, 0), (lands.CountHouseOf(cabin), lands.CountHouseOf(cottage)));
    }

    [Fact]
    public void People_build_the_house_on_a_plot_that_has_an_owner()
    {
        using var realm = new Realm(4);
        Entity land = StakeOut(realm), owner = realm.People[0];
        // A new plot waits for an owner.
        Assert.True(land.land.Check(Land.FLAG_GIVE));
        HouseData house = Data.houseData.First(row => row is { jobGroup: -1, bedId: not -1 });
        LandSystem.SetHouseId(land, house.id);
        LandPlaceSystem.AttachOwner(World, land, owner);
        Assert.False(land.land.Check(Land.FLAG_GIVE), "The plot is still to be given away.");
        LandPlaceSystem.StartLandConstruction(World, land, house);
        Assert.True(World.GetSystem<ConstructionSystem>().GetConstructionCount() == 1, "A house is one site.");
        // People come by themselves and build what the player has placed, such as this house.
        Assert.True(realm.Live(() => land.land.Check(Land.FLAG_PLACE_ENTRANCE), 3000),
            string.Join(' ', realm.People.Select(e => $"{e.ai.state}/{e.ai.phase}")));
        // Nothing of the building site remains once the house stands.
        Assert.Null(Lands.SearchMapChip(land, MapChipData.TYPE_CONSTRUCTION, MapChipData.CATEGORY_CONSTRUCTION));
        // Around a house there's a fence.
        Entity corner = MapSystem.GetMapChip(World, land.land.xi, land.land.yi, building: true)!;
        Assert.Equal(MapChipData.TYPE_LAND_BOUNDARY, corner.mapChip.data.type);
        Assert.Contains(corner.cell.children, piece => piece is { hasSeb: true, seb.res: AppData.RSRES_WALL });

        // The sign over a finished house gives the player its door.
        Assert.True(towns.TownTests.HasSign(realm, MapSystem.GetMapChip(World, land.land.xi, land.land.yi, building: true)!,
            GameView.VALUE_LAND_PLACE_ENTRANCE | land.land.id), "No board offers the door.");
        Realm.Touch(GameView.VALUE_LAND_PLACE_ENTRANCE | land.land.id);
        ChipPlaceSystem tool = World.GetSystem<ChipPlaceSystem>();
        Assert.Equal((GameForm.STATE_BUILD, land), (Realm.State.frmGame.state_, tool.specifiedLand));
        realm.Run.Step(GameRun.Look);
        Assert.True(realm.Read().Exists(text => text.Contains("piece of fence")), "Nobody says where a door can be.");
        Assert.True(realm.CountMarks(CellMark.Possible) > 3, "The pieces of fence that can be a door aren't marked.");
        const string warning = "No way through";
        // A door that people can reach needs no warning.
        Assert.DoesNotContain(warning, realm.Read());
        Vector2D<int> piece = tool.GetRange()[0];
        MapChipData lamp = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TORCH)!;
        foreach (Vector2D<int> beside in Direction.OFFSETS.Take(4).Select(step => new Vector2D<int>(piece.x + step.x, piece.y + step.y)))
            if (Lands.SearchLand(beside.x, beside.y) == null)
                ChipPlaceSystem.PlaceChip(World, beside.x, beside.y, 0, lamp, [beside], force: true, skipConstruction: true);
        Assert.True(realm.Read().Contains(warning), "Nobody warns of a door that can't be reached.");
        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);

        // The finished entrance brings the furniture.
        MapChipData entrance = MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!;
        (int x, int y) = (land.land.xi + 1, land.land.yi + land.land.height - 1);
        ChipPlaceSystem.PlaceChip(World, x, y, Direction.DOWN, entrance, [new Vector2D<int>(x, y)], force: true, skipConstruction: true);
        Assert.True(land.land.isHouseSetupFinished);
        // The bed that comes with a house belongs to its owner.
        Assert.Contains(land.land.furnitures, e => e.mapChip.data.category == MapChipData.CATEGORY_BED && e.facility.IsAssigned(owner));
        int things = land.land.furnitures.Count;
        // A house can have a second entrance, which brings no more furniture.
        Assert.True(ChipPlaceSystem.PlaceChip(World, x + 2, y, Direction.DOWN, entrance, [new(x + 2, y)], force: true, skipConstruction: true));
        Assert.Equal(things, land.land.furnitures.Count);
        Entity chip = MapSystem.GetMapChip(World, x, y, building: false)!;
        Entity door = chip.cell.children.First(child => child.hasSeb && child.seb.res == 21 && !child.hasMapChip);
        // Whoever built the entrance may still stand in it.
        Stand(owner, x, y + 3);
        // The door of a house opens for whoever comes, and is closed while nobody is there.
        Assert.Equal(0, door.seb.layer);
        foreach (int step in (int[])[-1, 0])
        {
            Stand(owner, x, y + step);
            Assert.True(door.seb.layer == 1, "The door stays closed.");
        }
        Stand(owner, x, y + 1);
        Assert.True(door.seb.layer == 0, "The door stays open.");

        static void Stand(Entity e, int xi, int yi)
        {
            (e.position.x, e.position.z) = (xi * World.map.stepX, yi * World.map.stepZ);
            World.GetSystem<CellSystem>().Update(0);
        }
    }

    [Fact]
    public void Who_has_a_house_goes_home_to_bed_at_night()
    {
        using var realm = new Realm(1);
        Entity owner = realm.People[0], house = BuildHouse(realm, owner);
        Entity bed = house.land.furnitures.First(e => e.mapChip.data.category == MapChipData.CATEGORY_BED);
        (owner.position.x, owner.position.z) = ((house.land.xi - 2) * World.map.stepX, house.land.yi * World.map.stepZ);
        // At night people go to bed.
        Await(realm, 21, () => owner.ai is { state: HumanComponent.STATE_SLEEP, phase: > 0 }, 3000);
        // Who has a bed sleeps in it, and not in a tent.
        Assert.Equal((bed.cell.xi, bed.cell.yi, false), (owner.cell.xi, owner.cell.yi, owner.human.Check(HumanComponent.FLAG_TENT)));
    }

    [Fact]
    public void Who_is_at_home_already_goes_straight_to_bed()
    {
        using var realm = new Realm(1);
        Entity owner = realm.People[0];
        LandComponent house = BuildHouse(realm, owner).land;
        Vector2D<int> door = new(house.xi + 1, house.yi + house.height - 1);
        ChipPlaceSystem.PlaceChip(World, door.x, door.y, Direction.DOWN, MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)!, [door], force: true,
            skipConstruction: true);
        // Who is outside runs to the door, and who is in the house already goes straight to bed.
        Assert.Equal([true, false], new[] { house.xi - 3, house.xi + 2 }.Select(xi =>
        {
            residents.Life.Stand(owner, xi, house.yi + 2);
            owner.ai.RemoveAllCommands();
            AISystem.ChangeState(owner, HumanComponent.STATE_GO_HOME, 0);
            World.GetSystem<AISystem>().UpdateGoHome(owner);
            return owner.human.Check(HumanComponent.FLAG_DASH);
        }));
    }

    [Fact]
    public void A_bed_that_the_player_places_is_the_owners()
    {
        using var realm = new Realm(1);
        Entity owner = realm.People[0], house = BuildHouse(realm, owner), bed = AISystem.SearchBed(owner, house.land)!;
        (MapChipData kind, Vector2D<int> place) = (bed.mapChip.data, new(bed.cell.xi, bed.cell.yi));
        DestructSystem.DestructChip(World, place.x, place.y, [place]);
        Assert.Null(AISystem.SearchBed(owner, house.land));
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, Direction.DOWN, kind, [place], skipConstruction: true));
        // Who gets a new bed sleeps in it.
        Assert.NotNull(AISystem.SearchBed(owner, house.land));
    }

    [Fact]
    public void A_bed_can_be_moved_and_whoever_goes_to_it_finds_it()
    {
        using var realm = new Realm(2);
        Entity owner = realm.People[0], house = BuildHouse(realm, owner), next = BuildHouse(realm, realm.People[1]);
        Entity bed = house.land.furnitures.First(e => e.mapChip.data.category == MapChipData.CATEGORY_BED);
        if (!bed.facility.IsAssigned(owner)) bed.facility.AssignStaff(owner);
        Vector2D<int>[] floor = FindFloor(house.land);
        // Nobody takes a bed that isn't theirs.
        Assert.Null(AISystem.SearchBed(World.GetSystem<TownSystem>().townsCache[0], house.land));
        (Vector2D<int> old, Vector2D<int> door, Vector2D<int> place) = (new(bed.cell.xi, bed.cell.yi), floor[0], floor[^1]);
        SetHour(22);
        owner.Show();
        (owner.position.x, owner.position.z) = (door.x * World.map.stepX, door.y * World.map.stepZ);
        realm.Live(1);
        AISystem.ChangeState(owner, HumanComponent.STATE_GO_HOME, 0);
        realm.Live(2);
        // At night people go home.
        Assert.Equal(HumanComponent.STATE_GO_HOME, owner.ai.state);

        // A touch on the wall behind a bed doesn't mean the bed, though its head lies over it.
        Vector2D<int> foot = Coordinate.CellLocationToIsometric(old.x, old.y, World.map.stepX, World.map.stepZ);
        Assert.NotSame(bed, MapSystem.FindTouched(World, foot.x + 12, foot.y - 14));
        // Whoever wants to move a bed can take hold of its head, too.
        Assert.Same(bed, MapSystem.FindTouched(World, foot.x + 12, foot.y - 14, ReplaceSystem.CanReplace));

        Realm.State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        Touch(old);
        Touch(new(house.land.xi - 2, house.land.yi));
        // A bed can't leave the house.
        Assert.Equal((old.x, old.y), (bed.cell.xi, bed.cell.yi));
        Touch(FindFloor(next.land)[^1]);
        // Furniture that's moved stays in its house: it can't go into another one.
        Assert.Equal((old.x, old.y), (bed.cell.xi, bed.cell.yi));
        Touch(place);
        // In its house a bed goes where the player wants it, and its owner keeps it.
        Assert.Equal((place.x, place.y), (bed.cell.xi, bed.cell.yi));
        Assert.Same(bed, MapSystem.GetMapChip(World, place, building: true));
        Assert.True(bed.facility.IsAssigned(owner));
        // Where a bed stood there's floor again.
        Assert.Equal(MapChipData.TYPE_FLOOR, MapSystem.GetMapChip(World, old, building: true)!.mapChip.data.type);

        Realm.State.frmGame.ChangeState(GameForm.STATE_MAIN);
        // The owner of a bed sleeps where it stands now.
        Assert.True(realm.Live(() => owner.ai is { state: HumanComponent.STATE_SLEEP, phase: > 0 }));
        Assert.Equal((place.x, place.y, false), (owner.cell.xi, owner.cell.yi, owner.human.Check(HumanComponent.FLAG_TENT)));

        static Vector2D<int>[] FindFloor(LandComponent land) =>
        [
            .. CellUtil.GetRange(land.xi + 1, land.yi + 1, land.width - 2, land.height - 2, 2).Where(cell =>
                MapSystem.GetMapChip(World, cell, building: true)!.mapChip.data.type == MapChipData.TYPE_FLOOR),
        ];

        void Touch(Vector2D<int> cell)
        {
            DecorationTests.Aim(realm, cell.x, cell.y);
            realm.Press(Canvas.KEY_SELECT);
        }
    }

    /// <summary>Somebody sleeps in the hall, and there's no plot left.</summary>
    [Fact]
    public void The_guide_proposes_a_guest_bed_only_where_one_fits()
    {
        using var realm = new Realm(2);
        TutorialSystem guide = World.GetSystem<TutorialSystem>();
        Realm.EndGuide();
        Entity house = BuildHouse(realm, realm.People[0]);
        realm.FillTown(realm.People[1].human.jobId);
        foreach (MapChipData plot in Data.mapChipData.Where(chip => chip.category == MapChipData.CATEGORY_LAND))
            plot.facilityData.SubStock(plot.facilityData.stock);
        MapChipData bed = Data.mapChipData.First(chip => chip.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE));
        bed.Find(isNew: false);
        bed.facilityData.AddStock(1);

        Assert.Contains("in a larger house", guide.FindAdvice()?.Text);
        house.land.size = LandComponent.SIZE_S;
        // A small house has no room for a guest bed.
        Assert.DoesNotContain("in a larger house", guide.FindAdvice()?.Text ?? "");
    }

    [Fact]
    public void Two_owners_change_houses_and_a_lodger_leaves_his_bed_for_his_own()
    {
        using var realm = new Realm(3);
        (Entity first, Entity second, Entity lodger) = (realm.People[0], realm.People[1], realm.People[2]);
        Entity here = BuildHouse(realm, first), there = BuildHouse(realm, second);
        LandPlaceSystem.AddLodger(here, lodger);
        Entity bed = here.land.furnitures.First(e => e.hasFacility && e.facility.HasEmptyStaffSlot());
        bed.facility.AssignStaff(lodger);

        LandPlaceSystem.SwapResidents(World, here, second);
        // Who moves into somebody else's house leaves them their own.
        Assert.Equal((second, first), (here.land.owner, there.land.owner));
        Assert.Equal((there, here), (first.resident.land, second.resident.land));
        // Who moves into somebody else's house gets the bed there.
        Assert.True(HasBed(first) && HasBed(second));
        // Lodgers stay lodgers when the owner changes.
        Assert.True(LandSystem.IsLodger(lodger));
        // Lodgers keep their beds when the owner changes.
        Assert.True(bed.facility.IsAssigned(lodger));

        LandPlaceSystem.SwapResidents(World, there, lodger);
        // A lodger who takes over a house lives there, and no longer in the old one, where the bed is free.
        Assert.Same(lodger, there.land.owner);
        Assert.False(here.land.IsLiving(lodger));
        Assert.False(bed.facility.IsAssigned(lodger));
        // An owner whose house is taken over by a lodger has no house any more.
        Assert.Null(first.resident.land);
        Assert.True(HasBed(lodger), "Who takes over a house has no bed there.");
        // When a lodger moves into a house of his own, the house where he lodged keeps its owner.
        Assert.Same(second, here.land.owner);

        LandPlaceSystem.DetachOwner(there);
        LandPlaceSystem.SwapResidents(World, there, second);
        // Who moves into an empty house leaves the old one to others.
        Assert.Equal((second, null), (there.land.owner, here.land.owner));

        Entity taken = AISystem.SearchBed(second, there.land)!;
        taken.facility.FlagOff(FacilityComponent.FLAG_FIXTURE);
        taken.facility.UnassignAllStaffs();
        taken.facility.AssignStaff(first);
        World.GetSystem<PatchSystem>().Init(World);
        // In an older save the former owner may have kept the bed: whoever owns the house gets it.
        Assert.True(HasBed(second));

        static bool HasBed(Entity owner) => AISystem.SearchBed(owner, owner.resident.land!.land) != null;
    }

    [Fact]
    public void Before_a_lodger_leaves_the_question_names_whom_they_are_close_to()
    {
        using var realm = new Realm(3);
        (Entity host, Entity lodger, Entity owner) = (realm.People[0], realm.People[1], realm.People[2]);
        Entity house = BuildHouse(realm, owner);
        LandPlaceSystem.AddLodger(BuildHouse(realm, host), lodger);
        Assert.Single(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(lodger)).FriendlyValue = 500;
        string parting = $"{host.human.name} and {lodger.human.name} drift apart";
        realm.Open(new ResidentMenu(lodger));
        realm.Choose(ResidentMenu.RESIDENT_MENU_DISMISS);
        Assert.Contains(parting, Realm.Top?.text_);
        Assert.Contains("for ever", Realm.Top?.text_);
        Realm.State.PopAllSubForms();

        var list = (ResidentList)realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_RESIDENTS_SWAP, house));
        list.select_ = list.residents_.IndexOf(lodger);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Contains(parting, Realm.Top?.text_);
        // A lodger who gets somebody's house has it for themselves.
        Assert.Contains(owner.human.name + " loses their home", Realm.Top?.text_);
        realm.Agree();
        Assert.Equal((lodger, null), (house.land.owner, owner.resident.land));
    }

    [Fact]
    public void Who_gets_their_house_back_is_still_close_to_its_lodger()
    {
        using var realm = new Realm(3);
        (Entity host, Entity lodger) = (realm.People[0], realm.People[1]);
        Entity house = BuildHouse(realm, host);
        LandPlaceSystem.AddLodger(house, lodger);
        Couple couple = Assert.Single(World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(lodger));
        couple.FriendlyValue = 500;
        LandPlaceSystem.SwapResidents(World, house, realm.People[2]);
        var list = (ResidentList)realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_RESIDENTS_SWAP, house));
        list.select_ = list.residents_.IndexOf(host);
        realm.Press(Canvas.KEY_SELECT);
        Assert.DoesNotContain("drift apart", Realm.Top?.text_);
        realm.Agree();
        Assert.Contains(couple, World.GetSystem<CoupleSystem>().EnumerateCouplesOfResident(host));
    }

    [Fact]
    public void The_bed_of_a_lodger_who_dies_is_free()
    {
        using var realm = new Realm(2);
        Entity house = BuildHouse(realm, realm.People[0]), lodger = realm.People[1];
        LandPlaceSystem.AddLodger(house, lodger);
        Entity bed = house.land.furnitures.First(e => e.hasFacility && e.facility.HasEmptyStaffSlot());
        bed.facility.AssignStaff(lodger);
        World.Send(EventType.HumanDied, new HumanDiedEventArgs(lodger, default));
        // The bed of a lodger who has died is free.
        Assert.False(bed.facility.IsAssigned(lodger));
        // A lodger who has died takes up no room in the house.
        Assert.False(house.land.IsLiving(lodger));
        // When the lodger has died, the owner keeps the house.
        Assert.Same(realm.People[0], house.land.owner);
    }

    [Fact]
    public void Who_loses_the_guest_bed_moves_out()
    {
        using var realm = new Realm(2);
        Entity house = BuildHouse(realm, realm.People[0]), lodger = realm.People[1];
        MapChipData kind = Data.mapChipData.First(row => row?.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE) == true);
        Vector2D<int> place = CellUtil.GetRange(house.land.xi + 1, house.land.yi + 1, house.land.width - 2, house.land.height - 2, Direction.DOWN)
            .First(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, kind));
        Assert.True(ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, kind, [place], skipConstruction: true));
        MapSystem.GetMapChip(World, place, building: true)!.facility.AssignStaff(lodger);
        LandPlaceSystem.AddLodger(house, lodger);
        DestructSystem.DestructChip(World, place.x, place.y, [place]);
        // When a Guest Bed is taken down, its lodger lives there no more.
        Assert.Equal((null, false), (lodger.resident.land, house.land.IsLiving(lodger)));
        // When the lodger moves out, the owner stays.
        Assert.Same(realm.People[0], house.land.owner);
    }

    [Theory]
    [InlineData(HumanDiedEventArgs.DiedReason.EndOfLife)]
    [InlineData(HumanDiedEventArgs.DiedReason.Relocated)]
    public void Who_dies_or_moves_away_leaves_an_empty_plot_of_the_same_size(HumanDiedEventArgs.DiedReason reason)
    {
        using var realm = new Realm(1);
        Entity land = BuildHouse(realm, realm.People[0]);
        (int xi, int yi, int size, int id) = (land.land.xi, land.land.yi, land.land.size, land.land.id);
        MapChipData plot = LandSystem.FindLandChip(land.land)!;
        int plots = plot.stock;
        World.Send(EventType.HumanDied, new HumanDiedEventArgs(realm.People[0], reason));
        Assert.True(land.isDestroyed);
        Entity? empty = Lands.SearchLand(xi, yi);
        Assert.True(empty != null, "Where a house stood whose owner is gone, there's no plot any more.");
        Assert.Equal((size, true, null), (empty.land.size, empty.land.Check(Land.FLAG_GIVE), empty.land.owner));
        // The empty plot is a new one, and not the old one without its owner.
        Assert.NotEqual(id, empty.land.id);
        // The plot stays where it is, and doesn't come back into stock.
        Assert.Equal(plots, plot.stock);
        // Who is gone has no home here.
        Assert.Null(realm.People[0].resident.land);
    }
}
