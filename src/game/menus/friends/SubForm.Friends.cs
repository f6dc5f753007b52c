using system;

namespace form;

// How other classes open the menus about friends.
public abstract partial class SubForm
{
    public static SubForm CreateFriendBye(int friendId) => new FriendBye(GetFriendCharacter(friendId));

    public static SubForm CreateFriendPresent() => new FriendPresent();

    /// <summary>Asks the server whether friends have thanked the player, and shows their thanks. Called at the game's first exchange with the server.</summary>
    public static void CheckCreateFriendPresent()
    {
        int count = 0;
        Connect(() => count = GameNetwork.GetInstance().GetHelperCount(-1), () =>
        {
            if (count > 0) AppData.GetInstance().Push(CreateFriendPresent());
        });
    }

    public static SubForm CreateFriendThank(int friendId, Entity? town) => new FriendThank(GetFriendCharacter(friendId), town);
}
