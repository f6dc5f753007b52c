using lumet.tarn.form;

namespace tests.screens;

/// <summary>
/// Opens menus and scenes, presses whatever there is, and closes the window in any picture. A second player does the same, but sees each scene out before:
/// whoever has closed the game owns what the other one does. At last the closed game is gone on with.
/// </summary>
/// <param name="seed">The same seed presses the same again.</param>
internal sealed class ClosingPlayer(int seed)
{
    private const int Tries = 3, Scenes = 12, MostPresses = 12, MostFrames = 25, CalmFrames = 60, LongestScene = 1500, Hold = 8, Swipe = 60;

    /// <summary>
    /// In updates. After it, what comes doesn't answer the last press any more, and a quick press on it counts later. Without a rest that would hold only
    /// for who has seen the last scene out: the two would press different things.
    /// </summary>
    private const int Rest = 45;

    private static readonly int[] keys_ =
    [
        Canvas.KEY_SELECT, Canvas.KEY_SELECT, Canvas.KEY_SELECT, Canvas.KEY_USER1, Canvas.KEY_USER2, Canvas.KEY_USER3, Canvas.KEY_USER4, Canvas.KEY_RIGHT,
        Canvas.KEY_DOWN,
    ];

    /// <summary>What a menu alone doesn't lead to.</summary>
    private static readonly (string Name, Action<SampleRealm> Begin)[] deeds_ =
    [
        ("a new rank", RaiseRank),
        ("the last district", realm =>
        {
            realm.World.realmEntity.realm.peaceRate = RealmComponent.FullPeace;
            Push(SubForm.CreateAreaOpen());
            Push(SubForm.CreatePeaceRate(1));
        }),
        ("a present for a town", _ => State.Give(Data.itemData.First(item => item is { category: ItemData.CATEGORY_ITEM, IsCoinItem: false })!, 3)),
        ("stitching", realm =>
        {
            List<Entity> farm = realm.World.GetSystem<MonsterSystem>().GetMonstersInFarm();
            if (farm.Count < 2) return;
            var menu = new MonsterGrow([farm[0]]);
            Push(menu);
            menu.chosen_.AddRange(farm.Skip(1).Take(2));
        }),
        ("an egg is fed", realm =>
        {
            var menu = new EggHatching(realm.MakeEgg());
            Push(menu);
            foreach (ItemData? item in Data.itemData.Where(item => item is { eggBonusExp: > 0 } && State.GetItemStock(realm.Town, item) > 0).Take(3))
                menu.ChargeItems[item!.id] = 1;
        }),
    ];

    /// <summary>A spin that isn't finished is lost, as its screen says, and nobody asks a player for friendship without a server.</summary>
    private static readonly int[] types_ =
        [.. Showcase.Types.Values.Where(type => type is not (SubForm.TYPE_SLOT_HOUSE or SubForm.TYPE_ARENA_RESULT_REQUEST)).Order()];

    private readonly List<string> steps_ = [];
    private GameRun run_ = null!;
    private System.Random dice_ = null!;
    private long clock_;

    private static AppData State => AppData.GetInstance();

    private static FormManager Forms => FormManager.GetInstance();

    private static void Push(FormBase form) => Forms.Push(form);

    /// <summary>The map below lets nobody live meanwhile.</summary>
    private sealed class Pause() : MyFormBase(AppData.FORMID_DEBUG);

    /// <summary>Answers how often the game was closed.</summary>
    public int Play()
    {
        // On a busy machine one of the two may have pressed what had just gone: a fault shows each time.
        for (int i = 1; i < Tries; i++)
            try
            {
                return PlayOnce();
            }
            catch (Xunit.Sdk.XunitException)
            {
            }
        return PlayOnce();
    }

    private int PlayOnce()
    {
        try
        {
            return PlayTwice();
        }
        catch (InvalidOperationException e)
        {
            throw new InvalidOperationException($"RANDOM_SEED={GameRun.Seed} CLOSING_SEED={seed} repeats this:\n{string.Join('\n', steps_)}\n{e.Message}", e);
        }
    }

    private int PlayTwice()
    {
        clock_ = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        var host = new NullHost(480, 800) { IsLogging = false, KeepsPixels = false };
        List<(Ledger Before, Ledger After)> closed = PlayScenes(host, closes: true);
        // The first scene was a fight.
        if (closed.Count == 0) return 0;
        string[] steps = [.. steps_];
        Ledger last = Continue(host);
        // At its first start a realm gets the plans that this one, made by a test, never got: they may differ.
        Compare(closed[^1].After, last, "goes on from the save", "building", "all building");
        List<(Ledger Before, Ledger After)> whole = PlayScenes(new NullHost(480, 800) { IsLogging = false, KeepsPixels = false }, closes: false);
        // Seen out, a scene may lead into a fight.
        for (int i = 0; i < Math.Min(closed.Count, whole.Count); i++)
        {
            if (closed[i].After.CompareWith(whole[i].After) == "") continue;
            // When the window closed before anything had happened, or the dice fell otherwise, the two have different games from here on.
            if (closed[i].After.CompareWith(closed[i].Before) != "")
                Compare(closed[i].After, whole[i].After, steps[i], steps[i].Contains(" in Gacha") ? ["goods", "gear", "skill", "building"] : []);
            break;
        }
        return closed.Count;
    }

    private void Compare(Ledger closed, Ledger whole, string scene, params string[] ignored)
    {
        if (closed.CompareWith(whole, ignored) is { Length: > 0 } difference)
            Assert.Fail($"RANDOM_SEED={GameRun.Seed} CLOSING_SEED={seed} repeats this: {scene}\nWho closes the game has | who sees it out has\n{difference}");
    }

    private GameRun Begin(NullHost host)
    {
        long clock = clock_;
        return new GameRun(host) { BeforeFrame = () => ClockTime.SetTime(clock += 50, 0) };
    }

    private List<(Ledger Before, Ledger After)> PlayScenes(NullHost host, bool closes)
    {
        steps_.Clear();
        List<(Ledger Before, Ledger After)> ledgers = [];
        using (run_ = Begin(host))
        {
            var realm = Realm.MakeSample(run_);
            if (seed % 2 == 0) realm.FoundNeighbour();
            GrownRealm.Settle(run_, 100);
            var pause = new Pause();
            Push(pause);
            run_.Step(3);
            dice_ = new System.Random(seed);
            for (int i = 0; i < Scenes; i++)
            {
                Random.SetSeed(seed * Scenes + i);
                var before = new Ledger(isExact: true);
                Open(realm);
                PressAround();
                if (!closes) SeeOut();
                // A fight begins again from the save before it.
                if (Forms.EnumerateForms().Any(form => form is not (SubForm or GameForm or Pause))) break;
                Assert.Null(State.SaveBeforeEnd());
                ledgers.Add((before, new Ledger(isExact: true)));
                State.PopAllSubForms();
                run_.Step(Rest);
            }
            Assert.True(run_.Errors == "", string.Join('\n', steps_) + run_.Errors);
        }
        return ledgers;
    }

    private void Open(SampleRealm realm)
    {
        // Who has gone for good is in no list.
        if (realm.People.RemoveAll(person => person.isDestroyed) > 0) realm.People.AddRange(realm.People.ToArray());
        int choice = dice_.Next(types_.Length + 4 * deeds_.Length) - types_.Length;
        if (choice < 0)
        {
            int type = types_[choice + types_.Length];
            steps_.Add($"menu {type}");
            if (Showcase.Create(realm, type) is { } menu) Push(menu);
        }
        else
        {
            (string name, Action<SampleRealm> begin) = deeds_[choice % deeds_.Length];
            steps_.Add(name);
            begin(realm);
        }
        run_.Step(dice_.Next(1, MostFrames));
    }

    private void PressAround()
    {
        for (int i = dice_.Next(MostPresses); i > 0 && Forms.GetTopForm() is not Pause; i--)
        {
            TouchComponent[] areas = [.. Enumerable.Range(0, GameView.GetInstance().GetComponentLength()).Select(i => GameView.GetInstance().GetComponent(i))
                .Where(area => area.drawn != null && area.id != GameView.ID_CAMERA)];
            if (areas.Length == 0 || dice_.Next(4) == 0)
            {
                int key = keys_[dice_.Next(keys_.Length)];
                steps_[^1] += $", key {key:x} in {Forms.GetTopForm()?.GetType().Name}";
                Canvas.GetInstance().KeyClick(key);
            }
            else Touch(areas[dice_.Next(areas.Length)]);
            run_.Step(dice_.Next(1, MostFrames));
        }
    }

    /// <summary>What can be held is thrown.</summary>
    private void Touch(TouchComponent area)
    {
        float dot = GameView.GetInstance().GetScaleRatio() / 100;
        (int left, int top, int width, int height) = area.drawn!.Value;
        (float x, float y) = ((left + width / 2) * dot, (top + height / 2) * dot);
        steps_[^1] += $", touch {area.id} {area.value:x} in {Forms.GetTopForm()?.GetType().Name}";
        if (area.id != GameView.ID_KEYPRESS)
        {
            run_.Click(x, y);
            return;
        }
        run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y)]);
        run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseDown, 0, x, y)]);
        run_.Step(dice_.Next(Hold, 4 * Hold));
        run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y - Swipe * dot)]);
        run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y - Swipe * dot)]);
        run_.Step(3);
    }

    /// <summary>Only what goes on by a touch is pressed: nothing new begins.</summary>
    private void SeeOut()
    {
        for (int calm = 0, i = 0; calm < CalmFrames && i < LongestScene; calm++, i++)
        {
            run_.Step();
            if (Forms.EnumerateForms().Any(form => form is IGift { HasGift: true } and not ItemTown)) calm = 0;
            if (i % 10 != 0 || !GameView.GetInstance().GoesOnByTouch()) continue;
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            calm = 0;
        }
    }

    private Ledger Continue(NullHost host)
    {
        using (run_ = Begin(host))
        {
            run_.ReachMap();
            return new Ledger(isExact: true);
        }
    }

    private static void RaiseRank(SampleRealm realm)
    {
        Parameter rank = realm.Town.parameter[Param.Rank];
        rank.exp = rank.maxExp;
        TownSystem.Rankup(realm.World, realm.Town);
    }
}
