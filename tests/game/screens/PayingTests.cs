/*
 * Checks which presses spend what a player owns, by counting it before and after input. A test
 * stocks a sample realm through Found or a Realm of its own, and Open or the test itself puts a
 * menu built by Showcase on top. Presses then go in as raw events to the host, through Hands, or
 * straight to the Canvas. The counts read the game's shared singletons, so they need a started
 * GameRun with a realm in it, and a baseline has to be taken after the stocking.
 */
using lumet.tarn.form;

namespace tests.screens;

/// <summary>Which presses pay. Whoever only presses on, as through a message, never spends what can't be had back.</summary>
public class PayingTests
{
    private static GameView View => GameView.GetInstance();
    private static AppData State => AppData.GetInstance();
    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    /// <summary>
    /// Makes and stocks a new realm on each call. A test that opens several menus in one run calls
    /// Found once and uses the other overload.
    /// </summary>
    private static SubForm Open(GameRun run, int type) => Open(run, Found(run), type);

    /// <summary>
    /// Stocks the realm with what the menus may take. Without these funds a wrong press couldn't
    /// pay, the counts would stay equal, and the tests would pass without proving anything.
    /// </summary>
    private static SampleRealm Found(GameRun run)
    {
        var realm = Realm.MakeSample(run);
        realm.Build(MapChipData.CATEGORY_COIN_BOX);
        State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, 90);
        State.AddCoin(9000, system.coin.MyCoin.LOGTYPE_GAME);
        for (int kind = 0; kind < 4; kind++) State.AddGachaTicket(kind, 5);
        return realm;
    }

    private static SubForm Open(GameRun run, SampleRealm realm, int type)
    {
        // Clears what an earlier round left open, so that the new menu doesn't lie above an old
        // one.
        State.PopAllSubForms();
        run.Step(GameRun.Look);
        SubForm menu = Showcase.Create(realm, type)!;
        State.Push(menu);
        run.Step(40);
        // A message that had come up over the menu would take the presses in its place, and
        // unchanged counts would then say nothing about this menu.
        Assert.Same(menu, Top);
        return menu;
    }

    /// <summary>
    /// Reads the deposit of the current town, while Found fills that of realm.Town: the two must be
    /// the same town for the count to mean anything.
    /// </summary>
    private static int CountPennies() => State.GetCoinDeposit(Worlds.Instance.Main.GetSystem<TownSystem>().currentTown, ItemData.CopperCoinItem!);

    /// <summary>Glints, tickets, rights to call somebody, and people.</summary>
    private static (int, int, int, int) CountDear() => (State.GetCoin(), Enumerable.Range(0, 5).Sum(State.GetGachaTicketsNum),
        Data.jobData.Sum(job => job.recruitChancesNum), RealmSystem.CountResidnets(Worlds.Instance.Main, includeFriend: true));

    /// <summary>In pixels of the window: what pays, a line of the list or the first button.</summary>
    private static (float X, float Y) FindPaying(SubForm menu)
    {
        // A menu that names its first touch is searched for that key, any other for its first list
        // key. First throws if no area matches, so a menu without either fails here and not by a
        // click into nothing.
        int index = Enumerable.Range(0, View.GetComponentLength()).First(i => View.GetComponent(i) is var area
            && (menu.FirstTouch != KeyFocus.None ? area.GetKey() == menu.FirstTouch : KeyStop.IsListKey(area.GetKey())));
        (int x, int y) = KeyStops.FindFreePoint(View, index)!.Value;
        // The scale is in percent, and the half aims at the middle of a pixel. With a scale of
        // 200, the view at 10 and x at 30, this gives 10 + 30.5 * 2 = 71.
        return (View.GetX() + (x + 0.5f) * View.GetScaleRatio() / 100, View.GetY() + (y + 0.5f) * View.GetScaleRatio() / 100);
    }

    [Theory]
    [InlineData(SubForm.TYPE_COIN_SHOP)]
    [InlineData(SubForm.TYPE_JOB_SHOP_LIST)]
    [InlineData(SubForm.TYPE_GACHA_COUNT_SELECT)]
    [InlineData(SubForm.TYPE_VALUABLE_CONFIRM)]
    [InlineData(SubForm.TYPE_REVIVAL)]
    [InlineData(SubForm.TYPE_NEW_RESIDENT_SELECT)]
    public void Pressing_on_at_an_even_pace_spends_no_glints_and_calls_nobody(int type)
    {
        foreach (string device in (string[])["keys", "pad", "mouse"])
        {
            // Each device gets its own game, so that no held button or changed count passes from
            // one to the next. The three paces share that game, and each opens the menu anew.
            using var run = new GameRun();
            SampleRealm realm = Found(run);
            foreach (int pace in (int[])[8, 13, 20])
            {
                SubForm menu = Open(run, realm, type);
                (float x, float y) = FindPaying(menu);
                var before = CountDear();
                // An empty array is a gamepad with no button held, whereas null would be none at
                // all.
                if (device == "pad") run.Host.Pad = [];
                for (int i = 0; i < 30; i++)
                {
                    Press();
                    // Press has used two updates already, one down and one up. At a pace of 8 that
                    // leaves 6 idle ones, and thirty presses take 240 updates.
                    run.Step(pace - 2);
                }
                // The whole tuple is compared, so a gain fails here as well as a loss.
                Assert.True(before == CountDear(), $"{device}, one press in {pace} updates: {before} became {CountDear()}");

                void Press()
                {
                    if (device == "mouse") run.Host.Script.Enqueue([new(InputKind.MouseMove, 0, x, y), new(InputKind.MouseDown, 0, x, y)]);
                    else if (device == "keys") run.Host.Script.Enqueue([new(InputKind.KeyDown, (int)KeyCode.Return)]);
                    else run.Host.Pad = [PadHands.A];
                    // The press is held for an update before the release goes in.
                    run.Step();
                    if (device == "mouse") run.Host.Script.Enqueue([new(InputKind.MouseUp, 0, x, y)]);
                    else if (device == "keys") run.Host.Script.Enqueue([new(InputKind.KeyUp, (int)KeyCode.Return)]);
                    else run.Host.Pad = [];
                    run.Step();
                }
            }
        }
    }

    /// <summary>And through whatever comes of it.</summary>
    [Fact]
    public void Pressing_Return_on_takes_nothing_dear_in_any_menu()
    {
        using var run = new GameRun();
        SampleRealm realm = Found(run);
        // Losses are gathered and reported at the end, so that one run names each menu that took
        // something.
        List<string> losses = [];
        foreach ((string name, int type) in Showcase.Types)
        {
            State.PopAllSubForms();
            run.Step(GameRun.Look);
            // Showcase gives null for a type it makes no menu for, and that type is skipped.
            if (Showcase.Create(realm, type) is not { } menu) continue;
            State.Push(menu);
            run.Step(GameRun.Look);
            int[] before = CountOwned();
            for (int i = 0; i < 8; i++)
            {
                run.Host.Script.Enqueue([new(InputKind.KeyDown, (int)KeyCode.Return), new(InputKind.KeyUp, (int)KeyCode.Return)]);
                run.Step(13);
            }
            int[] after = CountOwned();
            // Only a fall counts: 20 tickets that become 21 pass, 20 that become 19 are noted with
            // the menu's name.
            if (after.Zip(before).Any(pair => pair.First < pair.Second)) losses.Add($"{name}: {string.Join(", ", before)} became {string.Join(", ", after)}");
        }
        Assert.True(losses.Count == 0, string.Join('\n', losses));

        static int[] CountOwned()
        {
            (int glints, int tickets, int rights, int people) = CountDear();
            return [glints, tickets, rights, people, Data.valuableData.Sum(row => row.stock), Data.equipData.Sum(row => row.stock)];
        }
    }

    /// <summary>Whoever says "yes" has bought it, with one question.</summary>
    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("pad")]
    public void Glints_are_spent_by_who_says_yes(string device)
    {
        using var run = new GameRun();
        SubForm shop = Open(run, SubForm.TYPE_COIN_SHOP);
        int glints = State.GetCoin();
        var hands = Hands.Make(device, run);
        (float x, float y) = FindPaying(shop);
        // The first press may only mark the thing, so a second is allowed. The loop ends as soon
        // as something else is on top, lest a press answer the question.
        for (int i = 0; i < 2 && Top == shop; i++)
        {
            if (device == "mouse") run.Click(x, y);
            else hands.Confirm();
            run.Step(GameRun.Look);
        }
        // What costs glints asks first.
        Assert.IsType<MessageDialog>(Top);
        if (hands is FrameHands frame)
        {
            frame.PressArrow(isAcross: true, isOn: true);
            frame.Confirm();
        }
        else Assert.True(hands.Choose(TouchComponent.GetKey(GameView.ID_DLGSEL, GameView.VALUE_SELECT | SubForm.Yes)));
        // No further press follows, so a second question would leave the glints unspent and fail
        // the test.
        run.Step(5);
        // "No" is chosen first; whoever goes on to "Yes" pays.
        Assert.True(State.GetCoin() < glints);
    }

    /// <summary>Whoever lacks glints there hears of it, and doesn't find one shop behind the other.</summary>
    [Fact]
    public void A_shop_never_leads_to_itself()
    {
        using var run = new GameRun();
        SubForm shop = Open(run, SubForm.TYPE_COIN_SHOP);
        State.PayCoin(State.GetCoin());
        for (int i = 0; i < 20; i++)
        {
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            run.Step(GameRun.Look);
        }
        // Single fails if a second shop lies anywhere among the open forms, and also if none is
        // left.
        Assert.Equal(shop, Assert.Single(FormManager.GetInstance().EnumerateForms().OfType<CoinShop>()));
    }

    /// <summary>Whoever closes what they have bought with one press too many doesn't buy it again.</summary>
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    public void A_shop_asks_for_a_second_press_before_each_purchase(string device)
    {
        using var run = new GameRun();
        SubForm shop = Open(run, SubForm.TYPE_MATERIAL_SHOP_LIST);
        var hands = (FrameHands)Hands.Make(device, run);
        for (int purchase = 0; purchase < 2; purchase++)
        {
            int pennies = CountPennies();
            Press();
            // The first press on a thing only marks it, and the second one buys it.
            Assert.Equal(pennies, CountPennies());
            Assert.True(game.ui.Toast.IsShown, "Nobody says that it takes one more press.");
            // Moving on to another line drops the first mark: the next press marks again, and only
            // the one after it pays.
            hands.PressArrow(isAcross: false, isOn: true);
            Press();
            Assert.Equal(pennies, CountPennies());
            Press();
            Assert.True(CountPennies() < pennies);
            // Presses through whatever the purchase opened and stops once the shop is back on top.
            // The second round then shows that the next press there doesn't buy.
            for (int i = 0; i < 20 && Top != shop; i++) Press();
            Assert.Same(shop, Top);
        }

        void Press()
        {
            hands.Confirm();
            run.Step(10);
        }
    }

    /// <summary>Neither for a crown nor for a job that is sold out.</summary>
    [Theory]
    [InlineData(SubForm.TYPE_COIN_TRADE_SHOP)]
    [InlineData(SubForm.TYPE_JOB_SHOP_LIST)]
    public void One_press_alone_spends_no_pennies(int type)
    {
        using var realm = new Realm();
        GameRun run = realm.Run;
        foreach (ItemData.CoinType coin in (ItemData.CoinType[])[ItemData.CoinType.Copper, ItemData.CoinType.Gold])
            realm.Build(MapChipData.CATEGORY_COIN_BOX, chip => CoinSystem.GetCoinType(chip) == coin);
        for (int i = 0; i < 20; i++) State.AddCoinDeposit(realm.Town, ItemData.CopperCoinItem!, 100);
        // Counts purchases up until each job for sale has reached its limit, so the job shop is
        // tested with sold-out jobs only.
        foreach (JobData job in Data.jobData.Where(job => job is { IsForSale: true }))
            Realm.RepeatWhile(() => !job.IsBuyLimit, () => job.AddPurchaseCount());
        SubForm shop = Open(run, realm.Sample!, type);
        var hands = Hands.Make("keys", run);
        int pennies = CountPennies();
        if (type == SubForm.TYPE_JOB_SHOP_LIST) hands.Confirm();
        else hands.Choose(TouchComponent.GetKey(GameView.ID_KEYCLICK, SubForm.KEY_BIT_USER1));
        run.Step(10);
        // One press alone spends no pennies: it only asks for another one.
        Assert.Equal((pennies, shop), (CountPennies(), Top));
        hands.Confirm();
        run.Step(10);
        // The second press buys.
        Assert.True(CountPennies() < pennies);
    }

    /// <summary>With the mouse a thing is marked and then bought. Clicks that were meant for what came of it don't buy another.</summary>
    [Fact]
    public void Who_clicks_on_through_a_purchase_makes_no_other()
    {
        using var run = new GameRun();
        SubForm shop = Open(run, SubForm.TYPE_MATERIAL_SHOP_LIST);
        (float x, float y) = FindPaying(shop);
        int pennies = CountPennies();
        // A double click only marks it.
        for (int i = 0; i < 2; i++)
        {
            run.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y), new InputEvent(InputKind.MouseDown, 0, x, y)]);
            run.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y)]);
            run.Step(3);
        }
        // Keeps the next click apart from the double click, which came within a few updates.
        run.Step(40);
        Assert.Equal(pennies, CountPennies());
        // A click on what is marked buys it.
        Assert.Equal(1, Click(1));
        while (Top != shop) Click(1);
        // After a purchase the thing is only marked again: a double click buys no other one.
        Assert.Equal(0, Click(2));
        run.Step(20);
        // The double click before has left the thing marked, so this single click pays.
        Assert.Equal(1, Click(1));

        int Click(int times)
        {
            int purchases = 0;
            for (int i = 0; i < times; i++)
            {
                int before = CountPennies();
                run.Click(x, y, look: 0);
                run.Step(2);
                // A purchase is known by the fall in pennies, which must show within the two
                // updates after the click. Each click counts once at most, so Click(2) gives 0, 1
                // or 2.
                if (CountPennies() < before) purchases++;
            }
            return purchases;
        }
    }
}
