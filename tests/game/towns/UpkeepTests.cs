using model.research;
using model.survey;
using static tests.residents.Life;

namespace tests.towns;

/// <summary>What the buildings of a town take, and what ends, comes back or waits there.</summary>
public class UpkeepTests
{
    private const int LongWait = 1_000_000;

    private static AppData State => Realm.State;

    private static World World => Realm.World;

    /// <summary>As the town's people do, on a site.</summary>
    private static Entity Raise(Realm realm, string name)
    {
        MapChipData chip = Data.mapChipData.First(row => row?.name == name);
        TownComponent town = realm.Town.town;
        Vector2D<int> cell = CellUtil.GetRange(town.xi, town.yi, town.width, town.height, 2).First(cell =>
            ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, chip)
            && ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, chip, [cell], constructStart: true, constructEnd: false));
        ConstructionSystem.CompleteConstructionImmediately(MapSystem.GetMapChip(World, cell, building: true));
        // Once its builders are done, a building stands there.
        Assert.True(realm.Live(() => MapSystem.GetMapChip(World, cell, building: true)!.mapChip.data == chip, 100));
        return MapSystem.GetMapChip(World, cell, building: true)!;
    }

    /// <summary>Lets glints end what goes on, and answers how many it took.</summary>
    private static int Hurry(Realm realm, Func<bool> goesOn)
    {
        int glints = State.GetCoin();
        for (int i = 0; i < 10 && goesOn(); i++)
        {
            if (Realm.Top is MessageDialog question) question.select_ = SubForm.Yes;
            realm.Press(Canvas.KEY_SELECT);
        }
        return glints - State.GetCoin();
    }

    [Fact]
    public void What_is_worn_rests_until_it_gets_what_it_needs()
    {
        using var realm = new Realm(0);
        GrowSystem nature = World.GetSystem<GrowSystem>();
        State.ExecuteScript([(int)Script.Type.ReleaseAllAnimals]);
        foreach (string name in new[] { "Melon Field", "Feed Trough" })
        {
            Entity place = Raise(realm, name);
            ItemData cure = Data.itemData[place.facility.data.useCountLimitUnlockItemId];
            Param.SetValue(place, Param.UseCount, Param.GetMaxValue(place, Param.UseCount) - 1, force: true);
            for (int i = 0; i < 100; i++) nature.Update(0);
            if (place.hasGatherable) AISystem.Exhaust(RealmSystem.GetKing(World)!, place, levels: true);
            for (int i = 0; i < 100; i++) World.GetSystem<AnimalSystem>().Update(0);
            List<string> told = [];
            // A touch on the padlock over a worn-out place brings a message when the town lacks the item that makes the place good again.
            Assert.True(Realm.IsAnswered(() =>
            {
                Realm.Touch(resource.ButtonIds.UseCountUnlock, place);
                told = realm.Read();
            }));
            // Whoever lacks what a worn place needs is told which shop sells it.
            Assert.Contains(told, text => text.Contains(cure.name) && text.Contains(MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_MATRIAL_SHOP)!.name));
            // A worn-out place, such as a field or a feed trough, rests until the player gives it the item that it needs.
            Assert.True(place.facility.isUseCountLocked, name);
            State.AddItem(realm.Town, cure, 2);
            int owned = State.GetItemStock(realm.Town, cure), animals = CountAnimals();
            realm.LookAt(place.cell.xi, place.cell.yi);
            // Once the town has the item that makes a worn-out place good again, a sign to touch hangs over the place.
            Assert.True(realm.Run.Await(() => realm.CountOnMap(State.resCom, ResCom.UseLabel) == 1, 100, seconds: 0), "Nobody sees what would help.");
            // Until a place gets what helps, nothing grows there.
            for (int i = 0; i < 50; i++) nature.Update(0);
            Assert.False(place.hasGatherable);

            Realm.Touch(resource.ButtonIds.UseCountUnlock, place);
            // A press on its sign gives a worn place what it needs.
            Assert.Equal((false, 0), (place.facility.isUseCountLocked, Param.GetValue(place, Param.UseCount)));
            // What a worn place is given is taken from the store.
            Assert.Equal(owned - 1, State.GetItemStock(realm.Town, cure));
            // Where animals are fed, the first one comes as soon as the trough has what it needs.
            Assert.Equal(name == "Feed Trough", CountAnimals() > animals);
        }

        static int CountAnimals() => World.GetSubSet(ComponentType.Monster).entities.Count(e => e.monster.data.type == MonsterData.TYPE_ANIMAL);
    }

    [Fact]
    public void A_piece_that_everybody_has_seen_makes_way_for_the_next_one()
    {
        using var realm = new Realm(0);
        Entity shelf = realm.Build("Art Stand");
        CollectionData[] art = [.. Data.collectionData.Where(row => row?.category == CollectionData.CATEGORY_ART).Take(2)];
        int museum = Data.houseData.First(row => row?.category == HouseData.CATEGORY_MUSEUM).id;
        Entity house = World.CreateEntity(EntityType.Base, isDraft: false).AddLand(0, 0, museum,
            shelf.cell.xi - 1, shelf.cell.yi - 1, 4, 4, 0, residents: [], furnitures: [shelf]);
        CellSystem.AddChild(shelf, World.CreateProduct(0, 0, 0, (int)DataTypes.Collection, art[0].id, 1));
        art[1].Find(false);
        art[1].AddStock(1);
        int looks = AISystem.GetExhibitWatchCountLimit(AISystem.SearchExhibit(shelf)!);
        // A piece that everybody has seen makes way, unless the player has switched that off.
        foreach ((int setting, int more, int shown) in ((int, int, int)[])[(1, 1, 0), (0, 0, 0), (0, 1, 1)])
        {
            State.sysSave.ints![AppData.SYSSAVEI_EXHIBIT_AUTO_REPLACE] = setting;
            Param.SetValue(shelf, Param.UseCount, looks + more, force: true);
            World.Send(EventType.AddedExhibitUseCount, new AddedExhibitUseCountEventArgs(shelf, house));
            World.GetSystem<CollectionSystem>().Update(0);
            Assert.Equal((setting, art[shown].id), (setting, AISystem.SearchExhibit(shelf)!.product.dataId));
        }
        // A piece that has just come on show in place of another one counts as seen by nobody yet.
        Assert.Equal(0, Param.GetValue(shelf, Param.UseCount));
        // A piece that takes another one's place comes out of stock.
        Assert.Equal(0, art[1].stock);

        // A mark says when a piece on show has bored everybody.
        realm.LookAt(shelf.cell.xi, shelf.cell.yi);
        Assert.Equal(0, CountMarks());
        Param.SetValue(shelf, Param.UseCount, AISystem.GetExhibitWatchCountLimit(AISystem.SearchExhibit(shelf)!) + 1, force: true);
        Assert.True(realm.Run.Await(() => CountMarks() == 1, 100, seconds: 0), "Nothing marks a piece that has bored everybody.");

        // Whoever has pieces replaced by themselves from now on finds those renewed that have bored everybody before.
        art[0].AddStock(1);
        Param.SetValue(shelf, Param.UseCount, looks + 1, force: true);
        World.Send(EventType.ChangedExhibitAutoReplaceSetting, new ChangedExhibitAutoReplaceSettingEventArgs(true));
        World.GetSystem<CollectionSystem>().Update(0);
        Assert.Equal((0, 0), (Param.GetValue(shelf, Param.UseCount), art[0].stock));

        // Each kind of house shows what it's for.
        foreach ((int kind, int category) in new[]
            { (HouseData.CATEGORY_INSECTARIUM, CollectionData.CATEGORY_INSECT), (HouseData.CATEGORY_AQUARIUM, CollectionData.CATEGORY_FISH) })
        {
            CollectionData piece = Data.collectionData.First(row => row?.category == category);
            piece.Find(false);
            piece.AddStock(1);
            Assert.Same(piece, CollectionSystem.ChooseRow(kind));
            CollectionData cheap = Data.collectionData.First(row => row?.category == category && row.silverPrice < piece.silverPrice);
            cheap.Find(false);
            cheap.AddStock(1);
            // Of all bugs or fish that the player has, a Bug House or Aquarium mostly shows the dearest.
            Assert.InRange(Enumerable.Range(0, 300).Count(_ => CollectionSystem.ChooseRow(kind) == piece), 151, 300);
        }
        MonsterData beast = Data.monsterData.First(row => row?.Check(MonsterData.FLAG_FOR_ZOO) == true);
        beast.Find(false);
        beast.AddStock(1);
        // A zoo shows animals.
        Assert.Same(beast, CollectionSystem.ChooseRow(HouseData.CATEGORY_ZOO));

        int CountMarks()
        {
            State.PopAllSubForms();
            return realm.CountOnMap(State.resGadget, ResGadget.WornOutMark);
        }
    }

    [Fact]
    public void The_first_store_for_each_material_has_its_letter()
    {
        using var realm = new Realm(0);
        foreach ((int material, int letter) in new[]
            { (Param.Grass, 3), (Param.Wood, 4), (Param.Food, 5), (Param.Iron, 6), (Param.MagicStone, 7), (Param.Stamina, 25) })
        {
            // The letter about a store waits until there's one.
            Assert.True(State.IsFirstExecEvent(letter) && !IsOnItsWay());
            Entity store = Raise(realm, WarehouseSystem.GetStores(material)[0].name);
            // The first store for a material brings a letter, now or soon.
            Assert.True(IsOnItsWay() || !State.IsFirstExecEvent(letter), store.mapChip.data.name);
            // The player is told that a new store has been built.
            Assert.True(Realm.Tells(new BuildComplete(store.mapChip.data.id).Line));

            bool IsOnItsWay() => State.delayEvents_.Exists(waiting => waiting.script!.Any(line => line is [(int)Script.Type.Event, var id] && id == letter));
        }
    }

    [Fact]
    public void Pep_is_kept_in_vats_too()
    {
        using var realm = new Realm(0);
        Entity vat = realm.BuildStore(Param.Stamina);
        Param.Full(realm.Town.town.townhall, Param.Stamina);
        State.AddStamina(5);
        // What the hall has no room for isn't lost, but goes into the vats.
        Assert.Equal(5, Param.GetValue(vat, Param.Stamina));
    }

    [Fact]
    public void A_building_rises_for_its_price_in_its_time_and_no_higher_than_its_town()
    {
        using var realm = new Realm(0);
        Param.SetValue(realm.Town, Param.Rank, 2, force: true);
        Entity tower = realm.Build("Lookout");
        Vector2D<int> beside = CellUtil.GetRange(tower.cell.xi - 3, tower.cell.yi - 3, 7, 7, Direction.DOWN).First(cell =>
            ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, tower.mapChip.data)
            && ChipPlaceSystem.PlaceChip(World, cell.x, cell.y, 0, tower.mapChip.data, [cell], skipConstruction: true));
        Entity second = MapSystem.GetMapChip(World, beside, building: true)!;
        Cost[] price = tower.facility.data.GetLvupCosts(tower.facility.limitLevel);
        foreach (Cost cost in price) Param.SetValue(realm.Town, cost.PointType, cost.Value + 1, force: true);
        Entity mine = realm.Build("Iron Mine");
        (int strength, int ore) = (Param.GetMaxValue(tower, Param.HP), Param.GetMaxValue(mine, Param.Deposit));
        foreach (Entity damaged in (Entity[])[second, mine]) Param.SetValue(damaged, Param.HP, 1, force: true);
        // A building can rise as long as its town is higher.
        Assert.True(FacilitySystem.CanLevelUp(tower));
        realm.Open(SubForm.CreateFacilityLvupConfirm(tower));
        realm.Press(Canvas.KEY_SELECT);
        // The price is paid at once, and the work takes its time.
        Assert.True(price.Length > 0 && Array.TrueForAll(price, cost => State.GetPoint(cost.PointType, realm.Town) == 1));
        Assert.True(tower.facility is { isUpgrading: true, remainingUpgradeTimeMillis: > 0 });
        // While a building rises, nobody can pay for its next level.
        Assert.False(FacilitySystem.CanLevelUp(tower));

        tower.facility.data.upgradeFinishTimeMillis += LongWait;
        State.PopAllSubForms();
        Realm.Touch(resource.ButtonIds.SpeedUp, AppData.PackXY(tower.cell.xi, tower.cell.yi));
        realm.Run.Step(3);
        // To end the wait for a building's next level or a town's next rank costs 5 glints a minute.
        Assert.Equal((300, 3000), (UpgradeSystem.CalcSpeedUpCost(3600), UpgradeSystem.CalcSpeedUpCost(36_000)));
        // Glints end a wait at once.
        Assert.True(Hurry(realm, () => tower.facility.remainingUpgradeTimeMillis > 0) > 0);
        realm.Live(50);
        // The player is told when a building has reached its next level.
        Assert.True(Realm.Tells(new Levelup(tower, wasLocked: false).Line));
        Assert.False(tower.facility.isUpgrading);
        // No building has a higher level than its town.
        Assert.Equal((2, false), (tower.facility.level, FacilitySystem.CanLevelUp(tower)));
        // With a new level a building withstands more than before.
        Assert.True(Param.GetMaxValue(tower, Param.HP) > strength);
        // All buildings of a kind get a new level together.
        Assert.True(Param.GetMaxValue(second, Param.HP) > strength);
        // A new level of a building makes all buildings of its kind as good as new.
        Assert.Equal(Param.GetMaxValue(second, Param.HP), Param.GetValue(second, Param.HP));
        // A new level mends only the buildings of its own kind: others stay damaged.
        Assert.InRange(Param.GetValue(mine, Param.HP), 1, Param.GetMaxValue(mine, Param.HP) - 1);
        // A better mine holds more.
        Param.SetValue(realm.Town, Param.Rank, 20, force: true);
        for (int i = 0; i < 10; i++) FacilitySystem.RaiseLevel(mine);
        Assert.True(Param.GetMaxValue(mine, Param.Deposit) > ore);
    }

    [Fact]
    public void Fast_forward_brings_no_study_nearer_to_its_end()
    {
        using var realm = new Realm(1);
        State.SetStartFlag((int)AppData.StartFlag.HighSpeed, on: true);
        realm.Calm();
        Research study = Realm.StartStudy(realm.People[0], realm.Build("Thinking Shed"));
        long end = GetEnd();
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.KeyDown, (int)KeyCode.Alpha8)]);
        realm.Live(60);
        // The key for fast-forward lets time run faster.
        Assert.True(State.IsFastForward);
        // Studies go on during fast-forward.
        Assert.Equal(Research.State.Running, study.state);
        Assert.True(end - GetEnd() < 2000, $"A study ends {end - GetEnd()} ms earlier because of fast-forward.");

        long GetEnd() => study.remainingTimeMs + AppData.GetTimeMillis();
    }

    [Fact]
    public void A_study_is_done_once_and_leaves_its_thinker_free()
    {
        using var realm = new Realm(1);
        GrownRealm.LetNobodyTalk();
        ResearchSystem studies = World.GetSystem<ResearchSystem>();
        Entity thinker = realm.People[0], shed = realm.Build("Thinking Shed");
        Teach(thinker, SkillData.TYPE_RESEARCH);
        TownSystem.AttachStaff(shed, thinker, 0);
        Research study = studies.researches.First(r => r.data.maxLevel > 1), other = studies.researches.First(r => r != study);
        study.data.Find(false);
        studies.AttachResearcher(other, thinker);
        studies.AttachResearcher(study, thinker);
        // A thinker studies one thing at a time.
        Assert.Null(other.researcher);
        // Who has learnt to think finishes a study sooner.
        Assert.True(ResearchSystem.GetTimeMillis(study) < study.data.GetTimeMillis());

        realm.Open(new ResearchSelect(wanted: study.data));
        realm.Press(Canvas.KEY_USER4);
        Realm.Top!.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // The player can take a thinker off a study.
        Assert.False(studies.IsAttached(thinker));

        studies.AttachResearcher(study, thinker);
        study.points![0] = 1;
        thinker.skill.RemoveAllSkills(thinker, force: true);
        // Who has lost the skill meanwhile doesn't begin, and nothing that was put in is lost.
        Assert.Equal((false, 1), (studies.StartResearch(study), study.points![0]));
        Teach(thinker, SkillData.TYPE_RESEARCH);
        // What was put into a study is used up when it begins.
        Assert.True(studies.StartResearch(study));
        Assert.Equal(0, study.points![0]);
        // A study that goes on already isn't begun anew.
        Assert.False(studies.StartResearch(study));
        study.finishTimeMs += LongWait;
        int level = study.data.level;
        State.PopAllSubForms();
        study.data.researchMax = 77;
        realm.Open(new ResearchSelect(wanted: study.data));
        Assert.True(realm.Shows(() => Lib.MilliSecondsToString(study.remainingTimeMs)), "how long a study still takes");
        int dear = ResearchSystem.CalcCostToCompleteImmediately(study);
        study.finishTimeMs -= LongWait / 2;
        // The less time a study still takes, the fewer glints end it.
        Assert.InRange(ResearchSystem.CalcCostToCompleteImmediately(study), 1, dear - 1);
        study.finishTimeMs = AppData.GetTimeMillis() + 60 * 60_000 + 30_000;
        // To end a study at once costs 2 glints a minute.
        Assert.Equal(120, ResearchSystem.CalcCostToCompleteImmediately(study));
        // Glints end a study at once.
        Assert.True(Hurry(realm, () => study.state == Research.State.Running) > 0);
        // Whenever a study is done, its level rises: the next time it costs more. Its thinker is free.
        Assert.Equal((1, level + 1, false), (study.researchCount, study.data.level, studies.IsAttached(thinker)));
        // Who is done with a study does other things again.
        Assert.Equal(AIComponent.NoState, thinker.ai.priorityState);
        State.PopAllSubForms();
        realm.Open(new ResearchSelect(wanted: study.data));
        Assert.True(realm.Read().Contains("x76"), "how often a study can still be done");
        // What can be studied again stays in the list.
        Assert.Contains(study.data.name, realm.Read());
        study.data.researchMax = 1;
        realm.Run.Step(2);
        // What was studied as often as it can be leaves the list.
        Assert.DoesNotContain(study.data.name, realm.Read());

        State.PopAllSubForms();
        realm.Open(SubForm.CreateStaffAssignForm(shed)!);
        realm.Press(Canvas.KEY_USER2);
        // The player can take a thinker out of the shed.
        Assert.False(shed.facility.AnyStaff());
    }

    [Fact]
    public void A_survey_takes_its_time_and_is_over_once()
    {
        using var realm = new Realm(1);
        SurveySystem surveys = World.GetSystem<SurveySystem>();
        SurveyData place = Data.surveyData.First(row => row != null);
        CellComponent hall = realm.Town.town.townhall.cell;
        place.Find(false);
        place.terrain = -1;
        realm.Build("Bit Box");
        State.AddCoinDeposit(realm.Town, ItemData.SilverCoinItem!, 9);
        DispatchAreaSelectSystem goals = World.GetSystem<DispatchAreaSelectSystem>();
        Vector2D<int> spot = CellUtil.GetRange(hall.xi - 20, hall.yi - 20, 40, 40, Direction.DOWN).First(cell => CanSurvey(cell)
            && DispatchAreaSelectSystem.GetCost(realm.Town, cell.x, cell.y, realm.People[0]) > 0);
        int price = place.GetSilverCoinCost(), way = DispatchAreaSelectSystem.GetCost(realm.Town, spot.x, spot.y, realm.People[0]),
            pep = State.GetStamina();
        // Only what can be found there is offered, and what hasn't been found yet.
        SurveyData[] others = [.. Data.surveyData.Where(row => row != null && row != place).Take(3)];
        foreach (SurveyData other in others)
        {
            other.Find(false);
            (other.terrain, other.minAreaLevel, other.maxEarnableRewardCount) = (-1, 0, -1);
        }
        string[] names = [.. others.Select(other => other.name)];
        Assert.Equal(names, Show().Intersect(names));
        (others[0].terrain, others[1].minAreaLevel, others[2].maxEarnableRewardCount) = (99, 9999, 0);
        Assert.Empty(Show().Intersect(names));
        // The first press marks the place for the survey, the second one takes the mark away, and the third one marks it again.
        for (int i = 0; i < 3; i++) realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_USER1);
        State.PopAllSubForms();
        // The way to a survey costs pep.
        Assert.Equal(pep - way, State.GetStamina());
        // Nobody else surveys the same place meanwhile.
        Assert.False(CanSurvey(spot));
        // A survey costs bits, which come out of the town's boxes.
        Assert.InRange(price, 1, 9);
        Assert.Equal(9 - price, State.GetCoinDeposit(realm.Town, ItemData.SilverCoinItem!));
        Survey survey = Assert.Single(surveys.runningSurveys);
        // A survey takes its time.
        Assert.True(survey.RemainingTimeMillis > 0);
        long rested = place.cooldownFinishTimeMillis;
        place.cooldownFinishTimeMillis = 0;
        // Nothing is ready for another survey before the last one has ended, however long that takes.
        Assert.Contains(Language.LT("調査中"), Show());
        place.cooldownFinishTimeMillis = rested;
        State.PopAllSubForms();

        survey.FinishTimeMillis = AppData.GetTimeMillis() + 60 * 60_000 + 30_000;
        // To end a survey at once costs a glint a minute.
        Assert.Equal(60, SurveySystem.CalcCostToCompleteImmediately(survey));
        survey.FinishTimeMillis += LongWait;
        Assert.True(realm.Shows(MapSystem.GetMapChip(World, spot, building: true)!, text => text == Lib.TimeToString(survey.RemainingTimeSeconds)),
            "how long a survey still takes");
        Assert.True(Realm.Shows(surveys, AppData.RSRES_GAME, global::main.ResGame.SurveyTent), "a tent stands there");
        Realm.Touch(resource.ButtonIds.Survey, spot.x, spot.y);
        realm.Run.Step(3);
        // The button that leads to those who are out says when something waits there.
        ShortcutSystem trips = World.GetSystem<ShortcutSystem>();
        const int outings = ShortcutSystem.Dungeon - 1;
        Assert.Equal((1, 0), (trips.GetTargetsNum(outings), trips.GetButtonSebLayer(outings)));
        // Glints end a survey at once.
        Assert.True(Hurry(realm, () => survey.RemainingTimeMillis > 0) > 0);
        State.PopAllSubForms();
        // Once a survey is over, the small button that leads to outings shows so.
        Assert.Equal((1, 1), (trips.GetTargetsNum(outings), trips.GetButtonSebLayer(outings)));
        realm.LookAt(spot.x, spot.y);
        // The sign over a tent changes when its survey is over.
        Assert.Equal(1, realm.CountOnMap(State.resGame, global::main.ResGame.SurveyButton, 1));
        Realm.Touch(resource.ButtonIds.Survey, spot.x, spot.y);
        // Who touches the tent ends the survey.
        Assert.Empty(surveys.runningSurveys);
        realm.Run.Step(3);
        Assert.True(Realm.Top!.HandOver());
        // After a survey its place rests: for a while it can't be surveyed again.
        Assert.Equal((SurveyData.SubState.Idling, true), (place.subState, place.isCoolingdown));
        // A place that rests is still in the list.
        foreach (SurveyData other in Data.surveyData.Where(row => row != null && row != place)) other.maxEarnableRewardCount = 0;
        State.AddCoinDeposit(realm.Town, ItemData.SilverCoinItem!, 9);
        Assert.Contains(place.name, Show());
        place.cooldownFinishTimeMillis = AppData.GetTimeMillis() + 90 * 60_000 + 30_000;
        // A place says when it can be surveyed again, and isn't before.
        Assert.Contains(realm.Read(), text => Realm.Has(text, "90"));
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_USER1);
        Assert.Empty(surveys.runningSurveys);

        Location[] tents = [new(spot.x, spot.y), new(spot.x + 1, spot.y), new(spot.x, spot.y + 1)];
        for (int i = 0; i < tents.Length; i++) surveys.StartSurvey([others[i]], realm.People[0], tents[i]);
        foreach (Survey ended in surveys.runningSurveys.Skip(1)) ended.FinishTimeMillis = 1;
        State.PopAllSubForms();
        foreach (Location tent in tents.Skip(1)) Realm.Touch(resource.ButtonIds.Survey, tent.x, tent.y);
        // Who touches a tent takes down that one and no other.
        Assert.Equal([tents[0]], surveys.runningSurveys.Select(left => left.Location));

        List<string> Show()
        {
            State.PopAllSubForms();
            realm.Open(new SurveySelect(realm.People[0], new Location(spot.x, spot.y)));
            return realm.Read();
        }

        bool CanSurvey(Vector2D<int> cell) => goals.CheckDispatch(cell.x, cell.y, isSurvey: true, showToast: false);
    }

    [Fact]
    public void Every_place_opens_a_menu_of_its_own()
    {
        using var realm = new Realm(2);
        Entity place = realm.Build("Trophy Board");
        FacilitySystem facilities = World.GetSystem<FacilitySystem>();
        Dictionary<string, Type?> menus = [];
        // Some first ask whether there's a newer version.
        int[] online = [MapChipData.CATEGORY_CAMPAIGN, MapChipData.CATEGORY_DUNGEON_DADOD, MapChipData.CATEGORY_DUNGEON_LUMET];
        foreach (MapChipData kind in Data.mapChipData.Where(row => row is { needsServer: false } && !online.Contains(row.category)
            && row.Check(MapChipData.FLAG_AVAILABLE) && row.Check(MapChipData.FLAG_PLACABLE)))
        {
            State.PopAllSubForms();
            place.mapChip.dataId = kind.id;
            facilities.OpenSpecialFacility(place);
            realm.Run.Step(3);
            menus[kind.name] = FormManager.GetInstance().GetTopForm()?.GetType();
        }
        State.PopAllSubForms();
        string all = string.Join(", ", menus.Select(menu => menu.Key + ": " + menu.Value?.Name));
        // Each kind of place has a menu of its own.
        Assert.True(menus.Count > 15 && menus.Values.Distinct().Count() == menus.Count && !menus.ContainsValue(typeof(GameForm)), all);
    }

    [Fact]
    public void A_sign_leads_to_its_menu()
    {
        using var realm = new Realm(1);
        Entity tower = realm.Build("Lookout"), hut = realm.Build("Dozer Hut"), mine = realm.Build("Iron Mine"), board = realm.Build("Trophy Board");
        foreach ((Entity place, int sign, Type menu) in new[]
        {
            (tower, resource.ButtonIds.Unassigned, typeof(LookoutSetting)), (mine, resource.ButtonIds.Unassigned, typeof(MinerSetting)),
            (tower, resource.ButtonIds.Lvup, typeof(LevelupConfirm)), (hut, resource.ButtonIds.SetMonsterEgg, typeof(SelectForm)),
            (tower, resource.ButtonIds.MarriageSelect, typeof(MarriageSelect)), (tower, resource.ButtonIds.Grown, typeof(DayCare)),
            (tower, resource.ButtonIds.BelongTown, typeof(BelongTown)), (board, resource.ButtonIds.SpFacility, typeof(TrophyList)),
        })
        {
            State.PopAllSubForms();
            realm.Run.Step(3);
            Realm.Touch(sign, place);
            realm.Run.Step(3);
            Assert.IsType(menu, Realm.Top);
        }

        // The sign over a free bed for guests says how they come.
        Assert.True(Realm.IsAnswered(() => Realm.Touch(resource.ButtonIds.AdventurerBed, tower)));

        // An egg leads to what it needs, and then to whoever comes out.
        Entity egg = World.CreateEgg(0, 0, 0, 1, 3, 1);
        CellSystem.AddChild(hut, egg);
        foreach ((int sign, Type menu) in new[]
            { (resource.ButtonIds.GrowMonsterEgg, typeof(EggHatching)), (resource.ButtonIds.HatchingMonsterEgg, typeof(MonsterBorn)) })
        {
            State.PopAllSubForms();
            realm.Run.Step(3);
            Realm.Touch(sign, hut);
            Assert.IsType(menu, Realm.Top);
        }

        // Who touches the mine itself can change its miners, too.
        State.PopAllSubForms();
        realm.Run.Step(3);
        Realm.TouchGround(mine.cell.xi, mine.cell.yi);
        Entity own = World.GetSubSet(ComponentType.Button).entities.First(e => e.button.parent?.mapChip?.data == mine.mapChip.data);
        World.Send(EventType.ButtonTouch, new TouchEvent
        {
            type = TouchEvent.TYPE_CLICK,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = own.button.value },
        }, own);
        realm.Run.Step(3);
        Assert.IsType<MinerSetting>(Realm.Top);
    }

    [Fact]
    public void Who_touches_a_building_twice_can_improve_it()
    {
        using var realm = new Realm(0);
        Entity tower = realm.Build("Lookout");
        Param.SetValue(realm.Town, Param.Rank, 2, force: true);
        string name = tower.mapChip.data.name + " " + Language.LT("Lv.<0>", "1");
        for (int i = 0; i < 2; i++)
        {
            // The first touch on a building brings only its sign.
            Assert.Null(Realm.Top);
            Realm.TouchGround(tower.cell.xi, tower.cell.yi);
            if (i > 0) continue;
            Assert.True(TownTests.HasSign(realm, tower, resource.ButtonIds.Lvup, frames: 20));
            // The first touch on a building also shows the building's name and level, below the sign.
            Assert.Contains(name, realm.Read());
        }
        // The second touch on a building opens its next level.
        Assert.IsType<LevelupConfirm>(Realm.Top);
        realm.Live(200);
        // The name that a touch on a building shows goes after a while.
        Assert.DoesNotContain(name, realm.Read());
    }

    [Fact]
    public void A_ship_is_paid_for_by_the_town_of_its_port()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(World);
        // The town in view isn't the one that has the port.
        World.GetSystem<TownSystem>().SetCurrentTown(TownTests.FoundSecondTown(realm));
        Entity port = World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        port.facility.belongTown = realm.Town;
        VisitorSystem harbour = World.GetSystem<VisitorSystem>();
        List<string> told = [];
        bool isRefused = Realm.IsAnswered(() =>
        {
            CallShip();
            told = realm.Read();
        });
        // Without a signpost near the port nobody would find the way: no ship can be called.
        Assert.Equal((true, 0), (isRefused, harbour.ships.Count));
        // Who calls a ship in vain reads that the port needs a signpost.
        Assert.Contains(Language.LT("近くに看板が必要です"), told);
        MapChipData sign = Data.mapChipData.First(row => row?.category == MapChipData.CATEGORY_SIGNBOARD);
        (int xi, int yi) = (port.cell.xi - 4, port.cell.yi);
        Assert.True(ChipPlaceSystem.PlaceChip(World, xi, yi, 0, sign, [new(xi, yi)], force: true, skipConstruction: true));
        Cost price = VisitorSystem.GetShipCost(port);
        Param.SetValue(realm.Town, price.PointType, price.Value + 1, force: true);
        // With a hundred guests on the island none brings more.
        JobData tourist = Data.jobData.First(row => row?.type == JobData.TYPE_TOURIST);
        Entity[] guests = [.. Enumerable.Range(0, 100).Select(id => World.CreateHuman(0, 0, 0, Direction.UP, tourist.id, 0).AddVisitor(id, 0, null))];
        CallShip();
        Assert.Empty(harbour.ships);
        guests[0].Destroy();
        CallShip();
        // As soon as there's room for guests, a ship comes.
        game.Ship ship = Assert.Single(harbour.ships);
        // The town that has the port pays for the ship.
        Assert.True(price.Value > 0);
        Assert.Equal((1, port.facility.data.workCostType), (State.GetPoint(price.PointType, realm.Town), price.PointType));
        // The player sees the ship come in.
        Assert.True(realm.Run.Await(() => AppData.ToScreenPos(World, ship.X, 0, ship.Z) is var berth && State.IsInOffscreen(berth.x, berth.y, 1, 1), 100,
            seconds: 0));
        // The player sees that the ship stays, and how long.
        for (int i = 0; i < 100 && ship.State != VisitorSystem.SHIP_STATE_STAY; i++) harbour.Update(0);
        harbour.Pause(false);
        Assert.Contains(Language.LT("滞在"), realm.Read());

        void CallShip()
        {
            realm.Live(5);
            const int shipButton = 10;
            Realm.Touch(shipButton, port);
            realm.Run.Step(5);
        }
    }

    [Fact]
    public void Heroes_come_by_sea_and_the_rich_by_air_and_a_great_port_brings_strong_ones()
    {
        const int many = 40, rich = JobData.FLAG_AIRSHIP_ONLY | JobData.FLAG_HAS_SILVER_COIN;
        using var realm = new Realm(0);
        VisitorSystem harbour = World.GetSystem<VisitorSystem>();
        Entity port = World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort), landing = realm.Build(MapChipData.CATEGORY_AIR_DEPOT);
        JobData[] wanderers = Array.FindAll(Data.jobData, job => job is { isWanderer: true });
        foreach (JobData job in wanderers) job.ChangeState(BaseData.STATE_UNFOUND);
        wanderers[0].Find(false);
        port.facility.belongTown = realm.Town;
        Param.SetValue(realm.Town, Param.Rank, 50, force: true);
        Realm.RepeatWhile(() => port.facility.data.level < 50, () => port.facility.data.Levelup());

        // Only rich guests come by air.
        Assert.All(Invite(landing), guest => Assert.True(guest.human.job.Check(rich)));
        Entity[] bySea = Invite(port);
        // By sea come heroes and others.
        Assert.Contains(bySea, guest => !guest.visitor.isAdventurer);
        Assert.Contains(bySea, guest => guest.visitor.isAdventurer);
        // Only heroes of whom the player has heard come.
        Assert.All(bySea, guest => Assert.Equal(guest.visitor.isAdventurer, guest.human.job == wanderers[0]));
        // The rich don't come by sea.
        Assert.All(bySea, guest => Assert.False(guest.human.job.Check(rich)));
        // The better the port, the stronger its heroes.
        Assert.All(bySea.Where(guest => guest.visitor.isAdventurer), hero => Assert.Equal(50, hero.parameter[Param.HP].level));

        Entity[] Invite(Entity place)
        {
            for (int i = 0; i < many; i++) harbour.CallShip(place);
            for (int i = 0; i < 30; i++) harbour.Update(0);
            return [.. World.GetSubSet(ComponentType.Visitor).entities.Where(guest => guest.ai.bl[BKL.PORT_ENTITY_ID] == place.id)];
        }
    }

    [Fact]
    public void Pennies_find_their_boxes_which_pay_together()
    {
        using var realm = new Realm(0);
        ItemData penny = ItemData.CopperCoinItem!;
        CellComponent hall = realm.Town.town.townhall.cell;
        realm.Build("Parcel Store");
        // Until there's a box they lie in the store.
        State.AddItem(realm.Town, penny, 2);
        realm.Build("Penny Box");
        realm.Build("Penny Box");
        Entity lost = World.CreateProduct((hall.xi + 5) * World.map.stepX, 0, (hall.yi + 5) * World.map.stepZ, (int)DataTypes.Item, penny.id, 5)
            .AddGatherable(null, 10_000, null);
        for (int i = 0; i < 20; i++) World.GetSystem<CoinSystem>().Update(0);
        // Pennies that lie about fly into a box, and those from the store go there, too.
        Assert.True(lost.hasProjectile);
        Assert.True(realm.Live(() => State.GetCoinDeposit(realm.Town, penny) == 7, 300), State.GetCoinDeposit(realm.Town, penny).ToString());
        Entity[] boxes = [.. World.GetSystem<CoinSystem>().SearchCoinBoxes(realm.Town, ItemData.CoinType.Copper)];
        CoinSystem.AddDeposit(boxes[0], ItemData.GoldCoinItem!, 5);
        // A box takes only its own kind of coins.
        Assert.Equal(7, State.GetCoinDeposit(realm.Town, penny));
        foreach (Entity box in boxes) CoinSystem.AddDeposit(box, penny, 10);
        // All boxes pay together.
        Assert.True(State.SubCoinDeposit(realm.Town, penny, 25));
        Assert.Equal(2, State.GetCoinDeposit(realm.Town, penny));
        // Where the boxes hold too few pennies, nothing is taken.
        Assert.Equal((false, 2), (State.SubCoinDeposit(realm.Town, penny, 3), State.GetCoinDeposit(realm.Town, penny)));
        // Pennies are taken from all boxes.
        Assert.All(boxes, box => Assert.InRange(CoinSystem.GetDeposit(box), 0, 2));
    }

    [Fact]
    public void A_store_takes_what_it_has_room_for_and_the_rest_is_told()
    {
        using var realm = new Realm(0);
        Entity store = realm.Build("Parcel Store");
        ItemData[] unknown = [.. Data.itemData.Where(row => row is { category: ItemData.CATEGORY_ITEM, isFound: false }).Take(2)];
        (ItemData parcel, ItemData find) = (unknown[0], unknown[1]);
        int room = World.GetSystem<WarehouseSystem>().GetRoom(realm.Town, Param.Item);
        // What one store has no room for goes into the next one, as long as any has room.
        Assert.Equal(3, State.AddItem(realm.Town, parcel, room + 3));
        World.GetSystem<ItemSystem>().PushItemToWarehouse(store, parcel);
        // Nothing more finds room in a full store.
        Assert.Equal(room, State.GetItemStock(realm.Town, parcel));
        // Nobody can take more of a thing out of a town's stores than there is.
        Assert.False(State.CheckItem(realm.Town, parcel, room + 1));
        Assert.Equal((false, room), (State.SubItem(realm.Town, parcel, room + 1), State.GetItemStock(realm.Town, parcel)));
        // Things in a store lie beside and upon one another.
        Assert.Equal(store.cell.children.Count, store.cell.children.Select(child => (child.position.x, child.position.y, child.position.z)).Distinct().Count());
        // What is taken out makes room.
        Assert.True(parcel.isFound && State.SubItem(realm.Town, parcel, 2));
        Assert.Equal((room - 2, 2), (State.GetItemStock(realm.Town, parcel), World.GetSystem<WarehouseSystem>().GetRoom(realm.Town, Param.Item)));
        PositionComponent free = World.GetSystem<WarehouseSystem>().SearchEmptyWarehouses(realm.Town, Param.Item).First().position;
        Entity load = World.CreateProduct(free.x, 0, free.z, (int)DataTypes.Item, find.id, 3);
        World.Send(EventType.Dropoff, load);
        // Goods of a new kind count as found once somebody has brought them to a store.
        Assert.True(find.isFound);
        // What finds no room in the store stays with whoever brings it.
        Assert.Equal((2, 1), (State.GetItemStock(realm.Town, find), load.stock?.num));
    }

    [Fact]
    public void A_study_is_given_up_when_its_thinker_or_their_shed_is_gone()
    {
        using var realm = new Realm(2);
        ResearchSystem studies = World.GetSystem<ResearchSystem>();
        foreach (Entity thinker in realm.People)
        {
            Entity shed = realm.Build("Thinking Shed");
            // Who has nothing to do can be sent away, but not who has a shed to think in.
            Assert.True(AISystem.CanRemoveResident(thinker));
            TownSystem.AttachStaff(shed, thinker, 0);
            Assert.False(AISystem.CanRemoveResident(thinker));
            Research study = Realm.StartStudy(thinker, shed);
            AISystem.ChangeState(thinker, HumanComponent.STATE_RESEARCHING, 0);
            DestructSystem.DestructChip(realm.Build("Lookout"), addStock: false, smoke: false, playSe: false);
            // When a building other than the thinker's shed is torn down, the study goes on.
            Assert.Equal(Research.State.Running, study.state);
            // A study ends with its shed, and with its thinker.
            if (thinker == realm.People[0]) DestructSystem.DestructChip(World, shed.cell.xi, shed.cell.yi, [new(shed.cell.xi, shed.cell.yi)]);
            else AISystem.RemoveResident(thinker, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.EndOfLife);
            studies.Update(0);
            Assert.Equal((Research.State.None, 0), (study.state, studies.GetRunningResearchCount()));
            if (thinker.isDestroyed) continue;
            // Whose study is given up does something else.
            Assert.NotEqual(HumanComponent.STATE_RESEARCHING, thinker.ai.state);
            // Without a shed no other study begins, either.
            studies.AttachResearcher(study, thinker);
            Assert.False(studies.StartResearch(study));
        }
    }

    [Fact]
    public void Who_is_gone_leaves_every_place_to_others()
    {
        using var realm = new Realm(1);
        (Entity thinker, Entity shed, Entity park) = (realm.People[0], realm.Build("Thinking Shed"), realm.Build("Cart Park"));
        TownSystem.AttachStaff(shed, thinker, 0);
        // While there's nothing to study, a thinker can also pull a cart.
        Assert.Null(TownSystem.FindStaffHindrance(park, thinker));
        TownSystem.AttachStaff(park, thinker, 0);
        AISystem.RemoveResident(thinker, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.EndOfLife);
        // A shed can't be taken down as long as somebody has it.
        Assert.False(park.facility.AnyStaff() || shed.facility.AnyStaff());
    }

    [Fact]
    public void Whatever_goes_on_does_so_in_the_next_game()
    {
        using var realm = new Realm(3);
        (Entity thinker, Entity surveyor, Entity rider) = (realm.People[0], realm.People[1], realm.People[2]);
        Entity shed = realm.Build("Thinking Shed"), mine = realm.Build("Iron Mine"), stable = realm.Build(MapChipData.CATEGORY_STABLE);
        // StartStudy adds an hour, which the next game would cut. The study takes long enough to go on there without it.
        long done = Realm.StartStudy(thinker, shed, study => study.data.GetTimeMillis() > 120_000).finishTimeMs -= Realm.AnHour;
        World.GetSystem<SurveySystem>().StartSurvey([Data.surveyData.First(row => row != null)], surveyor, new Location(5, 5));
        World.GetSystem<DispatchSystem>().Send([rider], mine.cell.xi, realm.Town.town.yi - 4);
        // Whoever wants can take a horse out of its stable.
        Assert.True(World.GetSystem<VehicleRentalSystem>().ReserveToRent(stable, rider));
        World.GetSystem<VisitorSystem>().CallShip(World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort));
        Param.SetValue(mine, Param.Deposit, 0, force: false);
        World.GetSystem<MiningSystem>().Update(0);
        mine.facility.recoveryFinishTimeMillis += LongWait;
        State.PopAllSubForms();
        // A study, a survey, an outing and a ship go on, a horse is taken, an empty mine fills, and there's a thinker in the shed.
        Assert.Equal((1, 1, 1, 1, true, true, true), Describe());
        Provide(rider);
        for (int i = 0; i < 3; i++) ExpSystem.LevelUp(rider, Param.Attack);
        (string name, int strength) = (rider.human.name, rider.parameter[Param.Attack].level);
        (string[] gear, string[] skills) = (List(e => e.equip.dataIds), List(e => e.skill.dataIds));

        Entity hall = realm.Town.town.townhall;
        Param.SetValue(hall, Param.StaminaStock, 0, force: true);
        hall.mining.lastUpdateTimeMillis -= LongWait;
        Parameter rank = realm.Town.parameter[Param.Rank];
        rank.exp = rank.maxExp;
        World.GetSystem<UpgradeSystem>().StartUpgrade(hall);
        hall.facility.upgradeFinishTimeMillis += LongWait;
        int[] materials = [.. Enumerable.Range(Param.Grass, 4)], stock = [5, 10, 15, 20];
        for (int i = 0; i < stock.Length; i++) Param.SetValue(realm.Town, materials[i], stock[i], force: true);
        Assert.Null(State.SaveAndWait());
        java.lang.JSystem.Skipped += 60_000;
        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        // After loading a realm its studies, surveys, outings and ships go on, the horse is taken, the mine fills, and the thinker is in the shed.
        Assert.Equal((1, 1, 1, 1, true, true, true), Describe());
        // A study goes on while the game is closed.
        Assert.Equal(done, World.GetSystem<ResearchSystem>().researches.First(study => study.state == Research.State.Running).finishTimeMs);
        Entity town = World.GetSystem<TownSystem>().townsCache[0];
        // After loading a realm the town still has its materials, but for what people have fetched or brought since.
        Assert.All(materials, (id, i) => Assert.InRange(Param.GetValue(town, id), stock[i] - 2, stock[i] + 2));
        // After loading a realm everybody still wears what they wore.
        Assert.Equal(gear, List(e => e.equip.dataIds));
        // After loading a realm everybody still knows the skills that they had learnt.
        Assert.Equal(skills, List(e => e.skill.dataIds));
        // After loading a realm everybody still has the levels that they had reached.
        Assert.InRange(TownSystem.GetOwnResidents(World).entities.First(e => e.human.name == name).parameter[Param.Attack].level, strength, int.MaxValue);
        // Halls go on making pep while the game is closed.
        World.GetSystem<StaminaSystem>().Update(0);
        Assert.Equal(100, Param.GetRate(town.town.townhall, Param.StaminaStock));
        UpgradeSystem.FinishSoon(town.town.townhall);
        World.GetSystem<UpgradeSystem>().Update(0);
        // After loading a realm a hall still rises to its next rank.
        Assert.Equal(2, Param.GetValue(town, Param.Rank));

        static string[] List(Func<Entity, IEnumerable<int>> what) =>
            [.. TownSystem.GetOwnResidents(World).entities.Select(e => e.human.name + ": " + string.Join(' ', what(e))).Order()];

        static (int Studies, int Surveys, int Outings, int Ships, bool IsRented, bool IsRecovering, bool HasThinker) Describe()
        {
            Entity Find(int category) => World.GetSubSet(ComponentType.Facility).entities.First(e => e.mapChip.data.category == category);
            return (World.GetSystem<ResearchSystem>().GetRunningResearchCount(), World.GetSystem<SurveySystem>().runningSurveysCount,
                World.GetSystem<DispatchSystem>().dispatchsCount, World.GetSystem<VisitorSystem>().ships.Count,
                !World.GetSystem<VehicleRentalSystem>().IsRentable(Find(MapChipData.CATEGORY_STABLE)),
                Find(MapChipData.CATEGORY_MINE).facility.remainingRecoveryTimeMillis > 0, Find(MapChipData.CATEGORY_LAB).facility.AnyStaff());
        }
    }

    [Fact]
    public void A_ruin_opens_once_it_is_repaired()
    {
        using var realm = new Realm(0);
        Entity port = World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        port.facility.belongTown = realm.Town;
        port.facility.FlagOn(FacilityComponent.FLAG_LOCK);
        int level = port.facility.data.level;
        World.GetSystem<UpgradeSystem>().StartUpgrade(port);
        port.facility.data.upgradeFinishTimeMillis = 1;
        Assert.True(realm.Live(() => !port.facility.isUpgrading, 100));
        // A repair opens a ruin.
        Assert.False(port.facility.Check(FacilityComponent.FLAG_LOCK));
        // A repair leaves the level of a ruin as it was.
        Assert.Equal(level, port.facility.data.level);
    }

    [Fact]
    public void What_is_in_use_is_not_torn_down()
    {
        using var realm = new Realm(1);
        Entity tower = realm.Build("Lookout"), bench = realm.Build("Park Bench"), cradle = realm.Build("Cradle");
        TownSystem.AttachStaff(tower, realm.People[0], 0);
        World.GetSystem<UpgradeSystem>().StartUpgrade(bench);
        cradle.facility.FlagOn(FacilityComponent.FLAG_CHILD_GROWING);
        Entity[] all = [tower, bench, cradle];
        Assert.DoesNotContain(all, CanGo);
        TownSystem.DetachStaff(tower, 0);
        World.GetSystem<UpgradeSystem>().FinishUpgrade(bench);
        cradle.facility.FlagOff(FacilityComponent.FLAG_CHILD_GROWING);
        // What is no longer in use can be torn down.
        Assert.All(all, building => Assert.True(CanGo(building)));

        static bool CanGo(Entity building) => DestructSystem.CheckDestruct(World, building.cell.xi, building.cell.yi, building.mapChip.data);
    }
}
