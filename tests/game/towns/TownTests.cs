namespace tests.towns;

/// <summary>Towns and what they own, in a running realm.</summary>
public class TownTests
{
    private static AppData State => Realm.State;

    [Fact]
    public void Storehouses_take_what_the_town_hall_has_no_room_for()
    {
        using var realm = new Realm(0);
        Entity town = realm.Town;
        int before = State.GetMaxPoint(Param.Wood, town);
        Entity store = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip =>
            Data.warehouseData[chip.facilityData!.dataId].materialType == Param.Wood, MapChipData.TYPE_WAREHOUSE);
        int room = Param.GetMaxValue(store, Param.Wood);
        Assert.True(room > 0);
        // A store adds its own room to the town's.
        Assert.Equal(before + room, State.GetMaxPoint(Param.Wood, town));
        Param.SetValue(store, Param.Wood, 1, force: true);
        realm.Open(SubForm.CreateFacilityInfo(store));
        Assert.True(realm.Read().Exists(text => Realm.Has(text, $"1/{room}")), "The store's page doesn't say how much is in it.");
        State.PopAllSubForms();
        Param.SetValue(store, Param.Wood, 0, force: true);
        // The player is told how much room a new store brings.
        Assert.Equal(SubForm.LT("<0>完成!!<br>収納上限が<1>UP!", [store.mapChip.data.name, room]).Replace("<br>", " "),
            new BuildComplete(store.mapChip.data.id).Line);
        Param.SetValue(town, Param.Wood, 0, force: true);
        // What finds no room in a town is left over.
        Assert.Equal(7, State.AddPoint(Param.Wood, before + room + 7, town));
        // What a town is given fills its hall and its stores.
        Assert.Equal(before + room, State.GetPoint(Param.Wood, town));
        // A full store is seen by its pile.
        Assert.Equal(5, CountLogs());
        // Nobody fetches more than is there.
        Assert.Equal(room, WarehouseSystem.PickupMaterialFromWarehouse(Realm.World, store, Param.Wood, room + 1)!.stock.num);
        // What was fetched is missing in the store.
        Assert.Equal(0, Param.GetValue(store, Param.Wood));
        // The pile in a store shrinks when something is fetched.
        Assert.Equal(1, CountLogs());
        // The towns can be filled up with a material only while one of them has room for more.
        Assert.True(State.FillPointOfAllTowns([Param.Food]));
        Assert.False(State.FillPointOfAllTowns([Param.Food]));

        // Hall and stores pay together, and who finds no room keeps the rest.
        State.AddPoint(Param.Wood, room, town);
        Assert.True(State.PayCost(before + room - 1, AppData.CURRENCY_POINT, Param.Wood));
        Assert.Equal(1, State.GetPoint(Param.Wood, town));
        Param.SetValue(store, Param.Wood, room - 2, force: true);
        Entity load = Realm.World.CreateMaterial(0, 0, 0, Data.materialData.First(row => row?.type == Param.Wood).id, 5);
        Assert.Equal((3, 3), (WarehouseSystem.DropMaterialToWarehouse(Realm.World, store, Param.Wood, load), load.stock.num));
        PositionComponent hall = town.town.townhall.position;
        Param.SetValue(town, Param.Wood, before - 1, force: true);
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateMaterial(hall.x, 0, hall.z, load.material.data.id, 3));
        Assert.True(State.GetPoint(Param.Wood, town) == before + room, "What is carried to a full hall is kept although there's no room for it.");

        // The logs of the pile, by which the player sees how full a store is.
        int CountLogs() => (FindPile(store) ?? FindPile(MapSystem.GetMapChip(Realm.World.map, store.cell.xi, store.cell.yi, building: false)!)!)
            .seb.layers.Count(layer => layer >= 0);

        static Entity? FindPile(Entity chip) => chip.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_MATERIAL);
    }

    [Theory]
    [InlineData(36)]
    [InlineData(99)]
    public void Any_hall_has_room_for_what_the_first_house_and_store_cost(int rank)
    {
        using var realm = new Realm(0);
        Rise(realm.Town, rank);
        foreach (MapChipData chip in Data.mapChipData.Where(chip => chip is { id: > 0 } && chip.Check(MapChipData.FLAG_INIT_FIND)
            && (chip.type == MapChipData.TYPE_WAREHOUSE || chip.category == MapChipData.CATEGORY_LAND && chip.facilityData.CheckStock(2))))
            foreach (Cost cost in chip.facilityData.GetCosts())
                Assert.True(cost.Value <= State.GetMaxPoint(cost.PointType, realm.Town), $"{chip.name} takes {cost.Value} of material {cost.PointType}.");
    }

    /// <summary>Lets a town have the points for a rank, and take it.</summary>
    private static void Rise(Entity town, int to)
    {
        Parameter rank = town.parameter[Param.Rank];
        rank.Set(to - 1, 99, force: true);
        rank.exp = rank.maxExp;
        Assert.True(TownSystem.Rankup(Realm.World, town));
    }

    [Fact]
    public void A_town_rises_only_when_it_has_the_points_for_it()
    {
        using var realm = new Realm(0);
        Parameter rank = realm.Town.parameter[Param.Rank];
        rank.exp = rank.maxExp - 2;
        // Without the points for it no town takes its next rank.
        Assert.False(TownSystem.Rankup(Realm.World, realm.Town));
        string full = Language.LT("<0> ﾗﾝｸﾎﾟｲﾝﾄ満ﾀﾝ!", realm.Town.town.shownName);
        foreach (int missing in (int[])[1, 0])
        {
            rank.ChargeExpBuf(1);
            Realm.World.Send(EventType.GetExp, new GetExpEventArgs(realm.Town, Param.Rank, 1));
            // A town can take its next rank once it has the points, and not before.
            Assert.Equal(missing == 0, TownSystem.CanRankup(realm.Town));
            // A notice tells when a town has the points for its next rank, and not before.
            Assert.Equal(missing == 0, Realm.Tells(full));
        }
        Realm.ClearNotices(game.popupBar.PopupBarIds.TypePopup);
        Realm.World.Send(EventType.GetExp, new GetExpEventArgs(realm.Town, Param.Rank, 1));
        // It's said only once that a town has the points.
        Assert.False(Realm.Tells(full));

        int sign = resource.ButtonIds.RankTownUp << 16 | realm.Town.town.id;
        Assert.True(HasSign(realm, realm.Town.town.townhall, sign, frames: 300), "No sign over the hall says that it can rise.");
        GrownRealm.LetNobodyTalk();
        // The sign over the hall is dark while the town lacks something for its next rank, and else bright.
        Assert.False(IsDark());
        menus.TownMenuTests.LetGrow(realm);
        rank.exp = rank.maxExp;
        Assert.True(IsDark(), "Nobody sees that parts are missing.");
        Realm.Touch(sign);
        realm.Run.Step(3);
        // A touch on the sign opens what the next rank takes.
        Assert.IsType<LevelupConfirm>(Realm.Top);

        FacilityComponent hall = realm.Town.town.townhall.facility;
        Cost[] price = GetRankCosts(realm.Town);
        (ItemData Item, int Count)[] parts = [.. hall.data.EnumerateLevelupItems(hall.limitLevel).Select(pair => (Data.itemData[pair[0]], pair[1]))];
        foreach (Cost cost in price) Param.SetValue(realm.Town, cost.PointType, cost.Value + 1, force: true);
        foreach ((ItemData item, int count) in parts) State.AddItem(realm.Town, item, count + 1);
        realm.Press(Canvas.KEY_SELECT);
        // Once the player agrees the hall begins to rise to its next rank.
        Assert.True(hall.isUpgrading);
        // A town pays for its next rank in materials.
        Assert.NotEmpty(price);
        Assert.All(price, cost => Assert.Equal(1, State.GetPoint(cost.PointType, realm.Town)));
        // A town's next rank costs not only materials but also parts, which a shop sells.
        Assert.NotEmpty(parts);
        Assert.All(parts, part => Assert.Equal(1, State.GetItemStock(realm.Town, part.Item)));
        realm.Live(3);
        // While a hall rises to its next rank, no sign over it offers that.
        Assert.Empty(realm.FindOnMap(State.resGame, ResGame.RankUpButton));

        bool IsDark() => Assert.Single(realm.FindOnMap(State.resGame, ResGame.RankUpButton)).IsDark;
    }

    [Fact]
    public void A_town_has_room_for_as_many_people_as_its_rank_says()
    {
        using var realm = new Realm(1);
        Assert.False(TownSystem.IsResidentsFull(Realm.World, realm.Town), "A town is full before its rank says so.");
        realm.FillTown(realm.People[0].human.jobId);
        Assert.Equal(TownSystem.GetMaxResidents(realm.Town), TownSystem.CountResidents(Realm.World, realm.Town));
        // A town of a higher rank has room for more people.
        Param.SetValue(realm.Town, Param.Rank, Array.FindIndex(Data.rankData, rank => rank?.maxResidents > Data.rankData[1].maxResidents), force: true);
        Assert.False(TownSystem.IsResidentsFull(Realm.World, realm.Town), "A higher rank makes no room for more people.");
        // Letters and trophies count all people of the realm, the ruler too.
        Assert.True(Realm.Counts(Script.Type.ResidentsNum, Data.rankData[1].maxResidents));
    }

    [Fact]
    public void Who_moves_in_arrives_beside_the_hall()
    {
        using var realm = new Realm(0);
        JobData job = Data.jobData.First(row => row is { isRecruitable: true, isFound: true });
        job.AddRecruitChance(1);
        int chances = job.recruitChancesNum;
        Entity newcomer = Realm.World.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: realm.Town);
        // A chosen newcomer moves in as long as the player has a right left to call people of the newcomer's job.
        Assert.True(TownSystem.Hire(Realm.World, realm.Town, newcomer));
        // Who moves in takes up one of the places that their job has.
        Assert.Equal(chances - 1, job.recruitChancesNum);
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        // Newcomers arrive right beside the hall.
        Assert.InRange((int)newcomer.position.x / Realm.World.map.stepX, hall.xi - 1, hall.xi + hall.width);
        Assert.InRange((int)newcomer.position.z / Realm.World.map.stepZ, hall.yi - 1, hall.yi + hall.height);
        job.SubRecruitChance(job.recruitChancesNum);
        // When the player has no right left to call people of a job, nobody of that job moves in.
        Assert.False(TownSystem.Hire(Realm.World, realm.Town, Realm.World.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: realm.Town)));
    }

    [Fact]
    public void A_new_rank_pays_glints_renews_the_hall_and_makes_room()
    {
        using var realm = new Realm(0);
        Parameter rank = realm.Town.parameter[Param.Rank];
        rank.exp = rank.maxExp;
        (int before, int bonus) = (State.GetCoin(), Data.rankData[rank.value + 1].bonusCoin);
        Entity hall = realm.Town.town.townhall;
        Realm.BuildBeside(hall, "Bell Post");
        Param.SetValue(hall, Param.HP, 1, force: true);
        Assert.True(TownSystem.Rankup(Realm.World, realm.Town) && bonus > 0);
        // A new rank pays glints, to the first seven towns in full.
        Assert.Equal(before + bonus, State.GetCoin());
        // A new rank makes the hall as good as new.
        Assert.Equal(Param.GetMaxValue(hall, Param.HP), Param.GetValue(hall, Param.HP));
        // With a new rank the hall makes more pep before it must be collected.
        Assert.Equal(Data.rankData[2].staminaPumpCapacity, Param.GetMaxValue(hall, Param.StaminaStock));
        // A town that has just risen begins to gather points anew.
        Assert.True(rank.exp == 0, $"The bar of the new rank isn't empty: {rank.exp} points.");
        // Each rank takes a number of points of its own.
        Assert.Equal(Data.rankData[3].exp, rank.maxExp);
        // The hall of a higher rank has room for more pep.
        Assert.Equal(Data.rankData[2].staminaCapacity, Param.GetMaxValue(hall, Param.Stamina));
        // The realm's score is shown with each fifth rank only.
        Assert.Null(AppData.formMan.GetSubForm(SubForm.TYPE_HIGHSCORE));
        // The ruler rises with every fifteenth rank only, and the feast is for the highest one.
        Assert.Null(AppData.formMan.GetSubForm(SubForm.TYPE_KING_RANK_UP) ?? AppData.formMan.GetSubForm(SubForm.TYPE_WORLD_DOMINATION));
        // It's told what a new rank brings.
        Assert.True(realm.Run.Await(() => Realm.Top is RankUp, 100));
        realm.Run.Step(30);
        List<string> told = realm.Read();
        Assert.Contains(SubForm.LT("<0>人追加", Data.rankData[2].maxResidents - Data.rankData[1].maxResidents), told);
        Assert.Contains(SubForm.LT("<0> 入手", bonus), told);

        // With each fifth rank the realm's score is shown.
        Rise(realm.Town, 5);
        Assert.NotNull(AppData.formMan.GetSubForm(SubForm.TYPE_HIGHSCORE));

        rank.exp = rank.maxExp;
        (before, RankData next) = (State.GetCoin(), Data.rankData[rank.value + 1]);
        realm.Town.town.id = 8;
        Assert.True(TownSystem.Rankup(Realm.World, realm.Town) && next.bonusCoin2 < next.bonusCoin);
        // From the eighth town on a rank pays less.
        Assert.Equal(before + next.bonusCoin2, State.GetCoin());
    }

    [Fact]
    public void Every_fifteenth_rank_raises_the_ruler_and_the_last_one_waits_for_a_curio()
    {
        using var realm = new Realm(0);
        Parameter rank = realm.Town.parameter[Param.Rank];
        State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 14;
        Rise(realm.Town, 15);
        // The ruler rises when the first town reaches rank 15, and so with each fifteenth rank.
        Assert.NotNull(AppData.formMan.GetSubForm(SubForm.TYPE_KING_RANK_UP));
        State.PopAllSubForms();
        GrownRealm.ClearFog(Realm.World);
        Entity young = FoundSecondTown(realm);
        State.PopAllSubForms();
        Rise(young, 15);
        // The ruler rises once with each fifteenth rank of the realm, not with that of each town.
        Assert.Null(AppData.formMan.GetSubForm(SubForm.TYPE_KING_RANK_UP));
        // The realm's score isn't shown again for a rank that it has had before.
        Assert.Null(AppData.formMan.GetSubForm(SubForm.TYPE_HIGHSCORE));

        Entity hall = realm.Town.town.townhall;
        TownSystem towns = Realm.World.GetSystem<TownSystem>();
        foreach (int below in new[] { 1, 0 })
        {
            rank.Set(30 - below, 99, force: true);
            rank.exp = rank.maxExp;
            foreach (Cost cost in hall.facility.data.GetLvupCosts(hall.facility.limitLevel))
                Param.SetValue(realm.Town, cost.PointType, cost.Value, force: true);
            foreach (ItemData item in FacilitySystem.FindMissingLvupItems(hall).ToArray()) State.AddItem(realm.Town, item, 99);
            // Beyond rank 30 a town rises only with a curio.
            Assert.Equal(below, towns.FindReadyHalls(hall).Length);
        }
    }

    [Fact]
    public void The_highest_rank_has_a_feast_and_the_island_keeps_its_own()
    {
        using var realm = new Realm(2);
        State.save.ints![AppData.SAVEI_ENDING] = 1;
        model.research.Research[] studies = [.. Realm.World.GetSystem<ResearchSystem>().researches.Where(study => study.data.isUnfound)];
        Rise(realm.Town, 99);
        // The studies that a new rank opens come with it, and not with the next hour.
        Assert.Contains(studies, study => study.data.isFound);
        // The first town that reaches the highest rank has a feast.
        SubForm feast = Assert.IsType<WorldDomination>(AppData.formMan.GetSubForm(SubForm.TYPE_WORLD_DOMINATION));
        realm.Run.Step(2);
        feast.Pop();
        realm.Run.Step(2);
        // The feast of a town isn't that of the whole island, which is still to come.
        Assert.Equal(1, State.save.ints[AppData.SAVEI_ENDING]);

        // The feast tells which town has the highest rank.
        State.PopAllSubForms();
        State.SetHighScore(int.MaxValue);
        realm.Open(SubForm.CreateWorldDomination(realm.Town));
        Assert.Contains(realm.Read(), text => text.Contains("has the highest rank"));
        // After the feast comes the realm's score, without a word of blame.
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<Highscore>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<HighscoreRegister>(Realm.Top);
        // The people dance on until the player says that it's enough.
        realm.Press(Canvas.KEY_SOFT2);
        SubForm dance = Assert.IsType<WorldDomination>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(dance, Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        realm.Agree();
        Assert.Null(Realm.Top);
    }

    [Fact]
    public void At_a_feast_all_dance_around_the_ruler_and_the_realms_figures_are_told()
    {
        using var realm = new Realm(6);
        realm.People[0].ai.bi[BKI.FAMILY_GENERATION] = 2;
        SubForm feast = realm.Open(SubForm.CreateWorldDomination(realm.Town));
        List<string> pictures = realm.ReadPictures();
        Assert.All(realm.People, person => Assert.Contains(Realm.GetHead(person), pictures));
        // At the feast the ruler is seen in the middle, and not among the dancers as well.
        Assert.Single(pictures, Realm.GetHead(RealmSystem.GetKing(Realm.World)!));
        // People turn as they dance, and move their feet.
        Graphics.Figure[] seen = [.. Enumerable.Range(0, 40).SelectMany(_ => realm.ReadFigures())];
        string head = Realm.GetHead(realm.People[0]);
        Assert.Equal(2, seen.Where(drawn => drawn.Name == head).Select(drawn => drawn.Cell).Distinct().Count());
        Assert.True(seen.Where(drawn => drawn.Name == "feet-1.png").Select(drawn => drawn.Cell).Distinct().Count() > 2);
        Assert.True(Enumerable.Range(0, 60).Any(_ => realm.Read().Contains(Language.LT("No rank is left. Only cake."))), "Who dances has nothing to say.");

        List<string> told = [.. Enumerable.Range(0, 10).SelectMany(i =>
        {
            feast.loopCounter_ = 100 * i;
            return realm.Read();
        })];
        // The feast tells how many towns, people and children the realm has.
        foreach ((string figure, int count) in new[] { ("Towns: <0>", 1), ("People: <0>", 7), ("Children of the realm: <0>", 1) })
            Assert.Contains(Language.LT(figure, count), told);
    }

    [Fact]
    public void The_feast_begins_once_the_last_landlords_job_has_been_told()
    {
        using var realm = new Realm(2);
        Realm.World.realmEntity.realm.peaceRate = RealmComponent.FullPeace;
        State.save.ints![AppData.SAVEI_ENDING] = 1;
        JobData trade = Data.jobData.First(job => job is { isFound: false });
        State.Push(SubForm.CreateNewJobFind(trade.id, 1));
        State.Push(SubForm.CreatePeaceRate(1));
        List<Type?> seen = [];
        Assert.True(realm.Run.Await(() =>
        {
            if (Realm.Top?.GetType() is { } top && seen.LastOrDefault() != top) seen.Add(top);
            if (Realm.Top is NewJobFind) realm.Press(Canvas.KEY_SELECT);
            return Realm.Top is WorldDomination;
        }));
        Assert.Equal([typeof(PeaceRate), typeof(NewJobFind), typeof(WorldDomination)], seen);
        // A new job is known once the player has been told of it.
        Assert.True(trade.isFound);
        // People of the new job can move in.
        Assert.Equal(trade.initRecruitChancesNum + 1, trade.recruitChancesNum);
        // Once the people have gone home, it's over.
        State.PopAllSubForms();
        realm.Run.Step(10);
        Assert.Equal((0, null), (State.save.ints[AppData.SAVEI_ENDING], AppData.formMan.GetSubForm(SubForm.TYPE_WORLD_DOMINATION)));
        // Letters that wait for a number of districts come once these are awake.
        Assert.False(Realm.Counts(Script.Type.AreaOpenNum, 30));
        GrownRealm.ClearFog(Realm.World);
        Assert.True(Realm.Counts(Script.Type.AreaOpenNum, 30));
        // Who wants to see the feast again finds it among the realm's figures.
        realm.Open(SubForm.CreateRealmInfo());
        realm.Press(Canvas.KEY_USER1);
        Assert.IsType<WorldDomination>(Realm.Top);
    }

    [Fact]
    public void What_is_paid_in_materials_is_taken_from_the_town()
    {
        using var realm = new Realm(0);
        Param.SetValue(realm.Town, Param.Wood, 20, force: true);
        Assert.True(State.PayCost(7, AppData.CURRENCY_POINT, Param.Wood));
        Assert.Equal(13, State.GetPoint(Param.Wood, realm.Town));
        // Who can't pay all of it gets nothing, and keeps what there is.
        Assert.Equal((false, 13), (State.PayCost(14, AppData.CURRENCY_POINT, Param.Wood), State.GetPoint(Param.Wood, realm.Town)));
        Assert.Equal((false, 13), (Realm.World.GetSystem<TownSystem>().UsePoint(Param.Wood, 14), State.GetPoint(Param.Wood, realm.Town)));
    }

    [Fact]
    public void Who_has_no_room_for_what_something_costs_is_told_which_store_helps()
    {
        using var realm = new Realm(0);
        MapChipData hut = FindHut(), store = WarehouseSystem.GetStores(Param.Wood)[0];
        hut.facilityData.AddStock(1);
        foreach (Cost cost in hut.facilityData.GetCosts())
        {
            Param.SetValue(realm.Town, cost.PointType, 0, force: true);
            realm.Town.parameter[cost.PointType].SetMaxValue(1);
        }
        Assert.Contains(hut.facilityData.GetCosts(), cost => cost is { PointType: Param.Wood, Value: > 1 });
        store.Find(isNew: false);
        store.facilityData.AddStock(1);
        Assert.Contains(Language.LT("Build a <0>.", store.name), ChipPlaceSystem.GetShortage(1, hut));
        // A town that may have no more of these stores isn't told to build one.
        Data.rankData[1].maxWarehouseNums[Param.Wood] = 0;
        Assert.DoesNotContain(store.name, ChipPlaceSystem.GetShortage(1, hut));
    }

    [Fact]
    public void What_is_torn_down_comes_back_into_stock_once()
    {
        using var realm = new Realm(0);
        Entity lab = realm.Build(MapChipData.CATEGORY_LAB);
        MapChipData chip = lab.mapChip.data;
        int stock = chip.stock;
        List<Vector2D<int>> cells = CellUtil.GetRange(lab.cell.xi, lab.cell.yi, chip.sizeWidth, chip.sizeHeight, 2);
        Assert.True(DestructSystem.DestructChip(Realm.World, lab.cell.xi, lab.cell.yi, cells, smoke: false, playSe: false));
        Assert.Equal(stock + 1, chip.stock);
    }

    [Fact]
    public void Who_and_what_was_in_a_building_is_free_when_it_is_torn_down()
    {
        using var realm = new Realm(1);
        Entity guard = realm.People[0], tower = realm.Build(MapChipData.CATEGORY_TOWER), store = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip =>
            Data.warehouseData[chip.facilityData!.dataId].materialType == Param.Wood, MapChipData.TYPE_WAREHOUSE);
        TownSystem.AttachStaff(tower, guard, 0);
        Param.SetValue(store, Param.Wood, 5, force: true);
        Assert.True(Occupation.HasPost(guard));
        (Entity parcels, Entity chests) = (realm.BuildStore(Param.Item), realm.BuildStore(Param.Treasure));
        ItemData parcel = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        (int owned, int room) = (State.GetItemStock(realm.Town, parcel), State.GetMaxPoint(Param.Wood, realm.Town));
        Realm.World.GetSystem<ItemSystem>().PushItemToWarehouse(parcels, parcel);
        // A store for goods takes in food, and a store for chests takes in a chest.
        Assert.Equal(owned + 1, State.GetItemStock(realm.Town, parcel));
        Assert.True(WarehouseSystem.PushGatherableToWarehouse(Realm.World, chests, Realm.World.CreateTreasure(0, 0, 0, 1)));
        VehicleRentalSystem rental = Realm.World.GetSystem<VehicleRentalSystem>();
        Entity[] stables = [realm.Build("Pony Stall"), realm.Build("Reindeer Stall")];
        // Whoever wants can take a horse out of its stable.
        foreach (Entity stable in stables) Assert.True(rental.ReserveToRent(stable, guard));
        // Whoever takes another horse gives the first one back.
        Assert.Equal(stables[0], Assert.Single(rental.SerachRentableFacilities(realm.Town)));
        foreach (Entity building in new[] { tower, store, parcels, chests, stables[0], stables[1] })
            DestructSystem.DestructChip(Realm.World, building.cell.xi, building.cell.yi, [new(building.cell.xi, building.cell.yi)]);
        // Who kept watch is free when the tower is gone.
        Assert.Equal((false, AIComponent.NoState), (Occupation.HasPost(guard), guard.ai.priorityState));
        // A stable that is torn down takes its horse along, even from under a rider.
        Assert.Equal((0, null), (rental.SerachRentableFacilities(realm.Town).Count, rental.SearchRentalFacility(guard)));
        // Without its store a town has less room.
        Assert.InRange(State.GetMaxPoint(Param.Wood, realm.Town), 1, room - 1);
        Entity[] lying = Realm.World.GetSubSet(ComponentType.Gatherable).entities.ToArray();
        // What was in a store lies on the ground when it's demolished: goods, chests and wood.
        Assert.Contains(lying, e => e.hasProduct && e.product.itemData == parcel);
        Assert.Contains(lying, e => e is { hasTreasure: true, treasure.dataId: 1 });
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Material).entities.ToArray(), pile => pile.stock?.num == 5);
        // Goods that lie on the ground, because their store was torn down, no longer count as stock.
        Assert.Equal(owned, State.GetItemStock(realm.Town, parcel));
    }

    [Fact]
    public void A_full_town_says_so_and_full_pep_costs_nothing()
    {
        using var realm = new Realm(1);
        State.SetStartFlag((int)AppData.StartFlag.ResidentAdd, on: true);
        GrownRealm.LetNobodyTalk();
        // A sign over the hall offers to take in somebody, as long as there's room.
        Assert.True(HasSign(realm, realm.Town.town.townhall, resource.ButtonIds.AddResident << 16 | realm.Town.town.id, frames: 300));
        realm.FillTown(realm.People[0].human.jobId);
        realm.Live(60);
        CellComponent hall = realm.Town.town.townhall.cell;
        Vector2D<int> place = Coordinate.CellLocationToIsometric(hall.xi, hall.yi, Realm.World.map.stepX, Realm.World.map.stepZ);
        State.frmGame.SetCursor(place.x, place.y);
        Realm.World.Send(EventType.CameraTouchDown, place);
        realm.Run.Step(3);
        int most = TownSystem.GetMaxResidents(realm.Town);
        Assert.True(realm.Read().Contains($"{most}/{most}"), "A touched hall doesn't show that its town is full.");
        Assert.True(realm.CountOnMap(State.resGame, ResGame.AddResident, 1) == 1, "The figure over a full town isn't grey.");
        State.AddStamina(State.GetMaxStamina());
        Realm.ClearNotices(game.popupBar.PopupBarIds.TypeAssistComment);
        Realm.Touch(resource.ButtonIds.AddResident << 16 | realm.Town.town.id);
        // In a full town the player hears that more people need a higher rank.
        Assert.Contains("higher rank", Realm.Explanation);
        Realm.Touch(resource.ButtonIds.RecoverStamina << 16);
        realm.Run.Step(3);
        // While pep is full, none is sold.
        Assert.Null(Realm.Top);

        realm.People[0].Destroy();
        LookForSomebody();
        // Once a resident has left a full town, the player can call a new one.
        Assert.IsType<NewResidentSelect>(Realm.Top);
        State.PopAllSubForms();
        foreach (JobData? job in Data.jobData) job?.SubRecruitChance(job.recruitChancesNum);
        State.SetStartFlag((int)AppData.StartFlag.GachaStart, on: true);
        LookForSomebody();
        // A player who has no right to call anybody is led to the draws, which bring such rights.
        Assert.IsType<MessageDialog>(Realm.Top).select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        Assert.IsType<GachaCountSelect>(Realm.Top);
        State.PopAllSubForms();
        Entity leaver = TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).First(person => !person.human.job.isKing);
        Realm.World.GetSystem<RelocationSystem>().AddRelocator(AISystem.TakeOut(leaver, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        LookForSomebody();
        // As long as somebody waits in the moving office, the player gets the list of newcomers, and isn't led to the draws.
        Assert.IsType<NewResidentSelect>(Realm.Top);
        State.PopAllSubForms();

        State.SubStamina(State.GetStamina() - 17);
        // The gauge in the corner tells how much pep there is, and how much there's room for.
        Assert.Empty(new[] { "17", State.GetMaxStamina().ToString() }.Except(realm.Read()));
        State.AddCoin(83 * GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 1) - State.GetCoin(), system.coin.MyCoin.LOGTYPE_GAME);
        // The button of the draws tells how many of them the player's glints pay for.
        Assert.Contains("83", realm.Read());
        Realm.Touch(resource.ButtonIds.RecoverStamina << 16);
        realm.Run.Step(3);
        // As soon as pep is missing, it can be bought.
        Assert.NotNull(Realm.Top);

        void LookForSomebody()
        {
            Realm.Touch(resource.ButtonIds.AddResident << 16 | realm.Town.town.id);
            realm.Run.Step(3);
        }
    }

    [Fact]
    public void A_hall_makes_as_much_pep_as_the_time_away_allows()
    {
        using var realm = new Realm(0);
        Entity hall = realm.Town.town.townhall;
        long unit = StaminaSystem.GetUnitTimeMillis(hall);
        Param.SetValue(realm.Town, Param.Rank, 9, force: true);
        // The higher a town's rank, the faster its hall makes pep.
        Assert.True(StaminaSystem.GetUnitTimeMillis(hall) < unit);
        Param.SetValue(realm.Town, Param.Rank, 1, force: true);
        Param.SetValue(hall, Param.StaminaStock, 0, force: true);
        hall.mining.lastUpdateTimeMillis = AppData.GetTimeMillis() - 3 * unit - unit / 2;
        for (int i = 0; i < 2; i++) Realm.World.GetSystem<StaminaSystem>().Update(0);
        // A hall makes pep while nobody plays, too.
        Assert.Equal(3, Param.GetValue(hall, Param.StaminaStock));
        Param.SetValue(hall, Param.Stamina, 0, force: true);
        // Pep that is half made isn't lost.
        Assert.InRange(AppData.GetTimeMillis() - hall.mining.lastUpdateTimeMillis, unit / 2, unit);
        hall.mining.lastUpdateTimeMillis = AppData.GetTimeMillis() + 9 * unit;
        Realm.World.GetSystem<StaminaSystem>().Update(0);
        // When the computer's clock was ahead and is put right, the hall goes on making pep at once.
        Assert.InRange(AppData.GetTimeMillis() - hall.mining.lastUpdateTimeMillis, 0, unit);
        StaminaSystem pep = Realm.World.GetSystem<StaminaSystem>();
        // A sign over the hall says that there's pep to fetch.
        Assert.True(pep.HasSign(hall));
        // There's no sign while the realm has no room for more pep.
        Param.Full(hall, Param.Stamina);
        Assert.False(pep.HasSign(hall));
        Param.SetValue(hall, Param.Stamina, 0, force: true);
        Param.SetValue(hall, Param.StaminaStock, 1, force: true);
        // No sign hangs over the hall while there's only very little pep to fetch.
        Assert.False(StaminaSystem.CheckStaminaStock(hall));
        Param.SetValue(hall, Param.StaminaStock, 3, force: true);
        Realm.Touch(resource.ButtonIds.CollectStamina << 16 | CellCullingSystem.GetCellKey(Realm.World.map, hall.cell.xi, hall.cell.yi));
        // The player who touches the sign has the hall's pep at once, and sees how much it was.
        Assert.True(Param.GetValue(hall, Param.StaminaStock) == 0, "Pep that the player has fetched is still at the hall.");
        Assert.Equal((0, 3), (Param.GetValue(hall, Param.StaminaStock), Param.GetValue(hall, Param.Stamina)));
        Assert.True(Realm.World.GetSubSet(ComponentType.Effect).entities.Any(e => e.effect is { type: EffectComponent.TYPE_COLLECT_STAMINA, value1: 3 }),
            "Nothing shows how much was fetched.");
        Param.SetValue(hall, Param.Stamina, 0, force: true);
        Param.Full(hall, Param.StaminaStock);
        hall.mining.lastCollectTimeMillis = AppData.GetTimeMillis();
        // A hall whose pep was just fetched has no sign for some seconds.
        Assert.False(pep.HasSign(hall));
        hall.mining.lastCollectTimeMillis -= 30_000;
        Assert.True(pep.HasSign(hall));
        int price = StaminaSystem.CalcRecoverCost();
        Parameter store = hall.parameter[Param.Stamina];
        Param.SetValue(hall, Param.Stamina, store.maxValue - 2, force: true);
        Param.SetValue(hall, Param.StaminaStock, 3, force: true);
        pep.CollectStaminaFrom(hall, playsSe: false, showsToast: false);
        // Pep for which the realm has no room stays at the hall.
        Assert.Equal((store.maxValue, 1), (store.value, Param.GetValue(hall, Param.StaminaStock)));
        Param.Full(hall, Param.Stamina);
        // Whoever wants more pep than the realm can hold is told so, and nobody else.
        Assert.False(game.ui.Toast.IsShown);
        Realm.Touch(resource.ButtonIds.CollectStamina << 16 | CellCullingSystem.GetCellKey(Realm.World.map, hall.cell.xi, hall.cell.yi));
        Assert.True(game.ui.Toast.IsShown);

        int most = State.GetMaxStamina();
        // A vat takes what the hall can't hold.
        Entity vat = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => Data.warehouseData[chip.facilityData!.dataId].materialType == Param.Stamina,
            MapChipData.TYPE_WAREHOUSE);
        // With each vat the realm has room for more pep.
        Assert.Equal(most + Param.GetMaxValue(vat, Param.Stamina), State.GetMaxStamina());
        Param.SetValue(hall, Param.StaminaStock, 4, force: true);
        Entity pump = realm.Build(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_STAMINA_PUMP)!);
        Param.SetValue(pump, Param.StaminaStock, 2, force: true);
        // One button fetches the pep of all halls and pumps.
        Realm.World.GetSystem<StaminaSystem>().CollectStaminaFromAllFacilities();
        Assert.Equal((0, 0, 6), (Param.GetValue(hall, Param.StaminaStock), Param.GetValue(pump, Param.StaminaStock), Param.GetValue(vat, Param.Stamina)));
        Param.Full(vat, Param.Stamina);
        State.SubStamina(10);
        // For a glint there are two pep.
        Assert.Equal(5, StaminaSystem.CalcRecoverCost());
        // The less pep is missing, the fewer glints it costs to fill up the pep.
        Assert.InRange(StaminaSystem.CalcRecoverCost(), 2, price - 1);
        int room = State.GetMaxStamina();
        DestructSystem.DestructChip(Realm.World, vat.cell.xi, vat.cell.yi, [new(vat.cell.xi, vat.cell.yi)]);
        // Without the vat the realm has room for less pep.
        Assert.InRange(State.GetMaxStamina(), 1, room - 1);
    }

    [Fact]
    public void The_first_town_has_the_ruler_whom_the_player_has_chosen()
    {
        using var run = new GameRun();
        World world = GrownRealm.Begin(run);
        (State.save.ints![AppData.SAVEI_GENDER], State.save.strs![AppData.SAVES_NAME]) = (1, "Ada");
        // A new game begins in the morning, with 300 glints.
        Assert.Equal((AppData.HOUR_MORNING, 300), (State.GetHour(), State.GetCoin()));
        Entity king = new SampleRealm(world).King;
        // The ruler is whom the player has chosen.
        Assert.Equal((1, "Ada"), (king.human.gender, king.human.name));
        // Who is called something else goes by that on the island, too.
        RealmSystem.RenamePlayer(world, "Ada", "Bea");
        Assert.Equal("Bea", king.human.name);
    }

    [Fact]
    public void Nothing_of_a_game_is_left_in_the_next_one()
    {
        using var realm = new Realm(0);
        ValuableData curio = Data.valuableData.First(row => row != null);
        curio.AddStock(1);
        State.sysSave.lngs![AppData.SYSSAVEL_PLAY_TIME_MILLIS] = 5;
        State.SetHighScore(77);
        Assert.True(State.NewGame(0, "Eve", 1, firstGame: true));
        Assert.Equal((0, 0, 1, "Eve"),
            (curio.stock, State.sysSave.lngs[AppData.SYSSAVEL_PLAY_TIME_MILLIS], State.save.ints![AppData.SAVEI_GENDER], State.save.strs![AppData.SAVES_NAME]));
        // The best score stays when the player begins a new realm.
        Assert.Equal(77, State.GetHighScore());
    }

    /// <summary>Or the tests need the memory of many games.</summary>
    [Fact]
    public void A_world_that_has_ended_is_forgotten()
    {
        WeakReference world = LiveAndEnd();
        using var next = new Realm(0);
        GC.Collect();
        Assert.False(world.IsAlive);

        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        static WeakReference LiveAndEnd()
        {
            using var realm = new Realm(0);
            // A building that has gone is kept for the next one of its kind: that mustn't keep the world, too.
            Realm.World.DestroyEntities([realm.Build(MapChipData.CATEGORY_LAB)]);
            realm.Live(5);
            return new(Realm.World);
        }
    }

    [Fact]
    public void A_new_town_has_a_hedge_and_stores_and_takes_over_what_it_reaches()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        TownComponent town = realm.Town.town;
        MapChipData[] chips = [.. CellUtil.GetRange(town.xi, town.yi, town.width, town.height, Direction.DOWN)
            .Select(cell => MapSystem.GetMapChip(world, cell, building: true)!.mapChip.data)];
        // A new town has a hedge around it, and its first stores beside the hall.
        Assert.Equal([true, true], new[] { MapChipData.FLAG_INIT_BARRIER, MapChipData.FLAG_TOWN_HALL_WAREHOUSE }
            .Select(flag => Array.Exists(chips, chip => chip.Check(flag))));

        Assert.True(Array.Exists(chips, chip => chip.type == MapChipData.TYPE_TOWNHALL_BOUNDARY), "The hall has no fence.");

        Entity lab = realm.Build(MapChipData.CATEGORY_LAB), strongbox = world.CreateTreasure(
            lab.position.x, 0, lab.position.z, Data.treasureData.First(row => row?.isSpecial == true).id),
            far = world.CreateTreasure(5 * world.map.stepX, 0, 5 * world.map.stepZ, strongbox.treasure.dataId);
        lab.facility.belongTown = null;
        Entity store = realm.BuildStore(Param.Wood), box = realm.Build("Penny Box");
        int room = State.GetMaxPoint(Param.Wood, realm.Town);
        CoinSystem purse = world.GetSystem<CoinSystem>();
        purse.RemoveCoinBoxFromSet(box);
        realm.Town.parameter.extras.Remove(store);
        (store.facility.belongTown, box.facility.belongTown) = (null, null);
        MapChipData lantern = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, category: not MapChipData.CATEGORY_TOWN_HALL }
            && row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND));
        realm.Build(lantern);
        // Buildings that a town reaches become its own.
        Assert.Same(realm.Town, lab.facility.belongTown);
        // Strongboxes that a town reaches can be opened.
        Assert.True(strongbox.treasure.isOpenable);
        // A strongbox that no town reaches stays locked.
        Assert.False(far.treasure.isOpenable);
        Rect ground = TownSystem.GetTownAreaExpansionRect(town.townhall);
        (far.cell.xi, far.cell.yi) = (ground.x - 1, ground.y);
        lab.facility.belongTown = null;
        Rise(realm.Town, 10);
        // With its tenth rank a town reaches further.
        Assert.True(far.treasure.isOpenable);
        Assert.Same(realm.Town, lab.facility.belongTown);
        // A store or a box that belonged to nobody serves the town that reaches it.
        Assert.Equal((room, true), (State.GetMaxPoint(Param.Wood, realm.Town), purse.HasCoinBox(realm.Town, ItemData.CopperCoinItem!)));

        GrownRealm.ClearFog(world);
        Entity young = FoundSecondTown(realm);
        int[] materials = [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone];
        // A new town begins with 20 grass, 20 wood, 20 food, 10 iron and 5 moonstone.
        Assert.Equal([20, 20, 20, 10, 5], materials.Select(point => Param.GetValue(young, point)));
        // Without stores a new town has room for 25 of each material, as long as no town has risen above rank 25.
        Assert.All(materials, point => Assert.Equal(25, Param.GetMaxValue(young, point)));
    }

    [Fact]
    public void A_kind_of_building_rises_though_one_is_torn_down_meanwhile()
    {
        using var realm = new Realm(0);
        Entity first = realm.Build(MapChipData.CATEGORY_TRAINING);
        MapChipData kind = first.mapChip.data;
        Realm.World.GetSystem<UpgradeSystem>().StartUpgrade(first);
        Vector2D<int> place = CellUtil.GetRange(first.cell.xi + 2, first.cell.yi, 8, 8, Direction.DOWN)
            .First(cell => ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, kind, [cell], skipConstruction: true));
        DestructSystem.DestructChip(Realm.World, first.cell.xi, first.cell.yi, [new(first.cell.xi, first.cell.yi)]);
        int level = kind.facilityData.level;
        kind.facilityData.upgradeFinishTimeMillis = 1;
        // When its time is over a building has its next level.
        Assert.True(realm.Live(() => kind.facilityData.level > level, 200));
        realm.Live(10);
        // Who has paid once gets one level, however many of the kind stand there.
        Assert.Equal(level + 1, kind.facilityData.level);
        Entity last = MapSystem.GetMapChip(Realm.World, place, building: true)!;
        // Once a kind of building has its next level, no building of that kind is still being raised.
        Assert.False(last.facility.isUpgrading);
        Realm.World.GetSystem<UpgradeSystem>().StartUpgrade(last);
        DestructSystem.DestructChip(Realm.World, place.x, place.y, [place]);
        Entity next = realm.Build(kind);
        kind.facilityData.upgradeFinishTimeMillis = 1;
        // A level that was paid for comes, though its building was torn down meanwhile.
        Assert.True(realm.Live(() => kind.facilityData.level > level + 1, 200));
        // Once a kind of building has its next level, the work on it is over, also for a building of that kind that was built meanwhile.
        Assert.False(next.facility.isUpgrading);
    }

    [Fact]
    public void Who_wakes_land_or_beats_dozers_earns_points_for_the_town()
    {
        using var realm = new Realm(1);
        Parameter rank = realm.Town.parameter[Param.Rank];
        // A new game first shows the island.
        realm.Live(100);
        (int before, CellComponent hall) = (rank.exp, realm.Town.town.townhall.cell);
        AreaSystem.LaunchTownExpStar(Realm.World, hall.xi - 5, hall.yi, 5, realm.People[0]);
        // The stars that people earn with woken land and beaten Dozers bring the town points for its next rank.
        Assert.True(realm.Live(() => rank.exp > before, 200));
        // A town takes no more points than its next rank needs.
        rank.expBuf += 2 * rank.maxExp;
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        Realm.ClearNotices(game.popupBar.PopupBarIds.TypePopup);
        Realm.World.Send(EventType.GetExp, new GetExpEventArgs(realm.Town, Param.Rank, 2 * rank.maxExp));
        Assert.Equal(rank.maxExp, rank.exp);
        // It's said when a town has all the points for its next rank.
        Assert.NotNull(info.SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypePopup));

        AreaSystem areas = Realm.World.GetSystem<AreaSystem>();
        AreaData district = Data.areaData.First(row => areas.GetAreaState(row) == AreaData.STATE_CLOSED && row.townExpCloud > 0);
        areas.OpenArea(district.id);
        Assert.True(areas.CompleteArea(areas.GetAreaIndex(areas.GetArea(district))!.Value, realm.People[0], showEvent: false));
        // Land that wakes sends the town its points as a star.
        Assert.Contains(Realm.World.GetSubSet(ComponentType.Effect).entities.ToArray(), star => star is { hasSeb: true, hasProjectile: true }
            && star.seb.id == ResEffect.RankStar && star.effect.value1 == district.townExpCloud);
    }

    [Fact]
    public void A_star_flies_to_the_town_of_whoever_has_earned_it()
    {
        using var realm = new Realm(1);
        GrownRealm.ClearFog(Realm.World);
        Entity other = FoundSecondTown(realm);
        GrownRealm.LetNobodyTalk();
        AppData.GetInstance().PopAllSubForms();
        realm.Live(100);
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(other);
        int before = realm.Town.parameter[Param.Rank].exp;
        CellComponent hall = realm.Town.town.townhall.cell;
        AreaSystem.LaunchTownExpStar(Realm.World, hall.xi - 5, hall.yi, 5, realm.People[0]);
        // A star reaches the town of whoever has earned it, also while the player looks at another one.
        Assert.True(realm.Live(() => realm.Town.parameter[Param.Rank].exp > before, 200));
    }

    [Fact]
    public void A_pump_in_a_young_town_holds_no_more_than_its_rank_allows()
    {
        using var realm = new Realm(0);
        FacilityData kind = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_STAMINA_PUMP)!.facilityData;
        Realm.RepeatWhile(() => kind.level < 20, () => kind.Levelup());
        Entity pump = realm.Build(MapChipData.CATEGORY_STAMINA_PUMP);
        Assert.InRange(kind.GetProductCapacity(1), 1, kind.GetProductCapacity(20) - 1);
        Assert.Equal(kind.GetProductCapacity(1), Param.GetMaxValue(pump, Param.StaminaStock));

        Realm.BuildBeside(pump, "Bell Post");
        Param.Full(pump, Param.HP);
        Param.SubValue(pump, Param.HP, 1);
        Rise(realm.Town, 5);
        AssertRisen(5);
        realm.Town.parameter[Param.Rank].Set(10, 99, force: true);
        Realm.World.GetSystem<PatchSystem>().Init(Realm.World);
        // What older versions left weak is made good when the save is loaded.
        AssertRisen(10);

        void AssertRisen(int rank)
        {
            // All buildings of a town withstand and hold more with its new rank, but nothing is repaired or damaged by it.
            Assert.Equal((kind.GetProductCapacity(rank), kind.GetMaxHp(rank), 1), (Param.GetMaxValue(pump, Param.StaminaStock),
                pump.parameter[Param.HP].maxValue, Param.GetMaxValue(pump, Param.HP) - Param.GetValue(pump, Param.HP)));
        }
    }

    [Fact]
    public void A_new_level_repairs_Bell_Posts_that_stand_together_completely()
    {
        using var realm = new Realm(0);
        Entity post = realm.Build("Bell Post");
        Realm.BuildBeside(post, "Bell Post");
        for (int i = 0; i < 10; i++)
        {
            FacilitySystem.RaiseLevel(post);
            // With its level rises what each gives the other.
            Assert.Equal(Param.GetMaxValue(post, Param.HP), Param.GetValue(post, Param.HP));
        }
    }

    [Fact]
    public void A_town_is_called_what_its_player_has_called_it()
    {
        using var realm = new Realm(0);
        Assert.NotEqual("Touch Hill", Language.LT("Touch Hill"));
        realm.Town.town.name = "Touch Hill";
        Assert.Equal("Touch Hill", realm.Town.town.shownName);
    }

    [Fact]
    public void A_higher_level_takes_its_items_and_waits_for_them()
    {
        using var realm = new Realm(0);
        Entity bench = realm.Build(MapChipData.CATEGORY_TRAINING, chip => chip.facilityData.levelupItemGroupId >= 0);
        FacilityData row = bench.facility.data;
        int[][][] items = Data.itemGroupData[row.levelupItemGroupId].items;
        int first = Array.FindIndex(items, level => level.Length > 0);
        Param.SetValue(realm.Town, Param.Rank, first + 1, force: true);
        Realm.RepeatWhile(() => row.level <= first, () => row.Levelup());
        (ItemData item, int count) = (Data.itemData[items[first][0][0]], items[first][0][1]);
        UpgradeSystem upgrades = Realm.World.GetSystem<UpgradeSystem>();
        // A building doesn't begin its next level while the town lacks the items for it.
        Assert.False(upgrades.Upgrade(bench) || bench.facility.isUpgrading);
        State.AddItem(realm.Town, item, count);
        // A building begins its next level once the town has the items for it.
        Assert.True(upgrades.Upgrade(bench) && bench.facility.isUpgrading);
        // The items that a building's next level costs are used up.
        Assert.Equal(0, State.GetItemStock(realm.Town, item));
        long end = row.upgradeFinishTimeMillis += 1_000_000;
        upgrades.StartUpgrade(bench);
        // What is being improved already isn't begun anew.
        Assert.Equal(end, row.upgradeFinishTimeMillis);

        // Coins come out of the town's boxes.
        upgrades.FinishUpgrade(bench);
        ItemData penny = ItemData.CopperCoinItem!;
        realm.Build("Penny Box");
        items[row.level - 1] = [[penny.id, 3]];
        Param.SetValue(realm.Town, Param.Rank, row.level, force: true);
        State.AddCoinDeposit(realm.Town, penny, 2);
        Assert.False(upgrades.Upgrade(bench));
        State.AddCoinDeposit(realm.Town, penny, 3);
        Assert.True(upgrades.Upgrade(bench));
        Assert.Equal(2, State.GetCoinDeposit(realm.Town, penny));
    }

    [Fact]
    public void Costs_from_one_purse_are_added_up()
    {
        using var realm = new Realm(0);
        Param.SetValue(realm.Town, Param.Grass, 10, force: true);
        Assert.True(State.CheckCost([new Cost(6, AppData.CURRENCY_POINT, Param.Grass)]));
        Assert.False(State.CheckCost([new Cost(6, AppData.CURRENCY_POINT, Param.Grass), new Cost(5, AppData.CURRENCY_POINT, Param.Grass)]));
        Assert.True(State.PayCost(4, AppData.CURRENCY_POINT, Param.Grass));
        // What something costs is taken from what one has, be it material or pep.
        Assert.Equal(6, State.GetPoint(Param.Grass));
        State.AddStamina(9);
        int pep = State.GetStamina();
        Assert.True(State.PayCost(4, AppData.CURRENCY_STAMINA, 0));
        Assert.Equal(pep - 4, State.GetStamina());
    }

    private static ItemData Item(int category, int type) => Data.itemData.First(row =>
        row is { category: ItemData.CATEGORY_GLOBAL_ITEM } && row.bonusCategory == category && row.bonusType == type);

    [Fact]
    public void Items_work_where_they_are_needed()
    {
        using var realm = new Realm(2);
        Entity human = realm.People[0];
        ItemData potion = Item(ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_HP_ALL);
        State.SubItem(null, potion, State.GetItemStock(null, potion));
        // Whoever has none of an item hears so.
        Assert.Equal(AppData.EVENT_ITEM_NOT_ENOUGH, Use(potion).FailedEventId);
        State.AddItem(null, potion, 3);
        foreach (Entity each in RealmSystem.GetResidents(Realm.World, includeFriend: true)) Param.Full(each, Param.HP);
        // Nobody drinks a potion while all are well.
        Assert.Equal(new ItemUsageResult(Succeeded: false, 0, AppData.EVENT_CAN_NOT_USE_GLOBAL_ITEM, null), Use(potion));
        // A potion gives people a share of the health that they can have.
        human.parameter[Param.HP].SetMaxValue(1000);
        Param.SetValue(human, Param.HP, 1, force: true);
        Assert.True(Use(potion).Succeeded);
        Assert.InRange(Param.GetValue(human, Param.HP), Math.Min(10 * potion.bonusMinValue, 1000), 1000 + potion.bonusMaxValue);
        // A potion that has helped is used up.
        Assert.Equal(2, State.GetItemStock(null, potion));

        ItemData refill = Item(ItemData.BONUS_CATEGORY_COMMAND, ItemData.BONUS_TYPE_CMD_RCV_ENERGY);
        State.AddItem(null, refill, 2);
        State.AddStamina(State.GetMaxStamina());
        // Nothing refills pep that is full.
        Assert.False(Use(refill).Succeeded);
        State.SubStamina(5);
        // One refill brings back all pep, and is used up.
        Assert.True(Use(refill).Succeeded);
        Assert.Equal((1, State.GetMaxStamina()), (State.GetItemStock(null, refill), State.GetStamina()));
        // Missing pep also comes from what the halls have made.
        State.SubStamina(5);
        Param.SetValue(realm.Town.town.townhall, Param.StaminaStock, 4, force: true);
        realm.Open(SubForm.MakeStaminaRecoverDialog("?", 7));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((1, State.GetMaxStamina() - 1), (State.GetItemStock(null, refill), State.GetStamina()));
        State.AddStamina(1);
        // Who asks for more pep drinks what they have before they pay.
        int coins = State.GetCoin();
        foreach (int price in (int[])[0, 7])
        {
            State.SubStamina(5);
            realm.Open(SubForm.MakeStaminaRecoverDialog("?", 7)).select_ = SubForm.Yes;
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(10);
            Assert.Equal((0, State.GetMaxStamina(), coins - price), (State.GetItemStock(null, refill), State.GetStamina(), State.GetCoin()));
        }

        Param.SetValue(human, Param.Life, -1, force: true);
        // Who lives for ever needs no more years.
        Assert.False(State.AddResidentLife(human, 5));
        Assert.False(State.ToInfinityResidentLife(human));

        ItemUsageResult Use(ItemData item) => State.ExecuteItem(Realm.World, item.id);
    }

    /// <summary>And is used up by it.</summary>
    [Fact]
    public void Each_thing_from_the_bag_does_what_it_says()
    {
        using var realm = new Realm(2);
        Entity person = realm.People[0], other = realm.People[1];
        int[] materials = [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone];
        foreach (int id in (int[])[Param.HP, Param.MP, Param.Energy, Param.Life])
            foreach (Entity each in realm.People) Param.SetValue(each, id, 1, force: true);
        foreach (int id in materials) Param.SetValue(realm.Town, id, 0, force: true);
        CellComponent hall = realm.Town.town.townhall.cell;
        List<Vector2D<int>> worn = CellUtil.GetRange(hall.xi + 5, hall.yi + 5, 3, 3, Direction.DOWN);
        // The first time what grows there goes, then the ground.
        foreach (Vector2D<int> cell in worn.Concat(worn))
        {
            (person.cell.xi, person.cell.yi) = (cell.x, cell.y);
            AISystem.Exhaust(person, MapSystem.GetMapChip(Realm.World, cell, building: false)!, levels: false);
        }
        worn = worn.FindAll(IsWorn);
        int pockets = person.skill.maxSlotNum;

        ItemData medicine = Item(ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_HP);
        (medicine.bonusMinValue, medicine.bonusMaxValue) = (40, 40);
        Use(ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_HP, person, () => Param.GetRate(person, Param.HP) is > 30 and < 60);
        // What is for one person leaves the others as they are, and what is for all helps everybody.
        Assert.Equal(1, Get(other, Param.HP));
        Use(ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_MP_ALL, null, () => Get(person, Param.MP) > 1 && Get(other, Param.MP) > 1);
        Use(ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_STAMINA_ALL, null, () => Get(person, Param.Energy) > 1 && Get(other, Param.Energy) > 1);
        Use(ItemData.BONUS_CATEGORY_LIFE_UP, ItemData.BONUS_TYPE_LIFE_UP, person, () => Get(person, Param.Life) == 2);
        Use(ItemData.BONUS_CATEGORY_LIFE_UP, ItemData.BONUS_TYPE_LIFE_UNLIMITED, person, () => Get(person, Param.Life) == -1);
        Use(ItemData.BONUS_CATEGORY_SKILL, ItemData.BONUS_TYPE_SKILL_SLOT_EXTEND, person, () => person.skill.maxSlotNum == pockets + 1);
        Use(ItemData.BONUS_CATEGORY_FILL_POINT, ItemData.BONUS_TYPE_FILL_POINT_GRASS, null, () => IsFull(Param.Grass));
        // What brings one material brings no other.
        Assert.Equal(0, State.GetPoint(Param.Wood, realm.Town));
        // What brings all materials fills every store.
        Use(ItemData.BONUS_CATEGORY_FILL_POINT, ItemData.BONUS_TYPE_FILL_POINT_ALL, null, () => Array.TrueForAll(materials, IsFull));
        // Who has been spurred on is quick for half a minute and more.
        Use(ItemData.BONUS_CATEGORY_COMMAND, ItemData.BONUS_TYPE_CMD_RESIDENT_SPEED_UP, null,
            () => State.save.ints![AppData.SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES] >= 30 * Define.UPDATES_PER_SECOND);
        // While people are quick already, another item for that would be lost: it isn't used.
        Assert.False(State.ExecuteItem(Realm.World, Item(ItemData.BONUS_CATEGORY_COMMAND, ItemData.BONUS_TYPE_CMD_RESIDENT_SPEED_UP).id).Succeeded);
        // A Tidy Gnome turns all wasteland back into what it was.
        Use(ItemData.BONUS_CATEGORY_COMMAND, ItemData.BONUS_TYPE_CMD_WASTELAND_RECOVERY, null,
            () => !worn.Exists(IsWorn));

        void Use(int category, int type, Entity? chosen, Func<bool> works)
        {
            ItemData item = Item(category, type);
            State.SubItem(null, item, State.GetItemStock(null, item));
            Assert.False(State.ExecuteItem(Realm.World, item.id, resident: chosen).Succeeded, item.name + " works without being there.");
            State.AddItem(null, item, 2);
            Assert.False(works(), item.name + " isn't needed.");
            Assert.True(State.ExecuteItem(Realm.World, item.id, resident: chosen).Succeeded && works(), item.name + " does nothing.");
            // An item that has helped is used up.
            Assert.Equal(1, State.GetItemStock(null, item));
        }

        static bool IsWorn(Vector2D<int> cell) =>
            MapSystem.GetMapChip(Realm.World, cell, building: false)!.mapChip.data.category == MapChipData.CATEGORY_WASTELAND;
        bool IsFull(int id) => State.GetPoint(id, realm.Town) == State.GetMaxPoint(id, realm.Town);
        static int Get(Entity e, int id) => Param.GetValue(e, id);
    }

    [Fact]
    public void Who_moves_to_another_town_lives_there_and_what_is_built_there_is_paid_there()
    {
        using var realm = new Realm();
        Entity other = realm.FoundNeighbour();
        RelocationSystem office = Realm.World.GetSystem<RelocationSystem>();
        office.AddRelocator(AISystem.TakeOut(realm.People[0], returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        int others = TownSystem.CountResidents(Realm.World, realm.Town);
        Entity settler = office.MoveToTown(office.relocators[^1], other);
        Assert.True(settler.resident.town == other, "Who moves to another town lives in the old one.");
        Assert.True(TownSystem.CountResidents(Realm.World, realm.Town) == others, "Who lives in one town takes up room in another.");

        foreach (Entity town in new[] { realm.Town, other }) Param.SetValue(town, Param.Wood, 5, force: true);
        (int here, int there) = (State.GetPoint(Param.Wood, realm.Town), State.GetPoint(Param.Wood, other));
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(other);
        Assert.True(State.PayCost(3, AppData.CURRENCY_POINT, Param.Wood));
        // The town that the player looks at pays, and no other.
        Assert.Equal((here, there - 3), (State.GetPoint(Param.Wood, realm.Town), State.GetPoint(Param.Wood, other)));
    }

    [Fact]
    public void Who_is_relieved_at_a_tower_is_free_and_who_is_no_more_leaves_it_to_others()
    {
        using var realm = new Realm(2);
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER), relieved = realm.People[0];
        foreach (Entity guard in realm.People) TownSystem.AttachStaff(tower, guard, 0);
        // Who is relieved by somebody else has no post any more.
        Assert.Equal(-1L, relieved.human.staffId);
        // Who has lost their post is free to do something else.
        Assert.Equal((AIComponent.NoState, false), (relieved.ai.priorityState, relieved.human.Check(HumanComponent.FLAG_LOOKOUT)));
        // Who relieves a guard stands there instead.
        Assert.Same(realm.People[1], tower.facility.GetFirstStaff());
        AISystem.RemoveResident(realm.People[1], destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.EndOfLife);
        Assert.True(tower.facility.NotAnyStaff(), "The place of a guard who is no more stays taken.");
    }

    [Fact]
    public void A_log_cart_fills_the_stores_of_all_towns()
    {
        using var realm = new Realm();
        Entity[] towns = [realm.Town, realm.FoundNeighbour()];
        foreach (Entity town in towns) Param.SetValue(town, Param.Wood, 0, force: true);
        ItemData cart = Item(ItemData.BONUS_CATEGORY_FILL_POINT, ItemData.BONUS_TYPE_FILL_POINT_WOOD);
        State.AddItem(null, cart, 1);
        Assert.True(State.ExecuteItem(Realm.World, cart.id).Succeeded);
        Assert.All(towns, town => Assert.Equal(State.GetMaxPoint(Param.Wood, town), State.GetPoint(Param.Wood, town)));
    }

    [Fact]
    public void A_gift_of_experience_takes_no_more_than_is_needed()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        ItemData gift = Data.itemData.First(row => row is { category: ItemData.CATEGORY_GLOBAL_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_PRESENT });
        State.AddItem(null, gift, 500);
        foreach (int id in Param.GetMatchsParams(gift.bonusType))
            human.parameter[id].SetMaxLevel(human.parameter[id].level + 20);
        ItemUsageResult result = State.ExecuteItem(Realm.World, gift.id, 500, targetResidents: [human]);
        Assert.True(result.Succeeded);
        Assert.InRange(result.UsedAmount, 2, 499);
        // Of a gift of experience, what isn't needed stays in the bag.
        Assert.Equal(500 - result.UsedAmount, State.GetItemStock(null, gift));
        foreach (int id in Param.GetMatchsParams(gift.bonusType))
            human.parameter[id].SetMaxLevel(human.parameter[id].level);
        // Who can learn no more takes no gift of experience.
        Assert.False(State.ExecuteItem(Realm.World, gift.id, targetResidents: [human]).Succeeded);
    }

    [Fact]
    public void Towns_reach_as_far_as_their_rank()
    {
        using var realm = new Realm(3);
        TownSystem towns = Realm.World.GetSystem<TownSystem>();
        CellComponent hall = realm.Town.town.townhall.cell;
        Assert.Same(realm.Town, towns.SearchTown(hall.xi, hall.yi));
        Assert.True(towns.IsOutOfTownTerritory(hall.xi + 100, hall.yi));
        int edge = hall.xi;
        for (int rank = 0; rank < 100; rank += 10)
        {
            Param.SetValue(realm.Town, Param.Rank, Math.Max(rank, 1), force: true);
            int before = edge;
            edge = Enumerable.Range(hall.xi, 100).First(xi => towns.IsOutOfTownTerritory(xi, hall.yi));
            // With each tenth rank a town reaches two cells further.
            if (rank > 0) Assert.Equal(before + 2, edge);
        }
        // Dozers attack the nearest town, unless it's too far away.
        Assert.Same(realm.Town, towns.SearchNearestTown(hall.xi + 100, hall.yi, limitsOfDistance: true));
        Assert.Null(towns.SearchNearestTown(hall.xi + 126, hall.yi, limitsOfDistance: true));
        // The ruler is one of the town's people.
        Assert.Equal(4, TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).Count());
    }

    [Fact]
    public void Every_cell_knows_its_town_at_once()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        TownSystem towns = world.GetSystem<TownSystem>();
        GrownRealm.ClearFog(world);
        int own = CheckCells();

        Param.SetValue(realm.Town, Param.Rank, 30, force: true);
        // A town's land grows with its rank.
        Assert.True(CheckCells() > own);
        Param.SetValue(realm.Town, Param.Rank, 1, force: true);
        Assert.Equal(own, CheckCells());

        MapChipData hut = Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1 }
            && chip.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND));
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        Vector2D<int> cell = CellUtil.GetRange(hall.xi - 12, hall.yi - 12, 24, 24, Direction.DOWN)
            .First(each => ChipPlaceSystem.CheckPlace(world, each.x, each.y, 0, hut));
        Assert.True(ChipPlaceSystem.PlaceChip(world, cell.x, cell.y, 0, hut, [cell], skipConstruction: true));
        // Some huts widen a town.
        Assert.True(CheckCells() > own);

        Entity widener = MapSystem.GetMapChip(world.map, cell.x, cell.y, building: true)!;
        widener.AddConstruction(realm.Town.town.townhall.mapChip.dataId, 0, [cell], oldMapChipDataIds: null, 0, 9, 0, 0, sebFrame: 0, sebLayer: -1,
            overrideUnitWidht: -1, overrideUnitHeight: -1, workerId: -1, parentXi: cell.x, parentYi: cell.y);
        CheckCells();
        widener.RemoveConstruction();
        CheckCells();
        DestructSystem.DestructChip(widener, addStock: false, smoke: false, playSe: false);
        // A town loses the ground that it had from a hut, once the hut is torn down.
        Assert.Equal(own, CheckCells());

        realm.Town.Destroy();
        // Land without a town belongs to nobody.
        Assert.Equal(0, CheckCells());

        // Counts the cells that belong to a town, and compares each with what a walk over all towns says, also beside the map.
        int CheckCells()
        {
            int count = 0;
            for (int y = -20; y < world.map.height + 20; y++)
                for (int x = -20; x < world.map.width + 20; x++)
                {
                    Entity[] expected = Array.FindAll(towns.townsCache, town => TownSystem.IsTownTerritory(town, x, y));
                    if (expected.Length > 0) count++;
                    if (towns.SearchTown(x, y) != expected.FirstOrDefault() || !towns.SearchTowns(x, y).SequenceEqual(expected)) Assert.Fail($"Cell {x}, {y}");
                }
            return count;
        }
    }

    private static MapChipData FindHut() =>
        Data.mapChipData.First(chip => chip is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1, needsConstruction: true });

    private static IEnumerable<Vector2D<int>> FindSites(TownComponent town, MapChipData chip) =>
        CellUtil.GetRange(town.xi, town.yi, town.width, town.height, Direction.DOWN)
            .Where(cell => ChipPlaceSystem.CheckPlace(Realm.World, cell.x, cell.y, 0, chip));

    [Fact]
    public void Burn_marks_keep_nobody_from_building()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        MapChipData hut = FindHut();
        Vector2D<int>[] cells = [.. FindSites(realm.Town.town, hut).Take(2)];
        ConstructionSystem sites = world.GetSystem<ConstructionSystem>();
        int before = sites.GetConstructionCount();
        Assert.True(ChipPlaceSystem.PlaceChip(world, cells[0].x, cells[0].y, 0, hut, [cells[0]], rebuild: true));
        // Burn marks keep no builders busy; only what the player has ordered does.
        Assert.Equal(before, sites.GetConstructionCount());
        Assert.True(ChipPlaceSystem.PlaceChip(world, cells[1].x, cells[1].y, 0, hut, [cells[1]], constructStart: true));
        Assert.Equal(before + 1, sites.GetConstructionCount());
    }

    /// <summary>Nobody lives there yet.</summary>
    internal static Entity FoundSecondTown(Realm realm)
    {
        World world = Realm.World;
        (MapChipRectComponent old, MapChipData hall) = (realm.Town.town.townhall.mapChipRect, realm.Town.town.townhall.mapChip.data);
        List<Vector2D<int>> cells = CellUtil.GetRange(old.xi - 40, old.yi - 40, 80, 80, Direction.DOWN)
            .Select(cell => CellUtil.GetRange(cell.x, cell.y, hall.sizeWidth, hall.sizeHeight, Direction.DOWN))
            .First(range => range.TrueForAll(cell => ChipPlaceSystem.CheckPlace(world, cell.x, cell.y, 0, hall)));
        Assert.True(ChipPlaceSystem.PlaceChip(world, cells[0].x, cells[0].y, 0, hall, cells, skipConstruction: true));
        // A new town asks for its name.
        Assert.Contains(AppData.formMan.EnumerateForms(), form => form is NewTownhall);
        realm.Run.Step(5);
        return world.GetSystem<TownSystem>().townsCache[1];
    }

    [Fact]
    public void A_press_on_a_study_leads_to_the_town_that_pays_for_it()
    {
        using var realm = new Realm(1);
        GrownRealm.ClearFog(Realm.World);
        Entity second = FoundSecondTown(realm);
        _ = FoundSecondTown(realm);
        GrownRealm.LetNobodyTalk();
        State.PopAllSubForms();
        ResearchSystem studies = Realm.World.GetSystem<ResearchSystem>();
        model.research.Research study = studies.researches.First(r => r.data.GetCostType(1) != -1);
        study.data.Find(isNew: false);
        studies.AttachResearcher(study, realm.People[0]);
        TownSystem towns = Realm.World.GetSystem<TownSystem>();
        towns.SetCurrentTown(second);
        realm.Open(new ResearchSelect(wanted: study.data));
        // The list of studies opens for the town in view.
        Assert.Equal(second, towns.currentTown);
        // The town of whoever studies gives the materials: while another town is in view, the list says which one to choose.
        Assert.Contains(Language.LT("Not begun yet: choose <0> above", realm.Town.town.shownName), string.Concat(realm.Read()));
        realm.Press(Canvas.KEY_SELECT);
        // A press on a study leads to the town that pays for it.
        Assert.Equal(realm.Town, towns.currentTown);

        // The player can look at the other one, whose materials aren't for this study: its signs, too, lead back.
        int material = study.data.GetCostType(0);
        foreach (Entity town in towns.townsCache) Param.SetValue(town, material, 1, force: true);
        int line = Realm.Top!.select_;
        realm.Press(Canvas.KEY_RIGHT);
        Assert.Equal(second, towns.currentTown);
        // Now the study's own town lacks something, too.
        Assert.Contains(Language.LT("For materials, choose <0> above", realm.Town.town.shownName), string.Concat(realm.Read()));
        for (int i = 0; i < 2; i++)
        {
            // A press in another town pays nothing yet, and leads back to the town that pays.
            Assert.Equal(0, study.points![0]);
            Realm.Top.select_ = line;
            realm.Press(Canvas.KEY_USER2);
            Assert.Equal(realm.Town, towns.currentTown);
        }
        // The next press pays with that town's material only.
        Assert.Equal((1, 0, 1), (study.points![0], State.GetPoint(material, realm.Town), State.GetPoint(material, second)));

        // The town of whoever is chosen for the next study pays for it.
        Entity thinker = TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).First(e => e != realm.People[0]);
        model.research.Research next = studies.researches.First(r => r != study);
        next.data.Find(isNew: false);
        residents.Life.Teach(thinker, SkillData.TYPE_RESEARCH);
        thinker.ai.bl.Set(BKL.LAB_ENTITY_ID, realm.Build(MapChipData.CATEGORY_LAB).id);
        towns.SetCurrentTown(second);
        realm.Open(new ResearchSelect(wanted: next.data));
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<ResearcherSelect>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        Assert.Equal((thinker.id, realm.Town), (next.researcherId, towns.currentTown));
    }

    [Fact]
    public void Towns_that_are_ready_rise_together()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        Entity[] towns = [realm.Town, FoundSecondTown(realm)];
        GrownRealm.LetNobodyTalk();
        // What letters have begun to bring would cover the scenes.
        State.delayEvents_.Clear();
        State.PopAllSubForms();
        // Towns are told apart by the roofs of their halls.
        Assert.NotEqual(towns[0].town.townhall.image.texId, towns[1].town.townhall.image.texId);
        foreach (Entity town in towns)
        {
            town.parameter[Param.Rank].exp = town.parameter[Param.Rank].maxExp;
            foreach (Cost cost in GetRankCosts(town)) Param.SetValue(town, cost.PointType, cost.Value + 1, force: true);
        }
        Cost dearest = GetRankCosts(towns[0]).MaxBy(cost => cost.Value);
        Param.SetValue(towns[0], dearest.PointType, dearest.Value - 1, force: true);
        // A town that lacks something doesn't rise with the others.
        Assert.Equal([towns[1].town.townhall], Realm.World.GetSystem<TownSystem>().FindReadyHalls(towns[1].town.townhall));
        Param.SetValue(towns[0], dearest.PointType, dearest.Value + 1, force: true);

        Realm.World.GetSystem<TownSystem>().SetCurrentTown(realm.Town);
        realm.Open(SubForm.CreateFacilityLvupConfirm(towns[1].town.townhall));
        // The town whose hall is touched comes into view, and stays there when all rise.
        Assert.Equal(towns[1], Realm.World.GetSystem<TownSystem>().currentTown);
        realm.Press(Canvas.KEY_USER2);
        Assert.Equal(towns[1], Realm.World.GetSystem<TownSystem>().currentTown);
        // One press lets all towns rise that are ready, and each takes its time.
        Assert.All(towns, town => Assert.True(town.town.townhall.facility.remainingUpgradeTimeMillis > 0));
        // Each town has paid for its own rank.
        Assert.All(towns, town => Assert.All(GetRankCosts(town), cost => Assert.Equal(1, State.GetPoint(cost.PointType, town))));
        // While a town rises nobody is asked to pay for it again.
        Assert.All(towns, town => Assert.False(TownSystem.CanRankup(town)));

        int glints = State.GetCoin(), bonus = towns.Sum(town => Data.rankData[Param.GetValue(town, Param.Rank) + 1].bonusCoin);
        towns[0].town.townhall.facility.upgradeFinishTimeMillis = AppData.GetTimeMillis() - 1;
        towns[1].town.townhall.facility.upgradeFinishTimeMillis = AppData.GetTimeMillis() + 500;
        Assert.True(realm.Run.Await(() =>
        {
            if (Find<Levelup>() > 0) return true;
            State.PopAllSubForms();
            return false;
        }, 100_000));
        // Towns that rise together all get their next rank, and the player gets the glints of each.
        Assert.All(towns, town => Assert.Equal(2, Param.GetValue(town, Param.Rank)));
        Assert.Equal(glints + bonus, State.GetCoin());
        // The guide may welcome the player just then. One scene tells of both.
        realm.Listen();
        Assert.Equal((1, 1), (Find<Levelup>(), Find<RankUp>()));
        Assert.IsType<Levelup>(Realm.Top);
        realm.Run.Step(5);
        realm.Press(Canvas.KEY_SELECT);
        List<string> scene = realm.Read();
        Assert.All(towns, town => Assert.Contains(scene, text => text.Contains($"{town.town.shownName}: 1 → 2")));
        Realm.Top.Pop();
        realm.Run.Step(30);
        Assert.IsType<RankUp>(Realm.Top);
        List<string> box = realm.Read();
        // The glints of both towns are told as one sum, and so is the room for people.
        Assert.Contains(box, text => Realm.Has(text, bonus.ToString()));
        Assert.Contains(SubForm.LT("<0>人追加", 2 * (Data.rankData[2].maxResidents - Data.rankData[1].maxResidents)), box);

        static int Find<T>() => FormManager.GetInstance().EnumerateForms().OfType<T>().Count();
    }

    [Fact]
    public void Of_halls_that_need_what_the_realm_has_once_the_chosen_one_rises()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        Entity[] halls = [realm.Town.town.townhall, FoundSecondTown(realm).town.townhall];
        int[][][] items = Data.itemGroupData[halls[0].facility.data.levelupItemGroupId].items;
        int level = Array.FindIndex(items, pairs => pairs is [_]) + 1;
        (ItemData part, int count) = (Data.itemData[items[level - 1][0][0]], items[level - 1][0][1]);
        Realm.RepeatWhile(() => halls[0].facility.data.level < level, () => halls[0].facility.data.Levelup());
        foreach (Entity hall in halls)
        {
            Entity town = hall.facility.belongTown!;
            Param.SetValue(town, Param.Rank, level, force: true);
            town.parameter[Param.Rank].exp = town.parameter[Param.Rank].maxExp;
            foreach (Cost cost in GetRankCosts(town)) Param.SetValue(town, cost.PointType, cost.Value, force: true);
        }
        TownSystem towns = Realm.World.GetSystem<TownSystem>();
        part.AddStock(2 * count - 1 - part.stock);
        foreach (Entity hall in halls) Assert.Equal(hall, Assert.Single(towns.FindReadyHalls(hall)));
        part.AddStock(1);
        // Where there are parts enough for both halls, both can rise.
        Assert.Equal(2, towns.FindReadyHalls(halls[1]).Length);

        // Who can't pay any more when their turn comes pays nothing.
        part.SubStock(1);
        Realm.World.GetSystem<UpgradeSystem>().UpgradeHalls(halls);
        Assert.Equal([true, false], halls.Select(hall => hall.facility.isUpgrading));
        Assert.True(GetRankCosts(realm.Town).All(cost => State.GetPoint(cost.PointType, realm.Town) == 0), "a town pays for its rank also when several rise");
        Assert.All(GetRankCosts(halls[1].facility.belongTown!), cost => Assert.Equal(cost.Value, State.GetPoint(cost.PointType, halls[1].facility.belongTown)));
    }

    private static Cost[] GetRankCosts(Entity town) => town.town.townhall.facility.data.GetLvupCosts(town.town.townhall.facility.limitLevel);

    [Fact]
    public void A_building_goes_to_another_town_for_glints()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        Entity lab = realm.Build(MapChipData.CATEGORY_LAB);
        // A building can only change towns when there's another one.
        Assert.False(OffersOthers());
        Entity young = FoundSecondTown(realm);
        Assert.True(OffersOthers());
        State.AddCoin(100, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = State.GetCoin();
        // A new town takes no buildings away from others.
        Assert.Equal(realm.Town, lab.facility.belongTown);
        State.PopAllSubForms();
        realm.Open(SubForm.CreateBelongTownSelect(lab));
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        // It costs glints to give a building to another town: the player is asked.
        Assert.IsType<MessageDialog>(Realm.Top).select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // The chosen town has the building.
        Assert.Same(young, lab.facility.belongTown);
        // To give a building to another town costs its price in glints.
        Assert.Equal(glints - Define.PORT_BELONG_TOWN_SETTING_DIA_COST, State.GetCoin());

        bool OffersOthers()
        {
            State.PopAllSubForms();
            realm.Open(SubForm.CreateBelongTownSelect(lab));
            return GameView.GetInstance().GetComponent(GameView.ID_KEYPRESS, SubForm.KEY_BIT_RIGHT) != null;
        }
    }

    [Fact]
    public void People_leave_alone_what_belongs_to_another_town()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        Entity young = FoundSecondTown(realm);
        CellComponent hall = young.town.townhall.cell;
        (int xi, int yi, int step) = (hall.xi + 5, hall.yi + 5, Realm.World.map.stepX);
        Entity pile = Realm.World.CreateMaterial(xi * step, 0, yi * step, 1, 5);
        Param.SetValue(young.town.townhall, Param.HP, 1, force: false);
        realm.Run.Step(12);
        MapSystem.ChangeMapChip(Realm.World.map, xi, yi, MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GRASS)!.id);
        MapChipData lamp = Data.mapChipData.First(row => row?.name == "Street Lamp");
        Assert.True(ChipPlaceSystem.PlaceChip(Realm.World, xi + 1, yi, Direction.UP, lamp, [new(xi + 1, yi)], constructStart: true, constructEnd: false));
        Entity site = MapSystem.GetMapChip(Realm.World, new Vector2D<int>(xi + 1, yi), building: true)!;
        // In another town people mend nothing, pick nothing up, mow nothing and build nothing.
        Assert.Equal((false, false, false, false), Decide(realm.Town));
        // In their own town they mend what is damaged, fetch what lies about, mow and build.
        Assert.Equal((true, true, true, true), Decide(young));

        (bool Mends, bool PicksUp, bool Mows, bool Builds) Decide(Entity town)
        {
            Entity carpenter = Realm.World.CreateHuman(xi * step, 0, yi * step, Direction.UP,
                Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, group: Define.JOB_CARPENTER }).id, 0, townEntity: town);
            TownSystem.AttachResident(Realm.World, town, carpenter);
            (carpenter.cell.xi, carpenter.cell.yi) = (xi, yi);
            bool mends = AISystem.DecideRepairing(carpenter);
            AISystem.ChangeState(carpenter, HumanComponent.STATE_WANDER, 0);
            bool picksUp = AISystem.DecideGathering(carpenter) && pile.gatherable.carrier == carpenter;
            // When somebody else has it by now, they take what grows around.
            AISystem.ChangeState(carpenter, HumanComponent.STATE_WANDER, 0);
            AISystem.ChangeState(carpenter, HumanComponent.STATE_GATHER, 0);
            bool mows = carpenter.ai.HasCommand(AISystem.SCR_GATHER);
            AISystem.ChangeState(carpenter, HumanComponent.STATE_WANDER, 0);
            Realm.World.GetSystem<ConstructionSystem>().SearchAndConstruction();
            return (mends, picksUp, mows, site.construction.workerId != -1);
        }
    }

    [Fact]
    public void A_store_is_its_own_towns_and_pep_is_everybodys()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        const int best = 71;
        State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = best;
        Entity young = FoundSecondTown(realm);
        // Late in a realm buildings are dear: even the hall of a young town has room for what they cost.
        AssertRoom(young, best);
        Rise(realm.Town, best + 1);
        // When one town reaches rank 72, every town has room for at least 72 of each material.
        AssertRoom(young, best + 1);
        State.PopAllSubForms();

        MapChipData store = Data.mapChipData.First(row => row?.name == "Wood Store");
        (int Old, int Young) before = (State.GetMaxPoint(Param.Wood, realm.Town), State.GetMaxPoint(Param.Wood, young));
        Vector2D<int> place = FindSites(young.town, store).First();
        Assert.True(ChipPlaceSystem.PlaceChip(Realm.World, place.x, place.y, 0, store, [place], skipConstruction: true));
        realm.Run.Step(2);
        // A store makes room in its own town only.
        Assert.Equal(before.Old, State.GetMaxPoint(Param.Wood, realm.Town));
        Assert.True(State.GetMaxPoint(Param.Wood, young) > before.Young);
        foreach (Entity town in new[] { realm.Town, young }) Param.SetValue(town.town.townhall, Param.Stamina, 4, force: true);
        // All halls give their pep together.
        Assert.Equal(2, State.SubStamina(6));
        // What one hall has no room for goes into the next.
        foreach (Entity town in new[] { realm.Town, young })
            Param.SetValue(town.town.townhall, Param.Stamina, Param.GetMaxValue(town.town.townhall, Param.Stamina) - 2, force: true);
        State.AddStamina(4);
        Assert.Equal(State.GetMaxStamina(), State.GetStamina());
        State.SubStamina(State.GetStamina());
        Entity pump = realm.Town.town.townhall;
        Param.SetValue(pump, Param.StaminaStock, State.GetMaxStamina(), force: true);
        Realm.World.GetSystem<StaminaSystem>().CollectStaminaFrom(pump, playsSe: false, showsToast: false);
        // Pep that is fetched at one hall fills the others, too.
        Assert.Equal(State.GetMaxStamina(), State.GetStamina());

        static void AssertRoom(Entity town, int room) => Assert.All(new[] { Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone },
            material => Assert.InRange(State.GetMaxPoint(material, town), room, int.MaxValue));
    }

    [Fact]
    public void What_stands_in_a_town_is_neither_moved_to_another_one_nor_changes_places_with_what_is_there()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        Entity young = FoundSecondTown(realm);
        MapChipData lamp = Data.mapChipData.First(row => row?.name == "Street Lamp");
        Vector2D<int>[] sites = [FindSites(realm.Town.town, lamp).First(), .. FindSites(young.town, lamp).Take(2)];
        Entity[] lamps = [.. sites.Take(2).Select(cell =>
        {
            Assert.True(ChipPlaceSystem.PlaceChip(Realm.World, cell.x, cell.y, 0, lamp, [cell], skipConstruction: true));
            return MapSystem.GetMapChip(Realm.World, cell, building: true)!;
        })];
        State.frmGame.ChangeState(GameForm.STATE_REPLACE);
        foreach (Vector2D<int> cell in sites)
        {
            world.DecorationTests.Aim(realm, cell.x, cell.y);
            realm.Press(Canvas.KEY_SELECT);
        }
        // What belongs to a town can't be moved onto the ground of another one.
        Assert.Equal(lamps, sites.Take(2).Select(cell => MapSystem.GetMapChip(Realm.World, cell, building: true)));
    }

    [Fact]
    public void A_town_is_given_up_once_nobody_lives_there_and_takes_along_what_it_had()
    {
        using var realm = new Realm(1);
        World world = Realm.World;
        GrownRealm.ClearFog(world);
        Entity young = FoundSecondTown(realm), hall = young.town.townhall;
        // Nobody lives in a new town, not even the ruler.
        Assert.Equal(0, TownSystem.CountResidents(world, young));
        // Every new town begins with the lowest rank.
        Assert.Equal(1, Param.GetValue(young, Param.Rank));
        MapChipData lamp = Data.mapChipData.First(row => row?.name == "Street Lamp"), plot = Data.mapChipData.First(row => row?.name == "Plot S");
        Entity land = PlacePlot(young.town), other = PlacePlot(realm.Town.town);
        Vector2D<int> place = FindSites(young.town, lamp).First();
        Assert.True(ChipPlaceSystem.PlaceChip(world, place.x, place.y, 0, lamp, [place], skipConstruction: true));
        Entity lit = MapSystem.GetMapChip(world, place, building: true)!;
        int plots = plot.facilityData.stock;
        Entity port = world.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        port.facility.belongTown = young;

        TownSystem.AttachResident(world, young, realm.People[0]);
        // While somebody lives there, a town stays.
        Assert.False(MayGo(hall).All(isMet => isMet));
        TownSystem.AttachResident(world, realm.Town, realm.People[0]);
        // A town that is empty can go.
        Assert.DoesNotContain(false, MayGo(hall));
        MapChipData lantern = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1 }
            && row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND));
        Vector2D<int> site = FindSites(young.town, lamp).First(), edge = FindSites(young.town, lantern).Last();
        ChipPlaceSystem.PlaceChip(world, site.x, site.y, 0, lamp, [site], constructStart: true, constructEnd: false);
        // Those who live elsewhere don't build there.
        AISystem.ChangeState(realm.People[0], HumanComponent.STATE_WANDER, 0);
        world.GetSystem<ConstructionSystem>().SearchAndConstruction();
        Assert.Equal(-1, MapSystem.GetMapChip(world, site, building: true)!.construction.workerId);
        ChipPlaceSystem.PlaceChip(world, edge.x, edge.y, 0, lantern, [edge], skipConstruction: true);
        Entity park = realm.Build(MapChipData.CATEGORY_CART_PARK);
        AISystem.HireCarter(park, realm.People[0], young, Param.Wood, 0);
        lit.facility.FlagOn(FacilityComponent.FLAG_UPGRADING);
        world.GetSystem<EnemyBaseSystem>().Attack(world.CreateEnemyMonster(
            hall.position.x, 0, hall.position.z, Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 1));
        // A town can't be given up while a lantern widens its ground, something there is unfinished, a cart is on its way to it, or a Dozer attacks it.
        Assert.Equal([true, true, false, false, false, false, false], MayGo(hall));
        // Where the towns overlapped, the young one had counted a pasture among its own.
        Entity grass = realm.Build(MapChipData.CATEGORY_PASTURE, type: MapChipData.TYPE_PASTURE);
        BlockComponent pasture = world.GetSystem<BlockSystem>().SearchBlockContains(grass)!.block;
        pasture.townId = young.town.id;
        DestructSystem.DestructChip(world, hall.mapChipRect.xi, hall.mapChipRect.yi, CellUtil.GetRange(hall.mapChipRect.ToRect(), Direction.DOWN));
        realm.Live(2);
        // With its hall a town is gone.
        Assert.Equal([realm.Town], world.GetSystem<TownSystem>().townsCache);
        // What stood in a town goes with it.
        Assert.Equal((true, true), (lit.isDestroyed, land.isDestroyed));
        // The empty plots of a town that's gone are back in stock.
        Assert.Equal(plots + 1, plot.facilityData.stock);
        // What belongs to other towns stays.
        Assert.Equal((false, false), (park.isDestroyed, other.isDestroyed));
        Assert.Equal(realm.Town.town.id, pasture.townId);
        // Another town can have the port.
        Assert.Null(port.facility.belongTown);
        // The last town can't be given up.
        Assert.False(MayGo(realm.Town.town.townhall)[0]);

        Entity PlacePlot(TownComponent area)
        {
            LandPlaceSystem tool = world.GetSystem<LandPlaceSystem>();
            foreach (Vector2D<int> cell in CellUtil.GetRange(area.xi, area.yi, area.width, area.height, Direction.DOWN))
                if (MapSystem.GetMapChip(world, cell, building: true) is { mapChip.data.type: MapChipData.TYPE_TERRAIN })
                    MapSystem.ChangeMapChip(world.map, cell.x, cell.y, DataCache.groundData[0].id);
            Vector2D<int> corner = CellUtil.GetRange(area.xi, area.yi, area.width - plot.sizeWidth, area.height - plot.sizeHeight, Direction.DOWN)
                .First(cell => tool.CheckPlace(CellUtil.GetRange(cell.x, cell.y, plot.sizeWidth, plot.sizeHeight, Direction.DOWN)));
            tool.Place(plot, corner.x, corner.y, LandPlaceSystem.MODE_NEW_LAND, subsStock: true);
            return world.GetSystem<LandSystem>().SearchLand(corner.x, corner.y)!;
        }

        static bool[] MayGo(Entity hall) => Array.ConvertAll(DestructSystem.CreateConditionsOfTownHallDestruction(hall), condition => condition.IsMet);
    }

    [Fact]
    public void A_hut_that_widens_a_town_stays_as_long_as_something_needs_its_ground()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        GrownRealm.ClearFog(world);
        TownSystem towns = world.GetSystem<TownSystem>();
        MapChipData hut = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1 }
            && row.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND)), lamp = Data.mapChipData.First(row => row?.name == "Street Lamp");
        MapChipRectComponent hall = realm.Town.town.townhall.mapChipRect;
        Vector2D<int> cell = CellUtil.GetRange(hall.xi - 12, hall.yi - 12, 24, 24, Direction.DOWN)
            .First(each => ChipPlaceSystem.CheckPlace(world, each.x, each.y, 0, hut));
        int reach = hut.facilityData.validRange;
        List<Vector2D<int>> gained = CellUtil.GetRange(cell.x - reach, cell.y - reach, 2 * reach + 1, 2 * reach + 1, Direction.DOWN)
            .FindAll(each => towns.IsOutOfTownTerritory(each.x, each.y));
        // Most things stand in towns only.
        Assert.DoesNotContain(gained, each => ChipPlaceSystem.CheckPlace(world, each.x, each.y, 0, lamp));
        // No other hall stands on a town's ground.
        Assert.Empty(FindSites(realm.Town.town, realm.Town.town.townhall.mapChip.data));
        // Chairs stand in houses only.
        Assert.Empty(FindSites(realm.Town.town, Data.mapChipData.First(row => row?.name == "Armchair")));

        Vector2D<int> place = gained.First(each => MapSystem.GetMapChip(world, each, building: true)!.mapChip.data.type == MapChipData.TYPE_TERRAIN
            && MapSystem.GetMapChip(world, each, building: true)!.mapChip.data.category != MapChipData.CATEGORY_WATER);
        Assert.True(ChipPlaceSystem.PlaceChip(world, place.x, place.y, 0, lamp, [place], force: true, skipConstruction: true));
        Entity lit = MapSystem.GetMapChip(world, place, building: true)!;
        // What stands outside belongs to no town.
        Assert.Null(lit.facility.belongTown);
        Assert.True(ChipPlaceSystem.PlaceChip(world, cell.x, cell.y, 0, hut, [cell], skipConstruction: true));
        // What a wider town reaches becomes its own.
        Assert.Same(realm.Town, lit.facility.belongTown);
        // Nobody would use what isn't on the town's list.
        Assert.Contains(lit, towns.GetBuildings(realm.Town.town.id)!);
        Assert.False(ChipPlaceSystem.CheckPlace(world, cell.x + 1, cell.y, 0, hut), "A second one beside it widens nothing.");
        // A hut that widens a town stays while something stands on the ground that it brought.
        Assert.False(DestructSystem.CheckDestruct(world, cell.x, cell.y, hut));
        realm.Live(3);
        DestructSystem.CheckDestruct(world, cell.x, cell.y, hut, toast: true);
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_SELECT);
        // Whoever wants to remove the hut hears why it stays: not only houses hold it.
        Assert.Contains("Something stands on the land", realm.Read());
        Realm.State.PopAllSubForms();
        DestructSystem.DestructChip(lit, addStock: false, smoke: false, playSe: false);
        // Once nothing stands on that ground any more, the hut can go, too.
        Assert.True(DestructSystem.CheckDestruct(world, cell.x, cell.y, hut));
        MapChipData plot = Data.mapChipData.First(row => row?.name == "Plot S");
        LandPlaceSystem plots = world.GetSystem<LandPlaceSystem>();
        plots.SetMapChipData(plot);
        plots.SetLandSize(plot.sizeWidth, plot.sizeHeight);
        plots.Place(plot, place.x, place.y, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        Entity land = world.GetSystem<LandSystem>().SearchLand(place.x, place.y)!;
        // A hut that widens a town also stays while a plot lies on the ground that it brought.
        Assert.False(DestructSystem.CheckDestruct(world, cell.x, cell.y, hut));
        world.GetSystem<LandSystem>().DestroyLand(land);
        // Without the hut the town ends where it did.
        DestructSystem.DestructChip(MapSystem.GetMapChip(world, cell, building: true)!, addStock: false, smoke: false, playSe: false);
        Assert.True(towns.IsOutOfTownTerritory(place.x, place.y));
        // Where somebody's house stood, the plot is staked out again, also if no town reaches it any more.
        plots.Place(plot, place.x, place.y, LandPlaceSystem.MODE_NEW_LAND, subsStock: false);
        Assert.Equal(MapChipData.CATEGORY_CONSTRUCTION_RESERVED, MapSystem.GetMapChip(world, place, building: true)!.mapChip.data.category);
        foreach (Vector2D<int> fence in CellUtil.GetRect(place.x, place.y, plot.sizeWidth, plot.sizeHeight))
            MapSystem.ChangeMapChip(world.map, fence.x, fence.y, MapChipData.FirstDataTypeOf(MapChipData.TYPE_LAND_BOUNDARY)!.id);
        // The new house there gets its door, too: without it nobody could live there.
        Assert.True(ChipPlaceSystem.CheckPlace(world, place.x + 1, place.y, Direction.UP, MapChipData.FirstDataTypeOf(MapChipData.TYPE_ENTRANCE)));
    }

    /// <summary>With several towns the menus about one have arrows to the others, close to their own.</summary>
    [Fact]
    public void Arrows_between_towns_leave_those_below_them_free()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        FoundSecondTown(realm);
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL));
        realm.Run.Step(5);
        Assert.Null(Hands.FindStolenTouch());
    }

    [Fact]
    public void What_burned_down_stands_again_also_where_nobody_lives()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        GrownRealm.ClearFog(world);
        MapChipData hut = FindHut();
        Vector2D<int> place = FindSites(FoundSecondTown(realm).town, hut).First();
        Assert.True(ChipPlaceSystem.PlaceChip(world, place.x, place.y, 0, hut, [place], rebuild: true));
        // Burn marks show where a building has burned down.
        Assert.Equal(MapChipData.TYPE_BURNMARK, Standing().type);
        // What burned down is built anew in half the time.
        Assert.Equal(hut.facilityData.constructionTime / 2, MapSystem.GetMapChip(world, place, building: true)!.construction.endFrame);
        // What burned down stands again after a while, also in a town where nobody lives.
        Assert.True(realm.Live(() => Standing() == hut, hut.facilityData.constructionTime * 5));

        MapChipData spot = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_FISHING_SPOT);
        MapSystem.ChangeMapChip(world.map, place.x, place.y, Define.WATER_MAPCHIP_DATA_IDS[0]);
        ChipPlaceSystem.PlaceChip(world, place.x, place.y, 0, spot, [place], rebuild: true);
        Assert.True(realm.Live(() => Standing() == spot, spot.facilityData.constructionTime * 5));
        // Where people fished there's water again.
        Assert.Equal(MapChipData.CATEGORY_WATER, MapSystem.GetMapChip(world.map, place.x, place.y, building: false)!.mapChip.data.category);

        MapChipData Standing() => MapSystem.GetMapChip(world, place.x, place.y, building: true)!.mapChip.data;
    }

    /// <summary>A guest boards the ship, or somebody falls. Who rests unseen in the hall isn't touched in their place.</summary>
    [Fact]
    public void Somebody_may_leave_the_map_while_a_finger_is_on_them()
    {
        using var realm = new Realm(1);
        World world = Realm.World;
        CursorRenderSystem cursor = world.GetSystem<CursorRenderSystem>();
        Entity human = realm.People[0];
        human.Hide();
        // Who is out of sight isn't touched.
        Assert.Null(cursor.GetHuman(GetPlace().x, GetPlace().y));
        human.RemoveInvisible();
        foreach (bool leaves in new[] { false, true })
        {
            cursor.EndCatch();
            State.frmGame.ChangeState(GameForm.STATE_MAIN);
            world.Send(EventType.CameraTouchDown, GetPlace());
            if (leaves) human.Destroy();
            world.Send(EventType.CameraTouchClick, new Vector2D<int>(0, 0));
            // The one who is touched is held, unless they have gone by then.
            Assert.Equal(leaves ? null : human, cursor.catchHuman);
            State.PopAllSubForms();
        }

        Vector2D<int> GetPlace()
        {
            PositionComponent p = human.position;
            return new((int)p.x - (int)p.z, ((int)p.x + (int)p.z) / 2 - (int)p.y - 15);
        }
    }

    /// <summary>In dots from somebody's feet. A mouse is exact; a finger isn't. From afar a head before the hall's middle is a part of the hall.</summary>
    [Theory]
    [InlineData(Canvas.InputDevices.Mouse, true, 5, -20, 100, true)]
    [InlineData(Canvas.InputDevices.Mouse, true, 16, -20, 100, false)]
    [InlineData(Canvas.InputDevices.Mouse, false, 16, -20, 100, true)]
    [InlineData(Canvas.InputDevices.Touch, true, 16, -20, 100, true)]
    [InlineData(Canvas.InputDevices.Mouse, true, 0, -29, 100, true)]
    [InlineData(Canvas.InputDevices.Mouse, true, 0, -29, 50, false)]
    [InlineData(Canvas.InputDevices.Mouse, true, 0, -12, 50, true)]
    [InlineData(Canvas.InputDevices.Touch, true, 0, -29, 50, true)]
    public void Who_passes_by_a_building_is_meant_only_where_the_mouse_is_on_them(Canvas.InputDevices device, bool isAtHall, int dx, int dy, int zoom,
        bool isMeant)
    {
        using var realm = new Realm(1);
        State.frmGame.scale_ = zoom;
        World world = Realm.World;
        Entity human = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        int away = isAtHall ? 0 : 12;
        human.position.Set((hall.xi - away) * world.map.stepX, 0, (hall.yi - away) * world.map.stepZ);
        Vector2D<int> foot = Coordinate.CellLocationToIsometric(hall.xi - away, hall.yi - away, world.map.stepX, world.map.stepZ);
        Canvas.GetInstance().lastInputDevice_ = device;
        Assert.Equal(isMeant ? human : null, world.GetSystem<CursorRenderSystem>().GetHuman(foot.x + dx, foot.y + dy));
    }

    [Fact]
    public void A_touched_hall_is_its_own_towns_also_on_an_older_towns_land()
    {
        using var realm = new Realm(0);
        World world = Realm.World;
        TownSystem towns = world.GetSystem<TownSystem>();
        GrownRealm.ClearFog(world);
        Entity young = FoundSecondTown(realm);
        CellComponent touched = young.town.townhall.cell;
        realm.Town.town.territoryChips.Add(young.town.townhall);
        towns.ForgetTerritories();
        Assert.Equal(realm.Town, towns.SearchTown(touched.xi, touched.yi));

        Vector2D<int> place = Coordinate.CellLocationToIsometric(touched.xi, touched.yi, world.map.stepX, world.map.stepZ);
        towns.SetCurrentTown(realm.Town);
        // A touch on a building makes its town the chosen one, which stands in the corner.
        Assert.Equal(young, towns.SelectCurrentTown(place));
        towns.SetCurrentTown(realm.Town);
        Realm.Touch(resource.ButtonIds.AdventurerBed, young.town.townhall);
        // Who touches the sign over a building of another town turns to that town.
        Assert.Equal(young, towns.currentTown);

        // A button that lies over its land opens a menu of the town that was chosen, and a tool's tick lets that one pay.
        towns.SetCurrentTown(realm.Town);
        foreach ((bool isButton, int state, Entity chosen) in new[]
            { (true, GameForm.STATE_MAIN, realm.Town), (false, GameForm.STATE_LAND_PLACE, realm.Town), (false, GameForm.STATE_MAIN, young) })
        {
            (State.frmGame.touchButton_, State.frmGame.state_) = (isButton, state);
            world.Send(EventType.CameraTouchDown, place);
            Assert.Equal(chosen, towns.currentTown);
        }

        // What is brought to a hall is for the town of that hall.
        PositionComponent door = young.town.townhall.position;
        Entity load = world.CreateMaterial(door.x, 0, door.z, 1, 2);
        int id = load.material.data.GetParamId(), before = young.parameter.GetValue(id);
        world.Send(EventType.Dropoff, load);
        Assert.Equal(before + 2, young.parameter.GetValue(id));
    }

    /// <summary>
    /// Dozers defend a town from its huts and fight beside the owner of their corner, and couples begin with a second resident: somebody must be able to let
    /// them in.
    /// </summary>
    [Theory]
    [InlineData(MapChipData.CATEGORY_MONSTER_HUT, MapChipData.TYPE_BUILDING, resource.ButtonIds.SetMonsterEgg)]
    [InlineData(MapChipData.CATEGORY_MONSTER_ROOM, MapChipData.TYPE_FURNITURE, resource.ButtonIds.SetMonsterEgg)]
    [InlineData(MapChipData.CATEGORY_BED, MapChipData.TYPE_FURNITURE, resource.ButtonIds.AssignLodger)]
    public void Dozers_and_lodgers_can_be_let_into_their_home(int category, int type, int button)
    {
        using var realm = new Realm(0);
        Entity home = realm.Build(category, row => category != MapChipData.CATEGORY_BED || row.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE), type);
        // Over an empty home there's a sign that lets somebody in.
        Assert.True(HasSign(realm, home, button), realm.Run.Errors);
    }

    /// <summary>Once the player looks there.</summary>
    internal static bool HasSign(Realm realm, Entity place, int sign, int kind = GameView.ID_BUTTON, int frames = 2000) => realm.Run.Await(() =>
    {
        var view = GameView.GetInstance();
        State.PopAllSubForms();
        State.frmGame.SetCursor((int)(place.position.x - place.position.z), (int)(place.position.x + place.position.z) / 2);
        return Enumerable.Range(0, view.GetComponentLength()).Any(i => view.GetComponent(i) is var area && area.id == kind && area.value == sign);
    }, frames, seconds: 0);

    [Fact]
    public void Whatever_waits_for_the_player_has_its_sign()
    {
        const int ship = 39, call = 10, soon = 20;
        using var realm = new Realm(2);
        GrownRealm.LetNobodyTalk();
        GrownRealm.ClearFog(Realm.World);
        Entity tower = realm.Build("Lookout"), hut = realm.Build("Dozer Hut"), bell = realm.Build("Wedding Bell"), field = realm.Build("Melon Field"),
            port = Realm.World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        // A tower calls for a guard until it has one.
        Assert.True(HasSign(realm, tower, resource.ButtonIds.Unassigned));
        TownSystem.AttachStaff(tower, realm.People[0], 0);
        realm.Live(3);
        Assert.False(HasSign(realm, tower, resource.ButtonIds.Unassigned, frames: soon));
        // Who is in a hurry needn't wait for a building's next level.
        Realm.World.GetSystem<UpgradeSystem>().StartUpgrade(tower);
        tower.facility.data.upgradeFinishTimeMillis += 3_600_000;
        Assert.True(HasSign(realm, tower, resource.ButtonIds.SpeedUp));
        // Over a building that rises to its next level the player reads how long that still takes.
        Assert.Contains(realm.Read(), text => text is [_, _, ':', _, _, ':', _, _]);
        // The last seconds of a wait cost nothing.
        tower.facility.data.upgradeFinishTimeMillis = AppData.GetTimeMillis() + 15_000;
        realm.Live(3);
        Assert.False(HasSign(realm, tower, resource.ButtonIds.SpeedUp, frames: soon), "Glints are asked for the last seconds.");

        // The Wedding Bell has a sign only while a couple is close enough to marry.
        Assert.False(HasSign(realm, bell, resource.ButtonIds.MarriageSelect, frames: soon));
        CoupleSystem couples = Realm.World.GetSystem<CoupleSystem>();
        model.resident.Couple couple = couples.CreateCouple(realm.People[0], realm.People[1]);
        couples.AddCouple(couple);
        couple.FriendlyValue = 500;
        Assert.True(HasSign(realm, bell, resource.ButtonIds.MarriageSelect));
        State.PayCoin((int)State.GetCoin());
        // A price that the player can't pay is red.
        Assert.Contains(MarriageSystem.CalcMarriageDiaCost(couple).ToString(), realm.ReadRed());

        Entity egg = Realm.World.CreateEgg(0, 0, 0, 1, 3, 1);
        CellSystem.AddChild(hut, egg);
        egg.egg.hatchTimeMillis = AppData.GetTimeMillis() + 3_600_000;
        // An egg has a sign for what it needs, and another one when it hatches.
        Assert.False(HasSign(realm, hut, resource.ButtonIds.HatchingMonsterEgg, frames: soon), "An egg hatches an hour before its time.");
        Assert.True(HasSign(realm, hut, resource.ButtonIds.GrowMonsterEgg));
        egg.egg.hatchTimeMillis = 1;
        Assert.True(HasSign(realm, hut, resource.ButtonIds.HatchingMonsterEgg), "An egg doesn't hatch when its time is over.");
        egg.egg.monsterDataId = 1;
        Assert.True(Realm.World.GetSystem<EggSystem>().Hatch(egg, destroyEgg: true));
        realm.Live(3);
        // Where a Dozer lives, no further egg is asked for.
        Assert.False(HasSign(realm, hut, resource.ButtonIds.SetMonsterEgg, frames: soon));
        field.facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        // A worn field has a sign for what it needs.
        Assert.True(HasSign(realm, field, resource.ButtonIds.UseCountUnlock));

        // A ruined port calls no ship.
        port.facility.belongTown = realm.Town;
        port.facility.FlagOn(FacilityComponent.FLAG_LOCK);
        realm.Live(3);
        Assert.False(HasSign(realm, port, call, ship, soon));
        port.facility.FlagOff(FacilityComponent.FLAG_LOCK);
        port.facility.data.minWorkCost = port.facility.data.maxWorkCost = 4321;
        // A port without a ship offers to call one, and says what that costs.
        Assert.True(HasSign(realm, port, call, ship));
        Assert.Contains("4321", realm.Read());
        Realm.World.GetSystem<VisitorSystem>().CallShip(port);
        realm.Live(3);
        // While a ship lies in the port, no other is called.
        Assert.False(HasSign(realm, port, call, ship, soon));
    }

    /// <summary>Hunts and one's own records are there for everybody; whatever takes other players waits until there's a way to them.</summary>
    [Fact]
    public void Buildings_for_many_players_come_with_a_server()
    {
        using var realm = new Realm(2);
        FacilitySystem facilities = Realm.World.GetSystem<FacilitySystem>();
        foreach (int category in new[] { MapChipData.CATEGORY_CAMPAIGN, MapChipData.CATEGORY_RANKING })
        {
            Entity board = realm.Build(category);
            // The Record Board is one of the buildings that come only with a server, the Notice Pillar isn't.
            Assert.Equal(category == MapChipData.CATEGORY_RANKING, board.mapChip.data.needsServer);
            facilities.OpenSpecialFacility(board);
            realm.Run.Step(40);
            // Each board opens its menu, also without a server.
            Assert.True(FormManager.GetInstance().GetTopForm() != State.frmGame, board.mapChip.data.name);
            Assert.Equal("", realm.Run.Errors);
            State.PopAllSubForms();
            realm.Run.Step(2);
        }
        EventData letters = Data.eventData.First(
            row => row?.execScript?.Any(line => line[0] == (int)Script.Type.Building && Data.mapChipData[line[1]].IsFriendCenter) == true);
        State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 30;
        // Letters about a building for friends wait until there's a server.
        Assert.False(State.CheckTerm(letters.id));
        lumet.common.cfg.Deployment.GameHost = "https://game.test/";
        try
        {
            Assert.True(State.CheckTerm(letters.id));
        }
        finally
        {
            lumet.common.cfg.Deployment.GameHost = "";
        }
    }

    [Fact]
    public void A_warm_spring_becomes_a_hot_one()
    {
        using var realm = new Realm(0);
        Entity spring = realm.Build(MapChipData.CATEGORY_FACILITY, chip => chip.facilityData.evolutionChipId != -1);
        MapChipData better = Data.mapChipData[spring.facility.data.evolutionChipId];
        TownComponent town = realm.Town.town;
        // A Hot Spring is built over a Warm Spring, and nowhere else.
        Assert.All(CellUtil.GetRange(town.xi, town.yi, town.width, town.height, Direction.DOWN), cell => Assert.Equal(
            MapSystem.GetMapChip(Realm.World, cell, building: true)!.mapChip.data == spring.mapChip.data,
            ChipPlaceSystem.CheckPlace(Realm.World, cell.x, cell.y, 0, better)));
        (FacilityData warm, FacilityData hot) = (spring.facility.data, better.facilityData);
        realm.Build(spring.mapChip.data);
        Realm.World.GetSystem<UpgradeSystem>().StartUpgrade(spring);
        Assert.True(ChipPlaceSystem.EvolveChip(Realm.World, spring.cell.xi, spring.cell.yi, better));
        Assert.Equal((better.name, better.img), (spring.mapChip.data.name, spring.image.texId));
        warm.upgradeFinishTimeMillis = 1;
        // The next level that Warm Springs were to get comes to them, and not to Hot Springs.
        Assert.True(realm.Live(() => warm.level == 2, 200) && hot.level == 1);
        Assert.Equal("", realm.Run.Errors);
    }

    /// <summary>Studies and presents stand at the edge of the map, and haven't a window each. News that waits for the player's hands keeps its order.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_rank_is_told_before_what_it_brings(bool byHand)
    {
        using var realm = new Realm(3);
        Realm.State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] = 9;
        Parameter rank = realm.Town.parameter[Param.Rank];
        rank.Set(9, 99, force: true);
        realm.Live(1000);
        UpgradeSystem upgrades = Realm.World.GetSystem<UpgradeSystem>();
        FacilityData plot = Data.mapChipData.First(row => row?.name == "Plot M").facilityData;
        int plots = plot.stock;
        for (int next = 10; next <= 12; next++)
        {
            if (next == 12) Realm.State.save.ints[AppData.SAVEI_BEST_TOWN_RANK] = 40;
            rank.exp = rank.maxExp = 5;
            upgrades.StartUpgrade(realm.Town.town.townhall);
            UpgradeSystem.FinishSoon(realm.Town.town.townhall);
            List<SubForm> told = [];
            bool isLine = false;
            for (int i = 0, quiet = 0; i < 4000 && quiet < 400; i++, quiet++)
            {
                realm.Run.Step();
                isLine |= Realm.Tells($"{realm.Town.town.shownName} has rank {next}");
                if (Realm.Top is not { } top) continue;
                quiet = 0;
                if (told.LastOrDefault() != top) told.Add(top);
                if (byHand && i % 12 == 0)
                    realm.Run.Host.Script.Enqueue([new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return)]);
                else if (!byHand && i % 3 == 0) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            }
            string order = string.Join(" ", told.Select(form => form.GetType().Name));
            // When its hall has grown, a town has its next rank.
            Assert.Equal(next, rank.value);
            // Rank 10 brings a letter with a larger plot.
            Assert.Equal(plots + 1, plot.stock);
            // A new rank is told first, and then what it brings.
            if (next < 12) Assert.Equal(next == 10 ? "Levelup Talk Highscore MessageBox RankUp Talk" : "Levelup RankUp", order);
            // A rank that another town has had before is told in a line at the edge of the map, and not in a window.
            Assert.Equal((next == 12, next < 12), (isLine, told.Exists(form => form is Levelup or RankUp)));
        }
    }
}
