using form;
using main;

namespace system.friend.ui;

public partial class FriendForm() : MyFormBase(AppData.FORMID_DIALOG)
{
    public static FriendForm? CreateFriendMenuSelect() => null;
}
