namespace game.friend;

/// <summary>What is known of the games of the player's friends.</summary>
public sealed partial class GameFriendManager
{
    private static GameFriendManager? instance_;

    private GameFriendManager()
    {
    }

    public static GameFriendManager GetInstance() => instance_ ??= new GameFriendManager();

    public byte[] Write() => [];

    public GameFriend? GetGameFriend(int friendId) => null;

    public CampaignFriend? GetCampaignFriend(int friendId) => null;

    public void CgiRefreshFriend(bool all) { }

    public void RemoveNotFriend() { }

    public List<GameFriend> CgiGeFriendDataList(List<int> friendIds) => [];
}
