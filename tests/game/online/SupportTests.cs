using System.Text;
using lumet.tarn.form;
using lumet.tarn.io;
using lumet.tarn.panel;
using system;

namespace tests.online;

/// <summary>The support screen against a server on this machine.</summary>
public sealed class SupportTests : IDisposable
{
    private readonly OnlineRealm online_ = new();
    /// <summary>What the support has left, by file.</summary>
    private readonly Dictionary<string, byte[]> files_ = [];

    public SupportTests()
    {
        server_.Answer = Answer;
        Realm.State.SaveGame(auto: false, immediate: true);
        Assert.True(realm_.Run.Await(() => RecordStore.ReadRecord(0, 1)!.Length > 0));
    }

    public void Dispose() => online_.Dispose();

    private Realm realm_ => online_.Realm;
    private StandInServer server_ => online_.Server;

    private static string? Get(string url, string key) => OnlineRealm.Get(url, key);

    private byte[] Answer(string url, byte[] body)
    {
        if (Get(url, "load") is not { } file) return "OK\n"u8.ToArray();
        if (!files_.TryGetValue(file, out byte[]? data)) return "NG\n-200\nnone"u8.ToArray();
        if (Get(url, "size") != null) return Encoding.UTF8.GetBytes(data.Length.ToString());
        int at = int.Parse(Get(url, "pos")!);
        return data[at..(at + int.Parse(Get(url, "len")!))];
    }

    private SpForm Open(SpForm screen)
    {
        FormManager.GetInstance().Push(screen);
        realm_.Run.Step(5);
        return screen;
    }

    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    /// <summary>Until it's there and takes keys.</summary>
    private void AwaitTop<T>() => Await(() => Top is T);

    private void Await(Func<bool> condition)
    {
        Assert.True(realm_.Run.Await(condition), $"{Top}");
        realm_.Run.Step(3);
    }

    private void Choose(SpForm screen, int row)
    {
        screen.SetTouchValue(0x20000, row);
        realm_.Press(Canvas.KEY_SELECT);
    }

    private void Type(string code)
    {
        Assert.True(realm_.Run.Await(FepPanel.IsOpen));
        realm_.Run.Enter(code);
        realm_.Run.Step(5);
    }

    private List<(string Url, byte[] Body)> Sent()
    {
        lock (server_.Requests) return [.. server_.Requests.Where(request => Get(request.Url, "file") != null)];
    }

    [Fact]
    public void A_report_goes_on_where_it_failed()
    {
        RecordStore.WriteRecord(0, 5, new byte[5_120_000]);
        bool isBroken = true;
        server_.Answer = (url, body) => isBroken && Get(url, "index") == "1" ? throw new IOException() : Answer(url, body);
        SpForm screen = Open(new SpForm());
        Choose(screen, 0);
        AwaitTop<SubForm>();
        realm_.Press(Canvas.KEY_SELECT);
        // When a piece of the report fails, the player is asked whether to try again.
        Await(() => Top is SubForm && Sent().Count == 3);
        isBroken = false;
        realm_.Press(Canvas.KEY_SELECT);
        AwaitTop<DialogForm>();
        // Only the piece that failed is sent once more.
        Assert.Equal(["info0", "save0", "save1", "save1"], Sent().Select(request => Get(request.Url, "file") + Get(request.Url, "index")));

        string report = Encoding.UTF8.GetString(Sent()[0].Body);
        // The report tells the versions of the game and of its saves.
        Assert.Contains($"\nver{AppData.APPLI_VERSION},1\nsavever={AppData.APPLI_VERSION}\n", report);
        // The saves come with it, whole.
        byte[] saves = [.. Sent()[1].Body, .. Sent()[3].Body];
        Assert.Equal("save0"u8.ToArray(), saves[..5]);
        using var stream = new ByteArrayInputStream(saves, 7, saves.Length - 7);
        StreamUtil.Read(stream, size: true);
        Assert.Equal(RecordStore.ReadRecord(0, 1), StreamUtil.Read(stream, size: true));
        // With the last message the screen closes, too.
        realm_.Press(Canvas.KEY_SELECT);
        Assert.True(realm_.Run.Await(() => !screen.CheckUsable()));
    }

    [Fact]
    public void A_mended_game_replaces_the_old_one_and_rubbish_does_not()
    {
        byte[] game = RecordStore.ReadRecord(0, 1)!;
        Property mended = AppData.CreateSave();
        mended.Load(game);
        mended.strs![AppData.SAVES_NAME] = "Mended";
        files_["AB.bin"] = mended.ToByteArray();
        files_["C.bin"] = "save0 and no more"u8.ToArray();
        files_["D.bin"] = new byte[400];
        Realm.State.sysSave.ints![AppData.SYSSAVEI_SAVE_EXISTS] = 1;
        SpForm screen = Open(new SpForm());
        foreach (string code in (string[])["C", "D", "E"])
        {
            Choose(screen, 1);
            Type(code);
            Await(() => Top is SubForm or DialogForm);
            // "No" to another attempt, or a word that there's nothing.
            if (Top is SubForm) realm_.Press(Canvas.KEY_RIGHT);
            realm_.Press(Canvas.KEY_SELECT);
            Await(() => Top == screen && screen.State == SpForm.STATE_MAIN);
        }
        // Rubbish changes no game, and isn't deleted on the server.
        Assert.Equal(game, RecordStore.ReadRecord(0, 1));
        Assert.DoesNotContain(server_.Requests, request => request.Url.Contains("delete"));

        Choose(screen, 1);
        Type("AB");
        AwaitTop<DialogForm>();
        // The mended game takes the old one's place, also in the list of games.
        Assert.Equal("Mended", Realm.State.GetSysGame(0).strs![AppData.SYSGAMESAVES_SAVE_NAME]);
        Assert.True(Realm.State.SaveDataExists());
        Assert.Equal(mended.ToByteArray(), RecordStore.ReadRecord(0, 1));
        // The old game is kept as a copy.
        Assert.Equal(game, RecordStore.ReadRecord(0, 3));
        // A mended game is deleted on the server once the player has got it.
        Assert.Contains(server_.Requests, request => request.Url.Contains("delete=AB.bin"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_saves_come_back_as_another_player_or_the_same(bool keeps)
    {
        using var package = new ByteArrayOutputStream();
        Property system = AppData.CreateSystemSave();
        system.ints![AppData.SYSSAVEI_FIRST_VERSION] = 77;
        system.bins![AppData.SYSSAVEB_LUMET_SERVICE] = LumetService.GetInstance().Write();
        foreach (byte[] record in (byte[][])[system.ToByteArray(), RecordStore.ReadRecord(0, 1)!, [], [5, 6]]) StreamUtil.Write(package, record, size: true);
        byte[] mine = [1, 2, 3];
        Realm.State.sysSave.bins![AppData.SYSSAVEB_LUMET_SERVICE] = mine;
        ReceivedSaves.FromStore(new ByteArrayInputStream(package.ToByteArray())).Store(keeps);
        Property stored = AppData.CreateSystemSave();
        stored.Load(RecordStore.ReadRecord(0, 0)!);
        Assert.Equal(77, stored.ints![AppData.SYSSAVEI_FIRST_VERSION]);
        // Saves that come back bring their player's account along, unless the player keeps the present one.
        Assert.Equal(keeps ? mine : system.bins[AppData.SYSSAVEB_LUMET_SERVICE], stored.bins![AppData.SYSSAVEB_LUMET_SERVICE]);
        // Besides the settings, all other records of the received saves are stored, too.
        Assert.Equal([5, 6], RecordStore.ReadRecord(0, 3)!);
        // A copy that breaks off changes nothing.
        byte[] half = package.ToByteArray()[..^1];
        Assert.ThrowsAny<IOException>(() => ReceivedSaves.FromStore(new ByteArrayInputStream(half)));
    }

    [Fact]
    public void A_game_of_a_newer_version_takes_nobodys_place()
    {
        Property newer = AppData.CreateSave();
        newer.Load(RecordStore.ReadRecord(0, 1)!);
        newer.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION + 1;
        Assert.ThrowsAny<IOException>(() => ReceivedSaves.FromGame(newer.ToByteArray()));
    }

    private sealed class Broken() : MyFormBase(990)
    {
        public override bool Update() => throw new InvalidOperationException("The harbour is gone.");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_crash_the_player_decides_what_is_sent(bool sendsAll)
    {
        realm_.Run.Expects<InvalidOperationException>();
        FormManager.GetInstance().Push(new Broken());
        AwaitTop<DialogForm>();
        if (!sendsAll) realm_.Press(Canvas.KEY_RIGHT);
        realm_.Press(Canvas.KEY_SELECT);
        if (sendsAll)
        {
            AwaitTop<SpForm>();
            Choose((SpForm)Top!, 0);
            AwaitTop<SubForm>();
            realm_.Press(Canvas.KEY_SELECT);
            AwaitTop<DialogForm>();
        }
        else Assert.True(realm_.Run.Await(() => FormManager.GetInstance().GetFormsNum() == 0));
        // What went wrong is reported in any case; the saves only go along if the player wants it.
        Assert.Contains("The harbour is gone.", Encoding.UTF8.GetString(Sent()[0].Body));
        Assert.Equal(sendsAll ? ["info0", "save0"] : ["info0"], Sent().Select(request => Get(request.Url, "file") + Get(request.Url, "index")));
        Assert.All(Sent(), request => Assert.Contains(sendsAll ? "folder=crash_" : "folder=info_crash_", request.Url));
        Assert.Equal("", realm_.Run.Errors);
    }

    [Fact]
    public void A_silent_report_that_fails_ends_too()
    {
        server_.Answer = (_, _) => throw new IOException();
        SpForm.ShowSilently(new InvalidOperationException("broken"));
        Assert.True(realm_.Run.Await(() => FormManager.GetInstance().GetFormsNum() == 0));
        // A silent report that fails isn't sent a second time.
        Assert.Contains("folder=info_crash_", Assert.Single(Sent()).Url);
    }
}
