using System.Text;
using game.friend;
using game.multiplay;
using lumet.tarn.system;
using system;
using system.friend;
using system.friend.ui;

namespace tests.online;

/// <summary>The game's client against a server on this machine.</summary>
public sealed class ServerTests : IDisposable
{
    private readonly OnlineRun run_ = new();

    public void Dispose() => run_.Dispose();

    [Fact]
    public void Friends_and_what_they_played()
    {
        var friends = MyFriend.GetInstance();
        // The server knows the player's name.
        Assert.Contains(run_.Asked, asked => asked.StartsWith("regist_friend?name=Ann"));
        foreach ((int minutes, int played) in (ReadOnlySpan<(int, int)>)[(90, 90), (130, 130), (100, 130), (140, 170)])
        {
            run_.Reply("friend_get", $"78|%42%6F|3|{minutes}|0, 9|Cy|1|5|0, 10|Di|2|5|0,|Nobody|1|5|0");
            friends.RefreshFriendList();
            // The minutes that friends play add up, also when a friend has begun a new game.
            Assert.Equal(played, friends.friSave_.ints![FriendData.FRISAVEI_MINUTE_DIFF]);
        }
        // The longer friends have played, the higher is the player's bonus. Friends and those who ask to be one are told apart.
        Assert.Equal((4, "Bo\b", "Cy\b"), (friends.GetPlayBonus(), Assert.Single(friends.friendList_).name_, Assert.Single(friends.applyList_).name_));
        // Who has become a friend is noted as a new one.
        Assert.Equal("78", Assert.Single(friends.newFriendList_).friendId_);
        // A reply that can't be read ends no friendship.
        run_.Reply("friend_get", "79|Al|3|9|0,78|Bo|3|x|0");
        Assert.ThrowsAny<Exception>(friends.RefreshFriendList);
        Assert.Equal("78", Assert.Single(friends.friendList_).friendId_);
    }

    [Fact]
    public void Only_a_friend_whose_data_is_broken_is_refused()
    {
        byte[] helper = GameFriend.UploadSerialize(run_.Realm.People[0]);
        // The row of player 56 is broken: each request for it fails.
        run_.Replies["gamedata"] = body => body.AsSpan().IndexOf<byte>([0, 0, 0, 56]) >= 0 ? throw new InvalidOperationException("broken row")
            : OnlineRun.Pieces(OnlineRun.Row(78, ("t_user.name", "Bo"u8.ToArray()), ("v0", "3"u8.ToArray()), ("d0", helper)));
        var manager = GameFriendManager.GetInstance();
        manager.RefreshFriends([56, 78, -1]);
        // The other friends still come, and only that one friendship ends.
        Assert.Equal(("Bo", 3, false), (manager.GetGameFriend(78)!.name_, manager.GetGameFriend(78)!.rank_, manager.ContainsGameFriend(56)));
        Assert.Equal("friend_refuse?friendid=56", Assert.Single(run_.Asked, asked => asked.StartsWith("friend_refuse"))[.."friend_refuse?friendid=56".Length]);

        // Nobody is to blame for a lost connection.
        run_.Server.Answer = (_, _) => throw new IOException();
        run_.Asked.Clear();
        Assert.ThrowsAny<Exception>(() => manager.RefreshFriends([78]));
        Assert.True(manager.ContainsGameFriend(78));
        Assert.Empty(run_.Asked);
    }

    private static GameNetwork Network => GameNetwork.GetInstance();

    [Fact]
    public void The_players_row_tells_others_of_the_game()
    {
        int[] save = AppData.GetInstance().save.ints!;
        (save[AppData.SAVEI_BEST_TOWN_RANK], save[AppData.SAVEI_BEST_PVP_BATTLE_RANK], save[AppData.SAVEI_PVP_ATK_WIN_COUNT],
            save[AppData.SAVEI_PVP_DEF_LOSE_COUNT]) = (4, 6, 3, 7);
        run_.Server.Requests.Clear();
        Assert.True(Network.UpdateUserGameData(run_.Realm.People[0], [1, 2], [3, 4]));
        // The player's row tells the rank of the best town, the arena rank, and the fights won and lost.
        Assert.Equal(["v0=4", "v4=6", "s1='win,3|lose,7'", "is_alive=1", "reg_friend=1", "d0", "d1", "d2"], ReadRow(34));
        // The player's row tells their glints and the version of the game.
        Assert.True(Network.UpdateUserGameDataOfDia());
        Assert.Equal(["v1=" + system.coin.MyCoin.GetInstance().GetCoin(), "v2=0", "v5=0", $"v6={AppData.APPLI_VERSION}", "is_alive=1"], ReadRow(34));
        // A friend's row counts how often their helper was thanked.
        Assert.True(Network.AddHelperCount(78));
        Assert.Equal(["v3=v3+1", "is_alive=1"], ReadRow(78));
        // The player learns how often their own helper was thanked.
        run_.Replies["gamedata"] = _ => OnlineRun.Pieces(OnlineRun.Row(34, ("v3", "5"u8.ToArray())));
        Assert.Equal(5, Network.GetHelperCount(-1));

        // Whom the player hands in is their helper as soon as friends can see them.
        Entity helper = run_.Realm.People[0];
        run_.Realm.Open(SubForm.CreateResidentProfile(helper, SubForm.RESIDENT_CTRL_FRIEND_DECIDE, residents: run_.Realm.People));
        run_.Realm.Press(Canvas.KEY_USER4);
        Assert.True(run_.Realm.Run.Await(() => AppData.GetInstance().save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] == helper.id));
    }

    /// <summary>The names and plain values of the row that was sent last.</summary>
    private string[] ReadRow(int friendId)
    {
        using var body = new ByteArrayInputStream(run_.Server.Requests.Last(request => request.Url.Contains("gamedata")).Body);
        Assert.Equal((1, -1, friendId, 0), (StreamUtil.ReadInt(body), StreamUtil.ReadInt(body), StreamUtil.ReadInt(body), StreamUtil.ReadInt(body)));
        string[] columns = new string[StreamUtil.ReadInt(body)];
        for (int i = 0; i < columns.Length; i++)
        {
            string name = StreamUtil.ReadString(body)!, value = Encoding.UTF8.GetString(StreamUtil.Read(body, size: true)!);
            columns[i] = name.StartsWith('d') ? name : name + "=" + value;
        }
        return columns;
    }

    [Theory]
    [InlineData("5|1200|340", 5, 3)]
    [InlineData("5|1200", 5, 0)]
    [InlineData("5|1200|340,6|1|340", -1, 0)]
    [InlineData("none", -1, 0)]
    [InlineData("", -1, 0)]
    public void Places_in_the_ranking(string reply, int taken, int known)
    {
        run_.Reply("set_battle_score_ranking", reply);
        run_.Reply("get_battle_score_ranking", reply);
        // When the server's reply makes no sense, the player has no place in the ranking, and the score doesn't count as sent.
        Assert.Equal((taken, known), (Network.SendBattleRanking(1L << 40, 20), Network.RecvBattleScoreRanking(20)?.Length ?? 0));
        run_.Asked.Clear();
        // Without the number of a day no score is sent, and the server isn't asked for that day's ranking.
        Assert.Equal((-1, null), (Network.SendBattleRanking(1, dayNum: -1), Network.RecvBattleScoreRanking(-1)));
        Assert.Empty(run_.Asked);
    }

    [Fact]
    public void Opponents_are_of_the_players_class()
    {
        AppData.GetInstance().save.ints![AppData.SAVEI_PVP_BATTLE_RANK_STAGE] = 11;
        AppData.GetInstance().sysSave.ints![AppData.SYSSAVEI_LAST_PVP_FRIEND_ID] = 90;
        run_.Replies["gamedata"] = body => body.Length == 0
            ? OnlineRun.Pieces(((int[])[34, 56, 78, 79]).Select(id => (byte[])[0, 0, 0, (byte)id, .. new byte[4 + 3 * 4]]))
            : OnlineRun.Pieces(OnlineRun.Row(56, ("v4", "9"u8.ToArray())),
                OnlineRun.Row(78, ("t_user.name", "Bo"u8.ToArray()), ("s1", "win,3|lose,7"u8.ToArray()), ("v4", "9"u8.ToArray()), ("d2", [1, 2, 3])));
        // The player and those without a team are no opponents.
        PvPBattleSystem.PvPUserData opponent = Assert.Single(Network.GetSearchPvPDataList(2)!);
        Assert.Equal((78, "Bo", 9, 3, 7, 3), (opponent.friendId, opponent.name, opponent.battleRank, opponent.win, opponent.lose, opponent.data!.Length));
        string search = run_.Asked.Find(asked => asked.Contains("mode=search"))!;
        // The last opponent doesn't come again at once.
        Assert.Contains("friendid!=90", search);
        // Opponents have an arena rank near the player's own.
        Assert.Contains("value=v4,11&low=7&high=15&count=3", search);
    }

    [Fact]
    public void An_attack_counts_whoever_it_was()
    {
        run_.Replies["arena_log"] = _ => OnlineRun.Pieces(Attack(78, "cn|Bo,3"), Attack(79, "cn|Cy"));
        BattleLog[] logs = Network.ConnectArenaLogList(5000);
        // An attacker who can't be read has no name and the first arena rank.
        Assert.Equal([(78, "Bo", 3), (79, "", 1)], logs.Select(log => (log.vsFriendid_, log.vsBattleInfo_.name_, log.vsBattleInfo_.rank_)));
        // Each attack comes with its time and score, and as a new one.
        Assert.Equal((1_700_000_006_000, 9, BattleLog.LogType.Defence, true), (logs[0].timestamp_, logs[0].vsScore_, logs[0].type_, logs[0].new_));
        // The server is asked only for the attacks since a given time, in seconds.
        Assert.Contains("friendid=34&time=5&", run_.Asked[^1]);
    }

    private static byte[] Attack(int friendId, string info, int key = 6, int result = 1)
    {
        using var stream = new ByteArrayOutputStream();
        foreach (int value in (int[])[friendId, key, result, 8, 9, 1_700_000_000 + key]) StreamUtil.WriteInt(stream, value);
        StreamUtil.WriteString(stream, info);
        return stream.ToByteArray();
    }

    [Fact]
    public void Each_attack_counts_once()
    {
        // Bo's first report seemed lost, so it came again.
        run_.Replies["arena_log"] = _ => OnlineRun.Pieces(Attack(78, "cn|Bo,3\nrs|4,5"), Attack(78, "cn|Bo,3\nrs|4,5", 7), Attack(78, "cn|Bo,3\nrs|4,6", 8),
            Attack(79, "cn|Cy,3\nrs|1,1", 9, result: 0));
        PvPBattleSystem arena = tests.menus.Realm.World.GetSystem<PvPBattleSystem>();
        for (int i = 0; i < 2; i++) arena.UpdateServerMatchLog();
        int[] ints = AppData.GetInstance().save.ints!;
        Assert.Equal((2, 1), (ints[AppData.SAVEI_PVP_DEF_WIN_COUNT], ints[AppData.SAVEI_PVP_DEF_LOSE_COUNT]));
        // The player is told of all attacks at once, and only once.
        Assert.Single(FormManager.GetInstance().EnumerateForms(), form => form is ArenaResultPoint);
    }

    [Fact]
    public void Without_a_server_nobody_is_asked()
    {
        LumetBase.SetOfflineMode(true);
        run_.Asked.Clear();
        Assert.Equal((false, false, 0, null, null),
            (Network.CanConnect(), Network.UpdateUserGameData(null), Network.GetHelperCount(-1), Network.GetSearchPvPDataList(3), Network.FetchUsersPvPData()));
        Assert.Empty(Network.TrialFriendList(3));
        Assert.Empty(Network.ConnectArenaLogList(0));
        Assert.Empty(run_.Asked);
    }
}
