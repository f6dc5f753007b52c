/*
 * Puts friends through the ways they are stored and used: a helper's character as bytes, the
 * friends and rest times in GameFriendManager, the friend history in MyFriend, the player's name
 * in the record of LumetService and the team text of a battle log. The managers are singletons, so
 * a test that shows a reload writes the bytes, drops the instance with Reset or Forget and feeds
 * them to the new one. Records built by hand must keep the order in which the game reads them.
 */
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
        // The backspace that ends the name has to survive Serialize and Deserialize, since the
        // last comparison expects it back unchanged.
        var friend = new GameFriend { friendId_ = 34, name_ = "Ann\b" };
        // The bytes bring the character alone: number and name stay those set above, so the copy
        // belongs to player 34.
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

    [Fact]
    public void A_friends_character_stays_where_there_is_a_bed_for_friends()
    {
        using Realm realm = new Realm(1).Calm();
        var friend = new GameFriend { friendId_ = 34, name_ = "Ann" };
        friend.DownloadDeserialize(GameFriend.UploadSerialize(realm.People[0]));
        // The record that Read takes is the number of friends, then the friend, then two more
        // ints, both 0 here.
        var known = new ByteArrayOutputStream();
        StreamUtil.WriteInt(known, 1);
        friend.Serialize(known);
        for (int i = 0; i < 2; i++) StreamUtil.WriteInt(known, 0);
        GameFriendManager.GetInstance().Read(known.ToByteArray());
        Entity house = world.LandTests.BuildHouse(realm, realm.People[0], "Inn");
        MapChipData kind = Data.mapChipData.First(row => row?.name == "Friend's Bed");
        // Tries cells from one step inside the corner of the house and takes the first that
        // CheckPlace accepts; First throws if there is none.
        Vector2D<int> place = CellUtil.GetRange(house.land.xi + 1, house.land.yi + 1, house.land.width - 3, house.land.height - 2, Direction.DOWN)
            .First(cell => ChipPlaceSystem.CheckPlace(Realm.World, cell.x, cell.y, 0, kind));
        Assert.True(ChipPlaceSystem.PlaceChip(Realm.World, place.x, place.y, 0, kind, [place], skipConstruction: true));
        Entity bed = MapSystem.GetMapChip(Realm.World, place, building: true)!;
        // Over a free bed for friends hangs a sign that calls them.
        Assert.True(towns.TownTests.HasSign(realm, bed, resource.ButtonIds.FriendCall, frames: 100));
        FacilitySystem facilities = Realm.World.GetSystem<FacilitySystem>();
        facilities.InviteFriend(bed);
        // Who has no friends yet is told to look for some.
        Assert.Contains(Language.LT("フレンドを招待することが出来ます<br>フレンドを探そう").Split("<br>")[0], Realm.Top!.text_);
        Realm.State.PopAllSubForms();
        // The number is text here and an int in GameFriend; both say 34, which ties this friend to
        // the character read above.
        FriendData.GetInstance().friendList_ = [new() { friendId_ = "34" }];
        facilities.InviteFriend(bed);
        realm.Run.Step(GameRun.Look);
        realm.Agree();
        // Whoever invites a friend sees their character come to live in the town, and sleep in that bed.
        Entity guest = Assert.Single(Realm.World.GetSubSet(ComponentType.OwnerPlayer).entities.ToArray());
        Assert.Equal(("Ann", true, realm.Town), (guest.human.name, bed.facility.IsAssigned(guest), guest.resident.town));
    }

    /// <summary>
    /// The rest is in milliseconds: 2 hours for a friend with fewer minutes than the player, 36
    /// hours for one 5000 minutes ahead, and for 2160 minutes ahead (2 + 36) / 2 = 19 hours,
    /// halfway between the two.
    /// </summary>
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
        // The history starts with the number of entries; each entry is the friend's number as
        // text, an int and the state.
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
        // 35 is in the history but has only applied, and 36 isn't in it at all.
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
        // Both instances go, or the name would still be in memory and the record would prove
        // nothing.
        LumetService.Forget();
        MyFriend.Reset();
        LumetService.GetInstance().Init(AppData.APPLI_VERSION, "", "", record, LumetBase.NETLEVEL_HIGH);
        Assert.Equal("Ann", FriendData.GetInstance().GetFriendName());
        Assert.True(LumetService.GetInstance().Check(LumetService.FLAG_MIGRATION_SYSTEM_SAVE_DATA));
    }

    [Fact]
    public void A_log_tells_its_team()
    {
        // The separators inside the name are dropped, so "A,n|n" comes back as "Ann" and can't
        // shift the fields after it. Without a leader the weapon is 0 and the shield 1.
        var log = new BattleLog { vsInfo_ = BattleLog.MakeInfo(leader: null, entities: null, "A,n|n", 3, 5, 2) };
        log.UnpackInfo();
        Assert.Equal(("Ann", 3, 0, 1, 5, 2),
            (log.vsBattleInfo_.name_, log.vsBattleInfo_.rank_, log.vsBattleInfo_.weapon_, log.vsBattleInfo_.shild_, log.vsBattleInfo_.win_,
                log.vsBattleInfo_.lose_));
        Assert.Equal((1, 1), (new BattleLog.BattleLogInfo("").rank_, new BattleLog.BattleLogInfo("").shild_));
    }
}
