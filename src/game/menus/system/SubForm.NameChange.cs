/*
 * Asks for a new name and stores it. The first update shows the input box, whose callback puts the
 * name into text_; the next one closes the form and hands a changed name to ChangeName. That
 * checks the characters and then keeps the name, at once without a server, otherwise after
 * registering it.
 */
using lfw.panel;
using lumet.tarn.system;
using main;
using system;
using system.form;
using system.friend.ui;

namespace form;

// The name by which other players know the player. Without a server it only stands in the menu.
public sealed partial class SubForm
{
    private const int MaxNickname = 12;

    private static readonly MenuMode nameChange_ = new(TYPE_NAME_CHANGE)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_NONE,
        Update = form => form.UpdateNameChange(),
    };

    private void UpdateNameChange()
    {
        // The box keeps this screen from its next update.
        if (processStep_++ == 0) new MainPanel(LumetText.LT("ﾆｯｸﾈｰﾑ"), GetPlayerName(), MaxNickname, 2, null).Show(canvas_, name => text_ = name ?? "");
        else
        {
            // The form closes before ChangeName, which may push a dialog or the connecting screen.
            Pop();
            if (text_ != "" && text_ != GetPlayerName()) ChangeName(text_);
        }
    }

    private string GetPlayerName() => FriendData.GetInstance().GetFriendName() is { Length: > 0 } name ? name : apdat_.save.strs![AppData.SAVES_NAME] ?? "";

    private void ChangeName(string name)
    {
        FriendData me = FriendData.GetInstance();
        if (!FriendData.IsEffectiveRegistName(name)) apdat_.Push(MakeDialog(LumetText.LT("利用できない文字があります")));
        else if (!GameNetwork.HasServer) Keep();
        else
        {
            // Becomes true only after CgiRegistFriend has returned, so the later callback keeps
            // the name only then and otherwise reports the failure.
            bool isKnown = false;
            apdat_.Push(ConnectForm.MakeConnectForm(() =>
            {
                me.CgiRegistFriend(name, -1);
                isKnown = true;
            }, 0, ConnectForm.DISP_TYPE_CONNECT, true, _ =>
            {
                if (isKnown) Keep();
                else apdat_.Push(MakeDialog(LT("通信に失敗しました")));
            }, -1));
        }

        void Keep()
        {
            me.SetFriendName(name);
            LumetBase.GetInstance()?.Save();
        }
    }
}
