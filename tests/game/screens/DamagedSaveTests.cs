using lumet.tarn.io;

namespace tests.screens;

/// <summary>Saves that a crash or a bad disk has left behind. Whatever they hold, the player gets into a game.</summary>
public class DamagedSaveTests
{
    /// <summary>Around noon: a new game begins in the morning.</summary>
    private const int SavedTime = 43456;

    private const int MusicLevel = 2;

    private static AppData State => AppData.GetInstance();

    private static SubForm? Top => FormManager.GetInstance().GetTopForm() as SubForm;

    private static readonly Lazy<Dictionary<string, byte[]>> files_ = new(PlayAndSave);

    private static NullHost MakeSaves()
    {
        var host = new NullHost(480, 800) { IsLogging = false };
        foreach ((string name, byte[] data) in files_.Value)
        {
            string path = Path.Combine(host.DataFolder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, data);
        }
        return host;
    }

    /// <summary>Two saves of one game, the older one as the backup.</summary>
    private static Dictionary<string, byte[]> PlayAndSave()
    {
        using GameRun run = new GameRun().ReachMap();
        for (int i = 0; i < 3; i++)
        {
            State.sysSave.ints![AppData.SYSSAVEI_BGM_LEVEL] = MusicLevel;
            State.save.ints![AppData.SAVEI_TIME] = SavedTime + i;
            State.SaveGame(auto: false, immediate: true);
        }
        string folder = run.Host.DataFolder;
        return Directory.GetFiles(folder, "*", SearchOption.AllDirectories).ToDictionary(path => Path.GetRelativePath(folder, path), File.ReadAllBytes);
    }

    private static string FileOf(NullHost host, int record) =>
        Directory.GetFiles(host.DataFolder, "*", SearchOption.AllDirectories).Single(path => Path.GetFileName(path) == record.ToString("0000"));

    private static void Damage(string path, string kind)
    {
        byte[] data = File.ReadAllBytes(path);
        if (kind == "empty") data = [];
        else if (kind == "cut") data = data[..(data.Length * 2 / 3)];
        else
            for (int i = data.Length / 3; i < data.Length; i += data.Length / 7 + 1) data[i] ^= 0x5A;
        File.WriteAllBytes(path, data);
    }

    /// <summary>Clicks through title and questions until the map is there.</summary>
    private static void PlayOn(GameRun run)
    {
        int frame = 0;
        bool arrived = run.Await(() =>
        {
            if (GameRun.IsOnMap) return true;
            if (++frame % 8 != 0) return false;
            if (Top is { type_: SubForm.TYPE_NEW_GAME } newGame) newGame.Pop(0);
            else if (Top != null || State.frmBoot_!.State == BootForm.STATE_MENU) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            return false;
        }, seconds: 60);
        Assert.True(arrived, $"state {State.frmBoot_!.State}: {State.frmBoot_.Failure}");
        run.Step(20);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("flipped")]
    [InlineData("empty")]
    public void The_backup_takes_the_place_of_a_damaged_game(string kind)
    {
        NullHost host = MakeSaves();
        Damage(FileOf(host, AppData.RSSYS_SAVE1), kind);
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        PlayOn(run);
        // When a saved game can't be read, the one before it is there again.
        Assert.InRange(State.save.ints![AppData.SAVEI_TIME], SavedTime, SavedTime + 3600);
    }

    /// <summary>Half of them are cut there, the others have one wrong byte. What isn't recognised would be played.</summary>
    [Fact]
    public void A_damaged_file_is_recognised_wherever_it_is_damaged()
    {
        const int Places = 1000;
        NullHost host = MakeSaves();
        new GameRun(host).Dispose();
        string path = FileOf(host, AppData.RSSYS_SAVE1);
        byte[] whole = File.ReadAllBytes(path), game = RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!;
        for (int i = 0; i < Places; i++)
        {
            int place = (int)((long)i * whole.Length / Places);
            byte[] damaged = i % 2 == 0 ? whole[..place] : [.. whole];
            if (i % 2 != 0) damaged[place] ^= (byte)(1 << i / 2 % 8);
            File.WriteAllBytes(path, damaged);
            byte[]? read = null;
            try
            {
                read = RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1);
            }
            catch (IOException)
            {
                // So the title offers the one before.
            }
            Assert.True(read is null or [] || read.AsSpan().SequenceEqual(game), $"Byte {place} of {whole.Length}");
        }
    }

    /// <summary>A save whose world ends too early: the backup's world isn't mixed with what was read of it.</summary>
    [Fact]
    public void The_backup_is_read_into_an_empty_world()
    {
        NullHost host = MakeSaves();
        int count;
        using (GameRun whole = new GameRun(host).AwaitTitle())
        {
            PlayOn(whole);
            count = Worlds.Instance.Main.GetSubSet(ComponentType.MapChip).count;
        }
        host = MakeSaves();
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        Property save = AppData.CreateSave();
        save.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
        save.bins![AppData.SAVEB_WORLD] = save.bins[AppData.SAVEB_WORLD]![..^1000];
        RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1, save.ToByteArray());
        PlayOn(run);
        // When a saved game can't be read, the one before it is there again.
        Assert.InRange(State.save.ints![AppData.SAVEI_TIME], SavedTime, SavedTime + 3600);
        // The realm has as much in it as before, but for some grass.
        Assert.InRange(Worlds.Instance.Main.GetSubSet(ComponentType.MapChip).count, count * 0.9, count * 1.1);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1000)]
    public void Who_leaves_while_the_world_is_read_finds_the_save_as_it_was(int missing)
    {
        NullHost host = MakeSaves();
        using (GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle())
        {
            Property save = AppData.CreateSave();
            save.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
            save.bins![AppData.SAVEB_WORLD] = save.bins[AppData.SAVEB_WORLD]![..^missing];
            RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1, save.ToByteArray());
        }
        byte[][] files = ReadFiles(host);
        using (GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle())
        {
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            Assert.True(run.Await(() => State.save_ != null));
            Assert.False(GameRun.IsOnMap);
        }
        Assert.Equal([files[1], files[3]], [ReadFiles(host)[1], ReadFiles(host)[3]]);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("flipped")]
    [InlineData("empty")]
    public void The_settings_before_take_the_place_of_damaged_ones(string kind)
    {
        NullHost host = MakeSaves();
        Damage(FileOf(host, AppData.RSSYS_SYSSAVE), kind);
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        Assert.Equal(MusicLevel, State.sysSave.ints![AppData.SYSSAVEI_BGM_LEVEL]);
        // Damaged settings cost nobody their realm.
        Assert.True(State.SaveDataExists());
    }

    [Fact]
    public void Without_any_good_save_a_new_game_begins()
    {
        NullHost host = MakeSaves();
        Damage(FileOf(host, AppData.RSSYS_SAVE1), "cut");
        Damage(FileOf(host, AppData.RSSYS_SAVE1_BACKUP), "flipped");
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        PlayOn(run);
        Assert.NotInRange(State.save.ints![AppData.SAVEI_TIME], SavedTime, SavedTime + 3);
    }

    /// <summary>What can be read as a record needn't be a game.</summary>
    [Fact]
    public void A_new_game_begins_when_neither_the_save_nor_its_backup_makes_sense_and_both_are_kept()
    {
        NullHost host = MakeSaves();
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1, [1, 2, 3, 4]);
        RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1_BACKUP, [5, 6, 7, 8, 9]);
        PlayOn(run);
        Assert.NotInRange(State.save.ints![AppData.SAVEI_TIME], SavedTime, SavedTime + 3);
        int[] kept = [.. new[] { AppData.RSSYS_SAVE1_BROKEN,
            AppData.RSSYS_SAVE1_BACKUP_BROKEN }.Select(record => RecordStore.ReadRecord(AppData.RS_SYSTEM, record)!.Length)];
        Assert.Equal([4, 5], kept.Order());
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("flipped")]
    [InlineData("empty")]
    public void Damaged_settings_never_block_the_start(string kind)
    {
        NullHost host = MakeSaves();
        foreach (int record in new[] { AppData.RSSYS_SYSSAVE, AppData.RSSYS_SYSSAVE_BACKUP }) Damage(FileOf(host, record), kind);
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        PlayOn(run);
        // Damaged settings cost nobody their realm.
        Assert.InRange(State.save.ints![AppData.SAVEI_TIME], SavedTime, SavedTime + 3600);
    }

    [Fact]
    public void A_game_that_cannot_be_saved_goes_on_and_stays_to_be_saved()
    {
        NullHost host = MakeSaves();
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        PlayOn(run);
        // The map may still be writing.
        State.CheckSave(waits: true);
        string path = FileOf(host, AppData.RSSYS_SAVE1);
        File.Delete(path);
        // Nothing can be written in a folder's place.
        Directory.CreateDirectory(Path.Combine(path, "taken"));
        State.ReserveAutoSave();
        // When a save fails the game goes on.
        Assert.True(AwaitOnMap(run, () => State.sysSave.strs![AppData.SYSSAVES_SAVE_ERROR] != ""));
        run.Step(5);
        Assert.Equal("", run.Errors);
        // A save that has failed is tried again.
        Assert.True(State.IsReservedAutoSave());

        Directory.Delete(path, true);
        State.SaveGame(auto: false, immediate: true);
        // Once there's a place for it the game is saved.
        Assert.True(new FileInfo(path).Length > 1000);
    }

    /// <summary>Without the talks of the first day.</summary>
    private static bool AwaitOnMap(GameRun run, Func<bool> condition) => run.Await(() =>
    {
        if (!State.IsTopFormGame()) State.PopAllSubForms();
        return condition();
    });

    private static byte[][] ReadFiles(NullHost host) =>
        [.. ((int[])[AppData.RSSYS_SYSSAVE, AppData.RSSYS_SAVE1, AppData.RSSYS_SYSSAVE_BACKUP, AppData.RSSYS_SAVE1_BACKUP]).Select(
            record => File.ReadAllBytes(FileOf(host, record)))];

    /// <summary>Record and world can be read, but one thing stands beside the island.</summary>
    [Fact]
    public void A_save_of_which_no_map_can_be_made_gives_way_to_the_one_before()
    {
        NullHost host = MakeSaves();
        using (GameRun run = new GameRun(host).AwaitTitle())
        {
            PlayOn(run);
            State.save.ints![AppData.SAVEI_TIME] = SavedTime;
            Assert.Null(State.SaveAndWait());
            Entity lost = Worlds.Instance.Main.GetSubSet(ComponentType.MapChip).entities.First(e =>
                e is { type: MyEntityType.MapChip, hasCell: true, cell.parent: null } && !e.Check(Entity.FLAG_NOT_SERIALIZE));
            lost.cell.xi = 30_000;
            Exception? x = State.SaveAndWait();
            Assert.True(x == null, x + "");
        }
        using GameRun next = new GameRun(host).Expects<IndexOutOfRangeException>().AwaitTitle();
        PlayOn(next);
        // When a saved game can't be read, the one before it is there again.
        Assert.InRange(State.save.ints![AppData.SAVEI_TIME], SavedTime, SavedTime + 3600);
        // The save that can't be read is kept.
        Assert.True(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1_BROKEN) is { Length: > 0 });
    }

    /// <summary>Saves that belong to another user can only be renamed. Where even that fails, they aren't written over.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_cannot_be_copied_is_moved_and_never_written_over(bool isMoved)
    {
        NullHost host = MakeSaves();
        foreach (int record in (int[])[AppData.RSSYS_SAVE1, AppData.RSSYS_SAVE1_BACKUP]) Damage(FileOf(host, record), "cut");
        byte[][] files = ReadFiles(host);
        using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
        int writes = 0;
        SafeFile.Disk = path =>
        {
            // Each is copied first, then moved.
            if (Path.GetFileName(path) is var name && int.TryParse(name, out int record) && record >= AppData.RSSYS_SAVE1_BROKEN
                && (!isMoved || writes++ % 2 == 0))
                throw new IOException("Not yours.");
        };
        try
        {
            int frame = 0;
            // Once the damaged saves are moved away a new game begins; where they can't be moved, the player reads so.
            Assert.True(run.Await(() =>
            {
                if (GameRun.IsOnMap || Top is { text_: { } text } && text.Contains("can't be moved")) return true;
                if (++frame % 8 != 0) return false;
                if (Top is { type_: SubForm.TYPE_NEW_GAME } newGame) newGame.Pop(0);
                else if (Top != null || State.frmBoot_!.State == BootForm.STATE_MENU) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
                return false;
            }));
            // No game begins before the damaged one is in safety.
            Assert.Equal(isMoved, GameRun.IsOnMap);
        }
        finally
        {
            SafeFile.Disk = null;
        }
        // A damaged save is moved away unchanged. If it can't be moved, it stays as it is.
        if (!isMoved) Assert.Equal([files[1], files[3]], ((int[])[AppData.RSSYS_SAVE1, AppData.RSSYS_SAVE1_BACKUP])
            .Select(record => File.ReadAllBytes(FileOf(host, record))));
        else Assert.Equal(files[1], File.ReadAllBytes(FileOf(host, AppData.RSSYS_SAVE1_BROKEN)));
    }

    /// <summary>Of somebody who plays on two computers, or has gone back a version.</summary>
    [Fact]
    public void A_newer_game_is_left_alone_until_the_player_gives_it_up()
    {
        NullHost host = MakeSaves();
        new GameRun(host).Dispose();
        Property save = AppData.CreateSave();
        save.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!);
        save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION + 1;
        RecordStore.WriteRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1, save.ToByteArray());
        byte[][] files = ReadFiles(host);
        using GameRun run = new GameRun(host).AwaitTitle();
        run.Step(60);
        for (int answer = 0; answer < 2; answer++)
        {
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            run.Step(5);
            Assert.Contains("newer version", Top?.text_);
            // "No" is chosen first.
            if (answer == 1) Canvas.GetInstance().KeyClick(Canvas.KEY_LEFT);
            run.Step(2);
            State.SaveSettings();
            // Nothing is written over the newer game while the player hasn't given it up.
            Assert.Equal(files, ReadFiles(host));
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            run.Step(20);
        }
        // Who gives up the newer game begins another one.
        Assert.Equal(SubForm.TYPE_NEW_GAME, Top?.type_);
        PlayOn(run);
        Assert.Null(State.SaveAndWait());
        // The newer version's game that the player has given up is still kept as a copy.
        Assert.Equal(files[1], File.ReadAllBytes(FileOf(host, AppData.RSSYS_SAVE1_BROKEN)));
    }

    [Fact]
    public void Who_has_lost_everything_is_told_and_the_damaged_files_are_kept_once()
    {
        NullHost host = MakeSaves();
        foreach (int record in (int[])[AppData.RSSYS_SYSSAVE, AppData.RSSYS_SAVE1, AppData.RSSYS_SYSSAVE_BACKUP, AppData.RSSYS_SAVE1_BACKUP])
            Damage(FileOf(host, record), "cut");
        for (int start = 0; start < 3; start++)
        {
            using GameRun run = new GameRun(host).Expects<IOException>().AwaitTitle();
            Assert.True(run.Await(() => Top is { text_: { } text } && text.Contains("damaged"), 20));
            PlayOn(run);
        }
        Assert.Equal(4, Enumerable.Range(AppData.RSSYS_SYSSAVE_BROKEN, 9)
            .Count(record => File.Exists(Path.Combine(host.DataFolder, "rs", record.ToString("0000")))));
    }
}
