using lumet.tarn.io;

namespace tests.main;

/// <summary>A save of every version that was given out loads for ever.</summary>
public class KeptSaveTests
{
    private static string Folder => Path.Combine(AppContext.BaseDirectory, "saves");

    public static TheoryData<string> Saves => [.. Directory.GetFiles(Folder, "*.save").Select(path => Path.GetFileName(path)!).Order()];

    [Theory]
    [MemberData(nameof(Saves))]
    public void A_save_of_an_earlier_version_plays_on(string file) => Play(File.ReadAllBytes(Path.Combine(Folder, file)));

    /// <summary>What was added since then is known there, too.</summary>
    [Theory]
    [MemberData(nameof(Saves))]
    public void An_earlier_save_knows_what_a_new_game_begins_with(string file)
    {
        string[] known;
        using (var run = new GameRun())
        {
            GrownRealm.Begin(run);
            known = [.. GetKnown()];
        }
        Play(File.ReadAllBytes(Path.Combine(Folder, file)));
        Assert.Equal("", string.Join(", ", known.Except(GetKnown())));
    }

    private static IEnumerable<string> GetKnown() =>
        ((BaseData?[][])[Data.itemData, Data.equipData, Data.skillData, Data.valuableData, Data.jobData, Data.mapChipData, Data.houseData,
        Data.researchData, Data.exchangeData, Data.materialShopData, Data.trophyData, Data.surveyData])
        .SelectMany(table => table.Where(row => row is { isUnfound: false }).Select(row => $"{row!.GetType().Name} {row.id}"));

    /// <summary>With KEEP_SAVES set, the saves are added to those that are kept.</summary>
    [Theory]
    [InlineData("young")]
    [InlineData("everything")]
    public void A_save_of_today_plays_on(string kind)
    {
        byte[] save = Make(kind);
        Play(save);
        if (Environment.GetEnvironmentVariable("KEEP_SAVES") is not { Length: > 0 }) return;
        string root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "velmoria.slnx"))) root = Path.GetDirectoryName(root)!;
        File.WriteAllBytes(Path.Combine(root, "tests/game/saves", $"{AppData.APPLI_VERSION}.{kind}.save"), save);
    }

    private static byte[] Make(string kind)
    {
        using var run = new GameRun();
        World world = GrownRealm.Begin(run);
        if (kind == "everything") _ = new SampleRealm(world);
        GrownRealm.Settle(run, 600);
        Assert.True(run.Errors == "", run.Errors);
        Realm.State.SaveGame(auto: false, immediate: true);
        int[] others = [.. Enumerable.Range(AppData.RSSYS_SYSSAVE_BACKUP, AppData.RSSYS_SAVE_NUM_MAX)];
        return RecordStore.ReadAllRecords(others, compress: true);
    }

    private static void Play(byte[] save)
    {
        var host = new NullHost(480, 800) { IsLogging = false };
        new GameRun(host).Dispose();
        RecordStore.WriteAllRecords(save);
        using GameRun run = Continue(host);
        // A realm has its whole map again.
        Assert.True(Realm.World.GetSubSet(ComponentType.MapChip).count > 1000);
        GrownRealm.Settle(run, 100);
        Assert.True(run.Errors == "", run.Errors);
    }

    private static GameRun Continue(NullHost host)
    {
        var run = new GameRun(host);
        try
        {
            return run.ReachMap();
        }
        catch (InvalidOperationException e)
        {
            int free = Directory.GetFiles(Folder, "*.save").Max(path => int.Parse(Path.GetFileName(path).Split('.')[0])) + 1;
            throw new InvalidOperationException(
                $"The save can't be read. Ask SaveHolds({free}) before you read what is new, and let APPLI_VERSION be {free}.", e);
        }
    }
}
