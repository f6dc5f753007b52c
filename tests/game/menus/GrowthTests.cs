namespace tests.menus;

public class GrowthTests
{
    /// <summary>Holds the first thing of a menu's list, and swipes it up.</summary>
    private static void Feed(Realm realm, int frames)
    {
        Hold(realm, frames);
        Queue<InputEvent[]> script = realm.Run.Host.Script;
        for (int y = 440; y > 340; y -= 20) script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 160, y)]);
        script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 160, 340)]);
        realm.Run.Step(10);
    }

    /// <summary>Takes what stands first in the menu, and doesn't let go.</summary>
    private static void Hold(Realm realm, int frames = 10)
    {
        realm.Run.LookAround();
        (float x, float y) = Realm.Locate(GameView.ID_KEYPRESS, Gift);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y)]);
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x, y)]);
        realm.Run.Step(frames);
    }

    /// <summary>Nothing else is left to feed: it stands first in the menu.</summary>
    private static JobData KeepOnly(JobData job, int stock)
    {
        foreach (ItemData? item in Data.itemData)
            if (item is { category: ItemData.CATEGORY_ITEM }) item.SubStock(item.stock);
        job.Find(false);
        job.SubStock(job.stock);
        job.AddStock(stock);
        return job;
    }

    [Fact]
    public void Experience_left_over_counts_towards_the_next_level()
    {
        using var realm = new Realm(1);
        Parameter attack = realm.People[0].parameter[Param.Attack];
        (int level, int maxLevel) = (attack.level, attack.maxLevel);
        Assert.True(level < maxLevel);
        attack.exp = attack.maxExp + 3;
        int strength = attack.value;
        ExpSystem.LevelUp(realm.People[0], Param.Attack);
        Assert.Equal((level + 1, 3), (attack.level, attack.exp));
        // With each level people get stronger.
        Assert.True(attack.value > strength);
        // Nobody gets beyond their limit.
        attack.SetMaxLevel(level + 1);
        ExpSystem.LevelUp(realm.People[0], Param.Attack);
        Assert.Equal((level + 1, 0), (attack.level, attack.exp));
        // Who has reached their limit learns no more until they awaken.
        Assert.Equal((false, 0), (ExpSystem.Learn(realm.People[0], Param.Attack, attack.maxExp + 1), attack.exp));
    }

    [Fact]
    public void Rights_to_a_job_awake_a_resident_and_what_is_left_comes_back()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        JobData job = KeepOnly(human.human.job, 300);
        SubForm menu = realm.Open(SubForm.CreateResidentGrow(human, [human], cacheTry: false));
        menu.select2_ = 3;
        int limit = human.parameter[Param.Attack].maxLevel;
        // Rights to another trade awaken nobody, but for a few that awaken everybody.
        Assert.DoesNotContain(Data.jobData, other => other != null && other.group != job.group && !other.Check(JobData.FLAG_ALL_JOB_AWAKABLE)
            && other.CanAwaken(job));
        // Rights to a few trades awaken everybody, whatever their own trade is.
        Assert.Contains(Data.jobData, other => other != null && other.group != job.group && other.CanAwaken(job));
        // A right to a job of rank D does 30 percent of an awakening, one of rank C 50, B 70, A 90 and S all of it.
        Assert.Equal([30, 50, 70, 90, 100], Enumerable.Range(2, 5).Select(rank => Data.jobData.First(row => row?.jobRank == rank).awakeningExp));
        // The box of the job is the first with something in stock.
        Feed(realm, 60);
        // Before rights to a job are used up the player is asked: without any left, nobody with that job can be called.
        Assert.Equal(300, job.stock);
        Assert.NotSame(menu, Realm.Top);
        // Whoever says no keeps all rights.
        realm.Refuse();
        Assert.Equal((menu, 300), (Realm.Top, job.stock));
        Feed(realm, 60);
        Realm.Top!.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        int thrown = 300 - job.stock;
        // Who says yes gives many rights to a job at once.
        Assert.InRange(thrown, 10, 300);
        // A resident who is given many rights to a job has soon taken in all of them.
        Assert.True(realm.Run.Await(() =>
        {
            if (Realm.Top != menu) Realm.Top?.Pop();
            return !((ResidentGrow)menu).IsResidentGrowBusy();
        }));
        int awoken = human.parameter[Param.Potential].level - 1;
        // With enough rights to a job, a resident awakens as often as anybody may.
        Assert.Equal(SubForm.GetMaxPotentialUpCount(), awoken);
        // Whoever awakens can learn more than before.
        Assert.Equal(Math.Min(limit + awoken * Define.POTENTIAL_UP_LEVEL_LIMIT, JobData.PARAMETER_MAX_LEVEL), human.parameter[Param.Attack].maxLevel);
        // Rights to a job that a resident has no more use for come back into stock.
        Assert.True(job.stock > 300 - thrown);
    }

    [Fact]
    public void Nobody_awakens_more_often_than_they_may_whatever_they_learn_by()
    {
        using var realm = new Realm(1);
        (Parameter potential, Parameter strength) = (realm.People[0].parameter[Param.Potential], realm.People[0].parameter[Param.Attack]);
        ValuableData curio = Data.valuableData.First(row => row?.bonusType == ValuableData.VALUABLE_TYPE_POTENTIAL_UP);
        int most = ExpSystem.GetMostAwakenings(), limit = strength.maxLevel;
        // Without a curio somebody can awaken five times.
        Assert.Equal(5, most);
        curio.AddStock(1);
        // A curio lets people awaken more often.
        Assert.Equal(most + curio.GetBonusValue(), ExpSystem.GetMostAwakenings());
        // An awakening has its scene, which says how many there have been: here the first.
        ExpSystem.Give(realm.People[0], Param.Potential, potential.maxExp);
        Assert.True(realm.Run.Await(() =>
        {
            if (Realm.Top is PotentialUp) return true;
            Realm.State.PopAllSubForms();
            return false;
        }));
        realm.Run.Step(20);
        Assert.Contains(Language.LT("<0>回目", 1), realm.Read());
        // An awakening lets each ability grow by 30 levels more.
        Assert.Equal(limit + 30, strength.maxLevel);
        for (int i = 0; i < ExpSystem.GetMostAwakenings() + 2; i++)
        {
            ExpSystem.Give(realm.People[0], Param.Potential, potential.maxExp);
            realm.Live(ExpSystem.EXP_GAUGE_SHOW_FRAMES);
        }
        // After the last awakening there are no more, however much somebody is given.
        Assert.Equal(ExpSystem.GetMostAwakenings(), potential.level - 1);
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void What_is_locked_stays_with(string device)
    {
        using var realm = new Realm(1);
        JobData job = TrainWithJobs(realm);
        const int Padlock = 3;
        long padlock = TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_GROW_SUB_MENU_BUTTON | Padlock);
        Hands? hands = device == "mouse" ? null : Hands.Make(device, realm.Run);
        // With a mouse a thing is carried to the padlock, which for keys and gamepad is a switch.
        if (hands == null) CarryToPadlock(realm);
        else Assert.True(hands.Choose(padlock) && hands.Choose(Thing) && hands.Choose(padlock));
        Assert.True(job.isThrowingLocked);
        // Whoever locks a thing with the padlock reads that it's locked now.
        Assert.Contains(Language.LT("ロックしました"), realm.Read());
        // What is locked isn't fed to anybody.
        if (hands == null) Feed(realm, 10);
        else Assert.True(hands.Choose(Thing) && hands.Choose(Thing));
        Assert.Equal(30, job.stock);
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void Two_presses_feed(string device)
    {
        using var realm = new Realm(1);
        JobData job = TrainWithJobs(realm);
        var hands = Hands.Make(device, realm.Run);
        Assert.True(hands.Choose(Thing));
        realm.Run.Step(10);
        // The first press on a thing only chooses it: the resident gets nothing yet.
        Assert.Equal(30, job.stock);
        Assert.True(hands.Choose(Thing));
        realm.Run.Step(10);
        // The second press gives the resident what was chosen. For a right to a trade the player is asked before, but only once.
        realm.Agree();
        Assert.Equal(29, job.stock);
    }

    private const int Gift = 27;

    /// <summary>What is fed to somebody in training.</summary>
    private static long Thing => TouchComponent.GetKey(GameView.ID_KEYPRESS, Gift);

    /// <summary>As everywhere else. Who has no stomach for dragging trains people, too.</summary>
    [Fact]
    public void The_first_click_marks_what_is_given_and_the_second_one_gives_it()
    {
        using var realm = new Realm(1);
        JobData job = TrainWithJobs(realm);
        Click();
        // Only for the first right to a trade that is given away the player is asked.
        realm.Agree();
        Assert.Equal(29, job.stock);
        // The second click gives as many at once as the player has chosen.
        Realm.Top!.select2_ = 1;
        Click();
        Assert.Equal(29 - FeedingMenu.RESIDENT_GROW_ITEM_NUMS[1], job.stock);

        void Click()
        {
            int before = job.stock;
            realm.Run.Click(80, 460);
            // In training the first click on a thing only marks it: the resident doesn't get it yet.
            Assert.Equal(before, job.stock);
            // Who has clicked only once is told to do it again.
            Assert.Contains("Once more!", realm.Read());
            realm.Run.Click(80, 460, look: 0);
            realm.Run.Step(5);
        }
    }

    [Fact]
    public void What_is_held_for_longer_becomes_more()
    {
        using var realm = new Realm(1);
        JobData job = TrainWithJobs(realm);
        Feed(realm, 20);
        realm.Agree();
        // In training, the longer the player holds a thing, the more pieces of it the resident gets.
        Assert.InRange(job.stock, 0, 27);
    }

    /// <summary>Somebody begins to eat three of four portions. Also answers what they had learnt before.</summary>
    private static (Entity Human, ItemData Dish, ResidentGrow Menu, int[] Before) GiveThree(Realm realm)
    {
        Entity human = realm.People[0];
        ItemData dish = Serve(realm, 4);
        var menu = (ResidentGrow)realm.Open(SubForm.CreateResidentGrow(human, [human], cacheTry: false));
        menu.select2_ = 1;
        int[] before = CountLearnt(human, dish);
        realm.Run.Click(80, 460);
        realm.Run.Click(80, 460, look: 0);
        return (human, dish, menu, before);
    }

    [Fact]
    public void Each_portion_teaches_as_much_and_is_gone()
    {
        using var realm = new Realm(1);
        (Entity human, ItemData dish, ResidentGrow menu, int[] before) = GiveThree(realm);
        // What somebody is given is soon eaten.
        Assert.True(realm.Run.Await(() => !menu.HasGift, 500));
        // What somebody is given leaves the store.
        Assert.Equal(1, Realm.State.GetItemStock(realm.Town, dish));
        // Each dish teaches what it's good for, and each portion as much.
        Assert.Equal(before.Select(exp => exp + 3 * dish.bonusMinValue), CountLearnt(human, dish));

        // Who can learn no more by a dish isn't given it, and that's told.
        foreach (int id in Param.GetMatchsParams(dish.bonusType)) human.parameter[id].SetMaxLevel(human.parameter[id].level);
        Assert.True(realm.Run.Await(() => !menu.IsResidentGrowBusy(), 500));
        for (int i = 0; i < 2; i++) realm.Run.Click(80, 460, look: 0);
        Assert.Contains(Language.LT("上限に達しています"), realm.Read());
        Assert.Equal(1, Realm.State.GetItemStock(realm.Town, dish));
    }

    /// <summary>All that somebody has learnt so far of each ability that a dish teaches.</summary>
    private static int[] CountLearnt(Entity human, ItemData dish) => [.. Param.GetMatchsParams(dish.bonusType).Select(id =>
        human.human.job.GetParamNeedExpTotal(id, 1, human.parameter[id].level - 1) + human.parameter[id].exp)];

    /// <summary>Whether the window is closed or the player goes back.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_leaves_while_somebody_eats_has_given_them_all_of_it(bool endsGame)
    {
        using var realm = new Realm(1);
        (Entity human, ItemData dish, ResidentGrow menu, int[] before) = GiveThree(realm);
        Assert.True(menu.HasGift);
        if (endsGame) Realm.State.SaveBeforeEnd();
        else new KeyHands(realm.Run).Press(KeyCode.Escape);
        // The menu closes once all is eaten.
        Assert.True(realm.Run.Await(() => Realm.Top == null, 500));
        // When the player leaves during a meal, the resident still learns all that the meal teaches.
        Assert.Equal(before.Select(exp => exp + 3 * dish.bonusMinValue), CountLearnt(human, dish));
        Assert.Equal(1, Realm.State.GetItemStock(realm.Town, dish));
    }

    [Fact]
    public void A_dish_shows_what_it_teaches_and_is_seen_under_the_finger_that_holds_it()
    {
        using var realm = new Realm(1);
        ItemData dish = Data.itemData.First(item => item is { category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET }
            && item.bonusType is >= Param.Attack and <= Param.Luck);
        foreach (ItemData? item in Data.itemData) item?.ChangeState(BaseData.STATE_UNFOUND);
        int before = CountPictures();
        dish.Find(false);
        Realm.State.AddItem(realm.Town, dish, 4);
        // On a dish there's a picture of the ability that it teaches.
        Assert.Equal(before + 1, CountPictures());
        Assert.Equal(0, realm.CountSigns(ResCom.CountBalloon));
        Hold(realm);
        // Above the finger that holds a dish stands how many of these dishes it holds.
        Assert.Equal(1, realm.CountSigns(ResCom.CountBalloon));

        int CountPictures()
        {
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateResidentGrow(realm.People[0], realm.People, cacheTry: false));
            return realm.CountSigns(ResGame.ParameterIcons, dish.bonusType, Realm.State.resGame);
        }
    }

    [Fact]
    public void Nothing_stays_in_hand_after_the_scene_of_an_awakening()
    {
        using var realm = new Realm(1);
        TrainWithJobs(realm);
        Feed(realm, 10);
        realm.Agree();
        realm.Run.Step(60);
        Parameter potential = realm.People[0].parameter[Param.Potential];
        potential.exp = potential.maxExp - 1;
        Feed(realm, 10);
        Hold(realm);
        Assert.True(realm.Run.Await(() => Realm.Top is PotentialUp));
        realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 80, 460)]);
        realm.Run.Step(5);
        Realm.Top!.Pop();
        realm.Run.Step(5);
        // Who has let go of the next thing during the scene holds nothing any more.
        Assert.Equal(0, realm.CountSigns(ResCom.CountBalloon));
    }

    [Fact]
    public void The_smith_says_when_two_pieces_of_one_element_go_well_together()
    {
        using var realm = new Realm(0);
        EquipData[] weapons = Array.FindAll(Data.equipData, row => row is { category: EquipData.CATEGORY_WEAPON, type: not EquipData.TYPE_TOOL, rank: < 5 }
            && !row.Check(EquipData.FLAG_EMPTY));
        EquipData sword = weapons.First(row => !row.IsGrowLock);
        // Whoever holds a piece of the same element over the other one reads that they go well together, and else nothing.
        Assert.Equal([true, false], new[] { true, false }.Select(isSame =>
        {
            EquipData food = weapons.First(row => row != sword && row.attribute == sword.attribute == isSame);
            foreach (EquipData? other in Data.equipData) other?.ChangeState(BaseData.STATE_UNFOUND);
            sword.Find(false);
            food.Find(false);
            food.AddStock(2);
            realm.Open(SubForm.CreateEquipGrow(sword.id));
            Hold(realm);
            bool isSaid = realm.Read().Contains(Language.LT("相性◎"));
            realm.Run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 80, 460)]);
            realm.Run.Step(5);
            Realm.State.PopAllSubForms();
            return isSaid;
        }));
    }

    [Fact]
    public void Training_goes_on_with_whom_it_ended()
    {
        using var realm = new Realm(3);
        realm.Open(SubForm.CreateResidentGrow(realm.People[1], realm.People, cacheTry: false)).select2_ = 2;
        realm.Run.Step(2);
        Realm.State.PopAllSubForms();
        SubForm next = realm.Open(SubForm.CreateResidentGrow(null, realm.People, cacheTry: true));
        realm.Press(Canvas.KEY_USER4);
        // The page for training opens with the resident who was trained last: its star marks that one as a favourite.
        Assert.Same(realm.People[1], Assert.Single(realm.People, person => person.human.isFavorite));
        // The training menu remembers how many pieces of a thing the player gives at once.
        Assert.Equal(2, next.select2_);
    }

    /// <summary>Nothing else can be eaten: it fills several bars.</summary>
    private static ItemData Serve(Realm realm, int count)
    {
        ItemData dish = Data.itemData.First(item => item is { category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET }
            && Param.GetMatchsParams(item.bonusType).Length > 3);
        foreach (ItemData? item in Data.itemData)
            if (item is { category: ItemData.CATEGORY_ITEM }) item.SubStock(item.stock);
        dish.Find(false);
        Realm.State.AddItem(realm.Town, dish, count);
        return dish;
    }

    /// <summary>Each dish fills several bars, one after the other.</summary>
    [Fact]
    public void A_press_ends_the_show_of_what_was_given()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        ItemData dish = Serve(realm, 4);
        var menu = (ResidentGrow)realm.Open(SubForm.CreateResidentGrow(human, [human], cacheTry: false));
        int[] trained = [.. Param.GetMatchsParams(dish.bonusType)];
        int before = CountExperience();
        // Whoever is in training can change clothes.
        Assert.True(OffersGear());
        Feed(realm, 10);
        realm.Run.Step(15);
        int part = CountExperience();
        // Nobody changes clothes while they eat.
        Assert.Equal((true, false), (menu.HasGift, OffersGear()));
        // A press anywhere ends the show of what was given, also where there's no button.
        realm.Run.Click(240, 330, look: 0);
        Assert.False(menu.HasGift);
        // When a press ends the show of a meal, the resident still learns what the rest of the meal teaches.
        Assert.True(CountExperience() > part && part >= before);
        realm.Run.Step(25);
        // After a meal clothes can be changed again.
        Assert.Equal((false, true), (menu.IsResidentGrowBusy(), OffersGear()));
        // After a meal the menu stays open.
        Assert.Same(menu, Realm.Top);
        // What was given is eaten, and who can still learn by it can have more.
        Assert.True(Realm.State.GetItemStock(realm.Town, dish) <= 3, "What somebody has eaten is still in the box.");
        var meal = new SubForm.GrowItems_t(SubForm.GROW_TYPE_ITEM, dish.id);
        Assert.True(menu.CheckGrowEnable(meal));
        realm.Press(Canvas.KEY_USER4);
        // A button gives a resident a star, and takes it away again.
        Assert.True(human.human.isFavorite);
        realm.Press(Canvas.KEY_USER4);
        Assert.False(human.human.isFavorite);
        foreach (int id in trained) human.parameter[id].SetMaxLevel(human.parameter[id].level);
        // Nobody eats who can't learn by it.
        Assert.False(menu.CheckGrowEnable(meal));

        int CountExperience() => trained.Sum(id => 1000 * human.parameter[id].level + human.parameter[id].exp);

        static bool OffersGear() => GameView.GetInstance().GetComponent(GameView.ID_BUTTON, GameView.VALUE_GROW_SUB_MENU_BUTTON | 1) != null;
    }

    /// <summary>Opens the training of somebody for whom there are 30 pieces of one job and nothing else.</summary>
    private static JobData TrainWithJobs(Realm realm)
    {
        Entity human = realm.People[0];
        JobData job = KeepOnly(human.human.job, 30);
        realm.Open(SubForm.CreateResidentGrow(human, [human], cacheTry: false));
        realm.Run.Step(20);
        // Of all that a resident can be trained with, what is in stock stands first.
        Assert.Equal("x30", realm.Read().First(text => text.StartsWith('x')));
        return job;
    }

    private static void CarryToPadlock(Realm realm)
    {
        Queue<InputEvent[]> script = realm.Run.Host.Script;
        script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 80, 460)]);
        script.Enqueue([new InputEvent(InputKind.MouseDown, 0, 80, 460)]);
        realm.Run.Step(10);
        for (int y = 500; y <= 760; y += 20) script.Enqueue([new InputEvent(InputKind.MouseMove, 0, 120, y)]);
        script.Enqueue([new InputEvent(InputKind.MouseUp, 0, 120, 760)]);
        realm.Run.Step(30);
    }

    [Fact]
    public void Gear_stops_at_its_lock_until_that_is_opened()
    {
        using var realm = new Realm(0);
        EquipData sword = Data.equipData.First(equip => equip is { category: EquipData.CATEGORY_WEAPON, IsGrowLock: false, equipDataForUnlock: not null }
            && !equip.Check(EquipData.FLAG_EMPTY));
        EquipData food = Data.equipData.Last(equip => equip is { category: EquipData.CATEGORY_WEAPON, rank: < 5 } && equip != sword
            && equip != sword.equipDataForUnlock && !equip.Check(EquipData.FLAG_EMPTY));
        int limit = sword.maxLevel;
        sword.Find(false);
        food.Find(false);
        food.AddStock(500);
        // Three pieces of gear that are melted down bring another piece three times as much experience as a single one.
        Assert.True(SubForm.CalcEquipExp(sword, food, 3) == 3 * SubForm.CalcEquipExp(sword, food, 1));
        for (int i = 0; i < 100_000 && !sword.IsGrowLock; i++) sword.AddExpAndLevelup(SubForm.CalcEquipExp(sword, food, 10));
        // Gear gets no better than its lock allows.
        Assert.Equal((limit, 0, true), (sword.level, sword.exp, sword.IsGrowLock));

        EquipData key = sword.equipDataForUnlock!;
        int cost = sword.GetOpenEquipCost();
        key.SubStock(key.stock);
        key.AddStock(cost - 1);
        SubForm menu = realm.Open(SubForm.CreateEquipGrow(sword.id));
        // By turns the page says how many pieces open the lock, and how many there are: red while they're too few.
        string owned = Language.LT("所持数") + " : " + Language.LT("<0>個", key.stock);
        Assert.True(realm.Run.Await(() => realm.ReadRed().Contains(owned), 100, seconds: 0));
        realm.Press(Canvas.KEY_USER4);
        // Who has too few pieces can't open the lock.
        Assert.Same(menu, Realm.Top);
        key.AddStock(1);
        realm.Press(Canvas.KEY_USER4);
        // Whoever doesn't agree to open the lock keeps the pieces that it costs.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((menu, cost, true), (Realm.Top, key.stock, sword.IsGrowLock));
        realm.Press(Canvas.KEY_USER4);
        SubForm question = Realm.Top!;
        // No lock is opened with pieces before the player was asked.
        Assert.NotSame(menu, question);
        question.select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        // The pieces of gear that a lock costs open it, and are used up.
        Assert.Equal(0, key.stock);
        Assert.False(sword.IsGrowLock);

        // Glints open the next lock.
        Realm.State.AddCoin(10_000, system.coin.MyCoin.LOGTYPE_GAME);
        Realm.RepeatWhile(() => !sword.IsGrowLock, () => sword.AddExpAndLevelup(1000));
        (int glints, int price) = (Realm.State.GetCoin(), sword.GetOpenCoinCost());
        realm.Press(Canvas.KEY_USER5);
        realm.Agree();
        Assert.Equal((glints - price, false), (Realm.State.GetCoin(), sword.IsGrowLock));
        // Behind the last lock gear can't get any better, and that's told.
        Realm.RepeatWhile(() => !sword.IsMaxLevel, () =>
        {
            sword.AddExpAndLevelup(1_000_000);
            if (sword.IsGrowLock && !sword.IsMaxLevel) sword.OpenLock();
        });
        string end = Language.LT("この装備品は既に限界まで<br>鍛えられています。").Split("<br>")[0];
        Assert.Contains(realm.Read(), text => text.Contains(end));
    }

    [Fact]
    public void What_is_melted_down_is_gone_and_nothing_precious_without_a_question()
    {
        using var realm = new Realm(0);
        EquipData[] weapons = Array.FindAll(Data.equipData, row => row is { category: EquipData.CATEGORY_WEAPON, type: not EquipData.TYPE_TOOL }
            && !row.Check(EquipData.FLAG_EMPTY));
        EquipData sword = weapons.First(row => !row.IsGrowLock), cheap = weapons.First(row => row != sword && row.rank < 5),
            precious = weapons.First(row => row != sword && row.rank >= 5);
        var hands = Hands.Make("keys", realm.Run);
        // What is melted down is gone.
        Assert.Equal((1, true), MeltDown(cheap));
        // The smith asks before something precious is melted down.
        Assert.Equal((4, false), MeltDown(precious));
        // No piece is melted down to make itself stronger.
        Assert.Equal((4, true), MeltDown(sword));
        // What has the padlock isn't melted down.
        cheap.isThrowingLocked = true;
        Assert.Equal((4, true), MeltDown(cheap));

        (int Left, bool IsUnasked) MeltDown(EquipData piece)
        {
            // No other piece is on offer.
            foreach (EquipData? other in Data.equipData) other?.ChangeState(BaseData.STATE_UNFOUND);
            sword.Find(false);
            piece.Find(false);
            piece.SubStock(piece.stock);
            piece.AddStock(4);
            SubForm menu = realm.Open(SubForm.CreateEquipGrow(sword.id));
            menu.select2_ = 1;
            for (int i = 0; i < 2; i++)
            {
                hands.Choose(Thing);
                realm.Run.Step(10);
            }
            (int, bool) result = (piece.stock, Realm.Top == menu);
            if (Realm.Top != menu)
            {
                realm.Agree();
                // Once the player agrees, the precious piece is melted down.
                Assert.InRange(piece.stock, 0, 3);
            }
            Realm.State.PopAllSubForms();
            realm.Run.Step(5);
            return result;
        }
    }

    [Fact]
    public void Every_swap_makes_the_next_one_dearer()
    {
        using var realm = new Realm(0);
        ExchangeData row = Data.exchangeData.First(row => row != null && row.srcEquipId != row.dstEquipId);
        EquipData cost = Data.equipData[row.srcEquipId], gain = Data.equipData[row.dstEquipId];
        row.Find(false);
        cost.Find(false);
        cost.SubStock(cost.stock);
        cost.AddStock(row.requiredNum);
        int before = gain.stock, price = row.requiredNum;
        realm.Open(SubForm.CreateEquipExchange());
        realm.Press(Canvas.KEY_SELECT);
        realm.Agree();
        // A swap uses up the pieces that it costs, and brings the other one.
        Assert.Equal((0, before + 1), (cost.stock, gain.stock));
        // Each time gear is swapped for a certain piece, the next swap for it costs more.
        Assert.Equal(price + row.requiredNumRisingNum, row.requiredNum);
        // The list of swaps tells what the next swap costs.
        Assert.Contains(cost.name + "  " + Language.LT("<0>個", price + row.requiredNumRisingNum), ListTests.Show(realm, SubForm.CreateEquipExchange()));
        cost.AddStock(row.requiredNum - 1);
        realm.Open(SubForm.CreateEquipExchange());
        realm.Press(Canvas.KEY_SELECT);
        // Who has one piece too few for a swap keeps those pieces, and gets nothing.
        Assert.Equal((row.requiredNum - 1, before + 1), (cost.stock, gain.stock));
    }

    [Fact]
    public void Each_kind_of_gear_has_its_page_of_swaps()
    {
        using var realm = new Realm(0);
        realm.Open(SubForm.CreateEquipExchange());
        for (int category = 1; category < EquipExchange.EXCHANGE_CATEGORY_END; category++)
        {
            realm.Press(Canvas.KEY_USER2);
            Assert.Contains(Language.LT(EquipExchange.EXCHANGE_CATEGORY_NAMES[category]), realm.Read());
        }
    }

    [Fact]
    public void Quick_learners_learn_more()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        SkillData skill = Data.skillData.First(row => row is { type: SkillData.TYPE_EXP_UP });
        human.skill.SetSkillAt(0, skill.id, human, force: true, changeStock: false);
        Assert.Equal(100 + skill.value, ExpSystem.CalcGainExp(human, 100));
    }

    [Fact]
    public void Who_has_the_masters_trade_learns_more_from_them()
    {
        using var realm = new Realm(2);
        (Entity master, Entity pupil) = (realm.People[0], realm.People[1]);
        InheritSystem lessons = Realm.World.GetSystem<InheritSystem>();
        lessons.AddMasterList(master);
        master.parameter[Param.Attack].exp = 1000;
        // It doesn't raise a level.
        pupil.parameter[Param.Attack].maxExp = 1_000_000;
        int[] gains = [.. new[] { pupil.human.jobId, master.human.jobId }.Select(trade =>
        {
            pupil.human.jobId = trade;
            pupil.parameter[Param.Attack].exp = 0;
            lessons.ExecuteInherit(master, pupil);
            return pupil.parameter[Param.Attack].exp;
        })];
        // Who has another job than the master learns 70 percent of what the master has learnt, and who has the same learns all.
        Assert.Equal([700, 1000], gains);
    }

    [Fact]
    public void A_master_passes_on_what_was_learnt()
    {
        using var realm = new Realm(2);
        (Entity master, Entity pupil) = (realm.People[0], realm.People[1]);
        for (int i = 0; i < 10; i++) ExpSystem.LevelUp(master, Param.Attack);
        (int level, int strength) = (pupil.parameter[Param.Attack].level, Param.GetValue(pupil, Param.Attack));
        InheritSystem lessons = Realm.World.GetSystem<InheritSystem>();
        lessons.AddMasterList(master);
        // A master's lives never end.
        Assert.Equal(-1, Param.GetValue(master, Param.Life));
        lessons.ExecuteInherit(master, pupil);
        // A lesson with a master counts: nobody can have a second one.
        Assert.Equal(1, Param.GetValue(pupil, Param.InhertNum));
        // A pupil gets stronger by a master's lesson.
        Assert.True(pupil.parameter[Param.Attack].level > level && Param.GetValue(pupil, Param.Attack) > strength);
        for (int lesson = 1; lesson < 3; lesson++)
        {
            // A master can teach until three lessons have been given.
            Assert.Contains(master, lessons.masterHumans);
            lessons.ExecuteInherit(master, pupil);
        }
        // After the third lesson the master leaves.
        Assert.Empty(lessons.masterHumans);
    }

    [Fact]
    public void The_skilled_leave_their_things_to_teach_and_nobody_learns_so_twice()
    {
        using var realm = new Realm(1);
        Entity veteran = realm.People[0];
        JobData job = veteran.human.job;
        Entity pupil = Realm.World.CreateHuman(0, 0, 0, 1, job.id, 1, townEntity: realm.Town);
        TownSystem.AttachResident(Realm.World, realm.Town, pupil);
        var choice = (ResidentList)SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_MASTER_CREATE);
        Realm.RepeatWhile(() => veteran.parameter[Param.Intelligence].level < 4, () => ExpSystem.LevelUp(veteran, Param.Intelligence));
        // Only who has reached level 5 in something can teach.
        Assert.False(choice.CanSelectResident(veteran, null));
        ExpSystem.LevelUp(veteran, Param.Intelligence);
        // Who has reached level 5 in something can teach.
        Assert.True(choice.CanSelectResident(veteran, null));
        // The ruler stays, however skilled, and so does who is on a date.
        Entity king = RealmSystem.GetKing(Realm.World)!;
        Realm.RepeatWhile(() => king.parameter[Param.HP].level < Define.INHERIT_COND_LEVEL, () => ExpSystem.LevelUp(king, Param.HP));
        Assert.False(choice.CanSelectResident(king, null));
        veteran.human.FlagOn(HumanComponent.FLAG_DATE);
        Assert.False(choice.CanSelectResident(veteran, null));
        veteran.human.FlagOff(HumanComponent.FLAG_DATE);
        EquipData weapon = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON } && !row.Check(EquipData.FLAG_EMPTY));
        veteran.equip.dataIds[EquipComponent.SLOT_WEAPON] = weapon.id;
        int weapons = weapon.stock;

        realm.Open(SubForm.CreateResidentProfile(veteran, SubForm.RESIDENT_CTRL_MASTER));
        realm.Press(Canvas.KEY_USER1);
        Realm.Top!.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_SELECT);
        InheritSystem lessons = Realm.World.GetSystem<InheritSystem>();
        Entity master = Assert.Single(lessons.masterHumans);
        // Who becomes a master leaves the town.
        Assert.True(veteran.isDestroyed);
        // Who becomes a master leaves the weapon to others.
        Assert.Equal(weapons + 1, weapon.stock);
        // There's room for eight masters.
        var hall = (InheritSelect)SubForm.CreateInheritSelect();
        realm.Open(hall).select_ = InheritSystem.GetMaxMasterHuman() - 1;
        Assert.Equal(8, hall.scrollList_!.GetLinesNum());
        realm.Press(Canvas.KEY_SELECT);
        // A free place in the masters' hall leads to those who could teach.
        Assert.NotNull(FormManager.GetInstance().GetSubForm(SubForm.TYPE_RESIDENT_LIST));
        Realm.State.PopAllSubForms();
        for (int i = 0; i < 9; i++) lessons.AddMasterList(Realm.World.CreateHuman(0, 0, 0, 1, job.id, 0, townEntity: realm.Town, isDraft: true));
        // There's no room for a ninth master.
        Assert.Equal(8, lessons.masterHumans.Count);
        SubForm card = realm.Open(SubForm.CreateResidentProfile(pupil, SubForm.RESIDENT_CTRL_MASTER));
        realm.Press(Canvas.KEY_USER1);
        Assert.Same(card, Realm.Top);
        Realm.State.PopAllSubForms();
        foreach (Entity other in lessons.masterHumans.Where(other => other != master).ToArray()) lessons.RemoveMasterList(other);

        var pupils = (ResidentList)SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_INHERRIT_SELECT, members: [master]);
        // Who hasn't learnt from a master yet can be chosen.
        Assert.True(pupils.CanSelectResident(pupil, null));
        int before = CountExperience(pupil), learnt = CountExperience(master);
        realm.Open(SubForm.CreateInheritProdction(master, pupil));
        // Pupils who have the master's job learn all that the master knew.
        Assert.Equal(before + learnt, CountExperience(pupil));
        // Nobody learns from a master twice.
        Assert.False(pupils.CanSelectResident(pupil, null));
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateInheritSelect());
        // The master's row says how many more can learn from them.
        Assert.Contains(SubForm.LT("あと<0>回", Define.MASTER_HUMAN_INHERIT_COUNT - 1), realm.Read());
        Realm.State.PopAllSubForms();

        // Whoever is asked whether a master shall leave, and says no, keeps them.
        realm.Open(SubForm.CreateResidentProfile(master, SubForm.RESIDENT_CTRL_INHERIT));
        realm.Press(Canvas.KEY_USER2);
        Assert.IsType<MessageDialog>(Realm.Top);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(master, Assert.Single(lessons.masterHumans));
        realm.Open(SubForm.CreateResidentProfile(master, SubForm.RESIDENT_CTRL_INHERIT));
        realm.Press(Canvas.KEY_USER2);
        Realm.Top!.select_ = SubForm.Yes;
        realm.Press(Canvas.KEY_SELECT);
        // When the player agrees to say farewell to a master, the master leaves.
        Assert.Empty(lessons.masterHumans);

        int CountExperience(Entity e) => job.GetParamNeedExpTotal(Param.Intelligence, 1, e.parameter[Param.Intelligence].level - 1)
            + e.parameter[Param.Intelligence].exp;
    }

    /// <summary>And the next level takes more than the last one.</summary>
    [Fact]
    public void Newcomers_to_a_high_town_begin_with_what_others_of_their_job_have_reached()
    {
        using var realm = new Realm(1);
        Entity veteran = realm.People[0];
        Parameter attack = veteran.parameter[Param.Attack], health = veteran.parameter[Param.HP];
        (int exp, int hp) = (attack.maxExp, health.maxValue);
        for (int i = 0; i < 10; i++) ExpSystem.LevelUp(veteran, Param.Attack);
        ExpSystem.LevelUp(veteran, Param.HP);
        // With each level the next one takes more to learn.
        Assert.True(attack.maxExp > exp);
        // With each level of health people can take more.
        Assert.True(health.maxValue > hp);
        // In a low town newcomers have learnt nothing yet.
        Assert.Equal(1, Invite().parameter[Param.Attack].level);
        Param.SetValue(realm.Town, Param.Rank, 99, force: true);
        // In a high town newcomers begin further up, but not above those who do the same job there.
        Assert.InRange(Invite().parameter[Param.Attack].level, 5, attack.level);

        Entity Invite() => Realm.World.CreateHuman(0, 0, 0, 1, veteran.human.jobId, 0, townEntity: realm.Town, isDraft: true);
    }

    [Fact]
    public void A_skill_that_nobody_has_left_cannot_be_chosen()
    {
        using var realm = new Realm(1);
        SkillData skill = Data.skillData.First(row => row is { isFound: false });
        skill.Find(true);
        skill.SubStock(skill.stock);
        int chosen = -1;
        Realm.State.Push(SubForm.CreateSkillSelect(realm.People[0], 0, skill), result => chosen = result);
        realm.Run.Step(5);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((SubForm.TYPE_SKILL_SELECT, -1), (Realm.Top?.type_, chosen));
        skill.AddStock(1);
        (skill.minMp, skill.maxMp) = (77, 77);
        Assert.True(realm.Read().Contains(Language.LT("MP <0>", "77")), "The list doesn't say how much MP a skill takes.");
        realm.Press(Canvas.KEY_SELECT);
        // A skill that is in stock can be chosen.
        Assert.Equal((null, skill.id), (Realm.Top, chosen));
    }

    [Fact]
    public void A_skill_is_learnt_once_by_whose_job_allows_it_and_stays_while_they_work_with_it()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        person.human.jobId = Data.jobData.First(job => job is { type: JobData.TYPE_RESIDENT, isKing: false }
            && job.jobGroup?.Check(JobGroupData.FLAG_CAN_EQUIP_ATTACK_SKILL) == false).id;
        SkillComponent skills = person.skill;
        skills.ExtendSlot(Define.MAX_SKILL_SLOT - skills.maxSlotNum, Define.MAX_SKILL_SLOT);
        skills.RemoveAllSkills(person, force: true);
        SkillData mining = Data.skillData.First(row => row is { type: SkillData.TYPE_MINING });
        SkillData blow = Data.skillData.First(row => row?.Check(SkillData.FLAG_ATTACK) == true);
        mining.AddStock(2);
        int stock = mining.stock;
        realm.Open(SubForm.CreateSkillSlot(person, realm.People));
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<SkillSelect>(Realm.Top).Pop(mining.id);
        realm.Run.Step(2);
        Realm.State.PopAllSubForms();
        Assert.Same(mining, skills.GetSkillAt(0));
        // Nobody learns the same skill twice.
        Assert.False(Learn(1, mining));
        // Nobody learns a skill that isn't for their job.
        Assert.False(Learn(1, blow));
        // Whoever tries a skill that isn't for their job hears why.
        const int notForThisJob = 85;
        Assert.False(Data.eventData[notForThisJob].isExecuted);
        realm.Open(SubForm.CreateSkillSlot(person, realm.People));
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<SkillSelect>(Realm.Top).Pop(blow.id);
        realm.Run.Step(2);
        Realm.State.PopAllSubForms();
        Assert.True(Data.eventData[notForThisJob].isExecuted);
        // Nobody learns the same skill twice, not even where several of a kind are allowed.
        mining.flag |= SkillData.FLAG_TYPE_DUPLICATE_OK;
        Assert.False(Learn(1, mining));
        // A skill leaves the box only when somebody learns it.
        Assert.Equal(stock - 1, mining.stock);
        person.ai.state = HumanComponent.STATE_MINING;
        // Nobody lays down a skill while they work with it.
        Assert.False(skills.RemoveSkillAt(0, person, force: false).Can);
        SkillData other = Data.skillData.First(row => row is { type: SkillData.TYPE_RESEARCH });
        other.AddStock(1);
        const int inUse = 98;
        realm.Open(SubForm.CreateSkillSlot(person, realm.People));
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<SkillSelect>(Realm.Top).Pop(other.id);
        realm.Run.Step(2);
        // Whoever wants to replace a skill with which somebody is at work hears that it's in use.
        Assert.Equal((mining, true), (skills.GetSkillAt(0), Data.eventData[inUse].isExecuted));
        Realm.State.PopAllSubForms();
        person.ai.state = HumanComponent.STATE_WANDER;
        // After work they can lay the skill down, and it goes back into the box.
        Assert.True(skills.RemoveSkillAt(0, person, force: false).Can);
        Assert.Equal(stock, mining.stock);

        SkillData licence = Data.skillData.First(row => row is { type: SkillData.TYPE_EQUIP_MASTER });
        EquipData piece = Data.equipData.First(row => row != null && row.type == licence.value && !row.Check(EquipData.FLAG_EMPTY | EquipData.FLAG_FOR_WOMEN));
        person.human.jobGroup!.equipAffinity[piece.type] = JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE;
        // Nobody can wear gear or use a weapon that isn't for their job.
        Assert.False(EquipData.CanEquip(person, piece));
        // Whoever learns the licence for some gear can use it.
        Assert.True(Learn(0, licence) && EquipData.CanEquip(person, piece));
        AISystem.PutOn(person, piece);
        Assert.Contains(piece.id, person.equip.dataIds);
        skills.RemoveSkillAt(0, person, force: false);
        // Whoever lays down the skill that lets them use some gear takes that gear off.
        Assert.DoesNotContain(piece.id, person.equip.dataIds);

        bool Learn(int slot, SkillData skill) => skills.SetSkillAt(slot, skill.id, person, force: false, changeStock: true).Can;
    }

    [Fact]
    public void A_weapon_adds_what_its_row_says()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        EquipData weapon = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON }
            && EquipData.GetParamValue(human, row, Param.Attack, row.level) > 0);
        human.equip.dataIds[EquipComponent.SLOT_WEAPON] = DataCache.emptyWeapon!.id;
        int bare = Param.GetValue(human, Param.Attack);
        human.equip.dataIds[EquipComponent.SLOT_WEAPON] = weapon.id;
        // Whoever has a better weapon strikes harder.
        Assert.Equal(bare + EquipData.GetParamValue(human, weapon, Param.Attack, weapon.level), Param.GetValue(human, Param.Attack));

        // Whose job isn't made for a weapon has half of what it adds.
        weapon.GetParam(Param.Attack)![0] = 40;
        human.human.job.GetJobGroup()!.equipAffinity[weapon.type] = JobGroupData.EQUIPMENT_AFFINITY_WEAK;
        Assert.Equal(bare + 20, Param.GetValue(human, Param.Attack));

        // What the smithy has made of a weapon counts, too.
        weapon.GetParam(Param.Attack)![1] = 10;
        weapon.AddExpAndLevelup(weapon.maxExp);
        Assert.Equal(bare + 25, Param.GetValue(human, Param.Attack));

        EquipData armour = Data.equipData.First(row => row is { category: not EquipData.CATEGORY_WEAPON }
            && EquipData.GetParamValue(human, row, Param.HP, row.level) > 0);
        human.equip.SetEquipEmpty(armour.slot);
        int health = Param.GetMaxValue(human, Param.HP);
        human.equip.dataIds[armour.slot] = armour.id;
        // Armour may add health.
        Assert.Equal(health + EquipData.GetParamValue(human, armour, Param.HP, armour.level), Param.GetMaxValue(human, Param.HP));
    }

    [Fact]
    public void What_is_chosen_from_the_box_is_put_on()
    {
        using var realm = new Realm(2);
        Entity human = realm.People[1];
        EquipData piece = Realm.FindGearFor(human);
        EquipData worn = Data.equipData.First(row => row != piece && row?.slot == piece.slot && !row.Check(EquipData.FLAG_EMPTY));
        human.equip.dataIds[piece.slot] = worn.id;
        worn.AddStock(1);
        piece.SubStock(piece.stock);
        // Gear that they wear already, or that nobody has left, can't be put on: the player only gets an answer.
        foreach (EquipData useless in new[] { worn, piece })
        {
            Choose(useless);
            Assert.IsNotType<ItemBox>(Realm.Top);
            Assert.Contains(worn.id, human.equip.dataIds);
        }
        piece.AddStock(2);
        Choose(piece);
        // One piece of the chosen gear is put on, and the others stay in the box.
        Assert.Contains(piece.id, human.equip.dataIds);
        Assert.Equal(1, piece.stock);
        // The player reads which piece of gear somebody has just put on.
        Assert.Contains(realm.Read(), text => text.Contains(piece.name));

        void Choose(EquipData wanted)
        {
            // Nothing else lies there.
            foreach (EquipData? other in Data.equipData) other?.ChangeState(BaseData.STATE_UNFOUND);
            wanted.Find(false);
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateEquipment(human, realm.People));
            realm.Press(Canvas.KEY_SELECT);
            // A press on what somebody wears opens the box of gear.
            Assert.IsType<ItemBox>(Realm.Top);
            realm.Run.Step(5);
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(2);
        }
    }

    [Fact]
    public void As_many_things_are_used_as_the_player_has_said()
    {
        using var realm = new Realm(2);
        foreach (ItemData? other in Data.itemData)
            if (other is { category: ItemData.CATEGORY_GLOBAL_ITEM }) other.SubStock(other.stock);
        ItemData gift = Data.itemData.First(row => row is { category: ItemData.CATEGORY_GLOBAL_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_PRESENT });
        gift.Find(true);
        gift.AddStock(5);
        realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_GENERAL_ITEM, SubForm.ITEM_BOX_MODE_NORMAL));
        realm.Press(Canvas.KEY_SELECT);
        MessageDialog question = Assert.IsType<MessageDialog>(Realm.Top);
        for (int i = 0; i < 2; i++) realm.Press(Canvas.KEY_UP);
        question.select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        realm.Run.Step(5);
        Assert.Equal(2, gift.stock);
        // What has been seen isn't new any more.
        Realm.State.PopAllSubForms();
        realm.Run.Step(5);
        Assert.False(gift.isNew);
        // Everybody learns from a Memoir.
        Assert.All(realm.People, each => Assert.Contains(JobData.PARAM_IDS, id => each.parameter[id].exp + each.parameter[id].expBuf > 0));
    }

    [Fact]
    public void An_egg_takes_neither_more_than_there_is_nor_more_than_it_can_hold()
    {
        using var realm = new Realm(0);
        realm.Build(MapChipData.CATEGORY_WAREHOUSE, chip => chip.name == "Parcel Store", MapChipData.TYPE_WAREHOUSE);
        Entity egg = Realm.World.CreateEgg(0, 0, 0, 1, 3, 1);
        ItemData food = Data.itemData.First(row => row is { category: ItemData.CATEGORY_ITEM, IsFood: true, feedsEggs: true });
        food.Find(false);
        Realm.State.AddItem(realm.Town, food, 4);
        Dictionary<int, int> inside = [];
        realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_ITEM, SubForm.ITEM_BOX_MODE_EGG_HATCH, egg, intTable: inside));
        egg.egg.itemChargeNum = egg.egg.maxItemChargeNum - 2;
        // An egg takes no more than it can hold.
        Assert.Equal(2, PutIn(3));
        egg.egg.itemChargeNum = 0;
        // An egg takes no more food than the town has in stock.
        Assert.Equal(4, PutIn(3));
        realm.Press(Canvas.KEY_USER1);
        // A button takes one piece of food out of the egg again.
        Assert.Equal(3, PutIn(0));
        inside.Clear();
        for (int kind = 1; kind <= SubForm.INSERT_ITEM_MAX; kind++) inside[-kind] = 0;
        // An egg takes only so many kinds of food.
        Assert.Equal(0, PutIn(1));

        int PutIn(int presses)
        {
            for (int i = 0; i < presses; i++) realm.Press(Canvas.KEY_SELECT);
            return inside.GetValueOrDefault(food.id);
        }
    }

    [Fact]
    public void Weapons_and_shields_are_seen_on_whoever_has_them_but_no_weapon_beside_a_tool()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        EquipData[] weapons = [.. Fitting(EquipComponent.SLOT_WEAPON).DistinctBy(row => row.img).Take(2)];
        EquipData shield = Fitting(EquipComponent.SLOT_SHIELD).First(row => row.img != human.human.imgIds[HumanComponent.IMG_SHIELD]);
        EquipData tool = Data.equipData.First(row => row?.type == EquipData.TYPE_TOOL);
        foreach (EquipData piece in (EquipData[])[.. weapons, shield])
        {
            int shown = piece == shield ? HumanComponent.IMG_SHIELD : HumanComponent.IMG_WEAPON;
            piece.AddStock(1);
            Equipment.ChangeEquipment(human, piece.slot, piece.id);
            // Whoever gets another weapon or shield is seen with it at once.
            Assert.Equal(piece.img, human.human.imgIds[shown]);
        }
        AISystem.ChangeWeaponImage(human, tool);
        weapons[0].AddStock(1);
        Equipment.ChangeEquipment(human, EquipComponent.SLOT_WEAPON, weapons[0].id);
        // Who has a tool in hand keeps it there when they get a weapon.
        Assert.Equal((weapons[0].id, tool.img), (human.equip.weapon.id, human.human.imgIds[HumanComponent.IMG_WEAPON]));

        IEnumerable<EquipData> Fitting(int slot) => Data.equipData.Where(row =>
            row is { type: not EquipData.TYPE_TOOL } && row.slot == slot && !row.Check(EquipData.FLAG_EMPTY) && EquipData.CanEquip(human, row));
    }

    [Fact]
    public void What_is_replaced_goes_back_into_the_box()
    {
        using var realm = new Realm(1);
        Entity human = realm.People[0];
        SkillData[] skills = [.. Data.skillData.Where(row => row != null).Take(2)];
        EquipData[] weapons = [.. Data.equipData.Where(row => row is { category: EquipData.CATEGORY_WEAPON } && !row.Check(EquipData.FLAG_EMPTY)).Take(2)];
        int[] before = CountAll();
        for (int i = 0; i < 2; i++)
        {
            skills[i].AddStock(1);
            weapons[i].AddStock(1);
            human.skill.SetSkillAt(0, skills[i].id, human, force: true, changeStock: true);
            human.equip.SetEquipData(EquipComponent.SLOT_WEAPON, weapons[i].id, updStock: true);
        }
        // Skills and gear that somebody gets leave the box, and what they had before is there again.
        Assert.Equal([before[0] + 1, before[1], before[2] + 1, before[3]], CountAll());

        int[] CountAll() => [.. skills.Select(skill => skill.stock), .. weapons.Select(weapon => weapon.stock)];
    }

    [Fact]
    public void The_automatic_choice_puts_on_the_best_gear_that_fits()
    {
        using var realm = new Realm(2);
        foreach (EquipData? equip in Data.equipData)
        {
            equip?.Find(false);
            equip?.AddStock(2);
        }
        Entity human = realm.People[1];
        SubForm menu = realm.Open(SubForm.CreateEquipment(human, realm.People));
        ((Equipment)menu).RandomChoiceEquipment();
        foreach (int slot in SubForm.EQUIP_SLOTS)
        {
            EquipData worn = human.equip.GetEquipData(slot)!;
            // The automatic choice puts on the best there is, but nothing that isn't for that job.
            Assert.True(EquipData.CanEquip(human, worn));
            Assert.True(((Equipment)menu).GetEnableEquipList(slot, worn.id, human.human.gender, inCurrentEquip: true)
                .Max(equip => equip.GetEvaluation(human)) <= worn.GetEvaluation(human));
        }
        // After the automatic choice there's nothing better to put on.
        Assert.False(AISystem.PutOnBest(human));
        realm.Run.Step(5);
    }

    [Fact]
    public void Melted_gear_makes_the_other_piece_better()
    {
        using var realm = new Realm(0);
        EquipData[] weapons = Array.FindAll(Data.equipData, row => row is { category: EquipData.CATEGORY_WEAPON, type: not EquipData.TYPE_TOOL, rank: < 5 }
            && !row.Check(EquipData.FLAG_EMPTY));
        EquipData sword = weapons.First(row => !row.IsGrowLock), food = weapons.First(row => row != sword && row.rank <= sword.rank);
        foreach (EquipData? other in Data.equipData) other?.ChangeState(BaseData.STATE_UNFOUND);
        sword.Find(false);
        food.Find(false);
        food.AddStock(2);
        // Better than all that's fed to it, and yet it comes last.
        EquipData armour = Data.equipData.First(row => row is { category: not EquipData.CATEGORY_WEAPON, type: not EquipData.TYPE_TOOL }
            && !row.Check(EquipData.FLAG_EMPTY) && row.rank > food.rank);
        armour.Find(false);
        armour.AddStock(7);
        int spared = armour.stock;
        // However many there are of it, it's nothing to feed it with.
        sword.AddStock(9);
        (int level, int exp, int gain) = (sword.level, sword.exp, Math.Min(SubForm.CalcEquipExp(sword, food, 1), sword.GetNextLockRestExp()));
        // Every piece that is melted down gives something.
        Assert.True(gain > 0);
        EquipData[] byWorth = [.. weapons.OrderBy(row => row.GetEvaluation(null))];
        // The better what is melted down, the more it gives.
        Assert.True(sword.CalcExp(byWorth[^1], 10) > sword.CalcExp(byWorth[0], 10));
        var menu = (EquipGrow)realm.Open(SubForm.CreateEquipGrow(sword.id));
        // What a piece gives when it's melted down stands there in turns with its name.
        string gives = "+" + SubForm.CalcEquipExp(sword, food, 1);
        Assert.True(realm.Run.Await(() => realm.Read().Contains(gives), 200, seconds: 0));
        var hands = Hands.Make("keys", realm.Run);
        for (int i = 0; i < 2; i++)
        {
            hands.Choose(Thing);
            realm.Run.Step(10);
        }
        realm.Run.Step(80);
        // The smith soon finishes melting down the chosen gear.
        Assert.False(menu.IsEquipGrowBusy());
        // The smith melts weapons first, however good a piece of armour may be.
        Assert.Equal(spared, armour.stock);
        // What is melted makes the piece better.
        Assert.True(sword.level > level || sword.exp == exp + gain);
    }

    [Fact]
    public void Nothing_more_is_melted_down_once_a_weapon_waits_to_be_unlocked()
    {
        using var realm = new Realm(0);
        EquipData[] weapons = Array.FindAll(Data.equipData, row => row is { category: EquipData.CATEGORY_WEAPON, type: not EquipData.TYPE_TOOL, rank: < 5 }
            && !row.Check(EquipData.FLAG_EMPTY));
        EquipData sword = weapons.First(row => !row.IsGrowLock), food = weapons.First(row => row != sword);
        foreach (EquipData? other in Data.equipData) other?.ChangeState(BaseData.STATE_UNFOUND);
        sword.Find(false);
        food.Find(false);
        food.AddStock(90);
        while (sword.GetNextLockRestExp() > 1) sword.AddExpAndLevelup(Math.Min(10, sword.GetNextLockRestExp() - 1));
        realm.Open(SubForm.CreateEquipGrow(sword.id)).select2_ = 1;
        Feed(realm, 6);
        int left = food.stock;
        Assert.InRange(left, 1, 89);
        Hold(realm, 60);
        // Who already holds the next pieces when the weapon reaches its lock keeps them.
        Assert.Equal((true, left), (sword.IsGrowLock, food.stock));
    }
}
