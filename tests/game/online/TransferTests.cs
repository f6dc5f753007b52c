using lumet.tarn.form;
using lumet.tarn.io;
using lumet.tarn.panel;
using lumet.tarn.system;
using system;
using system.form;
using system.migration;

namespace tests.online;

/// <summary>Games that go to another device.</summary>
public sealed class TransferTests : IDisposable
{
    private readonly OnlineRun run_ = new();
    private readonly Dictionary<string, Func<byte[], byte[]>> answers_ = [];

    public TransferTests()
    {
        Deployment.GameHost = run_.Server.Address;
        run_.Replies["migration"] = body => answers_.GetValueOrDefault(Mode, _ => [])(body);
        Realm.State.SaveGame(auto: false, immediate: true);
        Assert.True(run_.Realm.Run.Await(() => RecordStore.ReadRecord(0, 1) is { Length: > 0 }));
    }

    public void Dispose()
    {
        Deployment.GameHost = "";
        run_.Dispose();
    }

    private string Mode => run_.Asked[^1].Split('?', '&')[1]["mode=".Length..];
    private string[] Modes => [.. run_.Asked.Where(asked => asked.StartsWith("migration")).Select(asked => asked.Split('?', '&')[1])];

    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    private void Open(MigrationForm form)
    {
        FormManager.GetInstance().Push(form);
        run_.Realm.Run.Step(5);
    }

    private void Await(Func<bool> condition) => Assert.True(run_.Realm.Run.Await(condition), $"{Top} {string.Join(' ', Modes)}");

    private void Type(string code)
    {
        Await(FepPanel.IsOpen);
        run_.Realm.Run.Enter(code);
        run_.Realm.Run.Step(5);
    }

    [Theory]
    [InlineData("AB12")]
    [InlineData("")]
    public void The_old_device_gets_a_code(string code)
    {
        byte[] sent = [];
        answers_["start"] = body =>
        {
            sent = body;
            return System.Text.Encoding.UTF8.GetBytes(code);
        };
        Open(MigrationForm.CreateMigration());
        run_.Realm.Press(Canvas.KEY_SELECT);
        // Before a game leaves its device the player is asked.
        Assert.IsType<MessageDialog>(Top);
        // The question begins on "no".
        run_.Realm.Press(Canvas.KEY_LEFT);
        run_.Realm.Press(Canvas.KEY_SELECT);
        Await(() => Modes.Length > 0 && (Top is SubForm || MyMigration.IsMigrationStarted()));
        // A game leaves its device only when the server sends a code, with which another device can fetch the game.
        Assert.Equal((code != "", code), (MyMigration.IsMigrationStarted(), MyMigration.GetInstance().Code));
        using var stream = new ByteArrayInputStream(sent);
        StreamUtil.Read(stream, size: true);
        // The whole game goes to the server.
        Assert.Equal(RecordStore.ReadRecord(0, 1), StreamUtil.Read(stream, size: true));
        if (code == "") return;
        // The state is kept, and follows the server.
        MyMigration.GetInstance().Load(null);
        LumetService.GetInstance().Load(RecordOfService());
        Assert.Equal((0, code), (MyMigration.GetInstance().State, MyMigration.GetInstance().Code));
        answers_["state"] = _ => "1"u8.ToArray();
        Open(MigrationForm.CreateMigrationThread(MigrationForm.THMODE_MIG_STATE, code));
        Await(() => MyMigration.GetInstance().State == LumetBase.MIGRATION_COMPLETE && Top is not MigrationForm);
    }

    private static byte[]? RecordOfService()
    {
        Property system = AppData.CreateSystemSave();
        system.Load(RecordStore.ReadRecord(0, 0)!);
        return system.bins![AppData.SYSSAVEB_LUMET_SERVICE];
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_new_device_takes_only_a_whole_game(bool isWhole)
    {
        byte[] pair = ReceivedSaves.PackPair(), game = RecordStore.ReadRecord(0, 1)!;
        answers_["read"] = _ => LumetBase.Compress(isWhole ? pair : pair[..^10], verify: true);
        answers_["complete"] = _ => "1"u8.ToArray();
        Realm.State.save.strs![AppData.SAVES_NAME] = "Other";
        Realm.State.SaveGame(auto: false, immediate: true);
        byte[] own = RecordStore.ReadRecord(0, 1)!;
        Assert.NotEqual(game, own);
        Open(MigrationForm.CreateMigrationRecvOnly());
        run_.Realm.Press(Canvas.KEY_SELECT);
        Type("AB12");
        Await(() => Dialog.Current != null || Top is SubForm);
        // Only a whole game takes the place of the one that's there, and then the server hears that it has arrived.
        Assert.Equal(isWhole ? ["mode=read", "mode=complete"] : ["mode=read"], Modes);
        Assert.Equal(isWhole ? game : own, RecordStore.ReadRecord(0, 1));
        if (!isWhole) return;
        // What the game saves on its way out doesn't change who came.
        Realm.State.SaveSystem();
        Assert.Equal(game, RecordStore.ReadRecord(0, 1));
        Assert.NotEmpty(RecordOfService()!);
        run_.Realm.Press(Canvas.KEY_SELECT);
        // Once a game has come from another device, this one ends, to begin with it the next time.
        Await(() => FormManager.GetInstance().GetFormsNum() == 0);
    }
}
