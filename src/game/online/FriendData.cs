using System.Text;
using java.net;
using lumet.tarn.system;
using system.form;

namespace system.friend.ui;

/// <summary>The player among others: name, friends, requests, and what friends' playing brings. Without a server there are none.</summary>
public abstract partial class FriendData
{
    public const int FRISAVEI_FLAG = 0, FRISAVEI_MINUTE_MY = 1, FRISAVEI_MINUTE_PREVIOUS = 2, FRISAVEI_MINUTE_DIFF = 3, FRISAVEI_MINUTE_TOTAL = 4,
        FRISAVEI_SAVE_VERSION = 5, FRISAVEI_END = 6;
    public const int FRISAVEP_END = 0, FRISAVEL_END = 0, FRISAVES_FRIEND_NAME = 0, FRISAVES_END = 1, FRISAVEB_FRIEND_HISTORY = 0, FRISAVEB_NEW_FRIEND = 1,
        FRISAVEB_END = 2;
    public const int FRISAVE_FLAG_ABOUT_FRIEND = 1;

    private const int MinuteMs = 60000, Gone = -1;
    /// <summary>Ends texts that players have written: they aren't translated.</summary>
    private const char UserText = '\b';

    public sealed class Friend
    {
        public const int STATE_APPLY = 1, STATE_APPLY_WAIT = 2, STATE_FRIEND = 3;

        public string friendId_ = "";
        public string name_ = "" + UserText;
        public int state_ = STATE_APPLY, minute_, updated_;

        public int friendIdInt_ => int.Parse(friendId_);
    }

    /// <summary>How long a friend had played when last seen.</summary>
    public sealed class FriendPlayTimeData
    {
        public string friendId_ = "";
        public int minute_, state_;
    }

    protected static FriendData? instance_;

    public int FRIEND_MAX = 5, PLAY_BONUS_INTERVAL_MINUTE = 40, PLAY_BONUS_MAX = 20, PLAY_NEW_FRIEND_BONUS = 7;
    public string INTRODUCTION_APPLY_SUBJECT = "", INTRODUCTION_APPLY_TEXT = "", INTRODUCTION_SUBJECT = "", INTRODUCTION_TEXT = "";

    public Property friSave_ = CreateSave();

    // Worker threads replace a list by a new one and never change it, so that the game can go through it meanwhile.
    public volatile List<Friend> friendList_ = [], applyList_ = [], newFriendList_ = [];
    private List<FriendPlayTimeData> friendHistory_ = [];
    private volatile Friend? randomFriend_;
    private bool friendDataUpdated_, isFetched_;
    public bool alreadyCheckPlayTimeBonus_, alreadyCheckNewFriendBonus_;
    public int previousUpdateMinute_ = -1;

    public static FriendData GetInstance() => instance_ ?? MyFriend.GetInstance();

    private static Property CreateSave() => new([], new int[FRISAVEI_END], [], [""], [[], []]);

    // What LumetService saves and loads together with its own data

    public void Load(byte[]? data)
    {
        friSave_ = CreateSave();
        if (data is { Length: > 0 }) friSave_.Load(data);
        UnpackFriendBinalyData();
        friSave_.ints![FRISAVEI_MINUTE_PREVIOUS] = friSave_.ints[FRISAVEI_MINUTE_TOTAL];
    }

    public byte[] Write()
    {
        PackFriendBinalyData();
        return friSave_.ToByteArray();
    }

    public byte[] WriteGame() => [];
    public void LoadGame(byte[]? data) => InitializeData();
    public void NewGame(int take) => InitializeData();

    /// <summary>Each game that's begun or loaded may offer the bonuses once.</summary>
    public void InitializeData() => alreadyCheckPlayTimeBonus_ = alreadyCheckNewFriendBonus_ = false;

    public void PackFriendBinalyData()
    {
        using var history = new ByteArrayOutputStream();
        StreamUtil.WriteInt(history, friendHistory_.Count);
        foreach (FriendPlayTimeData line in friendHistory_)
        {
            StreamUtil.WriteString(history, line.friendId_);
            StreamUtil.WriteInt(history, line.minute_);
            StreamUtil.WriteInt(history, line.state_);
        }
        friSave_.bins![FRISAVEB_FRIEND_HISTORY] = history.ToByteArray();
        using var added = new ByteArrayOutputStream();
        StreamUtil.WriteInt(added, newFriendList_.Count);
        foreach (Friend friend in newFriendList_)
        {
            StreamUtil.WriteString(added, friend.friendId_);
            StreamUtil.WriteInt(added, friend.state_);
            StreamUtil.WriteInt(added, friend.minute_);
            StreamUtil.WriteInt(added, friend.updated_);
            StreamUtil.WriteString(added, friend.name_);
        }
        friSave_.bins[FRISAVEB_NEW_FRIEND] = added.ToByteArray();
    }

    public void UnpackFriendBinalyData()
    {
        if (friSave_.bins![FRISAVEB_FRIEND_HISTORY] is not { Length: > 0 } history) return;
        using var lines = new ByteArrayInputStream(history);
        friendHistory_ = [];
        for (int count = StreamUtil.ReadInt(lines); count > 0; count--)
            friendHistory_.Add(new()
            {
                friendId_ = StreamUtil.ReadString(lines) ?? "",
                minute_ = StreamUtil.ReadInt(lines),
                state_ = StreamUtil.ReadInt(lines)
            });
        List<Friend> added = [];
        if (friSave_.bins[FRISAVEB_NEW_FRIEND] is { Length: > 0 } block)
        {
            using var friends = new ByteArrayInputStream(block);
            for (int count = StreamUtil.ReadInt(friends); count > 0; count--)
                added.Add(new()
                {
                    friendId_ = StreamUtil.ReadString(friends) ?? "",
                    state_ = StreamUtil.ReadInt(friends),
                    minute_ = StreamUtil.ReadInt(friends),
                    updated_ = StreamUtil.ReadInt(friends),
                    name_ = StreamUtil.ReadString(friends) ?? "",
                });
        }
        newFriendList_ = added;
    }

    // The player

    /// <summary>The player's own friend id; empty without a server.</summary>
    public static string GetFriendID() => LumetBase.GetInstance().GetFriendId();

    public string GetFriendName() => friSave_.strs![FRISAVES_FRIEND_NAME] ?? "";
    public void SetFriendName(string name) => friSave_.strs![FRISAVES_FRIEND_NAME] = name;
    public bool CheckRegistFriend() => GetFriendName() != "";

    public void UpdatePlayTime() => friSave_.ints![FRISAVEI_MINUTE_MY] = (int)(AppData.GetInstance().GetPlayTimeMillis() / MinuteMs);

    /// <summary>How many minutes longer than the player a friend has played.</summary>
    public int GetMinutesAhead(Friend friend) => friend.minute_ - friSave_.ints![FRISAVEI_MINUTE_MY];

    /// <summary>Whether others can be shown this name.</summary>
    /// <param name="max">−1 for any length.</param>
    public static bool IsEffectiveRegistName(string? name, int max = -1) =>
        !string.IsNullOrWhiteSpace(name) && (max == -1 || name.Length <= max) && name.IndexOfAny([',', '%', '"', '|', '\n', '\r']) < 0;

    /// <summary>Opens the player's mail program with the text.</summary>
    public static void ActionSendMail(string subject, string text) => AppPlugin.LaunchMailer(subject, text.Replace("<br>", "\n"));

    // Requests

    private static byte[]? Ask(string script, params (string Key, string? Value)[] parameters) =>
        LumetBase.Connect("friend/" + script + string.Concat(parameters.Select(parameter => LumetBase.MakeQuery(parameter.Key, parameter.Value))));

    private void RequireName()
    {
        if (!CheckRegistFriend()) throw new InvalidOperationException("The player has no name yet.");
    }

    /// <summary>Players without a valid friend id are left out: nobody could ask for them.</summary>
    internal static Friend[] ReadFriends(byte[]? reply) => reply is { Length: > 0 }
        ? [.. StringUtil.Split(Encoding.UTF8.GetString(reply).TrimStart('\uFEFF'), ",").Select(ReadFriend)
        .Where(friend => int.TryParse(friend.friendId_, out _))]
        : [];

    private static Friend ReadFriend(string record)
    {
        string[] fields = StringUtil.Split(record, "|");
        var friend = new Friend();
        if (fields.Length > 0) friend.friendId_ = fields[0];
        if (fields.Length > 1) friend.name_ = URLDecoder.Decode(fields[1]).TrimEnd(UserText) + UserText;
        if (fields.Length > 2) friend.state_ = int.Parse(fields[2]);
        if (fields.Length > 3) friend.minute_ = int.Parse(fields[3]);
        if (fields.Length > 4) friend.updated_ = int.Parse(fields[4]);
        return friend;
    }

    /// <param name="minute">The minutes that the player has played; −1 isn't sent.</param>
    public void CgiRegistFriend(string name, long minute) => Ask("regist_friend.php", ("name", name), ("m", minute == -1 ? null : minute.ToString()));

    /// <summary>Fetches the friends. If that fails, the last list stays: without it all friends' characters would leave the realm.</summary>
    public virtual List<Friend> CgiGetFriendList()
    {
        Friend[] all = ReadFriends(Ask("friend_get.php"));
        (friendList_, applyList_) =
            ([.. all.Where(friend => friend.state_ == Friend.STATE_FRIEND)], [.. all.Where(friend => friend.state_ == Friend.STATE_APPLY)]);
        isFetched_ = true;
        return friendList_;
    }

    /// <summary>Until the server has sent the friends, those of the last session count.</summary>
    protected bool WasFriend(int friendId) =>
        !isFetched_ && friendHistory_.Exists(line => line.state_ == Friend.STATE_FRIEND && line.friendId_ == friendId.ToString());

    public Friend? CgiSearchFriend(string friendId)
    {
        RequireName();
        return ReadFriends(Ask("friend_search.php", ("friendid", friendId.Trim()))).FirstOrDefault();
    }

    public void CgiApplyFriend(string friendId)
    {
        RequireName();
        Ask("friend_apply.php", ("friendid", friendId), ("max", FRIEND_MAX.ToString()));
    }

    public void CgiApproveFriend(string friendId)
    {
        RequireName();
        Ask("friend_approve.php", ("friendid", friendId), ("max", FRIEND_MAX.ToString()));
    }

    public void CgiRefuseFriend(string friendId)
    {
        RequireName();
        Ask("friend_refuse.php", ("friendid", friendId));
    }

    public Friend? CgiRandomFriend() => CheckRegistFriend() ? ReadFriends(Ask("friend_random.php")).FirstOrDefault() : null;

    /// <summary>Fetches somebody whom the player may ask to be a friend.</summary>
    public bool UpdateRandomFriend()
    {
        try
        {
            randomFriend_ = CgiRandomFriend();
        }
        catch (Exception e)
        {
            Log.Info("Nobody is offered.", e);
            randomFriend_ = null;
        }
        return randomFriend_ != null;
    }

    public bool ExistRandomFriend() => randomFriend_ != null;
    public Friend? GetRandomFriend() => randomFriend_;

    /// <summary>
    /// The form that opens when a player looks for friends: it asks for the player's name first, then offers a request to the given friend, or the list.
    /// </summary>
    public FriendForm GetCurrentForm(Friend? friend = null) =>
        new(!CheckRegistFriend() ? FriendForm.TYPE_INPUT_NAME : friend != null ? FriendForm.TYPE_APPLY : FriendForm.TYPE_FRIEND_LIST) { friend_ = friend };

    /// <summary>Fetches the friends and the requests, and counts what friends have played since the last time.</summary>
    public void RefreshFriendList()
    {
        if (!CheckRegistFriend()) return;
        friendDataUpdated_ = false;
        try
        {
            CgiGetFriendList();
            int played = 0;
            bool isNew = false;
            foreach (Friend friend in friendList_.Concat(applyList_))
            {
                bool isFriend = friend.state_ == Friend.STATE_FRIEND;
                FriendPlayTimeData? known = friendHistory_.Find(line => line.friendId_ == friend.friendId_);
                if (known != null)
                {
                    if (isFriend)
                    {
                        played += Math.Max(friend.minute_ - known.minute_, 0);
                        known.minute_ = friend.minute_;
                    }
                    known.state_ = friend.state_;
                    continue;
                }
                isNew = true;
                if (!isFriend) continue;
                friendHistory_.Add(new() { friendId_ = friend.friendId_, minute_ = friend.minute_, state_ = friend.state_ });
                newFriendList_ = [.. newFriendList_, friend];
                played += friend.minute_;
            }
            friSave_.ints![FRISAVEI_MINUTE_DIFF] += played;
            friSave_.ints[FRISAVEI_MINUTE_TOTAL] += played;
            foreach (FriendPlayTimeData line in friendHistory_)
                if (line.state_ == Friend.STATE_FRIEND && !friendList_.Exists(friend => friend.friendId_ == line.friendId_))
                    line.state_ = Gone;
            friendDataUpdated_ = isNew;
            LumetBase.GetInstance().Save();
        }
        catch (Exception e)
        {
            Log.Info("The friends can't be fetched.", e);
            friendDataUpdated_ = false;
            throw;
        }
    }

    // Offered, but not used by this game.

    public void Init() { }
    public bool IsFriendDataUpdated() => friendDataUpdated_;

    /// <summary>Pays what friends' playing has earned.</summary>
    public abstract void PlayBonus(int value);

    public int GetPlayBonus() =>
        PLAY_BONUS_MAX == 0 || PLAY_BONUS_INTERVAL_MINUTE == 0 ? 0
            : Math.Min(PLAY_BONUS_MAX, friSave_.ints![FRISAVEI_MINUTE_DIFF] / PLAY_BONUS_INTERVAL_MINUTE);
}
