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

    public void CgiRefreshFriend(bool all) { }

    public void RemoveNotFriend() { }

    public CampaignFriend? GetCampaignFriend(int friendId) => null;

    /// <summary>Asks the server for what friends have done for the campaign.</summary>
    public void CgiGetCampaignData(List<int> friendIds) { }

    public List<GameFriend> CgiGeFriendDataList(List<int> friendIds) => [];
}
