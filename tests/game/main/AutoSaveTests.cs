using System.Threading;
using lumet.tarn.io;

namespace tests.main;

/// <summary>Saves that run beside the game.</summary>
public class AutoSaveTests
{
    /// <summary>Packs what a test says.</summary>
    private sealed class Recorder(int blocks, SaveRecorder.PackMethod pack) : SaveRecorder
    {
        private readonly Property record_ = new(null, [0], null, ["town"], [.. Enumerable.Range(0, blocks).Select(_ => Array.Empty<byte>())]);

        public readonly List<Property> Saved = [];

        protected override void OnSaveGame(bool auto) =>
            SaveGame(auto, record_, pack, preSave: null, Keep, () => record_.ints![0]++, postPack: null, log: true);

        protected override void OnSaveSystem() { }

        private void Keep(byte[] data)
        {
            var saved = new Property();
            saved.Load(data);
            Saved.Add(saved);
        }
    }

    /// <summary>Frames go by until the save is over, however long its thread has to wait for its turn. The world stands still: no window opens.</summary>
    private static void Await(GameRun run, Func<bool> isOver)
    {
        FormManager.GetInstance().SetPause(true);
        var time = System.Diagnostics.Stopwatch.StartNew();
        while (!isOver())
        {
            Assert.True(time.Elapsed.TotalSeconds < 60, "The save doesn't end.");
            run.Step();
            Thread.Sleep(1);
        }
        FormManager.GetInstance().SetPause(false);
    }

    /// <summary>Packs while an update begins, so that the packing has to be compared with another.</summary>
    private static void MissAnUpdate()
    {
        long update = FormManager.GetInstance().GetUpdateStartTime();
        SpinWait.SpinUntil(() => FormManager.GetInstance().GetUpdateStartTime() != update, 60000);
    }

    /// <summary>Returns what the save has logged.</summary>
    private static string SaveBeside(GameRun run, Recorder recorder)
    {
        var lines = new System.Collections.Concurrent.ConcurrentQueue<string>();
        (Action<string> output, bool print) = (Log.Output, Config.PRINT);
        (Log.Output, Config.PRINT) = (lines.Enqueue, true);
        bool hasFailed = false;
        // This hears of a failure after the run does. So the run has none left that the next test would take for its own.
        void OnFailed(string? text, Exception? exception) => Volatile.Write(ref hasFailed, true);
        Log.Failed += OnFailed;
        try
        {
            recorder.SaveGame(auto: true, immediate: true);
            Await(run, () => Volatile.Read(ref hasFailed) || lines.Any(line => line.Contains("total :")));
            recorder.CancelAutoSave();
            return string.Join('\n', lines);
        }
        finally
        {
            Log.Failed -= OnFailed;
            (Log.Output, Config.PRINT) = (output, print);
        }
    }

    [Fact]
    public void Only_what_changes_is_packed_while_the_game_stands_still()
    {
        using var realm = new Realm(0);
        int changes = 0;
        var recorder = new Recorder(3, id =>
        {
            if (id != 1) return [(byte)id];
            if (changes < 2) MissAnUpdate();
            return [(byte)++changes];
        });
        string log = SaveBeside(realm.Run, recorder);
        Property saved = Assert.Single(recorder.Saved);
        // A block that changed while it was packed is saved as it was in the end.
        Assert.Equal([0, 3, 2], saved.bins!.Select(block => (int)block![0]));
        Assert.Equal((3, "town"), (saved.ints![0], saved.strs![0]));
        // Only the block that goes on changing is packed once more while the game stands still.
        Assert.Contains("try : 2\n", log);
        Assert.Contains("\nmiss : 1\n", log + "\n");
    }

    [Fact]
    public void A_block_that_trips_over_the_running_game_is_packed_again()
    {
        using var realm = new Realm(0);
        int calls = 0;
        var recorder = new Recorder(2, id => id == 1 && ++calls < 3 ? throw new InvalidOperationException("changed") : [(byte)id]);
        SaveBeside(realm.Run, recorder);
        Assert.Equal([0, 1], Assert.Single(recorder.Saved).bins!.Select(block => (int)block![0]));
    }

    [Fact]
    public void A_block_that_cannot_be_packed_ends_the_save_without_writing()
    {
        using var realm = new Realm(0);
        realm.Run.Expects<IOException>();
        int calls = 0;
        var recorder = new Recorder(2, id =>
        {
            if (id == 0) return [1];
            // Later packings hold the updates back.
            if (++calls <= 2) MissAnUpdate();
            return null;
        });
        // A save that can't be packed is given up, and writes nothing.
        Assert.Contains("serialize failure (full syncro)", SaveBeside(realm.Run, recorder));
        Assert.Empty(recorder.Saved);
    }

    [Fact]
    public void A_save_that_the_player_waits_for_takes_the_place_of_one_that_runs()
    {
        using var realm = new Realm(0);
        bool isBeside = true;
        var recorder = new Recorder(50, id =>
        {
            if (isBeside) Thread.Sleep(20);
            return [(byte)(isBeside ? 1 : 2)];
        });
        recorder.SaveGame(auto: true, immediate: true);
        realm.Run.Step(3);
        recorder.CancelAutoSave();
        isBeside = false;
        recorder.SaveGame(auto: true, immediate: true);
        recorder.SaveGame(auto: false, immediate: true);
        Assert.Equal(2, recorder.Saved[^1].bins![49]![0]);
        realm.Run.Step(3);
        Assert.False(recorder.IsAutoSaving());
    }

    /// <summary>
    /// With a town, people and all systems, to the last byte. The covers over unexplored land are never saved:
    /// the first reading strikes them from their cells.
    /// </summary>
    [Fact]
    public void A_world_read_back_is_saved_as_the_same_bytes()
    {
        using var realm = new Realm(12);
        realm.Run.Step(400);
        Realm.State.SaveGame(auto: false, immediate: true);
        World world = Realm.World;
        world.Deserialize(new ByteArrayInputStream(Save()));
        byte[] saved = Save();
        world.Deserialize(new ByteArrayInputStream(saved));
        byte[] again = Save();
        int same = saved.AsSpan().CommonPrefixLength(again);
        Assert.True(same == saved.Length && same == again.Length, $"{saved.Length} and {again.Length} bytes differ from byte {same} on.");

        byte[] Save()
        {
            var stream = new ByteArrayOutputStream();
            world.entityManager.UpdateSerializationEntities();
            world.Serialize(stream);
            return stream.ToByteArray();
        }
    }

    private static IEnumerable<(long, string)> People =>
        RealmSystem.GetResidents(Realm.World, includeFriend: true).Select(person => (person.id, person.human.name)).Order();

    [Fact]
    public void The_running_game_is_saved_whole()
    {
        using var realm = new Realm(8);
        string file = Path.Combine(realm.Run.Host.DataFolder, "rs", "0001");
        File.Delete(file);
        Realm.State.SaveGame(auto: true, immediate: true);
        realm.Run.Step(5);
        Await(realm.Run, () => File.Exists(file));
        Realm.State.CancelAutoSave();
        (long, string)[] people = [.. People];
        Assert.True(people.Length > 8);

        using GameRun next = new GameRun(realm.Run.Host).ReachMap();
        Assert.Equal(people, People);
        next.Step(20);
        Assert.True(next.Errors == "", next.Errors);
    }

    [Fact]
    public void Each_save_keeps_the_one_before()
    {
        using var realm = new Realm(0);
        Assert.Null(Realm.State.SaveBeforeEnd());
        byte[] first = RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!;
        Realm.State.AddPoint(Param.Wood, 3, realm.Town);
        Assert.Null(Realm.State.SaveBeforeEnd());
        Assert.NotEqual(first, RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1));
        Assert.Equal(first, RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1_BACKUP));
    }
}
