using game.friend;
using game.multiplay;
using lumet.tarn.system;
using system;
using system.friend;
using system.friend.ui;

namespace tests.online;

public class FriendTests
{
    [Fact]
    public void A_helper_travels_and_comes_back()
    {
        using var realm = new Realm(1);
        Entity helper = realm.People[0];
        var friend = new GameFriend { friendId_ = 34, name_ = "Ann\b" };
        friend.DownloadDeserialize(GameFriend.UploadSerialize(helper));
        Entity copy = friend.GetFriendCharaEntity();
        Assert.Equal((helper.human.jobId, helper.equip.weapon.id, 34), (copy.human.jobId, copy.equip.weapon.id, copy.ownerPlayer.GetFrindIdInt()));
        Assert.Same(copy, friend.GetFriendCharaEntity());

        var stream = new ByteArrayOutputStream();
        friend.Serialize(stream);
        var read = new GameFriend();
        read.Deserialize(new ByteArrayInputStream(stream.ToByteArray()));
        Assert.Equal((34, friend.weaponId_, friend.shieldId_, friend.headId_, "Ann\b"),
            (read.friendId_, read.weaponId_, read.shieldId_, read.headId_, read.name_));
    }

    [Theory]
    [InlineData(100, 400, 7_200_000)]
    [InlineData(5000, 0, 129_600_000)]
    [InlineData(2160, 0, 68_400_000)]
    public void Helpers_of_strong_friends_rest_longer(int theirs, int mine, long rest)
    {
        using var game = new GameRun();
        var friends = MyFriend.GetInstance();
        friends.friSave_.ints![FriendData.FRISAVEI_MINUTE_MY] = mine;
        friends.friendList_ = [new() { friendId_ = "34", minute_ = theirs }];
        var manager = GameFriendManager.GetInstance();
        Assert.False(manager.IsFriendCoolingdownConquest(34));
        manager.SetFriendLastConquestTime(34, 1000);
        Assert.InRange(manager.GetEstimatedConquestCooldownFinishTimeMillis(34) - 1000, rest - 10, rest + 10);
        byte[] kept = manager.Write();
        GameFriendManager.Reset();
        GameFriendManager.GetInstance().Read(kept);
        // The next game still knows how long a helper rests.
        Assert.InRange(GameFriendManager.GetInstance().GetEstimatedConquestCooldownFinishTimeMillis(34) - 1000, rest - 10, rest + 10);
    }

    /// <summary>Or their characters would leave each time a game is loaded.</summary>
    [Fact]
    public void Friends_of_the_last_time_count_until_the_server_answers()
    {
        using var game = new GameRun();
        var history = new ByteArrayOutputStream();
        StreamUtil.WriteInt(history, 2);
        foreach ((string id, int state) in new[] { ("34", FriendData.Friend.STATE_FRIEND), ("35", FriendData.Friend.STATE_APPLY) })
        {
            StreamUtil.WriteString(history, id);
            StreamUtil.WriteInt(history, 50);
            StreamUtil.WriteInt(history, state);
        }
        var friends = MyFriend.GetInstance();
        friends.friSave_.bins![FriendData.FRISAVEB_FRIEND_HISTORY] = history.ToByteArray();
        friends.UnpackFriendBinalyData();
        Assert.True(friends.IsFriend(34));
        Assert.False(friends.IsFriend(35) || friends.IsFriend(36));
    }

    [Fact]
    public void The_record_keeps_the_players_name()
    {
        using var game = new GameRun();
        game.Step(5);
        Assert.True(LumetBase.OfflineMode);
        MyFriend.GetInstance().SetFriendName("Ann");
        byte[] record = LumetService.GetInstance().Write();
        LumetService.Forget();
        MyFriend.Reset();
        LumetService.GetInstance().Init(AppData.APPLI_VERSION, "", "", record, LumetBase.NETLEVEL_HIGH);
        Assert.Equal("Ann", FriendData.GetInstance().GetFriendName());
        Assert.True(LumetService.GetInstance().Check(LumetService.FLAG_MIGRATION_SYSTEM_SAVE_DATA));
    }

    [Fact]
    public void A_log_tells_its_team()
    {
        var log = new BattleLog { vsInfo_ = BattleLog.MakeInfo(leader: null, entities: null, "A,n|n", 3, 5, 2) };
        log.UnpackInfo();
        Assert.Equal(("Ann", 3, 0, 1, 5, 2),
            (log.vsBattleInfo_.name_, log.vsBattleInfo_.rank_, log.vsBattleInfo_.weapon_, log.vsBattleInfo_.shild_, log.vsBattleInfo_.win_,
                log.vsBattleInfo_.lose_));
        Assert.Equal((1, 1), (new BattleLog.BattleLogInfo("").rank_, new BattleLog.BattleLogInfo("").shild_));
    }
}
