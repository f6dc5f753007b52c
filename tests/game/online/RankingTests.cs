using System.Text;
using lumet.tarn.io;
using lumet.tarn.system;
using system;
using system.form;

namespace tests.online;

public sealed class RankingTests
{
    private static string Name(string name) => Convert.ToBase64String(Encoding.UTF8.GetBytes(name));

    private static T Open<T>(Realm realm, T form) where T : MyFormBase
    {
        Realm.State.Push(form);
        realm.Run.Step(3);
        return form;
    }

    /// <summary>The soft keys wait for the answer.</summary>
    private static void Await(Realm realm)
    {
        Assert.True(realm.Run.Await(() => Canvas.GetInstance().GetSoftLabelR() != ""));
        realm.Run.Step(1);
    }

    [Fact]
    public void Places_of_the_high_score_and_the_best_players()
    {
        using var realm = new Realm(0);
        using var server = new StandInServer();
        string score = "1|900,7|120,3|500,12|4000\n5000", list = $"0,1\n1|7000|{Name("りん")},2|5000|{Name("Ann")}";
        server.Answer = (url, _) => Encoding.UTF8.GetBytes("OK\n" + (url.Contains("regist_score") ? score : list));
        (string?, string?, bool, bool) before = (Config.URL_REGIST_SCORE, Config.URL_RANKING, Config.INTERNET, Config.HTTPS);
        try
        {
            (Config.URL_REGIST_SCORE, Config.URL_RANKING, Config.INTERNET, Config.HTTPS) =
                (server.Address + "regist_score.php?pid=1", server.Address + "ranking.php?pid=1", true, false);
            long[] kept = Realm.State.sysSave.lngs!;
            Open(realm, new RankForm());
            // As long as the player has no score, nothing is sent to the server.
            Assert.Empty(server.Requests);
            realm.Press(Canvas.KEY_SOFT2);

            Realm.State.SetHighScore(3000);
            kept[AppData.SYSSAVEL_WEEK_RANK] = 10;
            RankForm form = Open(realm, new RankForm());
            Await(realm);
            // The player's places of the week and of all time are kept.
            Assert.Equal((7L, 12L), (kept[AppData.SYSSAVEL_WEEK_RANK], kept[AppData.SYSSAVEL_ALL_RANK]));
            // The player's best score is kept.
            Assert.Equal((5000L, 5000L), (Realm.State.GetHighScore(), Realm.State.GetNetHighScore()));
            // The screen tells by how many places the player has risen.
            Assert.Equal([3L, 0L], form.RankChanges);

            realm.Press(Canvas.KEY_SELECT);
            Await(realm);
            // The list tells place, score and name.
            Assert.Equal(["1", "7,000", "りん"], form.Rows[0]);
            // The player's own row is marked, and no other.
            Assert.Single(realm.MeasureStrips(13));

            realm.Press(Canvas.KEY_UP);
            realm.Press(Canvas.KEY_SOFT1);
            Await(realm);
            list = "1,2" + list[3..];
            realm.Press(Canvas.KEY_DOWN);
            Await(realm);
            realm.Press(Canvas.KEY_UP);
            Await(realm);
            // Each list and each page is asked for when the player turns to it.
            Assert.Equal(["m=0&r=1&p=0", "m=0&r=3&p=0", "m=0&r=3&p=1", "m=0&r=3&p=0"],
                server.Requests.Where(request => request.Url.Contains("/ranking"))
                    .Select(request => request.Url[request.Url.IndexOf("m=0")..request.Url.IndexOf("&_ts")]));

            // What can't be read changes nothing.
            list = "0";
            realm.Press(Canvas.KEY_DOWN);
            Assert.True(realm.Run.Await(() => Realm.Top?.type_ == SubForm.TYPE_DIALOG));
            realm.Press(Canvas.KEY_SELECT);
            Assert.Equal(2, form.Rows.Length);
            realm.Press(Canvas.KEY_SOFT2);
            realm.Press(Canvas.KEY_SOFT2);
            Assert.True(Realm.State.IsTopFormGame());
        }
        finally
        {
            (Config.URL_REGIST_SCORE, Config.URL_RANKING, Config.INTERNET, Config.HTTPS) = before;
        }
    }

    [Fact]
    public void Another_realm_is_visited_and_the_players_own_waits()
    {
        using var run = new OnlineRun();
        Realm realm = run.Realm;
        AppData state = Realm.State;
        state.save.strs![AppData.SAVES_NAME] = "Theirs";
        state.SaveGame(auto: false, immediate: true);
        byte[] theirs = RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!;
        state.save.strs[AppData.SAVES_NAME] = "Mine";

        run.Replies["gamedata"] = body => Encoding.UTF8.GetString(body) switch
        {
            "" => OnlineRun.Pieces(SearchRow(34), SearchRow(78), SearchRow(78)),
            var text when text.Contains("d1") => OnlineRun.Pieces(OnlineRun.Row(78, ("d1", theirs), ("v1", "9"u8.ToArray()))),
            _ => OnlineRun.Pieces(OnlineRun.Row(78, ("v1", "8"u8.ToArray()), ("s0", "Theirs"u8.ToArray()), ("s1", "3,4,1,900"u8.ToArray()),
                ("t_user.name", "Bo"u8.ToArray()))),
        };
        MatchForm form = Open(realm, new MatchForm());
        // Nobody is listed before the player searches.
        Assert.Empty(form.Users);
        (form.select_, form.command_) = (MatchForm.USER_MAX, 0);
        realm.Press(Canvas.KEY_SELECT);
        Await(realm);
        // The list of players to visit leaves out the player who searches, and has each other one only once.
        Assert.Equal(("Bo", 3, 900L), (Assert.Single(form.Users).name_, form.Users[0].year_, form.Users[0].money_));

        form.select_ = 0;
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => state.IsVisiting && IsInRealm()), realm.Run.Errors);
        realm.Run.Step(5);
        Assert.Equal("Theirs", state.save.strs![AppData.SAVES_NAME]);
        byte[] mine = RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!;
        state.SaveGame(auto: false, immediate: true);
        // Nothing that's saved on a visit takes the place of the player's own game.
        Assert.Equal(mine, RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1));

        state.PopAllSubForms();
        realm.Run.Step(2);
        realm.Open(new Save());
        // Who wants to save on a visit is asked whether to go home.
        Assert.Equal(SubForm.TYPE_DIALOG, Realm.Top?.type_);
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => !state.IsVisiting && IsInRealm()));
        // At home again the player's own game is as it was.
        Assert.Equal("Mine", state.save.strs![AppData.SAVES_NAME]);

        bool IsInRealm() => FormManager.GetInstance().GetFormIndex(state.frmGame) >= 0;

        static byte[] SearchRow(int id)
        {
            using var row = new java.io.ByteArrayOutputStream();
            foreach (int value in (int[])[id, 0]) StreamUtil.WriteInt(row, value);
            foreach (string value in (string[])[id.ToString(), "0", "3"]) StreamUtil.Write(row, Encoding.UTF8.GetBytes(value), size: true);
            return row.ToByteArray();
        }
    }

    /// <summary>What waits to be sent when a visit begins, and what comes to it abroad.</summary>
    [Fact]
    public void Requests_go_out_once_wherever_the_player_is()
    {
        using var run = new OnlineRun();
        AppData state = Realm.State;
        var client = LumetService.GetInstance();
        run.Reply("wait", "");
        LumetBase.ConnectAsync("wait.php&n=1", null);
        state.Visit(MakeGame());
        client.ExecuteAsyncConnects();
        Assert.True(run.Realm.Run.Await(() => Asked().Length == 1 && client.GetAsyncConnectNum() == 0));
        LumetBase.ConnectAsync("wait.php&n=2", null);
        // A request that waits is saved: if the game ended here, the next start would find it, unless it's on its way already.
        byte[] waiting = client.Write();
        client.Save();
        Property settings = AppData.CreateSystemSave();
        settings.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SYSSAVE)!);
        byte[] saved = settings.bins![AppData.SYSSAVEB_LUMET_SERVICE]!;
        Assert.True(saved.SequenceEqual(waiting) || saved.SequenceEqual(client.Write()));
        state.ReturnHome();
        client.ExecuteAsyncConnects();
        // A request that was made on a visit goes out once the player is home: it leaves the queue before it reaches the server.
        Assert.True(run.Realm.Run.Await(() => Asked().Length == 2 && client.GetAsyncConnectNum() == 0));
        Assert.Equal(["1", "2"], Asked());

        string[] Asked()
        {
            lock (run.Asked) return [.. run.Asked.Where(asked => asked.StartsWith("wait")).Select(asked => asked["wait?n=".Length..][..1])];
        }

        static byte[] MakeGame()
        {
            Realm.State.SaveGame(auto: false, immediate: true);
            return RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1)!;
        }
    }
}
