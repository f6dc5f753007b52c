using form;
using main;

namespace system.friend.ui;

public partial class FriendForm() : MyFormBase(AppData.FORMID_DIALOG)
{
    /// <summary>Asks whether to part from a friend.</summary>
    public const int TYPE_REFUSE = 8;
    /// <summary>Asks a player to become a friend.</summary>
    public const int TYPE_APPLY = 4;

    public const int FRIEND_LIST_MAX = 15;

    public int type_;
    public FriendData.Friend? friend_;

    public static FriendForm? CreateFriendMenuSelect() => null;

    /// <summary>The player's name for others, and the terms.</summary>
    public static FriendForm? CreateNameAndKiyaku() => null;
}
