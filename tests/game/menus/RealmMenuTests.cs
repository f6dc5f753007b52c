namespace tests.menus;

public class RealmMenuTests
{
    [Fact]
    public void A_score_counts_even_when_its_rows_are_skipped()
    {
        using var realm = new Realm(0);
        Realm.State.SetHighScore(8);
        realm.Open(SubForm.CreateHighscore(new int[9]));
        realm.Press(Canvas.KEY_SELECT);
        // Each row of the score counts one point at least.
        Assert.Equal(9, Realm.State.GetHighScore());
        // A new best score is announced.
        Assert.Equal(SubForm.TYPE_MESSAGE_BOX, Realm.Top?.type_);
        realm.Run.Step(20);
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(10);
        // A new best score is announced only once.
        Assert.Null(Realm.Top);

        realm.Open(SubForm.CreateHighscore([9999, 0, 0, 0, 0, 0, 0, 0, 0]));
        realm.Press(Canvas.KEY_SELECT);
        // In the realm's score the figure for peace counts half, and each of the eight other rows brings one point at least.
        Assert.Equal(4999 + 8, Realm.State.GetHighScore());

        int[] worth = [0, 1, 3, 0, 30, 10, 10, 10, 10];
        for (int row = 0; row < worth.Length; row++)
        {
            if (worth[row] == 0) continue;
            Realm.State.PopAllSubForms();
            Realm.State.SetHighScore(0);
            int[] values = new int[worth.Length];
            values[row] = 50;
            realm.Open(SubForm.CreateHighscore(values));
            realm.Press(Canvas.KEY_SELECT);
            // In the score a beaten Dozer counts 1, a material 3, a town's rank 30, and a resident or anything that was found 10.
            Assert.Equal((row, 50 * worth[row] + 8), (row, Realm.State.GetHighScore()));
        }

        Realm.State.SetHighScore(4999 + 8);
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateHighscore(new int[9]));
        realm.Press(Canvas.KEY_SELECT);
        // A lower score doesn't replace the record.
        Assert.Equal(4999 + 8, Realm.State.GetHighScore());
        // The player is told, too, when a score isn't the best.
        Assert.Equal(SubForm.TYPE_EVENT, Realm.Top?.type_);
    }

    [Fact]
    public void The_better_the_score_the_more_people_stand_below_it()
    {
        using var realm = new Realm(5);
        Realm.State.SetHighScore(1000);
        realm.Open(new HighscoreRegister());
        int[] pictures = [.. new[] { 1000, 1001, 2001, 3001 }.Select(score =>
        {
            Realm.State.SetHighScore(score);
            return realm.ReadPictures().Count;
        })];
        Assert.Equal(pictures.Distinct().Order(), pictures);
        // In a wide window the residents stand beside the score while it's counted.
        realm.Run.Host.Resize(1920, 1080);
        realm.Run.Step(5);
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateHighscore(new int[9]));
        List<string> seen = realm.ReadPictures();
        Assert.All(realm.People, person => Assert.Contains(Realm.GetHead(person), seen));
    }

    [Fact]
    public void The_ruler_keeps_what_was_learnt_in_the_next_rank()
    {
        using var realm = new Realm(0);
        Entity king = RealmSystem.GetKing(Realm.World)!;
        JobData old = king.human.job;
        // The ruler has the new rank also when the game is closed before the end of the scene.
        Assert.True(((IGift)SubForm.CreateKingRankUp(king)).HasGift);
        king.human.gender = JobData.Woman;
        Parameter attack = king.parameter[Param.Attack];
        attack.SetLevel(6);
        king.parameter[Param.HP].SetLevel(6);
        attack.exp = 0;
        int slots = king.skill.maxSlotNum;
        ValuableData curio = Data.valuableData.First(row => row is { bonusType: ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_ATTACK_UP });
        curio.AddStock(1);
        SubForm scene = realm.Open(SubForm.CreateKingRankUp(king));
        ((KingRankUp)scene).textLay_!.Flush();
        // After the news the ruler's job is one rank higher.
        Assert.True(realm.Run.Await(() => ((KingRankUp)scene).step_ == 2, 200, seconds: 20));
        JobData job = king.human.job;
        Assert.Equal(old.rank + 1, job.rank);
        // The ruler keeps the levels reached so far, and the next level takes as much experience as the job of the new rank asks for.
        Assert.True(attack.level > 1);
        Assert.Equal(job.GetParamNeedExp(Param.Attack, attack.level), attack.maxExp);
        // Strength follows from the new job, what was learnt, and curios.
        Assert.Equal(job.GetParamInitValue(Param.Attack) + (attack.level - 1) * job.GetParamRaiseValue(Param.Attack) + curio.GetBonusValue(), attack.value);
        // After a rise in rank the ruler is in full health, and has at least as many places for skills as before.
        Assert.Equal(king.parameter[Param.HP].maxValue, king.parameter[Param.HP].value);
        Assert.Equal(slots + Math.Max(job.slotsNum - old.slotsNum, 0), king.skill.maxSlotNum);
        // The ruler is dressed for the new rank, as a man or as a woman.
        Assert.Equal((job.imgHeads[JobData.Woman], job.imgBodys[JobData.Woman]), (king.human.imgIds[4], king.human.imgIds[1]));
    }

    [Fact]
    public void The_realm_counts_its_people_buildings_and_victories()
    {
        using var realm = new Realm(2);
        // The page of the realm counts everybody who lives there.
        Assert.Equal(3, Read("仲間の人数"));
        // The page of the realm counts no Dozers before any was beaten.
        Assert.Equal(0, Read("敵討伐数"));
        int buildings = Read("施設の数");
        realm.Build(MapChipData.CATEGORY_LAB);
        AISystem.RemoveResident(realm.People[0], destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        for (int i = 1; i < 3; i++) Realm.World.GetSystem<MonsterSystem>().OnMonsterDefeated(Data.monsterData[i]);
        // Who leaves the realm counts no longer.
        Assert.Equal(2, Read("仲間の人数"));
        // Each new building counts.
        Assert.Equal(buildings + 1, Read("施設の数"));
        // Each beaten Dozer counts.
        Assert.Equal(2, Read("敵討伐数"));
        int skills = Read("発見した技");
        Data.skillData.First(skill => skill is { isFound: false }).Find(isNew: false);
        // Every skill that is found counts.
        Assert.Equal(skills + 1, Read("発見した技"));
        Realm.World.realmEntity.realm.peaceRate = 1234;
        realm.Open(new RealmInfo());
        Realm.State.sysSave.lngs![AppData.SYSSAVEL_PLAY_TIME_MILLIS] = (2 * 3600 + 3 * 60 + 4) * 1000;
        List<string> page = realm.Read();
        // The page of the realm also tells how peaceful the island is and how long the game has been played.
        Assert.Contains("12.34%", page);
        Assert.Contains(page, text => text.StartsWith("02:03:0"));
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreatePeaceRate(123));
        // How much more peaceful the island has become is told in percent.
        Assert.Contains("+1.23%", realm.Read());
        Realm.State.PopAllSubForms();

        int Read(string label)
        {
            List<string> texts = [];
            realm.Open(new RealmInfo());
            Graphics.LabelDrawn = drawn => texts.Add(drawn.Text);
            realm.Run.Step();
            Graphics.LabelDrawn = null;
            Realm.State.PopAllSubForms();
            return int.Parse(texts[texts.IndexOf(Language.LT(label)) + 1]);
        }
    }

    [Fact]
    public void The_feast_can_be_seen_again_once_the_whole_island_is_awake()
    {
        using var realm = new Realm(0);
        foreach (bool isAwake in new[] { false, true })
        {
            if (isAwake) GrownRealm.ClearFog(Realm.World);
            Realm.State.PopAllSubForms();
            realm.Open(new RealmInfo());
            Assert.Equal(isAwake, realm.Read().Contains("The feast"));
            realm.Press(Canvas.KEY_USER1);
            Assert.Equal(isAwake, Realm.Top?.type_ == SubForm.TYPE_WORLD_DOMINATION);
        }
    }

    /// <summary>An older realm has won many that are new.</summary>
    [Fact]
    public void Many_trophies_at_once_share_a_banner()
    {
        using Realm realm = new Realm(0).Calm();
        TrophySystem trophies = Realm.World.GetSystem<TrophySystem>();
        Realm.State.SetStartFlag((int)AppData.StartFlag.TropyStart, on: true);
        TrophyData[] rows = [.. Data.trophyData.OfType<TrophyData>().Where(row => !row.isCompleted).Take(6)];
        (int[][]? Find, int[][]? Term)[] scripts = [.. rows.Select(row => (row.findScript, row.termScript))];
        foreach (TrophyData row in rows) (row.findScript, row.termScript) = (null, [[(int)Script.Type.Rank, 0, Script.COMPARA_OVER]]);
        trophies.Execute();
        for (int i = 0; i < rows.Length; i++) (rows[i].findScript, rows[i].termScript) = scripts[i];
        // A banner tells of each trophy that was won.
        Assert.Equal(6, trophies.BannerCount);
        int steps = 0;
        for (; trophies.BannerCount > 1; steps++) trophies.UpdateTrophyGet();
        // Many trophies don't pass by one after the other.
        Assert.InRange(steps, 1, 200);
        // All trophies that were reached at once are won, also those that the banner doesn't name.
        Assert.All(rows, row => Assert.True(row.isCompleted));
        Assert.True(realm.Live(() => realm.Read().Contains(Language.LT("And <0> more trophies!", "5")), 100), "The banner doesn't say how many.");
        // The cup itself rises on the banner.
        Assert.True(realm.Live(() => realm.ShowsIcon(ResCom.Images.IconsTrophy, rows[^1].iconU, rows[^1].iconV, 25), 100));
    }

    [Fact]
    public void An_errand_is_taken_on_and_paid_for_once()
    {
        using var realm = new Realm(0);
        MissionSystem errands = Realm.World.GetSystem<MissionSystem>();
        errands.ResultAndStart();
        realm.Open(SubForm.CreateMissionSelect()).select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        MissionData errand = errands.challengingMissionData!;
        // A press takes on the errand that is marked.
        Assert.NotNull(errand);
        int open = Data.missionData.Count(mission => mission is { IsOpen: true, IsComplete: false });
        errands._CheckAndAddPoint(errand.condType, errand.clearBorder - 1, errand.condTarget);
        List<string> page = ReadErrands();
        Assert.False(errand.IsComplete, "An errand is paid for before it's done.");
        // The page of errands says how much of an errand is done, what it pays, how many errands are left, and which one was taken on.
        Assert.Equal(AppData.Comma(errand.clearBorder - 1), page[page.IndexOf(Language.LT("現在")) + 1]);
        Assert.Equal(errand.rewardAmount.ToString(), page[page.IndexOf("!") - 1]);
        Assert.Contains(Language.LT("あと <0>件", open.ToString()), page);
        Assert.Single(page, text => text == Language.LT("挑戦中"));
        realm.Open(SubForm.CreateMissionSelect());
        // In the list of errands, the errand that was taken on is darkened.
        Assert.True(realm.IsDark(Language.LT("挑戦中")));
        Realm.State.PopAllSubForms();
        errands._CheckAndAddPoint(errand.condType, 1, errand.condTarget);
        errands.MissionClearCheck();
        realm.Run.Step(2);
        // An errand that is done is paid for.
        Assert.IsType<GetEvent>(Realm.Top);
        Realm.State.PopAllSubForms();
        errands.MissionClearCheck();
        realm.Run.Step(2);
        // Nobody is paid twice for one errand.
        Assert.Null(Realm.Top);
        page = ReadErrands();
        // An errand that is done is marked, and no longer among those left.
        Assert.Contains(Language.LT("あと <0>件", (open - 1).ToString()), page);
        Assert.Contains(Language.LT("達成済"), page);
        realm.Open(SubForm.CreateMissionSelect()).select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        // An errand that is done can't be taken on again.
        Assert.False(errands.isChallenging);
        foreach (MissionData? mission in Data.missionData) mission?.Complete();
        // When all errands of the day are done, the list says so.
        Assert.Contains(Language.LT("本日のミッション達成済み"), ReadErrands());

        MissionData first = Data.missionData.First(mission => mission is { IsOpen: true });
        int[] tickets = [.. Data.missionData.Select(mission => mission?.rewardId ?? 0).Where(id => id > 0).Distinct()];
        // An errand that pays with a ticket shows which one.
        Assert.Equal(tickets.Length, tickets.Select(ShowReward).Distinct().Count());

        MissionData special = Data.missionData.First(row => row is { condTarget: not -1 }),
            another = Data.missionData.First(row => row != null && row.condType != special.condType);
        foreach (MissionData mission in new[] { special, another }) mission.StartMission();
        errands.Challenge(special);
        errands._CheckAndAddPoint(another.condType, 1, another.condTarget);
        // Only the errand that was taken on makes progress.
        Assert.Equal(0, another.nowValue);
        // For an errand that is about one kind nothing else counts.
        foreach (int other in new[] { 1, 0 }) errands._CheckAndAddPoint(special.condType, 1, special.condTarget + other);
        Assert.Equal(1, special.nowValue);

        float ShowReward(int item)
        {
            first.rewardId = item;
            realm.Open(SubForm.CreateMissionSelect()).select_ = 0;
            float[] signs = realm.ReadSigns("material-icons-sheet.png");
            Realm.State.PopAllSubForms();
            return Assert.Single(signs);
        }

        List<string> ReadErrands()
        {
            realm.Open(SubForm.CreateMissionSelect()).select_ = 0;
            List<string> texts = realm.Read();
            Realm.State.PopAllSubForms();
            return texts;
        }
    }

    /// <summary>Who has given it up may take on another.</summary>
    [Fact]
    public void Only_the_errand_that_was_taken_on_counts_and_it_pays_what_it_says()
    {
        using var realm = new Realm(0);
        AppData state = Realm.State;
        MissionSystem errands = Realm.World.GetSystem<MissionSystem>();
        InfoSystem info = Realm.World.GetSystem<InfoSystem>();
        Realm.EndGuide();
        screens.GrownRealm.LetNobodyTalk();
        realm.Live(60);
        errands.ResultAndStart();
        MissionData fetch = Find(MissionData.TYPE_MATERIAL_GET), hunt = Find(MissionData.TYPE_MONSTAER_DEFEAT);
        errands.Challenge(hunt);
        errands.Challenge(fetch);
        realm.Live(20);
        // One errand at a time: the next one takes the place of the last.
        Assert.Equal(1, Enumerable.Range(0, 10).Count(id => info.SearchPopupBar(id) is game.popupBar.MissionBar));
        PositionComponent hall = realm.Town.town.townhall.position;
        Param.SetValue(realm.Town, Param.Wood, 0, force: true);
        MaterialData wood = Data.materialData.First(row => row?.GetParamId() == Param.Wood);
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateMaterial(hall.x, 0, hall.z, wood.id, 3));
        Defeat();
        // What is brought counts for the errand that was taken on.
        Assert.Equal(3, fetch.nowValue);
        // Nothing counts for an errand that has been given up for another one.
        Assert.Equal(0, hunt.nowValue);
        // The bar of an errand says how much of it is done.
        Assert.Contains($"3/{fetch.clearBorder}", realm.Read());
        // The bar of an errand names it.
        Assert.Contains(fetch.GetMissionTitle(), realm.Read());
        fetch.condTarget = wood.id;
        Param.SetValue(realm.Town, Param.Wood, state.GetMaxPoint(Param.Wood, realm.Town), force: true);
        // When every town's store is full, and nothing more can be brought, the bar says so.
        Assert.True(realm.Shows(() => Language.LT("The store is full")));
        int brought = fetch.nowValue;
        Realm.World.Send(EventType.Dropoff, Realm.World.CreateMaterial(hall.x, 0, hall.z, wood.id, 3));
        // What finds no room in the town doesn't count for an errand.
        Assert.Equal(brought, fetch.nowValue);
        fetch.condTarget = -1;

        var mouse = screens.Hands.Make("mouse", realm.Run);
        foreach (int answer in new[] { 0, SubForm.Yes })
        {
            // The errand's bar has a button to give the errand up, and who then says no keeps it.
            Assert.True(errands.isChallenging);
            Assert.True(mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MISSION_CANCEL_BUTTON)));
            Assert.True(mouse.Choose(TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT | answer)));
            realm.Live(20);
        }
        // Who says yes gives the errand up, and its bar goes.
        Assert.False(errands.isChallenging);
        Assert.Null(info.SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeMission));

        errands.Challenge(fetch);
        errands.Challenge(hunt);
        // What was done for an errand still counts when another one was taken on meanwhile.
        Assert.Equal(3, fetch.nowValue);
        for (int i = 0; i < hunt.clearBorder; i++) Defeat();
        int done = state.save.ints![AppData.SAVEI_MISSION_TOTAL_CLEAR];
        // The bar that tells of a finished errand leads to what it brings.
        mouse.Choose(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MISSION_COMPLETE));
        int glints = state.GetCoin();
        Assert.True(FormManager.GetInstance().EnumerateForms().OfType<GetEvent>().Single().HandOver());
        // An errand pays the glints that it promised.
        Assert.Equal(glints + hunt.rewardAmount, state.GetCoin());
        // An errand that is done is counted.
        Assert.Equal(done + 1, state.save.ints[AppData.SAVEI_MISSION_TOTAL_CLEAR]);
        // Once an errand is done another one can be taken on.
        Assert.False(errands.isChallenging);
        // The bar of a finished errand goes, and leaves its place to others.
        Assert.True(realm.Live(() => info.SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeMission) == null, 100));
        // Trophies count the Dozers that were beaten.
        Assert.True(Realm.Counts(ext.util.Script.Type.MonsterHuntedNum, hunt.clearBorder + 1));
        // Trophies count the errands that are done.
        Assert.True(Realm.Counts(ext.util.Script.Type.MissionCompleteCount));
        // Many beaten Dozers of one kind still count as one kind.
        Assert.Equal((true, false), (Realm.Counts(ext.util.Script.Type.MonsterHuntedTypes), Realm.Counts(ext.util.Script.Type.MonsterHuntedTypes, 2)));

        static MissionData Find(int type) => Data.missionData.First(row => row is { IsOpen: true, condTarget: -1, rewardId: 0 } && row.condType == type);
        static void Defeat() => Realm.World.GetSystem<MonsterSystem>().OnMonsterDefeated(Data.monsterData[1]);
    }

    [Fact]
    public void An_errand_that_has_lapsed_stops_nobody()
    {
        using var realm = new Realm(0);
        MissionSystem errands = Realm.TakeErrand();
        errands.ResultAndStart();
        realm.Run.Step(2);
        Assert.Null(Realm.Top);
        // A letter tells of an errand that wasn't done in time.
        Assert.NotNull(Realm.World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeLetter));
        // An errand that isn't done by the end of its day is over, and another one can be taken on.
        Assert.False(errands.isChallenging);
    }

    [Fact]
    public void A_trophy_pays_once()
    {
        using var realm = new Realm(0);
        TrophySystem trophies = Realm.World.GetSystem<TrophySystem>();
        TrophyData trophy = Data.trophyData.First(row => row is { rewardType: TrophyData.REWARD_TYPE_COIN, num: > 0, isCompleted: false });
        TrophyData next = Data.trophyData.First(row => row?.findScript is [[(int)ext.util.Script.Type.Trophy, var last]] && last == trophy.id);
        trophies.CheckTrophyState(bufferInsert: false);
        // The next trophy of a kind is known only once the one before is won.
        Assert.False(next.isFound);
        trophy.ChangeState(TrophyData.STATE_COMPLETED);
        int before = Realm.State.GetCoin();
        Data.monsterData[1].AddDefeatCount(7);
        realm.Open(new TrophyList());
        List<string> shelf = realm.Read();
        // The list of trophies says how many are won.
        Assert.Equal(Language.LT("現在:<0>", TrophySystem.CountCompletedTrophies().ToString()), shelf.First(text => text.StartsWith("Now: ")));
        // Each trophy says how far the player has come.
        Assert.Contains(Language.LT("現在:<0>", "7"), shelf);
        // A trophy that waits for another one is known once that is won.
        Assert.True(next.isFound);
        // The glints of a trophy can be taken only once.
        Assert.True(trophies.ReceiveReward(trophy, message: false));
        Assert.False(trophies.ReceiveReward(trophy, message: false));
        // A trophy brings the glints that it promises.
        Assert.Equal(before + trophy.num, Realm.State.GetCoin());
        // The history of glints says that these came from trophies.
        Assert.Equal("Trophies", system.coin.MyCoin.Describe(system.coin.MyCoin.GetInstance().GetLog()[^1]));

        // One that is still open says what it will bring, and pays at the first press once it's won.
        Realm.State.PopAllSubForms();
        realm.Run.Step(3);
        foreach (int state in (int[])[next.state, TrophyData.STATE_COMPLETED])
        {
            next.ChangeState(state);
            before = Realm.State.GetCoin();
            realm.Open(new TrophyList());
            realm.Choose(0);
            bool isWon = state == TrophyData.STATE_COMPLETED;
            // A trophy whose prize waits stands first in the list, and a press takes it.
            Assert.Equal(before + (isWon ? next.num : 0), Realm.State.GetCoin());
            // A trophy that is still open says what it will bring.
            if (!isWon) Assert.Matches("^[0-9]", realm.Read().SkipWhile(text => text != "Prize: ").ElementAtOrDefault(1));
            Realm.State.PopAllSubForms();
            realm.Run.Step(3);
        }

        TrophyData[] others = [.. Data.trophyData.Where(row => row is { rewardType: TrophyData.REWARD_TYPE_COIN, rewardId: not -1, isCompleted: false })
            .Take(3)];
        foreach (TrophyData other in others) other.ChangeState(TrophyData.STATE_COMPLETED);
        (before, int things) = (Realm.State.GetCoin(), Count());
        realm.Open(new TrophyList());
        realm.Press(Canvas.KEY_SOFT1);
        // One button takes the prizes of all trophies that wait.
        Assert.Equal(before + others.Sum(other => other.num), Realm.State.GetCoin());
        // Some trophies bring a thing besides the glints.
        Assert.Equal(things + others.Length, Count());
        // Once all glints were taken, nothing is left to take.
        Assert.False(trophies.ReceiveAllRewards());

        int Count() => others.Select(other => Data.itemData[other.rewardId]).Distinct().Sum(item => item.stock);
    }

    [Fact]
    public void Trophies_together_bring_one_heap_of_coins()
    {
        using var realm = new Realm(0);
        ItemData item = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM });
        TrophyData[] trophies = [new TrophyData { num = 5, rewardId = item.id }, new TrophyData { num = 10, rewardId = item.id },
            new TrophyData { num = 1, rewardId = -1 }];
        var box = SubForm.CreateTrophyBonus(trophies);
        Assert.Equal([new(SubForm.TrophyPrizeType.Dia, ItemDataId: -1, 16), new(SubForm.TrophyPrizeType.Item, item.id, 2)], ((TrophyBonus)box).TrophyPrizes);
    }

    [Fact]
    public void The_collections_count_what_was_found_and_hide_the_rest()
    {
        using var realm = new Realm(0);
        CollectionData fish = Data.collectionData.First(row => row?.category == CollectionData.CATEGORY_FISH);
        fish.AddStock(777);
        var list = (TabMenu)realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_READONLY, null, null));
        list.OpenTab(SubForm.COLLECTION_LIST_TAB_FISH);
        realm.Run.Step(3);
        // The collections say how many there are of what was found.
        Assert.Contains("x777", realm.Read());
        List<Graphics.Figure> icons = realm.ReadFigures().FindAll(drawn => drawn.Name.StartsWith("collection-icons", StringComparison.Ordinal));
        // The list has a place for each piece, whether it was found or not.
        Assert.InRange(icons.Count, 5, 12);
        // What nobody has found yet is only a dark shape.
        Assert.Single(icons, drawn => !drawn.IsDark);
    }

    [Fact]
    public void A_found_piece_goes_on_show_and_the_old_one_leaves()
    {
        using var realm = new Realm(0);
        HouseData museum = Data.houseData.First(house => house?.category == HouseData.CATEGORY_MUSEUM);
        // What can be shown comes first.
        CollectionData art = Data.collectionData.Last(row => row?.category == CollectionData.CATEGORY_ART);
        art.AddStock(1);
        art.new_ = true;
        Entity land = Realm.World.CreateEntity(EntityType.Base, isDraft: false).AddLand(0, 0, museum.id, 0, 0, 2, 2, 0, residents: [], furnitures: []);
        Entity shelf = realm.Town.town.townhall;
        Entity old = Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Collection, art.id, 1);
        CellSystem.AddChild(shelf, old);
        SubForm list = realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_EXHIBITION_SELECT, shelf, land));
        // A museum shows art.
        Assert.Equal(SubForm.COLLECTION_LIST_TAB_ART, list.select_);
        realm.Press(Canvas.KEY_SELECT);
        // The old piece is lost, and the player is asked first.
        realm.Agree();
        // The chosen piece leaves the stock and takes the place of the old one, and the list closes.
        Assert.Null(Realm.Top);
        Assert.Equal(0, art.stock);
        Assert.True(old.isDestroyed);
        Assert.Equal(art.id, Assert.Single(shelf.cell.children, child => child.hasProduct).product.dataId);
        // What the player has looked at in the list is no longer new.
        Assert.False(art.new_);
        // The piece that is on show already can't be chosen for the same place again.
        list = realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_EXHIBITION_SELECT, shelf, land));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(list, Realm.Top);
        Realm.State.PopAllSubForms();
        // A piece of art that the player has found counts for trophies.
        Assert.True(Realm.State.CheckTerm([(int)ext.util.Script.Type.CollectionNum, art.category, 1, ext.util.Script.COMPARA_OVER]));

        // Each kind of house shows pieces of its own kind.
        foreach ((int kind, int tab) in ((int, int)[])[(HouseData.CATEGORY_ZOO, SubForm.COLLECTION_LIST_TAB_ANIMAL),
            (HouseData.CATEGORY_AQUARIUM, SubForm.COLLECTION_LIST_TAB_FISH), (HouseData.CATEGORY_INSECTARIUM, SubForm.COLLECTION_LIST_TAB_INSECT)])
        {
            Entity house = Realm.World.CreateEntity(EntityType.Base, isDraft: false)
                .AddLand(0, 0, Data.houseData.First(row => row?.category == kind).id, 0, 0, 2, 2, 0, residents: [], furnitures: []);
            Assert.Equal(tab, realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_EXHIBITION_SELECT, shelf, house)).select_);
            Realm.State.PopAllSubForms();
        }

        MonsterData animal = Data.monsterData.Last(row => row?.Check(MonsterData.FLAG_FOR_ZOO) == true);
        animal.Find(false);
        animal.AddStock(1);
        Entity zoo = Realm.World.CreateEntity(EntityType.Base, isDraft: false)
            .AddLand(0, 0, Data.houseData.First(row => row?.category == HouseData.CATEGORY_ZOO).id, 0, 0, 2, 2, 0, residents: [], furnitures: []);
        realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_EXHIBITION_SELECT, shelf, zoo));
        realm.Press(Canvas.KEY_SELECT);
        realm.Agree();
        // A zoo shows the animal that was chosen, alive, and no picture beside it.
        Assert.Equal((animal.id, 0), (Assert.Single(shelf.cell.children, child => child.hasMonster || child.hasProduct).monster?.dataId, animal.stock));

        // The player decides whether empty shelves are filled again by themselves.
        foreach ((int answer, int setting) in ((int, int)[])[(0, 1), (SubForm.Yes, 0)])
        {
            realm.Open(SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_READONLY, null, null));
            realm.Press(Canvas.KEY_SOFT1);
            Assert.IsType<MessageDialog>(Realm.Top).select_ = answer;
            realm.Press(Canvas.KEY_SELECT);
            Assert.Equal(setting, Realm.State.sysSave.ints![AppData.SYSSAVEI_EXHIBIT_AUTO_REPLACE]);
            Realm.State.PopAllSubForms();
        }
    }

    [Fact]
    public void A_curio_costs_what_it_takes()
    {
        using var realm = new Realm(0);
        ValuableData curio = Data.valuableData.First(row => row?.buyTerm is [[(int)Script.Type.Item, _, _, ..]]);
        ItemData item = Data.itemData[curio.buyTerm![0][1]];
        int price = curio.buyTerm[0][2], before = curio.stock, glints = Realm.State.GetCoin();
        item.SubStock(item.stock);
        realm.Open(SubForm.CreateValuableConfirm(curio.id));
        realm.Press(Canvas.KEY_USER1);
        // Who can't pay buys nothing: the price is red, and the button is pale.
        Assert.Equal(SubForm.TYPE_VALUABLE_CONFIRM, Realm.Top?.type_);
        Assert.NotEmpty(realm.ReadRed());
        Assert.Contains(Language.LT("購入する"), realm.ReadPale());
        item.AddStock(price + 1);
        // Who can pay sees nothing red, and can press the button.
        Assert.Empty(realm.ReadRed());
        Assert.DoesNotContain(Language.LT("購入する"), realm.ReadPale());
        realm.Press(Canvas.KEY_USER1);
        realm.Agree();
        // A curio costs what its card says, and is the player's at once.
        Assert.Equal(SubForm.TYPE_GET_EVENT, Realm.Top?.type_);
        realm.Run.Step(60);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((1, before + 1), (item.stock, curio.stock));

        // A curio can be paid for with glints, too.
        Realm.State.PopAllSubForms();
        Realm.State.AddCoin(9000, system.coin.MyCoin.LOGTYPE_GAME);
        realm.Open(SubForm.CreateValuableConfirm(curio.id));
        realm.Press(Canvas.KEY_USER2);
        Assert.IsType<MessageDialog>(Realm.Top).select_ = SubForm.Yes;
        realm.Run.Step(20);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((9000 + glints - curio.GetCoinPrice(), 1), (Realm.State.GetCoin(), item.stock));
        Assert.True(FormManager.GetInstance().EnumerateForms().OfType<GetEvent>().Single().HandOver());
        Assert.Equal(before + 2, curio.stock);
    }

    [Fact]
    public void A_curio_shop_that_has_nothing_says_so()
    {
        using var realm = new Realm(0);
        foreach (ValuableData? curio in Data.valuableData)
            if (curio != null) curio.flag &= ~ValuableData.FLAG_SHOP_SALE;
        SubForm shop = realm.Open(SubForm.CreateValuableListShop());
        Assert.Contains(Language.LT("現在、秘宝はありません。"), realm.Read());
        realm.Press(Canvas.KEY_SELECT);
        // An empty shop has nothing to choose.
        Assert.Same(shop, Realm.Top);
    }

    [Fact]
    public void A_curio_does_what_it_says()
    {
        using var realm = new Realm(1);
        ValuableData curio = Data.valuableData.First(row => row is { bonusType: ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_MAX_HP_UP });
        JobData job = realm.People[0].human.job;
        (int before, int health) = (Param.GetMaxValue(realm.People[0], Param.HP), Param.GetMaxValue(Call(), Param.HP));
        for (int owned = 1; owned < 3; owned++)
        {
            curio.AddStock(1);
            // A curio for health does everybody in the realm good, and each further one does so again.
            Assert.Equal(before + owned * curio.GetBonusValue(), Param.GetMaxValue(realm.People[0], Param.HP));
            // A curio for health also works for people who move in later.
            Assert.Equal(health + owned * curio.GetBonusValue(), Param.GetMaxValue(Call(), Param.HP));
        }
        Assert.True(curio.isOnSale);
        curio.AddStock(curio.maxStock);
        // Nobody is sold a curio of which they can't keep another one.
        Assert.False(curio.isOnSale);

        Entity tower = realm.Build(MapChipData.CATEGORY_TOWER);
        (int strength, int walls) = (Param.GetValue(realm.People[0], Param.Attack), Param.GetMaxValue(tower, Param.HP));
        int newcomers = Param.GetValue(Call(), Param.Attack);
        ValuableData sharp = Find(ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_ATTACK_UP), plaster = Find(ValuableData.VALUABLE_TYPE_ALL_FACILITIES_HP_UP);
        sharp.AddStock(1);
        plaster.AddStock(1);
        // Some curios give people more strength, and buildings more health.
        Assert.Equal(strength + sharp.GetBonusValue(), Param.GetValue(realm.People[0], Param.Attack));
        Assert.Equal(walls + plaster.GetBonusValue(), Param.GetMaxValue(tower, Param.HP));
        // Curios also strengthen people who move in later and buildings that are built later.
        Assert.Equal(newcomers + sharp.GetBonusValue(), Param.GetValue(Call(), Param.Attack));
        Assert.Equal(walls + plaster.GetBonusValue(), Param.Create(tower.mapChip.data, tower.facility.limitLevel)[Param.HP].value);

        int sites = ChipPlaceSystem.GetCurrentConstructMax();
        Find(ValuableData.VALUABLE_TYPE_CONSTRUCTION_UP).AddStock(1);
        // One curio allows more building sites at once.
        Assert.True(ChipPlaceSystem.GetCurrentConstructMax() > sites);

        int top = TownSystem.GetMaxTownRank();
        Find(ValuableData.VALUABLE_TYPE_TOWN_RANK).AddStock(1);
        // One curio lets towns rise above rank 30.
        Assert.True(TownSystem.GetMaxTownRank() > top, $"Towns still rise to rank {top} only.");

        int draw = GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 10);
        Find(ValuableData.VALUABLE_TYPE_DIA_COST_DOWN).AddStock(1);
        // One curio makes draws cheaper.
        Assert.True(GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 10) < draw, $"Ten draws still cost {draw} glints.");

        MapChipData hut = Data.mapChipData.First(row => row is { type: MapChipData.TYPE_BUILDING } && row.facilityData.GetFirstCost() > 20);
        int price = hut.facilityData.GetFirstCost();
        Find(ValuableData.VALUABLE_TYPE_BUILD_COST_DOWN).AddStock(1);
        // One curio makes buildings cheaper.
        Assert.True(hut.facilityData.GetFirstCost() < price);

        int[] parties = CountPlaces();
        // Without curios two people can fight a landlord, go down into a cave or fight in the arena.
        Assert.Equal([2, 2, 2], parties);
        foreach (int effect in (int[])[ValuableData.VALUABLE_TYPE_BOSS_CONQUEST_MEMBERS_NUM_MAX, ValuableData.VALUABLE_TYPE_DUNGEON_CONQUEST_MEMBERS_NUM_MAX])
            Find(effect).AddStock(1);
        // Some curios let more people fight together.
        Assert.All(CountPlaces().Zip(parties), places => Assert.True(places.First > places.Second));

        ResearchData study = Data.researchData.MaxBy(row => row.GetTimeMillis())!;
        long time = study.GetTimeMillis();
        Data.valuableData.First(row => row is { bonusType: ValuableData.VALUABLE_TYPE_TIME_CUT_DOWN }).AddStock(1);
        // One curio makes studies shorter.
        Assert.True(study.GetTimeMillis() < time);

        // Curios also do those good who wait at the moving office.
        RelocationSystem office = Realm.World.GetSystem<RelocationSystem>();
        office.AddRelocator(AISystem.TakeOut(realm.People[0], returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated));
        int defence = Param.GetValue(office.relocators[0], Param.Defense);
        ValuableData thick = Find(ValuableData.VALUABLE_TYPE_ALL_RESIDENTS_DEFENSE_UP);
        thick.AddStock(1);
        Assert.Equal(defence + thick.GetBonusValue(), Param.GetValue(office.relocators[0], Param.Defense));

        Entity Call() => Realm.World.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: realm.Town);

        static int[] CountPlaces() => [BossConquestSystem.GetMaxMembersNum(), DungeonConquestSystem.GetMaxMembersNum(), PvPBattleSystem.PvPJoinMax()];

        static ValuableData Find(int effect) => Data.valuableData.First(row => row?.bonusType == effect);
    }

    [Fact]
    public void A_letter_out_of_the_fog_brings_a_study_and_a_curio()
    {
        const int Letter = 222, Answer = 223, Whispers = 19, MorningSong = 6;
        using var realm = new Realm(1);
        Realm.State.ExecEvent(Letter);
        Assert.Contains("moonstone", Realm.State.Replace("<s0>", null));
        Assert.True(realm.Live(() => Realm.State.CheckSaveFlag((int)AppData.GameFlag.LetterCame)));
        Realm.State.ExecEvent(Answer);
        // The answer to the letter brings a study.
        Assert.True(realm.Live(() => Data.researchData[Whispers].isFound));
        Realm.State.PopAllSubForms();
        // The answer to the letter also brings a curio.
        Assert.True(realm.Run.Await(() => Realm.Top is GetEvent, 100, seconds: 20));
        ((GetEvent)Realm.Top!).Give();
        Assert.Equal(1, Data.valuableData[MorningSong].stock);
    }

    [Fact]
    public void The_score_is_added_up_by_itself()
    {
        using var realm = new Realm(0);
        const int peace = 9999, beaten = 3;
        realm.Open(SubForm.CreateHighscore([peace, beaten, 0, 0, 0, 0, 0, 0, 0]));
        // Each of the seven others counts one at least.
        string total = (peace * Define.HISCORE_PEACE_RATE / 100 + beaten * Define.HISCORE_MONSTER_DEFEAT_RATE + 7).ToString();
        // The total stands there only when all rows are counted.
        Assert.False(IsShown());
        realm.Run.Step(600);
        Assert.True(IsShown());

        bool IsShown() => realm.Read().Exists(text => text.Replace(",", "").Contains(total));
    }

    [Fact]
    public void A_curio_is_sold_once()
    {
        using var realm = new Realm();
        Realm.State.AddCoin(90_000, system.coin.MyCoin.LOGTYPE_GAME);
        foreach (ValuableData row in Data.valuableData.Where(row => row != null)) row.saleTerm = [];
        SubForm shop = realm.Open(SubForm.CreateValuableListShop());
        int offers = shop.scrollList_!.elementsNum;
        int[] price = Data.valuableData.First(row => row is { isOnSale: true, buyTerm: [_, ..] }).buyTerm![0];
        int count = price[2];
        price[2] = 4711;
        // What a curio takes is red while the player has too little of it.
        Assert.Contains("4711", realm.ReadRed());
        price[2] = count;
        ValuableData curio = Data.valuableData.Where(row => row is { isOnSale: true }).OrderBy(row => row.sortId).First();
        curio.saleTerm = [[(int)Script.Type.Rank, 99, Script.COMPARA_OVER]];
        // A curio is on offer only once the realm is ready for it, for example has reached a rank.
        Assert.False(curio.isOnSale);
        curio.saleTerm = [];
        curio.flag |= ValuableData.FLAG_SELL_ONLY_ONCE;
        int glints = Realm.State.GetCoin();
        realm.Press(Canvas.KEY_SELECT);
        // The card of a curio names it.
        Assert.Contains(curio.name, realm.Read());
        realm.Press(Canvas.KEY_USER2);
        realm.Agree();
        // A curio costs its price in glints.
        Assert.Equal(glints - curio.GetCoinPrice(), Realm.State.GetCoin());
        for (int i = 0; i < 100 && Realm.Top != shop; i++) realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        // A curio that was bought is no longer on offer.
        Assert.Equal((true, offers - 1), (curio.isInStock, shop.scrollList_!.elementsNum));
        // A curio that was bought stands among those that the player has.
        ((ValuableList)shop).OpenTab(1);
        Assert.Contains(curio.name, realm.Read());
        Assert.Equal(1, shop.scrollList_.elementsNum);

        ((ValuableList)shop).OpenTab(0);
        realm.Press(Canvas.KEY_DOWN);
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_SOFT2);
        // Who comes back to a shop finds its list where they left it.
        Assert.Equal((shop, 1), (Realm.Top, shop.scrollList_.GetCursorIndex()));
    }

    [Fact]
    public void Each_pot_of_the_draws_shows_what_is_in_it()
    {
        using var realm = new Realm();
        SubForm pots = realm.Open(SubForm.Create(SubForm.TYPE_GACHA_TYPE_SELECT));
        List<string>[] contents = [.. Enumerable.Range(0, 2).Select(Open)];
        Assert.NotEqual(contents[0], contents[1]);

        List<string> Open(int pot)
        {
            realm.Choose(pot);
            Assert.IsType<GachaCountSelect>(Realm.Top);
            realm.Press(Canvas.KEY_SOFT1);
            // A button shows what can be drawn.
            Assert.Equal(SubForm.TYPE_GACHA_PRIZE_LIST, Realm.Top!.type_);
            List<string> list = realm.Read();
            for (int i = 0; i < 2; i++)
            {
                Realm.Top!.Pop();
                realm.Run.Step(3);
            }
            // The way back leads to the pots.
            Assert.Same(pots, Realm.Top);
            return list;
        }
    }

    [Fact]
    public void Without_a_finished_trophy_there_is_no_prize_to_fetch()
    {
        using var realm = new Realm(0);
        realm.Open(SubForm.Create(SubForm.TYPE_TROPHY));
        Realm.World.GetSystem<TrophySystem>().ReceiveAllRewards();
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.Create(SubForm.TYPE_TROPHY));
        realm.Press(Canvas.KEY_SOFT1);
        Assert.Equal(SubForm.TYPE_TALK, Realm.Top?.type_);
    }
}
