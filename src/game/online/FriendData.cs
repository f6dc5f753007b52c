namespace system.friend.ui;

/// <summary>The player's friends; without a server there are none.</summary>
public partial class FriendData
{
    private static FriendData? instance_;

    public List<Friend> friendList { get; } = [];

    public static FriendData GetInstance() => instance_ ??= new FriendData();

    /// <summary>The player's own; empty without a server.</summary>
    public static string GetFriendID() => "";

    public string GetFriendName() => "";

    public void RefreshFriendList() { }

    /// <summary>A player by friend id; null when there is none.</summary>
    public Friend? CgiSearchFriend(string friendId) => null;

    public partial class Friend
    {
        public int friendIdInt, minute_;
        public string name_ = "";
    }
}
