namespace system.friend.ui;

public partial class FriendData
{
    /// <summary>The player's own; empty without a server.</summary>
    public static string GetFriendID() => "";
}
