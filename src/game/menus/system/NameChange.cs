using system.form;

namespace form;

/// <summary>Leads to where the player's name is changed.</summary>
[Menu(SubForm.TYPE_NAME_CHANGE, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class NameChange : LinkMenu
{
    protected override void OnInit() => GiveWay(new FriendForm(FriendForm.TYPE_RENAME));
}
