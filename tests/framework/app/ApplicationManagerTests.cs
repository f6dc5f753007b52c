/*
 * Tests how applications are booted, logged and kept apart by keys, folders and static fields.
 * ApplicationManager, Platform, Config and Encrypter hold static state, so the constructor sets up
 * a host and a root name for each test and Dispose puts values back. Boot only asks for a change;
 * FrameLoop carries it out at the next Step, which is why steps stand between a Boot and its
 * checks. The applications and plugins are those in the namespaces main and tests.app.
 */
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.io;
using lumet.tarn.ui;
using lumet.tarn.util;

namespace tests.app;

public sealed class ApplicationManagerTests : IDisposable
{
    private const string Name = "framework.tests";

    /// <summary>
    /// Not a constant, as the test of the static fields changes it and expects it back.
    /// </summary>
    private static int[][] plan_ = [[1, 2], [3]];

    private readonly NullHost host_ = new() { IsLogging = false };
    /// <summary>
    /// Field initializers run before the constructor's body, so this still catches the name that
    /// was set before the test.
    /// </summary>
    private readonly string root_ = ApplicationManager.RootAssemblyName;

    public ApplicationManagerTests()
    {
        Platform.Host = host_;
        IApplication.TerminateCheckEnable = false;
        ApplicationManager.RootAssemblyName = Name;
        // Called after the new host is in place, here and in Dispose; keep that order.
        RecordStore.Setup();
    }

    public void Dispose()
    {
        IApplication.TerminateCheckEnable = true;
        IApplication.instance_ = null;
        ApplicationManager.RootAssemblyName = root_;
        Config.ROOT_FOLDER = "";
        Encrypter.SetEncryptionKey([0]);
        host_.Dispose();
        Platform.Host = new NullHost();
        RecordStore.Setup();
    }

    [Fact]
    public void A_watched_frame_tells_what_it_has_drawn()
    {
        var loop = new FrameLoop(host_, new FirstApp());
        loop.Start();
        var lines = new List<string>();
        (Action<string> output, bool print) = (Log.Output, Config.PRINT);
        (Log.Output, Config.PRINT) = (lines.Add, true);
        Log.StartLogDrawCall();
        Log.AddLogDrawCall("roof", 12);
        Log.AddLogDrawCall("grass", 1);
        Log.StartLogMesh();
        foreach ((float x, float z) in new[] { (1f, 0f), (2f, 5f), (3f, 0f) }) Log.AddLogMesh("tree", x, 7, z);
        loop.Step();
        loop.Step();
        (Log.Output, Config.PRINT) = (output, print);
        string told = string.Join('|', lines);
        // The total is 12 + 1 = 13, and the entries are sorted by their count. Assert.Single also
        // demands that the second step doesn't report the calls again.
        Assert.EndsWith("calls [13]\n[ 1] grass\n[12] roof", Assert.Single(lines, line => line.Contains("DrawCallLog")));
        // Meshes are grouped by z, the highest first, and each is listed with x and y. The two at
        // z = 0 share a line.
        Assert.Contains("\n[5] tree (2,7)\n[0] tree (1,7)(3,7)", told);
    }

    [Fact]
    public void Another_application_takes_over_and_the_first_one_comes_back()
    {
        var first = new FirstApp();
        var loop = new FrameLoop(host_, first);
        loop.Start();
        // An empty name changes nothing, whereas null, further down, leads back to the root.
        ApplicationManager.Boot("", BootFlags.Default);
        loop.Step();
        Assert.Same(first, IApplication.GetCurrentApp());

        // An unknown name already fails in Boot itself, and the following step shows that no
        // half-made change is left behind.
        var missing = Assert.Throws<DllNotFoundException>(() => ApplicationManager.Boot("nowhere", BootFlags.Default));
        Assert.Equal("「nowhere」のDLLが見つかりません。", missing.Message);
        loop.Step();
        Assert.Same(first, IApplication.GetCurrentApp());
        Assert.True(ApplicationManager.IsRootApplication);

        ApplicationManager.Boot(Name, 7, BootFlags.AdMob);
        loop.Step();
        loop.Step();
        var hosted = Assert.IsType<main.Main>(IApplication.GetCurrentApp());
        // Two steps gave two updates, so the new application is updated in the same step that
        // brings it in.
        Assert.Equal((2, 7, true, Name + "/"), (hosted.Updates, ApplicationManager.BootArg, Config.ADMOB_ENABLE, Config.ROOT_FOLDER));
        Assert.False(ApplicationManager.IsRootApplication);

        ApplicationManager.Boot(null, BootFlags.Default);
        loop.Step();
        // Only the type is compared here, not the object from the beginning.
        Assert.IsType<FirstApp>(IApplication.GetCurrentApp());
        Assert.Equal((true, "", BootFlags.Default | BootFlags.BackToRoot),
            (ApplicationManager.IsRootApplication, Config.ROOT_FOLDER, ApplicationManager.BootFlag));
        // The step that led back did not update the hosted application once more.
        Assert.Equal(2, hosted.Updates);
    }

    [Fact]
    public void Records_of_another_application_are_read_with_the_key_that_fits()
    {
        const string Other = "other";
        Encrypter.SetEncryptionKey([9]);
        ApplicationManager.RegisterEncryptionKey(Other, [5, 6]);
        // A second key for the same name is ignored: the check below still finds the first.
        ApplicationManager.RegisterEncryptionKey(Other, [7]);
        Assert.Equal([5, 6], ApplicationManager.GetEncryptionKey(Other)!);
        // The array is a new one, so keys are compared by content.
        Assert.Equal(Other, ApplicationManager.SearchKeyAssembly([5, 6]));

        // Without records the result is the number 0, in four bytes.
        Assert.Equal([0, 0, 0, 0], ApplicationManager.ReadSystemRecord(Name)!);
        // Written with the other one's key, and read without any of its own.
        using (var store = RecordStore.OpenRecordStore(0, Name, [5, 6]))
        {
            store.WriteRecord(0, [1, 2]);
            store.WriteRecord(1, [3]);
        }
        byte[] blob = ApplicationManager.ReadSystemRecord(Name)!;
        // The number of records comes first, then each one's length and bytes, with the highest
        // byte of a number in front: 2 records, 2 bytes (1, 2), 1 byte (3).
        Assert.Equal([0, 0, 0, 2, 0, 0, 0, 2, 1, 2, 0, 0, 0, 1, 3], blob);
        ApplicationManager.WriteSystemRecord(Name, blob);
        Assert.Equal(blob, ApplicationManager.ReadSystemRecord(Name)!);
        // Writing the blob back uses the application's own key, no longer the one the records were
        // first written with.
        using (var store = RecordStore.OpenRecordStore(0, Name, ContainerPlugin.Key)) Assert.Equal([3], store.ReadRecord(1)!);

        // After a look into another game's data, key and folder are those of before, also when it has failed.
        Assert.Throws<NotSupportedException>(() => ApplicationManager.GetGamePlayData(Name, []));
        Assert.Equal("Nap", ApplicationManager.GetGamePlayData(Name, ["Nap"])!["town"]);
        // A single 0 encoded under the key [9] gives 9, which shows that the key set at the
        // beginning is in force again.
        byte[] data = [0];
        Encrypter.Encode(data);
        Assert.Equal((9, ""), (data[0], Config.ROOT_FOLDER));
    }

    [Fact]
    public void The_root_application_keeps_the_coins()
    {
        Assert.True(ApplicationManager.InvokeRootPlugin(root => root!.UseCoin(4)));
        Assert.False(ApplicationManager.InvokeRootPlugin(root => root!.UseCoin(7)));
        // 10 - 4 = 6, as the refused 7 took nothing. The calls have to reach the same plugin
        // object, which holds the coins in a field.
        Assert.Equal(6, ApplicationManager.InvokeRootPlugin(root => root!.GetCoin()));
    }

    [Fact]
    public void Static_fields_come_back_as_copies()
    {
        Assert.False(ApplicationManager.CheckBackupedStaticFields(null));
        ApplicationManager.BackupStaticFields(null);
        // The second round is needed to find a restore that hands out the backup itself: the 8
        // written into it would then come back.
        for (int i = 0; i < 2; i++)
        {
            // Changes the inner array in place before the outer one is replaced, so a backup that
            // copied only the outer array would fail.
            plan_[0][1] = 8;
            plan_ = [plan_[0], []];
            ApplicationManager.RestoreStaticFields(null);
            Assert.Equal([[1, 2], [3]], plan_);
        }
    }
}
