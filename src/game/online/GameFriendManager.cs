using lumet.tarn.system;
using system.friend;
using system.friend.ui;

namespace game.friend;

/// <summary>What is known of the games of the player's friends: helpers, campaigns, and when each helper last went along.</summary>
public sealed class GameFriendManager
{
    private const string HelperColumns = "t_user.name,v0,d0", CampaignColumns = "t_user.name,v0,d1";
    private const long RestMin = 7_200_000, RestMax = 129_600_000, LeadMax = 259_200_000;
    private const int MinuteMs = 60000;

    private static GameFriendManager? instance_;

    // Needed as threads in the background fetch the data, while the game looks it up and saves it.
    private readonly object lock_ = new();
    private readonly Dictionary<int, GameFriend> gameFriends_ = [];
    private readonly Dictionary<int, CampaignFriend> campaignFriends_ = [];
    private readonly Dictionary<int, long> friendLastConquestTimes_ = [];

    private GameFriendManager()
    {
    }

    public static GameFriendManager GetInstance() => instance_ ??= new GameFriendManager();

    /// <summary>Forgets all, for tests.</summary>
    internal static void Reset() => instance_ = null;

    public byte[] Write()
    {
        using var stream = new ByteArrayOutputStream();
        lock (lock_)
        {
            StreamUtil.WriteInt(stream, gameFriends_.Count);
            foreach (GameFriend friend in gameFriends_.Values) friend.Serialize(stream);
            StreamUtil.WriteInt(stream, campaignFriends_.Count);
            foreach (CampaignFriend friend in campaignFriends_.Values) friend.Serialize(stream);
            StreamUtil.WriteInt(stream, friendLastConquestTimes_.Count);
            foreach ((int friendId, long time) in friendLastConquestTimes_)
            {
                StreamUtil.WriteInt(stream, friendId);
                StreamUtil.WriteLong(stream, time);
            }
        }
        return stream.ToByteArray();
    }

    /// <summary>A block that can't be read leaves no helpers: the next refresh brings them back.</summary>
    public void Read(byte[]? data)
    {
        lock (lock_)
        {
            gameFriends_.Clear();
            if (data is not { Length: > 0 }) return;
            try
            {
                using var stream = new ByteArrayInputStream(data);
                for (int count = StreamUtil.ReadInt(stream); count > 0; count--)
                {
                    var friend = new GameFriend();
                    friend.Deserialize(stream);
                    gameFriends_[friend.friendId_] = friend;
                }
                for (int count = StreamUtil.ReadInt(stream); count > 0; count--)
                {
                    var friend = new CampaignFriend();
                    friend.Deserialize(stream);
                    campaignFriends_[friend.friendId_] = friend;
                }
                for (int count = StreamUtil.ReadInt(stream); count > 0; count--)
                    friendLastConquestTimes_[StreamUtil.ReadInt(stream)] = StreamUtil.ReadLong(stream);
            }
            catch (Exception e)
            {
                Log.Info("The friends' games can't be read.", e);
                gameFriends_.Clear();
                campaignFriends_.Clear();
            }
        }
    }

    public GameFriend? GetGameFriend(int friendId)
    {
        lock (lock_) return gameFriends_.GetValueOrDefault(friendId);
    }

    public bool ContainsGameFriend(int friendId) => GetGameFriend(friendId) != null;

    public CampaignFriend? GetCampaignFriend(int friendId)
    {
        lock (lock_) return campaignFriends_.GetValueOrDefault(friendId);
    }

    // Fetching the data of friends from the server

    /// <param name="all">Whether to fetch those helpers again that are known already.</param>
    public void CgiRefreshFriend(bool all)
    {
        List<int> ids = [.. from friend in MyFriend.GetInstance().friendList_ where friend.friendId_ != ""
            && (all || !ContainsGameFriend(friend.friendIdInt_)) select friend.friendIdInt_];
        if (ids.Count > 0) RefreshFriends(ids);
    }

    public void RefreshFriends(List<int> friendIds) => RefreshGameData(friendIds, HelperColumns, record =>
    {
        if (ReadHelper(record) is not { } friend) return;
        lock (lock_) gameFriends_[friend.friendId_] = friend;
    }, refuseWhenFailed: true);

    /// <summary>Fetches helpers without keeping them.</summary>
    public List<GameFriend> CgiGeFriendDataList(List<int> friendIds)
    {
        List<GameFriend> friends = [];
        RefreshGameData(friendIds, HelperColumns, record =>
        {
            if (ReadHelper(record) is { } friend) friends.Add(friend);
        }, refuseWhenFailed: false);
        return friends;
    }

    private static GameFriend? ReadHelper(GameDataRecord record)
    {
        try
        {
            var friend = new GameFriend { friendId_ = record.GetFriendId(), name_ = record.GetString("t_user.name") ?? "", rank_ = record.GetInteger("v0") };
            friend.DownloadDeserialize(record.GetData("d0"));
            friend.timestamp_ = AppData.GetTimeMillis();
            return friend;
        }
        catch (Exception e)
        {
            Log.Info($"The helper of {record.GetFriendId()} can't be read.", e);
            return null;
        }
    }

    public void CgiGetCampaignData(List<int> friendIds) => RefreshGameData(friendIds, CampaignColumns, record =>
    {
        try
        {
            var friend = new CampaignFriend { friendId_ = record.GetFriendId() };
            friend.DownloadDeserialize(record.GetData("d1") ?? []);
            if (friend.campaignId_ == -1) return;
            lock (lock_) campaignFriends_[friend.friendId_] = friend;
        }
        catch (Exception e)
        {
            Log.Info($"The campaign of {record.GetFriendId()} can't be read.", e);
        }
    }, refuseWhenFailed: true);

    /// <summary>
    /// Asks the server for data of these players; <paramref name="list"/> names the columns. With refuseWhenFailed the player loses those friends whose data
    /// the server can't give.
    /// </summary>
    public static void RefreshGameData(List<int> friendIds, string list, Action<GameDataRecord> update, bool refuseWhenFailed)
    {
        GameDataRecord[] asked = [.. friendIds.Where(id => id != -1).Select(id => new GameDataRecord(id, 0, list, insert: false))];
        List<GameDataRecord> found = [];
        var client = LumetBase.GetInstance();
        try
        {
            found.AddRange(client.ConnectGameData(asked));
        }
        catch (LumetException e)
        {
            Log.Unanswered("The friends' games can't be fetched at once.", e);
            List<int> broken = [];
            foreach (GameDataRecord record in asked)
                try
                {
                    found.Add(client.ConnectGameData(record));
                }
                catch (LumetException) when (lumet.tarn.io.Http.GetErrorCode() != ErrorCode.ERROR_MAINTENANCE)
                {
                    broken.Add(record.GetFriendId());
                }
            if (refuseWhenFailed) Refuse([.. broken.Distinct()]);
        }
        GameDataRecord[] answered = [.. found.Where(record => record.Exist())];
        if (answered.Length == 0) return;
        // Helpers become characters of the world, so this must run on the engine's thread.
        Action take = () => Array.ForEach(answered, update);
        if (IApplication.GetCurrentApp() is { } app) app.RunOnUiThread(take, wait: true);
        else take();
    }

    private static void Refuse(int[] friendIds)
    {
        if (friendIds.Length == 0) return;
        var friends = MyFriend.GetInstance();
        foreach (int id in friendIds)
            try
            {
                friends.CgiRefuseFriend(id.ToString());
            }
            catch (Exception e)
            {
                Log.Unanswered("A friend can't be refused.", e);
            }
        friends.RefreshFriendList();
        if (Config.DEBUG) Log.Info($"Refused friends: {string.Join(' ', friendIds)}");
    }

    /// <summary>Forgets the campaigns and conquests of friends who have sent no character to help the player.</summary>
    public void RemoveNotFriend()
    {
        foreach (FriendData.Friend friend in MyFriend.GetInstance().friendList_)
            lock (lock_)
                if (!gameFriends_.ContainsKey(friend.friendIdInt_))
                {
                    campaignFriends_.Remove(friend.friendIdInt_);
                    friendLastConquestTimes_.Remove(friend.friendIdInt_);
                }
    }

    // Friends' helpers rest after a conquest. If a friend has played for longer than the player, that friend's helper rests longer.

    public void SetFriendLastConquestTime(int friendId, long timeMillis)
    {
        lock (lock_) friendLastConquestTimes_[friendId] = timeMillis;
    }

    public bool IsFriendCoolingdownConquest(int friendId) => GetRemainingConquestCooldownTimeMillis(friendId) > 0;

    public long GetRemainingConquestCooldownTimeMillis(int friendId) => GetEstimatedConquestCooldownFinishTimeMillis(friendId) - AppData.GetTimeMillis();

    /// <summary>When the friend's helper has rested after its last conquest. −1 for one who never went along.</summary>
    public long GetEstimatedConquestCooldownFinishTimeMillis(int friendId)
    {
        long last;
        lock (lock_)
        {
            if (!friendLastConquestTimes_.TryGetValue(friendId, out last)) return -1;
            // The clock has gone back.
            if (last > AppData.GetTimeMillis()) friendLastConquestTimes_[friendId] = last = AppData.GetTimeMillis();
        }
        var friends = MyFriend.GetInstance();
        long lead = friends.GetFriendData(friendId) is { } friend ? (long)friends.GetMinutesAhead(friend) * MinuteMs : LeadMax;
        return last + Graph.Easing(RestMin, RestMax, LeadMax, Math.Clamp(lead, 0, LeadMax));
    }


    // Offered, but not used by this game.

    public bool ContainsCampaignFriend(int friendId) => GetCampaignFriend(friendId) != null;
}
