/*
 * Runs the menu of friends and the explanation that comes before it. InitFriendMenuSelect looks up
 * the saved resident: if it is there, the menu stays and SuggestFriend asks for a player in the
 * background; if not, the menu gives way to the explanation and the choice of a resident.
 * UpdateFriendMenuSelect asks in each update whether a suggestion has come, so the third choice
 * appears without any callback. The explanation counts its frames in frame_, which drives its fade
 * and the jumping figures.
 */
using System.Threading.Tasks;
using lumet.tarn.system;

namespace system.form;

// The first menu of friends: the resident whom friends see, the search, and a player whom the server suggests. Without such a resident the player is asked
// for one first.
public sealed partial class FriendForm
{
    private static readonly int postOffice_ = Graphics.GetColorOfRGB(137, 209, 0);

    private Entity? entity_;

    private void InitFriendMenuSelect()
    {
        long helper = apdat_.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID];
        entity_ = helper > 0 ? Worlds.Instance.Main.GetEntity(helper) : null;
        // Fails for null as well as for a resident that no longer exists.
        if (entity_ is { isDestroyed: false })
        {
            SuggestFriend();
            return;
        }
        // The explanation is pushed second and so covers the profile: the player reads it first
        // and then chooses a resident. An id other than 0 means that one had been chosen before,
        // which decides the text.
        formMan_.Push(CreateProfile(null));
        formMan_.Push(CreateFriendAbout(helper != 0
            ? LT("設定していたキャラクターがいなくなりました。<br>あたらしく設定してください")
            : LT("全国のユーザー達とフレンドになると<br>ともに助け合うことができます。<br><br>まずは自分のキャラを登録しましょう")));
        Pop();
    }

    /// <summary>Asks the server for a player who could become a friend. The menu shows that player as soon as the answer is there.</summary>
    private void SuggestFriend()
    {
        // Runs in the background so that the menu doesn't wait for the network. Offline nothing is
        // asked.
        if (!LumetBase.OfflineMode) Task.Run(friendData_.UpdateRandomFriend);
    }

    private static SubForm CreateProfile(Entity? resident) => SubForm.CreateResidentProfile(resident, SubForm.RESIDENT_CTRL_FRIEND_DECIDE);

    private void UpdateFriendMenuSelect()
    {
        // This counts on the suggested player being the last choice, so that leaving it out keeps
        // the others' numbers. Up from 0 gives (0 + 3 - 1) % 3 = 2.
        int choices = friendData_.ExistRandomFriend() ? 3 : 2;
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + choices - 1) % choices;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % choices;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) OpenChosen();
        else if (IsBack()) Pop();
    }

    private void OpenChosen()
    {
        if (select_ != FRIEND_SELECT_RANDOM) Push(select_ == FRIEND_SELECT_SEARCH ? CreateFriendListEx() : CreateProfile(entity_));
        else if (friendData_.GetRandomFriend() is { } friend)
        {
            // The suggestion is taken into a local and handed over before the next one is
            // requested, so the new answer can't replace the player being opened.
            Push(friendData_.GetCurrentForm(friend));
            SuggestFriend();
        }
    }

    private void DrawFriendMenuSelect(Graphics g)
    {
        if (entity_ == null) return;
        // The height is that of the two boxes: the second starts at 66 and is 57 high, which makes
        // 123. The suggestion lies below, at 138.
        apdat_.SetOffsetPosCenter(g, 175, 123);
        DrawFriendMenuSelectBox(g, 0, 0, FRIEND_SELECT_SELF, LT("自分のキャラを確認"));
        SubForm.DrawHuman(g, entity_, 30, 43, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        DrawFriendMenuSelectBox(g, 0, 66, FRIEND_SELECT_SEARCH, LT("フレンドを探す"));
        apdat_.DrawChara(g, 30, 66 + 43, ResCom2.GuideIdleRight, loopCounter_, ResCom2.Images.GuideAssistant);
        // Without a suggestion the result is null, the pattern fails and no touch area is
        // registered.
        if (DrawRandomFriend(g, 87, 138) is [var x, var y, var width, var height])
            GameView.AddTouch(g, GameView.ID_LIST, x, y, width, height, FRIEND_SELECT_RANDOM | GameView.VALUE_SELECT);
        SubForm.DrawAssistPopup(g, loopCounter_, LT("どちらにしましょう"));
    }

    private void DrawFriendMenuSelectBox(Graphics g, int x, int y, int index, string caption)
    {
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.ChoiceBox, frame: -1);
        g.SetColor(COLOR_WHITE);
        g.DrawStringBold(caption, x + 98, y + 28, COLOR_BLACK, Centre);
        GameView.AddTouch(g, GameView.ID_LIST, x, y, 175, 57, index | GameView.VALUE_SELECT);
    }

    // The explanation

    private void UpdateFriendAbout()
    {
        // Goes back to 0 before the counter could overflow into negative numbers.
        frame_ = (frame_ + 1) % int.MaxValue;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    private void DrawFriendAbout(Graphics g)
    {
        int top = BeginFade(g, frame_);
        apdat_.resCom.DrawSeb(g, 6, top, ResCom.FriendWindow);
        g.FillRect(14, top + 8, 212, 18, postOffice_);
        DrawCentred(g, LT("フレンド郵便局"), 120, top + 10, 200, COLOR_BLACK);
        TextLayout.Draw(g, Replace(text_, friendData_.FRIEND_MAX.ToString()), 16, top + 28, 208, 70, AppData.ColorBlack, 4, anchor: Centre);
        SubForm.DrawKeyButton(g, LT("ｷｬﾗ登録"), 71, top + 130, Canvas.KEY_SELECT);
        EndFade(g);
        // Cuts off whatever of the figures lies below top + 123, so they seem to stand behind an
        // edge. They move by one pixel every 8 frames.
        g.ClipRect(16, top + 78, 210, 45);
        foreach ((int x, int image) in (ReadOnlySpan<(int,
            int)>)[(28, 34), (52, 28), (190, 38), (214, 37)]) apdat_.DrawChara(g, x, top + 130 + frame_ / 8 % 2, ResCom2.GuideJump, 0, image);
        g.PopClip();
        AddScreenTouch(g, TouchOption.FLAG_MIN_PRIORITY);
    }
}
