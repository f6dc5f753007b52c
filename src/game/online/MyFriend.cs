using lumet.tarn.ecs;

namespace system.friend;

/// <summary>What friends see of the player.</summary>
public partial class MyFriend
{
    private static MyFriend? instance_;

    public static MyFriend GetInstance() => instance_ ??= new MyFriend();

    public void UpdatePlayTime() { }

    /// <summary>Whether somebody's character belongs to a friend.</summary>
    public bool IsFriend(Entity e) => false;

    public bool IsFriend(int friendId) => false;

    public ui.FriendData.Friend? GetFriendData(int friendId) => null;
}
