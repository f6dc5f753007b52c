namespace tests.menus;

/// <summary>What the pages of buildings say about them.</summary>
public class BuildingPageTests
{
    /// <summary>Lines of a text that may be broken anywhere.</summary>
    private static bool IsTold(List<string> page, string text) =>
        page.Exists(line => line.Trim().Length > 7 && text.Replace("<br>", " ").Contains(line.Trim()));

    [Fact]
    public void A_building_says_what_it_is_for_and_where_it_stands()
    {
        using var realm = new Realm(0);
        realm.Town.town.name = "Puddle";
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER);
        // The page names the town where the building stands, besides the corner that tells of the town's stores.
        Assert.Equal(2, ListTests.Show(realm, SubForm.CreateFacilityInfo(tower)).Count(text => text == "Puddle"));
        // A building explains what it's for.
        Entity store = realm.BuildStore(Param.Item);
        Assert.True(IsTold(ListTests.Show(realm, SubForm.CreateFacilityInfo(store)), Language.LT(store.mapChip.data.GetExplain())));
        // The corner that keeps a workshop's material says how much it holds, which is less than a store does.
        Entity corner = realm.Build("Wood Corner");
        Assert.Contains(ListTests.Show(realm, SubForm.CreateFacilityInfo(corner)), text => text.EndsWith(" 0/" + Param.GetMaxValue(corner, Param.Wood)));
        // What can be learnt in a building has its icon in colour on the page, which says how much it is.
        Entity school = realm.Build(Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING } && row.Check(MapChipData.FLAG_PLACABLE)
            && row.facilityData.Check(FacilityData.FLAG_USE) && row.facilityData.GetAvailableBonusParams(1, 0).Any()));
        List<string> lessons = ListTests.Show(realm, SubForm.CreateFacilityInfo(school));
        Assert.All(school.facility.data.GetAvailableBonusParams(1, 0), bonus => Assert.Equal((bonus.ParamId, 1, true),
            (bonus.ParamId, realm.CountSigns(ResGame.ParameterIcons, bonus.ParamId, Realm.State.resGame), lessons.Contains(bonus.Value + "~"))));
        // A building that does its neighbours good says with what.
        Entity tree = realm.Build(Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING, sizeWidth: 1, sizeHeight: 1 }
            && row.Check(MapChipData.FLAG_PLACABLE) && !row.facilityData.Check(FacilityData.FLAG_USE)
            && row.facilityData.aroundEffects.Length > 0 && row.facilityData.GetAroundEffectCategory(0) != -1));
        Assert.Contains(ListTests.Show(realm, SubForm.CreateFacilityInfo(tree)), text => text.StartsWith(Language.LT("周囲効果")));
    }

    [Fact]
    public void The_next_level_brings_what_it_promised()
    {
        using var realm = new Realm(0);
        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER);
        Param.SetValue(realm.Town, Param.Rank, 5, force: true);
        string promise = string.Join('|', ListTests.Show(realm, SubForm.CreateFacilityLvupConfirm(tower)));
        Realm.State.PopAllSubForms();
        int level = tower.facility.data.level;
        Realm.World.GetSystem<UpgradeSystem>().StartUpgrade(tower);
        (tower.facility.upgradeFinishTimeMillis, tower.facility.data.upgradeFinishTimeMillis) = (1, 1);
        // A building has its next level as soon as the time for it is over.
        Assert.True(realm.Live(() => tower.facility.data.level > level, 100));
        string gain = $"→ {Param.GetMaxValue(tower, Param.HP)}";
        // The page names the strength that the next level brings.
        Assert.Contains(gain, promise);
        realm.Open(SubForm.CreateFacilityLevelup(tower, false));
        realm.Run.Step(70);
        // Once the building has its next level, the player reads the number that was promised.
        Assert.Contains(realm.Read(), text => text.EndsWith(gain));
        // A harbour and a forge say what they do better on their next level.
        foreach ((string kind, string better) in ((string, string)[])[("Harbour", "～船からのお客さんが増えそうだ～"), ("Forge", "工房の作成内容が向上した")])
        {
            Entity building = Realm.World.GetSystem<FacilitySystem>().GetFacilityList().FirstOrDefault(e => e.mapChip.data.name == kind) ?? realm.Build(kind);
            Assert.Contains(Language.LT(better), Levelup.Describe(building, 2, 0));
        }
    }

    [Fact]
    public void The_list_of_buildings_counts_each_kind_and_tells_its_level()
    {
        using var realm = new Realm(0);
        Entity lab = realm.Build(MapChipData.CATEGORY_LAB);
        for (int i = 0; i < 2; i++) realm.Build(MapChipData.CATEGORY_LAB);
        Param.SetValue(realm.Town, Param.Rank, 5, force: true);
        lab.facility.data.Levelup();
        string name = lab.mapChip.data.name, level = Language.LT("Lv.<0>", 2);
        realm.Open(SubForm.CreateBuildingList());
        List<string> page = realm.Read();
        Assert.Equal([name, "3", level], page.Skip(page.IndexOf(name)).Take(3));
        // The line of a kind leads to a list of its buildings with their levels.
        realm.Choose(page.FindAll(text => Array.Exists(Data.mapChipData, chip => chip?.name == text)).IndexOf(name));
        Assert.Equal(3, realm.Read().Count(text => text == level));
    }

    [Fact]
    public void A_choice_of_towns_tells_what_it_costs_and_which_has_room()
    {
        using var realm = new Realm();
        realm.FoundNeighbour();
        Entity port = realm.Sample!.Find(MapChipData.CATEGORY_TOWER)!;
        port.facility.belongTown = realm.Town;
        realm.Open(SubForm.CreateBelongTownSelect(port));
        string price = Define.PORT_BELONG_TOWN_SETTING_DIA_COST.ToString();
        // To leave a port with its own town costs nothing, to give it to another town costs glints.
        Assert.DoesNotContain(price, realm.Read());
        realm.Press(Canvas.KEY_RIGHT);
        Assert.Contains(price, realm.Read());

        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true });
        Realm.State.AddItem(realm.Town, food, 3);
        WarehouseSystem stores = Realm.World.GetSystem<WarehouseSystem>();
        (int stock, int most) = (stores.TotalStockInWarehouse(realm.Town, Param.Item), stores.TotalCapacityOfWarehouse(realm.Town, Param.Item));
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(realm.Town);
        // Beside each town stands how much it has in store and how much it can hold.
        Assert.Contains(ListTests.Show(realm, new ItemTown([(food, 1)])), text => text.EndsWith($" {stock}/{most}"));
    }

    [Fact]
    public void An_egg_says_how_far_it_is_and_takes_nothing_once_it_hatches()
    {
        using var realm = new Realm();
        Entity egg = realm.Sample!.MakeEgg();
        egg.egg.level = 3;
        egg.egg.TimeSaving(30_000);
        Param.SetValue(egg, Param.Offensive, 21, force: true);
        List<string> page = ListTests.Show(realm, SubForm.CreateEggHatching(egg));
        // The page tells the egg's level, what it will be good at, and how long it takes.
        Assert.Contains($"3/{egg.egg.maxLevel}", page);
        Assert.Contains("21", page);
        Assert.Contains(page, text => text.Contains("59 min"));
        // An egg can be fed until it hatches.
        Assert.True(Realm.Offers(Canvas.KEY_USER1));
        egg.egg.hatchTimeMillis = 1;
        realm.Run.Step(2);
        Assert.False(Realm.Offers(Canvas.KEY_USER1));
        // The page counts the Dozers that are chosen, of ten at most.
        var mix = (MonsterGrow)realm.Open(SubForm.CreateMonsterGrow(null));
        mix.chosen_.Add(Realm.World.GetSystem<MonsterSystem>().GetMonstersInFarm()[0]);
        Assert.Contains("1/10", realm.Read());
        // The shop tells the level of the Dozers that it sells.
        (MonsterSystem.SalesRank, MonsterSystem.SalesLevel) = (2, 7);
        foreach (MonsterData kind in Data.monsterData) kind.AddDefeatCount(1);
        Assert.Contains(Language.LT("Lv <0>", 7), ListTests.Show(realm, SubForm.CreateMonsterShop()));
    }

    [Fact]
    public void The_list_of_thinkers_says_what_is_missing_while_nobody_can_study()
    {
        using var realm = new Realm();
        foreach (Entity person in realm.People) person.skill.RemoveAllSkills(person, force: true);
        // Where nobody can study the player hears whom to call.
        Assert.Contains("Nobody can study. You need Thinkers", Tell());
        Entity thinker = realm.People[1];
        residents.Life.Teach(thinker, SkillData.TYPE_RESEARCH);
        // Who could study but has no place for it is named.
        Assert.Contains(thinker.human.name + " needs a place", Tell());
        realm.FoundNeighbour();
        // Where there are several towns, the player is told in which one a thinker has no place to study.
        Assert.Contains($"{thinker.human.name} in {realm.Town.town.shownName} needs", Tell());

        string Tell() => string.Join(' ', ListTests.Show(realm, SubForm.CreateResearcherSelect()));
    }

    [Fact]
    public void Who_could_study_and_who_comes_are_introduced()
    {
        using var realm = new Realm();
        Entity thinker = realm.People.First(person => person.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH));
        Assert.Contains(thinker.human.name, ListTests.Show(realm, SubForm.CreateResearcherSelect()));
        Entity newcomer = Realm.World.CreateHuman(0, 0, 0, 1, realm.People[0].human.jobId, 0, townEntity: realm.Town, isDraft: true);
        newcomer.parameter[Param.Attack].SetMaxLevel(77);
        List<string> card = ListTests.Show(realm, SubForm.CreateNewResident(newcomer, realm.Town, SubForm.NEW_RESIDENT_MODE_NORMAL));
        // A newcomer's card tells the highest level that each ability can reach, and explains their job.
        Assert.Contains("1/77", card);
        Assert.True(IsTold(card, newcomer.human.job.explain));
        // A town without people says so.
        Entity neighbour = realm.FoundNeighbour();
        Realm.World.GetSystem<TownSystem>().SetCurrentTown(neighbour);
        Assert.Contains(Language.LT("該当する住民がいません…"), ListTests.Show(realm, SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true)));
    }
}
