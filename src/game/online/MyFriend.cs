namespace system.friend;

/// <summary>What friends see of the player.</summary>
public partial class MyFriend
{
    private static MyFriend? instance_;

    public static MyFriend GetInstance() => instance_ ??= new MyFriend();

    public void UpdatePlayTime() { }
}
