/*
 * Plays the game with scripted mouse input chosen by seeded dice, and fails when goods of the
 * player shrink after presses that came too soon to have been considered. Play sets up the run and
 * PlayOn repeats acts, which close forms, open a menu or click one place several times. Acts
 * advance the game through Step, which counts frames, records the top form and the areas to press,
 * and compares the goods with the last count. Presses and moments share that frame count, so
 * IsUnread can look back from a loss to its presses and to what stood there when they began.
 */
using lumet.tarn.form;

namespace tests.screens;

/// <summary>
/// Has a mouse, and presses its button twice or three times wherever they go. Whatever they lose by that, they must have seen what was asked, or what it
/// costs, for half a second before the first of these presses.
/// </summary>
/// <param name="seed">The same seed presses the same again.</param>
/// <param name="realm">The data folder of a realm to play; null for a new game.</param>
internal sealed class HastyPlayer(int seed, string? realm)
{
    /// <summary>
    /// Read, Flicker, Aftermath, Series and Kept are frames; Remembered limits both presses and
    /// steps. Kept must cover Aftermath, a series and Read together: three clicks span at most 12
    /// frames, so 8 + 12 + 10 = 30 of 60.
    /// </summary>
    private const int Read = 10, Flicker = 3, Aftermath = 8, Series = 7, Remembered = 40, Kept = 60, Residents = 60, Coins = 2000;

    /// <summary>What could be pressed in a frame.</summary>
    private sealed record Moment(FormBase? Top, (long Key, int X, int Y, int W, int H)[] Areas);

    /// <param name="Begin">The frame of the first press of its series.</param>
    private sealed record Press(int Frame, int Begin, int X, int Y, long Key, FormBase? Form);

    /// <summary>
    /// Every choice draws from this one sequence, so an added, removed or reordered draw changes
    /// all that follows for a given seed.
    /// </summary>
    private readonly System.Random dice_ = new(seed);
    private readonly Queue<string> steps_ = new();
    /// <summary>
    /// Keyed by frame_. Frames off the map have no entry, and the checks below must cope with such
    /// gaps.
    /// </summary>
    private readonly Dictionary<int, Moment> moments_ = [];
    private readonly List<Press> presses_ = [];
    /// <summary>
    /// The count at the last recorded frame. It starts empty, so the first count has nothing to
    /// fall short of.
    /// </summary>
    private Dictionary<string, long> goods_ = [];
    private GameRun run_ = null!;
    private int frame_;

    private static AppData State => AppData.GetInstance();
    private static GameView View => GameView.GetInstance();
    private static World World => Worlds.Instance.Main;

    /// <summary>For so many minutes of the game.</summary>
    public void Play(int minutes)
    {
        try
        {
            var host = new NullHost(1280, 800) { IsLogging = false, KeepsPixels = false };
            if (realm != null) GameRun.CopySaves(realm, host.DataFolder);
            using (run_ = new GameRun(host)) PlayOn(60 * minutes * Define.UPDATES_PER_SECOND);
        }
        catch (Exception e)
        {
            // Failed assertions of Step and PlayOn arrive here as exceptions too, and gain the
            // seed and the last steps.
            Assert.Fail($"RANDOM_SEED={seed} repeats this:\n{string.Join('\n', steps_)}\n{e.Message}");
        }
    }

    private void PlayOn(int frames)
    {
        // One in two new games begins with something to lose.
        run_.ReachMap();
        // Seed 7 gets a grown realm and seed 8 a bare one. A negative odd seed gives -1 here and
        // stays bare as well.
        if (realm == null && seed % 2 == 1)
        {
            // This goes before the first Step of this class, while goods_ is still empty, so
            // nothing spent on settling counts as a loss.
            GrownRealm.Settle(run_, 40);
            GrownRealm.Grow(run_, World, Residents);
            State.AddCoin(Coins, system.coin.MyCoin.LOGTYPE_GAME);
        }
        while (frame_ < frames && !Main.GetInstance().IsTermination())
        {
            Act();
            Assert.True(run_.Errors == "", run_.Errors);
        }
    }

    private void Act()
    {
        if (Main.GetInstance().IsGuiOpen) Main.GetInstance().CancelGUI_Dialog();
        // Of 20 values, 0 closes all forms and 1 to 3 open a menu, but only from the map and with
        // a town; otherwise they click like 4 to 19.
        int kind = dice_.Next(20);
        if (kind == 0) State.PopAllSubForms();
        else if (kind < 4 && State.IsTopFormGame() && World.GetSystem<TownSystem>().townsCount > 0)
        {
            int menu = RandomPlayer.menus_[dice_.Next(RandomPlayer.menus_.Length)];
            Note("menu " + menu);
            State.Push(SubForm.Create(menu));
        }
        else if (ChoosePlace() is var (x, y)) ClickOften(x, y);
        // Runs 3 to 24 frames even if nothing was clicked, so that PlayOn gets to its end.
        Step(dice_.Next(3, 25));
    }

    /// <summary>In pixels of the window: mostly a button.</summary>
    private (int X, int Y)? ChoosePlace()
    {
        if (dice_.Next(8) == 0) return (dice_.Next(run_.Host.Width), dice_.Next(run_.Host.Height));
        SurfaceBase surface = dice_.Next(6) == 0 ? GamePad.GetInstance() : View;
        // Without components there is nothing to aim at, and Act then only lets time pass.
        if (surface.GetComponentLength() == 0) return null;
        int index = dice_.Next(surface.GetComponentLength());
        TouchComponent area = surface.GetComponent(index);
        (int X, int Y) place = (area.x + area.width / 2, area.y + area.height / 2);
        if (surface == View && KeyStops.FindFreePoint(View, index) is { } free) place = free;
        float scale = surface.GetScaleRatio() / 100;
        // The half aims at the middle of a local pixel, so that NotePress gets the same pixel
        // back. At a scale of 1.5, local 7 becomes 11 and returns as 7; without the half it would
        // become 10 and return as 6.
        return (surface.GetX() + (int)((place.X + 0.5f) * scale), surface.GetY() + (int)((place.Y + 0.5f) * scale));
    }

    private void ClickOften(int x, int y)
    {
        int count = dice_.Next(2, 4);
        Note($"{count} clicks at {x} {y}, on {FormManager.GetInstance().GetTopForm()}");
        for (int i = 0; i < count; i++)
        {
            // Presses of one call are 2 to 6 frames apart, which is within Series, so they share
            // the Begin of the first.
            int pause = dice_.Next(2, 7);
            // Must come before the Step that delivers the press: frame_ still names the moment
            // that was on screen when the button went down.
            NotePress(x, y);
            run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseMove, 0, x, y), new InputEvent(InputKind.MouseDown, 0, x, y)]);
            Step(1);
            run_.Host.Script.Enqueue([new InputEvent(InputKind.MouseUp, 0, x, y)]);
            Step(pause - 1);
        }
    }

    private void NotePress(int x, int y)
    {
        (int localX, int localY) = ((int)((x - View.GetX()) * 100 / View.GetScaleRatio()), (int)((y - View.GetY()) * 100 / View.GetScaleRatio()));
        // Stays -1 when the press hits no area or the frame has no moment. Where areas overlap,
        // the last one in the list wins.
        long key = -1;
        if (moments_.TryGetValue(frame_, out Moment? now))
            foreach ((long area, int left, int top, int width, int height) in now.Areas)
                if (localX >= left && localY >= top && localX < left + width && localY < top + height) key = area;
        // A press in the same local place up to 7 frames after the last one continues its series;
        // after 8 frames it begins a new one.
        bool goesOn = presses_ is [.., var last] && frame_ - last.Frame <= Series && last.X == localX && last.Y == localY;
        presses_.Add(new Press(frame_, goesOn ? presses_[^1].Begin : frame_, localX, localY, key, now?.Top));
        if (presses_.Count > Remembered) presses_.RemoveAt(0);
    }

    private void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            run_.Step();
            frame_++;
            // The frame is counted but not recorded. goods_ stays as it was, so the next recorded
            // frame is compared with the count from before the gap.
            if (State.save_ == null || !GameRun.IsOnMap || Main.GetInstance().IsTermination()) continue;
            moments_[frame_] = new Moment(FormManager.GetInstance().GetTopForm(), GetAreas());
            moments_.Remove(frame_ - Kept);
            Dictionary<string, long> now = CountGoods();
            // A name missing from the new count is taken as 0, so goods that vanish altogether are
            // losses too.
            foreach ((string name, long count) in goods_)
                if (now.GetValueOrDefault(name) is var left && left < count && IsUnread())
                    Assert.Fail($"Of {count} {name} {left} are left.");
            goods_ = now;
        }
    }

    private static (long, int, int, int, int)[] GetAreas()
    {
        var areas = new List<(long, int, int, int, int)>();
        for (int i = 0; i < View.GetComponentLength(); i++)
            if (View.GetComponent(i) is var area && !View.IsGround(area)) areas.Add((area.GetKey(), area.x, area.y, area.width, area.height));
        return [.. areas];
    }

    /// <summary>Something has just gone because of a press, and none of those that may have done it was on what had been there for long enough.</summary>
    private bool IsUnread()
    {
        // Keeps presses of the last 8 frames, without those that have already had their effect by
        // opening a form.
        List<Press> causes = presses_.FindAll(press => frame_ - press.Frame <= Aftermath && !HasOpenedSomething(press));
        // Who closes a message has decided before it.
        if (causes.Exists(IsOnMessage) && presses_.FindLast(press => !IsOnMessage(press)) is { } decision) causes.Add(decision);
        // A loss without a recent press is nobody's fault, and a single cause that was read
        // excuses the loss.
        return causes.Count > 0 && !causes.Exists(WasRead);
    }

    private static bool IsOnMessage(Press press) => press.Form is MessageDialog { IsAsking: false };

    /// <summary>Then another press has done what has happened there.</summary>
    private bool HasOpenedSomething(Press press)
    {
        int others = 0;
        // Counts the frames between press and loss whose top form is new since the press. For a
        // press at 100 and a loss at 106 these are 101 to 105, and four with a new form clear the
        // press. With a loss at 104 only three remain, so the press stays a cause.
        for (int frame = press.Frame + 1; frame < frame_; frame++)
            if (moments_.TryGetValue(frame, out Moment? moment) && !WasOnTop(moment.Top, press.Frame)) others++;
        return others > Flicker;
    }

    private bool WasOnTop(FormBase? form, int until)
    {
        // Looks at the frame of the press and the ten before it, so a form that was on top just
        // earlier doesn't count as new.
        for (int frame = until - Read; frame <= until; frame++)
            if (moments_.TryGetValue(frame, out Moment? moment) && moment.Top == form) return true;
        return false;
    }

    private bool WasRead(Press press)
    {
        int missing = 0;
        // Checks the ten frames up to the first press of the series, not the press itself, or the
        // second click would excuse itself. With Begin at 100, a form on top since 94 misses 91 to
        // 93 and was read; since 95 it misses four and was not. Frames without a moment count as
        // missing, and a press on no area needs only the same form.
        for (int frame = press.Begin - Read + 1; frame <= press.Begin; frame++)
            if (!moments_.TryGetValue(frame, out Moment? moment) || moment.Top != press.Form || press.Key != -1 && !HasArea(moment, press)) missing++;
        return missing <= Flicker;
    }

    /// <summary>Signs of the map may move with somebody.</summary>
    private static bool HasArea(Moment moment, Press press) => Array.Exists(moment.Areas, area => area.Key == press.Key);

    /// <summary>What only the player gives away. The town lives on meanwhile, and eats.</summary>
    private static Dictionary<string, long> CountGoods()
    {
        var goods = new Dictionary<string, long>
        {
            ["glints"] = State.GetCoin(),
            ["people"] = RealmSystem.CountResidnets(World, includeFriend: true),
        };
        foreach (ItemData item in Data.itemData)
            if (item is { category: ItemData.CATEGORY_GLOBAL_ITEM or ItemData.CATEGORY_TICKET }) goods["item " + item.name] = item.stock;
        foreach (EquipData equip in Data.equipData)
            if (equip != null) goods["gear " + equip.name] = equip.stock;
        foreach (JobData job in Data.jobData)
            if (job != null) goods["rights " + job.name] = job.recruitChancesNum;
        foreach (Entity town in World.GetSystem<TownSystem>().townsCache)
        {
            // The deposits of a destroyed town drop out of the count, which Step takes for a loss.
            if (town.isDestroyed) continue;
            foreach (ItemData? coin in (ItemData?[])[ItemData.CopperCoinItem, ItemData.SilverCoinItem, ItemData.GoldCoinItem])
                if (coin != null) goods[$"{coin.name} in {town.town.name} {town.id}"] = State.GetCoinDeposit(town, coin);
        }
        // Adds one for each standing building of a chip: with one of three torn down, the name
        // falls from 3 to 2. The id keeps chips of the same name apart.
        foreach (Entity building in World.GetSubSet(ComponentType.Facility))
            if (building is { isDestroyed: false, hasMapChip: true } && building.mapChip.data is { type: MapChipData.TYPE_BUILDING } chip)
                goods[$"cells of {chip.name} {chip.id}"] = goods.GetValueOrDefault($"cells of {chip.name} {chip.id}") + 1;
        return goods;
    }

    private void Note(string step)
    {
        steps_.Enqueue($"{frame_} {step}");
        if (steps_.Count > Remembered) steps_.Dequeue();
    }
}
