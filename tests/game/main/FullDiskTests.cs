using System.Threading;
using lumet.tarn.io;

namespace tests.main;

/// <summary>Whatever can't be written: the game goes on, the player reads it, and nothing is lost once there is room again.</summary>
public sealed class FullDiskTests : IDisposable
{
    private const string Before = "Before", Later = "Later";

    private readonly GameRun run_ = new GameRun().Expects<IOException>();
    private int writes_;

    private static AppData State => AppData.GetInstance();

    private static ref string? Name => ref State.save.strs![AppData.SAVES_NAME];

    public void Dispose()
    {
        SafeFile.Disk = null;
        run_.Dispose();
    }

    /// <param name="only">The write that fails; all of them without it.</param>
    private void Fill(int only = -1)
    {
        writes_ = 0;
        SafeFile.Disk = _ =>
        {
            if (++writes_ == only || only < 0) throw new IOException("No space left on device");
        };
    }

    private static void Free() => SafeFile.Disk = null;

    private void AwaitAutoSave() => Assert.True(run_.Await(() =>
    {
        // What the game tells holds its saves up.
        State.PopAllSubForms();
        return !State.IsReservedAutoSave();
    }), run_.Errors);

    private void AssertWell() => Assert.True(run_.Errors == "" && GameRun.IsOnMap, run_.Errors);

    private GameRun Continue() => new GameRun(run_.Host).Expects<IOException>().ReachMap();

    [Fact]
    public void Every_menu_goes_on()
    {
        var realm = Realm.MakeSample(run_);
        Fill();
        foreach ((string name, int type) in Showcase.Types)
        {
            if (Showcase.Create(realm, type) is not { } menu) continue;
            State.Push(menu);
            for (int i = 0; i < 4; i++)
            {
                run_.Step(4);
                Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            }
            run_.Step(4);
            State.PopAllSubForms();
            run_.Step(2);
            Assert.True(run_.Errors == "", name + ": " + run_.Errors);
        }
        // A save that has failed is tried again by itself.
        Assert.True(writes_ > 0 && State.IsReservedAutoSave());
        Free();
        Name = Before;
        // Once there's room again the game is saved, and goes on as it was.
        Assert.Null(State.SaveAndWait());
        using GameRun next = Continue();
        Assert.Equal(Before, Name);
    }

    /// <summary>One save writes the copies of the game and of the settings, then both.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Whichever_write_fails_a_whole_game_stays_and_the_next_save_holds_everything(int write)
    {
        GrownRealm.Begin(run_);
        Name = Before;
        Assert.Null(State.SaveAndWait());
        Fill(write);
        State.Save();
        RecordStore.AwaitWriting();
        run_.Step();
        AssertWell();
        Free();
        // After a save has failed the map tries again by itself.
        Name = Later;
        State.ReserveAutoSave();
        AwaitAutoSave();
        run_.Step(2);
        using GameRun next = Continue();
        Assert.Equal(Later, Name);
    }

    [Fact]
    public void Who_has_no_room_left_is_told_so()
    {
        GrownRealm.Begin(run_);
        // Linux tells of a full disk like this.
        SafeFile.Disk = _ => throw new IOException("No space left on device", 28);
        if (!OperatingSystem.IsLinux()) return;
        State.Save();
        // The player reads that the disk is full.
        Assert.True(run_.Await(() =>
        {
            if (FormManager.GetInstance().GetTopForm() is SubForm { text_: { } text } && text.Contains("disk is full")) return true;
            // The message waits for the map, and so until other news is gone.
            State.PopAllSubForms();
            return false;
        }));
        // A save that has failed is tried again by itself.
        Assert.True(run_.Await(State.IsReservedAutoSave));
    }

    /// <summary>A save is due while the one before is still being written: the map goes on, and saves when it's done.</summary>
    [Fact]
    public void A_slow_disk_holds_nobody_up()
    {
        GrownRealm.Begin(run_);
        Assert.Null(State.SaveAndWait());
        using var disk = new ManualResetEventSlim();
        SafeFile.Disk = _ => disk.Wait(20000);
        State.Save();
        State.ReserveAutoSave();
        Name = Later;
        for (int i = 0; i < 100; i++)
        {
            run_.Step();
            State.PopAllSubForms();
        }
        Assert.True(State.IsReservedAutoSave() && !disk.IsSet);
        disk.Set();
        AwaitAutoSave();
        RecordStore.AwaitWriting();
        using GameRun next = Continue();
        // What changed while the disk was busy is saved afterwards.
        Assert.Equal(Later, Name);
    }

    [Fact]
    public void The_title_continues_a_game_though_nothing_can_be_written()
    {
        GrownRealm.Begin(run_);
        Name = Before;
        Assert.Null(State.SaveAndWait());
        Fill();
        using GameRun next = Continue();
        Assert.Equal(Before, Name);
        next.Step(40);
        Assert.True(next.Errors == "", next.Errors);
        Free();
        // Once there's room again the game is saved.
        Assert.Null(State.SaveAndWait());
    }

    /// <summary>The window's close button, with the answer that it may end.</summary>
    [Fact]
    public void Closing_saves_and_asks_when_that_fails()
    {
        GrownRealm.Begin(run_);
        Fill();
        Name = Before;
        Close();
        Assert.False(((IHostApp)Main.GetInstance()).IsQuitting);
        // Going on is what's offered first.
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run_.Step(10);
        AssertWell();
        Free();
        Name = Later;
        Close();
        // When the game can be saved it closes without a question.
        Assert.Equal(0, FormManager.GetInstance().GetFormsNum());
        using GameRun next = Continue();
        Assert.Equal(Later, Name);
    }

    private void Close()
    {
        run_.Host.Script.Enqueue([new InputEvent(InputKind.Quit, 0, 0, 0)]);
        run_.Step(10);
        // Staying is what's offered first.
        Canvas.GetInstance().KeyClick(Canvas.KEY_LEFT);
        run_.Step(2);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        run_.Step(10);
    }
}
