using System.Text;
using game.friend;
using global::main;
using java.io;
using lumet.common.cfg;
using lumet.tarn.system;
using lumet.tarn.util;
using system;
using system.friend;
using system.friend.ui;
using tests.menus;

namespace tests.online;

/// <summary>The game's client against a server on this machine.</summary>
public sealed class ServerTests : IDisposable
{
    private readonly Realm realm_ = new(1);
    private readonly StandInServer server_ = new();
    private readonly (string, bool) before_ = (Deployment.QueryKey, Config.POST_MARK);
    private readonly List<string> asked_ = [];
    private string friends_ = "";
    private byte[] helper_ = [];

    public ServerTests()
    {
        (Config.INTERNET, Config.HTTPS, Config.POST_MARK, Deployment.QueryKey) = (true, false, false, "1234AB");
        LumetBase.OfflineMode = false;
        MyFriend.Reset();
        LumetService.Forget();
        server_.Answer = Answer;
        LumetService.GetInstance().Init(AppData.APPLI_VERSION, server_.Address, server_.Address, null, LumetBase.NETLEVEL_HIGH);
        MyFriend.GetInstance().SetFriendName("Ann");
        LumetService.GetInstance().Start();
    }

    public void Dispose()
    {
        server_.Dispose();
        (Deployment.QueryKey, Config.POST_MARK) = before_;
        LumetBase.SetOfflineMode(true);
        realm_.Dispose();
    }

    private byte[] Answer(string url, byte[] body)
    {
        if (!StandInServer.IsWhole(url, body, [0x12, 0x34, 0xAB])) return "NG\n1\nbroken"u8.ToArray();
        string plain = LumetBase.DecodeUrl(url), script = plain[(plain.LastIndexOf('/', plain.IndexOf('?')) + 1)..plain.IndexOf(".php", StringComparison.Ordinal)];
        lock (asked_) asked_.Add(script + plain[plain.IndexOf('?')..]);
        return script switch
        {
            "login" => Encoding.UTF8.GetBytes($"OK\n{AppData.APPLI_VERSION}\n{DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()}\n12\n34\n5"),
            "friend_get" => Encoding.UTF8.GetBytes("OK\n" + friends_),
            "gamedata" => GiveRows(body),
            _ => "OK\n"u8.ToArray(),
        };
    }

    /// <summary>The row of player 56 is broken: each request for it fails.</summary>
    private byte[] GiveRows(byte[] body)
    {
        if (body.AsSpan().IndexOf<byte>([0, 0, 0, 56]) >= 0) return "NG\n1\nbroken row"u8.ToArray();
        using var row = new ByteArrayOutputStream();
        foreach (int value in (int[])[-1, 78, 0, 3]) StreamUtil.WriteInt(row, value);
        foreach ((string name, byte[] value) in (ReadOnlySpan<(string, byte[])>)[("t_user.name", "Bo"u8.ToArray()), ("v0", "3"u8.ToArray()), ("d0", LumetBase.ToDBValue("t_gamedata", "d0", helper_)!)])
        {
            StreamUtil.WriteString(row, name);
            StreamUtil.Write(row, value, true);
        }
        using var reply = new ByteArrayOutputStream();
        StreamUtil.Write(reply, "OK\n"u8.ToArray());
        StreamUtil.Write(reply, row.ToByteArray(), true);
        return reply.ToByteArray();
    }

    [Fact]
    public void Friends_and_what_they_played()
    {
        MyFriend friends = MyFriend.GetInstance();
        Assert.Contains(asked_, asked => asked.StartsWith("regist_friend?name=Ann"));
        foreach ((int minutes, int played) in (ReadOnlySpan<(int, int)>)[(90, 90), (130, 130), (100, 130), (140, 170)])
        {
            friends_ = $"78|%42%6F|3|{minutes}|0, 9|Cy|1|5|0, 10|Di|2|5|0";
            friends.RefreshFriendList();
            Assert.Equal(played, friends.friSave_.ints![FriendData.FRISAVEI_MINUTE_DIFF]);
        }
        Assert.Equal((4, "Bo\b", "Cy\b"), (friends.GetPlayBonus(), Assert.Single(friends.friendList_).name_, Assert.Single(friends.applyList_).name_));
        Assert.Equal("78", Assert.Single(friends.newFriendList_).friendId_);
        // A reply that can't be read leaves nobody half known.
        friends_ = "78|Bo|3|x|0";
        Assert.ThrowsAny<Exception>(friends.RefreshFriendList);
        Assert.Empty(friends.friendList_);
    }

    [Fact]
    public void Only_a_friend_whose_data_is_broken_is_refused()
    {
        helper_ = GameFriend.UploadSerialize(realm_.People[0]);
        GameFriendManager manager = GameFriendManager.GetInstance();
        manager.RefreshFriends([56, 78, -1]);
        Assert.Equal(("Bo", 3, false), (manager.GetGameFriend(78)!.name_, manager.GetGameFriend(78)!.rank_, manager.ContainsGameFriend(56)));
        Assert.Equal("friend_refuse?friendid=56", Assert.Single(asked_, asked => asked.StartsWith("friend_refuse"))[.."friend_refuse?friendid=56".Length]);

        // Nobody is to blame for a lost connection.
        server_.Answer = (_, _) => throw new IOException();
        asked_.Clear();
        Assert.ThrowsAny<Exception>(() => manager.RefreshFriends([78]));
        Assert.True(manager.ContainsGameFriend(78));
        Assert.Empty(asked_);
    }
}
