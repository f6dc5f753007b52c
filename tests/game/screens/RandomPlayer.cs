/*
 * Plays the game with seeded random input until a budget of frames is spent, and fails with the
 * seed and the latest steps when something throws. Play starts one game after another through
 * PlayOneGame, which chooses what to begin with, gets to the map with ReachMap and lets PlayOnMap
 * call Act over and over. Act draws one action, queues input for the host or calls the game
 * directly, and then steps some frames. Check looks at the state after some of the actions, and
 * WatchSaves runs as the BeforeFrame hook. These methods share run_, which PlayOneGame has to set
 * first, and dice_, whose order of draws decides the whole play.
 */
using System.Threading;
using lumet.tarn.io;
using model.conquest;

namespace tests.screens;

/// <summary>
/// Has a mouse, keys and a gamepad, and no patience: also presses them while the game loads, changes the window's size, closes the game and comes back to it,
/// or to a save of an earlier version. What must always be true is checked on the way.
/// </summary>
/// <param name="seed">The same seed presses the same again.</param>
/// <param name="realm">The data folder of a realm to play; null for all kinds of games, one after the other.</param>
internal sealed class RandomPlayer(int seed, string? realm = null)
{
    /// <summary>
    /// WarmUp counts frames, CheckEvery counts actions, and Remembered is how many steps a failure
    /// can show. Buttons and Axes are exclusive bounds for the dice, so buttons 0 to 15 and axes 0
    /// to 5 are used.
    /// </summary>
    private const int Remembered = 40, Buttons = 16, Axes = 6, CheckEvery = 25, Residents = 100, WarmUp = 1500, Party = 5;
    /// <summary>What a game may hold more after some minutes than after the first one, in bytes: people come, towns are built, and each menu that is
    /// opened for the first time leaves something in the pools.</summary>
    private const long Growth = 64 << 20;

    /// <summary>
    /// Tab stands here twice, so it's drawn 2 times in 17.
    /// </summary>
    private static readonly KeyCode[] keys_ =
    [
        KeyCode.Return, KeyCode.Space, KeyCode.Tab, KeyCode.Tab, KeyCode.UpArrow, KeyCode.DownArrow, KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.F1,
        KeyCode.F2, KeyCode.F3,
        KeyCode.F4, KeyCode.F7, KeyCode.F11, KeyCode.M, KeyCode.Escape, KeyCode.Backspace,
    ];

    /// <summary>
    /// The order matters: a new host gets one of the first three, while Resize draws from all six.
    /// </summary>
    private static readonly (int Width, int Height)[] sizes_ = [(480, 800), (1280, 800), (640, 360), (240, 320), (1920, 1080), (720, 720)];

    /// <summary>
    /// Each is sent whole in one Text event: markup, control characters, a format sign, a character
    /// outside the 16-bit range, and 99 wide letters in a row.
    /// </summary>
    private static readonly string[] texts_ = ["a", "Zoë", "<0>", "<br>", "\t", "\n", "🙂", "%s", "王", new string('W', 99)];

    /// <summary>
    /// Entries that stand here twice come up 2 times in 21. Act draws from this list only when the
    /// realm has a town.
    /// </summary>
    public static readonly int[] menus_ =
    [
        SubForm.TYPE_MENU, SubForm.TYPE_MENU, SubForm.TYPE_BUILD, SubForm.TYPE_BUILD, SubForm.TYPE_RESIDENT_LIST, SubForm.TYPE_MONSTER_SHOP,
        SubForm.TYPE_MONSTER_FRAM_LIST, SubForm.TYPE_COIN_TRADE_SHOP, SubForm.TYPE_INHERIT_SELECT, SubForm.TYPE_MISSION_SELECT, SubForm.TYPE_CAMPAIGN,
        SubForm.TYPE_TROPHY, SubForm.TYPE_JOB_SHOP_LIST, SubForm.TYPE_MATERIAL_SHOP_LIST, SubForm.TYPE_RELOCATION_SHOP, SubForm.TYPE_EQUIP_EXCHANGE,
        SubForm.TYPE_BUYER_SHOP, SubForm.TYPE_DAY_CARE_CENTER, SubForm.TYPE_SLOT_HOUSE, SubForm.TYPE_MONSTER_GROW, SubForm.TYPE_ARENA_SELECT,
    ];

    /// <summary>
    /// A draw that is added, left out or moved shifts all that come after it, and an old seed then
    /// plays something else.
    /// </summary>
    private readonly System.Random dice_ = new(seed);
    private readonly Queue<string> steps_ = new();
    /// <summary>
    /// Null until PlayOneGame sets it, and replaced for each game.
    /// </summary>
    private GameRun run_ = null!;
    /// <summary>
    /// All three carry over from one game to the next: the number of the action, the frames still
    /// to play, and the frames since the last save.
    /// </summary>
    private int count_, framesLeft_, unsaved_;

    private static AppData State => AppData.GetInstance();

    /// <summary>For so many minutes of the game, however long they take. Answers where the last game was saved.</summary>
    public string Play(int minutes)
    {
        // Only PlayOnMap takes from this, so loading costs nothing. With 0 minutes one game is
        // still started, as the loop tests at its end.
        framesLeft_ = 60 * minutes * Define.UPDATES_PER_SECOND;
        NullHost? host = null;
        try
        {
            // Who presses "Quit" and "Yes" has ended the game, and begins another one.
            do host = PlayOneGame(host);
            while (framesLeft_ > 0);
        }
        catch (Exception e)
        {
            // Failed assertions are exceptions too, so they also come through here and get the
            // seed and the steps put in front.
            Assert.Fail($"RANDOM_SEED={seed} repeats this:\n{string.Join('\n', steps_)}\n{e}");
        }
        return host!.DataFolder;
    }

    /// <param name="host">With the saves of the game before.</param>
    private NullHost PlayOneGame(NullHost? host)
    {
        (int width, int height) = sizes_[dice_.Next(3)];
        // A given realm is always kind 4 and takes no draw here, so the same seed goes another way
        // with a realm than without.
        int kind = realm == null ? dice_.Next(5) : 4;
        // Kinds 0 and 3 begin from nothing and give up the host with its saves. The others go on
        // with it, except in the first game, where there is none yet.
        if (kind is 0 or 3) host = null;
        host ??= new NullHost(width, height) { IsLogging = false, KeepsPixels = false };
        Note(kind switch { 0 => "A new game", 1 => "A realm that has everything", 2 => "An old save", 3 => "An island full of towns", _ => "The last game" });
        if (kind == 2) BringOldSave(host);
        // The realm is copied only while the host has no "rs" folder. Later games thus go on from
        // what has been played instead of starting from the copy again.
        if (realm != null && !Directory.Exists(Path.Combine(host.DataFolder, "rs"))) GameRun.CopySaves(realm, host.DataFolder);
        using (run_ = new GameRun(host))
        {
            run_.BeforeFrame = WatchSaves;
            ReachMap();
            // The game can be closed while it loads. The host goes back with its saves, and Play
            // begins the next game.
            if (Main.GetInstance().IsTermination()) return host;
            // A host that is kept may hold a realm with towns already, and that one is left as it
            // is.
            if (kind == 1 && IsNew) _ = new SampleRealm(Worlds.Instance.Main);
            if (kind == 3 && IsNew) GrownRealm.Grow(run_, Worlds.Instance.Main, Residents);
            PlayOnMap(WarmUp);
            // Measured only after the warm-up, so that what the first menus and the loading leave
            // behind isn't taken for growth.
            long heap = MeasureMemory();
            PlayOnMap(dice_.Next(1500, 12000));
            Check();
            // Shifting by 20 turns bytes into MB. After a first measure of exactly 200 MB,
            // anything below 264 MB passes and 264 MB fails.
            Assert.True(MeasureMemory() is var now && now < heap + Growth, $"The game has grown from {heap >> 20} to {now >> 20} MB.");
        }
        return host;
    }

    /// <summary>A larger window takes more.</summary>
    private long MeasureMemory()
    {
        // Both measurements use the same window size, or a resize in between would look like
        // growth. A game that has been closed isn't stepped any more.
        if (!Main.GetInstance().IsTermination())
        {
            run_.Host.Resize(1280, 800);
            Send(new InputEvent(InputKind.Resized));
            run_.Step(20);
        }
        // With true, garbage is collected before the count.
        return GC.GetTotalMemory(true);
    }

    private void PlayOnMap(int frames)
    {
        // An action is never cut short, so the last one may go some frames beyond what was asked
        // for.
        while (frames > 0 && framesLeft_ > 0 && !Main.GetInstance().IsTermination())
        {
            int passed = Act();
            frames -= passed;
            framesLeft_ -= passed;
        }
    }

    /// <summary>
    /// Without a town there is little to open, so Act keeps to TYPE_MENU then.
    /// </summary>
    private static bool IsNew => Worlds.Instance.Main.GetSystem<TownSystem>().townsCache.Length == 0;

    private void BringOldSave(NullHost host)
    {
        // GetFiles promises no order. Sorted names let the same draw pick the same save on each
        // machine.
        string[] saves = [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "saves"), "*.save").Order()];
        new GameRun(host).Dispose();
        RecordStore.WriteAllRecords(File.ReadAllBytes(saves[dice_.Next(saves.Length)]));
    }

    /// <summary>Presses keys all the time, those that go on above all. What loads has a pace of its own, so the dice for it are others.</summary>
    private void ReachMap()
    {
        // One number is taken from dice_, however many frames the loading lasts, so the play on
        // the map doesn't depend on the speed of the machine.
        var dice = new System.Random(dice_.Next());
        // Two minutes of real time, in milliseconds, as the number of frames says nothing about
        // how long loading takes.
        long end = Environment.TickCount64 + 120_000;
        for (int frame = 0; !GameRun.IsOnMap || FormManager.GetInstance().IsFormChanging(); frame++)
        {
            if (Main.GetInstance().IsTermination()) return;
            Assert.True(Environment.TickCount64 < end, $"The map never comes. State {State.frmBoot_?.State}: {run_.Errors}");
            bool isLoading = State.frmBoot_!.State != BootForm.STATE_MENU;
            // In the boot menu nothing is pressed at random. Every 20th frame either answers the
            // form for a new game or presses select, which leaves the forms time to change.
            if (!isLoading && frame % 20 == 0)
            {
                if (FormManager.GetInstance().GetTopForm() is SubForm { type_: SubForm.TYPE_NEW_GAME } newGame) newGame.Pop(0);
                else Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            }
            else if (isLoading && frame % 2 == 0) Press(dice);
            run_.Frame();
            // Gives the threads that load a chance to run, instead of spinning through frames.
            if (isLoading) Thread.Sleep(1);
        }
        Note("The map");
    }

    private void Press(System.Random dice)
    {
        // A guard that fails hands a 2 on to the next case and at last to the keys. Resizing thus
        // comes once in 40 presses, and closing about once in 178 (1/4 · 9/10 · 1/40).
        switch (dice.Next(4))
        {
            case 0:
                // The button and the tilt stay until a later draw changes them. The upper bound is
                // exclusive, so the tilt is -1, 0 or 1.
                run_.Host.Pad = dice.Next(3) == 0 ? [dice.Next(Buttons)] : [];
                run_.Host.PadAxes[dice.Next(Axes)] = dice.Next(-1, 2);
                break;
            case 1:
                // Down and up are drawn apart, so a button may stay held, or be let go without a
                // press.
                Send(new InputEvent(dice.Next(2) == 0 ? InputKind.MouseDown : InputKind.MouseUp, 0, dice.Next(run_.Host.Width), dice.Next(run_.Host.Height)));
                break;
            case 2 when dice.Next(10) == 0:
                Resize(dice);
                break;
            case 2 when dice.Next(40) == 0:
                Note("close while it loads");
                Send(new InputEvent(InputKind.Quit));
                break;
            default:
                KeyCode key = keys_[dice.Next(keys_.Length)];
                Send(new InputEvent(InputKind.KeyDown, (int)key));
                Send(new InputEvent(InputKind.KeyUp, (int)key));
                break;
        }
    }

    private void Send(InputEvent input) => run_.Host.Script.Enqueue([input]);

    private void Resize(System.Random dice)
    {
        (int width, int height) = sizes_[dice.Next(sizes_.Length)];
        Note($"window {width} {height}");
        // The host has its new size before the event tells the game of it.
        run_.Host.Resize(width, height);
        Send(new InputEvent(InputKind.Resized));
    }

    /// <summary>Returns how many frames it has taken.</summary>
    private int Act()
    {
        // Drawn for each action, even for one that uses no position.
        int x = dice_.Next(run_.Host.Width), y = dice_.Next(run_.Host.Height), frames = dice_.Next(3, 20);
        // A number whose guard fails falls through to "< 12" and becomes a key: a 2, 3 or 4 that
        // wasn't taken, or a 1 while IsTopFormGame is false. Clicks have 25 to 39, which is 15 of
        // 40.
        switch (dice_.Next(40))
        {
            case 0 or 1 when State.IsTopFormGame():
                int menu = IsNew ? SubForm.TYPE_MENU : menus_[dice_.Next(menus_.Length)];
                Note("menu " + menu);
                State.Push(SubForm.Create(menu));
                break;
            case 0:
                Note("leave all menus");
                State.PopAllSubForms();
                break;
            case 2 when dice_.Next(4) == 0:
                Resize(dice_);
                break;
            case 3 when dice_.Next(20) == 0:
                Note("minimised");
                Send(new InputEvent(InputKind.FocusLost));
                // Two frames pass without the focus before it comes back.
                run_.Frame();
                run_.Frame();
                Send(new InputEvent(InputKind.FocusGained));
                break;
            case 4 when dice_.Next(20) == 0:
                Note("close");
                Send(new InputEvent(InputKind.Quit));
                break;
            case 4 when dice_.Next(3) == 0 && State.IsTopFormGame():
                Fight();
                break;
            case 5:
                string text = texts_[dice_.Next(texts_.Length)];
                Note("type " + text);
                Send(new InputEvent(InputKind.Text, Text: text));
                break;
            case 6:
                // Time to live.
                frames += 100;
                break;
            case < 12:
                KeyCode key = keys_[dice_.Next(keys_.Length)];
                Note("key " + key);
                Send(new InputEvent(InputKind.KeyDown, (int)key));
                // The empty entry keeps the key held between down and up.
                run_.Host.Script.Enqueue([]);
                Send(new InputEvent(InputKind.KeyUp, (int)key));
                break;
            case < 17:
                Note($"drag from {x} {y}");
                Send(new InputEvent(InputKind.MouseDown, 0, x, y));
                // Five moves lead from (x + 12, y - 9) to (x + 60, y - 45), and the release is one
                // step further. Near an edge the drag leaves the window.
                for (int i = 1; i < 6; i++) Send(new InputEvent(InputKind.MouseMove, 0, x + 12 * i, y - 9 * i));
                Send(new InputEvent(InputKind.MouseUp, 0, x + 72, y - 54));
                break;
            case < 18:
                Note($"wheel at {x} {y}");
                Send(new InputEvent(InputKind.Wheel, 0, 0, dice_.Next(2) == 0 ? 1 : -1));
                break;
            case < 25:
                UsePad();
                break;
            default:
                Note($"click {x} {y}");
                run_.Click(x, y, look: 0);
                break;
        }
        run_.Step(frames);
        // Checks after actions 0, 25, 50 and so on. Note uses the number before it goes up, so all
        // steps of an action bear the same one.
        if (count_++ % CheckEvery == 0) Check();
        return frames;
    }

    /// <summary>Nobody who presses at random gets a party together.</summary>
    private void Fight()
    {
        World world = Worlds.Instance.Main;
        Entity[] party = [.. RealmSystem.GetResidents(world, includeFriend: false).Where(person => person is { isDestroyed: false }).Take(Party)];
        if (party.Length == 0) return;
        BossConquestSystem bosses = world.GetSystem<BossConquestSystem>();
        // A boss that has been found is fought by way of the real conquest, but only while no
        // other is under way. Otherwise a fight is made up below.
        if (bosses.conquests.FirstOrDefault(boss => boss.state == (int)BossConquest.State.Found) is { } found && !bosses.ExistsStartedConquest())
        {
            Note("a fight for a district");
            // The party has to be set before the conquest starts. The town is that of the first
            // member, who must have one.
            found.SetParty(party[0].resident.town!, [.. party], []);
            bosses.StartConquest(found);
            bosses.StartBossBattle(found);
            return;
        }
        Note("a fight");
        // The rival is created in the main world, where the members are too, while the battle gets
        // a world of its own.
        Entity rival = world.CreateEnemyMonster(0, 0, 0, 0, 1, enemybase: null, 1, 1, maxLevel: 10);
        State.Push(BattleForm.CreateBossBattle(new World("Battle"), new BossConquest
        {
            areaDataId = -1,
            spBossDataId = -1,
            bossId = rival.id,
            level = 1,
            townId = party[0].resident.town!.town.id,
            memberIds = [.. party.Select(member => member.id)],
            followerDataIds = [2, 3, 2, 3],
        }, guerrilla: true));
    }

    private void UsePad()
    {
        int button = dice_.Next(Buttons), axis = dice_.Next(Axes);
        float tilt = dice_.Next(-1, 2);
        Note($"gamepad {button}, axis {axis} at {tilt}");
        run_.Host.Pad = [button];
        run_.Host.PadAxes[axis] = tilt;
        run_.Step(dice_.Next(1, 8));
        // Mostly an empty list, which lets go of the button, but null once in ten times. The axis
        // goes back to 0, so no tilt is left over from here.
        run_.Host.Pad = dice_.Next(10) == 0 ? null : [];
        run_.Host.PadAxes[axis] = 0;
    }

    /// <summary>Nobody loses more than a minute of what they've done; a talk or a fight begins again.</summary>
    private void WatchSaves()
    {
        // A save sets the count to 0, a quiet frame adds 1, and in any other frame the count
        // stands still.
        unsaved_ = State.WasJustSaved ? 0 : State.save_ != null && State.IsQuiet() ? unsaved_ + 1 : unsaved_;
        if (unsaved_ > 60 * Define.UPDATES_PER_SECOND) Assert.Fail("Nothing has been saved for more than a minute.");
    }

    private void Check()
    {
        // Errors count at any time, but the books are looked at only on the map, with a save and
        // no form changing.
        Assert.True(run_.Errors == "", run_.Errors);
        if (State.save_ == null || FormManager.GetInstance().IsFormChanging() || !GameRun.IsOnMap) return;
        var findings = new books.Findings();
        new books.Books(findings).LookAtAnyTime();
        Assert.True(findings.Text == null, findings.Text);
    }

    private void Note(string step)
    {
        steps_.Enqueue($"{count_} {step}");
        // The oldest step goes first, so a failure shows the last 40.
        if (steps_.Count > Remembered) steps_.Dequeue();
    }
}
