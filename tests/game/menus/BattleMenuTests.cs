using model.battle;
using model.conquest;
using ComponentType = ecs.ComponentType;

namespace tests.menus;

public class BattleMenuTests
{
    [Fact]
    public void A_party_pays_and_goes_with_the_ruler_behind()
    {
        using var realm = new Realm(2);
        Entity guest = combat.ConquestTests.LetGuestStay(realm), dozer = combat.ConquestTests.KeepMonster(realm, realm.People[0], 5);
        Entity boss = Realm.World.CreateEnemyMonster(0, 0, 0, 0, 1, enemybase: null, 1, 47, maxLevel: 50);
        (boss.cell.xi, boss.cell.yi) = (realm.Town.town.townhall.cell.xi - 16, realm.Town.town.townhall.cell.yi);
        var conquest = new BossConquest { id = 1, areaDataId = -1, spBossDataId = -1, bossId = boss.id, state = (int)BossConquest.State.Found };
        SubForm menu = realm.Open(SubForm.CreateConquestMemberSelect(conquest));

        realm.Press(Canvas.KEY_USER1);
        // Nobody goes while no party is chosen.
        Assert.Same(menu, Realm.Top);
        Assert.Null(conquest.memberIds);

        // Each place in a party has a stool.
        Assert.Equal(BossConquestSystem.GetMaxMembersNum(), realm.CountSigns(ResCom.PartyStool));
        realm.Press(Canvas.KEY_USER2);
        ((ResidentList)Realm.Top!).party_.AddRange(realm.People);
        Realm.Top.Pop();
        realm.Run.Step(3);
        (int pep, int cost) = (Realm.State.GetStamina(), ((ConquestMemberSelect)menu).CalcTotalConquestCost(isEndless: false));
        // Each member of a party costs pep.
        Assert.Equal(realm.People.Sum(member => Conquest.CalcCost(conquest, realm.Town, [member], [])), cost);
        List<string> texts = realm.Read();
        // The page tells the landlord's level, what pep it takes, how many go of how many, and that the district can go back into the fog.
        foreach (string figure in (string[])["47", cost.ToString(), "2 / " + BossConquestSystem.GetMaxMembersNum(),
            Language.LT("一旦<br>塞ぐ").Split("<br>")[0]]) Assert.Contains(figure, texts);
        // Those who were chosen for a party sit on its stools.
        Assert.Empty(realm.People.Select(Realm.GetHead).Except(realm.ReadPictures()));
        realm.Press(Canvas.KEY_USER1);
        // To send a party against a landlord costs pep.
        Assert.True(cost > 0);
        Assert.Equal(pep - cost, Realm.State.GetStamina());
        realm.Run.Step(10);
        Entity king = TownSystem.GetResidents(Realm.World, realm.Town, inFrined: false).First(e => e.human.job.isKing);
        // The ruler goes along with those who are chosen.
        Assert.Equal([.. realm.People.Select(e => e.id), king.id], conquest.memberIds);
        // A party is sent by the town that the page shows.
        Assert.Equal(realm.Town.town.id, conquest.townId);
        // Behind the party come the ruler, the Dozers of their homes and the guests of the town.
        Assert.Equal([king, dozer, guest], Assert.IsType<Departure>(Realm.Top).actorEntities2_.Select(actor => actor.Entity));
        // The scene in which a party sets out names its members.
        Assert.Contains(realm.Read(), text => text.Contains(realm.People[0].human.name));

        // The first tap hurries those who go, then the scene ends by itself.
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => Realm.Top?.type_ != SubForm.TYPE_DEPARTURE, 60));
    }

    [Fact]
    public void Another_town_can_send_its_own_party()
    {
        using var realm = new Realm();
        Entity neighbour = realm.FoundNeighbour();
        Conquest conquest = realm.Sample!.MakeConquest();
        realm.Open(SubForm.CreateConquestMemberSelect(conquest));
        // The page shows which town sends the party, and how many live there.
        Assert.Contains(realm.Town.town.name, realm.Read());
        realm.Press(Canvas.KEY_RIGHT);
        List<string> texts = realm.Read();
        Assert.Contains(Language.LT("住民 <0>人", TownSystem.CountResidents(Realm.World, neighbour)), texts);
        Assert.Contains(neighbour.town.name, texts);
        // The other arrow leads back to the first town.
        realm.Press(Canvas.KEY_LEFT);
        Assert.Contains(realm.Town.town.name, realm.Read());

        realm.Press(Canvas.KEY_USER2);
        ((ResidentList)Realm.Top!).party_.Add(realm.People[0]);
        Realm.Top.Pop();
        realm.Run.Step(3);
        realm.Press(Canvas.KEY_RIGHT);
        // Each town has a party of its own: who was chosen in one town doesn't fight for another.
        Assert.Contains($"0 / {conquest.maxMembersNum}", realm.Read());
        realm.Press(Canvas.KEY_LEFT);
        // Whoever comes back to a town finds its party as it was chosen.
        Assert.Contains($"1 / {conquest.maxMembersNum}", realm.Read());
    }

    [Fact]
    public void A_landlord_says_something_else_in_its_next_districts()
    {
        using var realm = new Realm(0);
        foreach (var districts in Data.areaData.Where(row => row is { boss: not -1 }).GroupBy(row => row.boss).Where(group => group.Count() > 2))
            // A landlord says something else in each of its first three districts.
            Assert.Equal(3, districts.Take(3).Select(row => Data.monsterData[districts.Key].GetComment(row.id)).Distinct().Count());
        Entity landlord = combat.ConquestTests.OpenDistrict(realm).boss!;
        landlord.monster.data.bossComments = ["Aha!", "Oho!"];
        Data.areaData[0].boss = landlord.monster.dataId;
        realm.Open(SubForm.CreateBossBattleStart(landlord));
        realm.Run.Step(50);
        Assert.Contains(realm.Read(), text => text.StartsWith("Oho"));
    }

    [Theory]
    [InlineData(100, 5, 6)]
    [InlineData(100, 6, 5)]
    [InlineData(100, 50, 3)]
    [InlineData(100, 51, 2)]
    [InlineData(100, 100, 0)]
    [InlineData(7, 7, 0)]
    [InlineData(1, 1, 6)]
    [InlineData(13, 3, 5)]
    [InlineData(13, 1, 6)]
    [InlineData(20, 21, 0)]
    public void Better_places_bring_better_chests(int players, int place, int tier) => Assert.Equal(tier, SubForm.GetTreasureRank(place, players));

    [Fact]
    public void Experience_reaches_all_but_the_wounded_whatever_its_size()
    {
        using var realm = new Realm(3);
        Entity healthy = realm.People[0], wounded = realm.People[1], quick = realm.People[2];
        residents.Life.Teach(quick, SkillData.TYPE_EXP_UP);
        wounded.parameter[Param.HP].Set(0, 100, force: true);
        Parameter attack = healthy.parameter[Param.Attack];
        attack.AddMaxLevel(500);
        long need = 0;
        for (int level = 1; level <= 30; level++) need += healthy.human.job.GetParamNeedExp(Param.Attack, level);
        BattleSystem.Prize[] prizes =
            [new(BattleSystem.PrizeType.Exp, 0, Param.Attack, (int)need / 2 + 1), new(BattleSystem.PrizeType.Exp, 0, Param.Attack, (int)need / 2 + 1)];
        realm.Open(SubForm.CreateExpGet([wounded, healthy, quick], prizes, allowWounded: false));
        realm.Press(Canvas.KEY_SELECT);
        // A press doesn't skip what everybody has learnt.
        Assert.Equal(SubForm.TYPE_EXP_GET, Realm.Top?.type_);
        SubForm menu = Realm.Top!;
        List<string> banners = [];
        // The page counts up what everybody has learnt, and the counting ends without a press.
        Assert.True(realm.Run.Await(() =>
        {
            banners.AddRange(realm.Read());
            return ((ExpGet)menu).step_ == 2;
        }, 400));
        // While experience is counted up, the new levels that people reach are shown.
        Assert.Contains("31", banners);
        realm.Run.Step(60);
        List<string> gains = realm.Read();
        // Beside everybody stands how much they have learnt.
        foreach (Entity person in (Entity[])[healthy, quick]) Assert.Contains("+" + ExpSystem.CalcGainExp(person, 2 * prizes[0].value), gains);
        realm.Press(Canvas.KEY_SELECT);
        // Once the page has counted up what everybody has learnt, a press closes it.
        Assert.Null(Realm.Top);
        // However much experience somebody gets, all of it is learnt.
        Assert.Equal(31, attack.level);
        Assert.Equal(0, attack.expBuf);
        // The wounded learn nothing.
        Assert.Equal((1, 0), (wounded.parameter[Param.Attack].level, wounded.parameter[Param.Attack].exp));
    }

    [Fact]
    public void A_chest_is_granted_before_it_shows_and_materials_go_to_the_town()
    {
        using var realm = new Realm(0);
        ItemData wood = Data.itemData.First(item => item is { category: ItemData.CATEGORY_POINT });
        wood.type = ItemData.TYPE_POINT_WOOD;
        var results = new Queue<TreasureData.TreasureResult>([new TreasureData.TreasureResult(new TreasureData.TreasureInfo((int)DataTypes.Item, wood.id), 3)]);
        int before = Realm.State.GetPoint(Param.Wood, realm.Town);
        realm.Open(SubForm.CreateTreasureBoxOpen("Old Box", results));
        // Materials are in the town's stores before the chest is seen open.
        Assert.Equal(before + 3, Realm.State.GetPoint(Param.Wood, realm.Town));
        realm.Run.Step(20);
        // First comes the chest's name, then what was in it.
        Assert.Contains("Old Box", realm.Read());
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(SubForm.TYPE_TREASURE_BOX_OPEN, Realm.Top?.type_);
        Assert.Contains(Language.LT("<0>が<1>個入っていた!", $"{wood.name}\t3"), realm.Read());
        realm.Press(Canvas.KEY_SELECT);
        // Once the player has read what was in the chest, a press closes it.
        Assert.Null(Realm.Top);

        // A curio tells what it's good for.
        ValuableData curio = Data.valuableData[1];
        SubForm chest = realm.Open(SubForm.CreateTreasureBoxOpen("", new([new(new((int)DataTypes.Valuable, curio.id), 1)])));
        realm.Run.Step(50);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(chest, Realm.Top);
        Assert.Contains(realm.Read(), text => text.Length > 10 && curio.explain.Contains(text));
        Realm.State.PopAllSubForms();

        // Somebody new is presented on a page of their own.
        JobData job = Data.jobData.First(row => row is { type: JobData.TYPE_RESIDENT, isUnfound: true });
        chest = realm.Open(SubForm.CreateTreasureBoxOpen("", new([new(new((int)DataTypes.Job, job.id), 1)])));
        realm.Run.Step(50);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(30);
        Assert.Same(chest, Realm.Top);
        Assert.DoesNotContain(Language.LT("宝箱の中身は…"), realm.Read());
        Assert.Contains(realm.Read(), text => text.Contains(job.name));
        Realm.State.PopAllSubForms();

        realm.Open(SubForm.CreateTreasureBoxOpen("", []));
        // An empty chest says so.
        Assert.Equal(SubForm.TYPE_DIALOG, Realm.Top?.type_);
    }

    [Fact]
    public void A_chest_that_somebody_brings_home_lies_in_its_store()
    {
        using var realm = new Realm(0);
        Entity store = realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => Data.warehouseData[chip.facilityData.dataId].materialType == Param.Treasure,
            MapChipData.TYPE_WAREHOUSE);
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateTreasure(store.position.x, 0, store.position.z, 1));
        Assert.Equal(1, Param.GetValue(store, Param.Treasure));
    }

    /// <summary>What the player opens is in the stores at once; goods that somebody takes out at a bench lie beside the chest.</summary>
    [Fact]
    public void Goods_and_rights_from_a_chest_arrive()
    {
        using var realm = new Realm(0);
        ItemData food = Data.itemData.First(item => item is { category: ItemData.CATEGORY_ITEM, type: ItemData.TYPE_FOOD });
        int owned = Realm.State.GetItemStock(realm.Town, food);
        Open(DataTypes.Item, food.id, null);
        // What the player takes out of a chest is in stock.
        Assert.Equal(owned + 2, Realm.State.GetItemStock(realm.Town, food));
        int lying = CountGoods();
        Open(DataTypes.Item, food.id, Realm.World.CreateTreasure(realm.Town.town.townhall.position.x, 0, 0, 1));
        // When a resident opens a chest at a bench, the food in it is laid down beside the chest.
        Assert.Equal(lying + 1, CountGoods());
        MapChipData furniture = Data.mapChipData[Data.treasureData.First(chest => chest is { furnitureId: not -1 }).furnitureId];
        foreach ((DataTypes type, BaseData row) in (ReadOnlySpan<(DataTypes, BaseData)>)[(DataTypes.Skill, Data.skillData[5]),
            (DataTypes.Valuable, Data.valuableData[1]), (DataTypes.MapChip, furniture)])
        {
            int before = ((IStock)row).stock;
            Open(type, row.id, null);
            // Skills, curios and furniture from a chest are in stock, too.
            Assert.Equal((type, before + 2), (type, ((IStock)row).stock));
        }
        int pep = Realm.State.SubStamina(10);
        Open(DataTypes.Item, Data.itemData.First(item => item is { category: ItemData.CATEGORY_POINT, type: ItemData.TYPE_POINT_STAMINA }).id, null);
        // Pep from a chest can be used at once.
        Assert.Equal(pep + 2, Realm.State.GetStamina());
        // What somebody takes out of a chest at a bench is told.
        AISystem.TreasureBoxResult(new([new(new((int)DataTypes.Skill, 5), 2)]), Realm.World.CreateTreasure(0, 0, 0, 1), addsPopup: true);
        Assert.True(Realm.Tells(Language.LT("から<0>｢<1>｣を<2>個ゲット",
            $"{TreasureData.DATA_TYPE_NAME_TABLE[(int)DataTypes.Skill]}\t{Data.skillData[5].name}\t2")));

        // A thing with a chance of 30% is in three of ten chests, more or less.
        TreasureData kind = Data.treasureData[1];
        kind.treasureChanceList.Clear();
        kind.treasureChanceList.Add(new(new((int)DataTypes.Item, food.id), 30, 1, 1));
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => kind.LotContents().Count > 0), 250, 350);

        static int CountGoods() => Realm.World.GetSubSet(ComponentType.Product).entities.ToArray().Length;

        static void Open(DataTypes type, int id, Entity? chest) => AISystem.TreasureBoxResult(new([new(new((int)type, id), 2)]), chest, addsPopup: false);
    }

    [Fact]
    public void A_victory_in_the_arena_counts_towards_the_next_class()
    {
        using var realm = new Realm(0);
        int before = Realm.State.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_POINT];
        realm.Open(SubForm.CreateArenaResultPoint(true));
        Assert.True(Realm.State.save.ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT] > before);
    }

    private static Entity StoreMonster(int rank)
    {
        MonsterSystem monsters = Realm.World.GetSystem<MonsterSystem>();
        monsters.AddMonsterToFarmAndDestroy(Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, rank, 3, rank * 10));
        return monsters.GetMonstersInFarm()[^1];
    }

    [Fact]
    public void Whatever_a_chest_holds_a_tap_goes_on()
    {
        using var realm = new Realm(0);
        int[] items = [.. Data.itemData.Where(item => item != null).GroupBy(item => (item.category, item.type)).Select(kind => kind.First().id)];
        TreasureData.TreasureResult curio = new(new((int)DataTypes.Valuable, Data.valuableData.First(row => row != null).id), 1);
        realm.Open(SubForm.CreateTreasureBoxOpen("", new(items.Select(id => new TreasureData.TreasureResult(new((int)DataTypes.Item, id), 1)).Append(curio))));
        for (int i = 0; i < 3 * items.Length + 9 && Realm.Top?.type_ == SubForm.TYPE_TREASURE_BOX_OPEN; i++)
            realm.Run.Click(240, 400);
        Assert.NotEqual(SubForm.TYPE_TREASURE_BOX_OPEN, Realm.Top?.type_);
    }

    [Fact]
    public void Mixed_monsters_are_gone_and_the_other_one_learns()
    {
        using var realm = new Realm(0);
        Realm.State.SetStartFlag((int)AppData.StartFlag.MonsterFarm, on: true);
        Entity learner = StoreMonster(5);
        StoreMonster(1);
        StoreMonster(2);
        SubForm menu = realm.Open(SubForm.CreateMonsterGrow(learner));
        realm.Press(Canvas.KEY_SELECT);
        SubForm farm = Realm.Top!;
        // A press leads to the farm, where the player chooses from whom the Dozer learns.
        Assert.Equal(SubForm.TYPE_MONSTER_FRAM_LIST, farm.type_);
        foreach ((int card, int chosen) in ((int, int)[])[(0, 0), (1, 1), (2, 2), (2, 1), (2, 2)])
        {
            // The first card is the learner's, which nobody can choose. A second press on another one puts it back.
            farm.select_ = card;
            realm.Press(Canvas.KEY_SELECT);
            farm.select_ = card;
            Assert.Equal(chosen, ((MonsterGrow)menu).chosen_.Count);
        }
        farm.Pop();
        realm.Run.Step(3);
        // The Dozers that were chosen on the farm's page stay chosen when that page is closed.
        Assert.Equal(2, ((MonsterGrow)menu).chosen_.Count);
        int level = learner.monster.level;
        Entity twin = Realm.World.CreateAllyMonster(0, 0, 0, 1, 2, 5, 3, 50);
        twin.monster.AddExp(((MonsterGrow)menu).chosen_.Sum(teacher => MonsterSystem.CalcMixGain(learner, MonsterSystem.CalcWorth(teacher))));
        realm.Press(Canvas.KEY_USER2);
        // Dozers that teach another one are gone for good, so the player is asked first, and "no" is chosen.
        Assert.Contains("2 Dozers don't come back", Realm.Top!.text_);
        Assert.NotEqual(SubForm.Yes, Realm.Top.select_);
        Realm.Top.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // A Dozer learns all that both others knew, also when the second one comes before all of the first has been learnt.
        realm.Run.Step(50);
        realm.Press(Canvas.KEY_USER3);
        realm.Run.Step(60);
        Assert.Equal((twin.monster.level, twin.monster.exp), (learner.monster.level, learner.monster.exp));
        MonsterSystem monsters = Realm.World.GetSystem<MonsterSystem>();
        // Only the learner is left, and has learnt.
        Entity left = Assert.Single(monsters.GetMonstersInFarm());
        Assert.Equal(learner.monster.farmManageNum, left.monster.farmManageNum);
        Assert.True(learner.monster.level > level);
        Assert.Equal(learner.monster.level, left.monster.level);
        // A Dozer is as strong as its new level.
        Assert.Equal(left.monster.data.GetParameter(Param.Attack, left.monster.level), Param.GetValue(left, Param.Attack));
    }

    [Fact]
    public void A_monster_that_has_learnt_all_takes_nobody()
    {
        using var realm = new Realm(0);
        Realm.State.SetStartFlag((int)AppData.StartFlag.MonsterFarm, on: true);
        Entity learner = StoreMonster(5), teacher = StoreMonster(1);
        learner.monster.level = learner.monster.maxLevel;
        ((MonsterGrow)realm.Open(SubForm.CreateMonsterGrow(learner))).chosen_.Add(teacher);
        realm.Press(Canvas.KEY_USER2);
        Assert.Equal(Language.LT("This one has learned<br>all it can."), Realm.Top!.text_);
        realm.Press(Canvas.KEY_USER3);
        realm.Run.Step(60);
        // A Dozer that has learnt all takes in no others: they stay on the farm.
        Assert.Equal(2, Realm.World.GetSystem<MonsterSystem>().GetMonstersInFarm().Count);
    }

    [Fact]
    public void What_lands_in_an_egg_comes_out_of_stock_and_helps_it()
    {
        using var realm = new Realm(0);
        Entity egg = Realm.World.CreateEgg(0, 0, 0, 1, 3, 1);
        egg.egg.hatchTimeMillis = AppData.GetTimeMillis() + 36_000_000;
        // It's for those who attack.
        ItemData item = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, eggBonusExp: > 0, eggBonusTime: > 0, eggBonusType: 0 });
        Realm.State.AddItem(realm.Town, item, 5);
        int stock = Realm.State.GetItemStock(realm.Town, item);
        realm.Open(SubForm.CreateEggHatching(egg));
        SubForm menu = Realm.Top!;
        // Some food is good for everything.
        ItemData breakfast = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, eggBonusType: 4, eggBonusValue: > 0 });
        ((EggHatching)menu).ChargeItems[breakfast.id] = 1;
        realm.Run.Step(2);
        Assert.All(((EggHatching)menu).expectedEffects_[EggSystem.FirstParamEffect..], effect => Assert.Equal(breakfast.eggBonusValue, effect));
        ((EggHatching)menu).ChargeItems.Remove(breakfast.id);
        // Each piece of food brings an egg the same.
        ((EggHatching)menu).ChargeItems[item.id] = 2;
        realm.Run.Step(2);
        Assert.Equal(2 * item.eggBonusExp, ((EggHatching)menu).expectedEffects_[SubForm.KEY_EGG_STATE_EXP]);
        // The page tells what the chosen food would teach.
        Assert.Contains(Language.LT(" +<0>", 2 * item.eggBonusExp), realm.Read());
        (int level, int exp, long hatching) = (egg.egg.level, egg.egg.exp, egg.egg.hatchTimeMillis);
        (int offensive, int defensive) = (Param.GetValue(egg, Param.Offensive), Param.GetValue(egg, Param.Defensive));
        // What an egg is fed is gone, and does what was promised.
        realm.Press(Canvas.KEY_USER2);
        Assert.True(realm.Run.Await(() => ((EggHatching)menu).phase_ == 0, 600));
        Assert.Equal(stock - 2, Realm.State.GetItemStock(realm.Town, item));
        // An egg can be fed only so much: each piece counts.
        Assert.Equal(2, egg.egg.itemChargeNum);
        // An egg learns by what it's fed.
        Assert.True(egg.egg.level > level || egg.egg.exp > exp);
        // An egg that is fed hatches sooner.
        Assert.Equal(hatching - 2 * item.eggBonusTime * 1000, egg.egg.hatchTimeMillis);
        // Food for attackers makes what's in the egg more of an attacker, and no more of a defender.
        Assert.Equal((offensive + 2 * item.eggBonusValue, defensive), (Param.GetValue(egg, Param.Offensive), Param.GetValue(egg, Param.Defensive)));

        // An egg that is full eats nothing.
        egg.egg.itemChargeNum = egg.egg.maxItemChargeNum;
        ((EggHatching)menu).ChargeItems[item.id] = 1;
        realm.Press(Canvas.KEY_USER2);
        realm.Run.Step(60);
        Assert.Equal(stock - 2, Realm.State.GetItemStock(realm.Town, item));
    }

    [Fact]
    public void Neither_a_damaged_team_nor_nobody_fights_in_the_arena()
    {
        using var realm = new Realm(2);
        Realm.World.GetSystem<PvPBattleSystem>().SetPvPMember(realm.Town.id, [realm.People[0].id]);
        byte[] team = new TeamMember(realm.People[1], [realm.People[1]]).UploadSerialize();
        realm.Run.Expects<EOFException>();
        var opponent = new PvPBattleSystem.PvPUserData { friendId = 7, name = "Rival", battleRank = 1, data = team[..^20] };
        PvPBattleSystem.SetPvPCacheData(opponent, PvPBattleSystem.PvPCache.Select);
        int stamina = Realm.State.GetStamina();
        realm.Open(SubForm.CreateArenaSelect());
        realm.Run.Step(10);
        // A damaged team is no opponent, and the player is told that there's none.
        Assert.Equal(SubForm.TYPE_DIALOG, Realm.Top?.type_);
        Realm.State.PopAllSubForms();

        opponent.data = team;
        PvPBattleSystem.SetPvPCacheData(opponent, PvPBattleSystem.PvPCache.Select);
        Realm.World.GetSystem<PvPBattleSystem>().SetPvPMember(realm.Town.id, []);
        realm.Open(SubForm.CreateArenaSelect());
        realm.Press(Canvas.KEY_USER3);
        // Without a party there's no fight, and it costs nothing.
        Assert.Equal((true, stamina), (Realm.Top is ArenaSelect, Realm.State.GetStamina()));
        Realm.State.PopAllSubForms();
        Realm.World.GetSystem<PvPBattleSystem>().SetPvPMember(realm.Town.id, [realm.People[0].id]);
        combat.ConquestTests.KeepMonster(realm, realm.People[0], 5);
        opponent.rewardId = Data.treasureData.First(row => row is { treasureChanceList: [{ Rate: >= 100, Info.DataType: (int)DataTypes.Item }, ..] }).id;
        opponent.isValidReward = true;
        PvPBattleSystem.SetPvPCacheData(opponent, PvPBattleSystem.PvPCache.Select);
        realm.Open(SubForm.CreateArenaSelect());
        // The page tells who the opponent is, what a victory brings, and what it costs to ask for another one.
        List<string> page = realm.Read();
        int points = PvPBattleData.GetExp(win: true, Realm.State.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_STAGE], opponent.battleRank);
        TreasureData.TreasureInfo prize = Data.treasureData[opponent.rewardId].treasureChanceList[0].Info;
        foreach (string text in (string[])["Rival", Language.LT("ﾊﾞﾄﾙpt +<0>", points), Define.PVP_BATTLE_CHANGE_COST.ToString(),
            Data.itemData[prize.DataId].name]) Assert.Contains(text, page);
        foreach ((int button, Type menu) in ((int, Type)[])[(Canvas.KEY_USER1, typeof(ResidentList)), (Canvas.KEY_SOFT1, typeof(ArenaHistory))])
        {
            realm.Press(button);
            // One button of the arena leads to those who can fight, another to the fights so far.
            Assert.IsType(menu, Realm.Top);
            Realm.Top!.Pop();
            realm.Run.Step(3);
        }
        // A third button begins the fight, with those whom the town sent last time: the arena remembers them.
        realm.Press(Canvas.KEY_USER3);
        Assert.True(realm.Run.Await(() => Realm.State.IsTopForm(AppData.FORMID_BATTLE), 60));
        // An arena fight costs pep.
        Assert.Equal(stamina - Define.PVP_BATTLE_START_COST_SELECT, Realm.State.GetStamina());
        // An arena fight counts as lost until it's won.
        Assert.Equal(1, Realm.State.save.ints![AppData.SAVEI_PVP_ATK_LOSE_COUNT]);
        // In the arena the Dozers from the fighters' homes fight along.
        Assert.Equal(2, FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First().battleSystem_.OwnTeam.Member.Entities.Length);
    }

    [Fact]
    public void What_a_fight_taught_arrives_once_whenever_the_window_is_closed()
    {
        int[] learned = [.. new[] { 0, 2, 12, 200 }.Select(Learn)];
        // However long the player has watched, all that was taught has been learnt once.
        Assert.True(learned[0] > 0);
        Assert.Single(learned.Distinct());

        static int Learn(int frames)
        {
            using var realm = new Realm(1);
            Parameter attack = Param.Get(realm.People[0], Param.Attack)!;
            int before = attack.level * 100000 + attack.exp;
            var menu = (ExpGet)realm.Open(SubForm.CreateExpGet(realm.People, [new BattleSystem.Prize(BattleSystem.PrizeType.Exp, 0, Param.Attack, 50)],
                allowWounded: false));
            realm.Run.Step(frames);
            menu.Give();
            return attack.level * 100000 + attack.exp - before;
        }
    }

    [Fact]
    public void A_narrow_miss_of_a_survey_is_made_good_for_glints()
    {
        using var realm = new Realm(1);
        SurveyData[] rows = [.. Data.surveyData.Where(row => row is { costToEarnRewardUsingDia: > 0, rewardTreasureId: not -1 }).Take(2)];
        CellComponent hall = realm.Town.town.townhall.cell;
        var survey = new model.survey.Survey([.. rows.Select(row => row.id)], realm.People[0], 0, new Location(hall.xi, hall.yi));
        var result = new model.survey.SurveyResult(survey);
        (result.Details[0].SuccessRate, result.Details[1].SuccessRate) = (99, 0);
        Realm.State.AddCoin(1000, system.coin.MyCoin.LOGTYPE_GAME);
        int glints = Realm.State.GetCoin(), chests = Realm.CountChests();
        SubForm report = realm.Open(SubForm.CreateSurveyResult(result));
        // A prize that the survey has missed by far can't be had for glints either.
        realm.Choose(1);
        Assert.Same(report, Realm.Top);
        realm.Choose(0);
        realm.Agree();
        // A prize that the survey has narrowly missed can be had for its price in glints.
        Assert.Equal(glints - rows[0].costToEarnRewardUsingDia, Realm.State.GetCoin());
        Assert.Equal([true, false], result.Details.Select(detail => detail.CanEarnReward));
        realm.Press(Canvas.KEY_SOFT2);
        // The chest that a survey has brought lies on the map once the survey's page is closed.
        Assert.Equal((null, chests + 1), (Realm.Top, Realm.CountChests()));
    }

    [Fact]
    public void Several_landlords_wait_in_a_special_cave_and_none_fights_nobody()
    {
        using var realm = new Realm(2);
        Entity cave = realm.Town.town.townhall;
        SpecialBossData[] rows = [.. Data.specialBossData.Where(row => row != null).Take(2)];
        foreach (SpecialBossData? row in Data.specialBossData)
            if (row != null) (row.chipId, row.AppearTerm) = (rows.Contains(row) ? cave.mapChip.dataId : -1, []);
        Realm.State.AddStamina(1000);
        rows[0].AddDefeatCount(1);
        SubForm menu = realm.Open(SubForm.CreateGuerrillaDungeon(cave, new BossConquest { spBossDataId = rows[0].id, maxMembersNum = 2 }));
        Assert.True(realm.Run.Await(() => Realm.Top == menu, 60));
        // The page tells which landlord it shows, and how many there are.
        Assert.Contains(realm.Read(), text => text.Contains("1/2"));
        // A landlord that was beaten before is marked.
        Assert.Contains(Language.LT("ｸﾘｱ済"), realm.Read());
        realm.Press(Canvas.KEY_RIGHT);
        // The next landlord, who hasn't been beaten yet, isn't marked as beaten.
        Assert.Contains(realm.Read(), text => text.Contains("2/2"));
        Assert.DoesNotContain(Language.LT("ｸﾘｱ済"), realm.Read());
        realm.Press(Canvas.KEY_LEFT);
        // The left arrow leads back to the first landlord.
        Assert.Contains(realm.Read(), text => text.Contains("1/2"));
        int pep = Realm.State.GetStamina();
        realm.Press(Canvas.KEY_USER2);
        // Nobody goes while no party is chosen, and it costs nothing.
        Assert.Equal((menu, pep), (Realm.Top, Realm.State.GetStamina()));
        // Another button leads to those who could fight the landlord.
        realm.Press(Canvas.KEY_USER1);
        Assert.IsType<ResidentList>(Realm.Top);
    }

    [Theory]
    [InlineData(false, "毎日")]
    [InlineData(true, "<0>限定")]
    public void The_Back_Room_says_on_which_days_a_landlord_waits_there(bool isOnlyToday, string words)
    {
        using var realm = new Realm(0);
        int today = Realm.State.GetRealDayOfWeek();
        foreach (SpecialBossData row in Data.specialBossData) row.AppearTerm = isOnlyToday ? [[(int)ext.util.Script.Type.RealDayOfWeek, today]] : [];
        realm.Open(FacilitySystem.CreateSurpriseDungeon(realm.Build("The Back Room")));
        Assert.True(realm.Run.Await(() => realm.Read().Contains(Language.LT(words, AppData.WEEK_NAME[today])), 60, seconds: 0));
    }
}
