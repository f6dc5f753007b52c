using system.form;

namespace form;

/// <summary>Opens the screen about the player's friends.</summary>
[Menu(SubForm.TYPE_FRIEND, Window = AppData.WINDOW_NONE)]
public sealed class FriendLink : LinkMenu
{
    protected override void OnInit() => GiveWay(FriendForm.CreateFriendMenuSelect());
}
